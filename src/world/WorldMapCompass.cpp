#include "world/WorldMapCompass.h"

#include "data/Language.h"
#include "engine/text/Text.h"
#include "player/PlayerInfo.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(WorldMapCompass)

void WorldMapCompass::UpdateData(Vector2Int curPoint) {
  SetActive(true);
  const Vector2Int own = PlayerInfo::City();
  const auto x = static_cast<float>(own.x - curPoint.x), y = static_cast<float>(own.y - curPoint.y);
  // After a jump the map hasn't followed yet, so the tile itself tells its kingdom.
  WorldServerList& kingdoms = WorldMap::instance().worldServerlist;
  const bool isAbroad = !WorldServerList::IsMyMap(kingdoms.GetServerId(curPoint.x, curPoint.y));
  distance->SetText(
      isAbroad ? Language::GetLang("world_map_compass_lab1")
               : Text::Format(Language::GetLang("main_distance"), static_cast<int>(std::hypot(x, y))));
  // The map's diagonal runs across the screen.
  const float heading = std::atan2(x, y) / kDegree;
  compass->SetLocalEuler({0, 0, -45 - heading});
}
