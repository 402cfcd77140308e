/*
 * Buys packs of many kinds while the test plays the phone's store. Buy asks the server for an
 * order, the answer comes to OnOrder, and Pay finishes that order at the server, whose pushes then
 * change the packs and the gold of the client. Since the steps run through messages, the checks
 * wait for a result instead of reading it at once. Samples for three of the store's panels stand
 * before the tests.
 */
#include "data/RewardIds.h"
#include "features/shop/store/UserPurchase.h"

#include <gtest/gtest.h>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/tables/PurchaseTables.h"
#include "features/shop/store/StoreOffer.h"
#include "features/shop/store/pages/PackPages.h"
#include "features/shop/store/pages/PurchaseOptional.h"
#include "features/shop/store/pages/PurchaseRecommend.h"
#include "net/ProtoDef.h"
#include "player/SwitchServerData.h"
#include "proto/LoginMsg.pb.h"
#include "proto/MailMsg.pb.h"
#include "proto/PaymentMsg.pb.h"
#include "standin/Commands.h"
#include "standin/Payment.h"
#include "tests/city/PlayedCity.h"
#include "tests/ui/PanelSamples.h"

namespace {

// The panels look their pack up in UserPurchase, so the two packs are told to it as the server
// would.
void Offer() {
  pb::ExchangePanelInfo told;
  for (auto [id, type] : {std::pair(1462001, Specials), {1465001, MonthCard}}) {
    pb::ExchangeMsg& pack = *told.add_exchangelist();
    pack.set_id(id);
    pack.set_type(type);
  }
  PanelSample::Tell<UserPurchase>(ProtoDef::PUSH_EXCHARGE_BUY, told);
}
const PanelSample recommended{RecommendedPack{.id = 1462001}, Offer};
const PanelSample box{BoxToFill{.type = 2}};
const PanelSample card{CardDetails{.id = 1465001}, Offer};

// The phone's store is played by the test: it pays, or doesn't.
class StoreTest : public PlayedCityTest {
 protected:
  StoreTest() {
    Start<SwitchServerData, UserPurchase>();
    MsgDef::MSG_LOGIN_SUCCESS_DATA.Send(server.WithPlayer([](Player& player) { return player.state; }));
    // Listens before anything is bought, so that no order is missed.
    Dispatcher::Add(UserPurchase::kOrdered, this, &StoreTest::OnOrder);
    store.GetPurchaseData();
    EXPECT_TRUE(StepUntil([&] { return !store.UserPurchaseDic.empty(); }));
  }
  // The handler points to this test, so it must be gone before the next one begins.
  ~StoreTest() override { Dispatcher::Remove(UserPurchase::kOrdered, this, &StoreTest::OnOrder); }
  // All orders are kept in the list for tests with several of them, while the single one is the
  // latest and waits for Pay.
  void OnOrder(const Message& message) {
    orders.push_back(*UserPurchase::kOrdered.In(message));
    order = orders.back().orderid();
  }

  // Null if no pack of that type is on offer. The record is shared, so it can be held over later
  // messages.
  Pack First(PurchaseType type) {
    for (const auto& [id, pack] : store.UserPurchaseDic) {
      if (pack->type() == type) return pack;
    }
    return nullptr;
  }
  // Waits for the order of the last purchase and finishes it. The order is emptied afterwards, or
  // the next payment would take the old one without waiting.
  void Pay(double price) {
    EXPECT_TRUE(StepUntil([&] { return !order.empty(); }));
    server.WithPlayer([&](Player& player) { FinishPayment(player, order, price); });
    order.clear();
  }
  int64_t Gold() { return UserResource::instance().GetResourceByType(RewardIds::GOLD); }

