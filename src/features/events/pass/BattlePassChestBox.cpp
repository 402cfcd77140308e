/*
 * Runs the battle pass chests: the milestone boxes, the panel with chest and key counts, the
 * opening animation, the view of what a chest holds and the panel for a missing item. Clicks send
 * requests to BattlePassManager; results come back as messages, on which BattlePassChestBox either
 * redraws itself or hands the rewards to BattlePassReward. That one goes through two stages,
 * trembling and opened, and cannot be closed until the second has lasted a while.
 */
#include "features/events/pass/BattlePassChestBox.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/Cells.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "features/events/center/ActivityMainPanel.h"
#include "player/MissingItem.h"
#include "player/Rewards.h"
#include "player/bag/BagUse.h"
#include "player/rewards/RewardPreviewPanel.h"
#include "player/widgets/ShowGoods.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(BattlePassBoxItem)
REGISTER_COMPONENT(BattlePassReward)
REGISTER_COMPONENT(BattlePassChestBox)
REGISTER_COMPONENT(BattlePassBoxRewardInfo)
REGISTER_COMPONENT(BattlePassBuyKey)

namespace {

BattlePassManager& Manager() {
  return BattlePassManager::instance();
}

bool StillRuns() {
  return ActivityManager::StillRuns(ActivityManager::BATTLE_PASS);
}

// Chests and keys from the bag lead to where they are used.
const BagUse chests{
    {.isFor =
         [](const ConfItem::Item& item, int) {
           return item.Id == BattlePassVO::BOX_ITEM_ID || item.Id == BattlePassVO::KEY_ITEM_ID;
         },
     .refusal =
         [](const ConfItem::Item&) {
           const bool isOpen = ActivityManager::instance().IsActivityOpen(ActivityManager::BATTLE_PASS);
           return isOpen ? "" : Language::GetLang("common.activity.unstart");
         },
     .use = [](const ConfItem::Item&, int) { Manager().OpenBattlePassChest(); }}};

}  // namespace

// ---- milestones

void BattlePassBoxItem::SetData(const BattlePassTimesVO& milestone, bool newCanGet) {
  vo = milestone;
  canGet = newCanGet;
  lblPoint->SetText(Text::Grouped(vo.point));
  icon->SetSprite(vo.state == BattlePassEventVO::GOT ? "chest_05" : "chest_04");
  effect->SetActive(canGet);
}

void BattlePassBoxItem::OnClickBox() {
  // Claiming goes by canGet, previewing by the state NONE; a click on a milestone already claimed
  // does nothing.
  if (canGet) {
    if (StillRuns()) Manager().ReqBattlePassTimes(vo.id);
  } else if (vo.state == BattlePassEventVO::NONE) {
    UIManager::Open(RewardPreview{Rewards::GetRewardMsgToDictionary(vo.rewardid)});
  }
}

// ---- a chest opens

void BattlePassReward::Show(const pb::RewardMsg& newRewards) {
  rewards = newRewards;
  canReturn = false;
  // An animation still under way from an earlier chest must end first, or its callback would open
  // this one too soon.
  opening.Kill();
  SetActive(true);
  for (SceneObject* part : {rays, grid->object, buttons}) part->SetActive(false);
  chestSprite->SetSprite("large_purple_chest");
  SceneObject* chest = chestSprite->object;
  chest->SetLocalScale({0.5f, 0.5f, 0.5f});
  chest->SetLocalEuler({});
  Sequence trembles = Sequence().Append(Tween::Scale(chest, 1, 0.25f).With(Ease::OutBack));
  // The swings widen and end at 0, so the chest stands straight again. With 0.25 s of growth and 7
  // turns of 0.07 s, OpenBoxHandler is called after 0.74 s.
  for (float angle : {7.0f, -7.0f, 9.0f, -9.0f, 11.0f, -11.0f, 0.0f}) {
    trembles = std::move(trembles).Append(Tween::Rotate(chest, {0, 0, angle}, 0.07f));
  }
  opening = std::move(trembles).Call([this] { OpenBoxHandler(); }).Play();
}

void BattlePassReward::OpenBoxHandler() {
  constexpr float kUntilClosable = 0.5f;
  chestSprite->SetSprite("large_purple_chest_open");
  for (SceneObject* part : {rays, grid->object}) part->SetActive(true);
  GetRewardPanelItem::Fill(*grid, Rewards::GetRewardMsgToDictionary(rewards));
  GetRewardPanelItem::Celebrate(*grid);
  // The number goes nowhere; the tween serves as a timer. It is kept in opening, so the Kill in
  // Show stops it as well.
  opening = Tween::Number<float>(this, 0, 1, kUntilClosable, [](float) {})
                .OnComplete([this] {
                  canReturn = true;
                  buttons->SetActive(true);
                })
                .Play();
}

void BattlePassReward::OnClose() {
  // Taps during the animation have no effect; canReturn turns true half a second after the chest
  // has opened.
  if (canReturn) SetActive(false);
}

// ---- the panel

