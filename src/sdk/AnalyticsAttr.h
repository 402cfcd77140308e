// What analytics events tell of the player. Whoever learns a value writes it here; scripts may, too.
#pragma once

#include <string>

#include "core/Singleton.h"

class AnalyticsAttr : public CM_Singleton<AnalyticsAttr> {
  COMPONENT(AnalyticsAttr, CM_Singleton<AnalyticsAttr>, channel, server, platform, cpDeviceId, cpAccountUuid,
            cpAccountId, vipLevel, accountLevel, baseLevel, eventTime)
 public:
  std::string channel, server, platform, cpDeviceId;
  std::string cpAccountUuid;  // at the account SDK
  int64_t cpAccountId = 0;    // at the game server
  int vipLevel = 0, accountLevel = 0;
  int baseLevel = 0;  // of the castle

  std::string eventTime() const;  // now, where the device is: "2024-03-05 07:08:09"
};
