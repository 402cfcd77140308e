/*
 * Builds a horse out of skins, eggs and bars inside a tree of named joints, so that a pose can
 * turn its limbs by name. The body comes first, then the legs, breastplate, saddle and tail, and
 * the neck and head last; each part closes the joints it opened, so the next one starts again from
 * the horse's own frame. Forward is negative z, and the hooves stand at height 0. The look gives
 * the colours and two choices: one flag for saddle and bridle, one for the armour of breast and
 * face.
 */
#include "engine/models/Beasts.h"

using namespace paint;
using namespace beasts;

namespace {

constexpr Color Rgb(uint32_t colour) {
  return Color::Rgb(colour);
}

// Builds one leg as two nested joints, so that turning the upper one carries the lower along. The
// heights add up to the ground: the upper joint is at 0.92, the lower one 0.4 beneath it and the
// sole 0.52 further down, and 0.92 - 0.4 - 0.52 = 0. Change one of them alone and the hoof floats
// or sinks.
void HorseLeg(Solids& s, const HorseLook& look, float side, bool isFront) {
  const Color coat = look.coat, low = Lerp(look.coat, look.mane, 0.35f);
  const float z = isFront ? -0.4f : 0.44f, out = isFront ? 0.15f : 0.17f;
  // The front legs bear the names of arms, and the negative side is Right. Trot, which moves the
  // marching horses, finds the joints by these names, so a new name here needs the same change
  // there or the leg stays stiff.
  s.Joint(isFront    ? side < 0 ? "armRight" : "armLeft"
          : side < 0 ? "legRight"
                     : "legLeft",
          {out * side, 0.92f, z});
  const float back = isFront ? 0 : 0.05f;
  s.Skin({{{0, -0.44f, back}, 0.05f, 0.055f, coat},
          {{0, -0.4f, back}, 0.068f, 0.076f, coat},
          {{0, -0.22f, back * 0.3f}, 0.092f, 0.115f, coat},
          {{0, -0.04f, 0}, 0.11f, 0.165f, coat},
          {{0, 0.1f, 0}, 0.07f, 0.12f, coat},
          {{0, 0.14f, 0}, 0, 0, coat}},
         9);
  s.Joint(isFront    ? side < 0 ? "foreRight" : "foreLeft"
          : side < 0 ? "shinRight"
                     : "shinLeft",
          {0, -0.4f, back});
  s.Skin({{{0, -0.42f, 0.005f}, 0.066f, 0.07f, low},
          {{0, -0.34f, 0.012f}, 0.06f, 0.064f, low},
          {{0, -0.2f, 0.01f}, 0.05f, 0.055f, low},
          {{0, -0.03f, 0}, 0.066f, 0.072f, coat},
          {{0, 0.04f, 0}, 0.05f, 0.055f, coat}},
         8);
  s.Skin({{{0, -0.52f, -0.02f}, 0, 0, Coal},
          {{0, -0.518f, -0.02f}, 0.094f, 0.1f, Coal},
          {{0, -0.41f, 0}, 0.07f, 0.074f, Coal * 1.2f}},
         9);
  // One Back for the lower joint and one for the upper; without both, the next leg would be built
  // inside this one.
  s.Back().Back();
}

void HorseHead(Solids& s, const HorseLook& look) {
  // A metal left at the default colour counts as not chosen, and the straps are then of brown
  // leather.
  const Color coat = look.coat, mane = look.mane,
              leather = look.metal == Color() ? Rgb(0x4A2E20) : look.metal;
  s.Joint("breast", {0, 1.2f, -0.44f});
  s.Skin({{{0, -0.16f, 0.06f}, 0.17f, 0.22f, coat},
          {{0, 0.08f, -0.06f}, 0.135f, 0.2f, coat},
          {{0, 0.3f, -0.2f}, 0.1f, 0.145f, coat},
          {{0, 0.48f, -0.3f}, 0.085f, 0.115f, coat},
          {{0, 0.56f, -0.34f}, 0.05f, 0.07f, coat}},
         11);
  s.Skin({{{-0.02f, 0.06f, 0.16f}, 0.03f, 0.05f, mane},
          {{-0.04f, 0.24f, 0.03f}, 0.06f, 0.1f, mane},
          {{-0.04f, 0.42f, -0.12f}, 0.07f, 0.11f, mane},
          {{-0.01f, 0.62f, -0.24f}, 0.05f, 0.07f, mane},
          {{0, 0.66f, -0.36f}, 0, 0, mane}},
         9);
  // Nested in the joint of the neck, so the head follows when the neck is turned.
  s.Joint("head", {0, 0.5f, -0.31f});
  s.Skin({{{0, 0.06f, 0.07f}, 0, 0, coat},
          {{0, 0.05f, 0.03f}, 0.08f, 0.085f, coat},
          {{0, 0.02f, -0.06f}, 0.098f, 0.13f, coat},
          {{0, -0.06f, -0.18f}, 0.08f, 0.105f, coat},
          {{0, -0.16f, -0.32f}, 0.062f, 0.076f, coat},
          {{0, -0.22f, -0.4f}, 0.066f, 0.074f, Lerp(coat, mane, 0.3f)},
          {{0, -0.26f, -0.46f}, 0.05f, 0.055f, Lerp(coat, mane, 0.4f)},
          {{0, -0.275f, -0.48f}, 0, 0, Lerp(coat, mane, 0.4f)}},
         11);
  s.Skin({{{0, 0.1f, -0.02f}, 0.04f, 0.03f, mane},
          {{0, 0.07f, -0.13f}, 0.03f, 0.02f, mane},
          {{0, 0, -0.22f}, 0, 0, mane}},
         6);
  s.Joint("eyes", {0, 0.02f, -0.12f});
  for (float side : {-1.0f, 1.0f})
    s.Egg({0.082f * side, 0, 0}, {0.02f, 0.028f, 0.03f}, Coal * 0.6f, 7)
        .Egg({0.098f * side, 0.01f, -0.008f}, {0.006f, 0.008f, 0.008f}, White, 5);
  s.Back();
  for (float side : {-1.0f, 1.0f}) {
    s.Egg({0.035f * side, -0.235f, -0.45f}, {0.016f, 0.016f, 0.02f}, Coal, 6);
    // The tilt changes its sign with the side, 12 degrees each way, so the two ears mirror each
    // other.
    s.Bend({0.05f * side, 0.1f, 0.02f}, {6, 0, -12 * side})
        .Skin({{{}, 0.03f, 0.02f, coat},
               {{0, 0.07f, 0}, 0.032f, 0.018f, coat},
               {{0, 0.15f, 0}, 0, 0, coat * 0.8f}},
              7)
        .Back();
    // Leaves the rest of this round out, so whatever an unsaddled horse needs as well has to be
    // built above it.
    if (!look.isSaddled) continue;  // the bridle
    // This strap ends at the very point where the next one begins, beside the muzzle; move both
    // points together.
    s.Bar({0.1f * side, 0.06f, 0}, {0.074f * side, -0.19f, -0.31f}, 0.01f, leather, 1, 5);
    s.Bar({0.074f * side, -0.19f, -0.31f}, {0.16f * side, 0.02f, 0.42f}, 0.008f, leather, 1, 5);
  }
  if (look.isSaddled)
    s.Bend({0, -0.165f, -0.325f}, {-36, 0, 0})
        .Skin({{{0, -0.012f, 0}, 0.07f, 0.085f, leather}, {{0, 0.012f, 0}, 0.071f, 0.087f, leather}}, 10)
        .Back();
  if (look.isArmoured)
    s.Skin({{{0, 0.09f, -0.02f}, 0.07f, 0.05f, look.metal},
            {{0, 0.04f, -0.16f}, 0.07f, 0.05f, look.metal * 1.08f},
            {{0, -0.08f, -0.32f}, 0.04f, 0.03f, look.metal},
            {{0, -0.12f, -0.36f}, 0, 0, look.metal}},
           9);
  s.Back().Back();
}

void Saddle(Solids& s, const HorseLook& look) {
  const Color leather = Rgb(0x7A4426);
  // Some sections share a place and differ only in colour, as the two at z 0.25 do. The change
  // then takes no length, and the border ends in a sharp line instead of fading into the blanket.
  s.Skin({{{0, 1.1f, 0.3f}, 0.27f, 0.285f, look.blanket * 0.85f},
          {{0, 1.1f, 0.29f}, 0.29f, 0.3f, look.metal == Color() ? Cream : look.metal},
          {{0, 1.1f, 0.25f}, 0.292f, 0.302f, look.metal == Color() ? Cream : look.metal},
          {{0, 1.1f, 0.25f}, 0.292f, 0.302f, look.blanket},
          {{0, 1.09f, -0.2f}, 0.286f, 0.305f, look.blanket},
          {{0, 1.09f, -0.2f}, 0.286f, 0.305f, look.metal == Color() ? Cream : look.metal},
          {{0, 1.09f, -0.24f}, 0.284f, 0.305f, look.metal == Color() ? Cream : look.metal},
          {{0, 1.09f, -0.25f}, 0.26f, 0.28f, look.blanket * 0.85f}},
         16);
  s.Skin({{{0, 1.42f, 0.24f}, 0, 0, leather},
          {{0, 1.42f, 0.22f}, 0.13f, 0.07f, leather * 1.1f},
          {{0, 1.37f, 0.12f}, 0.17f, 0.06f, leather},
          {{0, 1.36f, -0.04f}, 0.15f, 0.06f, leather},
          {{0, 1.42f, -0.13f}, 0.06f, 0.06f, leather * 1.1f},
          {{0, 1.47f, -0.15f}, 0, 0, leather}},
         10);
  for (float side : {-1.0f, 1.0f}) {
    s.Bar({0.27f * side, 1.2f, 0.02f}, {0.31f * side, 0.85f, -0.08f}, 0.016f, leather, 1, 5);
    // The stirrup reaches 0.04 to either side of the strap's lower end: from 0.27 to 0.35 on the
    // positive side.
    s.Bar({0.31f * side - 0.04f, 0.84f, -0.08f}, {0.31f * side + 0.04f, 0.84f, -0.08f}, 0.02f, Iron, 1, 6);
  }
}

}  // namespace

