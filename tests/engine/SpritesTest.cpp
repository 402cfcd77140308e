/*
 * Draws sprites on a small headless screen and compares the pixels that come back with the
 * expected colours. The fixture opens the display before each test, and a drawing test puts its
 * calls between Begin and End before it captures the canvas. The other tests ask the shared
 * SpriteLibrary for names and atlases, or change a picture's colour and softness and read its
 * texture. What a test registers in the library outlasts it, so it has to be taken out again.
 */
#include "engine/theme/Sprites.h"
#include "engine/theme/ThemeIcons.h"

#include <gtest/gtest.h>

#include "engine/device/Display.h"
#include "engine/drawing/Blur.h"
#include "engine/theme/Theme.h"

namespace {

// Pixels are packed with red in the lowest byte and alpha in the highest, so 0xff0000ff is opaque
// red.
constexpr uint32_t kRed = 0xff0000ff, kGreen = 0xff00ff00, kBlue = 0xffff0000;

Sprite Plain(const std::string& name, uint32_t color) {
  Sprite sprite;
  sprite.name = name;
  sprite.texture = Texture::FromPixels(1, 1, &color);
  sprite.size = {1, 1};
  return sprite;
}

class SpritesTest : public testing::Test {
 protected:
  void SetUp() override { Display::Open({.width = 60, .height = 40, .title = "", .isHeadless = true}); }
  // Drawing counts y from the bottom, but the capture begins with the top row: on a canvas 40
  // high, y = 20 is row 19.
  uint32_t At(int x, int y) { return canvas.Capture()[(canvas.Height() - 1 - y) * canvas.Width() + x]; }
  // Bound while the fixture is constructed, before SetUp opens the display, so Main has to stay
  // the same object across Open.
  Canvas& canvas = Canvas::Main();
};

}  // namespace

TEST_F(SpritesTest, BordersKeepTheirSizeAndTheOverhangLiesOutside) {
  // A ring of red around green around blue, one pixel each; the red one hangs over.
  std::vector<uint32_t> pixels(25, kRed);
  // Row y starts at index y * 5 + 1, so y = 1 fills pixels 6 to 8 and leaves one red pixel on
  // either side.
  for (int y = 1; y < 4; ++y) std::fill_n(&pixels[y * 5 + 1], 3, kGreen);
  pixels[12] = kBlue;
  Sprite sprite;
  sprite.texture = Texture::FromPixels(5, 5, pixels.data());
  // The overhang doesn't count towards the size: 5 pixels less one on each side leave 3.
  sprite.size = {3, 3};
  sprite.border = sprite.overhang = Border::All(1);
  canvas.Begin(nullptr, {0, 0, 0});
  sprite.Draw(canvas, {{10, 10}, {10, 30}, {50, 30}, {50, 10}}, 40, 20);
  canvas.End();
  // The box starts at x = 10. The overhang is at 9, outside it, the border at 10, and the
  // stretched middle begins at 11.
  EXPECT_EQ(At(9, 20), kRed);
  EXPECT_EQ(At(10, 20), kGreen);
  EXPECT_EQ(At(11, 20), kBlue);
  EXPECT_EQ(At(48, 28), kBlue);
  EXPECT_EQ(At(49, 29), kGreen);
  // The box ends before x = 50 and y = 30, so this pixel is the overhang's upper right corner.
  EXPECT_EQ(At(50, 30), kRed);
}

TEST_F(SpritesTest, AnAmountFillsItsShareOfThePicture) {
  Sprite sprite = Plain("x", kRed);
  const Filling fillings[] = {Filling::Right, Filling::Up, Filling::Clockwise};
  for (Filling filling : fillings) {
    for (float amount : {-1.0f, 0.1f, 0.25f, 0.6f, 1.0f, 2.0f}) {
      canvas.Begin(nullptr, {0, 0, 0});
      sprite.DrawFilled(canvas, {{10, 0}, {10, 40}, {50, 40}, {50, 0}}, filling, amount);
      canvas.End();
      std::vector<uint32_t> pixels = canvas.Capture();
      // The box is 40 by 40, which makes 1600 pixels; an amount of 0.25 should leave 400 of them
      // red.
      float share = static_cast<float>(std::count(pixels.begin(), pixels.end(), kRed)) / 1600;
      // Amounts beyond the range count as 0 or 1. A clockwise filling is cut at a slant across
      // pixels, so it may be off by 80 of them, the straight ones by one.
      EXPECT_NEAR(share, Clamp01(amount), filling == Filling::Clockwise ? 0.05f : 0.001f) << amount;
    }
  }
}

