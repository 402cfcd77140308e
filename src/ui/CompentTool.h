// Finding components around an object.
#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"

class CompentTool {
 public:
  // The object's own, added when it has none.
  template<class T>
  static T* GetCompent(SceneObject* object) {
    return object->GetOrAdd<T>();
  }
  static bool IsDestroy(const Entity* entity) { return !entity || entity->IsDestroyed(); }

  static std::vector<SceneObject*> FindChilrens(const SceneObject* parent, std::string_view name) {
    std::vector<SceneObject*> found;
    if (!parent) return found;
    for (SceneObject* child : parent->Children()) {
      if (child->Name() == name) found.push_back(child);
    }
    return found;
  }

  // The object's own, else that of its first earlier sibling that has one, else the same from its parent on.
  template<class T>
  static T* FindCompentBySilingParent(const SceneObject* start) {
    for (const SceneObject* node = start; node; node = node->Parent()) {
      if (T* own = node->Get<T>()) return own;
      if (!node->Parent()) return nullptr;
      for (const SceneObject* sibling : node->Parent()->Children()) {
        if (sibling == node) break;
        if (T* found = sibling->Get<T>()) return found;
      }
    }
    return nullptr;
  }
};
