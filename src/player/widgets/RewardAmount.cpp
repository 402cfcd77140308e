#include "player/widgets/RewardAmount.h"

#include "core/text/NumberUtils.h"
#include "data/RewardIds.h"
#include "player/Rewards.h"

REGISTER_COMPONENT(RewardAmount)

void RewardAmount::Init(int id, const std::string& text) {
  RewardIds::SetIconByID(id, *icon);
  amount->SetText(text);
}

void RewardAmount::InitSprite(const std::string& sprite, const std::string& text) {
  icon->SetSprite(sprite);
  amount->SetText(text);
}

void RewardAmount::Fill(UITable_SLG& table, int rewardId, bool isShort) {
  table.Clear();
  for (auto [id, count] : Rewards::GetRewardMsgToDictionary(rewardId)) {
    auto* entry = table.AddItem<RewardAmount>();
    if (!entry) return;
    entry->Init(id, isShort ? NumberUtils::GetNumberFormatKMBT(count) : Concat(count));
  }
  table.Reposition();
}
