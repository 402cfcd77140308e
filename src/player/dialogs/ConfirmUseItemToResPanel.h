// How many items of a kind to use at once, with what they give.
#pragma once

#include "ui/BaseUI.h"
#include "ui/widgets/BaseBar.h"
#include "ui/widgets/BasePopup.h"

class ConfirmUseItemToResPanel : public BasePanel {
  COMPONENT(ConfirmUseItemToResPanel, BasePanel, basePopup, baseBar, label_des, Use, Max)
 public:
  using UseCount = std::function<void(int count)>;
  static void OpenConfirmPanel(UseCount action, const std::string& title, int itemID, int min, int max,
                               int defaultValue);

  void OnShow(const Args& args) override;
  void Use();
  void Max();

 private:
  void SelItemNum(int64_t value);

  BasePopup* basePopup = nullptr;
  BaseBar* baseBar = nullptr;
  Label* label_des = nullptr;
  int mItemID = 0, min = 0, max = 0;
  UseCount UseCallBack;
};
