/*
 * Builds widgets from layout XML, sends them finger events and frames, and checks sizes, texts,
 * events and pixels. Show turns the XML into a stored object and puts a copy under the UI root;
 * Tap and the Input calls then work on that copy through the root's camera. A sample component
 * writes down what it hears, which shows where a click was bound. Layout sources and the label
 * translation are shared settings. Changes mostly become visible after FrameLoop::Step, or after
 * ArrangePending where only the sizes matter.
 */
#include "engine/widgets/Widget.h"

#include <gtest/gtest.h>

#include "engine/device/Display.h"
#include "engine/input/Input.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "engine/widgets/Boxes.h"
#include "engine/widgets/Collider.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/UiRoot.h"

namespace {

class BagSample : public Component {
  // The names listed here are those that layouts refer to in attributes such as field, click and
  // submit.
  COMPONENT(BagSample, Component, title, rows, area, OnUse, OnTab, Submit)
 public:
  Widget* title = nullptr;
  // A list takes several widgets: each one with field="rows" is added to it.
  std::vector<Widget*> rows;
  SceneObject* area = nullptr;
  std::string heard;
  void OnUse() { heard += "use "; }
  // The name is what follows the colon in the layout: click="OnTab:3" calls it with "3".
  void OnTab(const std::string& name) { heard += name + " "; }
  void Submit() { heard += "submit "; }
};
REGISTER_COMPONENT(BagSample)

class WidgetTest : public testing::Test {
 protected:
  // The root goes before the next test creates its own, so that widgets of two tests don't share
  // the screen.
  ~WidgetTest() override {
    root.object->DestroyNow();
    FrameLoop::Step(0.1f);
  }
  SceneObject* Show(std::string_view xml) {
    std::vector<std::string> faults;
    SceneObject* stored = Layout::Build(xml, "sample", faults);
    // A fault in the sample layout fails the test by itself, with the text of the fault.
    for (const std::string& fault : faults) ADD_FAILURE() << fault;
    // Tests look at the copy and not at the stored object, so they also check that bindings
    // survive copying.
    SceneObject* shown = stored->Copy(root.object);
    FrameLoop::Step(0.1f);
    return shown;
  }
  void Tap(Vector2 unitsFromCenter) {
    Vector2 pixel = root.GetCamera().WorldToScreen(unitsFromCenter);
    Input::FingerDown(0, pixel);
    // The finger goes up where it went down, which makes it a click and not a drag.
    Input::FingerUp(0, pixel);
    FrameLoop::Step(0.1f);
  }
  UiRoot& root = UiRoot::Create("UI", LayerUI, 10);
};

TEST_F(WidgetTest, LayoutsBindFieldsAndTapsInEveryCopy) {
  constexpr std::string_view xml = R"(
    <BagSample width="400" height="300">
      <Column dock="fill" gap="10" padding="10">
        <Widget field="title" height="40"/>
        <Row height="100">
          <Widget field="rows" width="100" click="OnUse"/>
          <Widget field="rows" width="100" click="OnTab:3"/>
        </Row>
        <Widget name="area" field="area" dock="fill"/>
      </Column>
    </BagSample>)";
  auto* first = Show(xml)->Get<BagSample>();
  ASSERT_EQ(first->rows.size(), 2u);
  // 400 less the padding of 10 on both sides.
  EXPECT_EQ(first->title->Width(), 380);
  // What is left after the padding, the title, the row and two gaps: 120.
  EXPECT_EQ(first->area->Get<Widget>()->Height(), 300 - 20 - 40 - 100 - 20);

  SceneObject* copy = first->object->Copy(root.object);
  // Each copy has to point to its own widgets, not to those it was copied from.
  EXPECT_NE(copy->Get<BagSample>()->title, first->title);
  // Both lie at the same place, so the first is switched off to let the taps through to the copy.
  first->SetActive(false);
  // The row starts at -200 + 10 = -190, so its two widgets, 100 wide, have their middles at -140
  // and -40.
  Tap({-140, 50});
  Tap({-40, 50});
  EXPECT_EQ(copy->Get<BagSample>()->heard, "use 3 ");
  EXPECT_EQ(first->heard, "");
}

