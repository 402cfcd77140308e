// The hall of fame: all who live in the kingdom and their alliances, by what they have reached. The rankings
// of all kingdoms add those of others to them.
#include <span>

#include "data/tables/Cells.h"
#include "standin/DayCounts.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/alliance/Lords.h"

namespace {

using Type = pb::RankListReq;
// The first is the key under which the day's praises are counted; the second is how many kingdoms
// the wide rankings cover, the player's own included.
constexpr int kLikes = 4, kKingdoms = 3;

bool IsOfAlliances(int type) {
  return type == Type::ALLIANCE_POWER || type == Type::ALLIANCE_KILL || type == Type::FULL_ALLIANCE_POWER ||
         type == Type::FULL_ALLIANCE_KILL;
}
bool IsOfAllKingdoms(int type) {
  // The range leans on the order of the enum, so a type put between these two would count as one
  // of all kingdoms.
  return (type >= Type::FULL_ALLIANCE_POWER && type <= Type::FULL_KILL) || type == Type::FULL_CASTLE_LEVEL ||
         type == Type::FULL_RANGER_LEVEL;
}

void Score(pb::RankData& data, int type, int64_t power, int level) {
  // Puts the first number into the upper 32 bits, so it decides and the second only breaks ties:
  // level 5 with power 10 stands above level 4 with power 900. This holds while the second is
  // neither negative nor wider than 32 bits.
  auto pack = [](int64_t high, int64_t low) { return high << 32 | low; };
  switch (type) {
    case Type::ALLIANCE_KILL:
    case Type::FULL_ALLIANCE_KILL:
    case Type::KILL:
    case Type::FULL_KILL:
      // Kills are derived from power: 700 gives 100.
      return data.set_score(power / 7);
    case Type::LEVEL:
    case Type::FULL_LEVEL:
      return data.set_score(pack(level, power));
    case Type::RANGER_LEVEL:
    case Type::FULL_RANGER_LEVEL:
      return data.set_score(pack(level * 2, power / 3));
    case Type::CASTLE_LEVEL:
    case Type::FULL_CASTLE_LEVEL:
      data.set_param1(level);
      data.set_param2(static_cast<int>(power / 2));
      return data.set_score(pack(level, power / 2));
    default:
      return data.set_score(power);
  }
}

std::vector<pb::RankData> Listed(Player& player, int type) {
  std::vector<pb::RankData> places;
  const int home = player.state.serverid();
  // Goes through the player's kingdom alone, or that one and the two numbers after it.
  for (int kingdom = home; kingdom < home + (IsOfAllKingdoms(type) ? kKingdoms : 1); ++kingdom) {
    auto add = [&](int64_t id, int64_t power, int level) -> pb::RankData& {
      pb::RankData& data = places.emplace_back();
      data.set_memberid(id);
      data.set_serverid(kingdom);
      // Gives -1, 0 or 1 by the id alone, so an entry shows the same mark each time: id 7 gets 0
      // and id 8 gets 1.
      data.set_flag(static_cast<int>(id % 3) - 1);
      // Each further kingdom is a tenth weaker: a power of 1000 counts as 1000, 900 and 800.
      Score(data, type, power * (10 - (kingdom - home)) / 10, level);
      return data;
    };
    if (IsOfAlliances(type)) {
      // The same alliances are listed again for each kingdom, with the same ids.
      for (const Alliances::Record& alliance : Alliances::All(player)) {
        *add(alliance.allianceid(), alliance.power(), alliance.level()).mutable_alliance() = alliance;
      }
      continue;
    }
    for (const auto& [member, alliance, isPlayer] : Lord::All(player)) {
      // The others reappear in each kingdom, but the player lives in only one.
      if (isPlayer && kingdom != home) continue;
      const bool isAboutLords = type == Type::LEVEL || type == Type::FULL_LEVEL;
      // Only in the rankings of lords does the player's own level count; otherwise, and for
      // everyone else, it is the level of the main city.
      const int level = isPlayer && isAboutLords ? player.state.general().level() : member.maincitylevel();
      pb::SimpleUserProfileResp& lord = *add(member.uid(), member.power(), level).mutable_info();
      lord = Alliances::ProfileOf(player, member, alliance);
      // Must follow the assignment, which replaces the whole profile.
      lord.set_k(kingdom);
    }
  }
  PutInOrder(places, &pb::RankData::score, &pb::RankData::set_rank);
  return places;
}

pb::RankListResp List(Player& player, const pb::RankListReq& request) {
  const std::vector<pb::RankData> places = Listed(player, request.type());
  pb::RankListResp reply;
  reply.set_type(request.type());
  const int64_t own = IsOfAlliances(request.type()) ? Alliances::OwnId(player) : player.state.gameuid();
  for (const pb::RankData& place : places) {
    const int index = place.rank() - 1;
    // Start and end count from 0 and both belong to the range: 0 to 9 gives ranks 1 to 10.
    if (index >= request.start() && index <= request.end()) *reply.add_ranks() = place;
    // The player's place is told even if it lies outside the range. An alliance can occur once for
    // each kingdom, and the first one met is kept.
    if (place.memberid() == own && !reply.has_myrank()) *reply.mutable_myrank() = place;
  }
  return reply;
}

pb::RankMainUIResp Leaders(Player& player, const pb::EmptyReq&) {
  pb::RankMainUIResp reply;
  for (int type = Type::RankType_MIN; type <= Type::RankType_MAX; ++type) {
    const std::vector<pb::RankData> places = Listed(player, type);
    // An empty ranking has no leader, and front() may not be called on it.
    if (places.empty()) continue;
    pb::RankFirstRank& leader = *reply.add_firsts();
    leader.set_type(static_cast<Type::RankType>(type));
    *leader.mutable_first() = places.front();
  }
  return reply;
}

pb::EmptyResp Praise(Player& player, const pb::Int32Req& request) {
  const int64_t bit = int64_t{1} << request.param(), given = DayCounts::Of(player, kLikes).value();
  if (!Type::RankType_IsValid(request.param()) || given & bit) throw Refusal("praised already today");
  const std::vector<int> reward = NumberList(Parameter("RankPraiseReward"));
  player.Give(reward.at(0), reward.at(1));
  // Each ranking has its own bit, and the earlier ones are kept: with types 0 and 2 praised the
  // value is 5, and praising type 3 makes it 13.
  DayCounts::Set(player, kLikes, given | bit);
  return {};
}

const Beginning praise{"praise", [](Player& player) { DayCounts::Of(player, kLikes); }};

const Requests requests{{ProtoDef::RANK_GET_LIST, List},
                        {ProtoDef::RANK_GET_FIRST_PAGE, Leaders},
                        {ProtoDef::RANK_GIVE_LIKE, Praise}};

}  // namespace
