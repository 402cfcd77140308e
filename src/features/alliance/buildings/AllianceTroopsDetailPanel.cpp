/*
 * Shows who garrisons an alliance's building, and reckons the building's strength between the
 * server's reports. Show resets the panel from the tile and the config row, then asks for a
 * report. OnRecvScoutRally turns the answer into the garrison, from which the rows, the totals and
 * the speed of building are taken. Once a report is there, UpdateTimeLabel runs each second and
 * recalculates curHp. Pushed marches towards the building and news of its point lead to
 * RefreshSoon, while a lost or finished building closes the panel.
 */
#include "features/alliance/buildings/AllianceTroopsDetailPanel.h"

#include <algorithm>
#include <cmath>

#include "core/MsgDef.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/AllianceTables.h"
#include "engine/text/Text.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/monsters/FigureView.h"
#include "world/panels/troops/SuperGarrison.h"
#include "world/points/PointNews.h"

REGISTER_COMPONENT(AllianceTroopsDetailPanel)

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

// A flush time of this value means there is no end to count down to, so the label stays hidden.
constexpr int kNever = 2147483647;

// By types of points, from the fort on: as they stand on the map.
constexpr const char* kPictures[] = {"fort_3",   "flag_1", "farm_5",  "sawmill_5",
                                     "quarry_5", "mine_5", "depot_3", "hospital_3"};

// Also guards the index into kPictures, which is the type minus ALLIANCE_TOWER. If the range of
// types grows or changes its order, the table has to follow.
bool IsAllianceBuilding(int type) {
  return type >= Point::ALLIANCE_TOWER && type <= Point::ALLIANCE_HOSPITAL;
}
bool IsAt(const pb::PointMsg& tile, const Point& building) {
  return tile.x() == building.point().x() && tile.y() == building.point().y();
}

}  // namespace

void AllianceTroopsDetailPanel::OnCreate() {
  Listen(MsgDef::MSG_SCOUT_ALLIANCE_BUILD, &AllianceTroopsDetailPanel::OnRecvScoutRally);
  Listen(MsgDef::MSG_SERVER_PUSH_MARCH, &AllianceTroopsDetailPanel::OnRecvPushMarch);
  Listen(MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH, &AllianceTroopsDetailPanel::OnRecvPushMarch);
  for (std::string_view news : PointNews::kMessages) Listen(news, &AllianceTroopsDetailPanel::OnRecvPoint);
  Listen(Packet(ProtoDef::ALLIANCE_TROOPS_HP), &AllianceTroopsDetailPanel::OnUpdateHp);
  RefreshOn({Packet(ProtoDef::PUSH_LOGIN_PUSH)}, &AllianceTroopsDetailPanel::AskAgain);
}

void AllianceTroopsDetailPanel::Show(const AllianceGarrison& shown) {
  gridInfo = shown.tile;
  if (!gridInfo.pointMsg) return CloseSelf();
  const int type = gridInfo.pointMsg->pointtype();
  auto* kind = ConfigLoader::Row<ConfAllianceBuilding>(shown.building);
  InitialHp = kind ? kind->InitialHp : 0;
  // At least 1, so that the bar has a whole to be a part of and the clamp in UpdateTimeLabel has a
  // valid range.
  MaxHp = kind ? std::max(kind->MaxHp, 1) : 1;
  curHp = InitialHp;
  // Without a report SecUpdate does nothing, so the strength stands still until the server has
  // answered for this building.
  scoutReprot = nullptr;
  garrison = {};
  nameLabel->SetText(kind ? Language::GetLang(kind->Name) : "");
  if (IsAllianceBuilding(type)) buildingSprite->Show(kPictures[type - Point::ALLIANCE_TOWER]);
  activeMoneyLabel->SetText(Text::Grouped(SuperGarrison::Cost()));
  activeBtn->SetUsable(false);
  // The super label must be off before UpdateTimeLabel below, which returns early when it is
  // inactive.
  for (SceneObject* part : {bottom, superTimeLabel->object}) part->SetActive(false);
  grid->Show({});
  memberLabel->SetText("");
  troopLabel->SetText("");
  UpdateTimeLabel();
  SendNetInfo();
}

bool AllianceTroopsDetailPanel::IsFort() const {
  const int type = gridInfo.pointMsg->pointtype();
  return type == Point::ALLIANCE_TOWER || type == Point::ALLIANCE_FLAG;
}

