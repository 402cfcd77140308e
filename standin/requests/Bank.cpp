// Gold that is put in the bank for a time, and comes back with interest.
#include "data/tables/BuildingTables.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Payment.h"
#include "standin/Requests.h"
#include "standin/Rules.h"

namespace {

const ConfBuildingBank::Item& PlanOf(int id) {
  auto* plan = ServerTable<ConfBuildingBank>().dict.TryGetValue(id);
  if (!plan) throw Refusal("the bank has no plan " + std::to_string(id));
  return *plan;
}

// A plan without a record gets an empty one, which reads as locked and holding nothing. The
// reference leads into the kept message, so changes through it last.
pb::GoldBankInfo& RecordOf(Player& player, int id) {
  auto& records = *player.Kept<pb::LoginPushMsg>().mutable_bankinfos();
  for (pb::GoldBankInfo& record : records) {
    if (record.id() == id) return record;
  }
  pb::GoldBankInfo& record = *records.Add();
  record.set_id(id);
  return record;
}

pb::GoldBankSaveMoneyResp Save(Player& player, const pb::GoldBankSaveMoneyReq& request) {
  const ConfBuildingBank::Item& plan = PlanOf(request.id());
  pb::GoldBankInfo& record = RecordOf(player, plan.Id);
  // Only plans with Unlock above 0 need opening; OpenBankPlans sets the mark that is tested here.
  if (plan.Unlock > 0 && record.unlock() == 0) throw Refusal("the plan is locked");
  if (request.money() < plan.MinGold || request.money() > plan.MaxGold) throw Refusal("not such an amount");
  // All plans are looked at, this one too, so a player has one deposit at a time and can't add to
  // it.
  for (const pb::GoldBankInfo& other : player.Kept<pb::LoginPushMsg>().bankinfos()) {
    if (other.money() > 0) throw Refusal("a deposit is running");
  }
  // It stays his own, so it doesn't count as spent.
  if (player.Count(Player::Gold) < request.money()) throw Refusal("not enough gold", Refusal::TooFew);
  player.Give(Player::Gold, -request.money());
  record.set_money(request.money());
  record.set_savetime(static_cast<int32_t>(player.now));
  pb::GoldBankSaveMoneyResp reply;
  reply.set_id(plan.Id);
  reply.set_money(record.money());
  reply.set_savetime(record.savetime());
  return reply;
}

pb::GoldBankTakeMoneyResp Take(Player& player, const pb::GoldBankTakeMoneyReq& request) {
  constexpr int Early = 1;
  const ConfBuildingBank::Item& plan = PlanOf(request.id());
  pb::GoldBankInfo& record = RecordOf(player, plan.Id);
  if (record.money() < 1) throw Refusal("the plan holds nothing");
  // Maturity is reached in the very second that savetime plus Time names. Before it, only an early
  // withdrawal is let through.
  const bool isMature = player.now >= record.savetime() + plan.Time;
  if (!isMature && request.taketype() != Early) throw Refusal("the deposit isn't mature");
  pb::GoldBankTakeMoneyResp reply;
  reply.set_money(record.money());
  // Profit is in 1/10000 of the deposit, rounded down: 1000 gold at 500 earns 50. Taken early, the
  // deposit comes back without interest.
  reply.set_gainmoney(isMature ? record.money() * plan.Profit / 10000 : 0);
  player.Give(Player::Gold, reply.money() + reply.gainmoney());
  // Zero money marks the plan as empty, which lets Save accept a new deposit and stops a second
  // withdrawal.
  record.set_money(0);
  return reply;
}

const Requests requests{{ProtoDef::BANK_SAVE, Save}, {ProtoDef::BANK_TAKE, Take}};

}  // namespace

// Can be called repeatedly: a plan already open is skipped, so its push goes out once. The size of
// Unlock doesn't matter here, only that it is above 0.
void OpenBankPlans(Player& player) {
  for (const ConfBuildingBank::Item& plan : ServerTable<ConfBuildingBank>().dict) {
    if (plan.Unlock < 1 || RecordOf(player, plan.Id).unlock() != 0) continue;
    RecordOf(player, plan.Id).set_unlock(1);
    pb::BuildBankUnlockResp opened;
    opened.set_id(plan.Id);
    opened.set_unlock(1);
    player.Push(ProtoDef::PUSH_BANK_UNLOCK, opened);
  }
}
