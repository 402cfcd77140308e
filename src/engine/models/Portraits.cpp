// Heads that are looked at from near: those of the companions. Each has a face of her own, and hair that is
// combed strand by strand.
#include "engine/models/People.h"

using namespace paint;
using namespace people;

namespace {

// Half a head's width and depth at each height, and how far forward its middle lies.
struct Slice {
  // The head looks along -z, so a smaller z lies farther forward.
  float y, wide, deep, z;
};
// Heights must rise strictly from entry to entry, because At() searches upward and divides by the
// difference. The first and last entries have no width, which closes the skin at chin and crown.
// Features are placed on this table through On(), so a change here moves them as well.
constexpr Slice kSkull[] = {{0.012f, 0, 0, -0.07f},
                            {0.018f, 0.026f, 0.024f, -0.068f},
                            {0.033f, 0.046f, 0.044f, -0.06f},
                            {0.058f, 0.069f, 0.07f, -0.046f},
                            {0.088f, 0.092f, 0.094f, -0.031f},
                            {0.12f, 0.114f, 0.114f, -0.019f},
                            {0.16f, 0.132f, 0.13f, -0.01f},
                            {0.205f, 0.143f, 0.14f, -0.005f},
                            {0.25f, 0.147f, 0.146f, 0},
                            {0.3f, 0.144f, 0.146f, 0.003f},
                            {0.345f, 0.13f, 0.132f, 0.008f},
                            {0.385f, 0.098f, 0.1f, 0.012f},
                            {0.412f, 0.055f, 0.058f, 0.012f},
                            {0.42f, 0, 0, 0.012f}};
// The hair lies over it, and leaves the face free.
constexpr Slice kCap[] = {{0.03f, 0, 0, 0.085f},           {0.05f, 0.05f, 0.035f, 0.085f},
                          {0.09f, 0.104f, 0.075f, 0.075f}, {0.16f, 0.15f, 0.118f, 0.058f},
                          {0.235f, 0.168f, 0.145f, 0.04f}, {0.3f, 0.167f, 0.14f, 0.022f},
                          {0.345f, 0.155f, 0.15f, 0.01f},  {0.395f, 0.12f, 0.13f, 0.007f},
                          {0.43f, 0.066f, 0.076f, 0.01f},  {0.446f, 0, 0, 0.01f}};

// Blends the two entries around a height. For the skull at y 0.18 these are 0.16 and 0.205, so t =
// 0.02 / 0.045 = 0.44 and the half width is 0.132 + 0.44 * 0.011 = 0.137.
template<size_t count>
Slice At(const Slice (&slices)[count], float y) {
  // Starting at 1 and stopping at the last entry keeps both neighbours inside the table. For a
  // height beyond either end, Clamp01 then holds the sizes of the end entry.
  size_t next = 1;
  while (next + 1 < count && slices[next].y < y) ++next;
  const Slice &low = slices[next - 1], &high = slices[next];
  const float t = Clamp01((y - low.y) / (high.y - low.y));
  return {y, Lerp(low.wide, high.wide, t), Lerp(low.deep, high.deep, t), Lerp(low.z, high.z, t)};
}

// One point of a cord with its half width and half depth there; the colour belongs to the whole
// cord.
struct Bead {
  Vector3 at;
  float wide, deep;
};
// A smooth cord through these points.
void Cord(Solids& s, std::initializer_list<Bead> beads, Color color, int sides = 7,
          Color end = {0, 0, 0, 0}) {
  // Rings per span between two beads. More make a rounder curve and a heavier model, and the hair
  // alone uses dozens of cords.
  constexpr int kParts = 3;
  const Bead* b = beads.begin();
  const int last = static_cast<int>(beads.size()) - 1;
  std::vector<Solids::Ring> rings;
  // A Catmull-Rom curve: it gives exactly from at t = 0 and to at t = 1, and the outer two points
  // set the direction. Being generic, it serves for positions and for sizes.
  auto smooth = [](auto before, auto from, auto to, auto after, float t) {
    return (from * 2 + (to - before) * t + (before * 2 - from * 5 + to * 4 - after) * (t * t) +
            (from * 3 - before - to * 3 + after) * (t * t * t)) *
           0.5f;
  };
  for (int i = 0; i < last; ++i) {
    // The first and last spans lack an outer neighbour, so the end bead stands in for it.
    const Bead &before = b[std::max(i - 1, 0)], &after = b[std::min(i + 2, last)];
    // A span leaves its end to the next one's t = 0, or the ring would be there twice. The last
    // span has no successor and takes one step more: five beads give 4 * 3 + 1 = 13 rings.
    for (int part = 0; part < kParts + (i + 1 == last); ++part) {
      const float t = static_cast<float>(part) / kParts;
      const float way = (static_cast<float>(i) + t) / static_cast<float>(last);
      // Between beads the curve can swing past their values, and where a cord thins to almost
      // nothing that could make a size negative, hence the max.
      rings.push_back({smooth(before.at, b[i].at, b[i + 1].at, after.at, t),
                       std::max(0.0f, smooth(before.wide, b[i].wide, b[i + 1].wide, after.wide, t)),
                       std::max(0.0f, smooth(before.deep, b[i].deep, b[i + 1].deep, after.deep, t)),
                       end.a > 0 ? Lerp(color, end, way) : color});
    }
  }
  s.Skin(rings, sides);
}

// Keeps references to the solids, the look and its features, so it must not outlive them. The
// parts are placed from the two tables and fixed numbers rather than from each other, and a part
// that opens a frame closes it again.
class Portrait {
 public:
  // The features are reached through a pointer that is followed unchecked, so a look drawn here
  // must have them set.
  Portrait(Solids& solids, const Look& whole)
      : s(solids), look(whole), face(*whole.features), hair(whole.hairColor) {}

