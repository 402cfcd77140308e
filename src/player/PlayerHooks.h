// What the player's state asks of other features. The manager of each fills in its own when it comes up;
// until then the answer is that of a player who has none of it.
#pragma once

#include <functional>

struct PlayerHooks {
  std::function<int64_t()> allianceId = [] { return 0; };

  std::function<bool()> isEquipmentForged = [] { return false; };  // and waits to be collected
  std::function<bool(int artifactId)> isArtifactInUse = [](int) { return false; };

  // Purchases: offers a pack of this type, and counts what was bought in a shop with limits.
  std::function<void(int bundleType)> offerPack = [](int) {};
  std::function<void(int shopId, int num)> countVipPurchase = [](int, int) {};
  std::function<void(int shopId, int num)> countEventPurchase = [](int, int) {};
};
