/*
 * Runs an action through two countdowns, one for the cast and one for the cooldown. Use starts the
 * cast or calls Cast at once; Cast runs the callback, and PutOnCooldown blocks further uses until
 * EndCooldown. Both timers are rewound and paused after a run, to serve again.
 */
#include "core/settings/Ability.h"

#include "engine/values/Log.h"

Ability::Ability(std::string name, float cooldown_time, float cast_time, std::function<void()> onActivate,
                 CooldownType type)
    : name(std::move(name)),
      cooldown_time(cooldown_time),
      castTime(cast_time),
      cooldowntype(type),
      has_cast_time(cast_time > 0) {
  if (!onActivate) {
    // `this->name`, because the parameter of that name hides the member and has been moved from.
    Log::Error("Tried to create ability without callback", this->name);
    return;
  }
  if (cooldown_time <= 0) {
    Log::Error("Resulting cooldown for ", this->name, " is less or equal to zero, which is incorrect.");
  }
  onCast.Add(nullptr, std::move(onActivate));
  if (has_cast_time) cast_timer = Timer::Countdown(cast_time, [this] { Cast(); }).Pause();
}

bool Ability::Use() {
  if (OnCooldown || LockCasting || onCast.IsEmpty()) return false;
  onStart(nullptr);
  // A cooldown from the start also covers the cast: 2 seconds with a cast of 0.5 make 2.5, so 2
  // are left after the cast.
  bool coolsFromStart = has_cast_time && cooldowntype == CooldownType::fromStart;
  if (firstUse) {
    firstUse = false;
    cooldown_timer =
        Timer::Countdown(cooldown_time + (coolsFromStart ? castTime : 0), [this] { EndCooldown(); });
    cooldown_timer.OnUpdate([this] { cooldown_left = cooldown_timer.TimeLeft(); })
        .DontDisposeOnComplete()
        .Pause();
  }
  if (has_cast_time) {
    isCasting = true;
    if (coolsFromStart) PutOnCooldown();
    cast_timer.Unpause();
  } else {
    Cast();
  }
  return true;
}

void Ability::Cast() {
  onCast(nullptr);
  isCasting = false;
  cast_timer.Reset().Pause();
  if (!has_cast_time || cooldowntype == CooldownType::fromCastPoint) PutOnCooldown();
}

void Ability::PutOnCooldown() {
  // Before the first Use there is no cooldown timer to start.
  if (firstUse || OnCooldown) {
    Log::Info(name, "Already on cooldown");
    return;
  }
  OnCooldown = true;
  cooldown_timer.Unpause();
}

void Ability::EndCooldown() {
  onOffCooldown(nullptr);
  OnCooldown = false;
  cooldown_timer.Reset().Pause();
}

void Ability::CancelCast() {
  // With fromCastPoint a cancelled cast costs no cooldown, since Cast would have started it.
  if (!isCasting) return;
  onCancel(nullptr);
  isCasting = false;
  cast_timer.Reset().Pause();
}

void Ability::reset() {
  cast_timer.Reset().Pause();
  cooldown_timer.Reset().Pause();
  OnCooldown = isCasting = false;
}

void Ability::Destroy() {
  // The timers' callbacks hold `this`, so they must not outlive the object.
  cast_timer.Destroy();
  cooldown_timer.Destroy();
}
