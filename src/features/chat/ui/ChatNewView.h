// The lines of one conversation, the newest at the bottom, over the bar that writes to it.
//
// It shows the newest page, and one more each time the reader comes to its end, first from memory and then
// from the server: what a new line costs doesn't depend on how much was said before. Who has scrolled back
// stays where he is while a button counts what is new; his own lines bring him to the newest one.
#pragma once

#include "engine/widgets/Button.h"
#include "features/chat/ui/ChatNewBottom.h"
#include "features/chat/ui/ChatNewItem.h"
#include "features/chat/ui/ChatTooltip.h"
#include "ui/lists/KListView.h"

class ChatNewView : public Component {
  COMPONENT(ChatNewView, Component, listView, otherItemTemplate, selfItemTemplate, itemMoreTemplate,
            blankItemTemplate, bottomView, btnTip, lblTip, tooltip, OnClickTip)
 public:
  void SetData(int64_t newTypeId);  // also after it has changed
  void Reload() { listView->ReloadData(); }
  void Leave() { hasLeft = true; }  // who comes back begins at the newest line

  // For its rows.
  void Translate(const ChatLine& line);
  void ShowTooltip(const ChatLine& line, const Widget* bubble) { tooltip->Show(line, *bubble); }
  void TellSender(const ChatVO& line) {
    if (onClickUserInfo) onClickUserInfo(line);
  }
  std::function<void(const ChatVO& line)> onClickUserInfo;

 protected:
  void OnCreate() override;

 private:
  ViewListItem* Row(int index);
  void TakeLines();
  void ShowNewest();
  void OnScrolled();
  bool IsAtNewest() const;
  bool HasOlder() const;
  void LoadOlder();
  void OnClickTip() { ShowNewest(); }

  KListView* listView = nullptr;
  ChatNewItem *otherItemTemplate = nullptr, *selfItemTemplate = nullptr;
  KListViewItemMoreLoading* itemMoreTemplate = nullptr;
  ViewListItem* blankItemTemplate = nullptr;
  ChatNewBottom* bottomView = nullptr;
  Button* btnTip = nullptr;
  Label* lblTip = nullptr;
  ChatTooltip* tooltip = nullptr;

  int64_t typeId = -1;
  bool hasLeft = false;
  std::vector<ChatLine> chatList;  // those that can be scrolled to, the newest first
  size_t wanted = 0;               // how many that are
  int unseen = 0;                  // new ones below what he reads
};
