/*
 * Reads single keys and the accelerometer straight from SDL, unless a pretended value has been
 * set, which goes first.
 */
#include "engine/input/RawInput.h"

#include <SDL.h>

#include <optional>
#include <set>

namespace {

std::set<char> pretendedKeys;
std::optional<Vector3> pretendedAcceleration;

SDL_Sensor* Accelerometer() {
  // Runs at the first call. A null result is kept as well, so a missing sensor isn't searched for
  // again.
  static SDL_Sensor* const sensor = []() -> SDL_Sensor* {
    if (SDL_InitSubSystem(SDL_INIT_SENSOR) != 0) return nullptr;
    for (int i = 0; i < SDL_NumSensors(); ++i) {
      if (SDL_SensorGetDeviceType(i) == SDL_SENSOR_ACCEL) return SDL_SensorOpen(i);
    }
    return nullptr;
  }();
  return sensor;
}

}  // namespace

bool RawInput::IsDown(char key) {
  if (pretendedKeys.contains(key)) return true;
  int count = 0;
  const Uint8* keys = SDL_GetKeyboardState(&count);
  // SDL's table goes by the key's place on the keyboard, not by its sign.
  const SDL_Scancode code = SDL_GetScancodeFromKey(static_cast<SDL_Keycode>(key));
  return keys && code != SDL_SCANCODE_UNKNOWN && code < count && keys[code];
}

Vector3 RawInput::Acceleration() {
  if (pretendedAcceleration) return *pretendedAcceleration;
  float values[3] = {};
  SDL_Sensor* sensor = Accelerometer();
  if (!sensor || SDL_SensorGetData(sensor, values, 3) != 0) return {};
  // SDL reports metres per second squared, so 9.80665 becomes 1.
  return Vector3{values[0], values[1], values[2]} * (1 / SDL_STANDARD_GRAVITY);
}

void RawInput::Pretend(char key, bool isDown) {
  if (isDown) {
    pretendedKeys.insert(key);
  } else {
    pretendedKeys.erase(key);
  }
}

void RawInput::Pretend(Vector3 acceleration) {
  // Stays in force until another call replaces it.
  pretendedAcceleration = acceleration;
}
