/*
 * Cuts UTF-8 text into the pieces a caret steps over. Next finds the end of a piece, asking the
 * picture source for an emoji first and otherwise following utf8proc's grapheme breaks. Previous,
 * Length and Start walk the text from its first byte with Next, so their cost grows with the text.
 */
#include "engine/text/Pieces.h"

#include <utf8proc.h>

#include "engine/text/Text.h"

size_t Pieces::Next(size_t place) const {
  if (place >= text.size()) return text.size();
  if (pictures) {
    const size_t length = pictures->MatchEmoji(text, place).length;
    if (length > 0) return std::min(place + length, text.size());
  }
  std::string_view rest = text.substr(place);
  auto before = static_cast<utf8proc_int32_t>(Text::TakeCharacter(rest));
  // Carries what earlier pairs showed from one call to the next, since some breaks, as between
  // flags, depend on more than two neighbours.
  utf8proc_int32_t state = 0;
  while (!rest.empty()) {
    std::string_view behind = rest;
    const auto after = static_cast<utf8proc_int32_t>(Text::TakeCharacter(behind));
    if (utf8proc_grapheme_break_stateful(before, after, &state)) break;
    before = after;
    rest = behind;
  }
  return text.size() - rest.size();
}

size_t Pieces::Previous(size_t place) const {
  size_t start = 0;
  // Walks forwards because a break depends on what stands before it. At place 0 the result is 0.
  for (size_t end = Next(0); end < std::min(place, text.size()); end = Next(end)) start = end;
  return start;
}

size_t Pieces::ErasedTo(size_t place) const {
  const size_t start = Previous(place);
  if (IsEmoji(start, place)) return start;
  size_t last = start;
  for (std::string_view rest = text.substr(start, place - start); !rest.empty();) {
    // Ends as the start of the last character: "e" with U+0301 before place 3 gives 1, so the
    // letter stays.
    last = place - rest.size();
    Text::TakeCharacter(rest);
  }
  return last;
}

bool Pieces::IsEmoji(size_t from, size_t to) const {
  if (pictures && pictures->MatchEmoji(text, from).length > 0) return true;
  constexpr char32_t kDrawnAsPicture = 0xFE0F, kKey = 0x20E3;
  for (std::string_view rest = text.substr(from, to - from); !rest.empty();) {
    const char32_t character = Text::TakeCharacter(rest);
    if ((character >= 0x1F000 && character < 0x20000) || character == kDrawnAsPicture || character == kKey) {
      return true;
    }
  }
  return false;
}

int Pieces::LengthOf(size_t from, size_t to) const {
  return IsEmoji(from, to) ? 1 : Text::Length(text.substr(from, to - from));
}

int Pieces::Length() const {
  int length = 0;
  for (size_t from = 0, to; from < text.size(); from = to) length += LengthOf(from, to = Next(from));
  return length;
}

std::string_view Pieces::Start(int length) const {
  size_t end = 0;
  for (size_t to; end < text.size(); end = to) {
    length -= LengthOf(end, to = Next(end));
    // A piece that would pass the limit is left out whole.
    if (length < 0) break;
  }
  return text.substr(0, end);
}
