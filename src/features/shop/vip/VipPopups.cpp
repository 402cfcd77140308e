/*
 * Fills two popups from the data they are opened with: the contents of a VIP box with its button,
 * and the points of the daily chest. The box popup leaves state, price and taking to the VipBox
 * inside it, and just closes when that box reports a press.
 */
#include "features/shop/vip/VipPopups.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "player/Rewards.h"
#include "sdk/SDKManager.h"

REGISTER_COMPONENT(VipBoxPanel)
REGISTER_COMPONENT(VipPointPanel)

void VipBoxPanel::OnCreate() {
  // Set once here, as Init replaces the box's content but leaves the callback in place.
  box->onTaken = [this] { CloseSelf(); };
}

void VipBoxPanel::Show(const VipLevelBox& shown) {
  SDKManager::instance().AnalyticsSendPayment(0, 0, "", "", "is_open", 1, "VipBoxPanel");
  Popup->SetTitle(Language::GetLang(shown.isFree ? "vip_panel_4" : "vip_panel_5"));
  GetRewardPanelItem::Fill(*ItemGrid, Rewards::GetRewardMsgToDictionary(shown.Reward()));
  box->Init(shown);
}

void VipPointPanel::Show(const pb::VipPointRewardMsg& points) {
  // Each line puts its caption and number into one shared pattern, with commas in the number.
  auto show = [](Label& label, const char* key, int number) {
    label.SetText(Text::Format(Language::GetLang("common_caption"), Language::GetLang(key),
                               NumberUtils::GetNumberFormatComma(number)));
  };
  show(*LabTodayPoint, "vip_point_panel_2", points.currentpoint());
  show(*LabDay, "vip_point_panel_3", points.loginsteak());
  show(*LabTomorrowPoint, "vip_point_panel_4", points.nextdaypoint());
}
