/*
 * Moves resources between the player's stores, the wagons of Cargo and a set of shelves kept with
 * the player. To store, LoadToStore takes payment and loads, Store empties the wagon onto the
 * shelves, and Return gives back whatever is still on it. To fetch, LoadToFetch takes from the
 * shelves before the march leaves, Fetch marks the march with a stroke, and Return pays out only
 * with that mark. The day's count goes up at departure, and Return lowers it again for goods that
 * weren't delivered.
 */
#include "standin/world/Depot.h"

#include <algorithm>

#include "data/tables/AllianceTables.h"
#include "net/ProtoDef.h"
#include "proto/GeneralMsg.pb.h"
#include "standin/DayCounts.h"
#include "standin/Requests.h"
#include "standin/RoleDatas.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/mail/MarchReports.h"
#include "standin/world/Cargo.h"
#include "standin/world/Lands.h"
#include "standin/world/Marches.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

constexpr int kFood = 1000001, kKinds = 4;
constexpr int kStoredInAll = 35, kStoredToday = 20;  // the client's counters

pb::RewardMsg& Shelves(Player& player) {
  pb::RewardMsg& goods = *player.Kept<pb::WareHouseFetchResp>().mutable_storeinfo();
  // Entries are added in the order of their ids, so that id minus kFood is also the index. Add and
  // LoadToFetch rely on this. With two entries present, 1000003 and 1000004 are appended.
  while (goods.itemlist_size() < kKinds) {
    const int id = kFood + goods.itemlist_size();
    goods.add_itemlist()->set_itemid(id);
  }
  return goods;
}

// A sign of -1 takes goods off. Nothing here compares with the stock, so the caller must do it
// first.
void Add(Player& player, const pb::RewardMsg& more, int sign) {
  for (const pb::ItemSpecMsg& one : more.itemlist()) {
    pb::ItemSpecMsg& kept = *Shelves(player).mutable_itemlist(one.itemid() - kFood);
    kept.set_itemcount(kept.itemcount() + sign * one.itemcount());
  }
}

int64_t StoredToday(Player& player) {
  return DayCounts::Of(player, kStoredToday).value();
}

void Tell(Player& player) {
  const int64_t weight = Cargo::WeightOf(Shelves(player));
  // Writes the counter only when the weight on the shelves differs from it.
  if (RoleDatas::Of(player, kStoredInAll).value() != weight) RoleDatas::Set(player, kStoredInAll, weight);
}

void NeedOwn(Player& player, const March& march) {
  const Point& target = march.targetpointinfo();
  // The test against 1 comes first, since a target without an alliance would otherwise match a
  // player whose own id is 0 too.
  if (target.allianceid() < 1 || target.allianceid() != Lands::Own(player))
    throw Refusal("not the alliance's");
  if (target.level() < 1) throw Refusal("the warehouse isn't built yet");
}

// What a member of the others keeps there. Not everybody does.
pb::RewardMsg KeptBy(const pb::AllianceMemberInfo& member) {
  pb::RewardMsg goods;
  if (member.uid() % 3 == 0) return goods;
  for (int kind = 0; kind < kKinds; ++kind) {
    pb::ItemSpecMsg& one = *goods.add_itemlist();
    one.set_itemid(kFood + kind);
    // The first two kinds are there at every level, the third needs level 15 and the fourth level
    // 20.
    const bool hasIt = kind < 2 || member.maincitylevel() >= 5 + 5 * kind;
    // Worked out from the uid alone, so the list shows the same amounts each time. Uid 100 gives
    // 100 % 40 * 1000 = 20000 of the first kind, and 50 % 40 * 1000 / 2 = 5000 of the second.
    one.set_itemcount(hasIt ? static_cast<int>(member.uid() / (kind + 1) % 40 * 1000 / (kind + 1)) : 0);
  }
  return goods;
}

const Beginning counters{"warehouse", [](Player& player) {
                           RoleDatas::Of(player, kStoredInAll);
                           DayCounts::Of(player, kStoredToday);
                         }};
// Nothing of his stays in an alliance that he has left.
const AllianceBeginning moved{Depot::Empty};
const Due tell{Tell};

}  // namespace

const pb::RewardMsg& Depot::Stored(Player& player) {
  return Shelves(player);
}

