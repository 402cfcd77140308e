#include "net/Network.h"

#include <google/protobuf/message.h>

#include <algorithm>
#include <chrono>

#include "engine/scene/MainThread.h"
#include "engine/values/Clock.h"
#include "engine/values/Log.h"
#include "net/Messages.h"
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"

namespace GameBase {

namespace {

constexpr int kLastTraced = 9999;  // pushes have higher opcodes
constexpr int kMostWaits = 3;      // time-outs or lost connections in a row that a request outlives

template<class F>
void Guard(F&& handler) {
  try {
    handler();
  } catch (const std::exception& error) {
    Log::Error(error.what());
  }
}

bool IsLogin(const Packet& packet) {
  return packet.PacketCmdID == ProtoDef::LOGINREQ || packet.PacketCmdID == ProtoDef::C2S_ReConnect;
}

bool HasPlayer(const Packet& packet) {
  pb::LoginResponseMsg reply;
  return Messages::Parse(packet.PacketCmdID, packet.data, reply) && reply.gameuid() != 0;
}

}  // namespace

int64_t Network::Seconds() {
  return std::chrono::duration_cast<std::chrono::seconds>(Clock::RealNow()).count();
}

void Network::Init() {
  client = std::make_shared<TCPClient>(id);
  heartBeat = std::make_unique<HeartBeat>(*this);
  StartTrace();
}

void Network::Register(std::function<void(const Packet&)> packetHandler,
                       std::function<void(const std::string&)> errorHandler) {
  serverCmd = std::move(packetHandler);
  onError = std::move(errorHandler);
}

// ---- connecting

void Network::Connect(const std::string& ip, int port, std::function<void()> onConnected) {
  if (isDestroyed) return;
  if (id == 0) Log::Info("开始连接游戏服务器:", ip);
  connectTime = Clock::RealNow();
  connecting = true;
  isUp = false;
  onConnect = std::move(onConnected);
  ++attempt;
  client->On([weak = weak_from_this(), ip](const std::string& failure) {
    Log::Info("连接游戏服务器失败:", ip, " ", failure);
    auto self = weak.lock();
    if (!self) return;
    std::lock_guard lock(self->mutex);
    self->lossReason = failure;
  });
  client->Connect(ip, port, [weak = weak_from_this(), attempt = attempt] {
    // The last read of the socket before this one is over, as both happen on the same worker.
    if (auto self = weak.lock()) self->received.Reset();
    MainThread::Post([weak, attempt] {
      auto self = weak.lock();
      if (self && self->connecting && self->attempt == attempt) self->FinishConnect();
    });
  });
}

void Network::FinishConnect() {
  Log::Info("连接游戏服务器成功:", client->IP());
  connecting = false;
  isUp = true;
  // The count of unanswered heartbeats starts anew, so those that never left must not leave now.
  heartBeat->InitTime();
  std::erase_if(sendPacketList, [](auto& request) { return request->cmdID == ProtoDef::HEARTBEAT; });
  {
    std::lock_guard lock(mutex);
    oldPackets = packetList.size();
    isReadingPaused = false;
    lossReason.clear();
  }
  Recv();
  onConnect();
}

void Network::CheckConnect() {
  if (!connecting || Clock::RealNow() - connectTime <= connectTimeOut) return;
  if (id == 0) {
    Disconnect();
  } else {
    connecting = false;
    client->Disconnect();
  }
  onError("连接超时");
}

void Network::Disconnect() {
  connecting = false;
  isUp = cansendmessage = false;  // the next connection needs a login of its own
  loginCmd = 0;
  std::vector<int16_t> lost;
  std::erase_if(pending, [&](auto& request) {
    const bool isLost = !ProtoDef::MerelyAsks(request->cmdID);
    if (!isLost) return false;
    lost.push_back(request->cmdID);
    lostFrames.insert(request->data);
    // The same once more, from a second tap: the player looks first whether it is done already.
    std::erase_if(sendPacketList, [&](auto& waiting) { return waiting->data == request->data; });
    return true;
  });
  for (auto& request : pending) {
    request->timeNum = 1;
    request->sendTime.reset();
    ++request->reconnect;
    std::erase(sendPacketList, request);
  }
  // Before those that were never written, so that the server hears them all in the player's order.
  sendPacketList.insert(sendPacketList.begin(), pending.begin(), pending.end());
  StartTrace();
  if (!isDestroyed) client->Disconnect();
  for (int16_t opcode : lost) {
    if (!ContainCMD(opcode)) CMDOnceCallBack.erase(opcode);  // else it belongs to one that is still to go out
  }
  givenUp.insert(lost.begin(), lost.end());
  if (onGivenUp && !lost.empty()) onGivenUp(lost);
}

void Network::OnDestroy() {
  client->Disconnect();
  isDestroyed = true;
  connecting = isUp = false;
  CMDOnceCallBack.clear();
  pending.clear();
  sendPacketList.clear();
  StartTrace();
  std::lock_guard lock(mutex);
  packetList.clear();
  unhandledBytes = 0;
}

// ---- receiving, on the socket worker

void Network::Recv() {
  client->Recv([weak = weak_from_this()](std::string_view bytes) {
    if (auto self = weak.lock()) self->RecvCallback(bytes);
  });
}

void Network::RecvCallback(std::string_view bytes) {
  lastReceived = Seconds();
  received.Receive(bytes, [this](Packet packet) {
    heartBeat->Recv(packet);
    std::lock_guard lock(mutex);
    unhandledBytes += packet.data.size();
    packetList.push_back(std::move(packet));
  });
  {
    std::lock_guard lock(mutex);
    isReadingPaused = unhandledBytes > kMostUnhandled;
    if (isReadingPaused) return;
  }
  Recv();
}

// ---- the frame

void Network::Update() {
  if (!isUp) {
    cansendmessage = false;
    return CheckConnect();
  }
  // Asked first: by then all that came before the loss is in the list.
  const bool isLost = !client->IsConnected();
  if (!isLost) heartBeat->Update();
  const bool wasPacket = HandlePacket();
  if (!isUp) return;  // either has closed the connection
  if (isLost) {
    if (!wasPacket) ReportLoss();
    return;
  }
  if (!CanSendMessage()) return CheckLogin();
  WriteNext();
  CheckReplies();
}

void Network::ReportLoss() {
  cansendmessage = false;
  Disconnect();
  std::unique_lock lock(mutex);
  std::string reason = lossReason;
  lock.unlock();
  onError(reason);
}

std::optional<Packet> Network::TakePacket() {
  std::unique_lock lock(mutex);
  if (packetList.empty()) return {};
  Packet packet = std::move(packetList.front());
  packetList.pop_front();
  unhandledBytes -= packet.data.size();
  if (isReadingPaused && unhandledBytes <= kMostUnhandled / 2) {
    isReadingPaused = false;
    lock.unlock();
    Recv();
  }
  return packet;
}

bool Network::HandlePacket() {
  std::optional<Packet> packet = TakePacket();
  if (!packet) return false;
  const bool isOld = oldPackets > 0;
  const int16_t opcode = packet->PacketCmdID;
  if (isOld) {
    --oldPackets;
    if (givenUp.contains(opcode)) return true;
  } else {
    givenUp.clear();
    lostFrames.clear();
  }
  Log::Info("#NET#<<<==获取数据成功协议:", opcode, " Status:", packet->Status, " clientID:", id);
  const bool isLogin = IsLogin(*packet);
  if (isLogin) {
    // What an earlier socket's server said of a login says nothing about this one.
    if (isOld) return true;
    loginCmd = 0;
    if (packet->Status == 0 && !HasPlayer(*packet)) {
      LeaveEmptyLogin(*std::move(packet));
      return true;
    }
  }
  DropAnswered(*packet);
  RunCallback(*packet);
  if (recieveDataSuccess) Guard([&] { recieveDataSuccess(opcode); });
  serverCmd(*packet);
  if (isLogin && packet->Status == 0) cansendmessage = true;
  return true;
}

// Everybody would forget the player he has and get none, so it counts as a failure of the connection.
void Network::LeaveEmptyLogin(Packet packet) {
  packet.Status = -1;
  RunCallback(packet);
  Disconnect();
  onError(Concat(packet.PacketCmdID, " was accepted without a player"));
}

void Network::DropAnswered(const Packet& packet) {
  const int16_t opcode = packet.PacketCmdID;
  auto answered =
      std::find_if(pending.begin(), pending.end(), [&](auto& request) { return request->cmdID == opcode; });
  if (answered != pending.end()) {
    if (opcode <= kLastTraced) Trace("#NET#recvMessageSDK=>>", recieveCMdDic, opcode, packet.Status);
    // It may wait to be asked again.
    std::erase(sendPacketList, *answered);
    pending.erase(answered);
  } else if (id == 0 && opcode != ProtoDef::HEARTBEAT && opcode <= kLastTraced) {
    Trace("#NET#recvMessageSDK=>>", recieveCMdDic, opcode, packet.Status);
  }
}

void Network::RunCallback(const Packet& packet) {
  auto found = CMDOnceCallBack.find(packet.PacketCmdID);
  if (found == CMDOnceCallBack.end()) return;
  std::shared_ptr<ReplyCallback> callback = found->second;
  Guard([&] {
    if (*callback) (*callback)(packet.Status == 0, packet);
    // The callback may have sent the next request of this opcode, with a callback of its own.
    found = CMDOnceCallBack.find(packet.PacketCmdID);
    if (found != CMDOnceCallBack.end() && found->second == callback) CMDOnceCallBack.erase(found);
  });
}

void Network::WriteNext() {
  if (sendPacketList.empty()) return;
  std::shared_ptr<SendPacketData> request = std::move(sendPacketList.front());
  sendPacketList.pop_front();
  const int16_t opcode = request->cmdID;
  if (id == 0 && opcode != ProtoDef::HEARTBEAT) {
    request->sendTime = Seconds();
    if (std::find(pending.begin(), pending.end(), request) == pending.end()) pending.push_back(request);
    if (opcode <= kLastTraced) Trace("#NET#sendMessageSDK=>>", sendCMdDic, opcode, 0);
  }
  Log::Info("#NET#发送协议==>>:", opcode, " Data:", LogText(*request->data_editor), " clientID:", id);
  client->Send(request->data, [weak = weak_from_this(), opcode](bool success) {
    auto self = weak.lock();
    if (self && success && self->sendDataSuccess) Guard([&] { self->sendDataSuccess(opcode); });
  });
}

void Network::CheckReplies() {
  const int64_t now = Seconds();
  auto late = std::find_if(pending.begin(), pending.end(), [&](auto& request) {
    return now - request->sendTime.value_or(now) > recieveDataTimeOut;
  });
  if (late == pending.end()) return;
  std::shared_ptr<SendPacketData> request = *late;
  if (request->timeNum > kMostWaits) {
    onError(Concat(request->cmdID, "超时", recieveDataTimeOut * 3, "S 且次数超出3次"));
    Disconnect();
  } else if (request->reconnect > kMostWaits) {
    if (onConfirmReconnectTime) onConfirmReconnectTime();
    Disconnect();
  } else {
    // What was written arrives, or the connection breaks: writing it again could only double it.
    ++request->timeNum;
    request->sendTime = now;
  }
}

// The login request is neither queued nor written again, so it needs an end of its own. Its reply is long: as
// long as bytes arrive, it is on its way.
void Network::CheckLogin() {
  constexpr int kLoginTimeOut = recieveDataTimeOut * 3;
  if (loginCmd == 0 || Seconds() - std::max(loginTime, lastReceived.load()) <= kLoginTimeOut) return;
  onError(Concat(loginCmd, "超时", kLoginTimeOut, "S"));
  Disconnect();
}

// ---- sending

void Network::Send(int16_t cmdId, const google::protobuf::Message& data, ReplyCallback callBack) {
  std::string frame = PacketParser::Serialize(cmdId, protoParser.Serialize(data));
  if (lostFrames.contains(frame)) {  // a second tap that came after the loss
    if (onGivenUp) onGivenUp({cmdId});
    return;
  }
  if (callBack) CMDOnceCallBack[cmdId] = std::make_shared<ReplyCallback>(std::move(callBack));
  Log::Info("#NET#发送协议入队列==>>:", cmdId, " Data:", LogText(data), " clientID:", id);
  if (cmdId == ProtoDef::LOGINREQ) {
    WriteLogin(cmdId, frame);
  } else {
    auto request = std::make_shared<SendPacketData>();
    request->cmdID = cmdId;
    request->data = std::move(frame);
    std::shared_ptr<google::protobuf::Message> copy(data.New());
    copy->CopyFrom(data);
    request->data_editor = std::move(copy);
    sendPacketList.push_back(std::move(request));
  }
  if (cmdId != ProtoDef::HEARTBEAT && SendDataQueuAdded) SendDataQueuAdded();
  if (!ConnectState()) onError("消息断开的时候发送消息检测");
}

void Network::ReLogin(const google::protobuf::Message& data, ReplyCallback callBack) {
  std::string frame = PacketParser::Serialize(ProtoDef::C2S_ReConnect, protoParser.Serialize(data));
  CMDOnceCallBack[ProtoDef::C2S_ReConnect] = std::make_shared<ReplyCallback>(std::move(callBack));
  Log::Info("重新登录~~");
  WriteLogin(ProtoDef::C2S_ReConnect, frame);
}

void Network::WriteLogin(int16_t cmdId, const std::string& frame) {
  if (!ConnectState()) return;
  loginCmd = cmdId;
  loginTime = Seconds();
  client->Send(frame, {});
}

bool Network::ContainCMD(int cmd) const {
  auto isOfCmd = [cmd](auto& request) { return request->cmdID == cmd; };
  return std::any_of(pending.begin(), pending.end(), isOfCmd) ||
         std::any_of(sendPacketList.begin(), sendPacketList.end(), isOfCmd);
}

// ---- trace lines, for comparing both ends' logs

void Network::StartTrace() {
  sendCMdDic.clear();
  recieveCMdDic.clear();
  auto now = std::chrono::system_clock::now().time_since_epoch();
  cmdIdPrefix = Concat(std::chrono::duration_cast<std::chrono::seconds>(now).count(), "-");
}

void Network::Trace(const char* text, Counts& counts, int16_t opcode, int16_t status) {
  const int count = ++counts[opcode];
  Log::Info(text, R"({"cmd":")", opcode, R"(","time":")", cmdIdPrefix, opcode, "-", count, R"(","status":)",
            status, "}");
}

}  // namespace GameBase
