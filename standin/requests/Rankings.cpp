// The hall of fame: all who live in the kingdom and their alliances, by what they have reached. The rankings
// of all kingdoms add those of others to them.
#include <algorithm>
#include <span>

#include "data/tables/Cells.h"
#include "standin/DayCounts.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"

namespace {

using Type = pb::RankListReq;
constexpr int kLikes = 4, kKingdoms = 3;

bool IsOfAlliances(int type) {
  return type == Type::ALLIANCE_POWER || type == Type::ALLIANCE_KILL || type == Type::FULL_ALLIANCE_POWER ||
         type == Type::FULL_ALLIANCE_KILL;
}
bool IsOfAllKingdoms(int type) {
  return (type >= Type::FULL_ALLIANCE_POWER && type <= Type::FULL_KILL) || type == Type::FULL_CASTLE_LEVEL ||
         type == Type::FULL_RANGER_LEVEL;
}

void Score(pb::RankData& data, int type, int64_t power, int level) {
  auto pack = [](int64_t high, int64_t low) { return high << 32 | low; };
  switch (type) {
    case Type::ALLIANCE_KILL:
    case Type::FULL_ALLIANCE_KILL:
    case Type::KILL:
    case Type::FULL_KILL:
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
  for (int kingdom = home; kingdom < home + (IsOfAllKingdoms(type) ? kKingdoms : 1); ++kingdom) {
    auto add = [&](int64_t id, int64_t power, int level) -> pb::RankData& {
      pb::RankData& data = places.emplace_back();
      data.set_memberid(id);
      data.set_serverid(kingdom);
      data.set_flag(static_cast<int>(id % 3) - 1);
      Score(data, type, power * (10 - (kingdom - home)) / 10, level);
      return data;
    };
    auto addLord = [&](const Alliances::Member& member, const Alliances::Record* alliance) {
      pb::SimpleUserProfileResp& lord =
          *add(member.uid(), member.power(), member.maincitylevel()).mutable_info();
      lord.set_uid(member.uid());
      lord.set_name(member.nickname());
      lord.set_head(member.photo());
      lord.set_headskin(member.headskin());
      lord.set_k(kingdom);
      if (!alliance) return;
      lord.set_tag(alliance->tag());
      lord.set_alliancename(alliance->name());
    };
    for (const Alliances::Record& alliance : Alliances::All(player)) {
      if (IsOfAlliances(type)) {
        *add(alliance.allianceid(), alliance.power(), alliance.level()).mutable_alliance() = alliance;
        continue;
      }
      for (const auto& member : Alliances::MembersOf(player, alliance.allianceid()))
        addLord(member, &alliance);
    }
    if (IsOfAlliances(type)) continue;
    for (const auto& stranger : Alliances::Strangers(player)) addLord(stranger, nullptr);
    if (kingdom == home && Alliances::OwnId(player) < 1) addLord(Alliances::Self(player), nullptr);
  }
  std::ranges::stable_sort(places, std::greater(), &pb::RankData::score);
  for (size_t i = 0; i < places.size(); ++i) places[i].set_rank(static_cast<int>(i) + 1);
  return places;
}

pb::RankListResp List(Player& player, const pb::RankListReq& request) {
  const std::vector<pb::RankData> places = Listed(player, request.type());
  pb::RankListResp reply;
  reply.set_type(request.type());
  const int64_t own = IsOfAlliances(request.type()) ? Alliances::OwnId(player) : player.state.gameuid();
  for (const pb::RankData& place : places) {
    const int index = place.rank() - 1;
    if (index >= request.start() && index <= request.end()) *reply.add_ranks() = place;
    if (place.memberid() == own && !reply.has_myrank()) *reply.mutable_myrank() = place;
  }
  return reply;
}

pb::RankMainUIResp Leaders(Player& player, const pb::EmptyReq&) {
  pb::RankMainUIResp reply;
  for (int type = Type::RankType_MIN; type <= Type::RankType_MAX; ++type) {
    const std::vector<pb::RankData> places = Listed(player, type);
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
  DayCounts::Set(player, kLikes, given | bit);
  return {};
}

const Beginning praise{"praise", [](Player& player) { DayCounts::Of(player, kLikes); }};

const Requests requests{{ProtoDef::RANK_GET_LIST, List},
                        {ProtoDef::RANK_GET_FIRST_PAGE, Leaders},
                        {ProtoDef::RANK_GIVE_LIKE, Praise}};

}  // namespace
