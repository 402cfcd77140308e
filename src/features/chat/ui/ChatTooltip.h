// The little menu over a line: copy it, or report who wrote it. A tap beside it closes it.
#pragma once

#include "engine/widgets/Button.h"
#include "features/chat/ChatVO.h"

class ChatTooltip : public Component {
  COMPONENT(ChatTooltip, Component, menu, Hide, OnClickCopy, OnReport)
 public:
  void Show(const ChatLine& line, const Widget& bubble);
  void Hide() { SetActive(false); }

 private:
  void OnClickCopy();
  void OnReport();

  Widget* menu = nullptr;
  ChatLine vo;
};
