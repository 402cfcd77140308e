// Broadcasts that wait to run over the screen: what players have paid for, and notices of the server. A new
// login leaves them waiting.
#pragma once

#include <deque>

#include "core/MsgDef.h"
#include "engine/scene/Dispatcher.h"
#include "features/chat/ChatVO.h"
#include "ui/UIManager.h"

class BroadCastManager {
 public:
  static void AddBroadCast(ChatLine line) {
    queue.push_back(std::move(line));
    UIManager& panels = UIManager::instance();
    if (!panels.Opening(UIConst::uiLogPanel)) panels.OpenUI(UIConst::uiLogPanel);  // where they are shown
    Dispatcher::Send(MsgDef::MSG_BROADCAST_MESSAGE);
  }
  // The oldest; none when none waits.
  static ChatLine GetBroadMessage() {
    if (queue.empty()) return nullptr;
    ChatLine line = std::move(queue.front());
    queue.pop_front();
    return line;
  }

 private:
  inline static std::deque<ChatLine> queue;
};
