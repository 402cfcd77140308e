// What an alliance has on the world map: the list of its buildings, their garrisons, and its warehouse.
#include "features/alliance/buildings/AllianceBuildingRows.h"

#include "city/CityManager.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "engine/widgets/Label.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/buildings/AllianceWarehouseDetailPanel.h"
#include "player/UserResource.h"
#include "proto/Report.pb.h"
#include "standin/Folders.h"
#include "standin/GameTables.h"
#include "tests/player/PlayerFixture.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;
using Row = AllianceBuildingPanelData;

constexpr int kFort = 1220100, kFlag = 1220200, kFarm = 1220300, kSawmill = 1220400;

// Starts the managers that the alliance's panels lean on and offers helpers to log in, open a
// panel and look for a text on it. Tests that need a player call LoginWithCastle themselves, since
// the list of buildings does without one.
class AllianceBuildingsTest : public PlayerTest {
 protected:
  static constexpr int kMe = 5, kAlliance = 9001, kLeader = 30;

  AllianceBuildingsTest() {
    // Layouts, tables and language are in place before the managers start, so whatever these look
    // up at their start is there. ForgetAll drops the layouts an earlier test may have read.
    Layout::ForgetAll();
    Layout::ReadFrom(Folders::Source() + "/src");
    LoadGameTables();
    UseLanguage(LanguageType::EN);
    Start<WorldMap, WorldMapMarch, CityManager, UserResource, NewAllianceManager>();
  }
  static void LoginWithCastle(int level) {
    constexpr int kFirstCastle = 1010101;
    pb::LoginResponseMsg reply;
    reply.set_gameuid(kMe);
    pb::UserBuildingMsg& castle = *reply.mutable_buildinglist()->add_buildinglist();
    castle.set_id(2);
    // Castle ids follow each other by level, from 1: level 12 gives 1010101 + 12 - 1 = 1010112.
    castle.set_itemid(kFirstCastle + level - 1);
    // A million of each resource keeps his own stock from being the limit that a test runs into.
    for (auto set : {&pb::UserResourceMsg::set_food, &pb::UserResourceMsg::set_wood,
                     &pb::UserResourceMsg::set_stone, &pb::UserResourceMsg::set_ore}) {
      (reply.mutable_resource()->*set)(1'000'000);
    }
    reply.add_roledatas()->set_type(35);  // what he has stored in all, and today
    reply.add_daycounts()->set_type(20);
    Login(reply);
  }
  static BaseUI* Open(UIDataInfo& panel, const Args& args) {
    // Closed first, so that a second call in the same test shows the new arguments. The five
    // frames give the panel half a second to build itself. The result may be null, which the
    // callers assert against before they use it.
    UIManager::instance().CloseUI(panel);
    UIManager::instance().OpenUI(panel, args);
    for (int i = 0; i < 5; ++i) FrameLoop::Step(0.1f);
    return UIManager::instance().GetUI(panel);
  }
  static bool Shows(const BaseUI* panel, std::string_view text) {
    // The whole text has to match, so "3/5" isn't found within "13/50".
    auto is = [&](const Label* label) { return label->Text() == text; };
    return std::ranges::any_of(panel->object->AllInChildren<Label>(), is);
  }
  static GridClickInfo TileOf(const Point& point) {
    GridClickInfo tile;
    // The tile gets a copy of the point. Later changes to the caller's point don't reach a panel
    // that is already open; it has to be opened again with a new tile.
    tile.pointMsg = std::make_shared<Point>(point);
    return tile;
  }
};

// ---- the list

pb::AllianceBuildInfo& Add(pb::WorldAllianceBuildListResp& list, int kind, int time, int state = 2) {
  pb::AllianceBuildInfo& building = *list.add_builds();
  building.set_buildid(kind);
  building.set_time(time);
  building.set_state(state);
  building.set_level(state == 4 ? 0 : 1);
  return building;
}

