// The shooting game: the monsters that it puts beside the city, the requests for new ones, and the way into
// the duel with one of them.
//
// The server tells all monsters at once; "MSG_WILD_SHOOTING_INFO_UPGRADE" follows, and the city shows them.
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
  MonsterBuilding* MonsterAt(int x, int y) const;  // none on a cell without
  MonsterBuilding* GetBoss() const;                // the first one; none without
  // Today's rewards and the progress towards the boss, as last told; zeros before.
  const pb::CowboyInfoResp& Info() const;

  // Where the monsters wander, for the city's camera.
  static Vector3 GetBridgePos();
  // The player's gunman stands there until the city is left.
  static void AddSelfModelAtMainPanel();

  void SendShootingRefreshMonster() const;
  // A won duel; the server tells all monsters anew. One whose report was lost with the connection is reported
  // after the next login.
  static void SendShootingResult(int x, int y, bool result);
  // Into the duel. A negative x reports a victory first.
  static void OpenShooting(int x, int y, int monsterConfigId);
  // Out of it, to where the monsters wander.
  static void BackToCity();
  // Lets a waiting tutorial go on; for scripts.
  static void WildShootingGuldOpen();

 protected:
  void OnStart() override;
  void OnFrame() override;
  void ClearData() override;

 private:
  void WildShootingInfo(const Message& message);
  void TellLostVictory();

  struct Victory {
    int64_t player = 0;  // his uid, 0 without one
    Cell cell;
  } lostVictory;  // outlives the login that follows

  std::unique_ptr<pb::CowboyInfoResp> wildShootingInfo;  // none until the server has told it
  OrderedMap<int, std::unique_ptr<MonsterBuilding>> cityMonster;
  // Seconds towards the next request, and between two.
  float CDTime = 0;
  int CDNeedWaitTime = 0;
};

// Starts a duel with the same monster whenever it is asked to: for buttons and scripts.
class WildShootingOpen : public Component {
  COMPONENT(WildShootingOpen, Component, x, y, monsterConfigId, Open)
 public:
  void Open() const { WildShootingManager::OpenShooting(x, y, monsterConfigId); }

 private:
  int x = 0, y = 0, monsterConfigId = 0;
};
