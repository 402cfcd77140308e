// The land of the alliances, as the world map asks for it.
#include "standin/world/Lands.h"
#include "net/ProtoDef.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/alliance/Alliances.h"

namespace {

pb::EmptyResp Tell(Player& player, const pb::EmptyReq&) {
  pb::WorldPushAllianceBuilds all;
  for (const pb::PushAllianceBuild& building : Lands::Buildings(player)) *all.add_builds() = building;
  player.Push(ProtoDef::PUSH_ALLIANCE_BUILD_LIST, all);
  Lands::TellRanges(player);
  return {};
}

pb::BuildPositionResp Propose(Player& player, const pb::Int32Req& request) {
  return Lands::PlaceFor(player, request.param());
}

pb::EmptyResp Build(Player& player, const pb::WorldAllianceBuildingReq& order) {
  Lands::Build(player, order);
  return {};
}

const Requests requests{{ProtoDef::ALLIANCE_FORT_LIST, Tell},
                        {ProtoDef::ALLIANCE_DEFAULT_POS, Propose},
                        {ProtoDef::WORLD_ALLIANCE_BUILDING_REQ, Build}};
const AllianceBeginning land{Lands::TellRanges};

}  // namespace

// ---- the tester's commands

namespace {

// Has the player choose a place for a building of his alliance.
std::string Place(Player& player, std::istringstream& words) {
  int id = 0;
  words >> id;
  player.Push(ProtoDef::ALLIANCE_DEFAULT_POS, Lands::PlaceFor(player, id));
  return "ok";
}

const Command placeCommand{"place", "place ROW: has him choose a place for a building of his alliance",
                           Place};

}  // namespace
