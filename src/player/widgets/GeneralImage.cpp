/*
 * Swaps the figure under PrefabNode when the prefab name for the id changes, then gives its
 * renderers one drawing order.
 */
#include "player/widgets/GeneralImage.h"

#include <algorithm>

#include "data/Looks.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/models/Models.h"
#include "engine/widgets/Panel.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(GeneralImage)

void GeneralImage::Init(int id, int order) {
  std::string name = Looks::GetGeneralImage(id);
  // The same prefab name again leaves the figure standing, along with the order it was given when
  // created.
  if (name == resPrefab) return;
  UiUtils::Clear(PrefabNode);
  resPrefab = name;
  SceneObject* figure = Models::Create(name, PrefabNode);
  figure->SetLayer(object->Layer(), true);
  // Above what it stands in, which may have a panel of its own.
  if (auto* panel = object->InParents<Panel>()) order = std::max(order, panel->SortingOrder() + 1);
  for (MeshRenderer* limb : figure->AllInChildren<MeshRenderer>(true)) limb->SetSortingOrder(order);
}