  void Draw() {
    Skull();
    Eyes();
    Mouth();
    Nose();
    Marks();
    if (face.hasGlasses) Glasses();
    Cap();
    Cut();
  }

 private:
  Solids& s;
  const Look& look;
  const Features& face;
  const Color hair;

  // Narrows the lower face: the full jaw factor up to y 0.03, none from 0.2 on. With a jaw of 0.9,
  // y 0.115 is halfway and gives 0.95. Skull() and On() must both use it, or the features would
  // leave the skin.
  float WidthAt(float y) const { return Lerp(face.jaw, 1.0f, Clamp01((y - 0.03f) / 0.17f)); }
  // On her skin, a little above it.
  Vector3 On(float x, float y, float above = 0) const {
    // Solves the slice's ellipse for its front half. x is taken as a share of the half width, and
    // the clamp keeps the root real when x lies beyond the side. A negative value for above sinks
    // the point into the head. The height has to lie between 0.012 and 0.42, where the slice has
    // width to divide by.
    const Slice slice = At(kSkull, y);
    const float side = std::clamp(x / (slice.wide * WidthAt(y)), -1.0f, 1.0f);
    return {x, y, slice.z - slice.deep * std::sqrt(1 - side * side) - above};
  }
  // Three shades in turn, so that neighbouring locks stand apart.
  Color Strand(int number) const { return hair * (number % 3 == 0 ? 1.1f : number % 3 == 1 ? 0.94f : 1); }

  void Skull() {
    std::vector<Solids::Ring> rings;
    auto add = [&](const Slice& slice) {
      rings.push_back({{0, slice.y, slice.z}, slice.wide * WidthAt(slice.y), slice.deep, look.skin});
    };
    const Slice* below = nullptr;
    for (const Slice& slice : kSkull) {
      // Adds a ring halfway between two slices that both have width, before the upper one, so the
      // rings keep rising. The 14 slices become 25 rings; the closing tips get none beside them.
      if (below && slice.wide > 0 && below->wide > 0) add(At(kSkull, (below->y + slice.y) / 2));
      add(slice);
      below = &slice;
    }
    s.Skin(rings, 40);
    for (float side : {-1.0f, 1.0f})
      s.Stain(On(0.082f * side, 0.152f), 0.068f, Color::Rgb(0xF0605A), face.blush);
    const Color neck = look.skin * 0.93f;
    // The neck reaches up to y 0.1, well inside the skull, whose underside starts at 0.012, so no
    // seam opens under the chin.
    s.Skin({{{0, -0.06f, 0.01f}, 0.066f, 0.066f, neck},
            {{0, 0.0f, 0.014f}, 0.056f, 0.056f, neck},
            {{0, 0.1f, 0.016f}, 0.058f, 0.058f, neck}},
           16);
    for (float side : {-1.0f, 1.0f}) {
      s.Egg({0.147f * side, 0.195f, 0.008f}, {0.016f, 0.036f, 0.024f}, look.skin * 0.95f, 10);
      // A colour with no alpha means that she wears no earrings.
      if (face.earring.a > 0)
        s.Egg({0.155f * side, 0.148f, -0.002f}, {0.011f, 0.011f, 0.011f}, face.earring, 9)
            .Egg({0.156f * side, 0.122f, -0.002f}, {0.009f, 0.018f, 0.009f}, face.earring * 0.92f, 9);
    }
  }

