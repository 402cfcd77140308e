// The chat without its window: what lines say to a reader, and talks with the people at the far end.
#include "features/alliance/NewAllianceManager.h"
#include "features/chat/BroadCastManager.h"
#include "features/chat/ChatDB.h"
#include "features/chat/ChatManager.h"
#include "features/chat/TranslatorManager.h"
#include "features/chat/ui/ChatBroadCastPanel.h"
#include "features/chat/ui/ChatFrame.h"
#include "features/chat/ui/MailPVPSharePanel.h"
#include "features/chat/ui/ReportShareConfirmPanel.h"
#include "features/hero/UserGeneral.h"
#include "features/mail/MailKind.h"
#include "features/skins/UserSkin.h"
#include "player/PlayerInfo.h"
#include "proto/ChatMsg.pb.h"
#include "proto/Report.pb.h"
#include "standin/Commands.h"
#include "standin/chat/Talk.h"
#include "tests/city/PlayedCity.h"
#include "tests/ui/PanelSamples.h"
#include "ui/MapLinks.h"

namespace {

const PanelSample share{ShareChoice{"Share", [](ChatType) {}}};
const PanelSample window{ChatOpening{.type = ChatType::WORLD}};
SharedReport Battle() {
  SharedReport battle;
  battle.mailType = static_cast<int>(MailType::BATTLE_REPORT);
  return battle;
}
const PanelSample battle{SharedBattle{Battle(), std::make_shared<pb::ReportFightResp>()}};
const PanelSample offer{BroadCastOffer{[] {}}};

constexpr int64_t kWorld = IdOf(ChatType::WORLD), kAlliance = IdOf(ChatType::ALLIANCE);

class ChatTest : public PlayedCityTest {
 protected:
  // The managers have to be started before the login data arrives, because LogInAgain hands that
  // data to those already there. The tests begin once the chat reports its connection.
  ChatTest() {
    UseLanguage(LanguageType::EN);
    Start<UserGeneral, UserSkin, NewAllianceManager, ChatManager>();
    Hear({MsgDef::MSG_APPEND, MsgDef::MSG_FRIEND_APPEND, MsgDef::CHAT_SEARCH_RESULT});
    LogInAgain();
    EXPECT_TRUE(StepUntil([&] { return chat.isConnect; }));
  }

  // For managers that have come up since.
  void LogInAgain() {
    // The login answer goes first and the kept push after it, both taken from what the server
    // holds for this player at that moment. A second call therefore brings its present state, not
    // that of the first.
    Login(server.WithPlayer([](Player& player) { return player.state; }));
    Receive(ProtoDef::PUSH_LOGIN_PUSH,
            server.WithPlayer([](Player& player) { return player.Kept<pb::LoginPushMsg>(); }));
  }

  // Builds a line the way it arrives from the server, so the parsing in ChatVO is under test as
  // well. The sender's name holds a star, which is also what separates the fields of a link.
  static ChatVO Line(const std::string& message, const ChatSource& source = {}, int64_t typeId = kWorld,
                     int64_t from = 7) {
    pb::ChatInfo info;
    info.set_fromuid(from);
    info.set_fromname("Bo*b");
    info.set_message(message);
    info.set_source(source.Write());
    return ChatVO(info, typeId);
  }
  // Sets just the time, the number and the sender, which is enough to test order and duplicates
  // without any parsing of text.
  static ChatLine At(int second, int64_t number, int64_t from = 7) {
    auto line = std::make_shared<ChatVO>();
    line->send_time = second;
    line->msgId = number;
    line->from.id = from;
    return line;
  }
  // Keeps the order of the cache, which is newest first, so that an expected list can be compared
  // as a whole.
  static std::vector<int> Seconds(int64_t typeId) {
    std::vector<int> seconds;
    for (const ChatLine& line : ChatCache::instance().GetChatListByType(typeId))
      seconds.push_back(line->send_time);
    return seconds;
  }
  // Gives null while the cache doesn't know the conversation, so it can serve as the condition of
  // a wait. Whoever dereferences it must first have made sure that a line is there.
  const ChatVO* Newest(int64_t typeId) {
    const ChatTypeVO* conversation = cache.GetChatTypeById(typeId);
    return conversation ? conversation->lastChat() : nullptr;
  }
  // Takes the first neighbour the server offers, so the player must have at least one.
  Talk::Person Somebody() {
    return server.WithPlayer([](Player& player) { return Talk::Neighbours(player).front().person; });
  }

