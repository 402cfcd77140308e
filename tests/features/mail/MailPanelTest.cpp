// The mailbox as a player uses it, against the game server.
#include "data/Language.h"
#include "data/RewardIds.h"
#include "features/mail/MailPanel.h"

#include "features/mail/BattleMessagePanel.h"
#include "features/mail/battle/MailContrastPanel.h"
#include "features/mail/battle/MailDetailPanel.h"
#include "features/mail/views/MailDetectPanel.h"
#include "features/mail/views/MailInfoBase.h"
#include "player/widgets/WorldPointIcon.h"
#include "standin/Commands.h"
#include "standin/mail/Mails.h"
#include "standin/world/Wars.h"
#include "tests/city/CityOnScreen.h"
#include "tests/ui/PanelSamples.h"

namespace {

// The smallest report with something to draw: one attacker with one hero and one kind of troops,
// and no defender.
ReportPtr Battle() {
  auto report = std::make_shared<pb::ReportFightResp>();
  pb::DBReportJoiner& player = *report->mutable_pvpreport()->mutable_attacker()->add_joiners();
  player.mutable_user()->set_name("Ann");
  player.add_heros()->mutable_hero()->set_heroid(1030001);
  player.add_armys()->set_id(1020101);
  return report;
}

const PanelSample mailbox{MailToShow{}};
const PanelSample details{BattleDetails{Battle()}};
// The same details under another panel id, so both layouts are drawn.
const PanelSample aboveChat{UIConst::mailChatDetailPanel, {BattleDetails{Battle()}}};
const PanelSample contrast{BuffContrast{}};
const PanelSample notice{BattleNotice{}};

class MailPanelTest : public CityOnScreenTest {
 protected:
  // The mails must exist before the panel opens, and the tests begin only when one of them is
  // shown. EXPECT is used because a fatal assertion can't return from a constructor.
  MailPanelTest() {
    Start<UserMail>();
    Ask("reports 3; letters");
    mails.OpenMailPanel(0, static_cast<int>(MailTab::SYSTEM));
    EXPECT_TRUE(Shows([&] { return !Title().empty(); }));
  }
  void Ask(const std::string& command) {
    server.WithPlayer([&](Player& player) { return Command::Run(player, command); });
  }
  // Of the mail that is shown.
  static std::string Title() {
    // Gives an empty text while the panel or its top part is missing, so it can be polled during
    // opening and closing.
    auto* panel = UIManager::instance().Get<MailPanel>(UIConst::mailPanel);
    auto* top = panel ? panel->object->InChildren<MailInfoTop>() : nullptr;
    return top ? top->object->InChildren<Label>()->Text() : "";
  }
  // The rows of the tab, from the server's newest on.
  std::vector<MailRow> Rows(MailTab tab) { return mails.GetMailByTab(tab).value_or(std::vector<MailRow>()); }

