/*
 * Keeps a list of all enabled covers and derives from it the limits below which cameras draw
 * nothing. The limits are static and shared, so every change recomputes them from the whole list.
 */
#include "ui/ScreenCover.h"

#include "engine/drawing/Camera.h"
#include "engine/widgets/Panel.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ScreenCover)

namespace {
std::vector<const ScreenCover*> shown;
}

void ScreenCover::OnEnable() {
  shown.push_back(this);
  Hide();
}

void ScreenCover::OnDisable() {
  std::erase(shown, this);
  Hide();
}

void ScreenCover::Hide() {
  Camera::lowestDrawn = shown.empty() ? Camera::kDrawAll : UIManager::kFlatOrder;
  Camera::lowestSorting = Camera::kDrawAll;
  // The highest cover decides: with depths 20 and 35 the limit is 35.
  for (const ScreenCover* cover : shown) {
    Camera::lowestSorting = std::max(Camera::lowestSorting, Panel::Of(cover->object)->Depth());
  }
}
