// Going somewhere, from wherever the player is:
//
//   Travel::ToTile(x, y);
//
// It changes the scene where that is needed, and closes nothing but the panels of the map itself. The main
// screen follows by itself.
#pragma once

#include <functional>
#include <string>

struct Travel {
  // Shows a tile of a kingdom, 0 being the player's own. A city is shown with the room that it takes.
  static void ToTile(int x, int y, int serverId = 0, bool isCity = false);
  // The same while the player looks at the map; in the city nothing happens.
  static void ToTileOnMap(int x, int y, int serverId = 0, bool isCity = false);
  // What a player has typed, moved into the kingdom. False when a number is missing or the kingdom isn't
  // open, which he is told.
  static bool ToTypedTile(const std::string& x, const std::string& y, const std::string& serverId);
  static void ToOwnTile();  // his city on the world map
  // His city has been moved: it is shown once nothing covers the main screen, unless he has gone to another
  // place on the map by then.
  static void ToMovedCity();
  // Into his city, where the action runs once that stands; at once where it stands already.
  static void Home(std::function<void()> action = nullptr);
  // Runs the action on the world map, once that stands; at once where it stands already.
  static void OnMap(std::function<void()> action);
  // Whether the world map stands. On the way there the player is still in his city.
  static bool IsOnMap();
};