// ---- asking

void AllianceTroopsDetailPanel::SendNetInfo() {
  const int type = gridInfo.pointMsg->pointtype();
  const pb::PointMsg& place = gridInfo.pointMsg->point();
  // Tested before the wider range, so that a resource site gets the gather request and not the
  // scouting one.
  if (type >= Point::ALLIANCE_RESOURCE_FOOD && type <= Point::ALLIANCE_RESOURCE_ORE) {
    WorldMap::instance().SendAllianceGather(place.x(), place.y());
  } else if (IsAllianceBuilding(type)) {
    WorldMap::instance().SendScoutAllianceBuild(place.x(), place.y());
  }
}

void AllianceTroopsDetailPanel::AskAgain() {
  if (!gridInfo.pointMsg) return;
  const pb::PointMsg& place = gridInfo.pointMsg->point();
  WorldMap::instance().SendScoutAllianceBuild(place.x(), place.y());
}

// Of all marches that are told, only those from or to the building matter.
void AllianceTroopsDetailPanel::OnRecvPushMarch(const Message& message) {
  auto* march = MsgDef::MSG_SERVER_PUSH_MARCH.In(message);
  if (!march || !gridInfo.pointMsg || !IsAt(march->targetpointinfo().point(), *gridInfo.pointMsg)) return;
  switch (march->marchstate()) {
    case March::MARCHING:
    case March::ARRIVED:
    case March::RETURNING:
    case March::ENCAMPING:
      return RefreshSoon();
    default:
      return;
  }
}

void AllianceTroopsDetailPanel::OnRecvPoint(const Message& message) {
  const Point* point = PointNews::Of(message, gridInfo);
  if (!point) return;
  // It is gone, or foes have taken it.
  if (!IsAllianceBuilding(point->pointtype()) || WorldMapMarch::instance().IsAttackFort(*point)) {
    return CloseSelf();
  }
  // The news is copied into a point of our own. This has to come before IsFort and the later
  // reckoning, which read type, amount and build time from gridInfo.
  gridInfo.pointMsg = std::make_shared<Point>(*point);
  curHp = point->amount();
  constexpr int kComplete = 1;
  if (!IsFort() && point->level() == kComplete) return CloseSelf();  // it needs no garrison any more
  RefreshSoon();
}

void AllianceTroopsDetailPanel::OnUpdateHp(const Message& message) {
  curHp = GameBase::Packet::Read<pb::Int64Resp>(message).param();
}

// ---- the report

void AllianceTroopsDetailPanel::OnRecvScoutRally(const Message& message) {
  auto* report = MsgDef::MSG_SCOUT_ALLIANCE_BUILD.In(message);
  if (!report || !gridInfo.pointMsg) return;
  scoutReprot = std::make_shared<pb::ScoutReprot>(*report);
  // Whoever is on his way has a place already.
  const int taken = report->playerinfos_size();
  // The limit leaves out one place, as the member label shows by adding 1. With a rallymaxtroop of
  // 4 the garrison is full at 5 entries.
  const bool isFull = taken > gridInfo.pointMsg->rallymaxtroop();
  // The flag is only used up when the garrison is full, since && stops before the exchange
  // otherwise. Show doesn't set it again.
  if (isFull && std::exchange(isShowTips, false)) UIManager::Tell("march_panel_tips");
  garrison = Garrison(*report, gridInfo);
  garrison.OfferPlace(taken, gridInfo);
  activeBtn->SetUsable(garrison.isLedByPlayer);
  grid->CompareWith(*report);
  grid->Show(garrison.rows);
  // Comes before UpdateTimeLabel, because it decides whether the super label is active, and that
  // label's countdown is only written while it is.
  UpdateCutState();
  UpdateTimeLabel();
}

void AllianceTroopsDetailPanel::UpdateCutState() {
  const Point& point = *gridInfo.pointMsg;
  memberLabel->SetText(Concat(garrison.members, "/", point.rallymaxtroop() + 1));
  // The leader's own troops count on both sides, so they don't use up room for the others. With
  // 300 soldiers, 200 of the leader's and a limit of 1000, it shows 500 of 1200.
  troopLabel->SetText(
      PartOf(garrison.soldiers + garrison.ledByLeader, point.rallymaxarmy() + garrison.ledByLeader));
  // For a fort or flag exactly one of the two is visible: the offer of a super garrison or the
  // time left of a running one. Other buildings show neither.
  const bool isSuper = TimeUtils::GetCurrentTimeSec() < point.superencamptime();
  bottom->SetActive(IsFort() && !isSuper);
  superTimeLabel->SetActive(IsFort() && isSuper);
}

