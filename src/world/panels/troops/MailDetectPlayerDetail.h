// One player of a report: how many troops he has there, his heroes, and his troops by level. A rally's leader
// can send back those who have joined him, and they may leave.
#pragma once

#include <map>
#include <vector>

#include "engine/widgets/Label.h"
#include "ui/lists/PooledLayouts.h"

namespace pb {
class ArmyMsg;
class ScoutReprotPlayerInfo;
}  // namespace pb

class MailDetectPlayerDetail : public Component {
  COMPONENT(MailDetectPlayerDetail, Component, uiPlayerName, uiTroop, heroContainer, armyContainer, btnRecall,
            Recall)
 public:
  void SetData(const pb::ScoutReprotPlayerInfo& playerInfo);
  // How high it is with that player, for lists that want to know beforehand.
  static int HeightOf(const pb::ScoutReprotPlayerInfo& playerInfo);

 private:
  // By level, the highest first; within one by kind.
  using Levels = std::map<int, std::vector<const pb::ArmyMsg*>, std::greater<>>;
  static Levels LevelsOf(const pb::ScoutReprotPlayerInfo& playerInfo);

  void Recall();

  Label *uiPlayerName = nullptr, *uiTroop = nullptr;
  UIGrid_SLG* heroContainer = nullptr;
  UITable_SLG* armyContainer = nullptr;
  SceneObject* btnRecall = nullptr;
  int64_t marchId = 0, ownerUid = 0;
};
