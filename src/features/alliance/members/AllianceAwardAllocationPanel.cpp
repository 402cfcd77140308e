#include "features/alliance/members/AllianceAwardAllocationPanel.h"

#include <algorithm>
#include <map>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/EventTables.h"
#include "data/tables/EventWarTables.h"
#include "features/alliance/NewAllianceManager.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/Rewards.h"
#include "player/rewards/RewardPreviewPanel.h"
#include "player/widgets/ItemCommon.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(AllianceAwardAllocationItemLeft)
REGISTER_COMPONENT(AllianceAwardAllocationItemRight)
REGISTER_COMPONENT(AllianceAwardAllocationPanel)
REGISTER_COMPONENT(AllianceAwardPanel)

namespace {

constexpr Color kOff = Color::Rgb(0xB2AA9D), kOn = Color::Rgb(0xECC381);

std::string T(const char* key) {
  return Language::GetLang(key);
}

std::string BoxName(int rewardId) {
  int name = 0;
  for (const ConfEventKingBattleBundle::Item& row : ConfigLoader::Get<ConfEventKingBattleBundle>().dict) {
    if (row.Reward == rewardId) name = row.Name;
  }
  return Language::GetLang(name);
}

}  // namespace

std::vector<AllianceAwardAllocationPanel::Tier> AllianceAwardAllocationPanel::Tiers() {
  constexpr int kThroneWar = 4;
  auto* event = ConfigLoader::Row<ConfEvent>(kThroneWar);
  std::vector<Tier> tiers;
  for (const std::vector<int>& entry : NumberLists(event ? event->Param2 : "")) {
    if (entry.size() > 1) tiers.push_back({entry[0], entry[1]});
  }
  return tiers;
}

// ---- members

void AllianceAwardAllocationItemLeft::Show(const AllocationPlayer& player) {
  const auto* post = NewAllianceManager::GetAllianceOfficialData(player.item.official());
  leftLabel->SetText(post ? Language::GetLang(post->ShortName) : "Rank错误");
  middleLabel->SetText(player.item.playername());
  rightLabel->SetText(std::to_string(player.item.score()));
  for (Label* label : {leftLabel, middleLabel, rightLabel}) label->SetColor(player.isAllocation ? kOff : kOn);
  selfBtn->SetUsable(!player.isAllocation);
  select_bg->SetActive(handleUI<AllianceAwardAllocationPanel>()->IsChosen(player));
}

void AllianceAwardAllocationItemLeft::OnSelfBtn() {
  if (IsIndexExit()) handleUI<AllianceAwardAllocationPanel>()->Choose(m_datas.At<AllocationPlayer>(m_index));
}

// ---- chests

void AllianceAwardAllocationItemRight::Show(const AllocationAward& award) {
  upLabel->SetText(BoxName(award.rewardId));
  downLabel->SetText(award.isAllocation ? award.name : T("alliance_award_allocation_lab3"));
  for (Label* label : {upLabel, downLabel}) label->SetColor(award.isAllocation ? kOff : kOn);
  box->SetGrey(award.isAllocation);
  selfBtn->SetUsable(!award.isAllocation);
  selectState->SetActive(handleUI<AllianceAwardAllocationPanel>()->IsChosenBox(m_index));
}

void AllianceAwardAllocationItemRight::OnSelfBtn() {
  if (IsIndexExit()) handleUI<AllianceAwardAllocationPanel>()->ChooseBox(m_index);
}

void AllianceAwardAllocationItemRight::BoxDes() {
  if (!IsIndexExit()) return;
  const int reward = m_datas.At<AllocationAward>(m_index).rewardId;
  UIManager::Open(RewardPreview{Rewards::GetRewardMsgToDictionary(reward)});
}

// ---- the panel

void AllianceAwardAllocationPanel::OnCreate() {
  leftGrid->CreateScrollView<AllianceAwardAllocationItemLeft>(&leftList);
  rightGrid->CreateScrollView<AllianceAwardAllocationItemRight>(&rightList);
  Listen(Packet(ProtoDef::PUSH_LITTLE_THRONE_BOX_ALLOCATION_INFO),
         &AllianceAwardAllocationPanel::LoadAllianceAwardAllocation);
  Listen(MsgDef::MSG_AWARD_ALLOCATION_RESP, &AllianceAwardAllocationPanel::OnRecvAllocation);
}

void AllianceAwardAllocationPanel::OnShow(const Args&) {
  WorldMap::instance().SendAwardAllocationReq();
}

void AllianceAwardAllocationPanel::OnDisable() {
  BasePanel::OnDisable();
  ClearState();
}

