/*
 * Explains one buff and counts down to the end of the event that offers it. Show stores the end
 * time and whether the event is open before it calls SecUpdate, which reads both and writes the
 * time label.
 */
#include "player/buffs/BuffTipsPanel.h"

#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "player/UserBuff.h"

REGISTER_COMPONENT(BuffTipsPanel)

void BuffTipsPanel::Show(const BuffOfEvent& offer) {
  endTime = offer.endTime;
  isOpen = offer.isOpen;
  ShowBuff(offer.buff, offer.value);
  // Sets the time at once instead of with the next tick.
  SecUpdate();
}

void BuffTipsPanel::ShowBuff(int id, int value) {
  const UserBuff::Content buff = UserBuff::GetBuffContent(id, value, true, true);
  itemCommon->InitItem(id, -1);
  buffNameLabel->SetText(buff.name);
  downLeftLabel->SetText(buff.name);
  downRightLabel->SetText(buff.value);
  auto* row = ConfigLoader::Row<ConfEffectBuff>(id);
  const std::string description = row ? Language::GetLang(row->Desc) : "";
  // Some descriptions merely repeat the name, which is already shown.
  desLabel->SetText(description == buff.name ? "" : description);
}

void BuffTipsPanel::SecUpdate() {
  // Stops at zero: an end at 100 seen at 130 gives 0, not -30.
  const int left = std::max(endTime - TimeUtils::GetCurrentTimeSec(), 0);
  timeLabel->SetText(isOpen ? Text::Format(Language::GetLang("open_server_3"), TimeUtils::GetDDHHMMSS(left))
                            : Language::GetLang("findnpc_des10"));
}
