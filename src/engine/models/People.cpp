/*
 * Builds a person out of skins, eggs, blocks and bars, joint by joint, from the choices in a Look.
 * Person opens the hip, hangs the legs on it, adds the trunk or a gown, and then sets arms and
 * head on the breast that is still open. Joint, Push and Bend each open a frame for what follows,
 * and each needs its own Back, so the calls must balance through all the helpers. The names given
 * to the joints are those that the tables of motions address. Sides are -1 for right and 1 for
 * left, and the front is towards negative z.
 */
#include "engine/models/People.h"

using namespace paint;
using namespace people;

namespace {

// Heights of the joints; limbs are built around them.
constexpr float kHip = 0.86f, kWaist = 0.12f, kNeck = 0.41f, kShoulder = 0.315f, kKnee = 0.42f;

// Decides two things that must agree: Leg leaves out thigh and knee, and Person builds a Gown in
// place of Trunk and Front.
bool HasSkirt(const Look& look) {
  return look.cut == Coat::Dress || look.cut == Coat::Gown || look.cut == Coat::Habit;
}

// Who is seen from near is rounder.
int Sides(const Look& look, int sides) {
  return look.features ? sides * 2 : sides;
}

// Stands on the ground at y 0, with the rings running from the heel at z 0.085 to the toe at
// -0.215. The last ring has no radius and so closes the tip. Heel and sole are separate, darker
// blocks.
void Boot(Solids& s, Color boot) {
  s.Skin({{{0, 0.05f, 0.085f}, 0.03f, 0.035f, boot * 0.8f},
          {{0, 0.058f, 0.06f}, 0.056f, 0.055f, boot * 0.85f},
          {{0, 0.062f, -0.03f}, 0.064f, 0.06f, boot * 0.9f},
          {{0, 0.05f, -0.12f}, 0.064f, 0.046f, boot * 0.9f},
          {{0, 0.038f, -0.185f}, 0.046f, 0.032f, boot * 0.88f},
          {{0, 0.032f, -0.215f}, 0, 0, boot * 0.85f}},
         8);
  s.Block({0, 0, 0.05f}, {0.085f, 0.035f, 0.08f}, boot * 0.55f);
  s.Block({0, 0, -0.1f}, {0.095f, 0.016f, 0.17f}, boot * 0.55f);
}

void Leg(Solids& s, const Look& look, float side) {
  const bool isRight = side < 0;
  // A rider's thigh is lifted by 68 and spread to the side; the shin then bends back by 72, so
  // that it hangs within a few degrees of upright.
  const Vector3 thigh = look.isRiding ? Vector3(68, -24 * side, 0) : Vector3(0, 0, 3 * side);
  const float thick = look.isWoman ? 0.8f : 0.9f + 0.1f * look.width;
  // Longer legs lengthen the thigh alone. The hip is at 0.86 times legLength, and the knee stays
  // 0.44 above the ground: a legLength of 1 gives a thigh of 0.42, and 1.1 gives 0.506. Boot and
  // shin can therefore have fixed heights.
  const float knee = kHip * look.legLength - (kHip - kKnee);
  s.Joint(isRight ? "legRight" : "legLeft", {0.1f * thick * side, 0, 0}, thigh);
  if (!HasSkirt(look)) {
    s.Skin({{{0, -knee, 0}, 0.07f * thick, 0.072f * thick, look.legs * 0.96f},
            {{0, -0.5f * knee, -0.005f}, 0.086f * thick, 0.094f * thick, look.legs},
            {{0, -0.04f, 0}, 0.094f * thick, 0.108f * thick, look.legs},
            {{0, 0.04f, 0}, 0.07f * thick, 0.08f * thick, look.legs}},
           9);
  }
  s.Joint(isRight ? "shinRight" : "shinLeft", {0, -knee, 0}, {look.isRiding ? -72.0f : 0.0f, 0, 0});
  // Goes from the knee down to the sole, by the same 0.44, so that boot and shaft are measured
  // from the ground.
  s.Push({0, kKnee - kHip, 0}, 8 * -side, 1);
  Boot(s, look.boot);
  const Color cuff = look.boot * 1.12f;
  const float t = thick;
  // Rings repeated at one height make hard edges: at 0.36 the colour changes to the cuff without
  // blending, and at 0.385 the skin turns inwards and closes in a darker shade.
  s.Skin({{{0, 0.06f, 0.03f}, 0.058f * t, 0.062f * t, look.boot},
          {{0, 0.14f, 0.022f}, 0.062f * t, 0.068f * t, look.boot},
          {{0, 0.27f, 0.008f}, 0.084f * t, 0.09f * t, look.boot},
          {{0, 0.36f, 0}, 0.094f * t, 0.098f * t, look.boot},
          {{0, 0.36f, 0}, 0.094f * t, 0.098f * t, cuff},
          {{0, 0.385f, 0}, 0.1f * t, 0.104f * t, cuff},
          {{0, 0.385f, 0}, 0.1f * t, 0.104f * t, look.boot * 0.6f},
          {{0, 0.385f, 0}, 0, 0, look.boot * 0.6f}},
         9);
  // Sits right at the knee joint and fills the gap that opens between thigh and boot when the shin
  // bends.
  if (!HasSkirt(look)) s.Egg({0, 0.44f, 0}, {0.074f * t, 0.08f, 0.076f * t}, look.legs * 0.96f, 8);
  s.Back().Back().Back();
}

// One whose fingers can be told apart, a little bent.
void Hand(Solids& s, Color skin, float side) {
  s.Skin({{{0, -0.1f, -0.004f}, 0.017f, 0.038f, skin},
          {{0, -0.075f, -0.003f}, 0.021f, 0.041f, skin},
          {{0, -0.04f, 0}, 0.022f, 0.034f, skin},
          {{0, 0.0f, 0}, 0.022f, 0.025f, skin},
          {{0, 0.02f, 0}, 0.026f, 0.027f, skin}},
         12);
  constexpr float kLengths[] = {0.078f, 0.092f, 0.086f, 0.066f};
  for (int finger = 0; finger < 4; ++finger) {
    const auto f = static_cast<float>(finger);
    // Finger 0 lies next to the thumb. The spread is symmetric about 1.5, from -0.009 to 0.009, so
    // the fingers fan out from the middle of the hand.
    const float z = -0.0315f + 0.0185f * f, length = kLengths[finger], spread = 0.006f * (f - 1.5f);
    const float bend = (0.008f + 0.003f * f) * -side;
    // Runs from the closed tip up to a root at -0.09, which is inside the palm that ends at -0.1,
    // so no seam shows.
    s.Skin({{{bend * 1.7f, -0.098f - length, z + spread * 1.6f}, 0, 0, skin},
            {{bend * 1.6f, -0.094f - length, z + spread * 1.5f}, 0.0058f, 0.0058f, skin},
            {{bend, -0.1f - length * 0.55f, z + spread}, 0.0088f, 0.0086f, skin},
            {{0, -0.09f, z}, 0.0102f, 0.0098f, skin}},
           8);
  }
  s.Skin({{{0.03f * -side, -0.112f, -0.066f}, 0, 0, skin},
          {{0.029f * -side, -0.106f, -0.063f}, 0.0075f, 0.0075f, skin},
          {{0.022f * -side, -0.075f, -0.047f}, 0.0108f, 0.0108f, skin},
          {{0.006f * -side, -0.035f, -0.022f}, 0.0135f, 0.0135f, skin}},
         9);
}

void Fist(Solids& s, Color skin, float side, bool isOpen) {
  if (isOpen) {
    s.Skin({{{0, -0.2f, -0.005f}, 0, 0, skin},
            {{0, -0.195f, -0.005f}, 0.013f, 0.026f, skin},
            {{0, -0.165f, -0.004f}, 0.018f, 0.04f, skin},
            {{0, -0.09f, 0}, 0.024f, 0.048f, skin},
            {{0, -0.03f, 0}, 0.024f, 0.03f, skin},
            {{0, 0.02f, 0}, 0.026f, 0.028f, skin}},
           8);
    s.Bar({0.012f * -side, -0.05f, -0.03f}, {0.028f * -side, -0.115f, -0.07f}, 0.017f, skin, 0.7f);
    return;
  }
  s.Egg({0, -0.055f, -0.008f}, {0.05f, 0.062f, 0.058f}, skin, 8);
  s.Egg({0.026f * -side, -0.055f, -0.055f}, {0.02f, 0.032f, 0.022f}, skin * 1.03f, 6);
}

// The angles in Held are written once for both arms: those that lead sideways are multiplied by
// side, while lifting the arm and bending the elbow are not. Vest and Armour show the sleeves of
// the shirt, and a Gown leaves the upper arm bare, with the trim as gloves down to the hand.
void Arm(Solids& s, const Look& look, const Held& held, float side) {
  const bool isRight = side < 0, isBare = look.cut == Coat::Gown;
  const float thick = look.isWoman ? 0.78f : 0.9f + 0.1f * look.width;
  const Color bare = people::Sheer(look);
  const Color sleeve = look.cut == Coat::Vest || look.cut == Coat::Armour ? look.shirt : look.coat;
  const float reach = (look.isWoman ? 0.168f : 0.2f + 0.025f * look.width);
  s.Joint(isRight ? "armRight" : "armLeft", {reach * side, kShoulder, 0}, {held.arm.x, 0, held.arm.y * side});
  const float t = 0.074f * thick;
  s.Skin({{{0, -0.275f, 0}, t * 0.82f, t * 0.84f, isBare ? bare : sleeve},
          {{0, -0.14f, 0}, t * 0.98f, t, isBare ? bare : sleeve},
          {{0, -0.03f, 0}, t * 1.12f, t * 1.16f, sleeve},
          {{0, 0.035f, 0}, t * 0.98f, t * 1.05f, sleeve},
          {{-0.01f * side, 0.07f, 0}, t * 0.5f, t * 0.55f, sleeve},
          {{-0.015f * side, 0.08f, 0}, 0, 0, sleeve}},
         Sides(look, 9));
  if (isBare || look.cut == Coat::Dress)  // a little puff
    s.Egg({0, -0.03f, 0}, {t * 1.5f, 0.085f, t * 1.55f}, look.coat, Sides(look, 9));
  s.Joint(isRight ? "foreRight" : "foreLeft", {0, -0.275f, 0}, {held.elbow, held.arm.z * side, 0});
  const float w = 0.046f * thick;
  const Color lower = isBare ? look.trim : sleeve;  // long gloves
  // Fills the elbow, so that no gap shows when the forearm bends.
  s.Egg({0, 0, 0}, {t * 0.84f, t * 0.84f, t * 0.86f}, isBare ? bare : sleeve, Sides(look, 8));
  s.Skin({{{0, -0.235f, 0}, w, w, lower},
          {{0, -0.1f, 0}, t * 0.84f, t * 0.84f, lower},
          {{0, -0.02f, 0}, t * 0.84f, t * 0.85f, lower}},
         Sides(look, 9));
  if (!isBare) {
    const float c = w * 1.3f;
    s.Skin({{{0, -0.24f, 0}, w * 0.7f, w * 0.7f, look.trim},
            {{0, -0.24f, 0}, c, c, look.trim},
            {{0, -0.24f, 0}, c, c, look.trim},
            {{0, -0.185f, 0}, c * 1.08f, c * 1.08f, look.trim},
            {{0, -0.185f, 0}, c * 1.08f, c * 1.08f, look.trim},
            {{0, -0.185f, 0}, w * 0.8f, w * 0.8f, look.trim}},
           Sides(look, 9));
  }
  s.Joint(isRight ? "handRight" : "handLeft", {0, -0.245f, 0});
  const Color hand = isBare ? look.trim : look.skin;
  if (look.features && held.tool == Tool::None) {
    Hand(s, hand, side);
  } else {
    // A hand with a tool is always closed around it; an empty one is open for a woman and a fist
    // for others.
    Fist(s, hand, side, look.isWoman && held.tool == Tool::None);
  }
  if (held.tool != Tool::None) {
    // Moves to the middle of the fist first; held.turned then applies within the frame that
    // Upright has set.
    s.Bend({0, -0.055f, -0.005f}, s.Upright()).Bend({}, held.turned);
    Hold(s, held);
    s.Back().Back();
  }
  s.Back().Back().Back();
}

void Tails(Solids& s, const Look& look) {
  const float w = 0.9f + 0.1f * look.width;
  const Color coat = look.coat * 0.94f;
  // Leaves before the joint is opened, so there is no Back to make up for. Other cuts thus have no
  // "skirt", and the keys for it find no limb here.
  if (look.cut != Coat::Frock && look.cut != Coat::Jacket) return;
  s.Joint("skirt", {});
  if (look.cut == Coat::Frock) {
    s.Skin({{{0, -0.42f, 0.03f}, 0.24f * w, 0.2f, coat * 0.85f},
            {{0, -0.42f, 0.03f}, 0.265f * w, 0.225f, coat},
            {{0, -0.42f, 0.03f}, 0.265f * w, 0.225f, coat},
            {{0, -0.2f, 0.015f}, 0.245f * w, 0.198f, coat},
            {{0, 0.0f, 0}, 0.215f * w, 0.165f, coat},
            {{0, 0.1f, 0}, 0.182f * w, 0.138f, coat}},
           14);
    // It stands open in front.
    s.Skin({{{0, -0.425f, -0.13f}, 0.08f, 0.085f, look.legs * 0.7f},
            {{0, -0.2f, -0.12f}, 0.052f, 0.075f, look.legs * 0.75f},
            {{0, 0.03f, -0.115f}, 0.012f, 0.05f, look.legs * 0.8f}},
           8);
  } else {
    s.Skin({{{0, -0.12f, 0.01f}, 0.19f * w, 0.15f, coat * 0.85f},
            {{0, -0.12f, 0.01f}, 0.232f * w, 0.182f, coat},
            {{0, -0.12f, 0.01f}, 0.232f * w, 0.182f, coat},
            {{0, 0.0f, 0}, 0.212f * w, 0.16f, coat},
            {{0, 0.1f, 0}, 0.182f * w, 0.138f, coat}},
           14);
  }
  s.Back();
}

// Leaves the "breast" joint open on purpose: Front, the arms and the head are built in its frame,
// and Person closes it. Gown has to end in the same state, since the same lines follow both.
void Trunk(Solids& s, const Look& look) {
  const float w = 0.86f + 0.14f * look.width, belly = 0.8f + 0.2f * look.width;
  const Color coat = look.coat;
  s.Skin({{{0, -0.11f, 0.005f}, 0.12f * w, 0.1f * belly, look.legs},
          {{0, -0.06f, 0.005f}, 0.178f * w, 0.132f * belly, look.legs},
          {{0, 0.02f, 0}, 0.182f * w, 0.134f * belly, look.legs},
          {{0, 0.1f, 0}, 0.17f * w, 0.128f * belly, look.legs}},
         12);
  Tails(s, look);
  Band(s, {0, 0.085f, 0}, {0.186f * w, 0.145f * belly}, 0.06f, Color::Rgb(0x4A2E20));
  s.Block({0, 0.055f, -0.15f * belly}, {0.07f, 0.06f, 0.02f}, Gold);
  s.Joint("breast", {0, kWaist, 0});
  s.Skin({{{0, -0.04f, 0}, 0.165f * w, 0.125f * belly, coat},
          {{0, 0.08f, -0.002f}, 0.178f * w, 0.136f * belly, coat},
          {{0, 0.2f, -0.004f}, 0.208f * w, 0.148f * (0.5f + 0.5f * belly), coat},
          {{0, 0.29f, 0}, 0.215f * w, 0.138f, coat},
          {{0, 0.35f, 0.005f}, 0.175f * w, 0.112f, coat},
          {{0, 0.4f, 0.01f}, 0.095f, 0.085f, coat},
          {{0, 0.42f, 0.01f}, 0.07f, 0.07f, coat}},
         14);
}

// What a coat shows in front, in the frame of the breast.
void Front(Solids& s, const Look& look) {
  // The same measure as in Trunk. What lies on the belly is pushed forward by it, so that buttons
  // and shirt do not sink into a stout person.
  const float belly = 0.8f + 0.2f * look.width;
  if (look.cut == Coat::Shirt) {
    for (float y : {0.06f, 0.15f, 0.24f})
      s.Egg({0, y, -0.142f * belly}, {0.011f, 0.011f, 0.01f}, look.trim, 6);
  } else if (look.cut == Coat::Armour) {
    s.Skin({{{0, 0.02f, 0}, 0.18f, 0.15f, look.coat * 1.05f},
            {{0, 0.1f, -0.012f}, 0.19f, 0.165f, look.coat * 1.1f},
            {{0, 0.22f, -0.015f}, 0.216f, 0.175f, look.coat * 1.15f},
            {{0, 0.32f, 0}, 0.19f, 0.14f, look.coat * 1.1f},
            {{0, 0.36f, 0}, 0.14f, 0.11f, look.coat}},
           14);
    s.Skin({{{0, 0.05f, -0.165f}, 0.012f, 0.01f, look.trim},
            {{0, 0.2f, -0.192f}, 0.016f, 0.01f, look.trim},
            {{0, 0.33f, -0.135f}, 0.012f, 0.01f, look.trim}},
           6);
  } else {
    // The shirt in the opening, and lapels beside it.
    s.Skin({{{0, -0.01f, -0.121f * belly}, 0.035f, 0.02f, look.shirt},
            {{0, 0.1f, -0.13f * belly}, 0.045f, 0.024f, look.shirt},
            {{0, 0.24f, -0.134f * belly}, 0.06f, 0.03f, look.shirt},
            {{0, 0.36f, -0.085f}, 0.055f, 0.04f, look.shirt},
            {{0, 0.39f, -0.07f}, 0, 0, look.shirt}},
           8);
    // The upper points use half of the belly's growth, as the ring of Trunk at 0.2 does; change
    // both together or the lapels leave the cloth.
    for (float side : {-1.0f, 1.0f}) {
      // Along the breast, which stands out in the middle.
      s.Skin({{{0.036f * side, 0.02f, -0.132f * belly}, 0.013f, 0.014f, look.trim},
              {{0.054f * side, 0.18f, -0.144f * (0.5f + 0.5f * belly)}, 0.015f, 0.014f, look.trim},
              {{0.068f * side, 0.29f, -0.134f}, 0.017f, 0.014f, look.trim},
              {{0.076f * side, 0.345f, -0.11f}, 0.018f, 0.014f, look.trim}},
             6);
    }
  }
  if (look.hasStraps) Band(s, {0, 0.17f, -0.005f}, {0.262f, 0.172f}, 0.045f, look.band, 38);
  if (look.hasBadge)
    s.Bend({0.12f, 0.22f, -0.155f}, {-84, 0, 0}).Round({}, 0.05f, 0.02f, Gold, 0.8f, 5).Back();
  if (look.hasScarf) {
    s.Egg({0, 0.405f, -0.01f}, {0.125f, 0.055f, 0.115f}, look.scarf, 10);
    s.Skin({{{0, 0.25f, -0.165f}, 0, 0, look.scarf * 0.9f},
            {{0, 0.33f, -0.15f}, 0.055f, 0.016f, look.scarf * 0.95f},
            {{0, 0.41f, -0.105f}, 0.09f, 0.03f, look.scarf}},
           8);
  }
  if (look.hasEpaulettes) {
    for (float side : {-1.0f, 1.0f})
      s.Bend({0.215f * side, 0.378f, 0}, {0, 0, -16 * side}).Egg({}, {0.09f, 0.03f, 0.08f}, Gold, 9).Back();
  }
  if (look.hasPack) {
    s.Block({0, 0.04f, 0.2f}, {0.28f, 0.28f, 0.12f}, Timber, 0.94f);
    s.Bar({-0.17f, 0.37f, 0.2f}, {0.17f, 0.37f, 0.2f}, 0.05f, look.scarf * 0.8f, 1, 8);
  }
  if (look.hasCape)
    s.Skin({{{0, -0.62f, 0.22f}, 0.34f, 0.09f, look.scarf * 0.8f},
            {{0, -0.2f, 0.16f}, 0.29f, 0.08f, look.scarf * 0.9f},
            {{0, 0.3f, 0.09f}, 0.24f, 0.09f, look.scarf},
            {{0, 0.4f, 0.04f}, 0.12f, 0.1f, look.scarf}},
           12);
}

}  // namespace

