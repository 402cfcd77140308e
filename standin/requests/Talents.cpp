// What the lord learns, on either of two pages.
#include "data/tables/PlayerTables.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/rules/CityRules.h"
#include "standin/world/Marches.h"

namespace {

using Page = pb::GeneralTalentList;

// The page in force is told at the login; the other is kept beside it.
Page& Now(Player& player) {
  Page& page = *player.state.mutable_talentlist();
  // A page that was never used reads 0 here and becomes page 1, so that Exchange can compare the
  // index with 1 and 2.
  if (page.currentindex() == 0) page.set_currentindex(1);
  return page;
}

// A level without a row gives 0 points, and Learn then refuses, since a step up costs at least
// one.
int PointsOf(const Player& player) {
  auto* row = ServerTable<ConfPlayerLevel>().dict.TryGetValue(player.state.general().level());
  return row ? row->Talent : 0;
}

int LevelOf(const Page& page, int line) {
  for (const pb::GeneralTalentMsg& talent : page.generaltalent()) {
    if (talent.talentgroupid() == line) return talent.talentlevel();
  }
  return 0;
}

// The request names a line and the level wanted, not a number of steps, so several levels can be
// taken at once. The reply holds just the changed talent and the page's index.
Page Learn(Player& player, const pb::ItemSpecMsg& request) {
  Page& page = Now(player);
  // One level costs one point, so the sum of the levels is what this page has used. The other page
  // isn't counted.
  int spent = 0;
  for (const pb::GeneralTalentMsg& talent : page.generaltalent()) spent += talent.talentlevel();
  const int before = LevelOf(page, request.itemid()), wanted = request.itemcount();
  bool isKnown = false;
  for (const ConfPlayerTalent::Item& row : ServerTable<ConfPlayerTalent>().dict) {
    if (row.Type == request.itemid() && row.Level == wanted) isKnown = true;
  }
  if (!isKnown || wanted <= before) throw Refusal("there is no such level to learn");
  // With 10 points, 7 of them spent, a line may go from 2 to 5, as 7 + 5 - 2 = 10, but not to 6,
  // which makes 11.
  if (spent + wanted - before > PointsOf(player)) throw Refusal("there are too few talent points");
  Page learnt;
  learnt.set_currentindex(page.currentindex());
  for (pb::GeneralTalentMsg& talent : *page.mutable_generaltalent()) {
    // A line already on the page is raised in place; LevelOf takes the first entry and would
    // overlook a second.
    if (talent.talentgroupid() != request.itemid()) continue;
    talent.set_talentlevel(wanted);
    *learnt.add_generaltalent() = talent;
    return learnt;
  }
  pb::GeneralTalentMsg& talent = *page.add_generaltalent();
  talent.set_talentgroupid(request.itemid());
  talent.set_talentlevel(wanted);
  *learnt.add_generaltalent() = talent;
  return learnt;
}

Page Exchange(Player& player, const pb::Int32Req& request) {
  Page& page = Now(player);
  if (request.param() != 1 && request.param() != 2) throw Refusal("there are two pages");
  if (request.param() != page.currentindex()) {
    std::swap(page, player.Kept<Page>());
    // The page swapped in brings its own index along, so this has to come after the swap.
    page.set_currentindex(request.param());
  }
  return page;
}

Page Reset(Player& player, const pb::BuildingReqMsg& request) {
  auto* free = ServerTable<ConfPlayerLevel>().dict.TryGetValue(player.state.general().level());
  const int freeUpTo = ParameterNumber("TalentRefreshFree");
  // The level TalentRefreshFree itself is still free. Payment comes before the page is emptied.
  if (free && player.state.general().level() > freeUpTo)
    player.PayItem(request.itemid(), request.isimmediately());
  Now(player).clear_generaltalent();
  return Now(player);
}

// So many seconds' yield of every building that produces something.
Amounts Harvest(const Player& player, int64_t seconds) {
  std::map<int, int64_t> yield;
  for (const pb::UserBuildingMsg& building : player.state.buildinglist().buildinglist()) {
    const BuildingRule* rule = CityRules::Get().buildings.Find(building.itemid());
    if (!rule || rule->product == 0) continue;
    // Multiplied before it is divided, so that a short time isn't lost: 100 an hour for 90 seconds
    // is 9000 / 3600, so 2.
    yield[rule->product] +=
        Buffs::More(player, rule->perHour, Buffs::Production, rule->product) * seconds / 3600;
  }
  return {yield.begin(), yield.end()};
}

// A skill works at once, or as a state for a time. Then it rests.
pb::RewardMsg UseSkill(Player& player, const pb::BuildingReqMsg& request) {
  auto* skill = ServerTable<ConfPlayerSkill>().dict.TryGetValue(request.itemid());
  if (!skill) throw Refusal("there is no skill " + std::to_string(request.itemid()));
  const ConfPlayerTalent::Item* talent = nullptr;
  for (const ConfPlayerTalent::Item& row : ServerTable<ConfPlayerTalent>().dict) {
    if (!talent && row.PlayerSkill == skill->Id) talent = &row;
  }
  if (!talent || LevelOf(Now(player), talent->Type) < talent->Level) throw Refusal("the skill isn't learnt");
  auto& skills = *player.state.mutable_playerskills();
  auto known = std::ranges::find(skills, skill->Id, [](auto& one) { return one.skillid(); });
  // A first use adds an entry whose finish time is 0, which passes the test below.
  pb::UserSkillMsg& state = known == skills.end() ? *skills.Add() : *known;
  if (state.finishtime() > player.now) throw Refusal("the skill rests");
  state.set_skillid(skill->Id);
  state.set_isactive(true);
  state.set_starttime(static_cast<int32_t>(player.now));
  // Both times count from the start, so the rest includes the effect: with a Time of 60 and a
  // CoolDown of 600 the skill works for 60 seconds and can be used again after 600.
  state.set_actiontime(state.starttime() + skill->Time);
  state.set_finishtime(state.starttime() + skill->CoolDown);
  player.Push(ProtoDef::PUSH_PLAYER_SKILL, state);
  constexpr int kHarvest = 1051054, kCallBack = 1051047;
  if (skill->EffectBuff.contains(kCallBack)) Marches::CallAllBack(player);
  // The buff's value is the number of seconds to harvest; without it the yields come to 0.
  return player.Reward(Harvest(player, skill->EffectBuff.ValueOr(kHarvest, 0)));
}

// ---- what both bring

Amounts OfTalents(const Player& player) {
  Amounts buffs;
  for (const ConfPlayerTalent::Item& row : ServerTable<ConfPlayerTalent>().dict) {
    // Just the row of the learnt level counts, so lower levels of the line add nothing to it. The
    // page in force is read, so Exchange changes the buffs too.
    if (LevelOf(player.state.talentlist(), row.Type) != row.Level) continue;
    for (const auto& buff : ToAmounts(row.EffectBuff)) buffs.push_back(buff);
  }
  return buffs;
}

Amounts OfSkills(const Player& player) {
  Amounts buffs;
  for (const pb::UserSkillMsg& state : player.state.playerskills()) {
    auto* skill = ServerTable<ConfPlayerSkill>().dict.TryGetValue(state.skillid());
    // Nothing has to remove a state that has run out; the clock alone ends its buffs.
    if (!skill || state.actiontime() <= player.now) continue;
    for (const auto& buff : ToAmounts(skill->EffectBuff)) buffs.push_back(buff);
  }
  return buffs;
}

constexpr int Talent = 5, State = 6;
const Buffs::Source talents{Talent, OfTalents}, skills{State, OfSkills};

const Requests requests{
    {ProtoDef::GENERAL_TALENT_ACTIVE, Learn},
    {ProtoDef::GENERAL_TABLENT_EXCHANGE, Exchange},
    {ProtoDef::GENERAL_TALENT_RESET, Reset},
    {ProtoDef::USE_SKILL, UseSkill},
};

}  // namespace
