/*
 * Turns taps, drags and pinches into selecting buildings, moving them or moving the view. Moves of
 * the view by drag, glide and pinch are tried out first and taken back when a ray through the edge
 * of the screen no longer meets the bound. The flags for pinching and dragging keep the gestures
 * from mixing, and a drag that ends in a fling hands its speed to OnLateFrame, which lets the view
 * glide until it is slow. Moves to a given place or size run as tweens instead.
 */
#include "city/view/CityCameraController.h"

#include <cmath>

#include "city/view/HomeMap.h"
#include "core/AudioManager.h"
#include "data/Language.h"
#include "engine/device/Display.h"
#include "engine/input/Physics.h"
#include "engine/scene/Time.h"
#include "engine/script/ScriptClass.h"
#include "features/events/sevenday/SevenDayReward.h"
#include "features/shop/store/UserPurchase.h"
#include "features/tutorial/NoviceGuid.h"
#include "startup/SceneLoader.h"
#include "ui/UIManageMessager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "ui/pinned/Pin.h"

REGISTER_COMPONENT(CityCameraController)
SCRIPT_CLASS(CityCameraController, CameraOrthographicSize, MoveToTransCenter, MoveToSize, IsInBound)

namespace {

constexpr float kFarthest = 1000;
constexpr float kPinch = 2;           // of size a centimetre
constexpr float kSpringBack = 0.36f;  // seconds
constexpr float kFrames = 60;  // a second, for which the slowing is told; any other number glides as far
constexpr float kFlingSpeed = 0.02f;  // of the finger's
constexpr float kSlowing = 0.12f;     // each of them; a slower glide ends
constexpr double kFlingPause = 0.2;   // seconds between the last step and the release
constexpr float kFocusDepth = 40;

}  // namespace

void CityCameraController::OnCreate() {
  Instance = this;
  MyCamera = Get<Camera>();
}

void CityCameraController::OnStart() {
  ResetPosSize();
  // The size just reset is overwritten so that the arrival zooms in from the widest view, by
  // default from 24 to 20. When a quest leads somewhere, the view stays wide and ShowMainUI isn't
  // called from here.
  MyCamera->orthographicSize = maxSize;
  if (SceneLoader::instance().sceneParam.questGoTo) return;
  constexpr float kArrival = 1.2f;
  sizeTween = Tween::CameraSize(MyCamera, static_cast<float>(defaultSize), kArrival)
                  .OnComplete([this] { ShowMainUI(); })
                  .Play();
}

void CityCameraController::ShowMainUI() {
  UIManageMessager& popups = UIManageMessager::instance();
  // The flag is cleared before the tutorial is asked about, so what is skipped during the tutorial
  // isn't caught up on by a later call.
  if (!std::exchange(popups.showMainUIS, false) || NoviceGuid::IsRunning()) return;
  if (CityManager::instance().WorldPointReBuild) {
    ConfirmPanel::OpenNotice(Language::GetLang("wall_destory_tip"));
  }
  if (SevenDayReward::instance().CanGetReward()) {
    popups.EqueueMainUI([] { UIManager::instance().OpenUI(UIConst::sevenDayRewadPanel); });
  }
  UserPurchase::instance().OfferOnArrival();
}

void CityCameraController::ResetPosSize() {
  MyCamera->orthographicSize = static_cast<float>(defaultSize);
  object->SetLocalPosition(defaultPos);
}

float CityCameraController::CameraOrthographicSize() const {
  // With the default limits of 10 and 24, a size of 17 gives 7 / 14 = 0.5; a pinch down to 5 gives
  // about -0.36.
  return (MyCamera->orthographicSize - minSize) / (maxSize - minSize);
}

// ---- taps and drags

void CityCameraController::OnFingerDown(Vector2) {
  needAutoMove = false;
}

void CityCameraController::OnTap(const TapGesture& tap) {
  needAutoMove = false;
  HomeMap* map = HomeMap::instance;
  if (!map || !UIManager::instance().CanDragCamera3D() || pinching || draging) return;
  // While a building is being placed, a tap elsewhere neither selects another one nor lets go of
  // it.
  if (map->IsPlacing()) {
    CurTapBuilding = map->curBuilding;
    return;
  }
  CurTapBuilding = map->GetTouchBuild(tap.position, false);
  if (tap.state != TapGesture::Recognised) return;
  // The former building is finished with before the tapped one gets its click.
  ResetDragBuild(CurTapBuilding);
  if (CurTapBuilding) {
    CurTapBuilding->Click();
  } else {
    map->curBuilding = nullptr;
    map->HideFloor();
    AudioManager::instance().PlayEffect(AudioManager::city_click_floor);
  }
}

void CityCameraController::ResetDragBuild(const BaseBuilding* value) {
  HomeMap* map = HomeMap::instance;
  if (!map->curBuilding || map->curBuilding == value) return;
  map->MoveEnd(true);
  // Read again, since MoveEnd may have changed the map's current building.
  if (map->curBuilding) map->curBuilding->Select(false);
}

