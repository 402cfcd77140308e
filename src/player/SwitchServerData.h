// Features that the server has switched on, as told at the login.
#pragma once

#include <unordered_set>

#include "core/Singleton.h"

class SwitchServerData : public BaseGameSingleton<SwitchServerData> {
  COMPONENT(SwitchServerData, BaseGameSingleton<SwitchServerData>, GetSwitchBool)
 public:
  bool GetSwitchBool(int key) const { return open.contains(key); }

 protected:
  void OnStart() override;
  void ClearData() override { open.clear(); }

 private:
  void OnLogin(const Message& message);
  std::unordered_set<int> open;
};
