// The languages that the game speaks. The choice holds at once, everywhere.
#pragma once

#include "data/Language.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

class GameLanguageSettingPanel : public BasePanel {
  COMPONENT(GameLanguageSettingPanel, BasePanel, basePopup, IGrid_SLG, SureChangeLanage)
 public:
  void OnShow(const Args& args) override;
  // For this player and for the device.
  static void Use(LanguageType language);

 protected:
  void OnCreate() override;

 private:
  void SureChangeLanage();
  void OnLanguage(const Message&);

  BasePopup* basePopup = nullptr;
  UIGrid_SLG* IGrid_SLG = nullptr;
};
