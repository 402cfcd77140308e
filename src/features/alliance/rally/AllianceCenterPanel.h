// Allies' troops that help to defend the player's city: who has sent how many, and how many more it takes in.
// He can send them all home.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"
#include "player/widgets/WorldPointIcon.h"
#include "ui/BaseUI.h"
#include "world/panels/troops/RallyGridItem.h"

namespace pb {
class ScoutReprot;
}

class AllianceCenterPanel : public BasePanel {
  COMPONENT(AllianceCenterPanel, BasePanel, icon, grid, bar, troopsLabel, notroopsLabel, btnRecallAll,
            OnBtnRecallAllClick)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void Ask();
  void OnRecvPushMarche(const Message& message);
  void RefreshData(const pb::ScoutReprot& report);
  void OnBtnRecallAllClick();

  WorldPointIcon* icon = nullptr;
  RallyRows* grid = nullptr;
  ProgressBar* bar = nullptr;
  Label* troopsLabel = nullptr;
  SceneObject* notroopsLabel = nullptr;
  Button* btnRecallAll = nullptr;
  std::vector<int64_t> marches;  // those listed
};
