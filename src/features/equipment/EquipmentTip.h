// Tells on a card of a piece that somebody wears, with its gems and what its set gives.
#pragma once

#include <vector>

class TipCard;
namespace pb {
class UserEquipmentMsg;
}

struct EquipmentTip {
  // `all` are his pieces, of which those that he wears count for the bonus of the set.
  static void Explain(TipCard& card, const pb::UserEquipmentMsg& piece,
                      const std::vector<pb::UserEquipmentMsg>& all);
};
