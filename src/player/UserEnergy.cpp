/*
 * Keeps the server's last snapshot of each energy type, and reckons from the PVE one how much has
 * grown since. The login and the pushes store snapshots through UpdateEnergy and then call
 * RefreshPve, which sets curPveEnergy, sends MSG_ENERGY_UPDATE and, below the maximum, books its
 * own next call for when more points fall due.
 */
#include "player/UserEnergy.h"

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/LoginMsg.pb.h"

REGISTER_COMPONENT(UserEnergy)

void UserEnergy::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &UserEnergy::OnRecvLoginMsg);
  Listen(Packet(ProtoDef::PUSH_ENERGY_MSG), &UserEnergy::OnRecEnergyMsg);
}

void UserEnergy::ClearData() {
  energies.clear();
  growth.Cancel();
  curPveEnergy = 0;
}

void UserEnergy::OnRecvLoginMsg(const Message& message) {
  energies.clear();
  auto* login = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!login || login->energylist().energylist().empty()) return;
  for (const pb::EnergyMsg& energy : login->energylist().energylist()) UpdateEnergy(energy);
  RefreshPve();
}

void UserEnergy::OnRecEnergyMsg(const Message& message) {
  UpdateEnergy(GameBase::Packet::Read<pb::EnergyMsg>(message));
  RefreshPve();
}

void UserEnergy::UpdateEnergy(const pb::EnergyMsg& message) {
  // Replaced as a whole, because growth is counted from energySyncTime and needs the amount of
  // that same moment.
  energies[message.energytype()] = {.actionEnergy = message.actionenergy(),
                                    .energyMax = message.energymax(),
                                    .energySyncTime = message.energysynctime(),
                                    .energyRestorePoint = message.energyrestorepoint(),
                                    .energyRestore = message.energyrestore()};
}

int UserEnergy::GetMaxEnergy(EnergyType type) const {
  auto* energy = energies.TryGetValue(type);
  return energy ? energy->energyMax : 0;
}

// Reckoned from the server's last word each time, so that it never drifts.
void UserEnergy::RefreshPve() {
  // Keeps a single call booked when a push arrives before the last one has run.
  growth.Cancel();
  const Energy* energy = energies.TryGetValue(PVE);
  if (!energy) return;
  curPveEnergy = energy->actionEnergy;
  // Energy at or above the maximum is shown uncut and books no call. The check of energyRestore
  // also guards the division below.
  if (energy->actionEnergy < energy->energyMax && energy->energyRestore > 0) {
    const int elapsed = std::max(TimeUtils::GetCurrentTimeSec() - energy->energySyncTime, 0);
    const int64_t periods = elapsed / energy->energyRestore;
    // With 10 of 100, 1 point every 300 seconds and 650 seconds elapsed, 2 periods give 12, and
    // the next call comes in 250 seconds.
    const int64_t grown = energy->actionEnergy + periods * energy->energyRestorePoint;
    curPveEnergy = static_cast<int>(std::min<int64_t>(grown, energy->energyMax));
    if (grown < energy->energyMax) {
      const int left = energy->energyRestore - elapsed % energy->energyRestore;
      growth.Set(TimeUtils::GetCurrentTimeSec() + left, [this] { RefreshPve(); });
    }
  }
  Dispatcher::Send(MsgDef::MSG_ENERGY_UPDATE);
}

int UserEnergy::GetPveFullTime() const {
  const Energy* energy = energies.TryGetValue(PVE);
  if (!energy || energy->actionEnergy >= energy->energyMax) return 0;
  if (energy->energyRestore <= 0 || energy->energyRestorePoint <= 0) return 0;
  const int missing = energy->energyMax - energy->actionEnergy;
  // Rounded up, as a part of a period yields nothing: 90 missing at 20 a period takes 5 periods,
  // counted from the snapshot's time.
  const int periods = (missing + energy->energyRestorePoint - 1) / energy->energyRestorePoint;
  return std::max(energy->energySyncTime + periods * energy->energyRestore - TimeUtils::GetCurrentTimeSec(),
                  0);
}
