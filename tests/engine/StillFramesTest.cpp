/*
 * Puts a StillFrames renderer in front of one that counts, and checks which frames get through to
 * it. A frame is drawn on the main canvas and then presented; it should pass on if its geometry,
 * its texture's pixels or a target it shows has changed since the last one, or after Forget.
 */
#include "engine/drawing/StillFrames.h"

#include <gtest/gtest.h>

#include "engine/device/Display.h"
#include "tests/engine/BlankRenderer.h"

namespace {

// Counts what reaches it.
struct CountingRenderer : BlankRenderer {
  explicit CountingRenderer(int& shown, int& sent) : shown(shown), sent(sent) {}
  void Draw(TexturePage&, std::span<const DeviceVertex>, std::span<const Batch>) override { ++sent; }
  void Present(TexturePage&) override { ++shown; }
  // References, because the renderer is handed over to StillFrames and the test reads the counts
  // from its own variables.
  int &shown, &sent;
};

}  // namespace

TEST(StillFrames, OnlyAFrameThatDiffersIsSent) {
  int shown = 0, sent = 0;
  Renderer::Use(std::make_unique<StillFrames>(std::make_unique<CountingRenderer>(shown, sent)));
  Canvas& canvas = Canvas::Main();
  const uint32_t pixels[4] = {~0u, ~0u, ~0u, ~0u};
  std::shared_ptr<Texture> picture = Texture::FromPixels(2, 2, pixels), target = Texture::Target(8, 8);
  auto draw = [&](const std::shared_ptr<Texture>& texture, float x) {
    canvas.Begin(nullptr, {0, 0, 0});
    canvas.Quad(texture, {{x, 0}, {x, 9}, {x + 9, 9}, {x + 9, 0}}, {0, 0, 1, 1}, {}, {});
    canvas.End();
  };
  auto shows = [&](const std::shared_ptr<Texture>& texture, float x) {
    const int before = shown;
    draw(texture, x);
    Renderer::Current().Present(*Display::Screen());
    return shown > before;
  };
  EXPECT_TRUE(shows(picture, 0));
  EXPECT_FALSE(shows(picture, 0));
  EXPECT_TRUE(shows(picture, 1)) << "it has moved";
  picture->Update(0, 0, 1, 1, pixels);
  EXPECT_TRUE(shows(picture, 1)) << "its pixels have changed";
  EXPECT_TRUE(shows(target, 1));
  EXPECT_FALSE(shows(target, 1));
  // Clearing the target counts as drawing into it, though the quad that shows it stays the same.
  canvas.Begin(target, {1, 0, 0});
  canvas.End();
  EXPECT_TRUE(shows(target, 1)) << "it was drawn into";
  Renderer::Current().Forget();
  EXPECT_TRUE(shows(target, 1)) << "the window has lost it";

  sent = 0;
  // Without Present the frame is held back, until Capture needs its pixels.
  draw(target, 1);
  EXPECT_EQ(sent, 0);
  canvas.Capture();
  EXPECT_EQ(sent, 1) << "its pixels were asked for";

  for (int i = 0; i < 100; ++i) EXPECT_TRUE(shows(picture, static_cast<float>(i % 7)));
  // The loop above stopped at 99 % 7 = 1, so the first of these moves to 3 and the others repeat
  // it.
  for (int i = 0; i < 8; ++i) shows(picture, 3);
  EXPECT_FALSE(shows(picture, 3)) << "it has come to rest after a long way";
  EXPECT_TRUE(shows(picture, 4));
  // The counters are locals of this test, so the renderer that refers to them must go first.
  Renderer::Use(std::make_unique<BlankRenderer>());
}
