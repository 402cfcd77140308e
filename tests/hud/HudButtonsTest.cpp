/*
 * Checks the buttons that features put on the main screen: their dots, the flash of an alarm, and
 * when they give way to the map, a chosen place or the finger of the guide. The entries are static
 * objects, there before the fixture opens the main panel, and plain globals steer what they
 * answer. A test changes such a global, sends a message from the entry's changedBy and steps a
 * frame before it looks. The globals outlive a test, so what one leaves in them reaches the next.
 */
#include "core/GameUtils.h"
#include "core/MsgDef.h"
#include "core/settings/LocalDataManager.h"
#include "engine/values/Clock.h"
#include "engine/widgets/Button.h"
#include "features/events/boss/MoveBossPanel.h"
#include "features/tutorial/GuidePanel.h"
#include "hud/HudEntry.h"
#include "hud/MainPanel.h"
#include "player/UserQueueMsg.h"
#include "standin/Folders.h"
#include "standin/GameTables.h"
#include "startup/SceneLoader.h"
#include "tests/data/TableFixture.h"
#include "tests/ui/UiFixture.h"
#include "ui/widgets/RedPoint.h"

namespace {

// The number the badge reports, how often the badge was asked, and how often the entry was opened.
// They are globals because the entry's lambdas are written before any test exists and capture
// nothing.
int waiting = 0, asked = 0, opened = 0;

// An entry as a feature tells it.
const HudEntry sample{
    {.name = "BtnSample",
     .place = HudPlace::Events,
     .icon = "gift",
     .caption = "assistant_title_7",
     .open = [] { ++opened; },
     .badge = [] { return ++asked, int64_t{waiting}; },
     .daily = PurchaseEveryDayTip::SMALL,
     .changedBy = {MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_MAINQUEST_UPDATE, MsgDef::MSG_QUEUE_UPDATE}}};

// Its order, kOffers, is what lets it fold away under BtnOffers; the sample entry lacks it and
// stays visible in the same situations.
const HudEntry offer{{.name = "BtnOffer",
                      .place = HudPlace::Events,
                      .order = HudButtons::kOffers,
                      .icon = "gift",
                      .caption = "",
                      .changedBy = {}}};

// Lets seven more offers ask for a place. Together with BtnOffer they need a second row.
bool areMany = false;
// Creating a HudEntry is enough to announce it, so temporaries will do. The bool only serves to
// run the loop before the tests start.
[[maybe_unused]] const bool haveMore = [] {
  for (const char* name : {"BtnA", "BtnB", "BtnC", "BtnD", "BtnE", "BtnF", "BtnG"}) {
    HudEntry({.name = name,
              .place = HudPlace::Events,
              .order = HudButtons::kOffers,
              .icon = "gift",
              .caption = "",
              .isShown = [] { return areMany; },
              .changedBy = {MsgDef::MSG_USERITEM_UPDATE}});
  }
  return true;
}();

bool isAttacked = false;
const HudEntry alarm{{.name = "BtnAlarm",
                      .place = HudPlace::Warnings,
                      .icon = "sword",
                      .caption = "",
                      .isShown = [] { return isAttacked; },
                      .isAlarm = true,
                      .changedBy = {MsgDef::MSG_WATCH_TOWER_MAIN_UPDATE}}};

class HudButtonsTest : public UiFixture {
 protected:
  HudButtonsTest() {
    Layout::ReadFrom(Folders::Source() + "/src");
    LoadGameTables();
    UseLanguage(LanguageType::EN);
    // Stored data is cleared and the clock frozen before the main panel opens, so that a daily dot
    // starts out as not opened, on a known day.
    LocalDataManager::ClearData();
    Clock::Freeze(kToday);
    UIManager::instance().CreateBaseUI();
    UIManager::instance().OpenUI(UIConst::mainPanel);
    Steps(3);
    button = SceneObject::Find("BtnSample");
  }
  ~HudButtonsTest() override {
    UIManager::instance().CleartAllUI();
    Clock::Unfreeze();
  }
  bool HasDot() { return button->InChildren<RedPoint>() != nullptr; }

