// What the panels of the king's hall need to be opened.
#include "features/throne/hall/KingBattleSelPeoplePanel.h"
#include "tests/ui/PanelSamples.h"

namespace {

const PanelSample samples[]{PanelSample(PlayerChoice{.title = "King"})};

}  // namespace
