// What the assistant tells of the energy that marches against monsters cost.
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/scene/Layout.h"
#include "hud/AssistantHint.h"
#include "player/UserEnergy.h"
#include "world/Travel.h"

namespace {

// Builds the row from the energy at the moment of the call. A maximum of zero or less gives no
// progress instead of a division by zero.
AssistantRow LookAtEnergy(int) {
  const UserEnergy& energy = UserEnergy::instance();
  const int current = energy.CurPveEnergy(), most = energy.GetMaxEnergy(UserEnergy::PVE);
  AssistantRow row{.name = Language::GetLang("assistant_title_8")};
  row.progress = most > 0 ? static_cast<float>(current) / static_cast<float>(most) : 0;
  row.progressText = PartOf(current, most);
  // The time until the energy is full is given only while some is missing.
  if (current < most) row.otherProgressText = TimeUtils::GetDDHHMMSS(energy.GetPveFullTime());
  // Without the world map's layout the row keeps its default button.
  if (Layout::Has("WorldMapScene")) {  // where it is spent
    row.button = {Language::GetLang("assistant_panel_4"), Travel::ToOwnTile, false, true};
  }
  return row;
}

std::string SuggestHunting() {
  const UserEnergy& energy = UserEnergy::instance();
  // Any amount other than the exact maximum gives an empty text.
  const bool isFull = energy.CurPveEnergy() == energy.GetMaxEnergy(UserEnergy::PVE);
  return isFull ? Language::GetLang("assistant_bubble_16") : "";
}

// The two functions are visible only in here; this object, which lives as long as the program,
// hands them to the assistant.
const AssistantHint energy{
    {.firstRow = 8010, .look = LookAtEnergy, .bubbleRank = 8, .bubble = SuggestHunting}};

}  // namespace
