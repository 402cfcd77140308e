// What a player can do about an alliance that he might join, the same wherever it is offered.
#pragma once

#include <string>

#include "net/Granted.h"

namespace pb {
class AllianceBasicInfo;
}
class Button;

class AllianceApplication {
 public:
  using Info = pb::AllianceBasicInfo;

  static std::string Name(const Info& alliance);     // "[TAG]Name"
  static std::string Members(const Info& alliance);  // "12/50"
  static bool IsFull(const Info& alliance);
  static const char* ButtonKey(const Info& alliance);
  static bool IsOpen(const Info& alliance);  // he can join or apply
  // Refuses what the player can't have, else asks; `answered` hears a code of AllianceApplyRequest.
  static void Apply(const Info& alliance, Granted<int> answered);
  // What such an answer says about the alliance. False when it says nothing.
  static bool Note(Info& alliance, int code);
};
