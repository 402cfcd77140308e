// What the alliance's panels are opened with.
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/buildings/AllianceFortBuildPanel.h"
#include "features/alliance/buildings/AllianceFortFunctionPanel.h"
#include "features/alliance/buildings/AllianceTroopsDetailPanel.h"
#include "features/alliance/buildings/AllianceWarehouseConfirmPanel.h"
#include "features/alliance/buildings/AllianceWarehouseDetailPanel.h"
#include "features/alliance/gifts/AllianceGiftPanel.h"
#include "features/alliance/gifts/AllianceGiftWindows.h"
#include "features/alliance/help/AllianceHelpPanel.h"
#include "features/alliance/join/AllianceApplyApprovalPanel.h"
#include "features/alliance/join/AllianceBeInvitedPanel.h"
#include "features/alliance/join/AllianceInvitePanel.h"
#include "features/alliance/join/AllianceJoinPanel.h"
#include "features/alliance/join/AllianceVisitPanel.h"
#include "features/alliance/logs/AllianceLogPanelV2.h"
#include "features/alliance/market/MarketInfoPanel.h"
#include "features/alliance/members/AllianceAppointOfficerPanel.h"
#include "features/alliance/members/AllianceManagementPanel.h"
#include "features/alliance/rally/RallyDetailPanel.h"
#include "features/alliance/science/AllianceSciencePanel.h"
#include "features/alliance/science/AllianceScienceResarchPanel.h"
#include "features/alliance/settings/AllianceEditors.h"
#include "features/alliance/settings/AllianceSettingPanel.h"
#include "features/alliance/store/AlliancePurchaseLoglPanel.h"
#include "tests/ui/PanelSamples.h"

namespace {

// The two building ids go into the tiles below, and the fort's is also passed on its own to the
// garrison sample. The science id serves both the donation sample and the finished one.
constexpr int kScience = 1280101, kFort = 1220100, kDepot = 1220700;

// Makes a new record on each call, so the samples that take one don't share it, and a panel that
// changes its own leaves the others as they were.
std::shared_ptr<pb::AllianceBasicInfo> Alliance() {
  auto alliance = std::make_shared<pb::AllianceBasicInfo>();
  alliance->set_flag("3|1|0|4");
  alliance->set_allianceid(9001);
  alliance->set_name("Riders");
  return alliance;
}

// With one entry each.
template<class Reply, class Entry>
std::shared_ptr<Reply> ListOf(Entry* (Reply::*add)()) {
  // Both types are deduced from the member pointer: &pb::InviteMemberListResp::add_members makes
  // an InviteMemberListResp. The generated add method without parameters exists for lists of
  // messages, not for lists of plain numbers. The new entry keeps its default values, so a panel
  // also has to cope with empty fields.
  auto reply = std::make_shared<Reply>();
  (reply.get()->*add)();
  return reply;
}

// Fills in just the kind of point and the building's id. The coordinates and all else in the tile
// keep their defaults.
GridClickInfo TileOf(int building, pb::WorldPointMsg::WorldPointType type) {
  pb::WorldPointMsg point;
  point.set_pointtype(type);
  point.set_abuildid(building);
  GridClickInfo tile;
  // The tile holds a pointer to a constant message, so the point is filled in first and then
  // copied into it.
  tile.pointMsg = std::make_shared<const pb::WorldPointMsg>(point);
  return tile;
}

// These must stay above the samples. Objects of one source file are initialised in the order of
// their definitions, and the samples copy both tiles while they are being built.
const GridClickInfo fort = TileOf(kFort, pb::WorldPointMsg::ALLIANCE_TOWER),
                    depot = TileOf(kDepot, pb::WorldPointMsg::ALLIANCE_DEPOT);

// In most rows the type of the argument is enough to tell which panel is meant; the fort's
// functions and the rally name theirs and list the arguments. The territory sample also brings a
// step that sets the alliance's level to 1. Some replies are left without entries and others get
// one through ListOf, so lists are drawn both empty and filled. The rally is marked kAbsent, as it
// is opened with nothing but a march id.
const PanelSample samples[] = {
    PanelSample(OwnAlliance{Alliance()}),
    PanelSample(AllianceVisit{Alliance()}),
    PanelSample(AllianceSettings{Alliance()}),
    PanelSample(AllianceInvitation{*Alliance()}),
    PanelSample(AllianceChoice{std::make_shared<pb::RecommendAllianceResp>()}),
    PanelSample(AllianceInvitees{ListOf(&pb::InviteMemberListResp::add_members)}),
    PanelSample(AllianceApplicants{ListOf(&pb::ApplyMemberListResp::add_members)}),
    PanelSample(AllianceHelpRequests{std::make_shared<pb::AllianceHelpListResp>()}),
    PanelSample(AllianceMemberLogs{std::make_shared<pb::GetAllianceMemberLogResp>()}),
    PanelSample(AllianceGiftPoints{ListOf(&pb::GetAllianceMainBoxResp::add_boxinfos)}),
    PanelSample(AllianceGiftOpeners{ListOf(&pb::GetAllianceBoxOpenInfoResp::add_boxopeninfos)}),
    PanelSample(AllianceGiftHistory{ListOf(&pb::GetAllianceBoxOpenInfoListResp::add_boxopeninfohistorys)}),
    PanelSample(AllianceShopLog{false, ListOf(&pb::GetAllianceShopLogResp::add_shoplog)}),
    PanelSample(AllianceAppointment{.uid = 1, .name = "Ann"}),
    PanelSample(AllianceNameEditor{.text = "Riders"}),
    PanelSample(AllianceAnnouncementEditor{"Ride on"}),
    PanelSample(AllianceScienceDonations{kScience}),
    PanelSample(FinishedAllianceScience{kScience}),
    PanelSample(AllianceScienceLevels{.line = 1, .level = 1}),
    PanelSample(AllianceTerritory{std::make_shared<pb::WorldAllianceBuildListResp>()},
                [] { NewAllianceManager::instance().AllianceLevel = 1; }),
    PanelSample(UIConst::allianceFortFunctionPanel, {fort}),
    PanelSample(AllianceGarrison{fort, kFort}),
    PanelSample(AllianceWarehouse{.tile = depot}),
    PanelSample(AllianceWarehouseOrder{.tile = depot}),
    PanelSample(UIConst::rallyDetailPanel, {Rally{1}}, PanelSample::kAbsent),
    PanelSample(MarketTrip()),
};

}  // namespace
