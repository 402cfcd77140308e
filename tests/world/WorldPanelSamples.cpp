// What the panels of the world map are about when all panels are opened.
#include "city/BaseBuilding.h"
#include "features/events/boss/MoveBossPanel.h"
#include "net/ProtoDef.h"
#include "player/RoleData.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "tests/ui/PanelSamples.h"
#include "ui/UIManager.h"
#include "world/GridClickInfo.h"
#include "world/panels/bookmarks/WorldMapCollectPanel.h"
#include "world/panels/march/AssemblyChooseTimePanel.h"
#include "world/panels/march/MarchGoal.h"
#include "world/panels/monsters/WorldMapMonsterSearchPanel.h"
#include "world/panels/moving/MoveCityPanel.h"
#include "world/panels/moving/MoveFortPanel.h"

namespace {

using Point = pb::WorldPointMsg;

// The position and kingdom are written twice, into the message and into the tile, and both must
// agree: (350, 400) in kingdom 1. A panel may read either. The monster stays 0 for points that
// aren't monsters.
GridClickInfo At(Point::WorldPointType type, int monster = 0) {
  Point point;
  point.set_pointtype(type);
  point.set_monsterid(monster);
  point.set_level(20);
  point.set_k(1);
  point.mutable_point()->set_x(350);
  point.mutable_point()->set_y(400);
  point.mutable_owner()->set_name("Old Oaks");
  GridClickInfo tile;
  // The message is copied into shared, read-only storage, so the tile outlives the local point and
  // its copies share one message.
  tile.pointMsg = std::make_shared<const Point>(point);
  tile.k = 1;
  tile.x = 350;
  tile.y = 400;
  return tile;
}

pb::WorldMarchResp March() {
  pb::WorldMarchResp march;
  // The id matches the marchId of 1 given to worldMapTroopsDetailsPanel below.
  march.set_marchid(1);
  march.set_ownername("Old Oaks");
  march.set_marchstate(pb::WorldMarchResp::MARCHING);
  march.set_endtime(2'000'000'000);
  return march;
}

// How strong the monsters are that he may attack.
void TellRole() {
  // The entry carries only a value; its other fields keep their defaults. The monster panel's
  // sample names this function as its preparation.
  pb::MultiRoleDataMsg data;
  data.add_roledatas()->set_value(3);
  PanelSample::Tell<RoleData>(ProtoDef::PUSH_ROLE_DATA, data);
}

// Those that hang over a thing of the scene.
Args Over(const Value& subject) {
  // The scene's parent object comes first in the arguments and the subject second. It asks
  // UIManager for that parent, so it can't run before the UI exists.
  return {UIManager::instance()._3DParent(), subject};
}
// GetOrAdd hands out the ghost that is already there, so the samples for the city, the boss and
// the fort work with one WorldGhost on the same parent.
WorldGhost* Ghost() {
  return UIManager::instance()._3DParent()->GetOrAdd<WorldGhost>();
}

// The array is filled during static initialisation, before main. Arguments that need no UI are
// therefore given as values, while those that use _3DParent are wrapped in lambdas and built
// later, when they are asked for. A new sample that calls Ghost or Over needs a lambda too.
const PanelSample samples[]{
    {UIConst::worldMapMonsterPanel, {At(Point::MONSTER, 1230001)}, TellRole},
    {UIConst::newWorldMapCampPanel, {At(Point::RALLY_BOSS, 1241001)}},
    {UIConst::worldMapCampPanel, {At(Point::RALLY_BOSS, 1240001)}},
    {UIConst::worldMapBossPanel, {At(Point::ALLIANCE_BOSS)}},
    {UIConst::worldMapNewbieBossPanel, {At(Point::ROOKIE_BOSS)}},
    {UIConst::worldMapSpyPanel, {At(Point::PLAYER_CITY)}},
    {UIConst::worldMapHelpPanel, {At(Point::PLAYER_CITY)}},
    {UIConst::worldMapResTransportPanel, {At(Point::PLAYER_CITY)}},
    {UIConst::worldMapFindNpcPanel, {At(Point::NPC_VISIT, 1250001)}},
    {UIConst::worldMapResourceDetailsPanel, {At(Point::RESOURCE)}},
    {UIConst::worldMapThroneRankingPanel, {At(Point::THRONE)}},
    {UIConst::throneTroopsDetailPanel, {At(Point::THRONE)}},
    {UIConst::worldMapTroopsDetailsPanel, {MarchArmyDetailParam{.marchId = 1}}},
    {UIConst::worldMapMarchingAcceleratePanel, {March()}},
    {UIConst::worldMapExplainPanel, {1}},
    {UIConst::WatchTowerHistoryPanel, {pb::AllianceCampHistoriesResp()}},
    {UIConst::worldMapBackCityPanel, PanelSample::kAbsent},  // only over the map
    {UIConst::moveCityPanel, [] { return Args{CityToMove{Ghost()}}; }},
    {UIConst::moveBossPanel,
     [] {
       // The ghost is fetched inside the lambda for the same reason, and 1 goes along as the
       // second field of BossToCall.
       return Args{BossToCall{Ghost(), 1}};
     }},
    {UIConst::moveFortPanel,
     [] {
       return Args{FortToBuild{Ghost(), 1220100}};
     }},
    {UIConst::superRallyPanel, {pb::WorldMarchReq()}},
    {UIConst::worldMapArmyPanel, [] { return Over(March()); }},
    {UIConst::worldMapInfoPanel, {At(Point::PLAYER_CITY)}},
    PanelSample(PlaceToKeep{At(Point::PLAYER_CITY)}),
    PanelSample(MonsterSearch{}),
    PanelSample(RallyTarget{At(Point::PLAYER_CITY)}),
    PanelSample(MarchGoal{.marchType = pb::WorldMarchReq::GATHER_RESOURCE, .tile = At(Point::RESOURCE)}),
};

}  // namespace
