/*
 * Turns one state into everything the chat's page shows. Show stores the state, sets the current
 * conversation for the world and the alliance, and calls Refresh, which works out the
 * conversation, the hint and the button and leaves the rest to its helpers. Opening a talk, a card
 * or the settings first prepares the data and then calls Show. Refresh draws anew from ChatManager
 * and ChatCache, so it can be repeated without a change of state.
 */
#include "features/chat/ui/ChatRightNewPage.h"

#include "data/Language.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/chat/ChatManager.h"
#include "player/PlayerInfo.h"

REGISTER_COMPONENT(ChatRightNewPage)

namespace {
constexpr int64_t kWorld = IdOf(ChatType::WORLD), kAlliance = IdOf(ChatType::ALLIANCE),
                  kInvitations = IdOf(ChatType::ALLIANCE_INVITE);
}

void ChatRightNewPage::OnCreate() {
  chatView->onClickUserInfo = [this](const ChatVO& line) {
    if (onSender) onSender(line);
  };
  chatFriendView->sendMessageHandler = [this](const ChatPlayerVO& player) { OpenTalk(player); };
  chatFriends->clickItemHandler = [this](const ChatPlayerVO& player) { ShowCard(player); };
}

void ChatRightNewPage::Show(State newState) {
  state = newState;
  ChatManager& chat = ChatManager::instance();
  // A private talk has no line here: Refresh reads its id from CurrentTypeId, so that must be set
  // before Show(PRIVATE_CHAT).
  if (state == WORLD_CHAT) chat.CurrentTypeId = kWorld;
  if (state == ALLIANCE_CHAT) chat.CurrentTypeId = kAlliance;
  // The friends' list may stay open only in the two states where ShowTitle offers its button.
  if (state != PRIVATE_TYPE && state != PRIVATE_USER_INFO) chatFriends->Close();
  Refresh();
}

void ChatRightNewPage::Leave() {
  ChatCache::instance().openTypeId = -1;
  ChatManager::instance().CurrentTypeId = 0;
  chatView->Leave();
  chatFriends->Close();
}

void ChatRightNewPage::Refresh() {
  const ChatCache& cache = ChatCache::instance();
  const bool isLoaded = ChatManager::instance().isConnect;
  // Zero means no conversation and makes ShowConversation hide the chat view.
  int64_t conversation = 0;
  const char *hint = nullptr, *button = nullptr;
  switch (state) {
    case WORLD_CHAT:
      conversation = kWorld;
      // An empty list proves nothing before the connection stands, so the hint waits for it.
      if (isLoaded && cache.GetChatListByType(kWorld).empty()) hint = "chat.world.empty";
      break;
    case ALLIANCE_CHAT:
      // A member gets the alliance's chat, a player with invitations gets those as a conversation,
      // and anyone else gets a hint with a button that OnJoin answers.
      if (PlayerInfo::HasAlliance()) {
        conversation = kAlliance;
        if (isLoaded && cache.GetChatListByType(kAlliance).empty()) hint = "chat.alliance.empty";
      } else if (ChatManager::GetAllianceInviteCount() > 0) {
        conversation = kInvitations;
      } else {
        hint = "chat.alliance.join";
        button = "alliance_btn_ join_aln";
      }
      break;
    case PRIVATE_TYPE:
      if (!isLoaded || !cache.GetPrivateChatTypeList().empty()) break;
      hint = "chat.personal.empty";
      button = "chat.personal.find";
      break;
    case PRIVATE_CHAT:
      conversation = ChatManager::instance().CurrentTypeId;
      break;
    case PRIVATE_SETTING:
    case PRIVATE_USER_INFO:
      break;
  }
  ShowTitle();
  ShowConversation(conversation);
  ShowTalks();
  chatFriendView->SetActive(state == PRIVATE_SETTING || state == PRIVATE_USER_INFO);
  noChat->SetActive(hint != nullptr);
  btnJoin->SetActive(button != nullptr);
  if (hint) lblNoChat->SetText(Language::GetLang(hint));
  if (button) lblJoin->SetText(Language::GetLang(button));
  // Must follow the SetActive above: a hidden card counts as no player, and 0 then clears the
  // choice in the friends' list.
  chatFriends->chosen = chatFriendView->object->IsActiveSelf() ? chatFriendView->Player() : 0;
  chatFriends->UpdateChatFriendsList();
}

