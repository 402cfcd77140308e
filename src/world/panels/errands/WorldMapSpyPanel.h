// Sends a scout to a point of the map, for food. Who was scouted a short while ago needn't be again: his
// report is still there.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "player/widgets/GeneralPhoto.h"
#include "player/widgets/WorldPointIcon.h"
#include "proto/WorldMsg.pb.h"
#include "ui/PanelWith.h"
#include "world/GridClickInfo.h"

class WorldMapSpyPanel : public PanelWith<GridClickInfo> {
  COMPONENT(WorldMapSpyPanel, PanelWith<GridClickInfo>, playerName, posLabel, costTimeLabel, costFoodLabel,
            desLabel, btnScout, btnReport, alreadyScout, costs, head, otherPhoto, otherIcon, OnBtnScout,
            OnBtnPosClick, OnSkipMail)
 public:
  void Show(const GridClickInfo& tile) override;
  void OnBtnScout();
  void OnBtnPosClick();
  void OnSkipMail();

 protected:
  void SecUpdate() override { UpdateState(); }

 private:
  void UpdateState();
  void UpdateHead();
  static int Cost();  // in food

  Label *playerName = nullptr, *posLabel = nullptr, *costTimeLabel = nullptr, *costFoodLabel = nullptr,
        *desLabel = nullptr;
  SceneObject *btnScout = nullptr, *btnReport = nullptr, *alreadyScout = nullptr, *costs = nullptr;
  GeneralPhoto* head = nullptr;
  SceneObject* otherPhoto = nullptr;
  WorldPointIcon* otherIcon = nullptr;

  GridClickInfo gridInfo;
  pb::WorldScoutState scoutState;  // of the last scout, while it holds
};
