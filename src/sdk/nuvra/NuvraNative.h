// The makers' own native library, which enciphers passwords for the account service.
#pragma once

#include <optional>
#include <string>

class NuvraNative {
 public:
  // None, with a log line, when the app comes without the library.
  static std::optional<std::string> MyDesEncrypt(const std::string& text);

  inline static std::string library = "libNuvraNative.so";
};