// "standing 3, buildable 2, locked 45 from 5"
std::string Counted(const AllianceBuildingRows& all, int kind) {
  std::array<int, 4> counts{};
  int first = -1;
  for (const Row& row : all.rows) {
    if (row.AllianceBuildingId != kind) continue;
    if (row.Type == Row::Locked && first < 0) first = row.Index;
    ++counts[static_cast<size_t>(row.Type)];
  }
  return Concat("standing ", counts[Row::Standing], ", buildable ", counts[Row::Buildable], ", locked ",
                counts[Row::Locked], " from ", first);
}

TEST_F(AllianceBuildingsTest, TheListTellsWhatCanBeBuiltNow) {
  NewAllianceManager::instance().AllianceLevel = 2;  // ten flags, a farm and a sawmill
  pb::WorldAllianceBuildListResp list;
  EXPECT_EQ(Counted({list, 0}, kFort), "standing 0, buildable 1, locked 0 from -1");
  // Flags need a finished fort. Without one all fifty are locked, so the first locked row is row
  // 0.
  EXPECT_EQ(Counted({list, 0}, kFlag), "standing 0, buildable 0, locked 50 from 0");

  constexpr int kBeingBuilt = 4;
  Add(list, kFort, 1, kBeingBuilt);
  EXPECT_FALSE(AllianceBuildingRows(list, 0).IsHaveFort);
  EXPECT_EQ(Counted({list, 0}, kFlag), "standing 0, buildable 0, locked 50 from 0")
      << "the fort isn't complete";

  list.Clear();
  Add(list, kFort, 1);
  // Added out of order on purpose: the rows must come out sorted by time. Level 2 allows ten
  // flags, so three standing leave seven to build, and the other forty are locked from index 3 + 7
  // = 10.
  for (int time : {30, 10, 20}) Add(list, kFlag, time);
  const AllianceBuildingRows forts(list, 0);
  EXPECT_EQ(Counted(forts, kFlag), "standing 3, buildable 7, locked 40 from 10");
  std::vector<int> times;
  for (const Row& row : forts.rows) {
    // Rows of buildings that don't exist yet carry no info, so four times remain: the fort's and
    // those of the three flags.
    if (row.AllianceBuildInfo) times.push_back(row.AllianceBuildInfo->time());
  }
  EXPECT_EQ(times, (std::vector{1, 10, 20, 30}));

  // There is one field for each alliance.
  EXPECT_EQ(Counted({list, 1}, kFarm), "standing 0, buildable 1, locked 0 from -1");
  // A sawmill takes the alliance's one field as soon as its construction begins, so the farm turns
  // from buildable to locked.
  Add(list, kSawmill, 40, kBeingBuilt);
  EXPECT_EQ(Counted({list, 1}, kFarm), "standing 0, buildable 0, locked 1 from 0");
}

// ---- garrisons

class AllianceGarrisonTest : public AllianceBuildingsTest {
 protected:
  // Sets up a fort of strength 4000 without a garrison. A test that wants one sets the fort's
  // marchid to the leader's march, and does so before it opens the panel.
  AllianceGarrisonTest() {
    LoginWithCastle(12);
    fort.set_pointid(7);
    fort.mutable_point()->set_x(70);
    fort.mutable_point()->set_y(80);
    fort.set_pointtype(Point::ALLIANCE_TOWER);
    fort.set_allianceid(kAlliance);
    fort.set_abuildid(kFort);
    fort.set_amount(4000);
    fort.set_buildtime(kNow);
    fort.set_flushtime(2147483647);
    fort.set_rallymaxtroop(4);
    fort.set_rallymaxarmy(10000);
  }
  // The march has the same id as its player. The leader's team id is 0 and the others name his
  // march as their team, which is how he is told from them.
  void AddMember(int id, int arrival, int soldiers) {
    pb::ScoutReprotPlayerInfo& member = *report.add_playerinfos();
    member.mutable_userprofile()->set_uid(id);
    member.mutable_armyinfo()->set_totalnum(soldiers);
    member.mutable_march()->set_marchid(id);
    member.mutable_march()->set_marchstate(March::ENCAMPING);
    member.mutable_march()->set_allianceid(kAlliance);
    member.mutable_march()->set_teamid(id == kLeader ? 0 : kLeader);
    member.mutable_march()->set_arrivaltime(arrival);
  }
  // Sends everything added so far, since the report grows from call to call. The frame of length 0
  // lets the panel take it in without time passing.
  void Report() {
    Receive(ProtoDef::WORLD_SCOUT_ALLIANCE_BUILD_REQ, report);
    FrameLoop::Step(0);
  }
  static void PassSecond() {
    // The clock and the frames have to advance together: one second on the clock, then ten frames
    // of 0.1.
    SetTime(TimeUtils::GetCurrentTimeSec() + 1);
    for (int i = 0; i < 10; ++i) FrameLoop::Step(0.1f);
  }

