/*
 * Reads and writes the alpha of an object through the components that show it, looking for a
 * widget first, then a panel, a sprite and a mesh.
 */
#include "engine/widgets/Opacity.h"

#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/SceneRenderers.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"

float OpacityOf(const SceneObject* object) {
  if (auto* widget = object->Get<Widget>()) return widget->Alpha();
  if (auto* panel = object->Get<Panel>()) return panel->Alpha();
  if (auto* sprite = object->Get<SpriteRenderer>()) return sprite->alpha;
  if (auto* mesh = object->Get<MeshRenderer>()) return mesh->color.a;
  return 1;
}

void SetOpacity(const SceneObject* object, float alpha) {
  if (auto* widget = object->Get<Widget>()) return widget->SetAlpha(alpha);
  if (auto* panel = object->Get<Panel>()) return panel->SetAlpha(alpha);
  // Doesn't return, so an object with both a sprite and a mesh gets both set, while OpacityOf
  // reads only the sprite.
  if (auto* sprite = object->Get<SpriteRenderer>()) sprite->alpha = alpha;
  if (auto* mesh = object->Get<MeshRenderer>()) mesh->color.a = alpha;
}
