/*
 * Builds animals out of skins over rings, eggs and bars, hung on named joints. The four-legged
 * ones share one recipe: a Beast holds measures and colours, and Make turns it into trunk, legs,
 * tail, neck and head. Snake, eagle and worm have code of their own. beasts::Make chooses by kind
 * and adds horns to some, and a table at the end hands several kinds to Models. Joint, Push and
 * Bend open a place that later parts are measured from until Back closes it, so the calls have to
 * balance. Forward is -z, up is y, and side -1 is the right.
 */
#include "engine/models/Beasts.h"

#include "engine/models/Models.h"

using namespace paint;
using namespace beasts;

namespace {

constexpr Color Rgb(uint32_t colour) {
  return Color::Rgb(colour);
}

enum class Ear { Pointed, Round, Drooping };

// A beast on four paws, in metres or so. Its joints are named like a person's: the front legs are its arms.
struct Beast {
  // back colours the trunk, legs and skull, face the cheeks and the inside of the ears, tip the
  // last part of the tail; belly is also the ruff's colour.
  Color back, belly, face, paw, tip;
  Color eyes = Rgb(0xF0B030);
  float length = 1, shoulder = 0.6f;  // from chest to rump; the back's height
  // chest and waist are half thicknesses: the trunk hangs down from the shoulder by twice as much.
  // The wolf's chest of 0.21 under a shoulder of 0.84 ends about 0.42 above the ground. leg is the
  // radius that legs and paws are multiples of.
  float chest = 0.18f, waist = 0.14f, leg = 0.045f;
  float neck = 0.3f, raised = 40;  // and how steeply it rises, in degrees
  // The skull's radius, the length of the nose ahead of it and the nose's radius.
  float head = 0.15f, snout = 0.17f, muzzle = 0.055f;
  Ear ear = Ear::Pointed;
  float earSize = 0.13f;
  // A length of 0 or less leaves the tail out. tailDrop is in degrees below level, so 0 would
  // point straight back.
  float tail = 0.45f, bush = 0.06f, tailDrop = 50;
  bool showsTeeth = false, hasRuff = false, hasHump = false, isCattle = false;
};

// y is the ground as seen from the joint in use. The two large front rings lie as high above it as
// they are half high, 0.8 r and 0.62 r, so the sole rests flat on it. A ring of radius 0 closes
// the skin at either end.
void Paw(Solids& s, const Beast& b, float y) {
  const float r = b.leg;
  s.Skin({{{0, y + r * 0.7f, r * 1.1f}, 0, 0, b.paw},
          {{0, y + r * 0.75f, r * 0.8f}, r * 0.9f, r * 0.7f, b.paw},
          {{0, y + r * 0.8f, -r * 0.5f}, r * 1.15f, r * 0.8f, b.paw},
          {{0, y + r * 0.62f, -r * 1.7f}, r * 1.1f, r * 0.62f, b.paw},
          {{0, y + r * 0.45f, -r * 2.3f}, 0, 0, b.paw * 0.85f}},
         8);
}

void FrontLeg(Solids& s, const Beast& b, float side) {
  // The joint sits 0.75 of the chest below the back and the skin rises 0.65 above it, so the leg's
  // top ends inside the trunk, 0.1 of the chest under the back.
  const float high = b.shoulder - b.chest * 0.75f, r = b.leg;
  s.Joint(side < 0 ? "armRight" : "armLeft", {b.chest * 0.62f * side, high, -b.length * 0.34f});
  // Negative, as it is measured down from the joint. The wolf's joint is 0.6825 high, its knee
  // 0.3276 lower, and the paw another 0.3549 lower, which is the ground.
  const float knee = -high * 0.48f;
  s.Skin({{{0, knee, 0.01f}, r, r * 1.05f, b.back * 0.95f},
          {{0, knee * 0.45f, 0.02f}, r * 1.45f, r * 1.9f, b.back},
          {{0, 0.02f, 0.01f}, r * 1.5f, r * 2.6f, b.back},
          {{0, b.chest * 0.5f, 0}, r * 0.9f, r * 1.7f, b.back},
          {{0, b.chest * 0.65f, 0}, 0, 0, b.back}},
         9);
  s.Joint(side < 0 ? "foreRight" : "foreLeft", {0, knee, 0});
  // The lower leg reaches 0.8 r above the knee into the upper one, so that no gap opens as soon as
  // the joint turns.
  s.Skin({{{0, -high - knee + r * 0.6f, 0}, r * 0.88f, r * 0.88f, b.paw},
          {{0, (-high - knee) * 0.45f, 0.005f}, r * 0.84f, r * 0.9f, b.back * 0.95f},
          {{0, r * 0.8f, 0.01f}, r, r * 1.05f, b.back * 0.95f}},
         8);
  Paw(s, b, -high - knee);
  s.Back().Back();
}

void HindLeg(Solids& s, const Beast& b, float side) {
  const float high = b.shoulder - b.waist * 0.8f, r = b.leg;
  s.Joint(side < 0 ? "legRight" : "legLeft", {b.waist * 0.66f * side, high, b.length * 0.36f});
  const float knee = -high * 0.42f;
  s.Skin({{{0, knee - r * 0.8f, -r * 0.8f}, r * 0.8f, r * 0.8f, b.back * 0.95f},
          {{0, knee, -r * 0.9f}, r * 1.15f, r * 1.35f, b.back * 0.95f},
          {{0, knee * 0.5f, -r * 0.5f}, r * 1.6f, r * 2.6f, b.back},
          {{0, 0.02f, 0}, r * 1.6f, r * 3.0f, b.back},
          {{0, b.waist * 0.45f, 0}, r * 1.0f, r * 1.9f, b.back},
          {{0, b.waist * 0.6f, 0}, 0, 0, b.back}},
         9);
  // The knee lies 0.9 r ahead of the joint above, and the shin runs back to 2.1 r behind the knee
  // before it comes forward again. This makes the bend of a hind leg.
  s.Joint(side < 0 ? "shinRight" : "shinLeft", {0, knee, -r * 0.9f});
  // The ground as seen from the knee: both drops together make up high, whatever share the knee
  // takes.
  const float foot = -high - knee;
  s.Skin({{{0, foot + r * 0.6f, r * 1.4f}, r * 0.9f, r * 0.9f, b.paw},
          {{0, foot * 0.52f, r * 2.1f}, r * 0.78f, r * 0.95f, b.back * 0.95f},
          {{0, foot * 0.22f, r * 0.9f}, r * 0.95f, r * 1.1f, b.back * 0.95f},
          {{0, r * 0.5f, 0}, r * 1.1f, r * 1.2f, b.back * 0.95f}},
         8);
  // Paw builds around the place in use, so it has to be moved back to the shin's lower end first.
  s.Push({0, 0, r * 1.2f});
  Paw(s, b, foot);
  s.Back().Back().Back();
}

void Ears(Solids& s, const Beast& b) {
  const float h = b.head, e = b.earSize;
  for (float side : {-1.0f, 1.0f}) {
    if (b.ear == Ear::Round) {
      // The pale inner egg sits 0.3 e ahead and is 0.35 e deep, so it reaches 0.65 e, past the 0.5
      // e of the outer one, and shows in front.
      s.Egg({h * 0.72f * side, h * 0.72f, h * 0.25f}, {e, e, e * 0.5f}, b.back, 8)
          .Egg({h * 0.72f * side, h * 0.7f, h * 0.25f - e * 0.3f}, {e * 0.6f, e * 0.6f, e * 0.35f}, b.face,
               7);
      continue;
    }
    // Drooping ears are pointed ones that lean back by 20 degrees instead of 4. The sign of side
    // makes both lean outwards.
    s.Bend({h * 0.52f * side, h * 0.55f, h * 0.3f}, {b.ear == Ear::Drooping ? 20.0f : 4.0f, 0, -14 * side});
    // The second, paler skin comes out 0.04 e in front of the first; further back it would vanish
    // inside it.
    s.Skin({{{}, e * 0.42f, e * 0.22f, b.back},
            {{0, e * 0.45f, 0}, e * 0.38f, e * 0.17f, b.back},
            {{0, e * 1.15f, 0}, 0, 0, b.back * 0.7f}},
           7)
        .Skin({{{0, 0, -e * 0.12f}, e * 0.26f, e * 0.14f, b.face * 0.85f},
               {{0, e * 0.45f, -e * 0.1f}, e * 0.23f, e * 0.11f, b.face * 0.85f},
               {{0, e * 0.95f, 0}, 0, 0, b.face * 0.85f}},
              6);
    s.Back();
  }
}

// Around the skull's middle, looking forward.
void HeadOf(Solids& s, const Beast& b) {
  // tip is where the nose ends, counted from the skull's middle, -0.355 for the wolf. Rings at 0.9
  // and 0.93 of it have to stay ahead of those at -0.95 h and -h, or the skin would fold back. So
  // a snout must be longer than about 0.08 h; the puma's 0.055 on a head of 0.155 is enough.
  const float h = b.head, tip = -h - b.snout, m = b.muzzle;
  s.Skin({{{0, 0, h * 0.95f}, 0, 0, b.back},
          {{0, 0.01f, h * 0.7f}, h * 0.68f, h * 0.66f, b.back},
          {{0, 0.015f, 0}, h, h * 0.92f, b.back},
          {{0, 0, -h * 0.6f}, h * 0.78f, h * 0.7f, b.back},
          {{0, -h * 0.15f, -h * 0.95f}, m * 1.25f, m * 1.2f, b.back * 1.05f},
          {{0, -h * 0.24f, tip * 0.9f}, m, m * 0.9f, b.back * 1.08f},
          {{0, -h * 0.26f, tip}, 0, 0, b.back}},
         11);
  // Cheeks and jaw are lighter.
  s.Skin({{{0, -h * 0.3f, h * 0.35f}, h * 0.3f, h * 0.3f, b.face},
          {{0, -h * 0.34f, -h * 0.2f}, h * 0.82f, h * 0.56f, b.face},
          {{0, -h * 0.36f, -h * 0.75f}, h * 0.6f, h * 0.42f, b.face},
          {{0, -h * 0.4f, -h}, m * 1.12f, m * 0.95f, b.face},
          {{0, -h * 0.42f, tip * 0.93f}, m * 0.85f, m * 0.7f, b.face},
          {{0, -h * 0.42f, tip * 0.98f}, 0, 0, b.face}},
         10);
  // Cattle get two nostrils set apart on the muzzle instead of one nose in the middle.
  if (b.isCattle) {
    for (float side : {-1.0f, 1.0f})
      s.Egg({m * 0.5f * side, -h * 0.22f, tip * 0.95f}, {m * 0.16f, m * 0.2f, m * 0.16f}, Coal * 0.5f, 7);
  } else {
    s.Egg({0, -h * 0.14f, tip * 0.985f}, {m * 0.5f, m * 0.42f, m * 0.4f}, Coal * 0.6f, 8);
  }
  // The mouth is a dark thread from one corner round the tip to the other. Its thickness is fixed
  // and doesn't grow with the head.
  s.Skin({{{-m * 0.85f, -h * 0.42f - m * 0.1f, tip * 0.72f}, 0.004f, 0.004f, Coal},
          {{0, -h * 0.42f - m * 0.2f, tip * 1.0f}, 0.006f, 0.006f, Coal},
          {{m * 0.85f, -h * 0.42f - m * 0.1f, tip * 0.72f}, 0.004f, 0.004f, Coal}},
         5);
  if (b.showsTeeth)
    for (float side : {-1.0f, 1.0f})
      s.Bar({m * 0.55f * side, -h * 0.42f, tip * 0.9f}, {m * 0.55f * side, -h * 0.42f - m * 0.8f, tip * 0.9f},
            m * 0.2f, White, 0.1f, 5);
  // Both eyes hang on one joint and so move together. The brows are added after it is closed and
  // stay with the head.
  s.Joint("eyes", {0, h * 0.24f, -h * 0.72f});
  for (float side : {-1.0f, 1.0f}) {
    const float x = h * 0.5f * side;
    // Pupil and glint reach further forward than the iris, which ends at 0.13 h, or they wouldn't
    // show. The glint's shift to the side isn't mirrored, so the light seems to fall on both eyes
    // from one direction.
    s.Egg({x, 0, 0}, {h * 0.17f, h * 0.17f, h * 0.13f}, b.eyes, 8)
        .Egg({x * 1.02f, 0, -h * 0.08f}, {h * 0.085f, h * 0.12f, h * 0.08f}, Coal * 0.5f, 7)
        .Egg({x + h * 0.05f, h * 0.06f, -h * 0.13f}, {h * 0.035f, h * 0.035f, h * 0.03f}, White, 5);
  }
  s.Back();
  for (float side : {-1.0f, 1.0f})  // the brow makes it earnest
    s.Bar({h * 0.22f * side, h * 0.38f, -h * 0.76f}, {h * 0.62f * side, h * 0.52f, -h * 0.5f}, h * 0.09f,
          b.back * 0.85f, 0.6f);
  Ears(s, b);
}

void Tail(Solids& s, const Beast& b) {
  if (b.tail <= 0) return;
  // Built straight backwards and turned down as a whole by the joint. It starts at 0.48 of the
  // length, inside the trunk, which ends at 0.51.
  s.Joint("tail", {0, b.shoulder - b.waist * 0.5f, b.length * 0.48f}, {b.tailDrop, 0, 0});
  const float l = b.tail, r = b.bush;
  s.Skin({{{}, r * 0.55f, r * 0.55f, b.back},
          {{0, -0.01f, l * 0.3f}, r * 0.9f, r * 0.9f, b.back},
          {{0, 0.01f, l * 0.6f}, r * 1.05f, r * 1.05f, b.back},
          {{0, 0.05f, l * 0.78f}, r, r, b.tip},
          {{0, 0.1f, l}, r * 0.25f, r * 0.25f, b.tip},
          {{0, 0.105f, l * 1.02f}, 0, 0, b.tip}},
         9);
  s.Back();
}

void Make(Solids& s, const Beast& b) {
  // This joint stands on the ground, so the heights of the trunk's rings are heights above the
  // ground.
  s.Joint("hip", {});
  const float y = b.shoulder, l = b.length, c = b.chest, w = b.waist;
  const float hump = b.hasHump ? c * 0.35f : 0;
  // From rump to chest. Each middle lies about one radius below the shoulder, which keeps the back
  // level. At -0.14 l half the hump goes into the middle and half into the radius: the top rises
  // by the whole hump while the underside stays at y - 2 c. The bear's back goes from 1.08 to
  // about 1.2 there.
  s.Skin({{{0, y - w, l * 0.51f}, 0, 0, b.back},
          {{0, y - w, l * 0.48f}, w * 0.55f, w * 0.6f, b.back},
          {{0, y - w, l * 0.36f}, w * 1.02f, w * 1.08f, b.back},
          {{0, y - w * 0.98f, l * 0.1f}, w, w, b.back},
          {{0, y - c + hump * 0.5f, -l * 0.14f}, c, c + hump * 0.5f, b.back},
          {{0, y - c + hump, -l * 0.3f}, c * 1.02f, c * 1.05f + hump * 0.6f, b.back},
          {{0, y - c + hump * 0.4f, -l * 0.42f}, c * 0.76f, c * 0.86f, b.back},
          {{0, y - c, -l * 0.5f}, 0, 0, b.back}},
         14, &b.belly);
  for (float side : {-1.0f, 1.0f}) {
    FrontLeg(s, b, side);
    HindLeg(s, b, side);
  }
  Tail(s, b);
  // Neck and head are measured from here. Horns adds up this place and the head's once more, so a
  // change to either has to be made there too.
  s.Joint("breast", {0, y - c * 0.85f, -l * 0.36f});
  // The coyote's neck, 0.27 long at 52 degrees, rises 0.21 and goes 0.17 forward. The bull's -6
  // degrees let it sink a little.
  const float up = std::sin(b.raised * kDegree), ahead = std::cos(b.raised * kDegree);
  const Vector3 neck{0, b.neck * up, -b.neck * ahead};
  // Begins behind the joint, in the chest, and goes on to 1.2 times the neck's length, into the
  // skull, so both ends are buried.
  s.Skin({{{0, -c * 0.05f, c * 0.3f}, c * 0.75f, c * 0.95f, b.back},
          {neck * 0.4f, c * 0.68f, c * 0.8f, b.back},
          {neck * 0.9f, b.head * 0.8f, b.head * 0.85f, b.back},
          {neck * 1.2f, b.head * 0.5f, b.head * 0.5f, b.back}},
         12, &b.belly);
  // The ruff is a wider skin around the same neck, 0.84 c in the middle where the neck has about
  // 0.68 c, and it hangs a little lower.
  if (b.hasRuff)
    s.Skin({{neck * 0.05f + Vector3(0, -0.02f, 0), c * 0.82f, c * 1.0f, b.belly * 0.96f},
            {neck * 0.5f + Vector3(0, -0.03f, 0), c * 0.84f, c * 0.95f, b.belly},
            {neck * 0.95f + Vector3(0, -0.02f, 0), b.head * 0.9f, b.head * 0.95f, b.belly}},
           11);
  s.Joint("head", neck + Vector3(0, b.head * 0.25f, -b.head * 0.35f));
  HeadOf(s, b);
  s.Back().Back().Back();
}

// The names have to stand in the order of the struct's fields. What is left out keeps the default
// from there, here the eyes and the pointed ears.
constexpr Beast kCoyote{.back = Rgb(0xC79A5E),
                        .belly = Rgb(0xEBD9B4),
                        .face = Rgb(0xF2E4C6),
                        .paw = Rgb(0xD9B27A),
                        .tip = Rgb(0x3A2C26),
                        .length = 0.92f,
                        .shoulder = 0.66f,
                        .chest = 0.15f,
                        .waist = 0.11f,
                        .leg = 0.036f,
                        .neck = 0.27f,
                        .raised = 52,
                        .head = 0.125f,
                        .snout = 0.19f,
                        .muzzle = 0.045f,
                        .earSize = 0.17f,
                        .tail = 0.5f,
                        .bush = 0.075f,
                        .tailDrop = 42};
constexpr Beast kWolf{.back = Rgb(0x767E8A),
                      .belly = Rgb(0xC9CDD2),
                      .face = Rgb(0xE6E6E2),
                      .paw = Rgb(0xB0B5BC),
                      .tip = Rgb(0x3C424C),
                      .length = 1.15f,
                      .shoulder = 0.84f,
                      .chest = 0.21f,
                      .waist = 0.155f,
                      .leg = 0.05f,
                      .neck = 0.32f,
                      .raised = 22,
                      .head = 0.165f,
                      .snout = 0.19f,
                      .muzzle = 0.065f,
                      .earSize = 0.13f,
                      .tail = 0.55f,
                      .bush = 0.09f,
                      .tailDrop = 34,
                      .showsTeeth = true,
                      .hasRuff = true};
constexpr Beast kPuma{.back = Rgb(0xC98A4C),
                      .belly = Rgb(0xF0DDBC),
                      .face = Rgb(0xF6E9D0),
                      .paw = Rgb(0xD9A468),
                      .tip = Rgb(0x4A3226),
                      .eyes = Rgb(0xB8D858),
                      .length = 1.2f,
                      .shoulder = 0.68f,
                      .chest = 0.185f,
                      .waist = 0.155f,
                      .leg = 0.056f,
                      .neck = 0.22f,
                      .raised = 30,
                      .head = 0.155f,
                      .snout = 0.055f,
                      .muzzle = 0.075f,
                      .ear = Ear::Round,
                      .earSize = 0.055f,
                      .tail = 0.85f,
                      .bush = 0.038f,
                      .tailDrop = 20,
                      .showsTeeth = true};
constexpr Beast kBear{.back = Rgb(0x7B5236),
                      .belly = Rgb(0x6A452C),
                      .face = Rgb(0xB5885C),
                      .paw = Rgb(0x5E3D28),
                      .tip = Rgb(0x7B5236),
                      .eyes = Rgb(0x33241C),
                      .length = 1.4f,
                      .shoulder = 1.08f,
                      .chest = 0.34f,
                      .waist = 0.32f,
                      .leg = 0.095f,
                      .neck = 0.3f,
                      .raised = 18,
                      .head = 0.235f,
                      .snout = 0.15f,
                      .muzzle = 0.095f,
                      .ear = Ear::Round,
                      .earSize = 0.08f,
                      .tail = 0.08f,
                      .bush = 0.06f,
                      .tailDrop = 30,
                      .hasHump = true};

// Starts as a copy, so a change to the brown bear's measures changes this one too. The tip has to
// be set after the back, or the tail would end in brown.
constexpr Beast kWhiteBear = [] {
  Beast bear = kBear;
  bear.back = Rgb(0xEDEAE2);
  bear.belly = Rgb(0xDAD6CC);
  bear.face = White;
  bear.paw = Rgb(0xC9C4B8);
  bear.tip = bear.back;
  bear.showsTeeth = true;
  return bear;
}();
constexpr Beast kBull{.back = Rgb(0x5A6472),
                      .belly = Rgb(0x474F5C),
                      .face = Rgb(0x7E8896),
                      .paw = Rgb(0x33383F),
                      .tip = Coal,
                      .eyes = Rgb(0xFF7A30),
                      .length = 1.5f,
                      .shoulder = 1.2f,
                      .chest = 0.38f,
                      .waist = 0.28f,
                      .leg = 0.085f,
                      .neck = 0.3f,
                      .raised = -6,
                      .head = 0.23f,
                      .snout = 0.12f,
                      .muzzle = 0.155f,
                      .ear = Ear::Drooping,
                      .earSize = 0.12f,
                      .tail = 0.7f,
                      .bush = 0.03f,
                      .tailDrop = 70,
                      .hasHump = true,
                      .isCattle = true};
// Takes over the bull's shape with its drooping ears, hump and nostrils and changes colours alone.
// The tail's tip stays Coal.
constexpr Beast kBison = [] {
  Beast bison = kBull;
  bison.back = Rgb(0x6B4A34);
  bison.belly = Rgb(0x4E3426);
  bison.face = Rgb(0x3F2A20);
  bison.paw = Rgb(0x33241C);
  bison.eyes = Rgb(0x2C1C14);
  return bison;
}();
// isCattle stays off although this one gets horns, so it has a single nose, and teeth below it.
constexpr Beast kChimera{.back = Rgb(0x6E4C78),
                         .belly = Rgb(0x9C7AA0),
                         .face = Rgb(0xB59CB8),
                         .paw = Rgb(0x4A3054),
                         .tip = Rgb(0xFF7A30),
                         .eyes = Rgb(0xFF5A28),
                         .length = 1.35f,
                         .shoulder = 1.1f,
                         .chest = 0.34f,
                         .waist = 0.26f,
                         .leg = 0.09f,
                         .neck = 0.32f,
                         .raised = 24,
                         .head = 0.23f,
                         .snout = 0.16f,
                         .muzzle = 0.1f,
                         .earSize = 0.14f,
                         .tail = 0.8f,
                         .bush = 0.07f,
                         .tailDrop = 10,
                         .showsTeeth = true,
                         .hasRuff = true,
                         .hasHump = true};

// On a four-legged beast, from the middle of its skull.
void Horns(Solids& s, const Beast& b, Color horn, float size) {
  // Make has closed its joints by now, so the way from the ground over breast and neck to the
  // skull is added up again. For the bull this is 1.2 - 0.323 - 0.031 + 0.058, about 0.90 high,
  // and 0.92 ahead.
  const float up = std::sin(b.raised * kDegree), ahead = std::cos(b.raised * kDegree);
  s.Push({0, b.shoulder - b.chest * 0.85f + b.neck * up + b.head * 0.25f,
          -b.length * 0.36f - b.neck * ahead - b.head * 0.35f});
  // size stretches the horn but leaves its root at 0.6 of the skull's radius, inside the head. The
  // tip ends 0.2 times size further out: 0.398 from the middle for the bull with 1.3, 0.308 for
  // the bison with 0.85.
  for (float side : {-1.0f, 1.0f})
    s.Skin(
        {{{b.head * 0.6f * side, b.head * 0.5f, 0}, 0.05f * size, 0.05f * size, horn * 0.85f},
         {{(b.head * 0.6f + 0.13f * size) * side, b.head * 0.55f, -0.02f},
          0.046f * size,
          0.046f * size,
          horn},
         {{(b.head * 0.6f + 0.22f * size) * side, b.head * 0.5f + 0.12f * size, -0.07f},
          0.03f * size,
          0.03f * size,
          horn},
         {{(b.head * 0.6f + 0.2f * size) * side, b.head * 0.5f + 0.28f * size, -0.12f}, 0, 0, horn * 1.1f}},
        7);
  s.Back();
}

// Coiled up, its rattle raised.
void Snake(Solids& s) {
  const Color skin = Rgb(0xB89A58), dark = Rgb(0x6E5430), pale = Rgb(0xE6D6A0);
  s.Joint("hip", {});
  std::vector<Solids::Ring> coil;
  constexpr int kSteps = 44;
  for (int i = 0; i <= kSteps; ++i) {
    // The coil runs from the tail's end outside to the neck inside, 2.35 turns, while its distance
    // shrinks from 0.42 to 0.18. The height grows with the square of part, so the outer turn lies
    // almost flat and the inner end rises to 0.42.
    const float part = static_cast<float>(i) / kSteps, turn = part * 2.35f * 2 * kPi;
    // The tail's end has 0.35 of the full thickness, about 0.037; from step 12 on min holds it at
    // 0.105.
    const float away = 0.42f - 0.24f * part, thick = 0.105f * std::min(1.0f, 0.35f + 2.4f * part);
    coil.push_back({{away * std::sin(turn), 0.1f + 0.32f * part * part, 0.1f + away * std::cos(turn)},
                    thick,
                    thick,
                    i % 6 < 2 ? dark : skin});
  }
  s.Skin(coil, 9);
  // The neck starts where the coil ends, about 0.15 to one side. Taking off 0.3, 0.7 and at last
  // all of top.x leads it back, so that the head stands over the middle.
  const Vector3 top = coil.back().at;
  s.Joint("breast", top);
  s.Skin({{{0.05f, -0.12f, 0.06f}, 0.1f, 0.1f, skin},
          {{0.01f, 0.0f, 0.0f}, 0.105f, 0.105f, skin},
          {{-top.x * 0.3f, 0.14f, -0.01f}, 0.092f, 0.092f, dark},
          {{-top.x * 0.7f, 0.3f, 0.03f}, 0.086f, 0.08f, skin},
          {{-top.x, 0.44f, -0.02f}, 0.08f, 0.074f, dark},
          {{-top.x, 0.52f, -0.12f}, 0.075f, 0.07f, skin}},
         10);
  s.Joint("head", {-top.x, 0.53f, -0.14f});
  s.Skin({{{0, 0, 0.08f}, 0.05f, 0.045f, skin},
          {{0, 0.01f, 0}, 0.115f, 0.07f, skin},
          {{0, 0, -0.1f}, 0.125f, 0.065f, dark},
          {{0, -0.02f, -0.24f}, 0.08f, 0.05f, skin},
          {{0, -0.03f, -0.32f}, 0, 0, skin}},
         11);
  s.Skin({{{0, -0.05f, 0}, 0.08f, 0.04f, pale},
          {{0, -0.055f, -0.12f}, 0.1f, 0.045f, pale},
          {{0, -0.06f, -0.27f}, 0.06f, 0.03f, pale},
          {{0, -0.06f, -0.31f}, 0, 0, pale}},
         9);
  s.Joint("eyes", {0, 0.035f, -0.13f});
  for (float side : {-1.0f, 1.0f})
    s.Egg({0.092f * side, 0, 0}, {0.032f, 0.032f, 0.036f}, Rgb(0xF6C63A), 8)
        .Egg({0.112f * side, 0.002f, -0.012f}, {0.012f, 0.026f, 0.012f}, Coal * 0.5f, 6);
  s.Back();
  s.Bar({0, -0.05f, -0.3f}, {0, -0.05f, -0.42f}, 0.01f, Red, 1, 5);
  for (float side : {-1.0f, 1.0f}) {
    // The fork starts 0.01 before the tongue's end, so the bars run into each other.
    s.Bar({0, -0.05f, -0.41f}, {0.03f * side, -0.04f, -0.47f}, 0.008f, Red, 0.4f, 5);
    s.Bar({0.04f * side, -0.06f, -0.26f}, {0.04f * side, -0.13f, -0.27f}, 0.011f, White, 0.1f, 5);
  }
  s.Back().Back();
  // Breast and head are closed, so this is measured from the hip again. The coil's thin outer end
  // lies at z 0.52, right beside it.
  s.Joint("tail", {0, 0.06f, 0.5f});
  for (int ring = 0; ring < 6; ++ring) {
    const auto r = static_cast<float>(ring);
    // Each piece is 0.062 higher than the last and 0.076 tall, so they overlap. Their radius
    // shrinks from 0.05 to 0.03.
    s.Egg({0.06f + 0.02f * r, 0.04f + 0.062f * r, 0.02f + 0.012f * r},
          {0.05f - 0.004f * r, 0.038f, 0.05f - 0.004f * r}, ring % 2 ? Rgb(0xD9C38C) : Rgb(0xB09460), 8);
  }
  s.Back().Back();
}

void Eagle(Solids& s) {
  const Color brown = Rgb(0x6E4A30), dark = Rgb(0x4A3022), white = Rgb(0xF4EEE2), beak = Rgb(0xF0B43C);
  s.Joint("hip", {0, 0.36f, 0});
  // The last ring, at 0.66, isn't drawn to a point; the head's egg reaches down to 0.62, so the
  // two run into each other.
  s.Skin({{{0, 0.02f, 0.3f}, 0.05f, 0.05f, dark},
          {{0, 0.1f, 0.18f}, 0.16f, 0.15f, brown},
          {{0, 0.28f, 0}, 0.22f, 0.2f, brown},
          {{0, 0.48f, -0.08f}, 0.17f, 0.16f, brown},
          {{0, 0.56f, -0.1f}, 0.13f, 0.13f, white},
          {{0, 0.66f, -0.12f}, 0.11f, 0.11f, white}},
         12);
  s.Joint("tail", {0, 0.06f, 0.28f}, {18, 0, 0});
  // Five feathers fan out from one point, from -28 to 28 degrees in steps of 14.
  for (int feather = -2; feather <= 2; ++feather)
    s.Bend({}, {0, 14.0f * static_cast<float>(feather), 0})
        .Skin({{{0, 0, 0}, 0.05f, 0.02f, white},
               {{0, -0.02f, 0.24f}, 0.07f, 0.016f, white},
               {{0, -0.03f, 0.34f}, 0, 0, white * 0.95f}},
              7)
        .Back();
  s.Back();
  for (float side : {-1.0f, 1.0f}) {
    // The turns change sign with the side: 34 degrees lift the left wing and -34 the right one,
    // which is built towards -x.
    s.Joint(side < 0 ? "wingRight" : "wingLeft", {0.17f * side, 0.4f, -0.02f}, {0, -12 * side, 34 * side});
    s.Skin({{{0, 0, 0}, 0.06f, 0.12f, brown},
            {{0.3f * side, 0.06f, 0.02f}, 0.045f, 0.17f, brown},
            {{0.6f * side, 0.03f, 0.08f}, 0.035f, 0.16f, brown},
            {{0.8f * side, -0.02f, 0.14f}, 0, 0, dark}},
           10);
    for (int feather = 0; feather < 8; ++feather) {
      const auto f = static_cast<float>(feather);
      // The roots run along the wing from 0.1 to 0.73, short of its end at 0.8. Feathers further
      // out are longer, 0.39 against 0.32, and point more outwards.
      const Vector3 root{(0.1f + 0.09f * f) * side, 0.03f, 0.05f + 0.008f * f};
      s.Skin({{root, 0.05f, 0.016f, dark},
              {root + Vector3(0.018f * f * side, -0.02f, 0.2f + 0.012f * f), 0.05f, 0.012f, dark},
              {root + Vector3(0.03f * f * side, -0.03f, 0.32f + 0.01f * f), 0, 0, dark * 0.8f}},
             6);
    }
    s.Back();
    s.Joint(side < 0 ? "legRight" : "legLeft", {0.1f * side, 0.08f, 0.02f});
    s.Skin({{{0, -0.18f, 0}, 0.035f, 0.035f, brown},
            {{0, -0.04f, 0}, 0.085f, 0.09f, brown},
            {{0, 0.08f, 0}, 0.06f, 0.07f, brown}},
           8)
        .Bar({0, -0.34f, 0}, {0, -0.16f, 0}, 0.026f, beak, 1, 7);
    for (float toe : {-30.0f, 0.0f, 30.0f})
      s.Bend({0, -0.34f, 0}, {0, toe, 0})
          .Bar({}, {0, -0.005f, -0.13f}, 0.022f, beak, 0.8f, 6)
          .Bar({0, -0.005f, -0.12f}, {0, -0.03f, -0.17f}, 0.016f, Coal, 0.1f, 5)
          .Back();
    s.Back();
  }
  s.Joint("head", {0, 0.68f, -0.13f});
  s.Egg({0, 0.06f, -0.02f}, {0.125f, 0.12f, 0.14f}, white, 11);
  // The last two rings drop from 0.005 to -0.05 while hardly going forward, which makes the hook.
  s.Skin({{{0, 0.05f, -0.12f}, 0.05f, 0.05f, beak},
          {{0, 0.045f, -0.2f}, 0.038f, 0.045f, beak},
          {{0, 0.005f, -0.26f}, 0.018f, 0.025f, beak * 0.9f},
          {{0, -0.05f, -0.265f}, 0, 0, beak * 0.7f}},
         8);
  for (float side : {-1.0f, 1.0f}) {
    s.Egg({0.075f * side, 0.08f, -0.1f}, {0.03f, 0.03f, 0.026f}, Rgb(0xF6C63A), 8)
        .Egg({0.085f * side, 0.08f, -0.118f}, {0.014f, 0.016f, 0.013f}, Coal * 0.5f, 6);
    s.Bar({0.03f * side, 0.1f, -0.15f}, {0.11f * side, 0.13f, -0.07f}, 0.014f, white * 0.9f, 0.7f);
  }
  s.Back().Back();
}

// Out of the sand, its round mouth open.
void Worm(Solids& s) {
  const Color skin = Rgb(0xC98468), ring = Rgb(0xA8604C), sand = Rgb(0xE2C48C);
  for (int heap = 0; heap < 9; ++heap) {
    // Nine heaps 0.7 radians apart make 6.3, just about a full circle. They are built before the
    // hip is opened, so the sand doesn't follow that joint.
    const float turn = static_cast<float>(heap) * 0.7f;
    s.Egg({0.36f * std::sin(turn), 0, 0.36f * std::cos(turn)}, {0.22f, 0.12f, 0.2f},
          sand * (heap % 2 ? 1.0f : 0.94f), 8);
  }
  s.Joint("hip", {});
  std::vector<Solids::Ring> body;
  for (int i = 0; i <= 12; ++i) {
    // The body follows an arc that starts 0.05 under the ground and leans forward until it is
    // about 1.04 high and 0.24 ahead.
    const float part = static_cast<float>(i) / 12, bend = part * 1.25f;
    // Thick and thin rings alternate in step with the colours, which makes the segments, and the
    // whole narrows by 14 percent towards the head.
    const float thick = (i % 2 ? 0.275f : 0.25f) * (1 - 0.14f * part);
    body.push_back({{0, 1.15f * std::sin(bend) - 0.05f, 0.34f - 0.85f * (1 - std::cos(bend))},
                    thick,
                    thick,
                    i % 2 ? skin : ring});
  }
  s.Skin(body, 13);
  const Vector3 end = body.back().at;
  s.Joint("head", end, {-18, 0, 0});
  // The skin goes out to the lip and then back inside to form the throat. The lip's ring stands
  // there twice, in two colours, so that the colour changes at the edge and not over a stretch.
  s.Skin({{{0, -0.08f, 0.05f}, 0.24f, 0.24f, skin},
          {{0, 0.04f, -0.1f}, 0.3f, 0.3f, skin},
          {{0, 0.08f, -0.22f}, 0.28f, 0.28f, ring},
          {{0, 0.08f, -0.22f}, 0.28f, 0.28f, Rgb(0x7A2A30)},
          {{0, 0.04f, -0.1f}, 0.16f, 0.16f, Rgb(0x5A1820)},
          {{0, 0, 0}, 0, 0, Rgb(0x2E0C12)}},
         14);
  for (int tooth = 0; tooth < 10; ++tooth) {
    // Ten teeth, 36 degrees apart, each pointing inwards from 0.25 to 0.12 from the middle.
    const float turn = static_cast<float>(tooth) * 2 * kPi / 10;
    const Vector3 out{std::sin(turn), std::cos(turn), 0};
    s.Bar(Vector3(0, 0.08f, -0.21f) + out * 0.25f, Vector3(0, 0.07f, -0.24f) + out * 0.12f, 0.035f, White,
          0.05f, 5);
  }
  s.Back().Back();
}

}  // namespace