TEST_F(WidgetTest, WhatRaisesAnEventIsNotItsOwnAnswer) {
  // The attribute optional lists fields that may stay empty without being reported as a fault.
  auto* shown = Show(
      R"(<BagSample optional="title,area,rows"><TextInput submit="Submit" optional="label"/></BagSample>)");
  // TextInput has a method called Submit as well. The name must be looked up further out, or the
  // input would answer itself.
  shown->InChildren<TextInput>()->Submit();
  EXPECT_EQ(shown->Get<BagSample>()->heard, "submit ");
}

TEST_F(WidgetTest, LayoutFaultsNameFileAndLine) {
  std::vector<std::string> faults;
  Layout::Build(
      "<BagSample>\n<Widget field='titel'/>\n<Widget colour='red' click='Fly' width='wide'/>\n</BagSample>",
      "Bag.xml", faults);
  ASSERT_EQ(faults.size(), 6u);
  EXPECT_EQ(faults[0], "Bag.xml:3: Widget has no attribute colour");
  EXPECT_EQ(faults[1], "Bag.xml:3: width=\"wide\" can't be read");
  EXPECT_EQ(faults[2], "Bag.xml:2: no enclosing class has a field titel");
  EXPECT_EQ(faults[3], "Bag.xml:3: no enclosing class has a method Fly");
  EXPECT_EQ(faults[4], "Bag.xml: field title of BagSample is empty");

  faults.clear();
  // A layout that isn't well formed gives no object at all, and one fault.
  EXPECT_EQ(Layout::Build("<BagSample><Widget></BagSample>", "Bag.xml", faults), nullptr);
  EXPECT_EQ(faults.size(), 1u);
}

TEST_F(WidgetTest, IncludedLayoutsTakeChildrenAndThePartsOfTheirOwn) {
  // An element whose name the source knows is replaced by that layout. The widget called Slot
  // marks where the children of the element go.
  Layout::SetSource([](std::string_view name) -> std::optional<std::string> {
    if (name == "Frame") {
      return "<Widget width='300' height='200'><Label name='title'/><Row name='buttons' active='false'/>"
             "<Widget name='Slot' dock='fill'/></Widget>";
    }
    // Page hands its own slot on into the slot of Frame, so that children pass through two
    // layouts.
    if (name == "Page") return "<Widget><Frame title='Page'><Column name='Slot'/></Frame></Widget>";
    return std::nullopt;
  });
  SceneObject* shown = Show(R"(
    <BagSample optional="title,area">
      <Frame title="Bag" title.size="30"><Widget name="inner"/><Widget name="button" slot="buttons"/></Frame>
      <Frame text="Other"/>
      <Page><Widget name="content"/></Page>
    </BagSample>)");
  auto* title = shown->Descendant("Frame/title")->Get<Label>();
  EXPECT_EQ(title->Text(), "Bag");
  // title.size reaches past the frame to its part called title, while title="Bag" sets that
  // label's text.
  EXPECT_EQ(title->FontSize(), 30);
  EXPECT_TRUE(shown->Descendant("Frame/Content/inner"));
  // The row was stored inactive and comes to life because a child was put into it with
  // slot="buttons". In the second frame it stays empty and inactive.
  EXPECT_TRUE(shown->Descendant("Frame/buttons/button")->IsActive());
  EXPECT_FALSE(shown->Child(1)->Child("buttons")->IsActive());
  EXPECT_EQ(shown->Child(1)->Child("title")->Get<Label>()->Text(), "Other");
  // A slot is called Content afterwards. There are two of them here, that of Frame and within it
  // that of Page.
  EXPECT_TRUE(shown->Descendant("Page/Frame/Content/Content/content"));
}

