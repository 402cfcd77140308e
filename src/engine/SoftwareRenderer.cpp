/*
 * Draws triangles into pixel pages in memory and shows a finished page in an SDL window. Draw sets
 * up a Rasterizer for each batch, which splits shapes into rows of pixels, works out their colours
 * from texture and vertex colours, and hands each row to Put, which lays it over the target and
 * tests depths if the batch wants that. Two triangles that form an upright rectangle take a
 * shorter path. Depths belong to the target page and last from one Draw to the next until they are
 * cleared.
 */
#include "engine/SoftwareRenderer.h"

#include <SDL.h>

#include <cmath>
#include <limits>

#include "engine/Pixels.h"

namespace {

using namespace pixels;

constexpr float kFarthest = std::numeric_limits<float>::max();

// Hangs on the target page, so that solids of later batches and Draw calls are still tested
// against earlier ones.
struct DepthPage : DevicePage {
  std::vector<float> nearest;  // empty until the first solid
};

// A value that changes evenly over a triangle.
struct Slope {
  float origin = 0, perX = 0, perY = 0;
  float At(float x, float y) const { return origin + perX * x + perY * y; }
};

// Where a row reads a page, in texels from the middle of the first, as 16.16 fixed point.
struct Walk {
  int u, v, perU, perV;
};
constexpr float kFixed = 65536;
int ToFixed(float value) {
  // The bounds keep the product within an int: 16000 * 65536 = 1048576000. A value of 1.5 becomes
  // 98304.
  return static_cast<int>(std::lround(std::clamp(value, -16000.0f, 16000.0f) * kFixed));
}

// Serves one batch and refers to its pages without owning them. The clip must lie inside the
// target, since Put writes without checking bounds.
class Rasterizer {
 public:
  Rasterizer(TexturePage& target, DepthPage& depth, const Batch& batch)
      : target(target), depth(depth), source(*batch.page), clip(batch.clip), mode(batch.depth) {
    row.resize(static_cast<size_t>(target.width) + 4);
  }

  void Triangle(const DeviceVertex& a, const DeviceVertex& b, const DeviceVertex& c);
  void Upright(const DeviceVertex& lowerLeft, const DeviceVertex& upperRight);

 private:
  struct Shades {
    Slope channels[4];
  };
  void Sample(uint32_t* to, Walk walk, int count) const;
  uint32_t SampleSafely(int u, int v) const;
  void Shade(uint32_t* to, const Shades& shades, float x, float y, int count) const;
  void Put(int x, int y, const uint32_t* colors, int count, const Slope& depths);
  void Put(int x, int y, uint32_t color, int count, const Slope& depths);
  Slope SlopeOf(float atA, float atB, float atC) const;

