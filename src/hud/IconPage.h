// Icons, portraits, costs and counters with made-up contents.
#pragma once

#include "engine/widgets/Image.h"
#include "player/widgets/BuffCommon.h"
#include "player/widgets/CostResItem.h"
#include "player/widgets/GeneralImage.h"
#include "player/widgets/GeneralPhoto.h"
#include "player/widgets/ItemCommon.h"
#include "player/widgets/WorldMapHeroItem.h"
#include "player/widgets/WorldPointIcon.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"

// Everything on it is built in OnShow from constants, not from the player's data, so it keeps no
// copy of a value.
class IconPage : public BasePanel {
  COMPONENT(IconPage, BasePanel, items, photos, heroes, points, costs, buff, figure, model)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnDestroy() override;

 private:
  // OnShow uses these without a check, so they must point to their grids before the page is shown.
  UIGrid_SLG *items = nullptr, *photos = nullptr, *heroes = nullptr, *points = nullptr, *costs = nullptr;
  BuffCommon* buff = nullptr;
  GeneralImage* figure = nullptr;
  Picture* model = nullptr;
};
