// A battle that somebody has shared, in the mailbox's own view.
#pragma once

#include "features/chat/ChatMarkup.h"
#include "features/mail/views/MailInfoBase.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

struct SharedBattle {
  static constexpr UIDataInfo& panel = UIConst::MailPVPSharePanel;
  SharedReport shared;
  ReportPtr report;
};

class MailPVPSharePanel : public PanelWith<SharedBattle> {
  COMPONENT(MailPVPSharePanel, PanelWith<SharedBattle>, popup, pvp)
 protected:
  void Show(const SharedBattle& battle) override;

 private:
  BasePopup* popup = nullptr;
  SceneObject* pvp = nullptr;  // where the view stands
};