TEST_F(SpritesTest, EveryNameHasAPictureAndAtlasesComeFirst) {
  EXPECT_EQ(SpriteLibrary::Find(""), nullptr);
  for (const char* name : {"panel", "icon_res_food", "qxz_7", "строй", "_"}) {
    auto sprite = SpriteLibrary::Find(name);
    ASSERT_TRUE(sprite && sprite->texture) << name;
    std::vector<uint32_t> pixels = sprite->texture->Pixels();
    // The shift binds before the comparison: one pixel with alpha above 200 is enough to show that
    // the picture isn't blank.
    EXPECT_TRUE(std::any_of(pixels.begin(), pixels.end(), [](uint32_t p) { return p >> 24 > 200; })) << name;
  }
  EXPECT_TRUE(SpriteLibrary::Has("panel"));
  // Find makes do with a picture of its own for such a name, while Has tells that none was
  // supplied.
  EXPECT_FALSE(SpriteLibrary::Has("qxz_7"));

  auto atlas = std::make_shared<Atlas>("test");
  int told = 0, edition = SpriteLibrary::Edition();
  int listener = atlas->OnChange([&] { ++told; });
  // Three sprites arrive in one Replace, and the listener is told once, not three times. The names
  // are out of alphabetical order to show that the given order is kept.
  atlas->Replace({Plain("b", kRed), Plain("qxz_7", kGreen), Plain("a", kBlue)});
  SpriteLibrary::Add(atlas);
  EXPECT_EQ(atlas->Names(), (std::vector<std::string>{"b", "qxz_7", "a"}));
  EXPECT_EQ(told, 1);
  EXPECT_NE(SpriteLibrary::Edition(), edition);
  EXPECT_EQ(SpriteLibrary::Find("qxz_7")->texture->Pixels()[0], kGreen);
  atlas->StopListening(listener);
  atlas->Add(Plain("c", kRed));
  // The listener was removed before "c" came, so the count stands still.
  EXPECT_EQ(told, 1);
  SpriteLibrary::Remove("test");
  EXPECT_FALSE(SpriteLibrary::Has("qxz_7"));
}

// Words are weighed from the end: in equip_black_hat_2 the number says nothing, so hat decides. A
// word like up gives way to food in buff_food_up, and becomes an arrow where no better word stands
// beside it.
TEST_F(SpritesTest, TheLastWordThatSaysSomethingPicksTheSign) {
  constexpr std::string_view kCases[][2] = {{"equip_black_hat_2", "hat"}, {"icon_res_food", "food"},
                                            {"BtnAllianceShop", "sack"},  {"food_qxz", "food"},
                                            {"buff_food_up", "food"},     {"icon_up", "arrow_up"},
                                            {"item_rename", "pen"},       {"qxz_7", ""}};
  for (auto& [sprite, sign] : kCases) EXPECT_EQ(ThemeIcons::NameFor(sprite), sign) << sprite;

  // Pictures that differ in a number, a colour or a mark alone are told apart.
  for (auto& [one, other] : std::initializer_list<std::pair<const char*, const char*>>{
           {"hero_1", "hero_2"}, {"red_hat", "blue_hat"}, {"buff_food_up", "buff_food_less"}}) {
    EXPECT_NE(SpriteLibrary::Find(one)->texture->Pixels(), SpriteLibrary::Find(other)->texture->Pixels())
        << one;
  }
}

TEST_F(SpritesTest, AMissingAtlasIsAskedForOnce) {
  std::vector<std::string> asked;
  SpriteLibrary::SetAtlasHandler([&](const std::string& name) {
    // The handler writes to a local vector, so it must be unset before the test returns.
    asked.push_back(name);
    return name == "known" ? std::make_shared<Atlas>(name) : nullptr;
  });
  EXPECT_NE(SpriteLibrary::FindAtlas("known"), nullptr);
  EXPECT_NE(SpriteLibrary::FindAtlas("known"), nullptr);
  EXPECT_EQ(SpriteLibrary::FindAtlas("unknown"), nullptr);
  // Three lookups led to two questions: the second one for "known" was answered without the
  // handler.
  EXPECT_EQ(asked, (std::vector<std::string>{"known", "unknown"}));
  SpriteLibrary::SetAtlasHandler(nullptr);
}

TEST_F(SpritesTest, LosesItsColourAndKeepsItsLight) {
  Sprite sprite = Plain("x", 0x80ff0000);
  uint32_t grey = sprite.WithSaturation(0)->texture->Pixels()[0];
  EXPECT_EQ(grey >> 24, 0x80u);
  EXPECT_NEAR(grey & 255, grey >> 16 & 255, 5);  // but for a little warmth
  // Pointers are compared here, so an amount below 0 has to give the very sprite that 0 gave.
  EXPECT_EQ(sprite.WithSaturation(0), sprite.WithSaturation(-1));
  EXPECT_EQ(sprite.WithSaturation(1)->texture->Pixels()[0], 0x80ff0000u);
}

TEST_F(SpritesTest, BlurSpreadsLightAndKeepsItsAmount) {
  canvas.Begin(nullptr, {0, 0, 0});
  // White covers x from 0 to 30, the left half of the screen.
  canvas.Quad(nullptr, {{0, 0}, {0, 40}, {30, 40}, {30, 0}}, {0, 0, 1, 1}, {}, {});
  canvas.End();
  std::shared_ptr<Texture> soft = Blur(canvas.CaptureTexture());
  std::vector<uint32_t> pixels = soft->Pixels();
  // The blurred picture has a quarter of the width: 60 / 4 = 15.
  ASSERT_EQ(soft->Width(), 15);
  const uint32_t* row = &pixels[5 * 15];
  EXPECT_GT(row[0] & 255, 220u);
  EXPECT_LT(row[14] & 255, 35u);
  // Column 7 stands for screen pixels 28 to 31, which the edge at 30 divides evenly, hence about
  // half of 255.
  EXPECT_NEAR(row[7] & 255, 128, 40);
  // Brightness must fall from left to right; the 2 allows for rounding.
  for (int x = 1; x < 15; ++x) EXPECT_LE(row[x] & 255, (row[x - 1] & 255) + 2) << x;
}
