// "Castle Lv.3": what a thing is called, and its level when it has one.
#pragma once

#include "data/Language.h"
#include "engine/text/Text.h"

inline std::string NameAndLevel(const std::string& name, int level) {
  return level > 0 ? Concat(name, ' ', Text::Format(Language::GetLang("mail_detect_lv"), level)) : name;
}
