/*
 * Sends the typed name to the server and lists the players it finds, each with a button that asks
 * for friendship. OnSearchPlayer doesn't wait: the finds are read from ChatManager when the event
 * comes, and UpdateUI copies them for the grid. Each row works out its button from ChatCache when
 * it is shown.
 */
#include "features/chat/ui/ChatSearchPlayer.h"

#include "core/MsgDef.h"
#include "data/Language.h"
#include "features/chat/ChatManager.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ChatSearchItem)
REGISTER_COMPONENT(ChatSearchPlayer)

void ChatSearchItem::Show(const ChatPlayer& player) {
  vo = player;
  ico->Init(player->Photo(), "", 0);
  lblDesc->SetText(player->fullName());
  const ChatCache& cache = ChatCache::instance();
  // A request already made wins over friendship in the label, and either one disables the button.
  const bool isAsked = cache.IsFriendRelation(player->id, ChatPlayerType::REQUEST_FRIEND);
  const bool isFriend = cache.IsFriendRelation(player->id, ChatPlayerType::MY_FRIEND);
  btnAdd->SetUsable(!isAsked && !isFriend);
  lblBtnAdd->SetText(Language::GetLang(isAsked    ? "chat.friend.haveadd"
                                       : isFriend ? "chat.friend.mytype"
                                                  : "chat.button.addfriend"));
}

void ChatSearchItem::OnAddFriend() {
  ChatManager::instance().AddFriend(vo->id);
  UIManager::Tell("chat.friend.haverequest");
}

void ChatSearchPlayer::OnCreate() {
  listView->CreateScrollView<ChatSearchItem>(&found);
  txtInput->SetPlaceholder(Language::GetLang("chat.search.default"));
  RefreshOn({MsgDef::CHAT_SEARCH_RESULT, MsgDef::MSG_FRIEND_APPEND}, &ChatSearchPlayer::UpdateUI);
}

void ChatSearchPlayer::OnShow(const Args&) {
  // Finds of an earlier visit would otherwise show up in the newly opened panel.
  ChatManager::instance().searchPlayers.clear();
  hasSearched = false;
  UpdateUI();
}

void ChatSearchPlayer::UpdateUI() {
  found = ChatManager::instance().searchPlayers;
  noChat->SetActive(hasSearched && found.empty());
  listView->RefreshData();
}

void ChatSearchPlayer::OnSearchPlayer() {
  if (txtInput->Text().empty()) return;
  hasSearched = true;
  ChatManager::instance().SearchFriends(txtInput->Text());
  txtInput->SetText("");
}
