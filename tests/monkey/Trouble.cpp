/*
 * Disturbs the connection and the server while the game is played, and checks that the client gets
 * over it. Act is meant to be called over and over: it sees a lost deed through to its end before
 * it does anything else, ends a bad day whose time is up, and now and then starts new trouble.
 * Begin comes first, as its listener keeps the times by which Settle judges quiet and a new login
 * is noticed. Compare and LogInAnew check that a login changes nothing the client holds and sets
 * off no deed.
 */
#include "tests/monkey/Trouble.h"

#include <algorithm>
#include <set>

#include "core/MsgDef.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/values/Clock.h"
#include "net/GameSocketClient.h"
#include "net/Network.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "standin/Commands.h"
#include "tests/monkey/Hand.h"
#include "tests/monkey/Lesson.h"
#include "tests/monkey/Play.h"
#include "ui/UIManager.h"

namespace {

constexpr int kKicked = 10000;  // the opcode of that push
constexpr int16_t kAnotherDevice = 1001, kRefused = 1;

// In seconds of Play::time: when the present bad day ends, or 0 without one; when the next trouble
// may start; when the last packet other than a heartbeat came.
double wellAgain = 0, next = 20, lastPacket = 0;
// How many of the coming requests are still to be lost or refused.
int toLose = 0, toRefuse = 0;
bool isMad = false;
double deedSince = 0;      // from when on the next deed's answer gets lost with its connection; 0: it doesn't
bool hasReturned = false;  // to the server, since then

GameServer& FarEnd() {
  return Play::standin->game;
}

// What the player has just asked for gets no answer, or a refusal. Where the server did it all the same, the
// connection ends with the answer: nothing else loses one, and the next login tells what has come of it.
void SpoilRequests() {
  // Holds on to the requests themselves: if they were freed, a new one could get an old address
  // and be taken for known.
  static std::set<std::shared_ptr<GameBase::SendPacketData>> known;
  const auto& client = GameSocketClient::instance().client;
  if (!client || (toLose == 0 && toRefuse == 0)) return;
  for (const auto& request : client->RecieveTimeOut()) {
    if (!known.insert(request).second) continue;
    GameServer::Fault fault{.status = kRefused};
    // Losses go first. With toLose 2 and toRefuse 1, the first two new requests are lost and the
    // third is refused.
    fault.lost = toLose > 0;
    --(fault.lost ? toLose : toRefuse);
    const bool isDone = fault.lost && Play::Dice(2);
    // Half of the lost ones get no refusal status: the server does the deed, and only its answer
    // is lost, with the connection.
    if (isDone) fault = {.lost = true, .isLast = true};
    FarEnd().SpoilNext(request->cmdID, fault);
    Play::Note(Concat("request ", request->cmdID,
                      isDone       ? " is done, and its answer lost with the connection"
                      : fault.lost ? " isn't heard"
                                   : " is refused"));
    if (toLose + toRefuse <= 0) return;
  }
}

struct Ear : Entity {
  void OnPacket(const Message& message) {
    auto* packet = message.data.As<GameBase::Packet>();
    if (!packet || packet->PacketCmdID == ProtoDef::HEARTBEAT) return;
    // Pushes count here as well as answers, so Settle waits until the server has gone silent too.
    lastPacket = Play::time;
    if (packet->PacketCmdID > ProtoDef::C2S_ReConnect) return;
    Play::Note(Concat("login ", packet->PacketCmdID, " is answered"));
    hasReturned = true;
  }
};

void Say(const char* what) {
  Play::Note(what);
}

void BadDayOf(const char* what, BadDay day, int longest) {
  Say(what);
  FarEnd().SetBadDay(day);
  // The bad day lasts from 1 to longest seconds; Act ends it.
  wellAgain = Play::time + 1 + Play::Dice(longest);
}

// The question about the connection is answered, as a player would.
void AnswerQuestion() {
  BaseUI* question = UIManager::instance().GetUI(UIConst::NetConfirmPanel);
  if (question && question->object->IsActive()) Hand::PressOneOf(*question->object);
}

void LoseNextDeed() {
  // Its own timer, which hides the one of the same name above.
  static double next = 10;
  // Starts only when there is no other trouble and no request is open, so that what follows can be
  // laid to this one loss.
  if (Play::time < next || wellAgain > 0 || toLose + toRefuse > 0 || !Trouble::IsQuiet()) return;
  next = Play::time + 30 + Play::Dice(60);
  // Faults still waiting from SpoilRequests would otherwise hit first.
  FarEnd().SpoilNothing();
  FarEnd().SpoilNext(GameServer::AnyDeed, {.lost = true, .isLast = true});
  // From now on Act does nothing but WatchDeed, until this is 0 again.
  deedSince = Play::time;
  hasReturned = false;
}

// The player keeps still from the loss on, until all is well again. What the server hears a second time then,
// the client has said by itself.
void WatchDeed() {
  constexpr double kPatience = 20;
  const auto& client = GameSocketClient::instance().client;
  const bool isLost = hasReturned || !client || !client->CanSendMessage();  // not before the new login
  if (!isLost && Play::time - deedSince < kPatience) {
    // Called for its effect alone: repeats from before the loss are taken out, and won't be laid
    // to the client below.
    FarEnd().HeardAgain();  // what the player has repeated himself
    return;
  }
  deedSince = 0;
  FarEnd().SpoilNothing();
  // After 20 seconds without a loss there is nothing to judge. Otherwise Settle plays on from
  // within this call, for up to 150 seconds, and no tap of the player's comes between.
  if (!isLost || !Trouble::Settle(150)) return;
  ++Trouble::lostDeeds;
  for (int opcode : FarEnd().HeardAgain()) {
    Play::Report(Concat("TWICE: deed ", opcode, ", whose answer was lost with the connection"));
  }
}

std::map<std::string, std::string> WhatIsHeld() {
  Held held;
  for (const Lesson::Content& lesson : Lesson::All()) {
    if (lesson.held) lesson.held(held);
  }
  return held.all;
}

}  // namespace

