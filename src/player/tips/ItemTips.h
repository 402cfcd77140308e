// Tells on a card what an id stands for: an item with what is in it and where it is found, equipment, gems,
// looks, heroes, artifacts. What each kind tells stands in its own feature, see TipKind.h.
#pragma once

class TipCard;

class ItemTips {
 public:
  // `isBeside`: as what the thing on the card beside it may become.
  static void Explain(TipCard& card, int id, bool isBeside = false);
};
