// The garden of the court: a terrace with a rose arch, and lawns beyond its balustrade.
#include "engine/models/Models.h"

using namespace paint;

namespace {

constexpr Color kMarble{1.16f, 1.1f, 1.0f, 1},
    kPale = Color::Rgb(0xE6DAC2), kPaving = Color::Rgb(0xD8C9AC), kJoint = Color::Rgb(0xC2B08E),
    kRoses[] = {Color::Rgb(0xE4586C), Color::Rgb(0xF6A9B4), Color::Rgb(0xFBEFE4)};

// Those that stand near have a heart of their own.
void Roses(Solids& s, Vector3 middle, Vector3 spread, int count, float size, bool isNear = false) {
  for (int rose = 0; rose < count; ++rose) {
    // The spread reaches to both sides: 0.17 around 0 gives places from -0.17 to 0.17.
    const Vector3 at = middle + Vector3(s.Between(-spread.x, spread.x), s.Between(-spread.y, spread.y),
                                        s.Between(-spread.z, spread.z));
    // The colours take turns, so 7 roses are 3 of the first and 2 of each other.
    const Color color = kRoses[rose % 3];
    s.Egg(at, {size, size * 0.85f, size}, color, isNear ? 7 : 5);
    // The heart is moved towards smaller z, which is the near side: the terrace lies around 0, the
    // balustrade at 2.5 and the fountain at 13.
    if (isNear)
      s.Egg(at + Vector3(0, size * 0.2f, -size * 0.7f), {size * 0.5f, size * 0.45f, size * 0.4f},
            color * 0.88f, 5);
  }
}

void Bush(Solids& s, Vector3 foot, float size, int roses) {
  for (int leaf = 0; leaf < 5; ++leaf) {
    // About a fifth of a full turn, as 5 times 1.26 is 6.3, so the five clumps close a ring.
    const auto turn = static_cast<float>(leaf) * 1.26f;
    s.Egg(foot + Vector3(0.5f * size * std::cos(turn), 0.55f * size, 0.4f * size * std::sin(turn)),
          {0.55f * size, 0.55f * size, 0.5f * size}, leaf % 2 ? Leaf : DarkLeaf, 7);
  }
  s.Egg(foot + Vector3(0, 0.95f * size, 0), {0.6f * size, 0.5f * size, 0.5f * size}, Leaf, 9);
  // The roses keep to the near side of the leaves. For a size of 0.4 they lie between 0.14 and 0.5
  // above the foot.
  Roses(s, foot + Vector3(0, 0.8f * size, -0.55f * size), {0.7f * size, 0.45f * size, 0.1f}, roses,
        0.13f * size);
}

void Urn(Solids& s, Vector3 foot) {
  // From here on places count from the foot of the urn. Back must follow, or all that is built
  // later would be shifted too.
  s.Push(foot);
  s.Block({}, {0.3f, 0.08f, 0.3f}, kMarble);
  // The rings go from the bottom up. The last two share the height 0.42, which makes a flat top:
  // marble at the rim, soil within.
  s.Skin({{{0, 0.08f, 0}, 0.07f, 0.07f, kMarble},
          {{0, 0.16f, 0}, 0.05f, 0.05f, kMarble},
          {{0, 0.24f, 0}, 0.13f, 0.13f, kMarble},
          {{0, 0.38f, 0}, 0.17f, 0.17f, kMarble},
          {{0, 0.42f, 0}, 0.19f, 0.19f, kMarble},
          {{0, 0.42f, 0}, 0.1f, 0.1f, Soil}},
         14);
  s.Egg({0, 0.52f, 0}, {0.22f, 0.16f, 0.2f}, Leaf, 9);
  Roses(s, {0, 0.6f, -0.12f}, {0.17f, 0.09f, 0.05f}, 7, 0.06f);
  s.Back();
}

void Balustrade(Solids& s, float from, float to, float z) {
  const float length = to - from, middle = (from + to) / 2;
  s.Block({middle, 0, z}, {length, 0.1f, 0.22f}, kMarble);
  // The balusters fill the space between the lower block, which ends at 0.1, and the rail at 0.5.
  // From -6 to -1.3 the first stands at -5.88 and the last near -1.32, 20 in all.
  for (float x = from + 0.12f; x < to; x += 0.24f)
    s.Skin({{{x, 0.1f, z}, 0.05f, 0.05f, kMarble},
            {{x, 0.2f, z}, 0.075f, 0.075f, kMarble},
            {{x, 0.34f, z}, 0.035f, 0.035f, kMarble},
            {{x, 0.5f, z}, 0.055f, 0.055f, kMarble}},
           6);
  s.Block({middle, 0.5f, z}, {length, 0.09f, 0.26f}, kMarble);
}

void Arch(Solids& s, float z) {
  // Half the width, and the height where the curve begins; the curve rises another 0.66, to 2.41.
  constexpr float kHalf = 1.12f, kHigh = 1.75f;
  for (float side : {-1.0f, 1.0f}) {
    for (float deep : {0.0f, 0.34f}) s.Block({kHalf * side, 0, z + deep}, {0.07f, kHigh, 0.07f}, White);
    for (float y = 0.25f; y < kHigh; y += 0.3f)
      s.Block({kHalf * side, y, z + 0.17f}, {0.04f, 0.04f, 0.34f}, White);
    for (float y = 0.1f; y < kHigh; y += 0.24f)
      s.Egg({kHalf * side + s.Between(-0.06f, 0.06f), y, z - 0.04f}, {0.17f, 0.2f, 0.13f},
            s.Chance() < 0.5f ? Leaf : DarkLeaf, 8);
    // Half the height as both middle and spread lets the roses cover the whole post, from 0 to
    // 1.75.
    Roses(s, {kHalf * side, kHigh / 2, z - 0.17f}, {0.12f, kHigh / 2, 0.03f}, 13, 0.062f, true);
  }
  constexpr int kParts = 13;
  // Both ends are included, which makes 14 tufts. The first sits on the right post at x 1.12 and
  // the last on the left one at -1.12, so no gap is left.
  for (int part = 0; part <= kParts; ++part) {
    const float turn = kPi * static_cast<float>(part) / kParts;
    const Vector3 at{kHalf * std::cos(turn), kHigh + 0.66f * std::sin(turn), z + 0.1f};
    s.Egg(at, {0.2f, 0.17f, 0.2f}, part % 2 ? Leaf : DarkLeaf, 8);
    Roses(s, at + Vector3(0, 0, -0.2f), {0.1f, 0.09f, 0.02f}, 3, 0.065f, true);
  }
}

void Fountain(Solids& s, Vector3 foot) {
  s.Push(foot);
  // The water is 0.76 wide in a basin of 0.85, which leaves a rim of 0.09.
  s.Round({}, 0.85f, 0.3f, kMarble, 1, 20).Round({0, 0.3f, 0}, 0.76f, 0.01f, Lake, 1, 20);
  s.Round({0, 0.28f, 0}, 0.1f, 0.5f, kMarble, 0.8f, 10).Round({0, 0.76f, 0}, 0.2f, 0.12f, kMarble, 2, 16);
  s.Round({0, 0.88f, 0}, 0.36f, 0.01f, Lake, 1, 16).Round({0, 0.88f, 0}, 0.05f, 0.25f, kMarble, 0.7f, 8);
  // Eight jets, an eighth of a turn apart, each made of two bars: one rises outwards to 1.2, the
  // other falls to 0.9. They land 0.32 from the middle, within the upper water's 0.36.
  for (int jet = 0; jet < 8; ++jet) {
    const float turn = kPi * static_cast<float>(jet) / 4;
    const Vector3 out{std::cos(turn), 0, std::sin(turn)};
    s.Bar(Vector3(0, 1.12f, 0), out * 0.2f + Vector3(0, 1.2f, 0), 0.02f, Color::Rgb(0xCFEFFA));
    s.Bar(out * 0.2f + Vector3(0, 1.2f, 0), out * 0.32f + Vector3(0, 0.9f, 0), 0.02f, Color::Rgb(0xCFEFFA));
  }
  s.Back();
}

void Garden(Solids& s, int, std::string_view) {
  // Paving in two colours of stone, and the lawn behind it.
  constexpr float kTile = 0.75f;
  // Nine rows of fifteen tiles. Each is a little smaller than its place, and the ground laid below
  // them shows through as joints. For negative sums the remainder is -1, which still counts as
  // true, so the two colours alternate across zero as well.
  for (int row = -5; row < 4; ++row) {
    for (int column = -7; column < 8; ++column)
      s.Ground({kTile * static_cast<float>(column), 0, kTile * (static_cast<float>(row) + 0.5f)},
               kTile * 0.985f, kTile * 0.985f, (row + column) % 2 ? kPaving : kPale);
  }
  s.Ground({0, -0.02f, -0.4f}, 13, 7.2f, kJoint);
  for (float side : {-1.0f, 1.0f}) {
    // The two halves leave the middle open from -1.3 to 1.3, where the arch stands and the path
    // leads out.
    Balustrade(s, side < 0 ? -6 : 1.3f, side < 0 ? -1.3f : 6, 2.5f);
    for (float x : {1.36f, 3.2f, 5.0f}) {
      // The posts are 0.64 high and rise above the rail, which ends at 0.59; the urns stand on
      // them.
      s.Block({x * side, 0, 2.5f}, {0.32f, 0.64f, 0.32f}, kMarble);
      Urn(s, {x * side, 0.64f, 2.5f});
    }
    Bush(s, {(side < 0 ? 2.3f : 2.2f) * side, 0, 3.1f}, 0.4f, 12);
    Bush(s, {4.2f * side, 0, 3.1f}, 0.45f, 12);
  }
  Arch(s, 1.9f);
  // A path leads on to the fountain, between cypresses.
  s.Meadow({0, -0.06f, 18}, 60, 31, 16, Grass, Grass * 0.92f);
  s.Ground({0, -0.03f, 13}, 1.9f, 21, Sand);
  s.Push({0, 0, 13}, 0, 1.5f);
  Fountain(s, {});
  s.Back();
  // The step from 10 to 16.5 leaves room for the fountain at 13.
  for (float z : {5.0f, 7.5f, 10.0f, 16.5f, 19.5f}) {
    for (float side : {-1.0f, 1.0f}) {
      const float high = s.Between(2.1f, 2.6f);
      const Vector3 foot{side * 2.3f, 0, z};
      // Two rings at 0.2 make the step from the trunk to the wider leaves, and the radius of 0
      // closes the tip. Even the lowest tree, 2.1 high, has its ring at three quarters at 1.575,
      // above the one at 0.9, so the rings keep their order.
      s.Skin({{foot, 0.12f, 0.12f, Timber},
              {foot + Vector3(0, 0.2f, 0), 0.12f, 0.12f, Timber},
              {foot + Vector3(0, 0.2f, 0), 0.3f, 0.3f, DarkLeaf},
              {foot + Vector3(0, 0.9f, 0), 0.38f, 0.38f, DarkLeaf * 1.1f},
              {foot + Vector3(0, 0.75f * high, 0), 0.22f, 0.22f, Leaf},
              {foot + Vector3(0, high, 0), 0, 0, Leaf}},
             12);
      Bush(s, {side * 1.5f, 0, z + 1.2f}, 0.32f, 9);
    }
  }
  constexpr float kHedge = 24;
  for (float x = -20; x < 20; x += 1.1f)
    s.Egg({x, 0.7f, kHedge}, {0.85f, s.Between(1.1f, 1.35f), 0.7f},
          s.Chance() < 0.5f ? Leaf : DarkLeaf * 1.2f, 6);
  // These stand before the hedge and off the middle, so the view along the path stays open.
  for (float x : {-15.0f, -9.5f, -5.5f, 5.0f, 8.8f, 14.0f})
    s.Tree({x, 0, s.Between(17, 22)}, s.Between(2.6f, 3.4f));
}

// From left to right, for who walks there.
void Path(Solids& s, int, std::string_view) {
  // The walkers keep near 0 while GardenWalk moves the path to the left. The ground before 0 fills
  // the view behind them, and the 14 ahead is what they have to walk.
  constexpr float kFrom = -3.5f, kTo = 14;
  s.Ground({(kFrom + kTo) / 2, -0.01f, 0}, kTo - kFrom, 1.8f, Sand);
  s.Meadow({(kFrom + kTo) / 2, -0.03f, 0}, kTo - kFrom, 5, 8, Grass, Grass * 0.93f);
  // Bushes, lamps and trees all stand at z 1.25 or more, behind the walkers, so none of them
  // passes in front.
  for (float x = kFrom; x < kTo; x += 1.3f) Bush(s, {x, 0, 1.5f}, s.Between(0.3f, 0.42f), 8);
  // A lamp comes at every third bush, since 3.9 is 3 times 1.3, and always 1 past it. The trees'
  // step of 3.1 doesn't fit into that, which hides the repetition.
  for (float x = kFrom + 1; x < kTo; x += 3.9f) {
    s.Round({x, 0, 1.25f}, 0.035f, 1.5f, Iron).Round({x, 1.5f, 1.25f}, 0.1f, 0.22f, Lamp, 1.3f, 6);
    s.Cone({x, 1.72f, 1.25f}, 0.17f, 0.14f, Iron, 6);
  }
  for (float x = kFrom + 2.2f; x < kTo; x += 3.1f) s.Tree({x, 0, 2.3f}, s.Between(1.4f, 1.9f));
}

constexpr Models::Family kGardens[] = {{"companiongarden", Models::Kind::Flat, {13, 20}, Garden},
                                       {"companionpath", Models::Kind::Flat, {18, 5}, Path}};
// The initialiser does the work: it adds both builders as the program starts, and from then on
// they are found by name.
const bool kAreAdded = Models::Add(kGardens);

}  // namespace
