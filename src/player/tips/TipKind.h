// What the tip of a kind of things tells besides their icon, name and description. Each kind is told in the
// file of its feature:
//
//   const TipKind gems{RewardIds::RewardType::GEM, [](TipCard& card, int id, bool isBeside) { ... }};
//
// `isBeside`: the tip stands beside that of a thing which can become this one.
#pragma once

#include <map>

#include "data/RewardIds.h"
#include "player/tips/TipCard.h"

class TipKind {
 public:
  using Explain = void (*)(TipCard& card, int id, bool isBeside);
  TipKind(RewardIds::RewardType kind, Explain explain) { All()[kind] = explain; }

  static Explain Of(RewardIds::RewardType kind) {
    auto found = All().find(kind);
    return found == All().end() ? nullptr : found->second;
  }

 private:
  static std::map<RewardIds::RewardType, Explain>& All() {
    static std::map<RewardIds::RewardType, Explain> all;
    return all;
  }
};
