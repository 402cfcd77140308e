// What the chat's window shows beside its tabs: a conversation, the list of private ones, a player's card, or
// what to do where nothing has been said yet. Its title bar leads from one to the other.
#pragma once

#include "features/chat/ui/ChatFriends.h"
#include "features/chat/ui/ChatNewFriendView.h"
#include "features/chat/ui/ChatNewView.h"
#include "features/chat/ui/ChatPrivateItem.h"
#include "ui/lists/UILoopGrid.h"

class ChatRightNewPage : public Component {
  COMPONENT(ChatRightNewPage, Component, lblTitle, btnShowFriends, btnShowPrivate, btnShowSettings,
            btnCloseInfo, redPoint, chatView, privatePage, chatPrivateView, chatFriendView, chatFriends,
            noChat, lblNoChat, btnJoin, lblJoin, OnClickShowFriends, OnClickShowPrivate, OnClickShowSettings,
            OnClickCloseInfo, OnJoin)
 public:
  enum State {
    WORLD_CHAT,
    ALLIANCE_CHAT,
    PRIVATE_TYPE,       // the list of private conversations
    PRIVATE_CHAT,       // one of them
    PRIVATE_SETTING,    // its partner
    PRIVATE_USER_INFO,  // anybody
  };
  void Show(State newState);
  void Refresh();  // after anything has changed
  void Leave();    // the window closes

  void OpenTalk(const ChatPlayerVO& partner);
  void ShowCard(const ChatVO& line);
  void ShowCard(const ChatPlayerVO& player);
  std::function<void(const ChatVO& line)> onSender;  // the portrait in a line was tapped

 protected:
  void OnCreate() override;

 private:
  void ShowTitle();
  void ShowConversation(int64_t typeId);
  void ShowTalks();

  void OnClickShowFriends();
  void OnClickShowPrivate();  // back
  void OnClickShowSettings();
  void OnClickCloseInfo() { Show(PRIVATE_TYPE); }
  void OnJoin();

  Label* lblTitle = nullptr;
  SceneObject *btnShowFriends = nullptr, *btnShowPrivate = nullptr, *btnShowSettings = nullptr,
              *btnCloseInfo = nullptr;
  SceneObject* redPoint = nullptr;
  ChatNewView* chatView = nullptr;
  SceneObject* privatePage = nullptr;
  UILoopGrid* chatPrivateView = nullptr;
  ChatNewFriendView* chatFriendView = nullptr;
  ChatFriends* chatFriends = nullptr;
  SceneObject* noChat = nullptr;
  Label* lblNoChat = nullptr;
  SceneObject* btnJoin = nullptr;
  Label* lblJoin = nullptr;

  State state = WORLD_CHAT;
  std::vector<PrivateTalk> talks;
  bool isListFilled = false;
};
