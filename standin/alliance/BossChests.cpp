// How the alliances fare against the bosses that they call, and the chests that the best of them win.
// Officers give these out on the event's last day.
#include <algorithm>

#include "data/tables/Cells.h"
#include "data/tables/EventWarTables.h"
#include "engine/text/Text.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/rules/ItemRules.h"
#include "standin/world/Bosses.h"

namespace {

using Place = pb::CallBossRankListItem;
using Chests = pb::AllianceBossDistributionInfo;

// Worked out from left to right: uid 1 gives 7919 % 977 = 103, times 40 is 4120, so 5120 in all.
// It depends on the uid alone, so Ranked and Tell show the same hit for a member.
int64_t HitOf(const Alliances::Member& member) {
  return 1000 + member.uid() * 7919 % 977 * 40;
}

// The hardest bosses count most, then the time. The player's alliance has what it has won together with him.
std::vector<Place> Ranked(Player& player, int& own) {
  // The list is built anew on each call and nothing of it is kept. The place of the player's
  // alliance comes back through own.
  std::vector<Place> places;
  for (const Alliances::Record& alliance : Alliances::All(player)) {
    const int id = alliance.allianceid();
    Place place;
    // The results of the other alliances follow from their ids: id 5 gets hardness 2 and time 1200
    // + 39595 % 2400 = 2395, id 1 gets hardness 1 and time 1919.
    place.set_hard(id % 5 == 0 ? 2 : 1);
    place.set_time(1200 + id * 7919 % 2400);
    // This replaces the whole message, so it has to come before the flag, tag and name are set.
    // Without a victory of hardness 1 or more the alliance is left out of the ranking by the next
    // line.
    if (id == Alliances::OwnId(player)) place = Bosses::BestVictory(player);
    if (place.hard() < 1) continue;
    place.set_flag(alliance.flag());
    place.set_tag(alliance.tag());
    place.set_name(alliance.name());
    for (const Alliances::Member& member : Alliances::MembersOf(player, id)) {
      // For the player's alliance the comparison starts from the hit that BestVictory brought.
      // Only a greater hit replaces it, so on a tie the earlier name stays.
      if (HitOf(member) <= place.maxhit()) continue;
      place.set_maxhit(HitOf(member));
      place.set_maxhitplayername(member.nickname());
    }
    places.push_back(place);
  }
  // The hardness is negated so that one ascending sort puts high hardness first and short times
  // first within it: hardness 2 with time 2395 comes before hardness 1 with time 1919. Equal
  // results keep the order of Alliances::All.
  std::ranges::stable_sort(places, {},
                           [](const Place& place) { return std::pair(-place.hard(), place.time()); });
  // Stays 0 if the player is in no alliance or his alliance isn't in the list.
  own = 0;
  for (size_t i = 0; i < places.size(); ++i) {
    places[i].set_index(static_cast<int>(i) + 1);
    // A place carries no alliance id here, so the own one is recognised by its tag.
    const bool isOwn = Alliances::OwnId(player) > 0 && places[i].tag() == Alliances::Own(player).tag();
    if (isOwn) own = places[i].index();
  }
  return places;
}

pb::CallBossRankListResp Ranking(Player& player, const pb::CakkBossRankListReq& request) {
  int own = 0;
  pb::CallBossRankListResp told;
  for (const Place& place : Ranked(player, own)) {
    // Both ends are included and places count from 1, so 1 to 10 gives ten of them. The player's
    // own place is added below even when it lies outside this range.
    if (place.index() >= request.starat() && place.index() <= request.end()) *told.add_ranks() = place;
    if (place.index() == own) *told.mutable_myrank() = place;
  }
  return told;
}

// Won by the alliance's place when the last day has come.
Chests& ChestsOf(Player& player) {
  Chests& chests = player.Kept<Chests>();
  const auto& course = Bosses::Course(player);
  if (player.now < course.rewardtime() || course.endtime() == 0) throw Refusal("the chests aren't won yet");
  // The end time tells which event the kept chests belong to. While it is the same they are
  // returned with the names already written on them; another end time clears them and fills them
  // anew. The place is therefore taken once for each event, and later changes in the ranking don't
  // alter the chests.
  if (chests.finishtime() == course.endtime()) return chests;
  chests.Clear();
  chests.set_finishtime(course.endtime());
  int own = 0;
  // Called only for own; the list itself isn't needed.
  Ranked(player, own);
  for (const auto& row : ServerTable<ConfEventBossAllianceRankReward>().dict) {
    if (row.Rank != own) continue;
    for (std::string_view entry : Text::Split(row.AllianceReward, ';')) {
      const std::vector<std::string_view> cells = Text::Split(entry, ',');
      // The fourth cell is the reward and the fifth the number of chests, so an entry a,b,c,7,2
      // adds two chests of reward 7. Entries with fewer than five cells, or with a count that
      // can't be read, add none.
      const int count = cells.size() > 4 ? Text::Parse<int>(cells[4]).value_or(0) : 0;
      for (int i = 0; i < count; ++i) {
        chests.add_distribution()->set_rewardid(Text::Parse<int>(cells[3]).value_or(0));
      }
    }
  }
  return chests;
}

// Works on a copy: the members are added to the answer and don't get into the kept chests.
Chests Tell(Player& player, const pb::EmptyReq&) {
  Chests told = ChestsOf(player);
  for (const Alliances::Member& member : Alliances::Members(player)) {
    pb::AllianceBossDistributionMemberInfo& listed = *told.add_members();
    listed.set_memberuid(member.uid());
    listed.set_name(member.nickname());
    listed.set_official(member.rank());
    listed.set_hit(HitOf(member));
    listed.set_isdistribution(std::ranges::count(told.distribution(), member.uid(),
                                                 &pb::AllianceBossDistributionItemInfo::uid) > 0);
  }
  return told;
}

// All refusals come before the first change, so a chest is either assigned with both uid and name
// or left alone.
Chests Give(Player& player, const pb::AllianceBossDistributionReq& request) {
  Alliances::NeedManager(player);
  const Alliances::Member& member = Alliances::Find(player, request.targetuid());
  auto& chests = *ChestsOf(player).mutable_distribution();
  // One chest for each member, whatever its reward.
  if (std::ranges::count(chests, member.uid(), &pb::AllianceBossDistributionItemInfo::uid) > 0) {
    throw Refusal("he has one already");
  }
  // A uid of 0 marks a chest that nobody has yet. Chests with the same reward are interchangeable,
  // so the first free one is taken.
  auto free = std::ranges::find_if(
      chests, [&](auto& chest) { return chest.uid() == 0 && chest.rewardid() == request.rewardid(); });
  if (free == chests.end()) throw Refusal("no such chest is left");
  free->set_uid(member.uid());
  free->set_playername(member.nickname());
  const Amounts* reward = RewardRules::Get().rewards.Find(request.rewardid());
  // The reward may be missing from the table, hence the check of the pointer. Only the player's
  // own chest brings him goods.
  if (reward && member.uid() == player.state.gameuid()) player.Give(*reward);
  return Tell(player, {});
}

const Requests requests{{ProtoDef::BOSS_ACTIVITY_RANK_LIST, Ranking},
                        {ProtoDef::BOSS_ACTIVITY_REWARD_ALLOCATION, Tell},
                        {ProtoDef::BOSS_ACTIVITY_REWARD_ALLOCATION_SET, Give}};

}  // namespace

// Gives 0 when the alliance has no place. Each call works out the whole ranking.
int Bosses::PlaceOfAlliance(Player& player) {
  int own = 0;
  Ranked(player, own);
  return own;
}

bool Bosses::HasChests(Player& player) {
  const auto& course = Course(player);
  const bool isLastDay = course.endtime() > 0 && player.now >= course.rewardtime();
  // The conditions on the left keep ChestsOf from being called while it would still refuse, so the
  // question is answered with false instead of a Refusal. When they hold, the call may also fill
  // the chests for this event.
  return isLastDay && Alliances::OwnId(player) > 0 && !ChestsOf(player).distribution().empty();
}
