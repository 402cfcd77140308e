// What the player can do about somebody's troops in a report: which buttons their row has.
#pragma once

namespace pb {
class ScoutReprotPlayerInfo;
}

struct TroopButtons {
  bool contrast = false;   // compares both players' buffs
  bool details = false;    // shows who it is
  bool recall = false;     // sends them home
  bool callback = false;   // calls the player's own ones back
  bool setLeader = false;  // has them lead the garrison

  // In a mail nobody is made a leader, nor sent out of an alliance's building.
  static TroopButtons Of(const pb::ScoutReprotPlayerInfo& player, bool isMail);
};
