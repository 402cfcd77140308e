// Who has donated how much today, this week and in all. The others give whenever they are there.
#include <algorithm>

#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/alliance/Alliances.h"

namespace {

using Member = Alliances::Member;

constexpr int kHonour = 1000010;
// The values are those that a request carries as its type.
enum Kind { Today = 1, ThisWeek, InAll };

// The player's own, behind the number of the day or week that they are of.
pb::LongPairMsg& Own(Player& player, int kind) {
  // Day 0 was a Thursday. Sunday, day 3, gives 6 / 7 = 0 and Monday, day 4, gives 7 / 7 = 1, so
  // the week changes between them.
  const int64_t day = player.now / 86400, week = (day + 3) / 7;  // from Monday on
  const int64_t period = kind == Today ? day : kind == ThisWeek ? week : 0;
  pb::LongPairMsg& own = player.Kept<pb::LongPairMsg>("donated " + std::to_string(kind));
  // A counter of a past period is reset when it is next touched, so nothing has to run at
  // midnight. The total has period 0, which doesn't change, so it isn't reset here.
  if (own.id() != period) own = Plain::Pair(period, 0);
  return own;
}

pb::AlliacneRankInfo Listed(Player& player, const Member& member, int kind) {
  const bool isOwn = member.uid() == player.state.gameuid();
  // From 0 to 2000 in steps of 50. For uid 1 it is 7919 % 41 * 50 = 300, which makes 1500 for the
  // week and 10100 in all.
  const int64_t daily = member.uid() * 7919 % 41 * 50;
  constexpr int kDay = 86400;
  // Both times are cut to whole days since the epoch, so today begins at midnight UTC, as it does
  // in Own.
  const bool wasHereToday = member.online() || member.lastoutline() / kDay == player.now / kDay;
  const int64_t today = wasHereToday ? daily : 0;
  const int64_t others = kind == Today ? today : kind == ThisWeek ? daily * 4 + 300 : daily * 25 + 2600;
  pb::AlliacneRankInfo info;
  info.set_uid(member.uid());
  info.set_head(member.photo());
  info.set_headskin(member.headskin());
  info.set_name(member.nickname());
  info.set_arank(member.rank());
  info.set_donate(isOwn ? Own(player, kind).val() : others);
  info.set_honor(isOwn ? player.Count(kHonour) : others / 2);
  info.set_online(member.online());
  info.set_lastoutline(member.lastoutline());
  info.set_x(member.x());
  info.set_y(member.y());
  return info;
}

pb::GetAllianceRankResp Rank(Player& player, const pb::GetAllianceRankReq& request) {
  pb::GetAllianceRankResp reply;
  reply.set_type(request.type());
  reply.set_changeleader(Alliances::IsLeaderGone(player));
  const int own = Alliances::Own(player).allianceid();
  for (const Member& member : Alliances::MembersOf(player, own)) {
    *reply.add_infos() = Listed(player, member, request.type());
    if (member.rank() == Alliances::R51) *reply.mutable_memberr51() = member;
    if (member.rank() == Alliances::R52) *reply.mutable_memberr52() = member;
    if (member.rank() == Alliances::R53) *reply.mutable_memberr53() = member;
  }
  auto& infos = *reply.mutable_infos();
  std::ranges::stable_sort(infos, std::greater(), [](const auto& info) { return info.donate(); });
  // Whoever has given nothing gets rank 0. The sort has put them last, so the ranks above them run
  // from 1 without gaps.
  for (int i = 0; i < infos.size(); ++i) infos[i].set_rank(infos[i].donate() > 0 ? i + 1 : 0);
  return reply;
}

const AllianceBeginning none{[](Player& player) {
  // Only the amount is cleared; the period that Own has just brought up to date stays.
  for (int kind : {Today, ThisWeek, InAll}) Own(player, kind).clear_val();
}};
const Requests requests{{ProtoDef::ALLIANCE_RANK, Rank}};

}  // namespace

void Alliances::CountDonation(Player& player, int64_t amount) {
  for (int kind : {Today, ThisWeek, InAll}) {
    // The leading colons are needed: inside a method of Alliances a plain Own would find
    // Alliances::Own instead of the function above.
    pb::LongPairMsg& own = ::Own(player, kind);
    own.set_val(own.val() + amount);
  }
}
