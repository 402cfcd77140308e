/*
 * Places the camera over the world map and has the terrain drawn around it. Jumps and drags go
 * through SetFocus, which stops a running flight or fling; flights, flings and pinches move the
 * rig themselves. All of them keep focusPoint, the place looked at, in step with the rig's
 * position, because the next movement starts from it. Drags, flings and pinches first pass their
 * target through CanDragUnlimited, which holds the view back at closed kingdoms. OnLateFrame then
 * compares the result with what was drawn last and calls the terrain only when something changed.
 */
#include "world/WorldMapCamera.h"

#include <algorithm>

#include "core/AudioManager.h"
#include "engine/device/Display.h"
#include "engine/scene/Time.h"
#include "engine/widgets/UiRoot.h"
#include "features/throne/KingBattleManager.h"
#include "player/PlayerInfo.h"
#include "ui/UIManager.h"
#include "ui/pinned/Pin.h"
#include "world/WorldMap.h"
#include "world/WorldMapDef.h"

REGISTER_COMPONENT(WorldMapCamera)

namespace {

// The nearest view in which a gesture may leave the map.
constexpr float kArrivalSize = 10, kArrival = 1.2f;  // seconds
constexpr float kFlight = 0.3f;                      // seconds
constexpr float kPinch = 2, kPinchDrift = 0.2f;      // of size and of the way to the fingers, a centimetre
constexpr float kSpringBack = 0.36f;                 // seconds
constexpr float kFrames = 60;  // a second, for which a fling is told; any other number glides as far
constexpr float kSlowing = 0.16f, kFlingSpeed = 0.12f;
constexpr double kFlingPause = 0.2;  // seconds between the last step and the release
constexpr float kKingdom = WorldMapDef::WorldMapSize.x;

// Along the screen, on the ground.
constexpr float kHalfRoot = 0.70710678f;
// Both have length 1 and lie at 45 degrees to the axes of the tiles: 10 units to the right add
// about 7.07 to x and to z, 10 units up take 7.07 from x and add it to z.
constexpr Vector3 kRight{kHalfRoot, 0, kHalfRoot}, kUp{-kHalfRoot, 0, kHalfRoot};

WorldServerList& Kingdoms() {
  return WorldMap::instance().worldServerlist;
}

Vector3 MyCity() {
  const Vector2Int own = PlayerInfo::City();
  return {static_cast<float>(own.x), 0, static_cast<float>(own.y)};
}

// Kingdoms lie side by side in one world: an offset of (1, -1) gives the corner (kKingdom, 0,
// -kKingdom).
Vector3 CornerOf(int kingdom) {
  const Vector2Int offset = Kingdoms().GetMapOffset(kingdom);
  return {static_cast<float>(offset.x) * kKingdom, 0, static_cast<float>(offset.y) * kKingdom};
}

}  // namespace

void WorldMapCamera::OnCreate() {
  worldCamera = Get<Camera>();
  cameraTr = object->Parent()->Parent();  // between them stands the tilt
  Instance = this;
}

void WorldMapCamera::OnStart() {
  AudioManager::instance().PlayBG(KingBattleManager::instance().IsKingBattle()
                                      ? AudioManager::music_world_KingBattle
                                      : AudioManager::music_world);
  // The markers hang on the ground, not on the rig, so they stay in place when the camera moves.
  if (SceneObject* ground = cameraTr->Parent()) {
    worldTargetPos = WorldTargetPos::Create("WorldTargetPosPrefab", ground, Color::Rgb(0xFFF3C4));
    worldTargetPosByMonster = WorldTargetPos::Create("effect_enemyTarget_1", ground, Color::Rgb(0xFFD84A), 2);
    worldTargetPosByUseSkill =
        WorldTargetPos::Create("WorldTargetPosByUseSkillPrefab", ground, Color::Rgb(0xFF4B3E));
  }
  ResetPosSize();
}

void WorldMapCamera::OnDestroy() {
  // Another camera may have registered itself by now, and its entry must not be cleared.
  if (Instance == this) Instance = nullptr;
}

void WorldMapCamera::ResetPosSize() {
  // Starts from the widest view and closes in to kArrivalSize within 1.2 seconds. The old tween is
  // killed first, or two would write the size at once.
  worldCamera->orthographicSize = maxSize;
  pinchTween.Kill();
  pinchTween = Tween::CameraSize(worldCamera, kArrivalSize, kArrival).Play();
}

Vector2Int WorldMapCamera::GetFocusPoint() const {
  return WorldMapUtils::PositionToPoint(focusPoint);
}

Vector2Int WorldMapCamera::GetViewMaxDistance() {
  return WorldMapDef::CameraViewRange;
}

