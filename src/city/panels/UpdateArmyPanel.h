// The camp's upgrade page: turns troops that the player has into the best kind that the camp can train. Only
// the difference in cost and time is paid.
#pragma once

#include "city/panels/TroopForm.h"
#include "engine/widgets/Image.h"

class BaseBuilding;

class UpdateArmyPanel : public Component {
  COMPONENT(UpdateArmyPanel, Component, armyName, armyIcon, armyLv, armyNextName, armyNextIcon, armyNextLv,
            trainGa, training)
 public:
  // The queue is an upgrade that goes on, or none.
  void ShowUI(const ConfArmy::Item& item, BaseBuilding& building, UserQueueMsg* upgrading);
  void SecUpdate() { training->SecUpdate(); }

 protected:
  void OnCreate() override;

 private:
  void OnUpgraded(const Message& message);

  Label *armyName = nullptr, *armyLv = nullptr;
  Image* armyIcon = nullptr;
  Label *armyNextName = nullptr, *armyNextLv = nullptr;
  Image* armyNextIcon = nullptr;
  TroopForm* trainGa = nullptr;
  TroopProgress* training = nullptr;

  bool imTraining = false;  // the last request was to upgrade at once
};
