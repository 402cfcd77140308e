// What the city's panels are about when all panels are opened.
#include "city/panels/BuildingListPanel.h"
#include "city/panels/BuildingWorkerPanel.h"
#include "city/panels/TrainingArmyPanel.h"
#include "core/time/TimeUtils.h"
#include "net/ProtoDef.h"
#include "player/UserQueue.h"
#include "proto/LoginMsg.pb.h"
#include "tests/ui/PanelSamples.h"
#include "ui/UIManager.h"

namespace {

// Makes the building for a row on the first call and hands out the same object after that. The
// static map owns it, so the bare pointer given to a panel stays valid after the call. The row
// serves as both id and itemid: kCastle gives a building with id 1010101.
BaseBuilding* Built(int row) {
  static std::map<int, std::unique_ptr<BaseBuilding>> all;
  std::unique_ptr<BaseBuilding>& building = all[row];
  if (!building) {
    pb::UserBuildingMsg record;
    record.set_id(row);
    record.set_itemid(row);
    building = BaseBuilding::GetNewByType(record);
  }
  return building.get();
}

constexpr int kCastle = 1010101, kGate = 1010201, kCamp = 1010401, kDen = 1013801;

// For a short while, which the work takes longer.
void HireBuilder() {
  pb::UserQueueMsg builder;
  builder.set_qid(2);
  builder.set_type(UserQueue::BUILDING);
  // An absolute time in seconds, reckoned when HireBuilder runs, so the builder is there for ten
  // minutes from that moment.
  builder.set_expiretime(TimeUtils::GetCurrentTimeSec() + 600);
  PanelSample::Tell<UserQueue>(ProtoDef::PUSH_QUEUE_MSG, builder);
}

// The arguments come from lambdas, so the buildings and the UI manager are asked for when a lambda
// is called and not while this array is being set up at program start.
const PanelSample samples[]{
    {UIConst::buildingInfoPanel, [] { return Args{Built(kCastle)}; }},
    {UIConst::buildingUpgradePanel, [] { return Args{Built(kCastle)}; }},
    {UIConst::wallPanel, [] { return Args{Built(kGate)}; }},
    {UIConst::trainingArmyPanel, [] { return Args{ArmyTraining{Built(kCamp)}}; }},
    {UIConst::selectDestroyMonsterBuilding, [] { return Args{Built(kDen)}; }},
    {UIConst::buildingFunctionPanel,
     [] {
       return Args{UIManager::instance()._3DParent(), Built(kCastle)};
     }},
    {UIConst::BuildingConfirmPanel,
     [] {
       return Args{UIManager::instance()._3DParent(), Built(kCastle)};
     }},
    PanelSample(LongJob{1'000'000}, HireBuilder),
    PanelSample(BuildMenu{}),
};

}  // namespace
