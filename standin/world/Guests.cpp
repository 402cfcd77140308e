/*
 * Keeps the allies at the player's city as a list of marches. Begin fills it with up to two that
 * are already encamped. After that Follow drives everything by the clock: it aims marches anew
 * when the city has moved, lets them arrive and sends another member out from time to time. Fight
 * writes losses back into the list, SendHome takes marches out of it, and the lookout shows those
 * still under way.
 */
#include "standin/world/Guests.h"

#include <algorithm>

#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/alliance/Alliances.h"
#include "standin/mail/Battles.h"
#include "standin/world/Lands.h"
#include "standin/world/Legs.h"
#include "standin/world/Lookout.h"
#include "standin/world/Map.h"
#include "standin/world/Wars.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

// Ids from here upwards belong to Follow, one for each stretch of kApart seconds. Begin takes the
// two numbers just below, so that they can't collide.
constexpr int64_t kFirstId = int64_t{1} << 51;
constexpr int kMost = 5, kApart = 300, kWay = 180;  // seconds

// How many the city has.
void Tell(Player& player) {
  pb::Int32Req told;
  told.set_param(Guests::Of(player).size());
  player.Push(ProtoDef::PUSH_REINFORCE_INFO, told);
}

// The alliance centre says for how many there is room.
int64_t Capacity(const Player& player) {
  constexpr int kReinforcements = 1050180, kOfFirstCentre = 1000;
  // Buffs count only once they give more than 1000; below that this floor holds.
  return std::max<int64_t>(Buffs::More(player, 0, kReinforcements), kOfFirstCentre);
}

// The next member who hasn't sent any sets out.
March* Send(Player& player, int64_t id) {
  auto& guests = Guests::Of(player);
  const int own = Lands::Own(player);
  const Point home = WorldMapRules::OwnCity(player);
  for (const Point& city : Wars::CitiesNear(player)) {
    // A member counts as having sent some while any march of his is in the list, so one who was
    // sent home can be chosen again. When nobody is left the result is null.
    const bool isNext =
        city.owner().aid() == own && std::ranges::count(guests, city.owner().uid(), &March::owneruid) == 0;
    if (!isNext) continue;
    March& march = *guests.Add();
    march.set_marchid(id);
    march.set_type(March::ALLIANCE_REINFORCE);
    *march.mutable_owner() = city.owner();
    march.set_owneruid(city.owner().uid());
    march.set_ownername(city.owner().name());
    march.set_allianceid(own);
    march.set_targetuid(player.state.gameuid());
    *march.mutable_targetpointinfo() = home;
    march.add_heroes(city.owner().head());
    constexpr int kKinds = 3;
    // An equal share for each guest and kind. A capacity of 1000 gives 1000 / 5 / 3 = 66 of each
    // kind, so that five guests bring 990 at most and never more than there was room for.
    const int64_t room = Capacity(player) / kMost / kKinds;
    for (int kind = 1; kind <= kKinds; ++kind) {
      pb::WorldMarchThumbnail& troop = *march.add_thumbnail();
      troop.set_type(kind);
      troop.set_num(static_cast<int32_t>(std::min(120 + 15 * kind * (city.owner().uid() % 5), room)));
      march.set_totalarmy(march.totalarmy() + troop.num());
    }
    SetOut(march, March::MARCHING, PlaceOf(city), PlaceOf(home), player.now, kWay);
    return &march;
  }
  return nullptr;
}

void Arrive(Player& player, March& march) {
  // The state has to change before the lookout is told, because its list takes only marches that
  // are still MARCHING.
  march.set_marchstate(March::ENCAMPING);
  Lookout::Tell(player);
  player.Push(ProtoDef::PUSH_WORLDMARCHRESP, march);
}

