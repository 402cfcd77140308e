// What is owed when a round of an event or a day is over comes once, however long the player was away.
#include <gtest/gtest.h>

#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "proto/MailMsg.pb.h"
#include "proto/QuestMsg.pb.h"
#include "standin/Commands.h"
#include "standin/DayCounts.h"
#include "standin/Events.h"
#include "standin/GameServer.h"
#include "standin/Payment.h"
#include "standin/Requests.h"
#include "standin/alliance/Alliances.h"
#include "standin/requests/Missions.h"
#include "standin/world/Bosses.h"

namespace {

// The integer division cuts off the part of the day that has passed: 1'700'000'000 / 86400 is
// 19675, so kStart is 1'699'920'000 + 3600, one hour after midnight UTC.
constexpr int kDay = 86400, kStart = 1'700'000'000 / kDay * kDay + 3600;
using Titles = std::vector<std::string>;

class RoundsTest : public testing::Test {
 protected:
  RoundsTest() {
    player.now = kStart;
    player.Begin();
    Due::Run(player);
  }
  // Moves the clock in one jump and settles what is due just once, so a single Due::Run has to
  // catch up on everything between. A negative span turns the clock back.
  void Pass(int64_t seconds) {
    player.now += seconds;
    Due::Run(player);
  }
  void Do(const std::string& command) { EXPECT_EQ(Command::Run(player, command), "ok"); }
  // What the mails under an event's name are about; rankings by their names.
  Titles MailsOf(int event) {
    Titles titles;
    for (const pb::UserMailMsg& mail : player.Kept<pb::UserMailList>().maillist()) {
      const auto& texts = mail.paramlist().pairlist();
      // The first parameter of such a mail is the event's id plus 1'000'000 as text: event 1401101
      // is looked up as "2401101". Mails without parameters are passed over.
      if (texts.empty() || texts[0].value() != std::to_string(event + 1'000'000)) continue;
      EXPECT_GT(mail.reward().itemlist_size(), 0);
      titles.push_back(texts.size() > 1 ? texts[1].value() : mail.subtitle());
    }
    return titles;
  }
  Player player;
};

struct Owed {
  int event;
  void (*earn)(Player& player);
  Titles titles;
};
const std::string kRanking = "common.rank.title", kUnclaimed = "mail_unclaimed";

void Recharge(Player& player) {
  Command::Run(player, "recharge 600");
}
void Spend(Player& player) {
  player.Give(Player::Gold, 90'000);
  player.Pay({{Player::Gold, 90'000}});
}
// Enters an alliance first, as the event owes something for the alliance's score too, and then
// writes both scores straight into the kept message, without a battle.
void Invade(Player& player) {
  Alliances::Enter(player, Alliances::All(player).front(), Alliances::R4);
  player.Kept<pb::RallyBossAttackActivityUIResp>().set_myscore(90'000);
  player.Kept<pb::RallyBossAttackActivityUIResp>().set_alliancescore(900'000);
}
// The course is told to the client, and begins with that.
void HitNewcomersBoss(Player& player) {
  (*Requests::Find(ProtoDef::NEWBIEBOSS_ACTIVITY_REWARD_LIST))(player, "");
  player.Kept<pb::CallBossHurtUIResp>("newcomers").set_score(900);
}
void DefeatBoss(Player& player) {
  Bosses::Course(player);
  player.Kept<pb::CallBossHurtUIResp>("bosses").set_score(20'000);
  player.Kept<pb::CallBossRankListItem>().set_hard(5);
}

TEST_F(RoundsTest, EachEventSendsWhatItOwesOnce) {
  const Owed all[]{
      {1400501, Recharge, {kUnclaimed}},
      {1400502, Recharge, {kUnclaimed}},
      {1401001, Recharge, {kUnclaimed}},
      {1401101, Spend, {kUnclaimed, kRanking}},
      {1401201, Spend, {kUnclaimed}},
      {1400005, [](Player& player) { Missions::Count(player, Missions::HuntAny, 0, 50); }, {kUnclaimed}},
      {1400011,
       [](Player& player) {
         for (int i = 0; i < 90; ++i) Missions::Count(player, Missions::VisitNpc, 1250001);
       },
       {kUnclaimed, kRanking}},
      {1400012, Invade, {"barbarian_players", "barbarian_alliances"}},
      {1400013, DefeatBoss, {kUnclaimed, "barbarian_alliances"}},
      {1400014, HitNewcomersBoss, {kUnclaimed}},
      {1400001, [](Player& player) { Missions::Count(player, Missions::HuntAny, 0, 50); }, {}},
  };
  // All rows share one player, so mails are compared with those that were there before the jump of
  // 40 days. The second jump proves that nothing is sent twice.
  for (const Owed& owed : all) {
    SCOPED_TRACE(owed.event);
    Do("event " + std::to_string(owed.event) + " 0 3600");
    owed.earn(player);
    const Titles before = MailsOf(owed.event);
    Pass(40 * kDay);
    Titles more = MailsOf(owed.event);
    // New mails stand behind the old ones in the list: with one before and three after, the last
    // two are what this row brought.
    more.erase(more.begin(), more.begin() + std::ssize(before));
    EXPECT_EQ(more, owed.titles);
    Pass(40 * kDay);
    EXPECT_EQ(MailsOf(owed.event).size(), before.size() + more.size());
  }
}

TEST_F(RoundsTest, AStageIsPaidByItselfAndTheWholeAtTheEnd) {
  constexpr int kEvent = 1400002, kFood = 1000001;
  Do("event 1400002 0 " + std::to_string(5 * kDay));
  Missions::Count(player, Missions::Gather, kFood, 500'000'000);
  // One second short of the end of the first stage, so nothing is due yet; the next Pass lands
  // exactly on it.
  Pass(kDay - 1);
  EXPECT_EQ(MailsOf(kEvent), Titles());
  Pass(1);
  const Titles first{kUnclaimed, "westOverlordRankUI_rewarddes1_1"};
  EXPECT_EQ(MailsOf(kEvent), first);
  // Ten days after the start the five-day event is over. Nothing was gathered in the later stages,
  // so only the mail for the whole is added.
  Pass(9 * kDay);
  const Titles all{first[0], first[1], "common.rank.total"};
  EXPECT_EQ(MailsOf(kEvent), all);
  Pass(-20 * kDay);  // as when the game is started anew after a tester has let days pass
  EXPECT_EQ(MailsOf(kEvent), all);
}

TEST_F(RoundsTest, OffersComeAgainAndGoldThatIsOwedIsStillReturned) {
  constexpr int kOffer = 1710001;
  const auto buy = [&] {
    pb::Int32Req offer;
    offer.set_param(kOffer);
    (*Requests::Find(ProtoDef::ZERO_BUY_GET_HERO))(player, offer.SerializeAsString());
  };
  auto& packs = *player.state.mutable_exchangedatainfo()->mutable_exchangepanelinfo()->mutable_exchangelist();
  auto box = std::ranges::find(packs, 1400506, &pb::ExchangeMsg::eventid);
  ASSERT_NE(box, packs.end());
  // Marked as bought by hand; opening the event has to set the count back.
  box->set_currenttimes(1);
  Do("event 1400506 0 60");
  EXPECT_EQ(box->currenttimes(), 0);

  const int64_t before = player.Count(Player::Gold);
  buy();
  EXPECT_THROW(buy(), Refusal);
  // A new round opens the offer again although the gold of the first purchase hasn't come back
  // yet, and both payments have to be returned later.
  Do("event 1401001 0 60");
  buy();
  EXPECT_EQ(player.Count(Player::Gold), before - 1000);
  Pass(20 * kDay);
  EXPECT_GE(player.Count(Player::Gold), before);
}

TEST_F(RoundsTest, ANewDayBringsPraiseCoinsAndChestsAgain) {
  constexpr int kPraise = 4;
  pb::GetDailyAwardReq chest;
  chest.set_id(1);
  auto ask = [&](int opcode) { (*Requests::Find(opcode))(player, pb::Int32Req().SerializeAsString()); };
  player.Kept<pb::DailyAwardInfoResp>().set_dayscore(1000);
  // The second day repeats the requests of the first and succeeds only if the days between have
  // reset the limits.
  for (int day = 0; day < 2; ++day) {
    for (int opcode :
         std::initializer_list<int>{ProtoDef::RANK_GIVE_LIKE, ProtoDef::URANAI_GET_RES_BY_DAILY}) {
      EXPECT_NO_THROW(ask(opcode));
      EXPECT_THROW(ask(opcode), Refusal) << "once a day";
    }
    (*Requests::Find(ProtoDef::DAILYMISSION_BOX_GETREWARD))(player, chest.SerializeAsString());
    Pass(3 * kDay);
    // A client that hears nothing of a chest keeps it as it was.
    const auto& chests = player.Kept<pb::DailyAwardInfoResp>().info();
    EXPECT_EQ(chests.size(), 5);
    EXPECT_EQ(std::ranges::count(chests, 0, &pb::InfoMsg::staus), 5);
    EXPECT_EQ(DayCounts::Of(player, kPraise).value(), 0);
    player.Kept<pb::DailyAwardInfoResp>().set_dayscore(1000);
  }
}

TEST_F(RoundsTest, ABossWhoStillStandsGoesWithTheRound) {
  Do("alliance 9001 60");
  // The round lasts 600 seconds, just what Pass adds below, so each call of the boss falls into a
  // round of its own. The boss isn't fought; the second call succeeds only if he has left.
  Do("event 1400014 0 600");
  for (int round = 0; round < 2; ++round) {
    const std::string place = (*Requests::Find(ProtoDef::NEWBIEBOSS_ACTIVITY_BOSS_POS))(player, "");
    EXPECT_NO_THROW((*Requests::Find(ProtoDef::NEWBIEBOSS_ACTIVITY_CALL_BOSS))(player, place));
    Pass(600);
  }
}

// A restart, with the round's end while nothing ran, and another restart.
TEST_F(RoundsTest, ARestartNeitherLosesNorRepeatsIt) {
  const std::filesystem::path file = std::filesystem::temp_directory_path() / "marchland_rounds_test.json";
  // Gold is spent only once, so the two mails of the first round are all there may be, however
  // often the state is saved and loaded.
  Spend(player);
  for (int round = 0; round < 3; ++round) {
    player.Save(file);
    Player again;
    // The clock is 40 days further at each start, 120 in the end, and Due::Run comes only after
    // the load: the round has ended while no player was there to settle it.
    again.now = player.now + 40 * kDay;
    ASSERT_TRUE(again.Load(file));
    player = std::move(again);
    Due::Run(player);
    EXPECT_EQ(MailsOf(1401101), (Titles{kUnclaimed, kRanking}));
  }
  std::filesystem::remove(file);
}

}  // namespace
