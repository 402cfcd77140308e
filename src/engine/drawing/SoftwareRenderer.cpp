/*
 * Draws batches of triangles into a page's pixels on the processor. Draw makes the page's depths
 * and row buffers when they are needed, cuts the page into bands and hands each batch to
 * DrawBatch, which looks for pairs of triangles that form a quad and tries the quicker ways for
 * those before plain triangles. Mostly a row of texels is sampled into a buffer, tinted, and put
 * down with or without a depth test; some pictures are blended straight onto the page. After a
 * group of batches with solids, Outline softens their steps by the depths they left, before flat
 * things are drawn over them. y runs down here, and pixels are mostly handled in fours, for which
 * the buffers have spare room.
 */
#include "engine/drawing/SoftwareRenderer.h"

#include <SDL.h>

#include <cmath>
#include <limits>

#include "engine/drawing/SmallPicture.h"

namespace {

using namespace pixels;

constexpr int kBandHeight = 64;
constexpr float kFarthest = std::numeric_limits<float>::max();

// Hangs on a page's `device`, so depths and buffers last from one Draw to the next. The four extra
// pixels let rows be handled in fours. `tints` takes its size from `row` and has to stay declared
// after it.
struct DrawnPage : DevicePage {
  explicit DrawnPage(int width) : row(static_cast<size_t>(width) + 4), tints(row.size()) {}
  ~DrawnPage() override {
    if (nearest.capacity() > Spare().capacity()) Spare().swap(nearest);
  }
  // Memory of a page that has gone: fresh one costs more than the drawing of a small picture.
  static std::vector<float>& Spare() {
    // Never deleted, so that pages which go at the program's end can still hand their memory over.
    static auto* spare = new std::vector<float>;
    return *spare;
  }
  std::vector<float> nearest;         // the depths; empty until the first solid
  // ClearDepth resets just these lines. When the top isn't above the bottom, there is nothing to
  // clear.
  int solidTop = 0, solidBottom = 0;  // the lines where solids left theirs
  std::vector<uint32_t> row, tints;   // the pixels at hand
  std::vector<uint32_t> mixed;        // the texels they come from
};

// A value that changes evenly over a triangle.
struct Slope {
  float origin = 0, perX = 0, perY = 0;
  float At(float x, float y) const { return origin + perX * x + perY * y; }
};

// A pixel belongs to a shape when its middle does: the first one behind an edge, kept within the clip region.
int FirstWithin(float edge, int low, int high) {
  // Adding 0.5 and cutting off gives the first pixel whose middle lies behind the edge: 2.3 gives
  // 2, 2.7 gives 3. Left and right edges are rounded alike, the right one as an exclusive end, so
  // neighbours with a common edge neither overlap nor leave a gap. The clamp comes before the
  // conversion, as a far edge wouldn't fit an int.
  return static_cast<int>(std::clamp(edge, static_cast<float>(low), static_cast<float>(high)) + 0.5f);
}

// Fills the shapes of one batch within one clip region. Before LookOf is asked about a shape, Take
// has to be called with the same corners in the same order, since it sets the state that SlopeOf
// reads. The row buffers belong to the page and are overwritten row by row.
class Rasterizer {
 public:
  Rasterizer(TexturePage& target, DrawnPage& page, const Batch& batch, const PixelRect& clip)
      : target(target),
        page(page),
        source(*batch.page),
        clip(clip),
        mode(batch.depth),
        row(page.row),
        tints(page.tints),
        mixed(page.mixed) {}

  // Whether all lie above the clip region, or all below it.
  bool IsBeyond(const auto&... corners) const {
    const auto top = static_cast<float>(clip.y), bottom = static_cast<float>(clip.Bottom());
    return ((corners.y <= top) && ...) || ((corners.y >= bottom) && ...);
  }
  void Triangle(const DeviceVertex& a, const DeviceVertex& b, const DeviceVertex& c);
  // False when the four corners are no upright rectangle of one colour a row.
  bool TryUpright(const DeviceVertex& lowerLeft, const DeviceVertex& upperLeft,
                  const DeviceVertex& upperRight, const DeviceVertex& lowerRight);
  // False when they are no parallelogram of one colour.
  bool TryTurned(const DeviceVertex& a, const DeviceVertex& b, const DeviceVertex& c, const DeviceVertex& d);

 private:
  struct Shades {
    Floats origin, perX, perY;  // a channel each
  };
  void Sample(uint32_t* to, Walk walk, int count) const;
  // How a triangle is to be filled.
  struct Look {
    bool isTextured = false, isShaded = false, isOpaque = false;
    uint32_t flat = 0;
    Slope depths, us, vs;
    int perU = 0, perV = 0;  // of a row, as in Walk
    Shades shades{};
  };
  Look LookOf(const DeviceVertex& a, const DeviceVertex& b, const DeviceVertex& c) const;
  void Row(const Look& look, int left, int y, int count);
  bool IsInside(const Look& look, std::initializer_list<const DeviceVertex*> corners) const;
  void PlainRow(const Look& look, int first, int y, int count);
  // The place must have its right and lower neighbours on the page, as nothing is checked here.
  // 0x28000 is texel 2 with a share of 128 out of 256 for its neighbour.
  Around AroundPlace(int64_t u, int64_t v) const {
    const uint32_t* corner = &source.pixels[static_cast<size_t>(v >> 16) * source.width + (u >> 16)];
    return {corner, corner + source.width, static_cast<uint32_t>(v >> 8 & 255), SharesOf(u >> 8 & 255)};
  }
  void SampleLevel(uint32_t* to, Walk walk, int count) const;
  const uint32_t* MixLines(int64_t v, int64_t first, int64_t count) const;
  uint32_t SampleSafely(int64_t u, int64_t v) const;
  void Shade(uint32_t* to, const Shades& shades, float x, float y, int count) const;
  template<bool isOpaque, class Source>
  void PutSolid(int x, int y, int count, const Slope& depths, Source source);
  // The colours have room for three more.
  void Put(int x, int y, uint32_t* colors, int count, const Slope& depths, bool isOpaque);
  void Put(int x, int y, uint32_t color, int count, const Slope& depths);
  Slope SlopeOf(float atA, float atB, float atC) const;

