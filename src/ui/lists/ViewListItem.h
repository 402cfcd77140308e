// The rows of a virtual list.
//
// Rows that scroll out are kept by their `Type` and used again for others of the same type.
#pragma once

#include "engine/widgets/Widget.h"

class KListView;

class ViewListItem : public Component {
  COMPONENT(ViewListItem, Component)
 public:
  virtual std::string Type() const { return std::string(Class().name); }

  virtual void SetData(Value value) { data = std::move(value); }
  const Value& Data() const { return data; }
  void SetItemIndex(int index) { itemIndex = index; }
  int ItemIndex() const { return itemIndex; }  // of the row it shows
  int64_t rowKey = -1;                         // the list's, of the same row
  KListView* ListView = nullptr;

  void SetVisible(bool value) { object->SetActive(value); }
  bool Visible() const { return object->IsActive(); }
  // Around everything in it, what is hidden included.
  float Width() const { return Widget::Bounds(object, object, true).width; }
  float Height() const { return Widget::Bounds(object, object, true).height; }
  // Of its upper left corner, in the list's units.
  Vector3 Position() const { return object->LocalPosition() + Corner(); }
  void SetPosition(Vector3 position) { object->SetLocalPosition(position - Corner()); }

  // The list's edit mode, told each time the row is handed out as well.
  virtual void EnterEditMod(bool /*needAnimation*/) {}
  virtual void QuitEditMod(bool /*needAnimation*/) {}
  virtual bool IsChecked() const { return false; }
  virtual void OnCheck(bool /*isChecked*/) {}

 protected:
  Value data;

 private:
  Vector3 Corner() const;  // from the object to the upper left corner
  int itemIndex = 0;
};

// The row behind the last one of a list that is loaded in pages: it asks for the next page as soon as it is
// seen, once until its owner sets it back to Normal.
class KListViewItemMoreLoading : public ViewListItem {
  COMPONENT(KListViewItemMoreLoading, ViewListItem, loading, icoLoad, ClickItem)
 public:
  enum class State { Normal, Loading };
  Panel* panel = nullptr;  // in which it has to be seen
  std::function<void()> clickItemHandler;

  State state() const { return currentState; }
  void SetState(State value);
  void ClickItem() { currentState = State::Loading; }
  void SetLoadingPositionX(float x) { loading->SetLocalPosition({x, -25}); }
  bool ReachLoadMore() const { return panel && icoLoad && panel->IsVisible(*icoLoad); }

 protected:
  void OnLateFrame() override;

 private:
  void UpdateLoading();

  SceneObject* loading = nullptr;  // turns while a page is on its way
  Widget* icoLoad = nullptr;
  State currentState = State::Normal;
  bool showTween = false;
};
