/*
 * Scrolls content by moving the object and shifting its panel's clip offset the other way, and
 * draws shades and thumbs as signs of what is hidden. Presses and drags set the state, and the
 * late frame then plays out a spring back into bounds or the momentum of the flick. Drags,
 * springs, glides and jumps from code all pass through the same relative move, which keeps the
 * record of recent movement and the scroll bars current. Bounds are cached and measured when next
 * asked for. The drag classes pass a finger's press, drag and release on to the views.
 */
#include "engine/widgets/ScrollView.h"

#include "engine/scene/Time.h"
#include "engine/theme/Theme.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/WholeLines.h"

REGISTER_COMPONENT(ScrollView)
REGISTER_COMPONENT(DragScrollView)

namespace {
constexpr float kSpringStrength = 13;  // of the way back, per second
constexpr float kMomentumDecay = 9;    // per second
constexpr float kMomentumFrames = 60;  // it is a way in one of so many frames a second
constexpr float kStill = 0.5f;         // units
constexpr double kFlickSeconds = 0.1;  // a finger that rests this long before it lifts leaves no momentum
constexpr float kSeenUnits = 1;        // moved in a frame

constexpr float kShadeDepth = 18, kShadeAlpha = 0.25f, kShadeEnds = 0.2f;
constexpr float kThumbWidth = 8, kThumbGap = 2, kThumbLeast = 36;
constexpr float kThumbSeconds = 0.7f, kThumbFade = 0.3f;  // after the last movement; the fading included

// Where a part of a line rests inside a view, so that it covers or fits it.
float ConstrainAxis(float low, float high, float viewLow, float viewHigh, float pivot) {
  // Content that fits rests where the pivot says: for content 10 to 50 in a view 0 to 100, pivot 0
  // gives -10 and pivot 1 gives 50. Larger content only has to close a gap at either end.
  if (high - low <= viewHigh - viewLow) return Lerp(viewLow - low, viewHigh - high, pivot);
  if (low > viewLow) return viewLow - low;
  if (high < viewHigh) return viewHigh - high;
  return 0;
}
}  // namespace

std::span<const std::string_view> EnumNames(Movement) {
  static constexpr std::string_view names[] = {"horizontal", "vertical", "unrestricted", "custom"};
  return names;
}

// Measures only when the cache has been dropped. Scrolling needs no new measurement, because the
// bounds are in the units of the object that moves; it is the clip region that shifts within them.
Rect ScrollView::ContentBounds() {
  if (!hasBounds) {
    Widget::ArrangePending();
    // Without the widget on its own object, which is the window and not the content.
    bounds = {};
    for (const SceneObject* child : object->Children()) {
      Rect part = child->IsActiveSelf() ? Widget::Bounds(child, object) : Rect();
      if (part.width <= 0 && part.height <= 0) continue;
      // The first part replaces the empty rectangle. Joined with it, the bounds would reach to the
      // origin.
      if (bounds.width <= 0 && bounds.height <= 0) bounds = part;
      float x = std::min(bounds.x, part.x), y = std::min(bounds.y, part.y);
      bounds = {x, y, std::max(bounds.Right(), part.Right()) - x, std::max(bounds.Top(), part.Top()) - y};
    }
    hasBounds = true;
    // Bounds once set from outside count as measured from here on, so later presses may measure
    // them again.
    boundsAreSet = false;
  }
  return bounds;
}

void ScrollView::SetContentBounds(const Rect& value) {
  bounds = value;
  hasBounds = boundsAreSet = true;
}

Vector2 ScrollView::Allowed(Vector2 delta) const {
  switch (movement) {
    case Movement::Horizontal:
      return {delta.x, 0};
    case Movement::Vertical:
      return {0, delta.y};
    case Movement::Unrestricted:
      return delta;
    case Movement::Custom:
      return {delta.x * customMovement.x, delta.y * customMovement.y};
  }
  return delta;
}

// The move that would bring the content to rest, ready to hand to MoveRelative; zero when it lies
// well. Directions that the movement doesn't allow are left out.
Vector2 ScrollView::ConstrainOffset() {
  Rect content = ContentBounds();
  Panel::Region view = View().FinalClipRegion();
  Vector2 low = view.center - view.size / 2, high = view.center + view.size / 2;
  Vector2 pivot = PivotPoint(contentPivot);
  return Allowed({ConstrainAxis(content.x, content.Right(), low.x, high.x, pivot.x),
                  ConstrainAxis(content.y, content.Top(), low.y, high.y, pivot.y)});
}

bool ScrollView::ShouldMove() {
  if (!disableDragIfFits) return true;
  Vector2 view = View().ViewSize();
  Rect content = ContentBounds();
  bool wide = content.width > view.x + 0.5f, high = content.height > view.y + 0.5f;
  return movement == Movement::Horizontal ? wide : movement == Movement::Vertical ? high : wide || high;
}