void beasts::Horse(Solids& s, const HorseLook& look) {
  const Color coat = look.coat;
  s.Joint("horse", {});
  s.Skin({{{0, 1.1f, 0.68f}, 0, 0, coat},
          {{0, 1.1f, 0.64f}, 0.15f, 0.17f, coat},
          {{0, 1.09f, 0.5f}, 0.255f, 0.27f, coat},
          {{0, 1.07f, 0.28f}, 0.265f, 0.275f, coat},
          {{0, 1.05f, 0}, 0.26f, 0.275f, coat},
          {{0, 1.07f, -0.28f}, 0.25f, 0.29f, coat},
          {{0, 1.08f, -0.46f}, 0.21f, 0.26f, coat},
          {{0, 1.06f, -0.58f}, 0.1f, 0.14f, coat},
          {{0, 1.06f, -0.61f}, 0, 0, coat}},
         14);
  for (float side : {-1.0f, 1.0f}) {
    HorseLeg(s, look, side, true);
    HorseLeg(s, look, side, false);
  }
  // The last two sections share z -0.34, but the second is narrower and darker, so the plate turns
  // inward there and shows a shaded rim.
  if (look.isArmoured)
    s.Skin({{{0, 1.06f, -0.64f}, 0, 0, look.metal},
            {{0, 1.06f, -0.63f}, 0.14f, 0.19f, look.metal},
            {{0, 1.07f, -0.5f}, 0.25f, 0.31f, look.metal},
            {{0, 1.07f, -0.34f}, 0.3f, 0.345f, look.metal * 1.06f},
            {{0, 1.07f, -0.34f}, 0.24f, 0.28f, look.metal * 0.7f}},
           14);
  // Has to be called while the horse's joint is the innermost one, since the saddle is given in
  // the measures of the body.
  if (look.isSaddled) Saddle(s, look);
  s.Joint("tail", {0, 1.24f, 0.62f});
  s.Skin({{{0, 0, -0.02f}, 0.035f, 0.035f, look.mane},
          {{0, -0.04f, 0.08f}, 0.05f, 0.05f, look.mane},
          {{0, -0.25f, 0.16f}, 0.07f, 0.07f, look.mane},
          {{0, -0.52f, 0.17f}, 0.065f, 0.06f, look.mane},
          {{0, -0.72f, 0.14f}, 0, 0, look.mane}},
         8);
  s.Back();
  HorseHead(s, look);
  s.Back();
}

// Moves to the rider's place, 0.6 up and at 0.94 of the size, and leaves that frame open: the
// caller builds the rider in it and then calls Back once.
void beasts::Mount(Solids& s) {
  s.Push({0, 0.6f, 0.04f}, 0, 0.94f);
}
