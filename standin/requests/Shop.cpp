// The store: what is on sale, orders and what they bring once they are paid, and the rewards to claim there.
#include <algorithm>
#include <cmath>
#include <map>

#include "data/tables/Cells.h"
#include "data/tables/PurchaseTables.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "proto/ConfigMsg.pb.h"
#include "proto/PaymentMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Commands.h"
#include "standin/DayCounts.h"
#include "standin/Events.h"
#include "standin/Payment.h"
#include "standin/Requests.h"
#include "standin/mail/Mails.h"
#include "standin/requests/Work.h"
#include "standin/rules/ItemRules.h"

namespace {

// Runs the store from offer to reward. Begin fills the player's store data with packs and event
// records, and the due checks and the midnight work renew them. Order writes what is bought into
// the order's id; FinishPayment reads it back and either calls Deliver or keeps the order until
// its picks or its confirmation come. Deliver has Sell change the store and name the goods, then
// rewards the player and counts the purchase for the events. Claim hands out what has reached the
// state Waiting.
enum Kind : int {
  Special = 1,
  GoldPack,
  Card,
  DailyPack,
  VipBox,
  Fund,
  FirstPurchase,
  Subscription,
  Small = 10,
  TotalGold,
  ProductCount,
  Series,
  Recommended,
  Builder,
  OwnChoice,
};
// Running is 0, the value of a protobuf number that was not set, so a record that RecordOf adds
// begins as running. The subscription's own state isn't one of these: there 1 means that it runs
// and -1 that it doesn't.
enum State : int { ForSale = -1, Running, Waiting, Done };
// The numbers run on from 1400501 to 1400504 and then skip one. They are compared with the EventId
// of table rows, so a new name in the middle would shift those after it.
enum Event : int { SmallEvent = 1400501, TotalEvent, CountEvent, SeriesEvent, ChoiceEvent = 1400506 };
constexpr int64_t kDay = 86400;

// Not all at once: some rest for the second half of a week.
constexpr int64_t kRun = 4 * kDay, kRest = 3 * kDay;
// Declared ahead because the events below need it, while its body uses helpers that come much
// later.
template<int event>
void EndRound(Player& player);
void RenewChoices(Player& player);
const TimedEvent events[]{
    TimedEvent({.id = SmallEvent, .seconds = kRun, .pause = kRest, .over = EndRound<SmallEvent>}),
    TimedEvent({.id = TotalEvent, .over = EndRound<TotalEvent>}),
    TimedEvent({.id = CountEvent, .seconds = kRun, .pause = kRest, .over = EndRound<CountEvent>}),
    TimedEvent({.id = SeriesEvent, .over = EndRound<SeriesEvent>}),
    TimedEvent({.id = ChoiceEvent, .over = RenewChoices})};

pb::ExchangeDataInfo& Store(Player& player) {
  return *player.state.mutable_exchangedatainfo();
}
auto& Packs(Player& player) {
  return *Store(player).mutable_exchangepanelinfo()->mutable_exchangelist();
}

// Null means that no pack has this id now. BuyFirst gives a pack a new id, after which the old one
// finds nothing.
pb::ExchangeMsg* Find(Player& player, int id) {
  for (pb::ExchangeMsg& pack : Packs(player)) {
    if (pack.id() == id) return &pack;
  }
  return nullptr;
}

// The pack is returned so that the caller can add what few kinds need, such as a finish time or
// the first charge.
pb::ExchangeMsg& Put(Player& player, int id, Kind kind, int limit = 0, State state = Running) {
  pb::ExchangeMsg& pack = *Packs(player).Add();
  pack.set_id(id);
  pack.set_type(kind);
  pack.set_limited(limit);
  pack.set_state(state);
  return pack;
}

// The start of the next day: at 100000 it is (1 + 1) * 86400 = 172800. At midnight itself it is
// the midnight after.
int32_t Midnight(const Player& player) {
  return Player::Moment((player.now / kDay + 1) * kDay);
}

// ---- the records of the recharge events

pb::RechargeActDataInfo& RecordsOf(Player& player, int event) {
  // Records are made when they are first asked for, so no caller has to check for an event that
  // the player hasn't met.
  auto& all = *Store(player).mutable_rechargeactdatainfos()->mutable_rechargeactdatainfo();
  for (pb::RechargeActDataInfo& records : all) {
    if (records.actid() == event) return records;
  }
  pb::RechargeActDataInfo& records = *all.Add();
  records.set_actid(event);
  return records;
}

pb::RechargeActData& RecordOf(Player& player, int event, int id) {
  pb::RechargeActDataInfo& records = RecordsOf(player, event);
  for (pb::RechargeActData& record : *records.mutable_actdata()) {
    if (record.id() == id) return record;
  }
  pb::RechargeActData& record = *records.add_actdata();
  record.set_id(id);
  return record;
}

// Running turns to Waiting once the target is reached: 300 and 250 more make 550, enough for a
// target of 500. Later purchases still raise the number, but a record that is Waiting or Done
// keeps its state.
void Count(pb::RechargeActData& record, int amount, int target) {
  record.set_num(record.num() + amount);
  if (record.state() == Running && record.num() >= target) record.set_state(Waiting);
}

// Begin, BeginDay and EndRound call this with zeros. That adds no gold, but it makes the records
// that are missing and sends the client the whole list.
void CountPurchase(Player& player, int product, int gold) {
  for (const ConfPurchaseTotal::Item& row : ServerTable<ConfPurchaseTotal>().dict) {
    if (row.EventId != SmallEvent && row.EventId != TotalEvent) continue;
    const bool isOpen = TimedEvent::IsOpen(player, row.EventId);
    // A closed event counts 0 instead of being skipped, so that its record exists all the same.
    Count(RecordOf(player, row.EventId, row.Id), isOpen ? gold : 0, row.TargetGold);
  }
  for (const ConfPurchaseTarget::Item& row : ServerTable<ConfPurchaseTarget>().dict) {
    const bool isMeant = row.TargetPrice == product && TimedEvent::IsOpen(player, row.EventId);
    // The bool goes in as 1 or 0: what counts here is the number of purchases of one product, not
    // their gold.
    Count(RecordOf(player, row.EventId, row.Id), isMeant, row.Count);
  }
  player.Push(ProtoDef::PUSH_RECHARGE_ACTION, Store(player).rechargeactdatainfos());
}

// A free part can be claimed on its own day only, and a paid one bought from then on.
void OpenSeriesDay(Player& player) {
  // Days are counted from 1: two and a half days after the window's start it is day 3.
  const auto today =
      static_cast<int>((player.now - TimedEvent::WindowOf(player, SeriesEvent).start) / kDay + 1);
  for (const ConfPurchaseSeries::Item& row : ServerTable<ConfPurchaseSeries>().dict) {
    pb::RechargeActData& record = RecordOf(player, SeriesEvent, row.Id);
    // A part that was taken stays taken while its day is today or past. One marked Done whose day
    // still lies ahead goes back to Running.
    if (record.state() == Done && row.Day <= today) continue;
    const bool isPaid = row.Price != 0;
    // On day 3 a part of day 4 is Running, a free part of day 3 is Waiting, and a paid part of day
    // 3 is ForSale. So is a part of day 2 that was not taken, even a free one.
    record.set_state(row.Day > today ? Running : isPaid || row.Day < today ? ForSale : Waiting);
  }
}

// ---- what is on sale

void Begin(Player& player) {
  const auto now = player.now;
  for (const ConfPurchaseBundle::Item& row : ServerTable<ConfPurchaseBundle>().dict) {
    Put(player, row.Id, row.ShowType == 1 ? Recommended : Special, row.Count)
        .set_finishtime(Player::Moment(now + row.Time));
  }
  for (const ConfPurchaseGold::Item& row : ServerTable<ConfPurchaseGold>().dict) {
    // Sell adds the first bonus while this flag is set, and then clears it.
    Put(player, row.Id, GoldPack).set_firstcharge(true);
  }
  for (const ConfPurchaseDaily::Item& row : ServerTable<ConfPurchaseDaily>().dict) {
    Put(player, row.Id, DailyPack, row.Count).set_finishtime(Midnight(player));
  }
  for (const ConfPurchaseMonthCard::Item& row : ServerTable<ConfPurchaseMonthCard>().dict) {
    Put(player, row.Id, Card, 0, ForSale);
  }
  for (const ConfPurchaseFund::Item& row : ServerTable<ConfPurchaseFund>().dict) {
    Put(player, row.Id, Fund, 0, ForSale);
  }
  for (const ConfPurchaseOptional::Item& row : ServerTable<ConfPurchaseOptional>().dict) {
    // Rows without a price aren't put on sale as packs.
    if (row.Price != 0) Put(player, row.Id, OwnChoice, row.Count).set_eventid(ChoiceEvent);
  }
  // Each first purchase but the last leads to the next one; the builder's stands alone.
  constexpr int kFirst = 1450001, kBuilder = 1450010;
  Put(player, kFirst, FirstPurchase);
  Put(player, kBuilder, Builder);

  Store(player).mutable_tescoawardstate()->set_param(Waiting);
  Store(player).mutable_subscriptioninfo()->set_state(ForSale);
  CountPurchase(player, 0, 0);
  OpenSeriesDay(player);
  player.Kept<pb::LoginPushMsg>().mutable_chooseactivityinforesp()->set_activityid(ChoiceEvent);
}
const Beginning store{"store", Begin};

void TellPacks(Player& player) {
  player.Push(ProtoDef::PUSH_EXCHARGE_BUY, Store(player).exchangepanelinfo());
}
// Runs when a round of ChoiceEvent is over. The packs stay in the list, and just their purchase
// counts start again.
void RenewChoices(Player& player) {
  for (pb::ExchangeMsg& pack : Packs(player)) {
    if (pack.type() == OwnChoice) pack.set_currenttimes(0);
  }
  TellPacks(player);
}
void TellSubscription(Player& player) {
  player.Push(ProtoDef::PUSH_SUBSCRIPTION_INFO, Store(player).subscriptioninfo());
}

// The store renews the subscription each month until the player cancels it there.
constexpr int64_t kMonth = 30 * kDay;
// Kept apart from the subscription's state because cancelling doesn't end the month that is paid:
// BeginDay reads it when that month is over.
pb::BooleanResp& HasCancelled(Player& player) {
  return player.Kept<pb::BooleanResp>("subscription cancelled");
}

std::string CancelSubscription(Player& player, std::istringstream&) {
  HasCancelled(player).set_param(true);
  return "ok";
}
const Command unsubscribe{"unsubscribe", "unsubscribe: in his store account, so that his month is the last",
                          CancelSubscription};

void BeginDay(Player& player) {
  Store(player).mutable_tescoawardstate()->set_param(Waiting);
  player.Push(ProtoDef::PURCHASE_DAILY_REWARDINFO, Store(player).tescoawardstate());
  pb::SubscriptionInfoResp& subscription = *Store(player).mutable_subscriptioninfo();
  if (subscription.state() == 1) {
    const int64_t since = player.now - subscription.endtime();
    const bool isOver = since >= 0 && HasCancelled(player).param();
    // The new end keeps to the rhythm of the old one, however late this runs. With the end on day
    // 30 and now day 95, 65 days have passed, 65 % 30 is 5, and the new end is 95 + 30 - 5 = day
    // 120.
    if (since >= 0 && !isOver) subscription.set_endtime(Player::Moment(player.now + kMonth - since % kMonth));
    subscription.set_state(isOver ? -1 : 1);
    // While the subscription runs, the gift waits anew each day. One that was not claimed isn't
    // added to the next.
    subscription.set_awardstate(isOver ? 0 : Waiting);
    TellSubscription(player);
  }
  for (pb::ExchangeMsg& pack : Packs(player)) {
    // A card that is for sale keeps its state, so a new day brings nothing to those who haven't
    // bought one.
    if (pack.type() == Card && pack.state() == Done) pack.set_state(Waiting);
  }
  TellPacks(player);
  // The series goes first because the push in CountPurchase carries the records of all events, and
  // these states with them.
  OpenSeriesDay(player);
  CountPurchase(player, 0, 0);
  pb::ChooseActivityInfoResp& choice = *player.Kept<pb::LoginPushMsg>().mutable_chooseactivityinforesp();
  choice.set_freereward(0);
  player.Push(ProtoDef::GET_PURCHASE_OPTAINAL_INFO, choice);
}
const DayCounts::Midnight midnight{BeginDay};

// Offers that are over come again.
void Renew(Player& player) {
  bool isChanged = false;
  for (pb::ExchangeMsg& pack : Packs(player)) {
    // A finish time of 0 means that the pack has no end. One that equals the present moment is
    // already over.
    if (pack.finishtime() < 1 || pack.finishtime() > player.now) continue;
    isChanged = true;
    pack.set_currenttimes(0);
    if (pack.type() == Card) {
      pack.set_state(ForSale);
      // Without an end the card isn't renewed again on the next pass; a purchase sets a new one.
      pack.set_finishtime(0);
    } else if (pack.type() == DailyPack) {
      pack.set_finishtime(Midnight(player));
    } else {
      auto* row = ServerTable<ConfPurchaseBundle>().dict.TryGetValue(pack.id());
      // A pack without a bundle row, or with a row that has no time, loses its end and stays on
      // sale.
      pack.set_finishtime(row && row->Time > 0 ? Player::Moment(player.now + row->Time) : 0);
    }
  }
  if (isChanged) TellPacks(player);
}
const Due due{Renew};

// What the store offers by itself when the castle has grown.
void OfferForCastle(Player& player) {
  // The two ones have nothing to do with each other: the first is a building, the second a kind of
  // condition in the table.
  constexpr int kCastle = 1, kByCastle = 1;
  pb::PushBundleInfo& last = player.Kept<pb::PushBundleInfo>();
  for (const ConfPurchaseBundlePush::Item& row : ServerTable<ConfPurchaseBundlePush>().dict) {
    const bool isDue = row.Condition == kByCastle && player.BuildingLevel(kCastle) >= row.Param;
    // The last row pushed serves as a mark, and rows up to it aren't offered again. When several
    // are due at once they have to come in rising order of Id, or the lower ones are passed over.
    pb::ExchangeMsg* pack = isDue && row.Id > last.pushid() ? Find(player, row.Bundle) : nullptr;
    if (!pack) continue;
    // The bundle may have been bought or run out before, so both its count and its time start
    // afresh.
    pack->set_currenttimes(0);
    pack->set_finishtime(Player::Moment(player.now + row.Time));
    last.set_pushid(row.Id);
    last.set_param(row.Param);
    *last.mutable_exchangeinfo() = *pack;
    player.Push(ProtoDef::PUSH_PURCHASE_NEW, last);
  }
}
const Due offers{OfferForCastle};

// What payments have brought since the client last asked for the packs, which it does when it hears of one.
// A connection may have broken before it did.
pb::PayResponseMsg& Untold(Player& player) {
  return player.Kept<pb::PayResponseMsg>();
}

pb::ExchangePanelInfo OnSale(Player& player, const pb::PaymentReq&) {
  // Asking for the packs shows that the client has heard of its payments, so the next greeting
  // needn't repeat them.
  Untold(player).Clear();
  return Store(player).exchangepanelinfo();
}

// ---- orders

constexpr char OrderForm[] = "order-%d-%d-%d-";

// Reads an id that Order wrote: "order-2-15-499-1700-3" gives type 2, purchase 15 and product 499.
// The time and the count behind them aren't read. Fewer than three numbers are refused.
struct Ordered {
  int type = 0, purchase = 0, product = 0;
  explicit Ordered(const std::string& order) {
    if (std::sscanf(order.c_str(), OrderForm, &type, &purchase, &product) != 3)
      throw Refusal("no such order: " + order);
  }
};

// The order's id says what was ordered, so that nothing has to be kept until it is paid.
pb::GetOrderIdResp Order(Player& player, const pb::GetOrderIdReq& request) {
  // Tells apart orders that are made within the same second.
  static int count = 0;
  char id[80];
  // Three numbers of at most 11 characters, the word and the dashes take 42 characters, so the
  // buffer holds them with room to spare.
  std::snprintf(id, sizeof id, OrderForm, request.type(), request.purchaseid(),
                std::atoi(request.productid().c_str()));
  pb::GetOrderIdResp reply;
  reply.set_orderid(id + std::to_string(player.now) + "-" + std::to_string(++count));
  reply.set_purchaseid(request.purchaseid());
  reply.set_type(request.type());
  reply.set_productid(request.productid());
  reply.set_talkid(request.talkid());
  return reply;
}

// A reward id without a row adds nothing, so the result may be empty. Callers that have nothing
// but gold pass 0 for the reward.
Amounts Goods(int64_t gold, int reward) {
  Amounts goods;
  if (gold > 0) goods.emplace_back(Player::Gold, gold);
  if (const Amounts* more = RewardRules::Get().rewards.Find(reward)) {
    goods.insert(goods.end(), more->begin(), more->end());
  }
  return goods;
}

// A missing row ends in a Refusal, which Deliver turns into gold when the payment was confirmed
// late.
template<class Table>
const typename Table::Item& Row(int id) {
  auto* row = ServerTable<Table>().dict.TryGetValue(id);
  if (!row) throw Refusal("the store doesn't sell " + std::to_string(id));
  return *row;
}

// A step pays once the castle is high enough.
void OpenFund(Player& player) {
  constexpr int kCastle = 1;
  bool isChanged = false;
  for (pb::ExchangeMsg& step : Packs(player)) {
    // Steps that were not bought are ForSale and those already open are Waiting or Done, so a step
    // opens once.
    if (step.type() != Fund || step.state() != Running) continue;
    if (player.BuildingLevel(kCastle) < Row<ConfPurchaseFund>(step.id()).Unlock) continue;
    step.set_state(Waiting);
    isChanged = true;
  }
  if (isChanged) TellPacks(player);
}
const Due fund{OpenFund};

Amounts BuyFirst(Player& player, pb::ExchangeMsg& pack) {
  const auto& row = Row<ConfPurchaseFirst>(pack.id());
  if (pack.type() == Builder) Work::KeepSecondBuilder(player);
  // Done holds for a pack without a successor. Otherwise the same entry takes the next id and runs
  // again, while the row read above still gives the goods of the purchase just made.
  pack.set_state(Done);
  if (row.Next != 0) {
    pack.set_id(row.Next);
    pack.set_state(Running);
  }
  return Goods(row.Gold, row.Reward);
}

// What was picked for orders, by their ids. The payment and the picks come in any order.
using Orders = google::protobuf::RepeatedPtrField<pb::StringPairMsg>;
Orders& Picks(Player& player) {
  return *player.Kept<pb::StringPairList>("picks").mutable_pairlist();
}

// Paid orders that have brought nothing yet, with what they wait for.
constexpr char kConfirmation[] = "confirmation", kPicks[] = "picks";
Orders& Unfinished(Player& player) {
  return *player.Kept<pb::StringPairList>("payments").mutable_pairlist();
}

void Deliver(Player& player, const std::string& order, double price, bool isLate);

pb::EmptyResp Pick(Player& player, const pb::ChooseActivityOrderRep& picked) {
  std::string choices;
  // Choices 5 and 7 become "5,7", which BuyChoice takes apart again.
  for (int choice : picked.items()) choices += (choices.empty() ? "" : ",") + std::to_string(choice);
  *Picks(player).Add() = Plain::Texts(picked.orderid(), choices);
  Orders& paid = Unfinished(player);
  auto waiting = std::ranges::find(paid, picked.orderid(), &pb::StringPairMsg::key);
  // An order that waits for its confirmation isn't delivered by its picks: they are kept, and
  // Confirm uses them later.
  if (waiting == paid.end() || waiting->value() != kPicks) return {};
  // The order leaves the list before the delivery, so it can't be delivered from there a second
  // time.
  paid.erase(waiting);
  Deliver(player, picked.orderid(), 0, false);
  return {};
}

Amounts BuyChoice(Player& player, int id, const std::string& order) {
  Amounts goods = Goods(Row<ConfPurchaseOptional>(id).Gold, 0);
  auto picked = std::ranges::find(Picks(player), order, &pb::StringPairMsg::key);
  if (picked == Picks(player).end()) throw Refusal("nothing was picked for " + order);
  for (int choice : NumberList(picked->value())) {
    const Amounts more = ToAmounts(Row<ConfPurchaseOptionalShop>(choice).ItemID);
    goods.insert(goods.end(), more.begin(), more.end());
  }
  // The picks are dropped once the goods are complete. A refusal for a choice without a row comes
  // earlier and leaves them in place.
  Picks(player).erase(picked);
  return goods;
}

Amounts Subscribe(Player& player) {
  pb::SubscriptionInfoResp& subscription = *Store(player).mutable_subscriptioninfo();
  subscription.set_state(1);
  subscription.set_awardstate(Waiting);
  // A month is added to what is left: with 10 days to go the new end is 40 days away, and after a
  // lapse it is 30.
  subscription.set_endtime(Player::Moment(std::max<int64_t>(subscription.endtime(), player.now) + kMonth));
  // Without this an earlier cancellation would end the new subscription as well.
  HasCancelled(player).set_param(false);
  TellSubscription(player);
  return {};
}

Amounts OfSubscription(const Player& player) {
  Amounts buffs;
  // Buffs hold while the state is 1. The state is turned off by BeginDay, not at the moment of the
  // end.
  if (player.state.exchangedatainfo().subscriptioninfo().state() != 1) return buffs;
  for (const std::vector<int>& buff : NumberLists(Parameter("SubscriptionBuff"))) {
    if (buff.size() > 1) buffs.emplace_back(buff[0], buff[1]);
  }
  return buffs;
}
constexpr int kOrigin = 11;
const Buffs::Source subscribed{kOrigin, OfSubscription};

// Does what the purchase does, and returns the goods that come with it.
Amounts Sell(Player& player, int kind, int id, const std::string& order) {
  // Kinds registered through Sale come first, so a registration also takes the place of a kind
  // that is handled below.
  if (auto sell = Sale::Find(kind)) return sell(player, id);
  if (kind == Subscription) return Subscribe(player);
  if (kind == VipBox) return SellVipBox(player, id);
  if (kind == Fund) {
    bool isNew = false;
    for (pb::ExchangeMsg& step : Packs(player)) {
      // Buying the fund starts all its steps together. If none was for sale it has been bought
      // before, and the order is refused.
      if (step.type() != Fund || step.state() != ForSale) continue;
      step.set_state(Running);
      isNew = true;
    }
    if (!isNew) throw Refusal("the fund is running");
    // Steps that the castle has already reached open now, without waiting for the next due check.
    OpenFund(player);
    return {};
  }
  if (kind == Series) {
    const auto& row = Row<ConfPurchaseSeries>(id);
    RecordOf(player, SeriesEvent, id).set_state(Done);
    return Goods(row.Gold, row.Reward);
  }
  pb::ExchangeMsg* pack = Find(player, id);
  // The kind comes from the order's id, so it is compared with the pack's own before it chooses
  // the table to read.
  if (!pack || pack->type() != kind) throw Refusal("the store doesn't sell " + std::to_string(id));
  pack->set_currenttimes(pack->currenttimes() + 1);
  switch (kind) {
    case GoldPack: {
      const auto& row = Row<ConfPurchaseGold>(id);
      const int bonus = pack->firstcharge() ? row.FirstBonus : 0;
      pack->set_firstcharge(false);
      return Goods(row.GoldReward + bonus, 0);
    }
    case Card: {
      const auto& row = Row<ConfPurchaseMonthCard>(id);
      pack->set_state(Waiting);
      pack->set_finishtime(
          Player::Moment(std::max<int64_t>(pack->finishtime(), player.now) + row.Times * kDay));
      return Goods(row.GoldReward, 0);
    }
    case DailyPack: {
      const auto& row = Row<ConfPurchaseDaily>(id);
      Amounts goods = Goods(row.Gold, row.Reward);
      // A running subscription adds a second reward to the daily pack.
      if (Store(player).subscriptioninfo().state() == 1) {
        const Amounts more = Goods(0, row.SubscribeReward);
        goods.insert(goods.end(), more.begin(), more.end());
      }
      return goods;
    }
    case FirstPurchase:
    case Builder:
      return BuyFirst(player, *pack);
    case OwnChoice:
      return BuyChoice(player, id, order);
    // Special and Recommended packs end here, as both come from the bundle table.
    default: {
      const auto& row = Row<ConfPurchaseBundle>(id);
      if (ServerTable<ConfPurchaseBundleAlliance>().dict.First<&ConfPurchaseBundleAlliance::Item::BundleId>(
              id))
        GiveToAlliance(player);
      return Goods(row.Gold, row.Reward);
    }
  }
}

void CountForEvents(Player& player, int product, int gold) {
  CountPurchase(player, product, gold);
  Recharged::Tell(player, gold);
  CountForZeroOffer(player, gold);
}

// What can't be had any more when its payment is confirmed late brings the gold that it is worth.
void Deliver(Player& player, const std::string& order, double price, bool isLate) {
  // Read outside the try block, so an id that can't be read is refused even when the payment is
  // late.
  const Ordered ordered(order);
  constexpr double GoldPerDollar = 100;
  auto* told = ServerTable<ConfPurchase>().dict.TryGetValue(ordered.product);
  // The table's gold price goes first, and the money paid counts when the product has no row.
  // Rounding matters: 19.99 * 100 is slightly below 1999 in a double, and cutting it off would
  // give 1998.
  const int gold = told ? told->GoldPrice : static_cast<int>(std::lround(price * GoldPerDollar));
  Amounts goods;
  try {
    goods = Sell(player, ordered.type, ordered.purchase, order);
  } catch (const Refusal&) {
    // A payment in time passes the refusal on, before any reward is given or counted.
    if (!isLate) throw;
    goods = {{Player::Gold, gold}};
  }
  pb::PayResponseMsg paid;
  paid.set_purchaseid(ordered.purchase);
  paid.set_productid(std::to_string(ordered.product));
  paid.set_orderid(order);
  *paid.mutable_reward() = player.Reward(goods);
  player.Push(ProtoDef::PUSH_PAYRESPONSE, paid);
  // Merging appends repeated fields and overwrites single ones, so after several payments this
  // holds the rewards of all with the id of the last. That id also tells the greeting that there
  // is something to repeat.
  Untold(player).MergeFrom(paid);
  CountForEvents(player, ordered.product, gold);
  TellPacks(player);
  OpenBankPlans(player);
}

// ---- claims

// The free parts of a series are for those who come on their day.
template<int event>
void EndRound(Player& player) {
  // Closes a round: rewards that were earned but not claimed are gathered, the records are
  // cleared, and the calls below make new ones for the next round. The gathering has to come
  // first, because the records are what shows which rewards were earned.
  Amounts left;
  for (const pb::RechargeActData& record : RecordsOf(player, event).actdata()) {
    if (record.state() != Waiting || event == SeriesEvent) continue;
    AddTo(left, RewardOf(event == CountEvent ? Row<ConfPurchaseTarget>(record.id()).Reward
                                             : Row<ConfPurchaseTotal>(record.id()).Reward));
  }
  RecordsOf(player, event).clear_actdata();
  OpenSeriesDay(player);
  CountPurchase(player, 0, 0);
  Mails::SendRewards(player, event, left);
}

// Turns Waiting into Done, so a second claim is refused. It returns the number of a reward, which
// the caller passes to Goods.
template<class Table>
int ClaimRecord(Player& player, int event, int id) {
  pb::RechargeActData& record = RecordOf(player, event, id);
  if (record.state() != Waiting) throw Refusal("nothing waits there");
  record.set_state(Done);
  return Row<Table>(id).Reward;
}

Amounts ClaimPack(Player& player, int id) {
  pb::ExchangeMsg* pack = Find(player, id);
  if (!pack || pack->state() != Waiting) throw Refusal("nothing waits there");
  pack->set_state(Done);
  // A card is Done until BeginDay sets it to Waiting again, so it pays daily; a step of the fund
  // pays once.
  if (pack->type() == Card) return Goods(0, Row<ConfPurchaseMonthCard>(id).DailyReward);
  if (pack->type() == Fund) return Goods(Row<ConfPurchaseFund>(id).Gold, 0);
  const auto& row = Row<ConfPurchaseFirst>(id);
  return Goods(row.Gold, row.Reward);
}

pb::RewardMsg Claim(Player& player, const pb::Key2ValueInt32& claim) {
  const int id = claim.value();
  // The key is a Kind and the value an id within it. DailyPack stands here for the day's free
  // chest and not for the packs on sale, and like Subscription it ignores the id.
  switch (claim.key()) {
    case Small:
      return player.Reward(Goods(0, ClaimRecord<ConfPurchaseTotal>(player, SmallEvent, id)));
    case TotalGold:
      return player.Reward(Goods(0, ClaimRecord<ConfPurchaseTotal>(player, TotalEvent, id)));
    case ProductCount:
      return player.Reward(Goods(0, ClaimRecord<ConfPurchaseTarget>(player, CountEvent, id)));
    case Series:
      return player.Reward(Goods(0, ClaimRecord<ConfPurchaseSeries>(player, SeriesEvent, id)));
    case DailyPack: {
      constexpr int kChest = 2010001;
      pb::Int32Resp& state = *Store(player).mutable_tescoawardstate();
      if (state.param() != Waiting) throw Refusal("the chest comes again tomorrow");
      state.set_param(Done);
      return player.Reward(Goods(0, kChest));
    }
    case Subscription: {
      pb::SubscriptionInfoResp& subscription = *Store(player).mutable_subscriptioninfo();
      if (subscription.awardstate() != Waiting) throw Refusal("the gift comes again tomorrow");
      subscription.set_awardstate(Done);
      return player.Reward(Goods(0, ParameterNumber("SubscriptionReward")));
    }
    default:
      // Cards, steps of the fund and first purchases are found by their id alone.
      return player.Reward(ClaimPack(player, id));
  }
}

pb::GetChooseActivityRewardResp ClaimFreeBox(Player& player, const pb::EmptyReq&) {
  pb::ChooseActivityInfoResp& choice = *player.Kept<pb::LoginPushMsg>().mutable_chooseactivityinforesp();
  // BeginDay sets this back to 0, which opens the box again.
  if (choice.freereward() != 0) throw Refusal("the free box comes again tomorrow");
  choice.set_freereward(1);
  pb::GetChooseActivityRewardResp reply;
  reply.set_activityid(choice.activityid());
  reply.set_freereward(1);
  constexpr int kBox = 2030003;
  *reply.mutable_reward() = player.Reward(Goods(0, kBox));
  return reply;
}

const Requests requests{{ProtoDef::GetPurchaseInfo, OnSale},
                        {ProtoDef::KESHOV_PAY, Order},
                        {ProtoDef::RECHARGE_GET_REWARD, Claim},
                        {ProtoDef::GET_PURCHASE_OPTAINAL_BUY, Pick},
                        {ProtoDef::GET_PURCHASE_OPTAINAL_GET_FREE_BOX, ClaimFreeBox}};

// ---- payments that don't go as they should

std::string nextPayment;

// The client that has lost its connection picks nothing any more either.
void Confirm(Player& player) {
  // The list is emptied before the first delivery, and the loop runs over what was taken out. An
  // order that still lacks its picks is refused by BuyChoice and, being late, brings gold.
  for (const pb::StringPairMsg& order : std::exchange(Unfinished(player), {})) {
    Deliver(player, order.key(), 0, true);
  }
}
const Greeting confirmations{[](Player& player) {
  // The old news goes out before Confirm. Deliver pushes its own and adds it to the same message,
  // so the other way round the client would hear of those payments twice.
  if (!Untold(player).orderid().empty()) player.Push(ProtoDef::PUSH_PAYRESPONSE, Untold(player));
  Confirm(player);
}};

std::string SpoilPayment(Player& player, std::istringstream& words) {
  words >> nextPayment;
  if (nextPayment == "now") {
    // "now" is an order to act at once and mustn't remain as the fate of the next payment.
    nextPayment.clear();
    Confirm(player);
  }
  return "ok";
}
const Command payment{"payment",
                      "payment refuse: the store takes no money the next time; payment late: it confirms at "
                      "the next login; payment now: it has confirmed all",
                      SpoilPayment};

std::string Recharge(Player& player, std::istringstream& words) {
  int gold = 0;
  words >> gold;
  // Product 0 stands for no product: the gold counts for the events, but no goods are given.
  CountForEvents(player, 0, gold);
  return "ok";
}
const Command recharge{"recharge", "recharge 500: events count it as gold that was bought", Recharge};

}  // namespace