void AllianceAwardAllocationPanel::LoadAllianceAwardAllocation(const Message& message) {
  if (!object->IsActive()) return;
  const auto told = GameBase::Packet::Read<pb::KingWarBoxAppointResp>(message);
  if (told.issuccess() == 0) {
    UIManager::ShowLog(T("uilog_4"));
    return CloseSelf();
  }
  FillPlayers(told);
  FillBoxes(told);
  FindChosen();
  leftGrid->RefreshData();
  rightGrid->RefreshData();
}

// Whoever can get a chest stands first, by his score. A member gets one for each tower at most.
void AllianceAwardAllocationPanel::FillPlayers(const pb::KingWarBoxAppointResp& told) {
  constexpr int64_t kLowestScore = 5000;
  std::map<int64_t, int> given;
  for (const pb::KingWarBoxAppointItem& item : told.items()) ++given[item.uid()];
  leftList.clear();
  for (const pb::KingWarBoxMemberItem& member : told.members()) {
    leftList.push_back({member, member.score() < kLowestScore || given[member.uid()] >= told.towernum()});
  }
  std::ranges::stable_sort(leftList, std::greater(), [](auto& player) { return player.item.score(); });
  std::ranges::stable_partition(leftList, [](auto& player) { return !player.isAllocation; });
}

void AllianceAwardAllocationPanel::FillBoxes(const pb::KingWarBoxAppointResp& told) {
  rightList.clear();
  std::vector<AllocationAward> taken;
  for (const Tier& tier : Tiers()) {
    int64_t left = int64_t{tier.perTower} * told.towernum();
    for (const pb::KingWarBoxAppointItem& item : told.items()) {
      if (item.rewardid() != tier.rewardId) continue;
      --left;
      taken.push_back({tier.rewardId, true, item.playername()});
    }
    for (; left > 0; --left) rightList.push_back({tier.rewardId, false, ""});
  }
  std::ranges::move(taken, std::back_inserter(rightList));
}

// Marks what was chosen at its new place. Without a member the first one is.
void AllianceAwardAllocationPanel::FindChosen() {
  auto chosen = std::ranges::find_if(
      leftList, [&](const AllocationPlayer& player) { return IsChosen(player) && !player.isAllocation; });
  if (chosen == leftList.end()) {
    const bool isAny = !leftList.empty() && !leftList[0].isAllocation;
    curUid = isAny ? leftList[0].item.uid() : 0;
  }
  auto fits = [&](const AllocationAward& award) {
    return !award.isAllocation && award.rewardId == curRewardId;
  };
  if (boxIndex >= 0 && boxIndex < std::ssize(rightList) && fits(rightList[static_cast<size_t>(boxIndex)]))
    return;
  auto box = std::ranges::find_if(rightList, fits);
  boxIndex = box == rightList.end() ? -1 : static_cast<int>(box - rightList.begin());
  if (boxIndex < 0) curRewardId = 0;
}

void AllianceAwardAllocationPanel::Choose(const AllocationPlayer& player) {
  curUid = player.item.uid();
  leftGrid->RefreshData();
}

void AllianceAwardAllocationPanel::ChooseBox(int index) {
  boxIndex = index;
  curRewardId = rightList[static_cast<size_t>(index)].rewardId;
  rightGrid->RefreshData();
}

void AllianceAwardAllocationPanel::ClearState() {
  curUid = 0;
  curRewardId = 0;
  boxIndex = -1;
}

void AllianceAwardAllocationPanel::OnAllocationBtnClick() {
  if (!NewAllianceManager::instance().IsAtLeastR4()) return UIManager::ShowLog(T("uilog_6"));
  if (curUid == 0 || curRewardId == 0) return UIManager::ShowLog(T("uilog_5"));
  WorldMap::instance().SendAllocationInfo(curUid, curRewardId);
}

void AllianceAwardAllocationPanel::OnRecvAllocation(const Message&) {
  if (!object->IsActive()) return;
  UIManager::ShowLog(T("alliance_award_allocation_panel_1"));
  ClearState();
  WorldMap::instance().SendAwardAllocationReq();
}

// ---- the preview

void AllianceAwardPanel::ShowTiers(const std::vector<UIGrid_SLG*>& grids,
                                   const std::vector<Label*>& awardNums) {
  const auto tiers = AllianceAwardAllocationPanel::Tiers();
  for (size_t i = 0; i < grids.size(); ++i) {
    grids[i]->Clear();
    awardNums[i]->SetText(i < tiers.size() ? Concat('X', tiers[i].perTower) : "");
    if (i >= tiers.size()) continue;
    for (auto [id, count] : Rewards::GetRewardMsgToDictionary(tiers[i].rewardId)) {
      grids[i]->AddItem<ItemCommon>(false)->InitItem(id, count);
    }
    grids[i]->Reposition();
  }
}
