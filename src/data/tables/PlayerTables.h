// The player: troops, buffs, research, and the lord with his talents, skills and skins.
#pragma once

#include "data/tables/Table.h"

// Troop kinds by tier.
struct ConfArmy {
  struct Item {
    int Id;
    int ArmyType;     // trained in the building of type ArmyType + 3
    int Level;        // tier
    int UnLockLimit;  // level of the training building that unlocks this tier
    int Hp, Def, Atk;
    float FightValue;  // power per soldier
    int Mobility;
    int Load;  // carrying capacity per soldier
    int MarchSpeed;
    sintint TrainCost;  // resource id to cost per soldier
    int TrainTime;
    float Upkeep;
    std::string_view Name, Desc;
    int Slogan;
    std::string_view Icon, Res;
    int Order, KillScore, TrainScore, WoundScore, RangerExp;
  };
  TableRows<Item> dict;
};

// Counter relations of troop kinds.
struct ConfArmyRestraint {
  struct Item {
    int Id;
    std::string_view Restraint;
  };
  TableRows<Item> dict;
};

// Buff definitions (the keys of every buff map).
struct ConfEffectBuff {
  struct Item {
    int Id;
    std::string_view Category;
    int ValueType;  // 1: a number is added; any other: a rate
    int BattleType, Target;
    int Type;  // with the non-zero Para1 to Para3 the path of the player's buff totals
    std::string_view ParaType1;
    int Para1;
    std::string_view Name;
    int Desc;
    std::string_view Icon, ItemIcon;
    int AddType;  // above 0: the value is shown with a leading "+"
    std::string_view NameForServer, ParaType2;
    int Para2;
    std::string_view ParaType3;
    int Para3;
  };
  TableRows<Item> dict;
};

// Research tree of the city, one row per research line and level.
struct ConfResearch {
  struct Item {
    int Id;
    int Tag;
    int Type;  // the line; its rows are the levels
    int Level;
    int Unlock;              // level of the research building
    std::string_view Limit;  // rows that must be researched first, by ","
    sintint CostResource;
    std::string_view CostItem;
    int Time;  // seconds
    sintint EffectBuff;
    int FightValue, Name, Desc;
    std::string_view Icon;
    int Order;
    std::string_view Pos;  // "x,y" in the tree
  };
  TableRows<Item> dict;
};

// Lord levels.
struct ConfPlayerLevel {
  struct Item {
    int Id;
    int64_t Exp;  // from this level to the next; a lord's total adds the rows before his level
    int SpyCost;  // food cost of one scouting march
    int Talent;   // talent points owned at this level
    int AfkTime, FoodToTime, WoodToTime, StoneToTime, IronToTime, IngotToTime, UpgradeReward;
    std::string_view MissionDailyReward;  // ConfReward ids of the daily-mission chests, by ","
    int FightValue;
  };
  TableRows<Item> dict;
};

// Lord talent tree, one row per talent line and level.
struct ConfPlayerTalent {
  struct Item {
    int Id;
    int Tag;   // talent tab, from 1
    int Type;  // the line; a lord has one level per line
    int Level;
    std::string_view Limit;  // prerequisite talent row ids by ","
    sintint EffectBuff;
    int PlayerSkill;  // ConfPlayerSkill id that this talent unlocks, 0 when none
    int Name, Desc;
    std::string_view Icon;
    std::string_view Pos;  // "x,y" in the tree
  };
  TableRows<Item> dict;
};

// Lord skills.
struct ConfPlayerSkill {
  struct Item {
    int Id;
    int CoolDown;
    sintint EffectBuff;
    int Time, Name, Desc, Order;

    // That of the talent which unlocks the skill; empty without one.
    std::string_view Icon() const;
  };
  TableRows<Item> dict;
};

// Lord skins as owned items.
struct ConfPlayerSkin {
  struct Item {
    int Id;
    int SkinType;            // ConfPlayerSkinGroup id of the look
    int Condition;           // unlock condition shown in the skin shop
    std::string_view Param;  // id of the shop offer that sells it
    int Times;               // below 1: it never expires
    int Name, Desc;
  };
  TableRows<Item> dict;
};

// Looks of the lord's castle, march and name frames.
struct ConfPlayerSkinGroup {
  struct Item {
    int Id;
    int Type, Quality, Rank;
    sintint EffectBuff;
    int Name, Desc;
    std::string_view Icon, CityModel, WorldModel, TroopModel;
    std::string_view NameBorderA, NameBorderB, NameBorderC, NameBorderPos;
    int ChatBorder;
    std::string_view EffectUI;  // UI effect played on the skin icon
  };
  TableRows<Item> dict;
};
