// Where each kind of quest can be done, and the way there. QuestInfo::GoTo looks the quest's kind up here.
//
// A feature that quests lead to adds its own kinds from its own files:
//
//   const QuestTargets wishing{{{20}, [](const QuestTrip& trip) { trip.CloseSelf(); OpenTheWell(); }}};
//
// A kind without a target leads nowhere, and says so in the log alone.
#pragma once

#include <functional>
#include <initializer_list>
#include <string_view>
#include <vector>

#include "engine/values/Value.h"
#include "features/quests/QuestInfo.h"
#include "ui/UIDataInfo.h"

class BaseBuilding;

struct QuestTrip {
  std::shared_ptr<QuestInfo> quest;
  int kind, parm1, parm2, parm3;  // QuestInfo::Row: kind, condition, num, num2

  void CloseSelf() const;  // the panel that lists the quest
  // Both are true in that scene. Otherwise they leave for it, and the trip begins anew there; where there is
  // no world map, the player is told instead.
  bool ReachCity() const;
  bool ReachWorld() const;

  static bool IsInCity();
  // Says so where the game doesn't have the panel, and closes nothing then.
  void Open(UIDataInfo& panel, Args args = {}) const;
};

class QuestTargets {
 public:
  using Target = std::function<void(const QuestTrip& trip)>;
  struct Entry {
    std::vector<int> kinds;
    Target target;
  };
  QuestTargets(std::initializer_list<Entry> entries);
  static const Target* Find(int kind);
};
