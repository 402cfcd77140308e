/*
 * Two constant tables describe the tiles, and a grid shows the table of its page. Refresh empties
 * the grid, adds a tile for each entry that IsOffered lets through, and has FillPage stretch the
 * lines before the grid is laid out. A tile keeps a pointer to its entry, and a tap calls that
 * entry's open function. Many of these functions first send a request and open their panel from
 * the reply. Refresh runs on enable, on start and on messages about counts and rank, so nothing in
 * a tile is updated piecemeal.
 */
#include "features/alliance/members/AllianceWays.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "data/Language.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/buildings/AllianceFortBuildPanel.h"
#include "features/alliance/gifts/AllianceGiftPanel.h"
#include "features/alliance/help/AllianceHelpPanel.h"
#include "features/alliance/join/AllianceApplyApprovalPanel.h"
#include "features/alliance/join/AllianceInvitePanel.h"
#include "features/alliance/logs/AllianceLogPanelV2.h"
#include "features/alliance/members/AllianceCounts.h"
#include "features/alliance/members/AllianceManagementPanel.h"
#include "features/alliance/settings/AllianceSettingPanel.h"
#include "ui/UIManager.h"
#include "world/watchtower/WatchTowerManager.h"

REGISTER_COMPONENT(AllianceWayTile)
REGISTER_COMPONENT(AllianceWays)

namespace {

NewAllianceManager& Alliance() {
  return NewAllianceManager::instance();
}

// Opens the panel with what the server has answered.
template<class Params>
struct Into {
  // The conversion lets the compiler deduce Reply from the request's own parameter, so a caller
  // names only the panel's parameters. Params must be constructible in braces from that reply.
  template<class Reply>
  operator Granted<Reply>() const {
    // The callback captures nothing, so it still works if the tile that was tapped has gone by the
    // time the reply comes.
    return {&Alliance(), [](const Reply& reply) { UIManager::Open(Params{reply}); }};
  }
};

void TellClosed() {
  UIManager::Tell("common_not_open");
}

// The order here is the order on the page. Tiles keep pointers into this table, so it must have
// static storage. The open and badge fields are plain function pointers, so a lambda here can't
// capture anything. An entry without a panel is still offered, but drawn grey, and its tap leads
// to TellClosed.
const AllianceWay kFeatures[] = {
    {.icon = "handshake",
     .caption = "alliance_btn_help",
     .panel = &UIConst::AllianceHelpPanel,
     .open = [] { Alliance().GetHelpInfoListRequest(Into<AllianceHelpRequests>()); },
     .badge = AllianceCounts::Help},
    {.icon = "flask",
     .caption = "alliance_btn_science",
     .panel = &UIConst::AllianceSciencePanel,
     .open = [] { UIManager::instance().OpenUI(UIConst::AllianceSciencePanel); },
     .badge = AllianceCounts::Donations},
    {.icon = "gift",
     .caption = "alliance_btn_gift",
     .panel = &UIConst::AllianceGiftPanel,
     .open = [] { Alliance().GetAllianceGiftPanel1InfoRequest(Into<AllianceGiftPoints>()); },
     .badge = AllianceCounts::Gifts},
    {.icon = "sword",
     .caption = "alliance_btn_warfare",
     .panel = &UIConst::watchTowerPanel,
     .open = [] { WatchTowerManager::instance().OpenWatchTowerPanelRequest(2); },
     .badge = AllianceCounts::Warfare},
    {.icon = "tower",
     .caption = "alliance_btn_territory",
     .panel = &UIConst::allianceFortBuildPanel,
     .open = [] { Alliance().GetAllianceBuildingListRequest(Into<AllianceTerritory>()); }},
    {.icon = "store",
     .caption = "alliance_btn_store",
     .panel = &UIConst::AllianceStorePanel,
     .open =
         [] {
           constexpr int kMembers = 2;
           // The reply's content isn't used: it only decides when the panel opens, which is why
           // Into doesn't fit here.
           Alliance().GetAllianceStoreInfoRequest(
               kMembers,
               {&Alliance(), [](const auto&) { UIManager::instance().OpenUI(UIConst::AllianceStorePanel); }});
         }},
    {.icon = "mail",
     .caption = "alliance_btn_mail",
     .panel = &UIConst::AllianceMailPanel,
     .open =
         [] {
           // The tile isn't marked for managers, so members of a lower rank see it too. Their rank
           // is looked up at the tap, and they get a message instead of the panel.
           if (!Alliance().IsAtLeastR4()) return UIManager::Tell("alliance_mail_panel_9");
           UIManager::instance().OpenUI(UIConst::AllianceMailPanel);
         }},
    {.icon = "wagon", .caption = "alliance_btn_trade", .open = TellClosed},
    {.icon = "laurel", .caption = "alliance_btn_valhalla", .open = TellClosed},
};

// Entries without isForManagers, such as the log and leaving, are there for members of every rank.
// The last one serves two cases with one function: its caption changes for the leader.
const AllianceWay kManagement[] = {
    {.icon = "invitation_letter",
     .caption = "alliance_btn_invite",
     .panel = &UIConst::AllianceInvitePanel,
     .open =
         [] {
           constexpr int kSuggested = 1;
           Alliance().GetInvitePlayerListRequest(kSuggested, "", Into<AllianceInvitees>());
         },
     .isForManagers = true},
    {.icon = "gear",
     .caption = "alliance_btn_aln_setting",
     .panel = &UIConst::AllianceSettingPanel,
     .open = [] { Alliance().GetAllianceInfoRequest(Alliance().AllianceId, Into<AllianceSettings>()); },
     .isForManagers = true},
    {.icon = "cup",
     .caption = "dontated",
     .panel = &UIConst::AllianceDonatedRankPanel,
     .open = [] { UIManager::instance().OpenUI(UIConst::AllianceDonatedRankPanel); }},
    {.icon = "people",
     .caption = "alliance_btn_approval",
     .panel = &UIConst::AllianceApplyApprovalPanel,
     .open = [] { Alliance().GetApplyListRequest(Into<AllianceApplicants>()); },
     .badge = AllianceCounts::Applicants,
     .isForManagers = true},
    {.icon = "scroll",
     .caption = "alliance_btn_log",
     .panel = &UIConst::AllianceLogPanelV2,
     .open = [] { Alliance().GetMemberLogListRequest(Into<AllianceMemberLogs>()); }},
    {.icon = "signpost",
     .caption = "alliance_btn_leave",
     .panel = &UIConst::AllianceManagementPanel,
     .open = AllianceManagementPanel::Leave,
     .leaderCaption = "alliance_btn_dssolve"},
};

// Both conditions are looked up anew in each Refresh, so a change of rank shows with the next one.
// A null panel passes and must be tested before it is dereferenced.
bool IsOffered(const AllianceWay& way) {
  if (way.isForManagers && !Alliance().IsAtLeastR4()) return false;
  return !way.panel || UIManager::HasPanel(*way.panel);
}

}  // namespace

