// The game server: real frames over a real socket, for one player at a time.
#pragma once

#include <chrono>
#include <deque>
#include <filesystem>
#include <map>
#include <set>
#include <string>

#include "standin/Frames.h"
#include "standin/Player.h"
#include "standin/Roles.h"
#include "standin/Server.h"

class GameServer : public Server {
 public:
  // What becomes of one reply. With a status the request has no effect, and the body is the one given here.
  struct Fault {
    int16_t status = 0;
    std::string body{};
    bool wrongChecksum = false;
    bool lost = false;
    bool isLast = false;  // the connection ends after it
  };

  // The player is read from the file and kept in it; without one each server begins a new player.
  explicit GameServer(std::filesystem::path saved = {});
  ~GameServer() override { Stop(); }

  static constexpr int AnyDeed = 0;  // in place of an opcode: the next request that changes something
  // Several faults of one opcode befall its replies in turn.
  void SpoilNext(int opcode, const Fault& fault);
  void SpoilNothing();  // forgets those that haven't befallen a reply yet
  // To the player who is logged in; nobody hears it otherwise.
  void Push(int opcode, const google::protobuf::Message& message, int16_t status = 0);

  // Server time, in whole seconds of the Unix epoch. It runs at the speed given: 0 stands still.
  void SetClock(int64_t now, double speed = 1);
  // What comes due meanwhile has happened when this returns.
  void Advance(int64_t seconds);
  int64_t Now();

  // Looks at the player, or changes him, on the server's thread. What that pushes goes out at once.
  template<class F>
  auto WithPlayer(F&& function) {
    return Do([&] {
      struct Afterwards {
        GameServer& server;
        ~Afterwards() {
          server.changed = true;  // also by what the client isn't told of
          server.Flush();
        }
      } afterwards{*this};
      player.now = Time();
      return function(player);
    });
  }

  // The opcodes asked for since the start, heartbeats left out.
  std::vector<int> Seen();
  // Deeds that came word for word as on the connection before, since this was last asked. They are faults of
  // the client unless the player has done the same again.
  std::vector<int> HeardAgain();

 protected:
  void OnData(Connection& connection) override;
  void OnClosed(Connection& connection) override;
  void OnStart() override;
  void OnStop() override;

 private:
  using Clock = std::chrono::steady_clock;

  void Serve(Connection& connection, const RequestFrame& request);
  // The reply's status and body.
  std::pair<int16_t, std::string> Answer(Connection& connection, const RequestFrame& request);
  std::string Login(Connection& connection, const std::string& body);
  void NoteDeed(const RequestFrame& request);
  Fault NextFault(int opcode);
  void Tick();
  void Update();
  void Flush();
  void Save();
  int64_t Time() const;

  const std::filesystem::path saved;
  Player player;
  Roles roles{saved};
  Connection* session = nullptr;  // where the player is logged in
  std::map<int, std::deque<Fault>> faults;
  std::vector<int> seen, heardAgain;
  std::set<std::pair<int, std::string>> deeds, earlierDeeds;  // on this connection, and on the one before
  asio::steady_timer timer{io};
  bool changed = false;

  int64_t clockBase;
  Clock::time_point clockSet = Clock::now();
  double clockSpeed = 1;
};
