/*
 * Builds a city for display from a text of rows and cells. Each entry becomes a server-like
 * record, then a building, then an object with a PreviewBuilding that draws it. The starting city
 * comes from the parameter tables, as soon as these are loaded.
 */
#include "city/opening/HomeMap_Guid.h"

#include "city/view/BuildingModel.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "data/tables/SystemTables.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(HomeMap_Guid)

namespace {

class PreviewBuilding : public BuildingModel {
  COMPONENT(PreviewBuilding, BuildingModel)
 public:
  void Init(BaseBuilding& building) {
    baseData = &building;
    object->SetLocalPosition(building.GetPos());
    ShowOwnModel();
  }
};
REGISTER_COMPONENT(PreviewBuilding)

}  // namespace

// The bundles come before the tables that are in them.
void HomeMap_Guid::OnCreate() {
  Listen(MsgDef::MSG_CONFIG_LOAD_COMPLETE, &HomeMap_Guid::InitAssetSucces);
  // If the tables are already there, the message may have passed, so the city is shown right away.
  if (!ConfigLoader::Get<ConfParameter>().dict.empty()) InitAssetSucces({});
}

void HomeMap_Guid::InitAssetSucces(const Message&) {
  const std::string_view start = Parameters::Text("InitialBuilding");
  if (!start.empty()) Show(start, buildingParent ? buildingParent : object);
}

void HomeMap_Guid::CreateCityByStirng(const std::string& value) {
  Show(value, object);
}

void HomeMap_Guid::Show(std::string_view city, SceneObject* parent) {
  UiUtils::Clear(parent);
  buildings.clear();
  for (const std::vector<int>& entry : NumberLists(city)) {
    // An entry needs row, x and y: "101,5" is skipped, and the others are still shown.
    if (entry.size() != 3) continue;
    UserBuildingMsg record;
    record.itemId = entry[0];
    record.x = entry[1];
    record.y = entry[2];
    auto building = BaseBuilding::GetNewByType(record);
    if (!building) continue;
    SceneObject::Create(std::to_string(entry[0]), parent)->Add<PreviewBuilding>()->Init(*building);
    // The model was given this building's address, so the building is kept as long as it is shown.
    buildings.push_back(std::move(building));
  }
}