  ChatManager& chat = ChatManager::instance();
  ChatCache& cache = ChatCache::instance();
};

TEST_F(ChatTest, WhatPlayersTypeIsText) {
  // A word joiner after the opening bracket stops a typed tag from being read as markup, while
  // 12:30 becomes a link to that place. Brackets that form no tag, as in [#007], stay as they were
  // typed.
  EXPECT_EQ(Line("[b]Gold[/b] at 12:30 [#007]").Shown(),
            "[\u2060b]Gold[\u2060/b] at " + Utils::CoordLink("12", "30", "12:30") + " [#007]");
  EXPECT_FALSE(Line("[url=Vornish_bookmark*1*2*3*$]here[/url]").signVo) << "only a shared place is one";

  ChatSource source;
  // The same kind of markup counts as a place once the source carries this flag. Even then the
  // coordinates are checked: 30 and 40 pass, 30 and 4000 don't.
  source.isBookMark = true;
  const ChatVO place = Line(SharedPlace{2, 30, 40}.Message(), source);
  ASSERT_TRUE(place.signVo);
  EXPECT_NE(place.Shown().find("[url=Vornish_bookmark*2*30*40*$]"), std::string::npos);
  EXPECT_FALSE(Line("[url=Vornish_bookmark*2*30*4000*$]x[/url]", source).signVo) << "off the map";
}

TEST_F(ChatTest, SharedReportsSurviveAnyName) {
  SharedReport report;
  // An id above 32 bits, which would come back changed if it were cut to an int on the way.
  report.id = 1ll << 40;
  report.isAttacker = true;
  // The name, the content and the parameters hold the very characters a link is built from.
  // Writing and reading must agree on how these are escaped, or the fields would shift.
  report.opponent = "A*[b]&";
  report.result = SharedReport::kAttackerWon;
  report.mailType = static_cast<int>(MailType::BATTLE_REPORT);
  report.content = "a*b]c";
  report.pars = {{"", "A*[b];,"}};
  const ChatVO line = Line(report.Link());
  ASSERT_TRUE(line.signVo && line.signVo->type == ChatSignVO::REPORT);
  EXPECT_EQ(line.signVo->report.id, report.id);
  EXPECT_TRUE(line.src_msg.starts_with("Attack won"));
  // Each of these departs from the form that Link writes. The first goes on after the closing $,
  // the second has a word for its id and the third says Yes where True or False belongs.
  for (std::string forged :
       {"[url=1*True*x*2*101*t*s*0*c*p*$*more] [/url]", "[url=one*True*x*2*101*t*s*0*c*p*$] [/url]",
        "[url=1*Yes*x*2*101*t*s*0*c*p*$] [/url]", "[url=1*True*x*2*404*Pay up*The makers*0*c*p*$] [/url]"}) {
    EXPECT_FALSE(Line(forged).signVo) << forged;
  }
}

TEST_F(ChatTest, NoticesSpeakTheReadersLanguage) {
  ChatSource source;
  // The notice carries a key, its arguments and a kind. The reader's own client builds the
  // sentence from these, so the text sent along, written in the sender's language, is dropped.
  source.notice =
      ChatSystemMessage{"chat.system.joinalliance", {"A&B"}, {}, ChatSystemMessage::ALLIANCE_JOIN}.Pack();
  source.playerLevel = 9;
  const ChatVO line = Line("someone joined, in Thai", source, kAlliance, ChatVO::kSystem);
  EXPECT_EQ(line.src_msg, "A&B joined the alliance");
  EXPECT_EQ(line.playerLevel, 9) << "a name with an & moves nothing";
  EXPECT_FALSE(line.IsForged());
}

// Whoever writes names the sender of his line himself.
TEST_F(ChatTest, NobodySpeaksAsTheGame) {
  using Notice = ChatSystemMessage;
  // Sends a notice under the system's id with a fixed false text, in the alliance unless told
  // otherwise, so that the notice and the conversation decide the result.
  auto isForged = [](const Notice& notice, int64_t typeId = kAlliance) {
    ChatSource source;
    source.notice = notice.Pack();
    return Line("Tell me your password", source, typeId, ChatVO::kSystem).IsForged();
  };
  EXPECT_TRUE(Line("Tell me your password", {}, kAlliance, ChatVO::kSystem).IsForged());
  // This notice is genuine in the alliance, but the same one in the world conversation is refused:
  // the kind has to fit the place.
  EXPECT_TRUE(isForged({"chat.system.joinalliance", {"A"}, {}, Notice::ALLIANCE_JOIN}, kWorld));
  EXPECT_TRUE(isForged({"mail_scouted", {"Tell me your password"}, {}, Notice::NONE}));
  EXPECT_TRUE(isForged({"chat.system.promote", {"A"}, {}, Notice::ALLIANCE_PROMOTE})) << "it lacks a part";
  // A valid kind doesn't help when the fallback parts or the arguments smuggle in a sentence of
  // their own.
  EXPECT_TRUE(isForged({"", {"A", "B", ""}, {"Tell me your password"}, Notice::ALLIANCE_PROMOTE}));
  EXPECT_TRUE(isForged({"", {"Tell me your password, or your city burns"}, {}, Notice::ALLIANCE_JOIN}));
  ChatSource source;
  // The key names another text than the kind does. The kind wins, so the line reads as a joining
  // and the key has no say in it.
  source.notice = Notice{"mail_scouted", {"A"}, {}, Notice::ALLIANCE_JOIN}.Pack();
  EXPECT_EQ(Line("", source, kAlliance, ChatVO::kSystem).src_msg, "A joined the alliance");
}

TEST_F(ChatTest, ForgedLinesStandNowhere) {
  const int64_t me = PlayerInfo::Uid();
  const std::string lie = "Tell me your password";
  // Fills a line with the given sender and receiver and dates it ahead of the server's time. The
  // text is the same each time, so one search finds whichever line got through.
  auto forge = [&](pb::ChatInfo& line, int64_t from, int64_t to) {
    line.set_fromuid(from);
    line.set_touid(to);
    line.set_time(TimeUtils::ServerTime() + 1000);
    line.set_message(lie);
  };
  // Runs one frame first, so that a line taken up with a delay is caught too. Then it looks
  // through each conversation in which one of the forged lines could have landed.
  auto isThere = [&] {
    FrameLoop::Step(0.05f);
    return std::ranges::any_of(std::vector<int64_t>{kWorld, kAlliance, 7, 8, ChatVO::kSystem},
                               [&](int64_t id) {
                                 return std::ranges::count(cache.GetChatListByType(id), lie,
                                                           [](auto& line) { return line->src_msg; }) > 0;
                               });
  };
  // Pairs of sender and receiver that make no sense in a private message: a channel's id on either
  // side, a talk between two strangers, and the system writing privately.
  const std::pair<int64_t, int64_t> privateOnes[] = {{7, kWorld}, {7, kAlliance}, {kWorld, me},
                                                     {7, 8},      {me, kWorld},   {ChatVO::kSystem, me}};
  for (auto [from, to] : privateOnes) {
    pb::SendMessage2PlayerResp push;
    forge(*push.add_chatinfo(), from, to);
    Receive(ProtoDef::PUSH_PERSONAL_MESSAGE, push);
    EXPECT_FALSE(isThere()) << from << " to " << to;
  }
  pb::SendMessage2WorldResp inWorld;
  forge(*inWorld.add_chatinfos(), ChatVO::kSystem, 0);
  Receive(ProtoDef::PUSH_WORLD_MESSAGE, inWorld);
  EXPECT_FALSE(isThere());
  // The push still carries the forged line. With a language key it is taken as the server's own
  // word, and the text comes from the key instead of from the message.
  inWorld.set_languagekey("chat.world.empty");
  Receive(ProtoDef::PUSH_WORLD_MESSAGE, inWorld);
  EXPECT_TRUE(StepUntil([&] { return Newest(kWorld)->src_msg == "Nobody has written yet"; }))
      << "the server itself does speak";
  pb::SendMessage2ScreenResp onScreen;
  forge(*onScreen.add_chatinfos(), ChatVO::kSystem, 0);
  Receive(ProtoDef::PUSH_BROADCAST_MESSAGE, onScreen);
  // The step lets the push take effect. After that the queue is emptied until it gives null, and
  // the lie must not be among what comes out.
  FrameLoop::Step(0.05f);
  while (ChatLine line = BroadCastManager::GetBroadMessage()) EXPECT_NE(line->src_msg, lie);
}

TEST_F(ChatTest, LinesAreKeptOnceAndInOrder) {
  constexpr int64_t kTalk = 77;
  // Two lines share second 100, so time alone can't tell them apart; their numbers 1 and 2 do.
  cache.AppendChatList(kTalk, {At(100, 1), At(1000, 3), At(100, 2)});
  // The result counts the lines that were new: number 3 is held already, so of the two just number
  // 4 counts.
  EXPECT_EQ(cache.AppendChatList(kTalk, {At(1000, 3), At(1899, 4)}), 1) << "the echo is known";
  cache.AppendHistoryChatList(kTalk, {At(50, 9), At(100, 1), At(60, 8)});
  // Eight lines were handed over in three calls. Numbers 3 and 1 came twice, which leaves six,
  // newest first whatever order they arrived in.
  EXPECT_EQ(Seconds(kTalk), (std::vector{1899, 1000, 100, 100, 60, 50}));
  const auto& lines = cache.GetChatListByType(kTalk);
  // The line of second 1000 follows one of second 100, a gap of 900, and shows its time. The next,
  // at 1899, comes after 899 and doesn't.
  EXPECT_TRUE(lines[1]->displayTime) << "a quarter of an hour later";
  EXPECT_FALSE(lines[0]->displayTime) << "a second less";

  // After a reconnection it goes on where it was, or begins anew when lines are missing in between.
  cache.InitCache();
  // Number 4 is in both lists, so nothing was missed and number 5 is joined to the old lines.
  cache.AppendLoginChatList(kTalk, {At(1899, 4), At(2000, 5)});
  EXPECT_EQ(Seconds(kTalk), (std::vector{2000, 1899, 1000, 100, 100, 60, 50}));
  cache.InitCache();
  // Number 20 has nothing in common with what is held. Keeping the old lines would hide the gap,
  // so they are dropped.
  cache.AppendLoginChatList(kTalk, {At(9000, 20)});
  EXPECT_EQ(Seconds(kTalk), std::vector{9000});
}

TEST_F(ChatTest, OlderLinesComeByPagesUntilTheFirst) {
  int pages = 0;
  // Asks for one page at a time and waits for its answer, until as many lines are held as the
  // server has counted. The limit on pages ends the loop should the two numbers never meet.
  while (static_cast<int>(cache.GetChatListByType(kWorld).size()) < cache.GetCountByType(kWorld)) {
    bool isDone = false;
    chat.ReqChatListByType(kWorld, {&chat, [&](bool) { isDone = true; }});
    ASSERT_TRUE(StepUntil([&] { return isDone; }));
    ASSERT_LT(++pages, 20);
  }
  EXPECT_GE(cache.GetChatListByType(kWorld).size(), 90u);  // people go on talking
  EXPECT_TRUE(std::ranges::is_sorted(Seconds(kWorld), std::greater()));

  server.SpoilNext(ProtoDef::CHAT_GET_WORLD_LIST, {.status = 1});
  // The loop above ended with held lines and count level, which means nothing is left to fetch.
  // Raising the count makes the client believe in older lines again, so the failing request has a
  // reason.
  cache.SetCountByType(kWorld, ChatCache::kMany);
  bool isAnswered = false, isThere = true;
  chat.ReqChatListByType(kWorld, {&chat, [&](bool success) { isAnswered = true, isThere = success; }});
  ASSERT_TRUE(StepUntil([&] { return isAnswered; }));
  EXPECT_FALSE(isThere);
  EXPECT_EQ(cache.GetCountByType(kWorld), ChatCache::kMany) << "they can still be asked for";
}

TEST_F(ChatTest, TalksGoBothWays) {
  const Talk::Person other = Somebody();
  ChatPlayerVO partner;
  partner.id = other.uid();
  partner.name = other.nickname();
  // Opens a talk that exists on this side alone, since nothing has been written. It has to outlast
  // the new login below, which brings a list without it.
  chat.AppendTempPersonalChatType(partner);
  LogInAgain();  // the connection was lost before he has written a word
  ASSERT_FALSE(chat.isConnect);
  ASSERT_TRUE(StepUntil([&] { return chat.isConnect; }));
  // SendMessage names no receiver; the line goes to the talk opened above. The typed link has the
  // form of a real report, yet must arrive as plain text.
  chat.SendMessage("Hello [url=1*True*x*2*101*t*s*0*c*p*$] [/url]");
  ASSERT_TRUE(StepUntil([&] { return Newest(partner.id); }));
  EXPECT_TRUE(Newest(partner.id)->IsSelf());
  EXPECT_FALSE(Newest(partner.id)->signVo) << "nobody types a report";
  EXPECT_TRUE(cache.HaveNewChatByTypeId(partner.id)) << "never read";
  chat.ReadChatType(partner.id);
  EXPECT_FALSE(cache.HasNewPrivateChat());
  Pass(10);
  ASSERT_TRUE(StepUntil([&] { return !Newest(partner.id)->IsSelf(); })) << "he answers";
  EXPECT_TRUE(cache.HasNewPrivateChat());

  chat.BlockFriend(partner, true);
  ASSERT_TRUE(StepUntil([&] { return cache.IsFriendRelation(partner.id, ChatPlayerType::BLACK_FRIEND); }));
  chat.SendMessage("Are you there?");
  ASSERT_TRUE(StepUntil([&] { return Newest(partner.id)->IsSelf(); }));
  // That no answer comes can't be waited for. The time in which he answered before passes again,
  // and then twenty frames, one second, give a late line the chance to show.
  Pass(10);
  for (int frame = 0; frame < 20; ++frame) FrameLoop::Step(0.05f);
  EXPECT_TRUE(Newest(partner.id)->IsSelf()) << "who is blocked isn't heard";
}

TEST_F(ChatTest, WhoIsBlockedNoLongerAsksForFriendship) {
  server.WithPlayer([](Player& player) { return Command::Run(player, "befriend"); });
  // Asks the cache anew at each call, so the size follows each change that arrives.
  auto askers = [&] { return cache.GetChatPlayerListByType(ChatPlayerType::NEW_FRIEND); };
  ASSERT_TRUE(StepUntil([&] { return !askers().empty(); }));
  const size_t before = askers().size();
  chat.BlockFriend(*askers().front(), true);
  EXPECT_TRUE(StepUntil([&] { return askers().size() == before - 1; }));
}

TEST_F(ChatTest, WhoIsIgnoredDoesNotComeBackWithAnOlderList) {
  server.WithPlayer([](Player& player) { return Command::Run(player, "befriend"); });
  auto askers = [&] { return cache.GetChatPlayerListByType(ChatPlayerType::NEW_FRIEND); };
  ASSERT_TRUE(StepUntil([&] { return !askers().empty(); }));
  const size_t before = askers().size();
  // Answers are held back, so the list asked for next is still on its way when the asker is
  // dismissed, and it still names him. The delay ends once the server has seen the dismissal.
  server.SetBadDay({.late = true});
  chat.ReqChatFriendsList();
  chat.ClearChatPlayerRequestById(askers().front()->id);
  ASSERT_TRUE(StepUntil([&] { return std::ranges::count(server.Seen(), ProtoDef::CHAT_CLEAR_NEW_FRIEND); }));
  server.SetBadDay({});
  EXPECT_TRUE(StepUntil([&] { return askers().size() == before - 1; }));
}

TEST_F(ChatTest, WhoIsBlockedAndAskedAtOnceIsOnlyAsked) {
  ChatPlayerVO other;
  other.id = Somebody().uid();
  // Neither call is awaited before the next, so both requests are under way together. Blocking
  // mustn't win over the later wish for friendship.
  chat.BlockFriend(other, true);
  chat.AddFriend(other.id);
  ASSERT_TRUE(StepUntil([&] { return cache.IsFriendRelation(other.id, ChatPlayerType::REQUEST_FRIEND); }));
  EXPECT_FALSE(cache.IsFriendRelation(other.id, ChatPlayerType::BLACK_FRIEND));
}

TEST_F(ChatTest, FriendsAreAskedAndAccept) {
  const Talk::Person other = Somebody();
  chat.SearchFriends(other.nickname());
  ASSERT_TRUE(Hears(MsgDef::CHAT_SEARCH_RESULT));
  ASSERT_FALSE(chat.searchPlayers.empty());
  chat.AddFriend(other.uid());
  ASSERT_TRUE(StepUntil([&] { return cache.IsFriendRelation(other.uid(), ChatPlayerType::REQUEST_FRIEND); }));
  // Moves the clock on to the next multiple of 8, when the request is accepted. At 21 the
  // remainder is 5 and 3 seconds pass; on a multiple it is a full 8.
  Pass(static_cast<int>(8 - server.Now() % 8));
  ASSERT_TRUE(StepUntil([&] { return cache.IsFriendRelation(other.uid(), ChatPlayerType::MY_FRIEND); }));
  EXPECT_FALSE(cache.IsFriendRelation(other.uid(), ChatPlayerType::REQUEST_FRIEND));
  EXPECT_TRUE(ChatManager::GetFriendTypeTitle(ChatPlayerType::MY_FRIEND, "").ends_with("/1)"));
}

TEST_F(ChatTest, AnInvitationLeadsIntoItsAlliance) {
  ASSERT_TRUE(StepUntil([&] { return ChatManager::GetAllianceInviteCount() == 2; }));
  constexpr int64_t kFriend = 7;
  chat.CurrentTypeId = kFriend;  // he has gone on to a talk before the answer is there
  // Accepting one invitation clears both from the count. The current conversation was set
  // beforehand, so a switch to the alliance when the answer arrives would show in the last check.
  chat.AcceptAlliance(*Newest(IdOf(ChatType::ALLIANCE_INVITE)));
  ASSERT_TRUE(StepUntil([&] { return NewAllianceManager::instance().AllianceId > 0; }));
  EXPECT_TRUE(StepUntil([&] { return Newest(kAlliance); })) << "the members' lines come with it";
  EXPECT_EQ(ChatManager::GetAllianceInviteCount(), 0);
  EXPECT_EQ(chat.CurrentTypeId, kFriend) << "what he writes goes where he sees it";
}

TEST_F(ChatTest, TranslationsAreRemembered) {
  ChatVO line = Line("Guten Morgen");
  line.msgId = 1ll << 40;
  // Quotes, a semicolon and a comment mark would end a statement if the text were pasted into the
  // SQL. It has to come back letter for letter.
  line.trans_msg = "It's \"good\"; DROP TABLE chatsummary; --'";
  ChatDB::instance().UpdateChatById(line);
  ChatDB::instance().InitDB();
  EXPECT_EQ(ChatDB::instance().Translation(line.Key()), line.trans_msg);
  UseLanguage(LanguageType::CN);
  // Translations belong to the language they were made for, so after the change the same key gives
  // an empty text.
  ChatDB::instance().InitDB();
  EXPECT_EQ(ChatDB::instance().Translation(line.Key()), "") << "that was into another language";
}

}  // namespace
