/*
 * Lists the troops that allies have sent to the player's city and can send them all home. The
 * panel keeps no state of its own beyond the march ids of the last report: opening it, or a push
 * that concerns these troops, leads to a new request, and RefreshData rebuilds everything from the
 * reply.
 */
#include "features/alliance/rally/AllianceCenterPanel.h"

#include <algorithm>

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "core/text/PartOf.h"
#include "engine/values/Log.h"
#include "net/Ask.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/BuffDef.h"
#include "player/PlayerInfo.h"
#include "player/UserBuff.h"
#include "proto/CommonMsg.pb.h"
#include "proto/Report.pb.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(AllianceCenterPanel)

using March = pb::WorldMarchResp;

void AllianceCenterPanel::OnCreate() {
  RefreshOn({Packet(ProtoDef::PUSH_REINFORCE_INFO)}, &AllianceCenterPanel::Ask);
  for (auto event : {MsgDef::MSG_SERVER_PUSH_MARCH, MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH}) {
    Listen(event, &AllianceCenterPanel::OnRecvPushMarche);
  }
}

void AllianceCenterPanel::OnShow(const Args&) {
  // The level is raised to at least 1 for the icon, should the city report less.
  icon->InitCastleIcon(std::max(CityManager::instance().GetCastleLevel(), 1), 0);
  Ask();
}

void AllianceCenterPanel::Ask() {
  WorldMap::instance().SendScoutReinforce(
      PlayerInfo::Uid(), 1, {this, [this](const pb::ScoutReprot& report) { RefreshData(report); }});
}

// Troops on their way to the player, or from him to others.
void AllianceCenterPanel::OnRecvPushMarche(const Message& message) {
  auto* march = MsgDef::MSG_SERVER_PUSH_MARCH.In(message);
  if (!march || march->type() != March::ALLIANCE_REINFORCE) return;
  const Vector2Int home = PlayerInfo::City();
  // A march that starts at the player's city counts as well as one whose target belongs to him.
  const bool isFromHere = march->startpoint().x() == home.x && march->startpoint().y() == home.y;
  if (isFromHere || march->targetpointinfo().owner().uid() == PlayerInfo::Uid()) RefreshSoon();
}

void AllianceCenterPanel::RefreshData(const pb::ScoutReprot& report) {
  int64_t soldierNum = 0;
  std::vector<RallyUIItem> rows;
  marches.clear();
  for (const pb::ScoutReprotPlayerInfo& player : report.playerinfos()) {
    // Troops on their way get a row but aren't counted yet: 300 encamped and 200 marching show as
    // 300.
    if (player.march().marchstate() == March::ENCAMPING) soldierNum += player.armyinfo().totalnum();
    // The row shares a copy, since the report is only lent for this call.
    rows.push_back(RallyUIItem::Member(std::make_shared<const pb::ScoutReprotPlayerInfo>(player), {}));
    marches.push_back(player.march().marchid());
  }
  const int64_t capacity = UserBuff::instance().GetBuffValue(BuffDef::Buff_REINFORCEMENT_CAPACITY).GetValue();
  troopsLabel->SetText(PartOf(soldierNum, capacity));
  bar->SetPart(soldierNum, capacity);
  notroopsLabel->SetActive(rows.empty());
  btnRecallAll->SetActive(!rows.empty());
  grid->CompareWith(report);
  grid->Show(std::move(rows));
}

void AllianceCenterPanel::OnBtnRecallAllClick() {
  Log::Info("遣返全部");
  pb::MultiInt64Req request;
  // These are the marches last listed, including those still on their way.
  request.mutable_params()->Assign(marches.begin(), marches.end());
  // An empty report clears the rows and ids, sets the count to 0 and hides the button without
  // another request.
  WorldMap::instance().SendAllianceCallBack(request, {this, [this] { RefreshData({}); }});
}