  TexturePage& target;
  DepthPage& depth;
  const TexturePage& source;
  PixelRect clip;
  Depth mode;
  std::vector<uint32_t> row;
  // Of the triangle at hand, for SlopeOf.
  float originX = 0, originY = 0, abX = 0, abY = 0, acX = 0, acY = 0, overArea = 0;
};

// Works on two channels at once, with eight free bits above each to take the product. Mixing 100
// and 200 with a share of 64 gives (100 * 192 + 200 * 64) / 256 = 125.
uint32_t Mix(uint32_t a, uint32_t b, uint32_t share) {  // of b, 0 to 256
  uint32_t even = ((a & 0xff00ff) * (256 - share) + (b & 0xff00ff) * share) >> 8 & 0xff00ff;
  uint32_t odd = ((a >> 8 & 0xff00ff) * (256 - share) + (b >> 8 & 0xff00ff) * share) & 0xff00ff00;
  return even | odd;
}

// Mixes four texels at a fixed-point position, repeating the border texels for positions outside
// the page. The shift rounds down for negative values too, so -0.5 lies halfway between columns -1
// and 0, both of which read column 0.
uint32_t Rasterizer::SampleSafely(int u, int v) const {
  int x = u >> 16, y = v >> 16;
  auto at = [&](int column, int line) {
    column = std::clamp(column, 0, source.width - 1);
    line = std::clamp(line, 0, source.height - 1);
    return source.pixels[static_cast<size_t>(line) * source.width + column];
  };
  uint32_t shareX = u >> 8 & 255, shareY = v >> 8 & 255;
  return Mix(Mix(at(x, y), at(x + 1, y), shareX), Mix(at(x, y + 1), at(x + 1, y + 1), shareX), shareY);
}

// Reads a row of pixels, each mixed from the four texels around it.
void Rasterizer::Sample(uint32_t* to, Walk walk, int count) const {
  walk.u += 128;  // the shares below have 8 bits
  walk.v += 128;
  // The texels to the right and below are read as well, so the last column and row don't count as
  // inside.
  auto isInside = [&](int64_t u, int64_t v) {
    return u >= 0 && v >= 0 && u >> 16 < source.width - 1 && v >> 16 < source.height - 1;
  };
  // The position moves in a straight line, so if both ends are inside, all between are. 64 bits
  // keep the far end from overflowing.
  if (!isInside(walk.u, walk.v) ||
      !isInside(walk.u + int64_t{walk.perU} * (count - 1), walk.v + int64_t{walk.perV} * (count - 1))) {
    for (int i = 0; i < count; ++i) {
      to[i] = SampleSafely(walk.u, walk.v);
      walk.u += walk.perU;
      walk.v += walk.perV;
    }
    return;
  }
  const uint32_t* texels = source.pixels.data();
  // One texel per pixel with no fractions: mixing would return the texels unchanged, so they are
  // copied.
  if (walk.perV == 0 && walk.perU == 65536 && (walk.u & 0xff00) == 0 && (walk.v & 0xff00) == 0) {
    std::copy_n(texels + static_cast<size_t>(walk.v >> 16) * source.width + (walk.u >> 16), count, to);
    return;
  }
  if (walk.perV == 0 && walk.perU == 0) {
    std::fill_n(to, count, SampleSafely(walk.u, walk.v));
    return;
  }
  for (int i = 0; i < count; ++i) {
    const uint32_t* corner = texels + static_cast<size_t>(walk.v >> 16) * source.width + (walk.u >> 16);
    Longs square{};
    uint64_t pair;
    // Copies two neighbouring texels at once. The address need not be a multiple of 8, which
    // memcpy allows.
    std::memcpy(&pair, corner, 8);
    square[0] = static_cast<uint32_t>(pair);
    square[1] = static_cast<uint32_t>(pair >> 32);
    std::memcpy(&pair, corner + source.width, 8);
    square[2] = static_cast<uint32_t>(pair);
    square[3] = static_cast<uint32_t>(pair >> 32);
    auto shareX = static_cast<uint16_t>(walk.u >> 8 & 255), shareY = static_cast<uint16_t>(walk.v >> 8 & 255);
    // First the upper pair is mixed with the lower pair. The weights add up to 256, so a sum is at
    // most 255 * 256 = 65280 and fits 16 bits.
    Words mixed =
        (LowHalf((Bytes)square) * static_cast<uint16_t>(256 - shareY) + HighHalf((Bytes)square) * shareY) >>
        8;
    auto restX = static_cast<uint16_t>(256 - shareX);
    mixed *= Words{restX, restX, restX, restX, shareX, shareX, shareX, shareX};
    // Swapping the halves and adding brings the left and right texels together, each already
    // multiplied by its share.
    mixed = (mixed + __builtin_shufflevector(mixed, mixed, 4, 5, 6, 7, 0, 1, 2, 3)) >> 8;
    to[i] = ((Longs)Pack(mixed, mixed))[0];
    walk.u += walk.perU;
    walk.v += walk.perV;
  }
}

// Colours that run from corner to corner.
void Rasterizer::Shade(uint32_t* to, const Shades& shades, float x, float y, int count) const {
  Floats first, step;
  // At least 1, so that a row of one pixel doesn't divide by zero.
  float last = static_cast<float>(std::max(count - 1, 1));
  for (int i = 0; i < 4; ++i) {
    const Slope& channel = shades.channels[i];
    // Both ends are held within bounds, as rounding may leave them just outside.
    float from = std::clamp(channel.At(x, y), 0.0f, 255.0f);
    float end = std::clamp(channel.At(x + last, y), 0.0f, 255.0f);
    // The added half makes the later shift round to the nearest value: 99.6 becomes 100.
    first[i] = from * kFixed + 32768;
    step[i] = (end - from) / last * kFixed;
  }
  Ints value = __builtin_convertvector(first, Ints), change = __builtin_convertvector(step, Ints);
  for (int i = 0; i < count; ++i) {
    // After the shift each lane holds its channel in its lowest byte, and the shuffle gathers
    // bytes 0, 4, 8 and 12 into one pixel.
    Bytes bytes = (Bytes)(value >> 16);
    to[i] =
        ((Longs)__builtin_shufflevector(bytes, bytes, 0, 4, 8, 12, 0, 4, 8, 12, 0, 4, 8, 12, 0, 4, 8, 12))[0];
    value += change;
  }
}

void Rasterizer::Put(int x, int y, const uint32_t* colors, int count, const Slope& depths) {
  uint32_t* to = &target.pixels[static_cast<size_t>(y) * target.width + x];
  if (mode == Depth::None) {
    BlendRow(to, colors, count);
    return;
  }
  float* nearest = &depth.nearest[static_cast<size_t>(y) * target.width + x];
  float distance = depths.At(x + 0.5f, y + 0.5f);
  for (int i = 0; i < count; ++i, distance += depths.perX) {
    // At equal depth the later pixel is drawn. Clear pixels are skipped before the depth is
    // stored, so holes in a texture don't hide what is drawn behind them later.
    if (distance > nearest[i] || colors[i] >> 24 == 0) continue;
    if (mode == Depth::Write) nearest[i] = distance;
    to[i] = Over(colors[i], to[i]);
  }
}

void Rasterizer::Put(int x, int y, uint32_t color, int count, const Slope& depths) {
  uint32_t* to = &target.pixels[static_cast<size_t>(y) * target.width + x];
  if (mode == Depth::None) {
    FillRow(to, color, count);
    return;
  }
  float* nearest = &depth.nearest[static_cast<size_t>(y) * target.width + x];
  float distance = depths.At(x + 0.5f, y + 0.5f);
  int i = 0;
  // An opaque colour replaces what is there, so four pixels can be handled at once without
  // blending.
  if (mode == Depth::Write && color >> 24 == 255) {
    Floats distances = distance + depths.perX * Floats{0, 1, 2, 3};
    Longs four = Longs{} + color;
    for (; i + 4 <= count; i += 4, distances += 4 * depths.perX) {
      Floats known = Load<Floats>(nearest + i);
      // Each lane is all ones where the new pixel is at least as near and all zeros elsewhere, so
      // the masks pick between new and old values without a branch.
      Ints isNearer = distances <= known;
      Store(nearest + i, (Floats)(((Ints)distances & isNearer) | ((Ints)known & ~isNearer)));
      Store(to + i, (four & (Longs)isNearer) | (Load<Longs>(to + i) & (Longs)~isNearer));
    }
    // The remaining pixels go on from here: of 10 pixels, 8 are done and this is the depth of the
    // ninth.
    distance = distances[0];
  }
  for (; i < count; ++i, distance += depths.perX) {
    if (distance > nearest[i]) continue;
    if (mode == Depth::Write) nearest[i] = distance;
    to[i] = Over(color, to[i]);
  }
}

// Finds the plane through the three corner values. It reads the edges and overArea that Triangle
// sets, so those come first. With corners (0,0), (10,0), (0,10) and values 0, 5, 0, perX is 5 * 10
// / 100 = 0.5 and perY is 0.
Slope Rasterizer::SlopeOf(float atA, float atB, float atC) const {
  float ab = atB - atA, ac = atC - atA;
  Slope slope;
  slope.perX = (ab * acY - ac * abY) * overArea;
  slope.perY = (ac * abX - ab * acX) * overArea;
  slope.origin = atA - slope.perX * originX - slope.perY * originY;
  return slope;
}

void Rasterizer::Triangle(const DeviceVertex& first, const DeviceVertex& second, const DeviceVertex& third) {
  // Sorted by height, a is the top corner and c the bottom one, so the edge from a to c spans all
  // rows and b lies where the other side bends.
  const DeviceVertex *a = &first, *b = &second, *c = &third;
  if (b->y < a->y) std::swap(a, b);
  if (c->y < a->y) std::swap(a, c);
  if (c->y < b->y) std::swap(b, c);
  // A row belongs to the triangle when its middle does, and so does a pixel in it.
  auto from = [](float edge, int low, int high) {
    // The first pixel whose middle is on or past the edge: 3.5 gives 3, 3.6 gives 4. Used for both
    // ends, with the right end left out, it lets triangles meet without a gap or a doubled pixel.
    // The edge is bounded first so that the conversion to int can't overflow.
    return static_cast<int>(std::ceil(std::clamp(edge, low - 1.0f, high + 1.0f) - 0.5f));
  };
  // The helper may return one row outside the clip, hence the second bound.
  int top = std::max(from(a->y, clip.y, clip.Bottom()), clip.y);
  int bottom = std::min(from(c->y, clip.y, clip.Bottom()), clip.Bottom());
  if (top >= bottom) return;
  originX = a->x, originY = a->y;
  abX = b->x - a->x, abY = b->y - a->y, acX = c->x - a->x, acY = c->y - a->y;
  float area = abX * acY - acX * abY;
  // Written as a negation so that an area that is not a number is turned away along with triangles
  // too thin to divide by.
  if (!(std::abs(area) > 1e-6f)) return;
  overArea = 1 / area;
  // A positive area means that b lies to the right of the long edge.
  bool isLongLeft = area > 0;  // the edge from a to c; y runs down

  bool isTextured = a->u != b->u || a->u != c->u || a->v != b->v || a->v != c->v;
  bool isShaded = a->color != b->color || a->color != c->color;
  Slope depths, us, vs;
  Shades shades;
  if (mode != Depth::None) depths = SlopeOf(a->depth, b->depth, c->depth);
  if (isTextured) {
    float width = static_cast<float>(source.width), height = static_cast<float>(source.height);
    us = SlopeOf(a->u * width, b->u * width, c->u * width);
    vs = SlopeOf(a->v * height, b->v * height, c->v * height);
  }
  if (isShaded) {
    for (int i = 0; i < 4; ++i) {
      auto channel = [i](const DeviceVertex* v) { return static_cast<float>(v->color >> (8 * i) & 255); };
      shades.channels[i] = SlopeOf(channel(a), channel(b), channel(c));
    }
  }
  uint32_t flat = a->color;
  if (!isTextured && !isShaded) {
    // All corners read the same spot, so one sample serves the whole triangle. Half a texel is
    // taken off because positions count from the middle of the first one.
    uint32_t texel = SampleSafely(ToFixed(a->u * source.width - 0.5f), ToFixed(a->v * source.height - 0.5f));
    if (texel != ~0u) flat = Times(texel, flat);
  }

  // Edges start from their upper end, so that neighbours agree on every pixel of a common edge.
  float longStep = acX / acY, upperStep = abY > 0 ? abX / abY : 0;
  // With a level bottom edge no row lies below b, so the zero only avoids a division by zero.
  float lowerStep = c->y > b->y ? (c->x - b->x) / (c->y - b->y) : 0;
  for (int y = top; y < bottom; ++y) {
    float middle = y + 0.5f;
    float onLong = a->x + (middle - a->y) * longStep;
    // The short side follows a to b down to the height of b, then b to c.
    float onShort = middle < b->y ? a->x + (middle - a->y) * upperStep : b->x + (middle - b->y) * lowerStep;
    int left = from(isLongLeft ? onLong : onShort, clip.x, clip.Right());
    int right = from(isLongLeft ? onShort : onLong, clip.x, clip.Right());
    left = std::max(left, clip.x);
    int count = std::min(right, clip.Right()) - left;
    if (count <= 0) continue;
    if (!isTextured && !isShaded) {
      Put(left, y, flat, count, depths);
      continue;
    }
    float x = left + 0.5f;
    if (!isTextured) {
      Shade(row.data(), shades, x, middle, count);
    } else {
      Sample(row.data(),
             {ToFixed(us.At(x, middle) - 0.5f), ToFixed(vs.At(x, middle) - 0.5f), ToFixed(us.perX),
              ToFixed(vs.perX)},
             count);
      if (isShaded) {
        // The row already holds the texture's colours, so the vertex colours need a place of their
        // own before both are multiplied.
        std::vector<uint32_t> tints(count);
        Shade(tints.data(), shades, x, middle, count);
        for (int i = 0; i < count; ++i) row[i] = Times(row[i], tints[i]);
      } else if (flat != ~0u) {
        TintRow(row.data(), row.data(), flat, count);
      }
    }
    Put(left, y, row.data(), count, depths);
  }
}

// An upright rectangle of one colour a row: nearly all that an interface draws.
void Rasterizer::Upright(const DeviceVertex& low, const DeviceVertex& high) {
  float leftEdge = low.x, rightEdge = high.x, topEdge = high.y, bottomEdge = low.y;
  if (rightEdge <= leftEdge || bottomEdge <= topEdge) return;
  auto from = [](float edge, int lowest, int highest) {
    // Bounded to the clip on both sides, so a rectangle wholly outside ends up with a count of
    // zero.
    return std::clamp(static_cast<int>(std::ceil(std::clamp(edge, -1e6f, 1e6f) - 0.5f)), lowest, highest);
  };
  int left = from(leftEdge, clip.x, clip.Right()), right = from(rightEdge, clip.x, clip.Right());
  int top = from(topEdge, clip.y, clip.Bottom()), bottom = from(bottomEdge, clip.y, clip.Bottom());
  int count = right - left;
  if (count <= 0) return;

  bool isTextured = low.u != high.u || low.v != high.v;
  float width = static_cast<float>(source.width), height = static_cast<float>(source.height);
  float perU = (high.u - low.u) * width / (rightEdge - leftEdge);
  float perV = (low.v - high.v) * height / (bottomEdge - topEdge);
  // Columns cut off by the clip are skipped in the texture too. At half a texel per pixel with 10
  // columns cut and u starting at 0, reading starts at 10.5 * 0.5 - 0.5 = 4.75.
  Walk walk{ToFixed(low.u * width + (left + 0.5f - leftEdge) * perU - 0.5f), 0, ToFixed(perU), 0};
  uint32_t texel = isTextured ? ~0u : SampleSafely(walk.u, ToFixed(low.v * height - 0.5f));
  // A value that ToFixed can't return, so the first row is sampled in any case.
  int knownV = INT32_MIN;
  std::vector<uint32_t>& tinted = row;
  static std::vector<uint32_t> sampled;  // kept for its memory; drawing has one thread
  if (isTextured) sampled.resize(static_cast<size_t>(target.width) + 4);
  for (int y = top; y < bottom; ++y) {
    float down = (y + 0.5f - topEdge) / (bottomEdge - topEdge);
    // The colour runs from the upper to the lower edge. In a rectangle 100 high, the first full
    // row has a share of 0.005 * 256 + 0.5, cut to 1.
    uint32_t color = low.color == high.color
                         ? low.color
                         : Mix(high.color, low.color, static_cast<uint32_t>(down * 256 + 0.5f));
    if (!isTextured) {
      Put(left, y, texel == ~0u ? color : Times(texel, color), count, {});
      continue;
    }
    walk.v = ToFixed(high.v * height + (y + 0.5f - topEdge) * perV - 0.5f);
    // Rows that read the same height of the texture share one sample. It is kept untinted in its
    // own buffer because the tint may differ from row to row.
    if (walk.v != knownV) Sample(sampled.data(), walk, count);
    knownV = walk.v;
    if (color != ~0u) TintRow(tinted.data(), sampled.data(), color, count);
    Put(left, y, color != ~0u ? tinted.data() : sampled.data(), count, {});
  }
}

// Takes lower left, upper left, upper right and lower right. Colour may change only from top to
// bottom and the texture must run along the sides, so that corners a and c describe the whole
// rectangle for Upright.
bool IsUpright(const DeviceVertex& a, const DeviceVertex& b, const DeviceVertex& c, const DeviceVertex& d) {
  return a.x == b.x && c.x == d.x && a.y == d.y && b.y == c.y && a.u == b.u && c.u == d.u && a.v == d.v &&
         b.v == c.v && a.color == d.color && b.color == c.color && a.x <= c.x && b.y <= a.y;
}

}  // namespace

