// What rows work out from the tables alone.
#include <stdexcept>

#include "data/ConfigLoader.h"
#include "data/tables/AllianceTables.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"

// Converts the parts in their stored order. A part that is not a whole number stops everything:
// "3,x" throws at "x", so no partial list is returned.
std::vector<int> ConfBuilding::Item::OutputSaved() const {
  std::vector<int> numbers;
  for (std::string_view part : Text::Split(Output, ',')) {
    auto number = Text::Parse<int>(part);
    if (!number) throw std::invalid_argument(Concat("ConfBuilding ", Id, ": Output holds \"", part, '"'));
    numbers.push_back(*number);
  }
  return numbers;
}

// Searches backwards from the skill to the talents; if several name it, the first in stored order
// wins.
std::string_view ConfPlayerSkill::Item::Icon() const {
  auto* talent = ConfigLoader::Get<ConfPlayerTalent>().dict.First<&ConfPlayerTalent::Item::PlayerSkill>(Id);
  return talent ? talent->Icon : std::string_view();
}

// Type 7, Level 4 looks up Type 7, Level 3; null also when no such row exists.
const ConfAllianceResearch::Item* ConfAllianceResearch::Item::PreResearch() const {
  if (Level == 1) return nullptr;
  return ConfigLoader::Get<ConfAllianceResearch>().dict.First<&Item::Type, &Item::Level>(Type, Level - 1);
}

// Counts rows, so it is the top level only while levels run from 1 without gaps.
int ConfAllianceResearch::Item::LevelCount() const {
  return ConfigLoader::Get<ConfAllianceResearch>().dict.Where<&Item::Type>(Type).size();
}
