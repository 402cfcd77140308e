/*
 * Keeps one set of border meshes for each alliance with land, and rebuilds a set only when its
 * borders differ from those last drawn. A land message drops alliances that are gone and draws the
 * rest, a change of the player's alliance only recolours what is there, and a removed building
 * takes its alliance's lines away. Renderers aren't destroyed: they go hidden into cachedLines and
 * are handed out again from there.
 */
#include "world/territory/WorldMapTerritoryLines.h"

#include "core/MsgDef.h"
#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"
#include "world/territory/BorderRibbon.h"

REGISTER_COMPONENT(WorldMapTerritoryLines)

namespace {
constexpr int kOrder = -84;  // on the ground and above the kingdom's rim
constexpr float kAboveGround = 0.05f;
}  // namespace

void WorldMapTerritoryLines::OnEnable() {
  Listen(MsgDef::MSG_WORLD_TERRITORY_CHANGED, &WorldMapTerritoryLines::OnTerritoryChanged);
  Listen(MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE, &WorldMapTerritoryLines::OnMyAllianceChanged);
  Listen(MsgDef::MSG_REMOVE_ALLIANCE_BUILD, &WorldMapTerritoryLines::OnTerritoryRemove);
}

void WorldMapTerritoryLines::OnDisable() {
  Unlisten(MsgDef::MSG_WORLD_TERRITORY_CHANGED, &WorldMapTerritoryLines::OnTerritoryChanged);
  Unlisten(MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE, &WorldMapTerritoryLines::OnMyAllianceChanged);
  Unlisten(MsgDef::MSG_REMOVE_ALLIANCE_BUILD, &WorldMapTerritoryLines::OnTerritoryRemove);
}

void WorldMapTerritoryLines::OnTerritoryChanged(const Message& message) {
  auto* land = MsgDef::MSG_WORLD_TERRITORY_CHANGED.In(message);
  if (!land) return;
  // Collected first, because RemoveOneLineRenderer erases from the map that this loop walks.
  std::vector<int> gone;
  for (const auto& [aid, drawn] : lines) {
    if (!land->allTerritories.contains(aid)) gone.push_back(aid);
  }
  for (int aid : gone) RemoveOneLineRenderer(aid);
  const int mine = PlayerInfo::AllianceId();
  for (const auto& [aid, info] : land->allTerritories) DrawTerritory(info, aid == mine ? green : red);
}

void WorldMapTerritoryLines::DrawTerritory(const WorldMapATGrid::TerritoryInfo& info, const Color& color) {
  AllianceLRs* known = lines.TryGetValue(info.allianceId);
  // The colour isn't looked at here; when only the player's alliance changes, OnMyAllianceChanged
  // repaints the lines.
  if (known && known->borders == info.borders) return;
  RemoveOneLineRenderer(info.allianceId);
  // The removal has erased the old entry, so known must not be used from here on.
  AllianceLRs& drawn = lines[info.allianceId];
  drawn.borders = info.borders;
  for (const WorldMapATGrid::Border& border : info.borders) {
    for (std::shared_ptr<Mesh>& piece : BorderRibbon::Of(border)) {
      MeshRenderer* line = GetOneLineRenderer();
      line->SetMesh(std::move(piece));
      line->color = color;
      drawn.lines.push_back(line);
    }
  }
}

MeshRenderer* WorldMapTerritoryLines::GetOneLineRenderer() {
  if (!cachedLines.empty()) {
    MeshRenderer* line = cachedLines.back();
    cachedLines.pop_back();
    // Position and sorting order are still those set at its creation; the mesh and colour come
    // from DrawTerritory.
    line->SetActive(true);
    return line;
  }
  auto* line = SceneObject::Create("border", object)->Add<MeshRenderer>();
  line->object->SetLocalPosition({0, kAboveGround, 0});
  line->SetSortingOrder(kOrder);
  return line;
}

void WorldMapTerritoryLines::RemoveOneLineRenderer(int aid) {
  AllianceLRs* drawn = lines.TryGetValue(aid);
  if (!drawn) return;
  for (MeshRenderer* line : drawn->lines) {
    line->SetActive(false);
    line->SetMesh(nullptr);
    cachedLines.push_back(line);
  }
  // Comes last, since drawn points into this entry.
  lines.erase(aid);
}

// Until the land has been worked out anew, which comes soon.
void WorldMapTerritoryLines::OnTerritoryRemove(const Message& message) {
  auto* push = MsgDef::MSG_REMOVE_ALLIANCE_BUILD.In(message);
  if (!push) return;
  // Several buildings of one alliance do no harm: the second call finds no entry. With the entry
  // gone, the next land message draws the alliance again even if its borders are the same.
  for (const pb::PushAllianceBuild& build : push->builds()) RemoveOneLineRenderer(build.aid());
}

void WorldMapTerritoryLines::OnMyAllianceChanged(const Message& message) {
  const int64_t mine = MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE.In(message);
  for (auto& [aid, drawn] : lines) {
    for (MeshRenderer* line : drawn.lines) line->color = aid == mine ? green : red;
  }
}
