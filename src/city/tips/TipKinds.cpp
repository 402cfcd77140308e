/*
 * Chooses the layout of the tip for a building and updates the tips that show more than the common
 * bar. TipFor first sorts out what is no working building by Recovery and level, then asks the
 * registered kinds in turn. Each SecUpdate here runs the one of BuildingTips first, which
 * refreshes m_QueueMsg and may drop the building, and then switches its own icons by the state of
 * that queue. Some also switch effects on the building's view, which can be missing.
 */
#include "city/tips/TipKinds.h"

#include <utility>
#include <vector>

#include "city/BuildingKinds.h"
#include "city/CityManager.h"
#include "city/view/BaseUIBuilding.h"
#include "data/ConfigLoader.h"
#include "data/RewardIds.h"
#include "data/tables/MissionTables.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "player/UserWall.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"
#include "ui/effects/EffectManage.h"

REGISTER_COMPONENT(Tip_ArmyBuilding)
REGISTER_COMPONENT(Tip_ResBuilding)
REGISTER_COMPONENT(Tip_Heal)
REGISTER_COMPONENT(Tip_Wall)
REGISTER_COMPONENT(Tip_Science)
REGISTER_COMPONENT(Tip_RestoreBuilding)
REGISTER_COMPONENT(Tip_RecaptureBuilding)
REGISTER_COMPONENT(Tip_DestroyMonsterBuilding)
REGISTER_COMPONENT(Tip_Monster)

namespace {

template<class Kind>
bool IsKind(const BaseBuilding& building) {
  return dynamic_cast<const Kind*>(&building) != nullptr;
}
template<int type>
bool IsType(const BaseBuilding& building) {
  return building.IsType(type);
}

// Built on first use, because TipKind objects in any file add to it during start-up, in no fixed
// order between files.
std::vector<std::pair<const char*, bool (*)(const BaseBuilding&)>>& Kinds() {
  static std::vector<std::pair<const char*, bool (*)(const BaseBuilding&)>> kinds;
  return kinds;
}

// The names are those of layouts, not of classes: the hospital's differs from its class Tip_Heal.
const TipKind kKinds[] = {
    {"Tip_ArmyBuilding", IsKind<ArmyBuilding>},     {"Tip_ResBuilding", IsKind<ResourceBuilding>},
    {"Tip_Wall", IsType<BuildingType::GATE>},       {"Tip_Science", IsType<BuildingType::RESEARCH_INSTITUTE>},
    {"Tip_HealBuilding", IsKind<HospitalBuilding>},
};

// A lasting effect on the building, fetched when it is first shown.
void ShowEffect(BaseUIBuilding* view, Ref<SceneObject>& effect, const char* key, float share, bool isShown) {
  // An effect that was never needed is never fetched; hiding it then does nothing. Without a view
  // it is left for a later update.
  if (isShown && !effect && view) effect = view->AddEffect(key, share);
  if (effect) effect->SetActive(isShown);
}

void ShowTroops(Image& icon, const UserQueueMsg& queue) {
  auto* army = ConfigLoader::Row<ConfArmy>(static_cast<int>(queue.targetId));
  // An army without a row leaves the icon's last picture in place.
  if (army) icon.SetSprite(ModelSprites::Of(army->Icon));
}

}  // namespace

TipKind::TipKind(const char* layout, bool (*fits)(const BaseBuilding&)) {
  Kinds().emplace_back(layout, fits);
}

std::string TipFor(const BaseBuilding& building) {
  auto* row = building.BuildData();
  constexpr int kDen = 4;
  // Comes before the next test, which gives no tip to anything else with a Recovery other than 0,
  // such as trees or decorations.
  if (row && row->Recovery == kDen) return "Tip_DestroyMonsterBuilding";
  if (!row || row->Recovery != 0) return {};
  // From here on Recovery is 0 and the level decides: -1 gives the recapture tip, 0 the repair
  // tip, and from 1 on the kind of building counts.
  if (row->Level < 0) return "Tip_RecaptureBuilding";
  if (row->Level == 0) return "Tip_RestoreBuilding";
  // The first kind that fits wins. As the order between files isn't fixed, no building should fit
  // two kinds; one that fits none gets the plain tip.
  for (const auto& [layout, fits] : Kinds()) {
    if (fits(building)) return layout;
  }
  return "BuildingTips";
}

void Tip_ArmyBuilding::SecUpdate() {
  BuildingTips::SecUpdate();
  if (!m_BaseBuild || !mUIBase) return;
  // Outside the normal state the running work is the builder's, not training, so the troop icon
  // gives way to the builder's picture.
  const bool isNormal = m_BaseBuild->state == BuildingState::NORMAL, trains = IsWorking() && isNormal;
  // The idle effect waits until finished troops are collected too, not just until training ends.
  ShowEffect(mUIBase, mUIBase->zZEffect, EffectManage::effect_build_idle, 0.5f, !IsWorking() && !IsDone());
  if (SceneObject* work = mUIBase->Producting()) work->SetActive(trains);
  commonQueue->iconBuildngQueue->SetActive(!isNormal);
  IconTrain->SetActive(trains);
  armyIconTips->SetActive(IsDone());
  if (trains) ShowTroops(*IconTrain, *m_QueueMsg);
  if (IsDone()) ShowTroops(*armyIcon, *m_QueueMsg);
}