  void Eyes() {
    constexpr float kHigh = 0.221f, kApart = 0.058f;
    const float size = face.eyes;
    const Color lid = Lerp(look.skin, face.shadow, 0.45f), lash = Color::Rgb(0x2A1C1C);
    // Both eyes share one flat depth, that of the skin at the middle of an eye: about -0.133.
    // Inside the joint y and z count from here, while x is unchanged because the middle lies at 0.
    const Vector3 middle{0, kHigh, On(kApart, kHigh).z};
    s.Joint("eyes", middle);
    for (float side : {-1.0f, 1.0f}) {
      const float x = kApart * side;
      // A positive dx points away from the nose on both sides. The slant uses dx before mirroring,
      // so both outer corners rise alike: a slant of 0.1 lifts dx 0.04 by 0.004. Depth does not
      // grow with size.
      auto at = [&](float dx, float dy, float z) {
        return Vector3(x + dx * side * size, (dy + face.slant * dx) * size, z);
      };
      // The eye is built in layers, and each must reach farther forward than the last to be seen:
      // the white to z -0.011, the dark rim to -0.0133, the iris to -0.0156, the pupil to -0.0173
      // and the glints to -0.0175 and beyond. Move one and check the others.
      s.Egg(at(0, 0, 0.004f), {0.035f * size, 0.029f * size, 0.015f}, White, 14);
      // The iris sits 0.002 towards the nose. The two glints are offset from x without mirroring,
      // so the light falls from the same side in both eyes.
      s.Egg(at(-0.002f, 0, -0.0045f), {0.0205f * size, 0.0235f * size, 0.0088f}, look.eyes * 0.5f, 14)
          .Egg(at(-0.002f, -0.001f, -0.0068f), {0.0175f * size, 0.0205f * size, 0.0088f}, look.eyes * 1.1f,
               14)
          .Egg(at(-0.002f, 0.0005f, -0.0118f), {0.0092f * size, 0.0112f * size, 0.0055f}, Coal * 0.45f, 12)
          .Egg({x - 0.0075f, 0.0095f * size, -0.0165f}, {0.0055f, 0.006f, 0.003f}, White * 1.25f, 9)
          .Egg({x + 0.0065f, -0.008f * size, -0.0155f}, {0.003f, 0.0032f, 0.002f}, White * 1.1f, 7);
      // The lid, lashes that end in a small wing, and a hint of the lower lid.
      Cord(s,
           {{at(-0.037f, 0.001f, 0), 0.003f, 0.003f},
            {at(-0.024f, 0.024f, -0.007f), 0.0075f, 0.006f},
            {at(0.002f, 0.0335f, -0.009f), 0.0095f, 0.007f},
            {at(0.026f, 0.026f, -0.003f), 0.0075f, 0.006f},
            {at(0.04f, 0.008f, 0.009f), 0.003f, 0.003f}},
           lid, 9);
      // Lies in front of the lid, z -0.015 against -0.009 at the middle, so the dark line is not
      // buried. The last bead rises again and thins out, which makes the wing.
      Cord(s,
           {{at(-0.038f, -0.003f, -0.001f), 0.0018f, 0.002f},
            {at(-0.023f, 0.017f, -0.012f), 0.0042f, 0.004f},
            {at(0.002f, 0.0255f, -0.015f), 0.0054f, 0.005f},
            {at(0.026f, 0.0185f, -0.008f), 0.0056f, 0.005f},
            {at(0.041f, 0.009f, 0.003f), 0.0042f, 0.004f},
            {at(0.054f, 0.018f, 0.012f), 0.0002f, 0.0002f}},
           lash, 7);
      Cord(s,
           {{at(-0.03f, -0.016f, -0.003f), 0.0008f, 0.001f},
            {at(0, -0.0285f, -0.009f), 0.0018f, 0.002f},
            {at(0.032f, -0.013f, 0.001f), 0.0022f, 0.002f}},
           Lerp(look.skin, lash, 0.45f), 6);
    }
    // The brows use On(), which counts from the head, so the joint has to be closed first.
    s.Back();
    const Color brow = Lerp(hair * 0.7f, look.skin, 0.12f);
    for (float side : {-1.0f, 1.0f}) {
      const float high = 0.283f, thick = face.brow;
      auto on = [&](float x, float y) { return On(x * side, y, 0.001f); };
      // The arch lifts the third bead fully and its neighbours by 0.6 of it, while both ends stay
      // put. An arch of 0.01 raises them by 0.006, 0.01 and 0.006.
      Cord(s,
           {{on(0.025f, high + 0.002f), 0.003f * thick, 0.003f},
            {on(0.044f, high + 0.006f + 0.6f * face.arch), 0.0052f * thick, 0.004f},
            {on(0.066f, high + 0.007f + face.arch), 0.0047f * thick, 0.004f},
            {on(0.086f, high + 0.002f + 0.6f * face.arch), 0.003f * thick, 0.003f},
            {on(0.102f, high - 0.008f), 0.0003f, 0.001f}},
           brow, 7);
    }
  }

