/*
 * Draws the same scene twice through the shared main canvas, first headless in memory and then
 * with OpenGL on SDL's offscreen driver, and compares the two captures pixel by pixel. The
 * headless result is the measure for the other. Display has to be opened before each drawing, and
 * without an OpenGL context the test is skipped.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/device/Display.h"
#include "engine/drawing/Canvas.h"
#include "engine/values/Concat.h"

namespace {

constexpr int kWidth = 240, kHeight = 160;

// The corners run from the lower left over the upper left to the lower right, and the picture is
// used whole. A null texture leaves just the colours.
void Fill(const Rect& area, const std::shared_ptr<Texture>& texture, const Color& top, const Color& bottom) {
  Canvas::Main().Quad(
      texture, {{area.x, area.y}, {area.x, area.Top()}, {area.Right(), area.Top()}, {area.Right(), area.y}},
      {0, 0, 1, 1}, top, bottom);
}

// Something of everything, nowhere alike above and below: pictures, clips, solids, a texture drawn into, and
// the screen as a picture.
std::vector<uint32_t> DrawAll() {
  Canvas& canvas = Canvas::Main();
  // Four different texels show a picture that is turned or mirrored, and the last, half
  // transparent, shows the blending.
  const uint32_t pixels[4] = {0xff0000ff, 0xff00ff00, 0xffff0000, 0x80ffffff};
  std::shared_ptr<Texture> picture = Texture::FromPixels(2, 2, pixels), target = Texture::Target(40, 30);
  std::shared_ptr<Texture> screen;
  // The screen can serve as a picture only once a frame is finished, so the first frame captures
  // it and the second draws it.
  for (int frame = 0; frame < 2; ++frame) {
    canvas.Begin(target, {0, 0, 0, 0});
    // Fills only the lower left of the 40 by 30 target, so a target used upside down would be
    // noticed.
    Fill({0, 0, 20, 10}, nullptr, {1, 1, 0}, {1, 0, 1});
    canvas.End();
    canvas.Begin(nullptr, {0.1f, 0.2f, 0.3f});
    canvas.PushClip({20, 10, 100, 30});
    // Larger than the clip, so the clip must cut the area while the colours still run over the
    // whole quad.
    Fill({0, 0, 200, 100}, nullptr, {1, 0, 0}, {0, 0, 1});
    canvas.PopClip();
    Fill({130, 20, 60, 40}, picture, {}, {1, 1, 1, 0.5f});
    Fill({20, 100, 40, 30}, target, {}, {});
    // The two triangles overlap at depths 5 and 9, and the nearer is drawn first: drawing by order
    // instead of depth gives another picture.
    const Vertex near[] = {
        {{100, 80}, {}, {0, 1, 0}, 5}, {{160, 80}, {}, {0, 1, 0}, 5}, {{130, 140}, {}, {0, 1, 0}, 5}};
    const Vertex far[] = {
        {{110, 70}, {}, {1, 1, 1}, 9}, {{200, 120}, {}, {1, 1, 1}, 9}, {{90, 120}, {}, {1, 1, 1}, 9}};
    constexpr int kTriangle[] = {0, 1, 2};
    canvas.Solids(nullptr, near, kTriangle);
    canvas.Solids(nullptr, far, kTriangle);
    if (screen) Fill({190, 110, 48, 32}, screen, {}, {});
    canvas.End();
    screen = canvas.CaptureTexture();
  }
  return canvas.Capture();
}

}  // namespace

TEST(GlRenderer, DrawsWhatTheProcessorDraws) {
  DisplayOptions options{.width = kWidth, .height = kHeight, .title = "", .isHeadless = true};
  Display::Open(options);
  const std::vector<uint32_t> expected = DrawAll();

  // The override priority makes the hint win over a driver named in the environment.
  SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
  options.isHeadless = false;
  Display::Open(options);
  if (Display::IsHeadless() || !SDL_GL_GetCurrentContext()) {
    Display::Close();
    GTEST_SKIP() << "OpenGL isn't tested: this machine has no driver for it (libgl1-mesa-dri brings one)";
  }
  const std::vector<uint32_t> drawn = DrawAll();
  Display::Close();

  ASSERT_EQ(drawn.size(), expected.size());
  // Out of 38400 pixels, 383 may differ before the test fails.
  int differing = 0;
  std::string first;
  for (size_t i = 0; i < drawn.size(); ++i) {
    bool isLike = true;
    for (int shift : {0, 8, 16}) {
      // A channel may be off by up to 15. The shifts leave out alpha, in the top byte.
      isLike &= std::abs(static_cast<int>(drawn[i] >> shift & 255) -
                         static_cast<int>(expected[i] >> shift & 255)) < 16;
    }
    if (isLike) continue;
    // Only the first difference is described: index 500 in rows of 240 is column 20, row 2.
    if (++differing == 1) first = Concat("at ", i % kWidth, ", ", i / kWidth, " from the top");
  }
  // The outlines of triangles and of magnified texels may fall a pixel apart.
  EXPECT_LT(differing, kWidth * kHeight / 100) << first;
}
