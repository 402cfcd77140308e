// The mailbox as the server tells of it, and the texts of its mails.
#include "features/mail/UserMail.h"

#include "features/mail/MailPanel.h"
#include "proto/MailMsg.pb.h"
#include "tests/player/PlayerFixture.h"

namespace {

// Status 1 is unread and 0 is read.
pb::UserMailMsg Mail(int64_t id, MailType type, MailTab tab, int time, bool isUnread = true) {
  pb::UserMailMsg mail;
  mail.set_id(id);
  mail.set_mailtype(static_cast<int>(type));
  mail.set_tag(static_cast<int>(tab));
  mail.set_sendtime(time);
  mail.set_status(isUnread ? 1 : 0);
  return mail;
}

class UserMailTest : public PlayerTest {
 protected:
  // The login gives only counts, 3 unread for tab 1 and 2 for tab 4, and no mails. Listening
  // begins after it, so its own events are not among those heard.
  UserMailTest() {
    LoadTables({{"ConfLanguage",
                 "Id\tEN\nbeat\t{0} beat {1}\nplain\tplain\nbeast\t{l0} fell\nwolf\tA wolf\n"
                 "third\t{2}!\n"}});
    // The texts come from the table just loaded, so the dictionary is built again before any mail
    // is shown.
    Language::instance().RefreshMyDict();
    Start<UserMail>();
    pb::LoginResponseMsg reply;
    for (auto [tab, count] : {std::pair(1, 3), {4, 2}}) {
      pb::ItemSpecMsg& unread = *reply.mutable_unreadamount()->add_mailunreadlist();
      unread.set_itemid(tab);
      unread.set_itemcount(count);
    }
    Login(reply);
    Hear({MsgDef::MSG_MAIL_LIST_UPDATE, MsgDef::MSG_MAIL_UPDATE, MsgDef::MSG_MAIL_REDPOINT_UPDATE});
  }

  void Add(const pb::UserMailMsg& mail) { Receive(ProtoDef::PUSH_MAIL_SINGLE_ADD, mail); }

