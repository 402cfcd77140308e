/*
 * Turns a string with markup into glyphs, breaks them into lines, gives each line its place in a
 * box and draws the result as textured quads. The work is done in stages and only when asked for:
 * setters mark the earliest stage that is out of date, Ready catches up with parsing, breaking and
 * aligning, and Draw builds the pictures. Advances are kept in ems, so another size needs new
 * lines but no new parsing, while places in a line are in units of the box, with y going up.
 * Glyphs remember which bytes of the text they came from, which carets, links and shortened text
 * rely on. Where letters had to be joined, `joints` runs parallel to `glyphs`; otherwise it is
 * empty, and the simpler paths are taken.
 */
#include "engine/text/TextLayout.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/text/Font.h"
#include "engine/text/Text.h"

namespace {

// Room for float errors: a text 100.004 wide gets a box of 100, not 101.
constexpr float kRounding = 0.01f;
constexpr float kShortestLine = 0.35f, kShortestOfMany = 0.6f;  // of the width, for the sake of a pause
constexpr float kLinkReach = 10;  // a line of text is lower than a finger is wide

// Where a word may be parted. Only there it shows, as a hyphen.
constexpr char32_t kSoftHyphen = 0xAD;

// True where a line was parted at a soft hyphen. At the end of the text or of a cut line none is
// shown.
bool EndsInHyphen(const auto& glyphs, const auto& line) {
  return line.end > line.first && line.end < glyphs.size() && !line.cut &&
         glyphs[line.end - 1].character == kSoftHyphen;
}

// Characters that need no space between them to end a line. Korean ones do.
bool IsIdeographic(char32_t c) {
  // These Korean letters lie inside the first range below, so they must be ruled out before it.
  if (c >= 0x3130 && c <= 0x318F) return false;
  return (c >= 0x2E80 && c <= 0xA4CF) || (c >= 0xF900 && c <= 0xFAFF) || (c >= 0xFE30 && c <= 0xFE4F) ||
         (c >= 0xFF00 && c <= 0xFFEF) || (c >= 0x20000 && c <= 0x3FFFF);
}

// Marks that belong to what stands before them.
bool NeverFirst(char32_t c) {
  static constexpr std::u32string_view marks =
      U"!%),.:;?]}\u00A2\u00B0\u00B7\u2019\u201D\u2026\u2030\u2032\u2033\u203A\u2103"
      U"\u3001\u3002\u3005\u3009\u300B\u300D\u300F\u3011\u3015\u3017\u3019\u301F\u303B"
      U"\u3041\u3043\u3045\u3047\u3049\u3063\u3083\u3085\u3087\u308E\u309D\u309E"
      U"\u30A1\u30A3\u30A5\u30A7\u30A9\u30C3\u30E3\u30E5\u30E7\u30EE\u30F5\u30F6\u30FB\u30FC\u30FD\u30FE"
      U"\uFF01\uFF05\uFF09\uFF0C\uFF0E\uFF1A\uFF1B\uFF1F\uFF3D\uFF5D\uFF5E\uFF61\uFF63\uFF64";
  return marks.find(c) != marks.npos;
}

// Marks that belong to what follows them.
bool NeverLast(char32_t c) {
  static constexpr std::u32string_view marks =
      U"([{$\u00A3\u00A5\u2018\u201C\u2039\u3008\u300A\u300C\u300E\u3010\u3014\u3016\u3018\u301D"
      U"\uFF04\uFF08\uFF3B\uFF5B\uFF62\uFFE5";
  return marks.find(c) != marks.npos;
}

bool IsHiragana(char32_t c) {
  return c >= 0x3041 && c <= 0x309F;
}

bool IsKatakana(char32_t c) {
  // The middle dot 0x30FB lies within the range but is a mark, which Pause treats as such.
  return c >= 0x30A1 && c <= 0x30FF && c != 0x30FB;
}

// How well a line can end between two characters, for a reader of Japanese: 2 behind a mark, a particle or
// the end of a verb, 1 where the letters of a foreign word begin or end, 0 within a word.
int Pause(char32_t before, char32_t after) {
  static constexpr std::u32string_view ends = U"はがをにでともへやのてるたないら", marks = U" 、。・！？";
  // Hiragana is settled here. A particle such as は counts only if no hiragana follows: 2 before 日,
  // but 0 before が, where the word may go on.
  if (IsHiragana(before)) return !IsHiragana(after) && ends.find(before) != ends.npos ? 2 : 0;
  if (marks.find(before) != marks.npos) return 2;
  // A number stays with what it counts.
  if (IsHiragana(after) || (before >= '0' && before <= '9')) return 0;
  return IsKatakana(before) != IsKatakana(after) ? 1 : 0;
}

// A line that can go up to `last` ends at a pause, or before a bracket, if its text then takes as few lines.
uint32_t LastPause(const auto& glyphs, auto mayBreakBefore, uint32_t first, uint32_t last, float ems) {
  // `text` becomes the width of everything up to the next newline, `line` that of the part before
  // `last`, both in ems.
  float text = 0, line = 0;
  bool isJapanese = false;
  for (uint32_t i = first; i < glyphs.size() && glyphs[i].character != '\n'; ++i) {
    text += glyphs[i].advance;
    if (i < last) line = text;
    isJapanese = isJapanese || IsHiragana(glyphs[i].character) || IsKatakana(glyphs[i].character);
  }
  auto pauseBefore = [&](uint32_t i) {
    const char32_t before = glyphs[i - 1].character, after = glyphs[i].character;
    const char32_t next = i + 1 < glyphs.size() ? glyphs[i + 1].character : 0;
    // An opening bracket is a good place in Chinese too, so this comes before the question whether
    // the text is Japanese.
    if (NeverLast(after) && (IsIdeographic(before) || IsIdeographic(next))) return 2;
    return isJapanese ? Pause(before, after) : 0;
  };
  // Each line between the first and the last may lose some room as well.
  const float others = std::ceil(text / ems) - 1;
  // The line may not get so short that the rest needs one more. With 57 ems of text and 20 to a
  // line, two other lines hold 40, less 2 to spare, so this one keeps at least 57 - 40 + 2 = 19.
  // With 50 ems the sum is 12, the same as 0.6 of the width.
  const float shortest =
      std::max(ems * (others > 1 ? kShortestOfMany : kShortestLine), text - others * ems + (others - 1) * 2);
  // The whole stretch is searched for strong pauses before a weak one is accepted, even if the
  // weak one would fill the line better.
  for (int pause : {2, 1}) {
    float width = line;
    // `width` is what stands before `i`, so it shrinks as `i` goes back.
    for (uint32_t i = last; i > first && width >= shortest; width -= glyphs[--i].advance) {
      if (pauseBefore(i) >= pause && mayBreakBefore(i)) return i;
    }
  }
  return last;
}

// How far it is to the nearer end of a stretch.
float Outside(float at, float from, float to) {
  // Zero inside the stretch: 5 is 5 away from 10 to 20, and 15 is 0 away.
  return std::max({from - at, at - to, 0.0f});
}

std::optional<Color> ColorTag(std::string_view tag) {
  // Exactly six hex digits make a colour. Anything else yields nothing, and TakeTag then leaves
  // the bracket in the text.
  if (tag.size() != 6) return {};
  uint32_t value = 0;
  for (char c : tag) {
    int digit = c >= '0' && c <= '9'   ? c - '0'
                : c >= 'a' && c <= 'f' ? c - 'a' + 10
                : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                       : -1;
    if (digit < 0) return {};
    value = value << 4 | static_cast<uint32_t>(digit);
  }
  return Color::Rgb(value);
}

}  // namespace

