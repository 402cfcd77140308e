// Looks for players by their names, and asks them for friendship.
#pragma once

#include "engine/widgets/TextInput.h"
#include "features/chat/ChatPlayerVO.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"

// One found player. It keeps him from Show, because the tap on the button comes later and brings
// no player along.
class ChatSearchItem : public LoopGridItem<ChatPlayer> {
  COMPONENT(ChatSearchItem, LoopGridItem<ChatPlayer>, ico, lblDesc, btnAdd, lblBtnAdd, OnAddFriend)
 public:
  static auto KeyOf(const ChatPlayer& player) { return player->id; }

 protected:
  void Show(const ChatPlayer& player) override;

 private:
  void OnAddFriend();

  GeneralPhoto* ico = nullptr;
  Label* lblDesc = nullptr;
  Button* btnAdd = nullptr;
  Label* lblBtnAdd = nullptr;
  ChatPlayer vo;
};

class ChatSearchPlayer : public BasePanel {
  COMPONENT(ChatSearchPlayer, BasePanel, txtInput, listView, noChat, OnSearchPlayer)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void UpdateUI();
  void OnSearchPlayer();

  TextInput* txtInput = nullptr;
  UILoopGrid* listView = nullptr;
  SceneObject* noChat = nullptr;
  // The grid got its address in OnCreate, so UpdateUI assigns to it in place and then calls
  // RefreshData.
  std::vector<ChatPlayer> found;
  // Tells a search without finds from a panel where nobody has searched yet, so that the empty
  // note stays hidden at first.
  bool hasSearched = false;
};