void BattlePassChestBox::OnCreate() {
  RefreshOn(
      {MsgDef::MSG_ACTIVITY_LOAD_BATTLEPASS, MsgDef::MSG_USERITEM_UPDATE, MsgDef::MSG_LOAD_ACTIVITYLIST},
      &BattlePassChestBox::Refresh);
  Listen(MsgDef::MSG_BATTLEPASS_OPEN_BOX, &BattlePassChestBox::OpenBox);
}

void BattlePassChestBox::Refresh() {
  const auto& pass = Manager().Pass();
  // Tested before the pass, since an event that is gone closes the panel whether or not a pass is
  // loaded.
  if (ActivityManager::instance().IsGone(ActivityManager::BATTLE_PASS)) return CloseSelf();
  if (!pass) return;  // a new login brings it again
  lblOpenBoxTimes->SetText(Text::Format(Language::GetLang("battlepass_opened"), pass->OpenBoxTimes));
  for (Label* label : lblChestCount)
    label->SetText(NumberUtils::GetNumberFormatComma(BattlePassVO::chestBoxCount()));
  for (Label* label : lblKeyCount)
    label->SetText(NumberUtils::GetNumberFormatComma(BattlePassVO::keyCount()));
  SetChestBoxList(*pass);
}

void BattlePassChestBox::SetChestBoxList(const BattlePassVO& pass) {
  for (size_t i = 0; i < boxitems.size(); ++i) {
    // Boxes without a milestone are hidden, and milestones beyond the last box are not shown.
    const bool isThere = i < pass.openBoxTimeStates.size();
    boxitems[i]->SetActive(isThere);
    if (isThere) boxitems[i]->SetData(pass.openBoxTimeStates[i], pass.CanGet(pass.openBoxTimeStates[i]));
  }
  constexpr int kApart = 140;  // as the row places them
  const size_t shown = std::min(boxitems.size(), pass.openBoxTimeStates.size());
  // Five boxes have four gaps, so the width is 560. The max also covers none at all: 0 - 1 in
  // size_t would wrap round, while 1 - 1 gives 0.
  slider->SetWidth(kApart * static_cast<int>(std::max<size_t>(shown, 1) - 1));
  slider->SetValue(pass.MilestonesPassed());
}

void BattlePassChestBox::OpenBox(const Message& message) {
  if (auto* rewards = MsgDef::MSG_BATTLEPASS_OPEN_BOX.In(message)) openReward->Show(*rewards);
}

void BattlePassChestBox::OnClickOne() {
  if (BattlePassVO::chestBoxCount() < 1) return OnClickBoxes();
  if (StillRuns()) Manager().ReqBattlePassOpenBox(1, false);
}

void BattlePassChestBox::OnClickTen() {
  if (BattlePassVO::chestBoxCount() < 1) return OnClickBoxes();
  // Chests are tested before keys, so a player with neither is told about chests first.
  if (BattlePassVO::keyCount() < 1) return OnClickKey();
  if (StillRuns()) Manager().ReqBattlePassOpenBox(1, true);
}

void BattlePassChestBox::OnClickBoxes() {
  UIManager::Open(MissingPassItem{BattlePassVO::BOX_ITEM_ID});
}
void BattlePassChestBox::OnClickKey() {
  UIManager::Open(MissingPassItem{BattlePassVO::KEY_ITEM_ID});
}
void BattlePassChestBox::OnClickInfo() {
  UIManager::instance().OpenUI(UIConst::battlePassRewardInfo);
}

// ---- what is in a chest

void BattlePassBoxRewardInfo::OnShow(const Args&) {
  auto* row = ActivityManager::RowOf(ActivityManager::BATTLE_PASS);
  std::vector<int> contents = NumberList(row ? row->Param1 : "");
  // Pads with zeros, so the three indexes below exist even with no row or a short list; longer
  // lists are cut.
  contents.resize(3);
  ShowGoods(*bigReward, Rewards::RewardMsgMerge(std::vector{contents[2], contents[1]}));
  ShowGoods(*commonReward, contents[0]);
}

// ---- where more of them come from

void BattlePassBuyKey::Show(const MissingPassItem& missing) {
  itemId = missing.id;
  const bool isKey = itemId == BattlePassVO::KEY_ITEM_ID;
  popup->SetTitle(Language::GetLang(isKey ? "battlepass.buykey.title" : "battlepass.buybox.title"));
  item->InitItem(itemId, -1);
  lblDesc->SetText(Language::GetLang(isKey ? "battlepass_keys_from" : "battlepass_chests_from"));
  lblExchange->SetText(Language::GetLang(isKey ? "common.exchange" : "battlepass.buybox.more"));
}

void BattlePassBuyKey::OnExchange() {
  // Copied before CloseSelf, so what follows does not depend on the panel's state after closing.
  const int id = itemId;
  CloseSelf();
  if (id == BattlePassVO::KEY_ITEM_ID) {
    if (auto* row = ConfigLoader::Row<ConfItem>(id)) MissingItem::Buy(*row, 1);
    return;
  }
  // Reached for what is not a key: a chest is not bought here, so the chest panel makes way and
  // the player is sent to the event in the activity center.
  UIManager::instance().CloseUI(UIConst::battlePassChestBox);
  UIManager::Open(ActivityCenter{ActivityManager::BATTLE_PASS});
}
