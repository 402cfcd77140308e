/*
 * Keeps what marches carry in a list stored with the player, one entry per load, tagged with the
 * march's id. Load appends an entry, and Unload takes the first match out of the list, so a second
 * Unload of the same load yields nothing. BringHome gives the player whatever Unload hands back.
 */
#include "standin/world/Cargo.h"

#include <algorithm>

#include "data/tables/Cells.h"
#include "proto/db.pb.h"
#include "standin/Rules.h"

namespace {

auto& Wagons(Player& player) {
  return *player.Kept<pb::DBMarketRewards>().mutable_rewards();
}

}  // namespace

int64_t Cargo::WeightOf(const pb::RewardMsg& goods) {
  constexpr int kFood = 1000001;
  const std::vector<int> weights = NumberList(Parameter("ResLoad"));
  int64_t weight = 0;
  for (const pb::ItemSpecMsg& one : goods.itemlist()) {
    // Weights are looked up by distance from the first id: 1000003 gives 2 and so the third number
    // of ResLoad.
    const int kind = one.itemid() - kFood;
    if (kind < 0 || kind >= std::ssize(weights) || one.itemcount() < 0) throw Refusal("no such goods");
    weight += int64_t{one.itemcount()} * weights[static_cast<size_t>(kind)];
  }
  return weight;
}

void Cargo::Load(Player& player, const March& march, const pb::RewardMsg& goods) {
  pb::MarketReward& wagon = *Wagons(player).Add();
  wagon.set_uid(march.marchid());
  *wagon.mutable_reward() = goods;
}

pb::RewardMsg Cargo::Unload(Player& player, const March& march) {
  auto& wagons = Wagons(player);
  auto own = std::ranges::find(wagons, march.marchid(), &pb::MarketReward::uid);
  if (own == wagons.end()) return {};
  pb::RewardMsg goods = own->reward();
  wagons.erase(own);
  return goods;
}

void Cargo::BringHome(Player& player, const March& march) {
  const pb::RewardMsg goods = Unload(player, march);
  for (const pb::ItemSpecMsg& one : goods.itemlist()) player.Give(one.itemid(), one.itemcount());
}
