/*
 * Turns reward ids into a flat list of items and counts, merged by Rewards::RewardMsgMerge, and
 * looks up single rows of the reward table.
 */
#include "player/UserReward.h"

#include "data/ConfigLoader.h"
#include "player/Rewards.h"

std::vector<RewardVO> UserReward::GetRewardListFromReward(int rewardId) {
  return GetRewardListFromReward(std::vector{rewardId});
}

std::vector<RewardVO> UserReward::GetRewardListFromReward(const std::vector<int>& rewardIds) {
  std::vector<RewardVO> list;
  for (auto [id, count] : Rewards::RewardMsgMerge(rewardIds)) list.push_back({id, count});
  return list;
}

const ConfReward::Item& UserReward::GetRewardItemByRewardId(int id) {
  return ConfigLoader::Get<ConfReward>().dict.at(id);
}
