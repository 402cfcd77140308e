/*
 * Fits the design size to the display's aspect, so that one side keeps its design length.
 */
#include "core/GameDef.h"

#include <cmath>

#include "engine/device/Display.h"

namespace {

float DesignAspect() {
  return static_cast<float>(GameDef::DesignScreenWidth) / static_cast<float>(GameDef::DesignScreenHeight);
}
float Aspect() {
  return static_cast<float>(Display::Width()) / static_cast<float>(std::max(Display::Height(), 1));
}

}  // namespace

// A display of 2400 x 1080 gives 2.222 * 750, rounded up to 1667.
int GameDef::GetRealScreenWidth() {
  const float aspect = Aspect();
  if (aspect < DesignAspect()) return DesignScreenWidth;
  return static_cast<int>(std::ceil(aspect * static_cast<float>(DesignScreenHeight)));
}

int GameDef::GetRealScreenHeight() {
  const float aspect = Aspect();
  // A width of 0 makes the aspect 0, which must not become the divisor below.
  if (aspect >= DesignAspect() || aspect <= 0) return DesignScreenHeight;
  return static_cast<int>(std::ceil(static_cast<float>(DesignScreenWidth) / aspect));
}
