// What a building of an alliance is good for, at the level of the alliance. Its leader can tear it down here.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "world/GridClickInfo.h"

// One benefit.
class AllianceFortItem : public Component {
  COMPONENT(AllianceFortItem, Component, head, nameLabel, desLabel)
 public:
  void Init(int skillId);

 private:
  Image* head = nullptr;
  Label *nameLabel = nullptr, *desLabel = nullptr;
};

class AllianceFortFunctionPanel : public PanelWith<GridClickInfo> {
  COMPONENT(AllianceFortFunctionPanel, PanelWith<GridClickInfo>, nameLabel, desLabel, grid, btnDismantle,
            Dismantle)
 protected:
  void Show(const GridClickInfo& fort) override;
  void OnCreate() override;

 private:
  void OnAllianceLeaderInfo(const Message& message);
  void OnPoint(const Message& message);
  void Dismantle();

  Label *nameLabel = nullptr, *desLabel = nullptr;
  UIGrid_SLG* grid = nullptr;
  Button* btnDismantle = nullptr;

  GridClickInfo gridInfo;
};
