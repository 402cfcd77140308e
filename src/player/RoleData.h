// Counts and flags that the server keeps of the player, by type. What a type means is up to the feature that
// reads it.
//
//   RoleData::GetValue(31)
#pragma once

#include <cstdint>
#include <unordered_map>

#include "core/Singleton.h"

namespace pb {
class LoginResponseMsg;
}

// Those that last.
class RoleData : public BaseGameSingleton<RoleData> {
  COMPONENT(RoleData, BaseGameSingleton<RoleData>)
 public:
  static int64_t GetValue(int type);

 protected:
  void OnStart() override;
  void ClearData() override {}

 private:
  void Init(const pb::LoginResponseMsg& msg);
  void OnRecvRoleData(const Message& message);
  std::unordered_map<int, int64_t> dict;
};

// Those that begin anew each day. Changes are told by "MSG_DAY_COUNT_UPDATE".
class DayCount : public BaseGameSingleton<DayCount> {
  COMPONENT(DayCount, BaseGameSingleton<DayCount>)
 public:
  static bool Has(int type) { return instance().dict.contains(type); }
  static int64_t GetValue(int type);

 protected:
  void OnStart() override;
  void ClearData() override {}

 private:
  void Init(const pb::LoginResponseMsg& msg);
  void OnRecvDayCount(const Message& message);
  std::unordered_map<int, int64_t> dict;
};
