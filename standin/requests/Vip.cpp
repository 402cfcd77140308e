// The player's VIP level and how long it counts.
#include <algorithm>

#include "data/tables/ShopTables.h"
#include "net/ProtoDef.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/Rules.h"

namespace {

pb::RewardMsg GivePoints(Player& player, const ItemUse& use) {
  const auto& levels = ServerTable<ConfVip>().dict;
  pb::UserGeneralMsg& lord = *player.state.mutable_general();
  int64_t points = lord.vippoints() + use.value * use.count;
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

constexpr int kVip = 10;
const Buffs::Source vip{kVip, OfVip};
const ItemEffects effects{{1051028, GivePoints}, {1051029, GiveTime}};

}  // namespace
