/*
 * Works out the strength and garrison of alliance buildings on demand from a record of each one
 * that has changed. A record holds a strength, its time and the load that raises it, and
 * StrengthOf carries this forward to the present. Follow goes through the records: Count settles
 * one whose garrison has changed, and Complete or EndRepair closes one that has grown to its
 * maximum. Other members' troops aren't kept as marches; Helpers builds them anew from the clock,
 * the building and the list of those sent back. Apply and Describe turn all this into messages for
 * the client.
 */
#include "standin/world/Sites.h"

#include <algorithm>
#include <cmath>

#include "data/tables/AllianceTables.h"
#include "data/tables/Cells.h"
#include "data/tables/PlayerTables.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/world/Depot.h"
#include "standin/world/Errands.h"
#include "standin/world/Lands.h"
#include "standin/world/Legs.h"
#include "standin/world/Map.h"
#include "standin/world/Marches.h"
#include "standin/world/Rallies.h"
#include "standin/world/Traces.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

// kNever is the largest 32-bit time; Apply sends it as the flush time while no strength is
// growing.
constexpr int kFort = 1220100, kFlag = 1220200, kNever = 2147483647, kMostTroops = 4;
// Count and Near tell other members' troops from the player's own by this bound alone, so ids made
// in Helper must stay at or above it.
constexpr int64_t kFirstId = int64_t{1} << 51;       // above those of all other marches
constexpr int kGone = -1, kSite = 0, kComplete = 1;  // levels

// A record of each building that isn't as it always was. It has the strength at `buildTime`, and what the
// garrison of that time carries as `gatherSpeed`.
auto& Records(Player& player) {
  return *player.Kept<pb::WorldPointLoadResp>().mutable_worldpoints();
}
// Null means that nothing has changed here, which IsComplete takes as complete and Apply as the
// state the map gives.
const Point* Find(const Player& player, int pointId) {
  const auto& records = player.Kept<pb::WorldPointLoadResp>().worldpoints();
  auto known = std::ranges::find(records, pointId, &Point::pointid);
  return known == records.end() ? nullptr : &*known;
}
// Finds the record or starts one as a copy of the building. A new one is dated now, because its
// amount is taken as the strength at this moment; an existing one is returned untouched, whatever
// the argument holds.
Point& Record(Player& player, const Point& building) {
  auto& records = Records(player);
  auto known = std::ranges::find(records, building.pointid(), &Point::pointid);
  if (known != records.end()) return *known;
  Point& record = *records.Add() = building;
  record.set_buildtime(static_cast<int32_t>(player.now));
  return record;
}

// Needs the building id to be set already, and throws rather than return null, so callers use the
// row without a check.
const ConfAllianceBuilding::Item& KindOf(const Point& building) {
  auto* kind = ServerTable<ConfAllianceBuilding>().dict.TryGetValue(building.abuildid());
  if (!kind) throw Refusal("no such building");
  return *kind;
}

bool NeedsGarrison(const Point& building) {
  return building.pointtype() == Point::ALLIANCE_TOWER || building.pointtype() == Point::ALLIANCE_FLAG;
}

// It stood before the player came, and members hold it.
bool IsHeld(Player& player, const Point& building) {
  // Other kinds of building are never held by members from the start, only joined by them once the
  // player's own march stands there.
  if (!NeedsGarrison(building)) return false;
  const auto& added = player.Kept<pb::WorldPushAllianceBuilds>().builds();
  const bool isOld =
      std::ranges::find(added, building.pointid(), &pb::PushAllianceBuild::pointid) == added.end();
  // A fort that isn't among the added buildings is held in any case. A flag must also belong to
  // the player's alliance and not be the neglected one; without an alliance there is no neglected
  // flag, and so no held flag either.
  if (!isOld || building.abuildid() == kFort) return isOld;
  const auto neglected = Sites::Neglected(player);
  return neglected && building.allianceid() == neglected->aid() && building.pointid() != neglected->pointid();
}

// Strength gained per second. The small exponent makes extra troops count for less and less: a
// load of 1000 gives about 7.9, and ten times that load only about 15.8.
double Speed(int64_t load) {
  return std::pow(static_cast<float>(load), 0.3f);
}

