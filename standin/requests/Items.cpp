// Buying and using items and resources.
#include <cmath>

#include "data/tables/ItemTables.h"
#include "data/tables/ShopTables.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/requests/Energy.h"
#include "standin/rules/ItemRules.h"
#include "standin/rules/TroopRules.h"

namespace {

// Items are paid for, used and bought here, and what an item does is chosen by its rule's effect
// number. Use and Buy first ask EffectOf whether a function is registered for it, then pay, then
// call it through Apply with the rule's first value, the count, the chosen item and the hero. The
// functions for boxes, resources and energy are in the table further down; other files can
// register their own. Energy isn't counted by a timer: EnergyNow credits the time gone by whenever
// it is asked, so code that reads or changes energy should go through it.
const ItemRule& RuleOf(int id) {
  const ItemRule* rule = ItemRules::Get().items.Find(id);
  if (!rule) throw Refusal("no item row " + std::to_string(id));
  return *rule;
}

pb::RewardMsg GiveEnergy(Player& player, const ItemUse& use) {
  pb::EnergyMsg& energy = EnergyNow(player);
  // EnergyNow has already credited the time gone by, so this adds to the present amount. It may
  // pass energymax: 90 and 50 make 140, even where the limit is 100.
  energy.set_actionenergy(static_cast<int32_t>(energy.actionenergy() + use.value * use.count));
  player.Push(ProtoDef::PUSH_ENERGY_MSG, energy);
  return {};
}

constexpr int kForAPoint = 300;  // seconds

// Talents let it grow back sooner.
void SetPace(Player& player) {
  const int64_t seconds = Buffs::Shorter(player, kForAPoint, Buffs::EnergyTime);
  // This must come before the new pace is set, so that time already past is counted at the old
  // one.
  pb::EnergyMsg& energy = EnergyNow(player);
  if (energy.energyrestore() == seconds) return;
  energy.set_energyrestore(static_cast<int32_t>(seconds));
  player.Push(ProtoDef::PUSH_ENERGY_MSG, energy);
}
const Due pace{SetPace};

// The resource is a template argument because the effects table takes plain functions of player
// and use, with no room for a further parameter.
template<int resource>
pb::RewardMsg GiveResource(Player& player, const ItemUse& use) {
  return player.Reward({{resource, use.value}}, use.count);
}

pb::RewardMsg OpenBox(Player& player, const ItemUse& use) {
  const Amounts* contents = RewardRules::Get().rewards.Find(static_cast<int>(use.value));
  // A reward id without a rule gives an empty reward, not a refusal.
  return contents ? player.Reward(*contents, use.count) : pb::RewardMsg();
}

pb::RewardMsg OpenChosen(Player& player, const ItemUse& use) {
  const Amounts* contents = RewardRules::Get().rewards.Find(static_cast<int>(use.value));
  if (!contents) return {};
  // A copy is made because the rule's own list is shared and mustn't lose entries. Only those of
  // the chosen id stay; a choice that isn't in the box leaves nothing.
  Amounts chosen = *contents;
  std::erase_if(chosen, [&](const auto& entry) { return entry.first != use.chosen; });
  return player.Reward(chosen, use.count);
}

// What it does; refuses an item that does nothing.
ItemEffects::Function EffectOf(const ItemRule& item) {
  auto effect = ItemEffects::Find(item.effect);
  if (!effect) throw Refusal("nothing comes of using " + std::to_string(item.id));
  return effect;
}

pb::RewardMsg Apply(Player& player, const ItemRule& item, int64_t count, int chosen, int64_t hero) {
  // An item without values passes 0. The order follows the fields of ItemUse: value, count,
  // chosen, hero.
  return EffectOf(item)(player,
                        {item.values.empty() ? 0 : item.values[0], count, chosen, static_cast<int>(hero)});
}

int PositiveCount(const pb::ItemSpecMsg& item) {
  if (item.itemcount() < 1) throw Refusal("a count below 1");
  return item.itemcount();
}

pb::RewardMsg Use(Player& player, const pb::BuildingReqMsg& request) {
  const ItemRule& item = RuleOf(request.item1().itemid());
  int count = PositiveCount(request.item1());
  // Called only for its refusal, so that an item without an effect is turned down before it is
  // paid for.
  EffectOf(item);
  Amounts cost{{item.id, 1}};
  // A locked item takes one key each: three of them cost three items and three keys.
  if (item.key > 0) cost.emplace_back(item.key, 1);
  player.Pay(cost, count);
  return Apply(player, item, count, request.itemid(), request.id());
}

pb::EmptyResp Compose(Player& player, const pb::Key2ValueInt32& request) {
  const ItemRule& item = RuleOf(request.key());
  constexpr int kCompose = 1051074;
  // The item only leads to the recipe, through its first value. What is paid is the recipe's
  // Condition, as many times as the request's value says.
  auto* recipe = item.effect == kCompose && !item.values.empty()
                     ? ServerTable<ConfItemCompose>().dict.TryGetValue(static_cast<int>(item.values[0]))
                     : nullptr;
  if (!recipe || request.value() < 1) throw Refusal("nothing is made from " + std::to_string(item.id));
  player.Pay(ToAmounts(recipe->Condition), request.value());
  player.Give(ToAmounts(recipe->Target), request.value());
  return {};
}

pb::RewardMsg Buy(Player& player, const pb::BuildingReqMsg& request) {
  auto* row = ServerTable<ConfShopQuick>().dict.TryGetValue(request.itemid());
  if (!row) throw Refusal("no quick shop sells " + std::to_string(request.itemid()));
  // With the flag set, the goods are used at once and never enter the bag; the rule is then looked
  // up and its effect checked before payment. Otherwise they are given as a reward.
  const ItemRule* item = request.isimmediately() ? &RuleOf(row->ItemId) : nullptr;
  if (item) EffectOf(*item);
  player.Pay(ToAmounts(row->Price));
  return item ? Apply(player, *item, row->Num, 0, request.id()) : player.Reward({{row->ItemId, row->Num}});
}

pb::EmptyResp BuyMissing(Player& player, const pb::PurchaseFasterMsg& request) {
  const pb::UserResourceMsg& wanted = request.resource();
  Amounts bought{
      {1000001, wanted.food()}, {1000002, wanted.wood()}, {1000003, wanted.stone()}, {1000004, wanted.ore()}};
  for (const pb::ItemSpecMsg& item : request.item()) bought.emplace_back(item.itemid(), item.itemcount());
  double price = 0;
  for (const auto& [id, amount] : bought) price += player.Price(id, amount);
  // Prices are added up as fractions and rounded up once at the end: three parts of 0.4 make 1.2
  // and cost 2, where rounding each would cost 3.
  player.Pay({{Player::Gold, static_cast<int64_t>(std::ceil(price))}});
  player.Give(bought);
  return {};
}

pb::ItemSpecMsg BuyInShop(Player& player, const pb::BuildingReqMsg& request) {
  const pb::ItemSpecMsg& order = request.item1();
  auto* row = ServerTable<ConfShop>().dict.TryGetValue(order.itemid());
  if (!row) throw Refusal("the shop has no row " + std::to_string(order.itemid()));
  const int count = PositiveCount(order);
  // The count is applied to price and goods alike: three orders of a row with a Num of 5 cost
  // three times the price and bring 15.
  player.Pay(ToAmounts(row->Price), count);
  player.Give({{row->ItemId, row->Num}}, count);
  return order;
}

void Begin(Player& player) {
  for (const auto& [id, item] : ItemRules::Get().items) player.Give(id, 5);
  // Called for its side effect: the first call creates the energy record, filled to the whole.
  EnergyNow(player);
}

const Beginning beginning{"items", Begin};

// The key is the effect number from the item's rule, not the item's id. An effect missing from
// every such table makes EffectOf refuse the item.
const ItemEffects effects{
    {1050001, GiveResource<1050001>},
    {1051000, GiveResource<1000000>},
    {1051001, GiveResource<1000001>},
    {1051002, GiveResource<1000002>},
    {1051003, GiveResource<1000003>},
    {1051004, GiveResource<1000004>},
    {1051005, GiveResource<1000005>},
    {1051007, GiveResource<1000007>},
    {1051008, GiveResource<1000008>},
    {1051009, GiveResource<1000009>},
    {1051030, OpenBox},
    {1051073, OpenBox},
    {1051071, OpenChosen},
    {1051042, GiveEnergy},
};

// Two requests lead to Use, since it passes on the chosen item in either case and only OpenChosen
// looks at it.
const Requests requests{
    {ProtoDef::C2S_ITEMSHOP_BUY, BuyInShop}, {ProtoDef::RESOURCE_BUY, BuyMissing},
    {ProtoDef::C2S_ITEM_BUY, Buy},           {ProtoDef::C2S_ITEM_USE, Use},
    {ProtoDef::C2S_ITEM_USERSEL, Use},       {ProtoDef::ITEM_COMPOSE, Compose},
};

}  // namespace

