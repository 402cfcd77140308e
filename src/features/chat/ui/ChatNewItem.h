// A line in the chat's window: who says it, when, and a bubble with the text. The player's own lines have a
// template of their own, mirrored and without translation.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "features/chat/ChatVO.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/lists/ViewListItem.h"

class ChatNewItem : public ViewListItem {
  COMPONENT(ChatNewItem, ViewListItem, isOwn, content, userIco, systemIco, lblTitle, lblTime, lblVIP,
            lblLevel, arrow, src_bg, lblSrcContent, lblTransTip, skinArrow, skinBorder, skinDeco, sign,
            lblSign, translator, OnClickChatBg, OnClickUserInfo, OnClickTrans, OnClickSign)
 public:
  bool isOwn = false;
  // In the chat's own screen all of it moves down below the time, which stands only where a while has passed;
  // a translated text stands below the original there.
  Widget* content = nullptr;

  void Show(const ChatLine& line);
  float GetItemHeight(ChatVO& line);  // measured once
  const ChatLine& Line() const { return chatVO; }

  std::string Type() const override { return isOwn ? "ChatNewItem1" : "ChatNewItem0"; }
  bool IsOptional(std::string_view) const override { return true; }

 private:
  void ShowSender();
  void ShowBubble();
  void ShowSkin();
  void ShowSign();
  float FillText(const ChatVO& line);  // gives its height
  float TimeHeight(const ChatVO& line) const;

  void OnClickChatBg();
  void OnClickUserInfo();
  void OnClickTrans();
  void OnClickSign();

  GeneralPhoto* userIco = nullptr;
  SceneObject* systemIco = nullptr;
  Label *lblTitle = nullptr, *lblTime = nullptr;
  Label *lblVIP = nullptr, *lblLevel = nullptr;
  Image *arrow = nullptr, *src_bg = nullptr;
  Label* lblSrcContent = nullptr;
  Label* lblTransTip = nullptr;  // names the language of a translated text
  Image *skinArrow = nullptr, *skinBorder = nullptr, *skinDeco = nullptr;
  SceneObject* sign = nullptr;  // a button below the text, for what the line leads to
  Label* lblSign = nullptr;
  SceneObject* translator = nullptr;

  ChatLine chatVO;
};
