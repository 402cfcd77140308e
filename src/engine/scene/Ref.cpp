/*
 * Gives each entity a slot and that slot's current generation; freeing the slot raises the
 * generation, so references holding the old pair read as none.
 */
#include "engine/scene/Ref.h"

#include <stdexcept>
#include <vector>

namespace {
// Never destroyed: entities may go while the program ends.
std::vector<uint32_t>& FreeSlots() {
  static auto* slots = new std::vector<uint32_t>;
  return *slots;
}
uint32_t nextSlot = 1;
int lastInstanceId = 0;
}  // namespace

void Liveness::Take(uint32_t& slot, uint32_t& generation) {
  if (!FreeSlots().empty()) {
    slot = FreeSlots().back();
    FreeSlots().pop_back();
  } else {
    slot = nextSlot++;
    if (slot >> kPageBits >= kPages) throw std::length_error("too many scene objects and components");
    // Slot 4097 is entry 1 of page 1. Pages are made on first use and never move.
    uint32_t*& page = pages[slot >> kPageBits];
    if (!page) page = new uint32_t[kPageSize]();
  }
  generation = pages[slot >> kPageBits][slot & (kPageSize - 1)];
}

void Liveness::Free(uint32_t slot) {
  ++pages[slot >> kPageBits][slot & (kPageSize - 1)];
  FreeSlots().push_back(slot);
}

Entity::Entity() : instanceId(++lastInstanceId) {
  Liveness::Take(slot, generation);
}

Entity::~Entity() {
  Retire();
}

void Entity::Retire() {
  // The destructor retires again after a burial, and a slot freed twice would get two users.
  if (slot == 0) return;
  Liveness::Free(slot);
  slot = 0;
}
