// What a hero can become, by the tables alone: also for heroes that the player doesn't have.
#pragma once

#include "data/tables/HeroTables.h"

class HeroRules {
 public:
  // Whether stars go by hero, in ConfHeroStarV2, and not by the columns of ConfHero. The server chooses.
  static bool IsSecondHero();
  // Null when there is no such row.
  static const ConfHeroStarV2::Item* GetHeroStarV2Excel(int heroId, int star);

  // 0 for an unknown hero.
  static int MaxStar(int heroId);
  static int MaxLevel(int heroId);
};
