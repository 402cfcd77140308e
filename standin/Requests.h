// What the game server answers: one line per request, in the table of the file that serves it.
//
//   const Requests requests{
//       {ProtoDef::BUILDING_BUILD, Build},
//   };
//
// where Build takes the player and the request's message and returns the reply's message. What else the
// client has to hear goes out by player.Push, after the reply. A request that can't be granted throws a
// Refusal.
#pragma once

#include <cstdint>
#include <functional>
#include <initializer_list>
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

// What happens by itself as time passes. Each function runs several times a second and before each request.
class Due {
 public:
  explicit Due(void (*function)(Player&));
  static void Run(Player& player);
};
