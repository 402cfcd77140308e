// All of the player's troops, by kind, and the three formations that he can set out in.
#pragma once

#include "engine/widgets/Label.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "world/panels/march/WorldMapMarchPanel.h"

struct UserArmyMsg;

// One kind of troops: how many are at home, of how many.
class DefaultFormationArmyItemData : public Component {
  COMPONENT(DefaultFormationArmyItemData, Component, nameLabel, numLabel)
 public:
  void Init(const UserArmyMsg& army);

 private:
  Label *nameLabel = nullptr, *numLabel = nullptr;
};

class DefaultFormationPanel : public BasePanel {
  COMPONENT(DefaultFormationPanel, BasePanel, numLabel, cityArmyNumLabel, woundedLabel, foodCostLabel,
            hospitalNumLabel, troopsNumLabel, armyNumLabels, tables, formations, OnClickFormationBtn)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void Init();
  void ListTroops();
  void OnClickFormationBtn(const std::string& formation);  // "1" to "3"

  Label *numLabel = nullptr, *cityArmyNumLabel = nullptr, *woundedLabel = nullptr, *foodCostLabel = nullptr,
        *hospitalNumLabel = nullptr, *troopsNumLabel = nullptr;
  std::vector<Label*> armyNumLabels;  // by kind of troops
  std::vector<UITable_SLG*> tables;
  std::vector<FormationItem2*> formations;
};
