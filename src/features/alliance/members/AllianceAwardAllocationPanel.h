// The chests that an alliance has won with the towers of the throne war, and who of its members gets which.
// The server tells the new lists after each gift.
#pragma once

#include "features/alliance/members/AllocationBoard.h"
#include "proto/ActivityMsg.pb.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"

class AllianceAwardAllocationPanel : public BasePanel {
  COMPONENT(AllianceAwardAllocationPanel, BasePanel, board, none, btnGive, OnAllocationBtnClick)
 public:
  void OnShow(const Args& args) override;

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
  void OnPhase();
  void AskAgain();
  void OnAllocationBtnClick();

  AllocationBoard* board = nullptr;
  SceneObject* none = nullptr;  // instead of the chests
  Button* btnGive = nullptr;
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
