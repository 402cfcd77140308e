// Where a march is to go and what for, and whether it may set out.
//
//   UIManager::Open(MarchGoal{.marchType = pb::WorldMarchReq::GATHER_RESOURCE, .tile = tile});
//
// opens the panel that chooses its troops.
#pragma once

#include <limits>

#include "city/BaseBuilding.h"
#include "ui/UIConst.h"
#include "world/GridClickInfo.h"

class MarchForce;

struct MarchGoal {
  static constexpr UIDataInfo& panel = UIConst::worldMapMarchPanel;
  // A type and its tile, or the building that monsters hold; or "save" and the number of a formation.
  static MarchGoal From(const Args& args);

  int marchType = 0;                // of pb::WorldMarchReq; 0 while a formation is edited
  GridClickInfo tile = {};          // none of it for a building in the city
  Ref<BaseBuilding> building = {};  // that monsters hold
  int64_t leaderMarchId = 0;        // of the rally to join, when that isn't the march that holds the tile
  int rallyType = 0;
  int rallyTime = 0;                                            // the server's number of the time to assemble
  int rallyBossId = 0;                                          // whom the rally is against
  int64_t reinforceRoom = std::numeric_limits<int64_t>::max();  // soldiers that an ally still takes
  int formation = -1;  // one of the player's, from 0, which is edited instead

  const pb::WorldPointMsg* Point() const { return tile.pointMsg.get(); }
  int PointType() const;
  bool IsInCity() const;
  // Of the monsters that are attacked; 0 where nobody knows.
  int64_t FoePower() const;

  // How many soldiers may go, of those that the player can lead. Negative when there are too many already.
  int64_t Room(int64_t led) const;
  bool IsFullFort() const;  // an alliance's building with no room at all

  // Percent of the usual speed.
  int Pace() const;

  // Sends the march unless something speaks against it, which the player is told. `done` runs once the order
  // is out, and also when its troops have left the city meanwhile.
  void March(const MarchForce& force, std::function<void()> done) const;

 private:
  const char* Objection(const MarchForce& force) const;  // the text's key
  void Send(const MarchForce& force) const;
};