TEST_F(WidgetTest, AFrameTakesNothingThatIsMeantForThePanel) {
  Layout::SetSource([](std::string_view name) -> std::optional<std::string> {
    if (name != "Frame") return std::nullopt;
    // The frame is a BagSample too and has a field of the same name, so both it and the panel
    // could take the binding.
    return "<BagSample width='300' height='200' optional='area'><Widget name='own' field='title'/>"
           "<Widget name='Slot' dock='fill'/></BagSample>";
  });
  auto* panel = Show(
                    "<BagSample width='300' height='200' optional='area'><Frame>"
                    "<Widget name='inner' field='title' width='100' height='100' click='OnUse'/>"
                    "</Frame></BagSample>")
                    ->Get<BagSample>();
  auto* frame = panel->object->Child("Frame")->Get<BagSample>();
  // The inner widget is a child of the frame but was written in the panel's layout, so its field
  // and its click belong to the panel.
  EXPECT_EQ(panel->title->Name(), "inner");
  EXPECT_EQ(frame->title->Name(), "own");
  Tap({0, 0});
  EXPECT_EQ(panel->heard, "use ");
  EXPECT_EQ(frame->heard, "");
}

TEST_F(WidgetTest, ALabelKeepsTheSizeItIsGivenAndFollowsItsTextOtherwise) {
  SceneObject* stored = Show(R"(
    <Row width="600" height="80" align="center">
      <Label width="60" text="1"/><Label width="100" text="1"/><Label text="1"/>
    </Row>)");
  SceneObject* copy = stored->Copy(root.object);
  for (SceneObject* row : {stored, copy}) {
    auto* free = row->Child(2)->Get<Label>();
    for (SceneObject* child : row->Children()) child->Get<Label>()->SetText("1,000,000,000");
    // Arranges at once what the new texts have changed, without a frame in between.
    Widget::ArrangePending();
    EXPECT_EQ(row->Child(0)->Get<Label>()->Width(), 60);
    EXPECT_EQ(row->Child(1)->Get<Label>()->Width(), 100);
    EXPECT_GT(free->Width(), 110);
    // The whole text is still there, so the free label has grown instead of cutting it.
    EXPECT_EQ(free->FittedText(), "1,000,000,000");
    EXPECT_EQ(row->Child(0)->Get<Label>()->Height(), free->Height());
    // The label's left edge: the row begins at -300 and the two fixed labels take 60 + 100 = 160.
    EXPECT_EQ(free->object->LocalPosition().x - free->Width() / 2.0f, -300 + 160);
  }
}

TEST_F(WidgetTest, ATextSetByCodeTakesThePlaceOfTheKey) {
  // Shared by all labels, so the test sets it back to null at the end.
  Label::translate = [](const std::string& key) { return "text of " + key; };
  auto* label = Show("<Label key='bag'/>")->Get<Label>();
  EXPECT_EQ(label->Text(), "text of bag");
  label->SetText("3 left");
  label->SetActive(false);
  // Switching on again must not bring back the text of the key.
  label->SetActive(true);
  EXPECT_EQ(label->Text(), "3 left");
  Label::translate = nullptr;
}

TEST_F(WidgetTest, TheTopmostTapAreaTakesTheTouchAndTheReleaseFindsItself) {
  SceneObject* shown = Show(R"(
    <BagSample optional="title,area">
      <Widget width="200" height="200" depth="1" click="OnTab:below"/>
      <Widget width="100" height="100" depth="2" also="Collider"/>
    </BagSample>)");
  Tap({0, 0});
  // The upper area reaches 50 units from the middle and takes the first tap without an answer.
  // This point is beyond it but within the lower one's 100, so "below" is heard once.
  Tap({80, 80});
  EXPECT_EQ(shown->Get<BagSample>()->heard, "below ");

  std::string events;
  auto* area = shown->Child(1)->Get<Collider>();
  area->onPress.Add(area, [&](Collider*) { events += "press "; });
  area->onRelease.Add(area, [&](Collider*) { events += "release "; });
  area->onClick.Add(area, [&](Collider*) { events += "click "; });
  area->onDrag.Add(
      area, [&](Collider*, Vector2 step) { events += "drag" + std::to_string(std::lround(step.x)) + " "; });
  Vector2 center = root.GetCamera().WorldToScreen({0, 0, 0});
  Input::FingerDown(0, center);
  // The finger leaves the area but still belongs to it: the drag and the release arrive there, and
  // no click follows.
  Input::FingerMove(0, center + Vector2{150, 0});
  Input::FingerUp(0, center + Vector2{150, 0});
  FrameLoop::Step(0.1f);
  EXPECT_EQ(events, "press drag150 release ");
}

