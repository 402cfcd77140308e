// What being in an alliance brings the player as time passes.
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "standin/Commands.h"
#include "standin/Payment.h"
#include "standin/Requests.h"
#include "standin/alliance/Alliances.h"

#include <gtest/gtest.h>

namespace {

constexpr int kDay = 86400;

// The player is already a member when a test begins. The tests then either let time pass or put
// requests straight to the handlers, without a connection.
class AllianceLifeTest : public testing::Test {
 protected:
  AllianceLifeTest() {
    player.now = 1'700'000'000;
    player.Begin();
    Join(9001);
  }
  void Join(int alliance) {
    Command::Run(player, "alliance " + std::to_string(alliance) + " 40");
    Due::Run(player);
  }
  // Runs what is due after each step, so the step decides how finely time is seen: 300 seconds in
  // steps of 1 are 300 runs, a day in steps of a day is a single one. The step must be above zero,
  // or the loop wouldn't end.
  void Pass(int seconds, int step) {
    for (int passed = 0; passed < seconds; passed += step) {
      player.now += step;
      Due::Run(player);
    }
  }
  // Finds the handler of the opcode and gives it the request as bytes, as it would come from the
  // wire. The opcode must have a handler, since the result of Find is used unchecked. Reply stands
  // first because callers have to name it, while Request follows from the argument.
  template<class Reply, class Request>
  Reply Ask(int opcode, const Request& request) {
    Reply reply;
    reply.ParseFromString((*Requests::Find(opcode))(player, request.SerializeAsString()));
    return reply;
  }

