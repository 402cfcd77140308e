// Texts as the account SDK and the account service want them.
#pragma once

#include <string>
#include <string_view>

class NuvraFormatUtils {
 public:
  // The game's locale for the device's: "zh_HK" gives "zh_TW". A language that the game lacks gives that of
  // the service's region.
  static std::string GetGameLocale(std::string_view deviceLocale);
  // A value for the service's queries. Blanks become "%2b", as plus signs do.
  static std::string UrlEncode(std::string_view text);
};
