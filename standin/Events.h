// The timed events that run and come. Each is told where the answers of its feature are:
//
//   const TimedEvent pass{{.id = 1400005, .seconds = 7 * 86400, .waiting = CountRewards, .over = EndRound}};
//
// They come round again and again, so that there is always something on.
#pragma once

#include "proto/ActivityMsg.pb.h"
#include "standin/Player.h"

class TimedEvent {
 public:
  // Its window that runs or comes next, by the server's clock.
  struct Window {
    int64_t start, end;
    bool IsOpen(int64_t now) const { return start <= now && now < end; }
  };
  struct Plan {
    int id;
    int64_t seconds = 7 * 86400;               // that it runs
    int64_t pause = 0;                         // until it begins again
    int64_t phase = 0;                         // so long after the start of a day it begins
    int64_t stage = INT64_MAX;                 // seconds of each part of a round that is rewarded by itself
    int (*waiting)(Player& player) = nullptr;  // how many things the player can claim there
    int (*round)(Player& player) = nullptr;
    Window (*window)(const Player& player) = nullptr;  // for those with a time of their own
    // Done once after each round, or stage, that the player has seen: sends what he has earned and begins the
    // records anew. By then the next round may run.
    void (*over)(Player& player) = nullptr;
  };
  explicit TimedEvent(const Plan& plan);

  static Window WindowOf(const Player& player, int id);
  static bool IsOpen(const Player& player, int id) { return WindowOf(player, id).IsOpen(player.now); }

  static void EndRounds(Player& player);

  static pb::GetActivityBasicInfoResp List(Player& player);
  // Tells the client of a change in the windows or of what waits there.
  static void Announce(Player& player);
};
