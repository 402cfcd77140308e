// A tap area that takes one tap and then none for a moment, with a sound.
#pragma once

#include "engine/widgets/Collider.h"

class UIButtonClick : public Component {
  COMPONENT(UIButtonClick, Component, onClick, PlayAuio, audioName)
 public:
  static constexpr float btnCD = 0.26f;

  Event<> onClick;
  bool PlayAuio = true;
  std::string audioName;
  std::string AudioName() const { return audioName.empty() ? "U_001" : audioName; }

  std::vector<const ClassInfo*> Companions() const override { return {&Collider::StaticClass()}; }

 protected:
  void OnEnable() override;

 private:
  void OnTapped(Collider*);
  double clickTime = 0;  // taps before it don't count
};