void ScrollView::MoveRelative(Vector3 relative) {
  if (relative == Vector3()) return;
  movedAt = Time::UnscaledNow();
  if (movedFrame != Time::FrameNumber()) {
    // Counts frames in a row with movement: a gap of one frame starts again at 1. Several moves
    // within one frame add up and count once.
    movedFrames = movedFrame == Time::FrameNumber() - 1 ? movedFrames + 1 : 1;
    movedFrame = Time::FrameNumber();
    movedInFrame = {};
  }
  movedInFrame += relative;
  object->SetLocalPosition(object->LocalPosition() + relative);
  // Must match the move of the object exactly, or the window itself would drift across the screen.
  View().SetClipOffset(View().ClipOffset() - relative);
  if (onMoving) onMoving(relative);
  UpdateScrollbars(false);
}

// A single step is code that has placed the content.
bool ScrollView::IsGliding() const {
  // The last movement must be in this frame or the one before, since the question may come before
  // this frame's move.
  return !pressed && movedFrames > 1 && movedFrame >= Time::FrameNumber() - 1 &&
         movedInFrame.Length() > kSeenUnits;
}

void ScrollView::ResetPosition() {
  Widget::ArrangePending();
  StopSpring();
  momentum = {};
  if (!boundsAreSet) hasBounds = false;
  // To the side that the content pivot names, also when the content is larger than the view.
  Panel::Region view = View().FinalClipRegion();
  Rect content = ContentBounds();
  // Moving by the clip offset itself brings that offset back to zero.
  if (content.width <= 0 && content.height <= 0) return MoveRelative(View().ClipOffset());  // as laid out
  Vector2 pivot = PivotPoint(contentPivot);
  Vector2 low = view.center - view.size / 2, high = view.center + view.size / 2;
  // With a view 0 to 100 and content 0 to 300, pivot 0 gives 0 and pivot 1 gives -200, which lines
  // up the far ends.
  MoveRelative(Allowed({Lerp(low.x - content.x, high.x - content.Right(), pivot.x),
                        Lerp(low.y - content.y, high.y - content.Top(), pivot.y)}));
  // A move of zero returns before it reaches the bars, yet the content may have changed its size.
  UpdateScrollbars(false);
}

void ScrollView::Reveal(const SceneObject* part) {
  Widget::ArrangePending();
  const Rect area = Widget::Bounds(part, object), view = View().FinalClipRegion().Area();
  auto way = [](float low, float high, float viewLow, float viewHigh) {
    // In a view 0 to 100, a part from 90 to 120 gives -20, one from -10 to 30 gives 10, and one
    // inside gives 0. The low side is tested first and wins for a part that sticks out at both.
    return low < viewLow ? viewLow - low : std::min(viewHigh - high, 0.0f);
  };
  StopSpring();
  momentum = {};
  MoveRelative(Allowed(
      {way(area.x, area.Right(), view.x, view.Right()), way(area.y, area.Top(), view.y, view.Top())}));
}

// Offsets below a tenth of a unit count as being in place. Otherwise momentum ends here, and the
// way back is made at once or left to the spring in OnLateFrame.
bool ScrollView::RestrictWithinBounds(bool instant) {
  if (instant && !boundsAreSet) hasBounds = false;  // the content has just been changed
  Vector2 offset = ConstrainOffset();
  if (offset.Length() < 0.1f) return false;
  momentum = {};
  if (instant) {
    MoveRelative(offset);
  } else {
    springing = true;
    springTarget = offset;
  }
  return true;
}

void ScrollView::StopSpring() {
  springing = false;
}

void ScrollView::Press(bool isPressed) {
  if (!IsRunning()) return;
  pressed = isPressed;
  if (isPressed) {
    momentum = {};
    pulls.clear();
    StopSpring();
    // Measured afresh once per press. MarkContent then leaves the bounds alone until the finger
    // lifts, so that the limits don't change during a drag.
    if (!boundsAreSet) hasBounds = false;
    return;
  }
  if (!dragging) {
    // The press has stopped any spring, so a mere tap has to start the way back again.
    if (restrictWithinPanel) RestrictWithinBounds(false);
    return;
  }
  dragging = false;
  Vector2 pulled;
  for (const Pull& pull : pulls) {
    if (Time::UnscaledNow() - pull.at < kFlickSeconds) pulled += pull.way;
  }
  // Only pulls of the last tenth of a second count. At the default amount of 35 the factor is
  // 0.2345: 100 units of pull give a momentum of 23.45, which glides about 156 units.
  momentum = pulled * (0.01f * 0.67f * momentumAmount);
  // Content that was let go past its end springs back, and this drops the momentum just computed.
  if (restrictWithinPanel) RestrictWithinBounds(false);
  // An assigned handler takes the place of settling on whole lines.
  if (onDragFinished) return onDragFinished();
  if (restrictWithinPanel && !springing) WholeLines::Settle(*this);
}

