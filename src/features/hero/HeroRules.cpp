/*
 * Works out how many stars and levels a hero can reach, reading only the config tables and a
 * server switch that picks where the stars are listed.
 */
#include "features/hero/HeroRules.h"

#include <algorithm>

#include "data/ConfigLoader.h"
#include "player/SwitchServerData.h"

bool HeroRules::IsSecondHero() {
  constexpr int kStarsByHero = 28;
  return SwitchServerData::instance().GetSwitchBool(kStarsByHero);
}

const ConfHeroStarV2::Item* HeroRules::GetHeroStarV2Excel(int heroId, int star) {
  for (const auto& row : ConfigLoader::Get<ConfHeroStarV2>().dict) {
    if (row.HeroID == heroId && row.Star == star) return &row;
  }
  return nullptr;
}

int HeroRules::MaxStar(int heroId) {
  if (!IsSecondHero()) {
    auto* hero = ConfigLoader::Get<ConfHero>().dict.TryGetValue(heroId);
    return hero ? hero->MaxStar : 0;
  }
  int most = 0;
  for (const auto& row : ConfigLoader::Get<ConfHeroStarV2>().dict) {
    if (row.HeroID == heroId) most = std::max(most, row.Star);
  }
  return most;
}

int HeroRules::MaxLevel(int heroId) {
  auto* hero = ConfigLoader::Get<ConfHero>().dict.TryGetValue(heroId);
  if (!hero) return 0;
  const int stars = MaxStar(heroId);
  int last = 0;
  // The first row whose Limit exceeds the stars still counts, as last is set before the break:
  // with Limits 1, 2, 4, 5 on levels 1 to 4 and 2 stars, last is 3. This needs the rows in rising
  // order.
  for (const auto& level : ConfigLoader::Get<ConfHeroLevel>().dict) {
    last = level.Id;
    if (level.Limit > stars) break;
  }
  return last > 0 ? std::min(hero->MaxLevel, last) : hero->MaxLevel;
}
