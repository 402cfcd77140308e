// Heroes: levels, stars and shards.
#pragma once

#include "data/tables/Table.h"

// Heroes (generals).
struct ConfHero {
  struct Item {
    int Id;
    int Quality;
    int ArmyType;  // troop kind the hero leads (ConfArmy.ArmyType)
    int StarCost;  // ConfHeroStar row
    int Param;     // growth: an attribute is this times ConfHeroLevel.Param / 10000
    int Mobility, MaxLevel;
    std::string_view Name, Desc, Icon, Res;
    int MaxStar;
    sintint EffectBuff_1, EffectBuff_2, EffectBuff_3, EffectBuff_4, EffectBuff_5, DefBuff_1, DefBuff_2,
        DefBuff_3;
  };
  TableRows<Item> dict;
};

// Hero levels.
struct ConfHeroLevel {
  struct Item {
    int Id;
    int Exp;    // experience from this level to the next
    int Limit;  // a hero with fewer stars stops at this level
    int Troop;  // troop capacity added
    int Param;  // see ConfHero.Param
    int FightPower;
  };
  TableRows<Item> dict;
};

// Hero star costs and star powers.
struct ConfHeroStar {
  struct Item {
    int Id;
    int Unlock, Star2, Star3, Star4, Star5;
    std::string_view FightValue;  // power per star, by ","
    float FightValueRatio;
    std::string_view Evaluate;
  };
  TableRows<Item> dict;
};

// Hero stars per hero, second scheme.
struct ConfHeroStarV2 {
  struct Item {
    int Id;
    int HeroID;  // hero id; (HeroID, Star) names one row
    int Star;
    sintint EffectBuff, DefBuff, CostResource;
    int FightValue, Evaluate;
  };
  TableRows<Item> dict;
};

// Hero shards.
struct ConfHeroShard {
  struct Item {
    int Id;
    int HeroId;  // hero that the shards recruit or upgrade
    int Quality;
    int Recruit;  // shards needed to recruit the hero
    std::string_view Name, Desc, Icon;
    int ShopQuick;   // quick-shop type that sells the shards
    int BundleType;  // bundle offered for the shards
  };
  TableRows<Item> dict;
};

// Hero star effects. Never loaded.
struct ConfHeroEffect {
  struct Item {
    int Id;
    int HeroID, Star;
    sintint EffectBuff, DefBuff, CostResource, CostItem;
    int FightValue;
  };
  TableRows<Item> dict;
};
