// The monsters that the shooting game puts beside the city, and the requests for new ones.
//
// The server tells all of them at once; "MSG_WILD_SHOOTING_INFO_UPGRADE" follows, and the city shows them.
#pragma once

#include <memory>

#include "city/BuildingKinds.h"
#include "core/Singleton.h"
#include "engine/values/OrderedMap.h"

namespace pb {
class CowboyInfoResp;
}

class WildShootingManager : public BaseGameSingleton<WildShootingManager> {
  COMPONENT(WildShootingManager, BaseGameSingleton<WildShootingManager>)
 public:
  WildShootingManager();
  ~WildShootingManager() override;

  // Whether the server offers the game.
  static bool ShowWildShootingPanel();
  // By the point ids of their cells, in the server's order.
  const OrderedMap<int, std::unique_ptr<MonsterBuilding>>& CityMonster() const { return cityMonster; }
  MonsterBuilding* GetBoss() const;  // the first one; none without

 protected:
  void OnStart() override;
  void OnFrame() override;
  void ClearData() override;

 private:
  void WildShootingInfo(const Message& message);
  void SendShootingRefreshMonster() const;

  std::unique_ptr<pb::CowboyInfoResp> wildShootingInfo;  // none until the server has told it
  OrderedMap<int, std::unique_ptr<MonsterBuilding>> cityMonster;
  double nextRequest = 0;  // in game time
};
