// What people say, each thing in several languages.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Phrases {

enum Occasion { World, Alliance, Answer, Greeting };

// Those of one speaker are all in his language: "en", "zh-CN", "de" or "fr".
std::string_view Say(Occasion occasion, int64_t number, std::string_view language);
// Most speak the language that is the player's own.
std::string_view LanguageOf(int64_t uid, std::string_view own);
// The same in another language; the text itself when nobody here says that.
std::string Translate(const std::string& text, std::string_view language);

}  // namespace Phrases
