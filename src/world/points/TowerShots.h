// When the towers around the throne fire: ever faster, from the moment at which an alliance has taken them.
#pragma once

struct TowerShots {
  // Seconds until the next shot; 0 when it falls now.
  static int TimeInterval(int occupyTime);
  // How long the present pause between two shots is.
  static int getTimeInterValCdTime(int occupyTime);
};
