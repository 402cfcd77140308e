#pragma once

#include <string>
#include <string_view>

struct Version {
  // Of the bundles that this client can read; a part of their address on the server.
  static constexpr int BUNDLE_VERSION = 140;
  // Of the content, as the player sees it. Empty until the server's manifest has come.
  inline static std::string resVersion;

  // Whether the app is at least of that version. False unless both have three numbers.
  static bool IsMyVersionGreaterOrEqualTarget(std::string_view target);
};
