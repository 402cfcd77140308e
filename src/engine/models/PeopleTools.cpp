// What hands hold, around the fist: upright, and pointing forward.
#include "engine/models/People.h"

using namespace paint;
using namespace people;

namespace {

// kSteel is for an iron sabre's blade and the spear's point, kFlame for the two lower rings of a
// flame.
constexpr Color kSteel = Color::Rgb(0xC9D2DC), kFlame = Color::Rgb(0xFF9A3A);

void Revolver(Solids& s, Color metal) {
  s.Skin({{{0, -0.06f, 0.035f}, 0.018f, 0.026f, Timber},
          {{0, 0.01f, 0.005f}, 0.017f, 0.024f, Timber},
          {{0, 0.045f, 0}, 0.017f, 0.024f, Timber}},
         7);
  s.Bar({0, 0.055f, 0.02f}, {0, 0.06f, -0.075f}, 0.026f, metal * 1.1f, 1, 8);
  s.Bar({0, 0.066f, -0.07f}, {0, 0.066f, -0.22f}, 0.015f, metal, 1, 8);
  s.Bar({0, 0.07f, 0.025f}, {0, 0.1f, 0.045f}, 0.008f, metal);
  // The joint lies 0.01 beyond the barrel's end at z -0.22, so what starts there is clear of the
  // metal. Back() closes it again; without that, later parts would be placed from the muzzle.
  s.Joint("muzzle", {0, 0.066f, -0.23f}).Back();  // where it flashes
}

void Sabre(Solids& s, Color metal) {
  s.Bar({0, -0.06f, 0}, {0, 0.06f, 0}, 0.018f, DarkWood);
  s.Egg({0, -0.07f, 0}, {0.024f, 0.022f, 0.024f}, Gold, 7);
  s.Skin({{{0, -0.05f, -0.02f}, 0.01f, 0.01f, Gold},
          {{0, -0.01f, -0.062f}, 0.012f, 0.012f, Gold},
          {{0, 0.05f, -0.05f}, 0.014f, 0.014f, Gold}},
         6);
  s.Skin({{{0, 0.055f, 0}, 0.045f, 0.055f, Gold},
          {{0, 0.072f, 0}, 0.04f, 0.05f, Gold},
          {{0, 0.074f, 0}, 0, 0, Gold}},
         10);
  // Plain iron gives way to kSteel, while another metal keeps its own colour, so a gold sabre has
  // a gold blade.
  const Color blade = metal == Iron ? kSteel : metal;
  // The middle drifts from z -0.01 at y 0.35 to 0.06 at the tip, which curves the blade backwards.
  // The last ring has no size and closes it to a point.
  s.Skin({{{0, 0.07f, 0}, 0.01f, 0.032f, blade},
          {{0, 0.35f, -0.01f}, 0.01f, 0.034f, blade},
          {{0, 0.58f, 0.015f}, 0.009f, 0.032f, blade * 1.04f},
          {{0, 0.76f, 0.06f}, 0, 0, blade * 1.08f}},
         6);
}

void Shield(Solids& s, Color metal) {
  // Worn on the arm, its face to the outside.
  s.Bend({0, 0.06f, 0}, {-90, 0, 0});
  // The rings are stacked along y and the bend above lays that axis level. Two rings at one height
  // make a flat step, as from 0.25 to 0.21 at y 0.065; where the size is the same too, the metal
  // ends and the timber begins at one sharp edge.
  s.Skin({{{0, 0.03f, 0}, 0.18f, 0.2f, DarkWood},
          {{0, 0.035f, 0}, 0.25f, 0.28f, metal * 0.8f},
          {{0, 0.065f, 0}, 0.25f, 0.28f, metal},
          {{0, 0.065f, 0}, 0.21f, 0.24f, metal},
          {{0, 0.065f, 0}, 0.21f, 0.24f, Timber * 1.2f},
          {{0, 0.09f, 0}, 0.09f, 0.1f, Plank},
          {{0, 0.09f, 0}, 0.075f, 0.085f, metal},
          {{0, 0.13f, 0}, 0.045f, 0.05f, metal * 1.1f},
          {{0, 0.14f, 0}, 0, 0, metal * 1.15f}},
         16);
  s.Back();
}

void Flame(Solids& s, float size) {
  // Heights and widths grow with size, the sideways lean of 0.01 does not. At size 1.2 the tip is
  // 0.28 * 1.2 = 0.336 above the origin, which is the foot of the flame, so callers push to the
  // burning end first.
  s.Skin({{{0, 0, 0}, 0.035f * size, 0.035f * size, kFlame},
          {{0, 0.07f * size, 0}, 0.07f * size, 0.07f * size, kFlame},
          {{0.01f, 0.16f * size, 0}, 0.045f * size, 0.045f * size, Lamp},
          {{-0.01f, 0.28f * size, 0}, 0, 0, Lamp}},
         7);
}

void Lasso(Solids& s) {
  for (int turn = 0; turn < 3; ++turn) {
    constexpr int kParts = 12;
    auto rope = [&](int part) {
      const float angle = 2 * kPi * static_cast<float>(part) / kParts;
      // The coils lie 0.012 apart in x, and each hangs 0.012 lower than the one before. The first
      // reaches up to -0.12 + 0.13 = 0.01, so the bundle hangs from the fist.
      return Vector3(0.012f * static_cast<float>(turn - 1),
                     -0.12f + 0.13f * std::cos(angle) - 0.012f * static_cast<float>(turn),
                     0.12f * std::sin(angle));
    };
    // rope(12) is a full turn and falls on rope(0), which closes the coil without a special case.
    for (int part = 0; part < kParts; ++part)
      s.Bar(rope(part), rope(part + 1), 0.012f, Straw * (0.85f + 0.07f * static_cast<float>(turn)), 1, 5);
  }
}

void Sack(Solids& s) {
  const Color cloth = Color::Rgb(0xD9B57C);
  s.Skin({{{0, -0.42f, 0}, 0, 0, cloth * 0.8f},
          {{0, -0.4f, 0}, 0.13f, 0.12f, cloth * 0.85f},
          {{0, -0.28f, 0}, 0.19f, 0.17f, cloth},
          {{0, -0.14f, 0}, 0.13f, 0.12f, cloth},
          {{0, -0.05f, 0}, 0.035f, 0.035f, cloth * 0.9f},
          {{0, 0.04f, 0}, 0.065f, 0.06f, cloth}},
         12);
  // The dark patch follows the bulge: z -0.175 where the cloth is at -0.17, and -0.16 higher up
  // where the sack is narrower. Change the sack's rings and this must move too, or the cloth
  // swallows it.
  s.Skin({{{0, -0.28f, -0.175f}, 0.05f, 0.01f, Coal}, {{0, -0.23f, -0.16f}, 0.05f, 0.01f, Coal}}, 6);
}

}  // namespace

