/*
 * Turns the player's confirmation into an order to build, or gives the placing up. Sure checks the
 * ground and then asks for a builder; Build follows if there is one and settles the payment before
 * the request is sent. Each way out goes through CloseSelf, which also clears the building in hand
 * from the map.
 */
#include "city/ring/BuildingConfirmPanel.h"

#include "city/CityManager.h"
#include "city/view/HomeMap.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/GoldPrices.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(BuildingConfirmPanel)

void BuildingConfirmPanel::OnCreate() {
  // After a login push the city is searched for a building that was ordered before.
  RefreshOn({Packet(ProtoDef::PUSH_LOGIN_PUSH)}, &BuildingConfirmPanel::LookForBuilt);
}

// The answer to the order may have been lost. Then the building stands beneath the one in the player's hand.
void BuildingConfirmPanel::LookForBuilt() {
  const auto* row = buildingTarget ? buildingTarget->BuildData() : nullptr;
  if (!row) return;
  for (const BaseBuilding* built : CityManager::instance().OfType(row->BuildingType)) {
    // The building in hand may be in the list itself, so it is left out. Another one of its type
    // on the same spot means that the order went through.
    if (built != buildingTarget && built->pos == buildingTarget->pos) return Close();
  }
}

void BuildingConfirmPanel::OnShow(const Args& args) {
  BasePanel_3D::OnShow(args);
  if (args.size() > 1) buildingTarget = args[1].As<BaseBuilding>();
}

void BuildingConfirmPanel::Sure() {
  if (!CityManager::instance().CanPutDown(buildingTarget)) {
    // The panel stays open, so that another place can be tried.
    return UIManager::Tell("buildingBuild_2");
  }
  auto* row = buildingTarget->BuildData();
  // Without a builder the placing ends here, before anything has been paid.
  UserQueue::instance().UseBuildingQueue([this](bool hasBuilder) { hasBuilder ? Build() : Close(); },
                                         CityManager::GetBuildTime(*row), nullptr, row->BuildingType);
}

// A building that lies ready in the bag costs nothing.
void BuildingConfirmPanel::Build() {
  // Paying may take a while, with panel or building gone by its end. The references notice that,
  // where plain pointers would not.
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
  // Done while the panel still exists, before the base class closes it.
  if (HomeMap::instance) HomeMap::instance->ClearOnBuilding();
  BasePanel_3D::CloseSelf();
}
