// Limbs and arms of people who are seen at full height, two units tall. Whoever makes a person puts body,
// head and clothes between them.
#pragma once

#include "engine/models/Solids.h"

namespace people {

void Legs(Solids& s, Color boot, Color trousers);
// Hangs from the shoulder: turned there, and bent at the elbow. Side: 1 or -1.
void Arm(Solids& s, float side, Color coat, Color trim, Vector3 raised, float bent, Color skin = paint::Skin);
// Stands on its butt.
void Rifle(Solids& s, Color metal);

}  // namespace people
