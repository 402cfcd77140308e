// Grids and tables that keep their cleared entries and use them again.
//
//   <UIGrid_SLG field="rewards" height="110"> <ItemCommon/> </UIGrid_SLG>
//
//   rewards->Clear();
//   for (auto& reward : list) rewards->AddItem<ItemCommon>(true)->InitItem(reward.id, reward.count);
//
// The first child is the template. A list that is filled again shows each row in the entry that it had, so
// that a tap reaches its row whatever happens between press and release.
#pragma once

#include <deque>

#include "engine/widgets/Boxes.h"

// The entries of one layout, idle ones included.
class PooledEntries {
 public:
  SceneObject* Take(ChildLayout& layout, SceneObject*& itemTemplate, bool reposition);
  void Clear(ChildLayout& layout, SceneObject*& itemTemplate);

 private:
  void HideTemplate(const ChildLayout& layout, SceneObject*& itemTemplate);
  std::deque<Ref<SceneObject>> idle;  // in the order in which they are used again
};

template<class Base>
class PooledLayout : public Base {
  COMPONENT_TEMPLATE(PooledLayout, Base, item)
 public:
  // Shown as the last one. None when the template has no T.
  template<class T>
  T* AddItem(bool reposition = true) {
    SceneObject* entry = entries.Take(*this, item, reposition);
    return entry ? entry->template Get<T>() : nullptr;
  }
  void Clear() { entries.Clear(*this, item); }
  bool IsOptional(std::string_view) const override { return true; }

 protected:
  void OnCreate() override { Clear(); }

 private:
  SceneObject* item = nullptr;
  PooledEntries entries;
};

class UIGrid_SLG : public PooledLayout<Grid> {
  COMPONENT(UIGrid_SLG, PooledLayout<Grid>)
};

class UITable_SLG : public PooledLayout<Table> {
  COMPONENT(UITable_SLG, PooledLayout<Table>)
};
