/*
 * Collects the widgets and colliders below a panel, sorts them by depth and draws the widgets that
 * can be seen. The sorted lists are built when first asked for and kept until the order is marked
 * again. A nested panel is left out of them and keeps its own, but alpha and clipping still reach
 * it, since both are followed outwards through the enclosing panels. The clip region is the base
 * region moved by the clip offset, and it serves drawing, visibility and hit tests alike.
 */
#include "engine/widgets/Panel.h"

#include "engine/widgets/Collider.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Widget.h"

REGISTER_COMPONENT(Panel)

void Panel::OnEnable() {
  Renderable::OnEnable();
  NotePanel();
}

void Panel::OnFieldsChanged() {
  Renderable::OnFieldsChanged();
  MarkOrder();
}

Panel* Panel::Of(const SceneObject* object) {
  if (Panel* panel = object->InParents<Panel>()) return panel;
  const SceneObject* top = object;
  while (top->Parent()) top = top->Parent();
  // With no panel above, the topmost object gets one, so asking can change the scene despite the
  // const parameter.
  return const_cast<SceneObject*>(top)->Add<Panel>();
}

Panel::Region Panel::BaseClipRegion() const {
  // A clip size of zero means that the region follows the widget on the same object, if there is
  // one.
  if (clipSize == Vector2()) {
    if (auto* widget = Get<Widget>()) {
      Rect rect = widget->LocalRect();
      return {rect.Center(), {rect.width, rect.height}};
    }
  }
  return {clipCenter, clipSize};
}

Panel::Region Panel::FinalClipRegion() const {
  Region region = BaseClipRegion();
  region.center += clipOffset;
  return region;
}

void Panel::SetClipOffset(Vector2 value) {
  // Setting the same offset again doesn't call onClipMove.
  if (value == clipOffset) return;
  clipOffset = value;
  if (onClipMove) onClipMove(*this);
}

void Panel::WorldCorners(Vector3 (&corners)[4]) const {
  Region region = FinalClipRegion();
  Vector2 half = region.size / 2;
  corners[0] = object->ToWorld(region.center - half);
  corners[1] = object->ToWorld(region.center + Vector2{-half.x, half.y});
  corners[2] = object->ToWorld(region.center + half);
  corners[3] = object->ToWorld(region.center + Vector2{half.x, -half.y});
}

bool Panel::IsVisible(const Widget& widget) const {
  if (!widget.IsRunning() || widget.FinalAlpha() <= 0.001f) return false;
  if (!clips) return true;
  Vector3 corners[4];
  widget.WorldCorners(corners);
  // The widget may be turned or scaled against the panel, so the test uses the box around its four
  // corners in the panel's space. Only this panel's region is tested, not those of outer panels.
  Vector2 low = object->ToLocal(corners[0]), high = low;
  for (const Vector3& corner : corners) {
    Vector2 p = object->ToLocal(corner);
    low = {std::min(low.x, p.x), std::min(low.y, p.y)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y)};
  }
  return FinalClipRegion().Area().Overlaps({low.x, low.y, high.x - low.x, high.y - low.y});
}

float Panel::FinalAlpha() const {
  float result = Clamp01(alpha);
  // Each factor is clamped before it is multiplied: 0.5 inside a panel of 0.5 gives 0.25.
  for (const Panel* panel = OuterPanel(); panel; panel = panel->OuterPanel()) result *= Clamp01(panel->alpha);
  return result;
}

