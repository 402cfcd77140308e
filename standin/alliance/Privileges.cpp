// What membership brings: by the rank, and by what the alliance has built.
#include <algorithm>
#include <set>

#include "data/tables/AllianceTables.h"
#include "data/tables/Cells.h"
#include "standin/Buffs.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/world/Lands.h"
#include "standin/world/Sites.h"

namespace {

Amounts OfRank(Player& player) {
  auto* row = ServerTable<ConfAllianceOfficial>().dict.TryGetValue(Alliances::RankOf(player));
  return Alliances::OwnId(player) > 0 && row ? ToAmounts(row->EffectBuff) : Amounts();
}

// The skills of complete forts and flags. They work for whoever lives on their land, but for the care of the
// wounded, which reaches every member.
Amounts OfLand(Player& player) {
  Amounts buffs;
  if (Alliances::OwnId(player) < 1) return buffs;
  std::set<int> complete;
  for (const pb::PushAllianceBuild& building : Lands::Buildings(player)) {
    const bool isOwn = building.aid() == Alliances::OwnId(player);
    if (isOwn && Sites::IsComplete(player, building.pointid())) complete.insert(building.buildid());
  }
  const bool livesThere = Lands::IsOwnLand(player, player.state.x(), player.state.y());
  for (const ConfAllianceSkill::Item& skill : ServerTable<ConfAllianceSkill>().dict) {
    const auto givenBy = NumberList(skill.AllianceBuilding);
    const bool isThere = skill.AllianceLevel == Alliances::Own(player).level() &&
                         std::ranges::any_of(givenBy, [&](int id) { return complete.contains(id); });
    if (!isThere) continue;
    for (auto [buff, value] : skill.EffectBuff) {
      if (livesThere || buff == Buffs::HealingTime) buffs.emplace_back(buff, value);
    }
  }
  return buffs;
}

constexpr int kRank = 16, kSkill = 19;
const Buffs::Source rank{kRank, OfRank}, land{kSkill, OfLand};

}  // namespace
