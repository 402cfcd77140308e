// What the player sees of a point of the world map: its picture, and over it its name or level.
#pragma once

#include <string>

#include "engine/drawing/Particles.h"
#include "engine/drawing/SceneRenderers.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/pinned/BaseItem_3D.h"
#include "world/GridClickInfo.h"
#include "world/terrain/MapPicture.h"

// The object on the map. What each kind of point looks like is a table in WorldPointLooks.cpp.
class WorldPointBase : public Component {
  COMPONENT(WorldPointBase, Component)
 public:
  void SetData(std::shared_ptr<const pb::WorldPointMsg> res) { pointMsg = std::move(res); }
  void Show();
  int MonsterId() const;
  const std::shared_ptr<const pb::WorldPointMsg>& Point() const { return pointMsg; }

  std::vector<const ClassInfo*> Companions() const override { return {&MapSprite::StaticClass()}; }

 protected:
  void OnFrame() override;

 private:
  void ShowShield();

  std::shared_ptr<const pb::WorldPointMsg> pointMsg;
  Ref<SpriteRenderer> shield;
  Ref<Particles> fire;
};

// Whether points of this type are drawn at all.
bool IsShownOnMap(int pointType);

// What floats over it.
class WorldMapItem_3D : public BaseItem_3D {
  COMPONENT(WorldMapItem_3D, BaseItem_3D, level_name_fixed, fixedNameLabel, fixedLevelNameLabel, levelCenter,
            centerLevelLabel, onlyName, onlyNameLabel, keyLabel)
 public:
  // With the PointInfo that it tells of.
  void Init(SceneObject* target, const Value& data) override;

 protected:
  void OnCreate() override;

 private:
  void OnUpdateLanguage(const Message& message);
  void ClearAll();
  void ShowPoint();
  void ShowOwner();
  void SetPlayerName(const std::string& text);
  void ShowLevel(int level, float y);
  void ShowBuilding(std::string_view key);

  SceneObject* level_name_fixed = nullptr;
  Label *fixedNameLabel = nullptr, *fixedLevelNameLabel = nullptr;
  SceneObject* levelCenter = nullptr;
  Label* centerLevelLabel = nullptr;
  SceneObject* onlyName = nullptr;
  Label *onlyNameLabel = nullptr, *keyLabel = nullptr;

  std::shared_ptr<const pb::WorldPointMsg> point;
};

// A point that is on the screen.
struct ShowPointInfo {
  Ref<WorldPointBase> pointBase;
  int pointType = 0;
  Ref<WorldMapItem_3D> label3d;
};
