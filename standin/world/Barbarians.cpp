// The invasion of the barbarians: called by an officer, they come in waves, each at the player's city.
// Whoever holds them off wins points, and so do the other members of his alliance.
#include <algorithm>

#include "data/tables/Cells.h"
#include "data/tables/EventWarTables.h"
#include "net/ProtoDef.h"
#include "standin/Events.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/alliance/Lords.h"
#include "standin/mail/Mails.h"
#include "standin/mail/MarchReports.h"
#include "standin/rules/ItemRules.h"
#include "standin/rules/TroopRules.h"
#include "standin/world/Legs.h"
#include "standin/world/Lookout.h"
#include "standin/world/Map.h"
#include "standin/world/Raids.h"

namespace {

using March = pb::WorldMarchResp;
using Info = pb::RallyBossAttackActivityUIResp;
// The last invasion: `rankType` is its level, `start` when it began, `step` how many of its waves are over.
using Course = pb::RallyBossAttackRankListReq;

constexpr int kEvent = 1400012;
// The waves set out at 0, 60, 120, 180 and 240 seconds and arrive 90 later. As the way is longer
// than the pause between them, two can be on the road at once.
constexpr int kWaves = 5, kEvery = 60, kWay = 90;  // seconds between them, and on their way

void EndRound(Player& player);
const TimedEvent event{{.id = kEvent, .over = EndRound}};

// Every second wave is one row stronger: level 3 meets the rows 2, 2, 3, 3 and 4, counted from 0.
// Beyond the end of the table the last row is used again.
const ConfEventGangMonster::Item& GangOf(const Course& course, int wave) {
  const auto& rows = ServerTable<ConfEventGangMonster>().dict;
  const int place = std::clamp(course.ranktype() - 1 + wave / 2, 0, static_cast<int>(rows.size()) - 1);
  return *(rows.begin() + place);
}

// A copy of the player's city without its owner and type, moved 25 tiles to the side. Near the
// edge it goes the other way so as not to leave the map: from x 100 to 75, but from x 10 to 35.
pb::WorldPointMsg Camp(const Player& player) {
  constexpr int kFar = 25;
  pb::WorldPointMsg camp = WorldMapRules::OwnCity(player);
  camp.clear_owner();
  camp.set_pointtype(pb::WorldPointMsg::NONE);
  const int x = camp.point().x();
  camp.mutable_point()->set_x(x > kFar ? x - kFar : x + kFar);
  return camp;
}

// The marches aren't kept, but worked out from the course at each look. Begin must therefore have
// set course and flag before the lookout is told.
void Look(Player& player, Lookout::Marches& seen) {
  constexpr int64_t kFirstId = int64_t{1} << 49;
  if (player.Kept<Info>().openflag() == 0) return;
  const Course& course = player.Kept<Course>();
  // From the first wave not yet fought to the last that has set out: after 70 seconds these are
  // waves 0 and 1. Go raises the step, and with that a wave disappears from here.
  for (int wave = course.step(); wave < kWaves && course.start() + wave * kEvery <= player.now; ++wave) {
    const ConfEventGangMonster::Item& gang = GangOf(course, wave);
    const pb::WorldPointMsg own = WorldMapRules::OwnCity(player);
    March& march = seen.emplace_back();
    // The same wave gets the same id at each look, and another start gives other ids. They begin
    // at half the number from which the garrisons of the throne count, too far below to meet them.
    march.set_marchid(kFirstId + int64_t{course.start()} * kWaves + wave);
    march.set_type(March::RALLY_BOSS_ATTACK);
    march.set_owneruid(gang.Id);
    march.mutable_owner()->set_uid(gang.Id);
    march.set_targetuid(own.owner().uid());
    *march.mutable_targetpointinfo() = own;
    march.set_totalarmy(gang.TroopAmount);
    SetOut(march, March::MARCHING, PlaceOf(Camp(player)), PlaceOf(own), course.start() + wave * kEvery, kWay);
  }
}
const Lookout lookout(Look);

// Both scores must reach the row. Fight uses the count as an index, which holds because the rows
// rise: those reached are the first ones in the table.
int CountRewards(const Info& info) {
  return static_cast<int>(std::ranges::count_if(ServerTable<ConfEventGangReward>().dict, [&](auto& row) {
    return info.myscore() >= row.Score && info.alliancescore() >= row.AllianceScore;
  }));
}

// Fights the wave that `step` points to, so it must run before Go raises it.
void Fight(Player& player, const Course& course) {
  const ConfEventGangMonster::Item& gang = GangOf(course, course.step());
  constexpr int kFirstSoldier = 1020100;
  const auto* level = ServerTable<ConfEventGangDifficulty>().dict.TryGetValue(course.ranktype());
  const std::vector<int> health = NumberList(level ? level->EffectBuff : "");  // the buff, and its 1/10,000
  // The second number is in ten-thousandths: 2500 makes 0.25 and so 1.25 times the power. Without
  // a buff the gang fights with its plain strength.
  const double more = health.size() > 1 ? health[1] / 10000.0 : 0;
  const auto stand =
      Raids::Defend(player, (1 + more) * TroopRules::PowerOf(kFirstSoldier + gang.Level, gang.TroopAmount));
  const int64_t defeated = MarchReports::HoldOff(player, gang.Id, course.ranktype(), stand);

  Info& info = player.Kept<Info>();
  const int before = CountRewards(info);
  const float points = static_cast<float>(gang.EventScore) * (level ? level->ScoreRate : 1);
  // The share of the gang that was defeated: of 1500 points, 800 out of 1000 soldiers bring 1200.
  // The lower bound of 1 keeps an empty gang from dividing by zero.
  const auto own =
      static_cast<int64_t>(points * static_cast<float>(defeated) /
                           static_cast<float>(std::max(gang.TroopAmount, 1)));  // as the report tells
  info.set_myscore(info.myscore() + own);
  // The other members are taken to earn half the full points each, however the player fared: with
  // 1500 points and 10 others that is 7500 on top of his own.
  info.set_alliancescore(info.alliancescore() + own +
                         static_cast<int64_t>(points / 2) * std::ssize(Alliances::Others(player)));
  // The best score is kept beyond the round, as Begin decides by it which levels are open.
  info.set_maxscore(std::max(info.maxscore(), info.alliancescore()));
  const auto& rewards = ServerTable<ConfEventGangReward>().dict;
  // Counted before and after the points were added, so the goals reached by this very fight are
  // paid, and those from before aren't paid again.
  for (int i = before; i < CountRewards(info); ++i) {
    Mails::SendRewards(player, kEvent, RewardOf((rewards.begin() + i)->Reward), Mails::Earned);
  }
}

void Go(Player& player) {
  Info& info = player.Kept<Info>();
  if (info.openflag() == 0) return;
  Course& course = player.Kept<Course>();
  // A loop, because several waves may be due after an absence. They are fought in order, wave 2
  // being due 2 * 60 + 90 = 210 seconds after the start.
  while (course.step() < kWaves && course.start() + course.step() * kEvery + kWay <= player.now) {
    Fight(player, course);
    course.set_step(course.step() + 1);
  }
  if (course.step() < kWaves) return;
  // Cleared once the fifth wave is over, which lets Begin call the next invasion.
  info.clear_openflag();
  info.clear_endtime();
}
const Due due(Go);

// ---- requests

Info Tell(Player& player, const pb::EmptyReq&) {
  return player.Kept<Info>();
}

pb::PointMsg Begin(Player& player, const pb::Int32Req& request) {
  Alliances::NeedManager(player);
  Info& info = player.Kept<Info>();
  const auto* level = ServerTable<ConfEventGangDifficulty>().dict.TryGetValue(request.param());
  // Everything is checked before the course is touched, so a refusal leaves a running invasion as
  // it is.
  if (!TimedEvent::IsOpen(player, kEvent) || info.openflag() != 0) throw Refusal("not now");
  if (!level || level->ScoreRequire > info.maxscore()) throw Refusal("the alliance isn't that far");
  Course& course = player.Kept<Course>();
  course.Clear();
  course.set_ranktype(request.param());
  course.set_start(static_cast<int32_t>(player.now));
  info.set_openflag(1);
  // 4 * 60 + 90 = 330 seconds after the start, the moment at which Go fights the last wave.
  info.set_endtime(course.start() + (kWaves - 1) * kEvery + kWay);
  Lookout::Tell(player);
  const pb::WorldPointMsg camp = Camp(player);
  pb::PointMsg place;
  place.set_x(camp.point().x());
  place.set_y(camp.point().y());
  place.set_k(camp.k());
  return place;
}

// The numbers come from the request and are also compared with the type of the rows in
// ConfEventGangRank, so they can't be changed here alone.
enum Ranking { Players = 1, AllAlliances };

pb::RallyBossAttackRankListResp Ranked(Player& player, int ranking) {
  const Info& info = player.Kept<Info>();
  pb::RallyBossAttackRankListResp told;
  told.set_ranktype(ranking);
  told.set_myscore(ranking == Players ? info.myscore() : info.alliancescore());
  auto& places = *told.mutable_ranks();
  auto add = [&](const Alliances::Record& alliance, int64_t score) -> pb::RallyBossAttackRankListItem& {
    pb::RallyBossAttackRankListItem& place = *places.Add();
    place.set_aid(alliance.allianceid());
    place.set_alliancename(alliance.name());
    place.set_tag(alliance.tag());
    place.set_score(score);
    return place;
  };
  if (ranking == Players) {
    for (const Lord& lord : Lord::All(player)) {
      if (lord.alliance.allianceid() == 0) continue;  // only alliances are invaded
      // The others have no kept points. Theirs are worked out from the lord himself, while the
      // player has his real ones.
      auto& place = add(lord.alliance, lord.isPlayer ? info.myscore() : lord.Luck(97) * 20);
      place.set_uid(lord.member.uid());
      place.set_name(lord.member.nickname());
      place.set_head(lord.member.photo());
      place.set_headskin(lord.member.headskin());
    }
  } else {
    for (const Alliances::Record& alliance : Alliances::All(player)) {
      const bool isOwn = alliance.allianceid() == Alliances::OwnId(player);
      // Made up from the id, so it is the same each time: id 5 gives 39595 % 97 = 19, and 19 * 400
      // = 7600. It can't go beyond 96 * 400 = 38400.
      auto& place = add(alliance, isOwn ? told.myscore() : alliance.allianceid() * 7919 % 97 * 400);
      place.set_name(alliance.leadername());
      place.set_headurl(alliance.flag());
    }
  }
  using Place = pb::RallyBossAttackRankListItem;
  PutInOrder(places, &Place::score, &Place::set_index);
  return told;
}

pb::EmptyResp Rank(Player& player, const pb::RallyBossAttackRankListReq& request) {
  pb::RallyBossAttackRankListResp told = Ranked(player, request.ranktype());
  auto& places = *told.mutable_ranks();
  // Here `step` is how many places are wanted from the top. Cutting comes after the ordering, and
  // the score of the player in the head of the message stays even if his row is cut off.
  if (places.size() > request.step()) places.DeleteSubrange(request.step(), places.size() - request.step());
  player.Push(ProtoDef::PUSH_RALLY_BOSS_ATTACK_RANKLIST, told);
  return {};
}

// Points belong to a round; what they have opened stays.
void EndRound(Player& player) {
  const bool tookPart = player.Kept<Info>().myscore() > 0;
  // Both rankings must be made before the points are cleared, since they read them. The best score
  // isn't cleared, so the levels stay open.
  const auto players = Ranked(player, Players), alliances = Ranked(player, AllAlliances);
  player.Kept<Info>().clear_myscore();
  player.Kept<Info>().clear_alliancescore();
  // Points of his own are what counts; without them there is no prize for the alliance's place
  // either, but the scores have been cleared all the same.
  if (!tookPart) return;
  auto send = [&](const auto& ranking, const char* name, auto isOwn) {
    auto own = std::ranges::find_if(ranking.ranks(), isOwn);
    // A player without an alliance isn't in the lists and gets no mail.
    if (own == ranking.ranks().end()) return;
    const Amounts prize =
        PrizeOf<ConfEventGangRank>(own->index(), [&](auto& row) { return row.Type == ranking.ranktype(); });
    Mails::SendPrize(player, kEvent, name, own->index(), prize);
  };
  send(players, "barbarian_players", [&](auto& one) { return one.uid() == player.state.gameuid(); });
  send(alliances, "barbarian_alliances", [&](auto& one) { return one.aid() == Alliances::OwnId(player); });
}

const Requests requests{{ProtoDef::C2S_GetSavageInfo, Tell},
                        {ProtoDef::C2S_StartSavage, Begin},
                        {ProtoDef::C2S_GetSavageRankListInfo, Rank}};

}  // namespace