void Panel::Order() {
  isOrdered = true;
  if (auto* scrolled = Get<ScrollView>()) scrolled->MarkContent();
  widgets.clear();
  colliders.clear();
  // The lambda can't name itself, so it gets itself as `self`. `outer` is the nearest widget above
  // the node.
  auto visit = [&](auto& self, SceneObject* node, Widget* outer) -> void {
    Widget* first = nullptr;
    for (Component* component : node->Components()) {
      bool isWidget = component->Class().IsA(Widget::StaticClass());
      // Taken before the running check, so a disabled widget isn't listed but still is the outer
      // one for the widgets below it.
      if (isWidget && !first) first = static_cast<Widget*>(component);
      if (!component->IsRunning()) continue;
      if (isWidget) {
        widgets.push_back(static_cast<Widget*>(component));
        widgets.back()->outer = outer;
      } else if (component->Class().IsA(Collider::StaticClass())) {
        colliders.push_back(static_cast<Collider*>(component));
      }
    }
    for (SceneObject* child : node->Children()) {
      // A child with a panel of its own is skipped with all below it; that panel collects them
      // itself.
      if (child->IsActive() && !child->Get<Panel>()) self(self, child, first ? first : outer);
    }
  };
  visit(visit, object, nullptr);
  // Stable, so widgets of equal depth keep the order of the tree, where a parent comes before its
  // children.
  std::stable_sort(widgets.begin(), widgets.end(), [](auto* a, auto* b) { return a->Depth() < b->Depth(); });

  // A collider's depth may need a walk through its children, so it is worked out once for each and
  // not in every comparison.
  std::vector<std::pair<int, Collider*>> byDepth;
  for (Collider* collider : colliders) byDepth.emplace_back(collider->Depth(), collider);
  std::stable_sort(byDepth.begin(), byDepth.end(), [](auto& a, auto& b) { return a.first < b.first; });
  for (size_t i = 0; i < byDepth.size(); ++i) colliders[i] = byDepth[i].second;
}

const std::vector<Widget*>& Panel::Widgets() {
  if (!isOrdered) Order();
  return widgets;
}

const std::vector<Collider*>& Panel::Colliders() {
  if (!isOrdered) Order();
  return colliders;
}

bool Panel::ShowsPoint(const SceneObject* object, Vector3 world) {
  // Begins at the object itself and goes up to the root; one clipping panel that doesn't contain
  // the point is enough to hide it.
  for (const SceneObject* node = object; node; node = node->Parent()) {
    auto* panel = node->Get<Panel>();
    if (!panel || !panel->clips) continue;
    if (!panel->FinalClipRegion().Area().Contains(node->ToLocal(world))) return false;
  }
  return true;
}

bool Panel::PushClip(Painter& painter) const {
  if (!clips) return false;
  Vector3 corners[4];
  WorldCorners(corners);
  painter.canvas.PushClip(painter.PixelBounds(corners));
  return true;
}

int Panel::PushClips(Painter& painter, const Renderable& drawn) {
  int pushed = 0;
  // A panel is also cut by its own region, which the walk over the outer panels wouldn't include.
  // The sum counts the clips really pushed, so that the caller can take off as many.
  if (drawn.Class().IsA(StaticClass())) pushed += static_cast<const Panel&>(drawn).PushClip(painter);
  for (const Panel* panel = drawn.OuterPanel(); panel; panel = panel->OuterPanel()) {
    pushed += panel->PushClip(painter);
  }
  return pushed;
}

void Panel::Draw(Painter& painter) {
  constexpr float kReach = 64;  // of shadows and glows beyond a widget, in pixels
  float visible = FinalAlpha();
  if (visible <= 0.001f) return;
  Vector2 size = painter.camera.PixelSize();
  Rect view{0, 0, size.x, size.y};
  if (clips) {
    Vector3 corners[4];
    WorldCorners(corners);
    Rect region = painter.PixelBounds(corners);
    // With the whole clip region off the screen, no widget needs to be looked at.
    if (!region.Overlaps(view)) return;
    view = region;
  }
  // Grows by the reach on all sides: 0 to 1000 becomes -64 to 1064. A widget just outside is still
  // drawn, as its shadow may reach in.
  view = {view.x - kReach, view.y - kReach, view.width + 2 * kReach, view.height + 2 * kReach};
  static uint32_t drawing = 0;
  ++drawing;
  // Widgets don't come or go while they are drawn.
  for (Widget* widget : Widgets()) {
    // Called before the bounds test, so widgets out of view take their alpha as well.
    if (widget->TakeAlpha(visible, drawing) <= 0.001f) continue;
    Vector3 corners[4];
    widget->WorldCorners(corners);
    if (painter.PixelBounds(corners).Overlaps(view)) widget->Draw(painter);
  }
  // After the widgets, so that the signs lie on top of them.
  if (auto* scrolled = Get<ScrollView>()) scrolled->DrawSigns(painter);
}
