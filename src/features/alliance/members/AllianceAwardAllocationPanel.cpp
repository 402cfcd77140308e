/*
 * Lets officers hand out the chests of the throne war and previews the tiers of chests. The panel
 * asks the server for the state and turns the answer into two lists, players and chests, for the
 * board. A gift goes out with the member and chest chosen there; its answer clears the board and
 * asks for the state again, so the lists are never changed locally. Both panels read their tiers
 * from the same table entry.
 */
#include "features/alliance/members/AllianceAwardAllocationPanel.h"

#include <algorithm>
#include <map>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/EventTables.h"
#include "data/tables/EventWarTables.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/events/littlewar/LittleWarManager.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/widgets/ShowGoods.h"
#include "ui/UIManager.h"
#include "ui/lists/ShowFromStart.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(AllianceAwardAllocationPanel)
REGISTER_COMPONENT(AllianceAwardPanel)

namespace {

// The king's chests, further down in the table, hold the same under other names.
std::string BoxName(int rewardId) {
  auto* row =
      ConfigLoader::Get<ConfEventKingBattleBundle>().dict.First<&ConfEventKingBattleBundle::Item::Reward>(
          rewardId);
  return row ? Language::GetLang(row->Name) : "";
}

// A member gets one for each tower at most.
std::vector<AllocationPlayer> PlayersOf(const pb::KingWarBoxAppointResp& told) {
  constexpr int64_t kLowestScore = 5000;
  std::map<int64_t, int> given;
  for (const pb::KingWarBoxAppointItem& item : told.items()) ++given[item.uid()];
  std::vector<AllocationPlayer> players;
  for (const pb::KingWarBoxMemberItem& member : told.members()) {
    // The last field bars a member from getting a chest. With two towers, a score of 4999 or two
    // chests already received bars him, while 5000 with one chest doesn't. Looking up a member
    // without chests adds him to the map with a count of 0, which is what the comparison needs.
    players.push_back({member.uid(), member.official(), member.playername(), member.score(),
                       member.score() < kLowestScore || given[member.uid()] >= told.towernum()});
  }
  return players;
}

std::vector<AllocationAward> AwardsOf(const pb::KingWarBoxAppointResp& told) {
  std::vector<AllocationAward> awards;
  for (const auto& tier : AllianceAwardAllocationPanel::Tiers()) {
    const std::string title = BoxName(tier.rewardId);
    // Three chests per tower and two towers make six. If two are given, the list gets two rows
    // with names and then four free ones. Should more be given than this number, left turns
    // negative and no free rows follow.
    int64_t left = int64_t{tier.perTower} * told.towernum();
    for (const pb::KingWarBoxAppointItem& item : told.items()) {
      if (item.rewardid() != tier.rewardId) continue;
      --left;
      awards.push_back({tier.rewardId, title, true, item.playername()});
    }
    for (; left > 0; --left) awards.push_back({tier.rewardId, title, false, ""});
  }
  return awards;
}

}  // namespace

std::vector<AllianceAwardAllocationPanel::Tier> AllianceAwardAllocationPanel::Tiers() {
  constexpr int kThroneWar = 4;
  auto* event = ConfigLoader::Row<ConfEvent>(kThroneWar);
  std::vector<Tier> tiers;
  for (const std::vector<int>& entry : NumberLists(event ? event->Param2 : "")) {
    // An entry needs both the reward and the number per tower, so shorter ones are skipped before
    // the second value is read. Further values are ignored.
    if (entry.size() > 1) tiers.push_back({entry[0], entry[1]});
  }
  return tiers;
}

// ---- the panel

void AllianceAwardAllocationPanel::OnCreate() {
  Listen(Packet(ProtoDef::PUSH_LITTLE_THRONE_BOX_ALLOCATION_INFO),
         &AllianceAwardAllocationPanel::LoadAllianceAwardAllocation);
  Listen(MsgDef::MSG_AWARD_ALLOCATION_RESP, &AllianceAwardAllocationPanel::OnRecvAllocation);
  RefreshOn({MsgDef::MSG_KINGACTINFO_UPDATE, MsgDef::MSG_LOAD_ACTIVITYLIST},
            &AllianceAwardAllocationPanel::OnPhase);
  RefreshOn({Packet(ProtoDef::PUSH_LOGIN_PUSH)}, &AllianceAwardAllocationPanel::AskAgain);
}

void AllianceAwardAllocationPanel::OnPhase() {
  // These updates also come while the war still runs, so the panel closes only once it is over.
  if (!LittleWarManager::IsOver()) return;
  UIManager::Tell("little_war_ui_lab11");
  CloseSelf();
}

void AllianceAwardAllocationPanel::OnShow(const Args&) {
  WorldMap::instance().SendAwardAllocationReq();
}

// Nobody is chosen then: who got the last chest could get another one.
void AllianceAwardAllocationPanel::AskAgain() {
  board->Clear();
  WorldMap::instance().SendAwardAllocationReq();
}

void AllianceAwardAllocationPanel::OnDisable() {
  BasePanel::OnDisable();
  // The choice must not survive closing, or the next opening could start with a member and chest
  // chosen from old lists.
  board->Clear();
}

void AllianceAwardAllocationPanel::LoadAllianceAwardAllocation(const Message& message) {
  if (!object->IsActive()) return;
  const auto told = GameBase::Packet::Read<pb::KingWarBoxAppointResp>(message);
  // A refusal closes the panel before any part of the answer is shown.
  if (told.issuccess() == 0) {
    UIManager::Tell("uilog_4");
    return CloseSelf();
  }
  std::vector<AllocationAward> awards = AwardsOf(told);
  none->SetActive(awards.empty());
  // The button works as long as one chest is still free. This count and the empty test above must
  // come before the list is moved into the board.
  btnGive->SetUsable(std::ranges::count(awards, false, &AllocationAward::isAllocation) > 0);
  board->Show(PlayersOf(told), std::move(awards));
}

void AllianceAwardAllocationPanel::OnAllocationBtnClick() {
  if (!NewAllianceManager::instance().IsAtLeastR4()) return UIManager::Tell("uilog_6");
  // Zero stands for nothing chosen, so both a member and a chest are needed before anything is
  // sent.
  if (board->Member() == 0 || board->Chest() == 0) return UIManager::Tell("uilog_5");
  WorldMap::instance().SendAllocationInfo(board->Member(), board->Chest());
}

void AllianceAwardAllocationPanel::OnRecvAllocation(const Message&) {
  if (!object->IsActive()) return;
  UIManager::Tell("alliance_award_allocation_panel_1");
  AskAgain();
}

// ---- the preview

void AllianceAwardPanel::ShowTiers(const std::vector<UIGrid_SLG*>& grids,
                                   const std::vector<Label*>& awardNums) {
  const auto tiers = AllianceAwardAllocationPanel::Tiers();
  // The layouts set the number of rounds. With four layouts and three tiers, the fourth gets an
  // empty label and reward 0, and tiers beyond the last layout aren't shown. Each grid needs a
  // label at the same index.
  for (size_t i = 0; i < grids.size(); ++i) {
    const bool isThere = i < tiers.size();
    awardNums[i]->SetText(isThere ? Concat('x', tiers[i].perTower) : "");
    ShowGoods(*grids[i], isThere ? tiers[i].rewardId : 0);
    ShowFromStart(*grids[i]);
  }
}
