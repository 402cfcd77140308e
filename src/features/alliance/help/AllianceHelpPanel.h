// Members who ask for help with what they build or research. One button helps them all.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/ProgressBar.h"
#include "player/widgets/GeneralPhoto.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"

// One member's request, with the help it has received out of the most it can get.
class AllianceHelpInfoItem : public LoopGridItem<pb::AllianceHelp> {
  COMPONENT(AllianceHelpInfoItem, LoopGridItem<pb::AllianceHelp>, avatar, playerNameLabel,
            helpDesciptionLabel, progressBar, progressLabel)
 public:
  // A member can have several requests at once, so his uid alone wouldn't tell them apart. The
  // spaces keep the numbers separate: without them, 1 and 23 would read the same as 12 and 3.
  static std::string KeyOf(const pb::AllianceHelp& help) {
    return Concat(help.uid(), ' ', help.helptype(), ' ', help.itemid());
  }

 protected:
  void Show(const pb::AllianceHelp& help) override;

 private:
  GeneralPhoto* avatar = nullptr;
  Label *playerNameLabel = nullptr, *helpDesciptionLabel = nullptr, *progressLabel = nullptr;
  ProgressBar* progressBar = nullptr;
};

struct AllianceHelpRequests {
  static constexpr UIDataInfo& panel = UIConst::AllianceHelpPanel;
  // Show reads it without a check, so it must be set before the panel is opened.
  std::shared_ptr<pb::AllianceHelpListResp> list;
};

class AllianceHelpPanel : public PanelWith<AllianceHelpRequests> {
  COMPONENT(AllianceHelpPanel, PanelWith<AllianceHelpRequests>, LoopGrid, helpAllButton, LabNo,
            OnHelpAllButtonClick)
 protected:
  void Show(const AllianceHelpRequests& requests) override;
  void OnCreate() override;

 private:
  void OnHelpDataChange();
  // Copies the entries, so the reply needn't outlive the call.
  void RefreshUI(const pb::AllianceHelpListResp& data);
  void OnHelpAllButtonClick();

  UILoopGrid* LoopGrid = nullptr;
  Button* helpAllButton = nullptr;
  SceneObject* LabNo = nullptr;
  // The order is made anew in RefreshUI each time, since the server's list replaces the whole
  // vector.
  std::vector<pb::AllianceHelp> loopData;  // the player's own first
};
