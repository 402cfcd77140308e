#include "city/CityManager.h"
#include "city/view/CityCameraController.h"
#include "city/view/HomeMap.h"
#include "data/tables/EquipmentTables.h"
#include "data/tables/PlayerTables.h"
#include "engine/drawing/Camera.h"
#include "net/ProtoDef.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "player/UserState.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/requests/Work.h"
#include "standin/rules/TroopRules.h"
#include "tests/monkey/Hand.h"
#include "tests/monkey/Lesson.h"
#include "tests/monkey/Play.h"
#include "ui/UIManager.h"

namespace {

// Reads the level from the command's words and hands it on, as text, to the command "building" for
// one id after another.
std::string BuildAll(Player& player, std::istringstream& words) {
  std::string level;
  words >> level;
  // The ids are copied first, so that the loop doesn't walk through the list that the command may
  // change.
  std::vector<int64_t> ids;
  for (const pb::UserBuildingMsg& building : player.state.buildinglist().buildinglist()) {
    ids.push_back(building.id());
  }
  for (int64_t id : ids) Command::Run(player, Concat("building ", id, ' ', level));
  for (const pb::UserArmyMsg& army : player.state.armylist().armylist()) player.Give(army.armyid(), 20'000);
  return "ok";
}
const Command grown{"grown", "grown 20: the whole city has that level, with troops to match", BuildAll};

// Sends a request through the server's own handler, in serialized form as from a client, so that
// the usual rules and costs apply. A Refusal is swallowed, which lets callers try a whole table
// and keep what was accepted; other exceptions pass through.
template<class Request>
void Order(Player& player, int opcode, const Request& request) {
  try {
    (*Requests::Find(opcode))(player, request.SerializeAsString());
  } catch (const Refusal&) {  // the queue is at work, or this can't be done yet
  }
}

// One thing after another is ordered until each queue has something to do.
std::string BeginWork(Player& player, std::istringstream& words) {
  constexpr int kTrained = 500;
  // The wounded of all kinds are gathered here and go into one order after the loop, since
  // separate orders would compete for the same queue.
  pb::BuildingReqMsg patients;
  for (const auto& [id, troop] : TroopRules::Get().troops) {
    pb::BuildingReqMsg order;
    order.mutable_item1()->set_itemid(id);
    order.mutable_item1()->set_itemcount(kTrained);
    Order(player, ProtoDef::C2S_BUILDING_TRAINARMY, order);
    // The troop has been ordered by now; this skips just its part in the healing.
    if (player.Army(id).wounded() < 1) continue;
    pb::ItemSpecMsg& wounded = *patients.add_itemlist();
    wounded.set_itemid(id);
    wounded.set_itemcount(player.Army(id).wounded());
  }
  Order(player, ProtoDef::BUILDING_HEALARMY, patients);
  // Works for tables whose rows have an Id: the rows are tried in turn, and those that are refused
  // change nothing here.
  auto orderRows = [&](int opcode, const auto& rows) {
    for (const auto& row : rows) {
      pb::BuildingReqMsg order;
      order.set_itemid(row.Id);
      Order(player, opcode, order);
    }
  };
  orderRows(ProtoDef::C2S_BUILDING_SCIENCERESEARCH, ServerTable<ConfResearch>().dict);
  orderRows(ProtoDef::EQUIP_BUILD, ServerTable<ConfEquipment>().dict);
  // A copy, because an accepted upgrade changes the building list in the player's state.
  const pb::UserBuildingList buildings = player.state.buildinglist();
  for (const pb::UserBuildingMsg& building : buildings.buildinglist()) {
    pb::BuildingReqMsg order;
    order.set_id(building.id());
    Order(player, ProtoDef::BUILDING_UPGRADE, order);
  }
  // Without a number the queues keep their own finishing times.
  if (int64_t left = 0; words >> left) {
    for (pb::UserQueueMsg& queue : *player.state.mutable_queuelist()->mutable_queuelist()) {
      // Takes off what exceeds the wanted rest: with 3600 seconds to go and "busy 60", 3540 are
      // cut and 60 remain.
      if (!Work::Idle(queue)) Work::Shorten(player, queue, queue.finishtime() - player.now - left);
    }
  }
  return "ok";
}
const Command busy{"busy", "busy 60: from the next login on all queues work, for another minute", BeginWork};

// Reports what the client knows as named groups of numbers. Empty entries are mostly left out, so
// that an item or army at zero gives the same account as one that was never mentioned.
void Hold(Held& held) {
  for (const auto& [id, amount] : UserResource::instance().Resource()) held(Concat("resource ", id), amount);
  for (const auto& [id, item] : UserResource::instance().Items()) {
    if (item.ItemAmout) held(Concat("item ", id), item.ItemAmout);
  }
  for (const auto& [id, army] : UserResource::instance().Armys()) {
    // The sum is zero when no soldier of this kind is free, marching, wounded, healing or
    // training.
    if (army.freeCount + army.march + army.wounded + army.healing + army.training == 0) continue;
    held(Concat("army ", id), army.freeCount, army.march, army.wounded, army.healing, army.training);
  }
  for (const auto& [id, building] : CityManager::instance().MyAllBuildings()) {
    if (building && id != 1) {
      held(Concat("building ", id), building->buildingConfigID, building->pos, building->state);
    }
  }
  for (const UserQueueMsg* queue : UserQueue::instance().QueueList(0)) {
    // Item 0 marks a queue without work.
    if (queue->itemId == 0) continue;
    held(Concat("queue ", queue->qid), queue->itemId, queue->targetId, queue->finishTime, queue->amount);
  }
  for (const auto& [id, state] : UserState::instance().StateValues()) {
    constexpr int kWhileComparing = 60;  // it may end
    // A state that ended between two accounts would make them differ, although nothing is wrong.
    if (state.IsAlive() && state.GetEndTime() > kWhileComparing)
      held(Concat("state ", id), state.effectValue, state.endTime);
  }
}

// A tap on one of the buildings.
void Visit() {
  // These are Refs, which turn null when their object goes, so a view that disappears during the
  // step below is noticed.
  std::vector<Ref<BaseUIBuilding>> views;
  if (HomeMap::instance) {
    for (const auto& [id, view] : HomeMap::instance->CurMapBuildings()) views.push_back(view);
  }
  if (views.empty() || !CityCameraController::Instance) return;
  const Ref<BaseUIBuilding> view = Play::OneOf(views);
  if (!view) return;
  CityCameraController::Instance->MoveToTransCenter(view->object->Position(), true, 0);
  // The camera has been moved; a frame passes before the building's place on the screen is worked
  // out.
  Play::Step();
  Camera* camera = view ? Camera::OfLayer(view->object->Layer()) : nullptr;
  if (camera) Hand::Tap(Vector2(camera->WorldToScreen(view->object->Position())));
}

void Open(UIDataInfo& panel) {
  UIManager::instance().OpenUI(panel);
}

// The buttons over the first building of a type.
void OpenRing(int type) {
  if (!HomeMap::instance || !CityCameraController::Instance) return;
  for (const auto& [id, view] : HomeMap::instance->CurMapBuildings()) {
    // A view can be there without a building in the manager; it is passed over.
    const BaseBuilding* building = view ? CityManager::instance().Building(id) : nullptr;
    if (!building || !building->IsType(type)) continue;
    CityCameraController::Instance->MoveToTransCenter(view->object->Position(), true, 0);
    // Leaves after the first match. If the city has no building of this type, nothing opens.
    return view->ShowFuntionBtns();
  }
}

// Runs while globals are being set up, so it takes the addresses of the panels and reads nothing
// from them; they are opened when a way is called.
std::vector<std::function<void()>> Ways() {
  std::vector<std::function<void()>> ways;
  // The cast gives the wall's panel the same pointer type as the others, which the braced list
  // needs.
  for (UIDataInfo* panel :
       {&UIConst::bagPanel, &UIConst::hospitalPanel, static_cast<UIDataInfo*>(&UIConst::wallPanel),
        &UIConst::BuffPanel, &UIConst::BankPanel, &UIConst::GameSettingPanel, &UIConst::StatueMainPanel}) {
    ways.push_back([panel] { Open(*panel); });
  }
  // Covers the whole range of type numbers, also those without a building, for which OpenRing does
  // nothing.
  for (int type = BuildingType::CASTLE; type <= BuildingType::RANGER; ++type) {
    ways.push_back([type] { OpenRing(type); });
  }
  return ways;
}

// The lines for middling and rich are commands separated by semicolons; the last of them, grown,
// is the one defined above.
const Lesson city{{.open = Ways(),
                   .visit = Visit,
                   .middling = "add gold 50000; add food 9000000; add wood 9000000; add item all; grown 8",
                   .rich = "add gold 5000000; add food 900000000; add wood 900000000; add stone 900000000; "
                           "add iron 900000000; add item all; grown 20",
                   .events = {"add gold 20000", "add item all", "skip 3000"},
                   .held = Hold}};

}  // namespace