std::span<const std::string_view> EnumNames(AlliancePage) {
  // The names stand in the order of the enumerators. The argument only picks the overload. The
  // array is static because the returned span merely points to it.
  static constexpr std::string_view kNames[] = {"features", "management"};
  return kNames;
}

void AllianceWayTile::Show(const AllianceWay& newWay) {
  // Only the address is kept, so the entry must outlive the tile, as those of the two tables do.
  // OnTap uses it unchecked, so Show has to come first.
  way = &newWay;
  const bool isOpen = way->panel != nullptr;
  // Both parts are needed: most entries have no caption for the leader, and then even he sees the
  // usual one.
  const bool isRenamed = !way->leaderCaption.empty() && Alliance().IsR6();
  Icon->SetSprite(std::string(way->icon));
  LabName->SetText(Language::GetLang(isRenamed ? way->leaderCaption : way->caption));
  for (Image* image : {Frame, Icon}) image->SetGrey(!isOpen);
  redPoint->SetNumber(way->badge ? way->badge() : 0);
}

void AllianceWays::OnCreate() {
  // The rank is among these because it decides which tiles are offered and how one is named, so
  // new badges alone wouldn't do.
  Refresher::On(this,
                {MsgDef::MSG_ALLIANCE_HELP_COUNT_UPDATE, MsgDef::MSG_WATCH_TOWER_PANEL2_ADD_OR_REMOVE,
                 MsgDef::MSG_WATCH_TOWER_PANEL4_ADD_OR_REMOVE, MsgDef::MSG_ALLIANCE_GIFT_PANEL1_COUNT_UPDATE,
                 MsgDef::MSG_ALLIANCE_GIFT_PANEL3_COUNT_UPDATE, MsgDef::MSG_ALLIANCE_DONATE_UPDATE,
                 MsgDef::MSG_ALLIANCE_MY_RANK_UPDATE, MsgDef::MSG_ALLIANCE_APPROVAL_COUNT_UPDATE},
                &AllianceWays::Refresh);
}

// On squarer screens the tiles are higher.
void AllianceWays::FillPage(UIGrid_SLG& grid) {
  constexpr float kMost = 1.5f;
  const auto tiles = grid.object->AllInChildren<AllianceWayTile>();
  if (tiles.empty()) return;
  // Zero means not measured yet. The layout's own height must be taken before the first change
  // below, otherwise each refresh would stretch what the last one had stretched. With a cell of
  // 100 and a tile of 90, the gap is 10.
  if (usualHeight == 0) {
    usualHeight = grid.cellHeight;
    gap = usualHeight - static_cast<float>(tiles.front()->Get<Widget>()->Height());
  }
  const auto count = static_cast<int>(tiles.size());
  // Rounds up, so that a line that is partly filled counts: 7 tiles at 3 per line give (7 + 2) / 3
  // = 3 lines. The divisor is kept at 1 or more against a division by zero.
  const int lines = (count + grid.maxPerLine - 1) / std::max(grid.maxPerLine, 1);
  // With a usual height of 100 and 3 lines, a page of 360 gives 120 each, one of 600 is held at
  // 150, and one of 240 stays at 100 and takes more than the page has.
  grid.cellHeight = std::clamp(static_cast<float>(Get<Widget>()->Height()) / static_cast<float>(lines),
                               usualHeight, kMost * usualHeight);
  for (AllianceWayTile* tile : tiles) {
    tile->Get<Widget>()->SetHeight(static_cast<int>(grid.cellHeight - gap));
  }
}

void AllianceWays::Refresh() {
  auto* grid = Get<UIGrid_SLG>();
  grid->Clear();
  // The tables differ in length and thus in type, so one branch is made a span for the other to
  // convert to.
  const std::span<const AllianceWay> ways =
      page == AlliancePage::Features ? std::span<const AllianceWay>(kFeatures) : kManagement;
  for (const AllianceWay& way : ways) {
    if (IsOffered(way)) grid->AddItem<AllianceWayTile>(false)->Show(way);
  }
  // The height of the cells must be settled before the grid places its tiles by it.
  FillPage(*grid);
  grid->Reposition();
}
