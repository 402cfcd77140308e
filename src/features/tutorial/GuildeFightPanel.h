// A fight that the guide tells: two bars of troops, and after a moment its outcome, which was known before.
#pragma once

#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"
#include "ui/PanelWith.h"

struct GuidedFight {
  static constexpr UIDataInfo& panel = UIConst::GuildeFightPanel;
  bool isSuccess = false;
  int id = 0;  // the enemy, in ConfBuildingMonster
  static GuidedFight From(const Args& args) { return {args[0].ToBool(), args[1].Or(0)}; }
};

class GuildeFightPanel : public PanelWith<GuidedFight> {
  COMPONENT(GuildeFightPanel, PanelWith<GuidedFight>, selfBar, enemyBar, selfName, enemyName, BtnOk)
 protected:
  void Show(const GuidedFight& fight) override;

 private:
  Routine Play(bool isSuccess);

  ProgressBar *selfBar = nullptr, *enemyBar = nullptr;  // the troops that are left
  Label *selfName = nullptr, *enemyName = nullptr;
  SceneObject* BtnOk = nullptr;
};
