// Shown while a request has to be repeated, with the server's distance.
#pragma once

#include "engine/widgets/Label.h"
#include "ui/BaseUI.h"

class UIRecieveWaitPanel : public BasePanel {
  COMPONENT(UIRecieveWaitPanel, BasePanel, timeOut)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnEnable() override;

 private:
  Label* timeOut = nullptr;
  int waitingCMD = 0;
};
