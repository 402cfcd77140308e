// The newest lines on the main screen: the kingdom's, and a swipe further the alliance's. A tap opens the
// chat.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "features/chat/ChatVO.h"
#include "ui/lists/KListView.h"

class ChatBarItem : public ViewListItem {
  COMPONENT(ChatBarItem, ViewListItem, lblList, btnJoinAlliance, OnOpenChatView, OnJoinAlliance)
 public:
  void Fill(ChatType channel);

 private:
  void OnOpenChatView();
  void OnJoinAlliance();

  std::vector<Label*> lblList;  // the last one shows the newest
  SceneObject* btnJoinAlliance = nullptr;
};

class ChatBar : public Component {
  COMPONENT(ChatBar, Component, listView, itemTemplate, icoWorld, icoAlliance, redPoint)
 protected:
  void OnCreate() override;
  void OnEnable() override;

 private:
  void Show();
  void ChangeCurrentType();  // as the window has it
  void DragFinish();

  KListView* listView = nullptr;
  ChatBarItem* itemTemplate = nullptr;
  SceneObject *icoWorld = nullptr, *icoAlliance = nullptr;
  SceneObject* redPoint = nullptr;  // somebody has written to the player
};