// The doubled rings give the band sharp edges, and the first, darker one makes its underside. The
// tilt turns it about z, which makes a belt into a strap across the breast.
void people::Band(Solids& s, Vector3 at, Vector2 size, float height, Color color, float tilt) {
  s.Bend(at, {0, 0, tilt});
  s.Skin({{{0, -height / 2, 0}, size.x * 0.9f, size.y * 0.9f, color * 0.8f},
          {{0, -height / 2, 0}, size.x, size.y, color},
          {{0, -height / 2, 0}, size.x, size.y, color},
          {{0, height / 2, 0}, size.x, size.y, color},
          {{0, height / 2, 0}, size.x, size.y, color},
          {{0, height / 2, 0}, size.x * 0.9f, size.y * 0.9f, color}},
         14);
  s.Back();
}

void people::Person(Solids& s, const Look& look) {
  s.Joint("hip", {0, kHip * look.legLength, 0});
  for (float side : {-1.0f, 1.0f}) Leg(s, look, side);
  if (HasSkirt(look)) {
    Gown(s, look);
  } else {
    Trunk(s, look);
    Front(s, look);
  }
  Arm(s, look, look.right, -1);
  Arm(s, look, look.left, 1);
  s.Joint("head", {0, kNeck, 0});
  // The size of the head is set inside its joint, so the neck stays where it is whatever the
  // scale.
  s.Push({}, 0, look.head);
  Head(s, look);
  // Closes, from the inside out, the scaling, the head, the breast left open by the trunk or gown,
  // and the hip.
  s.Back().Back().Back().Back();
}