  TexturePage& target;
  DrawnPage& page;
  const TexturePage& source;
  PixelRect clip;
  Depth mode;
  std::vector<uint32_t>&row, &tints, &mixed;
  float Take(const DeviceVertex& a, const DeviceVertex& b, const DeviceVertex& c);
  // Of the triangle at hand, for SlopeOf.
  float originX = 0, originY = 0, abX = 0, abY = 0, acX = 0, acY = 0, overArea = 0;
};

// Two channels at once, with 8 free bits above each: 255 * 256 still fits in 16 bits, so none
// spills into the next. From 0 to 200 with a share of 64, a channel becomes 50.
uint32_t Mix(uint32_t a, uint32_t b, uint32_t share) {  // of b, 0 to 256
  uint32_t even = ((a & 0xff00ff) * (256 - share) + (b & 0xff00ff) * share) >> 8 & 0xff00ff;
  uint32_t odd = ((a >> 8 & 0xff00ff) * (256 - share) + (b >> 8 & 0xff00ff) * share) & 0xff00ff00;
  return even | odd;
}

// Clamps each of the four texels by itself, so beyond the page its border repeats: half a texel
// left of the first one, both columns are 0.
uint32_t Rasterizer::SampleSafely(int64_t u, int64_t v) const {
  int64_t x = u >> 16, y = v >> 16;
  auto at = [&](int64_t column, int64_t line) {
    column = std::clamp<int64_t>(column, 0, source.width - 1);
    line = std::clamp<int64_t>(line, 0, source.height - 1);
    return source.pixels[static_cast<size_t>(line) * source.width + column];
  };
  uint32_t shareX = u >> 8 & 255, shareY = v >> 8 & 255;
  return Mix(Mix(at(x, y), at(x + 1, y), shareX), Mix(at(x, y + 1), at(x + 1, y + 1), shareX), shareY);
}

// Reads a row of pixels, each mixed from the four texels around it.
void Rasterizer::Sample(uint32_t* to, Walk walk, int count) const {
  walk.u += 128;  // the shares below have 8 bits
  walk.v += 128;
  const uint32_t* texels = source.pixels.data();
  auto isAt = [](int64_t place, int length) { return place >= 0 && place >> 16 < length; };
  // One texel a pixel with no fraction in either direction needs no mixing, so the row is copied.
  // The range for u is shortened by the count, so that the last pixel lies on the page too.
  if (walk.perV == 0 && walk.perU == 65536 && (walk.u & 0xff00) == 0 && (walk.v & 0xff00) == 0 &&
      isAt(walk.u, source.width - count + 1) && isAt(walk.v, source.height)) {
    std::copy_n(texels + static_cast<size_t>(walk.v >> 16) * source.width + (walk.u >> 16), count, to);
    return;
  }
  // A level row stays on one line, so it is enough to hold that line on the page. The upper limit
  // leaves a line below to mix with; a page of a single line has none, and its row goes through
  // SampleSafely.
  if (walk.perV == 0) walk.v = std::clamp<int64_t>(walk.v, 0, std::max((source.height - 1) * 65536 - 1, 0));
  // At the page's edge a pixel has no neighbour to mix with.
  auto isInside = [&](int i) {
    return isAt(walk.u + int64_t{walk.perU} * i, source.width - 1) &&
           isAt(walk.v + int64_t{walk.perV} * i, source.height - 1);
  };
  // Pixels at either end whose neighbours are off the page are taken one by one. The walk is
  // straight, so once both ends of what is left are inside, everything between them is.
  while (count > 0 && !isInside(count - 1)) {
    --count;
    to[count] = SampleSafely(walk.u + walk.perU * count, walk.v + walk.perV * count);
  }
  for (; count > 0 && !isInside(0); --count) {
    *to++ = SampleSafely(walk.u, walk.v);
    walk.u += walk.perU;
    walk.v += walk.perV;
  }
  if (count == 0) return;
  if (walk.perV == 0) {
    SampleLevel(to, walk, count);
    return;
  }
  auto next = [&] {
    const Around around = AroundPlace(walk.u, walk.v);
    walk.u += walk.perU;
    walk.v += walk.perV;
    return around;
  };
  int i = 0;
  for (; i + 4 <= count; i += 4) {
    // Declarators are worked out from left to right, so these are four successive pixels; as
    // arguments of MixAround, the calls to next() would have no set order.
    const Around a = next(), b = next(), c = next(), d = next();
    Store(to + i, MixAround(a, b, c, d));
  }
  for (; i < count; ++i) to[i] = MixAround(next());
}

// Two lines of texels become the one between them: from here, and so many on.
const uint32_t* Rasterizer::MixLines(int64_t v, int64_t first, int64_t count) const {
  const uint32_t* upper = &source.pixels[static_cast<size_t>(v >> 16) * source.width + first];
  const uint32_t* lower = upper + source.width;
  const uint32_t below = v >> 8 & 255;
  mixed.resize(std::max(mixed.size(), static_cast<size_t>(count) + 5));
  for (int64_t i = 0; i <= count; i += 4) {
    Bytes up = Load<Bytes>(upper + i), down = Load<Bytes>(lower + i);
    Store(&mixed[i],
          Pack(MixRows(LowHalf(up), LowHalf(down), below), MixRows(HighHalf(up), HighHalf(down), below)));
  }
  return mixed.data();
}

// A row of an upright picture: the two rows of texels are mixed first, then their neighbours.
void Rasterizer::SampleLevel(uint32_t* to, Walk walk, int count) const {
  int64_t end = walk.u + walk.perU * (count - 1);
  int64_t first = std::min(walk.u, end) >> 16, last = (std::max(walk.u, end) >> 16) + 1;
  if (last - first > 2 * count) {  // made much smaller: most texels are skipped
    const uint32_t* upper = &source.pixels[static_cast<size_t>(walk.v >> 16) * source.width + first];
    const uint32_t* lower = upper + source.width;
    const uint32_t below = walk.v >> 8 & 255;
    for (int i = 0; i < count; ++i, walk.u += walk.perU) {
      int64_t at = (walk.u >> 16) - first;
      to[i] = MixPair(MixRows(LoadPair(upper + at), LoadPair(lower + at), below), walk.u >> 8 & 255);
    }
    return;
  }
  const uint32_t* texels = MixLines(walk.v, first, last - first);
  for (int i = 0; i < count; ++i, walk.u += walk.perU) {
    to[i] = MixPair(LoadPair(texels + (walk.u >> 16) - first), walk.u >> 8 & 255);
  }
}

// Colours that run from corner to corner.
void Rasterizer::Shade(uint32_t* to, const Shades& shades, float x, float y, int count) const {
  Floats first = shades.origin + shades.perX * x + shades.perY * y, step = count > 1 ? shades.perX : Floats{};
  float last = static_cast<float>(count - 1);
  Floats end = first + step * last;
  // Values run straight, so the two ends tell whether a pixel leaves 0 to 255. One that did would
  // wrap round when masked below, from 256 to 0.
  Pairs isOutside = (Pairs)((first < 0) | (first > 255) | (end < 0) | (end > 255));
  if (isOutside[0] | isOutside[1]) {  // by rounding, mostly in thin triangles
    for (int i = 0; i < 4; ++i) {
      first[i] = std::clamp(first[i], 0.0f, 255.0f);
      step[i] = (std::clamp(end[i], 0.0f, 255.0f) - first[i]) / std::max(last, 1.0f);
    }
  }
  Ints starts = __builtin_convertvector(first * kFixed + 32767, Ints);
  Ints changes = __builtin_convertvector(step * kFixed, Ints);
  Ints values[4];  // of four pixels side by side, a channel each
  for (int i = 0; i < 4; ++i) values[i] = starts[i] + Ints{0, changes[i], 2 * changes[i], 3 * changes[i]};
  const Ints steps[4] = {Ints{} + 4 * changes[0], Ints{} + 4 * changes[1], Ints{} + 4 * changes[2],
                         Ints{} + 4 * changes[3]};
  for (int i = 0; i < count; i += 4) {  // the row has room for three more
    // The whole part of a value stands in bits 16 to 23, and each channel is moved from there to
    // its own byte: 0 to the lowest, 1 above it, 2 stays, 3 goes to the top.
    Store(to + i, (values[0] >> 16 & 0xff) | (values[1] >> 8 & 0xff00) | (values[2] & 0xff0000) |
                      ((values[3] & 0xff0000) << 8));
    for (int channel = 0; channel < 4; ++channel) values[channel] += steps[channel];
  }
}

// Four pixels at a time; the last ones beyond the row keep what they have.
template<bool isOpaque, class Source>
void Rasterizer::PutSolid(int x, int y, int count, const Slope& depths, Source source) {
  size_t start = static_cast<size_t>(y) * target.width + x;
  uint32_t* to = &target.pixels[start];
  float* nearest = &page.nearest[start];
  Floats distances = depths.At(x + 0.5f, y + 0.5f) + depths.perX * Floats{0, 1, 2, 3};
  // Above 0 for pixels that belong to the row. With a count of 6 the second round has 2, 1, 0, -1
  // and draws two.
  Ints left = count - Ints{0, 1, 2, 3};
  for (int i = 0; i < count; i += 4, distances += 4 * depths.perX, left -= 4) {
    Floats known = Load<Floats>(nearest + i);
    Longs over = source(i), below = Load<Longs>(to + i);
    Ints isSeen = (distances <= known) & (left > 0);
    if constexpr (!isOpaque) {
      // Clear pixels leave neither colour nor depth, so a solid behind the holes of a picture
      // still shows when it is drawn later.
      isSeen &= (over >> 24) != 0;
      over = (Longs)Over((Bytes)over, (Bytes)below);
    }
    if (mode == Depth::Write) {
      Store(nearest + i, (Floats)(((Ints)distances & isSeen) | ((Ints)known & ~isSeen)));
    }
    Store(to + i, (over & (Longs)isSeen) | (below & (Longs)~isSeen));
  }
}

void Rasterizer::Put(int x, int y, uint32_t* colors, int count, const Slope& depths, bool isOpaque) {
  auto source = [colors](int i) { return Load<Longs>(colors + i); };
  if (mode == Depth::None) {
    // BlendRow is given a multiple of four, so what lies past the row is made clear and leaves the
    // page's pixels there unchanged.
    std::fill_n(colors + count, 3, 0);
    BlendRow(&target.pixels[static_cast<size_t>(y) * target.width + x], colors, InFours(count));
  } else if (isOpaque) {
    PutSolid<true>(x, y, count, depths, source);
  } else {
    PutSolid<false>(x, y, count, depths, source);
  }
}

void Rasterizer::Put(int x, int y, uint32_t color, int count, const Slope& depths) {
  auto source = [four = Longs{} + color](int) { return four; };
  if (mode == Depth::None) {
    FillRow(&target.pixels[static_cast<size_t>(y) * target.width + x], color, count);
  } else if (color >> 24 == 255) {
    PutSolid<true>(x, y, count, depths, source);
  } else {
    PutSolid<false>(x, y, count, depths, source);
  }
}

// Finds the plane through the three corners from the differences that Take stored. For (0, 0),
// (10, 0), (0, 10) with the values 0, 20, 0 it gives perX = 20 * 10 / 100 = 2 and perY = 0.
Slope Rasterizer::SlopeOf(float atA, float atB, float atC) const {
  float ab = atB - atA, ac = atC - atA;
  Slope slope;
  slope.perX = (ab * acY - ac * abY) * overArea;
  slope.perY = (ac * abX - ab * acX) * overArea;
  slope.origin = atA - slope.perX * originX - slope.perY * originY;
  return slope;
}

Rasterizer::Look Rasterizer::LookOf(const DeviceVertex& a, const DeviceVertex& b,
                                    const DeviceVertex& c) const {
  Look look;
  if (mode != Depth::None) look.depths = SlopeOf(a.depth, b.depth, c.depth);
  look.isShaded = a.color != b.color || a.color != c.color;
  look.isTextured = a.u != b.u || a.u != c.u || a.v != b.v || a.v != c.v;
  look.flat = a.color;
  float width = static_cast<float>(source.width), height = static_cast<float>(source.height);
  if (!look.isTextured) {  // one texel for all, which is nearly always white
    uint32_t texel = SampleSafely(ToFixed(a.u * width - 0.5f), ToFixed(a.v * height - 0.5f));
    if (texel != ~0u) look.flat = Times(texel, look.flat);
    // A coloured texel under differing corner colours can't go into `flat` alone. The shape then
    // counts as textured, with slopes of 0, and its rows are sampled and tinted.
    look.isTextured = texel != ~0u && look.isShaded;
  }
  // The alphas are joined by `&`, which gives 255 only if each of them is 255. A picture may have
  // clear texels, so a textured shape doesn't count as opaque.
  look.isOpaque = !look.isTextured && (look.flat & b.color & c.color) >> 24 == 255;
  if (look.isTextured) {
    look.us = SlopeOf(a.u * width, b.u * width, c.u * width);
    look.vs = SlopeOf(a.v * height, b.v * height, c.v * height);
    look.perU = ToFixed(look.us.perX);
    look.perV = ToFixed(look.vs.perX);
  }
  for (int i = 0; look.isShaded && i < 4; ++i) {
    auto channel = [i](const DeviceVertex& v) { return static_cast<float>(v.color >> (8 * i) & 255); };
    Slope slope = SlopeOf(channel(a), channel(b), channel(c));
    look.shades.origin[i] = slope.origin;
    look.shades.perX[i] = slope.perX;
    look.shades.perY[i] = slope.perY;
  }
  return look;
}

void Rasterizer::Row(const Look& look, int left, int y, int count) {
  if (!look.isTextured && !look.isShaded) {
    Put(left, y, look.flat, count, look.depths);
    return;
  }
  float x = left + 0.5f, middle = y + 0.5f;
  if (look.isTextured) {
    const Walk walk{ToFixed(look.us.At(x, middle) - 0.5f), ToFixed(look.vs.At(x, middle) - 0.5f), look.perU,
                    look.perV};
    Sample(row.data(), walk, count);
    if (look.isShaded) {
      Shade(tints.data(), look.shades, x, middle, count);
      TintRow(row.data(), tints.data(), InFours(count));
    } else if (look.flat != ~0u) {
      TintRow(row.data(), row.data(), look.flat, InFours(count));
    }
  } else {
    Shade(row.data(), look.shades, x, middle, count);
  }
  Put(left, y, row.data(), count, look.depths, look.isOpaque);
}

// Prepares SlopeOf. 0: there is nothing to fill.
float Rasterizer::Take(const DeviceVertex& a, const DeviceVertex& b, const DeviceVertex& c) {
  originX = a.x, originY = a.y;
  abX = b.x - a.x, abY = b.y - a.y, acX = c.x - a.x, acY = c.y - a.y;
  // Twice the area, its sign telling which way the corners turn: above 0 is clockwise on the
  // screen, as y runs down. Triangle and TryTurned tell left from right by it.
  const float area = abX * acY - acX * abY;
  if (!(std::abs(area) > 1e-6f && std::abs(area) < 1e12f)) return 0;  // nor a NaN
  overArea = 1 / area;
  return area;
}

// Whether all texels that its pixels are mixed from lie on the page.
bool Rasterizer::IsInside(const Look& look, std::initializer_list<const DeviceVertex*> corners) const {
  // Sampling starts half a texel before the place, so 0.5 would just do; the other 0.1 is for
  // rounding. Asking the corners suffices, as the places between them lie between theirs.
  constexpr float kMargin = 0.6f;
  constexpr int kFarApart = 64 * 65536;  // such pixels may miss it by a rounding error
  if (std::max(std::abs(look.perU), std::abs(look.perV)) > kFarApart) return false;
  auto isWithin = [](float place, int length) {
    return place * static_cast<float>(length) >= kMargin &&
           (1 - place) * static_cast<float>(length) >= kMargin;
  };
  return std::all_of(corners.begin(), corners.end(), [&](const DeviceVertex* corner) {
    return isWithin(corner->u, source.width) && isWithin(corner->v, source.height);
  });
}

// Does what Row does for a picture of one colour, all in one go.
void Rasterizer::PlainRow(const Look& look, int first, int y, int count) {
  int left = count;
  const float x = first + 0.5f, middle = y + 0.5f;
  int u = ToFixed(look.us.At(x, middle) - 0.5f) + 128, v = ToFixed(look.vs.At(x, middle) - 0.5f) + 128;
  auto next = [&] {
    const Around around = AroundPlace(u, v);
    const bool isMore = --left > 0;  // what lies behind the last one isn't drawn
    u += isMore ? look.perU : 0;
    v += isMore ? look.perV : 0;
    return around;
  };
  uint32_t* to = &target.pixels[static_cast<size_t>(y) * target.width + first];
  Words tint = LowHalf((Bytes)(Longs{} + look.flat));
  // Makes 255 into 256, so that full strength leaves a channel unchanged after the shift by 8; 127
  // and less stay as they are.
  tint += tint >> 7;
  for (int i = 0; i < count; i += 4) {
    const Around a = next(), b = next(), c = next(), d = next();
    auto four = (Bytes)MixAround(a, b, c, d);
    if (((Pairs)four)[0] == 0 && ((Pairs)four)[1] == 0) continue;
    if (look.flat != ~0u) four = Pack((LowHalf(four) * tint) >> 8, (HighHalf(four) * tint) >> 8);
    four &= (Bytes)(count - i > Ints{0, 1, 2, 3});
    Store(to + i, Over(four, Load<Bytes>(to + i)));
  }
}

// Turned pictures, such as the pieces of a line: half as many rows as two triangles have.
bool Rasterizer::TryTurned(const DeviceVertex& a, const DeviceVertex& b, const DeviceVertex& c,
                           const DeviceVertex& d) {
  // The diagonals of a parallelogram have a common middle, so a + c equals b + d. When this holds
  // for depths and texture places as well, the slopes taken from a, b and c are right for the
  // whole shape.
  auto isEven = [&](float DeviceVertex::*value, float within) {
    return std::abs(a.*value + c.*value - b.*value - d.*value) < within;
  };
  constexpr float kPixel = 0.01f, kPart = 1e-5f;
  if (a.color != b.color || a.color != c.color || a.color != d.color || !isEven(&DeviceVertex::x, kPixel) ||
      !isEven(&DeviceVertex::y, kPixel) || !isEven(&DeviceVertex::u, kPart) ||
      !isEven(&DeviceVertex::v, kPart) || (mode != Depth::None && !isEven(&DeviceVertex::depth, kPixel))) {
    return false;
  }
  const float area = Take(a, b, c);
  if (area == 0) return true;
  const int top = FirstWithin(std::min({a.y, b.y, c.y, d.y}), clip.y, clip.Bottom()),
            bottom = FirstWithin(std::max({a.y, b.y, c.y, d.y}), clip.y, clip.Bottom());
  if (top >= bottom) return true;
  // The two edges on either side. Each side's outline bends outwards, so its inner line is the edge.
  struct Edge {
    float top = 0, x = 0, step = 0;
    float At(float y) const { return x + (y - top) * step; }
  } lefts[2], rights[2];
  int leftCount = 0, rightCount = 0;
  constexpr float kLevel = 1e-3f;  // less is a rounding error
  const DeviceVertex* corners[] = {&a, &b, &c, &d, &a};
  for (int i = 0; i < 4; ++i) {
    const DeviceVertex *upper = corners[i], *lower = corners[i + 1];
    if (std::abs(lower->y - upper->y) < kLevel) continue;
    // A clockwise outline climbs on its left side and descends on its right; with the other turn
    // it is reversed. The `& 1` below keeps a third edge on one side within the array until the
    // counts are checked.
    const bool isLeft = (lower->y < upper->y) == (area > 0);
    if (lower->y < upper->y) std::swap(upper, lower);
    (isLeft ? lefts[leftCount++ & 1] : rights[rightCount++ & 1]) = {
        upper->y, upper->x, (lower->x - upper->x) / (lower->y - upper->y)};
  }
  if (leftCount == 0 || rightCount == 0) return true;
  if (leftCount > 2 || rightCount > 2) return false;  // bent by a rounding error
  if (leftCount == 1) lefts[1] = lefts[0];
  if (rightCount == 1) rights[1] = rights[0];
  const Look look = LookOf(a, b, c);
  const bool isPlain = mode == Depth::None && look.isTextured && IsInside(look, {&a, &b, &c, &d});
  for (int y = top; y < bottom; ++y) {
    const float middle = y + 0.5f;
    // For corners (5, 0), (10, 5), (5, 10), (0, 5) at y = 2.5, the left lines give 2.5 and,
    // extended past its end, -2.5; the larger is the edge.
    const float left = std::max(lefts[0].At(middle), lefts[1].At(middle)),
                right = std::min(rights[0].At(middle), rights[1].At(middle));
    if (left >= right) continue;
    const int first = FirstWithin(left, clip.x, clip.Right()),
              count = FirstWithin(right, clip.x, clip.Right()) - first;
    if (count <= 0) continue;
    if (isPlain) {
      PlainRow(look, first, y, count);
    } else {
      Row(look, first, y, count);
    }
  }
  return true;
}

void Rasterizer::Triangle(const DeviceVertex& first, const DeviceVertex& second, const DeviceVertex& third) {
  if (IsBeyond(first, second, third)) return;
  const DeviceVertex *a = &first, *b = &second, *c = &third;
  if (b->y < a->y) std::swap(a, b);
  if (c->y < a->y) std::swap(a, c);
  if (c->y < b->y) std::swap(b, c);
  // From here a is the top corner and c the bottom one. An area other than 0 means that they
  // differ in height, so acY is above 0 when it divides below.
  const float area = Take(*a, *b, *c);
  if (area == 0) return;
  int top = FirstWithin(a->y, clip.y, clip.Bottom()), bottom = FirstWithin(c->y, clip.y, clip.Bottom());
  if (top >= bottom) return;
  Look look = LookOf(*a, *b, *c);

  // Edges start from their upper end, so that neighbours agree on every pixel of a common edge.
  float longStep = acX / acY, upperStep = abY > 0 ? abX / abY : 0;
  float lowerStep = c->y > b->y ? (c->x - b->x) / (c->y - b->y) : 0;
  // With a (0, 0), b (10, 5) and c (0, 10) the area is 100: b lies right of the long edge, which
  // then bounds the rows on the left.
  bool isLongLeft = area > 0;  // the edge from a to c; y runs down
  for (int y = top; y < bottom; ++y) {
    float middle = y + 0.5f;
    float onLong = a->x + (middle - a->y) * longStep;
    float onShort = middle < b->y ? a->x + (middle - a->y) * upperStep : b->x + (middle - b->y) * lowerStep;
    int left = FirstWithin(isLongLeft ? onLong : onShort, clip.x, clip.Right());
    int count = FirstWithin(isLongLeft ? onShort : onLong, clip.x, clip.Right()) - left;
    if (count > 0) Row(look, left, y, count);
  }
}

// Nearly all that an interface draws.
bool Rasterizer::TryUpright(const DeviceVertex& low, const DeviceVertex& b, const DeviceVertex& high,
                            const DeviceVertex& d) {
  // Compares exactly; anything slightly off is left to TryTurned or Triangle. Left and right must
  // agree in colour, top and bottom needn't. A true result can also mean that there was nothing to
  // draw.
  const bool isLevel = low.depth == b.depth && low.depth == high.depth && low.depth == d.depth;
  if ((mode != Depth::None && !isLevel) || low.x != b.x || high.x != d.x || low.y != d.y || b.y != high.y ||
      low.u != b.u || high.u != d.u || low.v != d.v || b.v != high.v || low.color != d.color ||
      b.color != high.color || low.x > high.x || high.y > low.y) {
    return false;
  }
  float leftEdge = low.x, rightEdge = high.x, topEdge = high.y, bottomEdge = low.y;
  if (rightEdge <= leftEdge || bottomEdge <= topEdge) return true;
  int left = FirstWithin(leftEdge, clip.x, clip.Right()),
      right = FirstWithin(rightEdge, clip.x, clip.Right());
  int top = FirstWithin(topEdge, clip.y, clip.Bottom()),
      bottom = FirstWithin(bottomEdge, clip.y, clip.Bottom());
  int count = right - left;
  if (count <= 0) return true;

  bool isTextured = low.u != high.u || low.v != high.v;
  float width = static_cast<float>(source.width), height = static_cast<float>(source.height);
  float perU = (high.u - low.u) * width / (rightEdge - leftEdge);
  float perV = (low.v - high.v) * height / (bottomEdge - topEdge);
  // The middle of texel 0 lies at 0.5, hence the half taken off. A picture at its own size that
  // starts at u = 0 on a whole pixel gets 0.5 - 0.5 = 0, without a fraction, so Sample may copy
  // its rows.
  Walk walk{ToFixed(low.u * width + (left + 0.5f - leftEdge) * perU - 0.5f), 0, ToFixed(perU), 0};
  uint32_t texel = isTextured ? ~0u : SampleSafely(walk.u, ToFixed(low.v * height - 0.5f));
  auto colorAt = [&](int y) {
    if (low.color == high.color) return low.color;
    const float down = (y + 0.5f - topEdge) / (bottomEdge - topEdge);
    return Mix(high.color, low.color, static_cast<uint32_t>(down * 256 + 0.5f));
  };
  auto lineAt = [&](int y) { return ToFixed(high.v * height + (y + 0.5f - topEdge) * perV - 0.5f); };
  const Slope depth{low.depth, 0, 0};
  SmallPicture picture(source);
  // SmallPicture reads its lines unchecked, so v must keep more than a texel from the page's upper
  // and lower edges, while Fits looks after u. Pictures as wide as their texels are left to
  // Sample, which can copy them.
  if (isTextured && walk.perU != kFixed && std::min(low.v, high.v) * height > 1 &&
      std::max(low.v, high.v) * height < height - 1 && picture.Fits(walk, count)) {
    picture.MixLine(lineAt(top));
    for (int y = top; y < bottom; ++y) {
      // MixLine brings out the line of the call before, so each call here prepares the next row
      // while At reads this one. The last row is prepared twice, as it takes another call to bring
      // it out.
      picture.MixLine(lineAt(std::min(y + 1, bottom - 1)));
      const uint32_t color = colorAt(y);
      const bool isPlain = color == ~0u && mode == Depth::None;
      uint32_t* to = isPlain ? &target.pixels[static_cast<size_t>(y) * target.width + left] : row.data();
      for (int i = 0; i < count; i += 4) {
        const Bytes four = picture.At(i);
        // To blend always is quicker than to ask first whether there is anything.
        Store(to + i, isPlain ? Over(four, Load<Bytes>(to + i)) : four);
      }
      if (isPlain) continue;
      if (color != ~0u) TintRow(row.data(), row.data(), color, InFours(count));
      Put(left, y, row.data(), count, depth, false);
    }
    return true;
  }
  int64_t knownV = INT64_MIN;
  for (int y = top; y < bottom; ++y) {
    const uint32_t color = colorAt(y);
    if (!isTextured) {
      Put(left, y, texel == ~0u ? color : Times(texel, color), count, depth);
      continue;
    }
    walk.v = lineAt(y);
    // Successive rows that read the same line are sampled once. For this the tinted colours go to
    // `tints`, and `row` keeps the untinted ones.
    if (walk.v != knownV) Sample(row.data(), walk, count);
    knownV = walk.v;
    if (color != ~0u) TintRow(tints.data(), row.data(), color, InFours(count));
    Put(left, y, color != ~0u ? tints.data() : row.data(), count, depth, false);
  }
  return true;
}

void DrawBatch(Rasterizer rasterizer, std::span<const DeviceVertex> vertices,
               const std::vector<uint16_t>& order) {
  for (size_t i = 0; i + 2 < order.size(); i += 3) {
    const DeviceVertex &a = vertices[order[i]], &b = vertices[order[i + 1]], &c = vertices[order[i + 2]];
    // Indices such as 0 1 2 0 2 3 make a quad, its fourth corner at the sixth index. If a quicker
    // way takes it, i skips the second triangle as well; otherwise that one comes in the next
    // round.
    bool isQuad = i + 5 < order.size() && order[i + 3] == order[i] && order[i + 4] == order[i + 2];
    const DeviceVertex& d = isQuad ? vertices[order[i + 5]] : c;
    if (isQuad && (rasterizer.IsBeyond(a, b, c, d) || rasterizer.TryUpright(a, b, c, d) ||
                   rasterizer.TryTurned(a, b, c, d))) {
      i += 3;
    } else {
      rasterizer.Triangle(a, b, c);
    }
  }
}

// Solids that stand alone, such as a figure in a panel, end in steps of whole pixels, and so do their parts
// that stand before others. Where such an outline climbs by one line, the pixels on both sides are mixed as a
// straight line between the steps would cut them.
class Outline {
 public:
  // Works from copies, so that a pixel already mixed isn't mixed into another one. Both copies
  // hold the area alone, row after row, and so have other indices than the page.
  Outline(TexturePage& target, const std::vector<float>& nearest, const PixelRect& area)
      : target(target),
        area(area),
        before(static_cast<size_t>(area.width) * area.height),
        depths(before.size()) {
    for (int y = 0; y < area.height; ++y) {
      const size_t from = static_cast<size_t>(area.y + y) * target.width + area.x,
                   to = static_cast<size_t>(y) * area.width;
      std::copy_n(&target.pixels[from], area.width, &before[to]);
      std::copy_n(&nearest[from], area.width, &depths[to]);
    }
  }
  void Smooth() {
    // First the borders between rows, then those between columns: the same code with the two
    // strides exchanged.
    Smooth(area.height, area.width, area.width, 1);
    Smooth(area.width, area.height, 1, area.width);
  }