// Moves a fling on by one frame and then asks for new terrain if the view has changed enough. A
// fling starts at 0.12 and loses 0.16 a second, so it glides for about 0.75 seconds.
void WorldMapCamera::OnLateFrame() {
  if (needAutoMove) {
    needAutoMove = touchMoveSpeed >= 0.001f;
    const float way = touchMoveSpeed * Time::Frame();
    UpdateCameraPositionOffset(way * touchMoveDir.x, way * touchMoveDir.y);
    touchMoveSpeed -= Time::Frame() * kSlowing;
  }
  Pin::ShowZoom(Clamp01(CameraSize()));
  const Vector3 rig = cameraTr->LocalPosition();
  const Vector2Int tile{static_cast<int>(rig.x), static_cast<int>(rig.z)};
  const int size = static_cast<int>(std::ceil(worldCamera->orthographicSize));
  // Sizes are compared rounded up, so going from 9.8 to 9.2 draws nothing new while the tile stays
  // the same. The start and the end of a flight count as a change too.
  const bool isSame = tile == cameraPoint && size == shownSize && wasFlying == IsFlying();
  // Without a terrain the new values aren't stored, so the first frame that has one still draws.
  if (isSame || !WorldMapTerrain::Instance) return;
  wasFlying = IsFlying();
  cameraPoint = tile;
  shownSize = size;
  WorldMapTerrain::Instance->ShowTerrain(GetFocusPoint());
}

// ---- going somewhere

void WorldMapCamera::SetFocus(Vector3 focus, Vector3 rig) {
  // Places come from links and from the server too.
  constexpr float kFarthest = 1e6f;
  // Written as a negated comparison so that a NaN is turned away too: it fails each test of being
  // smaller.
  if (!(std::abs(focus.x) < kFarthest && std::abs(focus.z) < kFarthest)) return;
  // A fling or flight that went on would overwrite the new place in the next frame.
  needAutoMove = false;
  flight.Kill();
  focusPoint = focus;
  cameraTr->SetLocalPosition(rig);
}

// The camera goes after the troops whose panel is open.
void WorldMapCamera::LeaveArmy() {
  UIManager::instance().CloseUI(UIConst::worldMapArmyPanel);
}

// Looks at a tile given in the coordinates of a kingdom. A kingdom that isn't open ends the call
// before the army's panel is closed, so then nothing changes. The rig stands half a footprint from
// the tile's corner, while focusPoint stays on the corner, so that GetFocusPoint names the tile
// asked for.
void WorldMapCamera::Jump(float x, float y, int serverId, float half) {
  const int own = PlayerInfo::Kingdom();
  if (serverId == 0) serverId = own;
  if (serverId != own && !Kingdoms().IsServerIdOpened(serverId)) return;
  // No farther than the kingdoms beside it, and not into the sea: a link may name any place.
  x = std::clamp(x, -kKingdom, 2 * kKingdom - 1);
  y = std::clamp(y, -kKingdom, 2 * kKingdom - 1);
  Vector3 focus = CornerOf(serverId) + Vector3(x, 0, y);
  const Vector2Int tile = WorldMapUtils::PositionToPoint(focus);
  // No kingdom lies there, so the place is pulled back into the one that was asked for: x = -5
  // becomes 0.
  if (Kingdoms().GetServerId(tile.x, tile.y) < 1) {
    focus =
        CornerOf(serverId) + Vector3(std::clamp(x, 0.0f, kKingdom - 1), 0, std::clamp(y, 0.0f, kKingdom - 1));
  }
  LeaveArmy();
  SetFocus(focus, focus + Vector3(half, 0, half));
}

void WorldMapCamera::QuickLocatePoint(float x, float y, int serverId) {
  Jump(x, y, serverId, 0.5f);
}
void WorldMapCamera::QuickLocateCity(float x, float y, int serverId) {
  Jump(x, y, serverId, 1);
}
// Takes world coordinates, not those of a kingdom, and leaves the army's panel open, which
// Accompany relies on.
void WorldMapCamera::QuickLocate(float worldX, float worldY) {
  SetFocus({worldX, 0, worldY}, {worldX, 0, worldY});
}
void WorldMapCamera::LocateMyCity() {
  LeaveArmy();
  SetFocus(MyCity(), MyCity() + Vector3(1, 0, 1));
}
void WorldMapCamera::Accompany(Vector3 place) {
  constexpr Vector2 kBeside{-60, -95};  // units from the middle
  const Vector2 middle = worldCamera->PixelSize() / 2;
  auto centre = GroundAt(middle), troops = GroundAt(middle + kBeside * UiRoot::PixelsPerUnit());
  // The view moves by the ground distance between the two screen points, so the place ends up at
  // the point beside the middle. If either ray misses the ground, the place goes to the middle
  // itself.
  if (centre && troops) place += *centre - *troops;
  QuickLocate(place.x, place.z);
}
void WorldMapCamera::LocatePosByAnim(float x, float y, int serverId) {
  FlyTo(CornerOf(serverId) + Vector3(x + 0.5f, 0, y + 0.5f));
}
void WorldMapCamera::LocateMyCityByAnim() {
  FlyTo(MyCity() + Vector3(1, 0, 1));
}

