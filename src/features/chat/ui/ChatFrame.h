// The chat's window. It slides in from the left over the running game, which stays in use beside it, and
// slides out when another panel opens.
//
//   ChatFrame::OpenUI();                          // where the player was last
//   ChatFrame::OpenUI({.type = ChatType::ALLIANCE});
#pragma once

#include "features/chat/ChatPlayerVO.h"
#include "features/chat/ChatVO.h"
#include "ui/PanelWith.h"

struct ChatOpening {
  static constexpr UIDataInfo& panel = UIConst::ChatFrame;
  std::optional<ChatType> type{};         // none: the channel of the last time
  std::optional<ChatPlayerVO> partner{};  // begins a private talk
  static ChatOpening From(const Args& args);
};

class ChatFrame : public PanelWith<ChatOpening> {
  COMPONENT(ChatFrame, PanelWith<ChatOpening>)
 public:
  static void OpenUI(ChatOpening opening = {});
  static void CloseUI();

 protected:
  void Show(const ChatOpening& opening) override;
};
