// The chests that an alliance has won with the called bosses, and who of its members gets which.
#pragma once

#include "features/alliance/members/AllocationBoard.h"
#include "ui/BaseUI.h"

class BossRewardAllocationPanel : public BasePanel {
  COMPONENT(BossRewardAllocationPanel, BasePanel, board, OnAllocationBtnClick)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  void UpdateContent();
  void AskAgain();
  void OnAllocationSuccess(const Message& message);
  void OnAllocationBtnClick();

  AllocationBoard* board = nullptr;
};
