// Research.
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/requests/Missions.h"
#include "standin/requests/Work.h"
#include "standin/rules/CityRules.h"
#include "standin/rules/ResearchRules.h"

namespace {

// Moves a player's research up one level at a time. Study checks that the wanted row is the next
// level of its line, then either pays at once and lets Reach record it, or pays and starts a work
// queue. FinishResearch finds that queue when its time has come and calls Reach in turn, and
// CancelWork handles a study that is broken off. They share the player's science list, in which a
// line's record is moved on from row to row.
enum Operation { Nothing = 0, Complete = 3, Removed = 9 };

const ResearchRule& RuleOf(int id) {
  const ResearchRule* rule = ResearchRules::Get().research.Find(id);
  if (!rule) throw Refusal("no research row " + std::to_string(id));
  return *rule;
}

// The record of a line; it names the row that the line has reached.
pb::UserScienceMsg* RecordOf(Player& player, int line) {
  for (pb::UserScienceMsg& record : *player.state.mutable_sciencelist()->mutable_sciencelist()) {
    const ResearchRule* rule = ResearchRules::Get().research.Find(record.scienceid());
    // A record whose row isn't in the rules is passed over. Null at the end means that the line
    // has not been begun.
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
  Missions::Count(player, Missions::Research);
}

pb::UserScienceMsg Study(Player& player, const pb::BuildingReqMsg& request) {
  const ResearchRule& rule = RuleOf(request.itemid());
  const pb::UserScienceMsg* record = RecordOf(player, rule.line);
  // With the record at level 4 this row must be level 5; a line without a record counts as 0, so
  // it starts at level 1.
  if (rule.level != (record ? RuleOf(record->scienceid()).level : 0) + 1) throw Refusal("not the next level");
  const Amounts cost = Buffs::Cheaper(player, rule.cost, Buffs::ResearchCost);
  const int64_t seconds = Buffs::Shorter(player, rule.seconds, Buffs::ResearchTime);
  if (request.isimmediately()) {
    player.PayAtOnce(cost, 1, seconds);
    Reach(player, rule);
  } else {
    // The queue is fetched before the payment, so a refusal here would cost the player nothing.
    pb::UserQueueMsg& queue = Work::FreeQueue(player, Work::Science, seconds);
    player.Pay(cost);
    Work::Start(player, queue, rule.id, rule.id, seconds);
  }
  return After(Nothing, rule.id);
}

void FinishResearch(Player& player) {
  for (pb::UserQueueMsg& queue : *player.state.mutable_queuelist()->mutable_queuelist()) {
    if (queue.type() != Work::Science || Work::Idle(queue) || queue.finishtime() > player.now) continue;
    // A queue whose row isn't in the rules brings nothing but is ended all the same, or it would
    // come up again on the next pass.
    if (const ResearchRule* rule = ResearchRules::Get().research.Find(queue.itemid())) Reach(player, *rule);
    Work::End(player, queue);
  }
}

// The client has taken the row under study for the line's record, so it hears what the line has really
// reached.
void CancelWork(Player& player, const pb::UserQueueMsg& queue) {
  const ResearchRule& rule = RuleOf(queue.itemid());
  player.Give(rule.cost, CityRules::Get().refund);
  const pb::UserScienceMsg* record = RecordOf(player, rule.line);
  player.Push(ProtoDef::PUSH_USERSCIENCE_MSG,
              record ? After(Nothing, record->scienceid()) : After(Removed, rule.id));
}

const Work::Jobs jobs{{Work::Science}, CancelWork};
const Due finishResearch(FinishResearch);

const Requests requests{{ProtoDef::C2S_BUILDING_SCIENCERESEARCH, Study}};

}  // namespace