  void Mouth() {
    const float wide = face.mouth, y = 0.091f;
    const Color lips = face.lips;
    // The mouth's width stretches x alone, so wide lips do not grow thicker. The smile line is
    // raised 0.0085 in the middle, against 0.0025 at most for the lips, to stay visible on top of
    // them.
    auto on = [&](float x, float dy, float above) { return On(x * wide, y + dy, above); };
    Cord(s,
         {{on(-0.036f, 0.006f, 0), 0.0006f, 0.001f},
          {on(-0.013f, 0.0058f, 0.002f), 0.0062f, 0.005f},
          {on(0, 0.0035f, 0.0025f), 0.005f, 0.005f},
          {on(0.013f, 0.0058f, 0.002f), 0.0062f, 0.005f},
          {on(0.036f, 0.006f, 0), 0.0006f, 0.001f}},
         lips * 0.92f, 9);
    Cord(s,
         {{on(-0.03f, 0.002f, 0), 0.0006f, 0.001f},
          {on(-0.012f, -0.0065f, 0.002f), 0.0072f, 0.006f},
          {on(0.012f, -0.0065f, 0.002f), 0.0072f, 0.006f},
          {on(0.03f, 0.002f, 0), 0.0006f, 0.001f}},
         lips * 1.06f, 9);
    // She smiles.
    Cord(s,
         {{on(-0.041f, 0.0095f, 0.0015f), 0.0006f, 0.001f},
          {on(-0.02f, 0.0012f, 0.0065f), 0.0015f, 0.0015f},
          {on(0, -0.0008f, 0.0085f), 0.0015f, 0.0015f},
          {on(0.02f, 0.0012f, 0.0065f), 0.0015f, 0.0015f},
          {on(0.041f, 0.0095f, 0.0015f), 0.0006f, 0.001f}},
         lips * 0.5f, 6);
  }

  void Nose() {
    const float size = face.nose;
    const Color skin = look.skin;
    // The first and last beads are sunk deeper than they are thick, so the nose grows out of the
    // face without visible ends. At the tip it stands 0.0005 + 0.013 = 0.0135 above the skin. The
    // size changes widths, not depth.
    Cord(s,
         {{On(0, 0.235f, -0.012f), 0.004f, 0.006f},
          {On(0, 0.2f, -0.007f), 0.0085f * size, 0.009f},
          {On(0, 0.168f, 0.0005f), 0.013f * size, 0.013f},
          {On(0, 0.152f, 0.001f), 0.012f * size, 0.011f},
          {On(0, 0.143f, -0.006f), 0.004f, 0.004f}},
         skin, 14);
    for (float side : {-1.0f, 1.0f})
      s.Egg(On(0.0115f * size * side, 0.153f, -0.001f), {0.0072f * size, 0.0065f, 0.008f}, skin, 9);
  }

  void Marks() {
    for (float side : {-1.0f, 1.0f}) {
      if (!face.hasFreckles) continue;
      for (int freckle = 0; freckle < 7; ++freckle) {
        const auto f = static_cast<float>(freckle);
        // The sine scatters the heights by up to 0.011 around 0.168. It takes the side into
        // account, so the cheeks are not mirror images, and without chance in it the pattern is
        // the same at each drawing.
        const Vector3 at =
            On((0.03f + 0.0098f * f) * side, 0.168f + 0.011f * std::sin(f * 2.3f + side), 0.0004f);
        s.Egg(at, {0.0034f, 0.003f, 0.0025f}, look.skin * 0.74f, 6);
      }
    }
    if (face.hasMole) s.Egg(On(0.052f, 0.1f, 0.0005f), {0.0045f, 0.0045f, 0.003f}, look.skin * 0.35f, 7);
  }

  void Glasses() {
    constexpr int kParts = 18;
    for (float side : {-1.0f, 1.0f}) {
      auto rim = [&](int part) {
        const float turn = 2 * kPi * static_cast<float>(part) / kParts;
        // The rims wrap round the face: the outer edge lies at z -0.15 and the inner at -0.194.
        // Multiplying by side makes this hold for both lenses.
        return Vector3(0.06f * side + 0.046f * std::cos(turn), 0.217f + 0.041f * std::sin(turn),
                       -0.172f + 0.022f * std::cos(turn) * side);
      };
      for (int part = 0; part < kParts; ++part) s.Bar(rim(part), rim(part + 1), 0.0034f, Gold, 1, 6);
      // From just inside the outer edge of the rim back to the ear.
      s.Bar({0.105f * side, 0.222f, -0.148f}, {0.15f * side, 0.225f, 0}, 0.003f, Gold, 1, 6);
    }
    Cord(s,
         {{{-0.014f, 0.222f, -0.172f}, 0.003f, 0.003f},
          {{0, 0.228f, -0.178f}, 0.003f, 0.003f},
          {{0.014f, 0.222f, -0.172f}, 0.003f, 0.003f}},
         Gold, 6);
  }

