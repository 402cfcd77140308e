/*
 * Lets a player call bosses to the map, keeps what his rallies do to them, and rewards the damage.
 * A call passes the checks in Place, which spends it and keeps the boss as a map point; Hit then
 * lowers his health until Fall notes the victory and Remove clears him. Times, calls and damage
 * are kept for each event and begin lazily: ProgressOf goes before a change to the damage, because
 * it empties the damage when a round starts. EndRound mails what was left unclaimed and clears the
 * records, so that ProgressOf can begin the next round.
 */
#include "standin/world/Bosses.h"

#include <algorithm>

#include "data/tables/EventWarTables.h"
#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "standin/Events.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/mail/Mails.h"
#include "standin/requests/Missions.h"
#include "standin/rules/ItemRules.h"
#include "standin/world/Map.h"
#include "standin/world/Traces.h"

namespace {

using Point = pb::WorldPointMsg;
using Calls = pb::CallBossInfo;
using Progress = pb::CallBossAttackActivityUIResp;
using Damage = pb::CallBossHurtUIResp;

constexpr int kSide = 2;  // tiles
// The numbers matter outside the enum: they index kNames, come in as the type of a call order, and
// are compared with the Type column of the alliance bosses' table.
enum Type { OfNewcomers, Personal, OfAlliance };
constexpr const char* kNames[] = {"newcomers", "own", "alliance"};  // of what is kept

// Personal and OfAlliance share one event, and with it one Progress and one damage score.
int EventOf(Type type) {
  return type == OfNewcomers ? Bosses::kNewcomersEvent : Bosses::kEvent;
}
// The name is the key for both the Progress and the Damage of an event, which are told apart by
// their message type.
std::string NameOf(int event) {
  return event == Bosses::kNewcomersEvent ? kNames[OfNewcomers] : "bosses";
}

// A cleared point, with a pointid of 0, means that no such boss stands.
Point& Standing(Player& player, Type type) {
  return player.Kept<Point>(kNames[type]);
}

// ---- the events

Damage& DamageOf(Player& player, int event) {
  return player.Kept<Damage>(NameOf(event));
}

// A reached threshold waits until it is claimed.
int CountRewards(Player& player, int event) {
  // With a score of 500 and thresholds of 100 (claimed), 400 and 900, the answer is 1.
  const Damage& damage = DamageOf(player, event);
  return static_cast<int>(std::ranges::count_if(
      damage.infolist(), [&](auto& tier) { return tier.state() == 0 && tier.score() <= damage.score(); }));
}

// Declared ahead because the table below takes its address, while its body needs functions that
// come later.
template<int event, class Table>
void EndRound(Player& player);
const TimedEvent events[]{
    TimedEvent({.id = Bosses::kEvent,
                .waiting = [](Player& player) { return CountRewards(player, Bosses::kEvent); },
                .over = EndRound<Bosses::kEvent, ConfEventBossAllianceDamageReward>}),
    TimedEvent({.id = Bosses::kNewcomersEvent,
                .waiting = [](Player& player) { return CountRewards(player, Bosses::kNewcomersEvent); },
                .over = EndRound<Bosses::kNewcomersEvent, ConfEventNewPlayerDamageReward>})};

template<class Table>
void AddTiers(Damage& damage) {
  // A tier takes the row's Damage as its score, and Claim and EndRound find the row again by that
  // number. Its state stays 0, which means unclaimed.
  for (const auto& row : ServerTable<Table>().dict) damage.add_infolist()->set_score(row.Damage);
}

// Each round begins with a call for everybody. Its last day is for the chests.
Progress& ProgressOf(Player& player, int event) {
  Progress& progress = player.Kept<Progress>(NameOf(event));
  const TimedEvent::Window window = TimedEvent::WindowOf(player, event);
  // A start time other than 0 marks a round that has begun. It is returned as it stands even after
  // its window has closed, until EndRound clears it. Before the window opens the record is empty,
  // with all times at 0.
  if (progress.starttime() != 0 || !window.IsOpen(player.now)) return progress;
  progress.Clear();
  constexpr int kParts = 7;
  progress.set_starttime(static_cast<int32_t>(window.start));
  progress.set_endtime(static_cast<int32_t>(window.end));
  // The last seventh of the round: of 604800 seconds it is the last 86400.
  progress.set_rewardtime(static_cast<int32_t>(window.end - (window.end - window.start) / kParts));
  // The newcomers' event uses the personal part of its own Progress, so this is also the
  // newcomers' first call.
  progress.mutable_personal()->set_calltimes(1);
  progress.mutable_alliance()->set_calltimes(1);
  progress.mutable_alliance()->set_defaultlevel(1);
  // The score and the claimed tiers of an earlier round must not count in this one, so the list is
  // built anew from the table.
  Damage& damage = DamageOf(player, event);
  damage.Clear();
  event == Bosses::kEvent ? AddTiers<ConfEventBossAllianceDamageReward>(damage)
                          : AddTiers<ConfEventNewPlayerDamageReward>(damage);
  // The best victory belongs to the alliance event, so the start of a newcomers' round leaves it
  // alone.
  if (event == Bosses::kEvent) player.Kept<pb::CallBossRankListItem>().Clear();
  return progress;
}

void Remove(Player& player, Type type);

// A boss who still stands goes with the round, so that another can be called.
template<int event, class Table>
void EndRound(Player& player) {
  // This comes before the Progress is cleared: Remove goes through ProgressOf, which would begin a
  // new round if it found an empty record in an open window.
  for (Type type : {OfNewcomers, Personal, OfAlliance}) {
    if (EventOf(type) == event && Standing(player, type).pointid() != 0) Remove(player, type);
  }
  // Taken while the old Progress is still kept, because the next ProgressOf after the clearing may
  // wipe the best victory as well.
  const int place = event == Bosses::kEvent ? Bosses::PlaceOfAlliance(player) : 0;
  // The damage is moved out and emptied in one step, and the rewards are reckoned from the copy.
  const Damage past = std::exchange(DamageOf(player, event), {});
  player.Kept<Progress>(NameOf(event)).Clear();
  Amounts left;
  for (const pb::CallBossHurtInfo& tier : past.infolist()) {
    // Claimed tiers were paid by Claim, and those above the score were not reached. With 500
    // damage and thresholds of 100 (claimed), 400 and 900, the 400 is mailed.
    if (tier.state() != 0 || past.score() < tier.score()) continue;
    for (const auto& row : ServerTable<Table>().dict) {
      if (row.Damage == tier.score()) AddTo(left, RewardOf(row.Reward));
    }
  }
  Mails::SendRewards(player, event, left);
  for (const auto& row : ServerTable<ConfEventBossAllianceRankReward>().dict) {
    // The place is 0 for the newcomers' event and for an alliance without a victory. A player who
    // did no damage gets nothing, however well his alliance is placed.
    if (row.Rank != place || past.score() == 0) continue;
    Mails::SendPrize(player, event, "barbarian_alliances", place, RewardOf(row.PlayerReward));
  }
}

// The reference points into the kept Progress, so changes to it last. Fetching it may begin the
// round.
Calls& CallsOf(Player& player, Type type) {
  Progress& progress = ProgressOf(player, EventOf(type));
  return type == OfAlliance ? *progress.mutable_alliance() : *progress.mutable_personal();
}

// Beasts fill the bars, and a full bar brings a call. In an alliance all hunt.
void Earn(Player& player, Type type, const char* full, int64_t points) {
  // Without this check points would still be added to a round whose window has closed but which
  // EndRound has not yet cleared.
  if (!TimedEvent::IsOpen(player, EventOf(type))) return;
  Calls& calls = CallsOf(player, type);
  // A parameter below 1 counts as 1, which keeps the division valid. With 100 needed, a score of
  // 90 and 150 new points make 240: two calls, and 40 stay in the bar.
  const int64_t need = std::max(ParameterNumber(full), 1), score = calls.score() + points;
  calls.set_calltimes(calls.calltimes() + static_cast<int32_t>(score / need));
  calls.set_score(score % need);
}
// Three beasts bring 30 points to each of the player's own bars and 150 to the alliance's. Both
// events are tried, and Earn drops the one that is not open.
const Missions::Listener hunts{[](Player& player, Missions::Goal goal, int, int64_t beasts) {
  if (goal != Missions::HuntAny) return;
  constexpr int kOwn = 10, kAll = 50;
  Earn(player, OfNewcomers, "EventBossNewPlayer", kOwn * beasts);
  Earn(player, Personal, "EventBossPlayer", kOwn * beasts);
  if (Alliances::OwnId(player) > 0) Earn(player, OfAlliance, "EventBossAlliance", kAll * beasts);
}};

// ---- on the map

bool IsThere(Player& player, Type type) {
  return Standing(player, type).pointid() != 0;
}

// Hands the map copies of the bosses that stand now, so one that was cleared is gone from the
// layer at once.
MapLayer::Points All(Player& player) {
  MapLayer::Points points;
  for (Type type : {OfNewcomers, Personal, OfAlliance}) {
    if (IsThere(player, type)) points.push_back(Standing(player, type));
  }
  return points;
}
const MapLayer layer(All);

void Remove(Player& player, Type type) {
  // The copy is needed because the kept point is cleared before Traces is told which place has
  // changed.
  Point place = Standing(player, type);
  Standing(player, type).Clear();
  // The call that brought him is not given back.
  CallsOf(player, type).clear_bossinfo();
  Traces::Tell(player, place);
}

// The times lie in a different record for each point type. Hit also uses this for bosses that
// other players called.
int LeaveTimeOf(const Point& boss) {
  return boss.pointtype() == Point::ROOKIE_BOSS ? boss.expandinfo().rookieboss().leavetime()
                                                : boss.expandinfo().allianceboss().leavetime();
}
int CallTimeOf(const Point& boss) {
  return boss.pointtype() == Point::ROOKIE_BOSS ? boss.expandinfo().rookieboss().calltime()
                                                : boss.expandinfo().allianceboss().calltime();
}

const Due leave{[](Player& player) {
  for (Type type : {OfNewcomers, Personal, OfAlliance}) {
    if (IsThere(player, type) && player.now >= LeaveTimeOf(Standing(player, type))) Remove(player, type);
  }
}};

// Both kinds of records have the same fields.
template<class Row, class Info>
void Fill(Player& player, const Row& row, Info& info) {
  // A boss without a row of strength gets 1 health, so that the first hit of at least 1 fells him.
  auto* strength = ServerTable<ConfTroopBoss>().dict.TryGetValue(row.BossId);
  const auto health = static_cast<int32_t>(strength ? strength->Hp : 1);
  info.set_itemid(row.Id);
  info.set_bossid(row.BossId);
  info.set_callowneruid(player.state.gameuid());
  info.set_currenthp(health);
  info.set_totalhp(health);
  info.set_calltime(static_cast<int32_t>(player.now));
  info.set_leavetime(static_cast<int32_t>(player.now + row.RefreshTime));
}

void Place(Player& player, Type type, int level, const pb::PointMsg& tile) {
  const Progress& progress = ProgressOf(player, EventOf(type));
  // Newcomers may call until the very end, the others until the day of the chests. Before a round
  // begins both times are 0, so the call is refused then too.
  const int64_t end = type == OfNewcomers ? progress.endtime() : progress.rewardtime();
  if (player.now >= end) throw Refusal("the event is over", Refusal::Gone);
  Calls& calls = CallsOf(player, type);
  // This holds for the newcomers' boss as well, since the owner below is given the alliance's id,
  // tag and name.
  if (Alliances::OwnId(player) < 1) throw Refusal("no alliance");
  if (IsThere(player, type)) throw Refusal("he is there already");
  if (calls.calltimes() < 1) throw Refusal("no calls are left");
  if (type == OfAlliance) Alliances::NeedManager(player);
  // The refusals come before anything kept is changed. The one for a missing row, further down,
  // still leaves only the local point half filled.
  if (!WorldMapRules::IsFree(player, tile.x(), tile.y(), kSide)) throw Refusal("the place is taken");

  Point boss;
  // The id is the column times the map's width plus the row, and Hit recognises the boss by it.
  boss.set_pointid(tile.x() * WorldMapRules::kTiles + tile.y());
  *boss.mutable_point() = tile;
  boss.mutable_point()->set_k(player.state.serverid());
  boss.set_k(player.state.serverid());
  boss.set_width(kSide);
  boss.set_height(kSide);
  *boss.mutable_owner() = WorldMapRules::OwnCity(player).owner();
  const auto& own = Alliances::Own(player);
  boss.mutable_owner()->set_aid(own.allianceid());
  boss.mutable_owner()->set_tag(own.tag());
  boss.mutable_owner()->set_alliancename(own.name());
  boss.set_allianceid(own.allianceid());
  if (type == OfNewcomers) {
    boss.set_pointtype(Point::ROOKIE_BOSS);
    // The newcomers' boss has no levels: the first row of the table is taken, as in Bosses::Of.
    Fill(player, *ServerTable<ConfEventBossNewPlayer>().dict.begin(),
         *boss.mutable_expandinfo()->mutable_rookieboss());
  } else {
    const auto& rows = ServerTable<ConfEventBossAlliance>().dict;
    auto row = std::ranges::find_if(rows, [&](auto& one) { return one.Type == type && one.Level == level; });
    if (row == rows.end()) throw Refusal("no such boss");
    boss.set_pointtype(Point::ALLIANCE_BOSS);
    auto& info = *boss.mutable_expandinfo()->mutable_allianceboss();
    Fill(player, *row, info);
    info.set_type(type);
    info.set_level(level);
    // The level called last becomes the one that the alliance is offered next time.
    if (type == OfAlliance) calls.set_defaultlevel(level);
  }
  // The call is spent here, after the last refusal.
  calls.set_calltimes(calls.calltimes() - 1);
  *calls.mutable_bossinfo()->mutable_point() = boss.point();
  calls.mutable_bossinfo()->set_pointid(boss.pointid());
  calls.mutable_bossinfo()->set_endtime(LeaveTimeOf(boss));
  calls.mutable_bossinfo()->set_uid(player.state.gameuid());
  Standing(player, type) = boss;
  Traces::Tell(player, boss);
}

void Fall(Player& player, Type type, const Point& boss) {
  Calls& calls = CallsOf(player, type);
  // At least 1 second, because a maxkill of 0 stands for no victory yet.
  const auto seconds = static_cast<int>(std::max<int64_t>(player.now - CallTimeOf(boss), 1));
  // Despite its name it holds the shortest time: after 300 seconds a victory in 240 makes it 240,
  // and one in 400 changes nothing.
  calls.set_maxkill(calls.maxkill() > 0 ? std::min(calls.maxkill(), seconds) : seconds);
  if (type == OfAlliance) {
    pb::CallBossRankListItem& best = player.Kept<pb::CallBossRankListItem>();
    const int level = boss.expandinfo().allianceboss().level();
    // The harder level wins whatever the time, and the time decides between equals. Level 3 in 500
    // seconds gives way to level 4 in 900, but not to level 3 in 600.
    if (level > best.hard() || (level == best.hard() && seconds < best.time())) {
      best.set_hard(level);
      best.set_time(seconds);
    }
  }
  Remove(player, type);
}

// ---- requests

pb::CallBossAttackActivityUIResp Info(Player& player, const pb::EmptyReq&) {
  // A copy, so that hiding the alliance's part from a player without one leaves the kept record
  // whole.
  Progress told = ProgressOf(player, Bosses::kEvent);
  if (Alliances::OwnId(player) < 1) told.clear_alliance();
  told.set_isallowhurtreward(CountRewards(player, Bosses::kEvent) > 0);
  told.set_isallowdistribution(Bosses::HasChests(player));
  return told;
}

// With room around him, for he is large.
pb::PointMsg PlaceNear(Player& player) {
  // A square of 2 + 2 * 2 = 6 tiles is looked for, and the boss goes 2 tiles in from its corner. A
  // square found at (100, 50) puts him at (102, 52).
  constexpr int kAway = 6, kRoom = 2;  // tiles
  auto place =
      WorldMapRules::FreeNear(player, player.state.x() + kAway, player.state.y() - kAway, kSide + 2 * kRoom);
  if (!place) throw Refusal("no room is left here", Refusal::NoRoom);
  place->set_x(place->x() + kRoom);
  place->set_y(place->y() + kRoom);
  return *place;
}
pb::PointMsg Propose(Player& player, const pb::Int32Req& request) {
  // Refused already here, before a place is chosen. Place asks again, since a call can come
  // without a proposal.
  if (request.param() == OfAlliance) Alliances::NeedManager(player);
  return PlaceNear(player);
}

pb::EmptyResp Call(Player& player, const pb::CallBossCallBossReq& order) {
  // The cast below relies on this check. Newcomers have their own request, so their type is
  // refused here.
  if (order.type() != Personal && order.type() != OfAlliance) throw Refusal("no such boss");
  Place(player, static_cast<Type>(order.type()), order.level(), order.point());
  return {};
}

template<int event>
Damage Tell(Player& player, const pb::EmptyReq&) {
  // Called for its effect: if a round begins now, the list is filled before it is sent.
  ProgressOf(player, event);
  return DamageOf(player, event);
}

template<int event, class Table>
Damage Claim(Player& player, const pb::Int32Req& request) {
  ProgressOf(player, event);
  Damage& damage = DamageOf(player, event);
  // The request names the tier by its threshold, which must be found both in the kept list and in
  // the table.
  auto tier = std::ranges::find(*damage.mutable_infolist(), request.param(), &pb::CallBossHurtInfo::score);
  const auto& rows = ServerTable<Table>().dict;
  auto row = std::ranges::find_if(rows, [&](auto& one) { return one.Damage == request.param(); });
  if (tier == damage.infolist().end() || row == rows.end()) throw Refusal("no such reward");
  if (tier->state() != 0 || damage.score() < tier->score()) throw Refusal("there is nothing to claim");
  // Marked before the copy is made, so that the answer shows the tier as claimed. The reward goes
  // into the copy alone and is not kept.
  tier->set_state(1);
  Damage told = damage;
  if (auto* reward = RewardRules::Get().rewards.Find(row->Reward)) {
    *told.mutable_reward() = player.Reward(*reward);
  }
  return told;
}

// The client expects another message here, so the fields are carried over one by one from the
// personal part.
pb::RookieBossActivityUIResp NewcomersInfo(Player& player, const pb::EmptyReq&) {
  const Calls& calls = CallsOf(player, OfNewcomers);
  pb::RookieBossActivityUIResp told;
  told.mutable_personal()->set_maxkill(calls.maxkill());
  told.mutable_personal()->set_score(calls.score());
  told.mutable_personal()->set_calltimes(calls.calltimes());
  if (calls.has_bossinfo())
    *told.mutable_personal()->mutable_bossinfo()->mutable_point() = calls.bossinfo().point();
  told.set_isallowhurtreward(CountRewards(player, Bosses::kNewcomersEvent) > 0);
  return told;
}
pb::PointMsg ProposeToNewcomer(Player& player, const pb::EmptyReq&) {
  return PlaceNear(player);
}
pb::EmptyResp CallNewcomers(Player& player, const pb::PointMsg& tile) {
  // The level is not read for newcomers.
  Place(player, OfNewcomers, 0, tile);
  return {};
}

const Requests requests{
    {ProtoDef::BOSS_ACTIVITY_UI_INFO, Info},
    {ProtoDef::BOSS_ACTIVITY_BOSS_POS, Propose},
    {ProtoDef::BOSS_ACTIVITY_CALL_BOSS, Call},
    {ProtoDef::BOSS_ACTIVITY_REWARD_LIST, Tell<Bosses::kEvent>},
    {ProtoDef::BOSS_ACTIVITY_GET_REWARD, Claim<Bosses::kEvent, ConfEventBossAllianceDamageReward>},
    {ProtoDef::NEWBIEBOSS_ACTIVITY_UI_INFO, NewcomersInfo},
    {ProtoDef::NEWBIEBOSS_ACTIVITY_BOSS_POS, ProposeToNewcomer},
    {ProtoDef::NEWBIEBOSS_ACTIVITY_CALL_BOSS, CallNewcomers},
    {ProtoDef::NEWBIEBOSS_ACTIVITY_REWARD_LIST, Tell<Bosses::kNewcomersEvent>},
    {ProtoDef::NEWBIEBOSS_ACTIVITY_GET_REWARD,
     Claim<Bosses::kNewcomersEvent, ConfEventNewPlayerDamageReward>},
};

}  // namespace

