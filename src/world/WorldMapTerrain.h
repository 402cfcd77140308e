// The world map's scene as everybody else sees it: the ground where the camera looks, what is on a tile, and
// the ghosts with which the player chooses a place.
//
//   if (auto* map = WorldMapTerrain::Instance.Get()) GridClickInfo tile = map->GetGridInfo(x, y);
//
// Tiles are world tiles (WorldMapDef.h). What belongs to the ground stands below this object, whose place is
// the corner of the player's own kingdom.
#pragma once

#include <map>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "world/GridClickInfo.h"
#include "world/ghosts/WorldGhost.h"
#include "world/terrain/WorldMapBlock.h"
#include "world/terrain/WorldRim.h"

class WorldMapTerrain : public Component {
  COMPONENT(WorldMapTerrain, Component, cityMoving, fortMoving, flagMoving, resourceMoving, hospitalMoving,
            warehouseMoving, bossMoving, PiecesRootGo, RimRoot, MarchRoot)
 public:
  inline static Ref<WorldMapTerrain> Instance;  // while the world map is on the screen

  GridClickInfo GetGridInfo(int worldX, int worldY) const;
  // Whatever stands there is shielded now.
  static bool IsCityAndHavePieceShield(int worldX, int worldY);

  // The camera looks elsewhere: ground, pieces and points follow.
  void ShowTerrain(Vector2Int focus);
  void ShowPoints(int worldX, int worldY, bool reqPoint);
  // Takes the wood or rock off a tile on which a point stands now, and puts it back.
  void HideGrid(int worldX, int worldY);
  void ShowOneGrid(int worldX, int worldY);

  // Bring the camera to where the switch of scenes was for, or to the player's city.
  void Show();
  void MoveCityShow();

  // Blocks of ground have a number each, in all kingdoms.
  static int64_t GetBlockNo(int worldX, int worldY);
  static Vector2Int GetMapIndex(int64_t blockNo);
  static int GetMapServerId(int64_t blockNo) { return static_cast<int>(blockNo / 100000000); }
  static Vector2Int GetBlockIndex(int mapX, int mapY);
  std::vector<int64_t> ShownBlocks() const;

  // Ghosts, in the order in which a drag finds them.
  struct Ghost {
    WorldGhost* WorldMapTerrain::*field;
    std::string_view tag;
  };
  static const std::vector<Ghost>& Ghosts();
  WorldGhost* ShownGhost() const;
  static bool IsGhost(std::string_view tag);
  void HideGhostsBut(std::string_view tag);
  void ShowMovingCity(int worldX, int worldY, bool isAlliance);
  void ShowMovingBoss(int worldX, int worldY, int bossType, int difficult);
  void ShowMovingAllianceBuild(int worldX, int worldY, int buildId);
  void HideMovingCity() { Hide(cityMoving); }
  void HideMovingBoss() { Hide(bossMoving); }
  void HideMovingFort() { Hide(fortMoving); }
  void HideMovingFlag() { Hide(flagMoving); }
  void HideMovingResource() { Hide(resourceMoving); }
  void HideMovingHospital() { Hide(hospitalMoving); }
  void HideMovingwarehouse() { Hide(warehouseMoving); }

  WorldGhost *cityMoving = nullptr, *fortMoving = nullptr, *flagMoving = nullptr, *resourceMoving = nullptr,
             *hospitalMoving = nullptr, *warehouseMoving = nullptr, *bossMoving = nullptr;
  SceneObject* PiecesRootGo = nullptr;
  SceneObject* RimRoot = nullptr;
  SceneObject* MarchRoot = nullptr;

  bool IsOptional(std::string_view field) const override { return field.ends_with("Moving"); }

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnDestroy() override;

 private:
  struct Shown {
    int64_t number;
    Ref<WorldMapBlock> block;
  };
  void Locate(Vector2Int tile, int kingdom);
  bool ShowBlocks(Vector2Int focus);
  static const LandLayout& LayoutOf(Vector2Int block);
  WorldMapBlock* TakeBlock();
  static void Hide(WorldGhost* ghost) {
    if (ghost) ghost->Hide();
  }
  Routine ShowBossSoon(int worldX, int worldY, int bossType, int difficult);

  void OnPoints(const Message& message);
  void OnPoint(const Message& message);
  void OnSearched(const Message& message);
  void OnPanelOpened(const Message& message);
  void OnRelogin(const Message&);
  void OnLeave(const Message&);

  std::map<std::pair<int, int>, Shown> blocks;  // by their places on the plane of all kingdoms
  std::vector<Ref<WorldMapBlock>> spareBlocks;
  WorldRim rim;
};
