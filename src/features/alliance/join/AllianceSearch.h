// A search needs a few letters, for alliances and for players alike.
#pragma once

#include <string>

#include "data/Language.h"
#include "engine/text/Text.h"
#include "ui/UIManager.h"

struct AllianceSearch {
  // Tells the player otherwise.
  static bool IsLongEnough(const std::string& text) {
    constexpr int kLeast = 3;
    if (Text::Length(text) >= kLeast) return true;
    UIManager::Tell("alliance_label_input_letter_less", kLeast);
    return false;
  }
};
