// What the player gains from certain sources: looks, statues, beauties and the like.
//
//   GeneralSkinBuffPanel::OpenUI(title, description, {BuffDef::OriginType::STATUE});
#pragma once

#include "engine/widgets/Label.h"
#include "player/BuffDef.h"
#include "proto/CommonMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

struct BuffsOfKind {
  static constexpr UIDataInfo& panel = UIConst::GeneralSkinBuffPanel;
  std::string title, description;
  pb::BuffList buffs;
  bool isBeside = false;  // the ranger's own panel stays in view
};

class GeneralSkinBuffPanel : public PanelWith<BuffsOfKind> {
  COMPONENT(GeneralSkinBuffPanel, PanelWith<BuffsOfKind>, Popup, LabDes, Have, No, Grid)
 public:
  // Asks the server, and opens with its answer.
  static void OpenUI(const std::string& title, const std::string& des,
                     const std::vector<BuffDef::OriginType>& type);
  // whether it stands at the side

 protected:
  void Show(const BuffsOfKind& gains) override;

 private:
  BasePopup* Popup = nullptr;
  Label* LabDes = nullptr;
  SceneObject *Have = nullptr, *No = nullptr;
  UIGrid_SLG* Grid = nullptr;
};