// ---- the tester's commands

namespace {

std::string GiveSome(Player& player, std::istringstream& words) {
  static const std::map<std::string, int> names{
      {"gold", 1000000}, {"food", 1000001}, {"wood", 1000002}, {"stone", 1000003}, {"iron", 1000004}};
  std::string what, count;
  words >> what >> count;
  if (what == "item" && count == "all") {
    for (const auto& [id, item] : ItemRules::Get().items) player.Give(id, 100);
    return "ok";
  }
  auto name = names.find(what);
  // A word that isn't a known name must be a numeric id. std::stoi and std::stoll throw on
  // anything else, which includes a missing count, and this happens before anything is given.
  const int id = name == names.end() ? std::stoi(what) : name->second;
  const int64_t number = std::stoll(count);
  player.Give(id, number);
  player.GivePower(static_cast<int64_t>(TroopRules::PowerOf(id, number)));  // of soldiers, as if trained
  return "ok";
}

const Command addCommand{"add", "add gold 5000, add item all, add 1040001 3: gives so much of it", GiveSome};

}  // namespace

pb::EnergyMsg& EnergyNow(Player& player) {
  constexpr int kAction = 1;
  auto& energies = *player.state.mutable_energylist()->mutable_energylist();
  auto known = std::ranges::find(energies, kAction, &pb::EnergyMsg::energytype);
  pb::EnergyMsg& energy = known == energies.end() ? *energies.Add() : *known;
  // Type 0 is the default of a message just added, so this block runs once, for a new record.
  // Without it the loop-free growth below would start from time 0.
  if (energy.energytype() == 0) {
    constexpr int kWhole = 100;
    energy.set_energytype(kAction);
    energy.set_actionenergy(kWhole);
    energy.set_energymax(kWhole);
    energy.set_energysynctime(static_cast<int32_t>(player.now));
    energy.set_energyrestorepoint(1);
    energy.set_energyrestore(kForAPoint);
  }
  // Only whole steps count. With a pace of 300 seconds and 750 gone by, there are 2 steps. The
  // lower bound of 1 prevents a division by zero.
  const int64_t steps = (player.now - energy.energysynctime()) / std::max(energy.energyrestore(), 1);
  const int64_t grown = energy.actionenergy() + steps * energy.energyrestorepoint();
  // Growth stops at energymax, but energy above it isn't cut: 95 with 10 steps of one point
  // becomes 100, while 140 from items stays 140.
  energy.set_actionenergy(static_cast<int32_t>(
      std::max<int64_t>(energy.actionenergy(), std::min<int64_t>(grown, energy.energymax()))));
  // The time moves on by the steps counted, not to now, so the 150 seconds left over from 750
  // count towards the next point. It moves on at full energy as well, so no time is saved up for
  // later.
  energy.set_energysynctime(static_cast<int32_t>(energy.energysynctime() + steps * energy.energyrestore()));
  return energy;
}
