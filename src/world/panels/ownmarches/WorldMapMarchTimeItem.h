// One of the player's marches in the list: what it does, how long that takes, and the one thing that can best
// be done with it now. The second button shows it on the map.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "world/GridClickInfo.h"
#include "world/marches/WorldMapMarch.h"

class WorldMapMarchTimeItem : public Component {
  COMPONENT(WorldMapMarchTimeItem, Component, commonLabel, desLabel, marchSlider, btnCommon, targetIcon,
            OnBtnCommonClick, OnBtnResetPosClick)
 public:
  using Record = WorldMapMarch::Record;

  // Whoever has joined a rally is told by the march of its leader.
  void UpdateCurState(Record own, Record followed);
  void SecUpdate();

 private:
  enum Action { None, Recall, SpeedUp, LookAtTroops, LookAtRally };

  Action BestAction() const;
  void ShowState();
  void ShowStay();
  std::string_view TargetSign() const;
  std::string Place() const;
  void OnBtnCommonClick();
  void OnBtnResetPosClick();

  Label *commonLabel = nullptr, *desLabel = nullptr;
  ProgressBar* marchSlider = nullptr;
  Button* btnCommon = nullptr;
  Image* targetIcon = nullptr;

  Record selfMarch;                               // the player's own
  Record shown;                                   // the same, or its leader's
  std::shared_ptr<const pb::WorldPointMsg> site;  // what it builds or tears down
};
