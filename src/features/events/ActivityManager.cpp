#include "features/events/ActivityManager.h"

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "player/RoleData.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ActivityManager)

namespace {
constexpr int kOnlineRewardCount = 17;
}

void ActivityManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::ONLINE_REWARD), &ActivityManager::OnOnlineReward);
}

int ActivityManager::OnlineRewardTime() {
  return static_cast<int>(DayCount::GetValue(kOnlineRewardCount));
}

void ActivityManager::OnlineRewardRequest() {
  AudioManager::instance().PlayEffect("U_040");
  NetworkService::GameClientSend(ProtoDef::ONLINE_REWARD, pb::EmptyReq());
}

void ActivityManager::OnOnlineReward(const Message& message) {
  UIManager::instance().OpenUI(UIConst::GetRewardOnlyOnePanel,
                               {GameBase::Packet::Read<pb::RewardMsg>(message)});
  Dispatcher::Send(MsgDef::MSG_ONLINE_REWARD_GET);
}
