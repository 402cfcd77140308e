// The keyboard's letters and the device's movement, as they are right now. For developers' tools; what
// players do comes through Input.
#pragma once

#include "engine/values/Math.h"

class RawInput {
 public:
  static bool IsDown(char key);   // by its sign without shift, such as 'u' or '`'
  static Vector3 Acceleration();  // in g; at rest 1 downwards, 0 without a sensor

  // Takes the place of the device, for tests.
  static void Pretend(char key, bool isDown);
  static void Pretend(Vector3 acceleration);
};
