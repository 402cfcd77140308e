#include "engine/models/People.h"

using namespace paint;

void people::Legs(Solids& s, Color boot, Color trousers) {
  for (float side : {-1.0f, 1.0f}) {
    s.Push({0.13f * side, 0, 0}, -9 * side);
    s.Block({0, 0, -0.07f}, {0.16f, 0.1f, 0.34f}, boot * 0.85f, 0.85f)
        .Round({0, 0.03f, 0.02f}, 0.095f, 0.4f, boot, 1.12f, 10)
        .Round({0, 0.4f, 0.02f}, 0.1f, 0.5f, trousers, 1.1f, 10);
    s.Round({0, 0.07f, 0.15f}, 0.05f, 0.02f, Gold, 1, 6);  // the spur
    s.Back();
  }
}

void people::Arm(Solids& s, float side, Color coat, Color trim, Vector3 raised, float bent, Color skin) {
  s.Ball({0.27f * side, 1.36f, 0}, {0.115f, 0.11f, 0.12f}, coat, 9);
  s.Bend({0.29f * side, 1.36f, 0}, raised).Round({0, -0.34f, 0}, 0.075f, 0.36f, coat, 1.15f, 9);
  s.Bend({0, -0.33f, 0}, {bent, 0, 0}).Round({0, -0.28f, 0}, 0.065f, 0.3f, coat * 0.96f, 1.1f, 9);
  s.Round({0, -0.3f, 0}, 0.078f, 0.06f, trim, 1, 9).Ball({0, -0.35f, 0}, {0.06f, 0.07f, 0.065f}, skin, 7);
  s.Back().Back();
}

void people::Rifle(Solids& s, Color metal) {
  s.Block({0, 0, 0.03f}, {0.045f, 0.34f, 0.12f}, Timber, 0.8f)
      .Block({0, 0.32f, 0.02f}, {0.05f, 0.2f, 0.08f}, metal)
      .Round({0, 0.5f, 0}, 0.018f, 0.78f, Iron, 1, 7)
      .Round({0, 0.5f, 0.045f}, 0.02f, 0.4f, Timber, 1, 7);
}
