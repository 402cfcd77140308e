// A private conversation in the list of them.
#pragma once

#include "engine/widgets/Label.h"
#include "features/chat/ChatVO.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/lists/LoopGridBaseItem.h"

// What a row needs of one conversation. ChatRightNewPage::ShowTalks builds these anew each time it
// shows the list.
struct PrivateTalk {
  ChatPerson partner;
  std::string lastLine, time;
  bool isUnread = false;
};

class ChatPrivateItem : public LoopGridItem<PrivateTalk> {
  COMPONENT(ChatPrivateItem, LoopGridItem<PrivateTalk>, ico, lblTitle, lblContent, lblTime, sprTemp, redPoint,
            OnClick)
 public:
  // The partner's id is the key, so a partner is expected in the list only once.
  static int64_t KeyOf(const PrivateTalk& talk) { return talk.partner.id; }

 protected:
  void Show(const PrivateTalk& talk) override;

 private:
  void ShowPhoto(int skinGroup);
  void OnClick();

  GeneralPhoto* ico = nullptr;
  Label *lblTitle = nullptr, *lblContent = nullptr, *lblTime = nullptr;
  SceneObject* sprTemp = nullptr;  // marks who is no friend
  SceneObject* redPoint = nullptr;
  // Kept from the last Show, for OnClick and for telling whether a late skin still belongs to this
  // row.
  ChatPerson partner;
};
