// What a march is made of: so many troops of each kind that is at home, and a hero for each kind. It knows
// how many fit in, and fills itself in the ways that the player can choose.
//
// Nothing here is shown. The panel lays the rows out and sets one row at a time; sums are reckoned when they
// are asked for.
#pragma once

#include <array>
#include <functional>
#include <vector>

#include "data/tables/PlayerTables.h"
#include "features/hero/UserHeroMsg.h"

namespace pb {
class CampTemplate;
class WorldMarchReq;
class WorldPointMsg;
}  // namespace pb

class MarchForce {
 public:
  struct Row {
    const ConfArmy::Item* army;
    int64_t free;  // at home
    int64_t num;   // chosen
  };
  std::vector<Row> rows;
  std::array<HeroRecord, 4> heroes;  // by kind of troops

  // How many fit in, of those that the player and his heroes can lead.
  std::function<int64_t(int64_t led)> room = [](int64_t led) { return led; };

  // Nobody is chosen yet. For a field those who carry most come first. The target is kept.
  void Muster(const pb::WorldPointMsg* target);

  int64_t Capacity() const;  // may be negative
  int64_t Count() const;
  int64_t Load() const;
  int64_t Power() const;
  double Speed(int marchType) const;
  int64_t HeroTroops() const { return HeroEffects().troops; }
  int64_t Led() const;  // by the player and his heroes

  // As many as fit in beside the others.
  void Set(Row& row, int64_t num);
  void Clear();
  void SelectHeroes();  // the best of those who are free
  // Those who have left with another march, and the troops that only they can lead. False when all are here.
  bool DropHeroes();
  // With the strongest first; for a field just enough to carry it away.
  void QuickSelect();
  void Average();  // the same share of each kind, leaving as many for each further march
  void Apply(const pb::CampTemplate& formation);

  // The heroes who can lead these troops, in the order in which they are offered.
  static HeroRecords Candidates(int armyType);

  void Write(pb::WorldMarchReq& order) const;
  void Write(pb::CampTemplate& formation) const;

 private:
  struct Effects {
    int64_t troops = 0, load = 0;
  };
  Effects HeroEffects() const;
  void FillForField(int64_t capacity);
  void FillByTier(int64_t capacity);

  const pb::WorldPointMsg *field = nullptr, *goods = nullptr;  // the target, if it is to be emptied
};
