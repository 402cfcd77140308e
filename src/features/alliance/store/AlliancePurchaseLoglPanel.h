// Who bought from the alliance's shop, or added to its stock: the newest first.
#pragma once

#include "engine/widgets/Label.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"

struct AlliancePurchaseLogItemData {
  int Type;
  pb::AllianceShopLog log;
};

class AlliancePurchaseLogItem : public LoopGridItem<AlliancePurchaseLogItemData> {
  COMPONENT(AlliancePurchaseLogItem, LoopGridItem<AlliancePurchaseLogItemData>, LabTime, LabContent)
 protected:
  void Show(const AlliancePurchaseLogItemData& data) override;

 private:
  Label *LabTime = nullptr, *LabContent = nullptr;
};

class AlliancePurchaseLoglPanel : public BasePanel {
  COMPONENT(AlliancePurchaseLoglPanel, BasePanel, basePopup, LoopGrid, LabNo)
 public:
  void OnShow(
      const Args& args) override;  // 1 purchases, 2 restocks; a std::shared_ptr<pb::GetAllianceShopLogResp>

 protected:
  void OnCreate() override { LoopGrid->CreateScrollView<AlliancePurchaseLogItem>(&loopData); }

 private:
  BasePopup* basePopup = nullptr;
  UILoopGrid* LoopGrid = nullptr;
  SceneObject* LabNo = nullptr;
  std::vector<AlliancePurchaseLogItemData> loopData;
};
