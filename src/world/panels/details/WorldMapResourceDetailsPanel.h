// The field on which the player's troops are gathering: how fast, how much they have, and what is left. It
// follows the march and the field, and goes when the gathering is over.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/PanelWith.h"
#include "world/GridClickInfo.h"
#include "world/marches/WorldMapMarch.h"

class WorldMapResourceDetailsPanel : public PanelWith<GridClickInfo> {
  COMPONENT(WorldMapResourceDetailsPanel, PanelWith<GridClickInfo>, gatherLabel, speedLabel, resourceLabel,
            speedUpLabel, btnArmy, icons, BtnArmyClick, OnBtnGatherSpeedClick)
 public:
  void Show(const GridClickInfo& tile) override;
  void BtnArmyClick();
  void OnBtnGatherSpeedClick();

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void Init();
  void OnRecvMarchState(const Message& message);
  void OnRecvMarch(const Message& message);
  void OnRecvLoadOnePoint(const Message& message);

  Label *gatherLabel = nullptr, *speedLabel = nullptr, *resourceLabel = nullptr, *speedUpLabel = nullptr;
  SceneObject* btnArmy = nullptr;
  std::vector<Image*> icons;

  GridClickInfo gridInfo;
  WorldMapMarch::Record res;  // the march that gathers here
  int64_t gatherSpeed = 0;    // in an hour, of all of the player's marches here
};
