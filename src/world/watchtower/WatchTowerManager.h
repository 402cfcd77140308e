// The marches that concern the player or his alliance, as the server reports them: attacks and help on their
// way, rallies that gather, and the alliance's buildings that are built or damaged.
//
//   for (int64_t id : WatchTowerManager::instance().GetPanel1Data()) ... watchTowerData.at(id)
//
// "MSG_WATCH_TOWER_MAIN_UPDATE" asks the main screen to look at its warnings again. The events of the tabs
// tell which list may have other rows, and "MSG_WATCH_TOWER_CHANGE" carries the march whose row has changed.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Singleton.h"
#include "engine/values/OrderedMap.h"

namespace pb {
class WatchTowerBuild;
class WatchTowerResp;
}  // namespace pb

class WatchTowerManager : public BaseGameSingleton<WatchTowerManager> {
  COMPONENT(WatchTowerManager, BaseGameSingleton<WatchTowerManager>, OpenWatchTowerPanelRequest,
            WatchTowerHistoryRequest, IgnoreAll)
 public:
  using Resp = pb::WatchTowerResp;

  // The row that a march has in the lists.
  enum class ItemType {
    OTHER,  // none
    MY_INFO,
    WITHOUT_MY_INFO,
    RALLY_WAITING_LEADER,
    RALLY_WAITING_MEMBER,
    ALLIANCE_BUILDING_LEADER,
    ALLIANCE_BUILDING_MEMBER,
    BARBARIAN,
    ALLIANCE_BUILDING_SUPER_ENCAMP,
  };
  // What it is after.
  enum class WatchTowerType {
    OTHER,
    SCOUT,
    BATTLE,
    REINFORCE,
    GO_BUILDING_SIMPLE,
    RALLY_JOINING,
    RALLY_WAITING_LEADER,
    RALLY_WAITING_MEMBER,
    ALLIANCE_BUILDING,
    BARBARIAN,
  };
  static constexpr int SHOW_BTN_ARROW = 5;  // the watch tower's level that shows where a march is

  WatchTowerManager();
  ~WatchTowerManager() override;

  OrderedMap<int64_t, Resp> watchTowerData;                 // by march
  std::vector<pb::WatchTowerBuild> watchTowerBuildingData;  // the damaged ones

  void OpenWatchTowerPanelRequest(int tab);
  void WatchTowerHistoryRequest();  // its answer opens the history

  // What a march is in the lists. `isSpecial` tells a crew that builds with all its strength from others.
  ItemType GetItemType(const Resp& resp, bool isSpecial) const;
  static WatchTowerType GetWatchTowerType(const Resp& resp);
  static bool IsTypeRallyBattle(int marchType);
  static bool IsTypeRallyAssembly(int marchType);

  // The rows of the tabs, sorted.
  std::vector<int64_t> GetPanel1Data() const;  // at the player
  std::vector<int64_t> GetPanel2Data() const;  // at his alliance
  std::vector<int64_t> GetPanel4Data() const;  // barbarians
  std::vector<pb::WatchTowerBuild> GetBuildingData() const;

  const Resp* GetAllianceBuildingLeader(int x, int y) const;
  std::vector<Resp> GetAllianceBuildingMember(int64_t leaderId) const;
  std::vector<Resp> GetRallyWaitingMember(int64_t leaderId) const;
  std::vector<Resp> GetRallyDefenseMember(int64_t targetUid) const;

  // The warnings of the main screen: an attack, and help on its way. The player may ignore what is listed.
  bool IsMainPanelFlash() const;
  bool IsMainPanelReinforceFlash() const;
  void IgnoreAll();

  // How a row looks.
  int GetItemHeight(int64_t marchId) const;
  static std::string_view GetPanel1BgSprite(const Resp& resp);
  static std::string GetPanel1MarchTypeName(const Resp& resp);
  static std::string_view GetMarchSliderSprite(const Resp& resp);

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void OnRecvWatchTowerRespList(const Message& message);
  void OnRecvWatchTowerResp(const Message& message);
  void OnRecvWatchTowerBuild(const Message& message);
  void OnRecvWatchTowerList(const Message& message);
  void OnRecvWatchTowerHistory(const Message& message);

  void WatchTowerRespUpdate(const Resp& msg, bool isLoginPush);
  static void UpdateRally(const Resp& msg);
  void TellNew(const Resp& msg) const;
  void TellChanged(const Resp& old, const Resp& msg) const;
  void WatchTowerBuildUpdate(const pb::WatchTowerBuild& msg, bool isLoginPush);
  template<class Is>
  std::vector<int64_t> Sorted(Is isListed) const;
  template<class Is>
  std::vector<Resp> Members(Is isMember) const;

  std::vector<int64_t> ignoreList;  // marches that the player has seen; it outlives a login
};
