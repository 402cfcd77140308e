// Bookmarks and the maps of kingdoms, as the player uses them on the world map against the game server.
#include "core/settings/GameSetting.h"
#include "data/Language.h"
#include "engine/device/Display.h"
#include "engine/scene/Scenes.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/throne/war/WorldMapThroneRankingPanel.h"
#include "proto/AllianceMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "startup/SceneLoader.h"
#include "tests/city/PlayedCity.h"
#include "tests/ui/UiFixture.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/bookmarks/Collect.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/bookmarks/CollectPanel.h"
#include "world/panels/bookmarks/WorldMapCollectPanel.h"
#include "world/panels/maps/MiniMapPanel.h"
#include "world/panels/maps/WorldMapBackCityPanel.h"
#include "world/panels/maps/WorldMapServerlist.h"
#include "world/points/WorldMapPoints.h"

namespace {

// These tests run the world scene against the game server and use its map panels as a player does:
// saving and deleting bookmarks, jumping through the mini map, reading the kingdom chart, finding
// the way home and ranking a throne war. Panels are opened by Open, worked by taps or by calling
// their handlers by name, and judged by where the camera looks or by what the server has stored.
// Because answers take time, StepUntil waits for a condition before the next step relies on it.
// Finger only makes the protected Tap of UiFixture usable here.
struct Finger : UiFixture {
  using UiFixture::Tap;
};

class MapPanelsTest : public PlayedCityTest {
 protected:
  MapPanelsTest() {
    Display::Open({.width = 1334, .height = 750, .title = "", .isHeadless = true});
    Layout::ReadFrom(Folders::Source() + "/src");
    Language::instance().RefreshMyDict();
    Start<WorldMap, WorldMapPoints, WorldMapMarch, Collect, NewAllianceManager>();
    Dispatcher::Send(MsgDef::MSG_CONFIG_LOAD_COMPLETE);
    GameSetting::instance().GetServerList();
    // The list comes from the server after some frames; Where and the kingdom maps need it to tell
    // which kingdom a tile belongs to.
    EXPECT_TRUE(StepUntil([&] { return !kingdoms.sortedServerInfos.empty(); }));
    ui.CreateBaseUI();
    Scenes::LoadAsync("WorldMap");
    SceneLoader::instance().CurSceneName = SceneLoader::WorldMapSceneName;
    // The scene loads over several frames, and Camera() follows this pointer without a check, so
    // nothing may use it earlier.
    EXPECT_TRUE(StepUntil([] { return WorldMapCamera::Instance != nullptr; }));
    Camera().LocateMyCity();
    Frames(5);
  }
  ~MapPanelsTest() override {
    ui.CleartAllUI();
    // The roots are copied first, because destroying one changes the list that is being walked.
    // Objects marked as lasting are kept.
    for (SceneObject* root : std::vector<SceneObject*>(SceneObject::Roots())) {
      if (!root->isLasting) root->DestroyNow();
    }
  }

  static void Frames(int count) {
    for (int i = 0; i < count; ++i) FrameLoop::Step(0.05f);
  }
  template<class T>
  T* Open(UIDataInfo& info, Args args = {}) {
    ui.OpenUI(info, std::move(args));
    // The panel may appear some frames after the call, and Frames(10) then gives it half a second
    // to settle before it is touched.
    EXPECT_TRUE(StepUntil([&] { return ui.GetUI(info) != nullptr; }));
    Frames(10);
    return ui.Get<T>(info);
  }
  static WorldMapCamera& Camera() { return *WorldMapCamera::Instance; }
  // The kingdom in the middle of the view, and the tile there.
  std::string Where() const {
    // The focus counts tiles across all kingdoms, and is split into the kingdom and the tile
    // within it: 1240,70 reads "2: 40,70".
    const Vector2Int focus = Camera().GetFocusPoint(),
                     tile = WorldServerList::ResizeToMapPos(focus.x, focus.y);
    return Concat(kingdoms.GetServerId(focus.x, focus.y), ": ", tile.x, ",", tile.y);
  }
  std::string Bookmarks() {
    // This reads what the server keeps, not what the game remembers, so it shows that a change has
    // really arrived there. A bookmark reads like "2:40,70 Mine 3; ".
    return server.WithPlayer([](Player& player) {
      std::string all;
      for (const auto& one : player.Kept<pb::WorldCollectListResp>().points()) {
        all += Concat(one.k(), ":", one.x(), ",", one.y(), " ", one.title(), " ", one.type(), "; ");
      }
      return all;
    });
  }
  void SaveAs(const std::string& title, const char* kind) {
    auto* panel = ui.Get<WorldMapCollectPanel>(UIConst::worldMapCollectPanel);
    // A failed assertion leaves only this helper, not the test that called it.
    ASSERT_TRUE(panel);
    panel->object->InChildren<TextInput>()->SetText(title);
    panel->object->Call("SetCurrentKind", {kind});
    panel->object->Call("OnBtnCollectClick");
    Frames(2);
  }

