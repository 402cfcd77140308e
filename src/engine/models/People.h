// People, two units tall: everybody whom the game shows on foot or on horseback is dressed here.
//
// Their limbs are joints (Solids.h), so that motions can move them: "hip", "breast", "head" and "eyes";
// "arm", "fore" and "hand", "leg" and "shin", each with "Left" or "Right". They look towards -z, and their
// own right hand is at -x.
#pragma once

#include "engine/models/Solids.h"

namespace people {

// Curls hang down; a halo of short ones stands all round.
enum class Hair { None, Short, Long, Braids, Braid, Bun, Buns, Curls, Halo, Waves };
enum class Hat {
  None,
  Cowboy,
  Bowler,
  Slouch,
  Kepi,
  Shako,
  Helmet,
  Straw,
  TopHat,
  Bandana,
  Feathers,
  Flower
};
enum class Beard { None, Stubble, Moustache, Goatee, Full };
enum class Coat { Shirt, Vest, Jacket, Frock, Armour, Dress, Gown, Habit };
enum class Tool {
  None,
  Rifle,
  Revolver,
  Sabre,
  Spear,
  Bag,
  Hammer,
  Fan,
  Torch,
  Bottle,
  Sack,
  Dynamite,
  Lasso,
  Shield,
  Rammer,
  Flag,
  Whip,
  Book,
  Flowers,
  Crate
};

struct Held {
  Tool tool = Tool::None;
  // The arm in degrees: raised forward and out to the side; bent at the elbow, which turns inwards.
  Vector3 arm{4, 12, 0};
  float elbow = 18;
  Vector3 turned = {};  // what is held, from upright and pointing forward
  Color metal = paint::Iron;
};

// A face that is looked at from near. Sizes are parts of the usual ones.
struct Features {
  float jaw = 1, eyes = 1, slant = 0, brow = 1, arch = 0.006f, nose = 1, mouth = 1, blush = 0.24f;
  Color lips = Color::Rgb(0xC8505A), shadow = Color::Rgb(0xB06A5A);  // of the lids
  Color earring = {0, 0, 0, 0};                                      // clear: none
  bool hasFreckles = false, hasMole = false, hasGlasses = false;
};

struct Look {
  Color skin = paint::Skin, hairColor = Color::Rgb(0x5A3420);
  Hair hair = Hair::Short;
  Beard beard = Beard::None;
  Hat hat = Hat::None;
  Color hatColor = paint::DarkWood, band = paint::Cream;
  Coat cut = Coat::Jacket;
  Color coat = paint::Slate, shirt = paint::Cream, trim = paint::Cream, legs = Color::Rgb(0x4B5C78),
        boot = Color::Rgb(0x5A3520);
  Held right = {}, left = {};
  // Against a slender grown-up: broad shoulders, a large head and short legs are well seen from afar.
  float width = 1, head = 1, legLength = 1;
  bool isWoman = false, isRiding = false;
  bool hasBadge = false, hasScarf = false, hasMask = false, hasGlasses = false, hasEpaulettes = false;
  bool hasStraps = false, hasPatch = false, hasCape = false, hasPack = false;
  // Of dresses
  int tiers = 1;
  bool hasApron = false, hasShawl = false, hasBow = false, hasCorset = false;
  Color scarf = paint::Red, eyes = Color::Rgb(0x4A3424);
  const Features* features = nullptr;  // none: seen from afar
};

void Person(Solids& s, const Look& look);

// Parts of them, for Person. The head stands on its neck.
void Head(Solids& s, const Look& look);
void NearHead(Solids& s, const Look& look);  // but for its hat
// What a gown leaves free: companions wear a thin stuff there.
inline Color Sheer(const Look& look) {
  return look.features ? Lerp(look.coat, paint::White, 0.5f) : look.skin;
}
// From the waist; what follows hangs on the breast.
void Gown(Solids& s, const Look& look);
// A belt around the body, tilted like a sling if need be.
void Band(Solids& s, Vector3 at, Vector2 size, float height, Color color, float tilt = 0);
void Hold(Solids& s, const Held& held);  // in the fist

// Stands on its butt.
void Rifle(Solids& s, Color metal);

}  // namespace people