TEST_F(WidgetTest, ADepthChangedLaterDecidesDrawingAndTouch) {
  auto add = [&](const Color& color, std::string name, std::string& heard) {
    SceneObject* object = SceneObject::Create(name, root.object);
    auto* picture = object->Add<Picture>();
    picture->SetTexture(Texture::White());
    picture->SetColor(color);
    auto* area = object->Add<Collider>();
    // The name is captured by value, because the callback outlives this call; the log is the
    // test's own and is shared by both pictures.
    area->onClick.Add(area, [&heard, name](Collider*) { heard += name; });
    return picture;
  };
  std::string heard;
  Picture* red = add({1, 0, 0}, "red ", heard);
  Picture* blue = add({0, 0, 1}, "blue ", heard);
  auto top = [&] {
    FrameLoop::Step(0.3f);
    Tap({0, 0});
    Canvas& canvas = Canvas::Main();
    // The pixel in the middle of the screen, where both pictures lie on top of each other.
    return canvas.Capture()[static_cast<size_t>(canvas.Height() / 2) * canvas.Width() + canvas.Width() / 2];
  };
  // At equal depth the one that was added later is on top.
  EXPECT_EQ(top(), 0xffff0000);
  red->SetDepth(1);
  EXPECT_EQ(top(), 0xff0000ff);
  // Panels too.
  blue->object->Add<Panel>()->SetDepth(1);
  EXPECT_EQ(top(), 0xffff0000);
  blue->Get<Panel>()->SetDepth(-1);
  EXPECT_EQ(top(), 0xff0000ff);
  // One tap in each call of top went to the picture that was seen there, so drawing and touch
  // agree.
  EXPECT_EQ(heard, "blue red blue red ");
}

TEST_F(WidgetTest, ScrollingMovesTheContentAndSpringsBackAtItsEnds) {
  SceneObject* shown = Show(R"(
    <BagSample optional="title,area">
      <ScrollView width="200" height="300" clips="true">
        <Widget name="content" width="200" height="1000" also="DragScrollView"/>
      </ScrollView>
    </BagSample>)");
  auto* view = shown->Child(0)->Get<ScrollView>();
  view->ResetPosition();
  Panel& panel = view->View();
  // The content starts with its top at the window's top: half of 1000 - 300 is 350, and it hangs
  // that far down.
  EXPECT_NEAR(view->object->LocalPosition().y, -350, 0.5f);
  int moves = 0;
  panel.onClipMove = [&](Panel&) { ++moves; };

  Vector2 center = root.GetCamera().WorldToScreen({0, 0, 0});
  Input::FingerDown(0, center);
  Input::FingerMove(0, center + Vector2{0, 100});
  FrameLoop::Step(0.1f);
  EXPECT_NEAR(view->object->LocalPosition().y, -250, 0.5f);
  // The view's object moves with the content, so the clip has to be shifted back by the same
  // amount.
  EXPECT_NEAR(panel.ClipOffset().y, 250, 0.5f);  // the window stands still
  EXPECT_GT(moves, 0);
  // Pulls the content below its start, beyond what the window allows.
  Input::FingerMove(0, center - Vector2{0, 200});
  Input::FingerUp(0, center - Vector2{0, 200});
  // Two seconds are enough for the spring to come back to the start.
  for (int i = 0; i < 20; ++i) FrameLoop::Step(0.1f);
  EXPECT_NEAR(view->object->LocalPosition().y, -350, 1);
}

