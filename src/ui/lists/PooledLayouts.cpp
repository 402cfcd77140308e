/*
 * Hands out copies of a layout's template child and takes used ones again before it copies more.
 * Clear queues the visible entries in child order, and Take draws from the front and puts each one
 * last, so a refilled list gets its entries back in the same order.
 */
#include "ui/lists/PooledLayouts.h"

REGISTER_COMPONENT(UIGrid_SLG)
REGISTER_COMPONENT(UITable_SLG)

void PooledEntries::HideTemplate(const ChildLayout& layout, SceneObject*& itemTemplate) {
  if (!itemTemplate) itemTemplate = layout.object->Child(0);
  if (itemTemplate && itemTemplate->IsInScene()) itemTemplate->SetActive(false);
}

SceneObject* PooledEntries::Take(ChildLayout& layout, SceneObject*& itemTemplate, bool reposition) {
  HideTemplate(layout, itemTemplate);
  while (!idle.empty() && !idle.front()) idle.pop_front();
  SceneObject* entry = nullptr;
  if (!idle.empty()) {
    entry = idle.front();
    idle.pop_front();
  } else if (itemTemplate) {
    entry = itemTemplate->Copy(layout.object);
  }
  if (!entry) return nullptr;
  entry->SetActive(true);
  entry->MoveLast();
  if (reposition) layout.Reposition();
  return entry;
}

void PooledEntries::Clear(ChildLayout& layout, SceneObject*& itemTemplate) {
  HideTemplate(layout, itemTemplate);
  std::vector<Ref<SceneObject>> cleared;
  for (SceneObject* child : layout.object->Children()) {
    if (child != itemTemplate && child->IsActiveSelf()) cleared.emplace_back(child);
  }
  // Just cleared entries go ahead of older idle ones: A and B cleared while C is idle gives A, B,
  // C.
  idle.insert(idle.begin(), cleared.begin(), cleared.end());
  for (SceneObject* child : cleared) child->SetActive(false);
}
