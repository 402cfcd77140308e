/*
 * Holds the table of opcodes, built at compile time from the same list as the constants of
 * ProtoDef, and searches it by number or by name.
 */
#include "net/ProtoDef.h"

#include <algorithm>

namespace {

constexpr std::string_view FullName(std::string_view name) {
  // A message given as None in the list arrives here as "pb.None" and becomes the empty name.
  return name == "pb.None" ? "" : name;
}

constexpr Opcode kOpcodes[] = {
#define OPCODE(name, number, kind, request, reply) \
  {number, Opcode::Kind::kind, #name, FullName("pb." #request), FullName("pb." #reply)},
#include "net/Opcodes.inc"
#undef OPCODE
};
// The binary search by number relies on this order. Equal numbers are allowed; Find then returns
// the first of them.
static_assert(std::ranges::is_sorted(kOpcodes, {}, &Opcode::number));

}  // namespace

std::span<const Opcode> ProtoDef::All() {
  return kOpcodes;
}

const Opcode* ProtoDef::Find(int number) {
  auto found = std::ranges::lower_bound(kOpcodes, number, {}, &Opcode::number);
  return found != std::end(kOpcodes) && found->number == number ? found : nullptr;
}

const Opcode* ProtoDef::Find(std::string_view name) {
  auto found = std::ranges::find(kOpcodes, name, &Opcode::name);
  return found != std::end(kOpcodes) ? found : nullptr;
}

bool ProtoDef::MerelyAsks(int number) {
  const Opcode* found = Find(number);
  // An unknown opcode counts as one that changes something, so it isn't repeated.
  return found && found->kind == Opcode::Kind::Asks;
}
