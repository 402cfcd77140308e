/*
 * Follows one rally while it gathers, in two steps: the leader's point is fetched first, since it
 * holds the rally's limits, and then the report, from which RallyState works out rows and totals
 * for OnReport to show. Messages enter this chain again, either at the point or at the report. The
 * march id of the leader ties replies and messages to the rally on show. Until a report has come,
 * leader is null, and the countdown and the buttons that need it do nothing.
 */
#include "features/alliance/rally/RallyDetailPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "proto/Report.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "ui/waiting/Indicator.h"
#include "world/Travel.h"
#include "world/WorldMap.h"
#include "world/marches/MarchKinds.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/HuntingEnergy.h"
#include "world/panels/march/MarchGoal.h"

REGISTER_COMPONENT(RallyDetailPanel)

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

bool IsSuper(const March& leader) {
  return leader.rallytype() == 1;
}

}  // namespace

RallyState::RallyState(const pb::ScoutReprot& report, int64_t leaderMarchId, const GridClickInfo& tile) {
  bool hasPlayer = false;
  for (const pb::ScoutReprotPlayerInfo& player : report.playerinfos()) {
    // An entry without a march is neither listed nor counted.
    if (!player.has_march()) continue;
    auto member = std::make_shared<const pb::ScoutReprotPlayerInfo>(player);
    const March& march = member->march();
    const bool leads = march.marchid() == leaderMarchId;
    // This pointer shares ownership of the whole member but points to the march inside it, so the
    // march needs no copy and outlives the rows.
    if (leads) leader = std::shared_ptr<const March>(member, &march);
    // Only troops that have arrived are summed. The leader's are kept apart because the limit on
    // troops doesn't include them.
    if (march.marchstate() == March::RALLY_ASSEMBLING || march.marchstate() == March::RALLY_ASSEMBLED) {
      (leads ? ledByLeader : soldiers) += player.armyinfo().totalnum();
    }
    hasPlayer |= player.userprofile().uid() == PlayerInfo::Uid();
    rows.push_back(RallyUIItem::Member(std::move(member), {}));
  }
  // Sorted before the player's place is added, so that this stays last, where OnReport looks for
  // it. Equal times keep the report's order.
  std::ranges::stable_sort(rows, {}, [](const RallyUIItem& row) { return row.data->march().endtime(); });
  members = std::ssize(rows);
  // The limit leaves out the leader, while members includes him: a limit of 4 means 5 marches, so
  // a fifth may join but not a sixth. Without a point there is no limit to go by, and no place is
  // offered.
  const bool hasRoom = tile.pointMsg && members < tile.pointMsg->rallymaxtroop() + 1;
  if (leader && !hasPlayer && hasRoom) {
    rows.push_back(RallyUIItem::Join(tile, leader->marchid()));
  }
}

void RallyDetailPanel::OnCreate() {
  // These changes need only a new report; the point that was fetched before is used again.
  RefreshOn({MsgDef::MSG_RALLY_UPDATE, Packet(ProtoDef::PUSH_LOGIN_PUSH)}, &RallyDetailPanel::AskReport);
  Listen(MsgDef::MSG_RALLY_MARCH_REQ, &RallyDetailPanel::OnMarch);
  Listen(MsgDef::MSG_RALLY_CAMP_MARCH, &RallyDetailPanel::OnCampMarch);
  Listen(MsgDef::MSG_RALLY_DISSOLVE_MAECH, &RallyDetailPanel::OnDissolved);
}

void RallyDetailPanel::Show(const Rally& rally) {
  leaderMarchId = rally.leaderMarchId;
  // Emptied before anything is asked: without a leader the countdown rests, and without a point
  // AskReport sends nothing.
  leader = nullptr;
  gridInfo = {};
  known->SetActive(false);
  for (SceneObject* button : {btnCommon, btnJoin}) button->SetActive(false);
  grid->Show({});
  title->SetTitle(Language::GetLang("rally_panel_title"));
  // It stays until a report arrives or a request is refused.
  Indicator::Instance().Show(ProtoDef::WORLD_SCOUT_RALLY,
                             {.trigger = Ref<SceneObject>(object), .POS = INDICATOR_POS::DIALOG});
  Ask();
}

// ---- what the server tells

