// How the player's buffs change a number, reckoned as the client's panels show it.
#pragma once

#include <functional>

#include "standin/Player.h"

namespace Buffs {

// Effects, by their types in ConfEffectBuff.
constexpr int ResearchTime = 1050100;
constexpr int TrainingTime = 1050130;  // by kind of troop
constexpr int Production = 1050140;    // by resource, as the next one
constexpr int Protected = 1050150;     // from plunder
constexpr int Capacity = 1050160;
constexpr int BuildingTime = 1050250;
constexpr int HospitalCapacity = 1050170;
constexpr int EnergyTime = 1050270;
constexpr int HealingTime = 1050280;
constexpr int Upkeep = 1050290;
constexpr int Wounded = 1050300;  // of those who would be lost else
constexpr int FreeBuildingTime = 1050350;
constexpr int WallDurability = 1050370;
constexpr int BuildingCost = 1050380;
constexpr int TrainingCost = 1050390;
constexpr int ResearchCost = 1050430;
constexpr int HealingCost = 1051052;

int64_t Shorter(const Player& player, int64_t seconds, int effect, int narrowed = 0);
Amounts Cheaper(const Player& player, Amounts cost, int effect);
int64_t More(const Player& player, int64_t amount, int effect, int narrowed = 0);
// Of a whole wall.
int WallHealth(const Player& player);
int64_t HospitalBeds(const Player& player);

// Where buffs come from, by the client's BuffDef::OriginType. The player has what all sources give together;
// a feature adds its own from its own file:
//
//   const Source statues{27, [](const Player& player) { return Amounts{{1050220, 50}}; }};
class Source {
 public:
  using Give = std::function<Amounts(Player& player)>;
  Source(int origin, Give give);
};

}  // namespace Buffs
