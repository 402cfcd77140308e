// The buildings of the player's alliance as its panels ask for them, and its warehouse.
#include "net/ProtoDef.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/alliance/Alliances.h"
#include "standin/throne/Throne.h"
#include "standin/world/Cargo.h"
#include "standin/world/Depot.h"
#include "standin/world/Lands.h"
#include "standin/world/Sites.h"

namespace {

// The lands hold buildings of other alliances too, so each is compared with the player's own
// alliance before it is described.
pb::WorldAllianceBuildListResp List(Player& player, const pb::EmptyReq&) {
  pb::WorldAllianceBuildListResp list;
  list.set_alliancelev(Alliances::Own(player).level());
  list.set_alliancehonor(Alliances::Own(player).honnor());
  for (const pb::PushAllianceBuild& building : Lands::Buildings(player)) {
    if (building.aid() == Lands::Own(player)) *list.add_builds() = Sites::Describe(player, building);
  }
  return list;
}

// Of those that nobody knows, not even their leader is known.
pb::AllianceLeaderResp Leader(Player& player, const pb::Int32Req& request) {
  constexpr int kHighest = 10;
  // The reply is first filled for an alliance that isn't found: the id asked for, level 10, no
  // names. What Find returns then overwrites the level and adds the rest.
  pb::AllianceLeaderResp told;
  told.set_aid(request.param());
  told.set_alevel(kHighest);
  if (auto alliance = Alliances::Find(player, request.param())) {
    told.set_leaderuid(alliance->leaderuid());
    told.set_alevel(alliance->level());
    told.set_atag(alliance->tag());
    told.set_aname(alliance->name());
  }
  return told;
}

pb::EmptyResp HoldOut(Player& player, const pb::AllianceBuildSuperEncampingReq& place) {
  // The throne is asked first, and only when it returns false does the order go on to the
  // alliance's sites. One request therefore serves both kinds of place.
  if (!Throne::HoldOut(player, place.x(), place.y())) Sites::HoldOut(player, place.x(), place.y());
  return {};
}

pb::EmptyResp SetLeader(Player& player, const pb::KingSetLeaderParamReq& request) {
  Sites::SetLeader(player, request.point().x(), request.point().y(), request.nowleadermarchid());
  return {};
}

// The request holds just the march's id, no place, unlike the other orders here, which name a
// point on the map.
pb::EmptyResp SendHome(Player& player, const pb::Int64Req& march) {
  Sites::Dismiss(player, march.param());
  return {};
}

pb::EmptyResp TearDown(Player& player, const pb::AllianceBuildDismissReq& place) {
  Lands::TearDown(player, place.x(), place.y());
  return {};
}

pb::WareHouseFetchResp Stored(Player& player, const pb::EmptyReq&) {
  pb::WareHouseFetchResp own;
  // With nothing stored, storeinfo stays unset rather than being sent as an empty message, so its
  // presence in the reply means that there are goods.
  if (Cargo::WeightOf(Depot::Stored(player)) > 0) *own.mutable_storeinfo() = Depot::Stored(player);
  return own;
}

pb::WareHouseInfoListResp AllStored(Player& player, const pb::EmptyReq&) {
  return Depot::All(player);
}

// The handlers are local to this file and are reached only through these rows. A new one needs its
// row here, with the request and reply types that belong to its opcode.
const Requests requests{{ProtoDef::ALLIANCE_OBTAIN_BUILDING_INFO_LIST, List},
                        {ProtoDef::ALLIANCE_LEADER_INFO_REQ, Leader},
                        {ProtoDef::ALLIANCE_SUPER_ENCAMPING, HoldOut},
                        {ProtoDef::ALLIANCE_BUILD_DISMISS_REQ, TearDown},
                        {ProtoDef::KING_BATTLE_SET_LEADER, SetLeader},
                        {ProtoDef::ALLIANCE_FORT_RECALL, SendHome},
                        {ProtoDef::WAREHOUSE_FETCH, Stored},
                        {ProtoDef::WAREHOUSE_INFO_LIST, AllStored}};

}  // namespace

// ---- the tester's commands

namespace {

// What is being built is complete, or the alliance gets so much experience.
std::string Grow(Player& player, std::istringstream& words) {
  int64_t exp = 0;
  // Whether a number can be read decides between the two: "grow 3000" gives experience, while
  // "grow" alone, or with a word that isn't a number, completes the buildings. "grow 0" counts as
  // a number, so it completes nothing.
  if (words >> exp) {
    Alliances::GiveExp(player, exp);
  } else {
    Sites::Finish(player);
  }
  return "ok";
}

const Command growCommand{"grow", "grow: completes the alliance's buildings; grow 3000: gives it experience",
                          Grow};

}  // namespace
