/*
 * Sends a request each TIME_SPAN and counts those unanswered in delayTimes, which Update raises
 * and Recv lowers from the socket worker; past the limit it reports an error and disconnects.
 */
#include "net/HeartBeat.h"

#include "core/time/TimeUtils.h"
#include "net/GameSocketClient.h"
#include "net/Network.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"

namespace GameBase {

void HeartBeat::InitTime() {
  updateTime = Network::Seconds();
  delayTimes = 0;
}

void HeartBeat::Update() {
  const int64_t now = Network::Seconds();
  if (now - updateTime < TIME_SPAN) return;
  updateTime = now;
  // Without any reply, requests go out at about 10, 20 and so on up to 110 seconds, and the
  // connection is dropped at 120.
  if (delayTimes <= LIMIT_TIMES) {
    ++delayTimes;
    Send();
  } else {
    net.onError("HearBeat Time Out ~~~~!!! server disconnected");
    net.Disconnect();
  }
}

void HeartBeat::Send() {
  static const pb::ItemSpecMsg empty;
  net.Send(ProtoDef::HEARTBEAT, empty);
}

void HeartBeat::Recv(const Packet& packet) {
  if (packet.PacketCmdID != ProtoDef::HEARTBEAT) return;
  // A refused heartbeat counts as answered too, since it shows that the server is there.
  --delayTimes;
  if (packet.Status != 0) return;
  const int32_t serverTime = packet.Read<pb::StatusMessageResp>().statuscode();
  if (serverTime > 0 && GameSocketClient::ConnectionId() == net.id) TimeUtils::SetServerTime(serverTime);
}

}  // namespace GameBase
