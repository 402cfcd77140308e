// What the tables say of the ranger's growth: levels, stars, skills and equipment.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/tables/EquipmentTables.h"

class RangerRules {
 public:
  // ---- levels and stars
  static int MaxRangerLevel();
  static int MaxRangerStar();

  struct Progress {
    int realLevel;  // to which the experience carries the ranger
    float sliderValue;
    std::string sliderText;
  };
  static Progress GetRangerExp(int level, int64_t exp);

  struct StarStep {
    int star = 0, level = 0;  // a star, and the ranger's level that opens it
  };
  static StarStep GetNextStar(int curLevel);  // zeros when there is no further one

  // The experience that one of each item gives, in the order in which they are used.
  static sintint GetLevelUpgradeItems() { return ExpItems("RangerUpgradeItem"); }
  static sintint GetSkillLevelUpgradeItems() { return ExpItems("RangerSkillUpgradeItem"); }

  // What the player's items of such a list are worth together.
  static int64_t OwnedExp(const sintint& expItems);
  // How many of each to use for so much experience. All that he has, if that is too little.
  static sintint ChooseExpItems(const sintint& expItems, int64_t need);

  // ---- skills
  // The first that a higher level brings; none when the ranger has learnt them all.
  static const ConfRangerSkillLevel::Item* GetNextSkill(int curLevel);
  // To which a skill can be raised from this level; none at its highest. The table has one more, which only
  // an artifact reaches.
  static const ConfRangerSkillLevel::Item* GetNextSkillLevel(const ConfRangerSkillLevel::Item& row);
  // From a level, given by its row and the experience gathered in it, to another. The player's buffs spare a
  // part.
  static int64_t GetNeedExpToSkillLevel(int level, int curLevel, int64_t curExp, int skillId);
  struct Bar {
    float barValue;
    std::string barText;
  };
  static Bar GetRangerSkillExp(int skillId, int64_t addExp);

  // ---- equipment: a group has a piece for each part of the body, and a row for each level of it
  static int GetEquipMaxlevel(int grop, int part);
  static const ConfRangerEquipment::Item* GetNextRangerEquip(int grop, int part, int nextLevel);  // or none
  // Up to this level: whose costs a piece of it has taken.
  static std::vector<const ConfRangerEquipment::Item*> GetEquipByGroupMinLevel(int groupID, int parts,
                                                                               int level);

 private:
  static sintint ExpItems(std::string_view parameter);
};
