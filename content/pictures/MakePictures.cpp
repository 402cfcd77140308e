// Draws what lies behind full-screen panels, and the armies' small figures: make_pictures FOLDER
#include <cstdio>
#include <filesystem>

#include "Landscape.h"
#include "Soldiers.h"

namespace {

constexpr int kWidth = 640, kHeight = 360;

constexpr Color Rgb(uint32_t rgb) {
  return Color::Rgb(rgb);
}

// The frontier at an hour of the day.
struct Hour {
  uint32_t skyTop, skyBottom, sun, far, near;
  // From 0 at the foot of the picture to 1 at its top; beyond that the sun is out of sight.
  float sunHeight;
};
constexpr Hour kDusk{0x2a2438, 0xc8743c, 0xffd08a, 0x7a4a3a, 0x2c1a16, 0.44f};
constexpr Hour kDay{0x4f7f9c, 0xe6d6ae, 0xfff4d0, 0xb08358, 0x5c3c26, 0.72f};
constexpr Hour kNight{0x0d1424, 0x34465c, 0xdfe8f2, 0x26303e, 0x10141c, 0.76f};
// At 1.5 the disc is above the picture, and only the outermost light, which reaches down to 0.9,
// touches it.
constexpr Hour kMoonless{0x0d1424, 0x3a4a66, 0xa9bcd8, 0x26303e, 0x10141c, 1.5f};
constexpr Hour kMorning{0x6fb3dc, 0xf6e8cc, 0xfffae2, 0xa8b48c, 0x6f9a58, 0.80f};
constexpr Hour kDawn{0x46506e, 0xe8a878, 0xffe6b8, 0x8c6454, 0x3a2620, 0.40f};

void Outside(Landscape& scene, const Hour& hour, int seed) {
  // The seed also moves the sun, in five steps from 0.3 to 0.7: seed 8 puts it at 0.6.
  Vector2 sun{0.3f + static_cast<float>(seed % 5) * 0.1f, hour.sunHeight};
  // From back to front: the sky overwrites all, and the hills must come after the sun to hide what
  // is behind them.
  scene.Sky(Rgb(hour.skyTop), Rgb(hour.skyBottom));
  scene.Light(sun, 0.6f, Rgb(hour.sun).WithAlpha(0.75f));
  scene.Disc(sun, 0.055f, Rgb(hour.sun));
  // Mixes the sky into the foot of the farthest ridge, so that it seems to stand in haze.
  Color haze = Lerp(Rgb(hour.far), Rgb(hour.skyBottom), 0.45f);
  scene.Ridge(seed * 11 + 3, 0.42f, 0.34f, true, Rgb(hour.far), haze);
  // The levels sink from 0.42 over 0.28 to 0.13, so the farther ridges still show above the nearer
  // ones.
  scene.Ridge(seed * 7 + 5, 0.28f, 0.24f, false, Lerp(Rgb(hour.far), Rgb(hour.near), 0.5f), Rgb(hour.far));
  scene.Ridge(seed * 5 + 9, 0.13f, 0.16f, false, Rgb(hour.near), Lerp(Rgb(hour.near), Rgb(hour.far), 0.3f));
}

// A wall of planks in the light of lamps.
void Inside(Landscape& scene, uint32_t wood, int lamps) {
  // Comes before the lamps, since it overwrites the whole picture.
  scene.Planks(Rgb(wood), 9);
  for (int lamp = 0; lamp < lamps; ++lamp) {
    // Each lamp hangs in the middle of its equal share of the width: three are at 1/6, 1/2 and
    // 5/6.
    Vector2 at{(static_cast<float>(lamp) + 0.5f) / static_cast<float>(lamps), 0.86f};
    scene.Light(at, 0.75f, Color{1, 0.74f, 0.38f, 0.5f});
  }
}

struct Backdrop {
  // Also the name of the file, without its ending; events get a prefix before it.
  const char* name;
  const Hour* hour;  // none: inside
  // Read only when there is no hour.
  uint32_t wood;
  // Outside it is the seed of the hills and of the sun's place, inside the number of lamps.
  // Changing it therefore changes the scene in different ways.
  int variant;
  const char* sign;  // on a wall
};
constexpr Backdrop kBackdrops[] = {
    {"uibg_common", &kDusk, 0, 1, ""},
    {"uibg_alliance", &kDay, 0, 2, ""},
    {"uibg_pub", nullptr, 0x8a5a34, 3, "cup"},
    {"uibg_shop", nullptr, 0x9a6a3c, 2, "shop"},
    {"uibg_train", &kDawn, 0, 3, ""},
    {"uibg_science", nullptr, 0x5c5a50, 2, "book"},
    {"uibg_bag", nullptr, 0x7c5232, 1, "gift"},
    {"uibg_hero", &kDawn, 0, 4, ""},
    {"uibg_general", &kDusk, 0, 6, ""},
    {"uibg_equipment", nullptr, 0x64483a, 3, "hammer"},
    {"generalSkinBg", &kNight, 0, 3, ""},
    {"uibg_rank", &kDay, 0, 8, ""},
    {"uibg_setting", nullptr, 0x6a5038, 2, "gear"},
    {"uibg_recharge", nullptr, 0x8c5c30, 1, "coin"},
    {"uibg_wishing", &kNight, 0, 7, ""},
    {"NewWorldMapCampBg", &kDusk, 0, 9, ""},
    {"uibg_dailyltem", &kDawn, 0, 11, ""},
    {"uibg_uranai", &kMoonless, 0, 12, ""},
    {"activity_deco_bg_1", &kDusk, 0, 14, ""},
    {"uibg_consume", nullptr, 0x84552e, 3, "coin"},
    {"ranger_skill_bg", &kDawn, 0, 16, ""},
    {"uibg_game1", nullptr, 0x7a3e2c, 3, "star"},
    {"uibg_garden", &kMorning, 0, 10, ""},
    {"uibg_research", nullptr, 0x565c4e, 1, "skull"},
};

// Behind the pages of timed events, and on their banners.
constexpr Backdrop kEvents[] = {
    {"1400001", &kDawn, 0, 3, "wagon"},          {"1400002", nullptr, 0x7c5232, 3, "badge_star"},
    {"1400003", &kDay, 0, 5, "horse"},           {"1400015", nullptr, 0x64483a, 3, "horseshoe"},
    {"14000041", &kDusk, 0, 6, "throne"},        {"1400004", &kNight, 0, 6, "throne"},
    {"1400005", nullptr, 0x8a5a34, 3, "ticket"}, {"1400011", &kDay, 0, 9, "binoculars"},
    {"1400012", &kNight, 0, 2, "mask"},          {"1400013", &kDusk, 0, 8, "horn"},
    {"1400014", &kDawn, 0, 7, "trophy"},
};

// The size may change freely, since the scene is laid out in shares of it: a banner of 960 by 540
// shows the same hills as a page of 640 by 360.
Landscape Paint(const Backdrop& backdrop, float signAlpha, int width = kWidth, int height = kHeight) {
  Landscape scene(width, height);
  if (backdrop.hour) {
    Outside(scene, *backdrop.hour, backdrop.variant);
  } else {
    Inside(scene, backdrop.wood, backdrop.variant);
  }
  scene.Sign(backdrop.sign, {0.5f, 0.48f}, 0.72f, signAlpha);
  // Last, so that the sign darkens towards the edges along with the scene.
  scene.Vignette(0.75f);
  return scene;
}

bool Save(Landscape&& scene, const std::filesystem::path& file) {
  // The ending is appended to the name, so callers pass it without one.
  if (scene.Save(file.string() + ".jpg")) return true;
  std::fprintf(stderr, "%s can't be written\n", file.filename().c_str());
  return false;
}

}  // namespace

