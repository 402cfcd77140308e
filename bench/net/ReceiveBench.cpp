/*
 * Weighs the whole way of received bytes to the handlers against the inflating and parsing alone.
 * Session makes the input of both sides from the same messages: one stream of joined frames, and
 * the separate bodies. On the first side FrameBuffer cuts the stream into packets, a deque holds
 * them, the client takes them in order, and Dispatcher::Update follows each piece of the stream.
 */
#include <zlib.h>

#include <deque>

#include "bench/Ratio.h"
#include "engine/network/Socket.h"
#include "engine/values/Log.h"
#include "net/FrameBuffer.h"
#include "net/GameSocketClient.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "standin/Frames.h"
#include "standin/Player.h"

namespace {

// What a player receives in his first minute: the login reply, lists, and short pushes.
struct Session {
  struct Body {
    std::string bytes;  // as they travel
    size_t inflatedSize;
    std::unique_ptr<google::protobuf::Message> message;
  };
  std::vector<Body> bodies;
  std::string stream;

  Session() {
    Player player;
    player.Begin();
    Add(ProtoDef::LOGINREQ, player.state);
    for (int i = 0; i < 40; ++i) {
      pb::UserItemList items;
      // The lists grow from 30 items to 30 + 39 * 5 = 225, so that bodies of many sizes are among
      // them.
      for (int item = 0; item < 30 + i * 5; ++item) {
        auto* one = items.add_itemlist();
        one->set_itemid(1040000 + item * 7);
        one->set_itemcount(item * 31 % 977);
      }
      Add(kLists, items);
    }
    for (int i = 0; i < 40; ++i) {
      pb::UserResourceMsg resources = player.state.resource();
      Add(kPushes, resources);
    }
  }
  void Add(int16_t opcode, const google::protobuf::Message& message) {
    std::string body = message.SerializeAsString();
    std::string frame = ReplyFrame(opcode, 0, body);
    stream += frame;
    // Without its first 15 bytes the frame is the body as it travels. The size before framing is
    // kept beside it, and an empty message of the same type, from which the other side makes new
    // ones to parse into.
    bodies.push_back(
        {frame.substr(15), body.size(), std::unique_ptr<google::protobuf::Message>(message.New())});
  }
  static constexpr int16_t kLists = 9001, kPushes = 9002;
};

// Reads the packets as managers do.
struct Manager {
  void OnLogin(const Message& message) {
    benchmark::DoNotOptimize(GameBase::Packet::Read<pb::LoginResponseMsg>(message));
  }
  void OnList(const Message& message) {
    benchmark::DoNotOptimize(GameBase::Packet::Read<pb::UserItemList>(message));
  }
  void OnPush(const Message& message) {
    benchmark::DoNotOptimize(GameBase::Packet::Read<pb::UserResourceMsg>(message));
  }
};

}  // namespace

RATIO(ReceivedFramesAgainstInflatingAndParsing, 1.3) {
  Log::SetLevel(Log::Level::Warning);
  Session session;
  Manager manager;
  Dispatcher::Add(Packet(ProtoDef::LOGINREQ), &manager, &Manager::OnLogin);
  Dispatcher::Add(Packet(Session::kLists), &manager, &Manager::OnList);
  Dispatcher::Add(Packet(Session::kPushes), &manager, &Manager::OnPush);
  GameSocketClient& client = GameSocketClient::instance();
  GameBase::FrameBuffer received;
  std::deque<GameBase::Packet> packets;

  double ratio = MeasureRatio(
      [&] {
        // A piece may end in the middle of a frame, so the buffer lives outside the loop and gets
        // the pieces in order. The last one may be shorter, as substr stops at the end.
        for (size_t at = 0; at < session.stream.size(); at += Socket::kReadSize) {
          received.Receive(std::string_view(session.stream).substr(at, Socket::kReadSize),
                           [&](GameBase::Packet packet) { packets.push_back(std::move(packet)); });
          for (; !packets.empty(); packets.pop_front()) client.RecieveData(packets.front());
          Dispatcher::Update();
        }
      },
      [&] {
        for (const Session::Body& body : session.bodies) {
          std::unique_ptr<google::protobuf::Message> message(body.message->New());
          // Equal sizes mean that the body travelled as it was, so there is nothing to inflate.
          if (body.bytes.size() == body.inflatedSize) {
            message->ParseFromString(body.bytes);
            continue;
          }
          std::string inflated(body.inflatedSize, '\0');
          // Holds the room in the buffer before the call, and the number of bytes written after
          // it.
          uLongf size = inflated.size();
          uncompress(reinterpret_cast<Bytef*>(inflated.data()), &size,
                     reinterpret_cast<const Bytef*>(body.bytes.data()), body.bytes.size());
          message->ParseFromString(inflated);
        }
      });
  // The handlers were added with the address of the local manager, so they go before it does.
  Dispatcher::Clear();
  return ratio;
}
