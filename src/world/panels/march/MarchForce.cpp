/*
 * Works out which troops and heroes set out on a march, and what they can carry, their power and
 * their speed. Muster has to come first: it builds the rows of available troops, on which all
 * later choices work. The player's own choices go through Set, while QuickSelect, Average and
 * Apply replace the whole choice, picking heroes before troops because heroes raise the number
 * that can be led. The sums are computed afresh from rows and heroes on each call, so nothing has
 * to be kept in step. Write finally copies the choice into a message.
 */
#include "world/panels/march/MarchForce.h"

#include <algorithm>
#include <cmath>

#include "data/ConfigLoader.h"
#include "data/tables/WorldTables.h"
#include "features/hero/UserHero.h"
#include "player/UserBuff.h"
#include "player/UserResource.h"
#include "proto/WorldMsg.pb.h"
#include "world/marches/WorldMapMarch.h"

namespace {

const BuffValue& Buff(int type) {
  return UserBuff::instance().GetBuffValue(type);
}

int64_t LoadOf(const ConfArmy::Item& army) {
  return static_cast<int64_t>((1 + Buff(BuffDef::Buff_TROOP_LOAD).GetRate()) * static_cast<float>(army.Load));
}

}  // namespace

void MarchForce::Muster(const pb::WorldPointMsg* target) {
  const int type = target ? target->pointtype() : pb::WorldPointMsg::NONE;
  const bool isAllianceField =
      type >= pb::WorldPointMsg::ALLIANCE_RESOURCE_FOOD && type <= pb::WorldPointMsg::ALLIANCE_RESOURCE_ORE;
  // Two pointers, because alliance fields limit the load as goods but aren't filled like a field:
  // QuickSelect goes by field alone.
  field = type == pb::WorldPointMsg::RESOURCE ? target : nullptr;
  goods = isAllianceField ? target : field;
  rows.clear();
  for (auto& [id, army] : UserResource::instance().Armys()) {
    auto* row = ConfigLoader::Row<ConfArmy>(id);
    if (row && army.freeCount > 0) rows.push_back({row, army.freeCount, 0});
  }
  // For a field the best carriers come first, which FillForField relies on to get by with few
  // troops. Otherwise Order decides.
  std::ranges::stable_sort(rows, std::greater(),
                           [&](const Row& row) { return field ? row.army->Load : row.army->Order; });
}

// ---- sums

MarchForce::Effects MarchForce::HeroEffects() const {
  Effects sum;
  for (const HeroRecord& hero : heroes) {
    auto* row = hero ? hero->ConfigData() : nullptr;
    if (!row) continue;
    sum.troops += hero->Troop();
    constexpr int kStars = 5;
    if (hero->heroStar < 1 || hero->heroStar > kStars) continue;
    const sintint* stars[kStars] = {&row->EffectBuff_1, &row->EffectBuff_2, &row->EffectBuff_3,
                                    &row->EffectBuff_4, &row->EffectBuff_5};
    // Stars add up: a hero with 3 stars brings the effects of the first, second and third. One
    // with a star count out of range brings only his own troops.
    for (int star = 0; star < hero->heroStar; ++star) {
      sum.troops += stars[star]->ValueOr(BuffDef::Buff_RALLY_TROOP_SIZE, 0);
      sum.load += stars[star]->ValueOr(BuffDef::Buff_TROOP_LOAD, 0);
    }
  }
  return sum;
}

int64_t MarchForce::Led() const {
  const BuffValue& size = Buff(BuffDef::Buff_MARCH_SIZE);
  // With a base of 5000, a rate of 0.2 and 300 from the heroes, 6300 can be led.
  return HeroTroops() + static_cast<int64_t>((1 + size.GetRate()) * static_cast<float>(size.GetValue()));
}

int64_t MarchForce::Capacity() const {
  return room(Led());
}

int64_t MarchForce::Count() const {
  int64_t count = 0;
  for (const Row& row : rows) count += row.num;
  return count;
}

// A field is told in units of what it holds.
int64_t MarchForce::Load() const {
  int64_t load = 0;
  for (const Row& row : rows) load += row.num * LoadOf(*row.army);
  if (!goods) return load + HeroEffects().load;
  auto* resource = ConfigLoader::Row<ConfMapResource>(goods->resourceid());
  // With a load of 1000 and a resource that weighs 4 per unit, 250 units can be carried, or fewer
  // if the field holds less.
  const int64_t units = resource && resource->Load > 0 ? load / resource->Load : 0;
  return std::min(units, goods->amount());
}

int64_t MarchForce::Power() const {
  int64_t power = 0;
  for (const Row& row : rows) {
    power += static_cast<int64_t>(std::floor(static_cast<double>(row.army->FightValue) * row.num));
  }
  for (const HeroRecord& hero : heroes) {
    if (hero) power += hero->Power();
  }
  return power;
}

