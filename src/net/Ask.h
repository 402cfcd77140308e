// The one way to ask the game server something whose answer matters:
//
//   Ask(this, ProtoDef::ALLIANCE_OBTAIN_STORE_ITEM_LIST, request,
//       [this](const auto& shop) { ShowGoods(shop); });
//
// - It is dropped with its owner: neither function runs once that is destroyed, so both may use `this`.
// - Replies are matched to requests by opcode alone, so of these only one of an opcode is under way; the next
//   is sent when the one before it has been answered.
// - The functions run right after the packet's event, so all managers have heard the reply by then.
// - Exactly one of them runs. `refused` gets the status, whose text the player has been told already, or
//   kUnanswered when the reply can't be read or the connection was given up with the request.
//
// What managers learn from the reply by itself needs none of this: they listen to the packet's event.
#pragma once

#include <unordered_map>

#include "engine/scene/Component.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"

namespace google::protobuf {
class Message;
}

constexpr int kUnanswered = -1;

class Asking {
 public:
  using Refused = std::function<void(int status)>;
  using Answered = std::function<bool(const GameBase::Packet&)>;  // false: it can't be read

  static void Send(Component* owner, int opcode, const google::protobuf::Message& request, Answered then,
                   Refused refused);

  // For the login layer: hands out a reply, once its event has been sent; and tells all who wait that their
  // connection has gone.
  static void Answer(const GameBase::Packet& packet);
  static void GiveUp();
  static void GiveUp(int opcode);  // only who waits for this one

 private:
  struct Request;
  struct Line;
  static std::unordered_map<int, Line>& Lines();  // by opcode
  static void SendFirst(Line& line, int opcode);
  static void Refuse(Request request, int status);
};

template<class Request, class Reply>
void Ask(Component* owner, Op<Request, Reply> opcode, const std::type_identity_t<Request>& request,
         std::type_identity_t<std::function<void(const Reply&)>> then, Asking::Refused refused = {}) {
  Asking::Send(
      owner, opcode, request,
      [then = std::move(then)](const GameBase::Packet& packet) {
        Reply reply;
        if (!reply.ParseFromArray(packet.data.data(), static_cast<int>(packet.data.size()))) return false;
        if (then) then(reply);
        return true;
      },
      std::move(refused));
}

// Where it only matters that the server has agreed.
template<class Request, class Reply>
void Ask(Component* owner, Op<Request, Reply> opcode, const std::type_identity_t<Request>& request,
         std::function<void()> then, Asking::Refused refused = {}) {
  Asking::Send(
      owner, opcode, request,
      [then = std::move(then)](const GameBase::Packet&) {
        if (then) then();
        return true;
      },
      std::move(refused));
}

// Where only a refusal matters.
template<class Request, class Reply>
void Ask(Component* owner, Op<Request, Reply> opcode, const std::type_identity_t<Request>& request,
         std::nullptr_t, Asking::Refused refused = {}) {
  Ask(owner, opcode, request, Action(), std::move(refused));
}