void CityCameraController::OnDrag(const DragGesture& drag) {
  HomeMap* map = HomeMap::instance;
  if (pinching || !map) return;
  draging = drag.phase != DragGesture::Ended;
  if (!UIManager::instance().CanDragMap()) {
    CurDragBuilding = nullptr;
    return;
  }
  // Looked up only at the start: the building stays held even when the finger runs ahead of it.
  if (drag.phase == DragGesture::Started) CurDragBuilding = map->GetTouchBuild(drag.position, true);
  BaseBuilding* held = CurDragBuilding;
  // A selected building that can't be dragged lets the view move instead, but its drag still ends
  // with MoveEnd and so without a glide.
  const bool isSelected = held && (held == map->curBuilding || map->IsInLine(held));
  const bool canDrag = isSelected && held->CanDrag();
  switch (drag.phase) {
    case DragGesture::Started:
      if (canDrag) map->MoveStart(map->GetTouchPoint(drag.position));
      break;
    case DragGesture::Updated:
      if (canDrag) {
        Vector3 point = map->GetTouchPoint(drag.position);
        // A point of all zeros is passed over, and the building stays where it was.
        if (point != Vector3()) map->Move(point);
      } else if (UIManager::instance().CanDragCamera3D()) {
        MoveCamera(drag.step);
      }
      break;
    case DragGesture::Ended:
      if (isSelected) {
        map->MoveEnd(false);
      } else {
        EndDrag();
      }
  }
}

void CityCameraController::EndDrag() {
  // Negative means that the view was never dragged. A finger that rests for 0.2 seconds before it
  // lifts leaves no glide, because MoveCamera notes no time for steps of zero.
  if (dragOnPressTs < 0 || Time::UnscaledNow() - dragOnPressTs >= kFlingPause) return;
  needAutoMove = true;
  velocity = Gestures::Speed();
  // In units of the scene for each sixtieth of a second: a finger speed of 3000 gives 3000 / 60 *
  // 0.02 = 1.
  curSpeed = velocity.Length() / kFrames * kFlingSpeed;
}

// ---- pinches

void CityCameraController::OnPinch(const PinchGesture& pinch) {
  needAutoMove = false;
  if (pinch.phase == DragGesture::Started) {
    pinching = true;
    // A spring back still under way would go on changing the size against the fingers.
    pinchTween.Kill();
  } else if (pinch.phase == DragGesture::Ended) {
    EndPinch();
  } else if (UIManager::instance().CanDragCamera3D()) {
    constexpr float kInch = 2.54f;
    const float before = MyCamera->orthographicSize;
    // Pixels to centimetres: at 254 pixels an inch, fingers that part by 100 pixels have moved 1
    // cm, which makes the size 2 smaller.
    const float moved = pinch.gapChange / Display::Density() * kInch;
    MyCamera->orthographicSize = std::clamp(before - kPinch * moved, minSize_ani, maxSize_ani);
    if (!IsInBound()) MyCamera->orthographicSize = before;
  }
}

void CityCameraController::EndPinch() {
  const float size = MyCamera->orthographicSize, allowed = std::clamp(size, minSize, maxSize);
  if (size == allowed) {
    pinching = false;
    return;
  }
  // Taps and drags stay shut out until the size is back in range, for example from 7 to 10.
  pinchTween =
      Tween::CameraSize(MyCamera, allowed, kSpringBack).OnComplete([this] { pinching = false; }).Play();
}

// ---- moving the view

std::optional<Vector3> CityCameraController::BoundAt(Vector2 screen) const {
  // The point of the bound seen at a pixel, or none where the view looks past it.
  auto hit = Physics::Raycast(MyCamera->ScreenRay(screen), LayerMask(LayerCityBound), kFarthest);
  return hit ? std::optional(hit->point) : std::nullopt;
}

bool CityCameraController::IsInBound() const {
  constexpr float kInside = 10;
  // Tests the middles of the four edges, each 10 pixels inside the screen.
  const Vector2 size = ScreenSize();
  return BoundAt({size.x - kInside, size.y / 2}) && BoundAt({kInside, size.y / 2}) &&
         BoundAt({size.x / 2, size.y - kInside}) && BoundAt({size.x / 2, kInside});
}

void CityCameraController::MoveCamera(Vector2 step) {
  if (step == Vector2()) return;
  const Vector2 size = ScreenSize(), middle = size / 2;
  // An edge that would leave the bound stops its axis alone.
  if (step.x != 0 && !BoundAt({step.x < 0 ? size.x + step.x : -step.x, middle.y})) step.x = 0;
  if (step.y != 0 && !BoundAt({middle.x, step.y < 0 ? size.y + step.y : -step.y})) step.y = 0;
  // The ground that is to come to the middle. With a middle of 500 and a step of 50 it is what now
  // shows at 450, so the ground follows the finger.
  auto wanted = BoundAt(middle - step);
  if (!wanted) return;
  if (auto center = BoundAt(middle)) UpdateCameraPosition(*wanted, *center);
  dragOnPressTs = Time::UnscaledNow();
}

