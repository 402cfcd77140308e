// The first round of the throne's war: alliances fight for the towers around the throne, and the player's own
// points open five chests. What is told of a round is `pb::KingWarActivityUIResp`, for which its views ask
// each time they are shown.
#pragma once

#include <vector>

#include "core/Singleton.h"
#include "data/tables/EventTables.h"

namespace pb {
class KingWarActivityUIResp;
}

class LittleWarManager : public BaseGameSingleton<LittleWarManager> {
  COMPONENT(LittleWarManager, BaseGameSingleton<LittleWarManager>)
 public:
  struct Tier {
    int64_t score;
    int rewardId;
  };
  static const ConfEvent::Item* Row();
  static std::vector<Tier> Tiers();  // those of chest 1, 2, ...

  // A round is fought first, and then the alliances give out what they have won.
  static bool IsFought(const pb::KingWarActivityUIResp& round);
  static bool IsShared(const pb::KingWarActivityUIResp& round);
  static bool IsOver();  // with the round its chests are gone

  static bool IsOpen(int64_t bits, int chest) { return (bits >> chest & 1) != 0; }
  static bool IsClaimed(int chest);
  bool HaveReward() const;  // a chest waits
  // The world map hears of each round first.
  void Take(const pb::KingWarActivityUIResp& round);

 protected:
  void OnStart() override;
  void ClearData() override { score = 0; }

 private:
  void OnRoleData(const Message&) { MarkEvent(); }
  void MarkEvent();
  int64_t score = 0;
};
