// The way of a march between two places of a kingdom.
#pragma once

#include <vector>

#include "engine/values/Math.h"
#include "proto/WorldMsg.pb.h"

struct Leg {
  double one = 0, black = 0, two = 0;  // tiles before, on and behind the black land
  std::vector<Vector2> crossings;      // of its edge

  static Leg Between(const pb::MarchPoint& from, const pb::MarchPoint& to);
  // The battles for the throne are short, and so is every way there.
  static Leg To(const pb::MarchPoint& from, const pb::WorldPointMsg& target);
  // At a speed as the tables state it.
  int Seconds(double speed) const;
};

// What stands at a tile, or the tile alone.
pb::MarchPoint PlaceOf(const pb::WorldPointMsg& point);
Vector2 MiddleOf(const pb::MarchPoint& place);
// How far a place lies from the leg that a march is on, in tiles.
float DistanceTo(const pb::WorldMarchResp& march, Vector2 place);
// Where on its leg it is now.
Vector2 PresentPlace(const pb::WorldMarchResp& march, int64_t now);

// From wherever it is back to `home`, in the time that it has taken until there.
void TurnAround(pb::WorldMarchResp& march, const pb::MarchPoint& home, Vector2 place, int64_t now);
// Its leg goes on from here, at another pace or to another end.
void Mark(pb::WorldMarchResp& march, Vector2 place, int64_t now);

// Begins a leg.
void SetOut(pb::WorldMarchResp& march, pb::WorldMarchResp::MarchState state, const pb::MarchPoint& from,
            const pb::MarchPoint& to, int64_t now, int seconds);
