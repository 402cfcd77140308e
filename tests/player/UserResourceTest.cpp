/*
 * Checks what the player owns and what follows from it: the bag, the resources and troops as
 * messages change them, the gold asked for what is missing, and the effect of buffs on numbers. A
 * login gives every test the same start of 400 food, 10 gold, two items and 1200 riders, and the
 * expected prices are worked out from these. Pushes then go through the same stores, while the
 * fixture records toasts, announcements and opened panels.
 */
#include "data/RewardIds.h"
#include "features/shop/store/StorePage.h"
#include "features/shop/store/UserPurchase.h"
#include "player/BuffEffects.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"

#include "player/BuffValue.h"
#include "player/PlayerInfo.h"
#include "player/UserBuff.h"
#include "player/dialogs/ResourceLackPanel.h"
#include "tests/player/PlayerFixture.h"

namespace {

pb::UserItemList Items(std::initializer_list<sintint::Entry> entries) {
  pb::UserItemList list;
  for (auto [id, count] : entries) {
    list.add_itemlist()->set_itemid(id);
    list.mutable_itemlist()->rbegin()->set_itemcount(count);
  }
  return list;
}

pb::UserArmyMsg Army(int id, int free, int wounded = 0) {
  pb::UserArmyMsg army;
  army.set_armyid(id);
  army.set_freecount(free);
  army.set_wounded(wounded);
  return army;
}

class UserResourceTest : public PlayerTest {
 protected:
  UserResourceTest() {
    // The rows are chosen for their edges: 1040002 has a price of 0 and a BagType of its own, and
    // two of 1040003 already cost more than a 32-bit int can hold.
    LoadTables({{"ConfItem", "Id\tBagType\tPrice\n1040001\t1\t5\n1040002\t9\t0\n1040003\t1\t2000000000\n"},
                {"ConfArmy", "Id\tName\n1020001\triders\n"},
                {"ConfPlayerLevel", "Id\tFoodToTime\tWoodToTime\n3\t300\t1000\n"},
                {"ConfLanguage", "Id\tEN\nriders\tRiders\narmy_train_tip_5\t{0} {1}\n"}});
    UseLanguage(LanguageType::EN);
    Start<UserResource, PlayerInfo>();
    Hear({MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_USERITEM_UPDATE, MsgDef::MSG_USERARMY_UPDATE});
    // The level matches the one row of ConfPlayerLevel, whose rates turn missing food and wood
    // into gold.
    reply.mutable_general()->set_level(3);
    reply.mutable_resource()->set_food(400);
    reply.mutable_resource()->set_gold(10);
    *reply.mutable_items() = Items({{1040001, 2}, {1040009, 5}});
    *reply.mutable_armylist()->add_armylist() = Army(1020001, 1200);
    Login(reply);
  }

