// Statues. Each player owns an eagle and a bull; the client hears only of their buffs.
#include "data/tables/BuildingTables.h"
#include "standin/Buffs.h"
#include "standin/Rules.h"

namespace {

constexpr int Statue = 27;
constexpr int kOwned[] = {1780101, 1780201};

Amounts OfStatues(const Player&) {
  Amounts buffs;
  for (int id : kOwned) {
    auto* statue = ServerTable<ConfWallDecor>().dict.TryGetValue(id);
    if (!statue) continue;
    for (auto [buff, value] : statue->EffectBuff) buffs.emplace_back(buff, value);
  }
  return buffs;
}

const Buffs::Source statues{Statue, OfStatues};

}  // namespace
