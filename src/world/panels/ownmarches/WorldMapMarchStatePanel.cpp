/*
 * Lists the player's own marches and keeps the rows ticking each second. UpdateMarchDic rebuilds
 * the whole grid, giving each row two records: the march itself and the one that Followed picks
 * for display. That second record may be a rally leader's, which is kept in leaders and asked of
 * the server when the map lacks it. Pushed marches update that store and call for a refresh.
 */
#include "world/panels/ownmarches/WorldMapMarchStatePanel.h"

#include "core/MsgDef.h"
#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"
#include "world/WorldMap.h"
#include "world/marches/MarchKinds.h"
#include "world/panels/ownmarches/WorldMapMarchTimeItem.h"

REGISTER_COMPONENT(WorldMapMarchStatePanel)

void WorldMapMarchStatePanel::OnCreate() {
  RefreshOn({MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH}, &WorldMapMarchStatePanel::UpdateMarchDic);
  for (auto event :
       {MsgDef::MSG_SERVER_PUSH_MARCH, MsgDef::MSG_RALLY_MARCH_REQ, MsgDef::MSG_MARCH_RALLY_JOINE}) {
    Listen(event, &WorldMapMarchStatePanel::OnRecvMarch);
  }
  Listen(MsgDef::MSG_SERVER_PUSH_POINT, &WorldMapMarchStatePanel::OnRecvLoadOnePoint);
}

void WorldMapMarchStatePanel::OnShow(const Args&) {
  // Forgets leaders from the last showing, so missing ones are asked for again.
  leaders.clear();
  UpdateMarchDic();
}

void WorldMapMarchStatePanel::UpdateMarchDic() {
  constexpr int kRow = 60, kGap = 4, kMostInView = 6;
  int rows = 0;
  grid->Clear();
  for (auto& [id, march] : WorldMapMarch::instance().GetMyMarchSplitMarketList()) {
    if (march->owneruid() != PlayerInfo::Uid()) continue;
    ++rows;
    grid->AddItem<WorldMapMarchTimeItem>(false)->UpdateCurState(march, Followed(march));
  }
  // No higher than its rows, so that the map beside them can be touched.
  view->SetActive(rows > 0);
  // Three rows give 3 * 60 - 4 = 176; from six rows on it stays at 356 and the list scrolls.
  view->Get<Widget>()->SetHeight(std::min(rows, kMostInView) * kRow - kGap);
  grid->Reposition();
  view->RestrictWithinBounds(true);
}

void WorldMapMarchStatePanel::SecUpdate() {
  for (auto* row : grid->object->AllInChildren<WorldMapMarchTimeItem>()) row->SecUpdate();
}

// While a march waits with a rally, the rally's leader decides what becomes of it.
WorldMapMarchStatePanel::Record WorldMapMarchStatePanel::Followed(const Record& own) {
  const bool waits = own->marchstate() == pb::WorldMarchResp::RALLY_ASSEMBLING ||
                     own->marchstate() == pb::WorldMarchResp::RALLY_ASSEMBLED;
  if (!waits || own->teamid() < 1 || !MarchKinds::FollowsLeader(own->type())) return own;
  // The entry is made even if no leader is found. An empty one marks the request as sent, so later
  // refreshes do not repeat it.
  auto [leader, isNew] = leaders.try_emplace(own->teamid());
  if (isNew) leader->second = WorldMapMarch::instance().GetLeaderRes(own->teamid());
  if (isNew && !leader->second) WorldMap::instance().SendRallyMarchReq(own->teamid(), 0);
  // Until the answer comes, or once the leader is home, the row falls back to the player's own
  // march.
  const bool isThere = leader->second && leader->second->marchstate() != pb::WorldMarchResp::ARRIVED_HOME;
  return isThere ? leader->second : own;
}

void WorldMapMarchStatePanel::OnRecvMarch(const Message& message) {
  auto* march = MsgDef::MSG_SERVER_PUSH_MARCH.In(message);
  // Leaders are stored by team id and found here by march id, as a rally's team id is its leader's
  // march id. Marches that nobody waits for are dropped.
  auto leader = march ? leaders.find(march->marchid()) : leaders.end();
  if (leader == leaders.end()) return;
  leader->second = std::make_shared<const pb::WorldMarchResp>(*march);
  RefreshSoon();
}

// A building site has come further, or was given up.
void WorldMapMarchStatePanel::OnRecvLoadOnePoint(const Message& message) {
  auto* point = MsgDef::MSG_SERVER_PUSH_POINT.In(message);
  if (point && point->pointtype() >= pb::WorldPointMsg::ALLIANCE_TOWER) RefreshSoon();
}
