// The latest battles of the player's alliance, as its watch towers saw them.
#pragma once

#include "engine/widgets/Label.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"

namespace pb {
class AllianceCampHistory;
}

class WatchTowerHistoryPanel : public BasePanel {
  COMPONENT(WatchTowerHistoryPanel, BasePanel, LoopGrid, LabNo)
 public:
  enum Type { ATTACK = 1, DEFEND = 2, RALLY = 3, BE_RALLY = 5, REINFORCE = 7 };

  WatchTowerHistoryPanel();
  ~WatchTowerHistoryPanel() override;
  void OnShow(const Args& args) override;  // the server's answer

 private:
  UILoopGrid* LoopGrid = nullptr;
  SceneObject* LabNo = nullptr;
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
