// The garrison of an alliance's building, and how firm the building is. Troops of its owners build it up as
// long as they stay, those of others wear it down.
//
// The server tells the strength now and then. In between it is reckoned here, once a second.
#pragma once

#include "proto/Report.pb.h"
#include "ui/PanelWith.h"
#include "world/panels/troops/Garrison.h"

class FigureView;

struct AllianceGarrison {
  static constexpr UIDataInfo& panel = UIConst::allianceTroopsDetailPanel;
  GridClickInfo tile;
  int building = 0;  // row of ConfAllianceBuilding
  static AllianceGarrison From(const Args& args) {
    return {args[0].Or(GridClickInfo()), static_cast<int>(args[1].ToInt())};
  }
};

class AllianceTroopsDetailPanel : public PanelWith<AllianceGarrison> {
  COMPONENT(AllianceTroopsDetailPanel, PanelWith<AllianceGarrison>, buildingSprite, nameLabel, bar, timeLabel,
            memberLabel, troopLabel, endTimeLabel, superTimeLabel, bottom, activeMoneyLabel, activeBtn, grid,
            OnSuperEncampmentBtnClick, OnClickExplain, InfoFunc)
 protected:
  void Show(const AllianceGarrison& shown) override;
  void OnCreate() override;
  void SecUpdate() override {
    if (scoutReprot) UpdateTimeLabel();
  }

 private:
  void SendNetInfo();
  void AskAgain();
  void OnRecvScoutRally(const Message& message);
  void OnRecvPushMarch(const Message& message);
  void OnRecvPoint(const Message& message);
  void OnUpdateHp(const Message& message);

  void UpdateCutState();
  void UpdateTimeLabel();
  void ReckonHp(int now);
  bool IsHeldByOwners() const;
  bool IsFort() const;
  void OnSuperEncampmentBtnClick();
  void OnClickExplain();
  void InfoFunc();

  FigureView* buildingSprite = nullptr;
  Label* nameLabel = nullptr;
  ProgressBar* bar = nullptr;
  Label *timeLabel = nullptr, *memberLabel = nullptr, *troopLabel = nullptr;
  Label *endTimeLabel = nullptr, *superTimeLabel = nullptr;
  SceneObject* bottom = nullptr;
  Label* activeMoneyLabel = nullptr;
  Button* activeBtn = nullptr;
  RallyRows* grid = nullptr;

  GridClickInfo gridInfo;
  int64_t InitialHp = 0, MaxHp = 1, curHp = 0;
  std::shared_ptr<const pb::ScoutReprot> scoutReprot;  // none until the server has answered
  Garrison garrison;
  bool isShowTips = true;  // that the garrison is full: told once
};
