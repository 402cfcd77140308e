/*
 * Makes, refreshes and ends the line objects of marches. Updates come in through
 * UpdateOnceFootPrints; OnFrame works off those that were put off and ends lines whose time has
 * passed. `cacheFootDic` and `ends` speak of the same lines, so both change together, in NoteEnd
 * and Take. A line that ends with a fight leaves both at once and lives on until its animation is
 * over, with its tile in `attackingMarch`.
 */
#include "world/marches/WorldMapFootManager.h"

#include <algorithm>

#include "core/time/TimeUtils.h"
#include "data/bundles/AssetLoader.h"
#include "world/WorldMapTerrain.h"

REGISTER_COMPONENT(WorldMapFootManager)

namespace {

// Troops arrive a moment after the server's time, and a record that ends the march may come first.
constexpr int kArrival = 2;

// Armies of many soldiers take a while to be put together.
constexpr int kPerFrame = 8;

void End(FootPrint* line) {
  if (!line) return;
  line->ReleaseArmy();
  line->object->Destroy();
}

}  // namespace

FootPrint* WorldMapFootManager::GetFootPrint(int64_t id) const {
  auto found = cacheFootDic.find(id);
  return found == cacheFootDic.end() ? nullptr : found->second.footprint.Get();
}

void WorldMapFootManager::UpdateOnceFootPrints(const std::shared_ptr<WorldMapMarchVO>& march) {
  const int64_t id = march->MarchId();
  if (march->IsComplete() || !march->HasLeg()) return RemoveFootPrint(id);
  FootPrint* line = GetFootPrint(id);
  if (!line) return made < kPerFrame ? AddFootPrint(march) : waiting.push_back(march);
  // The city may have moved while its troops were on their way home.
  const bool goesElsewhere = line->End() != march->EndPixelPoint();
  if (march->PreMarchState() != march->MarchState() || goesElsewhere) line->Show(march);
  NoteEnd(id, cacheFootDic[id], march->EndTime());
}

void WorldMapFootManager::AddFootPrint(const std::shared_ptr<WorldMapMarchVO>& march) {
  if (!WorldMapTerrain::Instance) return;
  SceneObject* stored = nullptr;
  AssetLoader::LoadAsset<SceneObject>(
      "FootPrint", [&](SceneObject* loaded) { stored = loaded; }, false);
  // `stored` is read right after the call, so the loader has to call back before it returns.
  if (!stored) return;
  ++made;
  auto* line = stored->Copy(WorldMapTerrain::Instance->MarchRoot)->Get<FootPrint>();
  Line& known = cacheFootDic[march->MarchId()];
  known.footprint = line;
  NoteEnd(march->MarchId(), known, march->EndTime());
  line->Show(march);
  const Vector2Int from = march->StartTile();
  // A line that starts where a fight still plays is hidden, until FightIsOver finds it by its
  // start tile.
  if (march->IsBackOfAttack() && HasAttackingNow(from.x, from.y)) line->SetActive(false);
}

void WorldMapFootManager::NoteEnd(int64_t id, Line& line, int endTime) {
  if (line.endTime == endTime) return;
  // The set is sorted by time, so the old entry must go while `line.endTime` still tells where it
  // is.
  ends.erase({line.endTime, id});
  ends.insert({endTime, id});
  line.endTime = endTime;
}

Ref<FootPrint> WorldMapFootManager::Take(int64_t id) {
  auto found = cacheFootDic.find(id);
  if (found == cacheFootDic.end()) return nullptr;
  const Ref<FootPrint> line = found->second.footprint;
  ends.erase({found->second.endTime, id});
  cacheFootDic.erase(found);
  return line;
}

void WorldMapFootManager::RemoveFootPrint(int64_t id) {
  // Taken out before the fight plays, so that the same march can have a new line for its way back
  // meanwhile.
  const Ref<FootPrint> line = Take(id);
  if (!line) return;
  if (!line->IsNeedAttacking() && !line->IsAttacking()) return End(line);
  const Vector2Int tile = line->March()->TargetTile();
  attackingMarch.push_back(tile);
  line->PlayAttack();
  line->StopAttack([this, line, tile] {
    End(line);
    FightIsOver(tile);
  });
}

void WorldMapFootManager::FightIsOver(Vector2Int tile) {
  auto fight = std::ranges::find(attackingMarch, tile);
  // Takes out one entry only, since another fight on this tile has its own. After ClearData there
  // may be none left.
  if (fight != attackingMarch.end()) attackingMarch.erase(fight);
  for (auto& [id, known] : cacheFootDic) {
    FootPrint* line = known.footprint;
    if (!line || line->object->IsActiveSelf() || line->March()->StartTile() != tile) continue;
    line->SetActive(true);
    line->setWalkingAnimation();
  }
}

void WorldMapFootManager::RemoveDirtyFootPrint(int64_t id) {
  End(Take(id));
}

void WorldMapFootManager::OnFrame() {
  made = 0;
  while (!waiting.empty() && made < kPerFrame) {
    const std::shared_ptr<WorldMapMarchVO> march = waiting.front().lock();
    waiting.pop_front();
    // The march may have been queued twice and have its line by now. Below the limit it isn't
    // queued again, so the loop comes to an end.
    if (march && !GetFootPrint(march->MarchId())) UpdateOnceFootPrints(march);
  }
  while (!ends.empty() && ends.begin()->first <= TimeUtils::ServerTime() - kArrival) {
    // Take erases the entry from `ends`, which moves the loop on. A leg that ends at 100 is ended
    // here from 102 on.
    RemoveFootPrint(ends.begin()->second);
  }
}

void WorldMapFootManager::ClearData() {
  // The map is emptied first, so that nothing End sets off can find a line that is about to go.
  for (auto& [id, known] : std::exchange(cacheFootDic, {})) End(known.footprint);
  ends.clear();
  waiting.clear();
  attackingMarch.clear();  // whoever fights there goes with the scene
}

bool WorldMapFootManager::HasAttackingNow(int worldX, int worldY) const {
  return std::ranges::count(attackingMarch, Vector2Int{worldX, worldY}) > 0;
}

bool WorldMapFootManager::HasAttackingFootPrint(int worldX, int worldY) const {
  const Vector2Int tile{worldX, worldY};
  for (auto& [id, known] : cacheFootDic) {
    if (known.footprint && known.footprint->March()->TargetTile() == tile) return true;
  }
  return HasAttackingNow(worldX, worldY);
}
