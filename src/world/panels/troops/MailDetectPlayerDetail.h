// One player of a report: how many troops he has there, his heroes, and his troops by level, with what can be
// done about them. It takes as many in a line as its width has room for.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/widgets/Label.h"
#include "ui/lists/PooledLayouts.h"

namespace pb {
class ArmyMsg;
class ScoutReprotPlayerInfo;
}  // namespace pb

class MailDetectPlayerDetail : public Component {
  COMPONENT(MailDetectPlayerDetail, Component, uiPlayerName, uiTroop, heroContainer, armyContainer,
            uiContrastGO, uiDetailBtn, uiRecallBtn, uiCallbackBtn, uiSetLeaderBtn, OnClickContrast,
            OnClickPlayerDetail, OnClickPlayerRecall, OnClickPlayerCallback, OnClickSetLeader)
 public:
  using Record = std::shared_ptr<const pb::ScoutReprotPlayerInfo>;
  // `self` is the player's own record, to compare with.
  void SetData(Record player, Record self, bool isMail);
  // How high it is with that player, for lists that want to know beforehand.
  static int HeightOf(const pb::ScoutReprotPlayerInfo& playerInfo, int width = 880);

 private:
  // By level, the highest first; within one by kind.
  using Levels = std::map<int, std::vector<const pb::ArmyMsg*>, std::greater<>>;
  static Levels LevelsOf(const pb::ScoutReprotPlayerInfo& playerInfo);

  void OnClickContrast();
  void OnClickPlayerDetail();
  void OnClickPlayerRecall();
  void OnClickPlayerCallback();
  void OnClickSetLeader();

  Label *uiPlayerName = nullptr, *uiTroop = nullptr;
  UIGrid_SLG* heroContainer = nullptr;
  UITable_SLG* armyContainer = nullptr;
  SceneObject *uiContrastGO = nullptr, *uiDetailBtn = nullptr, *uiRecallBtn = nullptr,
              *uiCallbackBtn = nullptr, *uiSetLeaderBtn = nullptr;
  Record playerInfo, selfPlayerInfo;
};
