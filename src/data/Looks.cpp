/*
 * Looks up sprites and skins in the tables of ConfigLoader, anew at every call, so the answers
 * follow a reload. While a table is empty, its ids count as unknown and get the defaults.
 */
#include "data/Looks.h"

#include "data/ConfigLoader.h"
#include "data/tables/HeroTables.h"
#include "data/tables/PlayerTables.h"
#include "data/tables/SystemTables.h"
#include "engine/values/Log.h"

std::string Looks::GetGeneralPhoto(int heroId) {
  auto* hero = ConfigLoader::Get<ConfHero>().dict.TryGetValue(heroId);
  return std::string(hero ? hero->Icon : "playerFace");
}

std::string Looks::GetGeneralImage(int heroId) {
  auto* hero = ConfigLoader::Get<ConfHero>().dict.TryGetValue(heroId);
  return std::string(hero ? hero->Res : "role1");
}

int Looks::GetSkinGroupId(int skinId) {
  auto* skin = ConfigLoader::Get<ConfPlayerSkin>().dict.TryGetValue(skinId);
  return skin ? skin->SkinType : 0;
}

std::string_view Looks::HeroLevelBack(int quality) {
  constexpr std::string_view kBacks[] = {"jianbian_gray", "jianbian_green", "jianbian_blue",
                                         "jianbian_purple", "jianbian_orange"};
  // The range is checked on the signed number, so a negative quality gives the empty text as well.
  return quality >= 0 && quality < std::ssize(kBacks) ? kBacks[quality] : std::string_view();
}

int Looks::GetCastleSkinId(int castleLevel) {
  auto* parameter = ConfigLoader::Get<ConfParameter>().dict.TryGetValue("CastleLevel");
  if (!parameter) return 0;
  std::vector<int> skins = NumberList(parameter->Value);
  // Levels count from 1 and the list from 0: with "11,12,13", level 2 gives 12, while levels 0 and
  // 4 are logged and give 0.
  if (castleLevel >= 1 && castleLevel <= std::ssize(skins)) return skins[castleLevel - 1];
  Log::Error("!!!", castleLevel);
  return 0;
}
