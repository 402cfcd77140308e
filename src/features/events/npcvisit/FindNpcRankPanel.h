// Who has visited most of the lost, and what the places bring.
#pragma once

#include "features/events/ranking/EventRankBoard.h"
#include "ui/BaseUI.h"

class FindNpcRankPanel : public BasePanel {
  COMPONENT(FindNpcRankPanel, BasePanel, board)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void OnRecvRankInfo(const Message& message);
  EventRankBoard* board = nullptr;
};
