// What players have written, such as names and messages, as part of a text with markup.
//
//   label->SetText(Concat("[FFFFFF]", AsWritten(name), "[-]"));
//
// The game's own emoji ("[#007]") stay. A label that shows nothing else has markup="false" instead.
#pragma once

#include <string>
#include <string_view>

// Its brackets begin no tag: something without width stands behind them. No tag begins with "[#".
inline std::string AsWritten(std::string_view text) {
  constexpr std::string_view kJoiner = "\u2060";
  std::string written;
  for (size_t i = 0; i < text.size(); ++i) {
    written += text[i];
    if (text[i] == '[' && !text.substr(i + 1).starts_with('#')) written += kJoiner;
  }
  return written;
}
