/*
 * Keeps the tester's commands by name and runs the lines he types. Each Command object enters
 * itself in the table when it is built; Run parts a line at its semicolons, looks up the first
 * word and hands the rest to the function. Lines that After puts off wait in a shared list until
 * the due step gives them to Run again.
 */
#include "standin/Commands.h"

#include "net/Messages.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"

namespace {

// The connection breaks after so many seconds.
std::string Lose(Player& player, std::istringstream& words) {
  int64_t seconds = 0;
  words >> seconds;
  // The game server's tick compares this with the clock and closes the session. Without a readable
  // number it is 0 seconds, so the next tick does it.
  player.lostAt = player.now + seconds;
  return "ok";
}

// So many seconds pass at once.
std::string Skip(Player& player, std::istringstream& words) {
  int64_t seconds = 0;
  words >> seconds;
  // Only noted here; the server's Update adds it to its clock. A negative number counts as 0.
  player.skipped += std::max<int64_t>(seconds, 0);
  return "ok";
}

// By the time when they are due.
std::multimap<int64_t, std::string> putOff;

std::string After(Player& player, std::istringstream& words) {
  int64_t seconds = 0;
  std::string command;
  // Takes the rest of the line with its spaces. Run has already parted it at semicolons, so in
  // "after 5 lose 1; skip 10" the skip happens at once.
  std::getline(words >> seconds >> std::ws, command);
  putOff.emplace(player.now + seconds, command);
  return "ok";
}

std::string Ask(Player& player, std::istringstream& words) {
  std::string name, json;
  std::getline(words >> name >> std::ws, json);
  const Opcode* opcode = ProtoDef::Find(name);
  const Requests::Handler* serve = opcode ? Requests::Find(opcode->number) : nullptr;
  const auto request = serve ? Messages::NewRequest(opcode->number) : nullptr;
  // Without JSON the request is served with its default values.
  if (!request || (!json.empty() && !Messages::FromJson(json, *request))) return "no such request";
  (*serve)(player, request->SerializeAsString());
  return "ok";
}

const Due commands{[](Player& player) {
  while (!putOff.empty() && putOff.begin()->first <= player.now) {
    // Taken out of the list before it runs, as the command may itself put off another one.
    Command::Run(player, putOff.extract(putOff.begin()).mapped());
  }
}};

const Command rows[]{
    {"ask",
     "ask BANK_SAVE {\"id\":1320001,\"money\":5000}: does what that request does; the client hears of it "
     "at its next login",
     Ask},
    {"after", "after 5 alliance 0: any command, five seconds later, while another panel is open", After},
    {"lose", "lose 10: the connection breaks in ten seconds", Lose},
    {"skip", "skip 3600: an hour passes at once", Skip},
};

struct Known {
  const char* usage;
  Command::Function function;
};
std::map<std::string_view, Known>& All() {
  static std::map<std::string_view, Known> all;
  return all;
}

}  // namespace

Command::Command(const char* name, const char* usage, Function function) {
  // Of two commands with one name the first stays. The table keeps only a view of the name, so the
  // text must outlive it, as a literal does.
  All().insert({name, {usage, function}});
}

std::string Command::Run(Player& player, const std::string& line) {
  if (const size_t end = line.find(';'); end != std::string::npos) {
    // The first part runs before the rest is looked at, and the answers are joined: two that
    // succeed give "ok; ok".
    const std::string first = Run(player, line.substr(0, end));
    return first + "; " + Run(player, line.substr(end + 1));
  }
  std::istringstream words(line);
  std::string name;
  words >> name;
  if (name == "help") {
    std::string text;
    for (const auto& [known, command] : All()) text += std::string(command.usage) + '\n';
    return text;
  }
  auto found = All().find(name);
  if (found == All().end()) return "unknown command";
  try {
    return found->second.function(player, words);
  } catch (const std::exception& error) {
    return error.what();
  }
}
