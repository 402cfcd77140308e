/*
 * Shows the event's ranking and the rewards for its places. OnShow fills in the rewards from
 * config and asks the server for the ranks. The answer comes to OnRecvRankInfo, which turns it
 * into rows for the board.
 */
#include "features/events/npcvisit/FindNpcRankPanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/tables/EventTables.h"
#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UiUtils.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(FindNpcRankPanel)

void FindNpcRankPanel::OnCreate() {
  Listen(MsgDef::MSG_VISIT_NPC_RANK, &FindNpcRankPanel::OnRecvRankInfo);
}

void FindNpcRankPanel::OnShow(const Args&) {
  board->ShowRewards(RankReward::From(ConfigLoader::Get<ConfEventNpcRank>().dict));
  WorldMap::instance().SendGetVisitNpcRankInfo();
}

void FindNpcRankPanel::OnRecvRankInfo(const Message& message) {
  auto* told = MsgDef::MSG_VISIT_NPC_RANK.In(message);
  if (!told) return;
  // Holds only while the player is not found among the ranks below: 999+ with a score, ~ without
  // one.
  std::string own = told->myscore() > 0 ? "999+" : "~";
  std::vector<RankPlace> places;
  for (const pb::RallyBossAttackRankListItem& place : told->ranks()) {
    if (place.uid() == PlayerInfo::Uid()) own = Concat(place.index());
    // The home server is derived from the uid; one that is not open is passed on as 0.
    const int home = WorldMapMarch::GetServerIdByUid(place.uid());
    places.push_back({.rank = place.index(),
                      .name = UiUtils::AddBrackets(place.aid() > 0 ? place.tag() : "", place.name()),
                      .score = place.score(),
                      .serverId = WorldMap::instance().worldServerlist.IsServerIdOpened(home) ? home : 0});
  }
  // Equal ranks keep the order in which the server sent them.
  std::ranges::stable_sort(places, {}, &RankPlace::rank);
  board->ShowPlaces(std::move(places), RankPlace::Own("common.myrank", own),
                    RankPlace::OwnPoints(told->myscore()));
}
