// Points that neither move nor fight: fields, the buildings of alliances, the throne and the towers around
// it.
#pragma once

#include <array>

#include "world/points/WorldPoint.h"

// A field, with the flag of who gathers there.
class WorldPointResource : public WorldPointBase {
  COMPONENT(WorldPointResource, WorldPointBase)
 public:
  enum Owner { Own, Friend, Other, Nobody };
  static Owner OwnerOf(const pb::WorldPointMsg& point);

  void Show() override;

 private:
  Ref<MapSprite> flag;
};

// A building of an alliance, in a cloud of dust while it is being built.
class WorldAllianceBuilding : public WorldPointBase {
  COMPONENT(WorldAllianceBuilding, WorldPointBase)
 public:
  void Show() override;
  void SecUpdate(int now) override;
  bool IsBuilding() const { return building && building->IsActiveSelf(); }

 protected:
  virtual bool IsBeingBuilt() const;

 private:
  Ref<SceneObject> building;
};

// Only the own alliance's builders count.
class WorldPointFort : public WorldAllianceBuilding {
  COMPONENT(WorldPointFort, WorldAllianceBuilding)
 protected:
  bool IsBeingBuilt() const override;
};

class WorldPointThrone : public WorldPointBase {
  COMPONENT(WorldPointThrone, WorldPointBase)
 public:
  void Show() override;
  void SecUpdate(int now) override { shield.Update(now); }

 private:
  WorldPointShield shield;
};

// While the throne's war lasts, its cannon fires at the throne when another alliance holds that.
class WorldPointTower : public WorldPointBase {
  COMPONENT(WorldPointTower, WorldPointBase)
 public:
  void Show() override;
  void Hide() override;
  void SecUpdate(int now) override;
  int Salvos() const { return salvos; }

 private:
  void PlayEffect();
  void FireAgain();

  WorldPointShield shield;
  Ref<MapSprite> cannon;
  Ref<SceneObject> towerEffect;
  int countDown = 0, oldFireTime = 0;
  int salvos = 0, shots = 0;
};
