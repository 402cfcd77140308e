// The area around a panel: a tap there closes it, if the panel's descriptor lets it.
#pragma once

#include "engine/widgets/Collider.h"

class TapBeside : public Component {
  COMPONENT(TapBeside, Component)
 public:
  std::vector<const ClassInfo*> Companions() const override { return {&Collider::StaticClass()}; }

 protected:
  void OnEnable() override;

 private:
  void OnTapped(Collider*);
};