  // ---- hair

  // On the hair, at a turn from the front.
  Vector3 OnCap(float degrees, float y, float above = 0) const {
    // 0 degrees is the front, 90 her +x side, 180 the back. At 180 degrees and y 0.3 the point
    // lies at z 0.022 + 0.14 = 0.162. The jaw does not narrow the cap, so WidthAt() plays no part.
    const Slice slice = At(kCap, y);
    const float turn = degrees * kDegree;
    return {(slice.wide + above) * std::sin(turn), y, slice.z - (slice.deep + above) * std::cos(turn)};
  }

  // A darker undercoat that shows between the locks instead of skin. Its low slices lie far back:
  // at y 0.16 its front is at z -0.06 and the face at -0.14. At y 0.345 it is the cap that leads,
  // -0.14 against -0.124.
  void Cap() {
    std::vector<Solids::Ring> rings;
    for (const Slice& slice : kCap)
      rings.push_back({{0, slice.y, slice.z}, slice.wide, slice.deep, hair * 0.86f});
    s.Skin(rings, 24);
  }

  // Combed from the crown down to a height.
  void Combed(float from, float to, float low, int count) {
    for (int i = 0; i < count; ++i) {
      // Locks stand in the middle of equal shares of the arc. From 70 to 290 degrees with 16 of
      // them the step is 13.75, the first at 76.9 and the last at 283.1, so the face stays open.
      const float turn = Lerp(from, to, (static_cast<float>(i) + 0.5f) / static_cast<float>(count));
      const float mid = (0.4f + low) / 2;
      // The first and last beads lie below the cap's surface, which hides the ends of the lock.
      Cord(s,
           {{OnCap(turn, 0.438f, -0.01f), 0.008f, 0.006f},
            {OnCap(turn, 0.4f), 0.02f, 0.011f},
            {OnCap(turn, mid + 0.02f, 0.001f), 0.026f, 0.013f},
            {OnCap(turn, low, -0.004f), 0.014f, 0.008f}},
           Strand(i), 7);
    }
  }

  // From a parting over the brow to the temples, where it ends.
  void Swept(float parting, float low = 0.2f) {
    for (float side : {-1.0f, 1.0f}) {
      for (int i = 0; i < 5; ++i) {
        const auto k = static_cast<float>(i);
        // Each further lock starts 0.03 farther back. The second bead goes 0.8 of the way from the
        // parting to 0.068 on its side, so both sides lie alike at the temples even when the
        // parting is off the middle.
        const float start = parting + 0.006f * side, deep = -0.112f + 0.03f * k;
        Cord(s,
             {{{start, 0.418f + 0.005f * k, deep}, 0.012f, 0.01f},
              {{start + (0.068f - start * side) * side * 0.8f, 0.378f + 0.013f * k, -0.126f + 0.026f * k},
               0.026f,
               0.016f},
              {{0.124f * side, 0.31f + 0.012f * k, -0.096f + 0.026f * k}, 0.026f, 0.018f},
              {{0.151f * side, low + 0.012f * k, -0.048f + 0.028f * k}, 0.013f, 0.014f}},
             Strand(i + (side > 0)), 9);
      }
    }
  }

  void Cut() {
    // A flower takes no room on the crown, so it does not count as a hat here. Styles that pile
    // hair up there leave it out or move it when this is true.
    const bool hasHat = look.hat != Hat::None && look.hat != Hat::Flower;
    switch (look.hair) {
      case Hair::Waves:
        return Waves();
      case Hair::Bun:
        Swept(0);
        Combed(70, 290, 0.13f, 16);
        return Bun(hasHat);
      case Hair::Curls:
        return Ringlets(hasHat);
      case Hair::Halo:
        return Halo(hasHat);
      case Hair::Buns:
        return Buns(hasHat);
      default:
        // Any style not named above gets the braid. It hangs low enough to need no word about the
        // hat.
        Swept(-0.02f);
        Combed(70, 290, 0.1f, 16);
        return Braid();
    }
  }

