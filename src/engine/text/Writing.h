// How the player's language writes: how it counts, marks its numbers and draws the ideographs that it shares
// with others.
//
// "{0} {0:?Tag|Tage}" takes the form of a word that goes with a value (Text::Format). The forms of a language
// stand in this order:
//   English, German                 1 | all others
//   French                          0 and 1 | all others
//   Russian                         1, 21, 31 ... | 2 to 4, 22 to 24 ... | all others
//   Chinese, Japanese and Korean    one for all, so they need none
#pragma once

#include <string_view>

struct Writing {
  enum Ideographs { Mainland, Japanese, Korean, Taiwanese };

  std::string_view locale;  // "de_DE"
  std::string_view thousands, decimal;
  int forms;                     // of a word beside a number
  int (*formFor)(double value);  // from 0
  Ideographs ideographs;

  // One that isn't known writes as English does.
  static const Writing& Of(std::string_view locale);
  // From now on all texts are written so.
  static void Use(std::string_view locale);
  static const Writing& Now();
};
