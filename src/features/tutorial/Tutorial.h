// What others ask of the tutorial, and tell it. Whoever builds it answers here; until then nobody speaks.
#pragma once

class SceneObject;

struct Tutorial {
  static void Play(int /*group*/) {}  // from its first step
  static void Skip(int /*group*/) {}  // remembers it as seen
  // The guide's finger shows a thing to tap: until the next touch, or for a moment.
  static void PointAt(SceneObject* /*target*/, bool /*stays*/) {}

  inline static bool isPlaying = false;
  // While it speaks: whether the city's sun shines, and whether the train's gift waits out of sight.
  inline static bool wantsSun = false, hidesTrain = false;
};
