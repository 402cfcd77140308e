// The addresses of the account service's requests, with all that it wants to know in their queries.
#pragma once

#include <string>
#include <string_view>

#include "engine/values/Json.h"
#include "sdk/nuvra/VornPlayer.h"

class NuvraNetUtils {
 public:
  // The start of a service's URL. An address may name its scheme, "https://host"; one that doesn't is spoken
  // to as the account service is: over https if that is, else over http.
  static std::string ServiceUrl(std::string_view address);

  static std::string GetVornClientProfileUrl();
  // Takes the SDK's ticket. `login` is what the phone said of the login.
  static std::string GetVornClientLoginServerUrl(const VornPlayer& player, const Json& login);
  static std::string GetVornClientPayBuildChannelUrl(const VornPlayer& player);
  static std::string GetVornClientPayTradeUrl(const VornPlayer& player, const std::string& cpOrder);
  static std::string GetVornAccountLoginUrl(const std::string& userAccount,
                                            const std::string& encipheredPassword);
};
