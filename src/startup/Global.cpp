/*
 * Finds or creates the root object, then puts the base services and the base UI under it. Managers
 * join later through FindOrCreateSingleton, which adopts one that the scene already has. After a
 * long absence the root also starts a new login.
 */
#include "startup/Global.h"

#include "core/Singleton.h"
#include "engine/scene/Layout.h"
#include "net/GameSocketClient.h"
#include "sdk/SDKManager.h"
#include "startup/Game.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(Global)

namespace {

struct BaseService {
  const char* childName;
  const char* component;
};
constexpr BaseService kBaseServices[] = {
    {"ObjectPoolManager", "ObjectPoolManager"},
    {"NetworkService", "NetworkService"},
    {"AudioManager", nullptr},  // a layout, which holds its sources
    {"SDKManager", "SDKManager"},
    {"AndroidButtonManager", "AndroidButtonManager"},
    {"CoroutineSystem", "CoroutineSystem"},
};

}  // namespace

Global& Global::instance() {
  if (Global* root = current) return *root;
  current = SceneObject::FindOfType<Global>();
  if (current == nullptr) current = SceneObject::Create("Global")->Add<Global>();
  // `current` is set by now, so a service that asks for the root while it is being created gets it
  // at once instead of starting all this again.
  CreateAllBaseService();
  return *current;
}

void Global::OnCreate() {
  object->isLasting = true;
  countTime = Clock::RealNow();
}

void Global::CreateAllBaseService() {
  Game::instance();
  for (const BaseService& service : kBaseServices) {
    // A child that the scene brings along is kept. A component whose class isn't registered is
    // passed over without a word.
    if (current->object->Child(service.childName)) continue;
    if (!service.component) {
      Layout::Create(service.childName, current->object);
    } else if (const ClassInfo* type = ClassInfo::Find(service.component)) {
      SceneObject::Create(service.childName, current->object)->Add(*type);
    }
  }
  UIManager::instance().CreateBaseUI();
}

int64_t Global::FocusTime() const {
  return std::chrono::floor<std::chrono::seconds>(Clock::RealNow() - countTime).count();
}

void Global::OnFocus(bool hasFocus) {
  if (!hasFocus) {
    // Only leaving sets the time, so the check on return measures the whole absence. Whole seconds
    // count: 59.9 are 59.
    countTime = Clock::RealNow();
  } else if (FocusTime() > GameSocketClient::FOCUS_TIME_OUT) {
    GameSocketClient::GameSocketConnectForPT = GameSocketClient::FirstConnect;
    SDKManager::instance().loginState = "TimeOut";
    GameSocketClient::instance().ReLogin("TimeOut");
  }
}

Component& detail::FindOrCreateSingleton(const ClassInfo& type) {
  SceneObject* root = Global::instance().object;  // first, since it brings some managers along
  Component* manager = SceneObject::FindOfType(type, true);
  if (!manager) manager = SceneObject::Create(std::string(type.name))->Add(type);
  manager->object->SetParent(root);
  return *manager;
}
