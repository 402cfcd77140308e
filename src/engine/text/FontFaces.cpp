/*
 * Finds font files by name, picks a face for each character, measures and joins text with HarfBuzz
 * and draws glyphs with FreeType. A character goes through Measure, which asks FindFace for a face
 * and stores it with its advance; Open loads faces as they are first asked for. Join turns a run
 * from RunAt into signs that hold a face and a glyph number, and Draw takes these as well as plain
 * characters. Both libraries read the same mapped bytes, so a glyph number found by one is valid
 * in the other. Caches, faces and the shaping buffer are shared through All() without a lock, so
 * calls must not overlap.
 */
#include "engine/text/FontFaces.h"

#include <SDL.h>
#include <fcntl.h>
#include <ft2build.h>
#include <hb.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <memory>
#include <unordered_map>

#include "engine/text/Font.h"
#include "engine/text/Writing.h"
#include "engine/values/Log.h"
#include FT_FREETYPE_H

namespace {

// The faces of ideographs stand in the order of Writing::Ideographs.
enum : int { kLetters, kIdeographs, kSymbols = kIdeographs + 4, kSigns, kFormulas, kEmoji, kScripts };

// The name has no folder: it is the key under which ListFiles stores the path.
struct FaceFile {
  std::string name;
  int index = 0;  // in a collection
};
struct FaceFiles {
  // Goes into warnings and, for scripts, into the middle of the file names that Open puts
  // together.
  const char* shows;
  std::vector<FaceFile> regular, bold;  // the first one found is taken
};
// The collection's faces differ in how they write the ideographs that the languages share.
FaceFiles Ideographs(int index) {
  // The index counts only within the Noto collection. The Droid files have a single face, so with
  // them all four kinds of ideographs look alike.
  return {"Chinese, Japanese and Korean",
          {{"NotoSansCJK-Regular.ttc", index}, {"DroidSansFallbackFull.ttf"}, {"DroidSansFallback.ttf"}},
          {{"NotoSansCJK-Bold.ttc", index}}};
}
// Open takes an entry by its face number, so the order has to be that of the enum above.
const FaceFiles kFaces[kScripts] = {
    {"letters",
     {{"NotoSans-Regular.ttf"}, {"Roboto-Regular.ttf"}, {"DejaVuSans.ttf"}},
     {{"NotoSans-Bold.ttf"}, {"Roboto-Bold.ttf"}, {"DejaVuSans-Bold.ttf"}}},
    Ideographs(2),
    Ideographs(0),
    Ideographs(1),
    Ideographs(3),
    {"symbols", {{"NotoSansSymbols2-Regular.ttf"}, {"NotoSansSymbols-Regular-Subsetted2.ttf"}}, {}},
    {"signs",
     {{"NotoSansSymbols-Regular.ttf"}, {"NotoSansSymbols-Regular-Subsetted.ttf"}},
     {{"NotoSansSymbols-Bold.ttf"}}},
    {"arrows and formulas", {{"NotoSansMath-Regular.ttf"}, {"DejaVuSans.ttf"}}, {}},
    {"emoji", {{"NotoColorEmoji.ttf"}}, {}},
};

// Scripts with files of their own.
struct Script {
  // Both ends belong to the script.
  char32_t first, last;
  const char* name;
};
// Each entry is a face of its own, numbered from kScripts on, so a script with several ranges
// opens its file once for each range that is used.
constexpr Script kScriptFaces[] = {
    {0x0530, 0x058F, "Armenian"}, {0x0590, 0x05FF, "Hebrew"},    {0xFB1D, 0xFB4F, "Hebrew"},
    {0x0600, 0x06FF, "Arabic"},   {0x0750, 0x077F, "Arabic"},    {0x08A0, 0x08FF, "Arabic"},
    {0xFB50, 0xFDFF, "Arabic"},   {0xFE70, 0xFEFC, "Arabic"},    {0x0900, 0x097F, "Devanagari"},
    {0x0980, 0x09FF, "Bengali"},  {0x0A00, 0x0A7F, "Gurmukhi"},  {0x0A80, 0x0AFF, "Gujarati"},
    {0x0B00, 0x0B7F, "Oriya"},    {0x0B80, 0x0BFF, "Tamil"},     {0x0C00, 0x0C7F, "Telugu"},
    {0x0C80, 0x0CFF, "Kannada"},  {0x0D00, 0x0D7F, "Malayalam"}, {0x0D80, 0x0DFF, "Sinhala"},
    {0x0E00, 0x0E7F, "Thai"},     {0x0E80, 0x0EFF, "Lao"},       {0x1000, 0x109F, "Myanmar"},
    {0x10A0, 0x10FF, "Georgian"}, {0x1200, 0x137F, "Ethiopic"},  {0x1780, 0x17FF, "Khmer"},
};
// 9 general faces and 24 script entries make 33. The number has to stay below 128, since Measured
// keeps it in an int8_t.
constexpr int kFaceCount = kScripts + static_cast<int>(std::size(kScriptFaces));

// An emoji's picture is higher than letters.
constexpr float kEmojiSize = 0.85f;

// The letters of languages that join or stack them or read leftwards, and marks that change what stands
// before them; in their order.
constexpr struct {
  char32_t first, last;
} kJoining[] = {
    {0x0300, 0x036F},   {0x0483, 0x0489},   {0x0590, 0x109F},   {0x1700, 0x1CFF},   {0x1DC0, 0x1DFF},
    {0x200C, 0x200F},   {0x202A, 0x202E},   {0x2066, 0x2069},   {0x20D0, 0x20FF},   {0xA800, 0xABFF},
    {0xFB1D, 0xFDFF},   {0xFE00, 0xFE2F},   {0xFE70, 0xFEFC},   {0x10800, 0x11FFF}, {0x1E800, 0x1EFFF},
    {0x1F1E6, 0x1F1FF}, {0x1F3FB, 0x1F3FF}, {0xE0000, 0xE0FFF},
};

struct Face {
  // Set at the first attempt, whether or not a file was found; whether there is a font is told by
  // `font`.
  bool opened = false;
  bool thicken = false;  // there is no bold file: the regular one is made bold
  hb_font_t* font = nullptr;
  FT_Face shapes = nullptr;  // opened when the first one is drawn
  // Neither library copies these bytes, so they have to stay mapped as long as `font` or `shapes`
  // exists.
  std::string_view bytes;
  int index = 0;
  // What `shapes` was last set to, so that Draw sets a size only when it changes.
  int size = 0, timesWidth = 0;
};

struct Measured {
  int8_t face = -1;  // not measured yet
  float advance = 0;
};

struct Faces {
  // From a file's name to its full path.
  std::unordered_map<std::string, std::string> files;
  bool listed = false;
  // The first index is 1 for bold. The array never moves, so references to a face stay valid.
  Face faces[2][kFaceCount];
  // 0x1100 blocks of 256 reach exactly up to 0x10FFFF. A block is allocated when its first
  // character is measured.
  std::unique_ptr<Measured[]> measured[2][0x1100];  // by blocks of 256 characters
  std::unordered_map<uint32_t, float> kerning;
  // Kerning and Join both shape in this one buffer and clear it first, so glyphs and positions
  // must be read before the next shaping.
  hb_buffer_t* line = hb_buffer_create();
};

Faces& All() {
  // Never taken down: texts may outlive any order of destruction.
  static Faces* faces = new Faces;
  return *faces;
}

void ListFiles(Faces& faces) {
  // Set before the search, so that it runs once even if it finds nothing.
  faces.listed = true;
  std::vector<std::string> folders;
  if (char* base = SDL_GetBasePath()) {
    folders.push_back(Concat(base, "fonts"));
    SDL_free(base);
  }
  for (const char* folder : {"/usr/share/fonts", "/usr/local/share/fonts", "/system/fonts", "/Library/Fonts",
                             "/System/Library/Fonts", "C:/Windows/Fonts"}) {
    folders.push_back(folder);
  }
  // emplace keeps the first path for a name, so the program's own fonts folder wins over the
  // system's.
  for (const std::string& folder : folders) {
    std::error_code error;
    auto options = std::filesystem::directory_options::skip_permission_denied;
    // With an error code instead of exceptions, a folder that doesn't exist is passed over, and an
    // error midway ends the search of that folder alone.
    std::filesystem::recursive_directory_iterator entry(folder, options, error), end;
    for (; !error && entry != end; entry.increment(error)) {
      faces.files.emplace(entry->path().filename().string(), entry->path().string());
    }
  }
}

// As memory, which stays for good: a letter costs some ten reads all over the file. Empty when there is no
// such file.
std::string_view Map(const std::string& path) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  struct stat about {};
  void* bytes = MAP_FAILED;
  // An empty file can't be mapped, and the upper limit lets the length fit the 32-bit types that
  // the font libraries take.
  if (file >= 0 && fstat(file, &about) == 0 && about.st_size > 0 && about.st_size <= INT32_MAX)
    bytes = mmap(nullptr, static_cast<size_t>(about.st_size), PROT_READ, MAP_PRIVATE, file, 0);
  // The mapping outlives its descriptor.
  if (file >= 0) close(file);
  if (bytes == MAP_FAILED) return {};
  return {static_cast<const char*>(bytes), static_cast<size_t>(about.st_size)};
}

