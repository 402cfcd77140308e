// The first stop of a player without an alliance: found one, or join one.
#pragma once

#include "features/alliance/AllianceFlag.h"
#include "ui/BaseUI.h"

class AllianceEnteryPanel : public BasePanel {
  COMPONENT(AllianceEnteryPanel, BasePanel, flag, OnCreateButtonClick, OnJoinButtonClick)
 public:
  void OnShow(const Args& args) override;

 private:
  void OnCreateButtonClick();
  void OnJoinButtonClick();

  AllianceFlag* flag = nullptr;
};