// Carries the recorded strength forward without changing the record. With a load it grows up to
// MaxHp: 1000 recorded 100 seconds ago with a load of 1000 is now 1794.
int64_t StrengthOf(const Point& record, int64_t now) {
  const ConfAllianceBuilding::Item& kind = KindOf(record);
  const int64_t since = std::max<int64_t>(now - record.buildtime(), 0);
  if (record.gatherspeed() > 0) {
    return std::min<int64_t>(
        record.amount() + static_cast<int64_t>(Speed(record.gatherspeed()) * static_cast<double>(since)),
        kind.MaxHp);
  }
  // Only forts and flags decline once complete. Unfinished sites of every kind go on to the
  // decline below when nobody works on them.
  if (record.level() == kComplete && !NeedsGarrison(record)) return kind.MaxHp;
  constexpr int kDecline = 1000003;
  auto* decline = ServerTable<ConfAllianceSpeed>().dict.TryGetValue(kDecline);
  const int64_t lost = since * (decline ? decline->Speed : 0);
  // The decline stops at InitialHp, but a strength already below that stays where it is instead of
  // being raised. With InitialHp 300 and a loss of 2 per second, 5000 is 3000 after 1000 seconds
  // and 300 from 2350 seconds on.
  return std::max<int64_t>(record.amount() - lost, std::min<int64_t>(record.amount(), kind.InitialHp));
}

// ---- garrisons

bool StandsAt(const March& march, const Point& building) {
  return march.type() == March::ALLIANCE_BUILDING && march.marchstate() == March::ENCAMPING &&
         march.targetpointinfo().pointid() == building.pointid();
}

// Builds the march of one member as if he had been encamped since `arrived`. The result depends on
// its arguments and not on chance, so repeated calls describe the same troops.
March Helper(Player& player, const pb::AllianceMemberInfo& member, const Point& building, int place,
             int64_t arrived) {
  constexpr int kPlaces = 10, kSoldiers = 400;
  March march;
  // Ten ids are set aside for each building, so `place` must stay below 10 or it would run into
  // the next point's ids. Point 7 and place 2 give kFirstId + 72.
  march.set_marchid(kFirstId + int64_t{building.pointid()} * kPlaces + place);
  march.set_type(March::ALLIANCE_BUILDING);
  *march.mutable_owner() = Alliances::ProfileOf(player, member, Alliances::Own(player));
  march.set_owneruid(member.uid());
  march.set_ownername(member.nickname());
  march.set_allianceid(building.allianceid());
  march.add_heroes(member.photo());
  for (int kind = 1; kind <= 3; ++kind) {
    pb::WorldMarchThumbnail& troop = *march.add_thumbnail();
    troop.set_type(kind);
    // Later places bring more: place 0 has 400 of each kind, 1200 in all, and place 1 has 460, 520
    // and 580, 1560 in all.
    troop.set_num(kSoldiers + 60 * kind * place);
    march.set_totalarmy(march.totalarmy() + troop.num());
  }
  *march.mutable_targetpointinfo() = building;
  SetOut(march, March::ENCAMPING, PlaceOf(building), PlaceOf(building), arrived, 0);
  march.set_arrivaltime(static_cast<int32_t>(arrived));
  return march;
}

// `own` is the player's march that stands there, or null. Without it only a held building has
// helpers.
std::vector<March> Helpers(Player& player, const Point& building, const March* own) {
  std::vector<March> helpers;
  const bool isHeld = IsHeld(player, building);
  if (!own && !isHeld) return helpers;
  constexpr int kMinute = 60, kMost = 3, kDay = 86400;
  const int holders = building.abuildid() == kFort ? 2 : 1;
  // Holders count as there since the day began, in whole days of the clock, so their arrival stays
  // the same all day. Otherwise the player's arrival starts the count.
  const int64_t since = isHeld ? player.now - player.now % kDay : own->arrivaltime();
  // A held building has a fixed number, even when the player joins. Elsewhere one comes for each
  // full minute, up to three: if he arrived at 1000 and it is 1130, two are there, since 1060 and
  // 1120.
  const auto count =
      isHeld ? holders : static_cast<int>(std::clamp<int64_t>((player.now - since) / kMinute, 0, kMost));
  const auto& members = Alliances::Members(player);
  int place = 0;
  for (int i = 0; i < members.size() && place < count; ++i) {
    // Starting at a member chosen by the point id gives different buildings different helpers.
    // With no members the loop doesn't run, so there is no division by zero.
    const pb::AllianceMemberInfo& member = members[(i + building.pointid()) % members.size()];
    if (member.uid() == player.state.gameuid()) continue;
    const int number = place++;
    March helper = Helper(player, member, building, number,
                          isHeld ? since + number : since + int64_t{kMinute} * (number + 1));
    // The place was already used up above, so somebody sent back leaves a gap. Nobody moves up
    // into his id, and the others keep theirs.
    if (std::ranges::count(Rallies::SentBack(player), helper.marchid()) == 0)
      helpers.push_back(std::move(helper));
  }
  return helpers;
}

