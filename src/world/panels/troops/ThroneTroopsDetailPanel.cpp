/*
 * Shows who holds the throne or another world building, and for how long. Show draws an empty
 * garrison and asks for a report, whose answer is made into a Garrison and drawn in its place.
 * News of the point replaces the message in `gridInfo` and asks again, or closes the panel once
 * the point's alliance isn't the player's. The times are worked out from that same message.
 */
#include "world/panels/troops/ThroneTroopsDetailPanel.h"

#include <algorithm>

#include "core/Login.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "player/PlayerInfo.h"
#include "proto/Report.pb.h"
#include "ui/WhileShown.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/WorldMap.h"
#include "world/panels/troops/SuperGarrison.h"
#include "world/points/PointNews.h"

REGISTER_COMPONENT(ThroneTroopsDetailPanel)

void ThroneTroopsDetailPanel::OnCreate() {
  for (std::string_view news : PointNews::kMessages)
    WhileShown::Listen(this, news, &ThroneTroopsDetailPanel::OnPoint);
}

// Each change of its garrison is one of the point, too.
void ThroneTroopsDetailPanel::OnPoint(const Message& message) {
  const pb::WorldPointMsg* point = PointNews::Of(message, gridInfo);
  if (!point) return;
  if (point->allianceid() != PlayerInfo::AllianceId()) return CloseSelf();  // others have taken it
  // Has to come before AskReport, which takes the march id from it. A new object is made, so rows
  // already shown keep the message they were built with.
  gridInfo.pointMsg = std::make_shared<pb::WorldPointMsg>(*point);
  AskReport();
}

void ThroneTroopsDetailPanel::Show(const GridClickInfo& tile) {
  gridInfo = tile;
  if (!gridInfo.pointMsg) return CloseSelf();
  const pb::WorldPointMsg& point = *gridInfo.pointMsg;
  const bool isThrone = point.pointtype() == pb::WorldPointMsg::THRONE;
  isThrone ? icon->InitKingBattle() : icon->InitWorldBuildingIcon(gridInfo.x, gridInfo.y);
  title->SetTitle(isThrone
                      ? Language::GetLang("worldmap_throne_label")
                      : WorldMapMarch::GetWorldPointName_WorldBuilding(point.point().x(), point.point().y()));
  activeMoneyLabel->SetText(Text::Grouped(SuperGarrison::Cost()));
  // Clears the rows and numbers of a tile shown before, which would otherwise stay until the
  // report arrives.
  ShowGarrison({});
  AskReport();
}

void ThroneTroopsDetailPanel::AskReport() {
  const int64_t asked = gridInfo.pointMsg->marchid();
  auto show = [this, asked](const pb::ScoutReprot& report) {
    // The holding march may have changed since the request; an answer about the former one is
    // dropped.
    if (gridInfo.pointMsg->marchid() != asked) return;
    Garrison garrison(report, gridInfo);
    // Has to come before ShowGarrison, so that the troop rows it draws find the player's own
    // record.
    grid->CompareWith(report);
    // Without a single member row there is no garrison to join, so no place is offered.
    if (!garrison.rows.empty()) garrison.OfferPlace(garrison.members, gridInfo);
    ShowGarrison(garrison);
  };
  WorldMap::instance().SendScoutRally(asked, {this, show});
}

void ThroneTroopsDetailPanel::ShowGarrison(const Garrison& garrison) {
  const pb::WorldPointMsg& point = *gridInfo.pointMsg;
  grid->Show(garrison.rows);
  memberLabel->SetText(PartOf(garrison.members, point.rallymaxtroop() + 1));
  // The leader's own troops don't use up rallymaxarmy, so they are added to both numbers: 300 from
  // others, 200 of his and a limit of 1000 give 500 and 1200.
  troopLabel->SetText(
      PartOf(garrison.soldiers + garrison.ledByLeader, point.rallymaxarmy() + garrison.ledByLeader));
  activeBtn->SetUsable(garrison.isLedByPlayer);
  UpdateTimeLabel();
}

void ThroneTroopsDetailPanel::UpdateTimeLabel() {
  if (!gridInfo.pointMsg) return;
  const pb::WorldPointMsg& point = *gridInfo.pointMsg;
  const int now = TimeUtils::GetCurrentTimeSec(), left = point.superencamptime() - now;
  bottom->SetActive(left <= 0);
  superTimeLabel->SetActive(left > 0);
  superTimeLabel->SetText(Text::Format(Language::GetLang("active_super_garrison_desc2"),
                                       TimeUtils::GetDDHHMMSS(std::max(left, 0))));
  const auto leader = WorldMapMarch::instance().GetMarchResp(point.marchid());
  constexpr int kFull = 8 * 3600;
  // Time held before plus the time since the leader arrived: an amount of 600 and an arrival 300
  // seconds ago give 900. It is 0 when his march isn't known, and never negative.
  const int64_t held = leader ? std::max<int64_t>(point.amount() + now - leader->arrivaltime(), 0) : 0;
  // Eight hours fill the bar, so 7200 seconds held give 7200 / 28800 = 0.25.
  bar->SetValue(static_cast<float>(held) / kFull);
  // Capped at the largest int before the cast, which could otherwise change the value.
  timeLabel->SetText(leader ? TimeUtils::GetDDHHMMSS(static_cast<int>(std::min<int64_t>(held, 2147483647)))
                            : "");
}

// ---- the super garrison

void ThroneTroopsDetailPanel::OnSuperEncampmentBtnClick() {
  // The panel may be closed before the callback runs, so it holds a Ref that it can test instead
  // of a bare `this`.
  SuperGarrison::Begin(gridInfo, [panel = Ref<ThroneTroopsDetailPanel>(this)] {
    if (panel) panel->CloseSelf();
  });
}

void ThroneTroopsDetailPanel::OnClickExplain() {
  ConfirmPanel::OpenConfirmInfoPanel(Language::GetLang("rally_title"), Language::GetLang("rally_des"));
}

void ThroneTroopsDetailPanel::InfoFunc() {
  SuperGarrison::Explain();
}
