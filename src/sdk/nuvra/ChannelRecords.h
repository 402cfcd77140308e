// What the SDKs of single store channels want to know beside the common keys, as JSON texts under the keys
// that each of them expects.
#pragma once

#include <string>

#include "engine/values/Json.h"
#include "sdk/nuvra/NuvraConsts.h"

class ChannelRecords {
 public:
  // Of a purchase. Empty for a channel that wants nothing more.
  static std::string PurchaseExtra(NuvraConsts::SdkType channel, const Json& purchase);
  // Of the player's role. Empty for a channel that takes the common keys.
  static std::string TrackData(NuvraConsts::SdkType channel, const Json& role);
};
