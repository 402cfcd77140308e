// Asks once more before the traders set out for the warehouse.
#pragma once

#include "engine/widgets/Label.h"
#include "ui/BaseUI.h"
#include "world/GridClickInfo.h"

class AllianceWarehouseConfirmPanel : public BasePanel {
  COMPONENT(AllianceWarehouseConfirmPanel, BasePanel, desLabel, amounts, btnLabel, OnBtnClick)
 public:
  // Thousands of each resource as "3|0|0|2", a mode of the warehouse's panel, and the warehouse's tile.
  void OnShow(const Args& args) override;

 private:
  void OnBtnClick();

  Label* desLabel = nullptr;
  std::vector<Label*> amounts;
  Label* btnLabel = nullptr;

  std::vector<int> chosen;
  int state = 0;
  GridClickInfo gridInfo;
};
