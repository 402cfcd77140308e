// An upright picture of few columns. Of many such, as soldiers are, the rows' preparation would cost more
// than their pixels; so it is done once for all rows.
#pragma once

#include <algorithm>

#include "engine/drawing/Pixels.h"
#include "engine/drawing/TexturePage.h"

// Where a row reads a page, in texels from the middle of the first, as 16.16 fixed point.
struct Walk {
  int64_t u, v, perU, perV;
};

constexpr float kFixed = 65536;
inline int ToFixed(float value) {
  const double fixed = std::clamp(value, -16000.0f, 16000.0f) * double{kFixed};
  return static_cast<int>(fixed < 0 ? fixed - 0.5 : fixed + 0.5);
}

// Rows have room for some more pixels than they hold, since four at a time are quicker than one.
inline int InFours(int count) {
  return (count + 3) & ~3;
}

class SmallPicture {
 public:
  explicit SmallPicture(const TexturePage& page) : page(page) {}

  // False when rows of so many pixels have too many columns, or lie at the page's edge.
  bool Fits(Walk walk, int count) {
    if (count > kMostColumns) return false;
    walk.u += 128;  // the shares have 8 bits
    const int64_t end = walk.u + walk.perU * (count - 1);
    const int64_t low = std::min(walk.u, end) >> 16, high = (std::max(walk.u, end) >> 16) + 1;
    if (low < 0 || high >= page.width || high - low >= kMostTexels) return false;
    first = static_cast<int>(low);
    texels = static_cast<int>(high - low) + 1;
    for (int i = 0; i < count; ++i, walk.u += walk.perU) {
      columns[i] = static_cast<int>((walk.u >> 16) - low);
      shares[i] = pixels::SharesOf(walk.u >> 8 & 255);
    }
    for (int i = count; i < InFours(count); ++i) {  // clear
      columns[i] = 0;
      shares[i] = pixels::Words{};
    }
    return true;
  }

  // Two lines of texels become the one between them, a word a channel. The one before can now be read: what
  // has only just been written would have to be waited for.
  void MixLine(int64_t v) {
    using namespace pixels;
    v += 128;
    const uint32_t* upper = &page.pixels[static_cast<size_t>(v >> 16) * page.width + first];
    const uint32_t* lower = upper + page.width;
    const uint32_t below = v >> 8 & 255;
    std::swap(fresh, ready);
    for (int i = 0; i < texels; i += 4) {
      const Bytes up = Load<Bytes>(upper + i), down = Load<Bytes>(lower + i);
      Store(fresh + i, MixRows(LowHalf(up), LowHalf(down), below));
      Store(fresh + i + 2, MixRows(HighHalf(up), HighHalf(down), below));
    }
  }

  // Four pixels of the line that is ready, from this one on.
  pixels::Bytes At(int i) const {
    using namespace pixels;
    auto pair = [&](int column) { return Load<Words>(ready + columns[column]) * shares[column]; };
    return Pack(AddPairs(pair(i), pair(i + 1)), AddPairs(pair(i + 2), pair(i + 3)));
  }

 private:
  static constexpr int kMostColumns = 48, kMostTexels = 100;

  const TexturePage& page;
  int first = 0, texels = 0;  // of each line
  int columns[kMostColumns];  // where the texels of each are
  pixels::Words shares[kMostColumns];
  uint64_t lines[2][kMostTexels + 4];
  uint64_t *fresh = lines[0], *ready = lines[1];
};
