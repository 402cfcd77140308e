/*
 * Turns the server's list of alliance buildings into the rows of one tab, and a building's state
 * into a background and a label. A first pass over the whole list finds out whether the fort
 * stands and which groups are taken. A second goes through the tab's kinds and adds, for each, the
 * standing buildings, then those that can be built, then the locked ones. The limits come from
 * NewAllianceManager, so its alliance level and the configuration must be in place first.
 */
#include "features/alliance/buildings/AllianceBuildingRows.h"

#include <algorithm>
#include <set>

#include "data/ConfigLoader.h"
#include "engine/values/Log.h"
#include "features/alliance/NewAllianceManager.h"
#include "world/territory/WorldMapATGrid.h"

namespace {

// These match the numbers in the state field of a building, so their order must stay.
enum State { Garrisoned = 1, Complete, Repairing, Building, Dismantling };

// A negative count means the list and the tables disagree. It is logged and taken as 0, so the
// sums that follow don't carry it on.
int NotNegative(int count, const char* complaint) {
  if (count < 0) Log::Error(complaint);
  return std::max(count, 0);
}

}  // namespace

AllianceBuildingRows::AllianceBuildingRows(const pb::WorldAllianceBuildListResp& list, int tab) {
  using Row = AllianceBuildingPanelData;
  const auto& kinds = ConfigLoader::Get<ConfAllianceBuilding>().dict;
  std::set<int> groups;  // an alliance has one building of each
  for (const pb::AllianceBuildInfo& building : list.builds()) {
    // The fort is looked for in the whole list, since it may belong to another tab. One still
    // under construction, or at level 0, does not count.
    const bool isFort = building.buildid() == AllianceBuildId::ALLIANCE_FORT;
    IsHaveFort |= isFort && building.state() != Building && building.level() > 0;
    auto* kind = kinds.TryGetValue(building.buildid());
    if (kind && kind->Group > 0) groups.insert(kind->Group);
  }

  const NewAllianceManager& alliance = NewAllianceManager::instance();
  int count = 0;
  for (const ConfAllianceBuilding::Item& kind : kinds) {
    if (kind.Type != tab + 1) continue;
    std::vector<const pb::AllianceBuildInfo*> standing;
    for (const pb::AllianceBuildInfo& building : list.builds()) {
      if (building.buildid() == kind.Id) standing.push_back(&building);
    }
    // Oldest first; buildings with equal times keep the order of the list.
    std::ranges::stable_sort(standing, {}, &pb::AllianceBuildInfo::time);
    const auto have = static_cast<int>(standing.size());
    count += have;
    // The reference returned is good only until the next row is added, because the vector may move
    // its rows.
    auto add = [&](Row::Kind type) -> Row& {
      Row& row = rows.emplace_back();
      row.AllianceBuildingId = kind.Id;
      row.Type = type;
      row.HaveCount = count;
      row.needsFort = kind.Id != AllianceBuildId::ALLIANCE_FORT && !IsHaveFort;
      return row;
    };
    for (const pb::AllianceBuildInfo* building : standing) {
      add(Row::Standing).AllianceBuildInfo = std::make_shared<pb::AllianceBuildInfo>(*building);
    }
    const bool needsFort = kind.Id != AllianceBuildId::ALLIANCE_FORT && !IsHaveFort;
    int buildable = 0;
    // Kinds without a group are never held back here, as only groups above 0 were collected.
    if (!needsFort && !groups.contains(kind.Group)) {
      buildable = NotNegative(alliance.GetAllowBuildCount(kind.Id) - have, "可建造为负数，已强制置为0");
    }
    // With 2 standing, 3 allowed and 5 at most, 1 is buildable and 2 are locked. The locked ones
    // get Index 3 and 4, from which the level that unlocks them is looked up.
    const int locked = NotNegative(NewAllianceManager::GetMaxBuildCount(kind.Id) - have - buildable,
                                   "不可建造为负数，已强制置为0");
    for (int i = 0; i < buildable; ++i) add(Row::Buildable);
    for (int i = 0; i < locked; ++i) add(Row::Locked).Index = have + buildable + i;
  }
}

bool AllianceBuildingLooks::IsCanGarrison(int buildId) {
  auto* kind = ConfigLoader::Row<ConfAllianceBuilding>(buildId);
  return kind && (kind->PointType == pb::WorldPointMsg::ALLIANCE_TOWER ||
                  kind->PointType == pb::WorldPointMsg::ALLIANCE_FLAG);
}

AllianceBuildingLooks AllianceBuildingLooks::GetState(const pb::AllianceBuildInfo* info) {
  if (!info) return {"state_bg_green", "alliance_build_state_buildable"};
  switch (info->state()) {
    case Garrisoned:
      return {"state_bg_green", "alliance_build_state_garrisoned"};
    case Complete:
      // A finished building that can take a garrison is shown as lacking one; other finished
      // buildings have a plain label.
      return IsCanGarrison(info->buildid())
                 ? AllianceBuildingLooks{"state_bg_blue", "alliance_build_state_no_garrisoned"}
                 : AllianceBuildingLooks{"state_bg_green", "alliance_build_state_7"};
    case Repairing:
      return {"state_bg_green", "alliance_build_state_repairing"};
    case Building:
      return {"state_bg_green", "alliance_build_state_building"};
    case Dismantling:
      return {"state_bg_red", "alliance_build_state_dismantling"};
    default:
      // The empty label tells the caller that there is no state to show.
      return {};
  }
}
