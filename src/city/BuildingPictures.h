// Pictures of buildings for panels: drawn of their models when they are first asked for.
//
//   icon->SetSprite(BuildingPictures::Of(*building->BuildData()));
#pragma once

#include <string>

#include "data/tables/BuildingTables.h"

struct BuildingPictures {
  // The name of its sprite. One that the bundles hold comes first.
  static std::string Of(const ConfBuilding::Item& row);
};
