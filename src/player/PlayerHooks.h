// What the player's state asks of features that the game doesn't have yet, with the answer of a player who
// has none of it. Who builds a feature puts the call of its manager where the hook is called, and deletes the
// hook.
#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace pb {
class ExchangeMsg;
}  // namespace pb

struct PlayerHooks {
  // Purchases: offers a pack of this type, and counts what was bought in a shop with limits.
  std::function<void(int bundleType)> offerPack = [](int) {};
  std::function<std::shared_ptr<const pb::ExchangeMsg>(int bundleType)> packOnOffer = [](int) {
    return nullptr;
  };
  // A pack by its own id, while it is on offer.
  std::function<std::shared_ptr<const pb::ExchangeMsg>(int packId)> packOfId = [](int) { return nullptr; };
  std::function<void()> refreshPacks = [] {};  // asks the server for what is on offer now
  std::function<void(int shopId, int num)> countVipPurchase = [](int, int) {};
  std::function<void(int shopId, int num)> countEventPurchase = [](int, int) {};

  // The castle level that opens the daily challenge; 0 once it is open.
  std::function<int()> dailyChallengeUnlock = [] { return 0; };
  // Opens the chest of the battle pass; false while there is none.
  std::function<bool()> openBattlePassChest = [] { return false; };
};