  UserPurchase& store = UserPurchase::instance();
  std::string order;
  std::vector<pb::GetOrderIdResp> orders;
};

TEST_F(StoreTest, SellsPacksOfEveryKindAndCountsThem) {
  for (PurchaseType type : {Specials, PurchaseType::Gold, MonthCard, TESCO, FIRSTRECHARGE, RECOMMEND}) {
    const Pack pack = First(type);
    ASSERT_TRUE(pack) << type;
    // Read before the purchase, since the pack may change or leave the store through it.
    const int id = pack->id(), gold = StoreOffer::Of(*pack)->gold, bought = pack->currenttimes();
    const int64_t before = Gold();
    store.Buy(*pack);
    Pay(4.99);
    // At least the pack's gold, as a purchase may bring more gold on the side.
    EXPECT_TRUE(StepUntil([&] { return Gold() >= before + gold; })) << type;
    // A pack that can't be bought again disappears from the store; the others count one purchase
    // more.
    EXPECT_TRUE(StepUntil([&] { return !store.Find(id) || store.Find(id)->currenttimes() > bought; }))
        << type;
  }
}

TEST_F(StoreTest, ARepeatedOrderIsPaidOnceAndDoesntStandInForTheNext) {
  store.Buy(*First(Specials));
  ASSERT_TRUE(StepUntil([&] { return orders.size() == 1; }));
  // The server sends the first order once more. If it were passed on, it would be the second in
  // the list, and its type would be Specials instead of RECOMMEND.
  server.Push(ProtoDef::KESHOV_PAY, pb::GetOrderIdResp(orders[0]));
  store.Buy(*First(RECOMMEND));
  ASSERT_TRUE(StepUntil([&] { return orders.size() == 2; }));
  EXPECT_EQ(orders[1].type(), RECOMMEND);
}

TEST_F(StoreTest, ACardPaysEachDayAndTheFundByTheCastle) {
  const int card = First(MonthCard)->id();
  store.Buy(*First(MonthCard));
  Pay(2.99);
  ASSERT_TRUE(StepUntil([&] { return store.IsMonthCardCanGetReward(); }));
  store.GetPurchaseReward(MonthCard, card);
  // State 2 is that of a card whose reward for the day was taken, so there is nothing left to get.
  EXPECT_TRUE(StepUntil([&] { return store.Find(card)->state() == 2; }));
  EXPECT_FALSE(store.IsMonthCardCanGetReward());

  // A negative state means that the fund isn't bought yet; the payment lifts it to 0 or more.
  EXPECT_LT(First(FOUND)->state(), 0);
  store.BuyTmpPurchaseData(FOUND, FOUND, 1460005);
  Pay(9.99);
  EXPECT_TRUE(StepUntil([&] { return First(FOUND)->state() >= 0; }));
}

TEST_F(StoreTest, PaymentsThatAreConfirmedLateBringWhatTheyAreWorth) {
  const Pack first = First(FIRSTRECHARGE), pack = First(RECOMMEND);
  // A first recharge that is no longer available is worth the plain gold of its price, so both
  // that and the gold of the pack are looked up.
  const int worth = ConfigLoader::Row<ConfPurchase>(StoreOffer::Of(*first)->price)->GoldPrice,
            goldOfPack = StoreOffer::Of(*pack)->gold;
  // The first recharge is ordered twice, which works because neither order is paid yet.
  for (const Pack& bought : {first, pack, first}) {
    const size_t before = orders.size();
    store.Buy(*bought);
    ASSERT_TRUE(StepUntil([&] { return orders.size() > before; }));
  }
  // The two earlier orders are paid but confirmed late, while the third goes through at once and
  // so takes the first recharge. The command is repeated as it covers one payment.
  server.WithPlayer([&](Player& player) {
    for (int i : {0, 1}) {
      Command::Run(player, "payment late");
      FinishPayment(player, orders[i].orderid(), 0);
    }
    FinishPayment(player, orders[2].orderid(), 0);
    const int64_t before = player.Count(Player::Gold);
    player.TakePushes();  // and the connection breaks before the client hears of it
    // The greeting settles the two late payments. The first recharge is already used up by the
    // third order, so the first brings its price in gold and the second the gold of its pack.
    player.Welcome();
    EXPECT_EQ(player.Count(Player::Gold), before + worth + goldOfPack) << "the first one can't be had twice";
    std::vector<std::string> told;
    for (const auto& [opcode, body] : player.TakePushes()) {
      if (opcode != ProtoDef::PUSH_PAYRESPONSE) continue;
      pb::PayResponseMsg paid;
      paid.ParseFromString(body);
      told.push_back(paid.orderid());
    }
    // The third order was paid first, and its lost message is sent again. The late ones follow in
    // the order of their purchase.
    EXPECT_EQ(told, (std::vector{orders[2].orderid(), orders[0].orderid(), orders[1].orderid()}));
  });
}

TEST_F(StoreTest, WhatAnEventOwesComesByMailWhenItEnds) {
  auto mails = [&] {
    return server.WithPlayer([](Player& player) { return player.Kept<pb::UserMailList>().maillist_size(); });
  };
  // The event runs for an hour. The purchase falls into it and earns something that is never
  // collected.
  server.WithPlayer([](Player& player) { Command::Run(player, "event 1400501 0 3600"); });
  server.Advance(1);
  store.Buy(*First(RECOMMEND));
  Pay(4.99);
  const int before = mails();
  server.Advance(3600);
  EXPECT_EQ(mails(), before + 1);
  server.Advance(1);
  // A further second brings no second mail, so the debt is settled once.
  EXPECT_EQ(mails(), before + 1);
  server.WithPlayer([](Player& player) {
    // The newest mail is the last in the list.
    const pb::UserMailMsg& mail = *player.Kept<pb::UserMailList>().maillist().rbegin();
    EXPECT_EQ(mail.paramlist().pairlist(0).value(), "2400501") << "the event's name";
  });
}

TEST_F(StoreTest, ABoxHoldsWhatWasPickedForIt) {
  Start<PurchaseOptainalManager>();
  const Pack box = First(OPTIONAL);
  const int type = ConfigLoader::Row<ConfPurchaseOptional>(box->id())->Type;
  PurchaseOptainalManager::Picks picks;
  for (const auto& row : ConfigLoader::Get<ConfPurchaseOptionalShop>().dict) {
    // The picks point to rows of the table, and the first that fit the box are taken until it is
    // full.
    if (row.Type == type && picks.size() < PurchaseOptainalManager::kPicks) picks.push_back(&row);
  }
  // The picks are saved before the purchase, since the box is filled with what is saved for its
  // type.
  PurchaseOptainalManager::SavePicks(type, picks);
  const auto [item, count] = *picks.back()->ItemID.begin();
  // The names from the pair above are copied into the lambdas, because structured bindings can't
  // be captured everywhere.
  auto owned = [&, id = item] { return server.WithPlayer([&](Player& player) { return player.Count(id); }); };
  const int64_t before = owned();
  store.Buy(*box);
  Pay(4.99);
  // The count must match exactly, so the last pick arrives once and in full.
  EXPECT_TRUE(StepUntil([&, more = count] { return owned() == before + more; }));
}

}  // namespace
