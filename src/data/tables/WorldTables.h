// The world map: what stands and spawns on it, and the kingdoms.
#pragma once

#include "data/tables/Table.h"

// World map areas.
struct ConfMap {
  struct Item {
    int Id;
    int AreaLevel;
  };
  TableRows<Item> dict;
};

// Monster, camp and NPC spawns per map area and day.
struct ConfMapAreaMonster {
  struct Item {
    int Id;
    int Day, Level, Num;
    sintint Monster;
    int BanditNum;
    sintint Bandit;
    int NpcNum;
    sintint Npc;
  };
  TableRows<Item> dict;
};

// Resource spawns per map area.
struct ConfMapAreaResource {
  struct Item {
    int Id;
    int Num;
    sintint Resource;
  };
  TableRows<Item> dict;
};

// Bandit camps on the world map.
struct ConfMapBandit {
  struct Item {
    int Id;
    int Level, Reward, TotalReward, MaxReward;
    int Troop;      // ConfTroop id of the defending troops
    int TroopsNum;  // number of troops shown on the camp card
    int TroopsLevel, ReliveRatio, HospitalRatio;
    int EnergyCost;  // per attack
    int EventScore, RefreshTime, BossScore, KingdomCoin, Name;
    std::string_view Icon;
    std::string_view RewardIconList;  // reward icons shown for the camp, entries by ";"
  };
  TableRows<Item> dict;
};

// Groups of bandit camps.
struct ConfMapBanditGroup {
  struct Item {
    int Id;
    int Level;        // level shown on the map
    int RefreshTime;  // seconds
    std::string_view BanditList;
  };
  TableRows<Item> dict;
};

// World map bosses. Never loaded.
struct ConfMapBoss {
  struct Item {
    int Id;
    int Level;
    int64_t Hp;
    int Def, Type;
  };
  TableRows<Item> dict;
};

// Monsters on the world map.
struct ConfMapMonster {
  struct Item {
    int Id;
    int Level, Troop;
    int FightValue;  // power shown before marching
    int EventScore, ReliveRatio, HospitalRatio;
    int EnergyCost;  // per attack
    int Reward, FirstReward, BossSorce, KingdomCoin, Name, Desc;
    std::string_view Icon, Model;
    std::string_view RewardIconList;  // reward icons shown for the monster, entries by ";"
  };
  TableRows<Item> dict;
};

// Searchable NPCs on the world map.
struct ConfMapNpc {
  struct Item {
    int Id;
    int EnergyCost;  // per search
    int Reward;
    int Times;  // total number of searches; the panel shows the point's remaining amount against it
    int Name, Desc;
    std::string_view Icon, Model;
    std::string_view RewardIconList;  // reward icons, entries by ";"
  };
  TableRows<Item> dict;
};

// Resource tiles on the world map.
struct ConfMapResource {
  struct Item {
    int Id;
    int Type;
    int Level;  // tile level; below 1 the gather report shows no level
    int Resource, Capacity;
    int Speed;  // gathering speed shown in the tile details
    int Load;   // weight of one unit in a march's load
    int KingdomCoin, Reward;
    std::string_view Sound;
    int Name;
  };
  TableRows<Item> dict;
};

// NPC monsters. Never loaded.
struct ConfNpcMonster {
  struct Item {
    int Id;
    int Level, Reward, FirstReward, Troop, FightValue, Name, desc;
    std::string_view Icon, RewardIconList;
  };
  TableRows<Item> dict;
};

// World bosses.
struct ConfWorldBoss {
  struct Item {
    int Id;
    int Level;
    int64_t Hp;
    int Def, Type;
  };
  TableRows<Item> dict;
};

// Fixed buildings of the world map.
struct ConfWorldBuilding {
  struct Item {
    int Id;
    std::string_view Buff;  // records by ";": buff id and value by ","
    int Time, Name, Des;
    std::string_view Position;  // "x,y"
    std::string_view Icon;
  };
  TableRows<Item> dict;
};

// Defending troops of camps and training stages.
struct ConfTroop {
  struct Item {
    int Id;
    std::string_view HeroList;
    std::string_view ArmyList;  // defending troops: records by ";", each army id and count by ","
    std::string_view EffectBuff;
  };
  TableRows<Item> dict;
};

// Hit points and defence of event bosses.
struct ConfTroopBoss {
  struct Item {
    int Id;  // what the BossId columns name
    int64_t Hp;
    int Def;
  };
  TableRows<Item> dict;
};

// Kingdoms (servers) and their place in the shared world.
struct ConfServerList {
  struct Item {
    int Id;
    std::string_view Pos;  // "x,y" of the kingdom's block in the shared world
    int EventNPC;
  };
  TableRows<Item> dict;
};

// Flags selectable for a kingdom.
struct ConfServerFlag {
  struct Item {
    int Id;
    std::string_view Country, Icon;
    int Order;
  };
  TableRows<Item> dict;
};

// Kingdom icons.
struct ConfServerIcon {
  struct Item {
    int Id;
    std::string_view Icon;
  };
  TableRows<Item> dict;
};
