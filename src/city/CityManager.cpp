/*
 * Keeps the player's city in step with the server. Requests go out from here, and the listeners
 * set up at the start apply replies and pushes to the building objects and the cells they cover.
 * Building, upgrading and moving take effect when their packets arrive, not when they are asked
 * for; recapturing and restoring apply the reply in their own callback. A login brings the whole
 * list, against which the known buildings are matched by id, while later messages change single
 * buildings or add a new one.
 */
#include "city/CityManager.h"

#include <array>
#include <set>
#include <utility>

#include "city/BuildingKinds.h"
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "engine/script/ScriptClass.h"
#include "engine/values/Log.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/UserQueue.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "sdk/SDKManager.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/Travel.h"

REGISTER_COMPONENT(CityManager)
SCRIPT_CLASS(CityManager, instance, Building, OfType, GetBuildingCountByType, GetBuildingLevel,
             GetMaxBuildByType, GetCastleLevel, GetBuildingById, GetAllowBuildCountByType,
             GetNeedCastleLevelByType, BuildingBuildRequest, BuildingUpgradeRequest, BuildingCancelRequest,
             BuildingMoveRequest, BuildingResAddEffectRequest, BuildingUnlockRequest,
             BuildingRecaptureRequest, BuildingRestoreRequest, IsReinforceActice, WorldPointReBuild)

namespace {

// Logged for every update that names an unknown id, not only for moves, although the text speaks
// of a move.
constexpr char kUnknown[] = "找不到服务器通知移动建筑的建筑ID：";

// Only the id is set; the caller adds what its request needs besides.
pb::BuildingReqMsg About(int64_t id) {
  pb::BuildingReqMsg request;
  request.set_id(id);
  return request;
}

void SetCell(pb::BuildingReqMsg& request, Cell cell) {
  request.set_x(cell.x);
  request.set_y(cell.y);
}

// How far players come, for analytics: the levels that a castle leaves.
struct Milestone {
  int level;
  const char* key;
};
constexpr Milestone kMilestones[] = {
    {5, "castle6_levelup"}, {10, "castle11_levelup"}, {14, "castle14_levelup"}, {29, "castle30_levelup"}};

// Has to run before the upgrade is applied, as it compares the level that the castle still has: a
// castle at 5 that asks for 6 sends castle6_levelup. Levels outside the table send nothing.
void TrackCastle(const BaseBuilding* building) {
  if (!building || !building->IsType(BuildingType::CASTLE)) return;
  for (const Milestone& milestone : kMilestones) {
    if (building->BuildData()->Level != milestone.level) continue;
    SDKManager::instance().SDKTrackGameEvent(SDKManager::TRACK_EVENT_TYPE_BATTLE, milestone.key, "1");
  }
}

}  // namespace

void CityManager::OnStart() {
  BaseGameSingleton::OnStart();
  // Asks for the instance at each call, so the hook holds no pointer to this object.
  SDKManager::hooks.castleLevel = [] { return instance().GetCastleLevel(); };
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &CityManager::OnLoginMsg);
  // Decorations are asked for by an opcode of their own, but both replies bring a new building and
  // share a handler.
  Listen(Packet(ProtoDef::BUILDING_BUILD), &CityManager::OnRecvBuildingBuildMsg);
  Listen(Packet(ProtoDef::C2S_BUILDING_BUILDDECORATIONS), &CityManager::OnRecvBuildingBuildMsg);
  Listen(Packet(ProtoDef::BUILDING_UPGRADE), &CityManager::OnRecvBuildingUpgradeMsg);
  Listen(Packet(ProtoDef::BUILDING_MOVE), &CityManager::OnRecvBuildingMoveMsg);
  Listen(Packet(ProtoDef::C2S_BUILDINGS_MOVE), &CityManager::OnBuildsMoveMsg);
  Listen(Packet(ProtoDef::C2S_BUILDING_ADDRESEFFECT), &CityManager::BuildingResAddEffectResponse);
  Listen(Packet(ProtoDef::PUSH_USERBUILDING_MSG), &CityManager::OnPushBuildingMsg);
  Listen(Packet(ProtoDef::PUSH_USERBUILDINGS_MSG), &CityManager::OnRecvBuildingsMsg);
  Listen(Packet(ProtoDef::PUSH_REINFORCE_INFO), &CityManager::OnReinforceInfo);
  Listen(MsgDef::MSG_WALL_DESTORY, &CityManager::OnWallDestroyed);
  Listen(MsgDef::MSG_REAPRESOURCE, &CityManager::OnReapResource);
  Listen(MsgDef::MSG_REAPRESOURCES, &CityManager::OnReapResources);
}

