// The chat on a screen of its own: all conversations or the player's contacts on the left, and beside them
// what is said, or somebody's card. No descriptor names it, so it opens by its name, with nothing, a
// conversation's id, or a player's id, name and portrait.
#pragma once

#include "features/chat/ui/ChatFriends.h"
#include "features/chat/ui/ChatNewFriendView.h"
#include "features/chat/ui/ChatNewView.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"

struct ConversationRow {
  int64_t typeId = 0;
  std::string title, lastLine, time;
  ChatPerson partner;  // of a private one
  bool isUnread = false, isChosen = false;
  int invitations = 0;  // to alliances
};

class ChatTypeItem : public LoopGridItem<ConversationRow> {
  COMPONENT(ChatTypeItem, LoopGridItem<ConversationRow>, back, channelIco, userIco, lblTitle, lblContent,
            lblTime, redPoint, redNumber, OnToggle)
 public:
  static int64_t KeyOf(const ConversationRow& row) { return row.typeId; }

 protected:
  void Show(const ConversationRow& row) override;

 private:
  void OnToggle();

  Image *back = nullptr, *channelIco = nullptr;
  GeneralPhoto* userIco = nullptr;
  Label *lblTitle = nullptr, *lblContent = nullptr, *lblTime = nullptr;
  SceneObject* redPoint = nullptr;
  RedPoint* redNumber = nullptr;
  int64_t typeId = 0;
};

class ChatPanel : public BasePanel {
  COMPONENT(ChatPanel, BasePanel, chatTypeInfo, chatFriends, redPoint, lblChatTitle, btnRightBack, chatView,
            chatFriendView, net, OnShowFriends, OnRightBack)
 public:
  void OnShow(const Args& args) override;
  void Choose(int64_t typeId);  // a conversation

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  void Talk(const ChatPlayerVO& player);
  void ShowCard(bool isShown);
  void Refresh();
  void ShowConversations();
  void OnShowFriends();  // or the conversations again
  void OnRightBack() { ShowCard(false); }

  UILoopGrid* chatTypeInfo = nullptr;
  ChatFriends* chatFriends = nullptr;
  RedPoint* redPoint = nullptr;  // counts who want to be friends
  Label* lblChatTitle = nullptr;
  SceneObject* btnRightBack = nullptr;
  ChatNewView* chatView = nullptr;
  ChatNewFriendView* chatFriendView = nullptr;
  SceneObject* net = nullptr;  // covered while there is no connection

  std::vector<ConversationRow> rows;
  bool isFilled = false;
};
