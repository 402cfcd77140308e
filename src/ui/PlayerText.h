// What players have written, such as names, as part of a text with markup.
//
//   label->SetText(Concat("[FFFFFF]", AsWritten(name), "[-]"));
//
// A label that shows nothing else has markup="false" instead.
#pragma once

#include <string>
#include <string_view>

// Its brackets begin no tag: something without width stands behind them.
inline std::string AsWritten(std::string_view text) {
  constexpr std::string_view kJoiner = "\u2060";
  std::string written;
  for (char letter : text) {
    written += letter;
    if (letter == '[') written += kJoiner;
  }
  return written;
}
