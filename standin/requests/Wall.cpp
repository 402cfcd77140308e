// The city's wall: its fire, and what mends it.
#include "standin/requests/Wall.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/requests/Moves.h"
#include "standin/world/Map.h"
#include "standin/world/Traces.h"

namespace {

constexpr int Minute = 60;

// The wall's strength. It also knows up to when the fire has been reckoned.
pb::EnergyMsg* Durability(Player& player) {
  constexpr int Wall = 2;
  for (pb::EnergyMsg& energy : *player.state.mutable_energylist()->mutable_energylist()) {
    if (energy.energytype() == Wall) return &energy;
  }
  return nullptr;
}

void Mend(Player& player, int64_t health) {
  pb::UserWallMsg& wall = *player.state.mutable_userwall();
  wall.set_health(static_cast<int32_t>(std::min<int64_t>(wall.health() + health, Buffs::WallHealth(player))));
}

void EndFire(Player& player) {
  player.state.mutable_userwall()->set_firetime(0);
  player.state.mutable_userwall()->set_firespeed(0);
  Traces::Leave(player, WorldMapRules::OwnCity(player), 0, 0);  // nor does the city on the map burn
}

// The city has to go elsewhere, and gets a new wall there. Only this once the client is told of it.
void Fall(Player& player) {
  EndFire(player);
  if (!Moves::ToAnywhere(player)) return;
  Mend(player, Buffs::WallHealth(player));
  pb::UserWallMsg fallen = player.state.userwall();
  fallen.set_destoy(1);
  player.Push(ProtoDef::PUSH_USERWALL_MSG, fallen);
}

void Burn(Player& player) {
  pb::EnergyMsg* durability = Durability(player);
  if (!durability || durability->energymax() < 1) return;
  pb::UserWallMsg& wall = *player.state.mutable_userwall();
  const int64_t until = std::min<int64_t>(player.now, wall.firetime());
  const int64_t minutes = (until - durability->energysynctime()) / Minute;
  if (minutes > 0) {
    durability->set_energysynctime(static_cast<int32_t>(durability->energysynctime() + minutes * Minute));
    wall.set_health(static_cast<int32_t>(std::max<int64_t>(wall.health() - minutes * wall.firespeed(), 0)));
  }
  if (wall.health() < 1 && wall.firespeed() > 0 && player.isHere) Fall(player);
}

pb::UserWallMsg Tell(Player& player, const pb::BuildingReqMsg&) {
  return player.state.userwall();
}

// Costs nothing but the time until the next one.
pb::UserWallMsg Repair(Player& player, const pb::BuildingReqMsg&) {
  constexpr int Pause = 30 * Minute;
  pb::UserWallMsg& wall = *player.state.mutable_userwall();
  if (wall.repairtime() > player.now) throw Refusal("the wall was repaired just now");
  Mend(player, Buffs::WallHealth(player) / 10);
  wall.set_repairtime(static_cast<int32_t>(player.now) + Pause);
  return wall;
}

pb::UserWallMsg PutFireOut(Player& player, const pb::BuildingReqMsg& request) {
  if (player.state.userwall().firetime() <= player.now) throw Refusal("the wall doesn't burn");
  player.PayItem(request.itemid(), request.isimmediately());
  EndFire(player);
  return player.state.userwall();
}

pb::RewardMsg UseKit(Player& player, const ItemUse& use) {
  Mend(player, use.value * use.count);
  player.Push(ProtoDef::PUSH_USERWALL_MSG, player.state.userwall());
  return {};
}

pb::RewardMsg UseExtinguisher(Player& player, const ItemUse&) {
  EndFire(player);
  player.Push(ProtoDef::PUSH_USERWALL_MSG, player.state.userwall());
  return {};
}

// A new player finds the wall burning since a while, so that there is something to put out and to repair.
void Begin(Player& player) {
  pb::UserWallMsg& wall = *player.state.mutable_userwall();
  wall.set_firetime(static_cast<int32_t>(player.now) + 60 * Minute);
  wall.set_firespeed(5);
  pb::EnergyMsg* durability = Durability(player);
  if (!durability) durability = player.state.mutable_energylist()->add_energylist();
  durability->set_energytype(2);
  durability->set_energysynctime(static_cast<int32_t>(player.now) - 40 * Minute);
}

const Beginning beginning{"wall", Begin};
const Due burn(Burn);
const ItemEffects effects{{1051025, UseKit}, {1051032, UseExtinguisher}};

const Requests requests{
    {ProtoDef::C2S_WALL_INFO, Tell},
    {ProtoDef::C2S_WALL_REPAIR, Repair},
    {ProtoDef::C2S_WALL_EXTINGUISHING, PutFireOut},
};

}  // namespace

void Wall::SetOnFire(Player& player, int seconds, int speed) {
  if (pb::EnergyMsg* durability = Durability(player)) {
    durability->set_energysynctime(static_cast<int32_t>(player.now));
  }
  pb::UserWallMsg& wall = *player.state.mutable_userwall();
  wall.set_firetime(static_cast<int32_t>(player.now) + seconds);
  wall.set_firespeed(speed);
  player.Push(ProtoDef::PUSH_USERWALL_MSG, wall);
}
