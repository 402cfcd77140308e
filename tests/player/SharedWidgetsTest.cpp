// Icons, purchases, rewards and speed-ups with the player's state behind them.
#include "data/RewardIds.h"
#include "engine/widgets/Button.h"
#include "player/Rewards.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "player/dialogs/ConfirmBuyVipShopPanel.h"
#include "player/dialogs/ConfirmPanelProp.h"
#include "player/rewards/ResFly.h"
#include "player/rewards/ResTarget.h"
#include "player/speedup/QueueSpeedUpPanel.h"
#include "player/widgets/CostResItem.h"
#include "player/widgets/ItemCommon.h"
#include "proto/CommonMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "standin/Folders.h"
#include "tests/player/PlayerFixture.h"

namespace {

// Starts the bag and the queues on small tables, so that the prices, icons and amounts shown by
// the widgets can be worked out by hand.
class SharedWidgetsTest : public PlayerTest {
 protected:
  SharedWidgetsTest() {
    Layout::ForgetAll();
    Layout::ReadFrom(Folders::Source() + "/src");
    // Speed-ups for any queue of 1, 5, 15 and 60 minutes, and one of 5 minutes for builders.
    LoadTables({{"ConfItem",
                 "Id\tVersion\tQuality\tPrice\tEffectBuff\tIcon\tTag\n"
                 "1040001\t1.0.0\t3\t10\t1051014,60\tone\tnew\n"
                 "1040005\t1.0.0\t1\t10\t1051014,300\tfive\t\n"
                 "1040015\t1.0.0\t1\t10\t1051014,900\tfifteen\t\n"
                 "1040060\t1.0.0\t1\t10\t1051014,3600\thour\t\n"
                 "1040105\t1.0.0\t1\t10\t1051015,300\tbuilder\t\n"},
                {"ConfProperty", "Id\tIcon\tQuality\n1000000\tgold\t2\n1000001\tfood\t1\n"},
                {"ConfEquipment", "Id\tIcon\tQuality\tLevel\n1131011\that\t4\t3\n"},
                {"ConfShop", "Id\tItemId\tNum\tPrice\n7\t1040001\t5\t1000000:200\n"}});
    UseLanguage(LanguageType::EN);
    Start<UserResource, UserQueue>();
  }

