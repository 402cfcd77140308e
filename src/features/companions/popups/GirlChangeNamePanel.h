// A new name for the companion on display.
#pragma once

#include "player/dialogs/RenamePanel.h"

class GirlChangeNamePanel : public RenamePanel {
  COMPONENT(GirlChangeNamePanel, RenamePanel)
 public:
  static constexpr int ITEM_ID = 1044004;
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  void Rename(const std::string& name, bool isForGold) override;

 private:
  void OnName();
  int id = 0;
};