int64_t LoadOf(Player& player, const std::vector<March>& garrison) {
  int64_t load = 0;
  for (const March& march : garrison) {
    for (const pb::ArmyMsg& army : Sites::SoldiersOf(player, march)) {
      auto* row = ServerTable<ConfArmy>().dict.TryGetValue(army.armyid());
      if (row) load += int64_t{row->Load} * army.armynum();
    }
  }
  return load;
}

// ---- as time passes

void TellList(Player& player) {
  player.Push(ProtoDef::PUSH_ALLIANCE_BUILDING_LIST_UPDATE, pb::EmptyResp());
}

// Only for the player's own marches, both those encamped at the building and those gathering from
// it.
void SendHome(Player& player, const Point& building) {
  for (March& march : *player.state.mutable_marchs()->mutable_marchs()) {
    if (StandsAt(march, building)) Marches::TurnBack(player, march);
    const bool gathers =
        march.marchstate() == March::GATHERING && march.targetpointinfo().pointid() == building.pointid();
    if (gathers) Errand::StopGathering(player, march);
  }
}

// Those who stay know that it is complete.
void TellGarrison(Player& player, const Point& building) {
  // Each march carries its own copy of the building, which has to be replaced before the client is
  // told, or it would still show the site.
  auto now = WorldMapRules::At(player, player.state.serverid(), building.point().x(), building.point().y());
  for (March& march : *player.state.mutable_marchs()->mutable_marchs()) {
    if (!now || !StandsAt(march, building)) continue;
    *march.mutable_targetpointinfo() = *now;
    Marches::Tell(player, march);
  }
}

// Stores the maximum as the new starting point before anybody is told, so that whatever is worked
// out from the record already sees it complete. A fort or flag keeps its troops, since it would
// decline without them; the other kinds send them home.
void Complete(Player& player, Point& record) {
  record.set_level(kComplete);
  record.set_amount(KindOf(record).MaxHp);
  record.set_buildtime(static_cast<int32_t>(player.now));
  const Point building = record;
  constexpr int kBuilt = 5;
  pb::AllianceEventLog event;
  event.set_type(kBuilt);
  event.set_buildeid(building.abuildid());
  Alliances::Note(player, std::move(event));
  NeedsGarrison(building) ? TellGarrison(player, building) : SendHome(player, building);
  Traces::Tell(player, building);
  TellList(player);
}

// Who has come or gone meanwhile. The client hears of other members' troops here.
void Count(Player& player, Point& record) {
  // Garrison puts the recorded leader first if he is still there, otherwise whoever came earliest,
  // so a leader who left is replaced here.
  const std::vector<March> garrison = Sites::Garrison(player, record);
  const int64_t leader = garrison.empty() ? 0 : garrison.front().marchid();
  const auto count = static_cast<int>(garrison.size());
  if (leader == record.marchid() && count == record.marchcount()) return;
  // The strength up to now has to be settled with the old load and the old time, before both are
  // overwritten. In the other order the time already past would be counted at the new garrison's
  // rate.
  record.set_amount(StrengthOf(record, player.now));
  record.set_buildtime(static_cast<int32_t>(player.now));
  record.set_gatherspeed(LoadOf(player, garrison));
  record.set_marchid(leader);
  record.set_marchcount(count);
  const Point building = record;
  for (const March& march : garrison) {
    if (march.marchid() >= kFirstId) player.Push(ProtoDef::PUSH_WORLDMARCHRESP, march);
  }
  Traces::Tell(player, building);
  TellList(player);
}

void EndRepair(Player& player, Point& record) {
  record.set_amount(KindOf(record).MaxHp);
  record.set_buildtime(static_cast<int32_t>(player.now));
  const Point building = record;
  Traces::Tell(player, building);
  TellList(player);
}