 private:
  // The border between each line and the next, which lies `across` pixels further.
  void Smooth(int lines, int length, int across, int along) {
    constexpr float kGap = 5;  // the same surface may be as steep: then both sides look alike
    // End looks one line back and two ahead, which sets these limits.
    for (int line = 1; line + 2 < lines; ++line) {
      const int start = line * across;
      auto gap = [&](int i) { return depths[start + i * along + across] - depths[start + i * along]; };
      for (int first = 0; first < length; ++first) {
        const float step = gap(first);
        if (std::abs(step) <= kGap) continue;
        const bool isNear = step > 0;  // the nearer solid lies on this line, not on the next
        int last = first;
        while (last + 1 < length && (isNear ? gap(last + 1) > kGap : gap(last + 1) < -kGap)) ++last;
        // A run that touches the area's border has no pixel beyond it to judge the step by, so
        // that end stays as it is.
        if (first > 0) End(start, across, along, isNear, first, first - 1, last - first + 1);
        if (last + 1 < length) End(start, across, along, isNear, last, last + 1, last - first + 1);
        first = last;
      }
    }
  }
  // One end of a straight piece of the outline, and what lies beyond it.
  void End(int start, int across, int along, bool isNear, int end, int beyond, int length) {
    const int edge = start + end * along, next = start + beyond * along;
    // Each is halved before adding, since two depths of kFarthest would overflow. A place nearer
    // than this middle counts as solid.
    const float between = depths[edge] / 2 + depths[edge + across] / 2;
    auto isSolid = [&](int place) { return depths[place] < between; };
    const bool grows = isSolid(next);
    // The outline has to move by just one line here. So both places beyond the end must be alike,
    // solid or not, and the next place in the direction it moves must differ from them; otherwise
    // the step is higher than one line.
    if (grows != isSolid(next + across)) return;
    if (isSolid(grows == isNear ? next + 2 * across : next - across) == grows) return;  // a corner
    const int changed = grows == isNear ? across : 0, other = across - changed;
    const float half = static_cast<float>(length) / 2;
    for (int i = 0; static_cast<float>(i) < half; ++i) {
      const auto from = static_cast<float>(i);
      const float to = std::min(from + 1, half);
      // The cut falls in a straight line from half a pixel at the step to nothing at the middle of
      // the run, and this is its area within one pixel. A run of 4 gives (1 - 1 / 4) / 2 = 0.375,
      // then (1 - 3 / 4) / 2 = 0.125.
      const float share = ((to - from) - (to * to - from * from) / (2 * half)) / 2;
      const int place = edge + (end - beyond) * i * along;
      Mix(place + changed, before[place + other], share);
    }
  }
  void Mix(int place, uint32_t color, float share) {
    uint32_t& pixel = target.pixels[static_cast<size_t>(area.y + place / area.width) * target.width + area.x +
                                    place % area.width];
    const auto part = static_cast<uint32_t>(share * 256);
    const uint32_t odd = 0xff00ff;
    const uint32_t low = ((pixel & odd) * (256 - part) + (color & odd) * part) >> 8 & odd;
    const uint32_t high = ((pixel >> 8 & odd) * (256 - part) + (color >> 8 & odd) * part) & ~odd;
    pixel = low | high;
  }

