// Animals, about as large beside people as they are (People.h).
#pragma once

#include "engine/models/Solids.h"

namespace beasts {

enum class Kind { Coyote, Snake, Wolf, Puma, Bear, WhiteBear, Bison, IronBull, Eagle, Worm, Chimera };
void Make(Solids& s, Kind kind);

struct HorseLook {
  Color coat = Color::Rgb(0x9A6238), mane = Color::Rgb(0x33241E);
  Color blanket = paint::Red;  // below the saddle
  Color metal = {};            // of its harness; white: none
  bool isArmoured = false, isSaddled = true;
};
void Horse(Solids& s, const HorseLook& look);
// A rider (people::Look::isRiding) sits on a horse that has just been made. Ends with Back.
void Mount(Solids& s);

}  // namespace beasts
