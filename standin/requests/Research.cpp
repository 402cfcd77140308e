// Research, and the buffs that it and the buildings give.
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Requests.h"
#include "standin/requests/Work.h"

namespace {

enum Operation { Nothing = 0, Complete = 3, Removed = 9 };

const ResearchRule& RuleOf(int id) {
  const ResearchRule* rule = Rules::Get().Research(id);
  if (!rule) throw Refusal("no research row " + std::to_string(id));
  return *rule;
}

// The record of a line; it names the row that the line has reached.
pb::UserScienceMsg* RecordOf(Player& player, int line) {
  for (pb::UserScienceMsg& record : *player.state.mutable_sciencelist()->mutable_sciencelist()) {
    const ResearchRule* rule = Rules::Get().Research(record.scienceid());
    if (rule && rule->line == line) return &record;
  }
  return nullptr;
}

pb::UserScienceMsg After(Operation operation, int id) {
  pb::UserScienceMsg message;
  message.set_scienceid(id);
  message.set_op(operation);
  return message;
}

void Reach(Player& player, const ResearchRule& rule) {
  pb::UserScienceMsg* record = RecordOf(player, rule.line);
  if (!record) record = player.state.mutable_sciencelist()->add_sciencelist();
  record->set_scienceid(rule.id);
  player.Push(ProtoDef::PUSH_USERSCIENCE_MSG, After(Complete, rule.id));
  player.GivePower(rule.power);
}

pb::UserScienceMsg Study(Player& player, const pb::BuildingReqMsg& request) {
  const ResearchRule& rule = RuleOf(request.itemid());
  const pb::UserScienceMsg* record = RecordOf(player, rule.line);
  if (rule.level != (record ? RuleOf(record->scienceid()).level : 0) + 1) throw Refusal("not the next level");
  if (request.isimmediately()) {
    player.PayAtOnce(rule.cost, 1, rule.seconds);
    Reach(player, rule);
  } else {
    pb::UserQueueMsg& queue = Work::FreeQueue(player, Work::Science, rule.seconds);
    player.Pay(rule.cost);
    Work::Start(player, queue, rule.id, rule.id, rule.seconds);
  }
  return After(Nothing, rule.id);
}

void FinishResearch(Player& player) {
  for (pb::UserQueueMsg& queue : *player.state.mutable_queuelist()->mutable_queuelist()) {
    if (queue.type() != Work::Science || Work::Idle(queue) || queue.finishtime() > player.now) continue;
    if (const ResearchRule* rule = Rules::Get().Research(queue.itemid())) Reach(player, *rule);
    Work::End(player, queue);
  }
}

void CountBuffs(Player& player) {
  std::map<int, int64_t> sums;
  for (const pb::UserBuildingMsg& building : player.state.buildinglist().buildinglist()) {
    const BuildingRule* rule = Rules::Get().Building(building.itemid());
    if (!rule) continue;
    for (const auto& [id, value] : rule->buffs) sums[id] += value;
  }
  for (const pb::UserScienceMsg& record : player.state.sciencelist().sciencelist()) {
    const ResearchRule* rule = Rules::Get().Research(record.scienceid());
    if (!rule) continue;
    for (const auto& [id, value] : rule->buffs) sums[id] += value;
  }
  pb::BuffList counted;
  for (const auto& [id, value] : sums) {
    pb::BuffMsg& buff = *counted.add_bufflist();
    buff.set_buffid(id);
    buff.set_val(value);
  }
  if (counted.SerializeAsString() == player.state.bufflist().SerializeAsString()) return;
  *player.state.mutable_bufflist() = counted;
  player.Push(ProtoDef::PUSH_BUFF_LIST_MSG, counted);
}

pb::BuffList Buffs(Player& player, const pb::MultiInt32Req&) {
  return player.state.bufflist();
}

const Due finishResearch(FinishResearch);
const Due countBuffs(CountBuffs);

const Requests requests{
    {ProtoDef::C2S_BUILDING_SCIENCERESEARCH, Study},
    {ProtoDef::GET_BUFF_LIST_BY_TYPE, Buffs},
};

}  // namespace

// The client has taken the row under study for the line's record, so it hears what the line has really
// reached.
void Research::CancelWork(Player& player, const pb::UserQueueMsg& queue) {
  const ResearchRule& rule = RuleOf(queue.itemid());
  player.Give(rule.cost, Rules::Get().refund);
  const pb::UserScienceMsg* record = RecordOf(player, rule.line);
  player.Push(ProtoDef::PUSH_USERSCIENCE_MSG,
              record ? After(Nothing, record->scienceid()) : After(Removed, rule.id));
}