void Follow(Player& player) {
  if (Lands::Own(player) < 1) return;
  for (Point& record : Records(player)) {
    if (record.level() == kGone || record.allianceid() != Lands::Own(player)) continue;
    // Comes first so that the strength below is worked out with the load of those who are there
    // now.
    Count(player, record);
    const int most = KindOf(record).MaxHp;
    // The recorded amount is that at the last settling, not the present one. Complete and
    // EndRepair store the maximum, so the next pass stops at the first test instead of announcing
    // it again.
    if (record.amount() >= most || StrengthOf(record, player.now) < most) continue;
    record.level() == kSite ? Complete(player, record) : EndRepair(player, record);
  }
}

const Due follow{Follow};

}  // namespace

// ---- buildings

void Sites::Begin(Player& player, const pb::PushAllianceBuild& building) {
  Point record;
  record.set_pointid(building.pointid());
  record.mutable_point()->set_x(building.x());
  record.mutable_point()->set_y(building.y());
  record.mutable_point()->set_k(player.state.serverid());
  record.set_abuildid(building.buildid());
  record.set_allianceid(building.aid());
  record.set_pointtype(static_cast<Point::WorldPointType>(KindOf(record).PointType));
  record.set_amount(KindOf(record).InitialHp);
  record.set_buildtime(static_cast<int32_t>(player.now));
  record.set_level(kSite);
  // Overwrites the whole record, so a leader, load or mark of being gone from an earlier building
  // on this point is lost. An unknown kind is refused by KindOf before anything is stored.
  Record(player, record) = record;
}

void Sites::End(Player& player, const pb::PushAllianceBuild& building) {
  Begin(player, building);  // whatever was known of it is forgotten
  // Begin has just stored it, so Find can't return null here.
  Point& record = Record(player, *Find(player, building.pointid()));
  const Point was = record;
  // The record stays, marked as gone, because a point without one would count as complete.
  record.set_level(kGone);
  SendHome(player, was);
  if (was.pointtype() == Point::ALLIANCE_DEPOT) Depot::Empty(player);
  Point ground;
  ground.set_pointid(was.pointid());
  *ground.mutable_point() = was.point();
  ground.set_k(was.point().k());
  player.Push(ProtoDef::PUSH_WORLDPOINTMSG, ground);
}

void Sites::Finish(Player& player) {
  for (Point& record : Records(player)) {
    if (record.level() == kSite) Complete(player, record);
  }
}

// The first flag of the player's alliance among the first buildings, so the choice is the same at
// each call.
std::optional<pb::PushAllianceBuild> Sites::Neglected(Player& player) {
  const int own = Lands::Own(player);
  for (const pb::PushAllianceBuild& building : Lands::FirstBuildings()) {
    if (own > 0 && building.aid() == own && building.buildid() == kFlag) return building;
  }
  return std::nullopt;
}

bool Sites::IsGone(const Player& player, int pointId) {
  const Point* record = Find(player, pointId);
  return record && record->level() == kGone;
}

bool Sites::IsComplete(const Player& player, int pointId) {
  const Point* record = Find(player, pointId);
  return !record || record->level() == kComplete;
}

// Fills in a point from the map; those of other alliances are left alone. Without a record, a fort
// or flag gets the first helper as its leader, and a flag without helpers shows its initial
// strength.
void Sites::Apply(Player& player, Point& point) {
  if (point.allianceid() != Lands::Own(player)) return;
  point.set_rallymaxtroop(kMostTroops);
  point.set_rallymaxarmy(200000);
  point.set_flushtime(kNever);
  const Point* record = Find(player, point.pointid());
  if (!record) {
    if (!NeedsGarrison(point)) return;
    const std::vector<March> helpers = Helpers(player, point, nullptr);
    if (!helpers.empty()) return point.set_marchid(helpers.front().marchid());
    if (point.abuildid() != kFort) point.set_amount(KindOf(point).InitialHp);
    return;
  }
  point.set_level(record->level());
  // While it grows, the client gets the strength at the build time together with that time and the
  // time of completion; otherwise it gets the present strength.
  point.set_amount(record->gatherspeed() > 0 ? record->amount() : StrengthOf(*record, player.now));
  point.set_buildtime(record->buildtime());
  point.set_marchid(record->marchid());
  point.set_superencamptime(record->superencamptime());
  const int64_t missing = KindOf(*record).MaxHp - record->amount();
  if (record->gatherspeed() > 0 && missing > 0) {
    // Rounded up so that the time isn't before the maximum is reached: with 1000 missing and a
    // load of 1000 it takes 125.9 seconds, so 126 are added to the build time.
    const double seconds = std::ceil(static_cast<double>(missing) / Speed(record->gatherspeed()));
    point.set_flushtime(static_cast<int32_t>(record->buildtime() + static_cast<int64_t>(seconds)));
  }
}

