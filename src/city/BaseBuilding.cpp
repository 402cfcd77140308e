/*
 * Turns a server record into a building object, keeps that object in step with later records and
 * removes it at the end. A record is read into UserBuildingMsg, GetNewByType picks the class, and
 * UpdateByServer later feeds fresh records to the same object through TakeOver. Views take part
 * through events, so the order of field writes and event calls matters: listeners read the fields
 * as they stand at that moment. Cells are freed with PutUpBuilding and taken again with
 * PutDownBuilding. A drag frees them at its start, and MoveEnd doesn't take them back;
 * MoveByServer or TakeMoveBack does.
 */
#include "city/BaseBuilding.h"

#include <algorithm>
#include <cmath>

#include "city/BuildingKinds.h"
#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "engine/script/ScriptClass.h"
#include "engine/values/Log.h"
#include "proto/BuildingMsg.pb.h"

SCRIPT_CLASS(BaseBuilding, buildingConfigID, id, pos, level, state, Moving, IsType, IsRoad, GetPos,
             GetMovingPos, CanDrag, CanShowSel, Click, Select)
SCRIPT_CLASS(BuildingType, CASTLE, GATE, WATCH_TOWER, MOB_CAMP, GUNNER_CAMP, RIDER_CAMP, RIFLEMAN_CAMP,
             WAREHOUSE, RESEARCH_INSTITUTE, BLACKSMITH, ALLIANCE_CENTER, HORN_TOWER, WISHING_WELL, MARKET,
             FARMLAND, SAWMILL, QUARRY, IRON_MINE, HOSPITAL, TABERNACLE, DRUNKERY, BULLETIN_BOARD, RANKING,
             STORE, AUCTION_SHOP, HIDE_ARMY_HOLE, BANK, ROAD_1, ROAD_2, TREE_1, TREE_2, ZHANGAI_1, ZHANGAI_2,
             ZHANGAI_3, ZHANGAI_4, ZHANGAI_5, RANGER)

namespace {
// The numbers of cells reach no further.
int Coordinate(int told) {
  // A told 5000 becomes 1000 and -100 becomes -60, so later sums of cell and building size start
  // from small numbers.
  return std::clamp(told, -60, 1000);
}
}  // namespace

UserBuildingMsg::UserBuildingMsg(const pb::UserBuildingMsg& message)
    : id(message.id()),
      itemId(message.itemid()),
      state(static_cast<BuildingState>(message.state())),
      finishTime(message.finishtime()),
      x(Coordinate(message.x())),
      y(Coordinate(message.y())),
      op(static_cast<OP>(message.op())),
      collectTime(message.collecttime()),
      collectNum(message.collectnum()),
      effectTime(message.effecttime()),
      effectValue(message.effectvalue()) {}

// The building table is asked first, so an id that both tables know becomes a building, not a
// monster. Callers must expect null for an id that neither has.
std::unique_ptr<BaseBuilding> BaseBuilding::GetNewByType(const UserBuildingMsg& msg) {
  auto* row = CityManager::GetBuildData(msg.itemId);
  if (!row) {
    if (ConfigLoader::Get<ConfCowboyShoot>().dict.contains(msg.itemId)) {
      return std::make_unique<MonsterBuilding>(msg);
    }
    Log::Error("找不到建筑：", msg.itemId);
    return nullptr;
  }
  switch (row->BuildingType) {
    case BuildingType::MOB_CAMP:
    case BuildingType::GUNNER_CAMP:
    case BuildingType::RIDER_CAMP:
    case BuildingType::RIFLEMAN_CAMP:
      return std::make_unique<ArmyBuilding>(msg);
    case BuildingType::FARMLAND:
    case BuildingType::SAWMILL:
    case BuildingType::QUARRY:
    case BuildingType::IRON_MINE:
      return std::make_unique<ResourceBuilding>(msg);
    case BuildingType::HOSPITAL:
      return std::make_unique<HospitalBuilding>(msg);
    default:
      return std::make_unique<BaseBuilding>(msg);
  }
}

BaseBuilding::BaseBuilding(const UserBuildingMsg& msg)
    : buildingConfigID(msg.itemId), id(msg.id), state(msg.state), OPType(msg.op), Data_Server(msg) {
  auto* row = CityManager::GetBuildData(msg.itemId);
  // Without a row, pos and level stay 0. MonsterBuilding comes through here that way and sets its
  // own pos afterwards.
  if (!row) return;
  pos = MapUtil::GetPointId(msg.x, msg.y);
  level = row->Level;
}

