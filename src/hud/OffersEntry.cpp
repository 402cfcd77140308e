// On the map the offers would hide a quarter of it, so they wait under a button of their own.
#include "hud/HudEntry.h"
#include "hud/MainPanel.h"

namespace {

const HudEntry offers{{.name = "BtnOffers",
                       .place = HudPlace::Events,
                       .order = HudButtons::kOffers - 1,
                       .icon = "wagon",
                       .caption = "hud_offers",
                       .open = [] { MainPanel::Instance->Get<HudButtons>()->FoldOffers(); },
                       .isShown = [] { return MainPanel::Instance->InWorldMap(); },
                       .changedBy = {}}};

}  // namespace
