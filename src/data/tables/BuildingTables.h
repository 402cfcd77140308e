// The home city: buildings and what they offer.
#pragma once

#include "data/tables/Table.h"

// City buildings, one row per building type and level.
struct ConfBuilding {
  struct Item {
    int Id;
    int Name, Description, Desc;
    std::string_view Model;  // also its icon
    int GridX;               // footprint in cells of the city's grid
    int GridY, BuildingType, Level;
    std::string_view Limit;  // rows that must be built first, by ";"
    sintint CostResource, CostItem;
    int Time;  // seconds
    int FightValue, Exp;
    sintint EffectBuff;
    std::string_view Output;  // resource buildings: resource, amount an hour and capacity, by ","
    int Recovery;             // 1 to 5: removable objects; 4 is a monster den
    std::string_view Sound;   // played when the building is tapped

    std::vector<int> Limits() const { return NumberList(Limit, ';'); }
    // Throws std::invalid_argument when a part is no whole number.
    std::vector<int> OutputSaved() const;
  };
  TableRows<Item> dict;
};

// Number of buildings of each type that may be built.
struct ConfBuildingAmount {
  struct Item {
    int Id;            // castle level
    sintint BuildNum;  // building type to count
  };
  TableRows<Item> dict;
};

// Numbered city grid areas that open with progress.
struct ConfBuildingGrid {
  struct Item {
    int Id;
    int Grid;  // number of the area
  };
  TableRows<Item> dict;
};

// Deposit options of the bank building.
struct ConfBuildingBank {
  struct Item {
    int Id;
    int Unlock;  // above 0: locked until the server opens it
    int MinGold, MaxGold;
    int Time;    // seconds
    int Profit;  // in 1/10000
    int Name;
    std::string_view Icon;
  };
  TableRows<Item> dict;
};

// City-wide effects sold in the quick shop.
struct ConfBuildingCityBuff {
  struct Item {
    int Id;
    int ShopQuick;
    int EffectType;  // city effect id, compared with the player's active city effects
    int Name, Desc;
    std::string_view Icon;
  };
  TableRows<Item> dict;
};

// Hospital parameters.
struct ConfBuildingHospital {
  struct Item {
    int Id;
    int Type, Target, ReliveRatio, HospitalRatio;
  };
  TableRows<Item> dict;
};

// Goods of the travelling merchant.
struct ConfBuildingMatket {
  struct Item {
    int Id;
    int Unlock;  // market building level that unlocks the merchant
    sintint EffectBuff;
    sintint Price;  // resource id to price
    int Weight, Name, Desc;
    std::string_view Icon, Model;
  };
  TableRows<Item> dict;
};

// Monster buildings placed in the city.
struct ConfBuildingMonster {
  struct Item {
    int Id;
    int nextNovice;  // tutorial step that follows
    int Name;
    std::string_view Icon;
    int Reward;  // ConfReward id granted on destroying it
    int FightValue;
  };
  TableRows<Item> dict;
};

// Police-station levels.
struct ConfBuildingPolice {
  struct Item {
    int Id;
    int Level, Exp;
    std::string_view ColorList, MissionList;
  };
  TableRows<Item> dict;
};

// Police-station missions.
struct ConfBuildingPoliceMission {
  struct Item {
    int Id;
    int Color, Type, Reward, Name, Desc;
    std::string_view Icon;
  };
  TableRows<Item> dict;
};

// Police-station reward levels.
struct ConfBuildingPoliceRewardLevel {
  struct Item {
    int Id;
    int Level;
    int Condition;  // id of the requirement counted for the level
    int Num, Reward, MissionRewardParam;
  };
  TableRows<Item> dict;
};

// Castle skins.
struct ConfCastleSkin {
  struct Item {
    int Id;
    std::string_view Texture, UIPosition;
    float UIScale;
  };
  TableRows<Item> dict;
};

// Statues (wall decorations) by level.
struct ConfWallDecor {
  struct Item {
    int Id;
    int Quality, Level;
    sintint CostResource, CostItem, EffectBuff;
    int Condition;  // required level shown with the statue
    int Group;      // ConfWallDecorGroup collection it belongs to
    int Evaluate, Name;
    std::string_view Icon;
    int FightValue;
  };
  TableRows<Item> dict;
};

// Statue slots on city buildings.
struct ConfWallDecorBuildingType {
  struct Item {
    int Id;
    int BuildingType;      // building type that carries the slot
    std::string_view Pos;  // slot order and statue type, by ","
    std::string_view WallDecorGroup;
  };
  TableRows<Item> dict;
};

// Statue collections.
struct ConfWallDecorGroup {
  struct Item {
    int Id;
    int Name;
    std::string_view Show;  // statue ids shown in the collection, by ","; empty: none
    int Order;
  };
  TableRows<Item> dict;
};
