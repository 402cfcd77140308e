// What the client remembers of the player as numbers: how far he has hunted, which chests he has opened, ...
#pragma once

#include "net/ProtoDef.h"
#include "standin/Player.h"

struct RoleDatas {
  static pb::RoleDataMsg& Of(Player& player, int type) {
    for (pb::RoleDataMsg& data : *player.state.mutable_roledatas()) {
      if (data.type() == type) return data;
    }
    pb::RoleDataMsg& data = *player.state.add_roledatas();
    data.set_type(type);
    return data;
  }
  static void Set(Player& player, int type, int64_t value) {
    pb::RoleDataMsg& data = Of(player, type);
    data.set_value(value);
    pb::MultiRoleDataMsg changed;
    *changed.add_roledatas() = data;
    player.Push(ProtoDef::PUSH_ROLE_DATA, changed);
  }
};
