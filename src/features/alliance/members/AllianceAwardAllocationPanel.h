// The chests that an alliance has won with the towers of the throne war, and who of its members gets which.
// Officers choose a member and a chest; the server tells the new lists after each gift.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "proto/ActivityMsg.pb.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"

struct AllocationPlayer {
  pb::KingWarBoxMemberItem item;
  bool isAllocation = false;  // he can't get any (more)
};

struct AllocationAward {
  int rewardId = 0;
  bool isAllocation = false;  // it has been given
  std::string name;           // to whom
};

class AllianceAwardAllocationItemLeft : public LoopGridItem<AllocationPlayer> {
  COMPONENT(AllianceAwardAllocationItemLeft, LoopGridItem<AllocationPlayer>, leftLabel, middleLabel,
            rightLabel, select_bg, selfBtn, OnSelfBtn)
 public:
  void OnSelfBtn();

 protected:
  void Show(const AllocationPlayer& player) override;

 private:
  Label *leftLabel = nullptr, *middleLabel = nullptr, *rightLabel = nullptr;  // post, name, score
  SceneObject* select_bg = nullptr;
  Button* selfBtn = nullptr;
};

class AllianceAwardAllocationItemRight : public LoopGridItem<AllocationAward> {
  COMPONENT(AllianceAwardAllocationItemRight, LoopGridItem<AllocationAward>, upLabel, downLabel, box,
            selectState, selfBtn, OnSelfBtn, BoxDes)
 public:
  void OnSelfBtn();
  void BoxDes();  // shows what is in it

 protected:
  void Show(const AllocationAward& award) override;

 private:
  Label *upLabel = nullptr, *downLabel = nullptr;
  Image* box = nullptr;
  SceneObject* selectState = nullptr;
  Button* selfBtn = nullptr;
};

class AllianceAwardAllocationPanel : public BasePanel {
  COMPONENT(AllianceAwardAllocationPanel, BasePanel, leftGrid, rightGrid, OnAllocationBtnClick)
 public:
  void OnShow(const Args& args) override;

  void Choose(const AllocationPlayer& player);
  void ChooseBox(int index);
  bool IsChosen(const AllocationPlayer& player) const { return player.item.uid() == curUid; }
  bool IsChosenBox(int index) const { return index == boxIndex; }

  // The events' tiers of chests: what they hold, and how many each tower brings.
  struct Tier {
    int rewardId, perTower;
  };
  static std::vector<Tier> Tiers();

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  void LoadAllianceAwardAllocation(const Message& message);
  void OnRecvAllocation(const Message& message);
  void FillPlayers(const pb::KingWarBoxAppointResp& told);
  void FillBoxes(const pb::KingWarBoxAppointResp& told);
  void FindChosen();
  void ClearState();
  void OnAllocationBtnClick();

  UILoopGrid *leftGrid = nullptr, *rightGrid = nullptr;
  std::vector<AllocationPlayer> leftList;
  std::vector<AllocationAward> rightList;
  int64_t curUid = 0;   // 0: nobody
  int curRewardId = 0;  // 0: none
  int boxIndex = -1;    // among chests of the same kind
};

// The tiers side by side, with all that their chests hold.
class AllianceAwardPanel : public BasePanel {
  COMPONENT(AllianceAwardPanel, BasePanel, grids, awardNums)
 public:
  void OnShow(const Args&) override { ShowTiers(grids, awardNums); }
  // Into the parts of as many layouts "AllianceAwardTier".
  static void ShowTiers(const std::vector<UIGrid_SLG*>& grids, const std::vector<Label*>& awardNums);

 private:
  std::vector<UIGrid_SLG*> grids;
  std::vector<Label*> awardNums;
};
