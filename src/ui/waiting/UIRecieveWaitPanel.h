// Tells that the server's answer is awaited: an arrow turns, and once a request has waited so long that the
// connection is in doubt, it says so, with the server's distance. It stands where neither the main screen nor
// a title has anything.
#pragma once

#include "engine/widgets/Label.h"
#include "ui/BaseUI.h"

class UIRecieveWaitPanel : public BasePanel {
  COMPONENT(UIRecieveWaitPanel, BasePanel, weak, timeOut)
 public:
  void OnShow(const Args& args) override;

 protected:
  void SecUpdate() override;

 private:
  SceneObject* weak = nullptr;
  Label* timeOut = nullptr;
  int waitingCMD = 0;
};