// Stands with its butt at y 0 and its barrel reaching 1.22, so whoever holds it must shift it to
// the hand.
void people::Rifle(Solids& s, Color metal) {
  s.Skin({{{0, 0, 0.045f}, 0.022f, 0.055f, Timber * 0.9f},
          {{0, 0.02f, 0.045f}, 0.026f, 0.062f, Timber},
          {{0, 0.24f, 0.02f}, 0.022f, 0.036f, Timber},
          {{0, 0.36f, 0}, 0.024f, 0.034f, Timber},
          {{0, 0.82f, 0}, 0.02f, 0.024f, Timber * 1.06f},
          {{0, 0.84f, 0}, 0, 0, Timber}},
         8);
  s.Block({0, 0.33f, -0.01f}, {0.052f, 0.15f, 0.07f}, metal);
  // The barrel stays iron whatever the fittings are made of, unless they are gold.
  s.Bar({0, 0.42f, -0.016f}, {0, 1.22f, -0.016f}, 0.016f, metal == Gold ? Gold : Iron, 0.9f, 7);
  s.Skin({{{0, 0.28f, 0.045f}, 0.008f, 0.008f, metal},
          {{0, 0.33f, 0.085f}, 0.008f, 0.008f, metal},
          {{0, 0.4f, 0.05f}, 0.008f, 0.008f, metal}},
         5);
  for (float y : {0.6f, 0.78f}) s.Round({0, y, -0.006f}, 0.03f, 0.022f, metal, 1, 8);
}

