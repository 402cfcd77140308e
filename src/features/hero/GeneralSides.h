// How a lord's panels open and turn their pages: what stands at a side slides in from there.
#pragma once

#include "engine/scene/SceneObject.h"

namespace GeneralSides {

void SlideIn(SceneObject* left, SceneObject* right);
// The upper page slides in over the lower one, or out from above it. Both have the same place.
void Cover(SceneObject* lower, SceneObject* upper, bool isIn);

}  // namespace GeneralSides
