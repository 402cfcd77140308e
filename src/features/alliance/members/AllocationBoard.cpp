/*
 * Shows members and chests in two scrolling lists and lets one of each be marked. The board owns
 * both lists and the marks. The items only ask it whether they are marked and pass taps back to
 * it, after which the list concerned is refreshed. Show puts the lists in order, then finds the
 * marks again, and refreshes last, because the items read the marks while they are drawn.
 */
#include "features/alliance/members/AllocationBoard.h"

#include <algorithm>

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "features/alliance/NewAllianceManager.h"
#include "player/Rewards.h"
#include "player/rewards/RewardPreviewPanel.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllocationPlayerItem)
REGISTER_COMPONENT(AllocationAwardItem)
REGISTER_COMPONENT(AllocationBoard)

namespace {
constexpr Color kOff = Color::Rgb(0xB2AA9D), kOn = Color::Rgb(0xECC381);
}

// ---- members

void AllocationPlayerItem::Show(const AllocationPlayer& player) {
  // A rank without data gives null, and a fixed text takes the place of the post.
  const auto* post = NewAllianceManager::GetAllianceOfficialData(player.official);
  leftLabel->SetText(post ? Language::GetLang(post->ShortName) : "Rank错误");
  middleLabel->SetText(player.name);
  rightLabel->SetText(NumberUtils::GetNumberFormatComma(player.score));
  for (Label* label : {leftLabel, middleLabel, rightLabel}) label->SetColor(player.isAllocation ? kOff : kOn);
  selfBtn->SetUsable(!player.isAllocation);
  select_bg->SetActive(handleUI<AllocationBoard>()->IsChosen(player));
}

void AllocationPlayerItem::OnSelfBtn() {
  if (IsIndexExit()) handleUI<AllocationBoard>()->Choose(m_datas.At<AllocationPlayer>(m_index));
}

// ---- chests

void AllocationAwardItem::Show(const AllocationAward& award) {
  upLabel->SetText(award.title);
  downLabel->SetText(award.isAllocation ? award.name : Language::GetLang("alliance_award_allocation_lab3"));
  for (Label* label : {upLabel, downLabel}) label->SetColor(award.isAllocation ? kOff : kOn);
  box->SetGrey(award.isAllocation);
  selfBtn->SetUsable(!award.isAllocation);
  // Asked by index and not by reward, since several chests can hold the same reward and only one
  // may look marked.
  selectState->SetActive(handleUI<AllocationBoard>()->IsChosenBox(m_index));
}

void AllocationAwardItem::OnSelfBtn() {
  if (IsIndexExit()) handleUI<AllocationBoard>()->ChooseBox(m_index);
}

void AllocationAwardItem::BoxDes() {
  if (!IsIndexExit()) return;
  const int reward = m_datas.At<AllocationAward>(m_index).rewardId;
  UIManager::Open(RewardPreview{Rewards::GetRewardMsgToDictionary(reward)});
}

// ---- the board

void AllocationBoard::OnCreate() {
  // The grids are given the addresses of the two vectors. New data must therefore go into these
  // same members, followed by RefreshData.
  leftGrid->CreateScrollView<AllocationPlayerItem>(&leftList);
  rightGrid->CreateScrollView<AllocationAwardItem>(&rightList);
}

void AllocationBoard::Show(std::vector<AllocationPlayer> players, std::vector<AllocationAward> awards) {
  leftList = std::move(players);
  rightList = std::move(awards);
  auto isLeft = [](auto& one) { return !one.isAllocation; };
  // Sorting by score comes first, and the stable partition then keeps that order within each half.
  // Scores 90 (can't get any), 80, 50 (can't get any), 30 become 80, 30, 90, 50.
  std::ranges::stable_sort(leftList, std::greater(), &AllocationPlayer::score);
  std::ranges::stable_partition(leftList, isLeft);
  std::ranges::stable_partition(rightList, isLeft);
  // Needs the final order, as it takes the first member and stores a chest's index.
  FindChosen();
  leftGrid->RefreshData();
  rightGrid->RefreshData();
}

void AllocationBoard::FindChosen() {
  auto chosen = std::ranges::find_if(
      leftList, [&](const AllocationPlayer& player) { return IsChosen(player) && !player.isAllocation; });
  if (chosen == leftList.end()) {
    // After the partition, the first member can get a chest if anybody can, so looking at him is
    // enough.
    const bool isAny = !leftList.empty() && !leftList[0].isAllocation;
    curUid = isAny ? leftList[0].uid : 0;
  }
  auto fits = [&](const AllocationAward& award) {
    return !award.isAllocation && award.rewardId == curRewardId;
  };
  // The same place is kept while it holds a free chest of the same reward. Otherwise the first
  // free one of that reward is taken: with rewards 7, 7, 9 and index 1 marked, giving that chest
  // away moves the mark to the other 7. The bounds are tested because the new list may be shorter.
  if (boxIndex >= 0 && boxIndex < std::ssize(rightList) && fits(rightList[static_cast<size_t>(boxIndex)]))
    return;
  auto box = std::ranges::find_if(rightList, fits);
  boxIndex = box == rightList.end() ? -1 : static_cast<int>(box - rightList.begin());
  // Both are reset together, so that Chest() never names a reward without a marked box.
  if (boxIndex < 0) curRewardId = 0;
}

void AllocationBoard::Choose(const AllocationPlayer& player) {
  curUid = player.uid;
  leftGrid->RefreshData();
}

void AllocationBoard::ChooseBox(int index) {
  boxIndex = index;
  // The index must lie within the list, which the item checks before it calls.
  curRewardId = rightList[static_cast<size_t>(index)].rewardId;
  rightGrid->RefreshData();
}

void AllocationBoard::Clear() {
  // The lists aren't redrawn here, so the old marks stay in sight until the next refresh.
  curUid = 0;
  curRewardId = 0;
  boxIndex = -1;
}
