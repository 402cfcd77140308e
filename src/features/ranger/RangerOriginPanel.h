// Where the items come from that give the ranger, or one of his skills, experience; and the way there.
#pragma once

#include <functional>

#include "engine/widgets/Button.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"

class RangerOriginPanelItem : public Component {
  COMPONENT(RangerOriginPanelItem, Component, LabTitle, BtnNormal, BtnRecharge, Go)
 public:
  // The button either leads somewhere or buys.
  void Init(const std::string& title, bool isNormalBtn, Action newAction);

 private:
  void Go() {
    const Action leave = action;  // which may end this row
    leave();
  }

  Label* LabTitle = nullptr;
  Button *BtnNormal = nullptr, *BtnRecharge = nullptr;
  Action action;
};

struct RangerItemOrigin {
  static constexpr UIDataInfo& panel = UIConst::RangerOriginPanel;
  int item = 0;
  enum Use { ForRanger = 1, ForSkill } use = ForRanger;
};

class RangerOriginPanel : public PanelWith<RangerItemOrigin> {
  COMPONENT(RangerOriginPanel, PanelWith<RangerItemOrigin>, LabDes, ItemCommon, Grid)
 protected:
  void Show(const RangerItemOrigin& wanted) override;
  void OnCreate() override;

 private:
  void AddRow(const char* title, bool isNormalBtn, Action action);
  void AddSearch(const char* title, int searchType);
  void OnResourceLevel(const Message& message);

  Label* LabDes = nullptr;
  ::ItemCommon* ItemCommon = nullptr;
  UIGrid_SLG* Grid = nullptr;
  int search = 0;  // what the map is to be searched for, once the server has told the level of its fields
};
