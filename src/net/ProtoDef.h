// The opcodes of the game-server protocol by name, and what travels under each.
//
//   NetworkService::GameClientSend(ProtoDef::ServerList, pb::EmptyReq());
//   ProtoDef::Find(10726)->reply;  // "pb.ServerListResp"
#pragma once

#include <span>
#include <string_view>

struct Opcode {
  int number;
  std::string_view name;
  std::string_view request;  // full names of messages; empty where there is none
  std::string_view reply;    // for a push, what is pushed
};

struct ProtoDef {
#define OPCODE(name, number, request, reply) static constexpr int name = number;
#include "net/Opcodes.inc"
#undef OPCODE

  // In ascending order. One number can have two names.
  static std::span<const Opcode> All();

  // Null for an opcode that the protocol doesn't have.
  static const Opcode* Find(int number);
  static const Opcode* Find(std::string_view name);

  // A server that hears such a request twice sells twice.
  static bool IsPurchase(int number);
};
