#include "engine/text/Font.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <unordered_map>
#include <vector>

#include "engine/drawing/PictureFile.h"
#include "engine/drawing/PictureTime.h"
#include "engine/scene/SpareTime.h"
#include "engine/text/FontFaces.h"
#include "engine/text/Writing.h"

namespace {

constexpr int kPageSize = 500;  // some 300 small characters; a larger page takes longer than a frame allows
constexpr size_t kMostPages = 32;
// Letters are drawn this much wider and then averaged, which gives them edges between pixels.
constexpr int kFine = 4;
constexpr int kSmall = 40;  // pixels; larger characters start on whole pixels
struct Fonts {
  std::unordered_map<uint64_t, Font::Picture> pictures;
  struct Page {
    std::shared_ptr<Texture> texture;
    std::vector<uint64_t> pictures;
  };
  std::deque<Page> pages;  // the oldest first
  int shelfX = 0, shelfY = 0, shelfHeight = 0;
  Font::Picture spot;
  int made = 0, missing = 0;
  std::vector<Font::Look> looks;  // of small letters, as they have come up
};

Fonts& All() {
  // Never taken down: texts may outlive any order of destruction.
  static Fonts* fonts = new Fonts;
  return *fonts;
}

// How much of each pixel a character covers.
struct Coverage {
  int left = 0, bottom = 0, width = 0, height = 0;
  std::vector<uint8_t> values;   // rows from the top
  std::vector<uint32_t> colors;  // its own ones, in place of values
};

// Averages to whole pixels, with the character moved right by `shift` fine columns, and cuts off empty edges.
Coverage Average(const FontFaces::Shape& fine, int shift) {
  int start = fine.left + shift;
  int first = static_cast<int>(std::floor(static_cast<float>(start) / kFine));
  Coverage all{first, 0, (start + fine.width - 1) / kFine - first + 1, fine.height, {}, {}};
  int left = all.width, right = -1, top = all.height, bottom = -1;
  std::vector<int> sums(static_cast<size_t>(all.width) * all.height);
  for (int y = 0; y < fine.height; ++y) {
    for (int x = 0; x < fine.width; ++x) {
      int value = fine.cover[static_cast<size_t>(y) * fine.width + x];
      if (!value) continue;
      int column = (start + x - first * kFine) / kFine;
      sums[static_cast<size_t>(y) * all.width + column] += value;
      left = std::min(left, column);
      right = std::max(right, column);
      top = std::min(top, y);
      bottom = y;
    }
  }
  if (right < 0) return {};
  Coverage cut{first + left, fine.top - bottom - 1, right - left + 1, bottom - top + 1, {}, {}};
  for (int y = top; y <= bottom; ++y) {
    for (int x = left; x <= right; ++x) {
      cut.values.push_back(static_cast<uint8_t>(sums[static_cast<size_t>(y) * all.width + x] / kFine));
    }
  }
  return cut;
}

// The shape grown by a round brush.
Coverage Grow(const Coverage& shape, float radius) {
  if (shape.values.empty()) return shape;
  int reach = static_cast<int>(std::ceil(radius));
  struct Dot {
    int x, y, weight;
  };
  std::vector<Dot> brush;
  for (int y = -reach; y <= reach; ++y) {
    for (int x = -reach; x <= reach; ++x) {
      float weight = Clamp01(radius + 0.5f - std::hypot(static_cast<float>(x), static_cast<float>(y)));
      if (weight > 0) brush.push_back({x, y, static_cast<int>(weight * 256)});
    }
  }
  Coverage grown{
      shape.left - reach, shape.bottom - reach, shape.width + 2 * reach, shape.height + 2 * reach, {}, {}};
  grown.values.resize(static_cast<size_t>(grown.width) * grown.height);
  for (int y = 0; y < shape.height; ++y) {
    for (int x = 0; x < shape.width; ++x) {
      int value = shape.values[static_cast<size_t>(y) * shape.width + x];
      if (!value) continue;
      for (const Dot& dot : brush) {
        uint8_t& to = grown.values[static_cast<size_t>(y + reach + dot.y) * grown.width + x + reach + dot.x];
        to = std::max(to, static_cast<uint8_t>(std::min(value * dot.weight >> 8, 255)));
      }
    }
  }
  return grown;
}

// Pictures with colours of their own have no outline.
Coverage Draw(char32_t sign, bool bold, int size, int shift, float outline) {
  FontFaces::Shape fine = FontFaces::Draw(sign, bold, size, kFine);
  if (fine.colors.empty()) {
    Coverage coverage = Average(fine, shift);
    return outline > 0 ? Grow(coverage, outline) : coverage;
  }
  if (outline > 0) return {};
  return {fine.left, fine.top - fine.height, fine.width, fine.height, {}, std::move(fine.colors)};
}

// Puts a picture on the current page, with an empty pixel around it so that it can be turned and scaled.
Font::Picture Keep(const Coverage& coverage) {
  Fonts& fonts = All();
  int width = coverage.width + 2, height = coverage.height + 2;
  if (fonts.shelfX + width > kPageSize) {
    fonts.shelfX = 0;
    fonts.shelfY += fonts.shelfHeight;
    fonts.shelfHeight = 0;
  }
  if (fonts.pages.empty() || fonts.shelfY + height > kPageSize) {
    if (fonts.pages.size() == kMostPages) {
      for (uint64_t picture : fonts.pages.front().pictures) fonts.pictures.erase(picture);
      if (fonts.spot.page == fonts.pages.front().texture) fonts.spot = {};
      fonts.pages.pop_front();
    }
    static const PictureFile empty(kPageSize, kPageSize, std::vector<uint32_t>(kPageSize * kPageSize).data());
    fonts.pages.push_back({empty.ToTexture(), {}});
    fonts.shelfX = fonts.shelfY = fonts.shelfHeight = 0;
  }
  std::vector<uint32_t> pixels(static_cast<size_t>(width) * height, 0x00FFFFFF);
  for (int y = 0; y < coverage.height; ++y) {
    for (int x = 0; x < coverage.width; ++x) {
      const size_t from = static_cast<size_t>(y) * coverage.width + x;
      uint32_t& to = pixels[static_cast<size_t>(y + 1) * width + x + 1];
      if (coverage.colors.empty()) {
        to |= static_cast<uint32_t>(coverage.values[from]) << 24;
      } else {
        to = coverage.colors[from];
      }
    }
  }
  int x = fonts.shelfX, y = fonts.shelfY;
  fonts.pages.back().texture->Update(x, y, width, height, pixels.data());
  fonts.shelfX += width;
  fonts.shelfHeight = std::max(fonts.shelfHeight, height);

  constexpr float unit = 1.0f / kPageSize;
  Font::Picture picture;
  picture.page = fonts.pages.back().texture;
  picture.left = static_cast<float>(coverage.left - 1);
  picture.bottom = static_cast<float>(coverage.bottom - 1);
  picture.width = static_cast<float>(width);
  picture.height = static_cast<float>(height);
  picture.isColored = !coverage.colors.empty();
  picture.uv = {x * unit, y * unit, width * unit, height * unit};
  return picture;
}

// ---- ahead

// What most texts are made of. A panel opened for the first time needs hundreds of their pairs and pictures
// at once, so they are measured and drawn while frames have time left.
constexpr std::u32string_view kLetters =
    U"etaoinsrhldcumfpgwybvkxjqzETAOINSRHLDCUMFPGWYBVKXJQZ0123456789.,:/+-%()'!?";
constexpr size_t kMostLooks = 16;  // each fills a page

bool MeasureNextPairs() {
  constexpr size_t kAtOnce = 8, kPairs = kLetters.size() * kLetters.size();
  static size_t next = 0;
  if (next >= 2 * kPairs || All().looks.empty()) return false;
  for (const size_t end = std::min(next + kAtOnce, 2 * kPairs); next < end; ++next) {
    const size_t pair = next % kPairs;
    FontFaces::Kerning(kLetters[pair / kLetters.size()], kLetters[pair % kLetters.size()], next >= kPairs);
  }
  return true;
}

bool DrawNextLetter() {
  static size_t look = 0, next = 0;
  if (look >= All().looks.size()) return false;
  const PictureTime::Making making;  // no frame waits for it
  const Font::Look drawn = All().looks[look];
  float pixel;
  Font::Place(kLetters[next / kFine], drawn, static_cast<float>(next % kFine) / kFine, pixel);
  if (++next < kLetters.size() * kFine) return true;
  next = 0;
  ++look;
  return true;
}

const bool isAhead = SpareTime::Add([] { return MeasureNextPairs() || DrawNextLetter(); });

}  // namespace