void ChatRightNewPage::ShowTitle() {
  const bool isTalk = state == PRIVATE_CHAT, isList = state == PRIVATE_TYPE || state == PRIVATE_USER_INFO;
  btnShowPrivate->SetActive(isTalk || state == PRIVATE_SETTING);
  btnShowSettings->SetActive(isTalk);
  btnShowFriends->SetActive(isList);
  btnCloseInfo->SetActive(state == PRIVATE_USER_INFO);
  redPoint->SetActive(!ChatCache::instance().GetChatPlayerListByType(ChatPlayerType::NEW_FRIEND).empty());
  const ChatTypeVO* talk = ChatCache::instance().GetChatTypeById(ChatManager::instance().CurrentTypeId);
  // A talk whose record is missing falls back to the personal title, which the list, the settings
  // and the card share.
  lblTitle->SetText(isTalk && talk ? talk->typeTitle()
                                   : Language::GetLang(state == WORLD_CHAT      ? "chat.type.world.name"
                                                       : state == ALLIANCE_CHAT ? "chat.type.alliance.name"
                                                                                : "chat.type.personal.name"));
}

void ChatRightNewPage::ShowConversation(int64_t typeId) {
  // Only a private talk counts as open; -1 stands for none, as in Leave.
  ChatCache::instance().openTypeId = state == PRIVATE_CHAT ? typeId : -1;
  chatView->SetActive(typeId != 0);
  if (typeId == 0) return;
  chatView->SetData(typeId);
  ChatManager::instance().ReadChatType(typeId);
}

void ChatRightNewPage::ShowTalks() {
  privatePage->SetActive(state == PRIVATE_TYPE);
  if (state != PRIVATE_TYPE) return;
  // The grid was given the address of talks once, so the same vector is emptied and refilled.
  talks.clear();
  for (const ChatTypeVO* talk : ChatCache::instance().GetPrivateChatTypeList()) {
    // A talk without a last chat gets no red point, whatever the cache says of news.
    talks.push_back({talk->partner, talk->lastMessageSummary(), talk->lastMesageTime(),
                     talk->lastChat() && ChatCache::instance().HaveNewChatByTypeId(talk->typeId)});
  }
  // exchange returns the old value, so the first call creates the scroll view and later ones only
  // refresh it.
  std::exchange(isListFilled, true) ? chatPrivateView->RefreshData()
                                    : chatPrivateView->CreateScrollView<ChatPrivateItem>(&talks);
}

// ---- private talks and players

void ChatRightNewPage::OpenTalk(const ChatPlayerVO& partner) {
  ChatManager::instance().AppendTempPersonalChatType(partner);
  Show(PRIVATE_CHAT);
}

void ChatRightNewPage::ShowCard(const ChatVO& line) {
  chatFriendView->SetData(line);
  Show(PRIVATE_USER_INFO);
}

void ChatRightNewPage::ShowCard(const ChatPlayerVO& player) {
  chatFriendView->SetData(player);
  Show(PRIVATE_USER_INFO);
}

void ChatRightNewPage::OnClickShowSettings() {
  const int64_t partner = ChatManager::instance().CurrentTypeId;
  const ChatPlayer known = ChatCache::instance().GetChatPlayerById(partner);
  const ChatTypeVO* talk = ChatCache::instance().GetChatTypeById(partner);
  if (!known && !talk) return;
  // The guard above leaves at least one of the two; the player's own record wins over the partner
  // kept with the talk.
  chatFriendView->SetData(known ? *known : ChatPlayerVO(talk->partner));
  Show(PRIVATE_SETTING);
}

void ChatRightNewPage::OnClickShowPrivate() {
  // From the settings this leads back to the talk, or to the list if the talk is gone; from the
  // talk it leads to the list.
  const bool isTalkThere = ChatCache::instance().GetChatTypeById(ChatManager::instance().CurrentTypeId);
  Show(state == PRIVATE_SETTING && isTalkThere ? PRIVATE_CHAT : PRIVATE_TYPE);
}

void ChatRightNewPage::OnClickShowFriends() {
  if (chatFriends->IsOpen()) return chatFriends->Close();
  chatFriends->Open();
  ChatManager::instance().ReqChatFriendsList();
}

void ChatRightNewPage::OnJoin() {
  // Outside the alliance's chat the button shows only over an empty private list, where it opens
  // the friends to choose from.
  state == ALLIANCE_CHAT ? NewAllianceManager::instance().BtnAllianceClick() : OnClickShowFriends();
}
