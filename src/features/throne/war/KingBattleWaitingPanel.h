// In which phase the war for the throne is, and when the next one begins.
#pragma once

#include "ui/BaseUI.h"
#include "ui/widgets/TimeCompent.h"

class KingBattleWaitingPanel : public BaseUI {
  COMPONENT(KingBattleWaitingPanel, BaseUI, top_type, top_time, waitingGa, processingGa, ShowDes)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void ShowState();
  void ShowDes();
  Label* top_type = nullptr;
  TimeCompent* top_time = nullptr;
  SceneObject *waitingGa = nullptr, *processingGa = nullptr;  // before the great battle, and from then on
};
