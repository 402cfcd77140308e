// The buffs of two players next to each other.
#pragma once

#include "features/mail/battle/BuffRows.h"
#include "player/widgets/GeneralPhoto.h"
#include "proto/Report.pb.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

// What the panel is opened with. Both players are held by value, so nothing else has to be kept
// alive for them.
struct BuffContrast {
  static constexpr UIDataInfo& panel = UIConst::mailContrastPanel;
  pb::ScoutReprotPlayerInfo left, right;
};

class MailContrastPanel : public PanelWith<BuffContrast> {
  COMPONENT(MailContrastPanel, PanelWith<BuffContrast>, name1, name2, photo1, photo2, buff)
 protected:
  void Show(const BuffContrast& contrast) override;

 private:
  // 1 belongs to the left player, 2 to the right.
  Label *name1 = nullptr, *name2 = nullptr;
  GeneralPhoto *photo1 = nullptr, *photo2 = nullptr;
  SceneObject* buff = nullptr;
};
