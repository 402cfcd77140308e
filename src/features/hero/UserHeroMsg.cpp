/*
 * Copies a hero from the server's message and derives his limits, costs and strength from the
 * config tables. Stars follow one of two sets of tables, chosen by UserHero::IsSecondHero, so
 * CallCost, MaxStar and Power each branch on it. CanCall and GetDebrisStr build on CallCost, and
 * GetMaxExp on MaxLevel, which in turn needs MaxStar.
 */
#include "features/hero/UserHeroMsg.h"

#include <algorithm>

#include "core/text/PartOf.h"
#include "data/ConfigLoader.h"
#include "features/hero/UserHero.h"
#include "proto/GeneralMsg.pb.h"

void UserHeroMsg::CloneFrom(const pb::UserHeroMsg& other) {
  heroId = other.heroid();
  heroExp = other.heroexp();
  heroStar = std::clamp(other.herostar(), 0, kMostStars);
  starProgress = other.starprogress();
  level = other.level();
  state = other.state();
  debris = other.debris();
  march = other.march();
}

const ConfHero::Item* UserHeroMsg::ConfigData() const {
  return ConfigLoader::Row<ConfHero>(heroId);
}

int UserHeroMsg::CallCost() const {
  if (UserHero::IsSecondHero()) {
    auto* shard = UserHero::GetHeroShardExcel(heroId);
    // A cost of 0 stands for no row found, and CanCall then refuses, however many shards there
    // are.
    return shard ? shard->Recruit : 0;
  }
  auto* hero = ConfigData();
  auto* stars = hero ? ConfigLoader::Row<ConfHeroStar>(hero->StarCost) : nullptr;
  return stars ? stars->Unlock : 0;
}

bool UserHeroMsg::CanCall() const {
  if (IsOwned()) return false;
  const int cost = CallCost();
  return cost > 0 && debris >= cost;
}

std::string UserHeroMsg::GetDebrisStr() const {
  return IsOwned() ? "" : PartOf(debris, CallCost());
}

int UserHeroMsg::MaxStar() const {
  // Worked out once and then kept. As 0 means not known yet, a hero without star rows is searched
  // for again at each call.
  if (maxStar != 0) return maxStar;
  if (!UserHero::IsSecondHero()) {
    auto* hero = ConfigData();
    return maxStar = hero ? hero->MaxStar : 0;
  }
  for (const ConfHeroStarV2::Item& row : ConfigLoader::Get<ConfHeroStarV2>().dict) {
    if (row.HeroID == heroId) maxStar = std::max(maxStar, row.Star);
  }
  return maxStar;
}

int UserHeroMsg::MaxLevel() const {
  auto* hero = ConfigData();
  if (!hero) return 0;
  const int stars = MaxStar();
  int last = 0;
  for (const ConfHeroLevel::Item& row : ConfigLoader::Get<ConfHeroLevel>().dict) {
    last = row.Id;
    // Stops at the first row that asks for more stars than he can reach, and that row's Id still
    // counts. With Limits 1, 1, 2, 3 for Ids 1 to 4 and at most 2 stars, last is 4. The rows have
    // to be in rising order.
    if (row.Limit > stars) break;
  }
  return last > 0 ? std::min(hero->MaxLevel, last) : hero->MaxLevel;
}

int64_t UserHeroMsg::GetMaxExp() const {
  const int last = MaxLevel();
  int64_t sum = 0;
  for (const ConfHeroLevel::Item& row : ConfigLoader::Get<ConfHeroLevel>().dict) {
    // The last level's own Exp is left out, as nothing comes after it. At level 3 of 5 with 50
    // earned, and 300 and 400 for levels 3 and 4, it gives 300 - 50 + 400 = 650.
    if (row.Id >= last || row.Id < level) continue;
    sum += row.Exp;
    if (row.Id == level) sum -= heroExp;
  }
  return sum;
}

int UserHeroMsg::Power() const {
  auto* hero = ConfigData();
  if (!hero) return 0;
  const auto& levels = ConfigLoader::Get<ConfHeroLevel>().dict;
  if (UserHero::IsSecondHero()) {
    // Level and stars count as at least 1 here, so a hero recorded with 0 still finds his rows.
    auto* row = levels.TryGetValue(std::max(level, 1));
    auto* stars = UserHero::GetHeroStarV2Excel(heroId, std::max(heroStar, 1));
    return row && stars ? stars->FightValue + row->FightPower : 0;
  }
  auto* row = levels.TryGetValue(level);
  auto* stars = ConfigLoader::Row<ConfHeroStar>(hero->StarCost);
  if (!row || !stars) return 0;
  const std::vector<int> values = NumberList(stars->FightValue);
  // With 0 stars the unsigned subtraction wraps to a huge number, fails the size test below and
  // adds nothing.
  const size_t star = static_cast<size_t>(heroStar) - 1;
  return (star < values.size() ? values[star] : 0) + row->FightPower;
}

int UserHeroMsg::Troop() const {
  auto* row = ConfigData() ? ConfigLoader::Row<ConfHeroLevel>(level) : nullptr;
  return row ? row->Troop : 0;
}
