// The slot machine and the shooting game.
#pragma once

#include "data/tables/Table.h"

// Slot machine reel sets.
struct ConfSlotRoller {
  struct Item {
    int Id;  // reel-set index
    std::string_view rule1, rule2, rule3, rule4, rule5;
  };
  TableRows<Item> dict;
};

// Slot machine symbols and payouts.
struct ConfSlotRule {
  struct Item {
    int Id;  // symbol id + 1000000
    std::string_view Picture;
    std::string_view Number;  // run lengths that pay, by ","
    // payout multiplier of each run length, by ","; entry k pays for entry k of Number
    std::string_view Bet;
  };
  TableRows<Item> dict;
};

// Slot machine ranking rewards.
struct ConfSlotRankReward {
  struct Item {
    int Id;
    std::string_view Rank;    // "from,to"
    std::string_view Reward;  // reward as one integer written in text
  };
  TableRows<Item> dict;
};

// Shooting mini-game targets.
struct ConfCowboyShoot {
  struct Item {
    int Id;
    int type;        // 1 = an ordinary target, other values a boss
    float Speed;     // starting speed of the aiming bar
    float SpeedAdd;  // acceleration of the aiming bar
    int ShootTime, ShootRange, Reward, Name, Desc;
    std::string_view Icon, Res, Plot;
    int nextNovice;  // tutorial step that follows
  };
  TableRows<Item> dict;
};
