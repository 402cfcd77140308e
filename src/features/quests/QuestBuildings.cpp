// Quests that are done in the city: the building comes to the middle, its ring opens, and the button to press
// is pointed at.
#include "city/BuildingKinds.h"
#include "city/CityManager.h"
#include "city/WildPoint.h"
#include "city/panels/BuildingListPanel.h"
#include "city/ring/BuildingFunctionPanel.h"
#include "city/view/CityCameraController.h"
#include "city/view/HomeMap.h"
#include "core/GameUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/quests/QuestTargets.h"
#include "features/quests/UserMission.h"
#include "features/ranger/RangerManager.h"
#include "features/tutorial/GuidePanel.h"
#include "player/UserQueue.h"
#include "ui/UIManager.h"

namespace {

using Trip = const QuestTrip&;
using Target = QuestTargets::Target;
using State = UserQueueMsg::QueueState;

// What the player can build himself: the types up to the hospital.
constexpr int kLastOwnType = BuildingType::HOSPITAL;

CityManager& City() {
  return CityManager::instance();
}

// Callers take null to mean that the player has none of the type.
BaseBuilding* Highest(int type) {
  return City().GetMaxBuildByType(type);
}

// The first, in the order in which they came, of those with the highest level (sign 1) or the lowest (-1).
template<class Condition>
BaseBuilding* Best(int sign, Condition fits) {
  // Only a strictly better one replaces the best, so the first of equals stays. For levels 3, 5, 5
  // the sign 1 gives the first 5; with -1 the comparison is of -3 and -5, which gives the 3.
  // Buildings without data are passed over, so conditions and callers may read BuildData()
  // unchecked.
  BaseBuilding* best = nullptr;
  for (const auto& [id, building] : City().MyAllBuildings()) {
    if (!building || !building->BuildData() || !fits(*building)) continue;
    if (!best || sign * building->BuildData()->Level > sign * best->BuildData()->Level) best = building.get();
  }
  return best;
}

template<class Condition>
BaseBuilding* First(Condition fits) {
  // The same filter as in Best, so a condition may read BuildData() here too.
  for (const auto& [id, building] : City().MyAllBuildings()) {
    if (building && building->BuildData() && fits(*building)) return building.get();
  }
  return nullptr;
}

// The types from the sawmill on follow the order of the resources from wood to ore, so the
// resource after wood gives the type after the sawmill. Anything outside that range counts as food
// and gives the farm.
int ProducerOf(int resource) {
  const bool hasOwn = resource >= RewardIds::WOOD && resource <= RewardIds::ORE;
  return hasOwn ? BuildingType::SAWMILL + resource - RewardIds::WOOD
                : static_cast<int>(BuildingType::FARMLAND);
}

// A job that has ended but is still queued is returned as well; callers that care must look for
// END themselves.
UserQueueMsg* WorkIn(const BaseBuilding& building) {
  UserQueueMsg* queue = UserQueue::instance().GetUserQueueMsgByBaseBuilding(&building);
  return queue && queue->GetState() != State::DIE ? queue : nullptr;
}

UserQueueMsg* Processing(int queueType) {
  for (UserQueueMsg* queue : UserQueue::instance().QueueList(queueType)) {
    if (queue->GetState() == State::PROCESSING) return queue;
  }
  return nullptr;
}

// ---- steps

void TellMissing(int type) {
  // A type without a row in the tables is passed over silently.
  auto* row = CityManager::GetBuildDataByType(type);
  if (row) UIManager::Tell("build_need_tips", Language::GetLang(row->Name));
}

void FocusOn(Vector3 point) {
  constexpr float kSeconds = 0.2f;
  // Without a city camera the view just stays where it is.
  if (CityCameraController::Instance)
    CityCameraController::Instance->MoveToTransCenter(point, true, kSeconds);
}

BuildingFunctionPanel* Ring() {
  return UIManager::instance().Get<BuildingFunctionPanel>(UIConst::buildingFunctionPanel);
}

// As if the player tapped it. A tap on a farm with a harvest only collects that, but the quest needs the
// ring.
void Select(BaseBuilding& building) {
  HomeMap* map = HomeMap::instance;
  // The building chosen before is let go first, unless it is this very one.
  if (map && map->curBuilding && map->curBuilding != &building) map->curBuilding->Select(false);
  building.Click();
  // The ring may still belong to another building, so it isn't enough that it exists: its data
  // must be this building. Otherwise the ring is opened directly.
  const bool isOpen = Ring() && Ring()->Data() == &building;
  if (!isOpen && building.UICompent) building.UICompent->ShowFuntionBtns();
}

// Callers make sure of ReachCity first. The ring is open only after Select, which is why
// PointAtButton comes after a visit.
void Visit(Trip trip, BaseBuilding& building) {
  trip.CloseSelf();
  FocusOn(building.GetMovingPos());
  Select(building);
}

void PointAt(const BaseBuilding& building) {
  if (building.UICompent) GuidePanel::ShowGuid(building.UICompent->object, true);
}

// A button of the ring; where it isn't offered, the building if one is given.
void PointAtButton(std::string_view name, const BaseBuilding* otherwise = nullptr) {
  // Looks only in the ring that is open now, so the building must have been selected before. With
  // neither the button nor another building to fall back on, nothing is pointed at.
  BuildingFunctionPanel* ring = Ring();
  Button* button = ring ? ring->ButtonOf(name) : nullptr;
  if (button) return GuidePanel::ShowGuid(button->object, true);
  if (otherwise) PointAt(*otherwise);
}

// A bubble over the building, or the building while it has none at all.
void PointAtTip(const BaseBuilding& building, std::string_view part) {
  BaseUIBuilding* view = building.UICompent;
  if (!view || !view->tipUI()) return PointAt(building);
  // A bubble that lacks the part gets no pointer, and the building doesn't stand in for it.
  if (SceneObject* bubble = GameUtils::GetTranformChildByName(view->tipUI()->object, part)) {
    GuidePanel::ShowGuid(bubble, true);
  }
}

// A job that is nearly done is finished for free, any other with speed-ups if the player has some.
void HurryUp(BaseBuilding& building, UserQueueMsg& queue) {
  // No time left to pay for means that the bubble over the building finishes the job, so the ring
  // isn't opened.
  if (queue.GetRealEndTime() <= 0) return PointAtTip(building, "freeTips");
  const bool hasSpeedUps = !queue.GetOwnSpeedUpItem().empty();
  Select(building);
  // Without speed-ups the ring is open, but nothing is pointed at.
  if (hasSpeedUps) PointAtButton("BtnSpeedUp", &building);
}

// ---- kinds

// To a building, whichever the function finds; `type` names what is missing when there is none.
void Lead(Trip trip, BaseBuilding* building, int type, std::string_view button = {}) {
  // The building was looked up by the caller before this check, so when the city can't be reached
  // the result is dropped without a word.
  if (!trip.ReachCity()) return;
  if (!building) return TellMissing(type);
  Visit(trip, *building);
  PointAtButton(button, building);
}

// The search runs at each trip, not when the table is built, so it finds the buildings of that
// moment. The button's name is kept as a view and must outlive the table, as literals do.
Target House(int type, std::string_view button = {}) {
  return [=](Trip trip) { Lead(trip, Highest(type), type, button); };
}

void VisitLady(Trip trip) {
  const int level = Parameters::Int("BeautyUnlock", 0);
  // No castle at all is treated like one that is too low: the player is told the level that is
  // needed.
  if (!Highest(BuildingType::CASTLE) || City().GetCastleLevel() < level) {
    return UIManager::Tell("buildingList_tip_1", level);
  }
  Lead(trip, Highest(BuildingType::DRUNKERY), BuildingType::DRUNKERY, "BtnGirl");
}

void Build(Trip trip, int type) {
  if (!trip.ReachCity()) return;
  trip.CloseSelf();
  // What lies in ruins is built up where it stands; the list has no other to offer.
  BaseBuilding* standing = Highest(type);
  // Level 0 marks a ruin. With none standing, or one that is already built, the list is opened at
  // the type.
  if (!standing || standing->BuildData()->Level > 0) return BuildingListPanel::OpenUI(type);
  FocusOn(standing->GetMovingPos());
  PointAtTip(*standing, "btn");
}

void Upgrade(Trip trip) {
  constexpr int kLearned = 9;  // castles above it know how to hurry
  BaseBuilding* building = Highest(trip.parm1);
  if (!trip.ReachCity()) return;
  if (!building) return TellMissing(trip.parm1);
  trip.CloseSelf();
  FocusOn(building->GetMovingPos());
  if (UserQueueMsg* queue = WorkIn(*building)) {
    const bool isFree = queue->GetRealEndTime() <= 0;
    // Work that still takes time is hurried only up to castle level 9 and only while it runs. With
    // castle 10, or once the job has ended, the pointer goes to the building alone. A job that can
    // be finished for free goes to HurryUp at any level.
    if (!isFree && (queue->GetState() == State::END || City().GetCastleLevel() > kLearned)) {
      return PointAt(*building);
    }
    return HurryUp(*building, *queue);
  }
  Select(*building);
  PointAtButton("BtnUpgrade", building);
}

// Here parm1 is a row of the army table, and the kind of camp follows from that row; parm2 is the
// number to train.
void Train(Trip trip) {
  auto* army = ConfigLoader::Row<ConfArmy>(trip.parm1);
  if (!army) return;
  const int type = CityManager::BuildTypeByArmy(army->ArmyType);
  BaseBuilding* camp = Highest(type);
  if (!trip.ReachCity()) return;
  trip.CloseSelf();
  if (!camp) return BuildingListPanel::OpenUI(type);
  FocusOn(camp->GetMovingPos());
  if (UserQueueMsg* queue = WorkIn(*camp)) {
    // Finished troops are waiting to be fetched, so the pointer goes to their bubble; a running
    // job is hurried.
    return queue->GetState() == State::END ? PointAtTip(*camp, "armyIconTips") : HurryUp(*camp, *queue);
  }
  Select(*camp);
  BuildingFunctionPanel* ring = Ring();
  // The quest's army and number are set on the ring only when it offers training, and before its
  // button is pointed at.
  if (ring && ring->ButtonOf("BtnTraining")) {
    ring->TrainArmyID = trip.parm1;
    ring->TrainArmyNum = trip.parm2;
  }
  PointAtButton("BtnTraining", camp);
}

// Unlike in Train, parm1 is the kind of army itself. A missing camp is only told of, and the
// building list stays closed.
void TrainKind(Trip trip) {
  const int type = CityManager::BuildTypeByArmy(trip.parm1);
  BaseBuilding* camp = Highest(type);
  if (!trip.ReachCity()) return;
  if (!camp) return TellMissing(type);
  trip.CloseSelf();
  FocusOn(camp->GetMovingPos());
  if (UserQueueMsg* queue = WorkIn(*camp)) return HurryUp(*camp, *queue);
  Select(*camp);
  PointAtButton("BtnTraining");
}

void TrainAny(Trip trip) {
  if (!trip.ReachCity()) return;
  auto isCamp = [](BaseBuilding& building) { return dynamic_cast<ArmyBuilding*>(&building) != nullptr; };
  // Idle means not training at this moment: a camp whose troops are ready but not fetched still
  // counts.
  auto isIdle = [&](BaseBuilding& building) {
    UserQueueMsg* queue = isCamp(building) ? WorkIn(building) : nullptr;
    return isCamp(building) && !(queue && queue->GetState() == State::PROCESSING);
  };
  BaseBuilding* idle = Best(1, isIdle);
  // The highest idle camp is preferred even to a higher busy one. When all are busy, the highest
  // of them is shown with its speed-up button.
  BaseBuilding* camp = idle ? idle : Best(1, isCamp);
  if (!camp) return;
  Visit(trip, *camp);
  PointAtButton(idle ? "BtnTraining" : "BtnSpeedUp", camp);
}

void Boost(Trip trip) {
  const int type = ProducerOf(trip.parm1);
  BaseBuilding* best = nullptr;
  bool hasAny = false;
  for (const auto& [id, building] : City().MyAllBuildings()) {
    auto* producer = dynamic_cast<ResourceBuilding*>(building.get());
    if (!producer || !producer->IsType(type)) continue;
    // Set before the boosted ones are skipped, so that having no such building and having all of
    // them boosted lead to different messages.
    hasAny = true;
    // An end that lies ahead means that the boost is still running.
    if (producer->EffectTime >= TimeUtils::GetCurrentTimeSec()) continue;
    // Of equal levels the last one wins, unlike in Best: of two farms at level 7 the later one is
    // shown.
    if (!best || producer->BuildData()->Level >= best->BuildData()->Level) best = producer;
  }
  if (!hasAny) return TellMissing(type);
  if (!trip.ReachCity()) return;
  if (!best) return UIManager::Tell("mission_tip_1");
  Visit(trip, *best);
  PointAt(*best);
}

void Produce(Trip trip) {
  if (!trip.ReachCity()) return;
  BaseBuilding* best = Best(1, [&](BaseBuilding& building) {
    auto* producer = dynamic_cast<ResourceBuilding*>(&building);
    // A parm1 of 0 takes producers of every resource.
    return producer && (trip.parm1 == 0 || producer->ResType() == trip.parm1);
  });
  Lead(trip, best, ProducerOf(trip.parm1), "BtnSpeedUp");
}

void Research(Trip trip) {
  BaseBuilding* institute = Highest(BuildingType::RESEARCH_INSTITUTE);
  if (!trip.ReachCity()) return;
  trip.CloseSelf();
  if (!institute) return BuildingListPanel::OpenUI(BuildingType::RESEARCH_INSTITUTE);
  FocusOn(institute->GetMovingPos());
  Select(*institute);
  // The button is pointed at without a building to fall back on, so a ring that didn't open is
  // dealt with here.
  if (!Ring()) return PointAt(*institute);
  UserQueueMsg* queue = WorkIn(*institute);
  // Speeding up is offered only while research runs; a job that has ended leads to the science
  // button like an idle institute.
  PointAtButton(queue && queue->GetState() == State::PROCESSING ? "BtnSpeedUp" : "BtnScience");
}

void ShowFrontier(Trip trip) {
  constexpr Vector3 kPoint{26, 0, 60};
  if (!trip.ReachCity()) return;
  trip.CloseSelf();
  FocusOn(kPoint);
}

// The building that a job of one of these types goes on in.
BaseBuilding* AtWork(std::initializer_list<int> queueTypes) {
  // The types are searched in the order given, and the first running job whose building is found
  // decides. Jobs without a building are passed over.
  for (int type : queueTypes) {
    for (UserQueueMsg* queue : UserQueue::instance().QueueList(type)) {
      BaseBuilding* building =
          queue->GetState() == State::PROCESSING ? City().Building(queue->targetId) : nullptr;
      if (building) return building;
    }
  }
  return nullptr;
}

// Relies on the numbers of the building types: a new type that the player can build must not lie
// above the hospital.
bool IsOwnType(BaseBuilding& building) {
  return building.BuildData()->BuildingType <= kLastOwnType;
}

void Construct(Trip trip) {
  BaseBuilding* building = AtWork({UserQueue::BUILDING});
  // With nothing under construction, the highest building that the player could have built himself
  // is shown.
  if (!building) building = Best(1, IsOwnType);
  if (!trip.ReachCity() || !building) return;
  Visit(trip, *building);
  PointAt(*building);
}

void ShowTraining(Trip trip) {
  BaseBuilding* camp = AtWork({UserQueue::GUNNER_TRAINING, UserQueue::MOB_TRAINING, UserQueue::RIDER_TRAINING,
                               UserQueue::RIFLEMAN_TRAINING});
  // When no camp is training, the highest mob camp is shown.
  Lead(trip, camp ? camp : Highest(BuildingType::MOB_CAMP), BuildingType::MOB_CAMP);
}

void UpgradeAny(Trip trip) {
  constexpr int kUpgrade[] = {2};
  // A main quest found for 2, the kind that the table below leads to Upgrade, takes over with its
  // own way there. The rest runs only when there is none.
  if (auto* next = UserMission::GetMainQuest(UserMission::instance().MainMission->id, kUpgrade)) {
    return std::make_shared<QuestInfo>(QuestInfo::Main, next->Id)->GoTo();
  }
  BaseBuilding* last = nullptr;
  for (const auto& [id, building] : City().MyAllBuildings()) {
    auto* row = building ? building->BuildData() : nullptr;
    // Each match replaces the one before, so the last building below its highest level is taken,
    // whatever its level.
    if (row && row->Level < CityManager::GetBuildingMaxLevelInExcel(row->BuildingType)) last = building.get();
  }
  if (!trip.ReachCity()) return;
  if (!last) return UIManager::Tell("mission_maxbuilding_tip");
  Visit(trip, *last);
  PointAtButton("BtnUpgrade", last);
}

// Buildings that are in the player's way, or not his yet.
void Regain(Trip trip, BaseBuilding* building, const std::function<void(BaseBuilding&)>& point) {
  if (!trip.ReachCity()) return;
  if (!building) return UIManager::Tell("no_builds_del");
  Visit(trip, *building);
  // Comes after the visit, as PointAtRemoval needs the ring that the visit opens.
  point(*building);
}

void PointAtRemoval(BaseBuilding&) {
  PointAtButton("btnBuilding_del");
}

void Restore(Trip trip) {
  // Takes the first building marked for recovery that the city also allows to be put down.
  BaseBuilding* ruin = First([](BaseBuilding& building) {
    return building.BuildData()->Recovery == 1 && City().CanPutDown(&building);
  });
  Regain(trip, ruin, PointAtRemoval);
}

void Remove(Trip trip) {
  // Here parm1 is the id of one building, as in DefeatMonster, while Recapture takes it as a type.
  Regain(trip, City().GetBuildingById(trip.parm1), PointAtRemoval);
}

void Recapture(Trip trip) {
  BaseBuilding* lost = First([&](BaseBuilding& building) { return building.IsType(trip.parm1); });
  Regain(trip, lost, [](BaseBuilding& building) { PointAtTip(building, "btn"); });
}

void DefeatMonster(Trip trip) {
  Regain(trip, City().GetBuildingById(trip.parm1),
         [](BaseBuilding& building) { PointAtTip(building, "equipment"); });
}

// Whatever runs.
void SpeedUp(Trip trip) {
  if (!trip.ReachCity()) return;
  // Construction comes before all other jobs. If its building isn't found, the trip ends here and
  // no other job is tried.
  if (UserQueueMsg* queue = Processing(UserQueue::BUILDING)) {
    BaseBuilding* building = City().Building(queue->targetId);
    if (!building) return;
    Visit(trip, *building);
    return PointAtButton("BtnSpeedUp");
  }
  constexpr std::pair<int, int> kPlaces[] = {
      {UserQueue::RIFLEMAN_TRAINING, BuildingType::RIFLEMAN_CAMP},
      {UserQueue::GUNNER_TRAINING, BuildingType::GUNNER_CAMP},
      {UserQueue::MOB_TRAINING, BuildingType::MOB_CAMP},
      {UserQueue::RIDER_TRAINING, BuildingType::RIDER_CAMP},
      {UserQueue::SCIENCE, BuildingType::RESEARCH_INSTITUTE},
      {UserQueue::HOSPITAL, BuildingType::HOSPITAL},
  };
  // The order of the table is the order of preference: a running training of riflemen is shown
  // before research.
  for (auto [queueType, type] : kPlaces) {
    if (!Processing(queueType)) continue;
    if (BaseBuilding* building = Highest(type)) {
      Visit(trip, *building);
      PointAtButton("BtnSpeedUp");
    }
    // The first running job settles it even if no building of its type is found, so the advice to
    // upgrade below is for players with nothing running.
    return;
  }
  // Nothing runs, so there is nothing to speed up; the lowest building is offered for an upgrade,
  // which starts a job.
  if (BaseBuilding* lowest = City().GetMinBuildByType()) {
    Visit(trip, *lowest);
    PointAtButton("BtnUpgrade");
  }
}

// So many buildings of a type, each of a level: the one that is nearest to it first, then the others.
void RaiseSeveral(Trip trip) {
  if (trip.parm3 < 1) return Log::Info(Text::Format("#Mission Type:{0} 尚未实现！", trip.kind));
  if (!trip.ReachCity()) return;
  trip.CloseSelf();
  auto isOne = [&](BaseBuilding& building) { return building.IsType(trip.parm1); };
  BaseBuilding* building = Best(1, isOne);
  if (!building) return BuildingListPanel::OpenUI(trip.parm1);
  // For three buildings of level 10: if the highest has level 8, that one is raised. If it has
  // level 12 but there are only two, the list offers another. With three or more, the lowest is
  // raised.
  if (building->BuildData()->Level >= trip.parm3) {
    if (City().GetBuildingCountByType(trip.parm1) < trip.parm2) return BuildingListPanel::OpenUI(trip.parm1);
    building = Best(-1, isOne);
  }
  Visit(trip, *building);
  PointAtButton("BtnUpgrade", building);
}

void GotoRanger(Trip trip) {
  if (!RangerManager::IsRangerMainSwitch() || !trip.ReachCity()) return;
  // The ranger's button is looked for at the wishing well first, and at the ranger's own building
  // only when there is no well.
  BaseBuilding* home = Highest(BuildingType::WISHING_WELL);
  if (!home) home = Highest(BuildingType::RANGER);
  if (!home) return TellMissing(BuildingType::RANGER);
  Visit(trip, *home);
  PointAtButton("BtnRanger", home);
}

void GotoShot(Trip trip) {
  if (!trip.ReachCity()) return;
  trip.CloseSelf();
  // The quest's window is closed by now, so without the point the player simply ends up in the
  // city.
  if (!WildPoint::instance) return Log::Warning("wildPoint null");
  FocusOn(WildPoint::instance->object->Position());
}

// Leads from the kinds of quest to their steps; several kinds may share one. What parm1 to parm3
// mean depends on the kind: a building type for 1 and 2, a row of the army table for 3, a
// building's id for 89 and 91.
const QuestTargets targets{
    {{1}, [](Trip trip) { Build(trip, trip.parm1); }},
    {{25}, [](Trip trip) { Build(trip, BuildingType::ROAD_1); }},
    {{2}, Upgrade},
    {{3}, Train},
    {{4, 62}, House(BuildingType::DRUNKERY, "BtnHero")},
    {{5},
     [](Trip trip) {
       // Goes to the lowest producer of the resource, where Produce takes the highest, and names
       // no button.
       const int type = ProducerOf(trip.parm1);
       Lead(trip, City().GetMinBuildByType(type), type);
     }},
    {{7}, Boost},
    {{10, 11, 37, 38}, House(BuildingType::HOSPITAL)},
    {{14, 35, 45, 46}, Research},
    {{19}, House(BuildingType::MARKET)},
    {{20}, House(BuildingType::WISHING_WELL, "BtnWishingWell")},
    {{24, 40, 64}, House(BuildingType::BLACKSMITH, "Btn_Equipment")},
    {{26, 70}, VisitLady},
    {{28}, ShowFrontier},
    {{34}, Construct},
    {{36}, ShowTraining},
    {{44}, UpgradeAny},
    {{47}, TrainKind},
    {{60}, Restore},
    {{89}, Remove},
    {{65}, Produce},
    {{66}, SpeedUp},
    {{68}, TrainAny},
    {{69}, RaiseSeveral},
    {{78}, GotoRanger},
    {{79}, GotoShot},
    {{88, 90}, Recapture},
    {{91}, DefeatMonster},
};

}  // namespace
