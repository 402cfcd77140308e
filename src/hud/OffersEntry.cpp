// Many offers would hide a quarter of the map or the city, so they wait under a button of their own.
#include "core/MsgDef.h"
#include "hud/HudEntry.h"
#include "hud/MainPanel.h"

namespace {

const HudEntry offers{
    {.name = "BtnOffers",
     .place = HudPlace::Events,
     .order = HudButtons::kOffers - 1,
     .icon = "wagon",
     .caption = "hud_offers",
     .open =
         [] {
           auto* buttons = MainPanel::Instance->Get<HudButtons>();
           buttons->FoldOffers(!buttons->AreOffersFolded());
         },
     .isShown = [] { return MainPanel::Instance->Get<HudButtons>()->CanFoldOffers(); },
     .badge = [] { return int64_t{MainPanel::Instance->Get<HudButtons>()->CountCallingOffers()}; },
     .isDot = true,
     .changedBy = {MsgDef::MSG_MAIN_RED_CLICK}}};

}  // namespace
