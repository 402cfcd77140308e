// How the attack on a monsters' building in the city went, and what was found there.
#pragma once

#include "player/rewards/GetRewardPanelItem.h"
#include "ui/BaseUI.h"

class DestroyMonsterBuildingResult : public BasePanel {
  COMPONENT(DestroyMonsterBuildingResult, BasePanel, success, fail, successSpr, scroll, grid)
 public:
  // The server's reply: whether it succeeded, the building's row, and the rewards.
  void OnShow(const Args& args) override;

 protected:
  void OnDestroy() override;

 private:
  SceneObject* success = nullptr;
  SceneObject* fail = nullptr;
  SceneObject* successSpr = nullptr;
  SceneObject* scroll = nullptr;
  UIGrid_SLG* grid = nullptr;
  bool isSuccess = false;
  int id = 0;
};
