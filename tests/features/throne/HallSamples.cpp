// What the panels of the king's hall need to be opened.
#include "features/throne/hall/KingBattleAllocationBoxPanel.h"
#include "features/throne/hall/KingBattleHallPanel.h"
#include "features/throne/hall/KingBattleOfficialInfoPanel.h"
#include "features/throne/hall/KingBattleOfficialPanel.h"
#include "features/throne/hall/KingBattleSelPeoplePanel.h"
#include "features/throne/hall/KingBattleUseSkillForWorldPanel.h"
#include "features/throne/hall/KingBattleUseSkillPanel.h"
#include "tests/ui/PanelSamples.h"

namespace {

const PanelSample samples[]{
    PanelSample(KingdomHall{.server = 1}),
    PanelSample(KingdomOffices()),
    PanelSample(KingdomOffice{.id = 1680002}),
    PanelSample(KingdomBoxes()),
    PanelSample(PlayerChoice{.title = "King"}),
    PanelSample(SkillAim{.skill = 1681003}),
    {UIConst::kingBattleUseSkillPanel,
     {KingdomSkillUse{1681003}},
     PanelSample::kAbsent},  // the kingdom's skills aren't known
};

}  // namespace
