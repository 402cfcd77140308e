// The marches that the client knows: the player's own, wherever they are, and all that are seen around the
// camera. Only the latter have a line on the map (FootPrint.h).
//
//   WorldMapMarch::instance().GetMarchNum()
//   WorldMapMarch::CalcMarchTime(answer.one(), answer.two(), answer.heitu(), speed)
//
// After "MSG_SERVER_PUSH_CHANGE_MARCH" an own march is up to date here, and one that is home is gone. The
// questions that panels and the map ask about marches are answered in WorldMapMarchQueries.cpp.
#pragma once

#include <memory>

#include "core/Singleton.h"
#include "engine/values/OrderedMap.h"
#include "world/GridClickInfo.h"
#include "world/marches/WorldMapMarchVO.h"

namespace pb {
class CampTemplate;
class WorldMarchReq;
class WorldMarchResp;
}  // namespace pb
class WorldMapMarchArmyBase;

class WorldMapMarch : public BaseGameSingleton<WorldMapMarch> {
  COMPONENT(WorldMapMarch, BaseGameSingleton<WorldMapMarch>, OnAddMarch)
 public:
  using Record = WorldMapMarchVO::Record;
  using Marches = OrderedMap<int64_t, Record>;
  static constexpr int RANDOM_MOVE_CITY = 1042401, ALLIANCE_MOVE_CITY = 1042501;  // items
  static constexpr int SERVER_ID_MASK = 4095;

  Record curLeader;  // of the rally that the player looked at last

  OrderedMap<int, std::shared_ptr<const pb::CampTemplate>> formationLib;

  std::vector<int> FormationsOfHero(int heroId) const;  // in which he stands, from 0

  // By march. The own one first; none when it is neither the player's nor seen.
  Record GetMarchResp(int64_t marchId) const;
  const Marches& GetMyMarchList() const { return myMarchJob; }
  const OrderedMap<int64_t, std::shared_ptr<WorldMapMarchVO>>& GetMarchList() const { return marchLineLib; }
  Marches GetMyMarchSplitMarketList() const;  // without the caravans

  // In seconds, for a route that is so many tiles long before, behind and on black land.
  static int CalcMarchTime(double normalOne, double normalTwo, double blackLand, double speed);
  static int CalcMarketMarchTime(double normal, double blackLand, double speed) {
    return CalcMarchTime(normal, 0, blackLand, speed);
  }

  // Asks the server where the march is, brings the camera there and opens the army's panel.
  void GotoMarchArmy(int64_t marchId);

  void PlayStartMarchAudio(const pb::WorldMarchReq& req);  // the player's own march sets out
  void PlayMarchAudio(const pb::WorldMarchReq& req);
  void PlayClickMarchAudio(const pb::WorldMarchResp& res, bool isLoop);
  void StopClickMarchAudio(const pb::WorldMarchResp& res);

  // Takes an army from its pool and puts it below the troop object of a line, in the place of the one that is
  // there. A skin below 1 is the usual army. None without a layout for it.
  WorldMapMarchArmyBase* GetMarchArmy(int skinId, SceneObject* troop);
  static void GiveBack(WorldMapMarchArmyBase* army);

  void OnAddMarch(int addNum);  // makes up marches around the player's city, for developers

  // ---- questions about the own marches
  int GetMarchNum() const;
  bool HasFreeMarchCount() const;
  bool CheckMarchCount() const;  // none is free, and the player is told
  bool CheckNewBossIsAttack() const;
  bool CheckHasRallyAllianceBoss() const;
  bool CheckRepeatVisits() const;
  bool CheckFindNpcIsCanFind(int x, int y) const;
  bool CheckHasMyMarch() const;  // in the throne's war
  bool IsRallyCaptain(int64_t marchId) const { return myMarchJob.contains(marchId); }
  bool CheckIsCanRally(int64_t monsterId, int targetX, int targetY) const;
  bool HasGatherMarch(const GridClickInfo& gridInfo) const;
  bool CheckTargetIsAssembly(const GridClickInfo& gridInfo) const;
  Record GetMarketMarchResp() const;
  Record GetGatherMarchResp(const pb::WorldPointMsg& pointMsg) const;
  int64_t GetAllianceGatherSpeed(const pb::WorldPointMsg& pointMsg) const;

  // ---- about those that are seen
  bool CheckRallyIsFull(const GridClickInfo& gridInfo) const;
  bool IsShowBuildBtn(const GridClickInfo& gridInfo) const;
  int GetGatherNum(const GridClickInfo& gridInfo) const;
  bool isReinforce(const GridClickInfo& gridInfo) const;
  int64_t GetReinforceArmyCount(int x, int y) const;
  int64_t GetReinforceArmyCountByDarkness(int x, int y) const;
  int64_t GetReinforceArmyCountByThrone(int x, int y) const;
  bool IsAttackFort(const pb::WorldPointMsg& res) const;
  Record GetLeaderRes(int64_t teamId) const;
  Record GetMarchRespByXY(int x, int y) const;
  Record GetMarchRespByUId(int64_t uid, bool isRally) const;

  // ---- about both
  enum FortFlag { InPlace, OnItsWay, WithTheRally, JoinsTheRally, OfMyAlliance };
  bool CheckFortMarch(const GridClickInfo& gridInfo, int flag) const;
  bool CheckOccupyState() const;  // the alliance holds enough buildings of the throne's war

  // ---- about other things
  static bool IsBlackPoint(int x, int y);
  static int GetServerIdByUid(int64_t uid) { return static_cast<int>(uid & SERVER_ID_MASK); }
  static float GetCurrentUpKeep();  // food an hour
  static std::string GetSoldierName(int soldierId);
  static int GetCastleSkinId(int castleLevel);
  static std::string GetCastleSkinName(int castleLevel);
  static std::string GetWorldPointName_WorldBuilding(int x, int y);

  // Joins the rally of `curLeader`.
  void JoinRally(int64_t marchId, const GridClickInfo& gridInfo);

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void OnLogin(const Message& message);
  void OnGreeted(const Message& message);
  void OnMyMarch(const Message& message);
  void OnFormations(const Message& message);
  void OnLocate(const Message& message);
  void OnMarches(const Message& message);
  void OnMarch(const Message& message);
  void OnTip(const Message& message);

  void SeedMarchLine(const pb::WorldMarchResp& march, bool isStartMarch);
  void Forget(int64_t marchId);
  void PlayOtherStartMarchAudio(Record res);

  Marches myMarchJob;
  Marches beforeLogin;  // as open panels know them, until the login's greeting
  OrderedMap<int64_t, std::shared_ptr<WorldMapMarchVO>> marchLineLib;
};
