/*
 * Sends touches, keys and direct calls to widgets and compares what their handlers were told, in
 * which order and by whom. Handlers append to heard, and Heard takes the text and empties it, so
 * each expectation covers what came since the last one. Touches are given to Input in pixels and
 * take effect with a frame, which is why Tap ends with a FrameLoop::Step. The frame lengths are
 * also the clock for the rests between taps and for the speed of a drag.
 */
#include <gtest/gtest.h>

#include "engine/device/Display.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Gestures.h"
#include "engine/scene/FrameLoop.h"
#include "engine/text/Text.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/UiRoot.h"

namespace {

// What widgets tell about changes, and about who caused them.
class ControlsTest : public testing::Test {
 protected:
  // Input and the frame loop outlive the test, so one more frame runs after the widgets are gone.
  ~ControlsTest() override {
    root.object->DestroyNow();
    FrameLoop::Step(0.1f);
  }
  // Puts the control on an object of its own under page. A T that isn't a Widget itself gets one
  // first, on the same object.
  template<class T>
  T* Add(Vector2 place) {
    SceneObject* object = SceneObject::Create("control", page);
    object->SetLocalPosition(place);
    if (!std::is_base_of_v<Widget, T>) object->Add<Widget>();
    return object->Add<T>();
  }
  // Places are in units of the UI; Input wants pixels of the screen.
  Vector2 Pixel(Vector2 place) { return root.GetCamera().WorldToScreen(place); }
  void Tap(Vector2 place) {
    Input::FingerDown(0, Pixel(place));
    Input::FingerUp(0, Pixel(place));
    FrameLoop::Step(0.1f);
  }
  std::string Heard() { return std::exchange(heard, ""); }

