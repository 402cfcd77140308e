// Raises a piece of equipment by one level after the other.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/widgets/Button.h"
#include "features/equipment/EquipmentRows.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"

// What the panel is opened with; `panel` ties it to the entry in UIConst.
struct Strengthening {
  static constexpr UIDataInfo& panel = UIConst::equipmentStrengthenPanel;
  PieceRecord piece;
};

class EquipmentStrengthenPanel : public PanelWith<Strengthening> {
  COMPONENT(EquipmentStrengthenPanel, PanelWith<Strengthening>, equName, curEq, nextEq, att_resTable,
            btn_update, condition, animationEffect, EqUpadte)
 protected:
  void Show(const Strengthening& wanted) override;
  void OnCreate() override;

 private:
  void ShowData();
  void EqUpadte();
  Routine PlayEffect();

  Label* equName = nullptr;
  ItemCommon *curEq = nullptr, *nextEq = nullptr;
  UILoopGrid* att_resTable = nullptr;
  Button* btn_update = nullptr;
  Label* condition = nullptr;  // a level that the lord doesn't have yet
  Animator* animationEffect = nullptr;

  // Replaced by what UserEquipment holds at each refresh; null once the piece is gone.
  PieceRecord mData;
  // Titles 35 high and other rows 62, instead of the usual 40 and 65. The grid keeps the address
  // of its list, so it has to live as long as the grid.
  EquipmentRows rows{35, 62};
};
