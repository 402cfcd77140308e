/*
 * Brings both forms of a reward, table rows and server messages, to one map of ids to counts, from
 * which the toasts and the flying icons are made. Rows are unfolded recursively and the first
 * amount of an id wins; the counts of messages are added up. The window alone gets the message as
 * it came.
 */
#include "player/Rewards.h"

#include <algorithm>
#include <limits>

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/ItemTables.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "player/UserReward.h"
#include "player/rewards/GetRewardPanel.h"
#include "player/rewards/GetRewardWindowPanel.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"

namespace {

// The outermost row is level 1, so rows at level 4 are still read, but the rows they name are not.
// This also ends a chain of rows that leads back to itself.
constexpr int kDeepest = 4;

// The first of several amounts for an id stays.
void AddNew(sintint& to, const sintint& from) {
  for (auto [id, count] : from) {
    if (!to.contains(id)) to[id] = count;
  }
}

// No sum of rewards turns into a loss.
void Add(int& sum, int more) {
  constexpr int64_t kMost = std::numeric_limits<int>::max();
  // Summed in 64 bits, because an int overflow is undefined: 1 more than 2147483647 stays
  // 2147483647.
  sum = static_cast<int>(std::clamp(int64_t{sum} + more, -kMost, kMost));
}

void AddLine(pb::RewardMsg& rewards, int id, int count) {
  pb::ItemSpecMsg& item = *rewards.add_itemlist();
  item.set_itemid(id);
  item.set_itemcount(count);
}

// An id whose digits begin with 1 is the thing given; other ids are looked up as further rows of
// ConfReward.
bool IsItself(int id) {
  return Concat(id).starts_with('1');
}

std::string LineOf(int id, int count) {
  using RewardType = RewardIds::RewardType;
  // Chips have the number of a buff.
  const bool isChips = id == RewardIds::SLOT_CHIP;
  // Taken by their number, chips would get the text for buffs, which shows no count.
  switch (isChips ? RewardType::RESOURCE : RewardIds::GetRewardTypeByID(id)) {
    case RewardType::RESOURCE:
    case RewardType::BUILDING:
    case RewardType::ARMY:
    case RewardType::HERO:
    case RewardType::ITEM:
    case RewardType::SCIENCE:
      return Text::Format(Language::GetLang("bag_tip_get_1"), NumberUtils::GetNumberFormatComma(count),
                          RewardIds::GetCommonItemName(id));
    case RewardType::BUFF:
      return Language::GetLang("item_use_success");
    default:
      return {};
  }
}

}  // namespace

sintint Rewards::GetRewardMsgToDictionary(int rewardID, int level) {
  sintint rewards;
  auto* row = ConfigLoader::Row<ConfReward>(rewardID);
  if (!row || row->Reward.empty()) {
    Log::Error("rewardID", rewardID, "配表找不到");
    return rewards;
  }
  for (const std::vector<int>& entry : NumberLists(row->Reward)) {
    if (entry.size() < 2) continue;
    if (IsItself(entry[0])) {
      AddNew(rewards, {{entry[0], entry[1]}});
    } else if (level < kDeepest) {
      AddNew(rewards, GetRewardMsgToDictionary(entry[0], level + 1));
    }
  }
  return rewards;
}

sintint Rewards::GetRewardMsgToDictionary(const pb::RewardMsg& rewardMsg) {
  sintint rewards;
  for (const pb::ItemSpecMsg& item : rewardMsg.itemlist()) {
    // Must come before the sum, since rewards[] creates the entry. The repeat is logged and still
    // counted.
    if (rewards.contains(item.itemid())) Log::Error("reward错误，含有重复奖励", item.itemid());
    Add(rewards[item.itemid()], item.itemcount());
  }
  return rewards;
}

sintint Rewards::RewardMsgMerge(const std::vector<int>& rewardIdList) {
  sintint rewards;
  // Two rows with 5 and 3 of an id give 5, where two messages give 8.
  for (int id : rewardIdList) AddNew(rewards, GetRewardMsgToDictionary(id));
  return rewards;
}

pb::RewardMsg Rewards::RewardMsgMerge(const std::vector<pb::RewardMsg>& rewardMsgList) {
  sintint rewards;
  for (const pb::RewardMsg& message : rewardMsgList) {
    // An id in two messages is added without the error that GetRewardMsgToDictionary logs for a
    // repeat.
    for (const pb::ItemSpecMsg& item : message.itemlist()) Add(rewards[item.itemid()], item.itemcount());
  }
  pb::RewardMsg merged;
  for (auto [id, count] : rewards) AddLine(merged, id, count);
  return merged;
}

void Rewards::ShowRewardMsg(const pb::RewardMsg& itemMsg) {
  if (itemMsg.itemlist_size() > 0) UIManager::Open(FlyingRewards{GetRewardMsgToDictionary(itemMsg)});
}

void Rewards::ShowRewardMsg(int rewardid) {
  UIManager::Open(FlyingRewards{GetRewardMsgToDictionary(rewardid)});
}

void Rewards::ShowFlyReward(const std::vector<RewardVO>& itemList) {
  pb::RewardMsg rewards;
  for (const RewardVO& reward : itemList) AddLine(rewards, reward.itemId, reward.itemNumber);
  ShowRewardMsg(rewards);
}

void Rewards::ShowRewardWindow(const pb::RewardMsg& rewardMsg) {
  if (rewardMsg.itemlist_size() > 0) UIManager::Open(WonRewards{rewardMsg});
}

void Rewards::ShowRewardTips(const pb::RewardMsg& itemMsg, const std::string& preStr) {
  std::string tip = GetRewardTip(itemMsg, preStr);
  // Empty when there is no prefix and no listed id is of a kind that has a text.
  if (!tip.empty()) UIManager::ShowLog(tip);
}

std::string Rewards::GetRewardTip(const pb::RewardMsg& rewardMsg, const std::string& preStr) {
  std::string text = preStr;
  sintint rewards = GetRewardMsgToDictionary(rewardMsg);
  for (auto [id, count] : rewards) text += LineOf(id, count);
  if (rewards.empty()) text += Language::GetLang("item_use_success");
  return text;
}
