// What rewards hold, and the ways to show the player what was received.
//
// A reward is the id of a ConfReward row, or a message of the server that lists what was given.
#pragma once

#include <string>
#include <vector>

#include "data/tables/Cells.h"

struct RewardVO;
namespace pb {
class RewardMsg;
}

class Rewards {
 public:
  // Ids to counts, in the order in which they are listed. Rows may name further rewards, down to three levels
  // below this one; what is given twice counts once.
  static sintint GetRewardMsgToDictionary(int rewardID, int level = 1);
  // Counts of an id that is listed twice are added.
  static sintint GetRewardMsgToDictionary(const pb::RewardMsg& rewardMsg);

  static sintint RewardMsgMerge(const std::vector<int>& rewardIdList);
  static pb::RewardMsg RewardMsgMerge(const std::vector<pb::RewardMsg>& rewardMsgList);

  // The rewards fly to their counters; nothing for an empty message.
  static void ShowRewardMsg(const pb::RewardMsg& itemMsg);
  static void ShowRewardMsg(int rewardid);
  static void ShowFlyReward(const std::vector<RewardVO>& itemList);  // one line for each icon that flies
  // A window lists them first.
  static void ShowRewardWindow(const pb::RewardMsg& rewardMsg);
  // A toast.
  static void ShowRewardTips(const pb::RewardMsg& itemMsg, const std::string& preStr);
  static std::string GetRewardTip(const pb::RewardMsg& rewardMsg, const std::string& preStr);
};