bool OpenFirst(Faces& faces, Face& face, const std::vector<FaceFile>& files) {
  for (const FaceFile& file : files) {
    auto path = faces.files.find(file.name);
    if (path == faces.files.end()) continue;
    face.bytes = Map(path->second);
    face.index = file.index;
    hb_blob_t* blob = hb_blob_create(face.bytes.data(), static_cast<unsigned>(face.bytes.size()),
                                     HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* tables = hb_face_create(blob, static_cast<unsigned>(file.index));
    // HarfBuzz answers unreadable data with an empty face rather than null, so the number of
    // glyphs tells whether the file is usable.
    if (hb_face_get_glyph_count(tables) > 0) face.font = hb_font_create(tables);
    // The font holds the face and the face holds the blob, so our own references can go.
    hb_face_destroy(tables);
    hb_blob_destroy(blob);
    if (face.font) return true;
    Log::Warning("The font ", path->second, " can't be read");
  }
  return false;
}

// Without its files a face has no font in it.
Face& Open(int index, bool bold) {
  Faces& faces = All();
  Face& face = faces.faces[bold][index];
  if (face.opened) return face;
  // Marked before trying, so that missing files are looked for once and not at every character.
  face.opened = true;
  if (!faces.listed) ListFiles(faces);
  FaceFiles files;
  if (index < kScripts) {
    files = kFaces[index];
  } else {
    // Hebrew, for example, gives NotoSansHebrew-Regular.ttf, then NotoNaskhHebrew-Regular.ttf; the
    // second pattern serves Arabic.
    files.shows = kScriptFaces[index - kScripts].name;
    files.regular = {{Concat("NotoSans", files.shows, "-Regular.ttf")},
                     {Concat("NotoNaskh", files.shows, "-Regular.ttf")}};
    files.bold = {{Concat("NotoSans", files.shows, "-Bold.ttf")},
                  {Concat("NotoNaskh", files.shows, "-Bold.ttf")}};
  }
  if (bold && OpenFirst(faces, face, files.bold)) return face;
  // Reached for bold only when no bold file could be opened; Draw then widens the regular shapes.
  face.thicken = bold;
  // If the other weight has been tried before, nothing is logged, so a face missing in both is
  // reported once.
  if (!OpenFirst(faces, face, files.regular) && !faces.faces[!bold][index].opened) {
    Log::Warning("No font for ", files.shows, ": ", files.regular[0].name, " is in none of the font folders");
  }
  return face;
}

// What phones show in colours though it has an older shape in black and white.
bool IsEmoji(char32_t c) {
  // This is only a preference. The first range also takes in rare ideographs from 0x20000 on,
  // which the emoji face lacks, so FindFace goes on to the other faces.
  return c >= 0x1F000 || (c >= 0x231A && c <= 0x23FF) || (c >= 0x2600 && c <= 0x27BF) ||
         (c >= 0x2B05 && c <= 0x2B55);
}

// Glyph 0 is the one fonts show for missing characters, so 0 serves as "not in this face", also
// when there is no font.
uint32_t GlyphIn(const Face& face, char32_t c) {
  hb_codepoint_t glyph = 0;
  if (face.font) hb_font_get_nominal_glyph(face.font, c, &glyph);
  return glyph;
}

int FindFace(char32_t c, bool bold) {
  auto has = [&](int face) { return GlyphIn(Open(face, bold), c) != 0; };
  if (IsEmoji(c) && has(kEmoji)) return kEmoji;
  // A character within a script's range still falls through to the general faces when the script's
  // file is missing or lacks it.
  for (int i = kScripts; i < kFaceCount; ++i) {
    const Script& script = kScriptFaces[i - kScripts];
    if (c >= script.first && c <= script.last && has(i)) return i;
  }
  // The plus signs turn the enumerators into ints, so that the list has a single type.
  for (int face : {+kLetters, +kIdeographs + Writing::Now().ideographs, +kSymbols, +kSigns, +kFormulas}) {
    if (has(face)) return face;
  }
  // No face has it: it then shows as glyph 0 of the letters, the sign for a missing character.
  return kLetters;
}

float SizeOf(int face) {
  return face == kEmoji ? kEmojiSize : 1;
}

// What a face's own measure is in ems.
float InEms(int face, hb_font_t* font, int value) {
  // A new HarfBuzz font measures in the font's own units, so dividing by the units per em gives
  // ems: 600 of 1000 are 0.6, and for an emoji 0.51. Draw scales emoji by the same factor, so
  // picture and advance agree.
  return static_cast<float>(value) * SizeOf(face) /
         static_cast<float>(hb_face_get_upem(hb_font_get_face(font)));
}

const Measured& Measure(char32_t c, bool bold) {
  // Larger values would index past the last block. Signs made by Join are larger too, so GlyphOf
  // and IsOfLetters keep them away from here.
  if (c > 0x10FFFF) c = 0xFFFD;
  static Writing::Ideographs measuredAs = Writing::Now().ideographs;
  // Shared ideographs move to another face when the writing changes, so everything measured is
  // dropped. References returned earlier are invalid from then on.
  if (measuredAs != Writing::Now().ideographs) {
    measuredAs = Writing::Now().ideographs;
    for (auto& blocks : All().measured) {
      for (auto& block : blocks) block.reset();
    }
  }
  // U+4E2D, for example, is entry 0x2D of block 0x4E.
  auto& block = All().measured[bold][c >> 8];
  if (!block) block = std::make_unique<Measured[]>(256);
  Measured& measured = block[c & 255];
  if (measured.face >= 0) return measured;

  // Marks the entry as measured, so an invisible character keeps advance 0 and counts as one of
  // the letters' face.
  measured.face = 0;
  if (FontFaces::IsInvisible(c)) return measured;
  measured.face = static_cast<int8_t>(FindFace(c, bold));
  const Face& face = Open(measured.face, bold);
  measured.advance =
      face.font ? InEms(measured.face, face.font, hb_font_get_glyph_h_advance(face.font, GlyphIn(face, c)))
                : 0.6f;
  return measured;
}

// Signs that no character stands for: above these bits, their face; in them, their number in it.
constexpr int kGlyphBits = 16;
// 0x200000, above the last character 0x10FFFF, so the two kinds of signs can't collide. Glyph 45
// of face 12 becomes 0x200000 + 0xC0000 + 45 = 0x2C002D.
constexpr char32_t kFirstJoined = 0x20 << kGlyphBits;

struct Glyph {
  int face;
  uint32_t number;
};
// A joined sign is valid only with the weight it was made for: the bold file may number its glyphs
// differently.
Glyph GlyphOf(char32_t sign, bool bold) {
  if (FontFaces::IsJoined(sign))
    return {static_cast<int>((sign - kFirstJoined) >> kGlyphBits), sign & ((1 << kGlyphBits) - 1)};
  const int face = Measure(sign, bold).face;
  return {face, GlyphIn(Open(face, bold), sign)};
}

// The picture of a glyph that has only one, in one size.
FontFaces::Shape Shrink(const FT_GlyphSlot glyph, float scale) {
  FontFaces::Shape shape;
  const FT_Bitmap& from = glyph->bitmap;
  if (from.pixel_mode != FT_PIXEL_MODE_BGRA) return shape;
  shape.left = static_cast<int>(std::lround(static_cast<float>(glyph->bitmap_left) * scale));
  shape.top = static_cast<int>(std::lround(static_cast<float>(glyph->bitmap_top) * scale));
  shape.width = static_cast<int>(std::ceil(static_cast<float>(from.width) * scale));
  shape.height = static_cast<int>(std::ceil(static_cast<float>(from.rows) * scale));
  // The first source pixel that falls into a target pixel. At scale 0.25, target 1 covers the
  // sources 4 to 7.
  auto start = [&](int to, unsigned limit) {
    return std::min(static_cast<unsigned>(static_cast<float>(to) / scale), limit);
  };
  for (int y = 0; y < shape.height; ++y) {
    // At least one row is taken, and below one column, so that enlarging or rounding at the edge
    // never leaves an empty area to divide by.
    const unsigned top = start(y, from.rows - 1), bottom = std::max(start(y + 1, from.rows), top + 1);
    for (int x = 0; x < shape.width; ++x) {
      const unsigned left = start(x, from.width - 1), right = std::max(start(x + 1, from.width), left + 1);
      uint32_t sums[4]{};
      for (unsigned row = top; row < bottom; ++row) {
        const uint8_t* pixel = from.buffer + static_cast<ptrdiff_t>(row) * from.pitch + 4 * left;
        for (unsigned column = left; column < right; ++column, pixel += 4) {
          for (int i = 0; i < 4; ++i) sums[i] += pixel[i];
        }
      }
      // Its colours are multiplied by their alpha, ours aren't.
      const uint32_t count = (bottom - top) * (right - left), alpha = sums[3];
      // Dividing by the summed alpha weighs each pixel by how opaque it is: one with 128 at alpha
      // 128 beside a clear one gives 255 at alpha 64. Fully clear areas become white, so that no
      // dark rim appears when the picture is scaled.
      auto color = [&](uint32_t sum) { return alpha ? std::min(sum * 255 / alpha, 255u) : 255; };
      // The source has blue first, the result has red in its lowest byte.
      shape.colors.push_back(color(sums[2]) | color(sums[1]) << 8 | color(sums[0]) << 16 |
                             alpha / count << 24);
    }
  }
  return shape;
}

bool OpenShapes(Face& face) {
  // Tried once for the whole program, so a failure is logged a single time and every later call
  // returns false.
  static FT_Library library = [] {
    FT_Library opened = nullptr;
    if (FT_Init_FreeType(&opened) != 0) Log::Error("Texts can't be drawn");
    return opened;
  }();
  if (!face.shapes && library && face.font) {
    const auto* bytes = reinterpret_cast<const FT_Byte*>(face.bytes.data());
    // The index must be the one HarfBuzz got, or the glyph numbers would belong to another face of
    // the collection.
    if (FT_New_Memory_Face(library, bytes, static_cast<FT_Long>(face.bytes.size()), face.index,
                           &face.shapes) != 0)
      face.shapes = nullptr;
  }
  return face.shapes;
}

}  // namespace

