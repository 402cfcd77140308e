// Who bought from the alliance's shop, or added to its stock: the newest first.
#pragma once

#include "engine/widgets/Label.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"

// One line of the log. It holds a copy of its entry, so it doesn't depend on the reply staying
// alive.
struct AlliancePurchaseLogItemData {
  bool isStock;
  pb::AllianceShopLog log;
};

class AlliancePurchaseLogItem : public LoopGridItem<AlliancePurchaseLogItemData> {
  COMPONENT(AlliancePurchaseLogItem, LoopGridItem<AlliancePurchaseLogItemData>, LabTime, LabContent)
 protected:
  void Show(const AlliancePurchaseLogItemData& data) override;

 private:
  Label *LabTime = nullptr, *LabContent = nullptr;
};

// What the panel is opened with; the protobuf message of the same name is a single entry. The
// reply is read without a null test and has to be set.
struct AllianceShopLog {
  static constexpr UIDataInfo& panel = UIConst::AlliancePurchaseLoglPanel;
  bool isStock = false;  // what was added, in place of what was bought
  std::shared_ptr<pb::GetAllianceShopLogResp> reply;
};

class AlliancePurchaseLoglPanel : public PanelWith<AllianceShopLog> {
  COMPONENT(AlliancePurchaseLoglPanel, PanelWith<AllianceShopLog>, basePopup, LoopGrid, LabNo)
 protected:
  void Show(const AllianceShopLog& shown) override;
  // The grid gets the address of loopData once, so Show refills that same vector each time.
  void OnCreate() override { LoopGrid->CreateScrollView<AlliancePurchaseLogItem>(&loopData); }

 private:
  BasePopup* basePopup = nullptr;
  UILoopGrid* LoopGrid = nullptr;
  SceneObject* LabNo = nullptr;
  std::vector<AlliancePurchaseLogItemData> loopData;
};
