// What gives a look: for gold, from a pack, or owned already and only to be activated.
#pragma once

#include "engine/widgets/Button.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

class GeneralSkinShopPanelItem : public Component {
  COMPONENT(GeneralSkinShopPanelItem, Component, ItemCommon, LabName, LabDes, TypeNoSell, BtnRes, ResNum,
            BtnRecharge, BtnActive, LabHave, Buy, OpenPack, Activate)
 public:
  void Init(int newSkin);

 private:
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
  int skinId = 0;
};

class GeneralSkinShopPanel : public BasePanel {
  COMPONENT(GeneralSkinShopPanel, BasePanel, Popup, Grid)
 public:
  void OnShow(const Args& args) override;  // a row of ConfPlayerSkinGroup

 private:
  BasePopup* Popup = nullptr;
  UIGrid_SLG* Grid = nullptr;
};
