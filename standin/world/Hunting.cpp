/*
 * Remembers in the player's role data how far he has come, with one value for monsters and one for
 * camps. Beating either raises its value, and a request derives from the castle which level of
 * field to look for.
 */
#include "standin/world/Hunting.h"

#include <algorithm>

#include "net/ProtoDef.h"
#include "proto/GeneralMsg.pb.h"
#include "standin/Requests.h"
#include "standin/RoleDatas.h"

namespace {

constexpr int kMonsters = 0, kCamps = 49;  // types of role data
constexpr int kCampStep = 3;

void Raise(Player& player, int type, int64_t value) {
  // Beating a weaker one again changes nothing, so what is open never closes.
  if (RoleDatas::Of(player, type).value() < value) RoleDatas::Set(player, type, value);
}

// Fields worth looking for grow with the castle.
pb::Int32Resp FieldLevel(Player& player, const pb::EmptyReq&) {
  constexpr int kCastle = 1, kHighest = 7;
  pb::Int32Resp level;
  // Castle 10 gives 1 + 10 / 4 = 3, and from castle 24 on it stays 7.
  level.set_param(std::clamp(1 + player.BuildingLevel(kCastle) / 4, 1, kHighest));
  return level;
}

const Beginning hunting{"hunting", [](Player& player) {
                          RoleDatas::Of(player, kMonsters).set_value(1);
                          RoleDatas::Of(player, kCamps).set_value(2 * kCampStep);
                        }};
const Requests requests{{ProtoDef::GET_RESOURCE_LEVEL, FieldLevel}};

}  // namespace

void Hunting::BeatMonster(Player& player, int level) {
  Raise(player, kMonsters, level + 1);
}

void Hunting::BeatCamp(Player& player, int level) {
  // After a camp of level 6 the value is 9.
  Raise(player, kCamps, level + kCampStep);
}

int Hunting::HighestMonster(Player& player) {
  return static_cast<int>(RoleDatas::Of(player, kMonsters).value());
}