// The slowest set the pace.
double MarchForce::Speed(int marchType) const {
  int slowest = 0;
  for (const Row& row : rows) {
    // Kinds of which none are chosen don't slow the march. 0 marks that no kind has been found
    // yet, and an empty march gets a speed of 1.
    if (row.num > 0 && (slowest == 0 || row.army->MarchSpeed < slowest)) slowest = row.army->MarchSpeed;
  }
  if (slowest == 0) return 1;
  return std::floor(static_cast<float>(slowest) * (1 + Buff(BuffDef::Buff_MARCH_SPEED).GetRate({marchType})));
}

// ---- the choice

void MarchForce::Set(Row& row, int64_t num) {
  // The row's own number is taken out, since it is about to be replaced. With a capacity of 1000
  // and 700 in the other rows, a wish for 500 ends at 300, or at row.free if that is less.
  const int64_t others = Count() - row.num;
  row.num = std::clamp<int64_t>(std::min(num, Capacity() - others), 0, row.free);
}

void MarchForce::Clear() {
  for (Row& row : rows) row.num = 0;
  heroes = {};
}

HeroRecords MarchForce::Candidates(int armyType) {
  HeroRecords idle = UserHero::instance().GetOwnedIdleHero(armyType);
  std::ranges::stable_sort(idle, {},
                           [](auto& hero) { return std::pair(-hero->ConfigData()->Quality, hero->level); });
  return idle;
}

void MarchForce::SelectHeroes() {
  for (size_t i = 0; i < heroes.size(); ++i) {
    // Slot 0 takes a hero for army type 1, slot 1 for type 2 and so on. Apply follows the same
    // rule.
    const HeroRecords idle = Candidates(static_cast<int>(i) + 1);
    heroes[i] = idle.empty() ? nullptr : idle.front();
  }
}

bool MarchForce::DropHeroes() {
  auto hasLeft = [](const HeroRecord& hero) { return hero && !hero->CanAttack(); };
  if (std::ranges::none_of(heroes, hasLeft)) return false;
  std::ranges::replace_if(heroes, hasLeft, nullptr);
  // Without the heroes fewer troops can be led, so each row is set to its own number again to be
  // cut down. The first rows give way first: 600 and 500 at a new capacity of 1000 become 500 and
  // 500.
  for (Row& row : rows) Set(row, row.num);
  return true;
}

void MarchForce::QuickSelect() {
  SelectHeroes();
  for (Row& row : rows) row.num = 0;
  const int64_t capacity = std::max<int64_t>(Capacity(), 0);
  field ? FillForField(capacity) : FillByTier(capacity);
}

void MarchForce::FillForField(int64_t left) {
  auto* resource = ConfigLoader::Row<ConfMapResource>(field->resourceid());
  const int64_t weight = resource ? resource->Load : 0;
  // Counted in load, not in units. Without a config row this is 0 and no troops are chosen.
  int64_t rest = field->amount() * weight;
  for (Row& row : rows) {
    const int64_t each = LoadOf(*row.army);
    if (rest < 1 || left < 1) break;
    // Troops that carry nothing are of no use here, and would make the division below one by zero.
    if (each < 1) continue;
    // Rounded up, so that the last bit is fetched too: a rest of 1000 at 300 each takes 4. The
    // rest may then fall below zero, which ends the loop.
    row.num = std::min({(rest + each - 1) / each, row.free, left});
    rest -= row.num * each;
    left -= row.num;
  }
}

// Whole tiers from the highest on. The one that doesn't fit in as a whole is shared out among its kinds.
void MarchForce::FillByTier(int64_t left) {
  int highest = 0;
  for (const Row& row : rows) highest = std::max(highest, row.army->Level);
  for (int tier = highest; tier > 0 && left > 0; --tier) {
    std::vector<Row*> kinds;
    int64_t there = 0;
    for (Row& row : rows) {
      if (row.army->Level != tier) continue;
      kinds.push_back(&row);
      there += row.free;
    }
    // Whoever has few leaves room to the others.
    std::ranges::stable_sort(kinds, {}, &Row::free);
    auto waiting = std::ssize(kinds);
    for (Row* row : kinds) {
      // With 900 left for kinds of 100, 500 and 700, the first gives all its 100, and the other
      // two get 800 / 2 = 400 each. The last kind divides by 1 and so takes up what rounding left.
      row->num = std::min(there <= left ? row->free : left / waiting, row->free);
      if (there > left) left -= row->num;
      --waiting;
    }
    if (there > left) break;
    left -= there;
  }
}