// Reads the text into glyphs.
struct TextLayout::Parser {
  TextLayout& out;
  // Looks into the layout's own string, which must not change while the parser runs.
  std::string_view text = out.text;
  size_t at = 0;
  std::vector<int16_t> outer{};  // the colours around the current one
  // The pattern for new glyphs: tags change its colour, link and underline, and Add copies it.
  Glyph state{};
  bool needsJoining = false;

  void Run() {
    while (at < text.size()) {
      // A tag that isn't known leaves `at` where it is, so its "[" is tried as an emoji and then
      // read as a character.
      if (out.style.markup && text[at] == '[' && TakeTag()) continue;
      if (out.emoji && TakeEmoji()) continue;
      TakeCharacter();
    }
    // Kerning needs the next glyph, so it waits until all are read, and the last one gets none. It
    // comes before Join, which replaces the advances of the letters it shapes.
    for (size_t i = 0; i + 1 < out.glyphs.size(); ++i) {
      out.glyphs[i].advance +=
          FontFaces::Kerning(out.glyphs[i].character, out.glyphs[i + 1].character, out.style.bold);
    }
    if (needsJoining) out.Join();
  }

  bool TakeTag() {
    size_t end = text.find(']', at);
    if (end == text.npos) return false;
    std::string_view tag = text.substr(at + 1, end - at - 1);
    if (tag == "-") {
      // Two colours opened in a row leave -1 and 0 in `outer`, with 1 as the current one. The
      // first "[-]" goes back to 0, the second to -1, which is the paint's own colour. Further
      // ones stay there.
      state.color = outer.empty() ? int16_t{-1} : outer.back();
      if (!outer.empty()) outer.pop_back();
    } else if (tag == "u" || tag == "/u") {
      state.underlined = tag == "u";
    } else if (tag == "/url") {
      state.link = -1;
    } else if (tag.starts_with("url=")) {
      // Glyphs hold the index in 16 bits. Beyond that the tag is still taken out of the text, but
      // the link stays as it was.
      if (out.links.size() < INT16_MAX) {
        state.link = static_cast<int16_t>(out.links.size());
        // Skips "[url=": for "[url=a]" at 0 the address starts at 5 and is 1 long.
        out.links.push_back({static_cast<uint32_t>(at + 5), static_cast<uint32_t>(tag.size() - 4)});
      }
    } else if (auto color = ColorTag(tag)) {
      // Stored even when the table of colours is full, so that each "[-]" still has its partner.
      outer.push_back(state.color);
      if (out.colors.size() < INT16_MAX) {
        state.color = static_cast<int16_t>(out.colors.size());
        out.colors.push_back(*color);
      }
    } else {
      return false;
    }
    at = end + 1;
    return true;
  }

