// The rules of an event, or of any panel that has some to tell.
#pragma once

#include "engine/widgets/Label.h"
#include "features/events/ActivityVO.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

// Holds its own strings, so rules can be filled by hand or taken from either form of an event.
// They are read once, when it is built, and later changes to the event do not reach them.
struct ActivityRules {
  // Ties the data to the panel that belongs to it.
  static constexpr UIDataInfo& panel = UIConst::activityDescInfo;
  std::string title, subTitle, text;

  ActivityRules() = default;
  explicit ActivityRules(const ActivityVO& event)
      : title(event.tabTitle()), subTitle(event.subTitle()), text(event.Desc()) {}
  explicit ActivityRules(const ActivityVO_Client& told)
      : title(told.TabTitle), subTitle(told.SubTitle), text(told.Desc) {}
};

// Leaves opening to PanelWith and says just how the rules are drawn.
class PopUpActivityDesc : public PanelWith<ActivityRules> {
  COMPONENT(PopUpActivityDesc, PanelWith<ActivityRules>, popup, lblSubTitle, lblContent)
 protected:
  void Show(const ActivityRules& rules) override;

 private:
  BasePopup* popup = nullptr;
  Label *lblSubTitle = nullptr, *lblContent = nullptr;
};
