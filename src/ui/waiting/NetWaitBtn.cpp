/*
 * Shows on a button that its request is under way. NetWaitBtn checks its opcode whenever the
 * client's send event fires and puts a spinner on the button if the client holds that opcode. From
 * then on the spinner looks after itself: it is destroyed once the client no longer holds the
 * opcode.
 */
#include "ui/waiting/NetWaitBtn.h"

#include "core/MsgDef.h"
#include "engine/scene/Time.h"
#include "engine/values/Log.h"
#include "net/GameSocketClient.h"
#include "ui/effects/EffectManage.h"

REGISTER_COMPONENT(NetWaitBtn)
REGISTER_COMPONENT(NetWaitingBtn)

namespace {
constexpr double kUnseen = 0.2;  // seconds
constexpr int kAbove = 10;
}  // namespace

void NetWaitBtn::OnEnable() {
  DelWaitBtn();
  GameSocketClient::instance().SendDataEnQueue.Add(this, &NetWaitBtn::StartWaitCMDListening);
}

void NetWaitBtn::OnDisable() {
  DelWaitBtn();
  // At shutdown the client may be gone before the button.
  if (GameSocketClient::IsDestroyed()) return;
  GameSocketClient::instance().SendDataEnQueue.Remove(this, &NetWaitBtn::StartWaitCMDListening);
}

void NetWaitBtn::StartWaitCMDListening() {
  if (netWaitCMD <= 0 || !GameSocketClient::instance().ContainCMD(netWaitCMD)) return DelWaitBtn();
  Log::Info(netWaitCMD, "..New WaitBtn");
  // The event also fires for other requests, so a spinner that is already there is kept.
  if (!WaitingGa) ShowWaitCMD();
}

void NetWaitBtn::ShowWaitCMD() {
  WaitingGa = NetWaitingBtn::InitCMDWait(netWaitCMD, object);
}

void NetWaitBtn::DelWaitBtn() {
  // A spinner made for another opcode is only let go here; its own check in each frame ends it.
  if (WaitingGa && WaitingGa->Cmd() == netWaitCMD) WaitingGa->object->Destroy();
  WaitingGa = nullptr;
}

NetWaitingBtn* NetWaitingBtn::InitCMDWait(int cmd, SceneObject* target) {
  SceneObject* shown = EffectManage::GetItem("NetWaitingBtn");
  if (!shown) return nullptr;
  shown->SetLayer(target->Layer(), true);
  auto* spinner = shown->Get<NetWaitingBtn>();
  spinner->Init(cmd, target);
  return spinner;
}

void NetWaitingBtn::Init(int cmd, SceneObject* target) {
  object->SetParent(target);
  object->SetLocalPosition({});
  object->SetLocalScale({1, 1, 1});
  if (auto* covered = target->Get<Widget>()) {
    auto* widget = Get<Widget>();
    widget->SetSize(covered->Width(), covered->Height());
    widget->SetDepth(covered->Depth() + kAbove);
  }
  waitingObject->SetActive(false);
  mCMD = cmd;
  // Only the inner picture waits these 0.2 seconds; the spinner object covers the button from the
  // start.
  initTime = Time::Now() + kUnseen;
}

void NetWaitingBtn::OnStart() {
  Listen(MsgDef::MSG_RECEIVE_PROTOCOL, &NetWaitingBtn::OnRecieveData);
}

void NetWaitingBtn::OnLateFrame() {
  if (mCMD == 0) return;
  // The connection may have ended, and the request with it.
  if (!GameSocketClient::instance().ContainCMD(mCMD)) return object->Destroy();
  if (Time::Now() > initTime) waitingObject->SetActive(true);
}

void NetWaitingBtn::OnRecieveData(const Message& message) {
  if (GameBase::Packet::Of(message).PacketCmdID != mCMD) return;
  // Another request with the same opcode may still be waiting, and then the spinner stays.
  if (!GameSocketClient::instance().ContainCMD(mCMD)) object->Destroy();
}

void NetWaitingBtn::OnDisable() {
  if (mCMD != 0) object->Destroy();
}
