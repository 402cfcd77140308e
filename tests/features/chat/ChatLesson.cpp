/*
 * Describes the chat to the random player: two ways of opening it, commands that fill it and
 * events that disturb it. Hold adds up three groups of contacts from the cache under one name.
 */
#include "features/chat/ChatManager.h"
#include "features/chat/ui/ChatFrame.h"
#include "tests/monkey/Lesson.h"

namespace {

void Hold(Held& held) {
  const ChatCache& cache = ChatCache::instance();
  for (auto group : {ChatPlayerType::NEW_FRIEND, ChatPlayerType::MY_FRIEND, ChatPlayerType::BLACK_FRIEND}) {
    held("contacts", cache.GetChatPlayerListByType(group).size());
  }
}

const Lesson chat{
    {.open = {[] { ChatFrame::OpenUI(); }, [] { ChatFrame::OpenUI({.type = ChatType::PERSONAL}); }},
     .middling = "befriend; befriend",
     .rich = "chatter 200; befriend",
     .events = {"chatter 5", "befriend", "boast", "shout"},
     .held = Hold}};

}  // namespace
