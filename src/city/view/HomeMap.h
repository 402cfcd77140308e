// The home city on the screen: a view for each of the player's buildings, and what the player does with them
// by hand. Finds the one under a finger, places new ones, moves one or a run of road.
//
//   HomeMap::instance->NewBuild(rowId);   // the player looks for its place, BuildingConfirmPanel asks for it
//
// The buildings themselves belong to the CityManager; the camera hears the fingers and tells this.
#pragma once

#include <array>
#include <functional>

#include "city/CityManager.h"
#include "city/view/BaseUIBuilding.h"
#include "city/view/BlackGridMesh.h"
#include "city/view/CityMarkers.h"
#include "city/view/NextRoad.h"
#include "engine/drawing/Camera.h"

class HomeMap : public CityMarkers {
  COMPONENT(HomeMap, CityMarkers, MCamera, buildingParent, blackGrid, LeftDown, LeftUp, RightUp, RightDown,
            IsInBlack, SetBlackGridData, ClearBuilding, ClearOnBuilding)
 public:
  inline static Ref<HomeMap> instance;  // while the city is on the screen

  // Views by the ids of their buildings.
  const OrderedMap<int64_t, Ref<BaseUIBuilding>>& CurMapBuildings() const { return views; }
  BaseUIBuilding* GetBuildingByID(int64_t id) const { return views.ValueOr(id, nullptr); }
  void Forget(int64_t id) { views.erase(id); }
  // They appear one after another when the city is entered; decorations come last and don't count here.
  bool AreBuildingsShown() const { return areBuildingsShown; }
  // For who has just led to the city and wants to choose one there. Given up when none comes for long.
  static void OnceShown(std::function<void()> action);

  // The selected one, or the one that is being placed.
  Ref<BaseBuilding> curBuilding;
  // Pieces of road that move together with it; the building's ring fills and empties it.
  std::vector<Ref<BaseBuilding>> LineBuilding;
  bool IsInLine(const BaseBuilding* building) const;

  // What lies under a finger: a point of the ground, less an offset, or (0, 0, 0); a building, or none. While
  // dragging, what is selected is easier to hit.
  Vector3 GetTouchPoint(Vector2 screenpos, Vector3 wuchai = {});
  BaseBuilding* GetTouchBuild(Vector2 screenpos, bool isDrag);

  // Shows a building that isn't built yet near this cell, or in the middle of the screen. None without a
  // camera.
  BaseUIBuilding* NewBuild(int buildingID, std::optional<Cell> defaultPos = std::nullopt);
  void ClearOnBuilding();  // and takes it away again
  bool IsPlacing() const { return curBuilding && curBuilding->state == BuildingState::OnBuilding; }

  void MoveStart(Vector3 tarPoint);
  void Move(Vector3 tarPoint);
  // Dropped where there is no room, it stays in the air until the player taps elsewhere (reBack).
  void MoveEnd(bool reBack);
  void ShowLineSel(ShowBuildType type);  // the marks around the run of road, where it is dragged

  // The areas that are open; the others lie under fog. An empty text lifts all of it.
  void SetBlackGridData(const std::string& areas);
  bool IsInBlack(int x, int y) const;
  // The two castle levels at which more of the grid opens.
  static std::array<int, 2> GetGressLevel();

  void PlayLandingEffect(Vector3 pos, int Gridx, int Gridy) const;
  void ClearBuilding();  // all views

  SceneObject *LeftDown = nullptr, *LeftUp = nullptr, *RightUp = nullptr,
              *RightDown = nullptr;  // of what is shown

 protected:
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;
  bool HasLine() const override { return !LineBuilding.empty(); }

 private:
  BaseBuilding* SeenAt(Vector2 screenpos, const BaseBuilding* except = nullptr) const;
  bool areBuildingsShown = false;
  void OnLoginMsg(const Message& message);
  void PreLoadScene(const Message& message);
  void OnQueueUpdate(const Message& message);
  void AddBuildByServer(const Message& message);

  Routine MapInit();
  BaseUIBuilding& ShowBuilding(BaseBuilding& building);
  void BeginPlacing(int pos, bool isFree);
  void ProposeNextRoad(const BaseBuilding& piece);
  void MoveLine(Vector3 tarPoint);
  void EndLine(bool reBack);
  bool LineHasRoom();

  Camera* MCamera = nullptr;
  SceneObject* buildingParent = nullptr;
  BlackGridMesh* blackGrid = nullptr;

  OrderedMap<int64_t, Ref<BaseUIBuilding>> views;
  RoutineHandle filling;  // with views
  RoutineHandle search;   // for the ground that a new building fits on
  NextRoad nextRoad;
  std::string blackGridValue;
};
