// A cell with an item of experience, which is used again and again while the player holds it, faster and
// faster. He sees at once what it brings; the server is asked when he lets go.
//
// The layout gives the cell an ItemCommon named `common`, with showTips="false".
#pragma once

#include "engine/widgets/Collider.h"
#include "player/widgets/ItemCommon.h"

class HeldExpItem : public Component {
  COMPONENT(HeldExpItem, Component, common)
 public:
  void Init(int id, int effect);  // the experience that one gives
  void Refresh();                 // shows how many the player has now; a hold goes on
  void EndHold();                 // as if he let go
  void SetUsable(bool isUsable);  // faint while none can be used
  // What the hold that goes on has brought so far.
  int64_t HeldExp() const { return isPressing ? int64_t{itemEffect} * useCount : 0; }

  std::vector<const ClassInfo*> Companions() const override { return {&Collider::StaticClass()}; }

 protected:
  HeldExpItem() = default;
  void OnEnable() override;
  void OnFixedFrame() override;

  void TakeBack();  // what was held comes to nothing

  virtual void ShowLeft(int /*count*/) {}
  virtual void Preview(int64_t exp) = 0;  // of what has been used so far; 0 when a hold comes to nothing
  virtual void Use(int count) = 0;
  virtual void ShowSource() {}  // where the player gets more, when he has none

  int itemId = 0, itemEffect = 0;
  int itemCount = 0;  // that the player has

 private:
  void OnPressed(Collider*);
  void OnReleased(Collider*) { EndHold(); }
  void OnCancelled(Collider*);
  void OnClicked(Collider*);

  ItemCommon* common = nullptr;
  bool isPressing = false;
  bool wasEmpty = false;  // when the touch began; a hold may use up all
  int heldSteps = 0;      // of the fixed hook
  int useCount = 0;
};
