// A new name for the ranger.
#pragma once

#include "player/dialogs/RenamePanel.h"

class RangerChangeNamePanel : public RenamePanel {
  COMPONENT(RangerChangeNamePanel, RenamePanel)
 public:
  // OnShow gives this item to the dialog and Rename sends it with the request, so both have to use
  // the same id.
  static constexpr int ITEM_ID = 1040042;
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  int Longest() const override { return 14; }
  void Rename(const std::string& name, bool isForGold) override;

 private:
  void OnName();
};
