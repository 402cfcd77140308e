#include "ui/widgets/UIButtonClick.h"

#include "engine/Time.h"

REGISTER_COMPONENT(UIButtonClick)

std::function<void(const std::string&)> UIButtonClick::playEffect;

void UIButtonClick::OnEnable() {
  Get<Collider>()->onClick.Add(this, &UIButtonClick::OnTapped);
}

void UIButtonClick::OnTapped(Collider*) {
  if (Time::Now() < clickTime) return;
  clickTime = Time::Now() + btnCD;
  if (PlayAuio && playEffect && !onClick.IsEmpty()) playEffect(AudioName());
  onClick(this);
}