  Point fort;
  pb::ScoutReprot report;
};

TEST_F(AllianceGarrisonTest, IsCountedAgainstWhatTheBuildingHolds) {
  fort.set_marchid(kLeader);
  BaseUI* panel = Open(UIConst::allianceTroopsDetailPanel, {TileOf(fort), kFort});
  ASSERT_TRUE(panel);
  AddMember(10, 1000, 1000);
  AddMember(kLeader, 2000, 3000);
  AddMember(20, 900, 500);
  Report();
  // The fort's limits leave out the leader. Four others and he make 5 places, and 10,000 soldiers
  // beside his 3,000 make 13,000. Present are 1,000 + 3,000 + 500 = 4,500.
  EXPECT_TRUE(Shows(panel, "3/5"));
  EXPECT_TRUE(Shows(panel, "4,500/13,000"));

  // Closes the toast after looking at it, so that the next call finds nothing but a newer one.
  auto tellsThatItIsFull = [] {
    BaseUI* toast = UIManager::instance().GetUI(UIConst::uiLogPanel);
    const bool tells = toast && Shows(toast, Language::GetLang("march_panel_tips"));
    UIManager::instance().CloseUI(UIConst::uiLogPanel);
    return tells;
  };
  EXPECT_FALSE(tellsThatItIsFull());
  // Two more members fill the places, 5 of 5, while the soldiers stay far below their limit. The
  // count of members alone is enough for the message.
  for (int id : {40, 50}) AddMember(id, 3000, 1);
  Report();
  EXPECT_TRUE(tellsThatItIsFull());
  Report();
  EXPECT_FALSE(tellsThatItIsFull()) << "once is enough";
}

TEST_F(AllianceGarrisonTest, BuildsItUpAndWithoutOneItCrumbles) {
  BaseUI* panel = Open(UIConst::allianceTroopsDetailPanel, {TileOf(fort), kFort});
  ASSERT_TRUE(panel);
  pb::Int64Resp strength;
  strength.set_param(4200);
  Receive(ProtoDef::ALLIANCE_TROOPS_HP, strength);
  Report();
  // An empty fort loses 60 a second: 4,200 shows as 4,140 right after the report, then 4,080 and
  // 4,020. The next step would give 3,960, but it stops at 4,000, the fort's own amount, and stays
  // there.
  for (const char* left : {"4,140/20,000", "4,080/20,000", "4,020/20,000", "4,000/20,000", "4,000/20,000"}) {
    EXPECT_TRUE(Shows(panel, left)) << left;
    PassSecond();
  }

  constexpr int kRecruits = 1020101;
  AddMember(kLeader, 2000, 1000);
  pb::ArmyMsg& army = *report.mutable_playerinfos(0)->mutable_armyinfo()->add_armymsgs();
  army.set_armyid(kRecruits);
  army.set_armynum(1000);
  fort.set_marchid(kLeader);
  // Opened anew because the first panel holds a copy of the fort without a march.
  panel = Open(UIConst::allianceTroopsDetailPanel, {TileOf(fort), kFort});
  SetTime(kNow + 100);
  Report();
  const int64_t load = int64_t{1000} * ConfigLoader::Get<ConfArmy>().dict.at(kRecruits).Load;
  // Strength grows by the load to the power of 0.3 for each second, here the 100 since the fort's
  // buildtime, and is cut to a whole number. If a soldier's Load were 1, a thousand of them would
  // add 794. The power is taken in float, since another precision could cut to a neighbouring
  // number.
  const auto grown = static_cast<int64_t>(std::pow(static_cast<float>(load), 0.3f) * 100);
  EXPECT_GT(grown, 0);
  EXPECT_TRUE(Shows(panel, Concat(NumberUtils::GetNumberFormatComma(4000 + grown), "/20,000")));
}

