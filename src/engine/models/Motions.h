// How figures move their limbs (engine/motion/Animator.h). The nodes of these states are joints by their
// names, or by the end of their path where a rider and his horse have the same ("horse/legLeft").
//
// All know "idle", "walk", "lookaround", "attack" and "death".
#pragma once

#include "engine/models/Solids.h"
#include "engine/motion/Animator.h"

namespace motions {

extern const char kPerson[], kBeast[], kRider[];
// Companions: "idle1", which now and then becomes "idle2", "switch on" (steps in and greets), "giving
// feedback" (is glad of a present), "date of feedback" (dances), "enchanting action" (waves) and "huanzhuang"
// (shows the new dress).
extern const char kLady[];
// Duellists: "dj__walk_L" and "dj__walk_R", "dj_attack1" (draws), "dj__idle" (aims), "dj_attack" (fires),
// "dj__death" and "dj__death1" (falls on his back, or turns and sits down).
extern const char kDuellist[];

// A moment of a person's walk, 0 to 1 through two steps, for a solid that stands still in it (Solids::Pose).
Solids::PoseOf Walking(float part);

// Without states of its own a figure moves as its limbs suggest; without limbs, as one piece.
std::shared_ptr<const AnimationSet> For(const std::vector<Solids::Limb>& limbs, const char* states = nullptr);

}  // namespace motions
