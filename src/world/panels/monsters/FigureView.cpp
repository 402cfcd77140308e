#include "world/panels/monsters/FigureView.h"

#include "core/GameUtils.h"
#include "data/bundles/AssetComponents.h"
#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/models/Models.h"
#include "ui/RenderOrder.h"

REGISTER_COMPONENT(FigureView)

void FigureView::Show(const std::string& model) {
  Clear();
  modelName = model;
  if (model.empty()) return;
  if (!AssetManifest::IsInBundle(model)) return Place(Models::Template(model));
  AssetLoader::LoadAsset<SceneObject>(
      model,
      [view = Ref<FigureView>(this), model](SceneObject* stored) {
        if (view && stored && view->modelName == model) {
          view->Place(stored);
          view->figure->GetOrAdd<BundleRequire>()->Init(model);
        } else {
          AssetLoader::UnloadAsset(model);
        }
      },
      true);
}

void FigureView::Place(SceneObject* stored) {
  // Seen from a little above and from the side.
  figure = stored->Copy(object);
  figure->SetLayer(object->Layer(), true);
  figure->SetLocalRotation(Quaternion::Euler({-20, 0, 0}) * Quaternion::Euler({0, 30, 0}));
  // Models come in any size.
  Mesh::Box box;
  for (auto* part : figure->AllInChildren<MeshRenderer>(true)) {
    if (part->GetMesh() && part->GetMesh()->Bounds().half.y > box.half.y) box = part->GetMesh()->Bounds();
  }
  const Vector3 half = box.half;
  const float wide = 0.87f * half.x + 0.5f * half.z,
              high = 0.94f * half.y + 0.34f * (0.5f * half.x + 0.87f * half.z);
  const auto* frame = Get<Widget>();
  const float size = std::min(static_cast<float>(frame->Width()) / std::max(wide, 0.01f),
                              static_cast<float>(frame->Height()) / std::max(high, 0.01f)) /
                     2;
  figure->SetLocalScale({size, size, size});
  figure->SetLocalPosition(figure->LocalRotation() * box.center * -size);
  // Models may have two shadows, one for the scene and one for panels.
  auto* ofScene = GameUtils::GetTranformChildByName(figure, "yingzi");
  auto* ofPanels = GameUtils::GetTranformChildByName(figure, "yingzi_1");
  if (ofScene) ofScene->SetActive(false);
  if (ofPanels) ofPanels->SetActive(true);
  for (auto* part : figure->AllInChildren<Renderable>(true)) part->object->GetOrAdd<RenderQueueEdit>();
}

void FigureView::Clear() {
  modelName.clear();
  if (figure) figure->DestroyNow();
}
