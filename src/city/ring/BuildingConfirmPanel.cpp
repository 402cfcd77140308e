#include "city/ring/BuildingConfirmPanel.h"

#include "city/CityManager.h"
#include "city/view/HomeMap.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "player/GoldPrices.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(BuildingConfirmPanel)

void BuildingConfirmPanel::OnShow(const Args& args) {
  BasePanel_3D::OnShow(args);
  if (args.size() > 1) buildingTarget = args[1].As<BaseBuilding>();
}

void BuildingConfirmPanel::Sure() {
  if (!CityManager::instance().CanPutDown(buildingTarget)) {
    return UIManager::Tell("buildingBuild_2");
  }
  auto* row = buildingTarget->BuildData();
  UserQueue::instance().UseBuildingQueue([this](bool hasBuilder) { hasBuilder ? Build() : Close(); },
                                         CityManager::GetBuildTime(*row), nullptr, row->BuildingType);
}

// A building that lies ready in the bag costs nothing.
void BuildingConfirmPanel::Build() {
  auto build = [panel = Ref<BuildingConfirmPanel>(this), building = buildingTarget] {
    if (!building) return;
    CityManager::instance().BuildingBuildRequest(*building, {panel.Get(), [panel, building] {
                                                               // After a piece of road the next one waits.
                                                               if (building) panel->Close();
                                                             }});
  };
  if (UserResource::instance().GetItemAmout(buildingTarget->buildingConfigID) > 0) return build();
  const sintint cost = CityManager::GetBuildingCostResource(buildingTarget->BuildData()->CostResource);
  GoldPrices::SpendResourceAndItem(build, &cost, nullptr);
}

void BuildingConfirmPanel::CloseSelf() {
  if (HomeMap::instance) HomeMap::instance->ClearOnBuilding();
  BasePanel_3D::CloseSelf();
}
