// The boxes of a VIP level: a free one for each day, and one that is sold once for money. Only a running VIP
// opens them; the free one belongs to the player's own level alone, the other to all up to his.
#pragma once

#include "engine/widgets/Label.h"
#include "ui/PanelWith.h"

struct VipLevelBox {
  static constexpr UIDataInfo& panel = UIConst::VipBoxPanel;
  int level = 1;
  bool isFree = true;

  enum State { Ready, Locked, Taken };  // taken for today, or for good
  State GetState() const;
  int Reward() const;         // 0 for none
  std::string Price() const;  // empty for none
  void Take() const;
  void TellLock() const;  // what it needs
};

// The button that takes one, or what stands in its place.
class VipBox : public Component {
  COMPONENT(VipBox, Component, btnReady, labReady, btnLocked, labLocked, labTaken, Take, TellLock)
 public:
  void Init(const VipLevelBox& shown);
  void Refresh();  // its countdown too
  std::function<void()> onTaken;

 private:
  void Take();
  void TellLock() { box.TellLock(); }

  SceneObject *btnReady = nullptr, *btnLocked = nullptr;
  Label *labReady = nullptr, *labLocked = nullptr, *labTaken = nullptr;
  VipLevelBox box;
};
