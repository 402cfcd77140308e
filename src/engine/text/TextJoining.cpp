// The part of TextLayout that orders letters which are read leftwards and joins those that change with their
// neighbours.
#include <fribidi.h>
#include <thai/thwbrk.h>

#include <algorithm>
#include <numeric>

#include "engine/text/TextLayout.h"

namespace {

constexpr char32_t kPicture = 0xFFFC;  // stands for an emoji of the game

// Thai has no blanks between words: a dictionary knows where they begin.
std::vector<bool> ThaiWords(const std::u32string& letters) {
  auto isThai = [](char32_t c) { return c >= 0x0E00 && c <= 0x0E7F; };
  std::vector<bool> starts(letters.size());
  // Each stretch of Thai goes to the library by itself, and the places it returns count from the
  // start of that stretch, so the stretch's own offset is added before they are marked.
  for (auto at = letters.begin(); (at = std::find_if(at, letters.end(), isThai)) != letters.end();) {
    // Opened at the first Thai letter and kept. Without it no word starts are marked.
    static ThBrk* const dictionary = th_brk_new(nullptr);
    if (!dictionary) break;
    const auto end = std::find_if_not(at, letters.end(), isThai);
    const std::basic_string<thwchar_t> words(at, end);
    std::vector<int> places(words.size());
    const int count = th_brk_wc_find_breaks(dictionary, words.c_str(), places.data(), places.size());
    for (int i = 0; i < count; ++i) starts[static_cast<size_t>(at - letters.begin()) + places[i]] = true;
    at = end;
  }
  return starts;
}

// What most of its letters are, not the first one: a name in another script may begin a sentence. Names are
// set apart (see AsWritten) and only count where there is nothing else.
bool IsReadLeftwards(const std::vector<FriBidiCharType>& types) {
  // Leftward letters add one, rightward ones take one away: three against five give -2, so false.
  // `apart` decides only when `plain` is zero, because it is empty or evenly split.
  int plain = 0, apart = 0, depth = 0;
  for (FriBidiCharType type : types) {
    if (FRIBIDI_IS_ISOLATE(type)) {
      // A PDI without a partner must not push the depth below zero, or the next isolated name
      // would count as plain text.
      depth = type == FRIBIDI_TYPE_PDI ? std::max(depth - 1, 0) : depth + 1;
    } else if (type == FRIBIDI_TYPE_LTR || type == FRIBIDI_TYPE_RTL || type == FRIBIDI_TYPE_AL) {
      (depth > 0 ? apart : plain) += type == FRIBIDI_TYPE_LTR ? -1 : 1;
    }
  }
  return (plain != 0 ? plain : apart) > 0;
}

struct Paragraph {
  bool isLeftwards = false;
  std::vector<FriBidiLevel> levels;
};

Paragraph Order(std::u32string_view letters) {
  const auto count = static_cast<FriBidiStrIndex>(letters.size());
  const auto* characters = reinterpret_cast<const FriBidiChar*>(letters.data());
  std::vector<FriBidiCharType> types(letters.size());
  std::vector<FriBidiBracketType> brackets(letters.size());
  fribidi_get_bidi_types(characters, count, types.data());
  fribidi_get_bracket_types(characters, count, types.data(), brackets.data());
  Paragraph paragraph{IsReadLeftwards(types), std::vector<FriBidiLevel>(letters.size())};
  FriBidiParType direction = paragraph.isLeftwards ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_LTR;
  // Zero means failure: all letters then get level 0, though the paragraph keeps its direction.
  if (fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &direction,
                                          paragraph.levels.data()) == 0)
    std::fill(paragraph.levels.begin(), paragraph.levels.end(), FriBidiLevel{0});
  return paragraph;
}

}  // namespace

void TextLayout::Join() {
  std::vector<Glyph> single;
  // AddJoined refills `glyphs`, so the old ones move to `single`, where index i is still letter i
  // of `letters`.
  single.swap(glyphs);
  std::u32string letters;
  for (const Glyph& glyph : single) letters += glyph.emoji >= 0 ? kPicture : glyph.character;
  const std::vector<bool> words = ThaiWords(letters);

  for (size_t from = 0, end; from < letters.size(); from = end) {
    // A paragraph keeps its newline. In "ab\ncd" the first ends at 3; the second finds no newline
    // and ends at the size, 5.
    end = std::min(letters.find('\n', from), letters.size() - 1) + 1;
    const Paragraph paragraph = Order(std::u32string_view(letters).substr(from, end - from));
    const auto& levels = paragraph.levels;
    for (size_t at = from; at < end;) {
      const Joint joint{.level = static_cast<uint8_t>(levels[at - from]),
                        .isLeftwards = paragraph.isLeftwards};
      auto isSame = [&](size_t i) {
        // A newline or a picture fails even against itself, so `same` stays at `at` and it is
        // passed on alone, unjoined.
        return levels[i - from] == levels[at - from] && letters[i] != '\n' && letters[i] != kPicture;
      };
      size_t same = at;
      while (same < end && isSame(same)) ++same;
      if (same == at) {
        AddJoined({at, at + 1, 0}, {}, single, joint);
        ++at;
      }
      while (at < same) {
        // A run may end before `same`; the loop then goes on from where it ended.
        const FontFaces::Run run = FontFaces::RunAt(letters, at, same, style.bold);
        AddJoined(run, FontFaces::Join(letters, run, joint.level % 2 == 1, style.bold), single, joint);
        at = run.end;
      }
    }
  }
  // Joining can leave fewer glyphs than letters, so the two are matched by their start in the
  // text. This needs glyphs in reading order.
  for (size_t i = 0, letter = 0; i < glyphs.size(); ++i) {
    while (single[letter].start < glyphs[i].start) ++letter;
    joints[i].startsWord = words[letter];
  }
}

