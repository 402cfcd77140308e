// What may be typed into names, and how long they look.
#pragma once

#include <string>
#include <string_view>

class TextValidateUtility {
 public:
  static bool IsNonegativeInteger(char32_t ch) { return ch >= '0' && ch <= '9'; }
  static bool IsEnglishLetter(char32_t ch) { return (ch >= 'a' && ch <= 'z') || (ch >= 'A' && ch <= 'Z'); }
  // Punctuation and symbols, blanks included.
  static bool IsCommonSymbol(char32_t ch);
  // The text without the characters that show as pictures. Symbols such as a star or a heart stay, unless the
  // text asks for their pictures.
  static std::string FilterEmoticons(std::string_view text);
};

class StringUtils {
 public:
  // The length that name limits count: 2 for every character outside ASCII and for a question mark, else 1.
  static int StrLength(std::string_view input);
};
