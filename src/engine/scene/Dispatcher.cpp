#include "engine/scene/Dispatcher.h"

#include <deque>
#include <exception>
#include <unordered_map>
#include <vector>

#include "engine/scene/Time.h"
#include "engine/values/Log.h"

struct Dispatcher::Channel {
  std::string name;
  std::vector<Listener> listeners;
  int deliveries = 0;  // running now, nested ones included
  bool hasGaps = false;

  void Compact() {
    if (deliveries > 0 || !hasGaps) return;
    std::erase_if(listeners, [](const Listener& listener) { return !listener.IsAlive(); });
    hasGaps = false;
  }
};

struct Dispatcher::State {
  struct Waiting {
    std::string type;
    Ref<Entity> sender;
    Value data;
    double due;
  };
  struct Hash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
  };
  // Channels are never removed, so a delivery can hold on to one.
  std::unordered_map<std::string, Channel, Hash, std::equal_to<>> channels;
  std::deque<Waiting> next;
  std::vector<Waiting> later;
};

Dispatcher::State& Dispatcher::TheState() {
  static auto* state = new State;
  return *state;
}

void Dispatcher::Add(std::string_view type, const Listener& listener) {
  if (!listener.IsAlive()) return;
  auto& channels = TheState().channels;
  auto found = channels.find(type);
  if (found == channels.end()) found = channels.emplace(type, Channel{std::string(type), {}}).first;
  Channel& channel = found->second;
  channel.Compact();
  for (const Listener& known : channel.listeners) {
    if (known.IsSame(listener) && known.IsAlive()) return;
  }
  channel.listeners.push_back(listener);
}

void Dispatcher::Remove(std::string_view type, const Listener& listener) {
  auto& channels = TheState().channels;
  auto found = channels.find(type);
  if (found == channels.end()) return;
  for (Listener& known : found->second.listeners) {
    if (!known.IsSame(listener)) continue;
    known.call = nullptr;
    found->second.hasGaps = true;
  }
  found->second.Compact();
}

void Dispatcher::Send(Ref<Entity> sender, std::string_view type, Value data, float delay) {
  if (delay == 0) {
    Deliver(type, sender, data);
  } else if (delay < 0) {
    TheState().next.push_back({std::string(type), sender, std::move(data), 0});
  } else {
    TheState().later.push_back({std::string(type), sender, std::move(data), Time::Now() + delay});
  }
}

bool Dispatcher::IsHeard(std::string_view type) {
  auto found = TheState().channels.find(type);
  return found != TheState().channels.end() && !found->second.listeners.empty();
}

void Dispatcher::Deliver(std::string_view type, const Ref<Entity>& sender, const Value& data) {
  auto& channels = TheState().channels;
  auto found = channels.find(type);
  if (found == channels.end() || found->second.listeners.empty()) return;

  Channel& channel = found->second;
  Message message{channel.name, sender, data};
  ++channel.deliveries;
  size_t count = channel.listeners.size();
  for (size_t i = 0; i < count;) {
    try {
      for (; i < count; ++i) {
        const Listener listener = channel.listeners[i];
        if (listener.IsAlive()) {
          listener.call(listener, message);
        } else {
          channel.hasGaps = true;
        }
      }
    } catch (const std::exception& error) {
      Log::Error("a listener of ", type, " failed: ", error.what());
      ++i;
    }
  }
  --channel.deliveries;
  channel.Compact();
}

void Dispatcher::Update() {
  State& state = TheState();
  std::deque<State::Waiting> due;
  due.swap(state.next);
  if (!state.later.empty()) {
    double now = Time::Now();
    std::vector<State::Waiting> waiting;
    for (State::Waiting& message : state.later) {
      if (message.due <= now) {
        due.push_back(std::move(message));
      } else {
        waiting.push_back(std::move(message));
      }
    }
    state.later = std::move(waiting);
  }
  for (State::Waiting& message : due) Deliver(message.type, message.sender, message.data);
}

void Dispatcher::Clear() {
  State& state = TheState();
  for (auto& [name, channel] : state.channels) {
    for (Listener& listener : channel.listeners) listener.call = nullptr;
    channel.hasGaps = true;
    channel.Compact();
  }
  state.next.clear();
  state.later.clear();
}
