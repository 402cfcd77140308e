// What the game server keeps of the player. It is the login reply itself, which requests change in place.
#pragma once

#include <algorithm>
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "proto/LoginMsg.pb.h"
#include "standin/Amounts.h"

// Why a request can't be granted. The player reads the text that belongs to the status, the log the reason.
struct Refusal : std::runtime_error {
  // The client has a text for each.
  static constexpr int16_t General = 1, TooFew = 10, Gone = 2101, NoRoom = 2102;
  explicit Refusal(const std::string& reason, int16_t status = General)
      : std::runtime_error(reason), status(status) {}
  int16_t status;
};

class Player {
 public:
  static constexpr int Gold = 1000000;
  static constexpr int LordExp = 1000005;

  // What a new one has is told by each feature: see Beginning in Requests.h.
  void Begin();
  // False when there is no such file, or none that can be read.
  bool Load(const std::filesystem::path& path);
  void Save(const std::filesystem::path& path) const;

  // What the client hears after its login has been answered.
  void Welcome();

  // Resources, items and troops at home, by their ids.
  int64_t Count(int id) const;
  void Give(int id, int64_t amount);
  void Give(const Amounts& amounts, double times = 1);
  // The same, with the message that tells the client what it was.
  pb::RewardMsg Reward(const Amounts& amounts, int64_t times = 1);
  // Refuses, and takes nothing, unless all of it is there.
  void Pay(const Amounts& cost, int64_t times = 1);
  // In gold. Refuses what can't be bought.
  double Price(int id, int64_t amount) const;
  // Pays with gold for the time, and for what is missing of the cost.
  void PayAtOnce(const Amounts& cost, double times, int64_t seconds);
  // Uses up one of an item, or pays its price instead.
  void PayItem(int id, bool withGold);
  void GivePower(int64_t power);

  // A moment as the messages hold it. The last one that they can hold means forever.
  static int32_t Moment(int64_t time) { return static_cast<int32_t>(std::min<int64_t>(time, INT32_MAX - 1)); }

  pb::UserBuildingMsg& Building(int64_t id);
  pb::UserQueueMsg& Queue(int id);
  pb::UserArmyMsg& Army(int id);
  // The highest level among the buildings of a type, 0 without one.
  int BuildingLevel(int type) const;

  template<class Message>
  void Push(int opcode, const Message& message) {
    pushes.emplace_back(opcode, message.SerializeAsString());
  }
  std::vector<std::pair<int, std::string>> TakePushes();

  pb::LoginResponseMsg state;
  // What else is kept of the player: one message of each type, empty at first. Several of a type have names.
  template<class Message>
  Message& Kept(const std::string& name = {}) {
    auto& kept = others[Message::descriptor()->full_name() + (name.empty() ? "" : "/" + name)];
    if (!kept) kept = std::make_unique<Message>();
    return static_cast<Message&>(*kept);
  }
  template<class Message>
  const Message& Kept() const {
    auto kept = others.find(Message::descriptor()->full_name());
    return kept == others.end() ? Message::default_instance() : static_cast<const Message&>(*kept->second);
  }

  int64_t now = 0;      // server time
  int port = 0;         // of the game server
  bool isHere = false;  // he is logged in, and hears what is pushed
  int64_t lostAt = 0;   // when his connection is to break, for testers
  int64_t skipped = 0;  // seconds that a tester has let pass at once

 private:
  void GiveLordExp(int64_t exp);

  std::map<std::string, std::unique_ptr<google::protobuf::Message>> others;  // by type
  std::set<std::string> begun;  // the features whose beginnings this player has had
  std::vector<std::pair<int, std::string>> pushes;
  bool resourcesChanged = false;
  std::set<int> itemsChanged;
  std::set<int> troopsChanged;
};
