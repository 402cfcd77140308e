// The points of the world map around the camera's focus: cities, monsters, fields. They are asked for in
// grids of 10 x 10 tiles, the nearest first, and shown while the view touches their grid. A grid whose answer
// stays out is asked for again.
//
//   WorldMapPoints::instance().GetPointInfo(worldX, worldY, tile);
//
// Grids and tiles are counted on the plane of all kingdoms, so that each belongs to one kingdom.
#pragma once

#include <deque>
#include <unordered_map>

#include "core/RectPoint.h"
#include "core/Singleton.h"
#include "world/points/WorldPoint.h"

namespace pb {
class WorldPointLoadResp;
}

class WorldMapPoints : public BaseGameSingleton<WorldMapPoints> {
  COMPONENT(WorldMapPoints, BaseGameSingleton<WorldMapPoints>)
 public:
  void Init(SceneObject* terrain);  // the world's scene stands
  void DestoryOnLeaveWorld();       // and goes
  // Asks for what is missing of these grids and forgets the others.
  void ShowFocus(const std::vector<Vector2Int>& grids);
  void Reload();  // after a new login: everything is asked for again

  void LoadWorldPoints(const pb::WorldPointLoadResp& answer);
  void LoadWorldOnePoint(const pb::WorldPointMsg& changed);

  bool IsKnown(int worldX, int worldY) const;  // the server has told what is on the tile, if anything
  void GetPointInfo(int worldX, int worldY, GridClickInfo& info) const;
  // The tile of the point whose name is drawn at this pixel.
  std::optional<Vector2Int> NamedAt(Vector2 pixel) const;
  // Hides what floats over points other than `kept`, and reaches into one of these boxes of pixels, until it
  // is shown again.
  struct Box {
    Vector2 low, high;
  };
  void HideNamesIn(const std::vector<Box>& boxes, const pb::WorldPointMsg* kept);
  void ShowNames();
  size_t ShownCount() const { return shown.size(); }

 protected:
  void OnStart() override;
  void OnFrame() override;
  void ClearData() override {}

 private:
  using Record = std::shared_ptr<const pb::WorldPointMsg>;
  struct Grid {
    std::unordered_map<int64_t, PointInfo> points;  // by tile; a point's other tiles name its first one
    bool hasData = false;
  };
  static int64_t Key(int x, int y) { return (int64_t{x} << 32) | static_cast<uint32_t>(y); }
  static Vector2Int TileOf(int64_t key) { return {static_cast<int>(key >> 32), static_cast<int>(key)}; }
  static Vector2Int GridOf(int worldX, int worldY);
  Grid* Find(Vector2Int tile);
  // The tile of a point on the plane of all kingdoms; none for one that can't be.
  static std::optional<Vector2Int> WorldTile(const pb::WorldPointMsg& point);

  void AskNext();
  static bool IsOpen(Vector2Int grid);  // its kingdom
  static bool Ask(Vector2Int grid, bool points, bool marches);
  void AskMarches(const std::vector<Vector2Int>& wanted);
  void Put(Grid& grid, const pb::WorldPointMsg& point, Vector2Int tile);
  void Take(Grid& grid, int64_t tile);
  void Drop(Grid& grid);
  void Cover(const pb::WorldPointMsg& point, Vector2Int tile, bool isCovered) const;
  bool IsKeptClear(int worldX, int worldY) const;

  void ShowNext();
  void ShowObject(ShowPointInfo& display, const PointInfo& info, Vector2Int tile);
  void HideObject(int64_t tile);
  void UpdateAllShowPoints();
  void EachSecond(int now);
  void OnPlayerChanged(const Message&) { UpdateAllShowPoints(); }

  Ref<SceneObject> pointsGO;
  std::unordered_map<int64_t, Grid> grids;       // those that the view touches
  std::vector<Vector2Int> missing;               // of them, the nearest last
  std::unordered_map<int64_t, double> underWay;  // grids that were asked for, and when
  static constexpr Vector2Int kNowhere{-1000000, 0};
  Vector2Int marchesAt = kNowhere;  // the grid around which the marches are known
  std::unordered_map<int64_t, std::shared_ptr<ShowPointInfo>> shown;
  std::vector<Ref<BaseItem_3D>> hiddenNames;
  std::deque<int64_t> waiting;                                      // tiles whose points need an object
  std::unordered_map<int, std::vector<Ref<WorldPointBase>>> spare;  // by the type of point
  int lastSecond = 0;
};
