// The opcodes of the game-server protocol by name, and what travels under each.
//
//   NetworkService::GameClientSend(ProtoDef::ServerList, pb::EmptyReq());
//   ProtoDef::Find(10726)->reply;  // "pb.ServerListResp"
#pragma once

#include <span>
#include <string_view>

namespace pb {
#define OPCODE(name, number, kind, request, reply) \
  class request;                                   \
  class reply;
#include "net/Opcodes.inc"
#undef OPCODE
}  // namespace pb

// An opcode's number and the types of its messages, so that a wrong one doesn't compile.
template<class RequestType, class ReplyType>
struct Op {
  using Request = RequestType;
  using Reply = ReplyType;  // for a push, what is pushed
  int number;
  constexpr operator int() const { return number; }
};

struct Opcode {
  enum class Kind { Asks, Acts, Pushed };
  int number;
  Kind kind;
  std::string_view name;
  std::string_view request;  // full names of messages; empty where there is none
  std::string_view reply;
};

struct ProtoDef {
#define OPCODE(name, number, kind, request, reply) static constexpr Op<pb::request, pb::reply> name{number};
#include "net/Opcodes.inc"
#undef OPCODE

  // In ascending order. One number can have two names.
  static std::span<const Opcode> All();

  // Null for an opcode that the protocol doesn't have.
  static const Opcode* Find(int number);
  static const Opcode* Find(std::string_view name);

  // Whether a request changes nothing, so that it can be written again when its answer is lost.
  static bool MerelyAsks(int number);
};
