// The table of fortunes: a ring of gifts that a light walks around, the gifts that were drawn, and where
// coins come from.
#pragma once

#include "engine/widgets/Button.h"
#include "features/minigames/oracle/UranaiManager.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/widgets/BasePopup.h"

class UranaiSlot : public Component {
  COMPONENT(UranaiSlot, Component, icon, light, taken, number)
 public:
  void Show(int newSlot);
  void ShowNumber();  // of the draw that took it
  void SetLight(bool isOn) { light->object->SetActive(isOn); }
  void Win(Action then);                // the prize flies to its counter
  void FlyIn(const SceneObject& from);  // newly chosen; hidden until then
  void Hide() { icon->object->SetActive(false); }

 private:
  ItemCommon* icon = nullptr;
  Widget* light = nullptr;
  SceneObject* taken = nullptr;
  Label* number = nullptr;
  int slot = 0;
};

class UranaiPanel : public BasePanel {
  COMPONENT(UranaiPanel, BasePanel, LabTime, IsNotSetGift, IsSetGift, BtnGetGift, BtnRes, LabCost, LabCoins,
            Items, Red, Block, BtnSetGiftClick, BtnHistoryClick, BtnResClick, OpenDesPanel, BtnGetGiftClick)
 public:
  void OnShow(const Args& args) override;
  void CloseSelf() override;  // not before a draw has come to its end

  // The way of the light: the slots with gifts, from the last one drawn on, twice around and to the new one.
  static std::vector<int> PathOf(std::vector<int> alive, int last, int won);

 protected:
  void OnCreate() override;

 private:
  void ShowRound();
  void RefreshLeft();
  void RefreshRight();
  void OnTable(const Message& message);
  void OnRecvSetGiftSuccess(const Message& message);
  Routine Walk(std::vector<int> path, bool isLast);
  Routine FlyIn();
  void BtnSetGiftClick();
  void BtnHistoryClick();
  void BtnResClick();
  void OpenDesPanel();
  void BtnGetGiftClick();

  int event = 0;
  Label *LabTime = nullptr, *LabCost = nullptr, *LabCoins = nullptr;
  SceneObject *IsNotSetGift = nullptr, *IsSetGift = nullptr;
  SceneObject *BtnGetGift = nullptr, *BtnRes = nullptr;
  std::vector<UranaiSlot*> Items;
  SceneObject* Red = nullptr;    // coins to claim
  SceneObject* Block = nullptr;  // takes all taps while the light walks
};

class UranaiHistoryPanel : public BasePanel {
  COMPONENT(UranaiHistoryPanel, BasePanel, Items)
 public:
  void OnShow(const Args& args) override;

 private:
  std::vector<UranaiSlot*> Items;
};

class UranaiResPanel : public BasePanel {
  COMPONENT(UranaiResPanel, BasePanel, Title1, ItemCommon1, LabTarget1, LabGet1, ItemCommon2, LabTarget2,
            BtnGo, BtnGet, BtnRechargeClick, BtnGoClick, BtnGetClick)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void Refresh();
  void BtnRechargeClick();
  void BtnGoClick();
  void BtnGetClick() { UranaiManager::instance().GetResByDailyRequest(); }

  Label *Title1 = nullptr, *LabTarget1 = nullptr, *LabGet1 = nullptr, *LabTarget2 = nullptr;
  ItemCommon *ItemCommon1 = nullptr, *ItemCommon2 = nullptr;
  SceneObject* BtnGo = nullptr;
  Button* BtnGet = nullptr;
};
