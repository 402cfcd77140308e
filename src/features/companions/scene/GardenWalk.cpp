/*
 * Shows two figures walking on the spot while the path slides past them. Enabling puts the path
 * back to its start and copies the figures, and disabling clears the copies, so each showing takes
 * whoever is on display then.
 */
#include "features/companions/scene/GardenWalk.h"

#include "engine/models/Models.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Time.h"
#include "features/companions/scene/GirlScene.h"
#include "ui/RenderOrder.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(GardenWalk)

void GardenWalk::OnEnable() {
  path->SetLocalPosition({});
  for (auto* part : path->AllInChildren<Renderable>(true)) part->object->GetOrAdd<RenderQueueEdit>();
  Add(Models::Template("escort"), 0.42f, 0.25f);
  // The scene, the companion or her animator may be missing; then the first figure walks alone.
  const GirlModel* companion = GirlScene::instance ? GirlScene::instance->Shown() : nullptr;
  if (companion && companion->animator) Add(companion->animator->object, -0.42f, -0.2f);
}

void GardenWalk::OnDisable() {
  UiUtils::Clear(walkers);
}

void GardenWalk::Add(const SceneObject* figure, float ahead, float aside) {
  constexpr float kTurned = -64;  // to the right, and a little towards the viewer
  SceneObject* walker = figure->Copy(walkers);
  walker->SetLayer(object->Layer(), true);
  walker->SetLocalPosition({ahead, 0, aside});
  walker->SetLocalEuler({0, kTurned, 0});
  for (auto* part : walker->AllInChildren<Renderable>(true)) part->object->GetOrAdd<RenderQueueEdit>();
  if (auto* animator = walker->InChildren<Animator>()) animator->Play("walk");
}

void GardenWalk::OnFrame() {
  constexpr float kSpeed = 0.85f;
  // Scaled by the frame's time, so the pace doesn't depend on the frame rate: a frame of 0.02
  // seconds moves the path by 0.017.
  path->SetLocalPosition(path->LocalPosition() - Vector3(kSpeed * Time::Frame(), 0, 0));
}
