// How people, heroes and cities look: sprites and models by the ids that the server sends. An unknown id
// gives the default look.
#pragma once

#include <string>
#include <string_view>

class Looks {
 public:
  static constexpr int playerDefaultPhoto = -1;

  // Players show themselves as one of the heroes.
  static std::string GetGeneralPhoto(int heroId);
  static std::string GetGeneralImage(int heroId);  // the whole figure

  // The ConfPlayerSkinGroup row that a skin belongs to; 0 when there is no such skin.
  static int GetSkinGroupId(int skinId);

  // What lies behind a hero's level; empty beyond the known qualities.
  static std::string_view HeroLevelBack(int quality);

  // The ConfCastleSkin row of a castle of this level; 0 when there is none.
  static int GetCastleSkinId(int castleLevel);
};
