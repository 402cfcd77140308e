/*
 * Offers two ways into the duel, both with the first monster of the manager's map: through the
 * selection panel, or straight into the shooting at the cell worked out from its pos. While the
 * map is empty, neither does anything.
 */
#include "features/minigames/shooting/WildShootingManager.h"
#include "net/ProtoDef.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

void ChooseMonster() {
  auto& monsters = WildShootingManager::instance().CityMonster();
  if (monsters.size() > 0) {
    UIManager::Open(UIConst::wildShootingSelectMonsterPanel, monsters.begin()->second.get());
  }
}
void Fight() {
  auto& monsters = WildShootingManager::instance().CityMonster();
  if (monsters.size() == 0) return;
  const MonsterBuilding& monster = *monsters.begin()->second;
  const Cell cell = MapUtil::GetPointByPointId(monster.pos);
  WildShootingManager::OpenShooting(cell.x, cell.y, monster.monsterId);
}

// The server waits to be asked for each new monster.
const Lesson duel{{.open = {ChooseMonster, Fight}, .byItself = {ProtoDef::WIDE_SHOOTING_REFRESH_MONSTER}}};

}  // namespace
