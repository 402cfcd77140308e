// Over the world map: the king taps the city on whose lord he uses a skill of the kingdom.
#pragma once

#include "engine/widgets/Button.h"
#include "ui/PanelWith.h"
#include "world/GridClickInfo.h"
#include "world/WorldMapCompass.h"

struct SkillAim {
  static constexpr UIDataInfo& panel = UIConst::kingBattleUseSkillForWorldPanel;
  int skill = 0;  // row of ConfEventKingBattleSkill
};

class KingBattleUseSkillForWorldPanel : public PanelWith<SkillAim> {
  COMPONENT(KingBattleUseSkillForWorldPanel, PanelWith<SkillAim>, labSkill, labTarget, labelXY, compass,
            button, UseSkill, BtnMiniMapClick, BtnCollectClick, BtnBackCityClick, BtnSearchClick)
 public:
  // The camera of the map tells which city was tapped. False when the skill can't be meant for it.
  static bool SelectPlayer(const GridClickInfo& city);

 protected:
  void Show(const SkillAim& aim) override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  void ShowTarget();
  void UseSkill();
  void BtnMiniMapClick();
  void BtnCollectClick();
  void BtnBackCityClick();
  void BtnSearchClick();

  Label *labSkill = nullptr, *labTarget = nullptr, *labelXY = nullptr;
  WorldMapCompass* compass = nullptr;
  Button* button = nullptr;
  int skill = 0;
  GridClickInfo gridInfo;  // the target; none yet: without a point
  Vector2Int curFocusPoint{-1, -1};
  Ref<SceneObject> main;  // the main screen, hidden meanwhile
};