void CityManager::OnDestroy() {
  ClearBuilding();
}

void CityManager::ClearBuilding() {
  // Goes by ids and looks each one up again, so a building that has gone during the walk is passed
  // over.
  for (int64_t id : MyAllBuildings().Keys()) {
    if (BaseBuilding* building = Building(id)) building->DelBuilding(false);
  }
  ClearCells();
}

// The list is the whole city. Buildings that the player had already stay the same objects, so that a new
// login after a lost connection closes none of their panels; what he is placing stays in his hand.
void CityManager::OnLoginMsg(const Message& message) {
  auto* login = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!login) return;
  // The exchange stores the new owner and returns the one before. A different player's city is
  // dropped entirely; for the same player the objects stay and are matched with the list below.
  if (std::exchange(owner, login->gameuid()) != login->gameuid()) ClearBuilding();
  ClearCells();
  // All ids are gathered before anything is removed, since a building may only go once it is known
  // to be nowhere in the list.
  std::set<int64_t> told;
  for (const pb::UserBuildingMsg& entry : login->buildinglist().buildinglist()) told.insert(entry.id());
  for (int64_t id : MyAllBuildings().Keys()) {
    BaseBuilding* building = Building(id);
    // A building still being placed isn't in the server's list, so without the test of its state
    // it would be deleted here.
    if (building && building->state != BuildingState::OnBuilding && !told.contains(id)) {
      building->DelBuilding(false);
    }
  }
  for (const pb::UserBuildingMsg& entry : login->buildinglist().buildinglist()) TakeIn(entry);
  // Read after the list has been taken in, so that analytics gets the castle's new level.
  if (auto* castle = GetMaxBuildByType(BuildingType::CASTLE)) {
    SDKManager::analyticsAttr().baseLevel = castle->level;
  }
  WorldPointReBuild = login->worldpointrebuild() == 1;
}

// Takes a copy, because op is changed before the entry is passed on.
void CityManager::TakeIn(UserBuildingMsg entry) {
  auto* row = GetBuildData(entry.itemId);
  BaseBuilding* known = Building(entry.id);
  // The type has to match too. If the id now belongs to another type, the object can't be updated
  // into it; a new one is made, and Add removes the old one of that id.
  if (known && row && known->IsType(row->BuildingType)) {
    entry.op = OP::NONE;  // what was done to it has been told before
    return known->UpdateByServer(entry);
  }
  // An entry for which no building can be made is left out without a message.
  if (auto made = BaseBuilding::GetNewByType(entry)) PutDownBuilding(Add(std::move(made)));
}

// ---- building and upgrading

void CityManager::BuildingBuildRequest(const BaseBuilding& building, Callback callback) {
  // The ground is checked here first, so that a blocked place is told at once and nothing is sent.
  // The callback isn't called then.
  if (!CanPutDown(&building)) return UIManager::Tell("buildingBuild_2");
  pb::BuildingReqMsg request;
  request.set_itemid(building.buildingConfigID);
  SetCell(request, building.StartPos());
  // The row is there, since CanPutDown refuses a building without one. Any Recovery other than 0
  // picks the opcode for decorations.
  const bool isDecoration = building.BuildData()->Recovery != 0;
  Ask(this, isDecoration ? ProtoDef::C2S_BUILDING_BUILDDECORATIONS : ProtoDef::BUILDING_BUILD, request,
      std::move(callback));
}

// Makes a building of its own from the reply; the one passed to the request isn't added. It is in
// the list and on its cells before MSG_BUILD_NEW goes out, so that listeners can find it both
// ways.
void CityManager::OnRecvBuildingBuildMsg(const Message& message) {
  UserBuildingMsg entry = GameBase::Packet::Read<pb::UserBuildingMsg>(message);
  auto made = entry.id > 0 ? BaseBuilding::GetNewByType(entry) : nullptr;
  if (!made) return;
  BaseBuilding& building = Add(std::move(made));
  PutDownBuilding(building);
  MsgDef::MSG_BUILD_NEW.Send(&building);
}

