// The alliance's gifts. Members earn points together; the boxes that these are worth are handed out by an
// officer, and each member opens them on the second page.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/ProgressBar.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

// The points and what they are worth.
class AllianceGiftPanelPanel1 : public Component {
  COMPONENT(AllianceGiftPanelPanel1, Component, LabelAlliancePoint, LabTime, LabLeftCount, LabRightCount,
            LabMyPoint, TopSlider, levels, TypeFirstDay, TypeHaveGift, TypeNoGift, BtnSend, BtnSendClick,
            BtnJumpClick)
 public:
  void Show(std::shared_ptr<pb::GetAllianceMainBoxResp> reply);
  void SecUpdate();

 private:
  void ShowLevels();
  void BtnSendClick();
  void BtnJumpClick();

  Label *LabelAlliancePoint = nullptr, *LabTime = nullptr, *LabLeftCount = nullptr, *LabRightCount = nullptr,
        *LabMyPoint = nullptr;
  ProgressBar* TopSlider = nullptr;
  Widget* levels = nullptr;  // its first child is the template of a level's mark
  SceneObject *TypeFirstDay = nullptr, *TypeHaveGift = nullptr, *TypeNoGift = nullptr;
  Button* BtnSend = nullptr;
  std::shared_ptr<pb::GetAllianceMainBoxResp> getAllianceMainBoxResp;
};

struct AllianceGiftPanelPanel3ItemData {
  // What the player can do with it: open it, open it later, or only see who has opened it.
  enum State { CanGet = 1, TooNew, OnlyView };
  static State GetAllianceBoxListInfoType(const pb::AllianceBoxListInfo& box, bool isNewMember);

  std::shared_ptr<pb::AllianceBoxListInfo> box;
  State state = OnlyView;
};

class AllianceGiftPanelPanel3Item : public LoopGridItem<AllianceGiftPanelPanel3ItemData> {
  COMPONENT(AllianceGiftPanelPanel3Item, LoopGridItem<AllianceGiftPanelPanel3ItemData>, LabTitle, LabTime,
            LabCount, BtnGetNormal, BtnGetGray, BtnView, BtnGetNormalClick, BtnGetGrayClick, BtnViewClick)
 public:
  static int KeyOf(const AllianceGiftPanelPanel3ItemData& data) { return data.box->id(); }

 protected:
  void Show(const AllianceGiftPanelPanel3ItemData& data) override;
  void OnFrame() override;

 private:
  void BtnGetNormalClick() { Open(1); }
  void BtnViewClick() { Open(2); }
  void BtnGetGrayClick();
  void Open(int type);

  Label *LabTitle = nullptr, *LabTime = nullptr, *LabCount = nullptr;
  SceneObject *BtnGetNormal = nullptr, *BtnGetGray = nullptr, *BtnView = nullptr;
  std::shared_ptr<pb::AllianceBoxListInfo> allianceBoxListInfo;
  int shownTime = 0;
};

struct AllianceGiftPoints {
  static constexpr UIDataInfo& panel = UIConst::AllianceGiftPanel;
  std::shared_ptr<pb::GetAllianceMainBoxResp> reply;
};

class AllianceGiftPanel : public PanelWith<AllianceGiftPoints> {
  COMPONENT(AllianceGiftPanel, PanelWith<AllianceGiftPoints>, baseTab, Panel1, Panel3, Have, No, LoopGrid,
            BtnHistoryClick)
 public:
  void ShowBoxes();  // also after one has been opened

 protected:
  void Show(const AllianceGiftPoints& points) override;
  void OnCreate() override;
  void SecUpdate() override { Panel1->SecUpdate(); }

 private:
  void TabClick(int index);
  void Request();
  void ShowTips();
  void BtnHistoryClick();

  BaseTabNew* baseTab = nullptr;
  AllianceGiftPanelPanel1* Panel1 = nullptr;
  SceneObject *Panel3 = nullptr, *Have = nullptr, *No = nullptr;
  UILoopGrid* LoopGrid = nullptr;
  int tab = -1;
  std::shared_ptr<pb::GetAllianceMainBoxResp> onShowPanel1Data;
  std::vector<std::shared_ptr<pb::AllianceBoxListInfo>> boxes;  // all that the server has told
  std::vector<AllianceGiftPanelPanel3ItemData> loopData;
  bool isNewMember = false;
};
