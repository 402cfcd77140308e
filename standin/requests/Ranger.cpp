// The ranger: levels, stars and skills, and equipment that is made, worn and melted.
#include <algorithm>

#include "data/tables/EquipmentTables.h"
#include "data/tables/ItemTables.h"
#include "engine/text/Text.h"
#include "net/ProtoDef.h"
#include "proto/GeneralMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/requests/Artifacts.h"

namespace {

using Ranger = pb::RangerBaseInfo;
using Piece = pb::RangerEquipInfo;
using Skill = pb::RangerSkillInfo;

// Refers to the ranger inside the kept login message, so changes made through it need no storing.
Ranger& RangerOf(Player& player) {
  return *player.Kept<pb::LoginPushMsg>().mutable_rangerbaseinfo();
}
const Ranger& RangerOf(const Player& player) {
  return player.Kept<pb::LoginPushMsg>().rangerbaseinfo();
}

// Gives a null pointer when the table has no such row; callers use that to notice the end of a
// series of ids.
template<class Table>
auto* Row(int id) {
  return ServerTable<Table>().dict.TryGetValue(id);
}

Amounts CostOf(const ConfRangerEquipment::Item& row) {
  Amounts cost = ToAmounts(row.CostResource);
  for (const auto& item : ToAmounts(row.CostItem)) cost.push_back(item);
  return cost;
}

// ---- level, star and name

// A skill comes with the level that its first row names.
void LearnSkills(Ranger& ranger) {
  for (const ConfRangerSkillLevel::Item& row : ServerTable<ConfRangerSkillLevel>().dict) {
    // Only first rows count, and those the ranger's level has reached. Skills already known are
    // passed over below, so this can run after each gain of experience without adding one twice.
    if (row.Level != 1 || row.Unlock > ranger.levelmodelid()) continue;
    auto isThis = [&](const Skill& skill) { return skill.skillgroupid() == row.Type; };
    if (std::ranges::any_of(ranger.skilllist(), isThis)) continue;
    Skill& skill = *ranger.add_skilllist();
    skill.set_skillgroupid(row.Type);
    skill.set_skillid(row.Id);
    skill.set_level(1);
  }
}

// What the items of a list are worth. An item's effect names what it gives in its second number.
int64_t ExpOf(const Amounts& items, std::string_view allowed) {
  // The parameter holds the ids of the items that are accepted here.
  const std::vector<int> known = NumberList(Parameter(allowed));
  int64_t exp = 0;
  for (auto [id, count] : items) {
    // A negative count would take experience away, so it is refused like a foreign item. A count
    // of 0 passes and adds nothing.
    if (count < 0 || std::ranges::count(known, id) == 0) throw Refusal("the ranger learns nothing from that");
    // An item whose second number is 100, given three times, adds 300.
    exp += NumberList(Row<ConfItem>(id)->EffectBuff).at(1) * count;
  }
  return exp;
}

// Experience is kept as what is left over within the level. If level 6 needs 100 and level 7 needs
// 150, a ranger of level 6 with 270 reaches level 8 and keeps 20.
void Teach(Ranger& ranger, int64_t exp) {
  ranger.set_currexp(ranger.currexp() + exp);
  const auto& levels = ServerTable<ConfRangerLevel>().dict;
  // The number of rows serves as the highest level. Experience gained there stays in the ranger
  // unspent.
  while (ranger.levelmodelid() < static_cast<int>(levels.size())) {
    const int need = levels.at(ranger.levelmodelid()).Exp;
    if (ranger.currexp() < need) break;
    ranger.set_currexp(ranger.currexp() - need);
    ranger.set_levelmodelid(ranger.levelmodelid() + 1);
  }
  // Comes after the loop, because several levels may have been gained and each can open skills.
  LearnSkills(ranger);
}

Ranger Info(Player& player, const pb::EmptyReq&) {
  return RangerOf(player);
}

Ranger GiveLevels(Player& player, const pb::RangerUpGradeReq& request) {
  Amounts items;
  for (const pb::Key2ValueInt32& item : request.cost()) items.emplace_back(item.key(), item.value());
  // Worked out before paying, so a list with a wrong item is refused before anything is taken.
  const int64_t exp = ExpOf(items, "RangerUpgradeItem");
  player.Pay(items);
  Teach(RangerOf(player), exp);
  return RangerOf(player);
}

Ranger GiveStar(Player& player, const pb::EmptyReq&) {
  Ranger& ranger = RangerOf(player);
  auto* now = Row<ConfRanger>(ranger.starlevelmodelid());
  auto* next = Row<ConfRanger>(ranger.starlevelmodelid() + 1);
  if (!now || !next) throw Refusal("the ranger has all stars");
  if (ranger.levelmodelid() < next->Unlock) throw Refusal("the ranger's level is too low");
  // The price stands in the row of the present star, while the level needed stands in the row of
  // the next.
  player.Pay(ToAmounts(now->StarCost));
  ranger.set_starlevelmodelid(next->Id);
  return ranger;
}

pb::EmptyResp Rename(Player& player, const pb::RangeRenameReq& request) {
  constexpr int Card = 1040042;
  const int length = Text::Length(request.newname());
  if (length < 3 || length > 14) throw Refusal("no ranger can be called that");
  if (request.itemid() != Card) throw Refusal("this item gives no name");
  // The name and the card are checked first, so that a bad request costs nothing.
  player.PayItem(Card, request.immediately());
  RangerOf(player).set_name(request.newname());
  return {};
}

// ---- skills

Skill& SkillOf(Player& player, int group) {
  for (Skill& skill : *RangerOf(player).mutable_skilllist()) {
    if (skill.skillgroupid() == group) return skill;
  }
  throw Refusal("the ranger hasn't learnt that skill yet");
}

// Keeps one entry for each item: 5 of an item and later 3 more make one entry of 8. GiveBack
// relies on these sums when a skill is reset.
void AddTo(pb::RewardMsg& spent, const Amounts& cost) {
  for (auto [id, count] : cost) {
    auto known = std::ranges::find(*spent.mutable_itemlist(), id, [](auto& item) { return item.itemid(); });
    pb::ItemSpecMsg& item = known == spent.mutable_itemlist()->end() ? *spent.add_itemlist() : *known;
    item.set_itemid(id);
    item.set_itemcount(item.itemcount() + static_cast<int32_t>(count));
  }
}

Skill GiveSkillLevels(Player& player, const pb::RangerSkillOperateReq& request) {
  Skill& skill = SkillOf(player, request.skillgroupid());
  const int rangerLevel = RangerOf(player).levelmodelid();
  // Looks up the row after the skill's present one and reads the skill anew at each call, so it
  // moves on with the loop below. The check of the type keeps it from running on into the rows of
  // another skill.
  auto next = [&] {
    auto* row = Row<ConfRangerSkillLevel>(skill.skillid() + 1);
    const bool isOpen = row && row->Type == skill.skillgroupid() && row->Unlock <= rangerLevel;
    return isOpen && row->Level <= row->MaxLevel ? row : nullptr;
  };
  // Asked before any item is taken, so items aren't spent on a skill that can't rise.
  if (!next()) throw Refusal("the skill can go no further now");
  Amounts items;
  for (const pb::ItemSpecMsg& item : request.costitemlist()) {
    if (item.itemcount() != 0) items.emplace_back(item.itemid(), item.itemcount());
  }
  const int64_t exp = ExpOf(items, "RangerSkillUpgradeItem");
  player.Pay(items);
  // Written down for a later reset, which returns these items.
  AddTo(*skill.mutable_levelcostitem(), items);
  skill.set_exp(skill.exp() + exp);
  // One gift can bring several levels. With 170 experience and levels that need 100 and 120, the
  // skill rises once and keeps 70. What is left when the next level is closed stays with the
  // skill.
  while (auto* row = next()) {
    constexpr int LighterSkills = 1050600;
    const int all = Row<ConfRangerSkillLevel>(skill.skillid())->SkillExp;
    // Cheaper works on a list of ids and amounts, so the need is wrapped as a single entry and
    // only its amount is read back.
    const int64_t need = Buffs::Cheaper(player, {{0, all}}, LighterSkills)[0].second;
    if (skill.exp() < need) break;
    skill.set_exp(skill.exp() - need);
    skill.set_skillid(row->Id);
    skill.set_level(row->Level);
  }
  return skill;
}

Skill GiveSkillStar(Player& player, const pb::RangerSkillOperateReq& request) {
  Skill& skill = SkillOf(player, request.skillgroupid());
  auto* now = Row<ConfRangerSkillStar>(skill.star());
  // The table has a row for each star count, from 0 on. A missing next row means that the last
  // star is reached.
  if (!now || !Row<ConfRangerSkillStar>(skill.star() + 1)) throw Refusal("the skill has all stars");
  if (RangerOf(player).levelmodelid() < ParameterNumber("RangerSkillStarUnlock")) {
    throw Refusal("the ranger's level is too low");
  }
  const Amounts cost = ToAmounts(now->StarCost);
  player.Pay(cost);
  AddTo(*skill.mutable_starcostitem(), cost);
  skill.set_star(skill.star() + 1);
  return skill;
}

// Pays for a reset, and gives back what was spent.
void GiveBack(Player& player, const pb::RangerSkillOperateReq& request, int resetItem, pb::RewardMsg& spent) {
  if (request.itemid() != resetItem) throw Refusal("this item resets nothing here");
  player.PayItem(resetItem, request.immediately());
  for (const pb::ItemSpecMsg& item : spent.itemlist()) player.Give(item.itemid(), item.itemcount());
  // Without this, a second reset would give the same items back again.
  spent.Clear();
}

Skill ResetSkillLevel(Player& player, const pb::RangerSkillOperateReq& request) {
  Skill& skill = SkillOf(player, request.skillgroupid());
  // A skill of level 1 that has some experience may still be reset, since items were spent on it.
  if (skill.level() == 1 && skill.exp() == 0) throw Refusal("there is no level to reset");
  GiveBack(player, request, 1040043, *skill.mutable_levelcostitem());
  // The rows of a skill have ids in a row, so its first one can be reckoned: id 2007 at level 7
  // leads back to 2001. This needs the old level and must stand before the level is set to 1.
  skill.set_skillid(skill.skillid() - skill.level() + 1);
  skill.set_level(1);
  skill.set_exp(0);
  return skill;
}

Skill ResetSkillStar(Player& player, const pb::RangerSkillOperateReq& request) {
  Skill& skill = SkillOf(player, request.skillgroupid());
  if (skill.star() == 0) throw Refusal("there is no star to reset");
  GiveBack(player, request, 1040044, *skill.mutable_starcostitem());
  skill.set_star(0);
  return skill;
}

// ---- equipment

Piece& PieceOf(Player& player, int64_t id) {
  for (Piece& piece : *RangerOf(player).mutable_equipalllist()) {
    if (piece.equipid() == id) return piece;
  }
  throw Refusal("the ranger has no such piece");
}

const ConfRangerEquipment::Item& RowOf(const Piece& piece) {
  return ServerTable<ConfRangerEquipment>().dict.at(piece.modelid());
}

// The new piece gets an id one above the highest held: with pieces 1 and 3 it is 4. That keeps ids
// distinct among the pieces the ranger has.
Piece& Add(Ranger& ranger, int model) {
  int64_t last = 0;
  for (const Piece& piece : ranger.equipalllist()) last = std::max(last, piece.equipid());
  Piece& piece = *ranger.add_equipalllist();
  piece.set_equipid(last + 1);
  piece.set_modelid(model);
  return piece;
}

Piece Make(Player& player, const pb::Int32Req& request) {
  auto* row = Row<ConfRangerEquipment>(request.param());
  // Only pieces of level 0 can be made; higher ones are reached through Upgrade.
  if (!row || row->Level != 0) throw Refusal("that can't be made");
  player.Pay(CostOf(*row));
  return Add(RangerOf(player), row->Id);
}

Piece Upgrade(Player& player, const pb::Int64Req& request) {
  Piece& piece = PieceOf(player, request.param());
  const ConfRangerEquipment::Item& row = RowOf(piece);
  for (const ConfRangerEquipment::Item& next : ServerTable<ConfRangerEquipment>().dict) {
    // The next level is found by group, part and level, not by counting up the id.
    if (next.Group != row.Group || next.Parts != row.Parts || next.Level != row.Level + 1) continue;
    player.Pay(CostOf(next));
    // Only the model changes, so the piece keeps its id and is still worn if it was.
    piece.set_modelid(next.Id);
    return piece;
  }
  throw Refusal("the piece has the highest level");
}

// Puts it on, in place of what is worn there, or takes it off.
Piece Wear(Player& player, const pb::Int64Req& request) {
  Piece& wanted = PieceOf(player, request.param());
  // Must be read before the loop, which clears the flag of the wanted piece too. Otherwise a worn
  // piece would be put on again instead of taken off.
  const bool isWorn = wanted.flag();
  for (Piece& piece : *RangerOf(player).mutable_equipalllist()) {
    if (RowOf(piece).Parts == RowOf(wanted).Parts) piece.set_flag(false);
  }
  wanted.set_flag(!isWorn);
  return wanted;
}

// Gives back what the pieces cost, but for the drawings.
pb::EmptyResp Melt(Player& player, const pb::RangerEquipResolveReq& request) {
  // All pieces are checked before the first is melted, so a worn or unknown one refuses the
  // request while nothing has changed.
  for (int64_t id : request.equipids()) {
    if (PieceOf(player, id).flag()) throw Refusal("the ranger wears it");
  }
  const std::vector<int> kept = NumberList(Parameter("EquipmentDrawing"));
  auto& pieces = *RangerOf(player).mutable_equipalllist();
  for (int64_t id : request.equipids()) {
    auto piece = std::ranges::find(pieces, id, [](auto& one) { return one.equipid(); });
    if (piece == pieces.end()) continue;  // named twice
    const ConfRangerEquipment::Item& melted = RowOf(*piece);
    for (const ConfRangerEquipment::Item& row : ServerTable<ConfRangerEquipment>().dict) {
      // Adds up the whole way to the present level: a piece of level 2 returns the costs of levels
      // 0, 1 and 2.
      if (row.Group != melted.Group || row.Parts != melted.Parts || row.Level > melted.Level) continue;
      Amounts cost = CostOf(row);
      std::erase_if(cost, [&](auto& one) { return std::ranges::count(kept, one.first) > 0; });
      player.Give(cost);
    }
    // Erasing moves the pieces that follow, which is why each id is looked up afresh.
    pieces.erase(piece);
  }
  return {};
}

// ---- what the ranger gives

template<class Table>
int64_t PowerOf(int id) {
  // A missing row counts as no power. The tables don't agree on the name of the power column, so
  // the right one is picked when the template is compiled.
  auto* row = Row<Table>(id);
  if (!row) return 0;
  if constexpr (requires { row->FightValue; }) {
    return row->FightValue;
  } else {
    return row->FightPower;
  }
}

void CountPower(Player& player) {
  const Ranger& ranger = RangerOf(player);
  int64_t power =
      PowerOf<ConfRangerLevel>(ranger.levelmodelid()) + PowerOf<ConfRanger>(ranger.starlevelmodelid());
  for (const Skill& skill : ranger.skilllist()) {
    power += PowerOf<ConfRangerSkillLevel>(skill.skillid()) + PowerOf<ConfRangerSkillStar>(skill.star());
  }
  for (const Piece& piece : ranger.equipalllist()) {
    // Pieces that aren't worn add nothing.
    if (piece.flag()) power += PowerOf<ConfRangerEquipment>(piece.modelid());
  }
  pb::GeneralPowerMsg& counted = player.Kept<pb::GeneralPowerMsg>();
  // Passes on only the change since the last count: from 1000 to 1200 it gives 200, and a second
  // run gives 0. The new sum has to be stored afterwards, or the same change would be given again.
  player.GivePower(power - counted.rangerpower());
  counted.set_rangerpower(power);
}

// A share of 10000 leaves the value as it is; 12000 turns 500 into 600. Fractions are cut off, and
// the value is widened first so that the product doesn't overflow an int.
void AddAll(Amounts& buffs, const sintint& more, int perTenThousand = 10000) {
  for (auto [id, value] : more) buffs.emplace_back(id, int64_t{value} * perTenThousand / 10000);
}

Amounts OfRanger(const Player& player) {
  const Ranger& ranger = RangerOf(player);
  Amounts buffs;
  if (auto* star = Row<ConfRanger>(ranger.starlevelmodelid())) AddAll(buffs, star->EffectBuff);
  if (auto* level = Row<ConfRangerLevel>(ranger.levelmodelid())) {
    AddAll(buffs, level->EffectBuff_1);
    AddAll(buffs, level->EffectBuff_2);
  }
  for (const Skill& skill : ranger.skilllist()) {
    // With the artifact, each skill works as if it were one level higher. At its last level the
    // next id is missing or belongs to another skill, and then the row of its real level is used.
    auto* row = Row<ConfRangerSkillLevel>(skill.skillid() + (ranger.hasartfact() ? 1 : 0));
    if (!row || row->Type != skill.skillgroupid()) row = Row<ConfRangerSkillLevel>(skill.skillid());
    auto* star = Row<ConfRangerSkillStar>(skill.star());
    // The star's share comes on top of the full value: 2000 makes 12000, which is 120 percent.
    if (row) AddAll(buffs, row->EffectBuff, 10000 + (star ? star->Bouns : 0));
  }
  return buffs;
}

Amounts OfEquipment(const Player& player) {
  Amounts buffs;
  for (const Piece& piece : RangerOf(player).equipalllist()) {
    if (piece.flag()) AddAll(buffs, RowOf(piece).EffectBuff);
  }
  return buffs;
}

// Some levels, a few pieces, and enough to try each thing once.
void Begin(Player& player) {
  Ranger& ranger = RangerOf(player);
  ranger.set_starlevelmodelid(1);
  ranger.set_levelmodelid(6);
  // Besides the experience, this call brings the skills that the level set above has opened.
  Teach(ranger, 90);
  for (const ConfRangerEquipment::Item& row : ServerTable<ConfRangerEquipment>().dict) {
    // Worn from the start are parts 1 and 2 of group 1 at level 1; the odd parts of group 2 lie
    // ready at level 0.
    const bool isWorn = row.Group == 1 && row.Level == 1 && row.Parts <= 2;
    const bool isSpare = row.Group == 2 && row.Level == 0 && row.Parts % 2 == 1;
    if (isWorn || isSpare) Add(ranger, row.Id).set_flag(isWorn);
  }
  player.Give({{1043201, 25},
               {1043202, 3},
               {1043211, 40},
               {1043221, 12},
               {1043231, 12},
               {1043101, 60},
               {1043103, 10},
               {1000024, 5000},
               {1040042, 1},
               {1040043, 1}});
  // Stands after the level, star, skills and pieces are set, since it counts all of them.
  CountPower(player);
}

void LookForArtifact(Player& player) {
  constexpr int Spur = 1530500;
  // OfRanger reads this mark to raise the skills. CountPower doesn't look at it, so the two can
  // run in either order.
  RangerOf(player).set_hasartfact(Artifacts::Wears(player, Spur));
}

constexpr int WornByRanger = 26, FromRanger = 28;
const Buffs::Source equipment{WornByRanger, OfEquipment}, blessings{FromRanger, OfRanger};
const Beginning beginning{"ranger", Begin};
const Due power(CountPower), artifact(LookForArtifact);

const Requests requests{
    {ProtoDef::RANGER_GET_MAIN_INFO, Info},
    {ProtoDef::RANGER_CHANGE_NAME, Rename},
    {ProtoDef::RANGER_LEVEL_UPGRADE, GiveLevels},
    {ProtoDef::RANGER_STAR_UPGRADE, GiveStar},
    {ProtoDef::RANGER_EQUIP_MAKE, Make},
    {ProtoDef::RANGER_EQUIP_UPGRADE, Upgrade},
    {ProtoDef::RANGER_EQUIP_ONLINE, Wear},
    {ProtoDef::RANGER_EQUIP_METLING, Melt},
    {ProtoDef::RANGER_SKILL_LEVEL_UPGRADE, GiveSkillLevels},
    {ProtoDef::RANGER_SKILL_STAR_UPGRADE, GiveSkillStar},
    {ProtoDef::RANGER_SKILL_LEVEL_RESET, ResetSkillLevel},
    {ProtoDef::RANGER_SKILL_STAR_RESET, ResetSkillStar},
};

}  // namespace
