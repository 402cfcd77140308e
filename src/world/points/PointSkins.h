// The skins that the owner of a point wears.
#pragma once

#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Looks.h"
#include "data/tables/PlayerTables.h"
#include "proto/SkinMsg.pb.h"
#include "proto/WorldMsg.pb.h"

struct PointSkins {
  // The first of a type of ConfPlayerSkinGroup that hasn't run out; none without one.
  static const ConfPlayerSkinGroup::Item* Worn(const pb::WorldPointMsg& point, int type) {
    for (const pb::UserSkinEquipInfoResp& skin : point.expandinfo().userskinequiplist()) {
      auto* group = ConfigLoader::Row<ConfPlayerSkinGroup>(Looks::GetSkinGroupId(skin.skinid()));
      const bool isOver = skin.end_time() >= 0 && TimeUtils::GetCurrentTimeSec() >= skin.end_time();
      if (group && group->Type == type && !isOver) return group;
    }
    return nullptr;
  }
};
