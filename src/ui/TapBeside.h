// The area around a panel: a tap there closes it, if the panel's descriptor lets it. The second tap of a
// hurried player is meant for what was there before, and does nothing. A window, which hides what was there,
// stays for a second, so that he sees what has come up; a tip or a menu may go sooner.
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
  double shownAt = 0;
};
