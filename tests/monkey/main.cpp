// A player who taps, drags and types at random over the whole game, while the network fails him:
//
//   marchland_monkey SEED [MINUTES] [new | middling | rich] [mad]
//
// The same seed gives the same player; threads still make small differences. It prints a crash, a hang, a
// connection that never comes back, a client that holds something else than the server, and each new warning,
// with the deeds before it. With "mad" the server talks nonsense too, and the two ends aren't compared.
// Features teach it what they are in a lesson (Lesson.h).
//
//   marchland_monkey SEED 0 rich reconnects [PANEL]
//
// opens one panel after another instead, and lets the connection break under each (Reconnects.h).
//
//   marchland_monkey SEED 0 rich taps [PANEL] [SECONDS]
//
// taps each button of each panel four times, and tells where that is paid for more than once (SecondTaps.h).
//
//   marchland_monkey SEED MINUTES rich deeds [PANEL] [COMMANDS]
//
// loses the answer to one deed after another, and tells which open panels go on showing what was before
// (LostDeeds.h). The stand-in's commands tell what has happened to the player: "alliance 0; invite 9002".
//
// At the end it names the texts that couldn't be read whole, in the language of LANG.
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <iterator>
#include <set>

#include "engine/device/Heap.h"
#include "engine/scene/FrameLoop.h"
#include "standin/Commands.h"
#include "tests/monkey/Hand.h"
#include "tests/monkey/Lesson.h"
#include "tests/monkey/LostDeeds.h"
#include "tests/monkey/Nonsense.h"
#include "tests/monkey/Play.h"
#include "tests/monkey/Reconnects.h"
#include "tests/monkey/SecondTaps.h"
#include "tests/monkey/Trouble.h"
#include "tests/ui/TextFaults.h"
#include "ui/UIManager.h"

namespace {

// Something happens to him, or is given to him.
void RunEvent() {
  const Lesson::Content& lesson = Play::OneOf(Lesson::All());
  if (lesson.events.empty()) return;
  const std::string& command = Play::OneOf(lesson.events);
  Play::Note("command: " + command);
  Play::standin->game.WithPlayer([&](Player& player) { return Command::Run(player, command); });
}

// Of two looks, since what moves or fades is seen once only.
void LookAtTexts(std::set<std::string>& unreadable) {
  static std::set<std::string> before;
  std::set<std::string> now;
  for (BaseUI* panel : UIManager::instance().CurUIs()) {
    if (panel && panel->object->IsActive()) now.merge(TextFaults(*panel->object));
  }
  std::ranges::set_intersection(now, before, std::inserter(unreadable, unreadable.end()));
  before = std::move(now);
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 2) {
    std::printf("marchland_monkey SEED [MINUTES] [new | middling | rich] [mad]\n");
    return 2;
  }
  Heap::KeepFreed();
  const auto seed = static_cast<unsigned>(std::atoi(arguments[1]));
  const double seconds = 60 * (count > 2 ? std::atof(arguments[2]) : 15);
  const char* kind = count > 3 ? arguments[3] : "rich";
  Play::Begin(seed, *kind == 'n' ? Play::New : *kind == 'm' ? Play::Middling : Play::Rich);
  if (count > 4 && std::string_view(arguments[4]) == "reconnects") {
    Trouble::Begin(false);
    Reconnects::Try(count > 5 ? arguments[5] : "");
    std::printf("%d faults\n", Play::faults);
    std::fflush(stdout);
    _exit(Play::faults > 0);
  }
  if (count > 4 && std::string_view(arguments[4]) == "taps") {
    SecondTaps::Try(count > 5 ? arguments[5] : "", count > 6 ? std::atof(arguments[6]) : 0.2);
    std::printf("%d faults\n", Play::faults);
    std::fflush(stdout);
    _exit(Play::faults > 0);
  }
  if (count > 4 && std::string_view(arguments[4]) == "deeds") {
    Trouble::Begin(false);
    LostDeeds::Try(seconds / 60, count > 5 ? arguments[5] : "", count > 6 ? arguments[6] : "");
    std::fflush(stdout);
    _exit(0);
  }
  const bool isMad = count > 4;
  Trouble::Begin(isMad);
  if (isMad) Nonsense::Begin();
  std::set<std::string> panels, texts;
  double nextEvent = 30, nextCompare = 90, nextLook = 1;
  while (Play::time < seconds && !FrameLoop::IsQuitting()) {
    Trouble::Act();
    if (isMad && Play::time > 60) Nonsense::Tell();
    Hand::Act();
    for (int i = Play::Dice(12); i > 0; --i) Play::Step();
    for (BaseUI* panel : UIManager::instance().CurUIs()) {
      if (panel && panel->object->IsActive()) panels.insert(panel->info->uIName);
    }
    if (Play::time > nextLook) {
      nextLook = Play::time + 0.6;
      LookAtTexts(texts);
    }
    if (Play::time > nextEvent) {
      nextEvent += 20;
      RunEvent();
    }
    if (!isMad && Play::time > nextCompare) {
      Trouble::Compare();
      nextCompare = Play::time + 60 + Play::Dice(60);
    }
  }
  for (const std::string& text : texts) std::printf("text: %s\n", text.c_str());
  std::printf("seed %u, %s: %.0f s played, %zu panels seen, %d deeds lost, %d faults\n", seed, kind,
              Play::time, panels.size(), Trouble::lostDeeds, Play::faults);
  std::printf("seen:");
  for (const std::string& panel : panels) std::printf(" %s", panel.c_str());
  std::printf("\nasked:");
  const std::vector<int> asked = Play::standin->game.Seen();
  for (int opcode : std::set(asked.begin(), asked.end())) std::printf(" %d", opcode);
  std::printf("\n");
  std::fflush(stdout);
  _exit(Play::faults > 0);  // past the threads that watch
}
