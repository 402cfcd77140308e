/*
 * Shows the newest chat lines in a list of two pages, world and alliance. Messages about new lines
 * and the connection lead to Show, which reloads the pages through ChatBarItem::Fill. The chosen
 * channel is kept by ChatManager: ChangeCurrentType moves the list to it, and DragFinish stores it
 * after a swipe.
 */
#include "features/chat/ui/ChatBar.h"

#include "city/view/HomeMap.h"
#include "core/MsgDef.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/chat/ChatManager.h"
#include "features/chat/ui/ChatFrame.h"
#include "player/PlayerInfo.h"
#include "ui/Emoji.h"
#include "ui/Refresher.h"
#include "ui/waiting/Indicator.h"

REGISTER_COMPONENT(ChatBarItem)
REGISTER_COMPONENT(ChatBar)

namespace {

constexpr int kWaiting = 99999;  // its indicator

ChatType ChannelOf(int page) {
  return page == 0 ? ChatType::WORLD : ChatType::ALLIANCE;
}

}  // namespace

// Who has no alliance sees his invitations there.
void ChatBarItem::Fill(ChatType channel) {
  const bool isOutside = channel == ChatType::ALLIANCE && !PlayerInfo::HasAlliance();
  const auto& lines =
      ChatCache::instance().GetChatListByType(IdOf(isOutside ? ChatType::ALLIANCE_INVITE : channel));
  // The button stands in for the invitations, so it goes away as soon as there is one.
  btnJoinAlliance->SetActive(isOutside && lines.empty());
  for (size_t i = 0; i < lblList.size(); ++i) {
    Label* label = lblList[lblList.size() - 1 - i];
    label->SetText(i < lines.size() ? lines[i]->messageSummaryWithName() : "");
    EmojiManager::ProcessEmoji(label);
  }
}

void ChatBarItem::OnOpenChatView() {
  if (!ChatManager::instance().isConnect) return;
  if (HomeMap::instance) HomeMap::instance->ClearOnBuilding();
  ChatFrame::OpenUI();
}

void ChatBarItem::OnJoinAlliance() {
  NewAllianceManager::instance().BtnAllianceClick();
}

void ChatBar::OnCreate() {
  listView->numOfRows = [](KListView*) { return 2; };
  listView->keyForRowAtIndexPath = [](KListView*, int page) { return page; };
  listView->itemForRowAtIndexPath = [this](KListView*, int page) {
    auto* item = listView->Take(itemTemplate);
    item->Fill(ChannelOf(page));
    return item;
  };
  listView->onListViewDragFinished = [this] { DragFinish(); };
  Refresher::On(
      this,
      {MsgDef::MSG_APPEND, MsgDef::CHAT_READ_SUCCESS, MsgDef::CHAT_CONNECTING, MsgDef::CHAT_CONNECT_SUCCESS,
       MsgDef::CHAT_CONNECT_ERROR, MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE},
      &ChatBar::Show);
  Refresher::On(this, {MsgDef::CHAT_TYPE_CHANGE}, &ChatBar::ChangeCurrentType);
}

void ChatBar::OnEnable() {
  Show();
  ChangeCurrentType();
}

void ChatBar::Show() {
  Indicator& indicator = Indicator::Instance();
  const bool isConnected = ChatManager::instance().isConnect;
  if (isConnected) indicator.Hide(kWaiting);
  // Show runs again on many messages, so it first looks for an indicator that is already up.
  if (!isConnected && !indicator.GetIndicator(kWaiting)) {
    indicator.Show(kWaiting, {.trigger = listView->object, .POS = INDICATOR_POS::DIALOG, .Mask = false});
  }
  listView->ReloadData();
  redPoint->SetActive(ChatCache::instance().HasNewPrivateChat());
}

void ChatBar::ChangeCurrentType() {
  // Must mirror ChannelOf: world is page 0, and any other channel goes to page 1.
  const bool isWorld = ChatManager::CurrentChatBarType() == ChatType::WORLD;
  icoWorld->SetActive(isWorld);
  icoAlliance->SetActive(!isWorld);
  listView->Focus(isWorld ? 0 : 1, 0, true);
}

void ChatBar::DragFinish() {
  const ChatType channel = ChannelOf(listView->FocusedItemIndex());
  // A drag that ends on the same page changes nothing. Otherwise the list already stands on the
  // right page, so just the icons need to follow.
  if (channel == ChatManager::CurrentChatBarType()) return;
  ChatManager::SetCurrentChatBarType(channel);
  icoWorld->SetActive(channel == ChatType::WORLD);
  icoAlliance->SetActive(channel != ChatType::WORLD);
}
