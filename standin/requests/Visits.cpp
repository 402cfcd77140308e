// The event of those who are lost on the map: each visit brings points, which open chests.
#include <algorithm>

#include "data/tables/Cells.h"
#include "data/tables/EventTables.h"
#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "standin/Events.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Lords.h"
#include "standin/mail/Mails.h"
#include "standin/requests/Missions.h"
#include "standin/requests/States.h"
#include "standin/rules/ItemRules.h"

namespace {

constexpr int kEvent = 1400011;
constexpr int kBox = 1;  // the other rewards are buffs, which last as long as the event
// The state is kept as the value of a chest's entry. Closed has to stay 0, since Course sets only
// the key of a new entry and an unset number reads as 0.
enum Chest : int { Closed, Ready, Opened };

// The player's score and chests in this round. The chests are entered at the first call, one for
// each row of the table, so the other methods come here and needn't care whether the round has
// begun for him.
pb::NpcVisitActivityUIResp& Course(Player& player) {
  auto& course = player.Kept<pb::NpcVisitActivityUIResp>();
  // Any entry means that the list is set up. After EndRound has emptied it, the next call fills it
  // anew.
  if (course.rewardinfos_size() > 0) return course;
  for (const ConfEventNpc::Item& row : ServerTable<ConfEventNpc>().dict) {
    course.add_rewardinfos()->set_key(row.Id);
  }
  return course;
}

int CountChests(Player& player) {
  return static_cast<int>(
      std::ranges::count(Course(player).rewardinfos(), Ready, &pb::Key2ValueInt32::value));
}
void EndRound(Player& player);
const TimedEvent event{{.id = kEvent, .waiting = CountChests, .over = EndRound}};

void Count(Player& player, Missions::Goal goal, int npc, int64_t) {
  auto* row = ServerTable<ConfMapNpc>().dict.TryGetValue(npc);
  // Other goals, unknown visitors and visits outside the event bring no points.
  if (goal != Missions::VisitNpc || !row || !TimedEvent::IsOpen(player, kEvent)) return;
  auto& course = Course(player);
  // A visit is worth the energy it costs, so dearer visits bring the chests sooner.
  course.set_totalscore(course.totalscore() + row->EnergyCost);
  for (pb::Key2ValueInt32& chest : *course.mutable_rewardinfos()) {
    auto* reward = ServerTable<ConfEventNpc>().dict.TryGetValue(chest.key());
    // Only a closed chest becomes ready, or an opened one could be opened again at the next visit.
    // With Unlock at 50, a score of 45 and a visit worth 10, the score is 55 and the chest is
    // ready. One visit can ready several.
    if (chest.value() == Closed && reward && course.totalscore() >= reward->Unlock) chest.set_value(Ready);
  }
  TimedEvent::Announce(player);
}
const Missions::Listener deeds{Count};

pb::NpcVisitActivityUIResp Tell(Player& player, const pb::EmptyReq&) {
  return Course(player);
}

pb::EmptyResp Open(Player& player, const pb::Int32Req& request) {
  auto& chests = *Course(player).mutable_rewardinfos();
  auto chest = std::ranges::find(chests, request.param(), &pb::Key2ValueInt32::key);
  auto* row = ServerTable<ConfEventNpc>().dict.TryGetValue(request.param());
  // Refuses an unknown chest, one whose row is gone, one not yet earned and one already opened.
  if (chest == chests.end() || !row || chest->value() != Ready) throw Refusal("there is nothing to open");
  chest->set_value(Opened);
  const std::vector<int> reward = NumberList(row->Reward);
  if (row->RewardType == kBox) {
    player.Give(RewardOf(reward[0]));
  } else {
    // The buff gets the seconds left in the event's window: with the end at 5000 and now at 2000,
    // that is 3000. Here Reward must hold two numbers, while a box needs one.
    States::Extend(player, reward[0], reward[1], TimedEvent::WindowOf(player, kEvent).end - player.now);
  }
  TimedEvent::Announce(player);
  return {};
}

// The whole list, not cut, because EndRound has to find the player's place even beyond the
// hundredth.
pb::NpcVisitRanklistResp Ranked(Player& player) {
  pb::NpcVisitRanklistResp reply;
  reply.set_myscore(Course(player).totalscore());
  auto& places = *reply.mutable_ranks();
  using Place = pb::RallyBossAttackRankListItem;
  for (const Lord& lord : Lord::All(player)) {
    // Without points he isn't listed, and so gets no prize for a place at the end either.
    if (lord.isPlayer && reply.myscore() == 0) continue;
    Place& place = *places.Add();
    place.set_uid(lord.member.uid());
    place.set_name(lord.member.nickname());
    place.set_aid(lord.alliance.allianceid());
    place.set_tag(lord.alliance.tag());
    // The score of the other lords is derived from their luck, not from visits, and is a multiple
    // of 5.
    place.set_score(lord.isPlayer ? reply.myscore() : lord.Luck(97) * 5);
  }
  PutInOrder(places, &Place::score, &Place::set_index);
  return reply;
}

pb::NpcVisitRanklistResp Ranking(Player& player, const pb::EmptyReq&) {
  constexpr int kListed = 100;
  pb::NpcVisitRanklistResp reply = Ranked(player);
  auto& places = *reply.mutable_ranks();
  // Cut only after Ranked has put the places in order, so the first hundred remain.
  if (places.size() > kListed) places.DeleteSubrange(kListed, places.size() - kListed);
  return reply;
}

void EndRound(Player& player) {
  // The ranking must be made before the next line empties the course, since his score is read from
  // there.
  const pb::NpcVisitRanklistResp ranking = Ranked(player);
  const pb::NpcVisitActivityUIResp past = std::exchange(Course(player), {});
  Amounts left;
  for (const pb::Key2ValueInt32& chest : past.rewardinfos()) {
    auto* row = ServerTable<ConfEventNpc>().dict.TryGetValue(chest.key());
    // Boxes he earned but didn't open are mailed. Buffs are left out, as they would last only as
    // long as the event.
    if (chest.value() == Ready && row && row->RewardType == kBox) {
      AddTo(left, RewardOf(NumberList(row->Reward)[0]));
    }
  }
  Mails::SendRewards(player, kEvent, left);
  for (const auto& place : ranking.ranks()) {
    // Only the player's own place is rewarded; the other lords are passed over.
    if (place.uid() != player.state.gameuid()) continue;
    const Amounts prize = PrizeOf<ConfEventNpcRank>(place.index(), [](auto&) { return true; });
    Mails::SendPrize(player, kEvent, "common.rank.title", place.index(), prize);
  }
}

const Requests requests{{ProtoDef::VISIT_NPC_OPEN_UI, Tell},
                        {ProtoDef::VISIT_NPC_OPEN_BOX, Open},
                        {ProtoDef::VISIT_NPC_RANK, Ranking}};

}  // namespace