// The origin is the fist. The colour called metal is really the tool's main colour: it dyes the
// flag's cloth, the book's cover and leaves of the fan, while the bottle, the sack and others
// ignore it. A frame opened by Push or Bend has to be closed before returning, or whatever is
// drawn next is moved along with the tool.
void people::Hold(Solids& s, const Held& held) {
  const Color metal = held.metal;
  // There is no default, so a compiler that checks switches over enums can point out a tool
  // without a case.
  switch (held.tool) {
    case Tool::None:
      return;
    case Tool::Rifle:  // where the left hand takes it
      // This leaves the butt at -0.62 and the muzzle at 1.22 - 0.62 = 0.6.
      s.Push({0, -0.62f, 0});
      Rifle(s, metal);
      s.Back();
      return;
    case Tool::Revolver:
      return Revolver(s, metal);
    case Tool::Sabre:
      return Sabre(s, metal);
    case Tool::Spear:
      s.Bar({0, -0.75f, 0}, {0, 0.95f, 0}, 0.018f, Timber, 0.9f, 7);
      // The point begins 0.02 below the shaft's end, so no gap shows between them.
      s.Skin({{{0, 0.93f, 0}, 0.02f, 0.012f, metal},
              {{0, 1.0f, 0}, 0.05f, 0.014f, kSteel},
              {{0, 1.2f, 0}, 0, 0, kSteel}},
             6);
      s.Skin({{{0, 0.72f, 0.02f}, 0, 0, Red},
              {{0, 0.8f, 0.01f}, 0.035f, 0.035f, Red},
              {{0, 0.92f, 0}, 0.024f, 0.024f, Red}},
             7);
      return;
    case Tool::Bag:
      s.Skin({{{0, -0.28f, 0}, 0.06f, 0.15f, DarkWood * 0.8f},
              {{0, -0.27f, 0}, 0.075f, 0.165f, DarkWood},
              {{0, -0.14f, 0}, 0.065f, 0.155f, DarkWood},
              {{0, -0.08f, 0}, 0.03f, 0.13f, DarkWood * 1.15f},
              {{0, -0.075f, 0}, 0, 0, DarkWood}},
             12);
      // The handle passes through y 0, where the fist is, and both its ends sink into the top of
      // the bag.
      s.Skin({{{0, -0.09f, -0.06f}, 0.01f, 0.01f, Gold},
              {{0, 0, -0.045f}, 0.012f, 0.012f, Gold},
              {{0, 0, 0.045f}, 0.012f, 0.012f, Gold},
              {{0, -0.09f, 0.06f}, 0.01f, 0.01f, Gold}},
             6);
      // The crossbar is 0.012 thick against 0.01 for the upright, so their faces do not share a
      // plane and flicker.
      for (float side : {-1.0f, 1.0f})
        s.Block({0.073f * side, -0.22f, 0}, {0.01f, 0.09f, 0.03f}, White)
            .Block({0.073f * side, -0.19f, 0}, {0.012f, 0.03f, 0.09f}, White);
      return;
    case Tool::Hammer:
      s.Bar({0, -0.42f, 0}, {0, 0.35f, 0}, 0.024f, Timber, 1, 8);
      s.Skin({{{0, 0.42f, -0.16f}, 0.075f, 0.085f, metal * 1.1f},
              {{0, 0.42f, -0.12f}, 0.085f, 0.095f, metal},
              {{0, 0.42f, 0.12f}, 0.085f, 0.095f, metal},
              {{0, 0.42f, 0.16f}, 0.075f, 0.085f, metal * 1.1f},
              {{0, 0.42f, 0.16f}, 0, 0, metal}},
             8);
      // The rings before it close to a point at the back end alone; this flat egg covers the
      // front.
      s.Egg({0, 0.42f, -0.16f}, {0.07f, 0.08f, 0.02f}, metal * 1.1f, 8);
      return;
    case Tool::Fan:
      // Nine ribs from -60 to 60 degrees. At 0.22 from the pivot neighbours are about 0.058 apart
      // but 0.066 wide, so the leaves overlap. Back() keeps the angles from adding up. For odd
      // negative ribs rib % 2 is -1, which is true as well, so the colours alternate across the
      // middle.
      for (int rib = -4; rib <= 4; ++rib)
        s.Bend({0, 0.01f, 0}, {0, 0, 15.0f * static_cast<float>(rib)})
            .Skin({{{}, 0.006f, 0.005f, Timber},
                   {{0, 0.09f, 0}, 0.014f, 0.006f, rib % 2 ? Gold : held.metal},
                   {{0, 0.22f, 0}, 0.033f, 0.007f, rib % 2 ? Gold : held.metal},
                   {{0, 0.235f, 0}, 0.02f, 0.005f, Cream}},
                  6)
            .Back();
      return;
    case Tool::Torch:
      s.Bar({0, -0.16f, 0}, {0, 0.26f, 0}, 0.02f, DarkWood, 1.4f, 7);
      // The flame starts 0.02 below the top of the stick and so wraps its end.
      s.Push({0, 0.24f, 0});
      Flame(s, 1.2f);
      s.Back();
      return;
    case Tool::Bottle: {
      const Color glass = Color::Rgb(0x4F8A4C);
      s.Skin({{{0, -0.08f, 0}, 0.035f, 0.035f, glass},
              {{0, -0.08f, 0}, 0.045f, 0.045f, glass},
              {{0, 0.07f, 0}, 0.046f, 0.046f, glass},
              {{0, 0.12f, 0}, 0.018f, 0.018f, glass * 1.2f},
              {{0, 0.19f, 0}, 0.016f, 0.016f, glass * 1.2f},
              {{0, 0.19f, 0}, 0.018f, 0.018f, Plank},
              {{0, 0.22f, 0}, 0.016f, 0.016f, Plank},
              {{0, 0.222f, 0}, 0, 0, Plank}},
             9);
      // The label is just wider than the glass, 0.048 against 0.046, or it would vanish inside.
      s.Round({0, -0.03f, 0}, 0.048f, 0.07f, Cream, 1, 9);
      return;
    }
    case Tool::Sack:
      return Sack(s);
    case Tool::Dynamite:
      for (float x : {-0.025f, 0.025f}) s.Bar({x, -0.07f, 0.012f}, {x, 0.14f, 0.012f}, 0.026f, Red, 1, 8);
      s.Bar({0, -0.07f, -0.03f}, {0, 0.14f, -0.03f}, 0.026f, Red * 1.08f, 1, 8);
      s.Round({0, 0.05f, 0}, 0.062f, 0.025f, Coal, 1, 9);
      s.Skin({{{0, 0.14f, 0}, 0.007f, 0.007f, Cream},
              {{0.02f, 0.2f, 0}, 0.007f, 0.007f, Cream},
              {{0, 0.25f, 0}, 0.007f, 0.007f, Cream}},
             5);
      s.Push({0, 0.24f, 0}, 0, 0.45f);
      Flame(s, 1);
      s.Back();
      return;
    case Tool::Lasso:
      return Lasso(s);
    case Tool::Shield:
      return Shield(s, metal);
    case Tool::Rammer:
      s.Bar({0, -0.7f, 0}, {0, 0.72f, 0}, 0.016f, Timber, 1, 7);
      s.Skin({{{0, 0.68f, 0}, 0.03f, 0.03f, DarkWood},
              {{0, 0.69f, 0}, 0.055f, 0.055f, Cream * 0.85f},
              {{0, 0.83f, 0}, 0.055f, 0.055f, Cream * 0.9f},
              {{0, 0.85f, 0}, 0, 0, Cream}},
             9);
      return;
    case Tool::Flag:
      s.Bar({0, -0.72f, 0}, {0, 1.15f, 0}, 0.018f, DarkWood, 1, 7)
          .Egg({0, 1.18f, 0}, {0.035f, 0.04f, 0.035f}, Gold, 7);
      // The cloth runs sideways from the pole. Rings 0.012 by 0.26 make a thin sheet, and the
      // changing z gives it its ripple.
      s.Skin({{{0.015f, 0.86f, 0}, 0.012f, 0.26f, metal},
              {{0.16f, 0.88f, 0.03f}, 0.012f, 0.25f, metal},
              {{0.32f, 0.85f, -0.015f}, 0.012f, 0.25f, metal * 0.92f},
              {{0.46f, 0.87f, 0.02f}, 0.01f, 0.24f, metal}},
             6);
      return;
    case Tool::Whip:
      s.Bar({0, -0.06f, 0}, {0, 0.16f, 0}, 0.018f, DarkWood, 0.8f);
      s.Skin({{{0, 0.15f, 0}, 0.01f, 0.01f, Coal},
              {{0, 0.3f, -0.1f}, 0.009f, 0.009f, Coal},
              {{0, 0.2f, -0.28f}, 0.008f, 0.008f, Coal},
              {{0, -0.1f, -0.33f}, 0.007f, 0.007f, Coal},
              {{0, -0.3f, -0.22f}, 0.005f, 0.005f, Coal}},
             5);
      return;
    case Tool::Book:
      // The pages are 0.005 narrower than the cover on either side but lie 0.005 farther forward,
      // so they peep out at the front.
      s.Block({0, -0.02f, -0.07f}, {0.2f, 0.045f, 0.15f}, metal)
          .Block({0, -0.012f, -0.075f}, {0.19f, 0.03f, 0.15f}, Cream);
      return;
    case Tool::Flowers:
      for (int stem = 0; stem < 7; ++stem) {
        // The first stem stands in the middle and the other six 0.07 around it. Steps of 2.4
        // radians, close to the golden angle, keep them from lining up.
        const float turn = static_cast<float>(stem) * 2.4f, away = stem ? 0.07f : 0;
        const Vector3 at{away * std::sin(turn), 0.2f + 0.02f * static_cast<float>(stem % 3),
                         away * std::cos(turn)};
        s.Bar({0, -0.08f, 0}, at, 0.006f, DarkLeaf, 1, 4)
            .Egg(at, {0.04f, 0.035f, 0.04f}, stem % 3 ? Red : Color::Rgb(0xF08AA0), 7);
      }
      return;
    case Tool::Crate:
      s.Block({0, -0.05f, -0.16f}, {0.42f, 0.28f, 0.32f}, Plank).Beams(Timber, 0.045f);
      return;
  }
}
