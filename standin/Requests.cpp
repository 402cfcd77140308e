/*
 * Gathers what the features register and hands it out again, by number, by name or one after
 * another. Objects such as Requests, Goods and Due only enter functions into tables from their
 * constructors, and the static functions read those tables later. Each table is a static inside a
 * function, so the first call builds it, even when an object in another file registers before
 * anything else here is ready. Functions found by a key must be unique, and a second one throws;
 * those that simply run in turn may be many.
 */
#include "standin/Requests.h"

#include <unordered_map>

#include "engine/values/Log.h"

namespace {

std::unordered_map<int, Requests::Handler>& Table() {
  static std::unordered_map<int, Requests::Handler> table;
  return table;
}

std::map<std::string, void (*)(Player&)>& Beginnings() {
  static std::map<std::string, void (*)(Player&)> beginnings;
  return beginnings;
}

std::map<int, Goods::Kind>& Kinds() {
  static std::map<int, Goods::Kind> kinds;
  return kinds;
}

std::map<int, ItemEffects::Function>& Effects() {
  static std::map<int, ItemEffects::Function> effects;
  return effects;
}

std::vector<void (*)(Player&)>& Greetings() {
  static std::vector<void (*)(Player&)> greetings;
  return greetings;
}

std::vector<void (*)(Player&)>& DueFunctions() {
  static std::vector<void (*)(Player&)> functions;
  return functions;
}

}  // namespace

Requests::Requests(std::initializer_list<Entry> entries) {
  for (const Entry& entry : entries) {
    // emplace leaves the first handler in place and reports false, so a clash shows instead of one
    // silently winning.
    if (!Table().emplace(entry.opcode, entry.handler).second) {
      throw std::logic_error("two functions serve request " + std::to_string(entry.opcode));
    }
  }
}

const Requests::Handler* Requests::Find(int opcode) {
  auto found = Table().find(opcode);
  // A later entry may rehash the table but doesn't move its elements, so the pointer stays good.
  return found == Table().end() ? nullptr : &found->second;
}

Beginning::Beginning(const char* feature, void (*begin)(Player&)) {
  if (!Beginnings().emplace(feature, begin).second) {
    throw std::logic_error(std::string("two beginnings are called ") + feature);
  }
}

std::set<std::string> Beginning::All() {
  std::set<std::string> all;
  for (const auto& [feature, begin] : Beginnings()) all.insert(feature);
  return all;
}

void Beginning::Run(Player& player, std::set<std::string>& done) {
  for (const auto& [feature, begin] : Beginnings()) {
    // The name goes in first, and only a new one lets the function run: with heroes done, and
    // heroes and mail registered, only mail begins.
    if (done.insert(feature).second) begin(player);
  }
}

Greeting::Greeting(void (*greet)(Player&)) {
  Greetings().push_back(greet);
}

void Greeting::Run(Player& player) {
  // Unlike in Due::Run, one that throws keeps the rest from running.
  for (auto greet : Greetings()) greet(player);
}

Goods::Goods(int kind, const Kind& functions) {
  if (!Kinds().emplace(kind, functions).second) {
    throw std::logic_error("two features keep goods of kind " + std::to_string(kind));
  }
}

const Goods::Kind* Goods::Find(int kind) {
  auto found = Kinds().find(kind);
  return found == Kinds().end() ? nullptr : &found->second;
}

ItemEffects::ItemEffects(std::initializer_list<std::pair<int, Function>> effects) {
  for (const auto& [effect, function] : effects) {
    if (!Effects().emplace(effect, function).second) {
      throw std::logic_error("two functions serve the items' effect " + std::to_string(effect));
    }
  }
}

ItemEffects::Function ItemEffects::Find(int effect) {
  auto found = Effects().find(effect);
  return found == Effects().end() ? nullptr : found->second;
}

namespace {
auto& PaidFunctions() {
  static std::vector<void (*)(Player&, int, int64_t)> functions;
  return functions;
}
}  // namespace

Paid::Paid(void (*function)(Player&, int, int64_t)) {
  PaidFunctions().push_back(function);
}

void Paid::Tell(Player& player, int id, int64_t amount) {
  for (auto function : PaidFunctions()) function(player, id, amount);
}

Due::Due(void (*function)(Player&), Order order) {
  auto& functions = DueFunctions();
  // Each First goes before the earlier ones: registering A as Later, then B and C as First, runs
  // C, B, A.
  functions.insert(order == First ? functions.begin() : functions.end(), function);
}

void Due::Run(Player& player) {
  for (auto function : DueFunctions()) {
    try {
      function(player);
    } catch (const std::exception& error) {  // a refusal too: the others go on
      Log::Error("game server: what was due has failed: ", error.what());
    }
  }
}
