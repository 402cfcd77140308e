/*
 * Keeps a widget's rectangle and lays out its children. Changes of size, dock, anchor or margin
 * only mark widgets, which wait in one shared list until ArrangePending calls Arrange on them.
 * Arrange places the children through Place, whose SetSize marks again what has really changed, so
 * the rounds go on until sizes settle. Alpha is worked out in two ways: FinalAlpha climbs the
 * tree, and TakeAlpha reuses what was found for the same drawing.
 */
#include "engine/widgets/Widget.h"

#include <array>

#include "engine/widgets/Collider.h"
#include "engine/widgets/Dimmed.h"

REGISTER_COMPONENT(Widget)

namespace {
// Holds Refs, because a widget may be gone before its turn comes; ArrangePending skips the empty
// ones.
std::vector<Ref<Widget>>& Pending() {
  static auto* pending = new std::vector<Ref<Widget>>;
  return *pending;
}
}  // namespace

std::span<const std::string_view> EnumNames(Pivot) {
  static constexpr std::string_view names[] = {"topLeft", "top",        "topRight", "left",        "center",
                                               "right",   "bottomLeft", "bottom",   "bottomRight", "none"};
  return names;
}

std::span<const std::string_view> EnumNames(Dock) {
  static constexpr std::string_view names[] = {"none", "left", "right", "top", "bottom", "fill"};
  return names;
}

Vector2 PivotPoint(Pivot pivot) {
  // The enum runs by rows of three, so its order matters here: Bottom is 7, column 1 and row 2,
  // which gives (0.5, 0). None counts as the centre.
  int index = pivot == Pivot::None ? static_cast<int>(Pivot::Center) : static_cast<int>(pivot);
  return {(index % 3) / 2.0f, 1 - (index / 3) / 2.0f};
}

bool ParseValue(std::string_view text, Margin& out) {
  std::array<float, 4> sides{};
  size_t count = 0;
  while (count < 4) {
    size_t comma = text.find(',');
    if (!detail::ParseValue(text.substr(0, comma), sides[count++])) return false;
    if (comma == std::string_view::npos) break;
    text.remove_prefix(comma + 1);
  }
  // One number goes to all sides; "10,20" gives left and right 10, top and bottom 20. Three are
  // refused, and `out` is written only on success.
  if (count == 1) sides.fill(sides[0]);
  if (count == 2) sides = {sides[0], sides[1], sides[0], sides[1]};
  if (count == 3) return false;
  out = {sides[0], sides[1], sides[2], sides[3]};
  return true;
}

void Widget::SetSize(int newWidth, int newHeight) {
  newWidth = std::max(newWidth, 0);
  newHeight = std::max(newHeight, 0);
  // This return lets the layout settle: arranging again to the same size marks nothing, so no
  // further round follows.
  if (newWidth == width && newHeight == height) return;
  width = newWidth;
  height = newHeight;
  OnResize();
  if (auto* panel = object->Get<Panel>()) panel->OnWidgetResized();
  if (!onResized.IsEmpty()) onResized(this);
  MarkLayout();
  // The parent is marked too, because the size of one docked child decides what is left for its
  // siblings.
  if (object->Parent()) {
    if (auto* outer = object->Parent()->Get<Widget>()) outer->MarkLayout();
  }
}

void Widget::SetDepth(int value) {
  if (depth == value) return;
  depth = value;
  if (IsRunning()) Panel::Of(object)->MarkOrder();
}

void Widget::SetPivot(Pivot value) {
  if (pivot == value) return;
  // An unscaled widget of 100 x 40 that goes from Center to TopLeft moves by (-50, 20), to where
  // its upper left corner already is.
  Vector2 moved = PivotPoint(value) - PivotPoint(pivot);
  pivot = value;
  object->SetLocalPosition(object->LocalPosition() + Vector3(moved.x * width, moved.y * height));
}

// Multiplies the alphas up to the nearest panel, which may be on the widget's own object, and
// leaves everything beyond to that panel's FinalAlpha.
float Widget::FinalAlpha() const {
  float result = Clamp01(alpha);
  for (const SceneObject* node = object; node; node = node->Parent()) {
    if (node != object) {
      if (auto* outer = node->Get<Widget>()) result *= Clamp01(outer->alpha);
    }
    if (auto* panel = node->Get<Panel>()) return result * panel->FinalAlpha();
  }
  return result;
}

