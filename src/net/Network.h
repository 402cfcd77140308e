// One connection to a game server: requests out, packets in.
//
// - Requests and replies are matched by opcode alone; of several requests of one opcode, a reply answers the
//   first. A request is queued and written one a frame. What was written arrives, or the connection breaks:
//   so a reply is waited for, and nothing is written twice on one connection. After a loss, what merely asks
//   is asked again, and what would be done twice is given up (Opcodes.inc says which is which).
// - One packet a frame is handled: its request counts as answered, then its one-shot callback runs, then the
//   owner's handler. What arrived before a loss is handled before the loss is reported.
// - The game connection (number 0) sends its queue only after the server has accepted a login.
// Everything but the receiving of bytes happens on the main thread, and so do all handlers unless they say
// otherwise.
#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "net/FrameBuffer.h"
#include "net/HeartBeat.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "net/TCPClient.h"

namespace GameBase {

// A request on its way out.
struct SendPacketData {
  int16_t cmdID = 0;
  int timeNum = 1;    // the time-out that it waits for on this connection: the first, the second...
  int reconnect = 1;  // grows with every lost connection that leaves it unanswered
  std::optional<int64_t> sendTime;  // when that began, by Network::Seconds; none until it is written
  std::string data;                 // the finished frame
  std::shared_ptr<const google::protobuf::Message> data_editor;  // the message itself
};

class Network : public std::enable_shared_from_this<Network> {
 public:
  using Pending = std::vector<std::shared_ptr<SendPacketData>>;

  int id = 0;

  // The owner's. The first two must be set before the connection is used.
  std::function<void(const Packet&)> serverCmd;
  std::function<void(const std::string& text)> onError;
  std::function<void()> onConfirmReconnectTime;                // a request has outlived three reconnects
  std::function<void(const std::vector<int16_t>&)> onGivenUp;  // nobody knows whether the server heard them
  std::function<void()> SendDataQueuAdded;                     // after every request, heartbeats left out
  std::function<void(int16_t opcode)> recieveDataSuccess;      // for every packet
  std::function<void(int16_t opcode)> sendDataSuccess;  // a frame has left; called on the socket worker

  void Init();
  void Register(std::function<void(const Packet&)> serverCmd,
                std::function<void(const std::string&)> onError);

  // Calls back once the socket is connected, before any packet is handled. A connect that takes longer than
  // 10 seconds is given up and reported to onError.
  void Connect(const std::string& ip, int port, std::function<void()> onConnect);
  // The callback gets the next packet of this opcode. A newer request's callback replaces it.
  void Send(int16_t cmdId, const google::protobuf::Message& data, ReplyCallback callBack = {});
  // Asks the server to go on with the session it had; past the queue.
  void ReLogin(const google::protobuf::Message& data, ReplyCallback callBack);
  void Update();
  // Closes the socket and keeps every unanswered request for the next connect.
  void Disconnect();
  // Closes the socket and forgets everything; the connection can't be used again.
  void OnDestroy();

  // From the call of onConnect until the loss of the socket is reported.
  bool ConnectState() const { return isUp; }
  bool IsConnecting() const { return connecting; }
  // Whether a login waits for its reply; a session that is being resumed is none.
  bool IsLoggingIn() const { return loginCmd == ProtoDef::LOGINREQ; }
  bool CanSendMessage() const { return id != 0 || cansendmessage; }
  // Whether a request of this opcode waits to be written or answered.
  bool ContainCMD(int cmd) const;
  // The requests that were written and not answered yet, in the order of their first writing.
  const Pending& RecieveTimeOut() const { return pending; }

  // Real time in whole seconds: the age of requests and heartbeats is measured with it, so that a change of
  // the device's clock makes none of them late.
  static int64_t Seconds();

 private:
  using Counts = std::map<int16_t, int>;

  // On the socket worker
  void Recv();
  void RecvCallback(std::string_view bytes);

  void FinishConnect();
  void ReportLoss();
  bool HandlePacket();  // false when there is none
  void LeaveEmptyLogin(Packet packet);
  std::optional<Packet> TakePacket();
  void DropAnswered(const Packet& packet);
  void RunCallback(const Packet& packet);
  void WriteNext();
  void CheckReplies();
  void CheckLogin();
  void CheckConnect();
  void WriteLogin(int16_t cmdId, const std::string& frame);
  void StartTrace();
  void Trace(const char* text, Counts& counts, int16_t opcode, int16_t status);

  static constexpr int recieveDataTimeOut = 10;
  static constexpr std::chrono::seconds connectTimeOut{10};
  static constexpr size_t kMostUnhandled = 32 << 20;  // bytes of packets; beyond them nothing more is read

  std::shared_ptr<TCPClient> client;
  bool isDestroyed = false;
  std::unique_ptr<HeartBeat> heartBeat;
  ProtoParser protoParser;

  std::atomic<int64_t> lastReceived = 0;
  FrameBuffer received;  // touched on the socket worker alone

  std::mutex mutex;  // of what follows
  std::deque<Packet> packetList;
  size_t unhandledBytes = 0;
  bool isReadingPaused = false;
  std::string lossReason;

  std::deque<std::shared_ptr<SendPacketData>> sendPacketList;
  Pending pending;
  std::map<int16_t, std::shared_ptr<ReplyCallback>> CMDOnceCallBack;
  bool cansendmessage = false;

  bool connecting = false;
  std::chrono::microseconds connectTime{};
  std::function<void()> onConnect;
  int attempt = 0;
  bool isUp = false;
  size_t oldPackets = 0;             // at the front of packetList, from earlier sockets
  std::set<int16_t> givenUp;         // opcodes whose answers among them come too late
  std::set<std::string> lostFrames;  // what may be done already, until the server tells
  int16_t loginCmd = 0;              // the login request that waits for its reply, 0 for none
  int64_t loginTime = 0;

  std::string cmdIdPrefix;
  Counts sendCMdDic, recieveCMdDic;
};

}  // namespace GameBase
