// What can be done at a tile of the world map: the buttons over it, by what stands there and whose it is.
//
//   for (const PointAction* action : PointActions::At(tile)) ...
//
// A feature adds what stands on the map for it, and the buttons for that, from its own files:
//
//   const PointKinds kinds{{.first = Point::THRONE, .last = Point::THRONE, .own = Throne, .other = Throne}};
//   const PointActions actions{{"BtnKingHall", "crown", "point_king", OpenHall,
//   &UIConst::KingBattleHallPanel}};
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "ui/UIDataInfo.h"
#include "world/GridClickInfo.h"

class WorldMapMarch;

struct PointAction {
  std::string_view name;  // of the button's object, by which the guide and scripts find it
  std::string_view icon;
  std::string_view caption;  // the text's key
  // False when it can't be done now: the player has been told why, and the buttons stay.
  bool (*press)(const GridClickInfo& tile) = nullptr;
  const UIDataInfo* panel = nullptr;  // where it leads; not offered while the game doesn't have it
};

// The tile as the conditions see it.
struct PointState {
  explicit PointState(const GridClickInfo& tile);

  const GridClickInfo& tile;
  const pb::WorldPointMsg& point;
  const WorldMapMarch& marches;
  int64_t alliance;  // the player's own
  bool isMine, isAlly;
  bool canRally;

  bool IsOfMyAlliance() const;
  bool IsStationed() const;   // the player's troops stand there
  bool IsGarrisoned() const;  // those of his alliance do
  bool IsFull() const;
};

// Something that stands on the map. Which buttons it offers, and in which order, goes by its state.
struct PointKind {
  using Names = std::vector<std::string_view>;

  int first, last;                                    // types of points
  Names (*own)(const PointState& state) = nullptr;    // in the player's kingdom; none: no buttons
  Names (*other)(const PointState& state) = nullptr;  // in others
  // "BtnTroopsDetail" opens this panel, with the row that names the building.
  UIDataInfo* troops = nullptr;
  int building = 0;
  // The key of what keeps the player from a rally against it now, none when nothing does.
  const char* (*whyNoRally)(const GridClickInfo& tile) = nullptr;
};

class PointKinds {
 public:
  PointKinds(std::initializer_list<PointKind> kinds);
  static const PointKind* Of(int pointType);
};

class PointActions {
 public:
  PointActions(std::initializer_list<PointAction> actions);

  // In the order in which the buttons stand.
  static std::vector<const PointAction*> At(const GridClickInfo& tile);
  // What a button says here, where that differs from its usual name.
  static std::string CaptionAt(const PointAction& action, const GridClickInfo& tile);
  static std::string_view IconAt(const PointAction& action, const GridClickInfo& tile);

  // Whether the player's rallies can set out: he is in an alliance and has a horn tower.
  static bool CanRally();
};
