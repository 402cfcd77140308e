// Has texts translated by the server, into the player's language.
//
//   TranslatorManager::Translate(this, {.text = mail.title, .id = 1001}, [this](const std::string& text)
//   {...});
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "data/Language.h"

class TranslatorManager {
 public:
  struct Wanted {
    std::string text;
    LanguageType from = LanguageType::NONE;  // not known
    int64_t id = 0;                          // of what it stands in, for the server
  };
  // Exactly one of the two runs, unless the owner is gone.
  static void Translate(Component* owner, const Wanted& wanted, std::function<void(const std::string&)> then,
                        std::function<void()> failed = {});

  // "zh-CN", "en"; what has no code of its own counts as English.
  static std::string_view ConvetLangToISO(LanguageType type);
  static LanguageType ConvertISOToLangType(std::string_view code);
};
