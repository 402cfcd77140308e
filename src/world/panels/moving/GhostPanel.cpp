/*
 * Ties a panel to a ghost on the map. GoWith pins it to the ghost's anchor, OnFrame turns the
 * buttons on or off by IsBlocked, and OnLateFrame pushes the kept objects back onto the screen.
 */
#include "world/panels/moving/GhostPanel.h"

#include <algorithm>

#include "data/Language.h"
#include "engine/widgets/UiRoot.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GhostPanel)

void GhostPanel::OnCreate() {
  // Taken once, before anything is shifted; homes and kept share their indexes.
  for (const SceneObject* shown : kept) homes.emplace_back(shown->LocalPosition());
}

void GhostPanel::GoWith(WorldGhost* placed) {
  ghost = placed;
  Init(placed->Anchor(), nullptr);
}

void GhostPanel::OnFrame() {
  BasePanel_3D::OnFrame();
  // IsBlocked reads the ghost, so this check has to come first.
  if (!ghost) return;
  const bool isFree = !IsBlocked();
  for (Button* button : sureBtn) button->SetUsable(isFree);
  objection->SetActive(!isFree);
  if (isFree) return;
  reason->SetText(Language::GetLang(ghost->IsTaken()         ? "moving_taken"
                                    : ghost->IsOnBlackLand() ? "moving_black"
                                                             : "moving_outside"));
}

void GhostPanel::OnLateFrame() {
  BasePanel_3D::OnLateFrame();
  for (size_t i = 0; i < kept.size(); ++i) KeepInSight(*kept[i], homes[i]);
}

// Once the place itself has left the screen they follow it.
void GhostPanel::KeepInSight(SceneObject& shown, Vector2 home) const {
  constexpr float kEdge = 10, kResources = 58;  // those stay on top
  const Camera& eye = UIManager::instance().Camera_3D();
  const float high = eye.orthographicSize, wide = high * eye.Aspect();
  // The size of one UI unit in this camera's world: with high 5, 1000 pixels of height and 2
  // pixels per unit it is 0.02.
  const float unit = 2 * high * UiRoot::PixelsPerUnit() / eye.PixelSize().y;  // of the main screen
  const float side = wide - (kEdge + UiRoot::SideInset()) * unit;
  const Vector2 place = object->LocalPosition(), moved = Vector2(shown.LocalPosition()) - home;
  const Rect area = Widget::Bounds(&shown, object, true);
  // How far to go back: an upper end at 9 + 2 with a limit of 10 gives -1, and 0 means that it
  // fits.
  auto back = [](float at, float from, float to, float lowest, float highest) {
    return std::max(lowest - at - from, 0.0f) - std::max(at + to - highest, 0.0f);
  };
  // Measured from home, without the present shift, so that shifts don't add up from frame to
  // frame.
  const Vector2 shift{
      back(std::clamp(place.x, -wide, wide), area.x - moved.x, area.Right() - moved.x, -side, side),
      back(std::clamp(place.y, -high, high), area.y - moved.y, area.Top() - moved.y, kEdge * unit - high,
           high - kResources * unit)};
  if (shift != moved) shown.SetLocalPosition(home + shift);
}

void GhostPanel::CloseSelf() {
  if (ghost) ghost->Hide();
  BasePanel_3D::CloseSelf();
}
