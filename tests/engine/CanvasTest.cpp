/*
 * Draws simple figures on a headless screen of 40 by 30 pixels and compares single pixels or whole
 * counts of them. A test draws between Begin and End and then reads the result through Capture,
 * Pixels or DrawCalls. The canvas is the shared main one, so each picture starts with a Begin that
 * clears it. Coordinates count from the lower left corner, while pixel arrays start with the top
 * row.
 */
#include "engine/drawing/Canvas.h"

#include <gtest/gtest.h>

#include "engine/device/Display.h"
#include "engine/values/Log.h"

namespace {

// The lowest byte is red and the highest alpha, which is why "& 255" reads the red part in the
// tests below.
constexpr uint32_t kRed = 0xff0000ff, kGreen = 0xff00ff00, kBlue = 0xffff0000, kBlack = 0xff000000;
const Color kRedColor{1, 0, 0}, kGreenColor{0, 1, 0}, kBlueColor{0, 0, 1};

class CanvasTest : public testing::Test {
 protected:
  void SetUp() override { Display::Open({.width = 40, .height = 30, .title = "", .isHeadless = true}); }

  void Fill(Rect area, const Color& color, const std::shared_ptr<Texture>& texture = Texture::White(),
            Rect uv = {0, 0, 1, 1}) {
    canvas.Quad(texture,
                {{area.x, area.y}, {area.x, area.Top()}, {area.Right(), area.Top()}, {area.Right(), area.y}},
                uv, color, color);
  }
  // From the lower left corner.
  uint32_t At(int x, int y) { return canvas.Capture()[(canvas.Height() - 1 - y) * canvas.Width() + x]; }

  Canvas& canvas = Canvas::Main();
};

}  // namespace

TEST_F(CanvasTest, DrawsFromTheLowerLeftCornerWithinNestedClips) {
  canvas.Begin(nullptr, {0, 0, 0});
  Fill({0, 0, 10, 10}, kRedColor);
  canvas.PushClip({10, 10, 20, 10});
  // Clips intersect: x 10 to 30 with 0 to 15 leaves 10 to 15, and y stays 10 to 20. After PopClip
  // the outer clip holds again, so blue reaches from 20 to 30. The right and top edges are
  // outside.
  canvas.PushClip({0, 0, 15, 30});
  Fill({0, 0, 40, 30}, kGreenColor);
  canvas.PopClip();
  Fill({20, 0, 40, 30}, kBlueColor);
  canvas.PopClip();
  canvas.End();
  // At turns the rows round: y = 9 is row 30 - 1 - 9 = 20 of the capture.
  EXPECT_EQ(At(9, 9), kRed);
  EXPECT_EQ(At(10, 9), kBlack);
  EXPECT_EQ(At(14, 10), kGreen);
  EXPECT_EQ(At(15, 10), kBlack);
  EXPECT_EQ(At(29, 19), kBlue);
  EXPECT_EQ(At(29, 20), kBlack);
}

TEST_F(CanvasTest, PicturesShowTheirOwnPixelsAndAreUpdated) {
  const uint32_t pixels[4] = {kRed, kGreen, kBlue, 0x80ffffff};
  std::shared_ptr<Texture> texture = Texture::FromPixels(2, 2, pixels);
  // Replaces the first pixel, the upper left one, so red appears nowhere.
  texture->Update(0, 0, 1, 1, &kBlue);
  canvas.Begin(nullptr, {0, 0, 0});
  Fill({4, 4, 2, 2}, {}, texture);
  Fill({10, 4, 8, 8}, {}, texture);
  canvas.End();
  EXPECT_EQ(At(4, 5), kBlue);
  EXPECT_EQ(At(5, 5), kGreen);
  EXPECT_EQ(At(4, 4), kBlue);
  // White with half alpha over black gives about 128.
  EXPECT_NEAR(At(5, 4) & 255, 128, 1);
  EXPECT_EQ(At(10, 11), kBlue) << "no neighbour on the page shines in";
  EXPECT_EQ(texture->Pixels()[0], kBlue);
  EXPECT_EQ(texture->Pixels()[3], 0x80ffffff);
}

TEST_F(CanvasTest, PicturesRepeatBeyondTheirEdges) {
  const uint32_t pixels[2] = {kRed, kGreen};
  std::shared_ptr<Texture> texture = Texture::FromPixels(2, 1, pixels);
  canvas.Begin(nullptr, {0, 0, 0});
  // The uv range from -1 to 3 shows the two pixels four times over 8 screen pixels, so even places
  // are red and odd ones green.
  Fill({0, 0, 8, 1}, {}, texture, {-1, 0, 4, 1});
  Fill({0, 1, 8, 1}, {}, texture, {1e8f, 0, 16, 1});  // too far to be exact, but it ends
  canvas.End();
  for (int x = 0; x < 8; ++x) EXPECT_EQ(At(x, 0), x % 2 ? kGreen : kRed) << x;
}

