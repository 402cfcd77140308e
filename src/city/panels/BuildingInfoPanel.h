// What a building is and gives at its level; a second page compares all levels.
#pragma once

#include "city/BaseBuilding.h"
#include "city/panels/BuildingInfoRow.h"
#include "engine/widgets/Boxes.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BaseInfoList.h"
#include "ui/widgets/BasePopup.h"

// Holds one chosen building and draws it on two pages, Values and InfoList, of which one is active
// at a time. The buttons only switch pages through ShowPage.
class BuildingInfoPanel : public PanelWith<BaseBuilding> {
  COMPONENT(BuildingInfoPanel, PanelWith<BaseBuilding>, Popup, Values, InfoList, Icon, LabLevel, LabDes,
            GridInfo, PrefabInfo, BtnInfoClick)
 public:
  void Show(BaseBuilding& chosen) override;

 protected:
  void OnCreate() override;

 private:
  void Refresh();
  void ShowValues(const ConfBuilding::Item& row);
  void Add(const std::string& name, const std::string& value, const std::string& icon);
  void ShowLevels(const ConfBuilding::Item& row);
  void ShowPage(bool isTable);
  void BtnInfoClick() { ShowPage(true); }
  void BtnReturnClick() { ShowPage(false); }

  BasePopup* Popup = nullptr;
  SceneObject* Values = nullptr;
  BaseInfoList* InfoList = nullptr;
  Image* Icon = nullptr;
  Label *LabLevel = nullptr, *LabDes = nullptr;
  Grid* GridInfo = nullptr;
  BuildingInfoRow* PrefabInfo = nullptr;
  // A Ref, as the building can vanish while the panel is open; it is tested before use.
  Ref<BaseBuilding> data;
  // Serves only to notice a change of row; null makes the next Refresh draw everything.
  const ConfBuilding::Item* shown = nullptr;  // its level
};
