// What the buttons over a tile of the world map do. Each returns false when it can't be done now: the player
// has been told why.
#pragma once

#include "ui/UIDataInfo.h"
#include "world/GridClickInfo.h"

struct PointHandlers {
  // The player's own city, and other players
  static bool MyDetail(const GridClickInfo& tile);
  static bool IntoCity(const GridClickInfo& tile);
  static bool BuffCity(const GridClickInfo& tile);
  static bool LordDetail(const GridClickInfo& tile);
  static bool MoveCity(const GridClickInfo& tile);

  // Marches
  static bool Attack(const GridClickInfo& tile);
  static bool Occupy(const GridClickInfo& tile);
  static bool Camp(const GridClickInfo& tile);
  static bool Gather(const GridClickInfo& tile);
  static bool Build(const GridClickInfo& tile);
  static bool Rally(const GridClickInfo& tile);
  static bool Scout(const GridClickInfo& tile);
  static bool Reinforce(const GridClickInfo& tile);
  static bool Transport(const GridClickInfo& tile);
  static bool Return(const GridClickInfo& tile);

  // What there is to know
  static bool Explain(const GridClickInfo& tile);
  static bool GatherDetail(const GridClickInfo& tile);
  static bool TroopsDetail(const GridClickInfo& tile);
  static bool CheckSoldier(const GridClickInfo& tile);
  static bool Bookmark(const GridClickInfo& tile);
  static bool WarehouseSave(const GridClickInfo& tile);
  static bool WarehouseOut(const GridClickInfo& tile);

  // Where a button leads whose panel goes by the kind of point; none when it leads nowhere there.
  static const UIDataInfo* ExplainPanelOf(int pointType);
  static const UIDataInfo* TroopsPanelOf(int pointType);
};
