// The first stop of a player without an alliance: found one, or join one.
#pragma once

#include "features/alliance/AllianceFlag.h"
#include "ui/BaseUI.h"
#include "ui/widgets/BasePopup.h"

class AllianceEnteryPanel : public BasePanel {
  COMPONENT(AllianceEnteryPanel, BasePanel, basePopup, flag, OnCreateButtonClick, OnJoinButtonClick)
 public:
  void OnShow(const Args& args) override;

 private:
  void OnCreateButtonClick();
  void OnJoinButtonClick();

  BasePopup* basePopup = nullptr;
  AllianceFlag* flag = nullptr;
};
