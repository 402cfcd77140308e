/*
 * Covers the helpers for searching the object tree and numbering widgets, the size of the
 * interface on different screens, the hidden tap counter and the typed event sender. The tests
 * share no objects. Trees are built by hand, and their order of creation matters, because searches
 * and depths follow it.
 */
#include "core/GameUtils.h"

#include <gmock/gmock.h>

#include "core/EventSender.h"
#include "core/GameDef.h"
#include "engine/device/Display.h"
#include "startup/EasterEgg.h"

using testing::ElementsAre;

TEST(GameUtils, FindsObjectsByNameAndPath) {
  SceneObject* root = SceneObject::Create("Root");
  SceneObject* panel = SceneObject::Create("Panel", SceneObject::Create("Frame", root));
  SceneObject* button = SceneObject::Create("BtnOk", SceneObject::Create("Row", panel));
  SceneObject* other = SceneObject::Create("btnok", root);
  auto find = [&](const char* name, bool direct = false) {
    return GameUtils::GetTranformChildByName(root, name, direct);
  };
  // A path may skip levels: Row lies between Panel and BtnOk. Under Root, button is found before
  // other, though other is nearer, because its branch was created first.
  EXPECT_EQ(find("panel/BTNOK"), button);
  EXPECT_EQ(find("Root/btnok"), button);
  EXPECT_EQ(find("nowhere/btnok"), nullptr);
  EXPECT_EQ(find("root"), root);
  // With direct set, the root's own name must match in case as well, while below it btnOK still
  // finds BtnOk.
  EXPECT_EQ(find("root", true), nullptr);
  EXPECT_EQ(find("Root", true), root);
  EXPECT_EQ(find("btnOK", true), button);
  EXPECT_EQ(GameUtils::GetTranformChildByName(nullptr, "root"), nullptr);
  EXPECT_EQ(GameUtils::GetLayerMask(LayerWorldPoint), 4096u);

  EXPECT_EQ(GameUtils::SetDepthCompents(root, 7), 7);
  button->Add<Widget>();
  other->Add<Widget>();
  other->SetActive(false);
  // The depth counts up from the given 7 by one for each widget and the last one used is returned.
  // The inactive widget is counted too and gets the 9.
  EXPECT_EQ(GameUtils::SetDepthCompents(root, 7), 9);
  EXPECT_EQ(other->Get<Widget>()->Depth(), 9);

  auto* view = root->Add<ScrollView>();
  EXPECT_EQ(GameUtils::GetScorllParent(button, Movement::Vertical), view);
  EXPECT_EQ(GameUtils::GetScorllParent(button, Movement::Horizontal), nullptr);
  // The search begins above the object, so the root does not find its own view.
  EXPECT_EQ(GameUtils::GetCompentParent<ScrollView>(root), nullptr);
  EXPECT_THAT(GameUtils::GetCompentsParent<ScrollView>(button), ElementsAre(view));
}

TEST(GameDef, TheInterfaceFillsEveryScreen) {
  // The interface covers at least 1334 x 750 and keeps the screen's shape, with fractions rounded
  // up. 2340 x 1080 is wider than that, so the height is 750 and the width 2340 * 750 / 1080 =
  // 1625. For 1920 x 1080 the width is 1334 and the height 1080 * 1334 / 1920 = 750.4, which gives
  // 751.
  const struct {
    int width, height, realWidth, realHeight;
  } screens[] = {
      {2340, 1080, 1625, 750}, {1024, 768, 1334, 1001}, {1920, 1080, 1334, 751}, {1334, 750, 1334, 750}};
  Display::Open({.title = "", .isHeadless = true});
  for (auto& screen : screens) {
    Display::Resize(screen.width, screen.height);
    EXPECT_EQ(GameDef::GetRealScreenWidth(), screen.realWidth) << screen.width;
    EXPECT_EQ(GameDef::GetRealScreenHeight(), screen.realHeight) << screen.width;
  }
}

TEST(EasterEgg, TheLastTapRunsItsActionOnce) {
  auto* egg = SceneObject::Create("egg")->Add<EasterEgg>();
  int found = 0;
  egg->OnClickHandler.push_back([&] { ++found; });
  for (int i = 0; i < 4; ++i) egg->OnClickEgg();
  EXPECT_EQ(found, 0);
  // The action must come somewhere from the fifth to the eighth tap, and the taps left over must
  // not run it again.
  for (int i = 0; i < 4; ++i) egg->OnClickEgg();
  EXPECT_EQ(found, 1);
  egg->HideEgg();
  for (int i = 0; i < 5; ++i) egg->OnClickEgg();
  EXPECT_EQ(found, 1);
}

TEST(EventSender, CallsWhoStoodThereWhenTheSendBegan) {
  struct Listener {
    EventSender<int>& sender;
    std::vector<std::string> heard{};
    void Plain() { heard.push_back("plain"); }
    void Numbers(int a, int b) { heard.push_back(Concat(a, ' ', b)); }
    // Changes the list in the middle of a send. The send under way still calls Numbers once, and
    // the two new entries count from the next send on.
    void Leave(int, int) {
      sender.Remove(1, this, &Listener::Numbers);
      sender.Add(1, this, &Listener::Numbers);
      sender.Add(1, this, &Listener::Numbers);
    }
  };
  EventSender<int> sender;
  Listener listener{sender};
  sender.Send(1);
  sender.Add(1, &listener, &Listener::Leave);
  sender.Add(1, &listener, &Listener::Numbers);
  sender.Send(1, 3, 4);
  EXPECT_THAT(listener.heard, ElementsAre("3 4"));
  sender.Remove(1, &listener, &Listener::Leave);
  sender.Send(1, 5, 6);
  EXPECT_THAT(listener.heard, ElementsAre("3 4", "5 6", "5 6"));

  // While Numbers is registered, the event is bound to its two ints, so adding, removing or
  // sending with other arguments throws.
  EXPECT_THROW(sender.Add(1, &listener, &Listener::Plain), std::invalid_argument);
  EXPECT_THROW(sender.Remove(1, &listener, &Listener::Plain), std::invalid_argument);
  EXPECT_THROW(sender.Send(1), std::invalid_argument);
  // One Remove takes away one entry, so two are needed. With the list empty, the event accepts a
  // different signature.
  sender.Remove(1, &listener, &Listener::Numbers);
  sender.Remove(1, &listener, &Listener::Numbers);
  sender.Add(1, &listener, &Listener::Plain);
  sender.Send(1);
  EXPECT_EQ(listener.heard.back(), "plain");
}
