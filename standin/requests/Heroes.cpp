// The player's heroes: summoned from shards, guarding the wall, and out with marches.
#include <set>

#include "data/tables/HeroTables.h"
#include "data/tables/ShopTables.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/requests/Heroes.h"

namespace {

// A hero's record can exist before the player owns him, because it also holds the shards gathered
// for him; this state tells such a record from an owned hero. Shards come in through GiveShards or
// BuyShards, Control turns enough of them into an owned hero, and Teach, GiveStar and Reset then
// change his level and stars. Most handlers go through OwnHero, which refuses heroes not yet
// summoned. One switch decides which star tables apply, and costs, power and skills all ask it
// through StarsGoByHero, so that they agree. CountPower and MarkMarching bring derived values in
// line with the records.
constexpr int NotOwned = -1;

pb::UserHeroMsg& HeroOf(Player& player, int id) {
  auto& heroes = *player.state.mutable_userherolist()->mutable_userherolist();
  for (pb::UserHeroMsg& hero : heroes) {
    if (hero.heroid() == id) return hero;
  }
  // The id is checked against the table before a record is added, so an unknown hero leaves no
  // trace. A new record starts at level 1 with one star, which the index arithmetic for stars and
  // levels further down depends on.
  if (!ServerTable<ConfHero>().dict.contains(id)) throw Refusal("there is no hero " + std::to_string(id));
  pb::UserHeroMsg& hero = *heroes.Add();
  hero.set_heroid(id);
  hero.set_herostar(1);
  hero.set_level(1);
  hero.set_state(NotOwned);
  return hero;
}

pb::UserHeroMsg& OwnHero(Player& player, int64_t id) {
  pb::UserHeroMsg& hero = HeroOf(player, static_cast<int>(id));
  // Finding a record isn't enough, since HeroOf makes one for a hero who is merely known to the
  // table.
  if (hero.state() == NotOwned) throw Refusal("the hero isn't the player's");
  return hero;
}

// ---- shards

const ConfHeroShard::Item* ShardOf(int heroId) {
  // The shard table is keyed by shard, not by hero, so it is searched for the first row of this
  // hero. The result is null for a hero without shards, and callers have to test it.
  for (const ConfHeroShard::Item& shard : ServerTable<ConfHeroShard>().dict) {
    if (shard.HeroId == heroId) return &shard;
  }
  return nullptr;
}

// Shards aren't kept as items of their own: the shard id leads to its hero, whose debris is the
// count. A missing row or record counts as 0, and no record is made.
int64_t CountShards(const Player& player, int shard) {
  auto* row = ServerTable<ConfHeroShard>().dict.TryGetValue(shard);
  for (const pb::UserHeroMsg& hero : player.state.userherolist().userherolist()) {
    if (row && hero.heroid() == row->HeroId) return hero.debris();
  }
  return 0;
}

void GiveShards(Player& player, int shard, int64_t amount) {
  auto* row = ServerTable<ConfHeroShard>().dict.TryGetValue(shard);
  if (!row) return;
  pb::UserHeroMsg& hero = HeroOf(player, row->HeroId);
  hero.set_debris(static_cast<int32_t>(hero.debris() + amount));
  player.Push(ProtoDef::PUSH_USERHEROMSG, hero);
}

const Goods shards{114, {CountShards, GiveShards}};

pb::UserHeroMsg BuyShards(Player& player, const pb::BuildingReqMsg& request) {
  auto* offer = ServerTable<ConfShopQuick>().dict.TryGetValue(static_cast<int>(request.id()));
  // The offer must exist and its item must be a shard; offers of other goods end in the same
  // refusal.
  auto* shard = offer ? ServerTable<ConfHeroShard>().dict.TryGetValue(offer->ItemId) : nullptr;
  if (!shard) throw Refusal("no shards are on offer there");
  player.Pay(ToAmounts(offer->Price));
  pb::UserHeroMsg& hero = HeroOf(player, shard->HeroId);
  // The changed record goes back as the answer, so it isn't pushed as in GiveShards.
  hero.set_debris(hero.debris() + offer->Num);
  return hero;
}

pb::UserHeroMsg Control(Player& player, const pb::BuildingReqMsg& request) {
  constexpr int Summon = 3;
  if (request.itemid() != Summon) throw Refusal("heroes are only summoned this way");
  pb::UserHeroMsg& hero = HeroOf(player, static_cast<int>(request.id()));
  auto* shard = ShardOf(hero.heroid());
  if (hero.state() != NotOwned) throw Refusal("the hero is the player's already");
  if (!shard || hero.debris() < shard->Recruit) throw Refusal("there are too few shards");
  // Shards beyond the price stay with the hero: with 50 gathered and a Recruit of 30, he keeps 20.
  hero.set_debris(hero.debris() - shard->Recruit);
  hero.set_state(0);
  return hero;
}

// ---- levels and stars

// So that no experience is lost at the highest level.
pb::RewardMsg Teach(Player& player, const ItemUse& use) {
  constexpr int HeroExp = 1000006;  // kept for no hero in particular
  if (use.hero == 0) return player.Reward({{HeroExp, use.value}}, use.count);
  const auto& levels = ServerTable<ConfHeroLevel>().dict;
  pb::UserHeroMsg& hero = OwnHero(player, use.hero);
  // The level table may end before the hero's own MaxLevel, so the lower of the two is the limit.
  // Taking the size as the highest level supposes rows numbered from 1 without gaps.
  const int last =
      std::min(ServerTable<ConfHero>().dict.at(hero.heroid()).MaxLevel, static_cast<int>(levels.size()));
  hero.set_heroexp(hero.heroexp() + use.value * use.count);
  // A level's Exp is the price of leaving it. With 100 for level 1 and 150 for level 2, a new hero
  // given 300 reaches level 3 and keeps 50. At the last level the loop stops and the rest stays in
  // heroexp, from where Reset can pay it back.
  while (hero.level() < last && hero.heroexp() >= levels.at(hero.level()).Exp) {
    hero.set_heroexp(hero.heroexp() - levels.at(hero.level()).Exp);
    hero.set_level(hero.level() + 1);
  }
  player.Push(ProtoDef::PUSH_USERHEROMSG, hero);
  return {};
}

const ItemEffects effects{{1051006, Teach}};

constexpr int Medals = 1000007;

bool StarsGoByHero(const Player& player) {
  constexpr int Switch = 28;
  return std::ranges::any_of(player.state.switchlist().switchlist(),
                             [](auto& one) { return one.switchid() == Switch && one.isopen(); });
}

// What each further star costs, from the second on.
std::vector<Amounts> StarCosts(const Player& player, int heroId) {
  std::vector<Amounts> costs;
  if (StarsGoByHero(player)) {
    for (const ConfHeroStarV2::Item& row : ServerTable<ConfHeroStarV2>().dict) {
      // The first star is free and has no entry, so index 0 is the cost of star 2. Callers index
      // by position, which relies on the table giving the hero's rows in rising order of stars.
      if (row.HeroID == heroId && row.Star > 1) costs.push_back(ToAmounts(row.CostResource));
    }
    return costs;
  }
  auto& row = ServerTable<ConfHeroStar>().dict.at(ServerTable<ConfHero>().dict.at(heroId).StarCost);
  for (int medals : {row.Star2, row.Star3, row.Star4, row.Star5}) costs.push_back({{Medals, medals}});
  return costs;
}

pb::EmptyResp GiveStar(Player& player, const pb::BuildingReqMsg& request) {
  pb::UserHeroMsg& hero = OwnHero(player, request.id());
  const std::vector<Amounts> costs = StarCosts(player, hero.heroid());
  // A hero with one star pays costs[0], one with two pays costs[1]. With the four costs of the
  // older table, a hero with five stars gets index 4 and is refused.
  const size_t next = static_cast<size_t>(hero.herostar()) - 1;
  if (next >= costs.size()) throw Refusal("the hero has all stars");
  player.Pay(costs[next]);
  hero.set_herostar(hero.herostar() + 1);
  player.Push(ProtoDef::PUSH_USERHEROMSG, hero);
  return {};
}

// Stars and levels are paid back.
pb::EmptyResp Reset(Player& player, const pb::BuildingReqMsg& request) {
  pb::UserHeroMsg& hero = OwnHero(player, request.id());
  if (hero.march()) throw Refusal("the hero is on a march");
  const std::vector<Amounts> costs = StarCosts(player, hero.heroid());
  // A hero with three stars gets back costs[0] and costs[1], the two he paid to rise from one
  // star.
  for (int star = 1; star < hero.herostar(); ++star) player.Give(costs[static_cast<size_t>(star) - 1]);
  int64_t exp = hero.heroexp();
  // Levels already passed are added to the experience left over, which must happen before the
  // fields are set back below. The division then rounds down to whole books: 1,250 gives 12.
  for (int level = 1; level < hero.level(); ++level) exp += ServerTable<ConfHeroLevel>().dict.at(level).Exp;
  constexpr int Book = 1041601, Each = 100;  // the smallest item of experience
  player.Give(Book, exp / Each);
  hero.set_herostar(1);
  hero.set_level(1);
  hero.set_heroexp(0);
  player.Push(ProtoDef::PUSH_USERHEROMSG, hero);
  return {};
}

// ---- their power

void CountPower(Player& player) {
  int64_t power = 0;
  for (const pb::UserHeroMsg& hero : player.state.userherolist().userherolist()) {
    // Records that only hold shards are left out, so a hero adds to the power from the moment he
    // is summoned.
    if (hero.state() != NotOwned) power += Heroes::PowerOf(player, hero);
  }
  pb::GeneralPowerMsg& counted = player.Kept<pb::GeneralPowerMsg>();
  // GivePower gets the difference from the stored total, which may be negative, as after Reset.
  // The total has its own field in the message that also holds the power of gems, so neither count
  // disturbs the other.
  player.GivePower(power - counted.heropower());
  counted.set_heropower(power);
}

// ---- the wall

// The place for this hero's kind of troops.
void Guard(Player& player, int armyType, int heroId) {
  // There is one place for each kind, so setting a hero replaces whoever stood there, and 0
  // empties the place. Kinds other than 1 to 3 share the fourth.
  pb::UserWallMsg& wall = *player.state.mutable_userwall();
  switch (armyType) {
    case 1:
      return wall.set_hero1(heroId);
    case 2:
      return wall.set_hero2(heroId);
    case 3:
      return wall.set_hero3(heroId);
    default:
      return wall.set_hero4(heroId);
  }
}

int ArmyType(const pb::UserHeroMsg& hero) {
  return ServerTable<ConfHero>().dict.at(hero.heroid()).ArmyType;
}

pb::UserHeroMsg GuardWall(Player& player, const pb::BuildingReqMsg& request) {
  const pb::UserHeroMsg& hero = OwnHero(player, request.id());
  Guard(player, ArmyType(hero), hero.heroid());
  return hero;
}

pb::UserWallMsg LeaveWall(Player& player, const pb::BuildingReqMsg& request) {
  Guard(player, ArmyType(OwnHero(player, request.id())), 0);
  return player.state.userwall();
}

// ---- marches

// Whoever leads a march isn't at home until it is.
void MarkMarching(Player& player) {
  // Heroes of all marches are gathered first, so one pass over the records can set the flag both
  // ways, for those who left and those who came back.
  std::set<int> out;
  for (const pb::WorldMarchResp& march : player.state.marchs().marchs()) {
    out.insert(march.heroes().begin(), march.heroes().end());
  }
  for (pb::UserHeroMsg& hero : *player.state.mutable_userherolist()->mutable_userherolist()) {
    // Heroes whose flag is right already are skipped, so only real changes are pushed. Reset
    // relies on this flag to refuse a hero who is away.
    if (hero.march() == out.contains(hero.heroid())) continue;
    hero.set_march(!hero.march());
    player.Push(ProtoDef::PUSH_USERHEROMSG, hero);
  }
}

// Some are the player's, one only waits to be summoned. The others are those whom the store's packs bring.
void Begin(Player& player) {
  constexpr int Owned[]{1030001, 1030002, 1030016}, Waiting = 1030006;
  for (const ConfHero::Item& row : ServerTable<ConfHero>().dict) {
    if (auto* shard = ShardOf(row.Id)) {
      // This makes a record for each hero who has shards. The one who waits gets exactly enough
      // for Control to accept him, the others a third, rounded down.
      HeroOf(player, row.Id).set_debris(row.Id == Waiting ? shard->Recruit : shard->Recruit / 3);
    }
  }
  int count = 0;
  // This has to follow the loop above, because it clears the shards given there. In order, the
  // three get levels 5, 10 and 15 and 2, 3 and 1 stars.
  for (int id : Owned) {
    pb::UserHeroMsg& hero = HeroOf(player, id);
    ++count;
    hero.set_state(0);
    hero.set_level(5 * count);
    hero.set_herostar(1 + count % 3);
    hero.set_debris(0);
  }
}

const Beginning beginning{"heroes", Begin};
const Due power(CountPower), marching(MarkMarching);

const Requests requests{
    {ProtoDef::C2S_HERO_CONTROL, Control},      {ProtoDef::C2S_WALL_HEROCONTROL, GuardWall},
    {ProtoDef::C2S_WALL_HERO_LEAVE, LeaveWall}, {ProtoDef::C2S_HEROSHARD_BUY, BuyShards},
    {ProtoDef::C2S_HEROSTAT_UPLEVEL, GiveStar}, {ProtoDef::c2s_hero_reset, Reset},
};

}  // namespace

