/*
 * Lists the damage thresholds of a boss event and lets the player claim their rewards. Each panel
 * hands its board the BossDamage of its own manager, and the board repaints when that kind's
 * message comes. A claim goes from the row through the board to BossDamage, whose answer sends
 * this message, so nothing is marked as claimed before the server has replied.
 */
#include "features/events/boss/BossDamageRewardUI.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "features/events/ActivityManager.h"
#include "features/events/boss/NewbieBossManager.h"
#include "net/Packet.h"
#include "player/widgets/ShowGoods.h"

REGISTER_COMPONENT(BossDamageRewardItem)
REGISTER_COMPONENT(BossDamageBoard)
REGISTER_COMPONENT(BossDamageRewardUI)
REGISTER_COMPONENT(NewbieBossDamageRewardUI)

void BossDamageRewardItem::Show(const BossDamageTier& tier) {
  damageLabel->SetText(NumberUtils::GetNumberFormatComma(tier.damage));
  ShowGoods(*rewardGrid, tier.reward);
  const bool isReached = tier.state != BossDamageTier::Running,
             canClaim = tier.state == BossDamageTier::Claimable;
  // Running shows the label alone, Claimable a usable button, and Claimed the same button made
  // unusable.
  stateLabel->SetActive(!isReached);
  receiveBtn->SetActive(isReached);
  receiveBtn->SetUsable(canClaim);
  btnLabel->SetText(Language::GetLang(canClaim ? "boss.get_reward_btn" : "boss.damage_reward.receive"));
}

void BossDamageRewardItem::ClickReceive() {
  if (IsIndexExit()) handleUI<BossDamageBoard>()->Claim(m_datas.At<BossDamageTier>(m_index));
}

void BossDamageBoard::Show(BossDamage& newDamage) {
  damage = &newDamage;
  Refresher::On(this, {damage->kind.changed}, &BossDamageBoard::UpdateList);
  // A new login has cleared it, or a fight may have brought something that waits.
  Refresher::On(this, {Packet(ProtoDef::PUSH_LOGIN_PUSH), Packet(ProtoDef::PUSH_ACTIVITY_BASIC_LIST)},
                &BossDamageBoard::AskAgain);
  // The grid gets the address of the list inside BossDamage. Take replaces the contents but not
  // the list itself, so UpdateList needs no new scroll view.
  grid->CreateScrollView<BossDamageRewardItem>(&damage->Tiers());
  // Shows what is known already; the answer to the request below repaints it.
  UpdateList();
  AskAgain();
}

void BossDamageBoard::Claim(const BossDamageTier& tier) {
  if (ActivityManager::StillRuns(damage->kind.eventId)) damage->GetDamageReward(tier.damage);
}

void BossDamageBoard::AskAgain() {
  damage->RequestDamageReward();
}

void BossDamageBoard::UpdateList() {
  scoreLabel->SetText(Concat(Language::GetLang("boss.damage_reward.damage"), " [F1CE08]",
                             NumberUtils::GetNumberFormatComma(damage->currentBossHurtScore)));
  grid->RefreshData();
}

void BossDamageRewardUI::OnShow(const Args&) {
  board->Show(BossActivityManager::instance().damage);
}

void NewbieBossDamageRewardUI::OnShow(const Args&) {
  board->Show(NewbieBossManager::instance().damage);
}