  bool TakeEmoji() {
    EmojiSource::Match match = out.emoji->MatchEmoji(text, at);
    // An empty match would keep the parser in the same place for good, and one that is too long
    // would lead past the end of the text.
    if (match.length == 0 || match.length > text.size() - at || out.emojis.size() >= INT16_MAX) return false;
    Glyph& glyph = Add(0xFFFC, match.length);
    // One em wide, because Align makes its area a square of the text's size.
    glyph.advance = 1;
    glyph.emoji = static_cast<int16_t>(out.emojis.size());
    out.emojis.push_back({std::move(match.sprite), {}});
    return true;
  }

  void TakeCharacter() {
    std::string_view rest = text.substr(at);
    char32_t character = Text::TakeCharacter(rest);
    if (character == '\t') character = ' ';
    // `rest` has lost the bytes of the character, so the difference in length is what it took up.
    Glyph& glyph = Add(character, text.size() - at - rest.size());
    if (character != '\n') glyph.advance = FontFaces::Advance(character, out.style.bold);
    needsJoining = needsJoining || FontFaces::NeedsJoining(character);
  }

  Glyph& Add(char32_t character, size_t length) {
    Glyph& glyph = out.glyphs.emplace_back(state);
    glyph.character = character;
    glyph.start = static_cast<uint32_t>(at);
    // `start` is taken before `at` moves on. Bytes of tags belong to no glyph and leave gaps
    // between one `end` and the next `start`.
    glyph.end = static_cast<uint32_t>(at += length);
    return glyph;
  }
};

void TextLayout::SetText(std::string_view value) {
  if (text == value) return;
  text = value;
  Mark(Stale::Text);
}

void TextLayout::SetStyle(const TextStyle& value) {
  if (style == value) return;
  // Bold changes advances and markup changes what is read as a tag. Everything else in the style
  // acts on lines at the earliest.
  bool sameGlyphs = style.bold == value.bold && style.markup == value.markup;
  style = value;
  Mark(sameGlyphs ? Stale::Lines : Stale::Text);
}

void TextLayout::SetPaint(const TextPaint& value) {
  if (paint == value) return;
  paint = value;
  // Colours move nothing, so lines and places stay valid.
  Mark(Stale::Pictures);
}

void TextLayout::SetBox(TextFit value, int newWidth, int newHeight) {
  if (fit == value && boxWidth == newWidth && boxHeight == newHeight) return;
  fit = value;
  boxWidth = newWidth;
  boxHeight = newHeight;
  Mark(Stale::Lines);
}

void TextLayout::SetEmoji(EmojiSource* value) {
  // Only the pointer is compared. If the same source now finds other emojis, Refresh has to be
  // called.
  if (emoji == value) return;
  emoji = value;
  Mark(Stale::Text);
}

void TextLayout::Refresh() {
  Mark(Stale::Text);
}

void TextLayout::Mark(Stale from) {
  // Earlier stages have smaller values, so a late one never hides an earlier one that is still to
  // be done.
  stale = std::min(stale, from);
}

const TextLayout& TextLayout::Ready() const {
  if (stale >= Stale::Pictures) return *this;
  // Results are worked out on demand from const getters. Whoever reads lines, glyph places or
  // `finalSize` has to pass through here first.
  auto& self = const_cast<TextLayout&>(*this);
  if (stale == Stale::Text) self.Parse();
  self.BreakLines();
  self.Align();
  // Pictures remain out of date, since Draw alone knows the scale.
  self.stale = Stale::Pictures;
  return *this;
}

void TextLayout::Parse() {
  // Glyphs and joints hold indices into the other lists, so all are emptied together.
  glyphs.clear();
  joints.clear();
  signs.clear();
  colors.clear();
  links.clear();
  emojis.clear();
  glyphs.reserve(text.size());
  Parser{*this}.Run();
}

