/*
 * Puts events into SDL's queue and checks what InputDevice::Poll makes of them, in an offscreen
 * window of 200 by 100. What is pressed is remembered between calls and so between tests, which is
 * why the setup sends a loss of focus and polls once before each test begins. Display must be open
 * before that.
 */
#include "engine/input/InputDevice.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/device/Display.h"

// Runs on SDL's own event queue, with a window that nobody sees.
class InputDeviceTest : public testing::Test {
 protected:
  void SetUp() override {
    // SDL chooses its driver when video starts, so this has to come before Display::Open.
    SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Display::Open({.width = 200, .height = 100, .title = "test", .isHidden = true, .isAccelerated = false});
    if (Display::IsHeadless()) GTEST_SKIP() << "no window to take events from";
    Window(SDL_WINDOWEVENT_FOCUS_LOST);  // lets go of what another test pressed
    // Takes the events of that loss out of the queue, so that the tests count only their own.
    InputDevice::Poll();
  }
  void TearDown() override { Display::Close(); }

  // The device number tells a real mouse from SDL_TOUCH_MOUSEID, under which SDL reports touches
  // as mouse events too.
  static void Mouse(uint32_t type, int x, int y, uint32_t which = 0) {
    SDL_Event event{};
    event.type = type;
    event.button.which = which;
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = x;
    event.button.y = y;
    // SDL copies the event into its queue, so the local one may go.
    SDL_PushEvent(&event);
  }
  // SDL gives the place of a finger as a share of the window, from 0 to 1, counted from the upper
  // left.
  static void Touch(uint32_t type, SDL_FingerID finger, float x, float y) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.touchId = 7;
    event.tfinger.fingerId = finger;
    event.tfinger.x = x;
    event.tfinger.y = y;
    SDL_PushEvent(&event);
  }
  static void Press(SDL_Keycode code, uint16_t mod = 0, bool isRepeat = false) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = code;
    event.key.keysym.mod = mod;
    event.key.repeat = isRepeat;
    SDL_PushEvent(&event);
  }
  static void Window(uint8_t what) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = what;
    SDL_PushEvent(&event);
  }
};

TEST_F(InputDeviceTest, FingersKeepTheirNumberAndCountFromTheLowerLeft) {
  Mouse(SDL_MOUSEBUTTONDOWN, 10, 20);
  // The same touch reported as a mouse is dropped, so six events go in and five come out.
  Mouse(SDL_MOUSEBUTTONDOWN, 10, 20, SDL_TOUCH_MOUSEID);
  Touch(SDL_FINGERDOWN, 900, 0.5f, 0.25f);
  Touch(SDL_FINGERDOWN, 901, 0.5f, 0.5f);
  Touch(SDL_FINGERUP, 900, 0.5f, 0.5f);
  // Finger 900 has left and freed number 1, so 902 gets it, while 901 keeps 2.
  Touch(SDL_FINGERDOWN, 902, 0, 1);
  std::vector<InputEvent> events = InputDevice::Poll();
  ASSERT_EQ(events.size(), 5u);
  // The height is turned over: 100 - 20 = 80 for the mouse, and (1 - 0.25) * 100 = 75 for the
  // finger.
  EXPECT_EQ(events[0].position, (Vector2{10, 80}));
  EXPECT_EQ(events[1].position, (Vector2{100, 75}));
  const int fingers[] = {0, 1, 2, 1, 1};
  for (size_t i = 0; i < events.size(); ++i) EXPECT_EQ(events[i].finger, fingers[i]) << i;
  EXPECT_EQ(events[3].kind, InputEvent::PointerUp);
}

TEST_F(InputDeviceTest, LosingTheFocusCancelsWhatIsPressed) {
  Mouse(SDL_MOUSEBUTTONDOWN, 10, 20);
  Touch(SDL_FINGERDOWN, 900, 0.5f, 0.25f);
  // Both pointers are cancelled before the loss itself is told. The releases that follow find
  // nothing pressed and add no event: 2 presses, 2 cancels and 1 loss make 5.
  Window(SDL_WINDOWEVENT_FOCUS_LOST);
  Mouse(SDL_MOUSEBUTTONUP, 10, 20);
  Touch(SDL_FINGERUP, 900, 0.5f, 0.25f);
  std::vector<InputEvent> events = InputDevice::Poll();
  ASSERT_EQ(events.size(), 5u);
  EXPECT_EQ(events[2].kind, InputEvent::PointerCancel);
  EXPECT_EQ(events[3].kind, InputEvent::PointerCancel);
  EXPECT_EQ(events[4].kind, InputEvent::FocusLost);
}

TEST_F(InputDeviceTest, HeldKeysRepeatWhileWritingButCloseOnce) {
  // Escape means Back, and its repeat is dropped, while a repeated Backspace counts. The v gives
  // Paste with Ctrl and no event without it.
  Press(SDLK_ESCAPE);
  Press(SDLK_ESCAPE, 0, true);
  Press(SDLK_BACKSPACE, 0, true);
  Press(SDLK_v, KMOD_LCTRL);
  Press(SDLK_v);
  std::vector<Key> keys;
  for (const InputEvent& event : InputDevice::Poll()) keys.push_back(event.key);
  EXPECT_EQ(keys, (std::vector{Key::Back, Key::Backspace, Key::Paste}));
}
