// The chests that the alliance has won with the towers of the throne war. Officers give them out.
#include <algorithm>

#include "data/tables/EventTables.h"
#include "net/ProtoDef.h"
#include "proto/ActivityMsg.pb.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/rules/ItemRules.h"
#include "standin/throne/Throne.h"

namespace {

// The bound is inclusive: Give refuses a member only below it, so exactly 5000 points are enough.
constexpr int64_t kLowestScore = 5000;

// All that has been given.
auto& Given(Player& player) {
  // A reference into the kept message, so adding to it or clearing it changes what is stored.
  return *player.Kept<pb::KingWarBoxAppointResp>().mutable_items();
}

int Towers(Player& player) {
  return Throne::TowersOf(player, Alliances::OwnId(player));
}

// In each tier the first number is the reward and the last is how many of it one tower brings.
// With a tier of 7,2 and 3 towers there are 6 chests of reward 7. An id that no tier names gives
// 0, which makes Give refuse it.
int CountOf(Player& player, int rewardId) {
  constexpr int kThroneWar = 4;
  auto* event = ServerTable<ConfEvent>().dict.TryGetValue(kThroneWar);
  for (const std::vector<int>& tier : NumberLists(event ? event->Param2 : "")) {
    if (tier.front() == rewardId) return tier.back() * Towers(player);
  }
  return 0;
}

// For a player in no alliance the message stays at its defaults, but it is still pushed and
// returned.
pb::KingWarBoxAppointResp Tell(Player& player, const pb::EmptyReq&) {
  pb::KingWarBoxAppointResp told;
  if (Alliances::OwnId(player) > 0) {
    told.set_issuccess(1);
    told.set_towernum(Towers(player));
    *told.mutable_items() = Given(player);
    for (const Alliances::Member& member : Alliances::Members(player)) {
      pb::KingWarBoxMemberItem& listed = *told.add_members();
      listed.set_uid(member.uid());
      listed.set_playername(member.nickname());
      listed.set_official(member.rank());
      listed.set_score(Throne::PointsOf(player, member.uid()));
    }
  }
  player.Push(ProtoDef::PUSH_LITTLE_THRONE_BOX_ALLOCATION_INFO, told);
  return told;
}

// Every check comes before the Add, so a refusal leaves the list of given chests as it was.
pb::KingWarBoxAppointItem Give(Player& player, const pb::KingWarBoxAppointExecuteReq& request) {
  Alliances::NeedManager(player);
  const Alliances::Member& member = Alliances::Find(player, request.uid());
  // One member can have as many chests as there are towers: with 3 towers the fourth is refused.
  const auto his =
      std::ranges::count_if(Given(player), [&](auto& item) { return item.uid() == member.uid(); });
  const auto same =
      std::ranges::count_if(Given(player), [&](auto& item) { return item.rewardid() == request.rewardid(); });
  if (Throne::PointsOf(player, member.uid()) < kLowestScore || his >= Towers(player))
    throw Refusal("he can't get a chest");
  if (same >= CountOf(player, request.rewardid())) throw Refusal("no such chest is left");
  pb::KingWarBoxAppointItem& item = *Given(player).Add();
  item.set_uid(member.uid());
  item.set_playername(member.nickname());
  item.set_rewardid(request.rewardid());
  item.set_time(static_cast<int32_t>(player.now));
  // Goods are handed over only when the player himself is chosen. For the others the entry in the
  // list is all that happens.
  if (member.uid() == player.state.gameuid()) player.Give(RewardOf(request.rewardid()));
  return item;
}

// The limits in Give are counted from this list, so entries from a former alliance would use up
// the chests of the next.
const AllianceBeginning none{[](Player& player) { Given(player).Clear(); }};
const Requests requests{
    {ProtoDef::GET_AWARD_ALLOCATION_INFO, Tell},
    {ProtoDef::SEND_ALLOCATION_INFO, Give},
};

}  // namespace