pb::WareHouseInfoListResp Depot::All(Player& player) {
  pb::WareHouseInfoListResp all;
  for (const pb::AllianceMemberInfo& member : Alliances::Members(player)) {
    const pb::RewardMsg goods = member.uid() == player.state.gameuid() ? Shelves(player) : KeptBy(member);
    // Members with nothing stored get no row, and that goes for the player himself too.
    if (Cargo::WeightOf(goods) < 1) continue;
    pb::WareHouseInfoPlayer& one = *all.add_players();
    *one.mutable_player() = Alliances::ProfileOf(player, member, Alliances::Own(player));
    *one.mutable_storeinfo() = goods;
  }
  return all;
}

void Depot::Empty(Player& player) {
  for (pb::ItemSpecMsg& one : *Shelves(player).mutable_itemlist()) {
    if (one.itemcount() > 0) player.Give(one.itemid(), one.itemcount());
    // Set to zero after the giving, so that a second call gives nothing more.
    one.set_itemcount(0);
  }
}

// ---- marches

void Depot::LoadToStore(Player& player, March& march, const pb::WorldMarchReq& order) {
  NeedOwn(player, march);
  const int64_t weight = Cargo::WeightOf(order.reward());
  auto* limits = ServerTable<ConfAllianceLevel>().dict.TryGetValue(Alliances::Own(player).level());
  const int64_t stored = Cargo::WeightOf(Shelves(player));
  if (weight < 1) throw Refusal("nothing to store");
  // Reaching a limit exactly is allowed: with 900 of 1000 stored today, 100 more pass and 101
  // don't. All refusals come before Pay, so a refused order costs nothing.
  if (!limits || StoredToday(player) + weight > limits->WarehouseDaliy ||
      stored + weight > limits->WarehouseTotal) {
    throw Refusal("more than he may store");
  }
  Amounts goods;
  for (const pb::ItemSpecMsg& one : order.reward().itemlist())
    goods.emplace_back(one.itemid(), one.itemcount());
  player.Pay(goods);
  DayCounts::Set(player, kStoredToday, StoredToday(player) + weight);
  Cargo::Load(player, march, order.reward());
}

void Depot::Store(Player& player, March& march, const Point& target) {
  // The level is looked at again on arrival. Without a warehouse the goods stay on the wagon, and
  // Return gives them back to the player.
  if (target.level() > 0) {
    const pb::RewardMsg goods = Cargo::Unload(player, march);
    Add(player, goods, 1);
    MarchReports::Deliver(player, march, goods);
  }
  Marches::TurnBack(player, march);
}

// The goods are set aside at once, so that no two marches fetch the same.
void Depot::LoadToFetch(Player& player, March& march, const pb::WorldMarchReq& order) {
  NeedOwn(player, march);
  // WeightOf throws for ids below the first resource, which would give a negative index into the
  // shelves further down.
  if (Cargo::WeightOf(order.reward()) < 1) throw Refusal("nothing to fetch");
  for (const pb::ItemSpecMsg& one : order.reward().itemlist()) {
    if (Shelves(player).itemlist(one.itemid() - kFood).itemcount() < one.itemcount()) {
      throw Refusal("he hasn't stored so much");
    }
  }
  Add(player, order.reward(), -1);
  Cargo::Load(player, march, order.reward());
}

void Depot::Fetch(Player& player, March& march, const Point&) {
  march.set_strokes(1);  // it carries something home
  Marches::TurnBack(player, march);
}

// Whoever was called back before he came there has fetched nothing, and stored nothing.
void Depot::Return(Player& player, const March& march) {
  // Without the stroke from Fetch the goods go back on the shelves they were taken from, not to
  // the player.
  if (march.type() == March::WAREHOUSE_FETCH && march.strokes() != 1) {
    return Add(player, Cargo::Unload(player, march), 1);
  }
  const pb::RewardMsg goods = Cargo::Unload(player, march);
  if (march.type() == March::WAREHOUSE_FETCH) MarchReports::Deliver(player, march, goods);
  if (march.type() == March::WAREHOUSE_STORE) {
    // After a delivery the wagon is empty and weighs 0, so the count stays. An undelivered load of
    // 300 lowers it by 300, but never below 0.
    DayCounts::Set(player, kStoredToday, std::max<int64_t>(StoredToday(player) - Cargo::WeightOf(goods), 0));
  }
  for (const pb::ItemSpecMsg& one : goods.itemlist()) player.Give(one.itemid(), one.itemcount());
}