  UIManager& ui = UIManager::instance();
  WorldServerList& kingdoms = WorldMap::instance().worldServerlist;
};

TEST_F(MapPanelsTest, ABookmarkKeepsItsKingdom) {
  GridClickInfo tile;
  tile.k = 2;
  // Kingdom 2 begins at x 1200, so the bookmark must be stored as 40 within it.
  tile.x = 1200 + 40;
  tile.y = 70;
  Open<WorldMapCollectPanel>(UIConst::worldMapCollectPanel, {PlaceToKeep{tile}});
  SaveAs("", "3");
  EXPECT_TRUE(ui.Opening(UIConst::worldMapCollectPanel)) << "it needs a name";
  SaveAs("Mine", "3");
  EXPECT_TRUE(StepUntil([] { return !Collect::instance().GetCollectList().empty(); }));
  EXPECT_EQ(Bookmarks(), "2:40,70 Mine 3; ");

  auto* list = Open<CollectPanel>(UIConst::collectPanel);
  list->object->InChildren<CollectItem>()->object->Call("OnBtnEditorClick");
  EXPECT_TRUE(StepUntil([&] { return ui.GetUI(UIConst::worldMapCollectPanel) != nullptr; }));
  Frames(10);
  SaveAs("Camp", "2");
  EXPECT_TRUE(StepUntil([] {
    auto& known = Collect::instance().GetCollectList();
    // The size is checked along with the title, since an edit that added a second bookmark would
    // also show the new name.
    return known.size() == 1 && known[0].title() == "Camp";
  }));
  EXPECT_EQ(Bookmarks(), "2:40,70 Camp 2; ");

  Frames(2);
  // The panel closes by itself when it leads to a place, which the last check here relies on.
  list->object->InChildren<CollectItem>()->object->Call("OnBtnGotoClick");
  // What can be done there shows once the server has told what stands there.
  EXPECT_TRUE(StepUntil([&] { return ui.Opening(UIConst::worldMapInfoPanel); }));
  EXPECT_TRUE(Where().starts_with("2: ")) << Where();
  EXPECT_EQ(ui.GetUI(UIConst::worldMapInfoPanel)->object->InChildren<Label>()->Text(), "X:40 Y:70");
  EXPECT_FALSE(ui.Opening(UIConst::collectPanel));
}

TEST_F(MapPanelsTest, ManyBookmarksAreDeletedAtOnce) {
  for (int i = 1; i <= 3; ++i) {
    pb::PBPointCollect one;
    one.set_k(1);
    // y is left unset and reads as 0, hence "1:3,0" for the third.
    one.set_x(i);
    one.set_title("one");
    one.set_type(i);
    Collect::instance().SendCollectAdd(one);
  }
  // Waiting for the last one is enough, as the three are sent in order; only then is the list
  // asked for.
  EXPECT_TRUE(StepUntil([&] { return Bookmarks().ends_with("1:3,0 one 3; "); }));
  Collect::instance().SendCollectRep();
  EXPECT_TRUE(StepUntil([] { return Collect::instance().GetCollectList().size() == 3; }));
  auto* list = Open<CollectPanel>(UIConst::collectPanel);
  ASSERT_EQ(list->object->AllInChildren<CollectItem>().size(), 3u);
  list->Select(0, true);
  // The first and the third are chosen, so the middle one must remain. A delete that shifted
  // places after the first removal would leave another.
  list->Select(2, true);
  list->object->Call("OnDeleteClick");
  EXPECT_TRUE(StepUntil([&] { return ui.GetUI(UIConst::confirmPanel) != nullptr; }));
  Frames(10);
  ui.GetUI(UIConst::confirmPanel)->object->Call("BtnConfirmClick");
  EXPECT_TRUE(StepUntil([] { return Collect::instance().GetCollectList().size() == 1; }));
  EXPECT_EQ(Bookmarks(), "1:2,0 one 2; ");
  Frames(2);
  EXPECT_EQ(list->object->AllInChildren<CollectItem>().size(), 1u);
}

TEST_F(MapPanelsTest, TheMiniMapLeadsToTheTileThatIsTapped) {
  auto* map = Open<MiniMapPanel>(UIConst::miniMapPanel);
  EXPECT_TRUE(StepUntil([&] { return map->object->InChildren<MiniMapSignItem>() != nullptr; }));
  Frames(2);
  Ref<SceneObject> city = map->object->InChildren<MiniMapSignItem>()->object;
  // The pixel is kept for later, because the neighbouring kingdom shows no city sign to aim at.
  const Vector2 place = ui.Camera_2D().WorldToScreen(city->Position());
  const auto own = server.WithPlayer([](Player& player) {
    return Vector2Int{player.state.x(), player.state.y()};
  });
  // The view is moved away first; otherwise it might stand at the city already and the tap would
  // prove nothing.
  Camera().QuickLocatePoint(5, 5, 0);
  Finger::Tap(city);
  EXPECT_EQ(Where(), Concat("1: ", own.x, ",", own.y));

  // The same place in the kingdom beside it, where the city isn't.
  map = Open<MiniMapPanel>(UIConst::miniMapPanel);
  EXPECT_TRUE(StepUntil([&] { return map->object->InChildren<MiniMapSignItem>() != nullptr; }));
  constexpr const char* kLowerRight = "3";
  map->object->Call("Step", {kLowerRight});
  Frames(10);
  EXPECT_FALSE(map->object->InChildren<MiniMapSignItem>()) << "the player's city lies elsewhere";
  Input::FingerDown(0, place);
  Input::FingerUp(0, place);
  Frames(2);
  const Vector2Int focus = Camera().GetFocusPoint();
  EXPECT_EQ(kingdoms.GetServerId(focus.x, focus.y), 2);
  // The kingdom's offset of 1200 is taken off before comparing. A bare pixel is less exact than
  // the city's sign, so three tiles either way are allowed.
  EXPECT_NEAR(focus.x - 1200, own.x, 3);
  EXPECT_NEAR(focus.y, own.y, 3);
}

TEST_F(MapPanelsTest, TheChartHoldsOnlyWhatIsInSight) {
  pb::ServerListResp many;
  // The list is handed over directly and is far longer than the view can hold, so fewer than 60
  // items means that just a part is built.
  for (int id = 1; id <= 1000; ++id) many.add_servers()->set_serverid(id);
  kingdoms.RecvServerListInfo(many);
  auto* chart = Open<WorldMapServerlist>(UIConst::WorldMapServerlistPanel);
  auto items = chart->object->AllInChildren<WorldMapServerItem>();
  EXPECT_LT(items.size(), 60u);
  // Items carry their server's id as a name. The point -1,-1 stands for a missing one and equals
  // none of the places expected below.
  auto at = [&](const char* id) {
    for (auto* item : items) {
      if (item->Name() == id) return Vector2(item->object->LocalPosition());
    }
    return Vector2(-1, -1);
  };
  // A spiral: down, to the right, up.
  EXPECT_EQ(at("1"), Vector2(0, 0));
  EXPECT_EQ(at("2"), Vector2(0, -285));
  // Server 4 is back at the height of 1, one column to the right, after the turn down and across.
  EXPECT_EQ(at("4"), Vector2(288, 0));
}

TEST_F(MapPanelsTest, AMarkerShowsTheWayHome) {
  const auto own = server.WithPlayer([](Player& player) {
    return Vector2Int{player.state.x(), player.state.y()};
  });
  // An equal shift along both axes is purely sideways on the screen, so the city lies straight
  // left and the marker's height stays near 0.
  Camera().QuickLocatePoint(static_cast<float>(own.x) + 50, static_cast<float>(own.y) + 50, 0);
  auto* panel = Open<WorldMapBackCityPanel>(UIConst::worldMapBackCityPanel);
  SceneObject* marker = panel->object->Child(0);
  EXPECT_LT(marker->LocalPosition().x, -400) << "the city lies to the left";
  EXPECT_NEAR(marker->LocalPosition().y, 0, 20);
  Finger::Tap(marker);
  Frames(10);
  // The marker leads one tile past the stored point on both axes, unlike the sign on the mini map.
  EXPECT_EQ(Where(), Concat("1: ", own.x + 1, ",", own.y + 1));
  EXPECT_FALSE(ui.Opening(UIConst::worldMapBackCityPanel));
}

TEST_F(MapPanelsTest, WhoHoldsTheTowerMovesUp) {
  auto point = std::make_shared<pb::WorldPointMsg>();
  point->mutable_point()->set_x(604);
  point->mutable_point()->set_y(604);
  // This number ties the tower to the march received below, which tells who holds it and since
  // when.
  point->set_marchid(77);
  GridClickInfo tile;
  tile.pointMsg = point;
  // Listening starts before the panel opens, so that the answer to its own request can't be
  // missed. That answer would otherwise come later and overwrite the ranking given here.
  Hear({MsgDef::MSG_KING_BATTLE_OPEN_RANK_UI});
  auto* panel = Open<WorldMapThroneRankingPanel>(UIConst::worldMapThroneRankingPanel, {tile});
  // What the panel has asked for itself comes first.
  EXPECT_TRUE(Hears("MSG_KING_BATTLE_OPEN_RANK_UI"));
  pb::WorldMarchResp march;
  march.set_marchid(77);
  march.set_allianceid(2);
  march.set_owneruid(server.WithPlayer([](Player& player) { return player.state.gameuid(); }));
  march.set_arrivaltime(TimeUtils::GetCurrentTimeSec() - 50);
  pb::KingWarRankListResp ranking;
  for (int alliance : {1, 2, 3}) {
    pb::KingWarRankListItem& item = *ranking.add_ranklist();
    item.mutable_alliance()->set_allianceid(alliance);
    item.mutable_alliance()->set_name(std::to_string(alliance));
    item.mutable_alliance()->set_tag("A");
    // Alliance 2 holds the tower and arrived 50 seconds ago, so its 260 grows to about 310 and
    // passes the 300 of alliance 1. By the sent numbers alone the order would be 3, 1, 2.
    item.set_occupytime(alliance == 1 ? 300 : alliance == 2 ? 260 : 500);
  }
  Receive(ProtoDef::PUSH_CHANGEWORLDMARCHRESP, march);
  Receive(ProtoDef::KING_BATTLE_OPEN_RANK_UI, ranking);
  Frames(2);
  Frames(5);
  std::map<int, std::string> names;
  for (auto* row : panel->object->AllInChildren<WorldMapThroneRankingItem>()) {
    for (Label* label : row->object->AllInChildren<Label>()) {
      // Among a row's labels, the one with the alliance is known by the bracket of its tag. It is
      // filed under the row's index, so the order of the objects doesn't matter.
      if (label->Text().starts_with("[")) names[row->m_index] = label->Text();
    }
  }
  EXPECT_EQ(names, (std::map<int, std::string>{{0, "[A]3"}, {1, "[A]2"}, {2, "[A]1"}}));
}

}  // namespace
