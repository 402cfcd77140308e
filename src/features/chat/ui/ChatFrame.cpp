#include "features/chat/ui/ChatFrame.h"

#include "ui/UIManager.h"

REGISTER_COMPONENT(ChatFrame)

ChatOpening ChatOpening::From(const Args& args) {
  if (args.size() == 1) return {.type = static_cast<ChatType>(args[0].ToInt())};
  return {};
}

void ChatFrame::OpenUI(ChatOpening opening) {
  UIManager::Open(std::move(opening));
}

void ChatFrame::CloseUI() {
  UIManager::instance().CloseUI(UIConst::ChatFrame);
}

void ChatFrame::Show(const ChatOpening&) {}
