// The looks that the player wears, as others see them.
#pragma once

#include "proto/SkinMsg.pb.h"
#include "standin/Player.h"

namespace Skins {

enum Place { Castle = 1, Frame, Troops };

// A skin's id; 0 while he wears none there.
int Worn(const Player& player, Place place);
// All of them, as a city on the map tells.
std::vector<pb::UserSkinEquipInfoResp> Shown(const Player& player);

}  // namespace Skins
