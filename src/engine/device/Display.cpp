/*
 * Keeps at most one window, the page in memory that the canvas draws on, and the pace of the
 * frames. Open tries OpenGL with smooth edges, then without, then the software renderer, and ends
 * headless if no window comes up. Afterwards WaitForFrame and Present take turns: Present notes
 * whether the frame was really shown, and the next wait depends on it. A new size brings a new
 * page instead of changing the old one, so Screen has to be asked again.
 */
#include "engine/device/Display.h"

#include <SDL.h>

#include "engine/drawing/GlRenderer.h"
#include "engine/drawing/SoftwareRenderer.h"
#include "engine/drawing/StillFrames.h"
#include "engine/values/Log.h"

namespace {

constexpr float kLongestFrame = 0.25f;  // after a pause, the game goes on instead of leaping ahead

struct State {
  SDL_Window* window = nullptr;
  std::shared_ptr<TexturePage> screen = std::make_shared<TexturePage>(1334, 750, true);
  int frameRate = 60;
  bool waitsForScreen = false;  // showing a frame waits until the screen takes it
  bool hasShown = false;        // the last frame
  // In ticks of the performance counter; 0 until the first wait.
  uint64_t lastFrame = 0;
};
State& The() {
  static auto* state = new State;
  return *state;
}

SDL_Window* OpenWindow(const DisplayOptions& options, uint32_t flags) {
  flags |= SDL_WINDOW_ALLOW_HIGHDPI;
  if (options.isHidden) flags |= SDL_WINDOW_HIDDEN;
  if (options.isResizable) flags |= SDL_WINDOW_RESIZABLE;
#if defined(__ANDROID__) || defined(__IPHONEOS__)
  flags |= SDL_WINDOW_FULLSCREEN;
#endif
  return SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                          options.width, options.height, flags);
}

// SDL's last resort where there is no display. Who asks for "offscreen" by name gets it: it draws with
// OpenGL.
bool ShowsNothing(std::string_view driver) {
  // Null when nobody set the hint, and then "offscreen" counts as no display.
  const char* asked = SDL_GetHint(SDL_HINT_VIDEODRIVER);
  return driver == "dummy" || (driver == "offscreen" && !(asked && driver == asked));
}

}  // namespace

void Display::Open(const DisplayOptions& options) {
  Close();
  State& state = The();
  // Made before any of the returns below, so that a headless run has a screen too. Sizes under 1
  // are raised to 1.
  state.screen = std::make_shared<TexturePage>(std::max(options.width, 1), std::max(options.height, 1), true);
  if (options.isHeadless) return;
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
    Log::Warning("no display, so the client runs headless: ", SDL_GetError());
    return;
  }
  if (ShowsNothing(SDL_GetCurrentVideoDriver())) {
    Log::Info("there is no display, so the client runs headless");
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return;
  }
  std::unique_ptr<Renderer> renderer;
  // Not every device has smooth edges to offer, and where the driver lets the processor draw they double its
  // work.
  for (int samples : {4, 0}) {
    // In the second round a renderer that runs on the processor is dropped and made again without
    // smooth edges, and one on real graphics hardware is kept. What the second round makes stays,
    // even if the processor draws.
    if (renderer && GlRenderer::IsProcessor()) renderer.reset();
    if (!options.isAccelerated || renderer) break;
    // The attributes only count when a window is created, so each try needs a new one.
    if (state.window) SDL_DestroyWindow(state.window);
    GlRenderer::SetWindowAttributes(samples);
    state.window = OpenWindow(options, SDL_WINDOW_OPENGL);
    if (state.window) renderer = GlRenderer::Create(state.window);
  }
  if (!renderer) {
    if (state.window) SDL_DestroyWindow(state.window);
    state.window = OpenWindow(options, 0);
    renderer = std::make_unique<SoftwareRenderer>(state.window);
  }
  if (!state.window) {
    Log::Warning("no window, so the client runs headless: ", SDL_GetError());
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return;
  }
  Renderer::Use(std::make_unique<StillFrames>(std::move(renderer)));
  state.waitsForScreen = SDL_GL_GetCurrentContext() && SDL_GL_GetSwapInterval() != 0;
  // The options count points, the page pixels: at a scale of 2, a window 1334 points wide needs
  // 2668 pixels.
  FitWindow();
}

