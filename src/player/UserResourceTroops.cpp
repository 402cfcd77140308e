// The troops among what the player owns.
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "data/RewardIds.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "player/SwitchServerData.h"
#include "player/UserResource.h"
#include "proto/BuildingMsg.pb.h"
#include "ui/UIManager.h"

namespace {

// Builds the body that TrainArmy, PromotionArmy and DelArmy share, with id and count in item1.
// GetTrainArmy and HealArmyRequest fill other fields, so they build their own requests.
pb::BuildingReqMsg AboutTroops(int armyID, int num, bool immediately = false) {
  pb::BuildingReqMsg request;
  request.mutable_item1()->set_itemid(armyID);
  request.mutable_item1()->set_itemcount(num);
  request.set_isimmediately(immediately);
  return request;
}

}  // namespace

void UserResource::OnPushArmyMsg(const Message& message) {
  SetArmyKeyValue(GameBase::Packet::Read<pb::UserArmyMsg>(message));
  ArmysChanged();
}

void UserResource::OnPushArmysMsg(const Message& message) {
  auto list = GameBase::Packet::Read<pb::UserArmyList>(message);
  // The list is merged into armys: kinds that it doesn't name keep their old record. Listeners are
  // told once, after the last record is in.
  for (const pb::UserArmyMsg& army : list.armylist()) SetArmyKeyValue(army);
  ArmysChanged();
}

void UserResource::SetArmyKeyValue(const pb::UserArmyMsg& army) {
  // A kind that isn't in armys yet gets its entry here, so callers needn't check for it first.
  armys[army.armyid()].CloneFrom(army);
}

void UserResource::ArmysChanged() {
  Dispatcher::Send(this, MsgDef::MSG_USERARMY_UPDATE, {}, 0);
}

void UserResource::TrainArmy(int armyID, int num, bool immediately) {
  NetworkService::GameClientSend(ProtoDef::C2S_BUILDING_TRAINARMY, AboutTroops(armyID, num, immediately));
}

void UserResource::PromotionArmy(int armyID, int num, bool immediately) {
  NetworkService::GameClientSend(ProtoDef::C2S_PROMOTION_ARMY, AboutTroops(armyID, num, immediately));
}

void UserResource::GetTrainArmy(int armyID) {
  pb::BuildingReqMsg request;
  request.set_itemid(armyID);
  NetworkService::GameClientSend(ProtoDef::C2S_BUILDING_GETARMY, request);
}

void UserResource::OnGetArmyMsg(const Message& message) {
  auto army = GameBase::Packet::Read<pb::UserArmyMsg>(message);
  // The old record must be read before SetArmyKeyValue replaces it, since the message carries the
  // new total and not the gain. With 120 free troops known and 150 in the message, the tip says
  // 30. For a kind not held before, the whole count is the gain.
  const UserArmyMsg* known = armys.TryGetValue(army.armyid());
  int64_t gained = army.freecount() - (known ? known->freeCount : 0);
  UIManager::Tell("army_train_tip_5", gained, RewardIds::GetCommonItemName(army.armyid()));
  SetArmyKeyValue(army);
  ArmysChanged();
}

void UserResource::DelArmy(int armyID, int num) {
  // Nothing is subtracted here. The answer carries the record as it stands afterwards, and armys
  // changes only when that arrives.
  Ask(this, ProtoDef::CS_DELARMYS, AboutTroops(armyID, num), [this](const auto& left) {
    SetArmyKeyValue(left);
    ArmysChanged();
  });
}

void UserResource::HealArmyRequest(const sintint& counts, bool immediately) {
  AudioManager::instance().PlayEffect(AudioManager::hospital_heal);
  pb::BuildingReqMsg request;
  for (auto [id, count] : counts) {
    // Kinds with a count of zero are left out of the request.
    if (count == 0) continue;
    pb::ItemSpecMsg& troops = *request.add_itemlist();
    troops.set_itemid(id);
    troops.set_itemcount(count);
  }
  request.set_isimmediately(immediately);
  NetworkService::GameClientSend(ProtoDef::BUILDING_HEALARMY, request);
}

void UserResource::GetHealArmyRequest() {
  NetworkService::GameClientSend(ProtoDef::BUILDING_GETHEALARMY, pb::EmptyReq());
}

void UserResource::OnRecvGetHealArmy(const Message&) {
  UIManager::Tell("hospital_8");
}

sintint UserResource::GetWoundedArmy() const {
  sintint wounded;
  for (auto& [id, army] : armys) {
    // Kinds without wounded get no entry, so an empty result means that nobody is wounded.
    // GetHealingArmy follows the same rule.
    if (army.wounded > 0) wounded[id] = static_cast<int>(army.wounded);
  }
  return wounded;
}

sintint UserResource::GetHealingArmy() const {
  sintint healing;
  for (auto& [id, army] : armys) {
    if (army.healing > 0) healing[id] = army.healing;
  }
  return healing;
}

bool UserResource::IsNewTrain() {
  constexpr int kNewTraining = 35;
  return SwitchServerData::instance().GetSwitchBool(kNewTraining);
}