// Changes nothing on the building itself; the new state comes with OnRecvBuildingUpgradeMsg.
void CityManager::BuildingUpgradeRequest(int64_t id, bool isImmediately, Callback callback) {
  TrackCastle(Building(id));
  pb::BuildingReqMsg request = About(id);
  request.set_isimmediately(isImmediately);
  Ask(this, ProtoDef::BUILDING_UPGRADE, request, std::move(callback));
}

void CityManager::OnRecvBuildingUpgradeMsg(const Message& message) {
  UserBuildingMsg entry = GameBase::Packet::Read<pb::UserBuildingMsg>(message);
  if (BaseBuilding* building = Building(entry.id)) building->UpdateByServer(entry);
}

// Cancels the queue that works on the building, by the queue's own id. Without such a queue
// nothing is sent.
void CityManager::BuildingCancelRequest(int64_t id) {
  UserQueueMsg* queue = UserQueue::instance().GetUserQueueMsgByBaseBuilding(Building(id));
  if (queue) UserQueue::instance().CancelRequest(queue->qid);
}

// Sent without a callback; the answer comes in by the listener for the same opcode.
void CityManager::BuildingResAddEffectRequest(int64_t id, int itemID, bool useGold) {
  AudioManager::instance().PlayEffect(AudioManager::building_add_res_effect);
  pb::BuildingReqMsg request = About(id);
  request.set_itemid(itemID);
  request.set_isimmediately(useGold);
  NetworkService::GameClientSend(ProtoDef::C2S_BUILDING_ADDRESEFFECT, request);
}

void CityManager::BuildingResAddEffectResponse(const Message& message) {
  UserBuildingMsg entry = GameBase::Packet::Read<pb::UserBuildingMsg>(message);
  // A reply without a valid id ends here, so the player is told of the faster production only
  // after a real one.
  if (entry.id <= 0) return;
  if (BaseBuilding* building = Building(entry.id)) building->UpdateByServer(entry);
  UIManager::Tell("resource_speedUp");
}

// ---- moving

void CityManager::BuildingMoveRequest(int64_t id, int pos) {
  pb::BuildingReqMsg request = About(id);
  // pos is a point id, while the request wants the cell's x and y.
  SetCell(request, MapUtil::GetPointByPointId(pos));
  // When the move is refused the building goes back. It is looked up by id then, as it may have
  // been removed while the answer was on its way; the message goes out in either case.
  Ask(this, ProtoDef::BUILDING_MOVE, request, nullptr, [this, id](int) {
    if (BaseBuilding* building = Building(id)) building->TakeMoveBack();
    Dispatcher::Send(MsgDef::MSG_BUILD_MOVEREBACK);
  });
}

void CityManager::OnRecvBuildingMoveMsg(const Message& message) {
  UserBuildingMsg entry = GameBase::Packet::Read<pb::UserBuildingMsg>(message);
  if (entry.id < 1) return;
  BaseBuilding* building = Building(entry.id);
  if (!building) return Log::Error(kUnknown, entry.id);
  // Has to come before the new position is set: the cells to free are worked out from where the
  // building stands now.
  PutUpBuilding(*building);
  // Both positions get the server's cell, so no unfinished move is left over.
  building->pos = building->pos_Moving = MapUtil::GetPointId(entry.x, entry.y);
  building->MoveByServer();
}

void CityManager::BuildingsMoveRequest(const std::vector<BaseBuilding*>& list) {
  pb::MultipleMoveBuildingReq request;
  // The batch outlives the request, so it holds references that are tested before use: a building
  // may go before the answer comes.
  std::vector<Ref<BaseBuilding>> batch;
  for (BaseBuilding* building : list) {
    batch.emplace_back(building);
    // One that is back where it was needs no request and will get no answer, so it takes its cells
    // again here.
    if (building->StartPos() == building->MovingPos()) {
      PutDownBuilding(*building);
    } else {
      *request.add_positionlist() = About(building->id);
      SetCell(*request.mutable_positionlist()->rbegin(), building->MovingPos());
    }
  }
  // Nothing has really moved, so there is nothing to ask.
  if (request.positionlist().empty()) return;
  // On refusal the whole batch is taken back, including the buildings that were left out of the
  // request.
  Ask(this, ProtoDef::C2S_BUILDINGS_MOVE, request, nullptr, [batch](int) {
    for (BaseBuilding* building : batch) {
      if (building) building->TakeMoveBack();
    }
  });
}

