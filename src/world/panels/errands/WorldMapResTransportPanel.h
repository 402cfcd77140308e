// Sends resources to the city of an ally: as much as the traders can carry, where what is precious weighs
// more.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BaseBar.h"
#include "world/GridClickInfo.h"
#include "world/panels/errands/MarchWay.h"

class WorldMapResTransportItem : public Component {
  COMPONENT(WorldMapResTransportItem, Component, icon, bar)
 public:
  void Init(const std::string& spriteName, int id, int64_t max, std::function<void()> changed);
  int GetCurItemId() const { return curItemId; }
  int64_t GetCurItemCount() const { return bar->GetValue(); }
  void SetCount(int64_t count) { bar->SetValue(count); }

 private:
  Image* icon = nullptr;
  BaseBar* bar = nullptr;
  int curItemId = 0;
};

class WorldMapResTransportPanel : public PanelWith<GridClickInfo> {
  COMPONENT(WorldMapResTransportPanel, PanelWith<GridClickInfo>, bg, amounts, costLabel, tradeCostLabel,
            loadLabel, timeLabel, grid, transportItem, transportBtn, OnTransportClick)
 public:
  void Show(const GridClickInfo& tile) override;
  void OnTransportClick();

 private:
  int CountRows() const;
  void ListGoods();
  int64_t Load() const;
  void UpdateLoadNum(size_t changed);
  void ShowLoad();

  Widget* bg = nullptr;
  std::vector<Label*> amounts;  // what the player has, in the rows' order
  Label *costLabel = nullptr, *tradeCostLabel = nullptr, *loadLabel = nullptr, *timeLabel = nullptr;
  SceneObject* grid = nullptr;
  WorldMapResTransportItem* transportItem = nullptr;
  Button* transportBtn = nullptr;

  GridClickInfo gridInfo;
  MarchWay way;
  std::vector<WorldMapResTransportItem*> transportList;
  std::vector<int> weights;  // of one unit
  int64_t capacity = 0;
};
