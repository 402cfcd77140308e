// Alliances: buildings, levels, donations, gifts, skills and research.
#pragma once

#include "data/tables/Table.h"

// Alliance buildings on the world map.
struct ConfAllianceBuilding {
  struct Item {
    int Id;  // 1220100 is the fortress
    int Type, PointType, ResourceType, CostResource, InitialHp, MaxHp;
    int Group;  // above 0: an alliance owns one building of a group
    int Name, Desc;
    std::string_view Icon;
  };
  TableRows<Item> dict;
};

// Number of each alliance building allowed, by alliance level.
struct ConfAllianceBuildingAmount {
  struct Item {
    int Id;
    sintint BuildNum;  // alliance building id to the number allowed at this alliance level
  };
  TableRows<Item> dict;
};

// Alliance donation settings.
struct ConfAllianceDonate {
  struct Item {
    int Id;
    int RewardRatio, OpenResource_2, OpenGold_2, Close2, OpenResource_3, OpenGold_3, Close3;
  };
  TableRows<Item> dict;
};

// Rewards of the alliance donation ranking.
struct ConfAllianceDonateRankReward {
  struct Item {
    int Id;
    int Rank, Limit, Reward;
  };
  TableRows<Item> dict;
};

// Alliance gifts.
struct ConfAllianceGift {
  struct Item {
    int Id;
    int Type, Condition, Num, TotalGold, GiftAmount;
    std::string_view RandomGold;
    int Duration;
  };
  TableRows<Item> dict;
};

// Alliance levels.
struct ConfAllianceLevel {
  struct Item {
    int Id;
    int Exp;  // alliance experience needed to leave this level
    int AllianceMarket, WarehouseDaliy, WarehouseTotal;
  };
  TableRows<Item> dict;
};

// Alliance officer posts.
struct ConfAllianceOfficial {
  struct Item {
    int Id;
    int Type;
    sintint EffectBuff;  // buff map granted to the holder
    int Name;
    int ShortName;  // text key of the short title
    int Desc;
    std::string_view IconSmall;  // sprite of the rank badge
    std::string_view IconBig;
  };
  TableRows<Item> dict;
};

// Alliance research tree, one row per research line and level.
struct ConfAllianceResearch {
  struct Item {
    int Id;
    int Unlock, Tag;
    int Type;                // the line; an alliance has one state per line
    int Level;               // from 1
    std::string_view Limit;  // rows that must be reached first, by ","
    sintint CostResource;    // the entry of 1000012 is the progress needed
    std::string_view CostItem;
    int Time;
    sintint EffectBuff;
    sintint DonateCost;  // price of one donation: one entry
    int Name, Desc;
    std::string_view Icon;
    std::string_view Pos;  // "x,y" in the tree

    // The row one level below in the same line, or null.
    const Item* PreResearch() const;
    int LevelCount() const;
    bool IsLastScience() const { return Level < 0; }
  };
  TableRows<Item> dict;
};

// Capacities of the alliance resource buildings.
struct ConfAllianceResourceBuildResourceValueMax {
  struct Item {
    int Id;
    int Resource, ResourceType, Capacity, Speed, Load, KingdomCoin, Reward;
    std::string_view Sound;
    int Name;
    std::string_view CName;
  };
  TableRows<Item> dict;
};

// Alliance skills shown on the fortress.
struct ConfAllianceSkill {
  struct Item {
    int Id;
    sintint EffectBuff;
    int Target, Name, Desc;
    std::string_view Icon, AllianceBuilding;
    int AllianceLevel;
  };
  TableRows<Item> dict;
};

// Alliance speed settings.
struct ConfAllianceSpeed {
  struct Item {
    int Id;
    int Speed;  // 1000003 is the march speed of alliance troops
    std::string_view CName;
  };
  TableRows<Item> dict;
};

// Alliance tactics.
struct ConfAllianceTactic {
  struct Item {
    int Id;
    int Unlock, Type, Order, Cost, CoolDown, Target, TargetArea;
    std::string_view Donation, EffectTime, EffectBuff, EffectParam;
    int Name, Desc;
    std::string_view Icon;
  };
  TableRows<Item> dict;
};

// Alliance warehouse limits by alliance level.
struct ConfAllianceWarehouseContent {
  struct Item {
    int Id;
    int WarehouseDaliy, WarehouseTotal, AllianceLevel;
  };
  TableRows<Item> dict;
};
