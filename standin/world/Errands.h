// What marches go out for, by the types of their orders.
#pragma once

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

struct Errand {
  using March = pb::WorldMarchResp;
  using Point = pb::WorldPointMsg;

  int type;
  // Whether this can be its target; empty ground is a point of the type NONE.
  bool (*fits)(const Point& target);
  // At the target, which is gone when its type is NONE. Whoever doesn't stay turns back.
  void (*arrive)(Player& player, March& march, const Point& target);
  // What the player has won, at home.
  void (*unload)(Player& player, const March& march);
  bool hasSoldiers = true;
  // Waits at home for friends first. They come one a minute, each as strong as the player.
  bool isRally = false;
  // What it takes along. Refuses what can't be sent.
  void (*load)(Player& player, March& march, const pb::WorldMarchReq& order) = nullptr;

  static const Errand* Find(int type);

  // A gatherer goes with what he has by now.
  static void StopGathering(Player& player, March& march);
};
