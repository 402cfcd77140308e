// The player's VIP level and how long it counts, its boxes and its shop.
#include <algorithm>

#include "data/tables/ShopTables.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Commands.h"
#include "standin/LimitedShop.h"
#include "standin/Payment.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/rules/ItemRules.h"

namespace {

// Adds value times count to the points he holds and spends them on levels one after another. If
// level 1 asks 100 and level 2 asks 300, a lord of level 1 with 50 points who gets 400 has 450,
// pays 100 and then 300, and stands at level 3 with 50 left.
pb::RewardMsg GivePoints(Player& player, const ItemUse& use) {
  const auto& levels = ServerTable<ConfVip>().dict;
  pb::UserGeneralMsg& lord = *player.state.mutable_general();
  int64_t points = lord.vippoints() + use.value * use.count;
  // The row of the next level must exist, so at the top level the loop ends and further points
  // just pile up.
  while (levels.TryGetValue(lord.viplevel() + 1)) {
    auto* level = levels.TryGetValue(lord.viplevel());
    int needed = level ? level->Exp : 0;  // the first points make him a VIP
    if (points < needed) break;
    points -= needed;
    lord.set_viplevel(lord.viplevel() + 1);
  }
  lord.set_vippoints(points);
  player.Push(ProtoDef::PUSH_USERGENERAL_UPDATE, lord);
  return {};
}

pb::RewardMsg GiveTime(Player& player, const ItemUse& use) {
  pb::UserGeneralMsg& lord = *player.state.mutable_general();
  // Time still running is prolonged, while time that is over counts from now. An hour's item used
  // a day after the end so gives the full hour.
  int64_t from = std::max<int64_t>(lord.vipexpiretime(), player.now);
  lord.set_vipexpiretime(Player::Moment(from + use.value * use.count));
  player.Push(ProtoDef::PUSH_USERGENERAL_UPDATE, lord);
  return {};
}

// His level counts while there is time left.
Amounts OfVip(const Player& player) {
  const pb::UserGeneralMsg& lord = player.state.general();
  auto* level = ServerTable<ConfVip>().dict.TryGetValue(lord.viplevel());
  return level && lord.vipexpiretime() > player.now ? ToAmounts(level->EffectBuff) : Amounts();
}

constexpr int kDay = 86400;

int32_t NextMidnight(const Player& player) {
  // The division drops the hours of the day that has begun: at 100000 it gives day 1, so the
  // result is 172800. At midnight itself the result is a full day later.
  return Player::Moment((player.now / kDay + 1) * kDay);
}

const ConfVip::Item& LevelOf(int level) {
  auto* row = ServerTable<ConfVip>().dict.TryGetValue(level);
  if (!row) throw Refusal("no VIP level " + std::to_string(level));
  return *row;
}

// A reward without an entry is empty, not a refusal.
Amounts Contents(int reward) {
  const Amounts* contents = RewardRules::Get().rewards.Find(reward);
  return contents ? *contents : Amounts();
}

// ---- the boxes

pb::RewardMsg OpenFreeBox(Player& player, const pb::EmptyReq&) {
  pb::UserGeneralMsg& lord = *player.state.mutable_general();
  if (lord.vipexpiretime() <= player.now) throw Refusal("his VIP time is over");
  if (lord.vipnextrewardtime() > player.now) throw Refusal("the box comes again tomorrow");
  // The box is bound to the day and not to 24 hours: opened an hour before midnight, it can be
  // opened again an hour later.
  lord.set_vipnextrewardtime(NextMidnight(player));
  player.Push(ProtoDef::PUSH_USERGENERAL_UPDATE, lord);
  return player.Reward(Contents(LevelOf(lord.viplevel()).Reward));
}

// The chest brings more for each day in a row, up to a week.
pb::VipPointRewardMsg TakePoints(Player& player, const pb::EmptyReq&) {
  pb::UserGeneralMsg& lord = *player.state.mutable_general();
  if (lord.vipnextpointtime() > player.now) throw Refusal("the points come again tomorrow");
  // The stored time is the midnight after the last chest. Taken on day 10, it is the start of day
  // 11, and all of day 11 lies less than a day after it. From the start of day 12 the difference
  // is 86400 or more, and the streak begins again at 1.
  const bool isInRow = player.now - lord.vipnextpointtime() < kDay;
  lord.set_loginstreak(isInRow ? lord.loginstreak() + 1 : 1);
  lord.set_vipnextpointtime(NextMidnight(player));
  // Day 1 brings 10, day 3 brings 30, and day 7 and later bring 70. The streak itself goes on
  // counting past 7.
  auto points = [](int days) { return 10 * std::min(days, 7); };
  pb::VipPointRewardMsg reply;
  reply.set_currentpoint(points(lord.loginstreak()));
  reply.set_loginsteak(lord.loginstreak());
  reply.set_nextdaypoint(points(lord.loginstreak() + 1));
  // Comes after the streak and the next time are set, because GivePoints pushes the lord to the
  // client and so carries them along. It may also raise his level.
  GivePoints(player, {.value = reply.currentpoint(), .count = 1, .chosen = 0});
  return reply;
}

// ---- the shop

using Shop = LimitedShop<ConfShopVip, pb::VipShopRecordMsg>;

pb::VipShopRecordMsg ShopRecord(Player& player, const pb::EmptyReq&) {
  return Shop::Today(player);
}

pb::ItemSpecMsg BuyInShop(Player& player, const pb::BuildingReqMsg& request) {
  auto* row = ServerTable<ConfShopVip>().dict.TryGetValue(request.item1().itemid());
  const pb::UserGeneralMsg& lord = player.state.general();
  // Without VIP time the shop is closed whatever his level. An item that has no row passes here
  // and is left to Shop::Buy.
  if (lord.vipexpiretime() <= player.now || (row && lord.viplevel() < row->Unlock)) {
    throw Refusal("his VIP is too low");
  }
  Shop::Buy(player, request.item1());
  return request.item1();
}

const Requests requests{
    {ProtoDef::VIP_GET_FREE, OpenFreeBox},
    {ProtoDef::VIP_GET_POINT, TakePoints},
    {ProtoDef::C2S_VIP_SHOPRECORD, ShopRecord},
    {ProtoDef::C2S_VIPSHOP_BUY, BuyInShop},
};

// ---- for testers

std::string SetVip(Player& player, std::istringstream& words) {
  pb::UserGeneralMsg& lord = *player.state.mutable_general();
  int level = 1;
  int64_t seconds = kDay;
  // Words left out keep the defaults above, so a level alone lasts for a day.
  words >> level >> seconds;
  // LevelOf refuses an unknown level before anything of the lord is changed.
  lord.set_viplevel(LevelOf(level).Id);
  // Counts from now and replaces the time he had, unlike GiveTime, which adds to it.
  lord.set_vipexpiretime(Player::Moment(player.now + seconds));
  player.Push(ProtoDef::PUSH_USERGENERAL_UPDATE, lord);
  return "ok";
}

// Nobody is below the first level.
const Beginning beginning{"vip", [](Player& player) {
                            pb::UserGeneralMsg& lord = *player.state.mutable_general();
                            lord.set_viplevel(std::max(lord.viplevel(), 1));
                          }};

const Command vipCommand{"vip", "vip 3 3600: level 3, for an hour", SetVip};

constexpr int kVip = 10;
const Buffs::Source vip{kVip, OfVip};
const ItemEffects effects{{1051028, GivePoints}, {1051029, GiveTime}};

}  // namespace

// Finds the level that has this box in Exchange and notes the sale with the lord. The contents are
// returned and not given here, so handing them out is up to the caller.
Amounts SellVipBox(Player& player, int id) {
  for (const ConfVip::Item& level : ServerTable<ConfVip>().dict) {
    if (level.Exchange != id) continue;
    pb::UserGeneralMsg& lord = *player.state.mutable_general();
    pb::ItemSpecMsg& bought = *lord.add_vipbundlerecord();
    // The record holds the level's id, not the id of the box.
    bought.set_itemid(level.Id);
    bought.set_itemcount(1);
    player.Push(ProtoDef::PUSH_USERGENERAL_UPDATE, lord);
    auto* box = ServerTable<ConfVipBundle>().dict.TryGetValue(id);
    return box ? Contents(box->Reward) : Amounts();
  }
  throw Refusal("no VIP level has the box " + std::to_string(id));
}
