// How much the device can show.
#pragma once

class Settings {
 public:
  enum class eLOD { Low, Mid, High };
  // From what the phone has told of its processor and memory; high while it has told nothing.
  static eLOD DeviceLOD();
};