bool Trouble::IsQuiet() {
  const auto& client = GameSocketClient::instance().client;
  return client && client->ConnectState() && client->CanSendMessage() && client->RecieveTimeOut().empty() &&
         Scenes::Current() != "Login";
}

bool Trouble::IsDeed(int opcode) {
  // Opcodes of the login, mere questions, and what a lesson lists as sent by the client itself are
  // no deeds.
  return opcode > ProtoDef::C2S_ReConnect && !ProtoDef::MerelyAsks(opcode) &&
         std::ranges::none_of(Lesson::All(),
                              [=](auto& lesson) { return std::ranges::count(lesson.byItself, opcode) > 0; });
}

bool Trouble::Settle(double seconds) {
  double quietSince = Play::time, nextLook = Play::time + 1;
  return Play::StepUntil(
      [&] {
        if (!IsQuiet()) quietSince = Play::time;
        if (Play::time > nextLook) {
          nextLook = Play::time + 2;
          AnswerQuestion();
        }
        // Quiet must have lasted more than 2 seconds, and so must the silence of the server. With
        // quiet since 10 and the last packet at 11.5, it is settled after 13.5.
        return Play::time - std::max(quietSince, lastPacket) > 2;
      },
      seconds);
}

void Trouble::Begin(bool isServerMad) {
  isMad = isServerMad;
  static Ear ear;
  Dispatcher::Add(MsgDef::MSG_RECEIVE_PROTOCOL, &ear, &Ear::OnPacket);
}

