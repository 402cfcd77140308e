/*
 * Provides the subjects with which the ranger's panels can be opened on their own: where items
 * come from, a finished piece, and a skill to raise, to level quickly or to reset. The samples
 * about a skill also bring GiveRanger, which tells the managers of a ranger and his items through
 * the same messages the server uses.
 */
#include "features/ranger/RangerOriginPanel.h"
#include "features/ranger/equipment/RangerEquipmentTipsPanel.h"
#include "features/ranger/skills/RangerSkillUpgradePanel.h"
#include "net/ProtoDef.h"
#include "player/UserResource.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/RangerMsg.pb.h"
#include "tests/ui/PanelSamples.h"

namespace {

constexpr int kSkill = 1740101, kHat = 1731010;

// With a skill, and badges that raise it.
void GiveRanger() {
  pb::RangerBaseInfo ranger;
  ranger.set_levelmodelid(20);
  pb::RangerSkillInfo& skill = *ranger.add_skilllist();
  skill.set_skillid(kSkill);
  skill.set_skillgroupid(SKILL1);
  skill.set_level(1);
  PanelSample::Tell<RangerManager>(ProtoDef::RANGER_GET_MAIN_INFO, ranger);
  pb::UserItemList items;
  // The items come from the manager's own list, so whichever raise a skill are owned, 100 of each.
  for (auto& [item, exp] : RangerManager::GetSkillLevelUpgradeItems()) {
    items.add_itemlist()->set_itemid(item);
    items.mutable_itemlist()->rbegin()->set_itemcount(100);
  }
  PanelSample::Tell<UserResource>(ProtoDef::PUSH_USERITEMS_MSG, items);
}

// Built from the message alone, without a look into the tables, since it runs while the constants
// of this file are initialized.
RangerPiece Hat() {
  pb::RangerEquipInfo hat;
  hat.set_equipid(1);
  hat.set_modelid(kHat);
  return std::make_shared<const pb::RangerEquipInfo>(hat);
}

const PanelSample origin{RangerItemOrigin()}, finished{FinishedRangerPiece{Hat()}},
    raised{RangerSkillToRaise{.id = kSkill}, GiveRanger}, quick{RangerSkillLevels{kSkill}, GiveRanger},
    reset{RangerSkillToReset{.id = kSkill}, GiveRanger};

}  // namespace