void TextLayout::BreakLines() {
  // The size is a divisor below, so it can't be zero.
  finalSize = std::max(style.size, 1);
  // These read `finalSize` anew at each call, because the search below changes it.
  auto ems = [&] { return (static_cast<float>(boxWidth) + kRounding) / static_cast<float>(finalSize); };
  auto lineHeight = [&] {
    return std::round(static_cast<float>(finalSize) * Font::kLineHeight) + style.spacing;
  };
  auto room = [&] {
    // The last line has no spacing after it, so one is added to the height: a box of 97 with
    // spacing 3 and steps of 25 has room for 4 lines. At least one line is granted, which CutLines
    // relies on.
    float count = (static_cast<float>(boxHeight) + style.spacing + kRounding) / std::max(lineHeight(), 1.0f);
    return static_cast<size_t>(std::clamp(count, 1.0f, 10000.0f));
  };
  auto fits = [&] {
    Break(ems());
    if (lines.size() > room()) return false;
    // A word that had to be broken is as bad as a line too many.
    return std::all_of(lines.begin(), lines.end(),
                       [&](const Line& line) { return line.first == 0 || MayBreakBefore(line.first); });
  };

  if (fit == TextFit::Free) {
    // Only newlines end a line here.
    Break(INFINITY);
  } else if (fit == TextFit::Grow) {
    Break(ems());
  } else {
    if (fit == TextFit::Shrink && !fits()) {
      int low = std::min(Theme::kSmallestText, finalSize),
          high = finalSize;  // low is taken to fit, high doesn't
      while (high - low > 1) {
        // Halves the distance each time: between 12 and 20 it tries 16, then 18 if that fits or 14
        // if not. `low` itself is never tried at the start, so the lines may still have to be cut
        // below.
        finalSize = (low + high) / 2;
        (fits() ? low : high) = finalSize;
      }
      finalSize = low;
    }
    // The last size tried need not be the one chosen, so the lines are broken once more.
    Break(ems());
    if (lines.size() > room()) CutLines(ems(), room());
  }
}

// Ends lines where they reach a width, in ems.
void TextLayout::Break(float ems) {
  lines.clear();
  uint32_t first = 0, count = static_cast<uint32_t>(glyphs.size());
  // Runs at least once, so even an empty text has a line and `lines.back()` can be used elsewhere.
  do {
    uint32_t end = LineEnd(first, ems);
    lines.push_back({.first = first, .end = end});
    first = end;
  } while (first < count);
  // "ab" and a newline give two lines, 0 to 3 and 3 to 3, so that a caret can stand on the empty
  // one.
  if (count && glyphs.back().character == '\n') lines.push_back({.first = count, .end = count});
}

uint32_t TextLayout::LineEnd(uint32_t first, float ems) const {
  const float hyphen = FontFaces::Advance('-', style.bold);
  float x = 0;
  uint32_t lastChance = first;
  bool isIdeographic = false;
  for (uint32_t i = first; i < glyphs.size(); ++i) {
    const Glyph& glyph = glyphs[i];
    if (glyph.character == '\n') return i + 1;
    // Parting a word adds a hyphen, which must fit behind the text so far. Otherwise an earlier
    // chance is kept.
    const bool hasRoom = i == first || glyphs[i - 1].character != kSoftHyphen || x + hyphen <= ems;
    if (i > first && hasRoom && MayBreakBefore(i)) lastChance = i;
    isIdeographic = isIdeographic || IsIdeographic(glyph.character);
    x += glyph.advance;
    // Blanks may hang over the edge.
    if (x <= ems || i == first || IsBlank(glyph.character)) continue;
    // Not one chance in the whole line: the word is broken where the room ends.
    if (lastChance == first) return i;
    auto mayBreakBefore = [this](uint32_t index) { return MayBreakBefore(index); };
    return isIdeographic ? LastPause(glyphs, mayBreakBefore, first, lastChance, ems) : lastChance;
  }
  return static_cast<uint32_t>(glyphs.size());
}

// Needs an index of at least 1. The index may equal the number of glyphs only behind a newline,
// which is answered before the glyph there is read.
bool TextLayout::MayBreakBefore(uint32_t index) const {
  char32_t before = glyphs[index - 1].character;
  if (before == '\n') return true;  // an empty last line has no character of its own
  char32_t after = glyphs[index].character;
  // Comes before the test for a blank in front, so blanks stay on the line they end and " !" is
  // not parted.
  if (IsBlank(after) || NeverFirst(after)) return false;  // French puts a blank before "!" and its like
  if (IsBlank(before) || before == kSoftHyphen) return true;
  if (NeverLast(before)) return false;
  if (IsIdeographic(before) || IsIdeographic(after)) return true;
  if (!joints.empty() && joints[index].startsWord) return true;
  if (glyphs[index - 1].emoji >= 0 || glyphs[index].emoji >= 0) return true;
  // "well-made" may be parted before the "m", but "3-5" and a hyphen behind a blank may not.
  return before == '-' && index > 1 && !IsBlank(glyphs[index - 2].character) &&
         !(after >= '0' && after <= '9');
}