// focusPoint follows the rig at each step, so a drag that breaks in goes on from where the view is
// and not from the target.
void WorldMapCamera::FlyTo(Vector3 target) {
  LeaveArmy();
  needAutoMove = false;
  flight.Kill();
  flight = Tween::MoveLocal(cameraTr, target, kFlight)
               .OnStep([this] { focusPoint = cameraTr->LocalPosition(); })
               .OnComplete([this, target] { focusPoint = target; })
               .Play();
}

void WorldMapCamera::UpdateCameraPosition(float x, float y) {
  cameraTr->SetLocalPosition({x, 0, y});
}

void WorldMapCamera::UpdateCameraPositionOffset(float offsetX, float offsetY) {
  Vector3 wanted = focusPoint + kRight * offsetX + kUp * offsetY;
  CanDragUnlimited(wanted);
  focusPoint = wanted;
  UpdateCameraPosition(wanted.x, wanted.z);
}

// A side without an open kingdom behind it stops its own axis alone.
bool WorldMapCamera::CanDragUnlimited(Vector3& point) const {
  if (Kingdoms().curFocusId == 0) return true;  // out on the sea every way leads back
  const Vector2Int offset = Kingdoms().GetMapOffsetCur();
  const Vector2Int tile = WorldMapUtils::PositionToPoint(point);
  constexpr int kSize = WorldMapDef::WorldMapSize.x;
  // Gives -1 before the kingdom, 0 within it and 1 beyond it, separately for each axis.
  auto side = [](int at, int from) { return at < from ? -1 : at >= from + kSize ? 1 : 0; };
  const int x = side(tile.x, offset.x * kSize), y = side(tile.y, offset.y * kSize);
  if (x == 0 && y == 0) return true;
  const std::vector<int>& neighbours = Kingdoms().GetNeighbourIdCur();
  // By direction, from +y on clockwise.
  constexpr int kDirections[3][3] = {{5, 6, 7}, {4, -1, 0}, {3, 2, 1}};
  // Beyond the x side alone, (1, 0) reads kDirections[2][1], which is neighbour 2; (0, 1) gives
  // neighbour 0. A list too short for the direction counts as closed.
  auto isOpen = [&](int dx, int dy) {
    const auto direction = static_cast<size_t>(kDirections[dx + 1][dy + 1]);
    return direction < neighbours.size() && neighbours[direction] > 0;
  };
  if (x != 0 && y != 0 && isOpen(x, y)) return true;
  // Only the blocked axis falls back to its old value, so a slanting drag slides along the border
  // instead of stopping.
  if (x != 0 && !isOpen(x, 0)) point.x = focusPoint.x;
  if (y != 0 && !isOpen(0, y)) point.z = focusPoint.z;
  return false;
}

// ---- drags

std::optional<Vector3> WorldMapCamera::GroundAt(Vector2 screen) const {
  Vector3 point;
  return worldCamera->ScreenRay(screen).MeetsGround(point) ? std::optional(point) : std::nullopt;
}

void WorldMapCamera::ProcDrag(Vector2 deltaMove) {
  // The map follows the finger, so the view goes the other way: after a drag of 100 pixels to the
  // right, the middle shows what lay 100 pixels to its left.
  auto wanted = GroundAt(worldCamera->PixelSize() / 2 - deltaMove);
  if (!wanted) return;
  CanDragUnlimited(*wanted);
  constexpr float kLeast = 0.01f;
  const Vector3 rig = cameraTr->LocalPosition();
  if (std::abs(rig.x - wanted->x) < kLeast && std::abs(rig.z - wanted->z) < kLeast) return;
  SetFocus({wanted->x, 0, wanted->z}, {wanted->x, 0, wanted->z});
  // Only a step that moved the view counts, so a finger that rests before it lets go starts no
  // fling.
  dragOnPressTs = Time::UnscaledNow();
}

void WorldMapCamera::ProcDragEnd() {
  if (dragOnPressTs < 0 || Time::UnscaledNow() - dragOnPressTs >= kFlingPause) return;
  needAutoMove = true;
  touchMoveSpeed = kFlingSpeed;
  // Turns the speed per second into one per frame at 60 frames, against the finger as in ProcDrag.
  touchMoveDir = -Gestures::Speed() / kFrames;
}

