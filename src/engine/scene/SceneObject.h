// A node of the scene: a name, a place, children and components.
//
// An object stands in the scene, or it is a stored template, on which no hook runs until it is copied.
// Two destroys: `Destroy` lets the object live on until the frame's late hooks are done; `DestroyNow` leaves
// the parent without it when the call returns. Either may be called from the object's own handlers, whose
// remaining steps still run.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/values/Math.h"
#include "engine/values/Matrix.h"

class SceneObject final : public Entity {
 public:
  // A new active object as the last child of the parent, or as a root of the scene.
  static SceneObject* Create(std::string name, SceneObject* parent = nullptr);
  // A stored template: inactive in every sense until copied.
  static SceneObject* CreateTemplate(std::string name);

  const std::string& Name() const { return name; }
  void SetName(std::string value) { name = std::move(value); }
  std::string tag;
  int Layer() const { return layer; }
  void SetLayer(int value, bool withChildren = false);

  // Tree
  SceneObject* Parent() const { return parent; }
  void SetParent(SceneObject* value, bool keepWorldPlacement = false);
  const std::vector<SceneObject*>& Children() const { return children; }
  int ChildCount() const { return static_cast<int>(children.size()); }
  SceneObject* Child(int index) const;                   // none when there is no such child
  SceneObject* Child(std::string_view name) const;       // the first direct child of that name
  SceneObject* Descendant(std::string_view path) const;  // "a/b/c" by names
  int Index() const;
  void MoveTo(int index);
  void MoveFirst() { MoveTo(0); }
  void MoveLast();
  bool IsBelow(const SceneObject* ancestor) const;  // or is it itself

  // Activity
  bool IsActiveSelf() const { return active; }
  bool IsActive() const { return activeInScene; }  // it and all its ancestors, and it stands in the scene
  void SetActive(bool value);
  bool IsInScene() const { return inScene; }
  // Roots marked as lasting stay, with their children, when another scene replaces the current one.
  bool isLasting = false;

  // Placement
  Vector3 LocalPosition() const { return localPosition; }
  void SetLocalPosition(Vector3 value);
  Quaternion LocalRotation() const { return localRotation; }
  void SetLocalRotation(Quaternion value);
  Vector3 LocalEuler() const { return localRotation.ToEuler(); }
  void SetLocalEuler(Vector3 degrees) { SetLocalRotation(Quaternion::Euler(degrees)); }
  Vector3 LocalScale() const { return localScale; }
  void SetLocalScale(Vector3 value);
  Vector3 Position() const { return World().origin; }
  void SetPosition(Vector3 value);
  Quaternion Rotation() const;
  void SetRotation(Quaternion value);
  void SetEuler(Vector3 degrees) { SetRotation(Quaternion::Euler(degrees)); }
  Vector3 Scale() const;
  Vector3 ToWorld(Vector3 point) const { return World() * point; }
  Vector3 ToLocal(Vector3 point) const { return World().Inverse() * point; }
  const Matrix& World() const;
  // Grows whenever the world placement changes.
  uint32_t PlacementVersion() const { return World(), placementVersion; }

  // Components
  template<class T>
  T* Add() {
    return static_cast<T*>(Add(T::StaticClass()));
  }
  Component* Add(const ClassInfo& type);
  template<class T>
  T* Get() const {
    return static_cast<T*>(Get(T::StaticClass()));
  }
  Component* Get(const ClassInfo& type) const;
  template<class T>
  T* GetOrAdd() {
    T* found = Get<T>();
    return found ? found : Add<T>();
  }
  // The nearest on this object or its ancestors.
  template<class T>
  T* InParents() const {
    for (const SceneObject* node = this; node; node = node->parent) {
      if (T* found = node->Get<T>()) return found;
    }
    return nullptr;
  }
  // Depth first, this object first.
  template<class T>
  T* InChildren(bool withInactive = false) const {
    return static_cast<T*>(InChildren(T::StaticClass(), withInactive));
  }
  template<class T>
  std::vector<T*> AllInChildren(bool withInactive = false) const {
    std::vector<T*> found;
    Walk(withInactive, [&](const SceneObject& node) {
      for (Component* component : node.components) {
        if (component->Class().IsA(T::StaticClass())) found.push_back(static_cast<T*>(component));
      }
    });
    return found;
  }
  Component* InChildren(const ClassInfo& type, bool withInactive) const;
  const std::vector<Component*>& Components() const { return components; }

  // Copies this object with everything below it. References inside the copied part point into the copy, and
  // own active flags are kept. What has no layer of its own takes the new parent's. Hooks run once all fields
  // are set.
  SceneObject* Copy(SceneObject* newParent) const;

  void Destroy();
  void DestroyNow();

  // Calls the named operation on the first component that has it; false when none has.
  bool Call(std::string_view operation, const Args& args = {});
  // The same on the nearest ancestor that has it, this object first.
  bool CallUpwards(std::string_view operation, const Args& args = {});

  // In all loaded scenes, active objects only.
  static SceneObject* Find(std::string_view name);
  template<class T>
  static T* FindOfType(bool withInactive = false) {
    return static_cast<T*>(FindOfType(T::StaticClass(), withInactive));
  }
  static Component* FindOfType(const ClassInfo& type, bool withInactive);
  static const std::vector<SceneObject*>& Roots();

  template<class F>
  void Walk(bool withInactive, F&& visit) const {
    if (!withInactive && inScene && !activeInScene) return;
    visit(*this);
    for (size_t i = 0; i < children.size(); ++i) children[i]->Walk(withInactive, visit);
  }

 private:
  friend class Lifecycle;
  friend class FrameLoop;
  explicit SceneObject(std::string name) : name(std::move(name)) {}
  ~SceneObject() override = default;
  void MarkMoved();
  void NoteTreeChange();
  void Detach();
  SceneObject* CopyTree(CopyMap& copies) const;

  std::string name;
  int layer = 0;
  SceneObject* parent = nullptr;
  std::vector<SceneObject*> children;
  std::vector<Component*> components;
  bool active = true;
  bool activeInScene = false;
  bool inScene = false;
  bool destroyPending = false;
  bool isGoing = false;  // its destroy hooks run

  Vector3 localPosition;
  Quaternion localRotation;
  Vector3 localScale{1, 1, 1};
  mutable Matrix world;
  mutable bool moved = true;
  mutable uint32_t placementVersion = 0;
};

template<class T>
T* Component::Get() const {
  return object->Get<T>();
}
inline const std::string& Component::Name() const {
  return object->Name();
}
inline void Component::SetActive(bool value) {
  object->SetActive(value);
}