// Signs come as they are drawn, glyphs as they are read.
void TextLayout::AddJoined(const FontFaces::Run& run, const std::vector<FontFaces::Joined>& joined,
                           const std::vector<Glyph>& letters, const Joint& joint) {
  // Nothing was joined: the glyphs stay as they were, and their joints carry only level and
  // direction.
  if (joined.empty()) {
    glyphs.insert(glyphs.end(), letters.begin() + run.from, letters.begin() + run.end);
    joints.resize(glyphs.size(), joint);
    return;
  }
  const size_t first = glyphs.size();
  for (size_t i = 0; i < joined.size();) {
    Glyph& glyph = glyphs.emplace_back(letters[joined[i].letter]);
    Joint& own = joints.emplace_back(joint);
    own.firstSign = static_cast<uint32_t>(signs.size());
    glyph.advance = 0;
    // Signs of one letter become one glyph. Each sign's x is moved by the advances before it, so
    // it counts from the glyph's left edge.
    for (const uint32_t letter = joined[i].letter; i < joined.size() && joined[i].letter == letter; ++i) {
      signs.push_back(joined[i]);
      signs.back().x += glyph.advance;
      glyph.advance += joined[i].advance;
      ++own.signs;
    }
  }
  // Only glyphs and joints are turned round. `firstSign` still points to the right signs, which
  // stay in drawing order.
  if (joint.level % 2 == 1) {
    std::reverse(glyphs.begin() + first, glyphs.end());
    std::reverse(joints.begin() + first, joints.end());
  }
  for (size_t i = first; i < glyphs.size(); ++i) {
    // A glyph also covers the letters merged into it. If letters 0, 1 and 3 of a run of four have
    // glyphs, the second ends where letter 2 ends.
    const size_t next = i + 1 < glyphs.size() ? signs[joints[i + 1].firstSign].letter : run.end;
    glyphs[i].end = letters[next - 1].end;
  }
}

bool TextLayout::IsLeftwards(const Line& line) const {
  return !joints.empty() && line.end > line.first && joints[line.first].isLeftwards;
}

void TextLayout::PlaceInOrder(Line& line, bool isWrapped) {
  const float size = static_cast<float>(finalSize);
  const size_t count = line.end - line.first;
  const bool isLeftwards = IsLeftwards(line);
  std::vector<FriBidiCharType> types(count);
  std::vector<FriBidiLevel> levels(count);
  std::vector<FriBidiStrIndex> order(count);
  // The library rearranges this list, so it must begin as 0, 1, 2 and so on.
  std::iota(order.begin(), order.end(), 0);
  float hanging = 0;  // blanks at the end of a wrapped line
  for (size_t i = 0; i < count; ++i) {
    const Glyph& glyph = glyphs[line.first + i];
    types[i] = IsBlank(glyph.character) || glyph.character == '\n' ? FRIBIDI_TYPE_WS : FRIBIDI_TYPE_ON;
    levels[i] = static_cast<FriBidiLevel>(joints[line.first + i].level);
    // Any other character sets the sum back to zero, so only the last blanks count.
    hanging = isWrapped && IsBlank(glyph.character) ? hanging + glyph.advance * size : 0;
  }
  // An order that can't be found leaves the letters as they are written.
  (void)!fribidi_reorder_line(FRIBIDI_FLAGS_DEFAULT, types.data(), static_cast<FriBidiStrIndex>(count), 0,
                              isLeftwards ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_LTR, levels.data(), nullptr,
                              order.data());
  const float ellipsis = line.cut ? FontFaces::Advance(kEllipsis, style.bold) * size : 0;
  // The last blanks of a leftward line lie at its left. With 10 of them in a total of 100, x runs
  // from -10 to 90, and the width is 90.
  float x = isLeftwards ? ellipsis - hanging : 0;
  for (FriBidiStrIndex i : order) {
    glyphs[line.first + i].x = x;
    x += glyphs[line.first + i].advance * size;
  }
  line.ellipsis = isLeftwards ? 0 : x;
  line.width = isLeftwards ? x : x - hanging + ellipsis;
}