int main(int count, char** arguments) {
  // The program's own name counts as the first argument. Wrong usage ends with 2, a picture that
  // can't be written with 1.
  if (count != 2) return std::fputs("usage: make_pictures FOLDER\n", stderr), 2;
  std::filesystem::path folder = arguments[1];
  std::filesystem::create_directories(folder);
  for (const Backdrop& backdrop : kBackdrops) {
    if (!Save(Paint(backdrop, 0.14f), folder / backdrop.name)) return 1;
  }
  for (const Backdrop& event : kEvents) {
    const std::string id = event.name;
    // Painted anew three times, since only the strength of the sign and the size differ. The first
    // failure skips the rest.
    const bool isSaved = Save(Paint(event, 0.14f), folder / ("bg_" + id)) &&
                         Save(Paint(event, 0.22f), folder / ("intro_" + id)) &&
                         Save(Paint(event, 0.95f, 960, 540), folder / ("banner_" + id));  // its sign is sharp
    if (!isSaved) return 1;
  }
  // Under the road of the daily training, by turns.
  constexpr int kGrounds = 2;
  // Both get the same number of places, so the second continues the first and the first follows
  // the second again. Files count from 1.
  for (int place = 0; place < kGrounds; ++place) {
    Landscape ground(kWidth, kWidth);
    ground.Ground(place, kGrounds, Rgb(0xe0b87c), Rgb(0xa4a85c));
    if (!Save(std::move(ground), folder / ("training_ground_" + std::to_string(place + 1)))) return 1;
  }
  return DrawSoldiers(folder) ? 0 : 1;
}
