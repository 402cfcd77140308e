// The members by what they have donated: today, this week and since the beginning. The player's own place
// stays in sight below.
#pragma once

#include "engine/widgets/Label.h"
#include "features/alliance/members/AllianceMemberOperatePanel.h"
#include "player/widgets/GeneralPhoto.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

class AllianceDonatedRankItem : public LoopGridItem<pb::AlliacneRankInfo> {
  COMPONENT(AllianceDonatedRankItem, LoopGridItem<pb::AlliacneRankInfo>, isMyRank, RankIcon, LabRank, photo,
            Lab1, Lab2, LabNumber2, LabNumber3, ItemClick)
 public:
  void Init(const pb::AlliacneRankInfo* info);
  void ItemClick();

 protected:
  void Show(const pb::AlliacneRankInfo& row) override { Init(&row); }

 private:
  bool isMyRank = false;  // the player's own place, outside of the list
  Image* RankIcon = nullptr;
  Label* LabRank = nullptr;
  GeneralPhoto* photo = nullptr;
  Label *Lab1 = nullptr, *Lab2 = nullptr;              // name and title; whether he is there
  Label *LabNumber2 = nullptr, *LabNumber3 = nullptr;  // donated, honour
};

class AllianceDonatedRankPanel : public BasePanel {
  COMPONENT(AllianceDonatedRankPanel, BasePanel, baseTab, grid, BottomItem, resetTime, popup, NoRankInfo)
 public:
  void OnShow(const Args& args) override;
  void OnMember(const pb::AlliacneRankInfo& member, const SceneObject& row);

 protected:
  void OnCreate() override;

 private:
  void ShowItemsData(int tab);
  void Fill(const pb::GetAllianceRankResp& ranking, bool isNew);
  void ShowResetTime(int kind);
  void OnMembersChanged();

  BaseTabNew* baseTab = nullptr;
  UILoopGrid* grid = nullptr;
  AllianceDonatedRankItem* BottomItem = nullptr;
  Label* resetTime = nullptr;
  AllianceMemberOperatePanel* popup = nullptr;
  SceneObject* NoRankInfo = nullptr;
  std::vector<pb::AlliacneRankInfo> ranks;
  int shownTab = -1;  // whose ranking is listed
};
