// Makes a march that is on its way faster, with an item that the player has or buys for gold. It closes once
// there is no time left to save.
#pragma once

#include "data/tables/ItemTables.h"
#include "engine/widgets/Label.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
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

class WorldMapMarchingAccPanel : public PanelWith<pb::WorldMarchResp> {
  COMPONENT(WorldMapMarchingAccPanel, PanelWith<pb::WorldMarchResp>, marchAccelerateSlider, timeLabel, grid)
 public:
  void Show(const pb::WorldMarchResp& march) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void MarchHandler(const Message& message);
  void RefreshItems() { grid->RefreshData(); }

  ProgressBar* marchAccelerateSlider = nullptr;
  Label* timeLabel = nullptr;
  UILoopGrid* grid = nullptr;

  WorldMapMarch::Record res;
  std::vector<MarchSpeedItem> items;
};
