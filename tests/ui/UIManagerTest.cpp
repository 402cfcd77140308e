/*
 * Opens and closes sample panels through the one UIManager and reads its decisions from a log of
 * what was shown. The tests cover depths, exclusive keys that make panels wait for each other,
 * loads that fail or wait for a blurred picture, the back key, and the queue of panels that come
 * by themselves. UIManager, Login and the log outlive a test, so the fixture clears the log at the
 * start and closes the panels at the end. FrameLoop::Step() stands for a frame wherever something
 * happens later than the call.
 */
#include "ui/UIManager.h"

#include <gtest/gtest.h>

#include "core/Login.h"
#include "core/MsgDef.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "engine/widgets/Button.h"
#include "ui/BackKey.h"
#include "ui/CoveredWindows.h"
#include "ui/UIManageMessager.h"
#include "ui/widgets/BasePopup.h"

namespace {

class SamplePanel : public BasePanel {
  COMPONENT(SamplePanel, BasePanel)
 public:
  // An opening without arguments is logged with 0, hence names such as "B0" further down.
  void OnShow(const Args& args) override { shown.push_back(Concat(info->uIName, args[0].ToInt())); }
  inline static std::vector<std::string> shown;
};
REGISTER_COMPONENT(SamplePanel)

class UIManagerTest : public testing::Test {
 protected:
  UIManagerTest() {
    SamplePanel::shown.clear();
    Layout::SetSource([](std::string_view name) -> std::optional<std::string> {
      if (name == "Missing") return std::nullopt;
      if (name == "Pages")
        return "<SamplePanel><Widget also='BasePopup'><Widget field='BtnReturn' "
               "active='false'/></Widget></SamplePanel>";
      return "<SamplePanel width='400' height='300'/>";
    });
  }
  ~UIManagerTest() override {
    // Panels point to their descriptions, which are members of this fixture or locals of a test.
    // Everything is closed here, before the members are destroyed; a test with a local description
    // closes that panel itself if it is still open.
    ui.CleartAllUI();
    FrameLoop::Step(0.1f);
    Layout::ForgetAll();
  }
  static UIDataInfo Info(const std::string& name, int exclusive = 0) {
    UIDataInfo info(name, true);
    info.Exclusive = exclusive;
    return info;
  }
  UIManager& ui = UIManager::instance();
  UIDataInfo a = Info("A"), b = Info("B"), first = Info("First", 1), second = Info("Second", 1);
  UIDataInfo main = Info("MainPanel"), third = Info("Third"), clouds = Info("LoadingScenePanel");
  UIDataInfo question = Info("Question"), chat = Info("Chat"), notice{"Notice", false};
};

TEST_F(UIManagerTest, DepthsStayCompactInTheirLayer) {
  ui.OpenUI(a, {1});
  ui.OpenUI(b, {2});
  EXPECT_EQ(ui.GetUI(a)->BaseDepth(), 210);
  EXPECT_EQ(ui.GetUI(b)->BaseDepth(), 220);
  ui.OpenUI(a, {3});  // comes to the top, in the same instance
  // Depths are 10 apart and handed out anew: b sinks to 210 as a rises to 220, and once b is
  // closed a returns to 210 without a gap.
  EXPECT_EQ(ui.GetUI(a)->BaseDepth(), 220);
  EXPECT_EQ(SamplePanel::shown, (std::vector<std::string>{"A1", "B2", "A3"}));
  ui.CloseUI(b);
  EXPECT_EQ(ui.GetUI(a)->BaseDepth(), 210);
  EXPECT_EQ(ui.GetUI(b), nullptr);
}

TEST_F(UIManagerTest, APageThatIsLoadedIntoAnOpenPanelLiesAboveIt) {
  ui.OpenUI(a, {1});
  FrameLoop::Step(0.1f);
  auto load = [&](SceneObject* parent) {
    SceneObject* page = SceneObject::Create("page", parent);
    page->SetLayer(parent->Layer());
    page->Add<Panel>();
    return page;
  };
  SceneObject* page = load(ui.GetUI(a)->object);
  SceneObject* inner = load(load(page));
  ui.OpenUI(b, {2});
  FrameLoop::Step(0.1f);
  auto depth = [](const SceneObject* object) { return object->Get<Panel>()->Depth(); };
  EXPECT_LT(depth(ui.GetUI(a)->object), depth(page));
  EXPECT_LT(depth(page), depth(inner));
  EXPECT_LT(depth(inner), depth(ui.GetUI(b)->object));
}

TEST_F(UIManagerTest, PanelsOfOneKeyComeOneAfterAnother) {
  ui.OpenUI(first, {1});
  ui.OpenUI(second, {2});
  // Even the panel that is open waits its turn here, because the second one asked for the key
  // before it.
  ui.OpenUI(first, {3});
  EXPECT_EQ(SamplePanel::shown, (std::vector<std::string>{"First1"}));
  ui.CloseUI(first);
  EXPECT_EQ(SamplePanel::shown.back(), "Second2");
  // A bulk close lets the next one in as well.
  ui.ClearPopUI();
  EXPECT_EQ(SamplePanel::shown.back(), "First3");
}

TEST_F(UIManagerTest, AFailedLoadReleasesItsKey) {
  UIDataInfo missing = Info("Missing", 1);
  bool finished = false;
  ui.OpenUIWithCallback(
      missing, [&] { finished = true; }, false);
  EXPECT_TRUE(finished);
  // The key is the same as that of the failed panel, so this would wait forever if the failure had
  // kept it.
  ui.OpenUI(first, {1});
  EXPECT_EQ(SamplePanel::shown.size(), 1u);
}

TEST_F(UIManagerTest, APanelWhoseKeyChangesWhileItIsOpenBlocksNobody) {
  ui.OpenUI(first, {1});
  ui.OpenUI(second, {2});
  // With its new key the open panel is shown again at once instead of queueing behind the second.
  // Closing it must still free the key 1 that it was opened with, or "Second2" would never come.
  first.Exclusive = 200;
  ui.OpenUI(first, {3});
  ui.CloseUI(first);
  EXPECT_EQ(SamplePanel::shown, (std::vector<std::string>{"First1", "First3", "Second2"}));
}

TEST_F(UIManagerTest, WhatLiesOverAWindowGoesWithIt) {
  question.UI_LayType = UILayType::LOG;
  chat.staysInScene = true;
  auto isA = [this](const UIDataInfo& info) { return &info == &a; };
  EXPECT_FALSE(CoveredWindows::Close(isA));
  // The order matters: `first` lies below a and stays. Of those above, the question goes although
  // it is in another layer, while the chat stays by its flag and the notice by its kind.
  for (UIDataInfo* info : {&first, &a, &b, &question, &chat, &notice}) ui.OpenUI(*info);
  EXPECT_TRUE(CoveredWindows::Close(isA));
  for (UIDataInfo* gone : {&a, &b, &question}) EXPECT_FALSE(ui.Opening(*gone)) << gone->uIName;
  for (UIDataInfo* stays : {&first, &chat, &notice}) EXPECT_TRUE(ui.Opening(*stays)) << stays->uIName;
}

TEST_F(UIManagerTest, APanelOverABlurWaitsForThePictureAndCanBeClosedBefore) {
  a.backPNGName = b.backPNGName = "uibg_blur";
  ui.OpenUI(a, {1});
  ui.OpenUI(a, {2});
  ui.OpenUI(b, {3});
  EXPECT_TRUE(SamplePanel::shown.empty());
  ui.CloseUI(b);
  FrameLoop::Step(0.1f);
  // Both openings of a were kept and are played back in order; b was closed while waiting and
  // leaves no trace.
  EXPECT_EQ(SamplePanel::shown, (std::vector<std::string>{"A1", "A2"}));
  EXPECT_NE(ui.GetUI(a)->object->Child("Blur"), nullptr);
  EXPECT_EQ(ui.GetUI(a)->Get<Widget>()->Width(), ui._2DParent()->Get<Widget>()->Width());
  FrameLoop::Step(0.1f);
  EXPECT_EQ(SamplePanel::shown.size(), 2u);
  EXPECT_EQ(ui._2DParent()->Child("Blur"), nullptr);
}

TEST_F(UIManagerTest, TheBackKeyLeadsToThePageBefore) {
  UIDataInfo pages = Info("Pages");
  ui.OpenUI(pages);
  auto* frame = ui.GetUI(pages)->object->InChildren<BasePopup>();
  frame->InitPopup("Second", nullptr, [frame] { frame->InitPopup("First", nullptr); });
  SceneObject* beside = SceneObject::Create("of a page beside the screen", ui.GetUI(pages)->object);
  beside->Add<BackArrow>();
  // Switched off, this arrow must not use up a press. The other arrow and the popup's return step
  // take one each, in whichever order, and the third press closes the panel.
  BackArrow::Use(*beside->Add<Widget>(), false);
  SceneObject* arrow = SceneObject::Create("arrow", ui.GetUI(pages)->object);
  arrow->Add<BackArrow>();
  arrow->Add<Button>()->onClick.Add(arrow, [arrow] { arrow->SetActive(false); });
  for (int step = 0; step < 2; ++step) {
    EXPECT_TRUE(ui.CloseCurBackUI());
    EXPECT_TRUE(ui.Opening(pages));
  }
  EXPECT_TRUE(ui.CloseCurBackUI());
  EXPECT_FALSE(ui.Opening(pages));
}

TEST_F(UIManagerTest, TheBackKeyClosesAWindowBeforeTheButtonsBelowIt) {
  UIDataInfo ring = Info("Ring");
  ring.uIType = UIType::_3D;
  a.backPNGName = "uibg_blur";
  ui.OpenUI(a);
  FrameLoop::Step(0.1f);
  ui.OpenUI(ring);
  // The ring was opened later, yet the blurred window goes first and the ring stays.
  EXPECT_TRUE(ui.CloseCurBackUI());
  EXPECT_FALSE(ui.Opening(a));
  EXPECT_TRUE(ui.Opening(ring));
  ui.CloseUI(ring);  // before its description goes
}

TEST_F(UIManagerTest, TheBackKeyClosesTheNewestThatMay) {
  a.canback = false;
  ui.OpenUI(b);
  ui.OpenUI(a);
  EXPECT_FALSE(ui.CanDragMap());
  // The newest panel, a, refuses the key, so the older b goes. The next press finds nobody willing
  // and returns false.
  EXPECT_TRUE(ui.CloseCurBackUI());
  EXPECT_FALSE(ui.CloseCurBackUI());
  EXPECT_TRUE(ui.Opening(a));

  a.backPNGName = "uibg_blur";  // now a dialog that a tap beside it closes
  ui.CloseUI(a);
  ui.OpenUI(b);
  ui.OpenUI(a);
  FrameLoop::Step(0.1f);
  // `canback` is still false, but the blur makes the panel closable all the same.
  EXPECT_TRUE(ui.CloseCurBackUI());
  EXPECT_FALSE(ui.Opening(a));
  EXPECT_TRUE(ui.Opening(b));

  UIDataInfo ring("Ring", false, UIType::_3D);  // buttons over a building
  ui.OpenUI(ring);
  EXPECT_TRUE(ui.CloseCurBackUI());
  EXPECT_FALSE(ui.Opening(ring));
  EXPECT_TRUE(ui.Opening(b));
}

TEST_F(UIManagerTest, WhatComesByItselfWaitsUntilThePlayerDoesNothingElse) {
  auto queue = [this](UIDataInfo& info) {
    UIManageMessager::instance().EqueueMainUI([this, &info] { ui.OpenUI(info); });
  };
  auto shown = [] {
    FrameLoop::Step(0.1f);
    // Takes the log and leaves it empty, so a result holds just what came in this frame.
    return std::exchange(SamplePanel::shown, {});
  };
  using Names = std::vector<std::string>;
  main.canback = clouds.canback = false;
  main.CanDragMap = true;
  UIDataInfo ring("Ring", false, UIType::_3D);  // buttons over a building, or a place that he chooses
  ring.CanDragMap = true;
  queue(b);
  queue(third);
  EXPECT_EQ(shown(), Names()) << "there is no main screen yet";
  ui.OpenUI(main);
  for (UIDataInfo* busy : {&a, &clouds, &ring}) {
    ui.OpenUI(*busy);
    shown();
    EXPECT_EQ(shown(), Names()) << busy->uIName;
    a.backPNGName = "uibg_blur";  // the next one comes with the end of the frame
    // The panels opened in earlier rounds stay open, so a and clouds still hold the queue back
    // after the ring has closed, and "A0" comes alone.
    if (busy != &ring) continue;
    ui.CloseUI(ring);
    ui.OpenUI(a);
    EXPECT_EQ(shown(), Names{"A0"});
  }
  ui.CloseUI(clouds);
  ui.CloseUI(a);
  EXPECT_EQ(shown(), Names{"B0"});
  EXPECT_EQ(shown(), Names());
  ui.CloseUI(b);
  EXPECT_EQ(shown(), Names{"Third0"});
  ui.CloseUI(third);

  queue(b);
  Login::instance().SetUserID(7);
  queue(third);
  // This frame discards what was queued for the player before. What was queued after the change
  // survives and comes with the next frame.
  EXPECT_EQ(shown(), Names()) << "it was another player's";
  EXPECT_EQ(shown(), Names{"Third0"});
  Login::instance().SetUserID(0);
}

}  // namespace