// Leaves as many lines as there is room for; the last one is filled up and ends in an ellipsis.
void TextLayout::CutLines(float ems, size_t most) {
  lines.resize(most);
  Line& last = lines.back();
  // Starts with the ellipsis, so its room is set aside. The line is then filled letter by letter,
  // without regard to words.
  float x = FontFaces::Advance(kEllipsis, style.bold);
  uint32_t i = last.first;
  for (; i < glyphs.size() && glyphs[i].character != '\n'; ++i) {
    x += glyphs[i].advance;
    if (x > ems) break;
  }
  while (i > last.first && IsBlank(glyphs[i - 1].character)) --i;
  last.end = i;
  last.cut = true;
}

// Gives every line and character its place, and the box its size.
void TextLayout::Align() {
  float size = static_cast<float>(finalSize);
  float lineHeight = std::round(size * Font::kLineHeight);
  // Two lines of 24 with spacing 4 are 52 high, as the last has no spacing below it.
  printed = {0, static_cast<float>(lines.size()) * (lineHeight + style.spacing) - style.spacing};
  for (Line& line : lines) {
    // True if the width ended the line, not a newline or the end of the text.
    const bool isWrapped =
        line.end < glyphs.size() && line.end > line.first && glyphs[line.end - 1].character != '\n';
    joints.empty() ? PlaceGlyphs(line, isWrapped) : PlaceInOrder(line, isWrapped);
    printed.x = std::max(printed.x, line.width);
  }
  bool fixed = fit == TextFit::Ellipsis || fit == TextFit::Shrink;
  width = fit == TextFit::Free ? static_cast<int>(std::ceil(printed.x - kRounding)) : boxWidth;
  height = fixed ? boxHeight : static_cast<int>(std::ceil(printed.y - kRounding));

  // An `align.y` of 0 puts the text at the bottom of the box and 1 at its top: text 60 high in a
  // box of 100 has its top at 60 or 100, and at 80 for one half.
  float top = printed.y + (static_cast<float>(height) - printed.y) * style.align.y;
  for (Line& line : lines) {
    line.x = (static_cast<float>(width) - line.width) * style.align.x;
    // What is read leftwards begins at the right edge of the text.
    if (style.align.x == 0 && IsLeftwards(line)) line.x = printed.x - line.width;
    line.baseline = top - lineHeight + size * Font::kBaseline;
    top -= lineHeight + style.spacing;
    for (uint32_t i = line.first; i < line.end; ++i) {
      if (glyphs[i].emoji < 0) continue;
      // Centres the square in the height of the line, starting from the line's lower edge.
      float bottom = line.baseline + (lineHeight - size) / 2 - size * Font::kBaseline;
      emojis[glyphs[i].emoji].area = {line.x + glyphs[i].x, bottom, size, size};
    }
  }
  // Pictures that were cut off have no area.
  for (uint32_t i = lines.back().end; i < glyphs.size(); ++i) {
    // The same glyphs may have had a place in an earlier, larger box, so the old area has to be
    // wiped.
    if (glyphs[i].emoji >= 0) emojis[glyphs[i].emoji].area = {};
  }
}

// Blanks at the end of a wrapped line hang over the edge.
void TextLayout::PlaceGlyphs(Line& line, bool isWrapped) {
  const float size = static_cast<float>(finalSize);
  float x = 0;
  for (uint32_t i = line.first; i < line.end; ++i) {
    glyphs[i].x = x;
    x += glyphs[i].advance * size;
    // With a wrapped line the width stops at the last character that isn't blank, while `x` runs
    // on.
    if (!isWrapped || !IsBlank(glyphs[i].character)) line.width = x;
  }
  line.ellipsis = x;
  if (EndsInHyphen(glyphs, line)) line.width += FontFaces::Advance('-', style.bold) * size;
  if (line.cut) line.width = x + FontFaces::Advance(kEllipsis, style.bold) * size;
}

int TextLayout::Width() const {
  return Ready().width;
}

int TextLayout::Height() const {
  return Ready().height;
}

Vector2 TextLayout::PrintedSize() const {
  return Ready().printed;
}

int TextLayout::LineCount() const {
  return static_cast<int>(Ready().lines.size());
}

int TextLayout::FinalSize() const {
  return Ready().finalSize;
}

