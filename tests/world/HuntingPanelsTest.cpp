// Monsters, bosses and bandits as the player sees them, and the ways from there to a march or a rally.
#include <filesystem>
#include <fstream>

#include "city/CityManager.h"
#include "core/GameUtils.h"
#include "features/hero/UserGeneral.h"
#include "player/PlayerInfo.h"
#include "player/RoleData.h"
#include "player/UserBuff.h"
#include "player/UserEnergy.h"
#include "proto/WorldMsg.pb.h"
#include "standin/Folders.h"
#include "standin/GameServer.h"
#include "standin/GameTables.h"
#include "tests/net/FarEnd.h"
#include "tests/player/InAlliance.h"
#include "tests/player/PlayerFixture.h"
#include "tests/ui/UiFixture.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/march/AssemblyChooseTimePanel.h"
#include "world/panels/march/MarchGoal.h"
#include "world/panels/monsters/NewWorldMapCampPanel.h"
#include "world/panels/monsters/WorldMapMonsterSearchPanel.h"

namespace {

using Point = pb::WorldPointMsg;

// These tests open the panels for monsters, searches, bosses and bandit camps with made-up map
// points, and check what they offer and where their buttons lead. Player state such as best hunt,
// buildings, alliance and energy is set by messages before a panel opens, and the panel is then
// read through its labels and buttons. Panels beyond these are replaced by a stub that notes its
// arguments, so a test can see that a march or rally was begun without running it. Finger only
// opens the protected Tap of UiFixture to the other fixture, which has a different base.
struct Finger : UiFixture {
  using UiFixture::Tap;
};

class HuntingPanelsTest : public PlayerTest {
 protected:
  HuntingPanelsTest() {
    LoadGameTables();
    UseLanguage(LanguageType::EN);
    // Panels that lie behind these are only noted.
    std::map<std::string, std::string, std::less<>> files;
    // Layouts are found by bare file name, whatever their folder. Panels outside "monsters" and
    // "boss" are left out here on purpose, which is what makes the source below answer with the
    // stub.
    for (const auto& file : std::filesystem::recursive_directory_iterator(Folders::Source() + "/src")) {
      const std::string name = file.path().stem();
      const std::string folder = file.path().parent_path().filename();
      const bool isBehind = name.ends_with("Panel") && folder != "monsters" && folder != "boss";
      if (file.path().extension() == ".xml" && !isBehind) files[name] = file.path();
    }
    // The map is captured by copy, because the source is still asked after this constructor has
    // returned. A missing name ending in "Panel" gets the stub; another missing name gets nothing,
    // so a lacking part isn't hidden.
    Layout::SetSource([files](std::string_view name) -> std::optional<std::string> {
      auto found = files.find(name);
      if (found == files.end() && name.ends_with("Panel")) return "<OpenedPanel width='400' height='300'/>";
      if (found == files.end()) return std::nullopt;
      std::ifstream file(found->second);
      return std::string(std::istreambuf_iterator<char>(file), {});
    });
    Start<WorldMap, WorldMapMarch, CityManager, UserEnergy, UserBuff, RoleData, UserGeneral>();
    PlayOn(server);
    // Asked for once the greeting has come, which tells the alliance.
    EXPECT_TRUE(
        StepUntil([&] { return std::ranges::count(server.Seen(), ProtoDef::GET_ACTIVITY_BATTLE_PASS) > 0; }));
  }

  // The point is taken by value, so the caller's stays as it was and can be altered for the next
  // round. Every tile lies at 20,30, which the march in the camp test has to match.
  static GridClickInfo At(Point point, int kingdom = 1) {
    point.mutable_point()->set_x(20);
    point.mutable_point()->set_y(30);
    GridClickInfo tile;
    tile.pointMsg = std::make_shared<const Point>(std::move(point));
    tile.k = kingdom;
    return tile;
  }
  static Point Monster(int level) {
    Point point;
    point.set_pointtype(Point::MONSTER);
    // The level is the end of the id: level 3 is monster 1230003.
    point.set_monsterid(1230000 + level);
    return point;
  }
  // Closing first makes a panel that is already up start again with the new arguments. The result
  // is also kept in panel, where Part, Offers, Shown and Tap look, so those speak of the panel
  // opened last.
  SceneObject* Open(UIDataInfo& info, const Args& args) {
    ui.CloseUI(info);
    FrameLoop::Step(0.1f);
    ui.OpenUI(info, args);
    EXPECT_TRUE(StepUntil([&] { return ui.Opening(info); })) << info.uIName;
    for (int i = 0; i < 2; ++i) FrameLoop::Step(0.3f);  // it pops in, and is looked at
    return panel = ui.GetUI(info)->object;
  }
  SceneObject* Part(std::string_view name) const { return GameUtils::GetTranformChildByName(panel, name); }
  bool Offers(std::string_view button) const { return Part(button)->IsActive(); }
  std::string Shown(std::string_view label) const { return Part(label)->InChildren<Label>(true)->Text(); }
  void Tap(std::string_view name) {
    Finger::Tap(Part(name));
    FrameLoop::Step(0.1f);
  }
  // The first note is read, so a test that expects several messages in turn must clear
  // OpenedPanel::opened between them, as rally does.
  static std::string Toast() { return OpenedPanel::Of(UIConst::uiLogPanel)[0].ToText(); }

