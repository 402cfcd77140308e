// Managers: one component each for the whole process, under the root object `Global`.
//
//   UserArmy::instance().Count(armyId)
//
// CM_Singleton<T> finds or creates the one T. BaseGameSingleton<T> adds what every manager of player data
// does: it forgets its data on each successful login reply, before any manager gets its part of the reply,
// and when the "Login" scene is loaded. `Game` brings each of them up before the first login, without being
// told.
#pragma once

#include "engine/scene/Component.h"

namespace detail {
// The component of this class in the loaded scenes, or a new one on an object named after the class; in
// either case moved under the root object.
Component& FindOrCreateSingleton(const ClassInfo& type);
}  // namespace detail

template<class T>
class CM_Singleton : public Component {
  COMPONENT_TEMPLATE(CM_Singleton, Component)
 public:
  static T& instance() {
    if (T* manager = current) return *manager;
    current = static_cast<T*>(&detail::FindOrCreateSingleton(T::StaticClass()));
    return *current;
  }
  // Lets objects that go at the end of the game leave it alone instead of creating it anew.
  static bool IsDestroyed() { return current == nullptr; }

 protected:
  void OnCreate() override {
    if (current == nullptr) current = SceneObject::FindOfType<T>();
  }

 private:
  inline static Ref<T> current;
};

// The part of BaseGameSingleton that doesn't depend on the class.
class LoginCleared {
 protected:
  virtual ~LoginCleared() = default;
  virtual void ClearData() = 0;
  static bool IsSuccessfulReply(const Message& message);
  static bool IsLoginScene();
};

template<class T>
class BaseGameSingleton : public CM_Singleton<T>, private LoginCleared {
  COMPONENT_TEMPLATE(BaseGameSingleton, CM_Singleton<T>)
 protected:
  // Overrides call this first: the own ClearData then runs before any own handler of the login reply.
  void OnStart() override {
    this->Listen("MSGP_1", &BaseGameSingleton::On_BaseLoginMsg);
    this->Listen("MSG_POSTLOAD_SCENE", &BaseGameSingleton::On_PostChangeSceneMsg);
  }
  // Drops everything that the server told about the current player.
  void ClearData() override = 0;

 private:
  void On_BaseLoginMsg(const Message& message) {
    if (IsSuccessfulReply(message)) ClearData();
  }
  void On_PostChangeSceneMsg(const Message&) {
    if (IsLoginScene()) ClearData();
  }
};
