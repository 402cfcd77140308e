/*
 * Keeps the tree of scene objects and their placement, while Lifecycle holds the lists of roots
 * and templates and carries out activation and destruction. A change to the tree links the object
 * first and calls Lifecycle::Refresh after that. Placement is lazy: setters only mark a subtree as
 * moved, and World rebuilds a matrix when it is read. Copying takes two passes, first the objects
 * with a map from originals to copies, then the fields, whose references are translated through
 * that map.
 */
#include "engine/scene/SceneObject.h"

#include <algorithm>

#include "engine/scene/Lifecycle.h"
#include "engine/values/Log.h"
#include "engine/widgets/Widget.h"

SceneObject* SceneObject::Create(std::string name, SceneObject* parent) {
  auto* object = new SceneObject(std::move(name));
  if (parent) {
    object->layer = parent->layer;
    object->parent = parent;
    parent->children.push_back(object);
  } else {
    object->inScene = true;
    Lifecycle::Roots().push_back(object);
  }
  Lifecycle::Refresh(object);
  return object;
}

SceneObject* SceneObject::CreateTemplate(std::string name) {
  return Lifecycle::Templates().emplace_back(new SceneObject(std::move(name)));
}

void SceneObject::SetLayer(int value, bool withChildren) {
  layer = value;
  if (!withChildren) return;
  for (SceneObject* child : children) child->SetLayer(value, true);
}

// An object is listed in one place: its parent's children, the templates or the roots. Parent and
// inScene tell which, so SetParent calls this before it changes either. The caller must then list
// the object anew.
void SceneObject::Detach() {
  if (parent) {
    std::erase(parent->children, this);
  } else if (!inScene) {
    std::erase(Lifecycle::Templates(), this);
  } else {
    std::erase(Lifecycle::Roots(), this);
  }
  parent = nullptr;
}

void SceneObject::SetParent(SceneObject* value, bool keepWorldPlacement) {
  // A template has no parent either, so null alone doesn't mean that nothing changes:
  // SetParent(nullptr) on a template goes on and makes it a root of the scene.
  if (value == parent && (value || inScene)) return;
  // A loop in the tree would make Walk and World recurse without end. IsBelow counts the object
  // itself, so it can't become its own parent either.
  if (value && value->IsBelow(this)) {
    Log::Error("object ", name, " can't become a child of its own descendant ", value->name);
    return;
  }
  // Read before the object is unlinked, as these values depend on the old ancestors.
  Vector3 position = Position(), scale = Scale();
  Quaternion rotation = Rotation();
  if (activeInScene) {
    // The panel that has drawn it so far keeps a list of what it draws, and its neighbours close up.
    if (auto* panel = InParents<Panel>()) panel->MarkOrder();
    if (auto* outer = parent ? parent->Get<Widget>() : nullptr) outer->MarkLayout();
  }
  // Leaving a parent whose destroy hooks run, for a place that isn't going, takes the mark off the
  // whole subtree, inactive nodes included.
  if (parent && parent->isGoing && !(value && value->isGoing)) {
    Walk(true, [](const SceneObject& node) { const_cast<SceneObject&>(node).isGoing = false; });
  }
  Detach();
  parent = value;
  if (value) {
    value->children.push_back(this);
  } else {
    inScene = true;
    Lifecycle::Roots().push_back(this);
  }
  // Needed even when no local value changes, since the outer matrix is another one now.
  MarkMoved();
  if (keepWorldPlacement) {
    Vector3 outer = value ? value->Scale() : Vector3(1, 1, 1);
    // World scale 2 under an outer scale of 4 needs a local 0.5. An outer scale of 0 can't be
    // undone, so the local one becomes 0.
    auto divide = [](float a, float b) { return b != 0 ? a / b : 0; };
    SetLocalScale({divide(scale.x, outer.x), divide(scale.y, outer.y), divide(scale.z, outer.z)});
    SetRotation(rotation);
    SetPosition(position);
  }
  Lifecycle::Refresh(this);
  NoteTreeChange();
}

void SceneObject::NoteTreeChange() {
  if (!activeInScene) return;
  Walk(false, [](const SceneObject& node) {
    // Goes by index and reads the size anew, so a hook that adds a component doesn't break the
    // loop.
    for (size_t i = 0; i < node.components.size(); ++i) node.components[i]->TreeChanged();
  });
}

