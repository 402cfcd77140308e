/*
 * Sorts characters by code point with the help of range tables, and measures text for name limits.
 * FilterEmoticons walks the text one character at a time and remembers whether the one before was
 * dropped as part of a picture, since some characters only count as picture parts in that place.
 */
#include "core/text/TextValidateUtility.h"

#include <algorithm>

#include "engine/text/Text.h"

namespace {

struct Range {
  char32_t first, last;
};

// A binary search: it finds the first range that does not end before ch, then checks that the
// range has begun. The tables must therefore stay in ascending order without overlaps.
template<size_t N>
bool IsIn(const Range (&ranges)[N], char32_t ch) {
  auto range = std::partition_point(ranges, ranges + N, [&](const Range& r) { return r.last < ch; });
  return range != ranges + N && range->first <= ch;
}

constexpr Range kSymbols[] = {{0x20, 0x2F},     {0x3A, 0x40},     {0x5B, 0x60},    {0x7B, 0x7E},
                              {0x2000, 0x206F}, {0x2100, 0x214F}, {0x3000, 0x303F}};

// Characters that show as pictures by themselves.
constexpr Range kPictures[] = {
    {0x231A, 0x231B},   {0x23E9, 0x23EC},   {0x23F0, 0x23F0},   {0x23F3, 0x23F3},   {0x25FD, 0x25FE},
    {0x2614, 0x2615},   {0x2648, 0x2653},   {0x267F, 0x267F},   {0x2693, 0x2693},   {0x26A1, 0x26A1},
    {0x26AA, 0x26AB},   {0x26BD, 0x26BE},   {0x26C4, 0x26C5},   {0x26CE, 0x26CE},   {0x26D4, 0x26D4},
    {0x26EA, 0x26EA},   {0x26F2, 0x26F3},   {0x26F5, 0x26F5},   {0x26FA, 0x26FA},   {0x26FD, 0x26FD},
    {0x2705, 0x2705},   {0x270A, 0x270B},   {0x2728, 0x2728},   {0x274C, 0x274C},   {0x274E, 0x274E},
    {0x2753, 0x2755},   {0x2757, 0x2757},   {0x2795, 0x2797},   {0x27B0, 0x27B0},   {0x27BF, 0x27BF},
    {0x2B1B, 0x2B1C},   {0x2B50, 0x2B50},   {0x2B55, 0x2B55},   {0x1F004, 0x1F004}, {0x1F0CF, 0x1F0CF},
    {0x1F18E, 0x1F18E}, {0x1F191, 0x1F19A}, {0x1F1E6, 0x1F202}, {0x1F21A, 0x1F21A}, {0x1F22F, 0x1F22F},
    {0x1F232, 0x1F23A}, {0x1F250, 0x1F251}, {0x1F300, 0x1F64F}, {0x1F680, 0x1F6FF}, {0x1F7E0, 0x1F7F0},
    {0x1F900, 0x1F9FF}, {0x1FA70, 0x1FAFF}};

constexpr char32_t kAsPicture = 0xFE0F, kJoiner = 0x200D, kKeycap = 0x20E3;
// They spell the region of a flag.
bool IsTag(char32_t ch) {
  return ch >= 0xE0020 && ch <= 0xE007F;
}

}  // namespace

bool TextValidateUtility::IsCommonSymbol(char32_t ch) {
  return IsIn(kSymbols, ch);
}

std::string TextValidateUtility::FilterEmoticons(std::string_view text) {
  std::string kept;
  bool isAfterPicture = false;
  while (!text.empty()) {
    std::string_view character = text;
    char32_t ch = Text::TakeCharacter(text);
    // What remains is just the bytes of this character, so a kept one is copied unchanged.
    character.remove_suffix(text.size());
    std::string_view rest = text;
    // Looks one character ahead on a copy, so that the loop still meets that character itself. A
    // heart, 0x2764, is in no picture range and goes only if 0xFE0F follows.
    bool asksForPicture = !rest.empty() && Text::TakeCharacter(rest) == kAsPicture;
    // These are dropped only behind a picture; elsewhere they stay. In a keycap, the digit 1 goes
    // because 0xFE0F follows, then 0xFE0F and 0x20E3 go because each follows a dropped character.
    bool belongsToPicture =
        isAfterPicture && (ch == kAsPicture || ch == kJoiner || ch == kKeycap || IsTag(ch));
    isAfterPicture = IsIn(kPictures, ch) || asksForPicture || belongsToPicture;
    if (!isAfterPicture) kept += character;
  }
  return kept;
}

int StringUtils::StrLength(std::string_view input) {
  int length = 0;
  // A character above 0xFFFF takes two UTF-16 units and so adds 4.
  for (char16_t unit : Text::ToUtf16(input)) length += unit < 0x80 && unit != '?' ? 1 : 2;
  return length;
}
