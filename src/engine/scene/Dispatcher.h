// The message bus between managers and panels.
//
// - Delay 0 delivers before the send returns, nested sends included. Delay -1 delivers at the dispatcher's
//   next update, and what is sent during an update waits for a later one. Above 0: after so many seconds.
// - Delivery goes over a snapshot taken at each send, in order of registration. Who was removed meanwhile is
//   skipped; who was added hears the next send, nested ones too.
// - Adding the same method of the same object twice has no effect. Listeners that were destroyed are never
//   called; inactive ones are.
// - A handler that throws is logged, and the others run. A send that nobody hears costs one look-up.
#pragma once

#include <string>
#include <string_view>

#include "engine/scene/MethodKey.h"
#include "engine/scene/Ref.h"
#include "engine/values/Value.h"

struct Message {
  std::string_view type;
  Ref<Entity> sender;
  Value data;
};

class Dispatcher {
 public:
  template<class T>
  static void Add(std::string_view type, T* object, void (T::*method)(const Message&)) {
    Add(type, Listener::Of(object, method));
  }
  template<class T>
  static void Remove(std::string_view type, T* object, void (T::*method)(const Message&)) {
    Remove(type, Listener::Of(object, method).who);
  }

  static void Send(std::string_view type, Value data = {}, float delay = 0) {
    Send(nullptr, type, std::move(data), delay);
  }
  static void Send(Ref<Entity> sender, std::string_view type, Value data, float delay);
  // For who would have much to send.
  static bool IsHeard(std::string_view type);

  // Delivers what is due. Called once a frame by the frame loop.
  static void Update();
  // Forgets all listeners and waiting messages.
  static void Clear();

 private:
  // Whose method it is.
  struct Identity {
    void* object = nullptr;
    uint32_t slot = 0;  // of an object that can be destroyed; others remove themselves
    uint32_t generation = 0;
    MethodKey method;
    bool operator==(const Identity&) const = default;
  };
  struct Listener {
    Identity who;
    void (*call)(const Identity&, const Message&) = nullptr;

    template<class T>
    static Listener Of(T* object, void (T::*method)(const Message&)) {
      Listener listener;
      listener.who.object = object;
      listener.call = [](const Identity& self, const Message& message) {
        void (T::*method)(const Message&);
        std::memcpy(&method, self.method.bytes.data(), sizeof method);
        (static_cast<T*>(self.object)->*method)(message);
      };
      if constexpr (std::is_base_of_v<Entity, T>) {
        if (object->IsDestroyed()) listener.call = nullptr;
        listener.who.slot = Liveness::SlotOf(*object);
        listener.who.generation = Liveness::GenerationOf(*object);
      }
      listener.who.method = MethodKey::Of(method);
      return listener;
    }
    bool IsAlive() const { return call && (who.slot == 0 || Liveness::IsAlive(who.slot, who.generation)); }
  };
  struct Channel;
  struct State;
  static State& TheState();
  static void Add(std::string_view type, const Listener& listener);
  static void Remove(std::string_view type, const Identity& who);
  static void Deliver(std::string_view type, const Ref<Entity>& sender, const Value& data);
};
