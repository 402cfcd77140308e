// The chat's window, as somebody reads in it while others write.
#include <SDL.h>

#include "city/panels/BuildingListPanel.h"
#include "engine/device/Device.h"
#include "engine/device/PhoneChannel.h"
#include "features/chat/BroadCastManager.h"
#include "features/chat/ChatManager.h"
#include "features/chat/ui/ChatBroadcastGroup.h"
#include "features/chat/ui/ChatFrame.h"
#include "features/chat/ui/ChatNewBottom.h"
#include "features/chat/ui/ChatPanel.h"
#include "features/hero/UserGeneral.h"
#include "features/mail/BattleMessagePanel.h"
#include "features/mail/MailKind.h"
#include "standin/chat/Talk.h"
#include "tests/city/CityOnScreen.h"

namespace {

class ChatWindowTest : public CityOnScreenTest {
 protected:
  // The window opens after the chat is connected, and the tests begin when it has been on screen
  // for a second, so its opening movement doesn't disturb taps and drags.
  ChatWindowTest() {
    Start<UserGeneral, ChatManager>();
    Login(server.WithPlayer([](Player& player) { return player.state; }));
    Receive(ProtoDef::PUSH_LOGIN_PUSH,
            server.WithPlayer([](Player& player) { return player.Kept<pb::LoginPushMsg>(); }));
    EXPECT_TRUE(Shows([&] { return ChatManager::instance().isConnect; }));
    ChatFrame::OpenUI({.type = ChatType::WORLD});
    Play("until ChatFrame\nwait 1");
  }

