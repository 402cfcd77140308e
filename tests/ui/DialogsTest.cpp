// Dialogs, toasts, indicators and the popup queue, as the player meets them.
#include <gtest/gtest.h>

#include "core/MsgDef.h"
#include "engine/drawing/Particles.h"
#include "engine/input/Input.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "engine/widgets/Button.h"
#include "net/GameSocketClient.h"
#include "net/Network.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/CommonMsg.pb.h"
#include "standin/Folders.h"
#include "startup/SceneLoader.h"
#include "tests/data/TableFixture.h"
#include "ui/UIManageMessager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "ui/dialogs/NetConfirmPanel.h"
#include "ui/effects/EffectManage.h"
#include "ui/toasts/UILogPanel.h"
#include "ui/waiting/Indicator.h"
#include "ui/waiting/NetWaitBtn.h"
#include "ui/widgets/BasePopup.h"

namespace {

// Plays through dialogs, toasts, indicators and effects by taps, keys and messages, and looks at
// the scene between frames that the tests step themselves. A frame lasts 0.05 seconds unless a
// test says otherwise, so the frame counts place each check shortly before or after a time limit.
// The fixture loads the layouts and a small language table and builds the base UI; because the
// UIManager is shared by all tests, the destructor clears its panels again.
class DialogsTest : public testing::Test {
 protected:
  DialogsTest() {
    Layout::ReadFrom(Folders::Source() + "/src");
    LoadTables({{"ConfLanguage", "Id\tEN\nbutton_confirm\tOK\npowerTip\tPower{0}\n"}});
    UseLanguage(LanguageType::EN);
    ui.CreateBaseUI();
    Frames(1);
  }
  ~DialogsTest() override {
    ui.CleartAllUI();
    Frames(1);
  }

  static void Frames(int count, float seconds = 0.05f) {
    for (int i = 0; i < count; ++i) FrameLoop::Step(seconds);
  }
  static void Back() {
    Input::KeyDown(Key::Back);
    Frames(2);
  }
  // Taps the button of a shown panel by its name.
  void Tap(UIDataInfo& panel, std::string_view name) {
    // A failed assertion leaves only this helper, and the test that called it goes on.
    ASSERT_TRUE(ui.GetUI(panel));
    for (Button* button : ui.GetUI(panel)->object->AllInChildren<Button>()) {
      // Returns at once, because the click may close the panel and with it the buttons being
      // walked through.
      if (button->Name() == name) return button->Click();
    }
    FAIL() << "there is no button " << name;
  }