TEST_F(WidgetTest, AListGlidesOnAsFastAsTheFingerWasAtLast) {
  SceneObject* shown = Show(R"(
    <BagSample optional="title,area">
      <ScrollView width="200" height="300" clips="true">
        <Widget name="content" width="200" height="9000"/>
      </ScrollView>
    </BagSample>)");
  auto* view = shown->Child(0)->Get<ScrollView>();
  // The content has no DragScrollView here, and a touch on its collider still reaches the view.
  shown->Child(0)->Child(0)->Add<Collider>();
  // How far it goes on by itself after so many frames of so many units each.
  auto glide = [&](int frames, float units, int still) {
    view->ResetPosition();
    const Vector2 center = root.GetCamera().WorldToScreen({0, 0, 0});
    const float pixels = units * UiRoot::PixelsPerUnit();
    Input::FingerDown(0, center);
    for (int i = 1; i <= frames; ++i) {
      Input::FingerMove(0, center + Vector2{0, pixels * static_cast<float>(i)});
      FrameLoop::Step(1 / 60.0f);
    }
    // The finger is still down but doesn't move, so the speed it had should be forgotten.
    for (int i = 0; i < still; ++i) FrameLoop::Step(1 / 60.0f);
    // Measured before the finger lifts, so the result is the glide alone and not the dragged way.
    const float from = view->object->LocalPosition().y;
    Input::FingerUp(0, center + Vector2{0, pixels * static_cast<float>(frames)});
    for (int i = 0; i < 120; ++i) FrameLoop::Step(1 / 60.0f);
    return view->object->LocalPosition().y - from;
  };
  // Both cover 120 units, one at 20 a frame and the other at 2, so a difference can come from the
  // speed alone.
  const float flick = glide(6, 20, 0), slow = glide(60, 2, 0);
  EXPECT_GT(flick, 100);
  EXPECT_LT(slow, flick / 5) << "the same way, but slowly";
  EXPECT_NEAR(glide(60, 20, 0), flick, 40) << "a longer way, as fast";
  // Seven frames are a little over a tenth of a second, after which no speed is left.
  EXPECT_EQ(glide(6, 20, 7), 0) << "held still before it lifts";
}

TEST_F(WidgetTest, SwitchesDecideWhetherContentThatFitsMovesAndReturns) {
  SceneObject* shown = Show(R"(
    <BagSample optional="title,area">
      <ScrollView width="200" height="300" clips="true">
        <Widget name="content" width="200" height="100" also="DragScrollView"/>
      </ScrollView>
    </BagSample>)");
  auto* view = shown->Child(0)->Get<ScrollView>();
  auto drag = [&](bool isDisabled, bool isRestricted) {
    view->disableDragIfFits = isDisabled;
    view->restrictWithinPanel = isRestricted;
    view->ResetPosition();
    float from = view->object->LocalPosition().y;
    view->Press(true);
    view->Drag({30, -50});
    view->Press(false);
    // Takes away the momentum, so that any further movement comes from the spring.
    view->SetMomentum({});
    for (int i = 0; i < 20; ++i) FrameLoop::Step(0.1f);
    return std::lround(view->object->LocalPosition().y - from);
  };
  // The content is 100 high in a window of 300. With both switches off it stays 50 units lower
  // where it was left; restricted, it springs back; with dragging disabled, it doesn't follow the
  // finger.
  EXPECT_EQ(drag(false, false), -50);
  EXPECT_EQ(drag(false, true), 0);
  EXPECT_EQ(drag(true, false), 0);
}

}  // namespace

TEST_F(WidgetTest, ATextureTurnsGreyAndBack) {
  Display::Open({.width = 60, .height = 40, .title = "", .isHeadless = true});
  // The grey isn't quite neutral: red is 0x35, green 0x32 and blue 0x2e, a little warmth as in the
  // grey of sprites.
  const uint32_t red = 0xff0000ff, grey = 0xff2e3235;
  auto* picture = Show(R"(<Picture width="400" height="400"/>)")->Get<Picture>();
  picture->SetTexture(Texture::FromPixels(1, 1, &red));
  auto shown = [this] {
    Canvas& canvas = Canvas::Main();
    canvas.Begin(nullptr, {0, 0, 0});
    // Draws the root's camera straight to the canvas, so a change of colour has to show without a
    // step of the frame loop.
    root.GetCamera().Draw();
    canvas.End();
    return canvas.Capture()[canvas.Height() / 2 * canvas.Width() + canvas.Width() / 2];
  };
  EXPECT_EQ(shown(), red);
  picture->SetGrey(true);
  EXPECT_EQ(shown(), grey);
  picture->SetGrey(false);
  // The original must come back exactly, so greying may not alter the texture that was set.
  EXPECT_EQ(shown(), red);
}
