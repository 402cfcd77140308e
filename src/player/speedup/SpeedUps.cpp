/*
 * Turns the ids of a queue's speed-ups into entries of type and seconds, and works out which entry
 * to offer and how many uses of it. Of builds the list that the other methods take; as it keeps
 * only entries with a positive Value, the divisions by Value are sound on its results. Preselected
 * builds on GetDefaultItem and GetDefaultCountAndMaxCount. The pointers handed out point into the
 * caller's list, so they last only as long as that list stays unchanged.
 */
#include "player/speedup/SpeedUps.h"

#include <algorithm>
#include <tuple>

#include "data/ConfigLoader.h"
#include "data/tables/EquipmentTables.h"
#include "engine/text/Text.h"
#include "player/BuffDef.h"
#include "player/UserQueueMsg.h"
#include "player/UserResource.h"

namespace {

// The value of the first effect in "effect,value;effect,value" that speeds up any queue.
int SpeedOfSkill(std::string_view skill) {
  // Effects that speed up one kind of queue are passed over, as are entries without a value. With
  // no match the result is 0, and Of then drops the artifact.
  for (const std::vector<int>& effect : NumberLists(skill)) {
    if (effect.size() > 1 && effect[0] == BuffDef::COMMON_SPEED_UP) return effect[1];
  }
  return 0;
}

}  // namespace

// An id is looked up as an item first and as an artifact only if there is no such item. Where
// neither fits, or the item's effect lies outside the range of speed-up buffs, Type and Value stay
// 0.
SpeedUpItemData::SpeedUpItemData(int id) : Id(id) {
  if (auto* item = UserResource::GetItemData(id)) {
    std::vector<int> effect = NumberList(item->EffectBuff);
    if (effect.size() < 2 || effect[0] < BuffDef::COMMON_SPEED_UP || effect[0] > BuffDef::CURE_SPEED_UP)
      return;
    Type = effect[0] == BuffDef::COMMON_SPEED_UP ? AnyQueue : OneKindOfQueue;
    Value = effect[1];
  } else if (auto* artifact = ConfigLoader::Row<ConfArtifact>(id)) {
    Type = Artifact;
    Value = SpeedOfSkill(artifact->Skill);
  }
}

int SpeedUpItemData::Owned() const {
  return Type == Artifact ? 1 : UserResource::instance().GetItemAmout(Id);
}

std::vector<SpeedUpItemData> SpeedUps::Of(UserQueueMsg& queue) {
  std::vector<SpeedUpItemData> list;
  for (int id : queue.GetOwnSpeedUpItem()) {
    if (SpeedUpItemData item(id); item.Value > 0) list.push_back(item);
  }
  // False sorts before true, so artifacts lead. Equal entries keep the order in which the queue
  // named them.
  std::ranges::stable_sort(list, {}, [](const SpeedUpItemData& item) {
    return std::tuple(item.Type != SpeedUpItemData::Artifact, item.Value, item.Type);
  });
  return list;
}

const SpeedUpItemData* SpeedUps::GetDefaultItem(const std::vector<SpeedUpItemData>& list, int seconds) {
  // The first part of the key puts all that fit before all that overshoot, the second takes the
  // nearest, the third prefers the lower Kind. For 400 seconds, 300 wins over 450 although 450 is
  // nearer; for 200 seconds, 300 wins as the smallest overshoot.
  auto best = std::ranges::min_element(list, {}, [seconds](const SpeedUpItemData& item) {
    return std::tuple(item.Value > seconds, std::abs(item.Value - seconds), item.Type);
  });
  return best == list.end() ? nullptr : &*best;
}

SpeedUps::Counts SpeedUps::GetDefaultCountAndMaxCount(const std::vector<SpeedUpItemData>& list,
                                                      const SpeedUpItemData& item, int seconds) {
  int owned = item.Owned();
  Counts counts;
  // Rounded up for the most, down for the choice. For 1000 seconds, items of 300 and 5 owned, most
  // is 4 and chosen starts at 3. Chosen is at least 1, even if a single use overshoots.
  counts.most = std::min((seconds + item.Value - 1) / item.Value, owned);
  counts.chosen = std::max(std::min(seconds / item.Value, owned), 1);
  // What is left is best covered by one more of the same.
  int rest = seconds - counts.chosen * item.Value;
  // In that example 100 seconds are left. If 300 is the smallest in the list, a fourth is added;
  // with a 60 in the list, that fits the rest better and chosen stays 3.
  if (counts.chosen < counts.most && rest >= 1 && *GetDefaultItem(list, rest) == item) ++counts.chosen;
  return counts;
}

const SpeedUpItemData* SpeedUps::Preselected(const std::vector<SpeedUpItemData>& list, int seconds) {
  const SpeedUpItemData* chosen = GetDefaultItem(list, seconds);
  if (!chosen) return nullptr;
  // Taken before the loop, so the sum looked for stays the same when chosen changes. For 500
  // seconds with two of 300 and one of 600, the 300 is the default, two of them make 600, and the
  // single 600 may replace it.
  const int together = GetDefaultCountAndMaxCount(list, *chosen, seconds).chosen * chosen->Value;
  for (const SpeedUpItemData& item : list) {
    // AnyQueue gives way to every type, OneKindOfQueue to all but AnyQueue, and an artifact to
    // none. This spares the items with the wider use.
    bool isBetter =
        chosen->Type == SpeedUpItemData::AnyQueue ||
        (chosen->Type == SpeedUpItemData::OneKindOfQueue && item.Type != SpeedUpItemData::AnyQueue);
    if (item.Value == together && isBetter) chosen = &item;
  }
  return chosen;
}
