// Texts of the shared widgets against what lies behind them, measured on the painted screen.
#include <cmath>

#include "engine/drawing/Canvas.h"
#include "engine/text/Text.h"
#include "tests/ui/UiFixture.h"

namespace {

// Measures how well light letters stand out by painting each widget twice, without and with a
// text, and comparing the two pictures pixel by pixel. Painted() shows, captures and removes the
// widget; Contrast() finds the letters among the changed pixels and the ground at the same places
// in the empty picture. The ratio must reach 4.5.
class ContrastTest : public UiFixture {
 protected:
  static float Luminance(uint32_t pixel) {
    // Undoes the sRGB curve, since brightness adds up only in linear light. Red is in the lowest
    // byte.
    auto light = [pixel](int shift) {
      const float value = static_cast<float>((pixel >> shift) & 255) / 255;
      return value <= 0.04045f ? value / 12.92f : std::pow((value + 0.055f) / 1.055f, 2.4f);
    };
    return 0.2126f * light(0) + 0.7152f * light(8) + 0.0722f * light(16);
  }
  std::vector<uint32_t> Painted(std::string xml, std::string_view text) {
    // The xml must contain an '@', otherwise replace() throws; only the first is filled in.
    xml.replace(xml.find('@'), 1, text);
    Component* panel = Show<Widget>(Concat("<Widget dock='fill'>", xml, "</Widget>"));
    Steps(2);
    std::vector<uint32_t> pixels = Canvas::Main().Capture();
    panel->object->DestroyNow();
    return pixels;
  }
  // Of light letters to the lightest ground behind them; their outline doesn't count.
  float Contrast(const std::string& xml) {
    const std::vector<uint32_t> ground = Painted(xml, ""), written = Painted(xml, "HEMI 1,480 国家");
    float letters = 0, behind = 0;
    for (uint32_t pixel : written) letters = std::max(letters, Luminance(pixel));
    for (size_t i = 0; i < ground.size(); ++i) {
      // Pixels below nine tenths of the brightest one are outline or soft edges. Unchanged pixels
      // are ground.
      if (ground[i] == written[i] || Luminance(written[i]) < 0.9f * letters) continue;
      behind = std::max(behind, Luminance(ground[i]));
    }
    // White letters on a ground of 0.18 give 1.05 / 0.23 = 4.57 and pass; at 0.2 they give 4.2 and
    // fail.
    return (letters + 0.05f) / (behind + 0.05f);
  }
};

TEST_F(ContrastTest, TextsStandOutFromTheirButtonsBarsAndFields) {
  for (const char* xml :
       {"<ConfirmButton text='@' anchor='center'/>", "<GoldButton text='@' anchor='center'/>",
        "<NeutralButton text='@' anchor='center'/>", "<DangerButton text='@' anchor='center'/>",
        "<CostButton text='@' anchor='center'><Cost icon='clock' text='1'/></CostButton>",
        "<CostButton text='@' anchor='center'><Cost text='1'/></CostButton>",
        "<ProgressLine value='1' text='@' anchor='center'/>",
        "<ProgressLine value='0' text='@' anchor='center'/>", "<TextField placeholder='@' anchor='center'/>",
        "<Image sprite='tab_on' height='56' width='200' anchor='center'><Label text='@' "
        "anchor='center'/></Image>",
        "<Image sprite='tab_off' height='56' width='200' anchor='center'><Label text='@' "
        "anchor='center'/></Image>"}) {
    EXPECT_GE(Contrast(xml), 4.5f) << xml;
  }
}

}  // namespace
