/*
 * Lets the officers of an alliance give the chests won from bosses to its members. The manager
 * holds the distribution, and UpdateContent turns it into plain lists for the board, which keeps
 * the chosen member and chest. A click sends that pair to the server, and the message of success
 * clears the choice and rebuilds the lists.
 */
#include "features/events/boss/BossRewardAllocationPanel.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/events/ActivityManager.h"
#include "features/events/boss/BossAllianceRankUI.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(BossRewardAllocationPanel)

namespace {

BossActivityManager& Manager() {
  return BossActivityManager::instance();
}

// The table tells what the chests are called; none for one that it lacks.
std::string NameOf(int chest) {
  // Goes through the chests of each row and stops at the first with this reward, so rows that
  // share a chest do no harm.
  for (const auto& row : ConfigLoader::Get<ConfEventBossAllianceRankReward>().dict) {
    for (const auto& listed : BossAllianceRankUI::ChestsOf(row)) {
      if (listed.reward == chest) return Language::GetLang(listed.name);
    }
  }
  return "";
}

}  // namespace

void BossRewardAllocationPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_ACTIVITY_BOSS_REWARD_ALLOCATION}, &BossRewardAllocationPanel::UpdateContent);
  RefreshOn({Packet(ProtoDef::PUSH_LOGIN_PUSH)}, &BossRewardAllocationPanel::AskAgain);
  Listen(MsgDef::MSG_ACTIVITY_BOSS_REWARD_ALLOCATION_SUCCESS,
         &BossRewardAllocationPanel::OnAllocationSuccess);
}

void BossRewardAllocationPanel::OnShow(const Args&) {
  UpdateContent();
  Manager().RequestRewardAllocation();
}

void BossRewardAllocationPanel::AskAgain() {
  // The choice is dropped first, as it was made from data that is now being asked for anew.
  board->Clear();
  Manager().RequestRewardAllocation();
}

void BossRewardAllocationPanel::OnDisable() {
  BasePanel::OnDisable();
  board->Clear();
}

// One chest for each member.
void BossRewardAllocationPanel::UpdateContent() {
  std::vector<AllocationPlayer> players;
  for (const pb::AllianceBossDistributionMemberInfo& member : Manager().distribution.members()) {
    players.push_back(
        {member.memberuid(), member.official(), member.name(), member.hit(), member.isdistribution()});
  }
  std::vector<AllocationAward> chests;
  for (const pb::AllianceBossDistributionItemInfo& chest : Manager().distribution.distribution()) {
    const std::string name = NameOf(chest.rewardid());
    // A chest that the table doesn't name is left out. A uid other than 0 marks one that has been
    // given, and the player's name goes with it.
    if (!name.empty()) chests.push_back({chest.rewardid(), name, chest.uid() != 0, chest.playername()});
  }
  board->Show(std::move(players), std::move(chests));
}

void BossRewardAllocationPanel::OnAllocationBtnClick() {
  if (!NewAllianceManager::instance().IsAtLeastR4()) return UIManager::Tell("uilog_6");
  // On the board 0 means that nothing is chosen, and both a member and a chest are needed.
  if (board->Member() == 0 || board->Chest() == 0) return UIManager::Tell("uilog_5");
  if (!ActivityManager::StillRuns(ActivityManager::BOSS)) return;
  Manager().AllocateReward(board->Member(), board->Chest());
}

void BossRewardAllocationPanel::OnAllocationSuccess(const Message&) {
  // A panel that isn't active ignores the message; OnShow fills it anew when it opens.
  if (!object->IsActive()) return;
  UIManager::Tell("alliance_award_allocation_panel_1");
  board->Clear();
  UpdateContent();
}
