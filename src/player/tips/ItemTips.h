// Tells on a card what an id stands for: an item with what is in it and where it is found, equipment, gems,
// looks, heroes, artifacts.
#pragma once

#include <vector>

class TipCard;
namespace pb {
class UserEquipmentMsg;
}

class ItemTips {
 public:
  // `isBeside`: as what the thing on the card beside it may become.
  static void Explain(TipCard& card, int id, bool isBeside = false);
  // A piece of the player's own, with its gems; `all` are his pieces, of which those that he wears count for
  // the bonus of a set.
  static void Explain(TipCard& card, const pb::UserEquipmentMsg& piece,
                      const std::vector<pb::UserEquipmentMsg>& all);
};