bool FontFaces::IsInvisible(char32_t c) {
  // Control characters, the soft hyphen, zero-width and direction marks, and variation selectors.
  // They advance by nothing, and Font::Place makes no picture for them.
  return c < 0x20 || c == 0x7F || c == 0xAD || c == 0x61C || (c >= 0x200B && c <= 0x200F) ||
         (c >= 0x202A && c <= 0x202E) || (c >= 0x2060 && c <= 0x2069) || (c >= 0xFE00 && c <= 0xFE0F) ||
         c == 0xFEFF || (c >= 0xE0000 && c <= 0xE0FFF);
}

float FontFaces::Advance(char32_t character, bool bold) {
  return Measure(character, bold).advance;
}

float FontFaces::Kerning(char32_t left, char32_t right, bool bold) {
  constexpr char32_t kOthers = 0x530;  // Latin, Greek and Cyrillic
  if (left <= ' ' || right <= ' ' || left >= kOthers || right >= kOthers) return 0;
  // Both characters are below 0x530 and fit into 12 bits each, with the weight above them. The
  // entry starts at 0, so the early returns below are remembered as well.
  auto [pair, isNew] = All().kerning.try_emplace(bold << 24 | left << 12 | right, 0.0f);
  if (!isNew) return pair->second;
  if (Measure(left, bold).face != kLetters || Measure(right, bold).face != kLetters) return 0;
  hb_font_t* font = Open(kLetters, bold).font;
  if (!font) return 0;
  hb_buffer_t* line = All().line;
  hb_buffer_clear_contents(line);
  const hb_codepoint_t both[] = {left, right};
  hb_buffer_add_utf32(line, both, 2, 0, 2);
  hb_buffer_guess_segment_properties(line);
  constexpr unsigned kAll = ~0u;
  // A ligature or a contextual form would have a width of its own, which says nothing about the
  // distance between two separate letters.
  const hb_feature_t apart[] = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, kAll},
                                {HB_TAG('c', 'a', 'l', 't'), 0, 0, kAll}};
  hb_shape(font, line, apart, std::size(apart));
  unsigned count = 0;
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(line, &count);
  int width = 0;
  for (unsigned i = 0; i < count; ++i) width += places[i].x_advance;
  // What the pair's width differs from the two advances: 1.2 together against 0.64 and 0.6 gives
  // -0.04, so the letters move closer. Nothing in between adds to the map, so `pair` is still
  // valid.
  return pair->second = InEms(kLetters, font, width) - Advance(left, bold) - Advance(right, bold);
}

