// What has happened in an alliance, in words.
#pragma once

#include <string>
#include <string_view>

namespace pb {
class AllianceBattleLog;
class AllianceEventLog;
class AllianceMemberLog;
}  // namespace pb

struct AllianceLogLine {
  int time = 0;
  std::string_view background;
  std::string text;
};

AllianceLogLine LogLineOf(const pb::AllianceMemberLog& log);
AllianceLogLine LogLineOf(const pb::AllianceEventLog& log);
AllianceLogLine LogLineOf(const pb::AllianceBattleLog& log);