void MarchForce::Average() {
  SelectHeroes();
  for (Row& row : rows) row.num = 0;
  int64_t all = 0;
  for (const Row& row : rows) all += row.free;
  if (all < 1) return;
  const int64_t marches =
      Buff(BuffDef::Buff_MARCH_AMOUNT).GetValue() - WorldMapMarch::instance().GetMarchNum();
  // An even share for each march still open, rounded up: 10000 troops and 3 marches give 3334. At
  // least one march is assumed, so the divisor is never 0 and wanted never exceeds all.
  const int64_t wanted =
      std::min((all + std::max<int64_t>(marches, 1) - 1) / std::max<int64_t>(marches, 1), Capacity());
  if (wanted < 1) return;
  for (Row& row : rows) row.num = wanted * row.free / all;
  // What rounding left goes to those who are furthest behind their share.
  for (int64_t missing = wanted - Count(); missing > 0; --missing) {
    // The lag is multiplied by all to stay in whole numbers. With 8 and 2 free and 4 wanted,
    // rounding down gives 3 and 0. The lags are 2 and 8, so the second kind gets the missing one.
    auto behind = [&](const Row& row) { return wanted * row.free - row.num * all; };
    Row& next = *std::ranges::max_element(rows, {}, behind);
    if (next.num >= next.free) break;
    ++next.num;
  }
}

// ---- formations

void MarchForce::Apply(const pb::CampTemplate& formation) {
  Clear();
  for (const pb::Key2ValueInt32& place : formation.heros()) {
    if (place.key() < 0 || place.key() >= std::ssize(heroes)) continue;
    // Only idle heroes are looked through. If the saved one is away, the slot stays empty.
    for (const HeroRecord& hero : UserHero::instance().GetOwnedIdleHero(place.key() + 1)) {
      if (hero->heroId == place.value()) heroes[place.key()] = hero;
    }
  }
  // Saved for a larger march it shrinks as a whole.
  const int64_t led = Led();
  // Led is read after the heroes are in place, as they add to it. Saved for 10000 with 8000 now
  // possible, the share is 0.8, and 500 saved troops become 400.
  const double share = formation.armycount() > led && led >= 0
                           ? static_cast<double>(led) / static_cast<double>(formation.armycount())
                           : 1;
  std::vector<Row*> saved;
  for (const pb::ArmyMsg& army : formation.armys()) {
    auto row = std::ranges::find(rows, army.armyid(), [](const Row& one) { return one.army->Id; });
    if (row == rows.end()) continue;
    Set(*row, static_cast<int64_t>(share * static_cast<double>(army.armynum())));
    saved.push_back(&*row);
  }
  // At full share the saved numbers stand as they are, even if fewer troops are there now. Only a
  // shrunk formation is topped up.
  if (share == 1) return;
  constexpr int kMostForEach = 40;
  int64_t missing = Capacity() - Count();  // by rounding, and where a kind has grown smaller
  for (int round = 0; round < kMostForEach; ++round) {
    // One for each kind in turn, so that the gap is spread evenly and no kind gains more than
    // kMostForEach. The pointers stay valid because rows doesn't change in size here.
    for (Row* row : saved) {
      if (missing < 1 || row->num >= row->free) continue;
      ++row->num;
      --missing;
    }
  }
}

namespace {

template<class Message>
void WriteTroops(const MarchForce& force, Message& message) {
  auto& armies = [&]() -> auto& {
    // The two kinds of message name their list of troops differently. The choice falls at compile
    // time, so one template serves both.
    if constexpr (requires { message.mutable_armys(); }) {
      return *message.mutable_armys();
    } else {
      return *message.mutable_army();
    }
  }
  ();
  // The outer loop runs over the player's armies, so the message follows their order and not the
  // sorting of rows.
  for (auto& [id, owned] : UserResource::instance().Armys()) {
    for (const MarchForce::Row& row : force.rows) {
      if (row.army->Id != id || row.num < 1) continue;
      pb::ArmyMsg& army = *armies.Add();
      army.set_armyid(id);
      army.set_armynum(row.num);
    }
  }
}

}  // namespace

void MarchForce::Write(pb::WorldMarchReq& order) const {
  WriteTroops(*this, order);
  for (const HeroRecord& hero : heroes) {
    if (hero) order.add_hero(hero->heroId);
  }
}

void MarchForce::Write(pb::CampTemplate& formation) const {
  WriteTroops(*this, formation);
  for (int place = 0; place < std::ssize(heroes); ++place) {
    if (!heroes[place]) continue;
    pb::Key2ValueInt32& hero = *formation.add_heros();
    // The slot is saved along with the hero, so that empty slots before it don't shift it when
    // Apply reads it back.
    hero.set_key(place);
    hero.set_value(heroes[place]->heroId);
  }
  // Saves how many could be led, not how many were chosen. Apply compares it with the Led of its
  // own time to find the share.
  formation.set_armycount(static_cast<int32_t>(Led()));
}
