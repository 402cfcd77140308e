// What the watch tower's rows show of a rally, of a building and of a march that is late.
#include "engine/widgets/Label.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/hero/UserGeneral.h"
#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"
#include "standin/Folders.h"
#include "standin/GameTables.h"
#include "tests/player/InAlliance.h"
#include "tests/player/PlayerFixture.h"
#include "world/panels/watchtower/WatchTowerRows.h"
#include "world/watchtower/WatchTowerManager.h"

namespace {

using March = pb::WorldMarchResp;

class WatchTowerPanelTest : public PlayerTest {
 protected:
  static constexpr int kMyAlliance = 7;

  WatchTowerPanelTest() {
    Layout::ReadFrom(Folders::Source() + "/src");
    LoadGameTables();
    Start<NewAllianceManager, UserGeneral, WatchTowerManager>();
    BeInAlliance(kMyAlliance);
  }
  // Leader id 1 makes march 1 a leader and the others its members. Each march is exactly halfway
  // through its time, from 500 seconds ago to 500 ahead, and brings 100 soldiers; the expected
  // numbers below rest on this.
  static pb::WatchTowerResp Make(int64_t id, int type, int state) {
    pb::WatchTowerResp march;
    march.set_marchid(id);
    march.set_leaderid(1);
    march.set_marchtype(type);
    march.set_marchstate(state);
    march.set_starttime(kNow - 500);
    march.set_endtime(kNow + 500);
    march.set_armynum(100);
    march.mutable_srcplayer()->set_allianceid(kMyAlliance);
    march.mutable_targetplayer()->set_uid(77);
    return march;
  }
  template<class Row>
  static Row* Create() {
    // A row's layout bears the name of its class, so one template serves them all. The word
    // template is needed because the object's type depends on Row here.
    return Layout::Create(Row::StaticClass().name, Global::instance().object)->template Get<Row>();
  }
  static int Places(const Component* row) {
    int count = 0;
    for (WatchTowerPhoto* place : row->object->AllInChildren<WatchTowerPhoto>()) {
      // Counts a place by its own switch, adding 1 for true and 0 for false.
      count += place->object->IsActiveSelf();
    }
    return count;
  }
};

TEST_F(WatchTowerPanelTest, ARallyShowsItsMembersAndFreePlaces) {
  for (int64_t id : {2, 3, 4}) {
    WatchTowerManager::instance().watchTowerData[id] =
        Make(id, March::ALLIANCE_RALLY_ASSEMBLY, March::RALLY_ASSEMBLING);
  }
  auto* row = Create<WatchTowerPanelItemType3>();
  // The photos that the row shows apart from its list of members; they are counted by Places too.
  constexpr int kLeaders = 2;
  // Three members are waiting. Limits of 10 and 1000 leave four more places, and a troop limit of
  // 4 leaves one. With an army limit of 300 the members' 3 x 100 soldiers already reach it, so no
  // free place is shown.
  struct {
    int maxTroop, maxArmy, places;
  } cases[] = {{10, 1000, 7}, {4, 1000, 4}, {10, 300, 3}};
  // The same row is filled again each time with fewer places than before, so it must also hide
  // those left from the last case.
  for (auto [maxTroop, maxArmy, places] : cases) {
    pb::WatchTowerResp leader = Make(1, March::ALLIANCE_RALLY_BATTLE, March::RALLY_ASSEMBLED);
    leader.set_rallymaxtroop(maxTroop);
    leader.set_rallymaxarmy(maxArmy);
    row->Init(leader);
    EXPECT_EQ(Places(row), kLeaders + places) << maxTroop << " " << maxArmy;
  }
  // The list still fills when its page has been left.
  row->SetActive(false);
  // Nothing is compared here; the point is that filling an inactive row runs through.
  row->Init(Make(1, March::ALLIANCE_RALLY_BATTLE, March::RALLY_ASSEMBLED));
}

TEST_F(WatchTowerPanelTest, ABuildingGrowsWithItsCrewsTime) {
  auto* row = Create<WatchTowerPanelItemType4>();
  pb::WatchTowerBuild flag;
  flag.set_buildid(1220200);  // 5000 when it is whole
  flag.set_buildhp(1000);
  flag.set_allianceid(kMyAlliance);
  auto* bar = row->object->InChildren<ProgressBar>();
  row->Init(flag);
  // 1000 of 5000, with nobody at work.
  EXPECT_FLOAT_EQ(bar->Value(), 0.2f);
  WatchTowerManager::instance().watchTowerData[1] = Make(1, March::ALLIANCE_BUILDING, March::ENCAMPING);
  // The crew is found through the manager, so the row has to be filled again to notice it. Half of
  // the crew's time has passed and half of the missing 0.8 is added: 0.2 + 0.4 = 0.6.
  row->Init(flag);
  EXPECT_FLOAT_EQ(bar->Value(), 0.6f);
}

TEST_F(WatchTowerPanelTest, WhoIsLateStandsAtTheEndOfHisWay) {
  auto* clock = Layout::Create("WatchTowerClock", Global::instance().object)->Get<WatchTowerClock>();
  // Of 600 seconds, 450 are left in the first case, so 150 / 600 = 0.25 is done. In the second the
  // end is 30 seconds past, which would give 630 / 600, and the bar stops at 1.
  for (auto [end, part] : {std::pair(kNow + 450, 0.25f), std::pair(kNow - 30, 1.0f)}) {
    clock->Show(600, end, "");
    EXPECT_FLOAT_EQ(clock->object->Get<ProgressBar>()->Value(), part);
  }
}

}  // namespace