  // Logs in afresh, so the items given here replace those of an earlier call. A login also drops
  // the queues that its reply doesn't name, so call this before Work, or the job is gone.
  void Own(const std::vector<std::pair<int, int>>& items, int64_t gold = 0) {
    pb::LoginResponseMsg reply;
    reply.mutable_resource()->set_gold(gold);
    for (auto [id, count] : items) {
      pb::ItemSpecMsg& item = *reply.mutable_items()->add_itemlist();
      item.set_itemid(id);
      item.set_itemcount(count);
    }
    Login(reply);
  }
  // A builder who has so many seconds to go.
  UserQueueMsg* Work(int seconds) {
    // The job has the fixed id 1, so a second call without a login in between updates the same
    // queue. The queue belongs to UserQueue, and the pointer is good until a login drops it.
    pb::UserQueueMsg work;
    work.set_qid(1);
    work.set_type(UserQueue::BUILDING);
    work.set_starttime(kNow - 60);
    work.set_finishtime(kNow + seconds);
    work.set_endtime(kNow + seconds);
    UserQueue::instance().QueueUpdate(work);
    return UserQueue::instance().GetQueueById(1);
  }
  static void Frames(int count) {
    // A step is a tenth of a second, so 11 frames last 1.1 seconds: enough for a panel that closes
    // within a second of its job's end.
    for (int i = 0; i < count; ++i) FrameLoop::Step(0.1f);
  }
  UIManager& ui = UIManager::instance();
};

std::string TextOf(const SceneObject* object, std::string_view name) {
  // "none" sets a missing label apart from an empty one. If several parts have the name, the last
  // one visited wins.
  std::string text = "none";
  object->Walk(false, [&](const SceneObject& part) {
    auto* label = part.Name() == name ? part.InChildren<Label>() : nullptr;
    if (label) text = label->Text();
  });
  return text;
}

TEST_F(SharedWidgetsTest, AnIconShowsWhatAnIdStandsForAndNothingForAnUnknownOne) {
  auto* icon = Layout::Create("ItemCommon", ui._2DParent())->Get<ItemCommon>();
  struct Case {
    int id;
    int64_t count;
    const char *number, *sprite, *level;
    int quality;
  };
  // One icon takes the rows in turn, so a row also shows that nothing is left of the one before:
  // the unknown 1049999 follows the hat and must clear its picture, its +3 and its quality. A
  // count of -1 leaves the number empty, while 0 is still written as x0.
  for (const Case& c : std::initializer_list<Case>{{1000001, 2500, "x2,500", "food", "", 1},
                                                   {1000001, -1, "", "food", "", 1},
                                                   {1040001, 0, "x0", "one", "", 3},
                                                   {1131011, 1, "x1", "hat", "+3", 4},
                                                   {1049999, 3, "", "", "", 0},
                                                   {1990000, 3, "", "", "", 0},
                                                   {12, 3, "", "", "", 0}}) {
    SCOPED_TRACE(c.id);
    icon->InitItem(c.id, c.count);
    EXPECT_EQ(icon->itemKey, c.id);
    EXPECT_EQ(TextOf(icon->object, "LabNum"), c.number);
    EXPECT_EQ(TextOf(icon->object, "LabRangerEquipLevel"), c.level);
    SceneObject* picture = icon->object->Child("IconItem");
    // A hidden picture counts as no sprite, whatever name it may still hold.
    EXPECT_EQ(picture->IsActive() ? picture->Get<Image>()->SpriteName() : "", c.sprite);
    EXPECT_EQ(icon->GetQuality(), c.quality);
  }
  icon->object->DestroyNow();
}

TEST_F(SharedWidgetsTest, TheSpeedUpThatWastesTheLeastIsChosen) {
  struct Case {
    std::vector<std::pair<int, int>> owned;
    int seconds;
    int item, chosen, most;
  };
  // 3000 seconds are ten times 300, so nothing is wasted, while ten of one minute cover just 600
  // and an hour wastes 600. For 720 seconds, three of 300 make 900. The last row spends an hour on
  // a minute's work, as nothing smaller is owned.
  for (const Case& c : std::initializer_list<Case>{
           {{{1040001, 10}, {1040005, 10}, {1040060, 10}}, 3000, 1040005, 10, 10},
           {{{1040005, 10}}, 720, 1040005, 3, 3},                // the rest is best covered by one more
           {{{1040005, 10}, {1040015, 1}}, 720, 1040015, 1, 1},  // one instead of three
           {{{1040005, 10}, {1040105, 2}}, 300, 1040105, 1, 1},  // what fits only builders goes first
           {{{1040060, 2}}, 60, 1040060, 1, 1}}) {
    Own(c.owned);
    std::vector<SpeedUpItemData> list = SpeedUps::Of(*Work(c.seconds));
    const SpeedUpItemData* item = SpeedUps::Preselected(list, c.seconds);
    ASSERT_TRUE(item);
    EXPECT_EQ(item->Id, c.item) << c.seconds;
    // The count to start with and its upper limit. For 720 seconds at 300 apiece both are 3
    // although ten are owned, since a fourth would have nothing left to shorten.
    SpeedUps::Counts counts = SpeedUps::GetDefaultCountAndMaxCount(list, *item, c.seconds);
    EXPECT_EQ(std::pair(counts.chosen, counts.most), std::pair(c.chosen, c.most)) << c.seconds;
  }
}

TEST_F(SharedWidgetsTest, TheSpeedUpPanelGoesWithItsQueue) {
  Own({{1040005, 10}});
  int done = 0;
  // The callback counts its runs: it has to run once, when the job is over.
  UIManager::Open(QueueToSpeedUp{Work(720), [&] { ++done; }});
  Frames(2);
  BaseUI* panel = ui.GetUI(UIConst::queueSpeedUpPanel);
  ASSERT_TRUE(panel);
  // 720 seconds at 24 seconds for one gold.
  EXPECT_EQ(TextOf(panel->object, "LabGold"), "30");
  SetTime(kNow + 719);
  // One second of work is left, so even more than a second of frames must not close the panel.
  Frames(11);
  EXPECT_TRUE(ui.GetUI(UIConst::queueSpeedUpPanel));
  SetTime(kNow + 720);
  Frames(11);
  EXPECT_FALSE(ui.GetUI(UIConst::queueSpeedUpPanel));
  EXPECT_EQ(done, 1);
}

TEST_F(SharedWidgetsTest, TheChosenSpeedUpStaysChosen) {
  Own({{1040005, 10}, {1040060, 2}});
  // Two hours of work are just what the two items of an hour cover, so the panel starts with
  // those.
  UserQueueMsg* work = Work(7200);
  UIManager::Open(QueueToSpeedUp{work});
  Frames(2);
  auto* panel = ui.Get<QueueSpeedUpPanel>(UIConst::queueSpeedUpPanel);
  ASSERT_TRUE(panel);
  auto* bar = panel->object->InChildren<BaseBar>();
  const SpeedUpItemData hour(1040060), five(1040005);
  EXPECT_TRUE(panel->IsSelected(hour));
  panel->Select(five);
  bar->SetValue(4);

  // The three messages that follow change nothing for this choice: they tell of a foreign queue,
  // of the panel's own queue as it was, and of a bag with the same items. Refreshing must keep
  // both the item and the count.
  pb::UserQueueMsg other;
  other.set_qid(2);
  UserQueue::instance().QueueUpdate(other);
  MsgDef::MSG_QUEUE_UPDATE.Send(work);
  Dispatcher::Send(MsgDef::MSG_USERITEM_UPDATE);
  Frames(1);
  EXPECT_TRUE(panel->IsSelected(five));
  EXPECT_EQ(bar->GetValue(), 4);
  auto& items = UserResource::instance().Items();
  // The amount is changed in the bag directly, so the message has to be sent by hand. With 3 left,
  // the count of 4 drops to 3; with none left, the choice falls back to the hour.
  items.at(1040005).ItemAmout = 3;
  Dispatcher::Send(MsgDef::MSG_USERITEM_UPDATE);
  Frames(1);
  EXPECT_EQ(bar->GetValue(), 3) << "no more than the player has";
  items.at(1040005).ItemAmout = 0;
  Dispatcher::Send(MsgDef::MSG_USERITEM_UPDATE);
  Frames(1);
  EXPECT_TRUE(panel->IsSelected(hour));
  panel->CloseSelf();
}

TEST_F(SharedWidgetsTest, AShopAsksHowManyAndTellsThePrice) {
  int bought = 0;
  ConfirmBuyVipShopPanel::OpenConfirmPanelByShop([&](int count) { bought = count; },
                                                 *ConfigLoader::Get<ConfShop>().dict.TryGetValue(7), 99);
  Frames(2);
  auto* panel = ui.Get<ConfirmBuyVipShopPanel>(UIConst::confirmBuyVipShopPanel);
  ASSERT_TRUE(panel);
  EXPECT_EQ(TextOf(panel->object, "LabNum"), "x5");
  EXPECT_EQ(TextOf(panel->object, "costNumgold"), "200");
  // The price follows the bar at once: 30 times 200. The callback gets the same 30, which is the
  // number of purchases and not the 150 items in them.
  panel->object->InChildren<BaseBar>()->SetValue(30);
  EXPECT_EQ(TextOf(panel->object, "costNumgold"), "6,000");
  panel->Use();
  EXPECT_EQ(bought, 30);
  EXPECT_FALSE(ui.GetUI(UIConst::confirmBuyVipShopPanel));
}

TEST_F(SharedWidgetsTest, AQuestionAboutAMarchGoesWhenTheMarchIsOver) {
  Own({{1040001, 1}});
  pb::WorldMarchResp march;
  march.set_marchid(5);
  // The action fails the test if it runs: a question that goes because of the march must not be
  // taken for a yes.
  UIManager::Open(MarchItemToSpend{[] { FAIL(); }, "Title", "Recall it?", 2, 1040001, 5});
  Frames(2);
  BaseUI* panel = ui.GetUI(UIConst::confirmPanelProp);
  ASSERT_TRUE(panel);
  // Two are asked for and one is owned, so the price is that of the missing one, 10 and not 20.
  EXPECT_EQ(TextOf(panel->object, "PriceLabel"), "10");  // there are too few, so gold is offered

  // Tells whether the question is still open after the push. Both the id and the state must fit to
  // close it: march 5 still on its way leaves it open, and so does march 6 on its return.
  auto push = [&](int64_t id, pb::WorldMarchResp::MarchState state) {
    march.set_marchid(id);
    march.set_marchstate(state);
    MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH.Send(march);
    return ui.GetUI(UIConst::confirmPanelProp) != nullptr;
  };
  EXPECT_TRUE(push(5, pb::WorldMarchResp::MARCHING));
  EXPECT_TRUE(push(6, pb::WorldMarchResp::RETURNING));
  EXPECT_FALSE(push(5, pb::WorldMarchResp::RETURNING));
}

TEST_F(SharedWidgetsTest, CostsFollowWhatThePlayerHas) {
  Own({{1040001, 4}});
  auto* cost = Layout::Create("CostResItemMore", ui._2DParent())->Get<CostResItemMore>();
  EXPECT_FALSE(cost->Init(1040001, 5));
  EXPECT_EQ(TextOf(cost->object, "attCurvalue"), "4/5");
  // Init isn't called again, so the widget has to notice the new login by itself. The 5 take the
  // place of the 4 and don't add to them.
  Own({{1040001, 5}});
  EXPECT_EQ(TextOf(cost->object, "attCurvalue"), "5/5");
  EXPECT_TRUE(cost->object->Child("yes")->IsActive());
  cost->object->DestroyNow();
}

TEST_F(SharedWidgetsTest, RewardsFlyToTheirCounter) {
  SceneObject* bag = SceneObject::Create("bag", ui._2DParent());
  // The bag is made known as the target for items before the rewards are shown.
  ResFly::InTargetPool(ResFly::Item, bag);
  pb::RewardMsg rewards;
  for (int id : {1000001, 1040001}) {
    pb::ItemSpecMsg& item = *rewards.add_itemlist();
    item.set_itemid(id);
    item.set_itemcount(3);
  }
  Rewards::ShowRewardWindow(rewards);
  Frames(2);
  ui.CloseUI(UIConst::getRewardWindowPanel);
  Frames(2);
  EXPECT_FALSE(ui.GetUI(UIConst::getRewardPanel));
  // The panel is looked up again after the last icon has gone, so it must outlive its icons.
  auto flying = [&] { return ui.GetUI(UIConst::UIResFlyPanel)->object->AllInChildren<ResFlyItem>().size(); };
  // One icon for each reward, whatever its count: 2 and not 6.
  EXPECT_EQ(flying(), 2u);
  Frames(20);
  EXPECT_EQ(flying(), 0u);
  bag->DestroyNow();
}

}  // namespace