// An answer about the rally that the panel shows by then.
template<class Reply>
Granted<Reply> RallyDetailPanel::Answer(void (RallyDetailPanel::*take)(const Reply&)) {
  // The id is remembered when asking and compared when the reply comes. If rally 11 was asked for
  // and the panel now shows 12, the reply about 11 is dropped.
  auto told = [this, asked = leaderMarchId, take](const Reply& reply) {
    if (leaderMarchId == asked) (this->*take)(reply);
  };
  // One that can't be told is over.
  auto refused = [this, asked = leaderMarchId](int) {
    // A late refusal about an earlier rally must not close the panel or take away the indicator of
    // the present one.
    if (leaderMarchId != asked) return;
    Indicator::Instance().Hide(ProtoDef::WORLD_SCOUT_RALLY);
    CloseSelf();
  };
  return {this, told, refused};
}

void RallyDetailPanel::Ask() {
  WorldMap::instance().SendRallyLeaderPoint(leaderMarchId, Answer(&RallyDetailPanel::OnPoint));
}

void RallyDetailPanel::OnPoint(const Point& point) {
  // Copied because the reply is only lent, while the limits are read again with each later report.
  gridInfo.pointMsg = std::make_shared<const Point>(point);
  gridInfo.k = point.k();
  gridInfo.x = point.point().x();
  gridInfo.y = point.point().y();
  AskReport();
}

void RallyDetailPanel::AskReport() {
  if (!gridInfo.pointMsg) return;  // it follows the point
  WorldMap::instance().SendScoutRally(leaderMarchId, Answer(&RallyDetailPanel::OnReport));
}

void RallyDetailPanel::OnReport(const pb::ScoutReprot& report) {
  // The id can't tell this case apart when the same rally is opened twice, but Show has emptied
  // the point.
  if (!gridInfo.pointMsg) return;  // opened anew meanwhile: the next report follows the point
  Indicator::Instance().Hide(ProtoDef::WORLD_SCOUT_RALLY);
  RallyState rally(report, leaderMarchId, gridInfo);
  // It has set out, or was disbanded.
  const bool isOver =
      !rally.leader || MarchKinds::IsOneOf(rally.leader->marchstate(),
                                           {March::MARCHING, March::RETURNING, March::ARRIVED_HOME});
  if (isOver) return CloseSelf();
  leader = rally.leader;
  WorldMapMarch::instance().curLeader = leader;
  const int64_t room = gridInfo.pointMsg->rallymaxarmy(), places = gridInfo.pointMsg->rallymaxtroop() + 1;
  // The exchange runs only when the rally is full, so the flag isn't used up before. Show doesn't
  // set it again.
  if (rally.members >= places && std::exchange(isShowTips, false)) {
    UIManager::Tell("march_panel_tips");
  }
  known->SetActive(true);
  memberLabel->SetText(PartOf(rally.members, places));
  // The leader's troops are added to both sides: with 1000 of his, 500 of others and a limit of
  // 5000, it reads 1500 of 6000.
  troopLabel->SetText(PartOf(rally.soldiers + rally.ledByLeader, room + rally.ledByLeader));
  const pb::MarchPoint& target = leader->targetpoint();
  placeLabel->SetText("[u]" +
                      Text::Format(Language::GetLang("rally_detail_panel_x_y"), target.x(), target.y()));
  btnCommon->SetActive(leader->owneruid() == PlayerInfo::Uid());
  if (IsSuper(*leader)) {
    title->SetTitle(Language::GetLang("super_rally_panel_title"));
  }
  // Beside the list, where it stays in sight however many have come.
  const bool canJoin = rally.rows.back().isAdd;
  btnJoin->SetActive(canJoin);
  if (canJoin) {
    // Kept for the join button, then taken out of the list so that the place isn't offered twice.
    place = rally.rows.back();
    rally.rows.pop_back();
  }
  ShowTarget();
  grid->CompareWith(report);
  grid->Show(std::move(rally.rows));
  // Called directly so that the time is right at once and not only after the next second.
  SecUpdate();
}

void RallyDetailPanel::OnMarch(const Message& message) {
  auto* march = MsgDef::MSG_RALLY_MARCH_REQ.In(message);
  // Starts over from the point, so the limits are fetched anew as well.
  if (march && march->marchid() == leaderMarchId) Ask();
}

