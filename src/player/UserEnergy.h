// The player's energy: what attacks on monsters and rallies cost, which grows back with time, and how sound
// the wall can be. "MSG_ENERGY_UPDATE" tells each change of the first, also those that time brings.
#pragma once

#include "core/Singleton.h"
#include "core/time/AtServerTime.h"
#include "engine/values/OrderedMap.h"

namespace pb {
class EnergyMsg;
}

class UserEnergy : public BaseGameSingleton<UserEnergy> {
  COMPONENT(UserEnergy, BaseGameSingleton<UserEnergy>)
 public:
  enum EnergyType : int { PVE = 1, CityWall = 2 };

  int CurPveEnergy() const { return curPveEnergy; }
  int GetMaxEnergy(EnergyType type) const;
  int GetPveFullTime() const;  // seconds until nothing more grows back

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  // What there was at a moment, and how it has grown since.
  struct Energy {
    int actionEnergy = 0;
    int energyMax = 0;
    int energySyncTime = 0;
    int energyRestorePoint = 0;
    int energyRestore = 0;  // seconds for so many points; 0: nothing grows back
  };
  void OnRecvLoginMsg(const Message& message);
  void OnRecEnergyMsg(const Message& message);
  void UpdateEnergy(const pb::EnergyMsg& energyMsg);
  void RefreshPve();

  OrderedMap<int, Energy> energies;
  int curPveEnergy = 0;
  AtServerTime growth;
};
