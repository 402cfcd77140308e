#include "engine/text/Font.h"

#include <SDL.h>
#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cmath>
#include <deque>
#include <filesystem>
#include <unordered_map>
#include <vector>

#include "engine/drawing/PictureTime.h"
#include "engine/scene/SpareTime.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"

namespace {

constexpr int kPageSize = 500;  // some 300 small characters; a larger page takes longer than a frame allows
constexpr size_t kMostPages = 32;
// Letters are drawn this much wider and then averaged, which gives them edges between pixels.
constexpr int kFine = 4;
constexpr int kSmall = 40;  // pixels; larger characters start on whole pixels
constexpr int kMeasure = 1000;

struct FaceFile {
  const char* name;
  int index = 0;  // in a collection
};
struct FaceFiles {
  const char* shows;
  std::vector<FaceFile> regular, bold;  // the first one found is taken
};
const FaceFiles kFaces[] = {
    {"letters",
     {{"NotoSans-Regular.ttf"}, {"Roboto-Regular.ttf"}, {"DejaVuSans.ttf"}},
     {{"NotoSans-Bold.ttf"}, {"Roboto-Bold.ttf"}, {"DejaVuSans-Bold.ttf"}}},
    // The collection's faces differ in how they write the ideographs that the languages share.
    {"Chinese, Japanese and Korean",
     {{"NotoSansCJK-Regular.ttc", 2}, {"DroidSansFallbackFull.ttf"}, {"DroidSansFallback.ttf"}},
     {{"NotoSansCJK-Bold.ttc", 2}}},
    {"symbols", {{"NotoSansSymbols2-Regular.ttf"}, {"NotoSansSymbols-Regular-Subsetted2.ttf"}}, {}},
    {"signs",
     {{"NotoSansSymbols-Regular.ttf"}, {"NotoSansSymbols-Regular-Subsetted.ttf"}},
     {{"NotoSansSymbols-Bold.ttf"}}},
    {"arrows and formulas", {{"NotoSansMath-Regular.ttf"}, {"DejaVuSans.ttf"}}, {}},
};
constexpr int kFaceCount = std::size(kFaces);

struct Face {
  bool opened = false;
  bool thicken = false;  // there is no bold file: the regular one is made bold
  TTF_Font* font = nullptr;
  int size = 0;  // in pixels, or kMeasure
};

struct Measured {
  int8_t face = -1;  // not measured yet
  float advance = 0;
  int framed = -1;  // the width of "HxH", for kerning
};

struct Fonts {
  std::vector<std::string> folders;
  std::unordered_map<std::string, std::string> files;
  bool listed = false;
  Face faces[2][kFaceCount];
  std::unique_ptr<Measured[]> measured[2][0x1100];  // by blocks of 256 characters
  std::unordered_map<uint32_t, float> kerning;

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

void ListFiles(Fonts& fonts) {
  fonts.listed = true;
  std::vector<std::string> folders = fonts.folders;
  if (char* base = SDL_GetBasePath()) {
    folders.push_back(Concat(base, "fonts"));
    SDL_free(base);
  }
  for (const char* folder : {"/usr/share/fonts", "/usr/local/share/fonts", "/system/fonts", "/Library/Fonts",
                             "/System/Library/Fonts", "C:/Windows/Fonts"}) {
    folders.push_back(folder);
  }
  for (const std::string& folder : folders) {
    std::error_code error;
    auto options = std::filesystem::directory_options::skip_permission_denied;
    std::filesystem::recursive_directory_iterator entry(folder, options, error), end;
    for (; !error && entry != end; entry.increment(error)) {
      fonts.files.emplace(entry->path().filename().string(), entry->path().string());
    }
  }
}

// As memory, which stays for good: a letter costs some ten reads all over the file. Null when there is no
// such file.
SDL_RWops* Map(const std::string& path) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  struct stat about {};
  void* bytes = MAP_FAILED;
  if (file >= 0 && fstat(file, &about) == 0 && about.st_size > 0 && about.st_size <= INT32_MAX)
    bytes = mmap(nullptr, static_cast<size_t>(about.st_size), PROT_READ, MAP_PRIVATE, file, 0);
  if (file >= 0) close(file);
  return bytes == MAP_FAILED ? nullptr : SDL_RWFromConstMem(bytes, static_cast<int>(about.st_size));
}

bool OpenFirst(Fonts& fonts, Face& face, const std::vector<FaceFile>& files) {
  for (const FaceFile& file : files) {
    auto path = fonts.files.find(file.name);
    if (path == fonts.files.end()) continue;
    SDL_RWops* bytes = Map(path->second);
    face.font = bytes ? TTF_OpenFontIndexRW(bytes, 1, kMeasure, file.index) : nullptr;
    if (face.font) {
      TTF_SetFontHinting(face.font, TTF_HINTING_LIGHT);  // keeps widths
      face.size = kMeasure;
      return true;
    }
    Log::Warning("The font ", path->second, " can't be read: ", TTF_GetError());
  }
  return false;
}

// Without its files a face has no fonts in it.
Face& OpenFace(int index, bool bold) {
  Fonts& fonts = All();
  Face& face = fonts.faces[bold][index];
  if (face.opened) return face;
  face.opened = true;
  if (!fonts.listed) ListFiles(fonts);
  if (!TTF_WasInit() && TTF_Init() != 0) {
    Log::Error("Texts can't be drawn: ", TTF_GetError());
    return face;
  }
  const FaceFiles& files = kFaces[index];
  if (bold && OpenFirst(fonts, face, files.bold)) return face;
  face.thicken = bold;
  if (!OpenFirst(fonts, face, files.regular) && !fonts.faces[!bold][index].opened) {
    Log::Warning("No font for ", files.shows, ": ", files.regular[0].name, " is in none of the font folders");
  }
  return face;
}

// The font for measuring; none without its file.
TTF_Font* MeasuringFont(int index, bool bold) {
  Face& face = OpenFace(index, bold);
  if (face.font && face.size != kMeasure) {
    TTF_SetFontSizeDPI(face.font, kMeasure, 72, 72);
    face.size = kMeasure;
  }
  return face.font;
}

// Marks and joiners that only tell how others are drawn, and control characters.
bool IsInvisible(char32_t c) {
  return c < 0x20 || c == 0x7F || c == 0xAD || (c >= 0x200B && c <= 0x200F) || (c >= 0x202A && c <= 0x202E) ||
         (c >= 0x2060 && c <= 0x2064) || (c >= 0xFE00 && c <= 0xFE0F) || c == 0xFEFF;
}

Measured& Measure(char32_t c, bool bold) {
  if (c > 0x10FFFF) c = 0xFFFD;
  auto& block = All().measured[bold][c >> 8];
  if (!block) block = std::make_unique<Measured[]>(256);
  Measured& measured = block[c & 255];
  if (measured.face >= 0) return measured;

  measured.face = 0;
  if (IsInvisible(c)) return measured;
  for (int i = 0; i < kFaceCount; ++i) {
    TTF_Font* font = OpenFace(i, bold).font;
    if (font && TTF_GlyphIsProvided32(font, c)) {
      measured.face = static_cast<int8_t>(i);
      break;
    }
  }
  int advance = 0;
  TTF_Font* font = MeasuringFont(measured.face, bold);
  if (!font || TTF_GlyphMetrics32(font, c, nullptr, nullptr, nullptr, nullptr, &advance) != 0) {
    advance = kMeasure * 6 / 10;
  }
  measured.advance = static_cast<float>(advance) / kMeasure;
  return measured;
}

int TextWidth(TTF_Font* font, std::initializer_list<char32_t> characters) {
  std::string text;
  for (char32_t c : characters) Text::Append(text, c);
  int width = 0;
  TTF_SizeUTF8(font, text.c_str(), &width, nullptr);
  return width;
}

// How much of each pixel a character covers.
struct Coverage {
  int left = 0, bottom = 0, width = 0, height = 0;
  std::vector<uint8_t> values;  // rows from the top
};

// The character at kFine times its width. Columns count from its start, rows from the top.
struct FineCoverage {
  int left = 0, top = 0;  // of the first column and row; the top in pixels above the baseline
  int width = 0, height = 0;
  std::vector<uint8_t> values;
};

FineCoverage DrawFine(char32_t c, bool bold, int size) {
  FineCoverage fine;
  Face& face = OpenFace(Measure(c, bold).face, bold);
  if (!face.font) return fine;
  if (face.size != size) {
    TTF_SetFontSizeDPI(face.font, size, 72 * kFine, 72);
    face.size = size;
  }
  int left = 0, top = 0;
  TTF_GlyphMetrics32(face.font, c, &left, nullptr, nullptr, &top, nullptr);
  SDL_Surface* surface = TTF_RenderGlyph32_Shaded(face.font, c, {255, 255, 255, 255}, {0, 0, 0, 255});
  if (!surface) return fine;

  int thicker = face.thicken ? std::max(1, size * kFine / 24) : 0;
  fine.left = std::min(left, 0) - thicker / 2;
  fine.top = std::max(top, TTF_FontAscent(face.font));
  fine.width = surface->w + thicker;
  fine.height = surface->h;
  fine.values.resize(static_cast<size_t>(fine.width) * fine.height);
  for (int y = 0; y < surface->h; ++y) {
    const uint8_t* from = static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch;
    uint8_t* to = &fine.values[static_cast<size_t>(y) * fine.width];
    for (int x = 0; x < surface->w; ++x) {
      if (!from[x]) continue;
      for (int i = 0; i <= thicker; ++i) to[x + i] = std::max(to[x + i], from[x]);
    }
  }
  SDL_FreeSurface(surface);
  return fine;
}

// Averages to whole pixels, with the character moved right by `shift` fine columns, and cuts off empty edges.
Coverage Average(const FineCoverage& fine, int shift) {
  int start = fine.left + shift;
  int first = static_cast<int>(std::floor(static_cast<float>(start) / kFine));
  Coverage all{first, 0, (start + fine.width - 1) / kFine - first + 1, fine.height, {}};
  int left = all.width, right = -1, top = all.height, bottom = -1;
  std::vector<int> sums(static_cast<size_t>(all.width) * all.height);
  for (int y = 0; y < fine.height; ++y) {
    for (int x = 0; x < fine.width; ++x) {
      int value = fine.values[static_cast<size_t>(y) * fine.width + x];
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
  Coverage cut{first + left, fine.top - bottom - 1, right - left + 1, bottom - top + 1, {}};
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
      shape.left - reach, shape.bottom - reach, shape.width + 2 * reach, shape.height + 2 * reach, {}};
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
    std::vector<uint32_t> empty(kPageSize * kPageSize, 0x00FFFFFF);
    fonts.pages.push_back({Texture::FromPixels(kPageSize, kPageSize, empty.data()), {}});
    fonts.shelfX = fonts.shelfY = fonts.shelfHeight = 0;
  }
  std::vector<uint32_t> pixels(static_cast<size_t>(width) * height, 0x00FFFFFF);
  for (int y = 0; y < coverage.height; ++y) {
    for (int x = 0; x < coverage.width; ++x) {
      uint32_t alpha = coverage.values[static_cast<size_t>(y) * coverage.width + x];
      pixels[static_cast<size_t>(y + 1) * width + x + 1] |= alpha << 24;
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
    Font::Kerning(kLetters[pair / kLetters.size()], kLetters[pair % kLetters.size()], next >= kPairs);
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

void Font::AddFolder(std::string folder) {
  All().folders.push_back(std::move(folder));
  All().listed = false;
}

float Font::Advance(char32_t character, bool bold) {
  return Measure(character, bold).advance;
}

// The letters' face keeps its kerning where only whole texts see it: a pair is measured between two letters
// that have none of their own.
float Font::Kerning(char32_t left, char32_t right, bool bold) {
  constexpr char32_t kScripts = 0x530;  // Latin, Greek and Cyrillic
  if (left <= ' ' || right <= ' ' || left >= kScripts || right >= kScripts) return 0;
  Fonts& fonts = All();
  auto [pair, isNew] = fonts.kerning.try_emplace(bold << 24 | left << 12 | right, 0.0f);
  if (!isNew) return pair->second;
  Measured& before = Measure(left, bold);
  Measured& after = Measure(right, bold);
  TTF_Font* font = MeasuringFont(0, bold);
  if (!font || before.face != 0 || after.face != 0) return 0;
  if (before.framed < 0) before.framed = TextWidth(font, {'H', left, 'H'});
  if (after.framed < 0) after.framed = TextWidth(font, {'H', right, 'H'});
  static int between[2]{-1, -1};  // of two without anything in between
  if (between[bold] < 0) between[bold] = TextWidth(font, {'H', 'H'});
  const int together = TextWidth(font, {'H', left, right, 'H'}) + between[bold];
  return pair->second = static_cast<float>(together - before.framed - after.framed) / kMeasure;
}

const Font::Picture& Font::Place(char32_t character, const Look& look, float x, float& pixel) {
  Fonts& fonts = All();
  int size = std::clamp(look.size, 1, kLargest);
  bool exact = size < kSmall && Measure(character, look.bold).face == 0;
  int steps = exact ? kFine : 1;
  int at = static_cast<int>(std::lround(x * static_cast<float>(steps)));
  pixel = std::floor(static_cast<float>(at) / static_cast<float>(steps));
  int shift = at - static_cast<int>(pixel) * steps;

  int outline = std::clamp(static_cast<int>(std::lround(look.outline * 4)), 0, 63);
  uint64_t key = character;
  key = key << 1 | look.bold;
  key = key << 8 | size;
  key = key << 2 | shift;
  key = key << 6 | outline;
  auto found = fonts.pictures.find(key);
  if (found != fonts.pictures.end()) return found->second;

  if (!PictureTime::IsLeft()) {
    static const Picture none;
    ++fonts.missing;
    return none;
  }
  const PictureTime::Making making;
  Picture picture;
  if (!IsInvisible(character) && character != ' ' && character != 0x3000 && character != 0xA0) {
    Coverage coverage = Average(DrawFine(character, look.bold, size), shift);
    if (outline > 0) coverage = Grow(coverage, static_cast<float>(outline) / 4);
    if (!coverage.values.empty()) {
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
    Coverage white{0, 0, 3, 3, std::vector<uint8_t>(9, 255)};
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