// The row is kept between calls and checked against buildingConfigID, so a write to that field, as
// on an upgrade, is noticed at the next call. Id 0 means that there is no row by intent, and it
// logs nothing.
const ConfBuilding::Item* BaseBuilding::BuildData() const {
  if (buildingConfigID == 0) return nullptr;
  if (buildData && buildData->Id == buildingConfigID) return buildData;
  buildData = CityManager::GetBuildData(buildingConfigID);
  if (!buildData) Log::Error("获取建筑数据表失败:", buildingConfigID);
  return buildData;
}

// ---- its ground

Vector3 BaseBuilding::CenterAt(Cell start) const {
  constexpr float kAboveGround = 0.02f;
  const Vector3 corner(static_cast<float>(start.x), 0, static_cast<float>(start.y));
  auto* row = BuildData();
  if (!row) return corner;
  // The cell's y runs along the world's z. Ground of 3 by 2 cells that starts at (10, 20) has its
  // middle at (11.5, 0.02, 21).
  return corner +
         Vector3(static_cast<float>(row->GridX) / 2, kAboveGround, static_cast<float>(row->GridY) / 2);
}

// The far edges don't belong to it: ground 3 wide that starts at x 10 covers 10, 11 and 12.
bool BaseBuilding::Covers(Cell cell) const {
  auto* row = BuildData();
  const Cell inside = cell - StartPos();
  return row && inside.x >= 0 && inside.y >= 0 && inside.x < row->GridX && inside.y < row->GridY;
}

bool BaseBuilding::IsPointInBuilding(Vector3 point) const {
  return Covers(MapUtil::CellAt(point));
}

bool BaseBuilding::IsPointInMovingBuilding(Vector3 point) const {
  constexpr float kMargin = 1.5f;
  auto* row = BuildData();
  // The sizes divide the margin below, so they must be above zero.
  if (!row || row->GridX <= 0 || row->GridY <= 0) return false;
  // An unset MovingStartPos means that no drag has placed it yet, and its standing place counts
  // instead.
  const Cell start = MovingStartPos == Cell() ? StartPos() : MovingStartPos;
  const Cell inside = MapUtil::CellAt(point) - start;
  auto isNear = [](int place, int size) {
    // The margin shrinks as the side grows. A side of 1 gets 1.5 and takes places -1 to 2; a side
    // of 2 gets 0.75 and takes 0 to 2.
    const float margin = kMargin / static_cast<float>(size);
    return static_cast<float>(place) >= -margin &&
           static_cast<float>(place) < static_cast<float>(size) + margin;
  };
  return isNear(inside.x, row->GridX) && isNear(inside.y, row->GridY);
}

bool BaseBuilding::IsOverlap(const BaseBuilding* other) const {
  auto* mine = BuildData();
  auto* its = other ? other->BuildData() : nullptr;
  if (!mine || !its) return false;
  const Cell from = other->StartPos() - StartPos();
  // Grounds that merely touch don't overlap. With mine 3 wide at x 10 and the other 2 wide, the
  // other at 13 gives 3 < 3 and at 8 gives -2 + 2 > 0, both false; at 9 it gives 1 > 0 and they
  // share a column.
  return from.x < mine->GridX && from.y < mine->GridY && from.x + its->GridX > 0 && from.y + its->GridY > 0;
}

// The same test against a square of `grid` cells a side, for ground that has no building yet.
bool BaseBuilding::IsOverlap(int x, int y, int grid) const {
  auto* row = BuildData();
  const Cell from = Cell{x, y} - StartPos();
  return row && from.x < row->GridX && from.y < row->GridY && from.x + grid > 0 && from.y + grid > 0;
}

bool BaseBuilding::CanDrag() const {
  // This state wins over the table: even a gate, or a building without a row, can be dragged in
  // it.
  if (state == BuildingState::OnBuilding) return true;
  auto* row = BuildData();
  if (!row || row->BuildingType == BuildingType::GATE || row->Level < 1) return false;
  return row->Recovery != 1 && row->Recovery != 3 && row->Recovery != 4;
}

bool BaseBuilding::CanShowSel() const {
  if (state == BuildingState::OnBuilding) return true;
  auto* row = BuildData();
  // Recovery 5 bars the selection but not the drag, while 1, 3 and 4 bar the drag but not the
  // selection.
  return row && row->BuildingType != BuildingType::GATE && row->Recovery != 5;
}

// ---- the player's hand

void BaseBuilding::Click() {
  BuildSelect(nullptr, true);
  BuildClick(nullptr);
}

void BaseBuilding::Select(bool isSel) {
  // While the state is OnBuilding, a call to deselect is dropped and the view hears nothing.
  if (isSel || state != BuildingState::OnBuilding) BuildSelect(nullptr, isSel);
}

