#include "player/widgets/GeneralImage.h"

#include "data/Looks.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/models/Models.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(GeneralImage)

void GeneralImage::Init(int id, int order) {
  std::string name = Looks::GetGeneralImage(id);
  if (name == resPrefab) return;
  UiUtils::Clear(PrefabNode);
  resPrefab = name;
  SceneObject* figure = Models::Create(name, PrefabNode);
  figure->SetLayer(object->Layer(), true);
  if (auto* renderer = figure->InChildren<MeshRenderer>(true)) renderer->SetSortingOrder(order);
}
