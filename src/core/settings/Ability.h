// An action with a cooldown and, if wanted, a cast time before it happens.
//
//   Ability roll("roll", 2, 0, [this] { Roll(); });
//   if (!roll.Use()) ShowCooldown(roll.cooldown_left);
//
// For any feature whose deeds have to cool down. None has one so far.
#pragma once

#include <string>

#include "core/time/Timer.h"
#include "engine/scene/Event.h"

class Ability {
 public:
  enum class CooldownType { fromStart, fromCastPoint };  // when the cooldown begins

  // Times are in seconds. Without a callback the ability stays unusable.
  Ability(std::string name, float cooldown_time, float cast_time, std::function<void()> onActivate,
          CooldownType type = CooldownType::fromStart);
  Ability(const Ability&) = delete;
  ~Ability() { Destroy(); }

  // Starts the cast, or acts at once without a cast time. False while it cools down or is locked.
  bool Use();
  // Stops a running cast. The cooldown goes on.
  void CancelCast();
  void PutOnCooldown();
  // Ready again at once.
  void reset();
  // Releases the timers.
  void Destroy();

  Event<> onStart, onCast, onCancel, onOffCooldown;
  std::string name;
  float cooldown_time = 0, cooldown_left = 0;
  float castTime = 0;
  bool OnCooldown = false, isCasting = false;
  bool LockCasting = false;  // set by the owner

 private:
  void Cast();
  void EndCooldown();

  Timer cast_timer, cooldown_timer;
  CooldownType cooldowntype = CooldownType::fromStart;
  bool has_cast_time = false, firstUse = true;
};