  pb::LoginResponseMsg reply;
  UserResource& owned = UserResource::instance();
};

TEST_F(UserResourceTest, EachLoginBeginsAnew) {
  // Heard hands over the names since its last call and forgets them, so the next login gives three
  // again.
  EXPECT_EQ(Heard(), (std::vector<std::string>{"MSG_USERRESOURCE_UPDATE", "MSG_USERITEM_UPDATE",
                                               "MSG_USERARMY_UPDATE"}));
  EXPECT_EQ(owned.GetResourceByType(RewardIds::FOOD), 400);
  EXPECT_EQ(owned.GetItemAmout(1040001), 2);
  EXPECT_FALSE(owned.Items().at(1040001).NewAdd);
  EXPECT_FALSE(owned.Items().contains(1040009)) << "no table knows it";
  Login({});
  EXPECT_EQ(Heard().size(), 3u);
  EXPECT_EQ(owned.GetResourceByType(RewardIds::FOOD) + owned.GetItemAmout(1040001), 0);
  EXPECT_TRUE(owned.Armys().empty());
}

TEST_F(UserResourceTest, ASnapshotReplacesEveryResource) {
  pb::UserResourceMsg amounts;
  amounts.set_gold(1'000'000'000'000);
  amounts.set_alliancedonation(7);
  Receive(ProtoDef::PUSH_USERRESOURCE_MSG, amounts);
  EXPECT_EQ(owned.GetResourceByType(RewardIds::GOLD), 1'000'000'000'000);
  EXPECT_EQ(owned.GetResourceByType(RewardIds::ALLIANCEDONATION_PERSONAL), 7);
  // Food was 400, but the message leaves it out, and a resource left out counts as 0.
  EXPECT_EQ(owned.GetResourceByType(RewardIds::FOOD), 0);
  EXPECT_EQ(owned.GetResourceByType(RewardIds::KINGDOM_COIN), 0);
}

TEST_F(UserResourceTest, TheBagMarksWhatHasGrown) {
  auto push = [&](int id, int count) {
    // Empties the record first, so the result tells of this push alone.
    Heard();
    Receive(ProtoDef::PUSH_USERITEM_MSG, Items({{id, count}}).itemlist(0));
    return !Heard().empty();
  };
  EXPECT_FALSE(push(1040001, 2)) << "nothing has changed";
  EXPECT_TRUE(push(1040001, 3));
  // The mark comes with a growing count and goes when the item is used up.
  EXPECT_TRUE(owned.Items().at(1040001).NewAdd);
  EXPECT_TRUE(push(1040001, 0));
  EXPECT_FALSE(owned.Items().at(1040001).NewAdd);
  EXPECT_TRUE(push(1040002, 4));
  EXPECT_FALSE(owned.Items().at(1040002).NewAdd) << "no tab of the bag lists it";
  EXPECT_TRUE(push(1040003, 4));
  EXPECT_TRUE(owned.Items().at(1040003).NewAdd);
}

TEST_F(UserResourceTest, TroopsAreCountedInPlace) {
  // Taken before the messages and read after them, so the entry must be updated where it is and
  // not replaced by a new one.
  const UserArmyMsg& riders = owned.Armys().at(1020001);
  Receive(ProtoDef::C2S_BUILDING_GETARMY, Army(1020001, 1700));
  // 1700 less the 1200 from the login.
  EXPECT_EQ(toasts, (std::vector<std::string>{"500 Riders"}));
  EXPECT_EQ(riders.freeCount, 1700);
  Receive(ProtoDef::PUSH_USERARMYMSG, Army(1020001, 1690, 10));
  Receive(ProtoDef::PUSH_USERARMYMSG, Army(1020002, 5));
  // The second troop has no wounded and is left out, not listed with 0.
  EXPECT_EQ(owned.GetWoundedArmy(), (sintint{{1020001, 10}}));

  pb::UserArmyMsg training = Army(1020001, 0);
  training.set_training(10);
  training.set_trainfinishtime(kNow);
  Receive(ProtoDef::C2S_BUILDING_TRAINARMY, training);
  // The second in which the training ends is still too early; the troops can be collected from the
  // next one on.
  EXPECT_FALSE(riders.CanTrainGet());
  SetTime(kNow + 1);
  EXPECT_TRUE(riders.CanTrainGet());
}

TEST_F(UserResourceTest, GoldHasItsPrices) {
  // One gold buys 24 seconds, and a part of that costs a full one: 25 seconds make 2. The last row
  // needs 64 bits and is rounded up as well, from 45812984490.67.
  for (auto [seconds, gold] : std::initializer_list<std::pair<int64_t, int64_t>>{
           {0, 0}, {1, 1}, {24, 1}, {25, 2}, {3600, 150}, {3601, 151}, {int64_t{1} << 40, 45812984491}}) {
    EXPECT_EQ(GoldPrices::CalcTime2Gold(seconds), gold) << seconds;
  }
  struct Case {
    sintint cost;
    int64_t times, gold;
  };
  // What is missing beyond the 400 food is divided by the level's rate: 1000 leaves 600, and 600 /
  // 300 = 2. In the fourth row 150 / 300 + 400 / 1000 = 0.9 makes 1, where rounding each part
  // would make 2. Ingots and kingdom coins have no price and give -1, even for an amount of 0, and
  // the id of an item adds nothing.
  for (const Case& one : std::initializer_list<Case>{
           {{{RewardIds::FOOD, 1000}}, 1, 2},
           {{{RewardIds::FOOD, 1101}}, 1, 3},
           {{{RewardIds::FOOD, 100}}, 4, 0},
           {{{RewardIds::FOOD, 550}, {RewardIds::WOOD, 400}}, 1, 1},  // rounded up once
           {{{RewardIds::FOOD, 2'000'000'000}}, 3000, 20'000'000'000 - 1},
           {{{RewardIds::INGOT, 1}}, 1, -1},
           {{{RewardIds::KINGDOM_COIN, 0}}, 1, -1},
           {{{1040001, 9}}, 1, 0}}) {
    EXPECT_EQ(GoldPrices::CalcResource2Gold(one.cost, one.times), one.gold) << one.cost.begin()->first;
  }
  // 4 times 3 are needed and 2 are owned, so 10 are missing at 5 gold each. A price of 0 means
  // that gold can't buy the item, hence the -1 below.
  EXPECT_EQ(GoldPrices::CalcSurplusItemGold({{1040001, 4}}, 3), 50);
  EXPECT_EQ(GoldPrices::CalcSurplusItemGold({{1040002, 1}}, 1), -1);
  EXPECT_EQ(GoldPrices::CalcSurplusItemGold({{1040003, 3}}, 1), 6'000'000'000);
  EXPECT_EQ(GoldPrices::GetItemLack({{1040001, 4}}, 3), (sintint{{1040001, 10}}));
}

TEST_F(UserResourceTest, WhatIsMissingIsOfferedForGold) {
  int runs = 0;
  auto spend = [&](const sintint& cost, int64_t times = 1) {
    toasts.clear();
    // The same list goes in as resources and as items, so each side has to pass over the ids of
    // the other.
    GoldPrices::SpendResourceAndItem([&] { ++runs; }, &cost, &cost, times);
    return toasts.empty() ? "" : toasts[0];
  };
  // Just enough of both is owned, so the action runs at once, without a panel.
  EXPECT_EQ(spend({{RewardIds::FOOD, 400}, {1040001, 2}}), "");
  EXPECT_EQ(runs, 1);
  EXPECT_EQ(spend({{RewardIds::INGOT, 1}}), "alliance_label_res_not_enough");
  EXPECT_EQ(spend({{1040002, 1}}), "mainCity_tips_1");
  EXPECT_TRUE(OpenedPanel::Of(UIConst::resourceLackPanel).empty());

  // Twice the cost is 1000 food and 4 items, of which 600 and 2 are missing. That makes 600 / 300
  // = 2 gold and 2 * 5 for the items. The offer is made although the player has just 10 gold, and
  // the action waits for the answer.
  EXPECT_EQ(spend({{RewardIds::FOOD, 500}, {1040001, 2}}, 2), "");
  const auto lack = OpenedPanel::With<LackForAction>();
  ASSERT_TRUE(lack);
  EXPECT_EQ(lack->resources.at(RewardIds::FOOD), 600);
  EXPECT_EQ(lack->items.ValueOr(1040001, 0), 2);
  EXPECT_EQ(lack->gold, 2 + 2 * 5);
  EXPECT_EQ(runs, 1);
}

TEST_F(UserResourceTest, GoldIsSpentOnceThePlayerAgrees) {
  int runs = 0;
  auto action = [&] { ++runs; };
  // One more than the player has. With a recharge panel the question leads to its gold page;
  // without one, no question is asked.
  GoldPrices::SpendGold(action, 11);
  if (UIManager::HasPanel(UIConst::RechargePanel)) {
    EXPECT_EQ(OpenedPanel::Of(UIConst::confirmPanel)[1].ToText(), "corfirm_4");
    (*OpenedPanel::Of(UIConst::confirmPanel)[0].As<std::function<void()>>())();
    const auto page = OpenedPanel::With<RechargePage>();
    ASSERT_TRUE(page);
    EXPECT_EQ(page->type, Gold);
  } else {
    EXPECT_FALSE(UIManager::instance().GetUI(UIConst::confirmPanel)) << "there is nowhere to get more";
  }
  // Just enough gold, but the action still waits until the panel's first argument is called.
  GoldPrices::SpendGold(action, 10);
  Args agree = OpenedPanel::Of(UIConst::spendGoldPanel);
  EXPECT_EQ(agree[1].Or<int64_t>(0), 10);
  EXPECT_EQ(runs, 0);
  (*agree[0].As<std::function<void()>>())();
  EXPECT_EQ(runs, 1);
}

TEST_F(UserResourceTest, BuffsChangeNumbers) {
  LoadTables({{"ConfEffectBuff", "Id\tType\tValueType\tPara1\n1\t9\t1\t0\n2\t9\t10000\t0\n"}});
  BuffValue none, quarter, over;
  // ValueType 10000 makes 2500 a quarter, while ValueType 1 takes the 120 below as it is.
  quarter.LoadData(2, 2500);
  over.LoadData(2, 15000);
  over.LoadData(1, 120);
  // 101 * 1.25 = 126.25 is rounded up. The extra 0.5 in the next line joins the share before
  // multiplying: 100 * (1 + 0.25 + 0.5).
  EXPECT_EQ(BuffEffects::CalcBuffEffect(101, quarter, {}), 127);
  EXPECT_EQ(BuffEffects::CalcBuffEffect(100, quarter, {}, 0.5f), 175);
  EXPECT_EQ(BuffEffects::CalcBuffEffect(int64_t{1} << 40, none, {}), int64_t{1} << 40);
  // Here the buff takes away: 100 * (1 - 0.25). A share of 150 percent would lead below zero, so
  // the result stops at 0.
  EXPECT_EQ(BuffEffects::CalcBuffEffect_Sum(100, quarter, {}), 75);
  EXPECT_EQ(BuffEffects::CalcBuffEffect_Sum(100, over, {}), 0);
  // A time is divided by the share, 100 / 1.25 = 80, and the fixed 120 is then taken off, which
  // again can't lead below 0.
  EXPECT_EQ(BuffEffects::CalcBuffEffectTime(100, quarter, {}), 80);
  EXPECT_EQ(BuffEffects::CalcBuffEffectTime(100, over, {}), 0);
  EXPECT_EQ(BuffEffects::CalcBuffEffectTime(0, over, {}), 0);
}

}  // namespace
