/*
 * Lets armies of an alliance gather at one city and march on a target together. A member is tied
 * to his leader by a teamid that equals the leader's marchid. The player's own marches are stored
 * and go from Join to Arrive to Follow, while the friends who join him are not: AddFriends works
 * them out anew from the leader's times whenever Look runs. What changes their course is therefore
 * kept as lists of ids, in SentBack and Hurried.
 */
#include "standin/world/Rallies.h"

#include <algorithm>

#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "standin/Requests.h"
#include "standin/mail/Mails.h"
#include "standin/world/Lands.h"
#include "standin/world/Legs.h"
#include "standin/world/Lookout.h"
#include "standin/world/Map.h"
#include "standin/world/Marches.h"
#include "standin/world/Wars.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

bool Leads(const March& march) {
  return march.teamid() == 0 && march.rallyendtime() > 0 && march.marchstate() != March::RETURNING;
}

// A super rally takes in troops on its way, too.
bool IsSuper(const March& leader) {
  constexpr int kSuper = 1;
  return leader.rallytype() == kSuper;
}

bool IsOpen(const March& leader) {
  return Rallies::IsGathering(leader) || (IsSuper(leader) && leader.marchstate() == March::MARCHING);
}

// ---- who joins the player

constexpr int64_t kFirstFriend = int64_t{1} << 52;

// This list and SentBack are told apart by their message type alone, so they must not share one.
auto& Hurried(Player& player) {
  return *player.Kept<pb::MultiInt64Resp>().mutable_params();
}

// One comes a minute. Each is on his way for as long, and follows a super rally that has set out meanwhile.
void AddFriends(Player& player, const March& leader, Lookout::Marches& seen) {
  constexpr int kMinute = 60, kArmies = 1200;
  if (Lands::Own(player) < 1) return;
  Point home = WorldMapRules::OwnCity(player);
  *home.mutable_owner() = leader.owner();  // with his alliance
  const bool hasSetOut = leader.marchstate() == March::MARCHING;
  // The last second at which a friend may still arrive. A rally from 1000 to 1300 gets friends
  // sent at 1000, 1060, 1120, 1180 and 1240, if places and neighbours suffice; one sent at 1300
  // would be late. A super rally that still gathers counts up to its expected arrival.
  const int64_t last = !IsSuper(leader) ? leader.rallyendtime()
                       : hasSetOut      ? leader.endtime()
                                        : leader.rallyendtime() + leader.totaltime();
  int place = 0;
  for (const Point& city : Wars::CitiesNear(player)) {
    if (city.owner().aid() != Lands::Own(player) || place == Rallies::kPlaces) continue;
    const int64_t sent = leader.rallystarttime() + int64_t{place} * kMinute;
    // Later cities are sent later still, so none after this one can fit.
    if (player.now < sent || sent + kMinute > last) return;
    March march;
    // The id must come out the same each time, since SentBack and Hurried refer to it: leader 5
    // and place 2 give kFirstFriend + 82. One who was sent back still uses up his place, so those
    // after him keep their ids and times.
    march.set_marchid(kFirstFriend + leader.marchid() * 16 + place++);
    if (std::ranges::count(Rallies::SentBack(player), march.marchid()) > 0) continue;
    march.set_type(leader.type() == March::RALLY_BOSS ? March::RALLY_BOSS_JOINER
                                                      : March::ALLIANCE_RALLY_ASSEMBLY);
    march.set_teamid(leader.marchid());
    *march.mutable_owner() = city.owner();
    march.set_owneruid(city.owner().uid());
    march.set_ownername(city.owner().name());
    march.set_allianceid(city.owner().aid());
    march.add_heroes(city.owner().head());
    for (int kind = 1; kind <= 2; ++kind) {
      pb::WorldMarchThumbnail& troop = *march.add_thumbnail();
      // The place has been raised by now: the first friend has 1 and brings types 3 and 4 with
      // 1,290 each, 2,580 in all.
      troop.set_type(1 + (place + kind) % 4);
      troop.set_num(kArmies + place * 90);
      march.set_totalarmy(march.totalarmy() + troop.num());
    }
    *march.mutable_targetpointinfo() = home;
    SetOut(march, March::MARCHING, PlaceOf(city), PlaceOf(home), sent, kMinute);
    const bool isThere =
        player.now >= march.endtime() || std::ranges::count(Hurried(player), march.marchid()) > 0;
    // Whoever is there takes over the leader's leg from its start, so that they move as one; the
    // others go on towards the city first.
    if (isThere && hasSetOut) {
      *march.mutable_targetpointinfo() = leader.targetpointinfo();
      SetOut(march, March::MARCHING, leader.startpoint(), leader.targetpoint(), leader.starttime(),
             leader.totaltime());
    } else if (isThere) {
      march.set_marchstate(March::RALLY_ASSEMBLING);
    }
    seen.push_back(std::move(march));
  }
}

