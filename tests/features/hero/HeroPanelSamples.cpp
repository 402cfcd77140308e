/*
 * Gives sample data for the panels of the lord, the heroes and the talents, each sample being an
 * object that is registered by its construction alone.
 */
#include "features/hero/GeneralOtherPanel.h"
#include "features/hero/GeneralSkinBuffPanel.h"
#include "features/hero/GeneralTalentPanel.h"
#include "features/hero/GeneralUpgradePanel.h"
#include "features/hero/HeroStars.h"
#include "features/hero/SelectHeroPanel.h"
#include "tests/ui/PanelSamples.h"

namespace {

constexpr int kHero = 1030001, kTalent = 1070101;

// Only the level is set; the other fields keep their protobuf defaults.
pb::GeneralUpgradeMsg SecondLevel() {
  pb::GeneralUpgradeMsg reached;
  reached.set_level(2);
  return reached;
}

// The raised hero goes from level 1 to 2 while his stars stay at 1, so only the level differs.
const PanelSample lord{ReachedLordLevel{SecondLevel()}}, other{OtherLord{{}, 1}}, gains{BuffsOfKind()},
    talent{TalentToLearn{kTalent}},
    raised{ReachedHeroLevel{.hero = kHero, .levelBefore = 1, .level = 2, .starsBefore = 1, .stars = 1}},
    choice{HeroChoice{{}, {std::make_shared<UserHeroMsg>(kHero, 1, 1)}}};

}  // namespace
