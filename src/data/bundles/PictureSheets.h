// The sheets of pictures that were drawn when the game was built (engine/drawing/PackedPictures.h), by their
// numbers from 1.
#pragma once

#include <string>

#include "engine/values/Concat.h"

struct PictureSheets {
  // One after the other, beside the game. Once all bundles are here, while the player still waits for his
  // city.
  static void Load();
  static std::string NameOf(int number) { return Concat("sheet_", number); }
  static std::string ListOf(int number) { return Concat("sheet_", number, "_list"); }
};
