// Moves the player's city to where its ghost stands, for an item or for gold. To his alliance it moves with
// the alliance's own item.
#pragma once

#include "engine/widgets/Label.h"
#include "world/marches/MarchItems.h"
#include "world/panels/moving/GhostPanel.h"

class MoveCityPanel : public GhostPanel {
  COMPONENT(MoveCityPanel, GhostPanel, useGlodBtn, useItemBtn, confirmBtn, countLabel,
            OnUseGoldOrItemBtnClick, OnConfirmBtnClick)
 public:
  // The ghost's anchor, the ghost, and whether the city moves to the alliance.
  void OnShow(const Args& args) override;
  void OnUseGoldOrItemBtnClick();
  void OnConfirmBtnClick();

 protected:
  bool IsBlocked() const override;

 private:
  MarchItems::Order OrderTo(int moveType) const;
  void Leave();

  SceneObject *useGlodBtn = nullptr, *useItemBtn = nullptr, *confirmBtn = nullptr;
  std::vector<Label*> countLabel;  // the price, or how many items it takes
  bool isAlliance = false;
};
