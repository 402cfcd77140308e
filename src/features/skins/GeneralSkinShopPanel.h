// What gives a look: for gold, from a pack, or owned already and only to be activated.
#pragma once

#include "engine/widgets/Button.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

// One skin of the group. Init must come first: it stores the id that the handlers work from, and
// subscribes the entry to state changes.
class GeneralSkinShopPanelItem : public Component {
  COMPONENT(GeneralSkinShopPanelItem, Component, ItemCommon, LabName, LabDes, TypeNoSell, BtnRes, ResNum,
            BtnRecharge, BtnActive, LabHave, Buy, OpenPack, Activate)
 public:
  void Init(int newSkin);

 private:
  // Sets each button and note anew from the current state, so it can run any number of times.
  void RefreshUI();
  void Buy();
  void OpenPack();
  void Activate();

  ::ItemCommon* ItemCommon = nullptr;
  Label *LabName = nullptr, *LabDes = nullptr;
  SceneObject* TypeNoSell = nullptr;
  Button* BtnRes = nullptr;
  Label* ResNum = nullptr;
  SceneObject *BtnRecharge = nullptr, *BtnActive = nullptr;
  Label* LabHave = nullptr;
  // Row of ConfPlayerSkin; 0 until Init.
  int skinId = 0;
};

struct SkinsOfGroup {
  static constexpr UIDataInfo& panel = UIConst::GeneralSkinShopPanel;
  int group = 0;  // row of ConfPlayerSkinGroup
};

class GeneralSkinShopPanel : public PanelWith<SkinsOfGroup> {
  COMPONENT(GeneralSkinShopPanel, PanelWith<SkinsOfGroup>, Popup, Grid)
 protected:
  // Rebuilds the whole list; closes the panel when the group has no row.
  void Show(const SkinsOfGroup& wanted) override;

 private:
  BasePopup* Popup = nullptr;
  UIGrid_SLG* Grid = nullptr;
};
