// The typefaces behind Font: who has a character, how wide it is, how it joins its neighbours and what it
// looks like.
//
// Advances are in ems, so one measure serves every size. A character is taken from the first face that has
// it: letters, then Chinese, Japanese and Korean, then symbols; other scripts and emoji have faces of their
// own. Font files are looked for in the folder "fonts" beside the program, then where the system keeps its
// own. A missing face is reported once, and its characters show as boxes.
//
// A sign is what a face draws as one. Most characters are their own sign; those that join others become signs
// that no character stands for, which are numbers above all characters.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class FontFaces {
 public:
  static float Advance(char32_t character, bool bold);
  // What two neighbours move towards each other (below 0) or apart.
  static float Kerning(char32_t left, char32_t right, bool bold);
  // Not an ideograph, a symbol or an emoji.
  static bool IsOfLetters(char32_t sign, bool bold);
  static bool IsJoined(char32_t sign) { return sign > kLastCharacter; }
  // Marks and joiners that only tell how others are drawn, and control characters.
  static bool IsInvisible(char32_t character);

  // Whether a text with it has to be ordered and joined. Latin, Cyrillic, Chinese and their like needn't.
  static bool NeedsJoining(char32_t c) {
    const bool isPlain = c < 0x300 || (c >= 0x370 && c < 0x483) || (c >= 0x2100 && c < 0xA800);
    return !isPlain && IsAmongJoining(c);
  }
  // Letters of a text that one face draws. Marks stay with what they mark.
  struct Run {
    size_t from, end;
    int face;
  };
  static Run RunAt(std::u32string_view text, size_t from, size_t to, bool bold);
  // Its signs from left to right, as they are drawn. Nothing when each letter is its own sign.
  struct Joined {
    char32_t sign;
    uint32_t letter;      // the first one that it stands for
    float advance, x, y;  // in ems; it is drawn x and y away from its place
  };
  static std::vector<Joined> Join(std::u32string_view text, const Run& run, bool leftwards, bool bold);

  // A sign at some times its width. Columns count from its start, rows from the top.
  struct Shape {
    int left = 0, top = 0;  // of the first column and row; the top in pixels above the baseline
    int width = 0, height = 0;
    std::vector<uint8_t> cover;    // how much of each pixel it covers
    std::vector<uint32_t> colors;  // or its own colours, as in Texture, at its plain width
  };
  static Shape Draw(char32_t sign, bool bold, int size, int timesWidth);

 private:
  static bool IsAmongJoining(char32_t c);
  static constexpr char32_t kLastCharacter = 0x10FFFF;
};