// The player's own marches in rallies, until they turn back.
void Look(Player& player, Lookout::Marches& seen) {
  for (const March& march : player.state.marchs().marchs()) {
    const bool follows = march.teamid() != 0 && march.marchstate() != March::RETURNING;
    if (!follows && !Leads(march)) continue;
    seen.push_back(march);
    if (Leads(march)) AddFriends(player, march, seen);
  }
}

const Lookout lookout(Look);

// ---- requests

March LeaderOf(Player& player, int64_t id) {
  auto leader = Lookout::Find(player, id);
  if (!leader || leader->allianceid() != Lands::Own(player) || !IsOpen(*leader)) {
    throw Refusal("that rally is over", Refusal::Gone);
  }
  return *leader;
}

// Where its leader waits, and how many may come.
Point Place(Player& player, const pb::Int64Req& request) {
  const March leader = LeaderOf(player, request.param());
  auto place =
      WorldMapRules::At(player, player.state.serverid(), leader.startpoint().x(), leader.startpoint().y());
  Point point = place ? *place : WorldMapRules::OwnCity(player);
  point.set_rallymaxtroop(Rallies::kPlaces);
  point.set_rallymaxarmy(Rallies::kSoldiers);
  return point;
}

March& OwnRally(Player& player, int64_t id) {
  March* leader = Marches::Find(player, id);
  // Members who wait are RALLY_ASSEMBLING, so this refuses a rally that has set out and also one
  // in which the player is a guest.
  if (!leader || leader->marchstate() != March::RALLY_ASSEMBLED) throw Refusal("not his rally");
  return *leader;
}

// Without an end time he no longer Leads, so the friends who were joining him are gone at the next
// look. The target and the time are changed before TurnBack, which would otherwise start from a
// way he never went.
void End(Player& player, March& leader) {
  leader.clear_rallyendtime();
  *leader.mutable_targetpoint() = leader.startpoint();  // he hasn't left home
  leader.set_totaltime(1);
  Marches::TurnBack(player, leader);
  Mails::Announce(player, pb::BattleMessage::RALLY_MARCH_CANCEL);
}

pb::EmptyResp Dissolve(Player& player, const pb::Int64Req& request) {
  End(player, OwnRally(player, request.param()));
  Lookout::Tell(player);
  return {};
}

// Without an alliance there is no rally.
void LeaveAll(Player& player) {
  if (Lands::Own(player) > 0) return;
  bool hasLeft = false;
  for (March& march : *player.state.mutable_marchs()->mutable_marchs()) {
    // A rally that has set out isn't gathering and is left alone. One that the player leads is
    // ended, while from another's he just takes his troops home.
    if (!Rallies::IsGathering(march)) continue;
    march.marchstate() == March::RALLY_ASSEMBLED ? End(player, march) : Marches::TurnBack(player, march);
    hasLeft = true;
  }
  if (hasLeft) Lookout::Tell(player);
}
const Due leave{LeaveAll};