void ScrollView::Drag(Vector2 delta) {
  if (!IsRunning() || !pressed || !ShouldMove()) return;
  if (!dragging) {
    dragging = true;
    if (onDragStarted) onDragStarted();
  }
  Vector2 step = Allowed(delta);
  // Past the end the content follows the finger half way.
  if ((restrictWithinPanel || boundsAreSet) && ConstrainOffset().Length() > 0.5f) step = step / 2;
  const double now = Time::UnscaledNow();
  std::erase_if(pulls, [&](const Pull& pull) { return now - pull.at >= kFlickSeconds; });
  // The step is stored as it was applied, so a pull past the end also leaves half the momentum.
  pulls.push_back({now, step});
  moving = true;
  MoveRelative(step);
}

void ScrollView::OnLateFrame() {
  float seconds = Time::UnscaledFrame();
  if (springing) {
    // An exponential share makes the way back independent of the frame rate: a frame of 1/60
    // second covers about 19.5% of what is left. Below half a unit the rest is taken in one step.
    float part = 1 - std::exp(-kSpringStrength * seconds);
    Vector2 step = springTarget * part;
    if (springTarget.Length() < 0.5f) {
      step = springTarget;
      springing = false;
    }
    springTarget -= step;
    MoveRelative(step);
  } else if (!pressed && momentum.Length() > 0.01f) {
    const float kept = GlideLeft().Length() < kStill ? 0 : std::exp(-kMomentumDecay * seconds);
    // The step is the difference between the glide left before and after this frame, so the steps
    // add up to the whole glide at any frame rate. When less than half a unit is left, nothing is
    // kept and the step is all of it.
    Vector3 step = GlideLeft() * (1 - kept);
    momentum = momentum * kept;
    MoveRelative(step);
    if (onMomentumMove) onMomentumMove();
    // A glide past the end turns into a spring, which also clears the momentum.
    if (restrictWithinPanel && ConstrainOffset().Length() > 0.5f) RestrictWithinBounds(false);
  } else if (!pressed && moving) {
    moving = false;
    momentum = {};
    if (onStoppedMoving) onStoppedMoving();
  }
}

Vector3 ScrollView::GlideLeft() const {
  // Momentum is the way made in 1/60 second and fades at 9 per second, so a momentum of 3 carries
  // 3 * 60 / 9 = 20 units.
  return momentum * (kMomentumFrames / kMomentumDecay);
}

void ScrollView::SetGlide(Vector3 distance) {
  momentum = distance * (kMomentumDecay / kMomentumFrames);
}

void ScrollView::OnDisable() {
  // Press does nothing while the view isn't running, so a release that comes later couldn't clear
  // these.
  pressed = dragging = springing = false;
  momentum = {};
}

void ScrollView::UpdateScrollbars(bool recalculateBounds) {
  // This also gives up bounds that were set from outside.
  if (recalculateBounds) hasBounds = false;
  if (!horizontalBar && !verticalBar) return;
  Panel::Region view = View().FinalClipRegion();
  Rect content = ContentBounds();
  if (horizontalBar) {
    float room = content.width - view.size.x;
    // For content 0 to 300 and a view 50 to 150 the room is 200, the position 0.25 and the part a
    // third. The vertical bar counts from the top instead.
    horizontalBar->SetBar(room > 0 ? (view.center.x - view.size.x / 2 - content.x) / room : 0,
                          content.width > 0 ? view.size.x / content.width : 1);
  }
  if (verticalBar) {
    float room = content.height - view.size.y;
    verticalBar->SetBar(room > 0 ? (content.Top() - view.center.y - view.size.y / 2) / room : 0,
                        content.height > 0 ? view.size.y / content.height : 1);
  }
}

void ScrollView::MarkContent() {
  if (!boundsAreSet && !pressed) hasBounds = false;
}