  void Waves() {
    Swept(-0.035f, 0.22f);
    Combed(75, 285, 0.1f, 16);
    for (int i = 0; i < 11; ++i) {  // down her back
      // Odd and even locks swing opposite ways, so they weave. The x * x terms bring the outer
      // ones forward round the head: at x 0.13 the top lies at z 0.104 instead of 0.155.
      const float x = -0.13f + 0.026f * static_cast<float>(i), way = i % 2 ? 0.014f : -0.014f;
      Cord(s,
           {{{x * 0.9f, 0.2f, 0.155f - x * x * 3}, 0.03f, 0.02f},
            {{x + way, 0.08f, 0.15f - x * x * 2}, 0.032f, 0.024f},
            {{x * 1.1f - way, -0.04f, 0.155f - x * x * 2}, 0.034f, 0.024f},
            {{x * 1.1f + way, -0.17f, 0.16f - x * x}, 0.028f, 0.02f},
            {{x - way, -0.27f, 0.15f}, 0.002f, 0.002f}},
           Strand(i), 8);
    }
    for (float side : {-1.0f, 1.0f}) {  // and over her shoulders
      for (int i = 0; i < 4; ++i) {
        const auto k = static_cast<float>(i);
        // Further locks lie farther out and farther back, and end 0.02 higher, so the tips are not
        // cut in one line.
        const float x = (0.142f + 0.008f * k) * side, z = -0.055f + 0.034f * k;
        Cord(s,
             {{{x, 0.3f, z + 0.02f}, 0.02f, 0.02f},
              {{x + 0.018f * side, 0.2f, z}, 0.026f, 0.024f},
              {{x - 0.002f * side, 0.1f, z - 0.008f}, 0.028f, 0.026f},
              {{x + 0.024f * side, 0.0f, z - 0.018f}, 0.03f, 0.026f},
              {{x + 0.002f * side, -0.1f, z - 0.05f}, 0.028f, 0.024f},
              {{x + 0.012f * side, -0.19f + 0.02f * k, z - 0.075f}, 0.018f, 0.018f},
              {{x - 0.012f * side, -0.25f + 0.02f * k, z - 0.07f}, 0.001f, 0.001f}},
             Strand(i + 1), 9);
      }
    }
    Band();
  }

  // A ribbon over the crown, from ear to ear.
  void Band() {
    // The same test as in Cut(): a real hat would cover the ribbon or be pierced by it.
    if (look.hat != Hat::None && look.hat != Hat::Flower) return;
    std::vector<Solids::Ring> rings;
    constexpr int kParts = 16;
    // Both ends count, so 17 rings span the half circle. At its top the ribbon is at y 0.455, just
    // over the cap's 0.446.
    for (int i = 0; i <= kParts; ++i) {
      const float turn = kPi * static_cast<float>(i) / kParts;
      rings.push_back(
          {{0.186f * std::cos(turn), 0.2f + 0.255f * std::sin(turn), -0.014f + 0.02f * std::sin(turn)},
           0.008f,
           0.02f,
           look.band});
    }
    s.Skin(rings, 8);
  }

  void Bun(bool hasHat) {
    // Under a hat the knot moves from the crown down to the nape.
    const Vector3 knot = hasHat ? Vector3(0, 0.15f, 0.2f) : Vector3(0, 0.4f, 0.13f);
    for (int i = 0; i < 8; ++i) {  // wound round itself
      // The locks start 45 degrees apart, but each turns 1.1 + 0.6 radians, about 97 degrees,
      // while it winds inward and out from the head. So it crosses over the next ones.
      const float turn = static_cast<float>(i) * kPi / 4, next = turn + 1.1f;
      auto at = [&](float angle, float r, float up) {
        return knot + Vector3(r * std::sin(angle), r * std::cos(angle) * 0.9f + 0, up);
      };
      Cord(s,
           {{at(turn, 0.075f, -0.02f), 0.022f, 0.022f},
            {at((turn + next) / 2, 0.07f, 0.025f), 0.03f, 0.028f},
            {at(next, 0.04f, 0.055f), 0.026f, 0.024f},
            {at(next + 0.6f, 0.01f, 0.065f), 0.012f, 0.012f}},
           Strand(i), 8);
    }
    // Fills the middle, which the wound locks leave open.
    s.Egg(knot, {0.075f, 0.072f, 0.05f}, hair * 0.9f, 14);
    if (hasHat) return;
    const Vector3 rose = knot + Vector3(0.1f, -0.015f, -0.045f);
    for (int petal = 0; petal < 6; ++petal) {
      const float turn = static_cast<float>(petal) * kPi / 3;
      s.Egg(rose + Vector3(0.022f * std::cos(turn), 0.022f * std::sin(turn), 0), {0.02f, 0.02f, 0.014f},
            petal % 2 ? look.band : look.band * 1.15f, 9);
    }
    s.Egg(rose - Vector3(0, 0, 0.01f), {0.013f, 0.013f, 0.01f}, look.band * 0.75f, 8);
  }

