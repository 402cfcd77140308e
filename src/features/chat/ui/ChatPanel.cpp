/*
 * Ties the window together around one value, ChatManager's CurrentTypeId. Choose sets it and
 * Refresh draws from it: the lines, the rows on the left and the counts. Messages about lines,
 * friends, the alliance or the connection lead to the same Refresh. The card and the conversation
 * take turns in one place through ShowCard, and the rows are rebuilt from the cache at each
 * refresh.
 */
#include "features/chat/ui/ChatPanel.h"

#include "core/MsgDef.h"
#include "data/Language.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/chat/ChatManager.h"
#include "features/chat/ui/ChatFrame.h"
#include "player/PlayerInfo.h"
#include "ui/Emoji.h"

REGISTER_COMPONENT(ChatTypeItem)
REGISTER_COMPONENT(ChatPanel)

namespace {
constexpr int64_t kWorld = IdOf(ChatType::WORLD), kAlliance = IdOf(ChatType::ALLIANCE),
                  kInvitations = IdOf(ChatType::ALLIANCE_INVITE);
}

// ---- a conversation

void ChatTypeItem::Show(const ConversationRow& row) {
  typeId = row.typeId;
  // Only a private conversation has a partner, so an id of 0 marks a channel, and just one of the
  // two icons is shown.
  const bool isPrivate = row.partner.id != 0;
  back->SetSprite(row.isChosen ? "row_selected" : "row");
  channelIco->SetActive(!isPrivate);
  userIco->SetActive(isPrivate);
  if (isPrivate) userIco->Init(row.partner.Photo(), "", row.partner.skinGroup);
  if (!isPrivate) channelIco->SetSprite(typeId == kWorld ? "chat_icon_world" : "chat_icon_alliance");
  lblTitle->SetText(row.title);
  lblContent->SetText(row.lastLine);
  EmojiManager::ProcessEmoji(lblContent);
  lblTime->SetText(row.time);
  redPoint->SetActive(row.isUnread);
  redNumber->SetNumber(row.invitations);
}

void ChatTypeItem::OnToggle() {
  if (auto* panel = object->InParents<ChatPanel>()) panel->Choose(typeId);
}

// ---- the window

void ChatPanel::OnCreate() {
  // The card is filled before it is shown, because ShowCard reads its player to mark him among the
  // contacts.
  chatView->onClickUserInfo = [this](const ChatVO& line) {
    chatFriendView->SetData(line);
    ShowCard(true);
  };
  chatFriends->clickItemHandler = [this](const ChatPlayerVO& player) {
    chatFriendView->SetData(player);
    ShowCard(true);
  };
  chatFriendView->sendMessageHandler = [this](const ChatPlayerVO& player) { Talk(player); };
  RefreshOn({MsgDef::MSG_APPEND, MsgDef::MSG_FRIEND_APPEND, MsgDef::MSG_CHAT_TYPE_APPEND,
             MsgDef::MSG_USERGENERAL_UPDATE, MsgDef::CHAT_CONNECT_SUCCESS, MsgDef::CHAT_CONNECT_ERROR,
             MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE},
            &ChatPanel::Refresh);
}

void ChatPanel::OnShow(const Args& args) {
  // No argument opens the channel last chosen for the chat bar; one or two are read as a
  // conversation's id in the first; three or more describe a player to talk to.
  constexpr size_t kPerson = 3;
  if (args.size() < kPerson)
    return Choose(args.empty() ? IdOf(ChatManager::CurrentChatBarType()) : args[0].ToInt());
  ChatPlayerVO player;
  player.id = args[0].ToInt();
  player.name = args[1].ToText();
  player.ico = args[2].ToText();
  Talk(player);
}

// Resets what counts as open and chosen, so that nothing passes for being read while the window is
// closed.
void ChatPanel::OnDisable() {
  ChatCache::instance().openTypeId = -1;
  ChatManager::instance().CurrentTypeId = 0;
  chatView->Leave();
  chatFriends->Close();
}

