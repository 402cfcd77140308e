// What goes into a training battle, before it begins: the troops that the training lends, and the heroes of
// the wall who lead them.
#pragma once

#include "data/tables/PlayerTables.h"
#include "data/tables/WorldTables.h"
#include "player/widgets/WorldMapHeroItem.h"
#include "ui/PanelWith.h"

struct TrainingMarch {
  static constexpr UIDataInfo& panel = UIConst::dailyChallengeMarchPanel;
  const ConfTroop::Item* troop = nullptr;
  std::function<void()> attack;

  // Those that the tables know, with how many there are of each.
  static std::vector<std::pair<const ConfArmy::Item*, int>> ArmiesOf(const ConfTroop::Item& troop);
};

class DailyChallengeMarchPanel : public PanelWith<TrainingMarch> {
  COMPONENT(DailyChallengeMarchPanel, PanelWith<TrainingMarch>, heroSlots, heroTable, noHeroes, soldierGrid,
            powerLabel, troopsLabel, troopLoadLabel, Attack)
 protected:
  void Show(const TrainingMarch& march) override;

 private:
  void Attack();
  std::vector<SceneObject*> heroSlots;
  std::vector<WorldMapHeroItem*> heroTable;
  SceneObject* noHeroes = nullptr;  // stand on the wall
  UIGrid_SLG* soldierGrid = nullptr;
  Label *powerLabel = nullptr, *troopsLabel = nullptr, *troopLoadLabel = nullptr;
  std::function<void()> CallBack;
};