float Widget::TakeAlpha(float panelAlpha, uint32_t drawing) {
  // Widgets inside the same outer one ask it in turn; the number of the drawing makes it compute
  // its alpha once for all of them.
  if (drawnIn == drawing) return drawnAlpha;
  drawnIn = drawing;
  Widget* around = outer;
  drawnAlpha = Clamp01(alpha) * (around ? around->TakeAlpha(panelAlpha, drawing) : panelAlpha);
  // Stored with the rest, so the dimming also reaches the widgets inside, which multiply by this
  // result.
  if (this == Dimmed::widget) drawnAlpha *= Dimmed::alpha;
  return drawnAlpha;
}

Rect Widget::LocalRect() const {
  Vector2 point = PivotPoint(pivot);
  return {-point.x * width, -point.y * height, static_cast<float>(width), static_cast<float>(height)};
}

void Widget::WorldCorners(Vector3 (&corners)[4]) const {
  Rect rect = LocalRect();
  const Matrix& world = object->World();
  corners[0] = world * Vector3(rect.x, rect.y);
  // The world matrix's axes give the edges, so a rotated or scaled widget needs just one point
  // transformed.
  Vector3 up = world.y * rect.height, right = world.x * rect.width;
  corners[1] = corners[0] + up;
  corners[2] = corners[1] + right;
  corners[3] = corners[0] + right;
}

void Widget::SetDock(Dock value) {
  dock = value;
  OnFieldsChanged();
}

void Widget::SetAnchor(Pivot value, Vector2 newOffset) {
  anchor = value;
  offset = newOffset;
  OnFieldsChanged();
}

void Widget::SetMargin(const Margin& value) {
  margin = value;
  OnFieldsChanged();
}

void Widget::OnFieldsChanged() {
  MarkLayout();
  if (!object || !object->Parent()) return;
  // Dock, anchor, offset and margin are read by the parent's Arrange, so marking this widget alone
  // wouldn't move it.
  if (auto* outer = object->Parent()->Get<Widget>()) outer->MarkLayout();
}

void Widget::OnEnable() {
  Panel::Of(object)->MarkOrder();
  OnFieldsChanged();
}

void Widget::OnDisable() {
  // Unlike in OnEnable, no panel above is accepted here. The parent is marked below so that the
  // others can take the freed room.
  if (Panel* panel = object->InParents<Panel>()) panel->MarkOrder();
  if (!object->Parent()) return;
  if (auto* outer = object->Parent()->Get<Widget>()) outer->MarkLayout();
}

void Widget::TreeChanged() {
  // Under a new parent, the panel's order and the parent's layout must be marked as if the widget
  // had just been enabled.
  if (IsRunning()) OnEnable();
}

void Widget::MarkLayout() {
  // Counted before the return, so that sizes measured earlier are known to be stale even when the
  // widget is already waiting or isn't running.
  NoteChangeOfLayout();
  if (layoutPending || !IsRunning()) return;
  layoutPending = true;
  Pending().emplace_back(this);
}

void Widget::ArrangePending() {
  static bool isArranging = false;
  if (isArranging) return;
  isArranging = true;
  // Clears the flag on every way out; left set, it would stop all later layout.
  struct Done {
    ~Done() { isArranging = false; }
  } done;
  auto& pending = Pending();
  // A label that grows may move its neighbours, which is another round. Rounds are bounded, in case two
  // widgets size each other for ever.
  for (int round = 0; round < 10 && !pending.empty(); ++round) {
    std::vector<Ref<Widget>> batch;
    // Arrange may mark more widgets; they go into the emptied list and wait for the next round,
    // and the loop over `batch` isn't disturbed. What is left after ten rounds stays for the next
    // call.
    batch.swap(pending);
    for (const Ref<Widget>& ref : batch) {
      Widget* widget = ref;
      if (!widget) continue;
      // Cleared before Arrange, so that a widget marked again while it is being arranged gets into
      // the next round.
      widget->layoutPending = false;
      if (widget->IsRunning()) widget->Arrange();
    }
  }
}

Rect Widget::ContentRect() const {
  Rect rect = LocalRect();
  return {rect.x + padding.left, rect.y + padding.bottom, rect.width - padding.left - padding.right,
          rect.height - padding.top - padding.bottom};
}