  UIManager& ui = UIManager::instance();
};

TEST_F(DialogsTest, OnlyTheConfirmButtonRunsTheActionButTheNetworkDialogHasNoOtherWay) {
  int confirmed = 0;
  ConfirmPanel::OpenConfirmPanel([&] { ++confirmed; }, "Title", "Sure?");
  Frames(2);
  Tap(UIConst::confirmPanel, "CloseButton");
  EXPECT_EQ(confirmed, 0);
  EXPECT_FALSE(ui.GetUI(UIConst::confirmPanel));

  // An action may ask on in the same dialog.
  ConfirmPanel::OpenConfirmPanel(
      [&] { ConfirmPanel::OpenConfirmPanel([&] { ++confirmed; }, "Title", "Really?"); }, "Title", "Sure?");
  Frames(2);
  // The first tap runs the outer action, which opens the dialog anew, and the second runs the
  // inner one. No frame passes between them, so closing the first dialog must not take the new one
  // along.
  Tap(UIConst::confirmPanel, "BtnFree");
  Tap(UIConst::confirmPanel, "BtnFree");
  EXPECT_EQ(confirmed, 1);
  EXPECT_FALSE(ui.GetUI(UIConst::confirmPanel));

  NetConfirmPanel::OpenConfirmPanel([&] { ++confirmed; }, "Title", "No network");
  Frames(2);
  // Here closing counts as consent: the button brings confirmed from 1 to 2, and the back key
  // below to 3.
  Tap(UIConst::NetConfirmPanel, "CloseButton");
  EXPECT_EQ(confirmed, 2);
  NetConfirmPanel::OpenConfirmPanel([&] { ++confirmed; }, "Title", "No network");
  Frames(2);
  Back();
  EXPECT_EQ(confirmed, 3);
  EXPECT_FALSE(ui.GetUI(UIConst::NetConfirmPanel));
}

TEST_F(DialogsTest, ASecondTapBesideAWindowDoesNotTakeItAway) {
  auto tapCorner = [] {
    Input::FingerDown(0, {5, 5});
    Input::FingerUp(0, {5, 5});
    Frames(2);
  };
  for (UIDataInfo* window : {&UIConst::confirmInfoPanel, &UIConst::confirmPanel}) {
    ui.OpenUI(*window);
    // The first tap comes 0.6 seconds after opening and is ignored. The second comes at 1.3
    // seconds, counting the two frames inside tapCorner(), and closes the window.
    Frames(12);
    tapCorner();
    EXPECT_TRUE(ui.GetUI(*window)) << window->uIName;
    Frames(12);
    tapCorner();
    EXPECT_FALSE(ui.GetUI(*window)) << window->uIName;
  }
}

TEST_F(DialogsTest, TwoToastsShowAtMostAndAreGoneAfterThreeAndAHalfSeconds) {
  auto lines = [&] {
    std::vector<std::string> shown;
    for (UILogItem* item : ui.GetUI(UIConst::uiLogPanel)->object->AllInChildren<UILogItem>()) {
      shown.push_back(item->msg->Text());
    }
    return shown;
  };
  for (const char* text : {"one", "two", "three"}) MsgDef::MSG_LOG_UIMSG.Send(text);
  // No frame has passed yet: the third toast pushes out the first at once.
  EXPECT_EQ(lines(), (std::vector<std::string>{"two", "three"}));
  Frames(8);
  EXPECT_EQ(lines(), (std::vector<std::string>{"three"}));
  // With the 8 frames before, this makes 3.4 seconds, when the last toast still stands; 8 more
  // make 3.8, past its limit.
  Frames(60);
  EXPECT_EQ(lines().size(), 1u);
  Frames(8);
  EXPECT_TRUE(lines().empty());
}

TEST_F(DialogsTest, TipsStackUpAndAreUsedAgain) {
  auto places = [&] {
    std::vector<float> shown;
    for (PowerTip* tip : ui.GetUI(UIConst::uiLogPanel)->object->AllInChildren<PowerTip>()) {
      shown.push_back(tip->object->LocalPosition().y);
    }
    // The order of the objects says nothing about their height, so the places are sorted before
    // they are compared.
    std::ranges::sort(shown);
    return shown;
  };
  for (int change = 1; change <= 5; ++change) UILogPanel::ShowPowerChange(change);
  Frames(6);
  // After 0.3 seconds four tips stand 50 apart, the lowest at -100.
  EXPECT_EQ(places(), (std::vector<float>{-100, -50, 0, 50}));
  Frames(30);
  EXPECT_TRUE(places().empty());
  UILogPanel::ShowPowerChange(-7);
  Frames(15);
  // After 0.75 seconds the new tip is still there, at the lowest place again, as the earlier ones
  // have freed it.
  EXPECT_EQ(places(), (std::vector<float>{-100}));  // no old schedule takes it away
}

TEST_F(DialogsTest, AGainRisesBesideTheWindowThatOpensWithIt) {
  UILogPanel::ShowPowerChange(70);
  ConfirmPanel::OpenConfirmPanel({}, "Title", "Sure?");
  Frames(2);
  const auto* tip = ui.GetUI(UIConst::uiLogPanel)->object->InChildren<PowerTip>();
  const auto* window = ui.GetUI(UIConst::confirmPanel)->object->InChildren<BasePopup>();
  ASSERT_TRUE(tip && window);
  const Rect area = window->Get<Widget>()->LocalRect();
  // Tip and window hang in different panels, so both are compared in world coordinates, the window
  // by its right edge.
  EXPECT_GT(tip->object->Position().x, window->object->ToWorld({area.x + area.width, 0, 0}).x);

  // A long one is on the screen as a whole.
  UILogPanel::ShowExpChange(12345678);
  Frames(10);
  const SceneObject* screen = ui.GetUI(UIConst::uiLogPanel)->object;
  auto* gain = screen->InChildren<ExpTip>()->object->InChildren<Label>();
  const Rect words = gain->LocalRect();
  // The screen's origin is its middle, so half its width is the right edge.
  EXPECT_LT(gain->object->ToWorld({words.x + words.width, 0, 0}).x,
            screen->ToWorld({screen->Get<Widget>()->Width() / 2.0f, 0, 0}).x);
}

TEST_F(DialogsTest, TheBackKeyAsksBeforeTheGameEnds) {
  Back();
  EXPECT_FALSE(ui.GetUI(UIConst::BackButtonConfirmPanel));  // not in the login scene
  MsgDef::MSG_POSTLOAD_SCENE.Send(SceneLoader::CitySceneName);
  ConfirmPanel::OpenConfirmPanel({}, "Title", "Sure?");
  Frames(2);
  // One press does one thing: it closes the open dialog and doesn't ask about leaving as well.
  Back();
  EXPECT_FALSE(ui.GetUI(UIConst::confirmPanel));
  EXPECT_FALSE(ui.GetUI(UIConst::BackButtonConfirmPanel));
  ui.OpenUI(UIConst::loadingScenePanel);
  Back();
  EXPECT_FALSE(ui.GetUI(UIConst::BackButtonConfirmPanel));  // nor under the clouds
  ui.CloseUI(UIConst::loadingScenePanel);
  Back();
  EXPECT_TRUE(ui.GetUI(UIConst::BackButtonConfirmPanel));
  // Goes back to the login scene, so that a later test in the same run doesn't start in the city.
  MsgDef::MSG_POSTLOAD_SCENE.Send(SceneLoader::LoginSceneName);
}

TEST_F(DialogsTest, AnIndicatorBlocksWhatItCoversUntilTheAnswerComes) {
  SceneObject* buttons[2];
  for (SceneObject*& button : buttons) {
    button = SceneObject::Create("button", ui._2DParent());
    button->Add<Widget>();
    button->Add<Button>();
  }
  auto isUsable = [&](int i) { return buttons[i]->Get<Button>()->IsEnabled(); };
  Indicator& indicator = Indicator::Instance();
  // The trigger carries the circle, while the button in mutexArray is only blocked along with it.
  indicator.Show(320, {.trigger = buttons[0], .mutexArray = {buttons[1]}, .content = "10%"});
  EXPECT_FALSE(isUsable(0));
  EXPECT_FALSE(isUsable(1));
  indicator.GetIndicator(320)->UpdateContent("20%");
  auto* circle = buttons[0]->InChildren<IndicatorCircle>();
  EXPECT_EQ(circle->lblContent->Text(), "20%");
  EXPECT_FALSE(circle->isTurning);
  // The circle stands still at first and turns by the time 0.6 seconds have passed.
  Frames(12);
  EXPECT_TRUE(circle->isTurning);

  // Showing the same number again moves the indicator: what the first call blocked is released,
  // even though Hide() was never called for it.
  indicator.Show(320, {.trigger = buttons[1]});  // the same answer, awaited elsewhere
  EXPECT_TRUE(isUsable(0));
  EXPECT_FALSE(isUsable(1));
  indicator.Hide(320);
  EXPECT_TRUE(isUsable(1));
  EXPECT_FALSE(indicator.GetIndicator(320));
  for (SceneObject* button : buttons) button->DestroyNow();
}

TEST_F(DialogsTest, AButtonIsCoveredWhileItsRequestWaits) {
  SceneObject* button = SceneObject::Create("button", ui._2DParent());
  button->Add<Widget>();
  // The button is covered for requests with this command, so it must be the one sent below.
  button->Add<NetWaitBtn>()->netWaitCMD = ProtoDef::BUILDING_UPGRADE;
  GameSocketClient& game = GameSocketClient::instance();
  game.client = std::make_shared<GameBase::Network>();
  game.client->Init();
  game.client->Register([](const GameBase::Packet&) {}, [](const std::string&) {});
  game.client->Send(ProtoDef::BUILDING_UPGRADE, pb::BuildingReqMsg());
  game.SendDataEnQueue(nullptr);
  auto* spinner = button->InChildren<NetWaitingBtn>();
  ASSERT_TRUE(spinner);
  EXPECT_FALSE(spinner->object->Child("wait")->IsActive());  // a quick answer shows none
  // Five frames of 0.06 seconds make 0.3, enough for the hidden part of the spinner to appear.
  Frames(5, 0.06f);
  EXPECT_TRUE(spinner->object->Child("wait")->IsActive());

  // The client goes before the answer is sent round; otherwise the request would still count as
  // waiting when the button looks.
  game.client = nullptr;  // nothing waits any more
  GameBase::Packet answer;
  answer.PacketCmdID = ProtoDef::BUILDING_UPGRADE;
  Dispatcher::Send(MsgDef::MSG_RECEIVE_PROTOCOL, answer);
  Frames(1);
  EXPECT_FALSE(button->InChildren<NetWaitingBtn>(true));
  button->DestroyNow();
}

TEST_F(DialogsTest, AButtonRestsUntilTheAnswerHasChangedWhatItAsksFor) {
  SceneObject* shown = SceneObject::Create("button", ui._2DParent());
  shown->Add<Widget>();
  auto* button = shown->Add<Button>();
  int taps = 0;
  // The tap enters through the collider, as a finger's would, and reaches the handler below by way
  // of the button.
  auto tap = [area = button->Get<Collider>()] { area->onClick(area, area); };
  button->onClick.Add(button, [&] {
    ++taps;
    NetworkService::GameClientSend(ProtoDef::BUILDING_UPGRADE, pb::BuildingReqMsg());
  });
  GameSocketClient& game = GameSocketClient::instance();
  game.client = std::make_shared<GameBase::Network>();
  game.client->Init();
  game.client->Register([](const GameBase::Packet&) {}, [](const std::string&) {});
  tap();
  Frames(10);
  // Half a second later the request still waits, so this tap must not count.
  tap();
  EXPECT_EQ(taps, 1);
  game.client =
      nullptr;  // nothing waits any more, but the news that came with the answer are still to be read
  Frames(1);
  tap();
  EXPECT_EQ(taps, 1);
  // The rest outlasts the request by a little: one frame after its end the tap is refused, four
  // frames later it is taken.
  Frames(4);
  tap();
  EXPECT_EQ(taps, 2);
  shown->DestroyNow();
}

TEST_F(DialogsTest, AnEffectTakenBackEarlyPlaysItsWholeTimeTheNextTime) {
  constexpr char kEffect[] = "effect_settle";
  SceneObject* effect = EffectManage::GetItem_worldPos(kEffect, {});
  float seconds = effect->Get<Particles>()->Duration();
  Frames(1, seconds / 2);
  effect->Get<EffectItem>()->InPool(kEffect);
  EXPECT_FALSE(effect->IsActive());
  // The pool must hand out the same object, or the checks below would say nothing about reuse.
  EXPECT_EQ(EffectManage::GetItem_worldPos(kEffect, {}), effect);
  // Counted from the first start this is 0.5 + 0.7 = 1.2 durations, but only 0.7 of the second
  // play. A timer left from the first would have hidden the effect already.
  Frames(1, seconds * 0.7f);  // past the end of the first time
  EXPECT_TRUE(effect->IsActive());
  // One more duration brings the second play to 1.7, so it must have ended by itself.
  Frames(2, seconds / 2);
  EXPECT_FALSE(effect->IsActive());
}

}  // namespace
