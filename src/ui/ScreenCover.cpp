#include "ui/ScreenCover.h"

#include "engine/drawing/Camera.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ScreenCover)

void ScreenCover::Count(int change) {
  static int shown = 0;
  shown += change;
  Camera::lowestDrawn = shown > 0 ? UIManager::kFlatOrder : Camera::kDrawAll;
}
