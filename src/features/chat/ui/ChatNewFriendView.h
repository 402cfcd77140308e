// A player's card: what he is to the player, and what can be done about it.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "features/chat/ChatPlayerVO.h"
#include "player/widgets/GeneralPhoto.h"

class ChatVO;

class ChatNewFriendView : public Component {
  COMPONENT(ChatNewFriendView, Component, ico, lblName, lblPower, lblUid, sprToggle, lblBlack, btnCommon,
            lblCommon, btnDelete, btnClear, btnIgnore, OnToggle, OnClickCommon, OnClickDelete, OnClickClear,
            OnClickIgnore, OnChat, OnClickUserInfo)
 public:
  int64_t Player() const { return vo.id; }
  void SetData(const ChatVO& line);  // who has written it
  void SetData(const ChatPlayerVO& player);
  std::function<void(const ChatPlayerVO&)> sendMessageHandler;

 protected:
  void OnCreate() override;

 private:
  ChatPlayerType Relation() const;
  void UpdateUI();
  void AskForPower();

  void OnToggle();       // blocks him or lifts that
  void OnClickCommon();  // asks for friendship, or accepts it
  void OnClickDelete();
  void OnClickClear();
  void OnClickIgnore();
  void OnChat();
  void OnClickUserInfo();

  GeneralPhoto* ico = nullptr;
  Label *lblName = nullptr, *lblPower = nullptr, *lblUid = nullptr;
  Image* sprToggle = nullptr;
  Label* lblBlack = nullptr;
  Button *btnCommon = nullptr, *btnClear = nullptr;
  Label* lblCommon = nullptr;
  SceneObject *btnDelete = nullptr, *btnIgnore = nullptr;
  ChatPlayerVO vo;
};
