// The rows of a table as a tree: by tier, and in one of three lanes. A row says "tier,lane" in its `Pos`; the
// rows of one line (`Type`) share one place.
//
//   types = TreeTiers::Of(rows);
//   lines->Show(TreeTiers::Links(tier, next, [](int from, int to) -> std::optional<bool> { ... }));
#pragma once

#include <algorithm>
#include <array>
#include <optional>
#include <utility>
#include <vector>

#include "data/tables/Cells.h"
#include "ui/tree/TreeLines.h"

// The lines of one tier, by lane; 0 where there is none.
struct TreeTier {
  int x = 0;
  std::array<int, 3> types{};
};

namespace TreeTiers {

// Tier and lane; none for a row that has no place in the tree.
template<class Row>
std::optional<std::pair<int, int>> PlaceOf(const Row& row) {
  const std::vector<int> place = NumberList(row.Pos);
  if (place.size() < 2 || place[1] < 1 || place[1] > 3) return std::nullopt;
  return std::pair(place[0], place[1]);
}

template<class Rows>
std::vector<TreeTier> Of(const Rows& rows) {
  std::vector<TreeTier> tiers;
  for (const auto* row : rows) {
    const auto place = PlaceOf(*row);
    if (!place) continue;
    auto tier = std::ranges::find(tiers, place->first, &TreeTier::x);
    if (tier == tiers.end()) tier = tiers.insert(tier, {.x = place->first});
    tier->types[static_cast<size_t>(place->second) - 1] = row->Type;
  }
  std::ranges::stable_sort(tiers, {}, &TreeTier::x);
  return tiers;
}

// `way` says of two things whether the first leads to the second, and if so, how the line between them looks.
template<class F>
std::vector<TreeLink> Links(const TreeTier& tier, const TreeTier& next, const F& way) {
  std::vector<TreeLink> links;
  for (size_t from = 0; from < tier.types.size(); ++from) {
    for (size_t to = 0; to < next.types.size(); ++to) {
      if (tier.types[from] < 1 || next.types[to] < 1) continue;
      const std::optional<TreeWay> line = way(tier.types[from], next.types[to]);
      if (line) links.push_back({static_cast<int>(from) + 1, static_cast<int>(to) + 1, *line});
    }
  }
  return links;
}

}  // namespace TreeTiers