SceneObject* SceneObject::Child(int index) const {
  return index >= 0 && index < ChildCount() ? children[index] : nullptr;
}

SceneObject* SceneObject::Child(std::string_view childName) const {
  for (SceneObject* child : children) {
    if (child->name == childName) return child;
  }
  return nullptr;
}

// Takes one name per step: "a/b/c" finds child "a", which then looks for "b/c". Only the first
// child of a name is followed, so a second "a" isn't tried when the first has no "b".
SceneObject* SceneObject::Descendant(std::string_view path) const {
  size_t slash = path.find('/');
  SceneObject* child = Child(path.substr(0, slash));
  return !child || slash == std::string_view::npos ? child : child->Descendant(path.substr(slash + 1));
}

int SceneObject::Index() const {
  auto& siblings = parent ? parent->children : Lifecycle::Roots();
  return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

// Clamps the index and shifts the siblings between, whose own order stays. In A B C D, moving A to
// 2 gives B C A D, and moving D to 1 gives A D B C.
void SceneObject::MoveTo(int index) {
  auto& siblings = parent ? parent->children : Lifecycle::Roots();
  auto from = std::find(siblings.begin(), siblings.end(), this);
  auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  if (from == to) return;
  if (from < to) {
    std::rotate(from, from + 1, to + 1);
  } else {
    std::rotate(to, from, from + 1);
  }
  NoteTreeChange();
}

void SceneObject::MoveLast() {
  auto& siblings = parent ? parent->children : Lifecycle::Roots();
  if (siblings.back() != this) MoveTo(static_cast<int>(siblings.size()) - 1);
}

bool SceneObject::IsBelow(const SceneObject* ancestor) const {
  for (const SceneObject* node = this; node; node = node->parent) {
    if (node == ancestor) return true;
  }
  return false;
}

void SceneObject::SetActive(bool value) {
  if (active == value) return;
  active = value;
  // Outside the scene only the flag is kept; Copy carries it over to the new object.
  if (inScene) Lifecycle::Refresh(this);
}

void SceneObject::MarkMoved() {
  if (moved) return;  // then everything below is marked already
  moved = true;
  for (SceneObject* child : children) child->MarkMoved();
}

// Brings the parent up to date before it clears its own mark, so no node is current below a moved
// one; MarkMoved's early return relies on that. The version grows per rebuild, not per setter:
// three changes between two reads count once.
const Matrix& SceneObject::World() const {
  if (moved) {
    world = Matrix::Placed(localPosition, localRotation, localScale);
    if (parent) world = parent->World() * world;
    moved = false;
    ++placementVersion;
  }
  return world;
}

void SceneObject::SetLocalPosition(Vector3 value) {
  if (value == localPosition) return;
  localPosition = value;
  MarkMoved();
}

void SceneObject::SetLocalRotation(Quaternion value) {
  if (value == localRotation) return;
  localRotation = value;
  MarkMoved();
}

void SceneObject::SetLocalScale(Vector3 value) {
  if (value == localScale) return;
  localScale = value;
  MarkMoved();
}

void SceneObject::SetPosition(Vector3 value) {
  SetLocalPosition(parent ? parent->ToLocal(value) : value);
}

Quaternion SceneObject::Rotation() const {
  return parent ? parent->Rotation() * localRotation : localRotation;
}

void SceneObject::SetRotation(Quaternion value) {
  // Rotation multiplies the parent's from the left, so its inverse has to go on the left as well.
  SetLocalRotation(parent ? parent->Rotation().Inverse() * value : value);
}

// Multiplies axis by axis up the ancestors without regard to their rotations; SetParent divides by
// the same product.
Vector3 SceneObject::Scale() const {
  return parent ? parent->Scale().Scaled(localScale) : localScale;
}

Component* SceneObject::Add(const ClassInfo& type) {
  if (!type.create) {
    Log::Error("class ", type.name, " can't be created");
    return nullptr;
  }
  Component* component = type.create();
  component->object = this;
  // Companions come before the component in the list. It isn't listed yet while they are added, so
  // classes must not name each other as companions in a circle.
  for (const ClassInfo* companion : component->Companions()) {
    if (!Get(*companion)) Add(*companion);
  }
  components.push_back(component);
  Lifecycle::ComponentAdded(component);
  return component;
}

Component* SceneObject::Get(const ClassInfo& type) const {
  for (Component* component : components) {
    if (component->Class().IsA(type)) return component;
  }
  return nullptr;
}

Component* SceneObject::InChildren(const ClassInfo& type, bool withInactive) const {
  // Skips an inactive branch as a whole. Objects outside the scene are searched all the same,
  // since they are never active.
  if (!withInactive && inScene && !activeInScene) return nullptr;
  if (Component* found = Get(type)) return found;
  for (SceneObject* child : children) {
    if (Component* found = child->InChildren(type, withInactive)) return found;
  }
  return nullptr;
}

// Makes objects and components but leaves the components' fields at their defaults. It bypasses
// Add, so companions aren't added again: they are copied from the original's list.
SceneObject* SceneObject::CopyTree(CopyMap& copies) const {
  auto* copy = new SceneObject(name);
  copies.emplace(this, copy);
  copy->tag = tag;
  copy->layer = layer;
  copy->active = active;
  copy->localPosition = localPosition;
  copy->localRotation = localRotation;
  copy->localScale = localScale;
  for (const Component* component : components) {
    Component* part = component->Class().create();
    part->object = copy;
    part->enabled = component->enabled;
    copy->components.push_back(part);
    copies.emplace(component, part);
  }
  for (const SceneObject* child : children) {
    SceneObject* childCopy = child->CopyTree(copies);
    childCopy->parent = copy;
    copy->children.push_back(childCopy);
  }
  return copy;
}

SceneObject* SceneObject::Copy(SceneObject* newParent) const {
  CopyMap copies;
  SceneObject* copy = CopyTree(copies);
  // Needs the complete map, as a field may refer to an object further on in the tree.
  // OnFieldsChanged runs when its own component is filled, while later ones still hold defaults.
  Walk(true, [&](const SceneObject& node) {
    for (const Component* component : node.components) {
      auto* part = static_cast<Component*>(copies.at(component));
      for (const FieldInfo* field : component->Class().Fields()) field->copy(*component, *part, copies);
      part->OnFieldsChanged();
    }
  });
  if (newParent) {
    if (newParent->layer != 0) {
      copy->Walk(true, [&](const SceneObject& node) {
        if (node.layer == 0) const_cast<SceneObject&>(node).layer = newParent->layer;
      });
    }
    copy->parent = newParent;
    newParent->children.push_back(copy);
  } else {
    copy->inScene = true;
    Lifecycle::Roots().push_back(copy);
  }
  Lifecycle::Refresh(copy);
  return copy;
}

void SceneObject::Destroy() {
  if (destroyPending) return;
  destroyPending = true;
  Lifecycle::DestroyLater(this);
}

void SceneObject::DestroyNow() {
  Lifecycle::DestroyNow(this);
}

// Only the first component that has the method gets the call. True means that it was found: the
// method's result is dropped, and refused arguments count as found too.
bool SceneObject::Call(std::string_view operation, const Args& args) {
  for (size_t i = 0; i < components.size(); ++i) {
    const MethodInfo* method = components[i]->Class().Method(operation);
    if (!method) continue;
    method->call(*components[i], args);
    return true;
  }
  return false;
}

bool SceneObject::CallUpwards(std::string_view operation, const Args& args) {
  for (SceneObject* node = this; node; node = node->parent) {
    if (node->Call(operation, args)) return true;
  }
  return false;
}

const std::vector<SceneObject*>& SceneObject::Roots() {
  return Lifecycle::Roots();
}

SceneObject* SceneObject::Find(std::string_view name) {
  SceneObject* found = nullptr;
  for (SceneObject* root : Roots()) {
    root->Walk(false, [&](const SceneObject& node) {
      // Walk can't be stopped halfway, so the test of found keeps the first match.
      if (!found && node.name == name) found = const_cast<SceneObject*>(&node);
    });
    if (found) break;
  }
  return found;
}

Component* SceneObject::FindOfType(const ClassInfo& type, bool withInactive) {
  for (SceneObject* root : Roots()) {
    if (Component* found = root->InChildren(type, withInactive)) return found;
  }
  return nullptr;
}
