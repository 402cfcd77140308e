/*
 * Fills the card from a copied player record and turns its buttons into requests. Both ways of
 * giving it a player end in the same path: the record is stored, the power is asked for, and the
 * rest is drawn. What he is to the player isn't stored with the card; it is looked up in the cache
 * at each drawing and again at a press, so a button acts on the lists as they are then.
 */
#include "features/chat/ui/ChatNewFriendView.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/chat/ChatManager.h"
#include "features/hero/UserGeneral.h"
#include "ui/Refresher.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(ChatNewFriendView)

void ChatNewFriendView::OnCreate() {
  // Blocking, adding, deleting and ignoring don't redraw the card themselves; it follows when one
  // of these messages comes.
  Refresher::On(this, {MsgDef::MSG_FRIEND_APPEND, MsgDef::CHAT_CONNECT_SUCCESS},
                &ChatNewFriendView::UpdateUI);
}

void ChatNewFriendView::SetData(const ChatVO& line) {
  ChatPlayerVO player(line.from);
  player.power = line.power;
  SetData(player);
}

void ChatNewFriendView::SetData(const ChatPlayerVO& player) {
  vo = player;
  AskForPower();
  UpdateUI();
}

void ChatNewFriendView::AskForPower() {
  // A negative power leaves the number's place empty, while the caption stays.
  auto show = [this](int64_t power) {
    lblPower->SetText(Text::Format(Language::GetLang("common_caption"),
                                   Language::GetLang("buildingUpgrade_5"),
                                   power < 0 ? "" : NumberUtils::GetNumberFormatComma(power)));
  };
  show(vo.power);
  // The card may have been given another player before the answer comes, so the id asked for is
  // compared with the one shown and a late answer is dropped. A negative answer is raised to 0 and
  // so, unlike the first value, isn't left blank.
  UserGeneral::instance().GetPlayerPower(vo.id, {this, [this, id = vo.id, show](int64_t power) {
                                                   if (vo.id == id) show(std::max<int64_t>(power, 0));
                                                 }});
}

// The lists say it, whatever he was when the card was opened.
ChatPlayerType ChatNewFriendView::Relation() const {
  // The first match wins, so the order matters: somebody both blocked and a friend counts as
  // blocked.
  for (auto type : {ChatPlayerType::BLACK_FRIEND, ChatPlayerType::MY_FRIEND, ChatPlayerType::REQUEST_FRIEND,
                    ChatPlayerType::NEW_FRIEND}) {
    if (ChatCache::instance().IsFriendRelation(vo.id, type)) return type;
  }
  return ChatPlayerType::CHAT;
}

void ChatNewFriendView::UpdateUI() {
  const ChatPlayerType relation = Relation();
  const bool isBlocked = relation == ChatPlayerType::BLACK_FRIEND,
             isFriend = relation == ChatPlayerType::MY_FRIEND;
  const bool isAsked = relation == ChatPlayerType::REQUEST_FRIEND,
             hasAsked = relation == ChatPlayerType::NEW_FRIEND;
  ico->Init(vo.Photo(), "", vo.skinGroupId);
  lblName->SetText(vo.fullName());
  lblUid->SetText(Concat("UID:", vo.id));
  sprToggle->SetSprite(isBlocked ? "icon_shield1" : "icon_shield2");
  lblBlack->SetText(Language::GetLang(isBlocked ? "chat_friend_Unshield" : "chat.friend.forbid"));
  btnCommon->SetActive(!isFriend);
  btnCommon->SetUsable(!isAsked);
  lblCommon->SetText(Language::GetLang(isAsked    ? "chat.friend.haveadd"
                                       : hasAsked ? "chat.friend.accept"
                                                  : "chat.friend.add"));
  btnDelete->SetActive(isFriend);
  btnIgnore->SetActive(hasAsked);
  btnClear->SetActive(!hasAsked);  // also without a history, as the others would move up beneath a finger
  btnClear->SetUsable(ChatCache::instance().GetChatTypeById(vo.id) != nullptr);
}

void ChatNewFriendView::OnToggle() {
  ChatManager::instance().BlockFriend(vo, Relation() != ChatPlayerType::BLACK_FRIEND);
}

void ChatNewFriendView::OnClickCommon() {
  const ChatPlayerType relation = Relation();
  // UpdateUI leaves this button usable for a blocked player, so the press has to be turned down
  // here.
  if (relation == ChatPlayerType::BLACK_FRIEND) return UIManager::Tell("chat.addfriend.blacktips");
  if (relation == ChatPlayerType::NEW_FRIEND) return ChatManager::instance().AcceptFriend(vo.id);
  ChatManager::instance().AddFriend(vo.id);
}

void ChatNewFriendView::OnClickDelete() {
  ChatManager::instance().DeleteFriend(vo.id);
}

void ChatNewFriendView::OnClickClear() {
  // The answer may come when the card is gone or shows somebody else. The copied id keeps to the
  // player named in the question, and only the redrawing depends on the card.
  auto clear = [card = Ref<ChatNewFriendView>(this), id = vo.id] {
    ChatManager::instance().ClearChatById(id);
    if (card) card->UpdateUI();
  };
  ConfirmPanel::OpenConfirmPanel(clear, Language::GetLang("chat.clearhistory"),
                                 Text::Format(Language::GetLang("chat.clearhistory.ask"), vo.fullName()));
}

void ChatNewFriendView::OnClickIgnore() {
  ChatManager::instance().ClearChatPlayerRequestById(vo.id);
}

void ChatNewFriendView::OnChat() {
  if (sendMessageHandler) sendMessageHandler(vo);
}

void ChatNewFriendView::OnClickUserInfo() {
  UserGeneral::instance().GeneralOtherViewRequest(vo.id);
}