pb::AllianceBuildInfo Sites::Describe(Player& player, const pb::PushAllianceBuild& building) {
  enum State { Garrisoned = 1, Built, Repairing, Building };
  pb::AllianceBuildInfo info;
  info.set_pointid(building.pointid());
  info.set_buildid(building.buildid());
  info.set_x(building.x());
  info.set_y(building.y());
  info.set_time(building.time());
  auto point = WorldMapRules::At(player, player.state.serverid(), building.x(), building.y());
  if (!point) return info;
  const Point* record = Find(player, building.pointid());
  // Worked out from the record, because Apply gives a growing point the strength at its build
  // time, which would be too low here.
  const int64_t strength = record ? StrengthOf(*record, player.now) : point->amount();
  info.set_level(point->level());
  info.set_amount(static_cast<int32_t>(strength));
  if (point->level() == kSite) {
    info.set_state(Building);
  } else if (point->marchid() == 0) {
    info.set_state(Built);
  } else {
    info.set_state(strength < KindOf(*point).MaxHp ? Repairing : Garrisoned);
  }
  return info;
}

// ---- garrisons

google::protobuf::RepeatedPtrField<pb::ArmyMsg> Sites::SoldiersOf(Player& player, const March& march) {
  if (march.owneruid() == player.state.gameuid()) return Marches::Soldiers(player, march);
  // Of the level that fits the lord's castle.
  google::protobuf::RepeatedPtrField<pb::ArmyMsg> soldiers;
  // A castle of level 17 gives soldiers of level 5; levels below 3 would give 0 and are raised to
  // 1.
  const int level = std::clamp(march.owner().buildlevel() / 3, 1, 10);
  for (const pb::WorldMarchThumbnail& kind : march.thumbnail()) {
    for (const auto& row : ServerTable<ConfArmy>().dict) {
      if (row.ArmyType != kind.type() || row.Level != level) continue;
      pb::ArmyMsg& army = *soldiers.Add();
      army.set_armyid(row.Id);
      army.set_armynum(kind.num());
    }
  }
  return soldiers;
}

// Returns copies, so a changed team id has to be written to the player's own march separately, as
// Join and SetLeader do.
std::vector<March> Sites::Garrison(Player& player, const Point& building) {
  const auto& marches = player.state.marchs().marchs();
  auto own = std::ranges::find_if(marches, [&](const March& march) { return StandsAt(march, building); });
  const bool isThere = own != marches.end();
  std::vector<March> garrison = Helpers(player, building, isThere ? &*own : nullptr);
  if (isThere) garrison.push_back(*own);
  // Who has come first leads, unless an officer has chosen another.
  const Point* record = Find(player, building.pointid());
  const int64_t leader = record ? record->marchid() : 0;
  // False sorts before true, so the recorded leader comes first and the rest follow by arrival.
  // With no leader recorded, arrival alone decides.
  std::ranges::stable_sort(garrison, {}, [=](const March& march) {
    return std::pair(march.marchid() != leader, march.arrivaltime());
  });
  for (March& march : garrison) {
    // The leader has team id 0, and the others carry his march id.
    march.set_teamid(&march == &garrison.front() ? 0 : garrison.front().marchid());
  }
  return garrison;
}

std::vector<March> Sites::Near(Player& player, int x, int y) {
  constexpr int kNear = 40;
  std::vector<March> marches;
  if (Lands::Own(player) < 1) return marches;
  for (const pb::PushAllianceBuild& building : Lands::Buildings(player)) {
    // Both distances must be below 40, which makes a square: 39 away on both axes is near, 40 on
    // one is not.
    const bool isNear = std::abs(building.x() - x) < kNear && std::abs(building.y() - y) < kNear;
    if (building.aid() != Lands::Own(player) || !isNear) continue;
    auto point = WorldMapRules::At(player, player.state.serverid(), building.x(), building.y());
    if (!point) continue;
    for (March& march : Garrison(player, *point)) {
      if (march.marchid() >= kFirstId) marches.push_back(std::move(march));
    }
  }
  return marches;
}

