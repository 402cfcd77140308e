// Packs that are sold for money. There are none yet: whoever builds their shop answers here.
#pragma once

#include <memory>

namespace pb {
class ExchangeMsg;
}

struct Packs {
  using Pack = std::shared_ptr<const pb::ExchangeMsg>;

  static Pack OnOffer(int /*bundleType*/) { return nullptr; }
  static Pack OfId(int /*packId*/) { return nullptr; }  // while it is on offer
  static void Offer(int /*bundleType*/) {}              // shows it
  static void Refresh() {}                              // asks the server for what is on offer now
};
