// Timed events. An EventId is the kind of event, see ConfEvent.
#pragma once

#include "data/tables/Table.h"

// Timed events.
struct ConfEvent {
  struct Item {
    int Id;
    int EventId;  // the kind of event that all other tables name
    int EventType, Type, Duration, RewardDuration, IsOpen, IsShow, Order, Unlock;
    std::string_view ItemShow;      // item ids shown as the event's rewards, by ","
    std::string_view RankItemShow;  // item ids shown as the ranking rewards, by ","
    int Name, Summary, Desc, HelpDesc;
    std::string_view Icon;
    std::string_view IconEffect;  // effect on the main screen's icon; "0": none
    std::string_view Calendar, BundleType;
    std::string_view Param1;  // what they hold depends on the event; lists by ";"
    std::string_view Param2, Param3, Param4, Param5;
  };
  TableRows<Item> dict;
};

// Event schedule cycles.
struct ConfEventCycle {
  struct Item {
    int Id;
    int CycleType, Weeks, Days, Hour, Type, EventId;
  };
  TableRows<Item> dict;
};

// Event schedule cycles of the test schedule.
struct ConfEventCycleTest {
  struct Item {
    int Id;
    int CycleType, Weeks, Days, Hour, Type, EventId;
  };
  TableRows<Item> dict;
};

// Event items.
struct ConfEventItem {
  struct Item {
    int Id;
    int EventId, Quality, Name, Desc;
    std::string_view Icon;
  };
  TableRows<Item> dict;
};

// Ranked event rewards by day.
struct ConfEventRank {
  struct Item {
    int Id;
    int Day;
    std::string_view Rank;  // "from,to"
    int Reward, EventId;
  };
  TableRows<Item> dict;
};

// Spending event goals.
struct ConfEventCost {
  struct Item {
    int Id;
    int Type, Condition, Num, Reward, Desc, EventId;
  };
  TableRows<Item> dict;
};

// Spending event ranking rewards.
struct ConfEventCostRank {
  struct Item {
    int Id;
    std::string_view Rank;  // "from,to"
    int Reward, EventId;
  };
  TableRows<Item> dict;
};

// Event exchange offers.
struct ConfEventExchange {
  struct Item {
    int Id;
    int EventId;
    std::string_view Cost;
    int Reward, Count, Vip;
  };
  TableRows<Item> dict;
};

// Seven-day event missions.
struct ConfEventSevenDay {
  struct Item {
    int Id;
    int EventId;
    int Day;  // day of the event, from 1
    int Tab, MissionType, Condition, Num, Score, Reward, TabName, Des;
  };
  TableRows<Item> dict;
};

// Overlord event goals by stage and castle level.
struct ConfEventWestlord {
  struct Item {
    int Id;
    int Day;  // stage (day) of the event
    int Type;
    int CastleLevel;  // castle level that the row applies to
    int Condition_1, Condition_2, Condition_3;
    std::string_view Condition;  // goal list, values by ","; blank: none
    int Reward_1, Reward_2, Reward_3;
    std::string_view Reward;
    int Title, Des, EventId;
  };
  TableRows<Item> dict;
};

// Battle-pass missions.
struct ConfEventBattlePassMission {
  struct Item {
    int Id;
    int Group;
    int ResetType;  // 1 and 2 are told apart by the battle pass
    int Type, Condition, Num;
    int Exp;  // battle-pass experience granted
    int Name, Desc;
    std::string_view Icon;
  };
  TableRows<Item> dict;
};

// Battle-pass levels and their rewards per pass tier.
struct ConfEventBattlePassRank {
  struct Item {
    int Id;
    int Exp;           // to reach this level from the one below
    int SilverReward;  // a ConfReward id, or else the id of one item
    int GoldReward, DiamondReward;
  };
  TableRows<Item> dict;
};

// NPC-search event chests.
struct ConfEventNpc {
  struct Item {
    int Id;
    int Unlock;      // score that opens the chest
    int RewardType;  // kind of chest shown
    std::string_view Reward, Icon;
  };
  TableRows<Item> dict;
};

// NPC-search event ranking rewards.
struct ConfEventNpcRank {
  struct Item {
    int Id;
    std::string_view Rank;  // "from,to"
    int Reward;
  };
  TableRows<Item> dict;
};
