// The border between kingdoms: a line of light along each side of the kingdom in view that meets another one,
// carried on past a corner into the kingdom across it.
#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

class WorldRim {
 public:
  void Init(SceneObject* effectRoot);
  // The numbers of the blocks of ground on show, and of the one in the middle of the view.
  void UpdateByPosition(const std::vector<int64_t>& blocks, int64_t curBlockNo);
  void Clear();

  // Begins at the corner of kingdom (x, y) of the plane, and runs along x or y.
  struct RimInfo {
    int x = 0, y = 0;
    bool horizon = false;
    bool operator==(const RimInfo&) const = default;
  };
  static std::vector<RimInfo> Needed(const std::vector<int64_t>& blocks, int64_t curBlockNo);

 private:
  std::vector<Ref<SceneObject>> rimGos;
};