void BaseBuilding::MoveStart(Vector3 point) {
  auto* row = BuildData();
  if (!row) return;
  auto startOf = [](float middle, int size) {
    // The finger holds the middle: x 11.5 with a size of 3 starts at 10. Floor, unlike a plain
    // cast, also rounds down below zero, so 0.2 with a size of 1 starts at -1 and not at 0.
    return static_cast<int>(std::floor(middle - static_cast<float>(size) * 0.5f));
  };
  Moving = true;
  MovingStartPos = {startOf(point.x, row->GridX), startOf(point.z, row->GridY)};
  // pos keeps the old place during the drag, which is what TakeMoveBack returns to.
  pos_Moving = pos;
  CityManager::instance().PutUpBuilding(*this);
  BuildMoveStart(nullptr, point);
}

void BaseBuilding::MoveEnd(bool reBack) {
  // A second call, or one without a start, raises no event.
  if (!Moving) return;
  Moving = false;
  BuildMoveEnd(nullptr, reBack);
}

// Unlike MoveStart it leaves pos_Moving alone, so the caller sets that first; listeners of
// MovingPosSet show the building there.
void BaseBuilding::SetMovingPos() {
  Moving = true;
  CityManager::instance().PutUpBuilding(*this);
  MovingPosSet(nullptr);
}

// ---- the server's word

void BaseBuilding::MoveByServer() {
  // pos isn't written here, so it must hold the granted place before the call.
  CityManager::instance().PutDownBuilding(*this);
  BuildMoveByServer(nullptr);
  DataUpdate(nullptr);
}

void BaseBuilding::TakeMoveBack() {
  // Comes before ResetPos, so that listeners who ask for MovingPos get the old place too.
  pos_Moving = pos;
  CityManager::instance().PutDownBuilding(*this);
  ResetPos(nullptr);
}

void BaseBuilding::UpdateByServer(const UserBuildingMsg& msg) {
  CityManager& city = CityManager::instance();
  // Settled once, before TakeOver may write another id. A building that the city doesn't hold
  // under its id neither frees nor takes cells here.
  const bool isInCity = city.Building(id) == this;
  // Must come before pos changes, while the building still knows which cells it holds.
  if (isInCity) city.PutUpBuilding(*this);
  pos = MapUtil::GetPointId(msg.x, msg.y);
  BuildUpdateByServer(nullptr, msg);
  // A listener of the event above may have removed it already, hence the test before the removal
  // and the one after it.
  if (!IsDestroyed() && (msg.op == OP::BUILD_CANCEL || msg.op == OP::DESTROY_COMPLETE)) DelBuilding(true);
  if (IsDestroyed()) return MsgDef::MSG_BUILD_UPDATEBYSERVER.Send(nullptr);

  if (isInCity) city.PutUpBuilding(*this);  // the view may have covered cells by the old size
  TakeOver(msg);
  pos_Moving = pos;
  if (isInCity) city.PutDownBuilding(*this);
  DataUpdate(nullptr);
  // Sent after TakeOver, so the level in the message is the new one.
  if (IsType(BuildingType::CASTLE) && (msg.op == OP::BUILD_COMPLETE || msg.op == OP::UPGRADE_COMPLETE)) {
    MsgDef::MSG_CASTE_UPDATE.Send(level);
  }
  MsgDef::MSG_BUILD_UPDATEBYSERVER.Send(this);
}

void BaseBuilding::TakeOver(const UserBuildingMsg& msg) {
  id = msg.id;
  buildingConfigID = msg.itemId;
  OPType = msg.op;
  state = msg.state;
  Data_Server = msg;
  // The new row number is in by now, so BuildData finds the new row. If there is none, the old
  // level stays.
  if (auto* row = BuildData()) level = row->Level;
  CityManager::instance().RowChanged();
}

void BaseBuilding::DelBuilding(bool sendMessage) {
  BuildDel(nullptr);
  // Asked while the row number is still good; once it is -1 below, the building no longer counts
  // as a road.
  const bool tellsRoads = sendMessage && IsRoad();
  // The manager may be gone already when the program ends. The comparison protects another
  // building that now has this id.
  if (!CityManager::IsDestroyed() && CityManager::instance().Building(id) == this) {
    CityManager::instance().PutUpBuilding(*this);
    // Remove keeps the object alive in the manager's list of removed ones, so the lines below may
    // still use its members.
    CityManager::instance().Remove(id);
  }
  Retire();
  if (tellsRoads) Dispatcher::Send(MsgDef::MSG_ROAD_UPDATEPOS);
  buildingConfigID = -1;
}
