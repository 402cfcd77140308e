/*
 * Opens the fortune panel after one command, and reports each filled slot's gift id and draw count
 * as held.
 */
#include "features/minigames/oracle/UranaiManager.h"
#include "tests/monkey/Lesson.h"

namespace {

void Hold(Held& held) {
  for (const auto& [slot, gift] : UranaiManager::instance().RewardInfo) {
    held(Concat("fortune ", slot), gift.rewardid(), gift.drawnum());
  }
}

const Lesson oracle{
    {.open = {[] { UranaiManager::instance().OpenUI(); }}, .events = {"add 1000020 200"}, .held = Hold}};

}  // namespace