std::vector<Widget*> Widget::ArrangedChildren() const {
  std::vector<Widget*> found;
  for (SceneObject* child : object->Children()) {
    auto* widget = child->IsActiveSelf() ? child->Get<Widget>() : nullptr;
    if (widget && widget->IsEnabled()) found.push_back(widget);
  }
  return found;
}

void Widget::Place(Widget& child, const Rect& area, bool resizeWidth, bool resizeHeight) {
  // The size comes first, since the position below is reckoned from the rounded and clamped one.
  child.SetSize(resizeWidth ? static_cast<int>(std::lround(area.width)) : child.width,
                resizeHeight ? static_cast<int>(std::lround(area.height)) : child.height);
  Vector2 point = PivotPoint(child.pivot);
  Vector3 position = child.object->LocalPosition();
  // What isn't resized is centred in its area.
  position.x = area.x + (area.width - child.width) / 2 + point.x * child.width;
  position.y = area.y + (area.height - child.height) / 2 + point.y * child.height;
  // What is scrolled stays scrolled.
  if (auto* panel = child.object->Get<Panel>()) position -= Vector3(panel->ClipOffset());
  child.object->SetLocalPosition(position);
}

void Widget::PlaceAnchored(Widget& child) const {
  // The same fraction is used for parent and child: with BottomRight, (1, 0), the right and lower
  // edges meet, and `offset` then shifts the child, y upwards.
  Vector2 point = PivotPoint(child.anchor);
  Rect rect = ContentRect();
  Place(child,
        {rect.x + point.x * (rect.width - child.width) + child.offset.x,
         rect.y + point.y * (rect.height - child.height) + child.offset.y, static_cast<float>(child.width),
         static_cast<float>(child.height)},
        false, false);
}

void Widget::Arrange() {
  // Docked children take from `rest` in child order. In 400 units a left child of 100 with margins
  // of 10 leaves 280, starting 120 further right. Fill takes nothing away, so a child docked after
  // it overlaps it. An anchor wins over a dock and uses the whole content rectangle.
  Rect rest = ContentRect();
  for (Widget* child : ArrangedChildren()) {
    const Margin& m = child->margin;
    if (child->anchor != Pivot::None) {
      PlaceAnchored(*child);
      continue;
    }
    Rect area{rest.x + m.left, rest.y + m.bottom, rest.width - m.left - m.right,
              rest.height - m.top - m.bottom};
    switch (child->dock) {
      case Dock::None:
        break;
      case Dock::Fill:
        Place(*child, area, true, true);
        break;
      case Dock::Left:
        area.width = static_cast<float>(child->width);
        Place(*child, area, false, true);
        rest.width -= area.width + m.left + m.right;
        rest.x += area.width + m.left + m.right;
        break;
      case Dock::Right:
        area.x = area.Right() - child->width;
        area.width = static_cast<float>(child->width);
        Place(*child, area, false, true);
        rest.width -= area.width + m.left + m.right;
        break;
      case Dock::Top:
        area.y = area.Top() - child->height;
        area.height = static_cast<float>(child->height);
        Place(*child, area, true, false);
        // y points up, so taking from the top only lowers the height, while Bottom must also raise
        // `rest.y`.
        rest.height -= child->height + m.top + m.bottom;
        break;
      case Dock::Bottom:
        area.height = static_cast<float>(child->height);
        Place(*child, area, true, false);
        rest.height -= child->height + m.top + m.bottom;
        rest.y += child->height + m.top + m.bottom;
        break;
    }
  }
}

Rect Widget::Bounds(const SceneObject* node, const SceneObject* relativeTo, bool withInactive) {
  bool any = false;
  Vector2 low, high;
  node->Walk(withInactive, [&](const SceneObject& below) {
    auto* widget = below.Get<Widget>();
    if (!widget) return;
    Vector3 corners[4];
    widget->WorldCorners(corners);
    for (const Vector3& corner : corners) {
      // Each corner is converted by itself, so the result is the upright box around widgets that
      // may be rotated against `relativeTo`.
      Vector2 p = relativeTo ? relativeTo->ToLocal(corner) : corner;
      low = any ? Vector2{std::min(low.x, p.x), std::min(low.y, p.y)} : p;
      high = any ? Vector2{std::max(high.x, p.x), std::max(high.y, p.y)} : p;
      any = true;
    }
  });
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}