TEST_F(CanvasTest, NearerSolidsHideFartherOnesInAnyOrder) {
  auto solid = [&](float depth, const Color& color, Depth mode = Depth::Write) {
    const Vertex corners[3] = {
        {{0, 0}, {}, color, depth}, {{0, 30}, {}, color, depth}, {{40, 0}, {}, color, depth}};
    constexpr int kIndices[3] = {0, 1, 2};
    canvas.Solids(nullptr, corners, kIndices, mode);
  };
  canvas.Begin(nullptr, {0, 0, 0});
  solid(1, kRedColor);
  solid(2, kGreenColor);
  canvas.End();
  // The smaller depth is nearer, so red hides the green that is drawn after it.
  EXPECT_EQ(At(5, 5), kRed);
  canvas.Begin(nullptr, {0, 0, 0});
  // Depth::Test leaves no depth behind, so green covers red although it is farther. Begin must
  // also have forgotten the last picture: with its depth of 1 still there, green at 2 would stay
  // hidden.
  solid(1, kRedColor, Depth::Test);
  solid(2, kGreenColor);
  canvas.End();
  EXPECT_EQ(At(5, 5), kGreen);
  canvas.Begin(nullptr, {0, 0, 0});
  solid(1, kRedColor);
  canvas.ClearDepth();
  solid(2, kGreenColor);
  canvas.End();
  EXPECT_EQ(At(5, 5), kGreen);
}

TEST_F(CanvasTest, TheOutlineOfAFigureIsSmooth) {
  const Vertex corners[3] = {
      {{6, 5}, {}, kRedColor, 1}, {{10, 25}, {}, kRedColor, 1}, {{14, 5}, {}, kRedColor, 1}};
  constexpr int kIndices[3] = {0, 1, 2};
  canvas.Begin(nullptr, {0, 0, 0});
  canvas.Solids(nullptr, corners, kIndices);
  Fill({30, 0, 10, 30}, kGreenColor);
  canvas.End();
  int mixed = 0;
  for (int y = 0; y < 30; ++y) {
    // Stops at x = 30, since the green area beyond would count as mixed.
    for (int x = 0; x < 30; ++x) mixed += At(x, y) != kRed && At(x, y) != kBlack;
  }
  EXPECT_GT(mixed, 16) << "about one in each line of either side";
  EXPECT_EQ(At(10, 8), kRed);
  EXPECT_EQ(At(30, 8), kGreen) << "what is drawn later isn't touched";
}

TEST_F(CanvasTest, APictureThatIsNearlyUprightStaysWithinItsCorners) {
  const std::vector<uint32_t> pixels(64, kRed);
  std::shared_ptr<Texture> texture = Texture::FromPixels(8, 8, pixels.data());
  constexpr Vector2 kPlaces[4] = {{20, 10}, {20, 20}, {30, 20}, {30, 10}},
                    kUvs[4] = {{0, 1}, {}, {1, 0}, {1, 1}};
  // The three-valued digits of bends, 3^4 = 81 cases, shift the four corners by -0.002, 0 or
  // 0.002: 5 has the digits 2, 1, 0, 0 and gives 0.002, 0, -0.002, -0.002.
  for (int bends = 0; bends < 81; ++bends) {
    for (int start = 0; start < 4; ++start) {
      Vertex corners[4];
      int rest = bends;
      for (int i = 0; i < 4; ++i, rest /= 3) {
        // Beginning at another corner changes the diagonal along which the two triangles meet.
        const int corner = (start + i) % 4;
        const float bend = 0.002f * static_cast<float>(rest % 3 - 1);  // what a turned camera leaves
        corners[i] = {kPlaces[corner] + Vector2(0, bend), kUvs[corner], {}};
      }
      constexpr int kIndices[6] = {0, 1, 2, 0, 2, 3};
      canvas.Begin(nullptr, {0, 0, 0});
      canvas.Triangles(texture, corners, kIndices);
      canvas.End();
      const std::vector<uint32_t> screen = canvas.Capture();
      // Exactly 10 by 10 red pixels, and the rest black: neither a lost or extra line nor a mixed
      // colour at the edge would pass.
      ASSERT_EQ(std::count(screen.begin(), screen.end(), kRed), 100) << bends << " from corner " << start;
      ASSERT_EQ(std::count(screen.begin(), screen.end(), kBlack), 40 * 30 - 100);
    }
  }
}

