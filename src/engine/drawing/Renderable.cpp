/*
 * Keeps the running renderables in one list and works out where world points fall on a camera's
 * pixels. Enabling appends to the list and disabling leaves a null at the remembered place; All()
 * closes the gaps, sorts and renumbers only when it is asked. On the UI layers, renderables are
 * also checked against the nearest panel around them and reported if they lie below it.
 */
#include "engine/drawing/Renderable.h"

#include "engine/widgets/Panel.h"

REGISTER_COMPONENT(Renderable)

namespace {
struct Running {
  std::vector<Renderable*> all;
  bool isSorted = true, hasGaps = false;
};
Running& TheRunning() {
  static auto* running = new Running;
  return *running;
}
}  // namespace

Painter::Painter(Canvas& canvas, const Camera& camera) : canvas(canvas), camera(camera) {
  const Matrix& view = camera.object->World();
  Vector2 size = camera.PixelSize();
  isDeep = camera.fieldOfView > 0;
  // Pixels for a world unit, at a distance of 1 if the camera is deep: 1000 pixels over a half
  // height of 5 give 100.
  scale = size.y / (2 * camera.HalfHeight(1));
  forward = view.z.Normalized();
  axisX = view.x.Normalized() * scale;
  axisY = view.y.Normalized() * scale;
  middle = size / 2;
  origin = {middle.x - axisX.Dot(view.origin), middle.y - axisY.Dot(view.origin)};
  nearest = forward.Dot(view.origin);
}

Rect Painter::PixelBounds(const Vector3 (&corners)[4]) const {
  Vector2 low = ToPixels(corners[0]), high = low;
  for (const Vector3& corner : corners) {
    Vector2 p = ToPixels(corner);
    low = {std::min(low.x, p.x), std::min(low.y, p.y)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

std::function<void(Renderable&)> Renderable::onBelowPanel;

bool Renderable::IsBelowPanel() const {
  if (object->Layer() != LayerUI && object->Layer() != Layer3DUI) return false;
  const Panel* outside = OuterPanel();
  // Equal counts as below: under a panel of 10, 10 is below and 11 isn't.
  return outside && sortingOrder <= outside->sortingOrder;
}

void Renderable::CheckPlace() {
  if (onBelowPanel && IsBelowPanel()) onBelowPanel(*this);
}

void Renderable::TreeChanged() {
  outerFoundIn = 0;
  if (IsRunning()) CheckPlace();
}

void Renderable::SetSortingOrder(int value) {
  if (sortingOrder == value) return;
  sortingOrder = value;
  TheRunning().isSorted = false;
}

void Renderable::OnFieldsChanged() {
  TheRunning().isSorted = false;
}

const Panel* Renderable::OuterPanel() const {
  // An answer holds for one edition of the panels, even the answer that there is none; a panel
  // that was found and has gone since is looked for anew.
  if (outerFoundIn == panelEdition && (outer || !outer.WasSet())) return outer;
  outerFoundIn = panelEdition;
  outer = nullptr;
  for (const SceneObject* node = object; node && !outer; node = node->Parent()) {
    if (const Panel* panel = node->Get<Panel>(); panel != this) outer = panel;
  }
  return outer;
}

void Renderable::OnEnable() {
  outerFoundIn = 0;
  place = TheRunning().all.size();
  TheRunning().all.push_back(this);
  TheRunning().isSorted = false;
  CheckPlace();
}

void Renderable::OnDisable() {
  Running& running = TheRunning();
  running.all[place] = nullptr;
  running.hasGaps = true;
}

const std::vector<Renderable*>& Renderable::All() {
  Running& running = TheRunning();
  // Gaps go first, since the sort looks into each entry. Both steps move entries, and OnDisable
  // clears by place, so the places are counted anew.
  if (running.hasGaps) std::erase(running.all, nullptr);
  if (!running.isSorted) {
    std::stable_sort(running.all.begin(), running.all.end(),
                     [](auto* a, auto* b) { return a->sortingOrder < b->sortingOrder; });
  }
  if (running.hasGaps || !running.isSorted) {
    for (size_t i = 0; i < running.all.size(); ++i) running.all[i]->place = i;
  }
  running.isSorted = true;
  running.hasGaps = false;
  return running.all;
}
