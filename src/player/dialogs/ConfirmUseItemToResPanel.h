// How many items of a kind to use at once, with what they give.
#pragma once

#include "ui/PanelWith.h"
#include "ui/widgets/BaseBar.h"
#include "ui/widgets/BasePopup.h"

struct ItemsToUse {
  static constexpr UIDataInfo& panel = UIConst::confirmUseItemToResPanel;
  // Gets the bar's value just before the panel closes. May be left empty.
  std::function<void(int count)> use;
  std::string title;
  int item = 0;
  // The upper end of the bar, which starts at 1, and also the value that Max sets.
  int most = 1;
  // Where the bar stands at first, so it belongs between 1 and most.
  int chosen = 1;
};

class ConfirmUseItemToResPanel : public PanelWith<ItemsToUse> {
  COMPONENT(ConfirmUseItemToResPanel, PanelWith<ItemsToUse>, basePopup, baseBar, label_des, Use, Max)
 public:
  void Use();
  void Max();

 protected:
  void Show(const ItemsToUse& wanted) override;

 private:
  void SelItemNum(int64_t value);

  BasePopup* basePopup = nullptr;
  BaseBar* baseBar = nullptr;
  Label* label_des = nullptr;
  ItemsToUse shown;
};
