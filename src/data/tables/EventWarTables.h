// Boss raids, the gang invasion and the throne war. An EventId is the kind of event, see ConfEvent.
#pragma once

#include "data/tables/Table.h"

// Event bosses. Never loaded.
struct ConfEventBoss {
  struct Item {
    int Id;
    int Type, Level;
    int BossId;  // ConfTroopBoss id
    int RefreshTime, Name, LevelDesc;
  };
  TableRows<Item> dict;
};

// Alliance boss levels.
struct ConfEventBossAlliance {
  struct Item {
    int Id;
    int Type, Level;
    int BossId;  // ConfTroopBoss id of the boss's hit points and defence
    int RefreshTime, Reward, Name;
    std::string_view Icon, SmallIcon, Model;
    int LevelDesc;
  };
  TableRows<Item> dict;
};

// Alliance boss damage rewards.
struct ConfEventBossAllianceDamageReward {
  struct Item {
    int Id;
    int Damage, Reward;
  };
  TableRows<Item> dict;
};

// Alliance boss ranking rewards.
struct ConfEventBossAllianceRankReward {
  struct Item {
    int Id;
    int Rank, PlayerReward;
    std::string_view AllianceReward;  // records by ";": name, description, icon, chest id and count by ","
  };
  TableRows<Item> dict;
};

// New-player boss.
struct ConfEventBossNewPlayer {
  struct Item {
    int Id;
    int BossId;  // ConfTroopBoss id
    int RefreshTime, Reward, RewardAlliance, Name;
    std::string_view Icon, SmallIcon, Model;
  };
  TableRows<Item> dict;
};

// New-player boss damage rewards.
struct ConfEventNewPlayerDamageReward {
  struct Item {
    int Id;
    int Damage, Reward;
  };
  TableRows<Item> dict;
};

// Gang invasion difficulties.
struct ConfEventGangDifficulty {
  struct Item {
    int Id;
    int ScoreRequire;  // score needed for the difficulty
    std::string_view EffectBuff;
    float ScoreRate;  // factor of a participant's score
  };
  TableRows<Item> dict;
};

// Gang invasion attackers.
struct ConfEventGangMonster {
  struct Item {
    int Id;
    int Level;  // level shown on the map
    int Type, Troop;
    int EventScore;  // event score of the attacker, shown in its report
    int TroopAmount;
    float MarchSpeed;
    int InvadeTime, Name, Desc;
    std::string_view Icon, SmallIcon, Model;
  };
  TableRows<Item> dict;
};

// Gang invasion ranking rewards.
struct ConfEventGangRank {
  struct Item {
    int Id;
    int Type;
    std::string_view Rank;  // "from,to"
    int Reward;
  };
  TableRows<Item> dict;
};

// Gang invasion score rewards.
struct ConfEventGangReward {
  struct Item {
    int Id;
    int Score, AllianceScore, Reward;
  };
  TableRows<Item> dict;
};

// Throne-war posts.
struct ConfEventKingBattleOfficial {
  struct Item {
    int Id;
    int Type;
    sintint EffectBuff;
    int Name;
    std::string_view Icon;
  };
  TableRows<Item> dict;
};

// Throne-war skills of the post holders.
struct ConfEventKingBattleSkill {
  struct Item {
    int Id;
    std::string_view Condition;  // throne-war post ids allowed to use the skill, by ","
    int Colonzation, CoolDown;
    int Times;  // uses per day
    int Cost;
    sintint EffectBuff;  // buff map; its first value is shown in the description
    int Time, Name, Desc, SkillDesc;
    std::string_view Icon;
    int Order;
  };
  TableRows<Item> dict;
};

// Throne-war reward bundles for allocation.
struct ConfEventKingBattleBundle {
  struct Item {
    int Id;
    int Type, Num;
    int Reward;  // ConfReward id; the award allocation finds the row by it
    int Name;
  };
  TableRows<Item> dict;
};

// Throne-war ranking rewards.
struct ConfEventKingBattleRankReward {
  struct Item {
    int Id;
    std::string_view Rank;  // "from,to"
    int Reward;
  };
  TableRows<Item> dict;
};

// Throne-war score rewards.
struct ConfEventKingBattleScoreReward {
  struct Item {
    int Id;
    int Type, Score, Reward;
  };
  TableRows<Item> dict;
};