std::string TextLayout::FittedText() const {
  const Line& last = Ready().lines.back();
  if (!last.cut) return text;
  // The text is cut by bytes, so tags in the part that is kept stay in the result.
  std::string fitted = text.substr(0, last.end > 0 ? glyphs[last.end - 1].end : 0);
  Text::Append(fitted, kEllipsis);
  return fitted;
}

const std::vector<TextLayout::Emoji>& TextLayout::Emojis() const {
  return Ready().emojis;
}

size_t TextLayout::LineAt(float y) const {
  // Half of the spacing counts towards the line above and half towards the one below. Points
  // beyond the text get the first or last line. Callers must have called Ready.
  float below = static_cast<float>(finalSize) * Font::kBaseline + style.spacing / 2;
  for (size_t i = 0; i + 1 < lines.size(); ++i) {
    if (y >= lines[i].baseline - below) return i;
  }
  return lines.size() - 1;
}

std::string_view TextLayout::LinkAt(Vector2 point) const {
  Ready();
  if (links.empty()) return {};
  const float size = static_cast<float>(finalSize);
  float nearest = kLinkReach;
  int found = -1;
  for (const Line& line : lines) {
    const float bottom = line.baseline - size * Font::kBaseline;
    const float above = Outside(point.y, bottom, bottom + std::round(size * Font::kLineHeight));
    // Distance is the larger of the two directions, and only a nearer link replaces the one found.
    // Once a point lies inside a link, nothing can be nearer and the loops run out. The result
    // points into `text`, so it lasts only until that changes.
    for (uint32_t i = line.first; i < line.end && above < nearest; ++i) {
      const Glyph& glyph = glyphs[i];
      if (glyph.link < 0) continue;
      const float left = line.x + glyph.x;
      const float distance = std::max(above, Outside(point.x, left, left + glyph.advance * size));
      if (distance >= nearest) continue;
      nearest = distance;
      found = glyph.link;
    }
  }
  if (found < 0) return {};
  return std::string_view(text).substr(links[found].start, links[found].length);
}

Rect TextLayout::Caret(size_t position) const {
  Ready();
  float size = static_cast<float>(finalSize);
  const Line* line = &lines.back();
  for (const Line& other : lines) {
    // At the border of a wrapped line the position equals the end of its last glyph, so the caret
    // goes to the start of the next line. A position behind all glyphs gets the last line.
    if (other.end > other.first && position < glyphs[other.end - 1].end) {
      line = &other;
      break;
    }
  }
  uint32_t next = line->first;
  while (next < line->end && glyphs[next].start < position) ++next;
  float x = line->x;
  if (next > line->first) {
    const Glyph& last = glyphs[next - 1];
    // One shaped glyph may stand for several letters, so the caret goes part of the way: position
    // 6 in a glyph from 4 to 8 gives one half.
    const bool isInside = position < last.end && !joints.empty() && joints[next - 1].signs > 0;
    x += PartOf(next - 1, isInside ? static_cast<float>(position - last.start) / (last.end - last.start) : 1);
  } else if (next < line->end) {
    x += PartOf(next, 0);
  }
  return {x, line->baseline - size * Font::kBaseline, 0, std::round(size * Font::kLineHeight)};
}

float TextLayout::RightOf(const Glyph& glyph) const {
  return glyph.x + glyph.advance * static_cast<float>(finalSize);
}

// How far from the line's start that part of a glyph is read: 0 is where its reader begins.
float TextLayout::PartOf(uint32_t glyph, float part) const {
  // Odd levels are read from right to left, so a glyph at 30 that is 10 wide begins at 40.
  const bool isLeftwards = !joints.empty() && joints[glyph].level % 2 == 1;
  const float width = glyphs[glyph].advance * static_cast<float>(finalSize);
  return glyphs[glyph].x + width * (isLeftwards ? 1 - part : part);
}

size_t TextLayout::PositionAt(Vector2 point) const {
  Ready();
  const Line& line = lines[LineAt(point.y)];
  const float x = point.x - line.x;
  uint32_t nearest = line.end;
  float least = INFINITY;
  for (uint32_t i = line.first; i < line.end; ++i) {
    if (glyphs[i].character == '\n') continue;
    const float distance = Outside(x, glyphs[i].x, RightOf(glyphs[i]));
    if (distance >= least) continue;
    least = distance;
    nearest = i;
  }
  // A line with nothing but its newline gives the place before it, an empty one the end of the
  // text.
  if (nearest == line.end) return line.first < line.end ? glyphs[line.first].start : text.size();
  // Compares the two edges in reading order, so it holds for both directions.
  const bool isBefore = std::abs(x - PartOf(nearest, 0)) < std::abs(x - PartOf(nearest, 1));
  // The place behind the last character of a wrapped line belongs to the next line.
  if (isBefore || (nearest + 1 == line.end && line.end < glyphs.size())) return glyphs[nearest].start;
  // The start of the next glyph, not the end of this one, so tags in between are passed over.
  return nearest + 1 < glyphs.size() ? glyphs[nearest + 1].start : text.size();
}