  UserMail& mails = UserMail::instance();
};

// A mail that arrives moves to the head of the list, but must not take the place of the one being
// read.
TEST_F(MailPanelTest, WhoReadsAMailGoesOnReadingIt) {
  Play("tap \"What is new\"\nwait 1");
  EXPECT_EQ(Title(), "What is new");
  const size_t before = Rows(MailTab::SYSTEM).size();
  server.WithPlayer([](Player& player) { Mails::Send(player, Mails::Welcome, {}); });
  ASSERT_TRUE(Shows([&] { return Rows(MailTab::SYSTEM).size() == before + 1; }));
  Play("wait 1");
  EXPECT_EQ(Title(), "What is new");
  // Rows run from the newest on, so the front one is the arrival, still unread.
  EXPECT_EQ(Rows(MailTab::SYSTEM).front().unread, 1) << "the new one waits";
  Play("tap \"What is new\"\ntap \"Mail\"\nwait 1");  // the same row once more, and beside all rows
  EXPECT_EQ(Title(), "What is new");
}

// While a gift waits, the delete button only asks. Cancelling keeps the mail, and once the 100
// gold are collected the same button deletes at once.
TEST_F(MailPanelTest, AMailIsDeletedOnlyAfterItsGiftIsCollectedOrGivenUp) {
  Play("tap \"Thank you\"\nwait 1\ntap BtnDelete\nwait 1");
  // Counted while the question is open, so it also proves that nothing was deleted before the
  // answer.
  const size_t before = Rows(MailTab::SYSTEM).size();
  Play("tap \"Cancel\"\nwait 1");
  EXPECT_EQ(Rows(MailTab::SYSTEM).size(), before);
  const int64_t gold = owned.GetResourceByType(RewardIds::GOLD);
  Play("tap BtnGetReward\nwait 1\ntap BtnDelete\nwait 1");
  EXPECT_EQ(owned.GetResourceByType(RewardIds::GOLD), gold + 100);
  EXPECT_EQ(Rows(MailTab::SYSTEM).size(), before - 1);
  EXPECT_NE(Title(), "Thank you");
}

// After a deletion the next mail takes the place of the old one under the same button, so a hasty
// second press could hit a mail nobody chose.
TEST_F(MailPanelTest, ADoubleTapDeletesOneMail) {
  Play("tap GridTab/2\nwait 1");
  const size_t before = Rows(MailTab::RETPOR).size();
  // Two deletions follow, and a row must still be left for the button to belong to.
  ASSERT_GT(before, 2u);
  Play("tap BtnDelete\nwait 0.6\npoke BtnDelete\nwait 1");
  EXPECT_EQ(Rows(MailTab::RETPOR).size(), before - 1);
  // The button works again after the pause; only the hasty press was ignored.
  Play("tap BtnDelete\nwait 1");
  EXPECT_EQ(Rows(MailTab::RETPOR).size(), before - 2);
}

// One button goes both ways: the first tap shows the translation and the second the text as it was
// written.
TEST_F(MailPanelTest, ALetterIsTranslatedAndShownAsItWasWrittenAgain) {
  server.WithPlayer([](Player& player) {
    pb::UserMailMsg letter;
    letter.set_title("Gute Nacht!");
    letter.set_content("Endlich Burg Stufe 10!");
    Mails::Send(player, Mails::Letter, letter);
  });
  Play("tap GridTab/3\nwait 1\ntap BtnTranslate\nwait 1");
  EXPECT_EQ(Title(), "Good night!");
  Play("tap BtnTranslate\nwait 1");
  EXPECT_EQ(Title(), "Gute Nacht!");
}

// Reports are grouped into one row for each kind. Deleting a row removes all of its mails, and the
// next row opens in its place.
TEST_F(MailPanelTest, MailsOfAKindAreReadAndDeletedTogether) {
  Play("tap GridTab/2\nwait 1");
  const auto rows = Rows(MailTab::RETPOR);
  ASSERT_FALSE(rows.empty());
  EXPECT_EQ(rows.front().count, 3);
  EXPECT_EQ(rows.front().unread, 0) << "it is shown, so all three are read";
  // The second row has not been shown, so its three mails still wait.
  EXPECT_EQ(rows[1].unread, 3);
  Play("tap \"Transports\"\nwait 1\ntap BtnDelete\nwait 1");
  EXPECT_EQ(Rows(MailTab::RETPOR).size(), rows.size() - 1);
  EXPECT_TRUE(mails.OfType(static_cast<int>(MailType::SEND_RESOURCE)).empty());
  // A view that is not there gives an empty name, so the check fails with a message instead of a
  // crash.
  const SceneObject* view = SceneObject::Find("InfoPanelNode")->Child(0);
  EXPECT_EQ(view ? view->Name() : "", "MailFightPanel") << "the next one shows, the bosses";
}

// The client takes an unread mail off its count by itself, and the login then brings the server's
// count. Together they must lower the total by 1, not by 2.
TEST_F(MailPanelTest, CountsAnewWhenALoginComesBetweenADeletionAndItsAnswer) {
  ASSERT_TRUE(Shows([&] { return !Rows(MailTab::BATTLE).empty(); }));
  const MailRow row = Rows(MailTab::BATTLE).front();
  // The mail has to be unread, or its deletion would not change the total.
  ASSERT_GT(row.unread, 0);
  // Closed first, so that no panel reads further mails while the total is compared.
  UIManager::instance().CloseUI(UIConst::mailPanel);
  const int before = mails.GetUnreadTotal();
  server.SpoilNext(ProtoDef::MAIL_DELETE, {.lost = true, .isLast = true});
  mails.Delete(*row.mail);
  EXPECT_TRUE(Shows([&] { return mails.GetUnreadTotal() == before - 1; }));
}

// The notice points at the last of three hunts, which has no row of its own. Its kind's row opens
// and all three count as read, while the other kinds keep their 3 unread.
TEST_F(MailPanelTest, AnOlderNoticeOpensItsKindsList) {
  const auto hunts = mails.OfType(static_cast<int>(MailType::MONSTER));
  ASSERT_EQ(hunts.size(), 3u);
  // Passes the mail's type where other callers pass a tab.
  mails.OpenMailPanel(hunts.back()->id, hunts.back()->mailType);
  Play("wait 1");
  for (const MailRow& row : Rows(MailTab::RETPOR)) {
    EXPECT_EQ(row.unread, row.mail->mailType == hunts.back()->mailType ? 0 : 3);
  }
}

// The report knows the lord's profile but holds no troops, and the button must still open his
// panel. The script's last step waits for it and so is the check itself.
TEST_F(MailPanelTest, AScoutWhoSawNobodysTroopsStillLeadsToTheLord) {
  server.WithPlayer([](Player& player) {
    const pb::WorldPointMsg& city = Wars::CitiesNear(player).front();
    pb::ScoutReprot seen;
    seen.set_pointtype(city.pointtype());
    seen.mutable_othermessage()->set_marchid(77);
    *seen.add_playerinfos()->mutable_userprofile() = city.owner();
    Mails::Send(player, Mails::Scouted, seen, {"nobody"});
  });
  Play("tap GridTab/1\nwait 1\ntap BtnLord\nuntil GeneralOtherPanel");
}

// No player is named in these reports, so the title and picture come from the type of the place
// and, for the towers, from its coordinates: x = 594 and x = 604 are different ones.
TEST_F(MailPanelTest, AScoutNamesThePlaceAlsoWhenNobodyIsThere) {
  const struct {
    int type, x, y;
    const char *name, *picture;
  } cases[] = {{pb::WorldPointMsg::DARKNESS, 594, 594, "2440001", "world_tower_1"},  // its first tile
               {pb::WorldPointMsg::DARKNESS, 604, 594, "2440003", "world_tower_3"},
               {pb::WorldPointMsg::RESOURCE, 20, 30, "worldmap_res_title", "gather"},
               {pb::WorldPointMsg::ENCAMPMENT, 20, 30, "worldmap_info_camp_level", "tent"}};
  SceneObject* report = Layout::Create("MailDetectPanel", UIManager::instance()._2DParent());
  // One card serves all cases in turn, so each SetData must fully replace the name and picture of
  // the case before.
  auto* card = report->InChildren<MailDetectMain>();
  for (auto& one : cases) {
    pb::ScoutReprot seen;
    seen.set_pointtype(one.type);
    seen.mutable_othermessage()->mutable_point()->set_x(one.x);
    seen.mutable_othermessage()->mutable_point()->set_y(one.y);
    card->SetData(seen);
    EXPECT_EQ(card->object->InChildren<Label>()->Text(), Language::GetLang(one.name));
    auto* icon = card->object->InChildren<WorldPointIcon>();
    EXPECT_EQ(icon->object->InChildren<Image>()->SpriteName(), one.picture);
  }
}

}  // namespace
