/*
 * Plays a duellist's animations by number and adds flash and sound to a shot. OnCreate fills in
 * whatever parts the figure lacks, so the other methods use them without checks.
 */
#include "features/minigames/shooting/WildShootingMonsterModel.h"

#include "core/AudioManager.h"
#include "core/GameUtils.h"
#include "engine/drawing/Effects.h"

REGISTER_COMPONENT(WildShootingMonsterModel)

// Figures that come without these parts of their own get them by the names of their joints.
void WildShootingMonsterModel::OnCreate() {
  auto joint = [this](const char* name) {
    SceneObject* found = GameUtils::GetTranformChildByName(object, name);
    // Without such a joint the figure itself serves, so aiming and the flash still have a place.
    return found ? found : object;
  };
  if (!animator) animator = object->InChildren<Animator>(true);
  if (!animator) animator = object->Add<Animator>();
  if (!head) head = joint("head");
  if (!fireEffect) fireEffect = Effects::Create("effect_muzzle", joint("muzzle"))->Get<Particles>();
  fireEffect->SetActive(false);
}

void WildShootingMonsterModel::Play(AnimEvent animEvent) {
  // In the order of AnimEvent, whose values are the indices: dj_attack is 4 and finds "dj_attack".
  // A new event needs its name at the same position, and the check below must reach the last one.
  constexpr const char* kStates[] = {"dj__walk_L", "dj__walk_R", "dj_attack1", "dj__idle",
                                     "dj_attack",  "dj__death",  "dj__death1"};
  if (animEvent < dj__walk_L || animEvent > dj__death1) return;
  animator->PlayFrom(kStates[animEvent], 0);
  if (animEvent == dj_attack) ShowFire();
}

void WildShootingMonsterModel::ShowFire() {
  fireEffect->SetActive(false);
  fireEffect->SetActive(true);
  fireEffect->Play();
  AudioManager::instance().PlayEffect(AudioManager::wildShootingAudio14);
}
