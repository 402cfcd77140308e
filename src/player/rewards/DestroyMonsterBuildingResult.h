// How the attack on a monsters' building in the city went, and what was found there.
#pragma once

#include "player/rewards/GetRewardPanelItem.h"
#include "proto/CommonMsg.pb.h"
#include "ui/PanelWith.h"

struct MonsterBuildingResult {
  static constexpr UIDataInfo& panel = UIConst::destroyMonsterBuildingResult;
  // The server's reply: whether it succeeded, the building's row, and the rewards.
  pb::MultiInt32Resp reply;
};

class DestroyMonsterBuildingResult : public PanelWith<MonsterBuildingResult> {
  COMPONENT(DestroyMonsterBuildingResult, PanelWith<MonsterBuildingResult>, success, fail, successSpr, scroll,
            grid)
 protected:
  void Show(const MonsterBuildingResult& result) override;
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
