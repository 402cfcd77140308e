/*
 * Collects messages during a frame and runs each affected refresh once at its end. Add files one
 * entry per method, OnMessage and Soon only mark entries as due, and OnLateFrame calls those that
 * are marked, in the order they were added.
 */
#include "ui/Refresher.h"

#include <algorithm>

#include "core/MsgDef.h"

REGISTER_COMPONENT(Refresher)

void Refresher::Add(std::initializer_list<std::string_view> messages, MethodKey method,
                    std::function<void()> refresh) {
  auto entry = std::ranges::find(entries, method, &Entry::method);
  // A method that is known already keeps its first callback; only its messages grow.
  if (entry == entries.end()) entry = entries.insert(entry, {method, {}, std::move(refresh)});
  for (std::string_view message : messages) {
    if (std::ranges::count(entry->messages, message) > 0) continue;
    entry->messages.emplace_back(message);
    Listen(message, &Refresher::OnMessage);
  }
  Listen(MsgDef::MSG_LANGUAGE_CHANGE, &Refresher::OnLanguage);
}

void Refresher::Soon() {
  for (Entry& entry : entries) entry.isDue = true;
}

void Refresher::OnMessage(const Message& message) {
  for (Entry& entry : entries) {
    if (std::find(entry.messages.begin(), entry.messages.end(), message.type) != entry.messages.end())
      entry.isDue = true;
  }
}

void Refresher::OnLateFrame() {
  for (size_t i = 0; i < entries.size(); ++i) {
    // Cleared before the call, so a message that arrives during the refresh marks it for the next
    // frame.
    if (!std::exchange(entries[i].isDue, false)) continue;
    auto refresh = entries[i].refresh;  // it may add another
    refresh();
  }
}
