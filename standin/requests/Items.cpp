// Buying and using items and resources.
#include <cmath>

#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/DailyTrain.pb.h"
#include "standin/Requests.h"

namespace {

enum Effect {
  AddResource = 1051000,  // and the nine after it, in the order of the resources' ids
  LastResource = 1051009,
  RewardBox = 1051030,
  AddEnergy = 1051042,
  ChosenBox = 1051071,
  RandomBox = 1051073,
};

constexpr int FirstResource = 1000000;

const ItemRule& RuleOf(int id) {
  const ItemRule* rule = Rules::Get().Item(id);
  if (!rule) throw Refusal("no item row " + std::to_string(id));
  return *rule;
}

void GiveEnergy(Player& player, int64_t amount) {
  constexpr int Action = 1;
  for (pb::EnergyMsg& energy : *player.state.mutable_energylist()->mutable_energylist()) {
    if (energy.energytype() != Action) continue;
    int64_t periods =
        energy.energyrestore() > 0 ? (player.now - energy.energysynctime()) / energy.energyrestore() : 0;
    int64_t grown = energy.actionenergy() + periods * energy.energyrestorepoint();
    int64_t current = std::max<int64_t>(energy.actionenergy(), std::min<int64_t>(grown, energy.energymax()));
    energy.set_actionenergy(static_cast<int32_t>(current + amount));
    energy.set_energysynctime(static_cast<int32_t>(player.now));
    player.Push(ProtoDef::PUSH_ENERGY_MSG, energy);
  }
}

// What so many of an item do. Effects that no rule is known for use the item up and do nothing more.
pb::RewardMsg Apply(Player& player, const ItemRule& item, int64_t count, int chosen) {
  int64_t value = item.values.empty() ? 0 : item.values[0];
  if (item.effect >= AddResource && item.effect <= LastResource) {
    return player.Reward({{FirstResource + item.effect - AddResource, value}}, count);
  }
  if (item.effect == AddEnergy) GiveEnergy(player, value * count);
  if (item.effect != RewardBox && item.effect != ChosenBox && item.effect != RandomBox) return {};
  auto box = Rules::Get().rewards.find(static_cast<int>(value));
  if (box == Rules::Get().rewards.end()) return {};
  Amounts contents = box->second;
  if (item.effect == ChosenBox)
    std::erase_if(contents, [=](const auto& entry) { return entry.first != chosen; });
  return player.Reward(contents, count);
}

int PositiveCount(const pb::ItemSpecMsg& item) {
  if (item.itemcount() < 1) throw Refusal("a count below 1");
  return item.itemcount();
}

pb::RewardMsg Use(Player& player, const pb::BuildingReqMsg& request) {
  const ItemRule& item = RuleOf(request.item1().itemid());
  int count = PositiveCount(request.item1());
  player.Pay({{item.id, 1}}, count);
  return Apply(player, item, count, request.itemid());
}

pb::RewardMsg Buy(Player& player, const pb::BuildingReqMsg& request) {
  const ItemRule& item = RuleOf(request.itemid());
  player.PayItem(item.id, true);
  return request.isimmediately() ? Apply(player, item, 1, 0) : player.Reward({{item.id, 1}});
}

pb::EmptyResp BuyMissing(Player& player, const pb::PurchaseFasterMsg& request) {
  const pb::UserResourceMsg& wanted = request.resource();
  Amounts bought{
      {1000001, wanted.food()}, {1000002, wanted.wood()}, {1000003, wanted.stone()}, {1000004, wanted.ore()}};
  for (const pb::ItemSpecMsg& item : request.item()) bought.emplace_back(item.itemid(), item.itemcount());
  double price = 0;
  for (const auto& [id, amount] : bought) price += player.Price(id, amount);
  player.Pay({{Player::Gold, static_cast<int64_t>(std::ceil(price))}});
  player.Give(bought);
  return {};
}

pb::RewardMsg BuyFrom(Player& player, const std::map<int, ShopRule>& shop, const pb::ItemSpecMsg& request) {
  auto rule = shop.find(request.itemid());
  if (rule == shop.end()) throw Refusal("the shop has no row " + std::to_string(request.itemid()));
  int count = PositiveCount(request);
  player.Pay(rule->second.price, count);
  return player.Reward(rule->second.goods, count);
}

// What was bought of a row before, and now.
template<class Rows>
void Record(Rows& rows, const pb::ItemSpecMsg& bought) {
  for (pb::ItemSpecMsg& row : rows) {
    if (row.itemid() == bought.itemid()) return row.set_itemcount(row.itemcount() + bought.itemcount());
  }
  *rows.Add() = bought;
}

pb::ItemSpecMsg BuyInShop(Player& player, const pb::BuildingReqMsg& request) {
  BuyFrom(player, Rules::Get().shop, request.item1());
  return request.item1();
}

pb::ItemSpecMsg BuyInVipShop(Player& player, const pb::BuildingReqMsg& request) {
  BuyFrom(player, Rules::Get().vipShop, request.item1());
  Record(*player.Kept<pb::VipShopRecordMsg>().mutable_pair(), request.item1());
  return request.item1();
}

pb::VipShopRecordMsg VipRecord(Player& player, const pb::EmptyReq&) {
  return player.Kept<pb::VipShopRecordMsg>();
}

pb::RewardMsg BuyInTrainingShop(Player& player, const pb::ItemSpecMsg& request) {
  pb::RewardMsg reward = BuyFrom(player, Rules::Get().trainingShop, request);
  Record(*player.Kept<pb::DailyTrainShopRecordRsp>().mutable_pair(), request);
  return reward;
}

pb::DailyTrainShopRecordRsp TrainingRecord(Player& player, const pb::EmptyReq&) {
  return player.Kept<pb::DailyTrainShopRecordRsp>();
}

const Requests requests{
    {ProtoDef::C2S_ITEMSHOP_BUY, BuyInShop},
    {ProtoDef::C2S_VIPSHOP_BUY, BuyInVipShop},
    {ProtoDef::C2S_VIP_SHOPRECORD, VipRecord},
    {ProtoDef::DailyTrainShopBuy, BuyInTrainingShop},
    {ProtoDef::DailyTrainShopRecord, TrainingRecord},
    {ProtoDef::RESOURCE_BUY, BuyMissing},
    {ProtoDef::C2S_ITEM_BUY, Buy},
    {ProtoDef::C2S_ITEM_USE, Use},
    {ProtoDef::C2S_ITEM_USERSEL, Use},
};

}  // namespace