bool FontFaces::IsOfLetters(char32_t sign, bool bold) {
  const int face = IsJoined(sign) ? GlyphOf(sign, bold).face : Measure(sign, bold).face;
  // True for plain letters and the scripts' own faces, not for ideographs, symbols or emoji.
  // Font::Place gives fractional positions only to the former.
  return face == kLetters || face >= kScripts;
}

bool FontFaces::IsAmongJoining(char32_t c) {
  for (const auto& range : kJoining) {
    // The first range that doesn't end before c decides, which works only while the ranges are
    // sorted. Latin letters below 0x300 are done after one comparison.
    if (c <= range.last) return c >= range.first;
  }
  return false;
}

FontFaces::Run FontFaces::RunAt(std::u32string_view text, size_t from, size_t to, bool bold) {
  constexpr char32_t kInColor = 0xFE0F;  // behind a character that has an older shape
  auto faceOf = [&](size_t at) {
    // Looks at the whole text, so a selector just behind `to` counts too.
    const bool isColored = at + 1 < text.size() && text[at + 1] == kInColor;
    return isColored && GlyphIn(Open(kEmoji, bold), text[at]) ? +kEmoji : Measure(text[at], bold).face;
  };
  auto isMark = [](char32_t c) {
    switch (hb_unicode_general_category(hb_unicode_funcs_get_default(), c)) {
      case HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK:
      case HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK:
      case HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK:
      case HB_UNICODE_GENERAL_CATEGORY_FORMAT:
        return true;
      default:
        return false;
    }
  };
  // `from` must lie before `to`, as its character is read unchecked. The run has at least one
  // character, so a caller that goes on at its end always advances.
  Run run{from, from + 1, faceOf(from)};
  while (run.end < to && (isMark(text[run.end]) || faceOf(run.end) == run.face)) ++run.end;
  return run;
}

