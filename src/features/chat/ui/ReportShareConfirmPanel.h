// Asks for the channel in which something is shared.
#pragma once

#include "features/chat/ChatVO.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

struct ShareChoice {
  static constexpr UIDataInfo& panel = UIConst::ReportShareConfirmPanel;
  std::string title;
  // Called with the channel before the panel closes. It may be empty; a choice then only closes
  // the panel.
  std::function<void(ChatType channel)> then;
};

class ReportShareConfirmPanel : public PanelWith<ShareChoice> {
  COMPONENT(ReportShareConfirmPanel, PanelWith<ShareChoice>, Popup, BtnWorldClick, BtnAllianceClick)
 protected:
  void Show(const ShareChoice& choice) override;

 private:
  void BtnWorldClick() { Choose(ChatType::WORLD); }
  void BtnAllianceClick() { Choose(ChatType::ALLIANCE); }
  void Choose(ChatType channel);

  BasePopup* Popup = nullptr;
  // Filled by Show and emptied by Choose before the call, so a second tap runs nothing.
  std::function<void(ChatType)> then;
};
