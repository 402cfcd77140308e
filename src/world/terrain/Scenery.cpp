// The solids that only the world map's land has; what else stands there is in the engine's models.
#include "engine/models/Models.h"

using namespace paint;

namespace {

constexpr Color kRock = Color::Rgb(0xAB9E90), kAsh = Color::Rgb(0x7D7270), kAshDark = Color::Rgb(0x5D5456);

struct Stones {
  Color foot, rock, top;
};

// Three parts stand on each other, at 0, 0.36 and 0.7 of the height, and the cone's 0.3 completes
// it. Their radii follow on: 0.7, then 0.7 * 0.56 = 0.392, close to the cone's 0.39. Back ends
// what Push began, so the next peak starts from the model's own middle.
void Peak(Solids& s, Vector3 foot, float radius, float height, const Stones& stones) {
  s.Push(foot, s.Between(0, 60));
  s.Round({}, radius, height * 0.36f, stones.foot, 0.7f, 8);
  s.Round({0, height * 0.36f, 0}, radius * 0.7f, height * 0.34f, stones.rock, 0.56f, 8);
  s.Cone({0, height * 0.7f, 0}, radius * 0.39f, height * 0.3f, stones.top, 8).Back();
}

// A high peak among lower ones, different for each name.
void Range(Solids& s, const Stones& stones) {
  const float turn = s.Between(0, 360);
  for (int i = 0; i < 3; ++i) {
    // The lower peaks stand a third of a circle apart, give or take 25 degrees each, so two
    // neighbours keep at least 70 between them.
    const float angle = (turn + 120 * static_cast<float>(i) + s.Between(-25, 25)) * kDegree;
    const Vector3 foot(std::cos(angle) * 0.95f, 0, std::sin(angle) * 0.95f);
    const bool isHigh = i == 0;
    Peak(s, foot, s.Between(0.75f, 1.05f), isHigh ? s.Between(1.4f, 1.8f) : s.Between(0.7f, 1.2f),
         {stones.foot, stones.rock, isHigh ? stones.top : stones.rock * 1.06f});
  }
  Peak(s, {s.Between(-0.2f, 0.2f), 0, s.Between(-0.2f, 0.2f)}, s.Between(1.25f, 1.5f), s.Between(2.1f, 2.9f),
       stones);
}

void Massif(Solids& s, int, std::string_view) {
  Range(s, {Lerp(Grass, kRock, 0.5f), kRock, White});
  s.Pine({-0.6f, 0, -1.5f}, 0.8f).Pine({0.5f, 0, -1.6f}, 0.7f).Pine({-1.5f, 0, -0.5f}, 0.75f);
}
void DarkPeak(Solids& s, int, std::string_view) {
  Range(s, {kAsh, kAshDark, Color::Rgb(0x4A4046)});
  s.Rock({-0.5f, 0, -1.5f}, 0.5f, kAshDark).Rock({-1.5f, 0, -0.3f}, 0.4f, kAsh);
}

// A low rise in the meadow.
void Knoll(Solids& s, int, std::string_view) {
  const Color grass = Color::Rgb(0xA2C667);
  s.Round({}, 1.25f, 0.22f, grass * 0.96f, 0.74f, 11)
      .Round({0, 0.22f, 0}, 0.92f, 0.15f, grass * 1.02f, 0.6f, 11);
  // Drawn once and used for both sides: the small mound and its bush go one way, the rock the
  // other.
  const float side = s.Between(-0.5f, 0.5f);
  s.Round({side, 0, -0.6f}, 0.8f, 0.2f, grass, 0.7f, 9);
  s.Ball({side, 0.27f, -0.5f}, {0.2f, 0.18f, 0.2f}, Leaf, 6).Rock({-side, 0.3f, 0.2f}, 0.3f, Stone);
}

// Trees that have lost their leaves.
void DeadWood(Solids& s, int grade, std::string_view) {
  const Color bark = Color::Rgb(0x6B5A54);
  const int count = grade > 1 ? 6 : 1;
  for (int i = 0; i < count; ++i) {
    // Steps of 2.4 radians with a distance that grows by the root of the number spread the trees
    // evenly without rows; the sixth stands 0.42 * 2.236 = 0.94 from the middle.
    const float angle = static_cast<float>(i) * 2.4f,
                far = count > 1 ? 0.42f * std::sqrt(static_cast<float>(i)) : 0;
    const float tall = s.Between(0.9f, 1.4f);
    s.Push({std::cos(angle) * far, 0, std::sin(angle) * far}, s.Between(0, 90));
    s.Round({}, 0.09f, tall, bark, 0.35f, 5);
    for (float side : {-1.0f, 1.0f}) {
      const float height = tall * s.Between(0.4f, 0.7f);
      s.Block({side * 0.16f, height, 0}, {0.28f, 0.06f, 0.06f}, bark);
      // The twig rises near the branch's outer end, up to between 0.74 and 1.04 of the trunk's
      // height.
      s.Round({side * 0.29f, height, 0}, 0.035f, tall * 0.34f, bark, 0.4f, 4);
    }
    s.Back();
  }
}

// All builders share one signature, so those that don't vary with the grade take it unnamed.
constexpr Models::Family kScenery[] = {
    {"massif", Models::Kind::Land, {4, 4}, Massif},
    {"darkpeak", Models::Kind::Land, {4, 4}, DarkPeak},
    {"knoll", Models::Kind::Land, {3, 3}, Knoll},
    {"deadwood", Models::Kind::Land, {3, 3}, DeadWood},
};
// The constant exists for its initializer, which adds the table without anybody having to call
// this code.
const bool kIsAdded = Models::Add(kScenery);

}  // namespace
