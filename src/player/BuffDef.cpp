/*
 * Picks the icon for a type of buff and tells whether a buff belongs in the buff panel.
 */
#include "player/BuffDef.h"

#include "data/ConfigLoader.h"
#include "data/tables/PlayerTables.h"

std::string_view BuffDef::GetIconName(int type) {
  switch (type) {
    case Buff_MARCH_SPEED:
      return "Icon_small_056";
    case Buff_TROOP_ATTACK:
      return "Icon_small_054";
    case Buff_TROOP_DEFENCE:
      return "Icon_small_057";
    case Buff_TROOP_HP:
      return "Icon_small_055";
    case Buff_TROOP_LOAD:
      return "Icon_small_058";
    // Other types get an empty name, which callers have to expect.
    default:
      return "";
  }
}

bool BuffDef::IsShowBuffPanelValue(int buffId) {
  auto* buff = ConfigLoader::Row<ConfEffectBuff>(buffId);
  // A buff without a row in the tables isn't shown, nor is one that bans moving.
  return buff && buff->Type != BUFF_BAN_MOVE;
}
