// The watch tower: which marches it lists where, and what it tells of their changes.
#include "features/alliance/NewAllianceManager.h"
#include "features/hero/UserGeneral.h"
#include "proto/WorldMsg.pb.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "tests/player/PlayerFixture.h"
#include "world/watchtower/WatchTowerManager.h"

namespace {

using March = pb::WorldMarchResp;
using Item = WatchTowerManager::ItemType;

// The player is kMe in alliance 7. kAlly shares that alliance and kEnemy doesn't, and most cases
// below turn on this difference.
class WatchTowerTest : public PlayerTest {
 protected:
  static constexpr int kMe = 42, kAlly = 43, kEnemy = 44, kMyAlliance = 7;

  WatchTowerTest() {
    // Only this building is known, with 5000 as its full health; any other id has no row in the
    // table.
    LoadTables({{"ConfAllianceBuilding", "Id\tMaxHp\n1220200\t5000\n"}});
    Start<NewAllianceManager, UserGeneral, WatchTowerManager>();
    pb::LoginResponseMsg reply;
    reply.set_gameuid(kMe);
    Login(reply);
    pb::LoginPushMsg push;
    push.mutable_allianceinfo()->set_allianceid(kMyAlliance);
    Receive(ProtoDef::PUSH_LOGIN_PUSH, push);
    // Hearing starts last, so the messages of the login don't mix with those a test expects.
    Hear({MsgDef::MSG_WATCH_TOWER_MAIN_UPDATE, MsgDef::MSG_WATCH_TOWER_CHANGE,
          MsgDef::MSG_WATCH_TOWER_PANEL1_ADD_OR_REMOVE, MsgDef::MSG_WATCH_TOWER_PANEL2_ADD_OR_REMOVE,
          MsgDef::MSG_WATCH_TOWER_PANEL4_ADD_OR_REMOVE});
  }