void ScrollView::DrawSigns(Painter& painter) {
  if (!View().Clips()) return;
  const Rect content = ContentBounds(), view = View().FinalClipRegion().Area();
  const float alpha = View().FinalAlpha();
  // From an edge of the view inwards; the more lies behind it, the darker.
  auto shade = [&](float hidden, Vector2 from, Vector2 to, Vector2 inwards) {
    if (hidden < 1) return;
    Color dark = Theme::kDeepWood, clear = dark;
    // Full strength is reached at 18 hidden units; 9 give half of it.
    dark.a = kShadeAlpha * alpha * std::min(hidden / kShadeDepth, 1.0f);
    clear.a = 0;
    auto at = [&](Vector2 place) { return painter.ToPixels(object->ToWorld(place)); };
    inwards = inwards * kShadeDepth;
    // It fades out to both ends, or it would look like a bar that lies there.
    const Vector2 end = (to - from) * kShadeEnds;
    const Vertex vertices[] = {
        {at(from), {}, clear}, {at(from + end), {}, dark},          {at(to - end), {}, dark},
        {at(to), {}, clear},   {at(to - end + inwards), {}, clear}, {at(from + end + inwards), {}, clear}};
    const int indices[] = {0, 1, 5, 1, 2, 4, 1, 4, 5, 2, 3, 4};
    painter.canvas.Triangles(Texture::White(), vertices, indices);
  };
  const float since = static_cast<float>(Time::UnscaledNow() - movedAt);
  // The thumb stays full for 0.4 seconds after the last movement and fades over the next 0.3. A
  // negative time means that nothing has moved yet.
  const float shown = movedAt < 0 ? 0 : Clamp01((kThumbSeconds - since) / kThumbFade) * alpha;
  auto thumb = [&](const Rect& area) {
    if (shown > 0) DrawSprite(painter, *object, area, "scroll_thumb", Color{1, 1, 1, shown});
  };

  if (movement != Movement::Horizontal && content.height > view.height + 1) {
    shade(content.Top() - view.Top(), {view.x, view.Top()}, {view.Right(), view.Top()}, {0, -1});
    shade(view.y - content.y, {view.x, view.y}, {view.Right(), view.y}, {0, 1});
    // A view of 100 over content of 400 would give a thumb of 25, which is raised to 36. Its
    // travel uses the raised length, so it still ends at the edge.
    const float length = std::max(view.height * view.height / content.height, kThumbLeast);
    const float part = Clamp01((view.y - content.y) / (content.height - view.height));
    if (!verticalBar) {
      thumb({view.Right() - kThumbWidth - kThumbGap, view.y + part * (view.height - length), kThumbWidth,
             length});
    }
  }
  if (movement != Movement::Vertical && content.width > view.width + 1) {
    shade(view.x - content.x, {view.x, view.y}, {view.x, view.Top()}, {1, 0});
    shade(content.Right() - view.Right(), {view.Right(), view.y}, {view.Right(), view.Top()}, {-1, 0});
    const float length = std::max(view.width * view.width / content.width, kThumbLeast);
    const float part = Clamp01((view.x - content.x) / (content.width - view.width));
    if (!horizontalBar)
      thumb({view.x + part * (view.width - length), view.y + kThumbGap, length, kThumbWidth});
  }
}

bool ScrollDrag::Press(const SceneObject* from) {
  bool wasGliding = false;
  around.clear();
  for (const SceneObject* node = from; node; node = node->Parent()) {
    auto* view = node->Get<ScrollView>();
    if (!view || !view->IsRunning()) continue;
    around.emplace_back(view);
    // Asked before the press, because a pressed view no longer counts as gliding.
    wasGliding = wasGliding || view->IsGliding();
    view->Press(true);
  }
  return wasGliding;
}

void ScrollDrag::Drag(Vector2 delta) {
  if (!isDragging && !around.empty()) {
    isDragging = true;
    dragged = around.front();
    Movement way = std::abs(delta.y) > std::abs(delta.x) ? Movement::Vertical : Movement::Horizontal;
    // Runs from the outermost inwards, so the nearest view of that direction is the one that
    // stays. With none, the nearest of all keeps the drag. The choice holds until release.
    for (size_t i = around.size(); i-- > 0;) {
      if (around[i] && around[i]->movement == way) dragged = around[i];
    }
  }
  if (dragged) dragged->Drag(delta);
}

void ScrollDrag::Release() {
  // All pressed views are let go, not just the dragged one, so that each can resume its way back.
  for (const Ref<ScrollView>& view : around) {
    if (view) view->Press(false);
  }
  *this = {};
}

// The input itself moves what is around a tap area.
ScrollView* DragScrollView::Target() const {
  return scrollView;
}

void DragScrollView::OnEnable() {
  // Without a target the tap area gets no handlers; one assigned later is heard from the next
  // enabling on.
  if (!Target()) return;
  auto* area = Get<Collider>();
  area->onPress.Add(this, &DragScrollView::OnPressed);
  area->onRelease.Add(this, &DragScrollView::OnReleased);
  area->onDrag.Add(this, &DragScrollView::OnDragged);
}

void DragScrollView::OnDisable() {
  // Otherwise the view would stay pressed when this is disabled under a finger.
  if (isPressing) OnReleased(nullptr);
}

void DragScrollView::OnPressed(Collider*) {
  isPressing = true;
  if (ScrollView* target = Target()) target->Press(true);
}

void DragScrollView::OnReleased(Collider*) {
  isPressing = false;
  if (ScrollView* target = Target()) target->Press(false);
}

void DragScrollView::OnDragged(Collider*, Vector2 delta) {
  if (ScrollView* target = Target()) target->Drag(delta);
}
