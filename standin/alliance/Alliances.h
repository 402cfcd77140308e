// The alliances of the player's kingdom and the people in them. The others are the same for every start; the
// player's own changes as long as he belongs to it.
//
//   pb::AllianceBasicInfo& own = Alliances::Own(player);  // refuses without one
//   Alliances::NeedManager(player);                       // refuses below the fourth rank
#pragma once

#include <optional>
#include <vector>

#include "proto/AllianceMsg.pb.h"
#include "standin/Player.h"

namespace pb {
class WorldMarchResp;
class WorldPointMsg;
}  // namespace pb

class Alliances {
 public:
  using Record = pb::AllianceBasicInfo;
  using Member = pb::AllianceMemberInfo;
  using People = google::protobuf::RepeatedPtrField<Member>;
  enum Rank { None = 0, R1 = 10, R2 = 20, R3 = 30, R4 = 40, R51 = 51, R52 = 52, R53 = 53, Leader = 60 };

  static std::vector<Record> All(Player& player);
  static std::optional<Record> Known(int id);  // as every start has it, and without its people
  static std::optional<Record> Find(Player& player, int id);
  static std::vector<Member> MembersOf(Player& player, int id);
  // Neighbours who are in none.
  static std::vector<Member> Strangers(Player& player);
  static Member Self(const Player& player);
  static pb::SimpleUserProfileResp ProfileOf(const Player& player, const Member& member,
                                             const Record& alliance);

  static int OwnId(Player& player);  // 0: none
  static Record& Own(Player& player);
  static People& Members(Player& player);  // the player among them
  static std::vector<Member> Others(Player& player);
  static Member& Find(Player& player, int64_t uid);
  static int RankOf(Player& player);
  static void NeedManager(Player& player);
  // The own leader has been away for so long that another may take his place.
  static bool IsLeaderGone(Player& player);

  static void Enter(Player& player, const Record& alliance, int rank);
  static void Leave(Player& player);
  // The player is asked to join. He is taken in at once if he wants to.
  static bool Invite(Player& player, int id);
  static void Add(Player& player, Member member);
  static void Remove(Player& player, int64_t uid);
  static void SetRank(Player& player, int64_t uid, int rank);
  // Towards the next level.
  static void GiveExp(Player& player, int64_t exp);
  // The player's, for the ranking.
  static void CountDonation(Player& player, int64_t amount);

  // What has happened, for the logs.
  static void Note(Player& player, int type, const std::string& who, const std::string& to = {},
                   int oldRank = 0, int newRank = 0);
  static void Note(Player& player, pb::AllianceEventLog event);
  static void Note(Player& player, pb::AllianceBattleLog battle);
  static void NoteRaid(Player& player, const pb::WorldPointMsg& city);       // the player's on another
  static void NoteDefence(Player& player, const pb::WorldMarchResp& enemy);  // of his own city

 private:
  static void Count(Player& player);
  static void TellMembers(Player& player);  // after each change
};

// For what the other members do once in so many seconds, while the player is one of them.
//
//   static Pace pace(20);
//   if (!pace.IsDue(player)) return;
class Pace {
 public:
  explicit Pace(int seconds) : seconds(seconds) {}
  bool IsDue(Player& player);

 private:
  int seconds;
  int64_t last = 0;
};

// What an alliance has when the player comes to it: stock, sciences, requests for help. What was there of his
// former one goes first.
//
//   const AllianceBeginning store{[](Player& player) { player.Kept<pb::GetAllianceShopResp>() = ... }};
class AllianceBeginning {
 public:
  explicit AllianceBeginning(void (*begin)(Player&));
  static void Run(Player& player);
};
