/*
 * Keeps what the player picks for the optional boxes and sends it to the game server once a box
 * has been ordered. Picks lie in the local settings by box type and slot. OnOrdered() copies them
 * into waiting, SendPicks() sends them, and an entry without an answer is sent again after the
 * next login. Take() passes the state of the free box on to UserPurchase.
 */
#include "features/shop/store/pages/PurchaseOptainalManager.h"

#include "core/Login.h"
#include "core/MsgDef.h"
#include "core/settings/LocalDataManager.h"
#include "data/ConfigLoader.h"
#include "features/shop/store/UserPurchase.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "player/Rewards.h"
#include "proto/CommonMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "proto/PaymentMsg.pb.h"
#include "sdk/SDKManager.h"

REGISTER_COMPONENT(PurchaseOptainalManager)

namespace {

// Type and slot are joined without a separator: type 2, slot 1 ends in "21". Keys stay distinct as
// long as a slot has one digit.
std::string KeyOf(int boxType, size_t slot) {
  return Concat("BoxSelectedItemSetting_", boxType, slot);
}

}  // namespace

void PurchaseOptainalManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &PurchaseOptainalManager::OnLoginPush);
  Listen(Packet(ProtoDef::GET_PURCHASE_OPTAINAL_INFO), &PurchaseOptainalManager::OnInfo);
  Listen(UserPurchase::kOrdered, &PurchaseOptainalManager::OnOrdered);
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &PurchaseOptainalManager::SendWaiting);
  // Gives the item id picked for a slot of the order in progress, or 0 if that order is no box or
  // has fewer picks.
  SDKManager::hooks.chosenForBox = [](int slot) {
    auto* box = ConfigLoader::Row<ConfPurchaseOptional>(SDKManager::hooks.orderInProgress().id);
    const Picks picks = box ? SavedPicks(box->Type) : Picks();
    return slot < std::ssize(picks) ? picks[slot]->Id : 0;
  };
}

PurchaseOptainalManager::Picks PurchaseOptainalManager::SavedPicks(int boxType) {
  Picks picks;
  for (size_t slot = 0; slot < kPicks; ++slot) {
    const auto id = static_cast<int>(LocalDataManager::GetCurInt(KeyOf(boxType, slot)));
    auto* row = id > 0 ? ConfigLoader::Row<ConfPurchaseOptionalShop>(id) : nullptr;
    // Gaps close up: saved ids 5, -1 and 7 give two picks, so an index here needn't be the saved
    // slot.
    if (row) picks.push_back(row);
  }
  return picks;
}

void PurchaseOptainalManager::SavePicks(int boxType, const Picks& picks) {
  constexpr int kEmpty = -1;
  // Writes the unused slots too, or picks of an earlier, longer choice would come back.
  for (size_t slot = 0; slot < kPicks; ++slot) {
    LocalDataManager::SetCurInt(KeyOf(boxType, slot), slot < picks.size() ? picks[slot]->Id : kEmpty);
  }
}

void PurchaseOptainalManager::OnLoginPush(const Message& message) {
  const auto push = GameBase::Packet::Read<pb::LoginPushMsg>(message);
  if (push.has_chooseactivityinforesp()) Take(push.chooseactivityinforesp());
}

void PurchaseOptainalManager::OnInfo(const Message& message) {
  Take(GameBase::Packet::Read<pb::ChooseActivityInfoResp>(message));
}

void PurchaseOptainalManager::Take(const pb::ChooseActivityInfoResp& told) {
  info = told;
  const bool isFree = info.freereward() == 0;
  // Stores the new value and compares the old one, so the message goes out on a change alone. The
  // flag starts as true, so a first answer with freereward 0 sends nothing.
  if (std::exchange(UserPurchase::instance().Purchase_Optional_HasFreeBoxCanGet, isFree) == isFree) return;
  MsgDef::MSG_PURCHASE_OPTIONAL_GET_FREE_BOX.Send(isFree);
}

void PurchaseOptainalManager::ClaimFreeBox() {
  if (!UserPurchase::instance().Purchase_Optional_HasFreeBoxCanGet) return;
  Ask(this, ProtoDef::GET_PURCHASE_OPTAINAL_GET_FREE_BOX, pb::EmptyReq(), [this](const auto& reply) {
    pb::ChooseActivityInfoResp claimed = info;
    // At least 1, so that Take() ends the free box even if the reply says 0.
    claimed.set_freereward(std::max(reply.freereward(), 1));
    Take(claimed);
    Rewards::ShowRewardMsg(reply.reward());
  });
}

// ---- what goes with an order

void PurchaseOptainalManager::OnOrdered(const Message& message) {
  auto* order = UserPurchase::kOrdered.In(message);
  auto* box = order && order->type() == OPTIONAL
                  ? ConfigLoader::Row<ConfPurchaseOptional>(order->purchaseid())
                  : nullptr;
  if (!box) return;
  pb::ChooseActivityOrderRep picked;
  picked.set_activityid(info.activityid());
  picked.set_orderid(order->orderid());
  for (auto* row : SavedPicks(box->Type)) picked.add_items(row->Id);
  // Stored before sending, because SendPicks() looks the entry up with at(), which throws if there
  // is none. The player's id is kept so that another account doesn't send these picks.
  waiting[order->orderid()] = {PlayerInfo::Uid(), std::move(picked)};
  SendPicks(order->orderid());
}

void PurchaseOptainalManager::SendPicks(const std::string& orderId) {
  Picked& picked = waiting.at(orderId);
  picked.isUnderWay = true;
  // The callbacks copy orderId, since the reference may be the key of the entry that they erase.
  // Any status but kUnanswered drops the picks; kUnanswered keeps them for SendWaiting().
  Ask(
      this, ProtoDef::GET_PURCHASE_OPTAINAL_BUY, picked.message, [this, orderId] { waiting.erase(orderId); },
      [this, orderId](int status) {
        auto found = waiting.find(orderId);
        if (found == waiting.end()) return;
        found->second.isUnderWay = false;
        if (status != kUnanswered) waiting.erase(found);
      });
}

// The connection was lost before they had arrived.
void PurchaseOptainalManager::SendWaiting(const Message&) {
  const int64_t player = PlayerInfo::Uid();
  for (const auto& [orderId, picked] : waiting) {
    // Picks still under way are skipped, so they aren't sent twice.
    if (picked.player == player && !picked.isUnderWay) SendPicks(orderId);
  }
}