// ---- strength and times

bool AllianceTroopsDetailPanel::IsHeldByOwners() const {
  const Point& point = *gridInfo.pointMsg;
  // The leading march decides whose building work it is. The map is asked first; the report is
  // only searched when the map doesn't know the march. The report must exist by then, which
  // ReckonHp checks before calling.
  if (auto leader = WorldMapMarch::instance().GetMarchResp(point.marchid())) {
    return leader->allianceid() == point.allianceid();
  }
  // Out of sight on the map, but in the report.
  return std::ranges::any_of(scoutReprot->playerinfos(), [&](const pb::ScoutReprotPlayerInfo& player) {
    return player.march().marchid() == point.marchid() && player.march().allianceid() == point.allianceid();
  });
}

void AllianceTroopsDetailPanel::ReckonHp(int now) {
  const Point& point = *gridInfo.pointMsg;
  if (!scoutReprot || scoutReprot->playerinfos().empty()) {
    constexpr int kDecline = 1000003;
    auto* decline = ConfigLoader::Row<ConfAllianceSpeed>(kDecline);
    // With nobody there, strength above the initial value sinks by one step per call but not below
    // that value: 1005 with an initial 1000 and a step of 10 becomes 1000. Otherwise it is only
    // capped at what the server told.
    curHp = curHp > InitialHp ? std::max(curHp - (decline ? decline->Speed : 0), InitialHp)
                              : std::min(curHp, point.amount());
    return;
  }
  // The speed grows much more slowly than the load: a load of 1000 gives about 7.94 points a
  // second, so 476 after 60 seconds.
  const float speed = std::pow(static_cast<float>(garrison.load), 0.3f);
  const auto worked = static_cast<int64_t>(speed * static_cast<float>(std::max(now - point.buildtime(), 0)));
  // Reckoned from the server's amount and build time, not from the last curHp, so calling this
  // more than once in the same second doesn't add the work twice.
  curHp = point.amount() + (IsHeldByOwners() ? worked : -worked);
}

void AllianceTroopsDetailPanel::UpdateTimeLabel() {
  if (!gridInfo.pointMsg) return;
  const Point& point = *gridInfo.pointMsg;
  const int now = TimeUtils::GetCurrentTimeSec();
  if (now >= point.buildtime() && curHp < MaxHp) ReckonHp(now);
  // The reckoning can overshoot both ends: wearing down may go below 0 and building up past MaxHp.
  curHp = std::clamp<int64_t>(curHp, 0, MaxHp);
  bar->SetPart(curHp, MaxHp);
  timeLabel->SetText(PartOf(curHp, MaxHp));

  const int left = point.flushtime() - now;
  // Counts down only while a march holds the building and at least a second is left.
  const bool ends = point.marchid() > 0 && left >= 1 && point.flushtime() != kNever;
  endTimeLabel->SetActive(ends);
  if (ends) {
    endTimeLabel->SetText(
        Text::Format(Language::GetLang("alliance_detial_label"), TimeUtils::GetDDHHMMSS(left)));
  }
  if (!superTimeLabel->object->IsActiveSelf()) return;
  const int superLeft = point.superencamptime() - now;
  // The super garrison has run out, so UpdateCutState swaps the countdown for the offer.
  if (superLeft < 0) return UpdateCutState();
  superTimeLabel->SetText(
      Text::Format(Language::GetLang("active_super_garrison_desc2"), TimeUtils::GetDDHHMMSS(superLeft)));
}

// ---- the super garrison

void AllianceTroopsDetailPanel::OnSuperEncampmentBtnClick() {
  SuperGarrison::Begin(gridInfo);
}

void AllianceTroopsDetailPanel::OnClickExplain() {
  ConfirmPanel::OpenConfirmInfoPanel(Language::GetLang("rally_title"), Language::GetLang("rally_des"));
}

void AllianceTroopsDetailPanel::InfoFunc() {
  SuperGarrison::Explain();
}
