// How internal editions reach the command port of the game servers. The build sets the values; see
// src/CMakeLists.txt.
#pragma once

#include <string>
#include <string_view>

struct GmAccess {
  static std::string password;       // a hash, as the port takes it
  static std::string otherPassword;  // for the one server that has its own
  static std::string otherServer;
  static std::string timestamp;

  static const std::string& PasswordFor(std::string_view server) {
    return !otherServer.empty() && server == otherServer ? otherPassword : password;
  }
};
