// Missions, the tutorial and the daily training.
//
// Missions share one form of goal: its Type, its parameter in Condition, and the count to reach in Num.
#pragma once

#include "data/tables/Table.h"

// Main missions.
struct ConfMissionMain {
  struct Item {
    int Id;
    int Type, Condition, Num, Reward, Next, Name, Desc;
    std::string_view Icon;
  };
  TableRows<Item> dict;
};

// Second main mission line.
struct ConfMissionMainSecond {
  struct Item {
    int Id;
    int Type;
    int Unlock;  // requirement for the mission to be displayed
    int Condition, Num;
    int Num2;  // second count of the goal
    int Reward, Next, Name, Desc;
    std::string_view Icon;
  };
  TableRows<Item> dict;
};

// Side missions.
struct ConfMissionSide {
  struct Item {
    int Id;
    int Unlock;
    int Group;  // the player's progress is kept per group
    int Type, Condition, Num, Reward, Name, Desc;
    std::string_view Icon;
    int Order;
  };
  TableRows<Item> dict;
};

// Daily missions.
struct ConfMissionDaily {
  struct Item {
    int Id;
    int Unlock;  // requirement for the mission to be listed
    int Type, Condition, Num, Reward;
    int Score;  // daily activity points granted
    int Name, Desc;
    std::string_view Icon;
    int Order;
  };
  TableRows<Item> dict;
};

// Achievements.
struct ConfMissionAchievement {
  struct Item {
    int Id;
    int Level;
    int Group;  // the player's progress is kept per group
    int Type, Condition, Num, Reward, Name, Desc;
    std::string_view Icon;
    int Order;
  };
  TableRows<Item> dict;
};

// Story chapters.
struct ConfMissionChapter {
  struct Item {
    int Id;
    int Chapter;  // chapter number (shown in Roman numerals)
    int Name, Desc;
    std::string_view Dialog;
    int Reward;
    int nextNovice;  // tutorial step started after the chapter screen
    int beforeNovice;
  };
  TableRows<Item> dict;
};

// Missions of the story chapters.
struct ConfMissionChapterCondition {
  struct Item {
    int Id;
    int Chapter;  // chapter that the mission belongs to
    int Type, Condition, Num, Reward, Name, Desc;
    std::string_view Icon;
    int Order;
    int nextNovice;  // tutorial step that its "go to" starts; 0: none
  };
  TableRows<Item> dict;
};

// Tutorial steps.
struct ConfNoviceGuid {
  struct Item {
    int Id;
    int Group;                     // step group played as one sequence
    int MotherGroup;               // group of groups that the step belongs to
    int SceneType;                 // 0 and 1: city; 2: world map; 3: beauty scene
    int guidType;                  // not 0: the main screen stays as it is
    int waitcmd;                   // command that ends the step
    int GuidType;                  // kind of step: a dialog, pointing at something, a wait, ...
    std::string_view UIPanelType;  // panel, or building type, that the step works in
    std::string_view GuidPara;     // what the kind of step needs: text key, element, building type, seconds
    int dialogRole;                // speaker portrait of a dialog step
    int dialogPos;                 // 1: box on the left
    std::string_view guidlabel;    // text key of the hint label; empty: none
    int setGuidPorcess;            // 1: the tutorial's progress is recorded
    std::string_view guidlevel;    // levels, by "," when several
    int guidlevel_order;
    std::string_view sound;
    int Next;         // next step id, 0 = last of the group
    int mainVisible;  // 0: hidden during the step
    int eventVisible;
    int chatVisible;  // 1: shown during the step
    int productingVisible, gradeVisible;
    std::string_view whoisfeixu;
    std::string_view frogVisible;  // city areas under fog, by ","
    int SkipIndex;                 // step to jump to when skipping, -1: none
    int point_sort;                // the step reports this point of the new player's road
    std::string_view point_id, point_name, popUnvisible, fucVisible;
    int canSkip;     // 1 = the step may be skipped
    int sideNovice;  // 1 = a side tutorial
  };
  TableRows<Item> dict;
};

// Daily training kinds.
struct ConfDailyTrain {
  struct Item {
    int Id;
    int Day, Type, Name;
    std::string_view Icon;  // the small one ends in "_small"
  };
  TableRows<Item> dict;
};

// Daily training stages.
struct ConfDailyTrainStage {
  struct Item {
    int Id;
    int Type, Stage;
    int Troop;  // ConfTroop id of the enemy
    int RewardFirst, RewardDaily, Icon, Res;
  };
  TableRows<Item> dict;
};

// Seven-day score rewards.
struct ConfSevenDayReward {
  struct Item {
    int Id;
    int VipLimit;  // VIP level needed for the paid reward
    int Score;
    int Reward;  // for VIP players
    int FreeReward;
  };
  TableRows<Item> dict;
};