void ChatPanel::Choose(int64_t typeId) {
  // Without an alliance or an invitation there would be nothing to show. It returns before
  // anything is changed, so the conversation chosen before stays.
  if (typeId == kAlliance && !PlayerInfo::HasAlliance() && ChatManager::GetAllianceInviteCount() < 1)
    return NewAllianceManager::instance().BtnAllianceClick();
  // A private conversation's id is a player's id, which isn't a ChatType and must not be cast to
  // one.
  if (typeId == kWorld || typeId == kAlliance)
    ChatManager::SetCurrentChatBarType(static_cast<ChatType>(typeId));
  // Has to be set before the message and Refresh, which reads the choice from here.
  ChatManager::instance().CurrentTypeId = typeId;
  Dispatcher::Send(MsgDef::CHAT_TYPE_CHANGE);
  ShowCard(false);
  Refresh();
}

void ChatPanel::Talk(const ChatPlayerVO& player) {
  // Comes before Choose, so that the rows drawn there can include a conversation only just begun.
  ChatManager::instance().AppendTempPersonalChatType(player);
  chatFriends->Close();
  Choose(player.id);
}

void ChatPanel::ShowCard(bool isShown) {
  chatFriendView->SetActive(isShown);
  chatView->SetActive(!isShown);
  btnRightBack->SetActive(isShown);
  // 0 marks nobody among the contacts.
  chatFriends->chosen = isShown ? chatFriendView->Player() : 0;
  chatFriends->UpdateChatFriendsList();
}

void ChatPanel::OnShowFriends() {
  if (chatFriends->IsOpen()) return chatFriends->Close();
  chatFriends->Open();
  ChatManager::instance().ReqChatFriendsList();
}

void ChatPanel::Refresh() {
  ChatCache& cache = ChatCache::instance();
  const int64_t chosen = ChatManager::instance().CurrentTypeId;
  // Without an alliance, the alliance's row stands for the invitations: the choice remains
  // kAlliance, which keeps the row marked, while the lines come from kInvitations.
  const bool areInvitations = chosen == kAlliance && !PlayerInfo::HasAlliance();
  const int64_t shown = areInvitations ? kInvitations : chosen;
  // Only a private conversation is noted as open; -1 stands for none.
  cache.openTypeId = IsPrivate(shown) ? shown : -1;
  chatView->SetData(shown);
  // Comes before ShowConversations, so the unread marks are drawn after the reading.
  ChatManager::instance().ReadChatType(shown);
  ShowConversations();
  chatFriends->UpdateChatFriendsList();
  redPoint->SetNumber(static_cast<int>(cache.GetChatPlayerListByType(ChatPlayerType::NEW_FRIEND).size()));
  ChatFrame::ShowConnection(net);
}

void ChatPanel::ShowConversations() {
  const ChatCache& cache = ChatCache::instance();
  const int64_t chosen = ChatManager::instance().CurrentTypeId;
  rows.clear();
  // The reference given back points into rows and holds only until the next row is added, so the
  // caller must use it at once, as the private ones do for their partner.
  auto add = [&](int64_t typeId, std::string title) -> ConversationRow& {
    ConversationRow& row = rows.emplace_back();
    row.typeId = typeId;
    row.title = std::move(title);
    row.isChosen = typeId == chosen;
    // The heading comes from the chosen row; if no row is chosen, it keeps its former text.
    if (row.isChosen) lblChatTitle->SetText(row.title);
    const ChatTypeVO* talk = cache.GetChatTypeById(typeId);
    if (!talk) return row;
    // Invitations show a number in place of a time and an unread mark.
    if (typeId == kAlliance && !PlayerInfo::HasAlliance()) {
      row.lastLine = talk->lastMessageSummary();
      row.invitations = ChatManager::GetAllianceInviteCount();
      return row;
    }
    if (!talk->lastChat()) return row;
    row.lastLine = talk->lastMessageSummary();
    row.time = talk->lastMesageTime();
    row.isUnread = !row.isChosen && cache.HaveNewChatByTypeId(typeId);
    return row;
  };
  add(kWorld, Language::GetLang("chat.type.world.name"));
  add(kAlliance, Language::GetLang(PlayerInfo::HasAlliance() ? "chat.type.alliance.name"
                                                             : "chat.type.invitealliance.name"));
  for (const ChatTypeVO* talk : cache.GetPrivateChatTypeList()) {
    add(talk->typeId, talk->typeTitle()).partner = talk->partner;
  }
  // The grid is created once, with the address of rows, and afterwards only told to read it again.
  // That is why rows is cleared and refilled, and must remain the same object for as long as the
  // grid uses it.
  std::exchange(isFilled, true) ? chatTypeInfo->RefreshData()
                                : chatTypeInfo->CreateScrollView<ChatTypeItem>(&rows);
}
