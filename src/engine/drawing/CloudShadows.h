// The light over a land: large soft shadows of clouds drift across it, and the corners of the view are a
// little darker. One draw of a few hundred triangles, whatever the land holds.
#pragma once

#include "engine/drawing/Renderable.h"

class CloudShadows : public Renderable {
  COMPONENT(CloudShadows, Renderable, size, strength, rim)
 public:
  void Draw(Painter& painter) override;

  // How much sun there is to cast any shadow, in all scenes: 1 on a clear day.
  inline static float sun = 1;

 private:
  float size = 15;         // of a cloud, in units of the ground; a view that is many times as wide shows none
  float strength = 0.22f;  // how dark it is in the middle of a shadow
  float rim = 0.22f;       // and in the corners of the view
};
