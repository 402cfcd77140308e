// Places what was filled into a grid that scrolls, and shows it from its beginning.
#pragma once

#include "engine/widgets/ScrollView.h"
#include "ui/lists/PooledLayouts.h"

inline void ShowFromStart(UIGrid_SLG& grid) {
  grid.Reposition();
  if (auto* view = grid.object->InParents<ScrollView>()) view->ResetPosition();
}