namespace {
auto& Sales() {
  // Made on first use, because static Sale objects in other files may register before the globals
  // of this one are set up.
  static std::map<int, Sale::Function> sales;
  return sales;
}
auto& Listeners() {
  static std::vector<void (*)(Player&, int)> listeners;
  return listeners;
}
}  // namespace

Sale::Sale(int kind, Function sell) {
  // A second sale for the same kind replaces the first.
  Sales()[kind] = sell;
}

Sale::Function Sale::Find(int kind) {
  auto found = Sales().find(kind);
  // Null tells Sell to go on with the kinds that it handles itself.
  return found == Sales().end() ? nullptr : found->second;
}

Recharged::Recharged(void (*function)(Player&, int)) {
  Listeners().push_back(function);
}

void Recharged::Tell(Player& player, int gold) {
  // Listeners are called in the order in which they registered. Across files that order isn't
  // fixed, so none should rely on another.
  for (auto listener : Listeners()) listener(player, gold);
}

void FinishPayment(Player& player, const std::string& order, double price) {
  // The word is taken out as it is read, so it affects a single payment.
  const std::string fate = std::exchange(nextPayment, {});
  if (fate == "refuse") throw Refusal("the store refused");
  const bool isLate = fate == "late";
  const bool lacksPicks = Ordered(order).type == OwnChoice &&
                          std::ranges::count(Picks(player), order, &pb::StringPairMsg::key) == 0;
  // A payment that is late is kept as such even when its picks are missing too, so that picks
  // which arrive later don't set it off.
  if (!isLate && !lacksPicks) return Deliver(player, order, price, false);
  *Unfinished(player).Add() = Plain::Texts(order, isLate ? kConfirmation : kPicks);
}
