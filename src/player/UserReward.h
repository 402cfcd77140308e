// Rewards as lists, for panels that show one line each.
#pragma once

#include <vector>

#include "data/tables/ItemTables.h"

struct RewardVO {
  int itemId = 0;
  int itemNumber = 0;
};

class UserReward {
 public:
  static std::vector<RewardVO> GetRewardListFromReward(int rewardId);
  static std::vector<RewardVO> GetRewardListFromReward(const std::vector<int>& rewardIds);
  // Throws std::out_of_range when there is no such row.
  static const ConfReward::Item& GetRewardItemByRewardId(int id);
};