int64_t Heroes::PowerOf(const Player& player, const pb::UserHeroMsg& hero) {
  auto* level = ServerTable<ConfHeroLevel>().dict.TryGetValue(hero.level());
  auto* kind = ServerTable<ConfHero>().dict.TryGetValue(hero.heroid());
  // Rows are looked up without refusal, so a level or star missing from the tables adds nothing.
  int64_t power = level ? level->FightPower : 0;
  if (StarsGoByHero(player)) {
    for (const ConfHeroStarV2::Item& row : ServerTable<ConfHeroStarV2>().dict) {
      if (row.HeroID == hero.heroid() && row.Star == hero.herostar()) power += row.FightValue;
    }
  } else if (auto* stars = ServerTable<ConfHeroStar>().dict.TryGetValue(kind ? kind->StarCost : 0)) {
    const std::vector<int> values = NumberList(stars->FightValue);
    // The older table keeps a list of values with one star at index 0, so three stars read the
    // third. The value is the whole worth at that star, not a sum over the stars before it.
    const auto star = static_cast<size_t>(hero.herostar()) - 1;
    if (star < values.size()) power += values[star];
  }
  return power;
}

Amounts Heroes::SkillsOf(const Player& player, const pb::UserHeroMsg& hero, bool isDefence) {
  std::vector<const sintint*> skills;
  auto* kind = ServerTable<ConfHero>().dict.TryGetValue(hero.heroid());
  if (StarsGoByHero(player)) {
    for (const ConfHeroStarV2::Item& row : ServerTable<ConfHeroStarV2>().dict) {
      if (row.HeroID != hero.heroid() || row.Star != hero.herostar()) continue;
      // Here the row of the present star alone counts, unlike in the older tables below, where
      // skills add up star by star.
      skills.push_back(&row.EffectBuff);
      if (isDefence) skills.push_back(&row.DefBuff);
    }
  } else if (kind) {
    constexpr int kFirstInDefence = 3;
    const sintint* always[] = {&kind->EffectBuff_1, &kind->EffectBuff_2, &kind->EffectBuff_3,
                               &kind->EffectBuff_4, &kind->EffectBuff_5};
    const sintint* inDefence[] = {&kind->DefBuff_1, &kind->DefBuff_2, &kind->DefBuff_3};
    // Each star opens one more skill, and from the third on one for defence as well. Four stars in
    // defence give EffectBuff_1 to EffectBuff_4 with DefBuff_1 and DefBuff_2. The bound of five
    // keeps the index inside the arrays.
    for (int star = 1; star <= std::min<int>(hero.herostar(), std::size(always)); ++star) {
      skills.push_back(always[star - 1]);
      if (isDefence && star >= kFirstInDefence) skills.push_back(inDefence[star - kFirstInDefence]);
    }
  }
  Amounts buffs;
  for (const sintint* skill : skills) {
    // Entries are appended and not merged, so one buff may appear several times and the caller has
    // to add them up.
    for (auto [buff, value] : *skill) buffs.emplace_back(buff, value);
  }
  return buffs;
}