  static void Set(int role, int64_t value) {
    pb::MultiRoleDataMsg data;
    data.add_roledatas()->set_type(role);
    data.mutable_roledatas(0)->set_value(value);
    Receive(ProtoDef::PUSH_ROLE_DATA, data);
  }
  // In the place of the hospital, unless he has one.
  void Build(int type, int level) {
    // A known building keeps its id and place and only changes level. Otherwise the hospital's id
    // and place are used, so the hospital is what gets replaced.
    BaseBuilding* known = city.GetMaxBuildByType(type);
    if (!known) known = city.GetMaxBuildByType(BuildingType::HOSPITAL);
    pb::UserBuildingMsg building;
    building.set_id(known->id);
    // The id is made of type and level: type 11 at level 2 gives 1010000 + 1100 + 2 = 1011102.
    // Levels must stay below 100, or they would run into the type.
    building.set_itemid(1010000 + type * 100 + level);
    building.set_x(known->StartPos().x);
    building.set_y(known->StartPos().y);
    Receive(ProtoDef::PUSH_USERBUILDING_MSG, building);
  }

  GameServer server;
  UIManager& ui = UIManager::instance();
  CityManager& city = CityManager::instance();
  SceneObject* panel = nullptr;
};

TEST_F(HuntingPanelsTest, AMonsterIsAttackedOrTheSearchHelps) {
  // Level 3 can be attacked once level 3 is the highest reached. With 2 the search is offered
  // instead, but not for a monster in kingdom 2, where neither is.
  const struct {
    int level, highest, kingdom;
    bool canAttack, canSearch;
  } cases[] = {{3, 3, 1, true, false}, {3, 2, 1, false, true}, {3, 2, 2, false, false}};
  for (auto& one : cases) {
    Set(0, one.highest);
    Open(UIConst::worldMapMonsterPanel, {At(Monster(one.level), one.kingdom)});
    // A button that is hidden and one that is shown but unusable both count as no attack.
    EXPECT_EQ(Offers("btnAttack") && Part("btnAttack")->Get<Button>()->IsUsable(), one.canAttack);
    EXPECT_EQ(Offers("btnSearch"), one.canSearch) << one.highest;
  }
  Set(0, 3);
  Open(UIConst::worldMapMonsterPanel, {At(Monster(3))});
  Tap("btnAttack");
  EXPECT_EQ(OpenedPanel::Of(UIConst::worldMapMarchPanel)[0].Or(MarchGoal()).marchType,
            pb::WorldMarchReq::ATTACK_MONSTER);
  EXPECT_FALSE(ui.Opening(UIConst::worldMapMonsterPanel));
}

TEST_F(HuntingPanelsTest, EnergyIsSavedByBuffsAndMustSuffice) {
  constexpr int kLessEnergy = 1051050;
  const auto& effects = ConfigLoader::Get<ConfEffectBuff>().dict;
  // The buff's id is looked up by its type in the game tables, so the test doesn't depend on which
  // row holds it.
  auto buff = std::ranges::find_if(effects, [](auto& row) { return row.Type == kLessEnergy; });
  ASSERT_NE(buff, effects.end());
  pb::BuffList saved;
  saved.add_bufflist()->set_buffid(buff->Id);
  saved.mutable_bufflist(0)->set_val(5000);
  Receive(ProtoDef::PUSH_BUFF_LIST_MSG, saved);
  // The cost with the buff is 2.5, so 3 is enough and 2 is not: the two values lie on either side
  // of it.
  for (int energy : {3, 2}) {
    pb::EnergyMsg left;
    left.set_energytype(UserEnergy::PVE);
    left.set_actionenergy(energy);
    left.set_energymax(100);
    left.set_energysynctime(kNow);
    Receive(ProtoDef::PUSH_ENERGY_MSG, left);
    // Without this the march panel noted at energy 3 would still be found in the round with 2.
    OpenedPanel::opened.clear();
    Open(UIConst::worldMapMonsterPanel, {At(Monster(1))});
    EXPECT_EQ(Shown("btnAttack/costLabel"), "2.5");
    FrameLoop::Step(1);  // what costs something is looked at longer
    Tap("btnAttack");
    EXPECT_EQ(OpenedPanel::Of(UIConst::worldMapMarchPanel).empty(), energy < 3);
    EXPECT_EQ(OpenedPanel::Of(UIConst::confirmPanel).empty(), energy >= 3) << "the shop is offered";
  }
}

TEST_F(HuntingPanelsTest, WhatIsSearchedForGoesByTheCastleAndTheBestHunt) {
  // Each castle level is the last before a change or the first after it: stone opens at 10, and
  // ore is open at 15.
  const struct {
    int castle;
    bool isStoneClosed, isOreClosed;
  } cases[] = {{9, true, true}, {10, false, true}, {15, false, false}};
  for (auto& one : cases) {
    Build(BuildingType::CASTLE, one.castle);
    Open(UIConst::worldMapMonsterSearchPanel, {});
    EXPECT_EQ(Offers("btnQuarryStop"), one.isStoneClosed) << one.castle;
    EXPECT_EQ(Offers("btnSilverStop"), one.isOreClosed) << one.castle;
  }

  // The guide's search for a monster: no higher than the player may.
  using Search = WorldMapMonsterSearchPanel;
  Set(0, 8);
  // Asking for 5 gives 5, but 12 is cut to the 8 set just above.
  for (auto [asked, shown] : {std::pair(5, "Level 5"), {12, "Level 8"}}) {
    Open(UIConst::worldMapMonsterSearchPanel, {Search::Monster, asked});
    EXPECT_EQ(Shown("BtnMonster/desLabel"), shown);
  }
  // A level of 0 asks for nothing, so the monster entry isn't chosen.
  Open(UIConst::worldMapMonsterSearchPanel, {Search::Monster, 0});
  EXPECT_FALSE(Part("BtnMonster")->Get<Toggle>()->Value());

  Set(49, 10);  // camps of level 3, 6 and 9
  Tap("BtnCamp");
  EXPECT_EQ(Shown("BtnCamp/desLabel"), "Level 3");
  // Two clicks lead from 3 over 6 to 9; the other three must change nothing, as the next camp lies
  // above 10.
  for (int i = 0; i < 5; ++i) Part("BtnCamp")->InChildren<BaseBar>()->BtnPlusClick();
  EXPECT_EQ(Shown("BtnCamp/desLabel"), "Level 9");
  Tap("BtnCamp/btnSearch");
  EXPECT_TRUE(
      StepUntil([&] { return std::ranges::count(server.Seen(), ProtoDef::WORLD_MONSTER_SEARCH) == 1; }));
  Open(UIConst::worldMapMonsterSearchPanel, {});
  Tap("BtnCamp");
  EXPECT_EQ(Shown("BtnCamp/desLabel"), "Level 9") << "the next search begins with the last one";
}

TEST_F(HuntingPanelsTest, OnlyWhoCalledABossOrHisAllianceAttacksIt) {
  const int64_t me = PlayerInfo::Uid();
  enum { Personal = 1, OfAlliance };
  // Whether the button is offered depends on the boss: a personal one needs the caller himself, an
  // alliance one needs equal alliances, and two zeros don't count as equal. Whether it is usable
  // follows the player's own alliance: in these rows it is usable exactly when mine isn't 0.
  const struct {
    int type;
    int64_t caller;
    int theirs;
    int64_t mine;
    bool isOffered, isUsable;
  } cases[] = {{Personal, me, 0, 0, true, false},
               {Personal, me, 0, 5, true, true},
               {Personal, 77, 5, 5, false, true},
               {OfAlliance, 77, 5, 5, true, true},
               {OfAlliance, 77, 0, 0, false, true}};
  Point point;
  point.set_pointtype(Point::ALLIANCE_BOSS);
  point.mutable_owner()->set_name("Miller");
  point.mutable_owner()->set_alliancename("Old Oaks");
  // This refers into point, so the changes in the loop reach the panel through the copy that At
  // takes.
  pb::AllianceBossInfo& boss = *point.mutable_expandinfo()->mutable_allianceboss();
  boss.set_bossid(1180001);
  boss.set_currenthp(5000);
  // 86400 is one day and 3723 is 1 hour, 2 minutes and 3 seconds, which the label shows as "1D
  // 01:02:03".
  boss.set_leavetime(kNow + 86400 + 3723);
  for (auto& one : cases) {
    BeInAlliance(one.mine);
    boss.set_type(one.type);
    boss.set_callowneruid(one.caller);
    point.set_allianceid(one.theirs);
    Open(UIConst::worldMapBossPanel, {At(point)});
    // The difference of the addresses is the row's index, which names the failing case.
    EXPECT_EQ(Offers("btnAttack"), one.isOffered) << &one - cases;
    EXPECT_EQ(Part("btnAttack")->Get<Button>()->IsUsable(), one.isUsable) << &one - cases;
    EXPECT_EQ(Offers("desLabel"), !one.isOffered);
  }
  EXPECT_EQ(Shown("desLabel"), "Only Old Oaks can attack this boss");
  EXPECT_EQ(Shown("hpSlider"), "5,000/20,000");
  EXPECT_EQ(Shown("timeLabel"), "1D 01:02:03");
  // 200000 seconds is later than the boss's 90123, so the label must stop at zero rather than
  // count below it.
  SetTime(kNow + 200000);
  FrameLoop::Step(1.1f);
  EXPECT_EQ(Shown("timeLabel"), "00:00:00");

  BeInAlliance(5);
  Point rookie;
  rookie.mutable_expandinfo()->mutable_rookieboss()->set_callowneruid(me);
  // The round without the tower has to come first, since a building stays once it is built. Its
  // refusal is the message read after the loop.
  for (bool hasTower : {false, true}) {
    if (hasTower) Build(BuildingType::HORN_TOWER, 1);
    Open(UIConst::worldMapNewbieBossPanel, {At(rookie)});
    Tap("btnAttack");
    EXPECT_EQ(OpenedPanel::Of(UIConst::assemblyChooseTimePanel).empty(), !hasTower);
  }
  EXPECT_EQ(Toast(), Language::GetLang("camp_panel_tips2"));
}

TEST_F(HuntingPanelsTest, ACampShowsItsBanditsAndBeginsRallies) {
  Point camp;
  camp.set_pointtype(Point::RALLY_BOSS);
  camp.set_monsterid(1241001);
  camp.set_expiretime(kNow + 90);
  for (int bandit : {1240001, 1240002}) camp.add_rallybossidlist(bandit);
  Open(UIConst::newWorldMapCampPanel, {At(camp)});
  EXPECT_EQ(Shown("bar"), "01:30");
  // The rows become a short text in their order, so that one comparison covers both their number
  // and their kinds.
  auto shown = [&] {
    std::string rows;
    for (auto* row : panel->AllInChildren<CampGridItem>()) {
      rows += row->object->InChildren<CampHeadItem>() ? "bandit " : "details ";
    }
    return rows;
  };
  auto pull = [&](int index) {
    ui.Get<NewWorldMapCampPanel>(UIConst::newWorldMapCampPanel)->Pull(index);
    for (int i = 0; i < 5; ++i) FrameLoop::Step(0.1f);
  };
  EXPECT_EQ(shown(), "bandit bandit ");
  // The second bandit is opened first, yet the details must stand under their own bandits. Pulling
  // again closes them.
  pull(1);
  pull(0);
  EXPECT_EQ(shown(), "bandit details bandit details ");
  pull(0);
  pull(1);
  EXPECT_EQ(shown(), "bandit bandit ");

  auto rally = [&] {
    // Clearing first ties both the answer and the following Toast to this one call.
    OpenedPanel::opened.clear();
    ui.Get<NewWorldMapCampPanel>(UIConst::newWorldMapCampPanel)->Rally(1240002);
    return !OpenedPanel::Of(UIConst::assemblyChooseTimePanel).empty();
  };
  // The refusals are met in turn: no alliance, then no tower, then a rally that is already under
  // way. Each step removes one obstacle, so reordering them would change which message appears.
  EXPECT_FALSE(rally());
  EXPECT_EQ(Toast(), Language::GetLang("camp_panel_tips1"));
  BeInAlliance(5);
  EXPECT_FALSE(rally());
  EXPECT_EQ(Toast(), Language::GetLang("camp_panel_tips2"));
  Build(BuildingType::HORN_TOWER, 1);
  EXPECT_TRUE(rally());
  EXPECT_EQ(OpenedPanel::Of(UIConst::assemblyChooseTimePanel)[0].Or(RallyTarget()).bossId, 1240002);

  // The player's own rally is gathering against the same bandit at 20,30, the tile At gives the
  // camp, and that forbids a second one.
  pb::WorldMarchResp march;
  march.set_marchid(1);
  march.set_owneruid(PlayerInfo::Uid());
  march.set_marchstate(pb::WorldMarchResp::RALLY_ASSEMBLING);
  march.set_type(pb::WorldMarchResp::RALLY_BOSS);
  march.set_rallybossid(1240002);
  march.mutable_targetpoint()->set_x(20);
  march.mutable_targetpoint()->set_y(30);
  Receive(ProtoDef::PUSH_CHANGEWORLDMARCHRESP, march);
  EXPECT_FALSE(rally());
  EXPECT_EQ(Toast(), Language::GetLang("assembly_tip2"));
}

}  // namespace