void SoftwareRenderer::Clear(TexturePage& target, uint32_t color) {
  std::fill(target.pixels.begin(), target.pixels.end(), color);
  ClearDepth(target);
}

void SoftwareRenderer::ClearDepth(TexturePage& target) {
  // A page that never held solids has no depths, and none are created here.
  if (auto* page = dynamic_cast<DepthPage*>(target.device.get())) {
    std::fill(page->nearest.begin(), page->nearest.end(), kFarthest);
  }
}

void SoftwareRenderer::Draw(TexturePage& target, std::span<const DeviceVertex> vertices,
                            std::span<const Batch> batches) {
  // After this the device is known to be a DepthPage, which the static_cast below relies on.
  if (!dynamic_cast<DepthPage*>(target.device.get())) target.device = std::make_unique<DepthPage>();
  auto& page = static_cast<DepthPage&>(*target.device);
  for (const Batch& batch : batches) {
    // Depths are allocated for the first batch that uses them, so pages with flat drawing alone
    // don't pay for them.
    if (batch.depth != Depth::None && page.nearest.empty()) {
      page.nearest.assign(target.pixels.size(), kFarthest);
    }
    Rasterizer rasterizer(target, page, batch);
    const std::vector<uint16_t>& order = batch.indices;
    for (size_t i = 0; i + 2 < order.size(); i += 3) {
      // Recognises indices such as 0 1 2 0 2 3, where the second triangle starts with the first
      // and third corner of the first. Batches with depth stay triangles, since Upright passes no
      // depths on.
      bool isQuad = batch.depth == Depth::None && i + 5 < order.size() && order[i + 3] == order[i] &&
                    order[i + 4] == order[i + 2];
      if (isQuad && IsUpright(vertices[order[i]], vertices[order[i + 1]], vertices[order[i + 2]],
                              vertices[order[i + 5]])) {
        rasterizer.Upright(vertices[order[i]], vertices[order[i + 2]]);
        // Skips the second triangle, which the rectangle has covered.
        i += 3;
      } else {
        rasterizer.Triangle(vertices[order[i]], vertices[order[i + 1]], vertices[order[i + 2]]);
      }
    }
  }
}

void SoftwareRenderer::Present(TexturePage& screen) {
  SDL_Surface* surface = window ? SDL_GetWindowSurface(window) : nullptr;
  if (!surface) return;
  // Wraps the page's pixels without copying them, so freeing the surface leaves them alone.
  SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormatFrom(screen.pixels.data(), screen.width, screen.height,
                                                            32, screen.width * 4, SDL_PIXELFORMAT_RGBA32);
  // Surfaces with alpha are blended by default; this copies the pixels as they are.
  SDL_SetSurfaceBlendMode(picture, SDL_BLENDMODE_NONE);
  SDL_BlitSurface(picture, nullptr, surface, nullptr);
  SDL_FreeSurface(picture);
  SDL_UpdateWindowSurface(window);
}
