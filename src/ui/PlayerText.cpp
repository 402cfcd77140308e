#include "ui/PlayerText.h"

#include "engine/text/Text.h"

namespace {

constexpr char32_t kJoiner = 0x2060;                     // has no width; no tag begins with it
constexpr char32_t kApart = 0x2068, kTogether = 0x2069;  // around what is ordered by itself

bool ChangesOrder(char32_t c) {
  return (c >= 0x590 && c <= 0x8FF) || (c >= 0x202A && c <= 0x202E) || (c >= 0xFB1D && c <= 0xFDFF) ||
         (c >= 0xFE70 && c <= 0xFEFC) || (c >= 0x10800 && c <= 0x10FFF) || (c >= 0x1E800 && c <= 0x1EFFF);
}

}  // namespace

std::string AsWritten(std::string_view text) {
  std::string written;
  bool changesOrder = false;
  while (!text.empty()) {
    const char32_t letter = Text::TakeCharacter(text);
    if (letter >= 0x2066 && letter <= kTogether) continue;  // would end or swallow ours
    changesOrder = changesOrder || ChangesOrder(letter);
    Text::Append(written, letter);
    // No tag begins with "[#".
    if (letter == '[' && !text.starts_with('#')) Text::Append(written, kJoiner);
  }
  if (!changesOrder) return written;
  std::string apart;
  Text::Append(apart, kApart);
  apart += written;
  Text::Append(apart, kTogether);
  return apart;
}