void Display::Close() {
  State& state = The();
  if (!state.window) return;
  // The old renderer draws into the window, so it is replaced before the window goes.
  Renderer::Use(std::make_unique<SoftwareRenderer>(nullptr));
  SDL_DestroyWindow(state.window);
  state.window = nullptr;
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Display::IsHeadless() {
  return !The().window;
}
int Display::Width() {
  return The().screen->width;
}
int Display::Height() {
  return The().screen->height;
}

float Display::Density() {
  float density = 0;
  SDL_Window* window = The().window;
  if (window && SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window), &density, nullptr, nullptr) == 0 &&
      density > 0) {
    return density;
  }
  // Assumes 96 pixels an inch at scale 1, so a scale of 2 gives 192.
  return 96 * Scale();
}

float Display::Scale() {
  SDL_Window* window = The().window;
  if (!window) return 1;
  int width = 0;
  SDL_GetWindowSize(window, &width, nullptr);
  return width > 0 ? static_cast<float>(Width()) / static_cast<float>(width) : 1;
}

void Display::Resize(int width, int height) {
  State& state = The();
  if (state.window) {
    SDL_SetWindowSize(state.window, width, height);
    FitWindow();
  } else if (width != Width() || height != Height()) {
    state.screen = std::make_shared<TexturePage>(std::max(width, 1), std::max(height, 1), true);
  }
}

void Display::FitWindow() {
  State& state = The();
  if (!state.window) return;
  int width = 0, height = 0;
  SDL_GetWindowSizeInPixels(state.window, &width, &height);
  // A window without an area keeps the last page, and an unchanged size keeps the page with its
  // picture.
  if (width <= 0 || height <= 0 || (width == Width() && height == Height())) return;
  state.screen = std::make_shared<TexturePage>(width, height, true);
}

void Display::SetFrameRate(int framesPerSecond) {
  // Up to 30 becomes 30, anything above becomes 60, also 45.
  The().frameRate = framesPerSecond <= 30 ? 30 : 60;
}
int Display::FrameRate() {
  return The().frameRate;
}

float Display::WaitForFrame() {
  State& state = The();
  float length = 1.0f / static_cast<float>(state.frameRate);
  if (!state.window) return length;
  auto ticksPerSecond = static_cast<double>(SDL_GetPerformanceFrequency());
  auto elapsed = [&] {
    return static_cast<float>(static_cast<double>(SDL_GetPerformanceCounter() - state.lastFrame) /
                              ticksPerSecond);
  };
  if (state.lastFrame == 0) state.lastFrame = SDL_GetPerformanceCounter();
  // At 60 frames a second the sleep ends after about 12.5 of 16.7 milliseconds, and showing the
  // frame waits out the rest. If the last frame wasn't shown, nothing else holds the loop back, so
  // the whole length is slept.
  float slack = state.waitsForScreen && state.hasShown ? length / 4 : 0;  // or the two clocks would fight
  if (float left = length - slack - elapsed(); left > 0) SDL_Delay(static_cast<uint32_t>(left * 1000));
  // Measured again after the sleep, which may last longer than asked.
  float seconds = std::min(elapsed(), kLongestFrame);
  state.lastFrame = SDL_GetPerformanceCounter();
  return seconds;
}

void Display::SetNeverSleep(bool staysAwake) {
  if (staysAwake) {
    SDL_DisableScreenSaver();
  } else {
    SDL_EnableScreenSaver();
  }
}

void Display::Present() {
  State& state = The();
  // Nobody sees it while another app is in front of a phone's screen.
  state.hasShown = state.window && !(SDL_GetWindowFlags(state.window) & SDL_WINDOW_MINIMIZED);
  if (!state.hasShown) return;
  Renderer::Current().Present(*state.screen);
  // A still picture counts as not shown, so the next WaitForFrame sleeps the full length.
  state.hasShown = !Renderer::Current().IsStill();
}

const std::shared_ptr<TexturePage>& Display::Screen() {
  return The().screen;
}
