// What the game server answers: one line per request, in the table of the file that serves it.
//
//   const Requests requests{
//       {ProtoDef::BUILDING_BUILD, Build},
//   };
//
// where Build takes the player and the request's message and returns the reply's message. What else the
// client has to hear goes out by player.Push, before the reply. A request that can't be granted throws a
// Refusal.
#pragma once

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <set>
#include <stdexcept>
#include <string>

#include "standin/Player.h"

class Requests {
 public:
  using Handler = std::function<std::string(Player& player, const std::string& body)>;

  struct Entry {
    template<class Reply, class Request>
    Entry(int opcode, Reply (*serve)(Player&, const Request&))
        : opcode(opcode), handler([serve](Player& player, const std::string& body) {
            Request request;
            if (!request.ParseFromString(body)) throw Refusal("the request can't be read");
            return serve(player, request).SerializeAsString();
          }) {}

    int opcode;
    Handler handler;
  };

  Requests(std::initializer_list<Entry> entries);

  // None for an opcode that nothing serves.
  static const Handler* Find(int opcode);
};

// What a new player begins with:
//
//   const Beginning heroes{"heroes", [](Player& player) { player.state.mutable_userherolist()... }};
//
// Each runs once for a player, also for one that was saved before the feature was there. None relies on
// another having run before it.
class Beginning {
 public:
  Beginning(const char* feature, void (*begin)(Player&));
  static std::set<std::string> All();
  // Those that aren't among the done ones.
  static void Run(Player& player, std::set<std::string>& done);
};

// What the client hears after each login, besides the login's reply.
class Greeting {
 public:
  explicit Greeting(void (*greet)(Player&));
  static void Run(Player& player);
};

// Things a player owns besides resources, items and troops, so that costs and rewards can name them. The kind
// is what their ids begin with: 103 for 1030001.
class Goods {
 public:
  struct Kind {
    int64_t (*count)(const Player& player, int id);
    void (*give)(Player& player, int id, int64_t amount);  // takes, below 0
  };
  Goods(int kind, const Kind& functions);
  static const Kind* Find(int kind);
};

// What using an item does, by the effect that its row names:
//
//   const ItemEffects effects{{1051042, GiveEnergy}};
//
// An item whose effect nobody serves can't be used.
struct ItemUse {
  int64_t value;  // the effect's first number
  int64_t count;  // of the items used
  int chosen;     // by the player among a box's contents; 0: nothing
  int hero = 0;   // for whom
};
class ItemEffects {
 public:
  // Returns what the player gained.
  using Function = pb::RewardMsg (*)(Player& player, const ItemUse& use);
  ItemEffects(std::initializer_list<std::pair<int, Function>> effects);
  static Function Find(int effect);
};

// Hears what the player pays, item by item.
class Paid {
 public:
  explicit Paid(void (*function)(Player&, int id, int64_t amount));
  static void Tell(Player& player, int id, int64_t amount);
};

// What happens by itself as time passes. Each function runs several times a second and before each request.
class Due {
 public:
  enum Order { First, Later };  // what the others go by, such as the day, comes first
  explicit Due(void (*function)(Player&), Order order = Later);
  static void Run(Player& player);
};