  UserMail& mails = UserMail::instance();
};

// Starts from the login's 3 + 2 = 5 and follows single mails through adding, repeating, reading
// and deleting. Each id may be counted once only.
TEST_F(UserMailTest, CountsWhatWaitsWhetherOrNotATabIsKnown) {
  EXPECT_EQ(mails.GetUnreadTotal(), 5);
  EXPECT_EQ(mails.GetDefaultTab(), MailTab::BATTLE);
  Add(Mail(7, MailType::SYSTEM, MailTab::SYSTEM, 10));
  // The login's 2 for this tab and the new one, though the tab's list was never fetched.
  EXPECT_EQ(mails.GetUnreadByTab(MailTab::SYSTEM), 3);
  Add(Mail(7, MailType::SYSTEM, MailTab::SYSTEM, 10));
  EXPECT_EQ(mails.GetUnreadTotal(), 6) << "the same once more";
  // Reading takes one off, but the mail itself stays.
  Receive(ProtoDef::PUSH_MAIL_SINGLE_UPDATE, Mail(7, MailType::SYSTEM, MailTab::SYSTEM, 10, false));
  EXPECT_EQ(mails.GetUnreadTotal(), 5);
  // An unread mail raises the total to 6, and its deletion must take it back to 5.
  Add(Mail(8, MailType::SYSTEM, MailTab::SYSTEM, 11));
  pb::Int64Resp gone;
  gone.set_param(8);
  Receive(ProtoDef::PUSH_MAIL_SINGLE_DELETE, gone);
  EXPECT_EQ(mails.GetUnreadTotal(), 5);
  EXPECT_FALSE(mails.Find(8));
  EXPECT_TRUE(mails.Find(7));
}

// Title, subtitle and content draw on one list of values in that order, each text starting where
// the one before stopped.
TEST_F(UserMailTest, ShowsATextWithItsParametersInTheirOrder) {
  auto text = [](MailType type, std::string title, std::string subTitle, std::string content,
                 std::initializer_list<const char*> values) {
    pb::UserMailMsg mail = Mail(1, type, MailTab::BATTLE, 1);
    mail.set_title(std::move(title));
    mail.set_subtitle(std::move(subTitle));
    mail.set_content(std::move(content));
    for (const char* value : values) mail.mutable_paramlist()->add_pairlist()->set_value(value);
    const UserMailMsg shown(mail);
    return Concat(shown.GetTitle(true), '|', shown.GetSubTitle(), '|', shown.GetContent(true));
  };
  // The title takes Ann and Bob, the subtitle none, so {l0} in the content is the third value.
  // There, wolf is itself a key and is shown as its text.
  EXPECT_EQ(text(MailType::BATTLE_REPORT, "beat", "plain", "beast", {"Ann", "Bob", "wolf"}),
            "Ann beat Bob|plain|A wolf fell");
  // Three values are needed and two came, so no placeholder is filled at all.
  EXPECT_EQ(text(MailType::BATTLE_REPORT, "beat", "plain", "beast", {"Ann", "Bob"}),
            "{0} beat {1}|plain|{l0} fell")
      << "one is missing";
  // The number in the braces is 2, but a single value is enough, as it is the only placeholder.
  EXPECT_EQ(text(MailType::BATTLE_REPORT, "third", "", "", {"Cat"}), "Cat!||") << "the first two are none";
  // Here the texts are not looked up as keys. Escapes are undone once only, so &amp;lt; ends as
  // &lt; and not as a bracket.
  EXPECT_EQ(text(MailType::GM, "beat", "plain", "a\\n&lt;b&gt; &amp;lt;", {}), "beat|plain|a\n<b> &lt;");
  // An invisible U+2060 after the bracket keeps the tag from being read as one.
  EXPECT_EQ(text(MailType::ALLIANCE_MAIL, "beat", "plain", "[url=x]", {}), "beat|plain|[\u2060url=x]")
      << "what players write is no markup";
}

// A translation belongs to the words it was made from. A change of the favourite mark keeps it,
// while a new title drops it.
TEST_F(UserMailTest, AMailThatComesAgainKeepsItsTranslation) {
  pb::UserMailMsg letter = Mail(5, MailType::ALLIANCE_MAIL, MailTab::ALLIANCE, 1);
  letter.set_title("Hallo");
  Add(letter);
  // Put in by hand, in place of an answer from a translator.
  mails.Find(5)->translation = {"Hello", "", LanguageType::EN, true};
  letter.set_isfavorites(1);
  Receive(ProtoDef::PUSH_MAIL_SINGLE_UPDATE, letter);
  // True asks for the translation where there is one, false for the original.
  EXPECT_EQ(mails.Find(5)->GetTitle(true), "Hello");
  EXPECT_EQ(mails.Find(5)->GetTitle(false), "Hallo");
  letter.set_title("Guten Tag");
  Receive(ProtoDef::PUSH_MAIL_SINGLE_UPDATE, letter);
  EXPECT_EQ(mails.Find(5)->GetTitle(true), "Guten Tag");
}

// The number in a notice may be a mail's type instead of a tab, and then the tab is taken from the
// mail itself.
TEST_F(UserMailTest, ANoticeOpensItsMailWhateverItCallsTheTab) {
  Add(Mail(9, MailType::MONSTER, MailTab::RETPOR, 1));
  // Reads the tab from the arguments the panel was opened with; no real panel is needed.
  auto opened = [](int64_t id, int tab) {
    UserMail::instance().OpenMailPanel(id, tab);
    return OpenedPanel::Of(UIConst::mailPanel)[0].Or(MailToShow()).tab;
  };
  EXPECT_EQ(opened(9, static_cast<int>(MailType::MONSTER)), MailTab::RETPOR);
  // The mail lies in RETPOR, but here the number passed decides.
  EXPECT_EQ(opened(9, 5), MailTab::SCOUT);
  // With neither a mail nor a tab, it falls back to the default tab.
  EXPECT_EQ(opened(0, 0), MailTab::BATTLE);
}

}  // namespace