pb::EmptyResp SendBack(Player& player, const pb::WorldRallyCallBackReq& request) {
  const auto member = Lookout::Find(player, request.marchid());
  if (!member || member->owneruid() != request.uid()) throw Refusal("he isn't in the rally");
  OwnRally(player, member->teamid());
  // Added after the refusals; AddFriends leaves out whoever is listed. The id is built from the
  // leader's, so the entry is meant for this rally alone.
  Rallies::SentBack(player).Add(request.marchid());
  Lookout::Tell(player);
  return {};
}

const Requests requests{
    {ProtoDef::RALLY_POINT_REQ, Place},
    {ProtoDef::RALLY_DISSOLVE, Dissolve},
    {ProtoDef::RALLY_CALLBACK, SendBack},
};

}  // namespace

google::protobuf::RepeatedField<int64_t>& Rallies::SentBack(Player& player) {
  return *player.Kept<pb::MultiInt64Req>().mutable_params();
}

void Rallies::SetTimes(March& leader, int64_t start, int64_t end) {
  leader.set_rallystarttime(static_cast<int32_t>(start));
  leader.set_rallyendtime(static_cast<int32_t>(end));
  leader.set_gatherstarttime(leader.rallystarttime());
  leader.set_gatherendtime(leader.rallyendtime());
}

bool Rallies::IsGathering(const March& march) {
  return march.marchstate() == March::RALLY_ASSEMBLED || march.marchstate() == March::RALLY_ASSEMBLING;
}

void Rallies::Join(Player& player, March& march, const pb::WorldMarchReq& order) {
  const March leader = LeaderOf(player, order.teamid());
  for (const March& own : player.state.marchs().marchs()) {
    if (own.teamid() == order.teamid()) throw Refusal("he has joined it already");
  }
  if (Lookout::Team(player, order.teamid()).size() > kPlaces) throw Refusal("the rally is full");
  // Nothing is written to the march before the last refusal, so a refused order leaves it as it
  // was.
  march.set_teamid(leader.marchid());
  march.set_rallybossid(leader.rallybossid());
}

void Rallies::Arrive(Player& player, March& march) {
  const auto leader = Lookout::Find(player, march.teamid());
  if (!leader || !IsOpen(*leader)) return Marches::TurnBack(player, march);
  SetTimes(march, leader->rallystarttime(), leader->rallyendtime());
  // A super rally may have left while he was on his way; then he doesn't wait but takes the
  // leader's leg at once.
  if (leader->marchstate() == March::MARCHING) return Follow(player, march);
  march.set_marchstate(March::RALLY_ASSEMBLING);
  march.set_arrivaltime(static_cast<int32_t>(player.now));
  Marches::Tell(player, march);
}

void Rallies::Follow(Player& player, March& march) {
  const auto leader = Lookout::Find(player, march.teamid());
  if (!leader || leader->marchstate() != March::MARCHING) return Marches::TurnBack(player, march);
  *march.mutable_targetpointinfo() = leader->targetpointinfo();
  // With the leader's start and duration he arrives in the same second, however late he joins: a
  // leg from 1000 that takes 120 ends at 1120 also for one who follows at 1050.
  SetOut(march, March::MARCHING, leader->startpoint(), leader->targetpoint(), leader->starttime(),
         leader->totaltime());
  march.set_strokes(1);
  Marches::Tell(player, march);
}

bool Rallies::IsComing(Player& player, int64_t id) {
  const auto member = Lookout::Find(player, id);
  return member && member->marchstate() == March::MARCHING && Marches::Find(player, member->teamid());
}

// The friend isn't moved here: the next look finds his id in the list and counts him as arrived
// before his minute is over.
void Rallies::Hurry(Player& player, int64_t id) {
  Hurried(player).Add(id);
  Lookout::Tell(player);
}