// He wants to join a rally against bandits, which costs energy.
void RallyDetailPanel::OnCampMarch(const Message& message) {
  auto* march = MsgDef::MSG_RALLY_CAMP_MARCH.In(message);
  if (!march || march->marchid() != leaderMarchId || march->type() != March::RALLY_BOSS) return;
  auto* bandit = ConfigLoader::Row<ConfMapBandit>(march->rallybossid());
  // Stops here when energy is short. A bandit without a row in the table has no known cost, so
  // nothing is compared.
  if (bandit && HuntingEnergy::IsShort(bandit->EnergyCost)) return;
  UIManager::Open(MarchGoal{
      .marchType = pb::WorldMarchReq::RALLY_BOSS_JOINER, .tile = gridInfo, .leaderMarchId = leaderMarchId});
}

// ---- how it looks

void RallyDetailPanel::ShowTarget() {
  const Point& target = leader->targetpointinfo();
  const int type = target.pointtype();
  // Switched on first because an earlier target may have hidden it. A type that no case below
  // knows hides it again.
  icon->SetActive(true);
  if (type == Point::PLAYER_CITY) return icon->InitCastleIcon(target.level(), 0);
  if (type == Point::DARKNESS) {
    return icon->InitWorldBuildingIcon(leader->targetpoint().x(), leader->targetpoint().y());
  }
  if (type == Point::THRONE) return icon->InitKingBattle();
  if (type == Point::RALLY_BOSS) return icon->InitBanditIcon();
  // Relies on the values of all alliance buildings lying between these two. The alliance boss is
  // tested separately because it is drawn from other data.
  if (type >= Point::ALLIANCE_TOWER && type <= Point::ALLIANCE_TRANSFER_DOOR) {
    return icon->InitAllianceBuildingIcon(target.abuildid());
  }
  if (type == Point::ALLIANCE_BOSS) {
    return icon->InitAllianceBoss(target.expandinfo().allianceboss().itemid());
  }
  if (type == Point::ROOKIE_BOSS) return icon->InitRookieBoss(target.expandinfo().rookieboss().itemid());
  icon->SetActive(false);
}

void RallyDetailPanel::SecUpdate() {
  if (!leader) return;
  const int now = TimeUtils::GetCurrentTimeSec(), start = leader->gatherstarttime();
  const int length = leader->gatherendtime() - start, left = leader->gatherendtime() - now;
  // The time is up, so the shared leader is dropped, but only if it is still this rally's, as
  // another may have been set since. The label and bar keep their last values, and the panel waits
  // for a report or message to close it.
  if (left < 0) {
    WorldMapMarch& marches = WorldMapMarch::instance();
    if (marches.curLeader && marches.curLeader->marchid() == leaderMarchId) marches.curLeader = nullptr;
    return;
  }
  timeLabel->SetText(
      Text::Format(Language::GetLang(IsSuper(*leader) ? "rally_assembly_label4" : "rally_assembly_label1"),
                   TimeUtils::GetDDHHMMSS(left)));
  // From 1000 to 1300 at 1075, the bar stands at 75 / 300 = 0.25 and 225 seconds are left. The
  // clamp covers a start that still lies ahead, and a rally without length counts as full.
  bar->SetValue(length > 0 ? Clamp01(static_cast<float>(now - start) / static_cast<float>(length)) : 1);
}

// ---- what can be done

void RallyDetailPanel::OnBtnCommonClick() {
  if (!leader) return;
  const std::string key = IsSuper(*leader) ? "super_rally_delete_" : "rally_delete_";
  // The id is captured by value, so the rally that was asked about is disbanded even if the panel
  // shows another one by then.
  ConfirmPanel::OpenConfirmPanel([id = leaderMarchId] { WorldMap::instance().SendRallyDissolve(id); },
                                 Language::GetLang(key + "1"), Language::GetLang(key + "2"),
                                 Language::GetLang("button_confirm"));
}

void RallyDetailPanel::GotoTargetPos() {
  if (!leader) return;
  const bool isCity = leader->targetpointinfo().pointtype() != Point::DARKNESS;
  // Read out before the pop-ups are cleared, so that nothing after that needs the panel or its
  // leader.
  const int x = leader->targetpoint().x(), y = leader->targetpoint().y();
  UIManager::instance().ClearPopUI();
  Travel::ToTile(x, y, 0, isCity);
}
