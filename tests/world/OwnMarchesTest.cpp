// The player's marches as the list on the map, the panel over their troops and the assistant tell them.
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"
#include "features/alliance/NewAllianceManager.h"
#include "hud/AssistantManager.h"
#include "player/PlayerInfo.h"
#include "player/UserBuff.h"
#include "player/UserResource.h"
#include "proto/WorldMsg.pb.h"
#include "tests/player/InAlliance.h"
#include "tests/world/WorldFixture.h"
#include "ui/pinned/BasePanel_3D.h"
#include "world/marches/WorldMapFootManager.h"
#include "world/marches/WorldMapMarch.h"

namespace {

using March = pb::WorldMarchResp;

// Checks what the player is told about marches: the rows of the list, the panels over troops and
// for speeding up, and the assistant's entries. The constructor logs in as player kMe and opens
// the list, which stays open for the tests. Make() builds a march, Push() delivers it and steps a
// frame without letting time pass, and Rows(), Time() and Best() then read the list from the
// scene. Since Make() counts from kNow, the times shown are exact until a test moves the clock.
class OwnMarchesTest : public WorldSceneTest {
 protected:
  static constexpr int kMe = 5;

  OwnMarchesTest() {
    Layout::ReadFrom(Folders::Source() + "/src");
    LoadTables({{"ConfItem",
                 "Id\tEffectBuff\tPrice\n"
                 "1040005\t1051020,1\t50\n1040006\t1051022,1\t100\n"
                 "1040007\t1051019,5000\t40\n1040008\t1051021,5000\t80\n"}});
    Start<WorldMapMarch, WorldMapFootManager, UserResource, UserBuff, AssistantManager>();
    pb::LoginResponseMsg reply;
    reply.set_serverid(kOwn);
    reply.set_gameuid(kMe);
    Login(reply);
    UIManager::instance().OpenUI(UIConst::worldMapMarchStatePanel);
    FrameLoop::Step(0);
  }

