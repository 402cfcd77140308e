// Asks once more before the traders set out for the warehouse.
#pragma once

#include <array>

#include "engine/widgets/Label.h"
#include "ui/PanelWith.h"
#include "world/GridClickInfo.h"

struct AllianceWarehouseOrder {
  static constexpr UIDataInfo& panel = UIConst::allianceWarehouseConfirmPanel;
  bool isStored = false;  // else fetched
  GridClickInfo tile;
  std::array<int, 4> goods{};  // thousands of each kind
};

class AllianceWarehouseConfirmPanel : public PanelWith<AllianceWarehouseOrder> {
  COMPONENT(AllianceWarehouseConfirmPanel, PanelWith<AllianceWarehouseOrder>, desLabel, amounts, btnLabel,
            OnBtnClick)
 protected:
  void Show(const AllianceWarehouseOrder& wanted) override;

 private:
  void OnBtnClick();

  Label* desLabel = nullptr;
  std::vector<Label*> amounts;
  Label* btnLabel = nullptr;

  AllianceWarehouseOrder order;
};