// State, arrival and target have to be set before Garrison is called: StandsAt finds the march by
// them, and Helpers counts the minutes from its arrival.
void Sites::Join(Player& player, March& march, const Point& target) {
  march.set_marchstate(March::ENCAMPING);
  march.set_arrivaltime(static_cast<int32_t>(player.now));
  *march.mutable_targetpointinfo() = target;
  if (target.allianceid() == Lands::Own(player)) {
    for (const March& other : Garrison(player, target)) {
      if (other.marchid() == march.marchid()) march.set_teamid(other.teamid());
    }
    Count(player, Record(player, target));  // followed from now on
  }
  Marches::Tell(player, march);
  Traces::Tell(player, target);
}

void Sites::SetLeader(Player& player, int x, int y, int64_t marchId) {
  Alliances::NeedManager(player);
  const pb::PushAllianceBuild building = Lands::OwnAt(player, x, y);
  auto point = WorldMapRules::At(player, player.state.serverid(), building.x(), building.y());
  const std::vector<March> garrison = point ? Garrison(player, *point) : std::vector<March>();
  // A missing point gives an empty garrison and is refused here too, so the point has a value in
  // all that follows.
  if (std::ranges::count(garrison, marchId, &March::marchid) == 0)
    throw Refusal("he isn't there", Refusal::Gone);
  // Recorded before Garrison is called again, which then sorts by the new leader and gives out the
  // team ids to match.
  Record(player, *point).set_marchid(marchId);
  for (const March& march : Garrison(player, *point)) {
    if (March* own = Marches::Find(player, march.marchid())) own->set_teamid(march.teamid());
    player.Push(ProtoDef::PUSH_WORLDMARCHRESP, march);
  }
  Traces::Tell(player, *point);
  TellList(player);
}

// The player's own march really turns back. Another member's is only noted as sent back, which
// makes Helpers leave it out from then on, and the client gets a last copy of it as arrived home.
void Sites::Dismiss(Player& player, int64_t marchId) {
  Alliances::NeedManager(player);
  for (const pb::PushAllianceBuild& building : Lands::Buildings(player)) {
    if (building.aid() != Lands::Own(player)) continue;
    auto point = WorldMapRules::At(player, player.state.serverid(), building.x(), building.y());
    const std::vector<March> garrison = point ? Garrison(player, *point) : std::vector<March>();
    auto march = std::ranges::find(garrison, marchId, &March::marchid);
    if (march == garrison.end()) continue;
    if (March* own = Marches::Find(player, marchId)) return Marches::TurnBack(player, *own);
    Rallies::SentBack(player).Add(marchId);
    March gone = *march;
    gone.set_marchstate(March::ARRIVED_HOME);
    player.Push(ProtoDef::PUSH_WORLDMARCHRESP, gone);
    return Traces::Tell(player, *point);
  }
  throw Refusal("he isn't there", Refusal::Gone);
}

void Sites::HoldOut(Player& player, int x, int y) {
  const pb::PushAllianceBuild building = Lands::OwnAt(player, x, y);
  auto point = WorldMapRules::At(player, player.state.serverid(), x, y);
  const std::vector<March> garrison = point ? Garrison(player, *point) : std::vector<March>();
  if (!point || !NeedsGarrison(*point)) throw Refusal("only forts and flags can be held");
  if (garrison.empty() || garrison.front().owneruid() != player.state.gameuid()) {
    throw Refusal("he doesn't lead the garrison");
  }
  // Paid only after every refusal above, so a player who may not hold out loses nothing.
  const int32_t end = PayToHoldOut(player);
  Record(player, *point).set_superencamptime(end);
  Traces::Tell(player, *point);
}

// Charges only if the cost is a pair of numbers; with any other length it is free. The end is
// returned and not stored, which is left to the caller.
int32_t Sites::PayToHoldOut(Player& player) {
  const std::vector<int> cost = NumberList(Parameter("SuperGarrisonCost"));
  if (cost.size() == 2) player.Pay({{cost[0], cost[1]}});
  return static_cast<int32_t>(player.now) + ParameterNumber("SuperGarrisonTime");
}