  Player player;
};

TEST_F(AllianceLifeTest, HisDonationsCountForTheirDayAndWeek) {
  enum { Today = 1, ThisWeek, InAll };
  auto given = [&](int kind) {
    pb::GetAllianceRankReq request;
    request.set_type(kind);
    const auto ranking = Ask<pb::GetAllianceRankResp>(ProtoDef::ALLIANCE_RANK, request);
    for (const auto& place : ranking.infos()) {
      if (place.uid() == player.state.gameuid()) return place.donate();
    }
    // Tells "not in the ranking" from "gave nothing", which is 0. The type is spelt out because
    // both returns of the lambda must agree.
    return int64_t{-1};
  };
  auto donate = [&] {
    pb::DonateSciencesReq request;
    request.set_scienceid(
        Ask<pb::GetAllianceSciencesResp>(ProtoDef::ALLIANCE_OBTAIN_SCIENCE_LIST, pb::GetAllianceSciencesReq())
            .sciencs(0)
            .scienceid());
    request.set_type(2);
    Ask<pb::DonateSciencesResp>(ProtoDef::ALLIANCE_SCIENCE_DONATE, request);
  };
  player.Give(Player::Gold, 1000);
  donate();
  const int64_t once = given(Today);
  EXPECT_GT(once, 0);
  player.now += kDay;  // from Tuesday to Wednesday
  EXPECT_EQ(given(Today), 0);
  donate();
  EXPECT_EQ(given(ThisWeek), 2 * once);
  // A Wednesday again, but of the next week: this week's count starts from zero, while both
  // donations remain in the total.
  player.now += 7 * kDay;
  EXPECT_EQ(given(ThisWeek), 0);
  EXPECT_EQ(given(InAll), 2 * once);
  Join(9002);
  EXPECT_EQ(given(InAll), 0) << "he gave it to another alliance";
}

TEST_F(AllianceLifeTest, ACentreBringsMoreAndBetterHelp) {
  // Returns the seconds that help took off the job. Time itself doesn't alter the finish, so the
  // difference is due to the helpers alone.
  auto isHelped = [&](int centre) {
    if (centre > 0) player.state.mutable_buildinglist()->add_buildinglist()->set_itemid(centre);
    Due::Run(player);
    pb::UserQueueMsg& queue = *player.state.mutable_queuelist()->mutable_queuelist(0);
    queue.set_itemid(1010120);
    // The second call uses the same queue, so it has to look as if no help had been asked for yet.
    queue.set_helpflag(0);
    // A day is far more than the help can take off, which is 14 * 160 = 2240 seconds at most here,
    // so the job is still running when it is measured.
    queue.set_finishtime(static_cast<int32_t>(player.now + kDay));
    const int64_t before = queue.finishtime();
    pb::BuildingReqMsg request;
    request.set_itemid(queue.qid());
    Ask<pb::UserQueueMsg>(ProtoDef::QUEUE_ALLIANCE_HELP_REQUEST, request);
    Pass(300, 1);
    return before - queue.finishtime();
  };
  EXPECT_EQ(isHelped(0), 4 * 60);
  EXPECT_EQ(isHelped(1011110), 14 * 160);
}

TEST_F(AllianceLifeTest, MembersAskForHelpWithWhatTheirCastlesAllow) {
  const auto open = Ask<pb::AllianceHelpListResp>(ProtoDef::ALLIANCE_OBTAION_HELP_INFO_LIST, pb::EmptyReq());
  // With an empty list the loop below would check nothing and the test would pass.
  ASSERT_FALSE(open.alliancehelp().empty());
  for (const auto& help : open.alliancehelp()) {
    // The last two digits are the level and the rest is the kind: 1010120 is kind 10101 at level
    // 20, which a member with a castle of 19 would ask help for. Other buildings are being raised
    // to the level the castle has already.
    const int castle = Alliances::Find(player, help.uid()).maincitylevel(), level = help.itemid() % 100;
    const bool isCastle = help.itemid() / 100 == 10101;
    EXPECT_EQ(level, isCastle ? castle + 1 : castle) << help.itemid();
  }
}

TEST_F(AllianceLifeTest, HisPointsCountForTomorrowsGifts) {
  auto& points = player.Kept<pb::GetAllianceMainBoxResp>();
  points.set_alliancepoint(190);
  auto& missions = *player.state.mutable_questlist()->mutable_dailyquestlist()->mutable_quests();
  ASSERT_FALSE(missions.empty());
  missions[0].set_resutl(2);
  // Pass moves the clock before it runs what is due, so without this run the finished mission
  // would first be seen on the next day.
  Due::Run(player);
  Pass(kDay, kDay);
  EXPECT_EQ(points.boxnum(), 20);
  Due::Run(player);
  Pass(kDay, kDay);
  EXPECT_EQ(points.boxnum(), 10) << "he did nothing on the second day";
}

TEST_F(AllianceLifeTest, AnOpenOneWinsAsWellAsLosesMembers) {
  // Sets, because std::ranges::includes needs both sides sorted.
  std::set<int64_t> before, now;
  for (const auto& member : Alliances::Members(player)) before.insert(member.uid());
  Pass(3 * 3600, 1);
  for (const auto& member : Alliances::Members(player)) {
    now.insert(member.uid());
    // Leaves the newcomers who are offline. They joined within these three hours, so they can't
    // have been last seen before them.
    if (before.contains(member.uid()) || member.online()) continue;
    EXPECT_LE(player.now - member.lastoutline(), 3 * 3600) << "he was there to join";
  }
  EXPECT_GE(now.size(), before.size());
  // False as soon as one member of now wasn't there before, so somebody has joined.
  EXPECT_FALSE(std::ranges::includes(before, now));
}

TEST_F(AllianceLifeTest, APackForTheAllianceBringsAChest) {
  // Gives a copy of the list, as the reply it comes from is gone when the lambda returns.
  auto boxes = [&] {
    return Ask<pb::GetAllianceBoxListResp>(ProtoDef::ALLIANCE_GIFT_PANEL3_INFO, pb::GetAllianceBoxListReq())
        .boxinfolists();
  };
  const int known = boxes().size();
  FinishPayment(player, "order-1-1462001-1460004-1", 4.99);
  // Has to stop the test on failure, because the last box is read next and the list could be
  // empty.
  ASSERT_EQ(boxes().size(), known + 1);
  pb::GetAllianceBoxOpenInfoReq look;
  look.set_boxid(boxes().rbegin()->id());
  look.set_type(2);
  const auto box = Ask<pb::GetAllianceBoxOpenInfoResp>(ProtoDef::ALLIANCE_GIFT_PANEL3_GET, look);
  EXPECT_EQ(box.name(), player.state.general().name());
}

TEST_F(AllianceLifeTest, ASubscriptionRunsUntilItIsCancelled) {
  auto isOn = [&] { return player.state.exchangedatainfo().subscriptioninfo().state() == 1; };
  FinishPayment(player, "order-8-8-1460010-1", 9.99);
  Pass(100 * kDay, kDay);
  // A hundred days are more than three months, so it has been renewed without another call of
  // FinishPayment.
  EXPECT_TRUE(isOn());
  Command::Run(player, "unsubscribe");
  Pass(kDay, kDay);
  EXPECT_TRUE(isOn()) << "this month is paid";
  // With the day before that makes 32 days since the cancellation, longer than any month that was
  // already paid.
  Pass(31 * kDay, kDay);
  EXPECT_FALSE(isOn());
}

}  // namespace