void WorldMapCamera::OnDrag(const DragGesture& drag) {
  if (!UIManager::instance().CanDragCamera3D()) return;
  if (drag.phase == DragGesture::Started) {
    // What lies under the finger at the start decides for the whole drag whether it moves the
    // ghost or the map.
    dragMovingPoint =
        Physics::Raycast(worldCamera->ScreenRay(drag.position), LayerMask(LayerWorldPoint)).has_value();
  } else if (drag.phase == DragGesture::Updated) {
    if (dragMovingPoint) {
      DragGhost(drag.position);
    } else {
      ProcDrag(drag.step);
    }
  } else {
    if (!dragMovingPoint) ProcDragEnd();
    dragMovingPoint = false;
  }
}

// The ghost follows the finger over the player's own kingdom, and the map moves on below it near its edge.
void WorldMapCamera::DragGhost(Vector2 finger) {
  auto place = GroundAt(finger);
  constexpr float kEnd = kKingdom - 1;
  if (!place || place->x < 0 || place->x >= kEnd || place->z < 0 || place->z >= kEnd) return;
  if (WorldGhost* ghost = WorldMapTerrain::Instance ? WorldMapTerrain::Instance->ShownGhost() : nullptr) {
    ghost->UpdatePosition(place->x, place->z);
  }
  // A fine screen tells of several steps in a frame.
  if (std::exchange(scrolledFrame, Time::FrameNumber()) == Time::FrameNumber()) return;
  const float scroll = 0.001f * kFrames * Time::UnscaledFrame();
  const float unit = UiRoot::PixelsPerUnit();
  const Vector2 middle = worldCamera->PixelSize() / 2, away = (finger - middle) / unit;
  // An eighth of the screen to each side of the middle stays still. On a screen 800 units wide
  // that is 100, so a finger 300 units from the middle counts as 200, which scrolls 0.2 a frame at
  // 60 frames a second.
  const Vector2 still = middle / (4 * unit);
  auto beyond = [](float at, float reach) { return at < -reach ? at + reach : at > reach ? at - reach : 0; };
  const float x = beyond(away.x, still.x);
  // Sideways goes first; the map scrolls up or down only while the finger is within the still band
  // across.
  if (x != 0) {
    UpdateCameraPositionOffset(x * scroll, 0);
  } else {
    UpdateCameraPositionOffset(0, beyond(away.y, still.y) * scroll);
  }
}

// ---- pinches

void WorldMapCamera::OnPinch(const PinchGesture& pinch) {
  needAutoMove = false;
  if (pinch.phase == DragGesture::Started) {
    pinchTween.Kill();
    // Both start out equal, so if a ray misses the ground their difference is zero and the pinch
    // changes the size without drifting.
    pinchHitPoint = pinchCenterPoint = {};
    auto touched = GroundAt(pinch.startPosition), middle = GroundAt(worldCamera->PixelSize() / 2);
    if (touched && middle) {
      pinchHitPoint = *touched;
      pinchCenterPoint = *middle;
    }
  } else if (pinch.phase == DragGesture::Ended) {
    EndPinch();
  } else if (UIManager::instance().CanDragCamera3D()) {
    constexpr float kInch = 2.54f;
    // In centimetres, so a pinch feels alike on all screens: 400 pixels at a density of 400 are
    // 2.54 centimetres and change the size by 5.08.
    const float moved = pinch.gapChange / Display::Density() * kInch;
    const float size = std::clamp(worldCamera->orthographicSize - kPinch * moved, minSize_ani, maxSize_ani);
    // At the limit the size no longer changes, and the view must not drift on either.
    if (size == worldCamera->orthographicSize) return;
    worldCamera->orthographicSize = size;
    // The place between the fingers stays there, and a drag or fling goes on from where the view is now.
    Vector3 wanted = cameraTr->LocalPosition() + (pinchHitPoint - pinchCenterPoint) * (moved * kPinchDrift);
    CanDragUnlimited(wanted);
    focusPoint = {wanted.x, 0, wanted.z};
    UpdateCameraPosition(wanted.x, wanted.z);
  }
}

// During the gesture the size may reach the wider limits minSize_ani and maxSize_ani; on release
// it springs back to the nearer of minSize and maxSize, or stays if it lies between them.
void WorldMapCamera::EndPinch() {
  const float size = worldCamera->orthographicSize, allowed = std::clamp(size, minSize, maxSize);
  if (size != allowed) pinchTween = Tween::CameraSize(worldCamera, allowed, kSpringBack).Play();
}