Bosses::Facts Bosses::Of(const Point& boss) {
  // Without a row the ids stay 0, but the health is still told, as Hit needs it.
  auto facts = [](auto* row, const auto& info) {
    const int64_t health = info.currenthp(), whole = info.totalhp();
    return row ? Facts{row->Id, row->Name, row->Reward, health, whole}
               : Facts{.health = health, .whole = whole};
  };
  if (boss.pointtype() == Point::ROOKIE_BOSS) {
    const auto& rows = ServerTable<ConfEventBossNewPlayer>().dict;
    return facts(rows.empty() ? nullptr : &*rows.begin(), boss.expandinfo().rookieboss());
  }
  const auto& info = boss.expandinfo().allianceboss();
  // The itemid is the row's Id, as Fill wrote it.
  return facts(ServerTable<ConfEventBossAlliance>().dict.TryGetValue(info.itemid()), info);
}

void Bosses::Hit(Player& player, const Point& boss, int64_t damage) {
  for (Type type : {OfNewcomers, Personal, OfAlliance}) {
    if (!IsThere(player, type) || Standing(player, type).pointid() != boss.pointid()) continue;
    // Must come before the damage is added: a round that begins here empties the score.
    ProgressOf(player, EventOf(type));
    Damage& done = DamageOf(player, EventOf(type));
    // The whole blow counts, even beyond what he had left: 500 damage to a boss with 300 health
    // adds 500.
    done.set_score(done.score() + damage);
    TimedEvent::Announce(player);  // something may wait there now
    Point& standing = Standing(player, type);
    // Reckoned from the kept point and not from the one passed in, whose health may be older.
    const auto left = static_cast<int32_t>(Of(standing).health - damage);
    if (left <= 0) return Fall(player, type, boss);
    type == OfNewcomers ? standing.mutable_expandinfo()->mutable_rookieboss()->set_currenthp(left)
                        : standing.mutable_expandinfo()->mutable_allianceboss()->set_currenthp(left);
    return Traces::Tell(player, standing);
  }
  // Leaves a trace with the damage for the seconds that he would still stay; the player's own
  // score does not change.
  Traces::Leave(player, boss, damage, static_cast<int>(LeaveTimeOf(boss) - player.now));  // somebody else's
}

const pb::CallBossAttackActivityUIResp& Bosses::Course(Player& player) {
  return ProgressOf(player, kEvent);
}

const pb::CallBossRankListItem& Bosses::BestVictory(Player& player) {
  // If a new round begins here, the best victory of the last one is cleared before it is read.
  ProgressOf(player, kEvent);
  return player.Kept<pb::CallBossRankListItem>();
}
