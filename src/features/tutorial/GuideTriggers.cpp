/*
 * Lets a layout start a guide, and holds a particle effect still from the guide's DialogStart to
 * its DialogEnd.
 */
#include "features/tutorial/GuideTriggers.h"

#include "features/tutorial/NoviceGuid.h"

REGISTER_COMPONENT(PlayNoviceGuid)
REGISTER_COMPONENT(NoviceGuidDialogEffectPause)

void PlayNoviceGuid::OnStart() {
  if (activeOnShow) OnShow();
}

void PlayNoviceGuid::OnShow() {
  NoviceGuid& guide = NoviceGuid::instance();
  // With playOnce off, a guide that was seen before plays again.
  if (!playOnce || !guide.HasSeen(motherGroup)) guide.Play(motherGroup);
}

void NoviceGuidDialogEffectPause::OnStart() {
  auto* effect = Get<Particles>();
  NoviceGuid::instance().DialogStart.Add(this, [effect] { effect->Pause(); });
  NoviceGuid::instance().DialogEnd.Add(this, [effect] { effect->Play(); });
}
