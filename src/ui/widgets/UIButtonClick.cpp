/*
 * Passes taps of the collider on to onClick, at most one in each btnCD seconds.
 */
#include "ui/widgets/UIButtonClick.h"

#include "core/AudioManager.h"
#include "engine/scene/Time.h"

REGISTER_COMPONENT(UIButtonClick)

void UIButtonClick::OnEnable() {
  Get<Collider>()->onClick.Add(this, &UIButtonClick::OnTapped);
}

void UIButtonClick::OnTapped(Collider*) {
  if (Time::Now() < clickTime) return;
  // After a tap at 10.0, one at 10.1 is dropped without prolonging the wait, and one at 10.3
  // counts.
  clickTime = Time::Now() + btnCD;
  if (PlayAuio && !onClick.IsEmpty()) AudioManager::instance().PlayEffect(AudioName());
  onClick(this);
}