Color TextLayout::GlyphColor(const Glyph& glyph, bool outline) const {
  // The outline fades along with the text. A tag's colour below likewise takes its alpha from the
  // paint.
  if (outline) return paint.outline.WithAlpha(paint.outline.a * paint.color.a);
  return Theme::Readable(glyph.color < 0 ? paint.color : colors[glyph.color].WithAlpha(paint.color.a),
                         paint.ground);
}

void TextLayout::AddQuad(const std::shared_ptr<Texture>& page, const Rect& area, const Rect& uv,
                         const Color& color, float baseline, bool isShaded) const {
  // Only neighbours share a batch. A page that comes back later gets a new one, which keeps the
  // order of drawing.
  if (batches.empty() || batches.back().page != page) {
    batches.push_back({page, static_cast<uint32_t>(vertices.size()), 0, nullptr});
  }
  batches.back().count += 4;
  // The gradient runs from the baseline to the height of capitals.
  float letters = static_cast<float>(finalSize) * builtScale * 0.75f;
  auto shade = [&](float y) {
    // At a size of 40 pixels the gradient spans 30: 15 above the baseline is half way, and beyond
    // either end the colour stays the same.
    return !isShaded ? color : color * Lerp(paint.bottom, paint.top, Clamp01((y - baseline) / letters));
  };
  Color low = shade(area.y), high = shade(area.Top());
  // Goes round from the lower left corner. The picture's y runs the other way, so the lower
  // corners take the upper `uv` value.
  vertices.push_back({{area.x, area.y}, {uv.x, uv.Top()}, low});
  vertices.push_back({{area.x, area.Top()}, {uv.x, uv.y}, high});
  vertices.push_back({{area.Right(), area.Top()}, {uv.Right(), uv.y}, high});
  vertices.push_back({{area.Right(), area.y}, {uv.Right(), uv.Top()}, low});
}

void TextLayout::AddPictures(const Line& line, float outline) const {
  Font::Look look{style.bold,
                  std::max(1, static_cast<int>(std::lround(static_cast<float>(finalSize) * builtScale))),
                  outline};
  // Rounded once for the line, so all its letters stand on the same row of pixels.
  float baseline = std::round(line.baseline * builtScale);
  auto add = [&](char32_t sign, float x, float y, const Color& color) {
    float pixel = 0;
    const Font::Picture& picture = Font::Place(sign, look, x * builtScale, pixel);
    if (picture.width == 0) return;
    const float bottom = baseline + std::round(y * builtScale) + picture.bottom;
    AddQuad(picture.page, {pixel + picture.left, bottom, picture.width, picture.height}, picture.uv,
            picture.isColored ? Color{1, 1, 1, color.a} : color, baseline,
            outline == 0 && !picture.isColored);
  };
  const float size = static_cast<float>(finalSize);
  for (uint32_t i = line.first; i < line.end; ++i) {
    const Glyph& glyph = glyphs[i];
    if (glyph.emoji >= 0) continue;
    const Color color = GlyphColor(glyph, outline > 0);
    // Glyphs without signs are drawn from their character, those with signs from the signs alone,
    // whose offsets are in ems.
    if (joints.empty() || joints[i].signs == 0) {
      const bool isHyphen = i + 1 == line.end && EndsInHyphen(glyphs, line);
      add(isHyphen ? U'-' : glyph.character, line.x + glyph.x, 0, color);
      continue;
    }
    for (uint32_t k = joints[i].firstSign; k < joints[i].firstSign + joints[i].signs; ++k) {
      add(signs[k].sign, line.x + glyph.x + signs[k].x * size, signs[k].y * size, color);
    }
  }
  if (!line.cut) return;
  // The ellipsis takes the colour of the last letter that is left, or the default if there is
  // none.
  const Glyph last = line.end > line.first ? glyphs[line.end - 1] : Glyph();
  add(kEllipsis, line.x + line.ellipsis, 0, GlyphColor(last, outline > 0));
}

