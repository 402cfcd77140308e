// Has texts translated by the server, into the player's language.
//
//   TranslatorManager::Translate({.text = mail.title, .id = 1001},
//                                {this, [this](const std::string& text) {...}});
#pragma once

#include <string>
#include <string_view>

#include "data/Language.h"
#include "net/Granted.h"

class TranslatorManager {
 public:
  struct Wanted {
    std::string text;
    LanguageType from = LanguageType::NONE;  // not known
    int64_t id = 0;                          // of what it stands in, for the server
  };
  // Exactly one of the two runs, unless the owner is gone.
  static void Translate(const Wanted& wanted, Granted<std::string> then);

  // "zh-CN", "en"; what has no code of its own counts as English.
  static std::string_view ConvetLangToISO(LanguageType type);
  static LanguageType ConvertISOToLangType(std::string_view code);
};
