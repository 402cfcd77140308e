// Who has opened a box, and what the player has won from boxes so far.
#pragma once

#include "engine/widgets/Label.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"

// One opener and the gold he got. The row takes everything from the entry and keeps nothing of it.
class AllianceGiftGetOrViewPanelItem : public LoopGridItem<pb::AllianceBoxOpenInfo> {
  COMPONENT(AllianceGiftGetOrViewPanelItem, LoopGridItem<pb::AllianceBoxOpenInfo>, LabName, LabGold)
 protected:
  void Show(const pb::AllianceBoxOpenInfo& opener) override;

 private:
  Label *LabName = nullptr, *LabGold = nullptr;
};

// Who has opened a box.
struct AllianceGiftOpeners {
  static constexpr UIDataInfo& panel = UIConst::AllianceGiftGetOrViewPanel;
  // Must be set before the window is opened, as Show reads it without a check.
  std::shared_ptr<pb::GetAllianceBoxOpenInfoResp> reply;
};

class AllianceGiftGetOrViewPanel : public PanelWith<AllianceGiftOpeners> {
  COMPONENT(AllianceGiftGetOrViewPanel, PanelWith<AllianceGiftOpeners>, basePopup, LabTitle, TypeHave, TypeNo,
            LabGold, LoopGrid)
 protected:
  void Show(const AllianceGiftOpeners& openers) override;
  // The grid gets the address of loopData, so the vector has to remain this member and is
  // refilled, not replaced.
  void OnCreate() override { LoopGrid->CreateScrollView<AllianceGiftGetOrViewPanelItem>(&loopData); }

 private:
  BasePopup* basePopup = nullptr;
  Label *LabTitle = nullptr, *LabGold = nullptr;
  SceneObject *TypeHave = nullptr, *TypeNo = nullptr;
  UILoopGrid* LoopGrid = nullptr;
  // Copies of the reply's entries, so the rows don't depend on how long the reply lives.
  std::vector<pb::AllianceBoxOpenInfo> loopData;
};

// One box from the history: its type, who gave it and the gold it brought.
class AllianceGiftHistoryPanelItem : public LoopGridItem<pb::AllianceBoxOpenInfoHistory> {
  COMPONENT(AllianceGiftHistoryPanelItem, LoopGridItem<pb::AllianceBoxOpenInfoHistory>, LabType, LabName,
            LabGold)
 protected:
  void Show(const pb::AllianceBoxOpenInfoHistory& entry) override;

 private:
  Label *LabType = nullptr, *LabName = nullptr, *LabGold = nullptr;
};

// What the player has won so far, as the server replied. Show reads the reply without a check, so
// it may not be null.
struct AllianceGiftHistory {
  static constexpr UIDataInfo& panel = UIConst::AllianceGiftHistoryPanel;
  std::shared_ptr<pb::GetAllianceBoxOpenInfoListResp> reply;
};

class AllianceGiftHistoryPanel : public PanelWith<AllianceGiftHistory> {
  COMPONENT(AllianceGiftHistoryPanel, PanelWith<AllianceGiftHistory>, No, LoopGrid)
 protected:
  void Show(const AllianceGiftHistory& history) override;
  // Tied once here; each Show only changes the contents and resets the grid.
  void OnCreate() override { LoopGrid->CreateScrollView<AllianceGiftHistoryPanelItem>(&loopData); }

 private:
  // Shown in place of rows when the history is empty.
  SceneObject* No = nullptr;
  UILoopGrid* LoopGrid = nullptr;
  std::vector<pb::AllianceBoxOpenInfoHistory> loopData;
};