void TextLayout::AddUnderlines(const Line& line, float outline) const {
  float size = static_cast<float>(finalSize) * builtScale;
  float thickness = std::max(1.0f, std::round(size / 16));
  // At 32 pixels the line is 2 thick and its lower edge lies 5 below the baseline: 3 for the gap
  // and 2 for itself.
  float y = std::round(line.baseline * builtScale) - std::round(size * 0.1f) - thickness;
  for (uint32_t i = line.first; i < line.end;) {
    uint32_t first = i++;
    if (!glyphs[first].underlined) continue;
    float from = glyphs[first].x, to = RightOf(glyphs[first]);
    // Neighbours in the text may stand apart in the line.
    for (; i < line.end && glyphs[i].underlined && glyphs[i].color == glyphs[first].color; ++i) {
      const float next = glyphs[i].x, nextEnd = RightOf(glyphs[i]);
      // The next glyph must touch the stretch on its right or, in leftward text, on its left. If
      // it does neither, a new line begins with it.
      if (std::abs(next - to) > kRounding && std::abs(nextEnd - from) > kRounding) break;
      from = std::min(from, next);
      to = std::max(to, nextEnd);
    }
    float left = std::round((line.x + from) * builtScale);
    float right = std::round((line.x + to) * builtScale);
    const Font::Picture& spot = Font::Spot();
    Rect area{left - outline, y - outline, right - left + 2 * outline, thickness + 2 * outline};
    AddQuad(spot.page, area, spot.uv, GlyphColor(glyphs[first], outline > 0), y, outline == 0);
  }
}

void TextLayout::BuildPictures(float pixelsPerUnit) const {
  askedScale = pixelsPerUnit;
  float largest = static_cast<float>(Font::kLargest) / static_cast<float>(finalSize);
  // Letters are made no larger than the font allows, and Draw stretches them the rest of the way.
  // `askedScale` keeps the wish, so that text at this limit isn't built again at each call.
  builtScale = std::min(pixelsPerUnit, largest);
  float outline = std::max(1.0f, static_cast<float>(finalSize) * builtScale / 14);
  vertices.clear();
  batches.clear();
  // All outlines come before all letters, so the outline of one line can't cover the letters of
  // another.
  for (float around : {outline, 0.0f}) {
    if (around > 0 && paint.outline.a <= 0) continue;
    for (const Line& line : lines) {
      AddUnderlines(line, around);
      AddPictures(line, around);
    }
  }
}

void TextLayout::Draw(Canvas& canvas, const Vector2 (&corners)[4], const Color& tint) const {
  Ready();
  if (glyphs.empty() || width <= 0 || height <= 0) return;
  // The corners start at the lower left; 1 is above it and 3 to its right. These are the steps on
  // the canvas for one unit of the box.
  Vector2 right = (corners[3] - corners[0]) / static_cast<float>(width);
  Vector2 up = (corners[1] - corners[0]) / static_cast<float>(height);
  float scale = up.Length();
  if (scale <= 0) return;

  // While a text grows or shrinks, its pictures are stretched; new ones are made when it rests.
  auto same = [](float a, float b) { return std::abs(a - b) <= 0.0005f * b; };
  // A scale rests if it is that of the last call. One that has drifted too far is built even in
  // motion: with 2 asked for, above 3 or below 1.2.
  bool rests = same(scale, lastScale) || scale > askedScale * 1.5f || scale < askedScale * 0.6f;
  lastScale = scale;
  bool rebuild = stale == Stale::Pictures;
  if (rebuild || (rests && !same(scale, askedScale))) {
    const int missing = Font::PicturesMissing();
    BuildPictures(rests ? scale : askedScale);
    // If the count of missing pictures changed while building, the layout stays out of date and is
    // built again at the next call.
    stale = Font::PicturesMissing() == missing ? Stale::Nothing : Stale::Pictures;
    rebuild = true;
  }

  Vector2 place = corners[0];
  // Vertices are in pixels of the built scale, so the steps are brought down to one such pixel.
  right = right / builtScale;
  up = up / builtScale;
  bool upright = same(right.x, 1) && same(up.y, 1) && std::abs(right.y) < 0.0005f && std::abs(up.x) < 0.0005f;
  // Unturned and at its built size, the text is moved to whole pixels, so that its pictures match
  // those of the screen.
  if (upright) {
    place = {std::round(place.x), std::round(place.y)};
    right = {1, 0};
    up = {0, 1};
  }
  // While it only moves, the stamps stay.
  if (rebuild || !(right == stampedRight && up == stampedUp && tint == stampedTint)) {
    stampedRight = right;
    stampedUp = up;
    stampedTint = tint;
    static std::vector<Vertex> turned;
    // A copy is turned and tinted while `vertices` stays as built, so a new direction or tint
    // needs no new pictures.
    turned = vertices;
    for (Vertex& vertex : turned) {
      vertex.position = right * vertex.position.x + up * vertex.position.y;
      vertex.color = vertex.color * tint;
    }
    for (Batch& batch : batches) {
      batch.stamp = canvas.MakeStamp(batch.page, std::span(turned).subspan(batch.first, batch.count));
    }
  }
  // The place is applied only here, which is why a mere move needs no new stamps.
  for (const Batch& batch : batches) canvas.Draw(*batch.stamp, place);
}
