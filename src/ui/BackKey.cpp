/*
 * Registers the back-key components and switches a page's arrow, if it has one.
 */
#include "ui/BackKey.h"

#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(PopupWithin)
REGISTER_COMPONENT(BackArrow)

void BackArrow::Use(const Component& page, bool isShown) {
  if (auto* arrow = page.object->InChildren<BackArrow>(true)) arrow->SetEnabled(isShown);
}