  TexturePage& target;
  const PixelRect area;
  std::vector<uint32_t> before;
  std::vector<float> depths;
};

}  // namespace

void SoftwareRenderer::Clear(TexturePage& target, uint32_t color) {
  std::fill(target.pixels.begin(), target.pixels.end(), color);
  ClearDepth(target);
}

void SoftwareRenderer::ClearDepth(TexturePage& target) {
  auto* page = dynamic_cast<DrawnPage*>(target.device.get());
  // Without solids since the last time there is nothing to reset. Afterwards the range is turned
  // inside out, so that the next min and max start anew.
  if (!page || page->solidTop >= page->solidBottom) return;
  std::fill(page->nearest.begin() + static_cast<ptrdiff_t>(page->solidTop) * target.width,
            page->nearest.begin() + static_cast<ptrdiff_t>(page->solidBottom) * target.width, kFarthest);
  page->solidTop = target.height;
  page->solidBottom = 0;
}

void SoftwareRenderer::Draw(TexturePage& target, std::span<const DeviceVertex> vertices,
                            std::span<const Batch> batches) {
  if (!dynamic_cast<DrawnPage*>(target.device.get()))
    target.device = std::make_unique<DrawnPage>(target.width);
  auto& page = static_cast<DrawnPage&>(*target.device);
  bool hasSolids =
      std::any_of(batches.begin(), batches.end(), [](auto& b) { return b.depth != Depth::None; });
  if (hasSolids && page.nearest.empty()) {
    page.nearest.swap(DrawnPage::Spare());
    page.nearest.assign(target.pixels.size(), kFarthest);
    page.solidTop = target.height;
  }
  for (const Batch& batch : batches) {
    PixelRect covered = batch.clip.Cut(batch.bounds);
    if (batch.depth != Depth::Write || covered.IsEmpty()) continue;
    page.solidTop = std::min(page.solidTop, covered.y);
    page.solidBottom = std::max(page.solidBottom, covered.Bottom());
  }
  // What is drawn over solids waits until their outline is smooth.
  while (!batches.empty()) {
    size_t count = 0;
    PixelRect solids;
    // Takes batches up to the first one without depth that follows a solid. `solids` is empty at
    // first, so at least one batch is taken and the outer loop comes to its end. Solids clipped
    // away entirely don't count.
    for (; count < batches.size() && (solids.IsEmpty() || batches[count].depth != Depth::None); ++count) {
      if (batches[count].depth != Depth::Write) continue;
      const PixelRect covered = batches[count].clip.Cut(batches[count].bounds);
      if (!covered.IsEmpty()) solids = solids.IsEmpty() ? covered : solids.Around(covered);
    }
    // Band by band, so that the pixels and depths at hand stay in the processor's cache.
    for (int top = 0; top < target.height; top += kBandHeight) {
      PixelRect band{0, top, target.width, std::min(kBandHeight, target.height - top)};
      // Within a band the batches keep their order, so what comes later still lies on top.
      for (const Batch& batch : batches.first(count)) {
        PixelRect clip = batch.clip.Cut(band);
        if (!clip.Cut(batch.bounds).IsEmpty())
          DrawBatch({target, page, batch, clip}, vertices, batch.indices);
      }
    }
    // A scene fills the screen and has hardly an outline.
    const bool isAlone = int64_t{2} * solids.width * solids.height < int64_t{target.width} * target.height;
    if (isAlone && !solids.IsEmpty()) {
      constexpr int kAround = 3;  // pixels that its outline is told by
      const PixelRect around{solids.x - kAround, solids.y - kAround, solids.width + 2 * kAround,
                             solids.height + 2 * kAround};
      Outline(target, page.nearest, around.Cut({0, 0, target.width, target.height})).Smooth();
    }
    batches = batches.subspan(count);
  }
}

void SoftwareRenderer::Present(TexturePage& screen) {
  SDL_Surface* surface = window ? SDL_GetWindowSurface(window) : nullptr;
  if (!surface) return;
  // This surface borrows the page's pixels instead of copying them, and freeing it leaves them
  // alone. Blending is switched off, as their alpha would otherwise mix the picture with what the
  // window showed before.
  SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormatFrom(screen.pixels.data(), screen.width, screen.height,
                                                            32, screen.width * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetSurfaceBlendMode(picture, SDL_BLENDMODE_NONE);
  SDL_BlitSurface(picture, nullptr, surface, nullptr);
  SDL_FreeSurface(picture);
  SDL_UpdateWindowSurface(window);
}
