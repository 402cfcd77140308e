#include "world/armies/WorldMapMarchHero.h"

REGISTER_COMPONENT(WorldMapMarchHero)

void WorldMapMarchHero::Show(const std::vector<const ConfHero::Item*>& heros, WorldMapMarchArmyBase* /*army*/,
                             bool /*update*/) {
  SetActive(!heros.empty());
}