const Font::Picture& Font::Place(char32_t sign, const Look& look, float x, float& pixel) {
  Fonts& fonts = All();
  int size = std::clamp(look.size, 1, kLargest);
  // Joined letters have to meet whatever their size.
  bool exact = (size < kSmall || FontFaces::IsJoined(sign)) && FontFaces::IsOfLetters(sign, look.bold);
  int steps = exact ? kFine : 1;
  int at = static_cast<int>(std::lround(x * static_cast<float>(steps)));
  pixel = std::floor(static_cast<float>(at) / static_cast<float>(steps));
  int shift = at - static_cast<int>(pixel) * steps;

  int outline = std::clamp(static_cast<int>(std::lround(look.outline * 4)), 0, 63);
  uint64_t key = sign;
  key = key << 1 | look.bold;
  key = key << 8 | size;
  key = key << 2 | shift;
  key = key << 6 | outline;
  key = key << 2 | Writing::Now().ideographs;
  auto found = fonts.pictures.find(key);
  if (found != fonts.pictures.end()) return found->second;

  if (!PictureTime::IsLeft()) {
    static const Picture none;
    ++fonts.missing;
    return none;
  }
  const PictureTime::Making making;
  Picture picture;
  if (!FontFaces::IsInvisible(sign) && sign != ' ' && sign != 0x3000 && sign != 0xA0) {
    Coverage coverage = Draw(sign, look.bold, size, shift, static_cast<float>(outline) / 4);
    if (coverage.width > 0) {
      picture = Keep(coverage);
      fonts.pages.back().pictures.push_back(key);
    }
    ++fonts.made;
    if (exact) DrawAhead(look);
  }
  return fonts.pictures[key] = std::move(picture);
}

void Font::DrawAhead(const Look& look) {
  auto isSame = [&](const Look& other) {
    return other.size == look.size && other.bold == look.bold && other.outline == look.outline;
  };
  std::vector<Look>& looks = All().looks;
  if (looks.size() < kMostLooks && std::none_of(looks.begin(), looks.end(), isSame)) looks.push_back(look);
}

const Font::Picture& Font::Spot() {
  Fonts& fonts = All();
  if (fonts.spot.width == 0) {
    Coverage white{0, 0, 3, 3, std::vector<uint8_t>(9, 255), {}};
    fonts.spot = Keep(white);
    // Only the middle, so that the edges stay sharp at any size.
    Rect& uv = fonts.spot.uv;
    uv = {uv.x + uv.width / 2, uv.y + uv.height / 2, 0, 0};
  }
  return fonts.spot;
}

int Font::PicturesMade() {
  return All().made;
}

int Font::PicturesMissing() {
  return All().missing;
}
