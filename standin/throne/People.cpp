// Who can be named king, get an office or a box.
#include <algorithm>

#include "standin/alliance/Alliances.h"
#include "standin/alliance/Lords.h"
#include "standin/throne/Throne.h"

namespace {

using Person = Throne::Person;

Person Make(const Player& player, const Alliances::Member& member, const Alliances::Record& alliance) {
  return {.profile = Alliances::ProfileOf(player, member, alliance),
          .flag = alliance.flag(),
          .rank = member.rank()};
}

}  // namespace

std::vector<Person> Throne::MembersOf(Player& player, int alliance) {
  std::vector<Person> people;
  const auto record = Alliances::Find(player, alliance);
  // An alliance that isn't found has no members, and callers have to expect the empty list.
  if (!record) return people;
  for (const Alliances::Member& member : Alliances::MembersOf(player, alliance)) {
    people.push_back(Make(player, member, *record));
  }
  // Puts the highest rank in front, where Throne::Kingdom looks for the king; members of equal
  // rank keep their order.
  std::ranges::stable_sort(people, std::greater(), &Person::rank);
  return people;
}

std::vector<Person> Throne::Everybody(Player& player) {
  std::vector<Person> people;
  for (const Lord& lord : Lord::All(player)) people.push_back(Make(player, lord.member, lord.alliance));
  return people;
}

// The others have fought for as long as the battle lasts.
int64_t Throne::PointsOf(Player& player, int64_t uid) {
  if (uid == player.state.gameuid()) {
    const pb::KingCityIntegral& own = player.Kept<pb::KingCityIntegral>();
    // Three kinds of points are added up; the chests' Earn raises the third.
    return own.integral2type1() + own.integral2type2() + own.integral2type3();
  }
  // Worked out from the uid alone, so a person has the same points at each call. For uid 12: 95028
  // % 97 is 65, times 2, times 150, makes 19500. A uid divisible by 5 has none.
  return uid * 7919 % 97 * (uid % 5) * 150;
}

pb::KingCityGetAllyInfoResp Throne::ToChoose(Player& player, const std::vector<Person>& people) {
  pb::KingCityGetAllyInfoResp told;
  for (const Person& person : people) {
    pb::RankData& one = *told.add_list();
    *one.mutable_info() = person.profile;
    one.set_score(PointsOf(player, person.profile.uid()));
  }
  // Ranks are given by score, so this has to wait until the scores of all are set; the order in
  // which people came in doesn't decide it.
  PutInOrder(*told.mutable_list(), &pb::RankData::score, &pb::RankData::set_rank);
  return told;
}
