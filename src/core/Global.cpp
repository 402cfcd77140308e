/*
 * Finds or creates the lasting root, then fills it with the base services in table order.
 * Singletons that are asked for later are found or created here too, and moved under the same
 * root.
 */
#include "core/Global.h"

#include "core/Singleton.h"

REGISTER_COMPONENT(Global)

namespace {

struct BaseService {
  const char* childName;
  const char* component;
};
constexpr BaseService kBaseServices[] = {
    {"ObjectPoolManager", "ObjectPoolManager"},
    {"Timer", "TimerHelper"},
    {"NetworkService", "NetworkService"},
    {"AudioManager", "AudioManager"},
    {"SDKManager", "SDKManager"},
    {"AndroidButtonManager", "AndroidButtonManager"},
    {"CoroutineSystem", "CoroutineSystem"},
};

}  // namespace

Global& Global::instance() {
  if (Global* root = current) return *root;
  current = SceneObject::FindOfType<Global>();
  if (current == nullptr) current = SceneObject::Create("Global")->Add<Global>();
  // Comes after `current` is set: a service that asks for the root while it is created gets this
  // one instead of starting over.
  CreateAllBaseService();
  return *current;
}

void Global::OnCreate() {
  object->isLasting = true;
}

void Global::CreateAllBaseService() {
  for (const BaseService& service : kBaseServices) {
    const ClassInfo* type = ClassInfo::Find(service.component);
    // A class that is not registered is passed over, and a child that already has the name is
    // kept.
    if (!type || current->object->Child(service.childName)) continue;
    SceneObject::Create(service.childName, current->object)->Add(*type);
  }
}

Component& detail::FindOrCreateSingleton(const ClassInfo& type) {
  Component* manager = SceneObject::FindOfType(type, true);
  if (!manager) manager = SceneObject::Create(std::string(type.name))->Add(type);
  manager->object->SetParent(Global::instance().object);
  return *manager;
}