TEST_F(CanvasTest, NeighbouringTrianglesShareNoPixelAndLeaveNone) {
  Color half{1, 1, 1, 0.5f};
  Vector2 middle{17.3f, 12.9f};
  const Vertex corners[5] = {
      {middle, {}, half}, {{0, 0}, {}, half}, {{0, 30}, {}, half}, {{40, 30}, {}, half}, {{40, 0}, {}, half}};
  constexpr int kIndices[12] = {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 1};
  canvas.Begin(nullptr, {0, 0, 0});
  canvas.Triangles(nullptr, corners, kIndices);
  canvas.End();
  std::vector<uint32_t> pixels = canvas.Capture();
  // With half alpha, a pixel drawn twice would be brighter and one left out would be black, so
  // equal pixels show that the four triangles cover the screen exactly once.
  EXPECT_EQ(std::count(pixels.begin(), pixels.end(), pixels[0]), 40 * 30);
}

TEST_F(CanvasTest, DrawsIntoTexturesAndNotIntoItself) {
  std::shared_ptr<Texture> target = Texture::Target(4, 4);
  canvas.Begin(nullptr, {0, 0, 0});
  canvas.Begin(target, {0, 0, 0, 0});
  Fill({0, 0, 4, 2}, kRedColor.WithAlpha(0.5f));
  // A texture can't be drawn into itself, so this leaves no trace: the upper rows stay empty.
  Fill({0, 0, 4, 4}, kGreenColor, target);
  canvas.End();
  Fill({0, 0, 4, 4}, {}, target);
  canvas.End();
  EXPECT_EQ(target->Pixels()[0], 0u);
  // The last pixel lies in the lower half. The target keeps full red beside its alpha of one half;
  // the halving to 128 happens when it is drawn on the screen.
  EXPECT_EQ(target->Pixels()[15], 0x800000ff);
  EXPECT_NEAR(At(0, 0) & 255, 128, 1);
  EXPECT_EQ(At(0, 3), kBlack);
}

TEST_F(CanvasTest, JoinsCallsAcrossOthersThatLieElsewhere) {
  uint32_t pixels[1] = {kRed};
  std::shared_ptr<Texture> small = Texture::FromPixels(1, 1, pixels), large = Texture::Target(3, 3);
  auto draw = [&](float step) {
    canvas.Begin(nullptr, {0, 0, 0});
    for (int i = 0; i < 5; ++i) {
      Fill({i * step, 0, 4, 4}, {}, small);
      Fill({i * step, 0, 4, 4}, {}, large);
    }
    canvas.End();
    return canvas.DrawCalls();
  };
  // With a step of 5, each small picture lies clear of the large ones before it and can join the
  // first call, which leaves 2. With a step of 1 it overlaps them, so the order must stay and each
  // of the 10 needs its own call.
  EXPECT_EQ(draw(5), 2);
  EXPECT_EQ(draw(1), 10);
}

TEST_F(CanvasTest, ABrokenPictureGivesOneLineWithItsName) {
  std::vector<std::string> lines;
  int subscription =
      Log::Subscribe([&](const std::string& text, const std::string&, Log::Level) { lines.push_back(text); });
  EXPECT_EQ(Texture::FromFileBytes("\x89PNG\r\n no picture", "hero.png"), nullptr);
  EXPECT_EQ(Texture::FromFileBytes("", "empty.png"), nullptr);
  // The handler refers to the local lines, so it has to go before they do. It also keeps what
  // SavePicture may log out of the count.
  Log::Unsubscribe(subscription);
  ASSERT_EQ(lines.size(), 2u);
  EXPECT_NE(lines[0].find("hero.png"), std::string::npos);
  EXPECT_FALSE(canvas.SavePicture("/no/such/folder/screen.png"));
}

TEST(TexturePages, ReuseTheRoomOfPicturesThatAreGone) {
  std::vector<uint32_t> pixels(500 * 500, kRed);
  auto drawCalls = [&] {
    std::vector<std::shared_ptr<Texture>> textures;
    for (int i = 0; i < 16; ++i) textures.push_back(Texture::FromPixels(500, 500, pixels.data()));
    Canvas& canvas = Canvas::Main();
    canvas.Begin(nullptr, {});
    for (auto& texture : textures)
      canvas.Quad(texture, {{0, 0}, {0, 9}, {9, 9}, {9, 0}}, {0, 0, 1, 1}, {}, {});
    canvas.End();
    return canvas.DrawCalls();
  };
  // The 16 pictures go with the vector when the lambda returns, so later rounds can use their room
  // again. At most 2 calls in each round means that the pictures still lie close together.
  for (int i = 0; i < 5; ++i) EXPECT_LE(drawCalls(), 2);
}