  UiRoot& root = UiRoot::Create("UI", LayerUI, 10);
  SceneObject* page = SceneObject::Create("page", root.object);
  std::string heard;
};

TEST_F(ControlsTest, TogglesOfAGroupChangeTogetherBeforeAnyIsTold) {
  auto *a = Add<Toggle>({-200, 0}), *b = Add<Toggle>({200, 0});
  for (Toggle* toggle : {a, b}) {
    toggle->SetGroup(1);
    std::string name = toggle == a ? "a" : "b";
    toggle->onChange.Add(toggle, [=, this](bool isOn) {
      heard += name + (isOn ? "+" : "-");
      // Holds in every call only if both toggles have changed before the first handler runs: when
      // "a-" is told, b is already on.
      EXPECT_NE(a->Value(), b->Value());
    });
    toggle->onClick.Add(toggle, [=, this] { heard += name + "! "; });
  }
  a->SetValue(true);
  a->SetValue(true);
  FrameLoop::Step(0.1f);
  // The second SetValue changes nothing and is not told, and a change by code is no click.
  EXPECT_EQ(Heard(), "a+");
  Tap({200, 0});
  EXPECT_EQ(Heard(), "a-b+b! ");
  Tap({200, 0});  // never leaves the group empty
  EXPECT_EQ(Heard(), "");
}

TEST_F(ControlsTest, SlidersTellThePlayersMovesFromTheCodes) {
  auto* slider = Add<Slider>({0, 0});
  slider->onChange.Add(slider, [this](float value, bool byPlayer) {
    heard += std::to_string(std::lround(value * 100)) + (byPlayer ? "p " : "c ");
  });
  slider->SetValue(0.2f);
  slider->SetValue(0.2f);
  slider->SetValue(7);
  slider->SetValue(0.0f / (slider->Value() - 1));
  // Unlike a toggle, a slider tells an unchanged value again. 7 is held to 1, and 0 / (1 - 1),
  // which is no number, becomes 0.
  EXPECT_EQ(Heard(), "20c 20c 100c 0c ");
  Tap({0, 0});
  EXPECT_EQ(Heard(), "50p ");
  slider->SetEnabled(false);
  Tap({20, 0});
  EXPECT_EQ(Heard(), "");
}

TEST_F(ControlsTest, ACorrectedTextIsToldOnceAndTypingGoesOnWhereItWas) {
  auto* input = Add<TextInput>({0, 0});
  input->onChange.Add(input, [=, this](std::string text, bool byPlayer) {
    heard += text + (byPlayer ? "p " : "c ");
    std::erase(text, 'x');
    // Changes the text from within its own handler. Where there was no x the text is the same, and
    // an equal text isn't told, so this doesn't go round forever.
    input->SetText(text);
  });
  input->SetText("é1é");
  input->SetText("é1é");
  EXPECT_EQ(Heard(), "é1éc ");
  input->Select(true);
  // Moves the cursor before the last é. Typing x puts it at byte 4 of "é1xé"; once the x is
  // erased, byte 4 lies in the middle of the last é, so the cursor has to be set right before the
  // 2 comes.
  Input::KeyDown(Key::Left);
  Input::Text("x");
  Input::Text("2");
  FrameLoop::Step(0.1f);
  // Each é takes two bytes: 2 + 1 + 1 + 2 = 6 bytes, but 4 characters.
  EXPECT_EQ(input->Text().size(), 6u);
  EXPECT_EQ(Text::Length(input->Text()), 4);  // no character is torn
  EXPECT_EQ(Heard().substr(0, 8), "é1xép ");

  // A handler that fails harms neither the next change nor the next touch.
  input->onChange.Set(input, [this](std::string text, bool) {
    heard += text + " ";
    throw std::runtime_error("a handler's fault");
  });
  // The exception must stay inside SetText, or the test would end here, and b must still be told.
  input->SetText("a");
  input->SetText("b");
  EXPECT_EQ(Heard(), "a b ");
}

TEST_F(ControlsTest, ButtonsKeepThePicturesOwnColour) {
  auto* button = Add<Button>({0, 0});
  auto* face = button->object->Add<Image>();
  face->SetColor({1, 0, 0, 1});
  // Half saturation isn't grey; the button has to tell it apart from the grey it sets itself.
  face->SetSaturation(0.5f);
  button->onClick.Add(button, [this] { heard += "click "; });
  Tap({0, 0});
  button->SetUsable(false);
  EXPECT_TRUE(face->IsGrey());
  Tap({0, 0});
  button->SetUsable(true);
  EXPECT_FALSE(face->IsGrey());
  EXPECT_EQ(face->GetColor(), (Color{1, 0, 0, 1}));
  EXPECT_EQ(Heard(), "click ");
}

TEST_F(ControlsTest, AButtonAboveTheKeyboardStaysUnderTheFinger) {
  auto *input = Add<TextInput>({0, 200}), *other = Add<TextInput>({0, -200});
  auto* send = Add<Button>({300, 200});
  auto* talk = Add<Collider>({-300, 200});
  // The bar stands above the keyboard while somebody writes.
  input->onSelect.Add(input, [=](bool isWriting) {
    for (Component* part : {static_cast<Component*>(input), static_cast<Component*>(send)}) {
      Vector3 place = part->object->LocalPosition();
      part->object->SetLocalPosition({place.x, isWriting ? 200.0f : -300.0f});
    }
  });
  send->onClick.Add(send, [=, this] { heard += input->Text() + " "; });
  input->Select(true);
  input->OnText("Hello");
  // If the touch ended the writing at once, the handler above would move the button down to -300
  // before the finger is lifted, and the click would be lost.
  Tap({300, 200});
  EXPECT_TRUE(input->IsSelected()) << "for the next message";
  EXPECT_EQ(Heard(), "Hello ");
  talk->onClick.Add(talk, [=, this](Collider*) { heard += input->IsSelected() ? "still" : "gone"; });
  Tap({-300, 200});
  // The collider's click comes before the input is left, so its handler still finds it selected.
  EXPECT_EQ(Heard(), "still");
  EXPECT_FALSE(input->IsSelected());
  input->Select(true);
  Tap({0, -200});
  EXPECT_TRUE(other->IsSelected());
  Tap({500, -300});  // the bare scene
  EXPECT_FALSE(other->IsSelected());
}

// What comes up in the place of the last tap takes the next one only when the player has seen it.
TEST_F(ControlsTest, WhatComesUpUnderAFingerRestsUntilThePlayerHasSeenIt) {
  // What stands under the finger after the first tap: the same button, the same one after
  // Input::Drop, or another in its place.
  enum What { Same, Changed, Another };
  struct Case {
    const char* name;
    What comesUp;  // after the first tap
    float lookTime;
    float pause;  // between the taps
    int taps;
    std::string heard;  // a digit for each tap that counts
    int slides = 0;     // the number of a tap that slides too far to be one
  };
  // A tap counts once lookTime has passed: with 0.3 and pauses of 0.2, tap 2 is too early and tap
  // 3, after 0.4, counts. By these rows the same button rests after its own tap at a lookTime of
  // 1, where pauses of 0.4 let taps 1, 4 and 7 through, but not at 0.3. At 1.5 an early tap starts
  // the wait again, so with pauses of 1.1 no second tap counts.
  const Case cases[]{
      {"the same button again", Same, 0.3f, 0.1f, 4, "1234"},
      {"another one", Another, 0.3f, 0.2f, 4, "134"},
      {"a new row in it", Changed, 0.3f, 0.2f, 3, "13"},
      {"the next thing after the last of one kind", Changed, 0.8f, 0.3f, 5, "145"},
      {"an answer", Another, 1, 0.3f, 5, "15"},
      {"an answer, for a slow finger", Another, 1, 1.1f, 2, "12"},
      {"gold, time after time", Same, 1, 0.4f, 7, "147"},
      {"gold, with a finger that slips", Same, 1, 0.4f, 4, "14", 2},
      {"real money waits for a pause", Same, 1.5f, 1.1f, 6, "1"},
      {"real money after it", Same, 1.5f, 1.6f, 2, "12"},
  };
  auto *first = Add<Button>({0, 0}), *other = Add<Button>({0, 0});
  // Captured by reference, so a click writes the number of the tap under way.
  int tap = 0;
  for (Button* button : {first, other}) {
    button->onClick.Add(button, [&] { heard += std::to_string(tap); });
  }
  for (const Case& row : cases) {
    SCOPED_TRACE(row.name);
    first->object->SetActive(true);
    other->object->SetActive(false);
    // When another button comes up, the row's lookTime belongs to that one alone.
    first->lookTime = row.comesUp == Another ? 0.3f : row.lookTime;
    other->lookTime = row.lookTime;
    // Longer than the longest lookTime, 1.5, so nothing rests from the row before.
    for (int i = 0; i < 2; ++i) FrameLoop::Step(2);
    for (tap = 1; tap <= row.taps; ++tap) {
      const Vector2 end = Pixel({tap == row.slides ? 20.0f : 0, 0});
      Input::FingerDown(0, Pixel({0, 0}));
      Input::FingerMove(0, end);
      Input::FingerUp(0, end);
      // Lets the tap take effect before anything changes, and adds next to nothing to the pause.
      FrameLoop::Step(0.001f);
      if (tap == 1 && row.comesUp == Changed) Input::Drop(first->object);
      if (tap == 1 && row.comesUp == Another) {
        first->object->SetActive(false);
        other->object->SetActive(true);
      }
      FrameLoop::Step(row.pause);
    }
    EXPECT_EQ(Heard(), row.heard);
  }

  // It looks dimmed meanwhile, and only then.
  auto* face = SceneObject::Create("face", first->object)->Add<Image>();
  // The second frame draws with the state that the first has reached. After the last row the first
  // button is active with a lookTime of 1.5, so about 0.3 s after a tap it still rests.
  auto alphaAfter = [&](float seconds) {
    FrameLoop::Step(seconds);
    FrameLoop::Step(0.1f);
    return face->DrawnAlpha();
  };
  EXPECT_EQ(alphaAfter(2), 1);
  Tap({0, 0});
  EXPECT_LT(alphaAfter(0.1f), 0.7f);
  EXPECT_EQ(alphaAfter(2), 1);
}

class Fingers : public Component, public GestureListener {
  COMPONENT(Fingers, Component)
 public:
  std::string heard;
  void OnTap(const TapGesture& tap) override { heard += "tap" + std::to_string(tap.state) + " "; }
  void OnDrag(const DragGesture& drag) override { heard += "drag" + std::to_string(drag.phase) + " "; }
  void OnPinch(const PinchGesture& pinch) override { heard += "pinch" + std::to_string(pinch.phase) + " "; }

