// What ids stand for. Whatever can be owned, gained or paid has an id of seven digits, the first three of
// which tell its kind:
//
//   RewardIds::GetCommonItemName(1000001)   "Food"
//
// A name, icon or description that no table has is the empty text.
#pragma once

#include <string>

#include "data/RewardIds.h"
#include "engine/values/Math.h"

class Image;

class RewardIds {
 public:
  enum class RewardType {
    NONE = 0,
    REWARD = 4,
    RESOURCE = 100,
    BUILDING = 101,
    ARMY = 102,
    HERO = 103,
    ITEM = 104,
    BUFF = 105,
    SCIENCE = 106,
    EQUIPMENT = 113,
    HEROSHARD = 114,
    GEM = 120,
    GIRL_EQUIP = 130,
    GIRL_SKIN = 131,
    ACTIVITY = 141,
    ARTIFACT = 153,
    GENERAL_SKIN = 162,
    RANGER_EQUIPMENT = 173,
    STATUE = 178,
  };

  // Ids of kind 100. Those after a gap stand for something in tables and effects, but no amount is kept of
  // them.
  enum ResourceType : int {
    NONE = 0,
    GOLD = 1000000,
    FOOD,
    WOOD,
    STONE,
    ORE,
    PLAYEREXP,
    HEROEXP,
    HEROMEDAL,
    INGOT,
    GEMEXP,
    ALLIANCEDONATION_PERSONAL,
    ALLIANCECASTING_PERSONAL,
    ALLIANCEDONATION,
    ALLIANCECASTING = 1000015,
    FLOWER,
    EQUIPMENT_MATERIAL,
    DAILYTRAINCOIN,
    GIRL_STAR,
    URANAI,
    KINGDOM_COIN,
    RANGER_EXP,
    RANGER_SKILL_EXP,
    RANGER_EQUIPMENT_COIN,
    RANGER_EQUIPMENT_GOLD,
    ResFly_Army = 1001000,
    ResFly_Item,
    PLAYERENERGY = 1002001,
    ALLIANCEDONATIONEXP,
    SLOT_CHIP = 1050001,
  };

  static RewardType GetRewardTypeByID(int id);

  static std::string GetCommonItemName(int id);
  static std::string GetCommonItemDes(int id);
  static std::string GetItemNameById(int id);  // items only, as the next
  static std::string GetItemDesByID(int id);
  static std::string GetResourceNameByType(int type);  // resources and items

  static std::string GetResourceIconByType(int type);
  // Leaves the icon alone for anything but items and resources.
  static void SetIconByID(int id, Image& icon);

  // From 0, gray, to 5, red. What has no quality has 1.
  static int GetQualityByCommonID(int id);
  static std::string GetItemBgNameByQuality(int quality);
  static Color GetItemColorByQuality(int quality);
  static std::string GetItemHexColorByQuality(int quality);  // opens a run of that colour in a text
  static std::string GetItemStrByQuality(int quality);
};
