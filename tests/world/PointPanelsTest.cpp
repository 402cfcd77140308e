// Panels about a point of the world map: what they reckon, and what the player may do there.
#include "city/CityManager.h"
#include "engine/widgets/Button.h"
#include "player/UserBuff.h"
#include "player/UserResource.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "standin/Folders.h"
#include "tests/player/PlayerFixture.h"
#include "ui/widgets/BaseBar.h"
#include "world/WorldMap.h"
#include "world/bookmarks/WorldMapScout.h"
#include "world/marches/WorldMapMarch.h"

namespace {

using Point = pb::WorldPointMsg;
using March = pb::WorldMarchResp;

// These tests open real panels from their layouts, run frames so that the panels can fill and
// refresh themselves, and read the labels and buttons found below them. The server's side is
// played by login replies and pushed messages, and time moves on when a test sets it.
class PointPanelsTest : public PlayerTest {
 protected:
  static constexpr int kMe = 5, kFriend = 9;

  PointPanelsTest() {
    // Layouts read earlier are dropped first, so the panels come from the source folder alone.
    Layout::ForgetAll();
    Layout::ReadFrom(Folders::Source() + "/src");
    // FieldCastle and ResLoad are read by position, one entry for each resource row: wares open at
    // castle level 0, 0, 10 and 15, and one unit weighs 1, 1, 5 and 20. Effect row 10 is what the
    // buff given at login refers to.
    LoadTables({{"ConfParameter",
                 "Id\tValue\nFieldCastle\t0,0,10,15\nResLoad\t1,1,5,20\nMarchSpeedTransport\t100\n"},
                {"ConfEffectBuff", "Id\tValueType\tType\n10\t1\t1050030\n"},
                {"ConfBuilding", "Id\tBuildingType\tLevel\tGridX\tGridY\n12\t1\t12\t2\t2\n15\t1\t15\t2\t2\n"},
                {"ConfMapResource", "Id\tResource\tSpeed\n3\t1000001\t3000\n"}});
    Start<WorldMap, WorldMapMarch, WorldMapScout, CityManager, UserResource, UserBuff>();
  }