// Within beasts the plain name Make stands for this function. The one that takes a Beast is found
// through its argument's type, so both have to stay in the same namespace. A kind without a case
// would build nothing.
void beasts::Make(Solids& s, Kind kind) {
  switch (kind) {
    case Kind::Coyote:
      return Make(s, kCoyote);
    case Kind::Snake:
      return Snake(s);
    case Kind::Wolf:
      return Make(s, kWolf);
    case Kind::Puma:
      return Make(s, kPuma);
    case Kind::Bear:
      return Make(s, kBear);
    case Kind::WhiteBear:
      return Make(s, kWhiteBear);
    case Kind::Bison:
      Make(s, kBison);
      // The same Beast has to go to both calls, as Horns works out the skull's place from its
      // measures.
      return Horns(s, kBison, Cream, 0.85f);
    case Kind::IronBull:
      Make(s, kBull);
      return Horns(s, kBull, Gold, 1.3f);
    case Kind::Eagle:
      return Eagle(s);
    case Kind::Worm:
      return Worm(s);
    case Kind::Chimera:
      Make(s, kChimera);
      return Horns(s, kChimera, Cream, 1.5f);
  }
}

namespace {

// The table below needs a plain function for each entry, so the kind is a template argument. The
// other two arguments are ignored: a beast looks the same whatever they say.
template<Kind kind>
void Build(Solids& s, int, std::string_view) {
  s.Push({}, 0, 0.8f);
  beasts::Make(s, kind);
  s.Back();
}

constexpr Models::Kind F = Models::Kind::Figure;
// Six of the eleven kinds are entered here; the others are built through beasts::Make.
constexpr Models::Family kBeasts[] = {
    {"bear", F, {1, 1}, Build<Kind::Bear>}, {"coyote", F, {1, 1}, Build<Kind::Coyote>},
    {"puma", F, {1, 1}, Build<Kind::Puma>}, {"snake", F, {1, 1}, Build<Kind::Snake>},
    {"wolf", F, {1, 1}, Build<Kind::Wolf>}, {"bison", F, {1, 1}, Build<Kind::Bison>}};
// The variable is there so that Add runs while the program's globals are set up, without a call
// from elsewhere.
const bool kAreAdded = Models::Add(kBeasts);

}  // namespace
