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
class SceneObject;

struct PlayerHooks {
  // Purchases: offers a pack of this type, and counts what was bought in a shop with limits.
  std::function<void(int bundleType)> offerPack = [](int) {};
  std::function<std::shared_ptr<const pb::ExchangeMsg>(int bundleType)> packOnOffer = [](int) {
    return nullptr;
  };
  // A pack by its own id, while it is on offer.
  std::function<std::shared_ptr<const pb::ExchangeMsg>(int packId)> packOfId = [](int) { return nullptr; };
  std::function<void()> refreshPacks = [] {};  // asks the server for what is on offer now
  std::function<void(int shopId, int num)> countEventPurchase = [](int, int) {};

  // The castle level that opens the daily challenge; 0 once it is open.
  std::function<int()> dailyChallengeUnlock = [] { return 0; };
  // Opens the chest of the battle pass; false while there is none.
  std::function<bool()> openBattlePassChest = [] { return false; };
  std::function<bool()> isTutorialPlaying = [] { return false; };
  std::function<void(int group)> playTutorial = [](int) {};  // from the first step of a group
  std::function<void(int group)> skipTutorial = [](int) {};  // remembers it as seen
  // While it speaks: whether the city's sun shines, and whether the train's gift waits out of sight.
  std::function<bool()> tutorialWantsSun = [] { return false; };
  std::function<bool()> tutorialHidesTrain = [] { return false; };
  // The guide's finger shows a thing to tap: until the next touch, or for a moment.
  std::function<void(SceneObject* target, bool stays)> pointFinger = [](SceneObject*, bool) {};
};
