// Raises a building by one level: what the next level needs, costs and brings, and the two ways to get there,
// with a builder or at once for gold.
//
// One tap on "upgrade": BtnUpgradeClick asks for a builder, UpgrageBuild for the resources, and
// CityManager::BuildingUpgradeRequest sends it off. The server's record comes back to the building, whose
// view and this panel follow it.
#pragma once

#include "city/BaseBuilding.h"
#include "city/panels/BuildingInfoRow.h"
#include "engine/widgets/Boxes.h"
#include "engine/widgets/Image.h"
#include "player/widgets/CostResItem.h"
#include "player/widgets/PreContionItem.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

class BuildingUpgradePanel : public PanelWith<BaseBuilding> {
  COMPONENT(BuildingUpgradePanel, PanelWith<BaseBuilding>, Popup, Icon, LabCurLevel, LabNextLevel, GridNeed,
            NoBuilding, PrefabRes, GridInfo, PrefabInfo, BtnInstant, BtnUpgrade, LabCost, LabTime,
            BtnUpgradeClick, BtnInstantClick)
 public:
  void Show(BaseBuilding& chosen) override;

 protected:
  void OnCreate() override;

 private:
  void RefreshUI();
  bool IsRuin() const { return curData && curData->Level == 0; }
  void ShowNeeds();
  PreContionItem* AddNeed(const std::string& text, const std::string& icon, Action goTo);
  void AddCosts(const sintint& costs);
  void ShowGains();
  void ShowPrices();
  void GoToBuilding(int type);

  void BtnUpgradeClick();
  void UpgrageBuild();
  void BtnInstantClick();
  void UpgradeIm();
  // Runs the action once the player knows that this upgrade ends the shield of new players.
  void WarnOfShield(Action action);

  BasePopup* Popup = nullptr;
  Image* Icon = nullptr;
  Label *LabCurLevel = nullptr, *LabNextLevel = nullptr;
  Grid *GridNeed = nullptr, *GridInfo = nullptr;
  // Templates of the rows
  PreContionItem* NoBuilding = nullptr;
  CostResItemMore* PrefabRes = nullptr;
  BuildingInfoRow* PrefabInfo = nullptr;
  Button *BtnInstant = nullptr, *BtnUpgrade = nullptr;
  Label *LabCost = nullptr, *LabTime = nullptr;

  Ref<BaseBuilding> data;
  const ConfBuilding::Item *curData = nullptr, *nextData = nullptr;
  int needTime = 0;      // seconds
  int64_t costGold = 0;  // -1: something of it can't be bought
  bool canUpgrade = false;
  bool isNew = false;  // it has just been opened
};