  // Lets a neighbour write on the server's side, so the line takes the same way as a real one. It
  // returns when the cache has grown and the list has had a moment to lay itself out.
  void Say(const std::string& text) {
    const size_t before = Lines().size();
    server.WithPlayer([&](Player& player) {
      const auto people = Talk::Neighbours(player);
      Talk::Tell(player, Talk::World, Talk::By(player, people.front().person, Talk::World, text));
    });
    EXPECT_TRUE(Shows([&] { return Lines().size() > before; }));
    Play("wait 0.2");
  }
  static const ChatCache::Lines& Lines() {
    return ChatCache::instance().GetChatListByType(IdOf(ChatType::WORLD));
  }
  // Walks the whole window without stopping, so of several objects with the same name the last one
  // counts. The name must exist there, because the result is dereferenced.
  static SceneObject& In(std::string_view name) {
    SceneObject* found = nullptr;
    UIManager::instance().GetUI(UIConst::ChatFrame)->object->Walk(true, [&](const SceneObject& object) {
      if (object.Name() == name) found = const_cast<SceneObject*>(&object);
    });
    return *found;
  }
  // Where the line with this text stands; none while it isn't in sight.
  static std::optional<float> PlaceOf(const std::string& text) {
    // Finds the view by its type, so it serves ChatPanel as well as ChatFrame. Items without a
    // line are passed over.
    for (ChatNewItem* item : SceneObject::FindOfType<ChatNewView>()->object->AllInChildren<ChatNewItem>()) {
      if (item->Line() && item->Line()->src_msg == text) return item->object->Position().y;
    }
    return {};
  }
};

TEST_F(ChatWindowTest, ALineThatMayNotHaveBeenHeardComesBack) {
  // The message is lost together with its answer, so the client can't know whether it was heard.
  // It puts the text back into the field instead of sending it again, which might say it twice;
  // hence the single request counted below.
  server.SpoilNext(ProtoDef::SEND_WORLD_MESSAGE, {.lost = true, .isLast = true});
  ChatManager::instance().SendMessage("meet me at the mill");
  auto& field = *SceneObject::FindOfType<ChatNewBottom>()->object->InChildren<TextInput>();
  EXPECT_TRUE(Shows([&] { return field.Text() == "meet me at the mill"; }));
  EXPECT_TRUE(Shows([] { return ChatManager::instance().isConnect; }));
  EXPECT_EQ(std::ranges::count(server.Seen(), int{ProtoDef::SEND_WORLD_MESSAGE}), 1);
}

TEST_F(ChatWindowTest, ANoticeWaitsForTheToastInItsPlace) {
  auto isShown = [] { return SceneObject::FindOfType<ChatBroadcast>() != nullptr; };
  SceneObject* window = UIManager::instance().GetUI(UIConst::ChatFrame)->object;
  auto* notices = Layout::Create("ChatBroadcastGroup", window)->Get<ChatBroadcastGroup>();
  // The group is hidden while the notice is queued, so the clock for its appearance starts with
  // Show.
  notices->Hide();
  Say("hear, hear");
  BroadCastManager::AddBroadCast(Lines().back());
  notices->Show();
  // After one second the notice is still held back, and after five it must be there.
  Play("wait 1");
  EXPECT_FALSE(isShown());
  Play("wait 4");
  ASSERT_TRUE(isShown());
  EXPECT_GT(SceneObject::FindOfType<ChatBroadcast>()->object->LocalPosition().x, 0) << "it covers the lines";
}

TEST_F(ChatWindowTest, ANoticeLeavesTheTabsOfAWindowFree) {
  auto* notices = Layout::Create("ChatBroadcastGroup", UIManager::instance()._2DParent());
  Say("hear, hear");
  BroadCastManager::AddBroadCast(Lines().back());
  ChatFrame::CloseUI();
  UIManager::Open(BuildMenu());
  notices->Get<ChatBroadcastGroup>()->Show();
  Play("until BuildingListPanel\nwait 1");
  // Gives the upper or lower edge of a widget in world coordinates. The two objects have different
  // parents, so their local positions can't be compared.
  auto edge = [](const SceneObject& object, bool isTop) {
    const Rect area = object.Get<Widget>()->LocalRect();
    return object.ToWorld({0, isTop ? area.y + area.height : area.y, 0}).y;
  };
  const auto* notice = SceneObject::FindOfType<ChatBroadcast>();
  const auto* tab = SceneObject::Find("Tabs");
  ASSERT_TRUE(notice && tab);
  // The lower edge of the notice lies above the upper edge of the tabs, so the two don't overlap.
  EXPECT_GT(edge(*notice->object, false), edge(*tab, true));
}

TEST_F(ChatWindowTest, NoticesLeaveGoldAndTheNoticeOfABattleFree) {
  auto* notices = Layout::Create("ChatBroadcastGroup", UIManager::instance()._2DParent());
  auto shown = [&] { return notices->AllInChildren<ChatBroadcast>().size(); };
  ChatFrame::CloseUI();
  Say("hear, hear");
  // The same line is queued twice and makes two notices; they aren't merged.
  for (int i = 0; i < 2; ++i) BroadCastManager::AddBroadCast(Lines().back());
  notices->Get<ChatBroadcastGroup>()->Show();
  Play("wait 0.2");
  EXPECT_EQ(shown(), 2);
  UIManager::instance().OpenUI(UIConst::PurchasePanel);
  Play("until PurchasePanel\nwait 0.5");
  EXPECT_EQ(shown(), 1) << "the other would lie on his gold";
  UIManager::Open(BattleNotice{});
  Play("wait 0.5");
  EXPECT_EQ(shown(), 0);
  // The notice of the battle has gone by then, but the purchase panel is still open, so one notice
  // returns and not two.
  Play("wait 6");
  EXPECT_EQ(shown(), 1);
}

TEST_F(ChatWindowTest, TheBackKeyPutsAwayTheFriendsBeforeTheChat) {
  // The argument includes inactive children, which is needed because the friends are hidden until
  // they are opened.
  auto* friends = SceneObject::FindOfType<ChatFrame>()->object->InChildren<ChatFriends>(true);
  friends->Open();
  Play("wait 1\nkey back\nwait 1");
  EXPECT_FALSE(friends->object->IsActiveSelf());
  EXPECT_TRUE(UIManager::instance().Opening(UIConst::ChatFrame));
  friends->Open();
  // The chat is closed with the friends still open. If that state survived, the single back key
  // below would put them away and leave the chat standing.
  ChatFrame::CloseUI();
  Play("wait 1");
  ChatFrame::OpenUI({.type = ChatType::WORLD});
  Play("wait 1\nkey back\nwait 1");
  EXPECT_FALSE(UIManager::instance().Opening(UIConst::ChatFrame)) << "no friends were shown";
}

TEST_F(ChatWindowTest, WhoReadsOlderLinesStaysThere) {
  Say("first");
  EXPECT_TRUE(PlaceOf("first")) << "the newest line shows";
  // Moves the list off its newest end while the first line stays in sight. From here on, new lines
  // must not move what is being read.
  Play("drag ChatFrame/listView 0 -100\nwait 2");
  const auto place = PlaceOf("first");
  ASSERT_TRUE(place);
  Say("second");
  Say("third");
  // Compared exactly: two lines were added at the end, and the first hasn't shifted at all.
  EXPECT_EQ(PlaceOf("first"), place);
  EXPECT_TRUE(In("btnTip").IsActive());
  Play("tap ChatFrame/btnTip\nwait 1");
  EXPECT_TRUE(PlaceOf("third"));
  EXPECT_FALSE(In("btnTip").IsActive());
}

TEST_F(ChatWindowTest, WhoOpensItAgainBeginsAtTheNewestLine) {
  Play("drag ChatFrame/listView 0 -300\nwait 1");
  ChatFrame::CloseUI();
  Play("wait 1");
  // Written while the window is closed and was last left scrolled up, so neither the old position
  // nor the old set of lines may be reused.
  Say("good morning");
  ChatFrame::OpenUI();
  Play("until ChatFrame\nwait 1");
  EXPECT_TRUE(PlaceOf("good morning"));
}

TEST_F(ChatWindowTest, FollowsAChangeOfTheLanguage) {
  Say("hello");
  // The newest line stands at the front. The reference is to the line itself, not to its place in
  // the list, so it still means this one after the next Say.
  ChatVO& line = *Lines().front();
  line.SetTranslation("a translation into English");
  line.isShowTranslation = true;
  SharedReport battle;
  battle.opponent = "Bob";
  battle.mailType = static_cast<int>(MailType::BATTLE_REPORT);
  Say(battle.Link());
  // Shown builds the title in the language of the moment, so it is kept here to be compared after
  // the change.
  const std::string title = battle.Shown();
  EXPECT_TRUE(PlaceOf(title));
  UseLanguage(LanguageType::CN);
  Play("wait 0.5");
  EXPECT_NE(battle.Shown(), title);
  EXPECT_TRUE(PlaceOf(battle.Shown()));
  EXPECT_FALSE(line.HasTranslation()) << "it is asked for anew";
  EXPECT_EQ(In("chatTab").InChildren<BaseTabNewItem>()->object->InChildren<Label>()->Text(), "世界");
  UseLanguage(LanguageType::EN);
}

TEST_F(ChatWindowTest, OlderLinesComeIntoView) {
  const size_t known = Lines().size();
  // Drags until an older page has arrived, twelve times at the most, so a list that loads nothing
  // ends in a failed check and not in an endless loop.
  for (int i = 0; i < 12 && Lines().size() == known; ++i) Play("drag ChatFrame/listView 0 -300\nwait 0.5");
  EXPECT_GT(Lines().size(), known);
}

TEST_F(ChatWindowTest, WhatIsTypedIsSentOnce) {
  Play("type ChatFrame/txtInput Howdy\ntap ChatFrame/BtnSend\ntap ChatFrame/BtnSend\nwait 1");
  ASSERT_TRUE(Shows([&] { return Lines().front()->IsSelf(); }));
  // Two taps came right after each other. The line below the newest belongs to somebody else, so
  // the second tap sent nothing.
  EXPECT_FALSE(Lines()[1]->IsSelf());
  // Too early: it stays in the field.
  Play("type ChatFrame/txtInput Again\ntap ChatFrame/BtnSend\nwait 0.5");
  EXPECT_EQ(In("txtInput").Get<TextInput>()->Text(), "Again");
}

TEST_F(ChatWindowTest, TheFieldStandsAboveThePhonesKeyboard) {
  const float rest = In("ChatBottomView").Position().y;
  // Takes the place of the phone, which reports its keyboard to an object by name, with the height
  // as text.
  PhoneChannel::Deliver("ChatBottomView", "KeyboardShow", "200");
  Play("wait 0.2");
  EXPECT_GT(In("ChatBottomView").Position().y, rest);
  PhoneChannel::Deliver("ChatBottomView", "KeyboardHide", "0");
  Play("wait 0.2");
  EXPECT_EQ(In("ChatBottomView").Position().y, rest);
}

TEST_F(ChatWindowTest, LinesAreCopiedAsTheyWereWritten) {
  ASSERT_EQ(SDL_VideoInit("dummy"), 0);  // has a clipboard
  Play("tap ChatFrame/src_bg\ntap \"Copy\"\nwait 0.5");
  // The tap may hit whichever line is there, so it is enough that one of them has exactly the
  // copied text as its source.
  EXPECT_GT(std::ranges::count(Lines(), Device::Clipboard(), [](auto& line) { return line->src_msg; }), 0);
  SDL_VideoQuit();
}

TEST_F(ChatWindowTest, AReportThatTheServerLacksIsNotShown) {
  Say("[url=7*True*Ann*1*101*mail_attack_won*mail_attack*0**,Ann;*$] [/url]");
  // The link itself is well formed and can be tapped; it is the server's answer that fails. One
  // request must go out, and no panel may open on it.
  server.SpoilNext(ProtoDef::MAIL_GET_REPORT, {.status = 1});
  Play("wait 0.5\ntap ChatFrame/sign\nwait 1");
  EXPECT_EQ(std::ranges::count(server.Seen(), ProtoDef::MAIL_GET_REPORT), 1);
  EXPECT_FALSE(UIManager::instance().GetUI(UIConst::MailPVPSharePanel));
}

// A screen of its own beside all conversations, which opens by its name.
TEST_F(ChatWindowTest, ATalkBeginsBesideTheOthers) {
  ChatFrame::CloseUI();
  // Static, so that the description outlives the test should the manager still refer to it.
  static UIDataInfo screen("ChatPanel", true);
  const auto partner =
      server.WithPlayer([](Player& player) { return Talk::Neighbours(player).front().person; });
  UIManager::instance().OpenUI(screen, {partner.uid(), partner.nickname(), "1"});
  Play("until ChatPanel\nwait 1\ntype ChatPanel/txtInput Howdy\ntap ChatPanel/BtnSend\nwait 1");
  ASSERT_TRUE(Shows([&] { return PlaceOf("Howdy").has_value(); }));
  EXPECT_EQ(ChatCache::instance().GetChatListByType(partner.uid()).front()->src_msg, "Howdy");
  // Switches to another conversation within the same screen, where the line just written must not
  // appear.
  Play("tap ChatPanel/chatTypeInfo 0 200\nwait 1");
  EXPECT_FALSE(PlaceOf("Howdy"));
  UIManager::instance().CloseUI(screen);
}

TEST_F(ChatWindowTest, StaysOpenWhileTheConnectionIsMadeAnew) {
  // Opening and closing the waiting panel mustn't take the chat beneath it along.
  UIManager::instance().OpenUI(UIConst::waitingPanel);
  Play("wait 1");
  UIManager::instance().CloseUI(UIConst::waitingPanel);
  Play("wait 1");
  EXPECT_TRUE(In("txtInput").IsActive());
}

}  // namespace