void Trouble::Act() {
  if (deedSince > 0) return WatchDeed();
  SpoilRequests();
  if (wellAgain > 0 && Play::time > wellAgain) {
    FarEnd().SetBadDay({});
    wellAgain = 0;
  }
  LoseNextDeed();
  if (Play::time < next || deedSince > 0) return;
  // Drawn once for the whole run, from 40 to 199. With 40, the next trouble comes 5 to 44 seconds
  // after this one.
  static const int calm = 40 + Play::Dice(160);  // some are luckier than others
  next = Play::time + 5 + Play::Dice(calm);
  static void (*const kinds[])(){
      [] {
        Say("the connection breaks");
        FarEnd().DropConnections();
      },
      [] {
        BadDayOf("nobody listens", {.refuse = true}, 40);
        // Refusal is switched on first, so that the client's new attempts already meet it.
        FarEnd().DropConnections();
      },
      [] { BadDayOf("answers are late", {.late = true}, Play::Dice(2) ? 4 : 45); },
      [] { BadDayOf("a reply is cut off", {.breakAfter = static_cast<size_t>(Play::Dice(60))}, 5); },
      [] { BadDayOf("replies come in pieces", {.pieces = static_cast<size_t>(1 + Play::Dice(5))}, 10); },
      [] {
        Say("another device logs in");
        // Has to be pushed before the connections are dropped, or it would have no way to the
        // client.
        FarEnd().Push(kKicked, pb::EmptyResp(), kAnotherDevice);
        FarEnd().DropConnections();
      },
      [] { toLose = 1 + Play::Dice(4); }, [] { toRefuse = 1 + Play::Dice(4); },
      // Answers belong to requests by their opcodes alone, so one too many is taken for the next one's.
      [] {
        // With a server that isn't mad, this turn passes without any trouble.
        if (isMad) BadDayOf("answers come twice", {.twice = 1 + Play::Dice(6)}, 20);
      },
      [] {
        Say("the player looks at another app");
        FrameLoop::SendFocus(false);
        const int seconds = Play::Dice(2) ? 5 : 700;
        // Both clocks jump by the same time while no frame runs, so the client learns of the gap
        // only when the focus returns.
        Clock::Advance(std::chrono::seconds(seconds));
        FarEnd().Advance(seconds);
        FrameLoop::SendFocus(true);
      }};
  Play::OneOf(kinds)();
}

void Trouble::Compare() {
  // Ends whatever trouble is under way, so that nothing but the login lies between the two
  // records.
  FarEnd().SetBadDay({});
  FarEnd().SpoilNothing();
  wellAgain = deedSince = 0;
  toLose = toRefuse = 0;
  FarEnd().WithPlayer([](Player& player) {
    for (const Lesson::Content& lesson : Lesson::All()) {
      if (!lesson.settle.empty()) Command::Run(player, lesson.settle);
    }
    return true;
  });
  if (!Settle(150)) return Play::Report("STUCK: no quiet connection for 150 s");
  // Otherwise the server could change things between the records, and that would look like a fault
  // of the login.
  Play::isTimeStill = true;
  Play::For(1);
  const std::map<std::string, std::string> before = WhatIsHeld();
  LogInAnew();
  std::map<std::string, std::string> after = WhatIsHeld();
  Play::isTimeStill = false;
  std::string differences;
  for (const auto& [name, value] : before) {
    // Goes by the names held before. One that has gone since reads as empty and is told if it had
    // a value; one that is new isn't told.
    if (after[name] != value) differences += Concat("\n    ", name, ": ", value, "| ", after[name]);
  }
  if (!differences.empty()) Play::Report("DIFFERENT, held before a new login | after it:" + differences);
}

bool Trouble::LogInAnew() {
  // Whatever the server sees beyond this count was sent after the drop. Nobody taps meanwhile, so
  // a deed among it is the client's own.
  const size_t before = FarEnd().Seen().size();
  FarEnd().DropConnections();
  Play::For(1);
  const bool isBack = Settle(60);
  const std::vector<int> seen = FarEnd().Seen();
  for (size_t i = before; i < seen.size(); ++i) {
    if (IsDeed(seen[i])) Play::Report(Concat("BY ITSELF: deed ", seen[i], " at a new login"));
  }
  // False when no quiet came within 60 seconds; deeds seen by then have been reported all the
  // same.
  return isBack;
}
