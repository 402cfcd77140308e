#include "standin/Requests.h"

#include <unordered_map>

namespace {

std::unordered_map<int, Requests::Handler>& Table() {
  static std::unordered_map<int, Requests::Handler> table;
  return table;
}

std::vector<void (*)(Player&)>& DueFunctions() {
  static std::vector<void (*)(Player&)> functions;
  return functions;
}

}  // namespace

Requests::Requests(std::initializer_list<Entry> entries) {
  for (const Entry& entry : entries) {
    if (!Table().emplace(entry.opcode, entry.handler).second) {
      throw std::logic_error("two functions serve request " + std::to_string(entry.opcode));
    }
  }
}

const Requests::Handler* Requests::Find(int opcode) {
  auto found = Table().find(opcode);
  return found == Table().end() ? nullptr : &found->second;
}

Due::Due(void (*function)(Player&)) {
  DueFunctions().push_back(function);
}

void Due::Run(Player& player) {
  for (auto function : DueFunctions()) function(player);
}
