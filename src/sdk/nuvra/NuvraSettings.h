// What the phone's side and the account service told about the app and its services.
#pragma once

#include <string>

struct NuvraSettings {
  inline static std::string package;
  inline static std::string clientVersion;  // "1.2.3"
  inline static int androidVersionCode = 0;
  inline static std::string updateUrl;  // of the bundle server
};
