#include "features/minigames/shooting/WildShootingManager.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

void ChooseMonster() {
  auto& monsters = WildShootingManager::instance().CityMonster();
  if (monsters.size() > 0) {
    UIManager::instance().OpenUI(UIConst::wildShootingSelectMonsterPanel, {monsters.begin()->second.get()});
  }
}
const Lesson duel{{.open = {ChooseMonster}, .held = [](Held& held) {
                     held("bandits", WildShootingManager::instance().CityMonster().size());
                   }}};

}  // namespace
