// Troops of marches and garrisons as panels tell them.
#include "engine/widgets/Label.h"
#include "proto/Report.pb.h"
#include "standin/Folders.h"
#include "standin/GameServer.h"
#include "tests/net/FarEnd.h"
#include "tests/player/PlayerFixture.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapFootManager.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/troops/Garrison.h"

namespace {

using March = pb::WorldMarchResp;

// The report is filled once for each test, and With builds a fresh garrison from it, so a test can
// change the report between two calls and compare.
class GarrisonTest : public PlayerTest {
 protected:
  static constexpr int kMe = 5, kLeader = 30;

  GarrisonTest() {
    pb::LoginResponseMsg reply;
    reply.set_gameuid(kMe);
    Start<>();
    Login(reply);
    // Listed by march; the leader has come last.
    AddMember(10, 1000, 500);
    AddMember(20, 900, 2000);
    AddMember(kLeader, 2000, 1000);
  }
  void AddMember(int id, int arrival, int soldiers) {
    pb::ScoutReprotPlayerInfo& member = *report.add_playerinfos();
    member.mutable_userprofile()->set_uid(id);
    member.mutable_armyinfo()->set_totalnum(soldiers);
    member.mutable_march()->set_marchid(id);
    member.mutable_march()->set_marchstate(March::ENCAMPING);
    // The leader's march has no team, and the others name the leader's march as theirs. The same
    // number serves as player id and march id.
    member.mutable_march()->set_teamid(id == kLeader ? 0 : kLeader);
    member.mutable_march()->set_arrivaltime(arrival);
  }
  // The limit counts those who join, not the leader. With two joiners present, a limit of 3 leaves
  // a place and a limit of 2 is full.
  Garrison With(int joiners) const {
    auto point = std::make_shared<pb::WorldPointMsg>();
    point->set_marchid(kLeader);
    point->set_rallymaxtroop(joiners);
    GridClickInfo tile;
    tile.pointMsg = point;
    Garrison garrison(report, tile);
    garrison.OfferPlace(garrison.members, tile);
    return garrison;
  }
  static std::vector<int64_t> Order(const Garrison& garrison) {
    std::vector<int64_t> ids;
    // The row that offers a place is shown as 0, and its data isn't touched.
    for (const RallyUIItem& row : garrison.rows) ids.push_back(row.isAdd ? 0 : row.data->march().marchid());
    return ids;
  }
  pb::ScoutReprot report;
};

TEST_F(GarrisonTest, TheLeaderComesFirstAndThePlayerMayJoinWhileThereIsRoom) {
  // After the leader the rows go by arrival: 20 came at 900, before 10 at 1000, although the
  // report lists 10 first.
  EXPECT_EQ(Order(With(3)), (std::vector<int64_t>{kLeader, 20, 10, 0}));
  EXPECT_EQ(Order(With(2)), (std::vector<int64_t>{kLeader, 20, 10}));
  const Garrison garrison = With(3);
  EXPECT_EQ(garrison.members, 3);
  // The joiners' 500 + 2000; the leader's 1000 are told separately.
  EXPECT_EQ(garrison.soldiers, 2500);
  EXPECT_EQ(garrison.ledByLeader, 1000);
  EXPECT_FALSE(garrison.isLedByPlayer);

  report.mutable_playerinfos(0)->mutable_userprofile()->set_uid(kMe);
  EXPECT_EQ(Order(With(3)).size(), 3u) << "he is there already";
  EXPECT_FALSE(With(3).isLedByPlayer);
  // Being in the garrison wasn't enough; a march of his own without a team makes the player count
  // as leader.
  report.mutable_playerinfos(0)->mutable_march()->set_teamid(0);
  EXPECT_TRUE(With(3).isLedByPlayer);
}

// Against the stand-in's game server.
class TroopsPanelTest : public PlayerTest {
 protected:
  TroopsPanelTest() {
    // The real layouts are read, since the panel is judged by the texts of its labels.
    Layout::ReadFrom(Folders::Source() + "/src");
    LoadTables({{"ConfArmy", "Id\tArmyType\tLevel\n1020101\t1\t1\n"}});
    Start<WorldMap, WorldMapMarch, WorldMapFootManager>();
    PlayOn(server);
  }

  // A panel that was never opened and one that has been hidden both count as not showing the text,
  // so closing can be tested either way. The whole text of a label must match.
  static bool Shows(const std::string& text) {
    BaseUI* panel = UIManager::instance().GetUI(UIConst::worldMapTroopsDetailsPanel);
    if (!panel || !panel->object->IsActive()) return false;
    return std::ranges::any_of(panel->object->AllInChildren<Label>(),
                               [&](Label* label) { return label->Text() == text; });
  }
  // As a member it is built before the constructor's body hands it to PlayOn, and it is gone
  // before the base fixture is torn down.
  GameServer server;
};

TEST_F(TroopsPanelTest, AMarchIsToldWithItsSoldiersUntilItTurnsBack) {
  // Signing in goes through the server and takes some frames. The leading colons are needed
  // because plain Login means the fixture's own method here.
  ASSERT_TRUE(StepUntil([] { return ::Login::instance().UserID() != 0; }));
  pb::WorldMarchReq order;
  order.set_marchtype(pb::WorldMarchReq::ENCAMPMENT);
  server.WithPlayer([&](Player& player) {
    // The same kind of soldier is sent twice, 123 / 3 = 41 and 111 / 3 = 37, so a panel that adds
    // up the parts shows 78.
    for (int part : {123, 111}) {
      order.add_army()->set_armyid(1020101);
      order.mutable_army()->rbegin()->set_armynum(part / 3);
    }
    order.mutable_targetpoint()->set_x(player.state.x() + 13);
    order.mutable_targetpoint()->set_y(player.state.y() + 9);
  });
  WorldMap::instance().SendReqMarch(order);
  // A reference, so the wait below sees the list fill when the server answers.
  auto& marches = WorldMapMarch::instance().GetMyMarchList();
  ASSERT_TRUE(StepUntil([&] { return !marches.empty(); }));
  const int64_t id = marches.begin()->first;
  UIManager::Open(UIConst::worldMapTroopsDetailsPanel, {.marchId = id});
  EXPECT_TRUE(StepUntil([] { return Shows("78"); })) << "one kind, in two parts";

  March other;
  other.set_marchid(id + 1);
  other.set_marchstate(March::RETURNING);
  // The push differs from the next one only by its march id, which shows that the panel minds its
  // own march and not just any that turns back.
  Receive(ProtoDef::PUSH_WORLDMARCHRESP, other);
  EXPECT_TRUE(Shows("78"));
  other.set_marchid(id);
  Receive(ProtoDef::PUSH_WORLDMARCHRESP, other);
  EXPECT_FALSE(Shows("78"));
}

}  // namespace