  static pb::WatchTowerResp Make(int64_t id, int type, int state, int from, int to) {
    pb::WatchTowerResp march;
    march.set_marchid(id);
    march.set_marchtype(type);
    march.set_marchstate(state);
    march.set_starttime(kNow);
    march.mutable_srcplayer()->set_uid(from);
    // Everyone but kEnemy is put into the player's alliance, even a sender of 0. The target gets
    // only an id and no alliance.
    march.mutable_srcplayer()->set_allianceid(from == kEnemy ? 9 : kMyAlliance);
    march.mutable_targetplayer()->set_uid(to);
    return march;
  }
  static void Push(const pb::WatchTowerResp& march) { Receive(ProtoDef::PUSH_NEW_WATCH_TOWER, march); }
  static WatchTowerManager& Tower() { return WatchTowerManager::instance(); }
  using Ids = std::vector<int64_t>;
};

// The row is asked for directly and nothing is pushed, so the answer comes from the march itself
// and the player's own data. Type alone doesn't decide: an enemy's scout is MY_INFO on his way
// here and OTHER on his way back, and an attack gives different rows depending on who sends it and
// whom it meets.
TEST_F(WatchTowerTest, MarchesHaveTheirRows) {
  struct Case {
    int type, state, from, to;
    Item item;
  };
  for (auto [type, state, from, to, item] : {
           Case{March::SCOUT, March::MARCHING, kEnemy, kMe, Item::MY_INFO},
           {March::BATTLE, March::MARCHING, kAlly, kMe, Item::OTHER},
           {March::BATTLE, March::MARCHING, kEnemy, kAlly, Item::WITHOUT_MY_INFO},
           {March::ALLIANCE_REINFORCE, March::MARCHING, kAlly, kMe, Item::MY_INFO},
           {March::RALLY_BOSS_ATTACK, March::MARCHING, 0, kMe, Item::BARBARIAN},
           {March::ALLIANCE_TRADE, March::MARCHING, kAlly, kMe, Item::WITHOUT_MY_INFO},
           {March::RALLY_BOSS, March::RALLY_ASSEMBLED, kAlly, 0, Item::RALLY_WAITING_LEADER},
           {March::RALLY_BOSS_JOINER, March::RALLY_ASSEMBLING, kAlly, 0, Item::RALLY_WAITING_MEMBER},
           {March::SCOUT, March::ARRIVED, kAlly, 0, Item::RALLY_WAITING_MEMBER},
           {March::SCOUT, March::RETURNING, kEnemy, kMe, Item::OTHER},
           {March::ALLIANCE_BUILDING, March::ENCAMPING, kAlly, 0, Item::ALLIANCE_BUILDING_MEMBER},
       }) {
    EXPECT_EQ(Tower().GetItemType(Make(1, type, state, from, to), false), item) << type << " " << state;
  }
  pb::WatchTowerResp crew = Make(1, March::ALLIANCE_BUILDING, March::ENCAMPING, kAlly, 0);
  // A march whose leader id is its own id leads the crew; without it the same march was a member
  // in the table above.
  crew.set_leaderid(1);
  crew.set_superendtime(kNow + 10);
  EXPECT_EQ(Tower().GetItemType(crew, false), Item::ALLIANCE_BUILDING_LEADER);
  // The flag picks between two rows for one and the same crew, whose super time is still running.
  EXPECT_EQ(Tower().GetItemType(crew, true), Item::ALLIANCE_BUILDING_SUPER_ENCAMP);
}

// Heard empties what it returns, so each comparison covers just the push before it, and the order
// of the messages is checked too.
TEST_F(WatchTowerTest, ChangesAreToldToTheRightLists) {
  using Events = std::vector<std::string>;
  const std::string main(MsgDef::MSG_WATCH_TOWER_MAIN_UPDATE), row(MsgDef::MSG_WATCH_TOWER_CHANGE),
      first(MsgDef::MSG_WATCH_TOWER_PANEL1_ADD_OR_REMOVE),
      second(MsgDef::MSG_WATCH_TOWER_PANEL2_ADD_OR_REMOVE);
  pb::WatchTowerResp scout = Make(1, March::SCOUT, March::MARCHING, kEnemy, kMe);
  Push(scout);
  // A march that is new to the tower changes the list of its panel, and the main view hears of it
  // afterwards.
  EXPECT_EQ(Heard(), (Events{first, main}));
  Push(scout);
  // The same id again is a change of a row, not a second entry.
  EXPECT_EQ(Heard(), (Events{row, main}));
  // Arriving home takes the march out. Lists are told of that by the same message as for an
  // addition.
  scout.set_marchstate(March::ARRIVED_HOME);
  Push(scout);
  EXPECT_EQ(Heard(), (Events{first, main}));
  EXPECT_TRUE(Tower().watchTowerData.empty());
  Push(Make(2, March::BATTLE, March::MARCHING, kEnemy, kAlly));
  EXPECT_EQ(Heard(), (Events{second, main}));

  pb::LoginPushMsg all;
  *all.add_watchtowerlist() = Make(3, March::BATTLE, March::MARCHING, kEnemy, kMe);
  // The full list replaces what was there: march 2, pushed above, is gone from the second panel
  // without having come home.
  Receive(ProtoDef::PUSH_NEW_WATCH_TOWER_LIST, all);
  EXPECT_EQ(Tower().GetPanel1Data(), Ids{3});
  EXPECT_TRUE(Tower().GetPanel2Data().empty());
}

TEST_F(WatchTowerTest, AnAttackWarnsUntilItIsIgnored) {
  Push(Make(1, March::ALLIANCE_REINFORCE, March::MARCHING, kAlly, kMe));
  EXPECT_FALSE(Tower().IsMainPanelFlash());
  EXPECT_TRUE(Tower().IsMainPanelReinforceFlash());
  pb::WatchTowerResp onAlly = Make(3, March::BATTLE, March::MARCHING, kEnemy, kAlly);
  // With this mark the attack on an ally is listed in both panels, as the two lists below show.
  onAlly.set_isattacked(1);
  Push(onAlly);
  Push(Make(2, March::SCOUT, March::MARCHING, kEnemy, kMe));
  // The ids come back in rising order though 3 was pushed before 2. The extra parentheses keep the
  // commas from splitting the macro's arguments.
  EXPECT_EQ(Tower().GetPanel1Data(), (Ids{1, 2, 3}));
  EXPECT_EQ(Tower().GetPanel2Data(), Ids{3});
  EXPECT_TRUE(Tower().IsMainPanelFlash());
  // Ignoring quiets the marches known by now and no more; the one pushed afterwards sets off the
  // warning again.
  Tower().IgnoreAll();
  EXPECT_FALSE(Tower().IsMainPanelFlash());
  EXPECT_FALSE(Tower().IsMainPanelReinforceFlash());
  Push(Make(4, March::BATTLE, March::MARCHING, kEnemy, kMe));
  EXPECT_TRUE(Tower().IsMainPanelFlash());
}

TEST_F(WatchTowerTest, DamagedBuildingsAreListed) {
  // Only x tells the buildings apart, and it is what the results are compared by; y is left unset.
  auto push = [](int x, int building, int health, int alliance) {
    pb::WatchTowerBuild build;
    build.set_x(x);
    build.set_buildid(building);
    build.set_buildhp(health);
    build.set_allianceid(alliance);
    Receive(ProtoDef::PUSH_NEW_WATCH_TOWER_BUILD, build);
  };
  push(9, 1220200, 400, kMyAlliance);
  push(5, 1220200, 400, kMyAlliance);
  push(6, 1220200, 5000, kMyAlliance);  // whole
  push(7, 1220200, 400, 9);             // somebody else's
  push(8, 77, 400, kMyAlliance);        // no such building
  auto places = [] {
    std::vector<int> xs;
    for (const pb::WatchTowerBuild& build : Tower().GetBuildingData()) xs.push_back(build.x());
    return xs;
  };
  // 9 was pushed before 5, so the list doesn't keep the order of arrival.
  EXPECT_EQ(places(), (std::vector<int>{5, 9}));
  // The same place with no health left takes the earlier entry out instead of adding one.
  push(9, 1220200, 0, kMyAlliance);
  EXPECT_EQ(places(), std::vector<int>{5});
}

// The stand-in's enemy is seen from his start until he is home again, and leaves his marks.
TEST_F(WatchTowerTest, ARaidComesAndGoes) {
  Player player;
  player.now = kNow;
  player.Begin();
  player.state.set_gameuid(kMe);
  Command::Run(player, "alliance 9001");
  // Throws away the pushes of the setup, so that the first round below begins with those of the
  // attack.
  player.TakePushes();
  const int64_t soldiers = player.Count(1020101);
  EXPECT_EQ(Command::Run(player, "attack"), "ok");
  std::vector<size_t> listed;
  // Each round passes on the waiting pushes, notes the length of the list, then moves the clock by
  // 61 seconds and lets what is due happen. The raid is seen in the first round and is gone in the
  // second; the third shows that it stays away.
  for (int leg = 0; leg < 3; ++leg) {
    for (const auto& [opcode, body] : player.TakePushes()) {
      pb::WatchTowerResp seen;
      // Other pushes are skipped by their opcode before their bodies are read as marches.
      if (opcode == ProtoDef::PUSH_NEW_WATCH_TOWER && seen.ParseFromString(body)) Push(seen);
    }
    listed.push_back(Tower().GetPanel1Data().size());
    player.now += 61;
    Due::Run(player);
  }
  EXPECT_EQ(listed, (std::vector<size_t>{1, 0, 0}));
  EXPECT_LT(player.Count(1020101), soldiers);
  pb::AllianceCampHistoriesResp history;
  // The handler is looked up and called directly, with no connection in between.
  history.ParseFromString((*Requests::Find(ProtoDef::WATCH_TOWER_HISTORY))(player, ""));
  EXPECT_EQ(history.histories(0).owneruid(), kMe);
}

}  // namespace
