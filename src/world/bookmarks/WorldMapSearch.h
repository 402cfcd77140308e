// Takes the player to what a search of the world map has found.
#pragma once

#include "core/Singleton.h"

namespace pb {
class WorldSearchResp;
}

class WorldMapSearch : public BaseGameSingleton<WorldMapSearch> {
  COMPONENT(WorldMapSearch, BaseGameSingleton<WorldMapSearch>)
 public:
  void SearchTarget(const pb::WorldSearchResp& res);

 protected:
  void ClearData() override {}
};
