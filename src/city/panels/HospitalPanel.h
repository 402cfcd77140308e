// The hospital's panel: pick how many of the wounded to heal, and heal them, with time or at once for gold.
// It begins with as many as the player's resources pay for, the highest tiers first.
#pragma once

#include "data/tables/PlayerTables.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/ProgressBar.h"
#include "player/widgets/CostResItem.h"
#include "ui/BaseUI.h"
#include "ui/widgets/BaseBar.h"
#include "ui/widgets/BasePopup.h"

// The wounded of one kind.
class HospitalPanelItem : public Component {
  COMPONENT(HospitalPanelItem, Component, Icon, LabLevel, LabName, Bar)
 public:
  // The action hears the army and how many of it are chosen; at once that it is none.
  void Init(std::function<void(int, int)> action, int id, int count);
  void Select(int64_t chosen) { Bar->SetValue(chosen); }
  void SetMaxSelect() { Select(count); }

 private:
  Image* Icon = nullptr;
  Label *LabLevel = nullptr, *LabName = nullptr;
  BaseBar* Bar = nullptr;
  int count = 0;
};

class HospitalPanel : public BasePanel {
  COMPONENT(HospitalPanel, BasePanel, Title, TrHaveArmy, TrNoarmy, HospitalPanelItemPrefab, GridArmy,
            SliderCapacity, LabCapacity, LabSelect, ResPrefab, LabGold, LabTime, BtnSelect, BtnInstant,
            BtnHeal, BtnSelectClick, BtnInstantClick, BtnHealClick, BtnInfoClick)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void RefreshArmy();
  void RefreshUI();
  void ShowCapacity();
  void SetDefaultSelect();
  void NameSelect();
  void RefreshRight();
  void OnHealed(const Message& message);

  void BtnSelectClick();
  void BtnInstantClick();
  void BtnHealClick();
  void BtnInfoClick();
  bool HasChosen() const;  // tells the player if not

  BaseTitle* Title = nullptr;
  SceneObject *TrHaveArmy = nullptr, *TrNoarmy = nullptr;  // the list, and what stands there without any
  HospitalPanelItem* HospitalPanelItemPrefab = nullptr;
  SceneObject* GridArmy = nullptr;
  ProgressBar* SliderCapacity = nullptr;
  Label *LabCapacity = nullptr, *LabSelect = nullptr;
  std::vector<CostResItem*> ResPrefab;  // food, wood, stone, ore
  Label *LabGold = nullptr, *LabTime = nullptr;
  Button *BtnSelect = nullptr, *BtnInstant = nullptr, *BtnHeal = nullptr;

  sintint woundedArmyDic;  // as listed
  std::vector<std::pair<const ConfArmy::Item*, Ref<HospitalPanelItem>>> rows;
  sintint selectArmyDic;
  sintint needResIntInt;
  int64_t costGold = 0;          // -1: can't be had for gold
  bool btnSelectDefault = true;  // the button chooses all next, else what can be paid for
  bool imHeal = false;           // the last request was to heal at once
};
