/*
 * Carries messages by type name from senders to registered methods, at once, at the next update or
 * after a delay. A type has a channel, whose vector keeps the order of registration while a hash
 * map finds a listener's place in it. Removal leaves a gap instead of moving the others, because a
 * delivery may be walking the vector by index; a sweep closes the gaps once no delivery runs.
 * Delayed messages wait in two queues until Update passes them to the same Deliver that direct
 * sends use.
 */
#include "engine/scene/Dispatcher.h"

#include <algorithm>
#include <deque>
#include <exception>
#include <unordered_map>
#include <vector>

#include "engine/scene/Time.h"
#include "engine/values/Log.h"

// Thousands of objects come and go while the map is dragged, so no step searches all listeners.
struct Dispatcher::Channel {
  struct Hash {
    size_t operator()(const Identity& who) const {
      size_t method = 0;
      std::memcpy(&method, who.method.bytes.data(), sizeof method);
      return std::hash<void*>()(who.object) ^ (method * 31 + who.generation);
    }
  };

  explicit Channel(std::string_view name) : name(name) {}

  std::string name;
  std::vector<Listener> listeners;  // in order of registration, with some that are gone
  std::unordered_map<Identity, size_t, Hash> places;
  size_t sweepAt = 16;  // so many listeners
  size_t gaps = 0;      // known ones
  int deliveries = 0;   // running now, nested ones included

  void Add(const Listener& listener) {
    // Sweeping comes first because it changes the size from which the new place is taken. During a
    // delivery it does nothing, and the vector just grows.
    if (listeners.size() >= sweepAt) Sweep();
    if (places.emplace(listener.who, listeners.size()).second) listeners.push_back(listener);
  }
  void Remove(const Identity& who) {
    auto found = places.find(who);
    if (found == places.end()) return;
    listeners[found->second].call = nullptr;
    places.erase(found);
    // With 10 entries the sixth removal sweeps, since 12 > 10. Destroyed listeners aren't counted
    // here; the threshold in Add catches those.
    if (++gaps * 2 > listeners.size()) Sweep();
  }
  // Drops those that are gone, unless somebody is walking over them.
  void Sweep() {
    if (deliveries > 0) return;
    size_t kept = 0;
    for (const Listener& listener : listeners) {
      if (listener.IsAlive()) {
        places[listener.who] = kept;
        listeners[kept++] = listener;
      } else if (listener.call) {
        places.erase(listener.who);
      }
    }
    listeners.resize(kept);
    gaps = 0;
    // With 20 left, Add sweeps again at 40, so the cost is spread over the additions between.
    sweepAt = std::max<size_t>(16, 2 * kept);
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
  // Rehashing leaves the channels where they are in memory, so a handler may add a new type while
  // a delivery holds on to its channel.
  if (found == channels.end()) found = channels.try_emplace(std::string(type), type).first;
  found->second.Add(listener);
}

void Dispatcher::Remove(std::string_view type, const Identity& who) {
  auto& channels = TheState().channels;
  if (auto found = channels.find(type); found != channels.end()) found->second.Remove(who);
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
  if (found == TheState().channels.end()) return false;
  auto& listeners = found->second.listeners;
  // A filled vector proves nothing, since gaps and destroyed listeners stay in it until a sweep.
  return std::any_of(listeners.begin(), listeners.end(), [](auto& listener) { return listener.IsAlive(); });
}

void Dispatcher::Deliver(std::string_view type, const Ref<Entity>& sender, const Value& data) {
  auto& channels = TheState().channels;
  auto found = channels.find(type);
  if (found == channels.end() || found->second.listeners.empty()) return;

  Channel& channel = found->second;
  Message message{channel.name, sender, data};
  ++channel.deliveries;
  size_t count = channel.listeners.size(), gone = 0;
  for (size_t i = 0; i < count;) {
    try {
      for (; i < count; ++i) {
        // A copy, because a handler that adds a listener may move the vector's storage.
        const Listener listener = channel.listeners[i];
        if (listener.IsAlive()) {
          listener.call(listener.who, message);
        } else {
          ++gone;
        }
      }
    } catch (const std::exception& error) {
      Log::Error("a listener of ", type, " failed: ", error.what());
      // The index still points at the one that threw: if listener 2 throws, the walk resumes at 3.
      ++i;
    }
  }
  --channel.deliveries;
  if (gone > 0) channel.Sweep();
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
        // The order is that of sending, not of falling due: of two messages due at 5.0 and 4.9,
        // both met at 5.1, the one sent first goes first.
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
    // If a delivery is running, the sweep below is refused, and the null calls make that delivery
    // skip the rest.
    for (Listener& listener : channel.listeners) listener.call = nullptr;
    channel.places.clear();
    channel.Sweep();
  }
  state.next.clear();
  state.later.clear();
}