 protected:
  // Passes itself twice, as the component and as the listener.
  void OnEnable() override { Gestures::Add(this, this); }
};
REGISTER_COMPONENT(Fingers)

TEST_F(ControlsTest, GesturesGoThroughTheirPhases) {
  auto* fingers = root.object->Add<Fingers>();
  // Runs the touches and one frame, then takes what was heard. Where the result is thrown away,
  // the call just clears the way for the next step.
  auto heardAfter = [&](auto&& act) {
    act();
    FrameLoop::Step(0.1f);
    return std::exchange(fingers->heard, "");
  };
  EXPECT_EQ(heardAfter([&] { Tap({0, 0}); }), "tap1 tap4 ");
  // The first long move both begins the drag and counts as its first step; the tap that had begun
  // gets no "tap4".
  EXPECT_EQ(heardAfter([] {
              Input::FingerDown(0, {100, 100});
              Input::FingerMove(0, {200, 100});
              Input::FingerMove(0, {210, 100});
            }),
            "tap1 drag1 drag2 drag2 ");
  EXPECT_EQ(heardAfter([] { Input::FingerUp(0, {210, 100}); }), "drag3 ");
  // 110 pixels within one frame of 0.1 s.
  EXPECT_NEAR(Gestures::Speed().x, 1100, 1) << "for whatever glides on";

  // A widget that goes while the finger is on it takes the tap with it.
  auto* button = Add<Button>({0, 0});
  heardAfter([&] { Input::FingerDown(0, Pixel({0, 0})); });
  button->SetActive(false);
  EXPECT_EQ(heardAfter([&] { Input::FingerUp(0, Pixel({0, 0})); }), "");

  // More fingers make it a pinch, which lasts while two of them stay.
  heardAfter([] {
    Input::FingerDown(0, {100, 100});
    Input::FingerMove(0, {210, 100});
  });
  // Finger 0 is dragging already, so the second finger ends that drag and begins the pinch. The
  // third comes and goes unheard. Lifting finger 1 leaves one finger, which ends the pinch without
  // a new drag.
  EXPECT_EQ(heardAfter([] {
              Input::FingerDown(1, {300, 100});
              Input::FingerDown(2, {300, 300});
              Input::FingerUp(2, {300, 300});
              Input::FingerMove(1, {350, 100});
              Input::FingerUp(1, {350, 100});
              Input::FingerUp(0, {210, 100});
            }),
            "drag3 pinch1 pinch2 pinch3 ");
}

TEST_F(ControlsTest, AFingerDoesTheSameOnEveryScreen) {
  auto* button = Add<Button>({0, 0});
  button->onClick.Add(button, [&] { heard += "click"; });
  auto* fingers = root.object->Add<Fingers>();
  for (auto [width, height] : {std::pair{2400, 1080}, {2048, 1536}, {1334, 750}}) {
    Display::Resize(width, height);
    // Gives the new size a frame to take effect, and time to pass since the last touch.
    FrameLoop::Step(2);
    auto slide = [&](float units) {
      Input::FingerDown(0, Pixel({0, 0}));
      Input::FingerMove(0, Pixel({units, 0}));
      Input::FingerUp(0, Pixel({units, 0}));
      FrameLoop::Step(0.1f);
      return Heard() + std::exchange(fingers->heard, "");
    };
    // 15 units are still a tap and 30 are a drag, however many pixels they cover on the screen.
    EXPECT_EQ(slide(15), "clicktap1 tap4 ") << width;
    EXPECT_EQ(slide(30), "tap1 drag1 drag2 drag3 ") << width;
    // 30 units in 0.1 s make 300 at each size, so the speed is in units of the UI too.
    EXPECT_NEAR(Gestures::Speed().x, 300, 1) << width;
  }
}

}  // namespace