  // Ten of forty seconds are gone, so an untouched march shows 00:30 and a quarter of its bar.
  // With another owner it becomes somebody else's.
  static March Make(int64_t id, int type, int state, int64_t owner = kMe) {
    March march;
    march.set_marchid(id);
    march.set_owneruid(owner);
    march.set_type(static_cast<March::MarchType>(type));
    march.set_marchstate(static_cast<March::MarchState>(state));
    march.mutable_owner()->set_k(kOwn);
    march.set_starttime(kNow - 10);
    march.set_endtime(kNow + 30);
    march.set_totaltime(40);
    const Vector2Int focus = TheCamera().GetFocusPoint();
    march.mutable_startpoint()->set_x(focus.x);
    march.mutable_startpoint()->set_y(focus.y);
    march.mutable_targetpoint()->set_x(focus.x + 10);
    march.mutable_targetpoint()->set_y(focus.y);
    return march;
  }
  // The frame of length 0 lets the panels take up the news while the clocks stand still.
  static void Push(const March& march) {
    Receive(ProtoDef::PUSH_CHANGEWORLDMARCHRESP, march);
    FrameLoop::Step(0);
  }
  // Finds the rows by the start of their name and skips those switched off. The order is that of
  // the scene tree, which the tests use as the order of the list.
  static std::vector<SceneObject*> Rows() {
    std::vector<SceneObject*> rows;
    BaseUI* panel = UIManager::instance().GetUI(UIConst::worldMapMarchStatePanel);
    panel->object->Walk(false, [&](const SceneObject& node) {
      // Walk() hands out const nodes, but the tests go on to click and search in them, hence the
      // cast.
      if (node.Name().starts_with("WorldMapMarchTimeItem") && node.IsActive()) {
        rows.push_back(const_cast<SceneObject*>(&node));
      }
    });
    return rows;
  }
  static std::string Time(SceneObject* row) {
    return row->InChildren<ProgressBar>()->object->InChildren<Label>()->Text();
  }
  // Takes the last button in the row and so needs the row to have at least one.
  static Button* Best(SceneObject* row) { return row->AllInChildren<Button>(true).back(); }
};

TEST_F(OwnMarchesTest, EachIsListedWithItsTimeUntilItIsHome) {
  Push(Make(1, March::ATTACK_MONSTER, March::MARCHING));
  March gathers = Make(2, March::GATHER_RESOURCE, March::GATHERING);
  // Half of the 120 seconds of gathering are over. The row must show these 01:00 and not the 00:30
  // that the march's own end time would give.
  gathers.set_initgatherstarttime(kNow - 60);
  gathers.set_gatherendtime(kNow + 60);
  Push(gathers);
  Push(Make(3, March::ALLIANCE_MARKETER, March::MARCHING));
  Push(Make(4, March::BATTLE, March::MARCHING, kMe + 1));
  ASSERT_EQ(Rows().size(), 2u) << "neither caravans nor others";
  EXPECT_EQ(Time(Rows()[0]), "00:30");
  EXPECT_EQ(Time(Rows()[1]), "01:00");
  EXPECT_FLOAT_EQ(Rows()[1]->InChildren<ProgressBar>()->Value(), 0.5f);
  // Both times are long over, but a row stays and stops at 00:00 until the server says that its
  // march is home.
  SetTime(kNow + 100);
  FrameLoop::Step(1.1f);
  EXPECT_EQ(Time(Rows()[1]), "00:00");
  const float top = Rows()[0]->Position().y;
  Push(Make(1, March::ATTACK_MONSTER, March::ARRIVED_HOME));
  ASSERT_EQ(Rows().size(), 1u);
  EXPECT_FLOAT_EQ(Rows()[0]->Position().y, top) << "the other one moves up";
}

// The player's march carries team 9, the id of the leader's march, and takes its time from there.
// While the rally gathers that is its end at 50 seconds; once the leader sets out it is his
// arrival at 30. Without the leader's message the row would fall back on the joined march itself.
TEST_F(OwnMarchesTest, WhoWaitsWithARallyIsToldByItsLeader) {
  March joined = Make(1, March::ALLIANCE_RALLY_ASSEMBLY, March::RALLY_ASSEMBLING);
  joined.set_teamid(9);
  Push(joined);
  March leader = Make(9, March::ALLIANCE_RALLY_BATTLE, March::RALLY_ASSEMBLING, kMe + 1);
  leader.set_rallystarttime(kNow - 10);
  leader.set_rallyendtime(kNow + 50);
  Receive(ProtoDef::RALLY_MARCH_REQ, leader);
  FrameLoop::Step(0);
  EXPECT_EQ(Time(Rows()[0]), "00:50");
  leader.set_marchstate(March::MARCHING);
  Receive(ProtoDef::PUSH_MAP_MARCH_RALLY_JOINER, leader);
  FrameLoop::Step(0);
  EXPECT_EQ(Time(Rows()[0]), "00:30");
  Best(Rows()[0])->Click();
  // Opening a panel takes some frames, so it isn't looked for right after the click.
  for (int i = 0; i < 3; ++i) FrameLoop::Step(0);
  EXPECT_TRUE(UIManager::instance().Opening(UIConst::worldMapTroopsDetailsPanel));
  // He camps on his own account, whatever the leader does.
  Push(Make(1, March::ALLIANCE_RALLY_ASSEMBLY, March::RETURNING));
  EXPECT_EQ(Time(Rows()[0]), "00:30");
}

TEST_F(OwnMarchesTest, ThePanelOverTroopsOffersWhatCanBeDone) {
  struct Case {
    const char* name;
    int type, state, owner, alliance, rallyType;
    std::vector<std::string> buttons;
  };
  // Owner 6 with alliance 9 is an ally from here on, and with 0 a stranger.
  BeInAlliance(9);
  const std::string troops = "btnArmyDetail", speed = "btnAccelerate", recall = "btnCallback",
                    lord = "btnLoadDetail";
  int64_t id = 100;
  // Calling back is offered on the way out and not on the way home, and a super rally can't be
  // called back at all. Scouts and traders have no troops to look at, and an ally's march can't be
  // hurried.
  for (const Case& one : std::vector<Case>{
           {"hunt", March::ATTACK_MONSTER, March::MARCHING, kMe, 0, 0, {troops, speed, recall}},
           {"hunt, back", March::ATTACK_MONSTER, March::RETURNING, kMe, 0, 0, {troops, speed}},
           {"scout", March::SCOUT, March::MARCHING, kMe, 0, 0, {speed, recall}},
           {"goods, back", March::ALLIANCE_TRADE, March::RETURNING, kMe, 0, 0, {speed}},
           {"rally", March::RALLY_BOSS, March::MARCHING, kMe, 0, 0, {troops, recall}},
           {"super rally", March::RALLY_BOSS, March::MARCHING, kMe, 0, 1, {troops}},
           {"rally, back", March::RALLY_BOSS, March::RETURNING, kMe, 0, 0, {troops}},
           {"ally", March::BATTLE, March::MARCHING, 6, 9, 0, {troops, lord}},
           {"ally's scout", March::SCOUT, March::MARCHING, 6, 9, 0, {}},
           {"stranger, with a small watch tower", March::BATTLE, March::MARCHING, 6, 0, 0, {}},
       }) {
    // A new id for each case keeps the panel from answering for the march before.
    March march = Make(++id, one.type, one.state, one.owner);
    march.set_allianceid(one.alliance);
    march.set_rallytype(one.rallyType);
    UIManager::instance().OpenUI(UIConst::worldMapArmyPanel, {SceneObject::Find("WorldMap"), march});
    std::vector<std::string> buttons;
    BaseUI* panel = UIManager::instance().GetUI(UIConst::worldMapArmyPanel);
    ASSERT_TRUE(panel) << one.name;
    // Collects the buttons that are switched on, so a button that should be hidden fails the
    // comparison just as a missing one does.
    panel->object->Walk(false, [&](const SceneObject& node) {
      if (node.Name().starts_with("btn") && node.IsActive()) buttons.push_back(node.Name());
    });
    std::ranges::sort(buttons);
    std::vector<std::string> wanted = one.buttons;
    // The button for the lord is expected just where the panel it leads to exists.
    if (!UIManager::HasPanel(UIConst::generalOtherPanel)) std::erase(wanted, lord);
    // Both lists are sorted, since the order in the scene is not what is tested.
    std::ranges::sort(wanted);
    EXPECT_EQ(buttons, wanted) << one.name;
  }
}

TEST_F(OwnMarchesTest, ThePanelOverTroopsGoesHomeWithThem) {
  auto see = [](const March& march) {
    Receive(ProtoDef::PUSH_WORLDMARCHRESP, march);
    for (int i = 0; i < 3; ++i) FrameLoop::Step(0);
  };
  March scout = Make(1, March::SCOUT, March::MARCHING);
  see(scout);
  FootPrint* line = WorldMapFootManager::instance().GetFootPrint(1);
  ASSERT_TRUE(line);
  UIManager::instance().OpenUI(UIConst::worldMapArmyPanel, {line->troop, scout});
  SetTime(kNow + 30);  // it is there
  // The same march turns round under its old id: its ends are swapped, and it leaves at the second
  // at which it arrived.
  std::swap(*scout.mutable_startpoint(), *scout.mutable_targetpoint());
  scout.set_marchstate(March::RETURNING);
  scout.set_starttime(kNow + 30);
  scout.set_endtime(kNow + 70);
  see(scout);
  // Looked up again because the returning march may have got another line; the old pointer isn't
  // used any more.
  FootPrint* home = WorldMapFootManager::instance().GetFootPrint(1);
  ASSERT_TRUE(home);
  auto* panel = dynamic_cast<BasePanel_3D*>(UIManager::instance().GetUI(UIConst::worldMapArmyPanel));
  ASSERT_TRUE(panel);
  // The panel was opened over the troops on the way out and has to move over to those walking
  // home, with the camera following.
  EXPECT_EQ(panel->Target3D(), home->troop);
  constexpr float kInView = 4;  // tiles
  EXPECT_NEAR(TheCamera().GetFocusPosition().x, home->CurrentPos().x, kInView);

  // Following must not win over the player: after a jump the camera stays where it was sent, even
  // with frames to pull it back.
  TheCamera().QuickLocatePoint(100, 200, 0);
  for (int i = 0; i < 3; ++i) FrameLoop::Step(0);
  EXPECT_EQ(TheCamera().GetFocusPoint(), (Vector2Int{100, 200})) << "a jump leaves them";
}

TEST_F(OwnMarchesTest, TheSpeedUpPanelClosesWhenThereIsNothingToSave) {
  // Lets three frames pass before looking, so opening and closing have time to finish.
  auto isOpen = [] {
    for (int i = 0; i < 3; ++i) FrameLoop::Step(0);
    return UIManager::instance().Opening(UIConst::worldMapMarchingAcceleratePanel);
  };
  March march = Make(1, March::BATTLE, March::MARCHING);
  // Two ways of having nothing left to speed up: the march turns back, or it has one second to go.
  for (bool isCalledBack : {true, false}) {
    UIManager::Open(UIConst::worldMapMarchingAcceleratePanel, march);
    EXPECT_TRUE(isOpen());
    March next = march;
    isCalledBack ? next.set_marchstate(March::RETURNING) : next.set_endtime(kNow + 1);
    // March 2 turns back as well, so a panel that listens to any march instead of its own would
    // close here.
    Push(Make(2, March::BATTLE, March::RETURNING));
    EXPECT_TRUE(isOpen()) << "another march";
    Push(next);
    EXPECT_FALSE(isOpen());
  }

  Push(march);
  UIManager::Open(UIConst::worldMapMarchingAcceleratePanel, march);
  EXPECT_TRUE(isOpen());
  // Plays a reconnection: the whole list comes anew, followed by the push after the login. It
  // holds march by reference, so changes made between two calls reach the next reply.
  auto login = [&march] {
    pb::LoginResponseMsg reply;
    reply.set_serverid(kOwn);
    reply.set_gameuid(kMe);
    *reply.mutable_marchs()->add_marchs() = march;
    Login(reply);
    Receive(ProtoDef::PUSH_LOGIN_PUSH, pb::LoginPushMsg());
  };
  login();
  // The reply repeats what was known, and that alone is no reason to close.
  EXPECT_TRUE(isOpen());
  march.set_marchstate(March::RETURNING);
  login();
  EXPECT_FALSE(isOpen()) << "it was called back while the connection was lost";

  // What hasn't changed closes no panel, although this one is for troops on their way.
  march.set_marchstate(March::ENCAMPING);
  Push(march);
  UIManager::Open(UIConst::worldMapTroopsDetailsPanel, {.marchId = march.marchid()});
  FrameLoop::Step(0);
  login();
  EXPECT_TRUE(UIManager::instance().Opening(UIConst::worldMapTroopsDetailsPanel));
}

TEST_F(OwnMarchesTest, TheAssistantKnowsWhichMarchesAreFree) {
  // Keeps the ids from 5000 to 5999, the entries about marches, so that other sections can't
  // disturb the comparison.
  auto section = [] {
    std::vector<int> list = AssistantManager::GetAssistantList();
    std::erase_if(list, [](int id) { return id / 1000 != 5; });
    return list;
  };
  EXPECT_EQ(section(), (std::vector{5000, 5010, 5011, 5020, 5021, 5030, 5031, 5040, 5041}));
  pb::BuffMsg slots;
  slots.set_buffid(BuffDef::Buff_MARCH_AMOUNT);
  // With a single slot the march pushed next takes up all there is.
  slots.set_val(1);
  Receive(ProtoDef::PUSH_BUFF_MSG, slots);
  Push(Make(1, March::BATTLE, March::MARCHING));
  // 5010 tells of the running march, 10 of its 40 seconds done; 5020 would be the next one, and
  // there is no slot left for it.
  EXPECT_FLOAT_EQ(AssistantManager::Look(5010).progress, 0.25f);
  EXPECT_EQ(AssistantManager::Look(5010).otherProgressText, "00:30");
  EXPECT_FALSE(AssistantManager::Look(5020).isFree);
  EXPECT_EQ(AssistantManager::Look(5020).state, "assistant_panel_18");
}

}  // namespace
