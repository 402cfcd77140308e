// The war's event page, or its intro, for who comes from the world map.
#pragma once

#include "features/throne/war/KingBattleIntroUI.h"
#include "features/throne/war/KingBattleUI.h"
#include "ui/BaseUI.h"
#include "ui/widgets/BasePopup.h"

class KingBattleIntroUIPanel : public BasePanel {
  COMPONENT(KingBattleIntroUIPanel, BasePanel, baseTitle, intro, page)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void Refresh();
  BaseTitle* baseTitle = nullptr;
  KingBattleIntroUI* intro = nullptr;
  KingBattleUI* page = nullptr;
};
