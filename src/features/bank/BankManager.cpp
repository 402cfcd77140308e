/*
 * Holds the deposits as the server last told of them, and works out from an entry, the plan's row
 * and the clock what can be done with a plan. The login push fills the map; later replies and the
 * unlock push change single entries and then tell MSG_BANK_UPDATE, upon which the panels ask
 * again. States are not stored but computed at each question, so a deposit turns mature by the
 * clock alone. The timer only has to tell the listeners about it.
 */
#include "features/bank/BankManager.h"

#include <limits>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/RewardIds.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/Rewards.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/CommonMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(BankManager)

namespace {

void TellChange(int id) {
  MsgDef::MSG_BANK_UPDATE.Send(id);
}

void ShowGain(int64_t gold) {
  UIManager::Tell("bank_12", NumberUtils::GetNumberFormatComma(gold));
  pb::RewardMsg reward;
  pb::ItemSpecMsg& item = *reward.add_itemlist();
  item.set_itemid(RewardIds::GOLD);
  // The reward message counts in 32 bits: 3,000,000,000 gold goes into it as 2,147,483,647, while
  // the text above gives the full amount.
  item.set_itemcount(static_cast<int32_t>(std::min<int64_t>(gold, std::numeric_limits<int32_t>::max())));
  Rewards::ShowRewardMsg(reward);
}

}  // namespace

void BankManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &BankManager::OnLoginPush);
  Listen(Packet(ProtoDef::PUSH_BANK_UNLOCK), &BankManager::OnUnlocked);
}

void BankManager::ClearData() {
  bankData.clear();
  maturity.Cancel();
}

void BankManager::OnLoginPush(const Message& message) {
  auto push = GameBase::Packet::Read<pb::LoginPushMsg>(message);
  for (const pb::GoldBankInfo& info : push.bankinfos()) {
    bankData[info.id()] = {info.id(), info.unlock() != 0, info.money(), info.savetime()};
    if (info.money() >= 1) AwaitMaturity(bankData[info.id()]);
  }
}

void BankManager::OnUnlocked(const Message& message) {
  auto push = GameBase::Packet::Read<pb::BuildBankUnlockResp>(message);
  GoldBankInfo& info = bankData[push.id()];
  info.id = push.id();
  info.unlock = push.unlock() != 0;
  TellChange(info.id);
}

void BankManager::AwaitMaturity(const GoldBankInfo& info) {
  const int time = GetCollectTime(info);
  // A term that has already ended needs no timer, since GetBankItemState says Mature from then on
  // by itself.
  if (time > TimeUtils::GetCurrentTimeSec()) maturity.Set(time, [this] { TellMaturity(); });
}

void BankManager::TellMaturity() {
  for (const auto& [id, info] : bankData) {
    if (info.money > 0) return TellChange(id);
  }
}

// The answers don't say all of what was asked for.
void BankManager::SaveMoneyRequest(int id, int64_t money) {
  pb::GoldBankSaveMoneyReq request;
  request.set_id(id);
  request.set_money(money);
  Ask(this, ProtoDef::BANK_SAVE, request, [this, money](const auto& reply) {
    // The server took gold for this plan, so it is open. Without the flag a plan whose row has
    // Unlock above 0 would show as Locked in spite of its deposit.
    if (!bankData.contains(reply.id())) bankData[reply.id()].unlock = true;
    GoldBankInfo& info = bankData[reply.id()];
    info.id = reply.id();
    info.money = money;
    info.saveTime = reply.savetime();
    TellChange(info.id);
    AwaitMaturity(info);
  });
}

void BankManager::TakeMoneyRequest(int id, TakeType type) {
  pb::GoldBankTakeMoneyReq request;
  request.set_id(id);
  request.set_taketype(type);
  Ask(this, ProtoDef::BANK_TAKE, request, [this, id](const auto& reply) {
    // The entry is emptied before the change is told, so that a listener who asks at once no
    // longer finds the deposit.
    if (auto* info = bankData.TryGetValue(id)) info->money = 0;
    maturity.Cancel();
    TellChange(id);
    ShowGain(reply.money() + reply.gainmoney());
  });
}

GoldBankInfo BankManager::GetBankInfo(int id) const {
  auto* info = bankData.TryGetValue(id);
  return info ? *info : GoldBankInfo{.id = id};
}

int BankManager::GetCollectTime(const GoldBankInfo& info) {
  auto* plan = ConfigLoader::Row<ConfBuildingBank>(info.id);
  // A deposit made at 1,000,000 with a Time of 86,400 is mature at 1,086,400. Without a row the
  // answer is 0, which lies in the past and so counts as mature.
  return plan ? info.saveTime + plan->Time : 0;
}

BankManager::State BankManager::GetBankItemState(const ConfBuildingBank::Item& plan) const {
  const GoldBankInfo info = GetBankInfo(plan.Id);
  if (plan.Unlock > 0 && !info.unlock) return Locked;
  // With 5,000 in plan 2, an empty plan 1 is Busy, and stays so after plan 2 has matured, until
  // that gold is taken out.
  if (info.money < 1) return GetBankTotalState() == Free ? Free : Busy;
  return TimeUtils::GetCurrentTimeSec() < GetCollectTime(info) ? Maturing : Mature;
}

BankManager::State BankManager::GetBankTotalState() const {
  for (const auto& [id, info] : bankData) {
    if (info.money > 0) return TimeUtils::GetCurrentTimeSec() < GetCollectTime(info) ? Maturing : Mature;
  }
  return Free;
}
