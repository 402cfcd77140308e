/*
 * Counts what awaits the player in the alliance and feeds these counts to the alliance button of
 * the HUD. The counts are read from the managers at each call, with nothing stored here. Without
 * an alliance they are all skipped, and the button calls for attention instead.
 */
#include "features/alliance/members/AllianceCounts.h"

#include "core/MsgDef.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/science/AllianceScienceManage.h"
#include "hud/HudEntry.h"
#include "ui/UIManager.h"
#include "world/watchtower/WatchTowerManager.h"

int AllianceCounts::Applicants() {
  const NewAllianceManager& alliance = NewAllianceManager::instance();
  // Applicants count only for ranks from R4 up; others get 0 even if the manager holds a number.
  return alliance.IsAtLeastR4() ? alliance.AllianceApprovalCount : 0;
}

int AllianceCounts::Help() {
  return NewAllianceManager::instance().AllianceHelpCount;
}

int AllianceCounts::Warfare() {
  const WatchTowerManager& tower = WatchTowerManager::instance();
  return static_cast<int>(tower.GetBuildingData().size() + tower.GetPanel2Data().size() +
                          tower.GetPanel4Data().size());
}

int AllianceCounts::Gifts() {
  const NewAllianceManager& alliance = NewAllianceManager::instance();
  // The first part counts for each member, the second only from R4 up.
  return alliance.AllianceGiftPanel3Count + (alliance.IsAtLeastR4() ? alliance.AllianceGiftPanel1Count : 0);
}

int AllianceCounts::Donations() {
  int count = 0, next = 0;
  // The call fills two values, and the time until the next donation is dropped here.
  AllianceScienceManage::instance().GetDonateRemainCountAndNextDonateTimeCountDown(count, next);
  return count;
}

namespace {

bool IsAlone() {
  return NewAllianceManager::instance().AllianceId < 1;
}

int64_t All() {
  if (IsAlone()) return 0;
  // The first term is widened so that the whole sum is done in 64 bits.
  return int64_t{AllianceCounts::Applicants()} + AllianceCounts::Help() + AllianceCounts::Warfare() +
         AllianceCounts::Gifts();
}

// Badge and total differ by the donations. For an R4 with two applicants, one call for help, three
// gifts, no warfare and four donations, the badge shows 10 and the total gives 6. A new count used
// here also needs its message in changedBy.
const HudEntry alliance{{
    .name = "BtnAlliance",
    .order = 40,
    .icon = "flag",
    .caption = "main_btn_2",
    .open = [] { NewAllianceManager::instance().BtnAllianceClick(); },
    .isShown =
        [] {
          // The button depends on the panel that fits the player's state: the entry panel without
          // an alliance, the management panel with one.
          return UIManager::HasPanel(IsAlone() ? UIConst::AllianceEnteryPanel
                                               : UIConst::AllianceManagementPanel);
        },
    .badge = [] { return IsAlone() ? 0 : All() + AllianceCounts::Donations(); },
    .isInTotal = true,
    .total = All,  // donations alone don't call for the pane to be unfolded
    .isCalling = IsAlone,
    .changedBy = {MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE, MsgDef::MSG_ALLIANCE_MY_RANK_UPDATE,
                  MsgDef::MSG_ALLIANCE_APPROVAL_COUNT_UPDATE, MsgDef::MSG_ALLIANCE_HELP_COUNT_UPDATE,
                  MsgDef::MSG_ALLIANCE_GIFT_PANEL1_COUNT_UPDATE,
                  MsgDef::MSG_ALLIANCE_GIFT_PANEL3_COUNT_UPDATE, MsgDef::MSG_WATCH_TOWER_PANEL2_ADD_OR_REMOVE,
                  MsgDef::MSG_WATCH_TOWER_PANEL4_ADD_OR_REMOVE, MsgDef::MSG_ALLIANCE_DONATE_UPDATE},
}};

}  // namespace