// ---- the warehouse

TEST_F(AllianceBuildingsTest, TheWarehouseTakesNoMoreThanItsLimits) {
  Point depot;
  depot.set_pointtype(Point::ALLIANCE_DEPOT);
  LoginWithCastle(12);
  NewAllianceManager::instance().AllianceLevel = 1;  // 28 thousand a day
  using Panel = AllianceWarehouseDetailPanel;
  BaseUI* panel =
      Open(UIConst::allianceWarehouseDetailPanel, {AllianceWarehouse{Panel::Store, TileOf(depot)}});
  ASSERT_TRUE(panel);
  const std::vector<BaseBar*> bars = panel->object->AllInChildren<BaseBar>();
  ASSERT_EQ(bars.size(), 4u);
  // Food, wood, stone and ore weigh 1, 1, 2 and 5. A castle of level 12 has no use for ore.
  const struct {
    // Counts are in thousands, and each step starts from what the earlier ones left, so their
    // order matters. With wood at 20, 8 of the 28 remain, which is 4 stone at weight 2. These 4
    // stone then hold wood at 20 when 28 are wanted. Once stone is back to 0, wood gets all 28 and
    // nothing is left for food.
    size_t kind;
    int64_t wanted, fits;
  } steps[] = {{1, 20, 20}, {2, 5, 4}, {1, 28, 20}, {2, 0, 0}, {1, 40, 28}, {0, 1, 0}, {3, 1, 0}};
  for (auto& step : steps) {
    bars[step.kind]->SetValue(step.wanted);
    EXPECT_EQ(bars[step.kind]->GetValue(), step.fits) << step.kind << ": " << step.wanted;
  }
  auto* food = panel->object->AllInChildren<UINumInput>()[0];
  // Calls the input's handler directly, as typing would. The input counts single units and the bar
  // thousands. With wood still at 28 not even one thousand fits.
  food->valueChanged(food, 20);
  EXPECT_EQ(bars[0]->GetValue(), 0);
  EXPECT_TRUE(UIManager::instance().Opening(UIConst::uiLogPanel)) << "he is told that it is full";
  bars[1]->SetValue(0);
  food->valueChanged(food, 20);
  EXPECT_EQ(bars[0]->GetValue(), 1) << "twenty take a whole thousand";

  pb::WareHouseFetchResp stored;
  // Food, wood, stone and ore, in the order of the bars. Only whole thousands can be taken: 12,500
  // gives 12 and 900 gives 0. The 7,000 ore give 0 as well, for want of a use.
  for (int amount : {12'500, 900, 3'000, 7'000}) {
    stored.mutable_storeinfo()->add_itemlist()->set_itemcount(amount);
  }
  panel = Open(UIConst::allianceWarehouseDetailPanel, {AllianceWarehouse{Panel::Fetch, TileOf(depot)}});
  Receive(ProtoDef::WAREHOUSE_FETCH, stored);
  std::vector<int64_t> chosen;
  for (BaseBar* bar : panel->object->AllInChildren<BaseBar>()) chosen.push_back(bar->GetValue());
  EXPECT_EQ(chosen, (std::vector<int64_t>{12, 0, 3, 0})) << "all that he can take out";
  EXPECT_TRUE(Shows(panel, "12.5K[FF0000]-12K[-]"));

  // A server that tells fewer kinds takes nothing down.
  stored.mutable_storeinfo()->mutable_itemlist()->DeleteSubrange(1, 3);
  Receive(ProtoDef::WAREHOUSE_FETCH, stored);
  // Stone stood at 3 before. Its bar is still there and must fall to 0, or he could ask for goods
  // the server no longer lists.
  EXPECT_EQ(panel->object->AllInChildren<BaseBar>()[2]->GetValue(), 0);
}

}  // namespace