void CityCameraController::UpdateCameraPosition(Vector3 hitPoint, Vector3 centerPoint) {
  const Vector3 before = object->Position();
  // Shifting the camera by the difference of two ground points brings the first exactly to where
  // the second was seen. If an edge then misses the bound, the whole step is undone.
  object->SetPosition(before + hitPoint - centerPoint);
  const Vector2 size = ScreenSize();
  if (!BoundAt({size.x, size.y / 2}) || !BoundAt({0, size.y / 2}) || !BoundAt({size.x / 2, size.y}) ||
      !BoundAt({size.x / 2, 0})) {
    object->SetPosition(before);
  }
}

void CityCameraController::OnLateFrame() {
  Pin::ShowZoom(CameraOrthographicSize());
  if (!needAutoMove) return;
  // Decided for the next frame; the present step is still made.
  needAutoMove = curSpeed >= kSlowing;
  // The share of speed left after this frame: 0.88 at 60 frames a second, 0.88 * 0.88 = 0.7744 at
  // 30.
  const float length = velocity.Length(), kept = std::pow(1 - kSlowing, Time::UnscaledFrame() * kFrames);
  // The sum of the steps that sixtieths of a second would have made. At 30 frames a second and
  // speed 1 it is 0.2256 / 0.12 = 1.88, the same as 1 + 0.88.
  const float way = curSpeed * (1 - kept) / kSlowing;
  const Vector2 step = length > 0 ? velocity * (way / length) : Vector2();
  const Vector2 size = ScreenSize();
  // Each axis is tried alone, so a view that has reached one side can still glide along it.
  Glide({step.x, 0, 0}, {step.x < 0 ? size.x : 0, size.y / 2});
  Glide({0, step.y, 0}, {size.x / 2, step.y < 0 ? size.y : 0});
  curSpeed *= kept;
}

void CityCameraController::Glide(Vector3 localStep, Vector2 edge) {
  if (localStep == Vector3()) return;
  const Vector3 before = object->LocalPosition();
  // Subtracted, because the camera goes against the finger for the ground to go with it.
  object->SetLocalPosition(before - localStep);
  if (!BoundAt(edge)) object->SetLocalPosition(before);
}

// ---- bringing something to the middle

// The nearest point that can lie in the middle without a view past the city's corners.
Vector2 CityCameraController::ClampViewTrInRange(Vector2 screen) const {
  HomeMap* map = HomeMap::instance;
  if (!map) return screen;
  constexpr float kMuch = 1e9f;
  Vector2 low{kMuch, kMuch}, high{-kMuch, -kMuch};
  for (const SceneObject* corner : {map->LeftDown, map->LeftUp, map->RightUp, map->RightDown}) {
    const Vector2 at = MyCamera->WorldToScreen(corner->Position());
    low = {std::min(low.x, at.x), std::min(low.y, at.y)};
    high = {std::max(high.x, at.x), std::max(high.y, at.y)};
  }
  const Vector2 half = ScreenSize() / 2;
  // With corners from -200 to 1800 and a screen 1000 wide, the middle may lie from 300 to 1300, so
  // 1600 becomes 1300. Where the city is narrower than the screen the lower limit wins, as it is
  // applied last.
  return {std::max(std::min(screen.x, high.x - half.x), low.x + half.x),
          std::max(std::min(screen.y, high.y - half.y), low.y + half.y)};
}

void CityCameraController::MoveToTransCenter(Vector3 tarPos, bool moveSize, float duration) {
  // A near view may go further to the sides than a wide one.
  constexpr float kNear = 12;
  const float size = MyCamera->orthographicSize;
  // Set only for the calculation, since both the projection and the limits depend on the size. It
  // is put back below so that the zoom starts from what the player sees.
  if (moveSize) MyCamera->orthographicSize = kNear;
  const Vector2 middle = ClampViewTrInRange(MyCamera->WorldToScreen(tarPos));
  Vector3 place = MyCamera->ScreenToWorld({middle.x, middle.y, 0});
  MyCamera->orthographicSize = size;
  // The tween works in the parent's space. Only x and y are taken from the place; the depth is
  // fixed.
  if (SceneObject* parent = object->Parent()) place = parent->ToLocal(place);
  // A glide still running would pull against the tween.
  needAutoMove = false;
  Tween::MoveLocal(object, {place.x, place.y, kFocusDepth}, duration).Play();
  if (moveSize) MoveToSize(kNear);
}

void CityCameraController::MoveToSize(float size) {
  constexpr float kTime = 0.2f;
  // Sizes out of range are ignored, not clamped, and the running zoom then goes on.
  if (size < minSize || size > maxSize) return;
  // The way to the place that was asked for goes on.
  sizeTween.CompleteNow();
  sizeTween = Tween::CameraSize(MyCamera, size, kTime).Play();
}
