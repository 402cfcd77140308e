// A piece of the lord's equipment that the player owns, with the gems in it. Panels share it and see every
// change; a piece that is melted goes from UserEquipment, not from them.
#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "data/tables/EquipmentTables.h"

namespace pb {
class UserEquipmentMsg;
}

struct EquipmentPiece {
  enum State { Forging = 1, InBag = 2, Worn = 3 };

  int64_t equipId = 0;
  int itemId = 0;  // the row of its kind and level
  int state = 0;
  int finishTime = 0;
  std::array<int, 3> gems{};  // by socket; 0: empty

  explicit EquipmentPiece(const pb::UserEquipmentMsg& other) { CloneFrom(other); }
  void CloneFrom(const pb::UserEquipmentMsg& other);
  pb::UserEquipmentMsg ToMessage() const;

  const ConfEquipment::Item* ConfigData() const;  // none for a piece that the tables don't know
  const ConfEquipment::Item* NextLevel() const;   // none at the highest
  bool CanStrengthen() const;                     // now, with what the player has
};

using PieceRecord = std::shared_ptr<EquipmentPiece>;
