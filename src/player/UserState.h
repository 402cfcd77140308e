// Effects that last for a time, such as a shield over the city. They come from the player, the alliance or
// the kingdom. Changes are told by "MSG_USERSTATE_UPDATE".
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/Singleton.h"
#include "engine/values/OrderedMap.h"

namespace pb {
class UserStateList;
class UserStateMsg;
}  // namespace pb

// Times are the server's, durations in seconds.
struct UserStateMsg {
  int effectId = 0;  // row of ConfEffectBuff
  int effectValue = 0;
  int startTime = 0;
  int endTime = 0;
  int original = 0;  // UserState::StateOriginal

  int GetEndTime() const;  // what is left
  std::string GetEndTimeStr() const;
  float GetProcess() const;  // from 1 at the start to 0 at the end
  bool IsAlive() const;
};

class UserState : public BaseGameSingleton<UserState> {
  COMPONENT(UserState, BaseGameSingleton<UserState>)
 public:
  enum StateOriginal : int { NONE, KINGDOM, ALLIANCE, PERSONAGE, FOUR, FIVE };
  // They count only while there is power left to recover.
  static constexpr int POWER_RECOVERY_ID = 1050138;
  static constexpr int POWER_RECOVERY_2_ID = 1050391;

  // Those that still last, by id.
  std::vector<UserStateMsg> GetAllAliveUserState() const;
  std::vector<UserStateMsg> GetKindomAliveUserState() const;
  std::vector<UserStateMsg> GetAllianceAliveUserState() const;
  std::vector<UserStateMsg> GetPersonalAliveUserState() const;
  // Null when there never was one; it may be over.
  const UserStateMsg* GetMainCityEffectByEffectId(int id) const { return stateValues.TryGetValue(id); }
  // Whether nobody can attack the city.
  bool IsShield() const;

  const OrderedMap<int, UserStateMsg>& StateValues() const { return stateValues; }
  int64_t PowerRecoveryValue() const { return powerRecoveryValue; }
  int64_t PowerRecovery2Value() const { return powerRecovery2Value; }

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void OnRecvLoginMsg(const Message& message);
  void OnPushStateMsg(const Message& message);
  void OnPushStateList(const Message& message);
  void OnPushPowerRecoveryUpdate(const Message& message);
  void OnPushPowerRecovery2Update(const Message& message);
  void UpdateState(const pb::UserStateMsg& state);
  void StatesChanged();
  std::vector<UserStateMsg> Alive(std::initializer_list<int> originals) const;

  OrderedMap<int, UserStateMsg> stateValues;
  int64_t powerRecoveryValue = 0;
  int64_t powerRecovery2Value = 0;
};