void Tip_ResBuilding::SecUpdate() {
  BuildingTips::SecUpdate();
  auto* producer = dynamic_cast<ResourceBuilding*>(m_BaseBuild.Get());
  if (!producer || !mUIBase) return;
  const double grown = producer->Grown(), most = static_cast<double>(producer->MaxProduceNum());
  resIcon->SetSprite(RewardIds::GetResourceIconByType(producer->ResType()));
  // Turns yellow only once the store is full.
  resIconBack->SetSprite(grown < most ? "bub_cl_white" : "bub_cl_yellow");
  // HasHarvest decides when there is enough to collect; the level keeps the bubble away from
  // anything not built.
  Call(resIconTips, producer->HasHarvest() && Level() > 0);
  ShowEffect(mUIBase, mUIBase->yieldEffect, EffectManage::effect_building_farm, 0.3f, producer->IsBoosted());
  // Only food has a model that grows. With room for 1000, 400 shows stage 0, 500 stage 1 and 1000
  // stage 2.
  if (producer->ResType() == RewardIds::FOOD)
    mUIBase->ShowFoodModel(grown < most / 2 ? 0 : grown < most ? 1 : 2);
}

void Tip_Heal::SecUpdate() {
  BuildingTips::SecUpdate();
  if (!m_BaseBuild) return;
  // The queue may also be the builder's, so its type is checked before the bar shows the healing
  // icon.
  const bool heals = IsWorking() && m_QueueMsg->type == UserQueue::HOSPITAL;
  iconHealGa->SetActive(heals);
  commonQueue->iconBuildngQueue->SetActive(!heals);
  ShowEffect(mUIBase, hostipalingEffect, EffectManage::effect_build_hospital, 0.5f, heals);
  GetHealArmyTips->SetActive(IsDone());
  // At most one of the two bubbles shows: healed troops are collected first, and the wounded are
  // pointed out only when no queue is running or finished.
  HaveWoundedArmyTips->SetActive(!IsWorking() && !IsDone() &&
                                 !UserResource::instance().GetWoundedArmy().empty());
}

void Tip_Wall::SecUpdate() {
  BuildingTips::SecUpdate();
  // Work on the wall hides the repair bubble, which also stops its shaking.
  Call(iconWallRepair, !IsWorking() && UserWall::instance().CanRepairWall());
}

void Tip_Science::SecUpdate() {
  BuildingTips::SecUpdate();
  const bool researches = IsWorking() && m_QueueMsg->type == UserQueue::SCIENCE;
  iconResearch->SetActive(researches);
  commonQueue->iconBuildngQueue->SetActive(!researches);
  // itemId is looked up as a research only when the queue is one. If the row is missing, the icon
  // keeps its last picture.
  auto* research = researches ? ConfigLoader::Row<ConfResearch>(m_QueueMsg->itemId) : nullptr;
  if (research) iconResearch->SetSprite(std::string(research->Icon));
  // The view, or this part of it, may be missing.
  if (SceneObject* work = mUIBase ? mUIBase->Part(EffectManage::effect_build_researching) : nullptr) {
    work->SetActive(researches);
  }
  Call(iconScienceGa, !IsWorking() && Level() > 0);
}

void Tip_RestoreBuilding::SecUpdate() {
  BuildingTips::SecUpdate();
  // The button goes away while the repair runs, so it can't be started twice from here.
  btn->SetActive(m_BaseBuild && !IsWorking());
}

void Tip_RestoreBuilding::RestoreBuilding() {
  UIManager::Open(UIConst::buildingUpgradePanel, m_BaseBuild.Get());
}

// Tells which of the three buttons belongs to this building. SecUpdate shows that one alone, and
// RecaptureBuilding compares against it.
SceneObject* Tip_RecaptureBuilding::GetButton() const {
  if (!m_BaseBuild) return btn;
  return m_BaseBuild->IsType(BuildingType::MOB_CAMP)      ? btn1
         : m_BaseBuild->IsType(BuildingType::GUNNER_CAMP) ? btn2
                                                          : btn;
}

void Tip_RecaptureBuilding::SecUpdate() {
  BuildingTips::SecUpdate();
  // Level() is 0 without a building, so all three are then hidden, as they are once the building
  // is won back and its level is no longer below 0.
  for (SceneObject* button : {btn, btn1, btn2}) button->SetActive(button == GetButton() && Level() < 0);
}

void Tip_RecaptureBuilding::RecaptureBuilding() {
  // The two camps with a button of their own send no request from here.
  if (m_BaseBuild && GetButton() == btn) CityManager::instance().BuildingRecaptureRequest(m_BaseBuild->id);
}

void Tip_DestroyMonsterBuilding::SecUpdate() {
  BuildingTips::SecUpdate();
  // Without the panel a tap would have nothing to open, so the picture is hidden.
  equipment->SetActive(UIManager::HasPanel(UIConst::selectDestroyMonsterBuilding));
}

void Tip_DestroyMonsterBuilding::DestroyMonsterBuilding() {
  UIManager::Open(UIConst::selectDestroyMonsterBuilding, m_BaseBuild.Get());
}

void Tip_Monster::Init(SceneObject* target, const Value& building) {
  // Must come first, as it sets the building that OpenWildShootingPanel reads later.
  BuildingTips::Init(target, building);
  bubble->SetActive(UIManager::HasPanel(UIConst::wildShootingSelectMonsterPanel));
  auto* monster = building.As<MonsterBuilding>();
  if (!monster) return;
  auto* row = monster->MonsterData();
  // Chosen once, when the tip is tied to its monster. Type 1 gets boss2; every other type, or a
  // missing row, gets boss1.
  icon->SetSprite(row && row->type == 1 ? "boss2" : "boss1");
}

void Tip_Monster::OpenWildShootingPanel() {
  if (auto* monster = dynamic_cast<MonsterBuilding*>(m_BaseBuild.Get()))
    UIManager::Open(UIConst::wildShootingSelectMonsterPanel, monster);
}
