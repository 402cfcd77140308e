// Whom the player has scouted, and how long that holds: players by their ids, and alliance buildings by their
// rows.
#pragma once

#include "core/Singleton.h"
#include "engine/values/OrderedMap.h"

namespace pb {
class WorldScoutState;
class WorldScoutStateListResp;
}  // namespace pb

class WorldMapScout : public BaseGameSingleton<WorldMapScout> {
  COMPONENT(WorldMapScout, BaseGameSingleton<WorldMapScout>)
 public:
  WorldMapScout();
  ~WorldMapScout() override;

  OrderedMap<int64_t, pb::WorldScoutState> scoutDic, allianceBuildDic;

  // The answer to the player's own question tells of players alone.
  void TakeScouts(const pb::WorldScoutStateListResp& list);

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void OnRecvScout(const Message& message);
  void OnRelogin(const Message&);
  bool wasListed = false;
};