  // One that hangs like a spring.
  void Ringlet(Vector3 from, float length, float radius, int number) {
    std::vector<Solids::Ring> rings;
    // The length must be at least 0.008, or there are no parts to divide by below. A length of
    // 0.26 gives 32.
    const int parts = static_cast<int>(length / 0.008f);
    for (int i = 0; i <= parts; ++i) {
      // 78 radians per unit of length gives long and short ringlets the same pitch, about 0.08 a
      // turn, with some ten rings to each.
      const float way = static_cast<float>(i) / static_cast<float>(parts), turn = way * length * 78;
      // Grows from half to full thickness over the first twelfth and thins to nothing over the
      // last fifth.
      const float thin = std::min(1.0f, (1 - way) * 5) * std::min(1.0f, 0.5f + way * 6);
      rings.push_back({from + Vector3(radius * std::cos(turn), -way * length, radius * std::sin(turn)),
                       0.017f * thin, 0.017f * thin, Strand(number)});
    }
    s.Skin(rings, 7);
  }

  void Ringlets(bool hasHat) {
    Swept(0.03f, 0.21f);
    Combed(70, 290, 0.14f, 16);
    for (float side : {-1.0f, 1.0f}) {
      Ringlet({0.158f * side, 0.25f, -0.03f}, 0.26f, 0.012f, 0);
      Ringlet({0.165f * side, 0.24f, 0.02f}, 0.3f, 0.014f, 1);
      Ringlet({0.15f * side, 0.2f, 0.075f}, 0.32f, 0.014f, 2);
      Ringlet({0.1f * side, 0.16f, 0.13f}, 0.31f, 0.014f, 3);
    }
    Ringlet({0.035f, 0.15f, 0.155f}, 0.33f, 0.014f, 4);
    Ringlet({-0.035f, 0.15f, 0.155f}, 0.33f, 0.014f, 5);
    if (hasHat) return;
    for (int curl = 0; curl < 15; ++curl) {  // piled up on the crown
      const auto c = static_cast<float>(curl);
      // A sunflower spiral: the root spaces the curls evenly as they move out from 0.03 to about
      // 0.109, and the height falls with the distance to make a dome.
      const float turn = c * 2.4f, away = 0.03f + 0.021f * std::sqrt(c);
      s.Egg({away * std::sin(turn), 0.47f - away * 0.55f, 0.07f + away * std::cos(turn)},
            {0.04f, 0.036f, 0.04f}, Strand(curl), 10);
    }
    Ribbon({0, 0.405f, 0.155f});
  }

  void Ribbon(Vector3 at) {
    for (float side : {-1.0f, 1.0f})
      s.Bend(at, {0, 0, 16 * side}).Egg({0.05f * side, 0, 0}, {0.055f, 0.034f, 0.02f}, look.band, 12).Back();
    s.Egg(at, {0.018f, 0.02f, 0.022f}, look.band * 0.85f, 9);
  }

  // Full and round.
  void Halo(bool hasHat) {
    for (int curl = 0; curl < 130; ++curl) {
      const auto c = static_cast<float>(curl);
      // The curls climb a spiral by the golden angle, which leaves no visible columns. The shell
      // is widest at up 0.45, y 0.25, and narrows to 0.4 of that at the top.
      const float up = (c + 0.5f) / 130, turn = c * 2.39996f;
      const float y = 0.07f + 0.4f * up,
                  round = std::sqrt(std::max(0.0f, 1 - std::pow((up - 0.45f) / 0.6f, 2.0f)));
      // Leaves the upper part to the hat.
      if (hasHat && y > 0.31f) continue;
      const Vector3 at{0.19f * round * std::sin(turn), y, 0.045f + 0.175f * round * std::cos(turn)};
      // Cuts the opening for the face from the front of the shell. Skipped curls still use up
      // their number, so the others keep place and shade.
      const bool isFace = at.z < -0.03f && y < 0.36f && std::abs(at.x) < 0.15f;
      if (isFace || (at.z < -0.06f && y < 0.33f)) continue;
      s.Egg(at, {0.036f, 0.034f, 0.036f}, Strand(curl) * 1.1f, 7);
    }
  }