std::vector<FontFaces::Joined> FontFaces::Join(std::u32string_view text, const Run& run, bool leftwards,
                                               bool bold) {
  const std::u32string_view letters = text.substr(run.from, run.end - run.from);
  hb_font_t* font = Open(run.face, bold).font;
  // An empty result means that the run wasn't shaped: there is no font, or nothing in it needs
  // joining. Leftward runs are always shaped, since their order has to be turned.
  if (!font || (!leftwards && std::none_of(letters.begin(), letters.end(), NeedsJoining))) return {};

  hb_buffer_t* line = All().line;
  hb_buffer_clear_contents(line);
  // The whole text is passed as context, so letters at the run's edges take the forms that suit
  // their neighbours. Clusters therefore count from the start of the text, not of the run.
  hb_buffer_add_utf32(line, reinterpret_cast<const uint32_t*>(text.data()), static_cast<int>(text.size()),
                      static_cast<unsigned>(run.from), static_cast<int>(letters.size()));
  hb_buffer_set_direction(line, leftwards ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  // Fills in only what is still unset, so the direction given above stays.
  hb_buffer_guess_segment_properties(line);
  hb_shape(font, line, nullptr, 0);
  unsigned count = 0;
  const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(line, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(line, nullptr);
  std::vector<Joined> joined(count);
  for (unsigned i = 0; i < count; ++i) {
    auto inEms = [&](int value) { return InEms(run.face, font, value); };
    // After shaping, `codepoint` holds a glyph number and no longer a character. Glyphs come from
    // left to right, also in leftward runs.
    joined[i] = {kFirstJoined + (static_cast<char32_t>(run.face) << kGlyphBits) + glyphs[i].codepoint,
                 glyphs[i].cluster, inEms(places[i].x_advance), inEms(places[i].x_offset),
                 inEms(places[i].y_offset)};
  }
  return joined;
}

FontFaces::Shape FontFaces::Draw(char32_t sign, bool bold, int size, int timesWidth) {
  Shape shape;
  const Glyph glyph = GlyphOf(sign, bold);
  Face& face = Open(glyph.face, bold);
  if (!OpenShapes(face)) return shape;
  const bool isScalable = FT_IS_SCALABLE(face.shapes);
  if (isScalable && (face.size != size || face.timesWidth != timesWidth)) {
    // At 72 dots per inch a point is a pixel, and sizes count in 64ths. Size 20 with timesWidth 4
    // gives an em 20 pixels high and 80 wide.
    FT_Set_Char_Size(face.shapes, 0, size * 64, static_cast<FT_UInt>(72 * timesWidth), 72);
    face.size = size;
    face.timesWidth = timesWidth;
  } else if (!isScalable) {
    // Such a font has pictures in fixed sizes only; the first is taken and Shrink brings it to the
    // wanted size.
    FT_Select_Size(face.shapes, 0);
  }
  // Light hinting fits shapes to the grid only vertically, so the fine columns keep their true
  // places.
  const FT_Int32 how = isScalable ? FT_LOAD_RENDER | FT_LOAD_TARGET_LIGHT : FT_LOAD_RENDER | FT_LOAD_COLOR;
  if (FT_Load_Glyph(face.shapes, glyph.number, how) != 0) return shape;
  const FT_GlyphSlot drawn = face.shapes->glyph;
  if (!isScalable) {
    const float pixels = static_cast<float>(face.shapes->size->metrics.y_ppem);
    // Size 40 times 0.85 is 34 pixels; from pictures of 136 that is a scale of 0.25. timesWidth
    // isn't applied to coloured pictures.
    return pixels > 0 ? Shrink(drawn, static_cast<float>(size) * SizeOf(glyph.face) / pixels) : shape;
  }

  const FT_Bitmap& from = drawn->bitmap;
  if (from.pixel_mode != FT_PIXEL_MODE_GRAY || from.width == 0) return shape;
  // In widened columns: size 24 at timesWidth 4 gives 4 of them, one whole pixel. Half goes to the
  // left, so that the letter stays centred on its place.
  const int thicker = face.thicken ? std::max(1, size * timesWidth / 24) : 0;
  shape.left = drawn->bitmap_left - thicker / 2;
  shape.top = drawn->bitmap_top;
  shape.width = static_cast<int>(from.width) + thicker;
  shape.height = static_cast<int>(from.rows);
  shape.cover.resize(static_cast<size_t>(shape.width) * shape.height);
  for (int y = 0; y < shape.height; ++y) {
    const uint8_t* row = from.buffer + static_cast<ptrdiff_t>(y) * from.pitch;
    uint8_t* to = &shape.cover[static_cast<size_t>(y) * shape.width];
    for (unsigned x = 0; x < from.width; ++x) {
      if (!row[x]) continue;
      // Each pixel is spread over `thicker` further columns, and the strongest value wins, so soft
      // edges don't add up. The row was made wider by as much, so the last column still fits.
      for (int i = 0; i <= thicker; ++i) to[x + i] = std::max(to[x + i], row[x]);
    }
  }
  return shape;
}
