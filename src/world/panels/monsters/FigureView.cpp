/*
 * Shows one model inside a widget's frame, turned and scaled to fit. Show takes the model from the
 * templates or loads it from its bundle, and Place copies it, measures it and sets it in the
 * middle. The name kept in modelName tells a late load whether its model is still wanted.
 */
#include "world/panels/monsters/FigureView.h"

#include "core/GameUtils.h"
#include "data/bundles/AssetComponents.h"
#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/models/Models.h"
#include "ui/RenderOrder.h"

REGISTER_COMPONENT(FigureView)

namespace {

// Where its points lie once it is turned like this.
Mesh::Box SeenTurned(const SceneObject& figure, const Quaternion& turn) {
  // Undoes the figure's present place in the world and applies only the turn, so the box doesn't
  // depend on where the figure stands now.
  const Matrix back = Matrix::Placed({}, turn, {1, 1, 1}) * figure.World().Inverse();
  Vector3 low{1e9f, 1e9f, 1e9f}, high = -low;
  for (const auto* part : figure.AllInChildren<MeshRenderer>(false)) {
    if (!part->GetMesh()) continue;
    const Matrix place = back * part->object->World();
    for (Vector3 vertex : part->GetMesh()->vertices) {
      const Vector3 point = place * vertex;
      low = {std::min(low.x, point.x), std::min(low.y, point.y), std::min(low.z, point.z)};
      high = {std::max(high.x, point.x), std::max(high.y, point.y), std::max(high.z, point.z)};
    }
  }
  // No vertex was met, so the bounds still lie the wrong way round; an empty box is returned
  // instead.
  if (low.x > high.x) return {};
  return {(low + high) * 0.5f, (high - low) * 0.5f};
}

}  // namespace

void FigureView::Show(const std::string& model) {
  if (figure && model == modelName) return;
  Clear();
  // Set after Clear, which empties the name, and before loading, whose callback compares against
  // it.
  modelName = model;
  if (model.empty()) return;
  if (!AssetManifest::IsInBundle(model)) return Place(Models::Template(model));
  AssetLoader::LoadAsset<SceneObject>(
      model,
      [view = Ref<FigureView>(this), model](SceneObject* stored) {
        // Another model may have been asked for, or the view destroyed, during the load; then the
        // asset is released again.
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
  const Quaternion turn = Quaternion::Euler({-14, 0, 0}) * Quaternion::Euler({0, 30, 0});
  figure = stored->Copy(object);
  figure->SetLayer(object->Layer(), true);
  // Models come in any size, and the frame may be as new as its panel.
  Widget::ArrangePending();
  const Mesh::Box box = SeenTurned(*figure, turn);
  const auto* frame = Get<Widget>();
  // Half the box is measured against the whole frame, hence the division by 2: a half width of 2
  // in a frame of 400 gives 100, so the 4 units fill 400. The smaller ratio wins, and 0.01
  // prevents a division by zero.
  const float size = std::min(static_cast<float>(frame->Width()) / std::max(box.half.x, 0.01f),
                              static_cast<float>(frame->Height()) / std::max(box.half.y, 0.01f)) /
                     2;
  figure->SetLocalRotation(turn);
  figure->SetLocalScale({size, size, size});
  // Moves the scaled centre of the box to the frame's origin.
  figure->SetLocalPosition(box.center * -size);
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
