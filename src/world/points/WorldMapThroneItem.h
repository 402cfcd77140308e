// Who holds the throne or one of its towers, for how long, and what the war has brought.
#pragma once

#include "world/points/WorldMapOverlay.h"

class WorldMapThroneItem : public WorldMapOverlay {
  COMPONENT(WorldMapThroneItem, WorldMapOverlay, lines, throneName, throneNameLabel, flag, keyLabel, throne,
            timeStateLabel, protecttimelabel, shell, shellForeIcon, garrison, garrisonLabel, garrisonBar,
            superEncamp, encampLabel, OnClickShield)
 public:
  // What the tower's buff gives, or how to gain it.
  void OnClickShield();

 protected:
  void ShowPoint() override;
  void SecUpdate() override;

 private:
  bool IsThrone() const;
  void ShowName();
  void UpdateOccupation(int now);
  void ShowOccupation(const std::string& name, int now);
  void UpdateProtection(int now);
  void UpdateShell(int now);
  void UpdateGarrison(int now);
  void UpdateSuperEncamp(int now);

  SceneObject* lines = nullptr;
  Image* throneName = nullptr;
  Label *throneNameLabel = nullptr, *keyLabel = nullptr;
  AllianceFlag* flag = nullptr;
  Image* throne = nullptr;
  Label *timeStateLabel = nullptr, *protecttimelabel = nullptr;
  SceneObject* shell = nullptr;
  Image* shellForeIcon = nullptr;
  SceneObject* garrison = nullptr;
  Label* garrisonLabel = nullptr;
  ProgressBar* garrisonBar = nullptr;
  SceneObject* superEncamp = nullptr;
  Label* encampLabel = nullptr;
};
