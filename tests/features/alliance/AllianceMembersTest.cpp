// What members see of their alliance, and what they may do with each other.
#include "engine/input/Input.h"
#include "engine/widgets/Label.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/logs/AllianceLogLines.h"
#include "features/alliance/members/AllianceAwardAllocationPanel.h"
#include "features/alliance/members/AllianceManagementPanel.h"
#include "standin/Commands.h"
#include "standin/alliance/Alliances.h"
#include "tests/city/CityOnScreen.h"

namespace {

using Popup = AllianceMemberOperatePanel;
using Rank = AllianceRank;

// Asks Allows about one operation after another and compares the accepted numbers with the row as
// a list. The loop counts upwards, so the numbers in a row must stand in ascending order.
TEST(AllianceRanksTest, EachRankHasItsWaysWithEachOther) {
  struct Case {
    Rank own, target;
    std::vector<int> operations;
  };
  // Operation 3 needs a rank between the two: R4 has it towards R2, but not towards R3. Operation
  // 4 is missing towards R1, below whom there is no rank, and 6 appears just towards R6. R51 and
  // R53 are equals and keep 0 and 1.
  const Case cases[] = {
      {Rank::R6, Rank::R52, {0, 1, 2, 4, 5}},
      {Rank::R6, Rank::R4, {0, 1, 2, 3, 4, 5}},
      {Rank::R6, Rank::R1, {0, 1, 2, 3, 5}},
      {Rank::R6, Rank::R6, {}},
      {Rank::R51, Rank::R6, {0, 1, 6}},
      {Rank::R53, Rank::R51, {0, 1}},
      {Rank::R51, Rank::R4, {0, 1, 4, 5}},
      {Rank::R51, Rank::R3, {0, 1, 3, 4, 5}},
      {Rank::R4, Rank::R4, {0, 1}},
      {Rank::R4, Rank::R3, {0, 1, 4, 5}},
      {Rank::R4, Rank::R2, {0, 1, 3, 4, 5}},
      {Rank::R4, Rank::R1, {0, 1, 3, 5}},
      {Rank::R3, Rank::R2, {0, 1, 4}},
      {Rank::R3, Rank::R1, {0, 1, 3}},
      {Rank::R2, Rank::R1, {0, 1}},
      {Rank::R1, Rank::R6, {0, 1, 6}},
      {Rank::NONE, Rank::R1, {}},
  };
  for (const Case& row : cases) {
    std::vector<int> allowed;
    // The bounds are the enum's own names, so Message must stay the lowest operation and Replace
    // the highest. One added outside them would not be asked about here.
    for (int operation = Popup::Message; operation <= Popup::Replace; ++operation) {
      if (Popup::Allows(row.own, row.target, static_cast<Popup::Operation>(operation))) {
        allowed.push_back(operation);
      }
    }
    EXPECT_EQ(allowed, row.operations)
        << static_cast<int>(row.own) << " towards " << static_cast<int>(row.target);
  }
}

class AllianceMembersTest : public CityOnScreenTest {
 protected:
  // Sets the rank on the server and waits until the client has it too. The wait looks at the rank
  // alone, so a change to another alliance with an unchanged rank would not be waited for. The
  // assertion ends this helper, not the test that calls it.
  void Join(int rank, int alliance = 9001) {
    server.WithPlayer(
        [&](Player& player) { Command::Run(player, Concat("alliance ", alliance, ' ', rank)); });
    ASSERT_TRUE(Shows([&] { return static_cast<int>(Alliance().MyRank) == rank; }));
  }
  static NewAllianceManager& Alliance() { return NewAllianceManager::instance(); }
  // In quotes, because Taps is given a label's text in that form, while names and paths of objects
  // go without.
  static std::string Shown(const char* key) { return Concat('"', Language::GetLang(key), '"'); }
  // Gives a copy of the first member with this rank, as the server has it. If nobody holds the
  // rank, the result is an empty message with uid 0, by which a test can tell that a post is free.
  pb::AllianceMemberInfo HolderOf(int rank) {
    return server.WithPlayer([&](Player& player) {
      for (const pb::AllianceMemberInfo& member : Alliances::Members(player)) {
        if (member.rank() == rank) return member;
      }
      return pb::AllianceMemberInfo();
    });
  }
  // Compares whole label texts, and just inside the management panel. It is false as well when
  // that panel is closed, so a negated check alone doesn't tell a closed popup from a closed
  // panel.
  static bool IsShown(std::string_view text) {
    auto* panel = UIManager::instance().GetUI(UIConst::AllianceManagementPanel);
    auto is = [&](const Label* label) { return label->Text() == text; };
    return panel && std::ranges::any_of(panel->object->AllInChildren<Label>(), is);
  }
};

TEST_F(AllianceMembersTest, TheLeaderDemotesAnOfficerAndGivesHisPostToAnother) {
  Join(Alliances::Leader);
  // Both names are read before anything is tapped, because after the demotion nobody is found at
  // R51 any more.
  const std::string warlord = HolderOf(Alliances::R51).nickname(), next = HolderOf(Alliances::R4).nickname();
  Alliance().BtnAllianceClick();
  ASSERT_TRUE(Shows([] { return IsShown(Language::GetLang("alliance_btn_member")); }));
  Taps({Shown("alliance_btn_member"), Concat('"', warlord, '"')});
  ASSERT_TRUE(Shows([] { return IsShown(Language::GetLang("alliance_btn_demote")); }));
  // The key must close the popup but not the panel below it. The first check would also pass if
  // both were gone, so the second looks for a name in the list.
  Input::KeyDown(Key::Back);
  EXPECT_TRUE(Shows([] { return !IsShown(Language::GetLang("alliance_btn_demote")); }));
  EXPECT_TRUE(IsShown(warlord)) << "the back key leaves the list open";
  // The popup was closed by the key, so the member has to be tapped again before he can be
  // demoted.
  Taps({Concat('"', warlord, '"'), Shown("alliance_btn_demote")});
  EXPECT_TRUE(Shows([] { return IsShown(Language::GetLang("alliance_seat_free")); }));
  EXPECT_EQ(HolderOf(Alliances::R51).uid(), 0);

  // From the free seat to the next man, then to his promotion and its confirmation. The checks
  // after it cover both sides: the server's holder of R51, and the window for appointing, which
  // must close.
  Taps({Concat('"', Language::GetLang(2270040), '"'), Concat('"', next, '"'), Shown("alliance_btn_promote"),
        Shown("alliance_panel_3")});
  EXPECT_TRUE(Shows([&] { return HolderOf(Alliances::R51).nickname() == next; }));
  EXPECT_TRUE(Shows([] { return !UIManager::instance().GetUI(UIConst::AllianceAppointOfficerPanel); }));
}

// The rank table gives R1 operation 6 towards R6, and here it is used on screen. The client must
// see itself as R6, and on the server the leader must be another than the one who was away.
TEST_F(AllianceMembersTest, AMemberTakesTheLeadFromALeaderWhoStaysAway) {
  constexpr int kWithoutLeader = 9002;
  Join(Alliances::R1, kWithoutLeader);
  const std::string away = HolderOf(Alliances::Leader).nickname();
  Alliance().BtnAllianceClick();
  ASSERT_TRUE(Shows([] { return IsShown(Language::GetLang("alliance_btn_member")); }));
  Taps({Shown("alliance_btn_member"), Concat('"', away, '"'), Shown("alliance_btn_replace")});
  EXPECT_TRUE(Shows([] { return Alliance().IsR6(); }));
  EXPECT_NE(HolderOf(Alliances::Leader).nickname(), away);
}

TEST_F(AllianceMembersTest, ALeaderStaysWithHisMembersAndOthersLeaveOnceTheyAreSure) {
  Join(Alliances::Leader);
  Alliance().BtnAllianceClick();
  ASSERT_TRUE(Shows([] { return IsShown(Language::GetLang("alliance_btn_management")); }));
  Taps({Shown("alliance_btn_management"), Shown("alliance_btn_dssolve")});
  EXPECT_TRUE(UIManager::instance().GetUI(UIConst::confirmInfoPanel));
  // Closed without a confirmation, so the alliance still exists when the same player joins it
  // again as R1.
  UIManager::instance().CloseUI(UIConst::confirmInfoPanel);

  Join(Alliances::R1);
  Taps({Shown("alliance_btn_leave")});
  // The first tap merely asks. Without this check, a button that leaves at once could go
  // unnoticed, since the player ends up without an alliance either way.
  EXPECT_GT(Alliance().AllianceId, 0);
  Taps({Shown("button_confirm")});
  EXPECT_TRUE(Shows([] { return Alliance().AllianceId == 0; }));
  EXPECT_TRUE(Shows([] { return !UIManager::instance().GetUI(UIConst::AllianceManagementPanel); }));
}

TEST_F(AllianceMembersTest, LogsNameRanksAndShowNamesAsTheyAreWritten) {
  pb::AllianceMemberLog log;
  log.set_type(3);
  log.set_whoname("Ann");
  log.set_toname("[FF0000]Bob");
  struct Case {
    int before, now;
    const char* key;
  };
  // The key follows from both ranks: 40 to 51 is a promotion, and so is 40 to 40, where nothing
  // changes. 51 to 40 is a demotion, but 60 to 40 reads as handing over the lead.
  for (const Case& row : {Case{40, 51, "alliance_log_promote"}, Case{40, 40, "alliance_log_promote"},
                          Case{51, 40, "alliance_log_demote"}, Case{60, 40, "alliance_log_hand_over"}}) {
    log.set_oldrank(row.before);
    log.set_newrank(row.now);
    const std::string text = LogLineOf(log).text, wanted = Language::GetLang(row.key);
    // Cuts out what stands between the placeholders, as the names are already filled in in the
    // finished line. "{0} promoted {1}" has "{1}" at 13, so 10 characters from index 3 give "
    // promoted ". The text must therefore begin with "{0}".
    const std::string verb = wanted.substr(3, wanted.find("{1}") - 3);
    EXPECT_NE(text.find(verb), std::string::npos) << text;
    EXPECT_EQ(text.find("[FF0000]"), std::string::npos) << "a name colours the line";
  }
  // With this type the line must not carry the name, though the log still holds it.
  log.set_type(99);
  EXPECT_EQ(LogLineOf(log).text.find("Ann"), std::string::npos);
}

TEST_F(AllianceMembersTest, AChestGoesToTheMemberWhoIsMarked) {
  Join(Alliances::Leader);
  server.WithPlayer(
      [](Player& player) { return Command::Run(player, "throne towers; throne take 1; throne take 2"); });
  UIManager::instance().OpenUI(UIConst::allianceAwardAllocationPanel);
  auto* panel =
      UIManager::instance().Get<AllianceAwardAllocationPanel>(UIConst::allianceAwardAllocationPanel);
  // Reads the chests from what the server keeps for the player, so the checks don't depend on what
  // the panel believes.
  auto given = [&] {
    return server.WithPlayer([](Player& player) { return player.Kept<pb::KingWarBoxAppointResp>().items(); });
  };
  auto rows = [&] { return panel->object->AllInChildren<AllocationPlayerItem>(); };
  // The panel is fetched again on each look, since it may not have been there at the first one.
  // More than two rows are needed because the second is marked below.
  ASSERT_TRUE(Shows([&] {
    panel = UIManager::instance().Get<AllianceAwardAllocationPanel>(UIConst::allianceAwardAllocationPanel);
    return panel && rows().size() > 2;
  }));
  // A message window left from before would satisfy the next check, so it is closed first. What
  // opens now comes from pressing the button without a chest.
  UIManager::instance().CloseUI(UIConst::uiLogPanel);
  panel->object->Call("OnAllocationBtnClick");
  EXPECT_TRUE(Shows([] { return UIManager::instance().Opening(UIConst::uiLogPanel); })) << "he is told why";
  EXPECT_TRUE(given().empty()) << "no chest was chosen";

  rows()[1]->OnSelfBtn();
  // The row's first label holds the member's name, which is compared with the name in the server's
  // record.
  const std::string marked = rows()[1]->object->AllInChildren<Label>()[0]->Text();
  panel->object->InChildren<AllocationAwardItem>()->OnSelfBtn();
  panel->object->Call("OnAllocationBtnClick");
  ASSERT_TRUE(Shows([&] { return given().size() == 1; }));
  EXPECT_EQ(given()[0].playername(), marked);

  // With two towers the same member could get another one.
  const AllocationBoard& board = *panel->object->InChildren<AllocationBoard>();
  // After a chest is given, the member stays marked and the chest does not. Pressing the button
  // again therefore gives nothing until another chest is chosen.
  auto isToldAnew = [&] { return board.Member() != 0 && board.Chest() == 0; };
  ASSERT_TRUE(Shows(isToldAnew));
  // The server still carries out the request and just its answer is lost: the second chest must
  // appear in its record, and the panel must clear its choice all the same.
  server.SpoilNext(ProtoDef::SEND_ALLOCATION_INFO, {.lost = true, .isLast = true});
  panel->object->InChildren<AllocationAwardItem>()->OnSelfBtn();
  panel->object->Call("OnAllocationBtnClick");
  ASSERT_TRUE(Shows([&] { return given().size() == 2; }));
  EXPECT_TRUE(Shows(isToldAnew)) << "the answer is lost, but not the chest";

  // The end of the round closes the panel by itself. The board belongs to that panel, so nothing
  // may read it after this.
  server.WithPlayer([](Player& player) { return Command::Run(player, "throne pause"); });
  EXPECT_TRUE(Shows([] { return !UIManager::instance().Opening(UIConst::allianceAwardAllocationPanel); }))
      << "the round is over";
}

}  // namespace
