// The tutorial's steps that lead to the monsters beside the city.
#include "city/view/BaseUIMonster.h"
#include "city/view/CityCameraController.h"
#include "core/GameUtils.h"
#include "features/minigames/shooting/WildShootingManager.h"
#include "features/tutorial/GuideKinds.h"

namespace {

// Completes at once, without waiting for the half second of the camera's move. Where there is no
// camera controller, the step still adds the model and goes on.
const GuideKind gunman{11, [](NoviceGuidPanel& panel, const NoviceGuid::Step&) {
                         constexpr float kSeconds = 0.5f;
                         if (CityCameraController* camera = CityCameraController::Instance) {
                           camera->MoveToTransCenter(WildShootingManager::GetBridgePos(), true, kSeconds);
                         }
                         WildShootingManager::AddSelfModelAtMainPanel();
                         panel.Complete();
                       }};

// Without a boss the steps about him are left out.
const GuideKind boss{
    12, [](NoviceGuidPanel& panel, const NoviceGuid::Step& step) {
      // Each link may be missing: the boss, his sign, or the child that the step names in
      // GuidPara. A null anywhere ends in the same fallback as an inactive control.
      MonsterBuilding* monster = WildShootingManager::instance().GetBoss();
      const BuildingTips* sign = monster ? CityMonsters::TipOf(*monster) : nullptr;
      SceneObject* control = sign ? GameUtils::GetTranformChildByName(sign->object, step.GuidPara) : nullptr;
      if (control && control->IsActive()) {
        // The tap comes later than this call, so the control is held through a Ref instead of the
        // bare pointer.
        return panel.PointAt(control,
                             [control = Ref<SceneObject>(control)] { NoviceGuidPanel::Tap(control); });
      }
      // Only a positive SkipIndex names a group to play instead; otherwise the panel is asked to
      // try again.
      if (step.SkipIndex > 0) return NoviceGuid::instance().Play(step.SkipIndex);
      panel.TryAgain();
    }};

}  // namespace
