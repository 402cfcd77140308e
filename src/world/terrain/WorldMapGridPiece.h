// What stands on the world map's land without being a point: mountains, woods, single trees. They are there
// where the camera looks, and make room for the points that the server places on them. Where it places one on
// water, a bit of land rises below it.
#pragma once

#include <deque>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "core/Singleton.h"
#include "world/terrain/LandLayout.h"
#include "world/terrain/MapPicture.h"

class WorldMapGridPiece : public BaseGameSingleton<WorldMapGridPiece> {
  COMPONENT(WorldMapGridPiece, BaseGameSingleton<WorldMapGridPiece>)
 public:
  // The world's scene stands: everything goes below this object.
  void InitData(SceneObject* pieceRoot);
  // Shows what stands on these grids (WorldView::Grids) and nothing else.
  void Show(const std::vector<Vector2Int>& grids);
  // The world's scene goes.
  void DestoryOnLeaveWorld();

  static void DrawPictures();  // all that can stand there, for the packing

  // Of a world tile: what the land is like there, and its kingdom.
  struct GridInfo {
    ToolWorld::GridType type = ToolWorld::PLAIN;
    int serverId = 0;
  };
  static GridInfo GetGridInfo(int worldX, int worldY);

  // A point covers a tile, or has left it.
  void HideGrid(int worldX, int worldY);
  void ShowOneGrid(int worldX, int worldY);

 protected:
  void ClearData() override {}  // the land stays as it is at a new login
  void OnFrame() override;

 private:
  struct Shown {
    int piece;
    MapSprite* sprite;  // none while it waits for one, or a point stands there
  };
  struct Grid {
    const LandLayout* layout = nullptr;
    Vector2Int corner;  // the world tile where its block begins
    std::vector<Shown> pieces;
  };
  static int64_t Key(int x, int y) { return (int64_t{x} << 32) | static_cast<uint32_t>(y); }
  static Grid Fill(Vector2Int grid);
  bool IsCovered(const Grid& grid, const LandLayout::Piece& piece) const;
  Shown* Find(int worldX, int worldY, const Grid*& grid);
  void Put(const Grid& grid, Shown& shown);
  void Take(Shown& shown);
  void WorkOff(size_t most);
  void RaiseLand(int worldX, int worldY);

  Ref<SceneObject> root;
  std::unordered_map<int64_t, Grid> shownGrids;
  std::deque<std::pair<int64_t, int>> waiting;  // grids and pieces that need a sprite
  std::vector<MapSprite*> spare;
  std::unordered_set<int64_t> covered;  // world tiles
  std::unordered_map<int64_t, Ref<SceneObject>> islets;
  bool isFirstView = true;
};