void Follow(Player& player) {
  auto& guests = Guests::Of(player);
  // Taken before the list may be cleared, so that leaving the alliance is told as a change in
  // number too.
  const int count = guests.size();
  if (Lands::Own(player) == 0) guests.Clear();
  const Point home = WorldMapRules::OwnCity(player);
  for (March& march : guests) {
    if (march.targetpointinfo().pointid() != home.pointid()) {  // the city has moved
      *march.mutable_targetpointinfo() = home;
      // Start and total time stay, so the moment of arrival doesn't shift, and one that is
      // encamped stays encamped at the new place.
      SetOut(march, march.marchstate(), march.startpoint(), PlaceOf(home), march.starttime(),
             march.totaltime());
      player.Push(ProtoDef::PUSH_WORLDMARCHRESP, march);
    }
    if (march.marchstate() == March::MARCHING && player.now >= march.endtime()) Arrive(player, march);
  }
  constexpr int kMoment = 5;
  // The id is the number of the current stretch of 300 seconds. At 900 and at 904 it is kFirstId +
  // 3 both times, so that a second call within the five seconds finds the march and sends no
  // other.
  const int64_t id = kFirstId + player.now / kApart;
  const bool isTime = player.now % kApart < kMoment && Lands::Own(player) != 0;
  if (isTime && guests.size() < kMost && !Guests::Find(player, id)) Send(player, id);
  if (guests.size() != count) Tell(player);
}

void Begin(Player& player) {
  Guests::Of(player).Clear();
  for (int number = 1; number <= 2; ++number) {
    March* march = Send(player, kFirstId - number);
    if (!march) break;
    // Setting out is dated back by the whole way, so that the march ends exactly now.
    SetOut(*march, March::ENCAMPING, march->startpoint(), march->targetpoint(), player.now - kWay, kWay);
  }
  Tell(player);
}

pb::EmptyResp SendHome(Player& player, const pb::MultiInt64Req& request) {
  auto& guests = Guests::Of(player);
  for (int64_t id : request.params()) {
    const March* march = Guests::Find(player, id);
    if (!march) throw Refusal("he isn't there");
    // The client gets a copy in its last state, as the kept march is erased right after.
    March gone = *march;
    gone.set_marchstate(March::ARRIVED_HOME);
    player.Push(ProtoDef::PUSH_WORLDMARCHRESP, gone);
    guests.erase(std::ranges::find(guests, id, &March::marchid));
  }
  Tell(player);
  return {};
}

const AllianceBeginning beginning(Begin);
const Greeting greeting(Tell);
const Due due(Follow);
const Requests requests{{ProtoDef::ALLIANCE_CALLBACK, SendHome}};
const Lookout lookout([](Player& player, Lookout::Marches& seen) {
  for (const March& march : Guests::Of(player)) {
    if (march.marchstate() == March::MARCHING) seen.push_back(march);
  }
});

}  // namespace

google::protobuf::RepeatedPtrField<March>& Guests::Of(Player& player) {
  return *player.Kept<pb::WorldAllianceLookoutResp>().mutable_marches();
}

March* Guests::Find(Player& player, int64_t id) {
  auto& guests = Of(player);
  auto found = std::ranges::find(guests, id, &March::marchid);
  // Points into the list itself, so changes through it are kept, but it must not be used after
  // that march is erased.
  return found == guests.end() ? nullptr : &*found;
}

std::vector<pb::DBReportJoiner> Guests::Fight(Player& player, double fallen) {
  std::vector<pb::DBReportJoiner> joiners;
  for (March& march : Of(player)) {
    // Those still on their way take no part and lose nothing.
    if (march.marchstate() != March::ENCAMPING) continue;
    const pb::DBReportJoiner& joiner = joiners.emplace_back(Battles::Other(player, march, fallen));
    // Survivors replace the former numbers, so that the next fight starts from what is left. The
    // shorter of the two lists sets the bound.
    for (int i = 0; i < std::min(march.thumbnail_size(), joiner.armys_size()); ++i) {
      march.mutable_thumbnail(i)->set_num(static_cast<int32_t>(joiner.armys(i).alive()));
    }
    march.set_totalarmy(joiner.summary().totalnumb());
    player.Push(ProtoDef::PUSH_WORLDMARCHRESP, march);
  }
  return joiners;
}