  static constexpr int kToday = 1'700'000'000, kMonth = 31 * 86400;
  SceneObject* button = nullptr;
};

// A dot has two causes: the entry wasn't opened today, or its badge reports more than 0. The test
// takes them one by one, with waiting at 0 whenever the day alone should decide.
TEST_F(HudButtonsTest, ADailyDotGoesWhenItsEntryWasOpened) {
  ASSERT_TRUE(button);
  EXPECT_TRUE(HasDot()) << "not opened today";
  button->Get<Button>()->Click();
  Steps(1);
  EXPECT_EQ(opened, 1);
  EXPECT_FALSE(HasDot());
  waiting = 2;
  MsgDef::MSG_QUEUE_UPDATE.Send(nullptr);
  Steps(1);
  EXPECT_TRUE(HasDot()) << "something waits there";
  waiting = 0;
  Clock::Freeze(kToday + kMonth);
  MsgDef::MSG_QUEUE_UPDATE.Send(nullptr);
  Steps(1);
  EXPECT_TRUE(HasDot()) << "another day";
}

TEST_F(HudButtonsTest, AnAttackMakesTheScreenFlashUntilItIsOver) {
  const SceneObject* flash =
      GameUtils::GetTranformChildByName(MainPanel::Instance->object, "WatchTowerFlash");
  ASSERT_TRUE(flash);
  for (bool value : {true, false}) {
    // Looks at the state before the change as well: the flash is off at first, and still on when
    // the attack ends.
    EXPECT_NE(flash->IsActive(), value);
    isAttacked = value;
    Dispatcher::Send(MsgDef::MSG_WATCH_TOWER_MAIN_UPDATE);
    Steps(1);
    EXPECT_EQ(flash->IsActive(), value);
  }
}

TEST_F(HudButtonsTest, AfterANewLoginItBelongsToTheCityAgain) {
  // The state is set on the old panel. The one opened after the closing must start in the city and
  // not take it over.
  MainPanel::Instance->curState = MainPanel::WORLD;
  UIManager::instance().CleartAllUI();
  UIManager::instance().OpenUI(UIConst::mainPanel);
  Steps(1);
  EXPECT_FALSE(MainPanel::Instance->InWorldMap());
}

TEST_F(HudButtonsTest, TheMapMovesOnlyWhenTheFingerCameDownOnIt) {
  const UIManager& panels = UIManager::instance();
  // The place on the map is found relative to the button, so it moves along with the layout. Only
  // the start of a drag counts: the second case ends on the button and still moves the map.
  const Vector2 onButton = PixelOf(button), onMap = onButton + Vector2{-300, -200};
  struct {
    Vector2 from, to;
    bool moves;
  } cases[] = {{onButton, onMap, false}, {onMap, onButton, true}};
  for (auto& drag : cases) {
    Input::FingerDown(0, drag.from);
    Input::FingerMove(0, drag.to);
    Steps(1);
    EXPECT_EQ(panels.CanDragCamera3D(), drag.moves);
    Input::FingerUp(0, drag.to);
    Steps(1);
  }
}

TEST_F(HudButtonsTest, EventsStepAsideForAFingerThatPointsIntoTheScene) {
  SceneObject* building = SceneObject::Create("building");
  GuidePanel::ShowGuid(building, true);
  Steps(2);
  EXPECT_FALSE(button->IsActive());
  // The tap is far from the building and still ends the hint, but only when the finger is lifted;
  // until then the events stay hidden, so that the same tap can't hit one of them.
  Input::FingerDown(0, {1, 1});
  Steps(2);
  EXPECT_FALSE(button->IsActive()) << "the tap hasn't ended";
  Input::FingerUp(0, {1, 1});
  Steps(2);
  EXPECT_TRUE(button->IsActive());
  GuidePanel::ShowGuid(button, true);
  Steps(2);
  EXPECT_TRUE(button->IsActive()) << "the finger points at one of them";
  building->DestroyNow();
}

TEST_F(HudButtonsTest, NothingLiesOnTheButtonsOfAPlaceThatIsChosen) {
  SceneObject* scene = SceneObject::Create("SceneCamera");
  Camera& camera = *scene->Add<Camera>();
  camera.layers = LayerMask(LayerDefault);
  auto* ghost = SceneObject::Create("ghost")->Add<WorldGhost>();
  UIManager::Open(BossToCall{ghost, 1});
  Steps(2);
  const auto* panel = UIManager::instance().GetUI(UIConst::moveBossPanel);
  ASSERT_TRUE(panel);
  EXPECT_FALSE(button->IsActive());
  EXPECT_FALSE(SceneObject::Find("BtnMove"));
  EXPECT_TRUE(MainPanel::Instance->object->IsActive());
  const Vector2 screen = camera.PixelSize();
  // Fractions of the screen: its four corners and its middle. At a corner the buttons around the
  // ghost would stick out, so the panel has to push them back inside.
  for (Vector2 part : {Vector2(0, 0), Vector2(1, 0), Vector2(0, 1), Vector2(1, 1), Vector2(0.5f, 0.5f)}) {
    const Vector3 place = camera.ScreenToWorld({part.x * screen.x, part.y * screen.y, 0});
    ghost->object->SetPosition(place);
    // The panel follows the ghost in its own update, so it needs frames after each move.
    Steps(2);
    for (const Button* each : panel->object->AllInChildren<Button>()) {
      Vector3 corners[4];
      each->Get<Widget>()->WorldCorners(corners);
      for (Vector3 corner : corners) {
        // The ghost was placed through the scene's camera, but the buttons belong to the UI, so
        // their corners are turned into pixels by the UI's camera.
        const Vector2 pixel = UIManager::instance().Camera_3D().WorldToScreen(corner);
        EXPECT_TRUE((Rect{0, 0, screen.x, screen.y}.Contains(pixel))) << part.x << ' ' << part.y;
      }
    }
  }
  UIManager::instance().CloseUI(UIConst::moveBossPanel);
  Steps(2);
  EXPECT_TRUE(button->IsActive());
  // Both objects were made by this test and would stay in the scene for the next one.
  ghost->object->DestroyNow();
  scene->DestroyNow();
}

TEST_F(HudButtonsTest, OnTheMapOffersWaitUnderOneButton) {
  const auto* offer = GameUtils::GetTranformChildByName(MainPanel::Instance->object, "BtnOffer");
  ASSERT_TRUE(offer);
  EXPECT_TRUE(offer->IsActive());
  MainPanel::Instance->curState = MainPanel::WORLD;
  // Writing curState changes nothing on the screen by itself; this call applies it to the buttons.
  MainPanel::Instance->ChangeComActive();
  Steps(1);
  EXPECT_FALSE(offer->IsActive());
  EXPECT_TRUE(button->IsActive());
  SceneObject::Find("BtnOffers")->Get<Button>()->Click();
  Steps(1);
  EXPECT_TRUE(offer->IsActive());
  SceneLoader& scenes = SceneLoader::instance();
  scenes.CurSceneName = SceneLoader::WorldMapSceneName;
  // Announces the new scene by hand, without loading one. The offers that the click has unfolded
  // must fold again.
  SceneLoader::sceneStands(&scenes);
  Steps(1);
  EXPECT_FALSE(offer->IsActive()) << "they lie over the next scene";
  // The loader is a singleton, so the scene's name is put back for the tests that follow.
  scenes.CurSceneName = SceneLoader::LoginSceneName;
}

TEST_F(HudButtonsTest, OffersThatNeedASecondRowWaitInTheCityToo) {
  const auto* offer = GameUtils::GetTranformChildByName(MainPanel::Instance->object, "BtnOffer");
  const auto* fold = GameUtils::GetTranformChildByName(MainPanel::Instance->object, "BtnOffers");
  // The order matters: false comes last and so leaves areMany as other tests expect it.
  for (bool isFolded : {true, false}) {
    areMany = isFolded;
    Dispatcher::Send(MsgDef::MSG_USERITEM_UPDATE);
    Steps(1);
    EXPECT_EQ(fold->IsActive(), isFolded);
    EXPECT_EQ(offer->IsActive(), !isFolded);
    EXPECT_TRUE(button->IsActive());
  }
}

TEST_F(HudButtonsTest, ManyEventsOfAFrameRefreshABadgeOnce) {
  // Opening the main panel has asked the badge already, so the count starts over here.
  asked = 0;
  for (int i = 0; i < 7; ++i) {
    Dispatcher::Send(MsgDef::MSG_USERRESOURCE_UPDATE);
    Dispatcher::Send(MsgDef::MSG_MAINQUEST_UPDATE);
    MsgDef::MSG_QUEUE_UPDATE.Send(nullptr);
  }
  // 21 messages went out without a frame between them. One refresh answers them all, and the
  // further frames show that no second one follows.
  Steps(3);
  EXPECT_EQ(asked, 1);
}

}  // namespace
