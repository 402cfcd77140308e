// What the towers of the throne give to those who hold them.
#pragma once

#include "engine/widgets/Label.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"

namespace pb {
class KingCityTowerRatioResp;
}

// One row of the list. The id is looked up for the buff's name, and a value of 0 means that the
// towers don't give this buff now.
struct KingBattleBuffsVO {
  int id = 0;
  int64_t value = 0;  // in hundredths of a percent
};

class KingBattleBuffsGridItem : public LoopGridItem<KingBattleBuffsVO> {
  COMPONENT(KingBattleBuffsGridItem, LoopGridItem<KingBattleBuffsVO>, _name, _value)
 protected:
  void Show(const KingBattleBuffsVO& buff) override;

 private:
  Label *_name = nullptr, *_value = nullptr;
};

class KingBattleBuffsPanel : public BaseUI {
  COMPONENT(KingBattleBuffsPanel, BaseUI, desLabel, loopGrid)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void ShowBuffs(const pb::KingCityTowerRatioResp& buffs);
  Label* desLabel = nullptr;
  UILoopGrid* loopGrid = nullptr;
  // The grid keeps a pointer to this vector from OnCreate, so change it in place and call
  // RefreshData afterwards.
  std::vector<KingBattleBuffsVO> itemVo;
};
