// The lines of the marches that are seen on the map, and the tiles where a fight goes on after its march has
// ended. What returns from such a tile waits there until the fight is over.
//
//   if (FootPrint* line = WorldMapFootManager::instance().GetFootPrint(marchId)) ...
//
// A push about one march costs the same however many there are: finished ones are found by their end times.
// When many come at once, their lines appear over some frames.
#pragma once

#include <deque>
#include <set>
#include <unordered_map>

#include "core/Singleton.h"
#include "world/marches/FootPrint.h"

class WorldMapFootManager : public BaseGameSingleton<WorldMapFootManager> {
  COMPONENT(WorldMapFootManager, BaseGameSingleton<WorldMapFootManager>)
 public:
  // Makes, refreshes or ends the line of a march, as its record asks for.
  void UpdateOnceFootPrints(const std::shared_ptr<WorldMapMarchVO>& march);
  // The march is out of sight: its line goes without a fight.
  void RemoveDirtyFootPrint(int64_t id);
  void LeaveWorld() { ClearData(); }

  FootPrint* GetFootPrint(int64_t id) const;
  static FootPrint* OfArmy(const SceneObject* touched) { return touched->InParents<FootPrint>(); }

  // By world tiles. A march is on its way to fight there, or fights; or it has ended and its fight still
  // plays.
  bool HasAttackingFootPrint(int worldX, int worldY) const;
  bool HasAttackingNow(int worldX, int worldY) const;

 protected:
  void OnFrame() override;
  void ClearData() override;

 private:
  struct Line {
    Ref<FootPrint> footprint;
    int endTime = 0;  // as it stands in `ends`
  };
  void AddFootPrint(const std::shared_ptr<WorldMapMarchVO>& march);
  void RemoveFootPrint(int64_t id);
  Ref<FootPrint> Take(int64_t id);
  void NoteEnd(int64_t id, Line& line, int endTime);
  void FightIsOver(Vector2Int tile);

  std::unordered_map<int64_t, Line> cacheFootDic;      // by march
  std::deque<std::weak_ptr<WorldMapMarchVO>> waiting;  // for a line; those that have been forgotten are gone
  int made = 0;                                        // lines in this frame
  std::set<std::pair<int, int64_t>> ends;              // by time
  std::vector<Vector2Int> attackingMarch;              // a tile once for each fight
};
