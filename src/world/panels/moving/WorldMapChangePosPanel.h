// Jumps to a place that the player types in: a kingdom, and a tile of it.
#pragma once

#include "engine/widgets/TextInput.h"
#include "ui/BaseUI.h"

class WorldMapChangePosPanel : public BasePanel {
  COMPONENT(WorldMapChangePosPanel, BasePanel, inputX, inputY, inputK, developer, skill, uid, playerName,
            BtnSearchClick, UseSkill)
 public:
  void OnShow(const Args& args) override;
  void BtnSearchClick();
  // For testers: a skill of the throne's war on any player.
  void UseSkill();

 private:
  TextInput *inputX = nullptr, *inputY = nullptr, *inputK = nullptr;
  SceneObject* developer = nullptr;
  TextInput *skill = nullptr, *uid = nullptr, *playerName = nullptr;
};
