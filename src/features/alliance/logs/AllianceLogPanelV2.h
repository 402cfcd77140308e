// The alliance's history: who came, went and rose, what was built, bought and researched, and who fought
// whom. Each visit to a page asks for all of it, and the latest stands first.
#pragma once

#include <memory>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "features/alliance/logs/AllianceLogLines.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

class AllianceLogItem : public LoopGridItem<AllianceLogLine> {
  COMPONENT(AllianceLogItem, LoopGridItem<AllianceLogLine>, background, contentLabel)
 protected:
  void Show(const AllianceLogLine& line) override;

 private:
  Image* background = nullptr;
  Label* contentLabel = nullptr;
};

class AllianceLogPanelV2 : public BasePanel {
  COMPONENT(AllianceLogPanelV2, BasePanel, baseTab, grid, LabNo)
 public:
  void OnShow(const Args& args) override;  // the log of the members

 protected:
  void OnCreate() override;

 private:
  void TabClick(int index);
  template<class Logs>
  void Fill(const Logs& logs);
  template<class Reply>
  auto Filler(int tab);

  BaseTabNew* baseTab = nullptr;
  UILoopGrid* grid = nullptr;
  SceneObject* LabNo = nullptr;
  std::shared_ptr<pb::GetAllianceMemberLogResp> opened;  // until its page has shown it
  std::vector<AllianceLogLine> lines;
};
