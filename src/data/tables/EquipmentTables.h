// What the lord and the ranger wear.
#pragma once

#include "data/tables/Table.h"

// Lord equipment pieces by level.
struct ConfEquipment {
  struct Item {
    int Id;
    int Type, Quality;
    int Parts;  // slot of the lord's equipment
    int Level;
    sintint CostResource, CostItem;
    int Time;
    sintint EffectBuff;
    int Condition;  // requirement number shown in the item tip
    int Group;      // ConfEquipmentGroup set it belongs to
    int Evaluate, Name;
    std::string_view Icon;
    int FightValue, EquipType;
  };
  TableRows<Item> dict;
};

// Equipment sets.
struct ConfEquipmentGroup {
  struct Item {
    int Id;
    sintint EffectBuff_2, EffectBuff_4, EffectBuff_6;
    std::string_view Name;
    int Order;
    std::string_view Icon;
    int Instant;  // 1 = the forge panel shows the cost of an instant build
  };
  TableRows<Item> dict;
};

// Gems.
struct ConfGem {
  struct Item {
    int Id;
    int Type, Quality;
    int Parts;  // equipment slot that takes the gem
    int Level;  // from 0
    sintint CostResource, CostItem, EffectBuff;
    int Condition;  // requirement number shown in the item tip
    int Group;      // ConfGemGroup collection it belongs to
    int Evaluate, Name;
    std::string_view Icon;
    int FightValue;
  };
  TableRows<Item> dict;
};

// Gem collections.
struct ConfGemGroup {
  struct Item {
    int Id;
    std::string_view Name;
    std::string_view Show;  // gem ids shown in the collection, by ","; empty: none
    int Order;
  };
  TableRows<Item> dict;
};

// Artifacts.
struct ConfArtifact {
  struct Item {
    int Id;
    std::string_view Skill;       // active effect: records by ";", effect id and value by ","
    std::string_view EffectBuff;  // passive effect, in the same form
    int Cooldown;
    std::string_view DropType1;  // sources: two values by ","
    std::string_view DropType2;
    int Name, Desc, SkillDesc, DropDesc;
    std::string_view Icon;
  };
  TableRows<Item> dict;
};

// Rangers by star.
struct ConfRanger {
  struct Item {
    int Id;
    int Star, Unlock;
    sintint StarCost;  // cost of the next star: one entry
    sintint EffectBuff;
    int FightPower;
    std::string_view Name, Desc, Res, Model;
  };
  TableRows<Item> dict;
};

// Ranger levels.
struct ConfRangerLevel {
  struct Item {
    int Id;
    int Exp;  // experience from this level to the next
    sintint EffectBuff_1, EffectBuff_2;
    int FightPower;
  };
  TableRows<Item> dict;
};

// Ranger skills by level.
struct ConfRangerSkillLevel {
  struct Item {
    int Id;
    int Type, Level, MaxLevel;
    int Unlock;    // ranger level that unlocks the skill
    int SkillExp;  // skill experience needed for the next level
    sintint EffectBuff;
    int FightPower, Evaluate;
    std::string_view Name, Desc, Icon;
  };
  TableRows<Item> dict;
};

// Ranger skill stars.
struct ConfRangerSkillStar {
  struct Item {
    int Id;
    sintint StarCost;
    int Bouns;  // in 1/10000 of a skill's value
    int64_t FightValue, Evaluate;
  };
  TableRows<Item> dict;
};

// Ranger equipment pieces by level.
struct ConfRangerEquipment {
  struct Item {
    int Id;
    int Quality, Parts, Level;
    sintint CostResource, CostItem, EffectBuff;
    int Group;  // rows of one Group and Parts are the levels of one piece
    int Evaluate, Name;
    std::string_view Icon;
    int FightValue, EquipType;
  };
  TableRows<Item> dict;
};

// Ranger equipment groups.
struct ConfRangerEquipmentGroup {
  struct Item {
    int Id;
    int Type, Name, Order;
  };
  TableRows<Item> dict;
};
