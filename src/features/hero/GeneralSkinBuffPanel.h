// What the player gains from certain sources: looks, statues, beauties and the like.
//
//   GeneralSkinBuffPanel::OpenUI(title, description, {BuffDef::OriginType::STATUE});
#pragma once

#include "engine/widgets/Label.h"
#include "player/BuffDef.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

class GeneralSkinBuffPanel : public BasePanel {
  COMPONENT(GeneralSkinBuffPanel, BasePanel, Popup, LabDes, Have, No, Grid)
 public:
  // Asks the server, and opens with its answer.
  static void OpenUI(const std::string& title, const std::string& des,
                     const std::vector<BuffDef::OriginType>& type);
  void OnShow(const Args& args) override;  // title, description, the server's list, and
                                           // whether it stands at the side

 private:
  BasePopup* Popup = nullptr;
  Label* LabDes = nullptr;
  SceneObject *Have = nullptr, *No = nullptr;
  UIGrid_SLG* Grid = nullptr;
};
