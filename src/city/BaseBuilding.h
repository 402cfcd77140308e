// One building of the player's city: what it is, where it stands and what the server says of it.
//
// Buildings belong to the CityManager. Panels and views hold them by Ref, which reads as none once the
// building is gone. The view of a building, while the city is on the screen, hears the events below and draws
// what they say; moving a building by hand begins and ends here too, since its cells are free meanwhile.
#pragma once

#include <memory>

#include "city/MapUtil.h"
#include "city/UserBuildingMsg.h"
#include "data/tables/BuildingTables.h"
#include "engine/scene/Event.h"

class BaseUIBuilding;

struct BuildingType {
  enum : int {
    CASTLE = 1,
    GATE,
    WATCH_TOWER,
    MOB_CAMP,
    GUNNER_CAMP,
    RIDER_CAMP,
    RIFLEMAN_CAMP,
    WAREHOUSE,
    RESEARCH_INSTITUTE,
    BLACKSMITH,
    ALLIANCE_CENTER,
    HORN_TOWER,
    WISHING_WELL,
    MARKET,
    FARMLAND,
    SAWMILL,
    QUARRY,
    IRON_MINE,
    HOSPITAL,
    TABERNACLE,
    DRUNKERY,
    BULLETIN_BOARD,
    RANKING,
    STORE,
    AUCTION_SHOP,
    HIDE_ARMY_HOLE,
    BANK,
    ROAD_1,
    ROAD_2,
    TREE_1,
    TREE_2,
    ZHANGAI_1,  // rocks and the like
    ZHANGAI_2,
    ZHANGAI_3,
    ZHANGAI_4,
    ZHANGAI_5,
    RANGER,
  };
};

class BaseBuilding : public Entity {
 public:
  // Of the class that fits its type; null, and a line in the log, when no table knows it.
  static std::unique_ptr<BaseBuilding> GetNewByType(const UserBuildingMsg& msg);
  explicit BaseBuilding(const UserBuildingMsg& msg);
  // A building that the player is about to place: the city's once it has id 1 and is added.
  explicit BaseBuilding(int buildID) : buildingConfigID(buildID) {}

  int buildingConfigID = 0;  // row of ConfBuilding
  int64_t id = 0;            // 1 while the player looks for its place
  int pos = 0;               // point id of the cell where it starts; 0: none
  int pos_Moving = 0;        // the same while it is dragged; 0: as pos
  BuildingState state = BuildingState::NORMAL;
  int level = 0;
  OP OPType = OP::NONE;
  UserBuildingMsg Data_Server;  // the last record
  Ref<BaseUIBuilding> UICompent;

  // Its row, or null. Every building of the city has one; monsters don't.
  const ConfBuilding::Item* BuildData() const;
  bool IsType(int type) const { return BuildData() && BuildData()->BuildingType == type; }
  bool IsRoad() const { return IsType(BuildingType::ROAD_1) || IsType(BuildingType::ROAD_2); }

  Cell StartPos() const { return pos > 0 ? MapUtil::GetPointByPointId(pos) : Cell(); }
  Cell MovingPos() const { return pos_Moving > 0 ? MapUtil::GetPointByPointId(pos_Moving) : StartPos(); }
  Vector3 GetPos() const { return CenterAt(StartPos()); }  // the middle of its ground
  Vector3 GetMovingPos() const { return CenterAt(MovingPos()); }
  bool IsPointInBuilding(Vector3 point) const;
  // Small ones are easier to hit while they are dragged.
  bool IsPointInMovingBuilding(Vector3 point) const;
  bool IsOverlap(const BaseBuilding* other) const;
  bool IsOverlap(int x, int y, int grid) const;
  bool CanDrag() const;
  bool CanShowSel() const;

  // What the player does to it. Each is told to the view by the event of that name.
  void Click();
  void Select(bool isSel);
  void LongPress() { BuildLongPress(nullptr); }
  void DoubleClick() { BuildDoubleClick(nullptr); }
  void MoveStart(Vector3 point);  // frees its cells
  void Move(Vector3 point) { BuildMove(nullptr, point); }
  void MoveEnd(bool reBack);  // reBack: to where it was, unless it can stay
  void SetMovingPos();        // as part of a run of road that is dragged

  bool Moving = false;
  Cell MovingStartPos;  // where its ground starts under the finger
  int MovingStart = 0;  // point id at the start of a run's move

  // What the server does to it.
  void MoveByServer();  // it has its place now
  void TakeMoveBack();  // a move was refused
  // Takes over a record. One that tells of a cancelled construction or a finished demolition removes the
  // building.
  void UpdateByServer(const UserBuildingMsg& msg);
  // Removes it from the city. Roads tell their neighbours if wanted.
  void DelBuilding(bool sendMessage);

  Event<> BuildDel, BuildClick, BuildDoubleClick, BuildLongPress, BuildMoveByServer;
  Event<bool> BuildSelect, BuildMoveEnd;
  Event<Vector3> BuildMoveStart, BuildMove;
  // Before the record is taken over: the place is new already, type, level and state are still the old ones.
  Event<const UserBuildingMsg&> BuildUpdateByServer;
  Event<> ResetPos;             // the server refused a move: back to `pos`
  Event<> MovingPosSet;         // show it at `pos_Moving`
  Event<> DataUpdate;           // anything has changed
  Event<int64_t> ReapResource;  // so much was collected

 protected:
  virtual void TakeOver(const UserBuildingMsg& msg);

 private:
  Vector3 CenterAt(Cell start) const;
  bool Covers(Cell cell) const;
  mutable const ConfBuilding::Item* buildData = nullptr;
};
