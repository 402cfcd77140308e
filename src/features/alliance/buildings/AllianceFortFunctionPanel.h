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

struct AllianceFort {
  static constexpr UIDataInfo& panel = UIConst::allianceFortFunctionPanel;
  GridClickInfo tile;
  static AllianceFort From(const Args& args) { return {args[0].Or(GridClickInfo())}; }
};

class AllianceFortFunctionPanel : public PanelWith<AllianceFort> {
  COMPONENT(AllianceFortFunctionPanel, PanelWith<AllianceFort>, nameLabel, desLabel, grid, btnDismantle,
            Dismantle)
 protected:
  void Show(const AllianceFort& fort) override;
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
