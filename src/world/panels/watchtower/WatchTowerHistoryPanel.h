// The latest battles of the player's alliance, as its watch towers saw them.
#pragma once

#include "engine/widgets/Label.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"

namespace pb {
class AllianceCampHistoriesResp;
class AllianceCampHistory;
}  // namespace pb

class WatchTowerHistoryPanel : public PanelWith<pb::AllianceCampHistoriesResp> {
  COMPONENT(WatchTowerHistoryPanel, PanelWith<pb::AllianceCampHistoriesResp>, LoopGrid, LabNo)
 public:
  // Compared with the type in the battle's message, so the numbers must not be changed. A type
  // without an entry, such as 4 or 6, is left out of the list.
  enum Type { ATTACK = 1, DEFEND = 2, RALLY = 3, BE_RALLY = 5, REINFORCE = 7 };

  // Defined in the .cpp, where the battle's message is a complete type, which the vector of
  // battles needs.
  WatchTowerHistoryPanel();
  ~WatchTowerHistoryPanel() override;

 protected:
  void Show(const pb::AllianceCampHistoriesResp& answer) override;

 private:
  UILoopGrid* LoopGrid = nullptr;
  // Shown when no battle is left after filtering, even if the answer had some.
  SceneObject* LabNo = nullptr;
  // Filtered and sorted by Show; the grid is given its address.
  std::vector<pb::AllianceCampHistory> loopData;
};

class WatchTowerHistoryPanelItem : public LoopGridItem<pb::AllianceCampHistory> {
  COMPONENT(WatchTowerHistoryPanelItem, LoopGridItem<pb::AllianceCampHistory>, Bg, LabContent)
 protected:
  void Show(const pb::AllianceCampHistory& battle) override;

 private:
  SceneObject* Bg = nullptr;
  Label* LabContent = nullptr;
};