void CityManager::OnBuildsMoveMsg(const Message& message) {
  auto moved = GameBase::Packet::Read<pb::UserBuildingList>(message);
  for (const pb::UserBuildingMsg& entry : moved.buildinglist()) {
    if (BaseBuilding* building = Building(entry.id())) building->UpdateByServer(entry);
  }
  // Sent once after the whole list, so that listeners see all the pieces at their new places and
  // not a half-moved road.
  Dispatcher::Send(MsgDef::MSG_ROAD_UPDATEPOS);
}

// ---- buildings that are not the player's

void CityManager::BuildingRecoverRequest(std::span<const int64_t> ids, Callback callback) {
  // All ids go in one request, so there is a single answer and a single callback for the lot.
  pb::MultiInt64Resp request;
  for (int64_t id : ids) request.add_params(id);
  Ask(this, ProtoDef::C2S_BUILDING_RECOVER, request, std::move(callback));
}

void CityManager::BuildingUnlockRequest(int64_t id, Callback callback) {
  Ask(this, ProtoDef::C2S_BUILDING_UNLOCK, Plain::Int64(id), std::move(callback));
}

void CityManager::BuildingRecaptureRequest(int64_t id) {
  AskForBuilding(ProtoDef::C2S_BUILDING_RECARPTURE, id);
}

void CityManager::BuildingRestoreRequest(int64_t id) {
  AskForBuilding(ProtoDef::C2S_BUILDING_RESTORE, id);
}

// The reply holds the building as it is now.
void CityManager::AskForBuilding(Op<pb::Int64Req, pb::UserBuildingMsg> opcode, int64_t id) {
  // The answer goes through the same update as a push, so callers need no callback of their own.
  Ask(this, opcode, Plain::Int64(id), [this](const auto& told) { UpdateBuilding(told); });
}

// ---- what the server tells by itself

void CityManager::OnPushBuildingMsg(const Message& message) {
  // Only a packet with status 0 is read as a building; others are dropped.
  if (GameBase::Packet::Of(message).Status == 0) {
    UpdateBuilding(GameBase::Packet::Read<pb::UserBuildingMsg>(message));
  }
}

// Shared by pushes and by the replies to recapturing and restoring. It only updates: an unknown id
// is logged and no building is made from it.
void CityManager::UpdateBuilding(const pb::UserBuildingMsg& told) {
  const UserBuildingMsg entry = told;
  if (entry.id < 1) return;
  BaseBuilding* building = Building(entry.id);
  if (!building) return Log::Warning(kUnknown, entry.id);
  building->UpdateByServer(entry);
}

void CityManager::OnRecvBuildingsMsg(const Message& message) {
  auto list = GameBase::Packet::Read<pb::UserBuildingList>(message);
  for (const pb::UserBuildingMsg& entry : list.buildinglist()) {
    if (BaseBuilding* building = Building(entry.id())) {
      building->UpdateByServer(entry);
    } else {
      // An unknown id doesn't stop the walk; the remaining entries are still applied.
      Log::Error(kUnknown, entry.id());
    }
  }
}

void CityManager::OnReinforceInfo(const Message& message) {
  int count = GameBase::Packet::Read<pb::Int32Req>(message).param();
  Log::Info("收到援助消息", count);
  // Follows the latest count, so a message with 0 switches it off again.
  IsReinforceActice = count > 0;
}

// The map shows the city's new place.
void CityManager::OnWallDestroyed(const Message&) {
  Travel::ToMovedCity();
  ConfirmPanel::OpenNotice(Language::GetLang("wall_destory_tip"));
}

// ---- collecting

void CityManager::OnReapResource(const Message& message) {
  // The cast of a null pointer gives null, so an unknown id and a building that yields no resource
  // both end without effect.
  auto* building = dynamic_cast<ResourceBuilding*>(Building(MsgDef::MSG_REAPRESOURCE.In(message)));
  if (building) building->ShowReapRes();
}

void CityManager::OnReapResources(const Message& message) {
  // The message carries a kind of resource here, not the id of a building as in OnReapResource.
  const int64_t resource = MsgDef::MSG_REAPRESOURCES.In(message);
  // Relies on the types from FARMLAND to IRON_MINE being consecutive. OfType returns a copy of its
  // list, so the walk isn't upset if the lists are sorted anew meanwhile.
  for (int type = BuildingType::FARMLAND; type <= BuildingType::IRON_MINE; ++type) {
    for (BaseBuilding* building : OfType(type)) {
      auto* producer = dynamic_cast<ResourceBuilding*>(building);
      if (producer && producer->ResType() == resource) producer->ShowReapRes();
    }
  }
}
