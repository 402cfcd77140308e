/*
 * Fills one row of the private list and opens its talk on a tap. Show stores the partner, which
 * the portrait, the tap and the late answer about the skin all read, so it has to run before them.
 * The portrait is drawn at once and again if a skin turns up.
 */
#include "features/chat/ui/ChatPrivateItem.h"

#include "features/chat/ChatManager.h"
#include "features/chat/ui/ChatRightNewPage.h"
#include "ui/Emoji.h"

REGISTER_COMPONENT(ChatPrivateItem)

void ChatPrivateItem::Show(const PrivateTalk& talk) {
  partner = talk.partner;
  lblTitle->SetText(partner.FullName());
  lblContent->SetText(talk.lastLine);
  EmojiManager::ProcessEmoji(lblContent);
  lblTime->SetText(talk.time);
  redPoint->SetActive(talk.isUnread);
  sprTemp->SetActive(!ChatCache::instance().IsFriendRelation(partner.id, ChatPlayerType::MY_FRIEND));
  ShowPhoto(partner.skinGroup);
  if (partner.skinGroup > 0) return;
  ChatManager::instance().GetUserSkinInfo(partner.id, {this, [this, asked = partner.id](int skinGroup) {
                                                         // The row may show another partner by the time the
                                                         // answer comes; the id asked for keeps a stale skin
                                                         // off it.
                                                         if (partner.id == asked && skinGroup > 0)
                                                           ShowPhoto(skinGroup);
                                                       }});
}

void ChatPrivateItem::ShowPhoto(int skinGroup) {
  ico->Init(partner.Photo(), "", skinGroup);
}

void ChatPrivateItem::OnClick() {
  if (auto* page = object->InParents<ChatRightNewPage>()) page->OpenTalk(ChatPlayerVO(partner));
}
