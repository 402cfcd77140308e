/*
 * Removes, recovers or unlocks a building, and selects and turns whole runs of road. The selection
 * is shared through HomeMap: SelBuildLine fills LineBuilding, the other functions work on it, and
 * Remove empties it. Requests go to CityManager, with EndSelection as the callback where buildings
 * are removed or unlocked. Without a map, removing still works on the single building, while the
 * line functions do nothing.
 */
#include "city/ring/BuildingTools.h"

#include <cmath>

#include "city/CityManager.h"
#include "city/view/HomeMap.h"
#include "core/AudioManager.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "player/rewards/ResFly.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

namespace {

enum Kind { kClearable = 1, kRecoverable, kLocked };

void EndSelection() {
  HomeMap* map = HomeMap::instance;
  if (!map) return;
  map->curBuilding = nullptr;
  map->HideFloor();
}

// The selected run of road, or the building alone.
std::vector<Ref<BaseBuilding>> Concerned(BaseBuilding& building) {
  HomeMap* map = HomeMap::instance;
  // A run counts from two pieces on. The list is returned as a copy, so callers keep theirs when
  // Remove clears the one in the map.
  if (map && map->LineBuilding.size() > 1) return map->LineBuilding;
  return {&building};
}

void Remove(const std::vector<Ref<BaseBuilding>>& buildings) {
  std::vector<int64_t> ids;
  for (BaseBuilding* building : buildings) {
    // References to buildings that have gone meanwhile are empty and are left out. If none remain,
    // no request is sent.
    if (building) ids.push_back(building->id);
  }
  if (ids.empty()) return;
  CityManager& city = CityManager::instance();
  city.BuildingRecoverRequest(ids, {&city, EndSelection});
  if (HomeMap::instance) HomeMap::instance->LineBuilding.clear();
}

Color ColorOf(int resource) {
  switch (resource) {
    case RewardIds::FOOD:
      return Color::Rgb(0xF6E145);
    case RewardIds::WOOD:
      return Color::Rgb(0xD9A55B);
    case RewardIds::STONE:
      return Color::Rgb(0xDED3B9);
    case RewardIds::ORE:
      return Color::Rgb(0xD9D4D4);
    default:
      return {0, 1, 0};
  }
}

// What comes back of the cost flies to its counters at once; the server's amounts follow.
void ShowRefund(const std::vector<Ref<BaseBuilding>>& buildings, SceneObject* from) {
  // The parameter counts in ten-thousandths: 5000 gives 0.5, and a cost of 1250 returns 625.
  const float rate = Parameters::Float("BuildingRecovery", 0) / 10000;
  sintint total;
  for (BaseBuilding* building : buildings) {
    // Costs are added up before rounding. Three pieces that cost 5 each return 7 at a rate of 0.5,
    // where rounding each piece would give 6.
    if (auto* row = building ? building->BuildData() : nullptr) total.Add(row->CostResource);
  }
  for (auto [resource, amount] : total) {
    const auto refund = static_cast<int64_t>(std::floor(rate * static_cast<float>(amount)));
    const std::string text =
        buildings.size() > 1 ? Text::Grouped(refund) : NumberUtils::GetNumberFormatKMBT(refund);
    ResFly::Fly(resource, refund, from, resource, refund);
    UIManager::instance().OpenUI(UIConst::uiLogPanel, {Concat("+", text), from, ColorOf(resource)});
  }
}

void Clear(BaseBuilding& building, SceneObject* ring) {
  const std::vector<Ref<BaseBuilding>> buildings = Concerned(building);
  AudioManager::instance().PlayEffect(AudioManager::building_destroyed);
  // The refund is worked out from the buildings' own rows, so it comes before their removal is
  // requested.
  ShowRefund(buildings, ring);
  Remove(buildings);
}

void AskToRecover(BaseBuilding& building) {
  const std::vector<Ref<BaseBuilding>> buildings = Concerned(building);
  const std::string name = Language::GetLang(building.BuildData()->Name);
  const std::string question =
      buildings.size() > 1
          ? Text::Format(Language::GetLang("building_recovcer_confirm_2"), buildings.size(), name)
          : Text::Format(Language::GetLang("building_recovcer_confirm_1"), name);
  ConfirmPanel::OpenConfirmPanel(
      [buildings] {
        AudioManager::instance().PlayEffect(AudioManager::building_construct);
        Remove(buildings);
      },
      Language::GetLang("building_recovcer_confirm"), question);
}

}  // namespace

void BuildingTools::Building_DelOrRecover(BaseBuilding& building, SceneObject* ring) {
  auto* row = building.BuildData();
  if (!row) return;
  // The row's Recovery picks one of three ways, and any other value does nothing. Clearing happens
  // without a question, recovering asks first.
  if (row->Recovery == kClearable) Clear(building, ring);
  if (row->Recovery == kRecoverable) AskToRecover(building);
  CityManager& city = CityManager::instance();
  if (row->Recovery == kLocked) city.BuildingUnlockRequest(building.id, {&city, EndSelection});
}

void BuildingTools::SelBuildLine(BaseBuilding& piece) {
  HomeMap* map = HomeMap::instance;
  std::vector<BaseBuilding*> run = CityManager::instance().GetWalls(piece);
  // With no neighbours in the run the earlier selection stays as it was.
  if (!map || run.empty()) return;
  // The piece that was asked about joins at the end, so that it is selected with the others.
  run.push_back(&piece);
  map->LineBuilding.assign(run.begin(), run.end());
  map->ShowLineSel(HomeMap::ShowGreen);
}

void BuildingTools::TurnLine() {
  HomeMap* map = HomeMap::instance;
  if (!map || !map->curBuilding || map->LineBuilding.empty()) return;
  const Cell pivot = map->curBuilding->StartPos();
  // Pieces that no longer exist are dropped here, so the later loops can use plain pointers.
  std::vector<BaseBuilding*> run;
  for (BaseBuilding* piece : map->LineBuilding) {
    if (piece) run.push_back(piece);
  }
  for (BaseBuilding* piece : run) {
    const Cell way = piece->MovingPos() - pivot;
    // A quarter turn about the pivot: a piece 2 cells along x, (2, 0), goes to (0, -2). The
    // condition holds for pieces in a straight line with the pivot. The pivot itself, at (0, 0),
    // keeps its place.
    if ((way.x == 0) != (way.y == 0)) piece->pos_Moving = MapUtil::GetPointId(pivot + Cell{way.y, -way.x});
    piece->SetMovingPos();
  }
  CityManager& city = CityManager::instance();
  // Checked after the whole run has been turned, so that every piece is tested at its new place.
  // One without room stops the move for all.
  const bool hasRoom =
      std::all_of(run.begin(), run.end(), [&](auto* piece) { return city.CanPutDownMoving(*piece); });
  map->ShowLineSel(hasRoom ? HomeMap::ShowGreen : HomeMap::ShowRed);
  if (!hasRoom) return;  // it stays in the air, to be dragged elsewhere
  // The pieces are put down before the request takes them over as one move.
  for (BaseBuilding* piece : run) piece->Moving = false;
  city.BuildingsMoveRequest(run);
}