  // The level is used as the row id of the castle, so it has to be one of those in ConfBuilding,
  // 12 or 15. The buff's 10,000 is the load that traders can carry.
  static void LoginWithCastle(int level) {
    pb::LoginResponseMsg reply;
    reply.set_gameuid(kMe);
    pb::UserBuildingMsg& castle = *reply.mutable_buildinglist()->add_buildinglist();
    castle.set_id(2);
    castle.set_itemid(level);
    pb::UserResourceMsg& owned = *reply.mutable_resource();
    owned.set_food(1'000'000);
    owned.set_wood(1'000'000);
    owned.set_stone(1'000'000);
    // Ore is scarce on purpose of the numbers, yet 300 is still more than the 200 that fit below,
    // so there the load is the limit and not the stock.
    owned.set_ore(300);
    pb::BuffMsg& load = *reply.mutable_bufflist()->add_bufflist();
    load.set_buffid(10);
    load.set_val(10'000);
    Login(reply);
  }
  // The point is copied, so changing the caller's message later doesn't reach a panel that is
  // already open.
  static GridClickInfo TileOf(const Point& point) {
    GridClickInfo tile;
    tile.pointMsg = std::make_shared<Point>(point);
    return tile;
  }
  // The panel is closed first so that it starts afresh with the new arguments. Half a second of
  // frames follows before it is fetched; the result is null if the panel didn't stay open.
  static BaseUI* Open(UIDataInfo& panel, const Args& args) {
    UIManager::instance().CloseUI(panel);
    UIManager::instance().OpenUI(panel, args);
    for (int i = 0; i < 5; ++i) FrameLoop::Step(0.1f);
    return UIManager::instance().GetUI(panel);
  }
  static std::string Text(const BaseUI* panel, std::string_view name) {
    for (Label* label : panel->object->AllInChildren<Label>(true)) {
      if (label->Name() == name) return label->Text();
    }
    // A missing label marks the test as failed but lets it run on with an empty text.
    ADD_FAILURE() << "no label " << name;
    return "";
  }
};

TEST_F(PointPanelsTest, TradersCarryNoMoreThanTheyCan) {
  Point city;
  city.set_pointtype(Point::PLAYER_CITY);
  // The lower of the two castle levels decides the rows. Levels 12 and 20 count as 12 and open
  // three wares, 15 and 14 count as 14 and still miss the fourth, and 15 with 15 reaches it.
  const struct {
    int own, theirs;
    size_t rows;
  } castles[] = {{12, 9, 2}, {12, 10, 3}, {12, 20, 3}, {15, 14, 3}, {15, 15, 4}};
  // Both outlive the loop: the steps below work on the panel of the last pair, the one with four
  // rows.
  BaseUI* panel = nullptr;
  std::vector<BaseBar*> bars;
  for (auto& castle : castles) {
    LoginWithCastle(castle.own);
    city.set_level(castle.theirs);
    panel = Open(UIConst::worldMapResTransportPanel, {TileOf(city)});
    ASSERT_TRUE(panel);
    bars = panel->object->AllInChildren<BaseBar>();
    EXPECT_EQ(bars.size(), castle.rows) << castle.own << " and " << castle.theirs;
  }
  ASSERT_EQ(bars.size(), 4u);
  // The steps build on one another, as a row gets just the load that the others leave. With 6,000
  // food loaded, 4,000 is free: that is 4,000 wood, 800 stone at 5 each or 200 ore at 20 each. In
  // the last step food asks for 20,000 and stays at 6,000, because the ore holds the rest.
  const struct {
    size_t row;
    int64_t wanted, fits;
    const char* load;
  } steps[] = {{0, 6'000, 6'000, "6,000/10,000"}, {1, 7'000, 4'000, "10,000/10,000"},
               {1, 0, 0, "6,000/10,000"},         {2, 1'500, 800, "10,000/10,000"},
               {3, 1, 0, "10,000/10,000"},        {2, 0, 0, "6,000/10,000"},
               {3, 1'000, 200, "10,000/10,000"},  {0, 20'000, 6'000, "10,000/10,000"}};
  for (auto& step : steps) {
    bars[step.row]->SetValue(step.wanted);
    EXPECT_EQ(bars[step.row]->GetValue(), step.fits) << step.row << ": " << step.wanted;
    EXPECT_EQ(Text(panel, "loadLabel"), step.load);
  }
}

TEST_F(PointPanelsTest, AScoutsReportHoldsForHalfAnHour) {
  LoginWithCastle(12);
  Point city;
  city.set_pointtype(Point::PLAYER_CITY);
  city.mutable_owner()->set_uid(kFriend);
  city.mutable_owner()->set_name("Kit");
  city.mutable_owner()->set_tag("RED");
  BaseUI* panel = Open(UIConst::worldMapSpyPanel, {TileOf(city)});
  ASSERT_TRUE(panel);
  // The buttons are looked up anew at each call, since the panel may change what it shows between
  // two checks.
  auto offersScout = [&] {
    for (Button* button : panel->object->AllInChildren<Button>()) {
      if (button->Name() == "btnScout") return true;
    }
    return false;
  };
  EXPECT_EQ(Text(panel, "playerName"), "[RED]Kit");
  EXPECT_TRUE(offersScout());
  pb::WorldScoutStateListResp scouts;
  scouts.add_scouts()->set_targetuid(kFriend);
  // The time is when the report ends. At kNow it has 1,200 seconds left and the button is gone;
  // once the clock reaches that very second the button is back.
  scouts.mutable_scouts(0)->set_time(kNow + 20 * 60);
  Receive(ProtoDef::PUSH_SCOUT_LIST, scouts);
  // Twelve frames make 1.2 seconds, so a panel that refreshes once a second gets its turn.
  for (int i = 0; i < 12; ++i) FrameLoop::Step(0.1f);
  EXPECT_FALSE(offersScout());
  SetTime(kNow + 20 * 60);
  for (int i = 0; i < 12; ++i) FrameLoop::Step(0.1f);
  EXPECT_TRUE(offersScout());
}

TEST_F(PointPanelsTest, AGatheringIsCountedUntilItEnds) {
  LoginWithCastle(12);
  Point field;
  field.set_pointtype(Point::RESOURCE);
  field.set_pointid(77);
  field.set_resourceid(3);
  field.set_amount(5'000);
  field.set_marchid(40);
  March march;
  march.set_marchid(40);
  march.set_owneruid(kMe);
  march.set_marchstate(March::GATHERING);
  // The speed is per hour, so 3,600 means one unit a second. The table's 3,000 for this field
  // isn't what counts: it would give about 8 after ten seconds instead of 10.
  march.set_gatherspeed(3'600);
  march.set_gatherstarttime(kNow);
  auto open = [&] { return Open(UIConst::worldMapResourceDetailsPanel, {TileOf(field)}); };
  // The field carries just the march's id, while speed and start time are in the march, so the
  // march has to be known before the panel opens.
  Receive(ProtoDef::PUSH_CHANGEWORLDMARCHRESP, march);
  EXPECT_FALSE(open()) << "nothing has been gathered yet";

  // Ten seconds yield 10 units, and 5,000 less 10 leaves 4,990.
  SetTime(kNow + 10);
  BaseUI* panel = open();
  ASSERT_TRUE(panel);
  EXPECT_EQ(Text(panel, "gatherLabel"), "10");
  EXPECT_EQ(Text(panel, "resourceLabel"), "4,990");
  // Ten hours would yield 36,000 units, far more than the 5,000 in the field.
  SetTime(kNow + 36'000);
  for (int i = 0; i < 12; ++i) FrameLoop::Step(0.1f);
  EXPECT_EQ(Text(panel, "resourceLabel"), "0") << "never below";

  // Three returning marches follow, and the panel closes when both owner and id match. The first
  // has the right id and a foreign owner, the second the right owner and id 41, the third has both
  // right.
  march.set_marchstate(March::RETURNING);
  march.set_owneruid(kFriend);
  Receive(ProtoDef::PUSH_CHANGEWORLDMARCHRESP, march);
  EXPECT_TRUE(UIManager::instance().Opening(UIConst::worldMapResourceDetailsPanel)) << "another player's";
  march.set_owneruid(kMe);
  march.set_marchid(41);
  Receive(ProtoDef::PUSH_CHANGEWORLDMARCHRESP, march);
  EXPECT_TRUE(UIManager::instance().Opening(UIConst::worldMapResourceDetailsPanel)) << "from elsewhere";
  march.set_marchid(40);
  Receive(ProtoDef::PUSH_CHANGEWORLDMARCHRESP, march);
  EXPECT_FALSE(UIManager::instance().Opening(UIConst::worldMapResourceDetailsPanel));
}

}  // namespace
