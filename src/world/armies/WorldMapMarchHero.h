// The badge over an army: the heroes who lead the march.
#pragma once

#include <vector>

#include "data/tables/HeroTables.h"
#include "engine/scene/Component.h"

class WorldMapMarchArmyBase;

class WorldMapMarchHero : public Component {
  COMPONENT(WorldMapMarchHero, Component)
 public:
  // Without `update` it only comes back after Hide.
  void Show(const std::vector<const ConfHero::Item*>& heros, WorldMapMarchArmyBase* army, bool update);
  void Hide() { SetActive(false); }
};
