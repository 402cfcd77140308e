// What the player's state asks of other features. The manager of each fills in its own when it comes up;
// until then the answer is that of a player who has none of it.
#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace pb {
class ExchangeMsg;
}

struct PlayerHooks {
  std::function<int64_t()> allianceId = [] { return 0; };

  std::function<bool()> isEquipmentForged = [] { return false; };  // and waits to be collected
  std::function<bool(int artifactId)> isArtifactInUse = [](int) { return false; };

  // Purchases: offers a pack of this type, and counts what was bought in a shop with limits.
  std::function<void(int bundleType)> offerPack = [](int) {};
  std::function<std::shared_ptr<const pb::ExchangeMsg>(int bundleType)> packOnOffer = [](int) {
    return nullptr;
  };
  std::function<void()> refreshPacks = [] {};  // asks the server for what is on offer now
  std::function<void(int shopId, int num)> countVipPurchase = [](int, int) {};
  std::function<void(int shopId, int num)> countEventPurchase = [](int, int) {};

  std::function<int()> borderSkinGroup = [] { return 0; };  // around the player's own portrait
  std::function<std::vector<int>(int heroId)> formationsOfHero = [](int) {
    return std::vector<int>();
  };  // from 0
  // The castle level that opens the daily challenge; 0 once it is open.
  std::function<int()> dailyChallengeUnlock = [] { return 0; };
  std::function<void(int group)> playTutorial = [](int) {};  // from the first step of a group
};