  void Buns(bool hasHat) {
    for (int i = 0; i < 9; ++i) {  // straight over the brow
      const float x = -0.108f + 0.027f * static_cast<float>(i);
      // The fringe is longest at the sides: 0.292 in the middle and about 0.273 at x 0.108. Its
      // tips are laid on the forehead through On(), so they follow the skull.
      const float low = 0.292f - 1.6f * x * x;
      Cord(s,
           {{{x * 0.5f, 0.425f, -0.07f}, 0.012f, 0.01f},
            {{x * 0.9f, 0.385f, -0.118f + x * x * 2}, 0.019f, 0.012f},
            {{x * 1.04f, 0.335f, -0.153f + x * x * 3.4f}, 0.019f, 0.01f},
            {{x * 1.05f, low, On(x, low).z - 0.008f}, 0.013f, 0.006f}},
           Strand(i), 7);
    }
    Combed(55, 305, 0.12f, 18);
    for (float side : {-1.0f, 1.0f}) {
      Cord(s,
           {{{0.135f * side, 0.34f, -0.075f}, 0.02f, 0.016f},
            {{0.153f * side, 0.24f, -0.07f}, 0.017f, 0.016f},
            {{0.15f * side, 0.12f, -0.072f}, 0.015f, 0.014f},
            {{0.138f * side, 0.02f, -0.078f}, 0.001f, 0.001f}},
           Strand(1), 8);
      // The locks before the ears stay under a hat; the knots, ties and ribbons do not.
      if (hasHat) continue;
      const Vector3 knot{0.125f * side, 0.425f, 0.045f};
      s.Egg(knot, {0.07f, 0.066f, 0.066f}, hair, 14);
      for (int i = 0; i < 6; ++i) {
        const float turn = static_cast<float>(i) * kPi / 3;
        auto at = [&](float angle, float r, float up) {
          // Leans the winding outward by half of its height, away from the middle of the head.
          return knot + Vector3(r * std::cos(angle) + up * 0.5f * side, up, r * std::sin(angle));
        };
        Cord(s,
             {{at(turn, 0.066f, -0.025f), 0.014f, 0.014f},
              {at(turn + 0.5f, 0.064f, 0.02f), 0.018f, 0.016f},
              {at(turn + 1.1f, 0.028f, 0.056f), 0.012f, 0.012f}},
             Strand(i), 7);
      }
      // Below the knot and a little inward, where it meets the head; the tilt mirrors with the
      // side.
      const Vector3 tie{0.108f * side, 0.378f, 0.035f};
      s.Bend(tie, {0, 0, -34 * side}).Egg({}, {0.058f, 0.013f, 0.058f}, look.band, 16).Back();
      Cord(s,
           {{tie + Vector3(0.03f * side, 0, -0.045f), 0.008f, 0.004f},
            {tie + Vector3(0.06f * side, -0.06f, -0.05f), 0.012f, 0.004f},
            {tie + Vector3(0.062f * side, -0.13f, -0.04f), 0.01f, 0.003f}},
           look.band, 6);
    }
  }

  void Braid() {
    for (int knot = 0; knot < 9; ++knot) {
      const auto k = static_cast<float>(knot);
      // Runs forward over one shoulder, from (0.1, 0.08, 0.1) to about (0.2, -0.32, -0.287). Knots
      // are 0.05 apart in height and the strands 0.068 long, so they overlap.
      const Vector3 at{0.1f + 0.0125f * k, 0.08f - 0.05f * k, 0.1f - 0.05f * k + 0.0002f * k * k};
      // Both strands end slightly past the middle on the other side, which makes the crossing of
      // the plait.
      for (float side : {-1.0f, 1.0f})
        Cord(s,
             {{at + Vector3(0.032f * side, 0.03f, 0.004f), 0.008f, 0.012f},
              {at + Vector3(0.026f * side, 0, -0.02f), 0.022f, 0.022f},
              {at + Vector3(-0.008f * side, -0.038f, -0.01f), 0.01f, 0.012f}},
             Strand(knot + (side > 0)), 8);
    }
    // Set by hand to continue the last knot, so it must move when the path or the number of knots
    // changes.
    const Vector3 end{0.212f, -0.375f, -0.315f};
    s.Egg(end, {0.024f, 0.014f, 0.024f}, look.band, 10);
    s.Skin({{end - Vector3(0, 0.07f, 0.01f), 0, 0, hair},
            {end - Vector3(0, 0.035f, 0), 0.02f, 0.02f, hair},
            {end, 0.014f, 0.014f, hair}},
           8);
    for (float side : {-1.0f, 1.0f})
      Cord(s,
           {{{0.15f * side, 0.27f, -0.05f}, 0.008f, 0.008f},
            {{0.162f * side, 0.17f, -0.062f}, 0.009f, 0.009f},
            {{0.146f * side, 0.07f, -0.066f}, 0.001f, 0.001f}},
           Strand(0), 7);
  }
};

}  // namespace

// The portrait lives for this one call, which keeps its references valid.
void people::NearHead(Solids& s, const Look& look) {
  Portrait(s, look).Draw();
}
