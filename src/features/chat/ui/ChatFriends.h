// The player's contacts by groups that open and close, in a list that slides out beside the chat's window.
#pragma once

#include <set>

#include "engine/motion/Tween.h"
#include "engine/widgets/TextInput.h"
#include "features/chat/ChatPlayerVO.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/RedPoint.h"

// A group's title, or one who is in it.
struct FriendRow : ILoopGridItem {
  ChatPlayerType group;
  ChatPlayer player;  // none: the title
  std::string title;
  bool isOpen = false;
  int waiting = 0;  // who want to be friends
  bool isChosen = false;
};

class ChatFriendItem : public LoopGridItem<FriendRow> {
  COMPONENT(ChatFriendItem, LoopGridItem<FriendRow>, groupPart, label, arrow, redPoint, playerPart, ico,
            labelName, OnClickItem)
 public:
  static int64_t KeyOf(const FriendRow& row) {
    return row.player ? row.player->id : -1 - static_cast<int64_t>(row.group);
  }

 protected:
  void Show(const FriendRow& row) override;

 private:
  void OnClickItem();

  SceneObject* groupPart = nullptr;
  Label* label = nullptr;
  SceneObject* arrow = nullptr;
  RedPoint* redPoint = nullptr;
  Image* playerPart = nullptr;
  GeneralPhoto* ico = nullptr;
  Label* labelName = nullptr;
  FriendRow shown;
};

class ChatFriends : public Component {
  COMPONENT(ChatFriends, Component, chatGroup, listView, txtInput, OnSearchFriendList, OnSearchPlayer)
 public:
  void Open();
  void Close();
  bool IsOpen() const { return isOpen; }
  void UpdateChatFriendsList();

  void Toggle(ChatPlayerType group);  // for its rows
  std::function<void(const ChatPlayerVO&)> clickItemHandler;
  int64_t chosen = 0;  // whose card is open

 protected:
  void OnDisable() override;

 private:
  void Slide(bool isIn);
  void OnSearchFriendList() { UpdateChatFriendsList(); }
  void OnSearchPlayer();

  Widget* chatGroup = nullptr;
  UILoopGrid* listView = nullptr;
  TextInput* txtInput = nullptr;  // part of the names to show

  bool isOpen = false, isFilled = false;
  TweenHandle slide;
  std::set<ChatPlayerType> openGroups{ChatPlayerType::NEW_FRIEND, ChatPlayerType::MY_FRIEND};
  std::vector<FriendRow> rows;
};
