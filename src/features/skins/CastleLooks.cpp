// The castles that a lord can get, each with a shape and colours of its own. Named by ConfPlayerSkinGroup.
#include "engine/models/Models.h"

using namespace paint;

namespace {

// The two signs of an offset from the middle; two nested loops over them reach all four corners.
constexpr float kCorners[] = {-1.0f, 1.0f};

// A fort of the pioneers: a palisade of pointed logs around a hall with a high green roof.
void Logs(Solids& s, int, std::string_view) {
  constexpr Color kShingles = Color::Rgb(0x4F8A54), kLog = Color::Rgb(0xA9713F);
  s.Block({}, {4.6f, 0.12f, 4.6f}, Grass, 0.98f);
  // Sets `count` logs in a row, the first at `from` and the last at from + step * (count - 1).
  // Each draws its own shade.
  auto fence = [&](Vector3 from, Vector3 step, int count) {
    for (int i = 0; i < count; ++i) {
      const Vector3 foot = from + step * static_cast<float>(i);
      const Color log = Lerp(kLog, DarkWood, 0.35f * s.Chance());
      s.Round(foot, 0.13f, 0.95f, log, 1, 6).Cone(foot + Vector3(0, 0.95f, 0), 0.13f, 0.24f, Plank, 6);
    }
  };
  constexpr float kStep = 0.27f, kSide = 1.95f;
  // Thirteen logs 0.27 apart reach from -1.62 to 1.62, as 12 * 0.27 = 3.24. Change the count and
  // the step together, or the fence misses the corner towers.
  for (float side : {-kSide, kSide}) fence({side, 0.1f, -1.62f}, {0, 0, kStep}, 13);
  fence({-1.62f, 0.1f, kSide}, {kStep, 0, 0}, 13);
  // Four logs on either side, up to -0.81 and from 0.81 on, leave the gap for the gate, whose
  // posts stand at -0.6 and 0.6.
  for (float x : {-1.62f, 0.81f}) fence({x, 0.1f, -kSide}, {kStep, 0, 0}, 4);
  for (float x : {-0.6f, 0.6f}) s.Block({x, 0.1f, -kSide}, {0.2f, 1.5f, 0.2f}, DarkWood);
  s.Block({0, 1.4f, -kSide}, {1.7f, 0.18f, 0.24f}, DarkWood)
      .Block({0, 1.58f, -kSide}, {0.7f, 0.34f, 0.1f}, Gold);
  for (float x : kCorners) {
    for (float z : kCorners) {
      // Until Back, places are measured from the foot of this corner's tower.
      s.Push({x * 1.9f, 0.1f, z * 1.9f});
      s.Block({}, {0.8f, 1.5f, 0.8f}, kLog, 0.88f).Beams(DarkWood, 0.1f);
      s.Block({0, 1.5f, 0}, {0.95f, 0.34f, 0.95f}, Plank).Hip({0, 1.95f, 0}, {0.95f, 0.7f, 0.95f}, kShingles);
      // Closes the gap between the top of the planks, 1.5 + 0.34 = 1.84, and the roof that starts
      // at 1.95.
      s.Block({0, 1.84f, 0}, {0.5f, 0.12f, 0.5f}, DarkWood).Back();
    }
  }
  // Five courses of logs in two colours. The last starts at 1.14 and ends at 1.39, just under the
  // roof at 1.4.
  for (int i = 0; i < 5; ++i)
    s.Block({0, 0.1f + 0.26f * static_cast<float>(i), 0.3f}, {2.3f, 0.25f, 1.7f}, i % 2 ? kLog : Timber);
  s.Block({0, 0.1f, -0.6f}, {0.6f, 0.85f, 0.14f}, DarkWood);
  s.Gable({0, 1.4f, 0.3f}, {2.3f, 1.5f, 1.7f}, kShingles, Plank, 0.3f).Chimney({0.75f, 1.9f, 0.75f}, 1.1f);
  s.Flag({-0.9f, 2.85f, 0.3f}, 0.9f, Gold).Pine({-1.25f, 0.1f, -0.95f}, 1.1f).Pine({1.3f, 0.1f, -0.8f}, 1.3f);
}

// Marble with golden domes.
void Golden(Solids& s, int, std::string_view) {
  constexpr Color kMarble = Color::Rgb(0xFFF6E2), kDome = Color::Rgb(0xFFC22E), kDeep = Color::Rgb(0xE08A18);
  // All parts scale with `size`. The neck widens from 0.78 to 0.78 * 1.3 = 1.01 of it, which meets
  // the dome's 1.02 without a visible step.
  auto onion = [&](Vector3 foot, float size) {
    s.Round(foot, size * 0.78f, size * 0.5f, kDome, 1.3f, 10)
        .Dome(foot + Vector3(0, size * 0.5f, 0), size * 1.02f, kDome, 1.05f, 10)
        .Cone(foot + Vector3(0, size * 1.45f, 0), size * 0.16f, size * 0.75f, kDeep, 6);
  };
  s.Plinth({}, {4.6f, 0.36f, 4.6f}, kMarble, 2).Block({0, 0.36f, 0}, {4, 0.06f, 4}, kDeep);
  for (float x : kCorners) {
    // Walls stand on both sides and, further down, at the back; the front has the gatehouse alone.
    s.Block({x * 1.72f, 0.36f, 0}, {0.34f, 0.9f, 3.2f}, kMarble);
    for (float z : kCorners) {
      // The tower ends at 0.36 + 1.75 = 2.11, inside the ring that reaches from 2.0 to 2.14, where
      // the onion begins.
      s.Round({x * 1.72f, 0.36f, z * 1.72f}, 0.44f, 1.75f, kMarble, 0.95f, 10)
          .Round({x * 1.72f, 2.0f, z * 1.72f}, 0.52f, 0.14f, kDeep, 1, 10);
      onion({x * 1.72f, 2.14f, z * 1.72f}, 0.46f);
    }
  }
  s.Block({0, 0.36f, 1.72f}, {3.2f, 0.9f, 0.34f}, kMarble);
  s.Block({0, 0.36f, -1.72f}, {1.5f, 1.5f, 0.5f}, kMarble).Door(0, 0.75f, 1.05f, Red);
  s.Block({0, 1.86f, -1.72f}, {1.7f, 0.16f, 0.62f}, kDeep);
  s.Block({0, 0.36f, 0.15f}, {2.2f, 1.7f, 2.1f}, kMarble)
      .Windows(Solids::AllSides, 3, 0.7f, 0.26f, 0.6f, Teal);
  // Each part starts where the one below ends: the hall at 2.06, the slab at 2.26, the drum at
  // 2.76. A new height has to be carried up through all of them and the flag.
  s.Block({0, 2.06f, 0.15f}, {2.4f, 0.2f, 2.3f}, kDeep).Round({0, 2.26f, 0.15f}, 0.86f, 0.5f, kMarble, 1, 12);
  onion({0, 2.76f, 0.15f}, 0.92f);
  s.Flag({0, 4.5f, 0.15f}, 0.9f, Red);
}

// Blue spires on a hill of snow.
void Ice(Solids& s, int, std::string_view) {
  constexpr Color kSnow = Color::Rgb(0xF4FAFF), kIce = Color::Rgb(0xA6DCF5), kSpire = Color::Rgb(0x3F8FD8),
                  kDeep = Color::Rgb(0x2C62A8);
  s.Round({}, 2.5f, 0.3f, kSnow, 0.92f, 12).Round({0, 0.3f, 0}, 2.1f, 0.25f, kIce, 0.94f, 12);
  // A tower with six sides, a rim of snow and a pointed roof 4.2 times as high as the radius: 0.33
  // gives about 1.39.
  auto spire = [&](Vector3 foot, float radius, float height) {
    s.Round(foot, radius, height, kIce, 0.85f, 6)
        .Round(foot + Vector3(0, height, 0), radius * 1.12f, 0.16f, kSnow, 1, 6);
    s.Cone(foot + Vector3(0, height + 0.16f, 0), radius * 1.05f, radius * 4.2f, kSpire, 6);
  };
  constexpr int kTowers = 6;
  for (int i = 0; i < kTowers; ++i) {
    // The half step puts the towers at 30, 90, 150 degrees and so on. With the sine for x, 180
    // degrees is the front, which therefore gets a wall and not a tower.
    const float angle = (static_cast<float>(i) + 0.5f) * 2 * kPi / kTowers;
    const Vector3 foot{1.75f * std::sin(angle), 0.5f, 1.75f * std::cos(angle)};
    // High and low towers take turns all the way round as long as kTowers is even.
    spire(foot, 0.33f, i % 2 ? 1.3f : 0.95f);
    // Halfway to the next tower. The wall stands 1.52 out, the middle of the line between two
    // towers: 1.75 * cos(30 degrees). Push takes degrees, hence the division.
    const float next = angle + kPi / kTowers;
    s.Push({1.52f * std::sin(next), 0.5f, 1.52f * std::cos(next)}, next / kDegree)
        .Block({}, {1.5f, 0.62f, 0.24f}, kSnow)
        .Back();
  }
  s.Round({0, 0.5f, 0}, 1.0f, 1.7f, kIce, 0.9f, 8).Round({0, 2.2f, 0}, 1.05f, 0.2f, kSnow, 1, 8);
  s.Block({0, 0.5f, -1.0f}, {0.7f, 1.1f, 0.4f}, kSnow).Door(0, 0.4f, 0.75f, kDeep);
  spire({0, 2.4f, 0}, 0.62f, 0.8f);
  // These start below the keep's rim of snow at 2.2, so that they seem to grow out of it.
  for (float x : kCorners) spire({x * 0.8f, 2.1f, 0.25f}, 0.26f, 0.7f);
  for (int i = 0; i < 7; ++i) {  // crystals that stand in the snow
    const float angle = s.Between(0, 2 * kPi);
    // The foot at 0.2 lies under the snow's top at 0.3, so no crystal floats.
    s.Push({2.22f * std::sin(angle), 0.2f, 2.22f * std::cos(angle)}, s.Between(0, 90))
        .Cone({}, 0.13f, s.Between(0.4f, 0.75f), kSpire, 4)
        .Back();
  }
}

// A paddle steamer that has become a palace, on a lake of its own.
void Steamer(Solids& s, int, std::string_view) {
  constexpr Color kHull = Color::Rgb(0xB8362E), kDeck = Color::Rgb(0xE2B57A), kSmoke = Color::Rgb(0xE6E2DC);
  s.Round({}, 2.6f, 0.12f, Sand, 1, 14).Round({0, 0.12f, 0}, 2.4f, 0.03f, Lake, 1, 14);
  // Stays in force until the last Back of this function, so the whole ship is laid out along x.
  // Each Push or Bend in between needs its own Back.
  s.Push({0, 0.1f, 0.1f}, 90);  // its bow looks to the left of the viewer
  s.Block({0, 0, 0}, {3.5f, 0.5f, 1.5f}, kHull)
      .Push({-1.75f, 0, 0}, 45)
      .Block({}, {1.05f, 0.5f, 1.05f}, kHull)
      .Back();
  s.Block({-0.1f, 0.5f, 0}, {3.7f, 0.08f, 1.66f}, White);
  // Starts on top of the deck, 0.5 + 0.08. Each storey adds 0.75: 0.6 of wall, 0.1 of rim and 0.05
  // of floor. After both it is 2.08, and the wheelhouse and funnels build on that.
  float foot = 0.58f;
  for (const Vector2 size : {Vector2{3.0f, 1.4f}, Vector2{2.4f, 1.2f}}) {
    s.Block({0.1f, foot, 0}, {size.x, 0.6f, size.y}, White)
        .Windows(Solids::AllSides, static_cast<int>(size.x * 2.6f), 0.14f, 0.18f, 0.3f, Lamp);
    s.Block({0.1f, foot + 0.6f, 0}, {size.x + 0.4f, 0.1f, size.y + 0.36f}, kHull)
        .Block({0.1f, foot + 0.7f, 0}, {size.x + 0.34f, 0.05f, size.y + 0.3f}, kDeck);
    foot += 0.75f;
  }
  s.Block({-0.2f, foot, 0}, {0.85f, 0.55f, 0.8f}, White)
      .Windows(Solids::AllSides, 2, 0.16f, 0.26f, 0.26f, Glass);
  s.Hip({-0.2f, foot + 0.55f, 0}, {0.85f, 0.4f, 0.8f}, Gold);
  for (float z : {-0.42f, 0.42f}) {
    s.Round({-0.95f, foot, z}, 0.15f, 1.6f, Coal, 1, 8)
        .Round({-0.95f, foot + 1.6f, z}, 0.17f, 0.25f, Gold, 1.5f, 8);
    s.Ball({-0.85f, foot + 2.15f, z}, {0.26f, 0.2f, 0.24f}, kSmoke, 7)
        .Ball({-0.6f, foot + 2.5f, z * 1.15f}, {0.34f, 0.26f, 0.3f}, White, 7);
  }
  // The wheel behind, with its paddles.
  constexpr int kPaddles = 8;
  for (int i = 0; i < kPaddles; ++i) {
    // Turns about the axle, 45 degrees further for each paddle. The lowest one reaches 0.78 below
    // the axle at 0.62 and so dips into the lake.
    s.Bend({2.15f, 0.62f, 0}, {0, 0, 360.0f * static_cast<float>(i) / kPaddles});
    s.Block({0, -0.78f, 0}, {0.1f, 0.3f, 1.3f}, Gold);
    for (float z : {-0.6f, 0.6f}) s.Block({0, -0.7f, z}, {0.08f, 0.7f, 0.07f}, kHull);
    s.Back();
  }
  s.Flag({1.25f, foot, 0}, 1.1f, Teal).Back();
}

constexpr Models::Kind B = Models::Kind::Building;
constexpr Models::Family kCastles[] = {
    {"castlelogs", B, {6, 6}, Logs},
    {"castlegold", B, {6, 6}, Golden},
    {"castleice", B, {6, 6}, Ice},
    {"castlesteamer", B, {6, 6}, Steamer},
};
// Filling this constant registers the castles while the program starts; its value is not read
// here.
const bool kIsAdded = Models::Add(kCastles);

}  // namespace
