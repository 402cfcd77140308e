/*
 * Reads a resource's castle level from the FieldCastle list by its distance from RewardIds::FOOD;
 * one before or past the list gets 0.
 */
#include "world/FieldLevels.h"

#include "city/CityManager.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"

int FieldLevels::CastleFor(int resource) {
  const std::vector<int> levels = Parameters::Ints("FieldCastle");  // of food, wood, stone and ore
  const int place = resource - RewardIds::FOOD;
  return place >= 0 && place < std::ssize(levels) ? levels[place] : 0;
}

bool FieldLevels::IsOpen(int resource) {
  return CityManager::instance().GetBuildingLevel(BuildingType::CASTLE) >= CastleFor(resource);
}
