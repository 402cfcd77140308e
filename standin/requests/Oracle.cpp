// Fortune telling: the gifts on the player's table, and the draws that take them.
#include <algorithm>

#include "data/tables/Cells.h"
#include "data/tables/PurchaseTables.h"
#include "net/ProtoDef.h"
#include "standin/DayCounts.h"
#include "standin/Events.h"
#include "standin/Payment.h"
#include "standin/Requests.h"
#include "standin/Rules.h"

namespace {

// Keeps a table of gifts in the player's login message, which he fills himself and then empties
// draw by draw for coins. A gift with draw number 0 still lies there; Draw writes the number of
// the draw into the one it takes, and Set accepts new gifts only when none with 0 is left. Coins
// come from a daily claim, which midnight opens again, and from recharges.
constexpr int kEvent = 1400505, kCoins = 1000020;
const TimedEvent oracle{{.id = kEvent}};

pb::DivinationRewardPondResp& Table(Player& player) {
  return *player.Kept<pb::LoginPushMsg>().mutable_divinationinfo();
}
const ConfPurchaseFreeDrawShop::Item& GiftOf(int id) {
  auto* gift = ServerTable<ConfPurchaseFreeDrawShop>().dict.TryGetValue(id);
  if (!gift) throw Refusal("there is no gift " + std::to_string(id));
  return *gift;
}

pb::DivinationRewardPondResp Info(Player& player, const pb::EmptyReq&) {
  if (!TimedEvent::IsOpen(player, kEvent)) throw Refusal("the fortune teller has left");
  return Table(player);
}

pb::DivinationRewardPondResp Set(Player& player, const pb::MultiInt32Req& request) {
  auto& gifts = *Table(player).mutable_rewardinfo();
  const bool isEmpty = std::ranges::none_of(gifts, [](auto& gift) { return gift.drawnum() == 0; });
  if (!isEmpty) throw Refusal("there are gifts on the table");
  // Each kind needs exactly its number of gifts, and GiftOf throws for an unknown id. Both happen
  // before the table is cleared, so a refused choice leaves it as it was.
  for (const auto& kind : ServerTable<ConfPurchaseFreeDraw>().dict) {
    const auto chosen =
        std::ranges::count_if(request.params(), [&](int id) { return GiftOf(id).Type == kind.Id; });
    if (chosen != kind.Num) throw Refusal("so many gifts of a kind aren't allowed");
  }
  gifts.Clear();
  for (int id : request.params()) {
    pb::DivinationRewardInfo& gift = *gifts.Add();
    gift.set_rewardid(id);
    // The gift is already added, so the size is one ahead: the first gets index 0.
    gift.set_rewardindex(gifts.size() - 1);
  }
  Table(player).set_currdrawnum(1);
  return Table(player);
}

pb::DivinationDarwInfoResp Draw(Player& player, const pb::EmptyReq&) {
  pb::DivinationRewardPondResp& table = Table(player);
  std::vector<pb::DivinationRewardInfo*> left;
  for (pb::DivinationRewardInfo& gift : *table.mutable_rewardinfo()) {
    if (gift.drawnum() == 0) left.push_back(&gift);
  }
  if (left.empty()) throw Refusal("the table is empty");
  const int draw = table.currdrawnum();
  const std::vector<int> costs = NumberList(Parameter("FreeDrawCost"));
  // Draw 1 costs the first number of the list, draw 2 the second. Paid before a gift is marked, so
  // a payment that throws leaves the table alone.
  player.Pay({{kCoins, costs.at(draw - 1)}});
  // Follows from the time and the draw, without a random generator: at time 1000, draw 2 with 3
  // gifts left gives 31034 % 3 = 2, the third of them.
  pb::DivinationRewardInfo& won = *left[static_cast<size_t>(player.now * 31 + draw * 17) % left.size()];
  won.set_drawnum(draw);
  // The list was made before this draw and still counts the gift just won, so a size of 1 means
  // that the table is now empty and the numbering starts over.
  table.set_currdrawnum(left.size() == 1 ? 1 : draw + 1);
  for (auto [item, count] : GiftOf(won.rewardid()).ItemID) player.Give(item, count);
  pb::DivinationDarwInfoResp reply;
  reply.set_rewardid(won.rewardid());
  reply.set_rewardindex(won.rewardindex());
  reply.set_currdrawnum(table.currdrawnum());
  *reply.mutable_rewardinfo() = table.rewardinfo();
  return reply;
}

pb::DivinationMoneyUIResp Coins(Player& player, const pb::EmptyReq&) {
  pb::DivinationMoneyUIResp coins = player.Kept<pb::DivinationMoneyUIResp>();
  // The daily state lives with the table and is filled in on a copy, so the kept record of
  // recharges doesn't change.
  coins.set_gaindivinationmoneystate(Table(player).gaindivinationmoneystate());
  return coins;
}

pb::DivinationMoneyUIResp Claim(Player& player, const pb::EmptyReq& request) {
  const std::vector<int> condition = NumberList(Parameter("FreeDrawConditionDaily"));
  // The first number of the condition is the points he needs today, the second the coins he gets.
  const int points = player.Kept<pb::DailyAwardInfoResp>().dayscore();
  if (Table(player).gaindivinationmoneystate() != 0 || points < condition.at(0))
    throw Refusal("no coins today");
  Table(player).set_gaindivinationmoneystate(1);
  player.Give(kCoins, condition.at(1));
  return Coins(player, request);
}

const DayCounts::Midnight midnight{[](Player& player) {
  Table(player).clear_gaindivinationmoneystate();
  player.Push(ProtoDef::PUSH_URANAI_DAILY_STATE, pb::Int32Resp());
}};

const Recharged recharged{[](Player& player, int gold) {
  const std::vector<int> rate = NumberList(Parameter("FreeDrawConditionPurchase"));
  pb::DivinationMoneyUIResp& coins = player.Kept<pb::DivinationMoneyUIResp>();
  // Comparing whole steps before and after carries the rest over to the next recharge. With a rate
  // of 100 gold for 5 coins, 180 gold on top of 250 goes from 2 steps to 4 and gives 10 coins.
  const int before = coins.totalrechargegoldnum() / rate.at(0);
  coins.set_totalrechargegoldnum(coins.totalrechargegoldnum() + gold);
  player.Give(kCoins, (coins.totalrechargegoldnum() / rate.at(0) - before) * rate.at(1));
}};

const Requests requests{{ProtoDef::URANAI_GET_INFO, Info},
                        {ProtoDef::URANAI_SET_GIFT, Set},
                        {ProtoDef::URANAI_GET_GIFT, Draw},
                        {ProtoDef::URANAI_GET_RES_BY_DAILY, Claim},
                        {ProtoDef::URANAI_GET_RES_INFO, Coins}};

}  // namespace
