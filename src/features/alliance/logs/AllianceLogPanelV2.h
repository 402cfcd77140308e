// The alliance's history: who came, went and rose, what was built, bought and researched, and who fought
// whom. Each visit to a page asks for all of it, and the latest stands first.
#pragma once

#include <memory>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "features/alliance/logs/AllianceLogLines.h"
#include "net/Granted.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/PanelWith.h"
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

struct AllianceMemberLogs {
  static constexpr UIDataInfo& panel = UIConst::AllianceLogPanelV2;
  std::shared_ptr<pb::GetAllianceMemberLogResp> reply;
};

class AllianceLogPanelV2 : public PanelWith<AllianceMemberLogs> {
  COMPONENT(AllianceLogPanelV2, PanelWith<AllianceMemberLogs>, baseTab, grid, LabNo)
 protected:
  void Show(const AllianceMemberLogs& logs) override;
  void OnCreate() override;

 private:
  void TabClick(int index);
  template<class Logs>
  void Fill(const Logs& logs);
  template<class Reply>
  Granted<std::shared_ptr<Reply>> Filler(int tab);

  BaseTabNew* baseTab = nullptr;
  UILoopGrid* grid = nullptr;
  SceneObject* LabNo = nullptr;
  std::shared_ptr<pb::GetAllianceMemberLogResp> opened;  // until its page has shown it
  std::vector<AllianceLogLine> lines;
};
