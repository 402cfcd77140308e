// Moves the player's city to where its ghost stands, for an item or for gold. To his alliance it moves with
// the alliance's own item.
#pragma once

#include "engine/widgets/Label.h"
#include "ui/PanelWith.h"
#include "world/marches/MarchItems.h"
#include "world/panels/moving/GhostPanel.h"

struct CityToMove {
  static constexpr UIDataInfo& panel = UIConst::moveCityPanel;
  WorldGhost* ghost = nullptr;
  bool isAlliance = false;  // it moves to the alliance
};

class MoveCityPanel : public PanelWith<CityToMove, GhostPanel> {
  COMPONENT(MoveCityPanel, PanelWith, useGlodBtn, useItemBtn, confirmBtn, countLabel, OnUseGoldOrItemBtnClick,
            OnConfirmBtnClick)
 public:
  void OnUseGoldOrItemBtnClick();
  void OnConfirmBtnClick();

 protected:
  void Show(const CityToMove& city) override;
  bool IsBlocked() const override;

 private:
  MarchItems::Order OrderTo(int moveType) const;
  void Leave();

  SceneObject *useGlodBtn = nullptr, *useItemBtn = nullptr, *confirmBtn = nullptr;
  std::vector<Label*> countLabel;  // the price, or how many items it takes
  bool isAlliance = false;
};
