#pragma once

#include "engine/widgets/Collider.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/BaseUI.h"

class WishingWellPanelItem : public Component {
  COMPONENT(WishingWellPanelItem, Component, Icon, LabReward, LabName, Lock, LabLock, BtnUseGold, BtnFree,
            LabCost, ItemClick, CardClick)
 public:
  void Init(int wellId);
  void RefreshUI();
  void ItemClick();
  // As a tap on its button, which then shows that the wish is under way. For gold only the button itself is
  // tapped, as it rests after each wish.
  void CardClick();

 private:
  Image* Icon = nullptr;
  Label *LabReward = nullptr, *LabName = nullptr, *LabLock = nullptr, *LabCost = nullptr;
  SceneObject *Lock = nullptr, *BtnUseGold = nullptr, *BtnFree = nullptr;
  int id = 0, cost = 0;
  bool unLock = false, haveFreeCount = false;
};

class WishingWellPanel : public BasePanel {
  COMPONENT(WishingWellPanel, BasePanel, LabCount, items, BtnInfoClick)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void RefreshCount();
  void BtnInfoClick();

  Label* LabCount = nullptr;
  std::vector<WishingWellPanelItem*> items;  // the ingots' well isn't among them
};
