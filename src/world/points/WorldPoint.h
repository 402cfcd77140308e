// What stands on the world map where the server has put something: the pictures, effects and figures of a
// point. What floats over it is in WorldMapOverlay.h.
//
// WorldMapPoints makes an object for each point that is seen, of the class that its kind names, hands it the
// point and shows it. Each kind of point is a row of the table in WorldPointKinds.cpp.
#pragma once

#include <string>

#include "engine/drawing/Particles.h"
#include "ui/pinned/BaseItem_3D.h"
#include "world/GridClickInfo.h"
#include "world/terrain/MapPicture.h"

namespace pb {
class WorldMarchResp;
}

class WorldPointBase : public Component {
  COMPONENT(WorldPointBase, Component)
 public:
  virtual void SetData(std::shared_ptr<const pb::WorldPointMsg> res) { pointMsg = std::move(res); }
  // Alone: the picture, for a point that does nothing else.
  virtual void Show();
  virtual void Hide() {}
  // Once a second while it is shown, with the server's time.
  virtual void SecUpdate(int /*now*/) {}

  int MonsterId() const;
  const std::shared_ptr<const pb::WorldPointMsg>& Point() const { return pointMsg; }

  std::vector<const ClassInfo*> Companions() const override { return {&MapSprite::StaticClass()}; }

 protected:
  // An effect by its name, made when it is first needed. It stands below this object.
  void ShowEffect(Ref<SceneObject>& effect, std::string_view name, bool isShown, float size = 1);

  std::shared_ptr<const pb::WorldPointMsg> pointMsg;
};

// The bubble over what is protected.
class WorldPointShield {
 public:
  // Until `endTime`, as wide as so many tiles, around this height.
  void Show(SceneObject* point, int now, int endTime, float width, float middle);
  void Update(int now) {
    if (bubble && bubble->object->IsActiveSelf() && until < now) bubble->SetActive(false);
  }
  bool IsShown() const { return bubble && bubble->object->IsActiveSelf(); }

 private:
  Ref<MapSprite> bubble;
  int until = 0;
};

// How a point looks: a model, seen from one side.
struct WorldPointLook {
  std::string model;
  float size = 0;  // in tiles; 0: as the point's, below 0: as the model is
  float degrees = 0;

  std::shared_ptr<const MapPicture> Picture(const pb::WorldPointMsg& point) const;
};

struct WorldPointKind {
  int type;                                      // pb::WorldPointMsg::WorldPointType
  WorldPointBase* (*make)(SceneObject* object);  // adds its class
  const char* overlay;                           // the layout of what floats over it
  WorldPointLook (*look)(const pb::WorldPointMsg& point);

  // None for a type that isn't drawn.
  static const WorldPointKind* Of(int type);
};

// The march that stands on a point, if it is known.
std::shared_ptr<const pb::WorldMarchResp> MarchOn(const pb::WorldPointMsg& point);

// A point that is on the screen.
struct ShowPointInfo {
  Ref<WorldPointBase> pointBase;
  int pointType = 0;
  Ref<BaseItem_3D> label3d;
};
