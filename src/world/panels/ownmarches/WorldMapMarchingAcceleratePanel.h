// Makes a march that is on its way faster, with an item that the player has or buys for gold. It closes once
// there is no time left to save.
#pragma once

#include "data/tables/ItemTables.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"
#include "world/marches/WorldMapMarch.h"

struct MarchSpeedItem {
  const ConfItem::Item* item;
  int64_t marchId;
  bool isRally;
};

class WorldMapMarchAccelerateItem : public LoopGridItem<MarchSpeedItem> {
  COMPONENT(WorldMapMarchAccelerateItem, LoopGridItem<MarchSpeedItem>, btnGreen, btnBrown, nameLabel,
            desLabel, priceLabel, itemCommon, Use)
 protected:
  void Show(const MarchSpeedItem& row) override;

 private:
  void Use();  // buys it first, if need be

  SceneObject *btnGreen = nullptr, *btnBrown = nullptr;
  Label *nameLabel = nullptr, *desLabel = nullptr, *priceLabel = nullptr;
  ItemCommon* itemCommon = nullptr;
};

class WorldMapMarchingAccPanel : public BasePanel {
  COMPONENT(WorldMapMarchingAccPanel, BasePanel, poup, marchAccelerateSlider, timeLabel, grid)
 public:
  void OnShow(const Args& args) override;  // the march

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void MarchHandler(const Message& message);
  void RefreshItems() { grid->RefreshData(); }

  BasePopup* poup = nullptr;
  ProgressBar* marchAccelerateSlider = nullptr;
  Label* timeLabel = nullptr;
  UILoopGrid* grid = nullptr;

  WorldMapMarch::Record res;
  std::vector<MarchSpeedItem> items;
};
