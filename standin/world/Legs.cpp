/*
 * Reckons how far marches go, how long they take and where they are at a given moment. A way is
 * split into the parts before, inside and behind the square around the throne, and Seconds turns
 * these into time at two paces. SetOut begins a march afresh and wipes its mark; Mark then pins a
 * place and a moment, from which PresentPlace goes on. TurnAround needs both, in that order.
 */
#include "standin/world/Legs.h"

#include <algorithm>
#include <cmath>

#include "standin/Rules.h"

namespace {

// The square around the throne.
constexpr float kBlackLow = 480, kBlackHigh = 720;

}  // namespace

Leg Leg::Between(const pb::MarchPoint& from, const pb::MarchPoint& to) {
  const Vector2 start = MiddleOf(from), end = MiddleOf(to), way = end - start;
  // The part of the way on which both coordinates are inside.
  float enters = 0, leaves = 1;
  // Shares of the way, cut down by one coordinate after the other. From x 400 to 800 at y 600 the
  // square is entered at 80 / 400 = 0.2 and left at 320 / 400 = 0.8, which makes parts of 80, 240
  // and 80 tiles.
  for (auto [at, along] : {std::pair(start.x, way.x), std::pair(start.y, way.y)}) {
    if (along == 0) {
      // Without movement along this axis there is nothing to divide by. Outside the square, -1
      // makes sure that the way counts as never entering.
      if (at < kBlackLow || at > kBlackHigh) leaves = -1;
      continue;
    }
    // On a way towards smaller coordinates the two swap, hence the min and max below.
    const float low = (kBlackLow - at) / along, high = (kBlackHigh - at) / along;
    enters = std::max(enters, std::min(low, high));
    leaves = std::min(leaves, std::max(low, high));
  }
  const double length = way.Length();
  if (enters >= leaves) return {length, 0, 0, {}};
  Leg leg{length * enters, length * (leaves - enters), length * (1 - leaves), {}};
  // A way that begins or ends inside has no crossing at that end.
  if (enters > 0) leg.crossings.push_back(start + way * enters);
  if (leaves < 1) leg.crossings.push_back(start + way * leaves);
  return leg;
}

Leg Leg::To(const pb::MarchPoint& from, const pb::WorldPointMsg& target) {
  constexpr double kShorter = 36;
  Leg leg = Between(from, PlaceOf(target));
  const bool isOfThrone =
      target.pointtype() == pb::WorldPointMsg::THRONE || target.pointtype() == pb::WorldPointMsg::DARKNESS;
  // Only the lengths shrink; the crossings are places on the map and stay.
  if (isOfThrone) leg = {leg.one / kShorter, leg.black / kShorter, leg.two / kShorter, leg.crossings};
  return leg;
}

int Leg::Seconds(double speed) const {
  static const int slowed = ParameterNumber("MapBlackLandMarchParam", 50);
  constexpr double kDistance = 35;
  auto part = [](double tiles, double pace) {
    // Each part is rounded up by itself. At speed 100, 35 tiles take 208 seconds, as 1225 to the
    // power of 0.75 is about 207.1. A part without length or pace adds nothing.
    return tiles > 0 && pace > 0 ? std::ceil(std::pow(tiles * kDistance, 0.75) * 100 / pace) : 0;
  };
  return static_cast<int>(
      std::clamp(part(one, speed) + part(two, speed) + part(black, slowed * speed / 100), 1.0, 1e7));
}

pb::MarchPoint PlaceOf(const pb::WorldPointMsg& point) {
  pb::MarchPoint place;
  place.set_x(point.point().x());
  place.set_y(point.point().y());
  // A point without a size counts as one tile, so that its middle is the middle of that tile.
  place.set_width(std::max(point.width(), 1));
  place.set_height(std::max(point.height(), 1));
  return place;
}

Vector2 MiddleOf(const pb::MarchPoint& place) {
  return {static_cast<float>(place.x()) + 0.5f * static_cast<float>(place.width()),
          static_cast<float>(place.y()) + 0.5f * static_cast<float>(place.height())};
}

float DistanceTo(const pb::WorldMarchResp& march, Vector2 place) {
  const Vector2 start = MiddleOf(march.startpoint()), way = MiddleOf(march.targetpoint()) - start;
  const float length = way.Length();
  const Vector2 from = place - start;
  // The nearest point of the way, held between its ends: a place behind the start is measured from
  // the start.
  const float part = length > 0 ? Clamp01((from.x * way.x + from.y * way.y) / (length * length)) : 0;
  return (place - (start + way * part)).Length();
}

Vector2 PresentPlace(const pb::WorldMarchResp& march, int64_t now) {
  const pb::MarchSpeedUp& change = march.speeduppointmsg();
  // A time of 0 means that there is no mark, and the march is reckoned from its start.
  const Vector2 from = change.time() > 0 ? Vector2(change.x(), change.y()) : MiddleOf(march.startpoint());
  const int64_t since = change.time() > 0 ? change.time() : march.starttime();
  const auto whole = static_cast<float>(march.endtime() - since);
  // When no time is left to divide by, the march is at its target.
  return Lerp(from, MiddleOf(march.targetpoint()),
              whole > 0 ? Clamp01(static_cast<float>(now - since) / whole) : 1);
}

void SetOut(pb::WorldMarchResp& march, pb::WorldMarchResp::MarchState state, const pb::MarchPoint& from,
            const pb::MarchPoint& to, int64_t now, int seconds) {
  march.set_marchstate(state);
  const pb::MarchPoint start = from, end = to;  // they may be the march's own
  *march.mutable_startpoint() = start;
  *march.mutable_targetpoint() = end;
  march.set_starttime(static_cast<int32_t>(now));
  march.set_endtime(static_cast<int32_t>(now + seconds));
  march.set_totaltime(seconds);
  march.clear_speeduppointmsg();
  march.clear_intersectpoints();
  for (Vector2 crossing : Leg::Between(start, end).crossings) {
    pb::MarchTimePoint& point = *march.add_intersectpoints();
    point.set_x(crossing.x);
    point.set_y(crossing.y);
  }
}

void TurnAround(pb::WorldMarchResp& march, const pb::MarchPoint& home, Vector2 place, int64_t now) {
  const Vector2 start = MiddleOf(march.startpoint()), end = MiddleOf(march.targetpoint());
  const float whole = (end - start).Length(), done = whole > 0 ? (place - start).Length() / whole : 0;
  // The way back takes as long as the part already done: 40 of 100 tiles with a total of 200
  // seconds make 80.
  const int seconds = std::max(static_cast<int>(std::ceil(done * static_cast<float>(march.totaltime()))), 1);
  SetOut(march, pb::WorldMarchResp::RETURNING, march.targetpoint(), home, now, seconds);
  // Must follow SetOut, which clears the mark. Without it the march would seem to return from its
  // target instead of from this place.
  Mark(march, place, now);
}

void Mark(pb::WorldMarchResp& march, Vector2 place, int64_t now) {
  march.mutable_speeduppointmsg()->set_x(place.x);
  march.mutable_speeduppointmsg()->set_y(place.y);
  march.mutable_speeduppointmsg()->set_time(static_cast<int32_t>(now));
}
