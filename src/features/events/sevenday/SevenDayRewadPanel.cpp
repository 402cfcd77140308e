/*
 * Shows the login rewards by day and lets the player claim the current one. Data and claims belong
 * to the SevenDayReward singleton; the panel draws what is there and draws again on its message.
 */
#include "features/events/sevenday/SevenDayRewadPanel.h"

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/events/sevenday/SevenDayReward.h"
#include "player/rewards/ResFly.h"

REGISTER_COMPONENT(SevenDayRewadItem)
REGISTER_COMPONENT(SevenDayRewadPanel)

void SevenDayRewadItem::InitData(const pb::SevenLoginInfo& info) {
  const int today = SevenDayReward::instance().CanGetRewardDay;
  itemCommon->InitItem(info.itemid(), info.itemnum());
  tittleLabel->SetText(Text::Format(Language::GetLang("common.day"), info.day()));
  // With today at 3, days 1 and 2 are marked as received, 3 as current, and later days get no
  // mark.
  getedReward->SetActive(info.day() < today);
  curReward->SetActive(info.day() == today);
}

void SevenDayRewadItem::FlyReward() const {
  ResFly::AddFlyItems(
      {{.from = itemCommon->object, .targetID = itemCommon->itemKey, .num = itemCommon->itemValue}});
}

void SevenDayRewadPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_SEVENDAY_REWARD}, &SevenDayRewadPanel::Refresh);
}

void SevenDayRewadPanel::OnShow(const Args&) {
  Refresh();
  // Asked for only when nothing is loaded; the message then fills the items left untouched by the
  // first Refresh.
  if (SevenDayReward::instance().Datas.empty()) SevenDayReward::instance().GetSevenDayRewardInfo();
}

void SevenDayRewadPanel::Refresh() {
  const SevenDayReward& rewards = SevenDayReward::instance();
  for (auto& [day, info] : rewards.Datas) {
    // Days count from 1 and items from 0; a day without an item is skipped.
    if (day >= 1 && day <= std::ssize(rewardItems)) rewardItems[day - 1]->InitData(info);
  }
  btnGetReward->SetUsable(rewards.CanGetReward());
  curLabel->SetText(Text::Format(Language::GetLang("sevendayreward_havelogin"), rewards.CanGetRewardDay));
}

void SevenDayRewadPanel::GetReward() {
  AudioManager::instance().PlayEffect("U_020");
  SevenDayReward::instance().GetReward();
}

void SevenDayRewadPanel::ShowGetReward(int day) {
  // Started before the panel closes, because the flight begins at the item's own object.
  if (day >= 1 && day <= std::ssize(rewardItems)) rewardItems[day - 1]->FlyReward();
  CloseSelf();
}
