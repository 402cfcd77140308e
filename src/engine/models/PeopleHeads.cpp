// Faces, hair, beards and hats, around the neck's upper end.
#include "engine/models/People.h"

using namespace paint;
using namespace people;

namespace {

// Builds a head from skins, eggs and bars, with heights counted from one origin at the neck. Head
// is the way in: given features, it leaves all but the hat to NearHead; otherwise it sets face,
// eyes, hair, whiskers and hat in turn. The parts share nothing but the Look, so one that must
// give way to another asks there: hair shrinks under close hats, and a mask replaces mouth and
// beard. Joints and bends opened here are closed again, so that the caller's frame is unchanged
// afterwards. The eyes have a joint to themselves, while the brows stay with the head.
void Eyes(Solids& s, const Look& look) {
  const Color brow = look.hairColor * 0.75f;
  s.Joint("eyes", {0, 0.225f, -0.135f});
  // White, iris, pupil and glint are stacked towards the viewer, their fronts at -0.02, -0.027,
  // -0.03 and -0.032, so that each shows before the last. The glint is shifted by +0.007 in both
  // eyes, not mirrored, as if from one light.
  for (float side : {-1.0f, 1.0f}) {
    const float x = 0.06f * side;
    s.Egg({x, 0, 0}, {0.034f, 0.036f, 0.02f}, White, 8)
        .Egg({x - 0.003f * side, -0.001f, -0.013f}, {0.022f, 0.028f, 0.014f}, look.eyes, 8)
        .Egg({x - 0.002f * side, 0, -0.021f}, {0.011f, 0.015f, 0.009f}, Coal * 0.6f, 6)
        .Egg({x + 0.007f, 0.011f, -0.027f}, {0.007f, 0.007f, 0.005f}, White * 1.2f, 6);
    if (look.isWoman)  // lashes
      s.Skin({{{x - 0.026f * side, 0.024f, -0.012f}, 0.004f, 0.005f, Coal},
              {{x, 0.036f, -0.013f}, 0.007f, 0.007f, Coal},
              {{x + 0.03f * side, 0.03f, -0.006f}, 0.006f, 0.006f, Coal},
              {{x + 0.05f * side, 0.036f, 0.006f}, 0, 0, Coal}},
             5);
  }
  // Closed before the brows, which would otherwise move with the glance.
  s.Back();
  for (float side : {-1.0f, 1.0f}) {
    const float thick = look.isWoman ? 0.007f : 0.012f, arch = look.isWoman ? 0.014f : 0.003f;
    const float high = look.isWoman ? 0.284f : 0.277f;
    s.Skin({{{0.028f * side, high, -0.157f}, thick * 0.8f, thick, brow},
            {{0.062f * side, high + arch, -0.152f}, thick, thick, brow},
            {{0.096f * side, high, -0.133f}, thick * 0.4f, thick * 0.5f, brow}},
           5);
  }
}

void Face(Solids& s, const Look& look) {
  const Color skin = look.skin, dark = look.skin * 0.94f;
  // Narrows the lower face alone. At a height of 0.12 it counts half, 0.5 + 0.5 * 0.86 = 0.93, and
  // from 0.19 upwards not at all, so hair and hats fit every head.
  const float jaw = look.isWoman ? 0.86f : 1;
  s.Skin({{{0, -0.06f, 0.01f}, 0.07f, 0.07f, dark}, {{0, 0.1f, 0.015f}, 0.06f, 0.06f, dark}}, 9);
  // Rings of no size close the skin at chin and crown. The lower ones lie further forward, which
  // brings out the chin.
  s.Skin({{{0, 0.018f, -0.07f}, 0, 0, skin},
          {{0, 0.028f, -0.06f}, 0.045f * jaw, 0.045f, skin},
          {{0, 0.065f, -0.035f}, 0.092f * jaw, 0.092f, skin},
          {{0, 0.12f, -0.015f}, 0.128f * (0.5f + 0.5f * jaw), 0.127f, skin},
          {{0, 0.19f, -0.005f}, 0.148f, 0.146f, skin},
          {{0, 0.27f, 0}, 0.155f, 0.155f, skin},
          {{0, 0.345f, 0.005f}, 0.138f, 0.142f, skin},
          {{0, 0.4f, 0.008f}, 0.085f, 0.09f, skin},
          {{0, 0.42f, 0.01f}, 0, 0, skin}},
         14);
  for (float side : {-1.0f, 1.0f}) {
    s.Egg({0.153f * side, 0.2f, 0.01f}, {0.02f, 0.04f, 0.028f}, dark, 6);
    // Cheeks: a shallow cone, bent by -90 degrees so that its tip points forward and a little
    // outwards. Its rim has the skin's colour and its tip the red, so the blush fades out at the
    // edge.
    if (look.isWoman)
      s.Bend({0.08f * side, 0.145f, -0.113f}, {-90, -38 * side, 0})
          .Skin({{{0, -0.012f, 0}, 0.052f, 0.04f, skin},
                 {{0, 0.009f, 0}, 0, 0, Lerp(skin, Color::Rgb(0xF0605A), 0.3f)}},
                10)
          .Back();
  }
  const float nose = look.isWoman ? 0.7f : 1;
  s.Skin({{{0, 0.145f, -0.15f}, 0, 0, dark},
          {{0, 0.155f, -0.16f}, 0.022f * nose, 0.026f * nose, dark},
          {{0, 0.175f, -0.155f}, 0.018f * nose, 0.022f * nose, skin},
          {{0, look.isWoman ? 0.205f : 0.23f, -0.142f}, 0.008f, 0.01f, skin}},
         8);
  if (look.hasMask) {
    // Takes the place of the mouth, as Whiskers leaves out the beard. The last ring goes inwards
    // at the same height, from 0.162 to 0.145, to give the upper edge some thickness.
    s.Skin({{{0, -0.07f, -0.05f}, 0.02f, 0.12f, look.scarf * 0.85f},
            {{0, 0.0f, -0.03f}, 0.1f, 0.13f, look.scarf * 0.9f},
            {{0, 0.08f, -0.018f}, 0.142f, 0.152f, look.scarf},
            {{0, 0.165f, -0.006f}, 0.162f, 0.166f, look.scarf},
            {{0, 0.165f, -0.006f}, 0.162f, 0.166f, look.scarf * 0.8f},
            {{0, 0.165f, -0.006f}, 0.145f, 0.14f, look.scarf * 0.8f}},
           14);
  } else if (look.isWoman) {
    const Color lips = Lerp(skin, Color::Rgb(0xC8283C), 0.75f);
    // This skin runs sideways, from one corner of the mouth to the other. The corners lie at 0.1
    // and the middle at 0.087, which makes a slight smile.
    s.Skin({{{-0.037f, 0.1f, -0.116f}, 0, 0, lips},
            {{-0.016f, 0.09f, -0.124f}, 0.009f, 0.009f, lips},
            {{0, 0.087f, -0.126f}, 0.011f, 0.01f, lips},
            {{0.016f, 0.09f, -0.124f}, 0.009f, 0.009f, lips},
            {{0.037f, 0.1f, -0.116f}, 0, 0, lips}},
           6);
  } else if (look.beard != Beard::Full) {
    // A full beard gets its mouth in Whiskers, in front of the hair.
    s.Skin({{{-0.036f, 0.098f, -0.118f}, 0, 0, skin * 0.55f},
            {{-0.014f, 0.091f, -0.126f}, 0.006f, 0.007f, skin * 0.55f},
            {{0.014f, 0.091f, -0.126f}, 0.006f, 0.007f, skin * 0.55f},
            {{0.036f, 0.098f, -0.118f}, 0, 0, skin * 0.55f}},
           5);
  }
  if (look.hasPatch) {
    // Over their own right eye, at -x. Its front at -0.17 just clears the glint of the eye, at
    // -0.135 - 0.032 = -0.167.
    s.Egg({-0.06f, 0.225f, -0.15f}, {0.042f, 0.04f, 0.02f}, Coal * 0.7f, 8);
    s.Bar({-0.14f, 0.25f, -0.09f}, {0.12f, 0.33f, -0.1f}, 0.007f, Coal * 0.7f);
  }
  if (!look.hasGlasses) return;
  for (float side : {-1.0f, 1.0f}) {
    constexpr int kParts = 8;
    auto rim = [&](int part) {
      const float turn = 2 * kPi * static_cast<float>(part) / kParts;
      return Vector3(0.06f * side + 0.044f * std::cos(turn), 0.222f + 0.042f * std::sin(turn), -0.168f);
    };
    // Part 7 ends at rim(8), a full turn, and so meets the start of part 0. The rim's depth of
    // -0.168 keeps it just before the eyes.
    for (int part = 0; part < kParts; ++part) s.Bar(rim(part), rim(part + 1), 0.005f, Gold, 1, 4);
    s.Bar({0.1f * side, 0.23f, -0.165f}, {0.155f * side, 0.235f, 0}, 0.005f, Gold, 1, 4);
  }
}

void Whiskers(Solids& s, const Look& look) {
  const Color hair = look.hairColor;
  if (look.hasMask) return;
  // Cases that break go on to the moustache below, so Full and Goatee have one too; None and
  // Stubble return without it.
  switch (look.beard) {
    case Beard::None:
      return;
    case Beard::Stubble:
      // Slightly wider than the jaw, 0.097 against 0.092 at a height of 0.065, to lie on the skin.
      // The uppermost ring is smaller than the face there and sinks into it, and the colour nears
      // the skin's on the way up, so no hard edge is seen.
      s.Skin({{{0, 0.01f, -0.062f}, 0, 0, Lerp(look.skin, hair, 0.4f)},
              {{0, 0.026f, -0.058f}, 0.052f, 0.052f, Lerp(look.skin, hair, 0.4f)},
              {{0, 0.065f, -0.033f}, 0.097f, 0.097f, Lerp(look.skin, hair, 0.38f)},
              {{0, 0.125f, -0.008f}, 0.134f, 0.124f, Lerp(look.skin, hair, 0.3f)},
              {{0, 0.16f, 0.01f}, 0.135f, 0.1f, Lerp(look.skin, hair, 0.2f)}},
             12);
      return;
    case Beard::Full:
      s.Skin({{{0, -0.12f, -0.12f}, 0, 0, hair},
              {{0, -0.09f, -0.12f}, 0.05f, 0.035f, hair},
              {{0, 0.0f, -0.085f}, 0.105f, 0.075f, hair},
              {{0, 0.07f, -0.045f}, 0.13f, 0.105f, hair},
              {{0, 0.15f, -0.005f}, 0.155f, 0.115f, hair},
              {{0, 0.21f, 0.03f}, 0.15f, 0.08f, hair}},
             12);
      // The mouth, which Face leaves out for this beard.
      s.Egg({0, 0.098f, -0.145f}, {0.03f, 0.01f, 0.012f}, Color::Rgb(0x9C4A3C), 7);
      break;
    case Beard::Goatee:
      s.Skin({{{0, -0.06f, -0.13f}, 0, 0, hair},
              {{0, 0, -0.125f}, 0.026f, 0.02f, hair},
              {{0, 0.06f, -0.115f}, 0.034f, 0.022f, hair},
              {{0, 0.075f, -0.115f}, 0, 0, hair}},
             8);
      break;
    case Beard::Moustache:
      break;
  }
  // Both halves start from the same ring under the nose and taper outwards to nothing.
  for (float side : {-1.0f, 1.0f})
    s.Skin({{{0, 0.124f, -0.152f}, 0.018f, 0.018f, hair},
            {{0.04f * side, 0.118f, -0.148f}, 0.018f, 0.018f, hair},
            {{0.075f * side, 0.098f, -0.13f}, 0.012f, 0.012f, hair},
            {{0.095f * side, 0.1f, -0.115f}, 0, 0, hair}},
           6);
}

// The hair above the brow; what hangs down depends on the cut.
void HairOf(Solids& s, const Look& look) {
  const Color hair = look.hairColor, deep = hair * 0.88f;
  if (look.hair == Hair::None) return;
  // Hats that fit closely. Under them the crown of the hair is flattened, or it would come
  // through: a Bandana closes at 0.44, where full hair is still 0.065 wide at 0.43. A new hat of
  // this kind must be added here.
  const bool isClosed =
      look.hat == Hat::Helmet || look.hat == Hat::Kepi || look.hat == Hat::Shako || look.hat == Hat::Bandana;
  s.Skin({{{0, 0.08f, 0.075f}, 0.085f, 0.07f, deep},
          {{0, 0.16f, 0.055f}, 0.147f, 0.118f, deep},
          {{0, 0.25f, 0.035f}, 0.17f, 0.148f, hair},
          {{0, 0.32f, 0.02f}, isClosed ? 0.15f : 0.165f, isClosed ? 0.14f : 0.16f, hair},
          {{0, 0.385f, 0.01f}, isClosed ? 0.1f : 0.132f, isClosed ? 0.1f : 0.15f, hair},
          {{0, 0.43f, 0.01f}, isClosed ? 0 : 0.065f, isClosed ? 0 : 0.08f, hair},
          {{0, 0.442f, 0.01f}, 0, 0, hair}},
         14);
  // Parted over the brow, where no hat lies on it.
  for (float side : {-1.0f, 1.0f})
    s.Skin({{{0.015f * side, 0.39f, -0.1f}, isClosed ? 0 : 0.03f, isClosed ? 0 : 0.03f, hair},
            {{0.075f * side, 0.355f, -0.125f}, isClosed ? 0 : 0.04f, isClosed ? 0 : 0.032f, hair},
            {{0.13f * side, 0.29f, -0.09f}, isClosed ? 0.02f : 0.034f, 0.03f, hair},
            {{0.155f * side, 0.21f, -0.045f}, look.isWoman ? 0.02f : 0.012f, 0.02f, deep}},
           7);
  switch (look.hair) {
    case Hair::Long:
    case Hair::Waves: {
      // Added and taken away by turns, so that the outline swings: 0.168, 0.132 and 0.183 from the
      // second ring up. Long hair has 0 and hangs straight.
      const float wave = look.hair == Hair::Waves ? 0.018f : 0;
      s.Skin({{{0, -0.19f, 0.12f}, 0.1f, 0.04f, deep},
              {{0, -0.12f, 0.13f}, 0.15f + wave, 0.055f, deep},
              {{0, -0.02f, 0.12f}, 0.15f - wave, 0.065f, hair},
              {{0, 0.08f, 0.1f}, 0.165f + wave, 0.08f, hair},
              {{0, 0.2f, 0.07f}, 0.165f, 0.11f, hair}},
             12);
      if (look.hair == Hair::Waves)
        for (float side : {-1.0f, 1.0f})
          s.Skin({{{0.14f * side, -0.17f, -0.075f}, 0, 0, deep},
                  {{0.15f * side, -0.1f, -0.085f}, 0.034f, 0.03f, deep},
                  {{0.175f * side, -0.02f, -0.05f}, 0.042f, 0.038f, hair},
                  {{0.155f * side, 0.07f, -0.04f}, 0.038f, 0.036f, hair},
                  {{0.165f * side, 0.17f, -0.025f}, 0.034f, 0.04f, hair},
                  {{0.14f * side, 0.28f, -0.03f}, 0.03f, 0.05f, hair}},
                 8);
      break;
    }
    case Hair::Braids:
      for (float side : {-1.0f, 1.0f}) {
        // Knots are 0.07 apart and 0.096 high, so they overlap; the two shades tell them apart.
        // The last is at -0.16, with the ribbon below it.
        for (int knot = 0; knot < 5; ++knot) {
          const auto k = static_cast<float>(knot);
          s.Egg({(0.165f + 0.006f * k) * side, 0.12f - 0.07f * k, -0.05f - 0.016f * k},
                {0.043f - 0.003f * k, 0.048f, 0.04f - 0.003f * k}, knot % 2 ? deep : hair, 8);
        }
        s.Egg({0.19f * side, -0.215f, -0.12f}, {0.03f, 0.02f, 0.03f}, look.band, 7);
      }
      break;
    case Hair::Braid:
      // One braid on their left, from behind the head (z = 0.1) forward to the breast (z = -0.29),
      // with its ribbon a step further on. Changing the number of knots means moving the ribbon.
      for (int knot = 0; knot < 7; ++knot) {
        const auto k = static_cast<float>(knot);
        s.Egg({0.1f + 0.016f * k, 0.06f - 0.062f * k, 0.1f - 0.065f * k},
              {0.05f - 0.003f * k, 0.045f, 0.046f}, knot % 2 ? deep : hair, 8);
      }
      s.Egg({0.2f, -0.37f, -0.3f}, {0.032f, 0.02f, 0.032f}, look.band, 7);
      break;
    case Hair::Bun:
      s.Egg({0, 0.36f, 0.15f}, {0.09f, 0.085f, 0.08f}, hair, 10)
          .Egg({0, 0.35f, 0.1f}, {0.075f, 0.075f, 0.04f}, look.band, 9);
      break;
    case Hair::Buns:
      for (float side : {-1.0f, 1.0f})
        s.Egg({0.13f * side, 0.41f, 0.05f}, {0.07f, 0.068f, 0.068f}, hair, 9)
            .Egg({0.105f * side, 0.38f, 0.045f}, {0.048f, 0.048f, 0.05f}, look.band, 8);
      break;
    case Hair::Curls:
    case Hair::Halo:
      for (int curl = 0; curl < 22; ++curl) {
        const auto c = static_cast<float>(curl);
        // Steps of 2.4 radians, about the golden angle, and of 0.618 in height scatter the curls
        // evenly without chance, so the same head comes out each time. Heights stay from 0.12 to
        // 0.45; curl 1 is at 0.12 + 0.33 * 0.618 = 0.324.
        const float turn = c * 2.4f, up = 0.12f + 0.33f * std::fmod(c * 0.618f, 1.0f);
        // Rounds the cloud like a ball about 0.24: full width there, less above and below. The
        // root's content is still about 0.23 at 0.45; the lower bound guards against a negative
        // one if the heights are widened.
        const float away = std::sqrt(std::max(0.1f, 1 - std::pow((up - 0.24f) / 0.24f, 2.0f)));
        const Vector3 at{0.165f * away * std::sin(turn), up, 0.045f + 0.15f * away * std::cos(turn)};
        // Leaves the face free: curls in front stay if they are above the brow.
        if (at.z < -0.02f && at.y < 0.33f) continue;
        s.Egg(at, {0.062f, 0.06f, 0.062f}, curl % 3 ? hair : deep, 7);
      }
      break;
    default:
      break;
  }
}

// A brim with a crown on it; both as (radius, height) go.
void Brimmed(Solids& s, const Look& look, float brim, float curl, float crown, float top,
             float deep = 1.08f) {
  const Color hat = look.hatColor, under = hat * 0.72f;
  constexpr float y = 0.335f;
  // From the underside outwards, over the edge and back to the crown. The edge has two rings at
  // one place, so that the dark underside changes to the hat's colour there at once. The curl is
  // full at the edge and 0.4 of that further in. deep stretches the brim from front to back.
  s.Skin({{{0, y - 0.01f, 0}, 0.1f, 0.1f, under},
          {{0, y - 0.012f, 0}, brim * 0.8f, brim * 0.8f * deep, under},
          {{0, y, 0}, brim, brim * deep, under, curl},
          {{0, y, 0}, brim, brim * deep, hat, curl},
          {{0, y + 0.014f, 0}, brim, brim * deep, hat * 1.06f, curl},
          {{0, y + 0.012f, 0}, brim * 0.78f, brim * 0.78f * deep, hat, curl * 0.4f},
          {{0, y + 0.018f, 0}, 0.17f, 0.175f, hat}},
         18);
  const float up = y + 0.012f;
  s.Skin({{{0, up, 0}, 0.176f, 0.182f, look.band},
          {{0, up + 0.045f, 0}, 0.174f, 0.18f, look.band},
          {{0, up + 0.045f, 0}, 0.174f, 0.18f, look.band * 0.8f},
          {{0, up + 0.045f, 0}, 0.16f, 0.165f, look.band * 0.8f}},
         16);
  // The last two rings go down again inside the top and so make the crease: with a crown of 0.2,
  // from 0.547 to 0.523 and 0.535 at the deepest and the step before. It is narrow sideways, 0.06,
  // and long from front to back, 0.13.
  s.Skin({{{0, up, 0}, 0.17f, 0.176f, hat},
          {{0, up + crown * 0.55f, 0}, 0.158f, 0.17f, hat},
          {{0, up + crown * 0.9f, 0}, 0.17f * top, 0.185f * top, hat * 1.03f},
          {{0, up + crown, 0}, 0.15f * top, 0.17f * top, hat * 1.06f},
          {{0, up + crown * 0.97f, 0}, 0.06f * top, 0.13f * top, hat * 0.92f},
          {{0, up + crown * 0.88f, 0}, 0, 0, hat * 0.85f}},
         16);
}

void Visor(Solids& s) {
  // Tilted with its front edge down; its rear part is hidden in the hat, whose lower edge must
  // therefore be near 0.31, as with Kepi and Shako.
  s.Bend({0, 0.315f, -0.15f}, {-14, 0, 0}).Egg({}, {0.13f, 0.014f, 0.105f}, Coal * 0.75f, 12).Back();
}

void HatOf(Solids& s, const Look& look) {
  const Color hat = look.hatColor, band = look.band;
  switch (look.hat) {
    case Hat::None:
      return;
    case Hat::Cowboy:
      return Brimmed(s, look, 0.33f, 0.11f, 0.2f, 0.86f);
    case Hat::Slouch:
      Brimmed(s, look, 0.31f, 0.05f, 0.19f, 0.9f);
      // Bent by -84 degrees, so that the badge stands up against the crown and faces forward.
      s.Bend({0, 0.44f, -0.18f}, {-84, 0, 0}).Round({}, 0.045f, 0.02f, Gold, 0.8f, 5).Back();
      return;
    case Hat::Straw:
      // The last 1 makes the brim a true circle.
      Brimmed(s, look, 0.35f, 0.03f, 0.13f, 0.95f, 1);
      return;
    case Hat::Bowler:
      s.Skin({{{0, 0.33f, 0}, 0.12f, 0.12f, hat * 0.7f},
              {{0, 0.34f, 0}, 0.235f, 0.245f, hat * 0.7f},
              {{0, 0.355f, 0}, 0.24f, 0.25f, hat},
              {{0, 0.355f, 0}, 0.17f, 0.18f, hat},
              {{0, 0.355f, 0}, 0.175f, 0.183f, band},
              {{0, 0.395f, 0}, 0.175f, 0.183f, band},
              {{0, 0.395f, 0}, 0.17f, 0.178f, hat},
              {{0, 0.45f, 0}, 0.162f, 0.17f, hat},
              {{0, 0.5f, 0}, 0.12f, 0.125f, hat * 1.05f},
              {{0, 0.525f, 0}, 0, 0, hat * 1.08f}},
             16);
      return;
    case Hat::TopHat:
      s.Skin({{{0, 0.33f, 0}, 0.12f, 0.12f, hat * 0.7f},
              {{0, 0.34f, 0}, 0.24f, 0.25f, hat * 0.7f},
              {{0, 0.355f, 0}, 0.245f, 0.255f, hat},
              {{0, 0.355f, 0}, 0.17f, 0.18f, hat},
              {{0, 0.355f, 0}, 0.172f, 0.18f, band},
              {{0, 0.42f, 0}, 0.168f, 0.175f, band},
              {{0, 0.42f, 0}, 0.165f, 0.172f, hat},
              {{0, 0.64f, 0}, 0.178f, 0.186f, hat * 1.05f},
              {{0, 0.64f, 0}, 0.178f, 0.186f, hat * 1.1f},
              {{0, 0.645f, 0}, 0, 0, hat * 1.1f}},
             16);
      return;
    case Hat::Kepi:
      // The upper rings move forward, to -0.045, so the top leans over the visor. The last ring
      // lies 0.005 lower and hollows it a little.
      s.Skin({{{0, 0.31f, 0}, 0.168f, 0.174f, band},
              {{0, 0.36f, 0}, 0.17f, 0.176f, band},
              {{0, 0.36f, 0}, 0.168f, 0.174f, hat},
              {{0, 0.44f, -0.03f}, 0.155f, 0.15f, hat},
              {{0, 0.47f, -0.045f}, 0.148f, 0.14f, hat * 1.1f},
              {{0, 0.465f, -0.045f}, 0, 0, hat * 1.1f}},
             14);
      Visor(s);
      s.Egg({0, 0.405f, -0.19f}, {0.03f, 0.03f, 0.012f}, Gold, 7);
      return;
    case Hat::Shako:
      s.Skin({{{0, 0.31f, 0}, 0.17f, 0.176f, band},
              {{0, 0.35f, 0}, 0.17f, 0.176f, band},
              {{0, 0.35f, 0}, 0.167f, 0.173f, hat},
              {{0, 0.58f, 0}, 0.19f, 0.196f, hat},
              {{0, 0.58f, 0}, 0.195f, 0.2f, band},
              {{0, 0.61f, 0}, 0.195f, 0.2f, band},
              {{0, 0.61f, 0}, 0.195f, 0.2f, hat * 1.1f},
              {{0, 0.61f, 0}, 0, 0, hat * 1.1f}},
             14);
      Visor(s);
      s.Bend({0, 0.46f, -0.19f}, {-86, 0, 0}).Round({}, 0.06f, 0.02f, Gold, 0.8f, 8).Back();
      // The plume, starting at the upper front edge, where the hat is 0.196 deep.
      s.Skin({{{0, 0.58f, -0.19f}, 0.016f, 0.016f, band},
              {{0, 0.68f, -0.2f}, 0.04f, 0.04f, Red},
              {{0, 0.78f, -0.19f}, 0.034f, 0.034f, Red * 1.1f},
              {{0, 0.83f, -0.18f}, 0, 0, Red * 1.1f}},
             8);
      return;
    case Hat::Helmet:
      // The rim flares to 0.215 and goes in to 0.18 above it. The crest is a skin of its own,
      // whose rings run from the front over the top to the nape, so their heights rise to 0.56 and
      // fall to 0.26.
      s.Skin({{{0, 0.28f, 0.02f}, 0.2f, 0.215f, hat * 0.8f},
              {{0, 0.29f, 0.02f}, 0.215f, 0.235f, hat},
              {{0, 0.31f, 0.01f}, 0.18f, 0.19f, hat},
              {{0, 0.31f, 0.01f}, 0.183f, 0.193f, band},
              {{0, 0.345f, 0.01f}, 0.182f, 0.19f, band},
              {{0, 0.345f, 0.01f}, 0.177f, 0.186f, hat},
              {{0, 0.42f, 0.005f}, 0.155f, 0.165f, hat * 1.08f},
              {{0, 0.475f, 0}, 0.095f, 0.1f, hat * 1.14f},
              {{0, 0.495f, 0}, 0, 0, hat * 1.18f}},
             16);
      // The crest.
      s.Skin({{{0, 0.4f, -0.16f}, 0.014f, 0.02f, Red},
              {{0, 0.5f, -0.13f}, 0.028f, 0.05f, Red},
              {{0, 0.56f, 0}, 0.034f, 0.075f, Red * 1.08f},
              {{0, 0.5f, 0.14f}, 0.03f, 0.06f, Red},
              {{0, 0.34f, 0.23f}, 0.02f, 0.03f, Red * 0.9f},
              {{0, 0.26f, 0.25f}, 0, 0, Red * 0.9f}},
             8);
      return;
    case Hat::Bandana:
      s.Skin({{{0, 0.27f, 0}, 0.166f, 0.17f, hat},
              {{0, 0.33f, 0.005f}, 0.168f, 0.17f, hat},
              {{0, 0.4f, 0.01f}, 0.125f, 0.135f, hat * 1.05f},
              {{0, 0.44f, 0.01f}, 0, 0, hat * 1.05f}},
             14);
      s.Egg({0, 0.27f, 0.18f}, {0.03f, 0.025f, 0.03f}, hat, 7)
          .Bar({0, 0.27f, 0.19f}, {0.05f, 0.14f, 0.23f}, 0.02f, hat * 0.9f, 1.4f);
      return;
    case Hat::Feathers:
      s.Skin({{{0, 0.3f, 0}, 0.17f, 0.172f, hat},
              {{0, 0.345f, 0}, 0.166f, 0.168f, hat},
              {{0, 0.345f, 0}, 0.15f, 0.15f, hat}},
             14);
      // The middle feather is the longest, 0.34, and the outermost are 0.274, tilted by 45 degrees
      // to their side. An odd negative number leaves -1, which also counts as true, so the tips
      // alternate on both sides.
      for (int feather = -3; feather <= 3; ++feather) {
        const auto turn = static_cast<float>(feather);
        // Closed by Back after the feather; otherwise the next one would add its tilt to this one.
        s.Bend({0.035f * turn, 0.33f, 0.12f}, {-12, 0, -15 * turn});
        const float high = 0.34f - 0.022f * std::abs(turn);
        s.Skin({{{}, 0.012f, 0.008f, White},
                {{0, high * 0.4f, 0}, 0.032f, 0.01f, White},
                {{0, high * 0.75f, 0}, 0.034f, 0.01f, White},
                {{0, high * 0.75f, 0}, 0.034f, 0.01f, feather % 2 ? band : Coal},
                {{0, high, 0}, 0, 0, feather % 2 ? band : Coal}},
               6)
            .Back();
      }
      return;
    case Hat::Flower:
      // Petals stand in a circle on the left side of the head, 60 degrees apart; the heart lies
      // further out, at 0.175, to show between them.
      for (int petal = 0; petal < 6; ++petal) {
        const float turn = static_cast<float>(petal) * kPi / 3;
        s.Egg({0.15f, 0.33f + 0.045f * std::sin(turn), -0.055f + 0.045f * std::cos(turn)},
              {0.026f, 0.034f, 0.034f}, petal % 2 ? hat : hat * 1.12f, 7);
      }
      s.Egg({0.175f, 0.33f, -0.058f}, {0.02f, 0.022f, 0.022f}, Gold, 7);
      return;
  }
}

}  // namespace

// NearHead makes no hat, so it is added here on both ways.
void people::Head(Solids& s, const Look& look) {
  if (look.features) {
    NearHead(s, look);
    return HatOf(s, look);
  }
  Face(s, look);
  Eyes(s, look);
  HairOf(s, look);
  Whiskers(s, look);
  HatOf(s, look);
}
