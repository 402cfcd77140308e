// The war for the throne of the player's kingdom, which comes round each hour: the great battle, the naming
// of the king, his reign, the little battles for the towers, and a pause before the next great battle.
//
// Another alliance holds the throne when the battle begins. The player's can take it; its leader then names
// the king. When he isn't the leader himself, whoever has fought is named, which may be he.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "proto/ActivityMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

namespace Throne {

constexpr int kEvent = 1400004, kKing = 1680001;  // the war's event, and the king's office

enum Phase { SmallBattle, OnBigBattle, BigBattle, KingSetting, King };  // as the client counts them
Phase Now(const Player& player);
int64_t End(const Player& player);  // of the present phase
int64_t Begin(const Player& player);
int64_t LastBattle(const Player& player);  // when the last great one has ended, or the present one ends

// ---- the throne and its towers, by their places: the throne is 0

using Buildings = google::protobuf::RepeatedPtrField<pb::KingBuildStateInfo>;
Buildings& All(Player& player);  // those that nobody holds have no alliance
int HolderOf(Player& player, int place);
void Conquer(Player& player, int place, int alliance);
int Rival(Player& player, int64_t number);  // one of the other alliances
void BeginBattle(Player& player);
void EndBattle(Player& player);
void Skirmish(Player& player);                            // as time passes
void Apply(Player& player, pb::WorldPointMsg& building);  // as it is now
void TellMap(Player& player, int place);
bool HoldOut(Player& player, int x, int y);  // for gold, as in Sites; false where none of them stands
std::optional<pb::WorldMarchResp> Captain(Player& player, int64_t march);  // who holds one for an alliance
int64_t HeldFor(Player& player, int place, int alliance);                  // in this battle, in seconds
int BuffLevel(Player& player, int place);
int TowersOf(Player& player, int alliance);

constexpr int kShared = 180;  // seconds at the end of the little battle, for giving out what towers bring

// ---- the chests that points open while the towers are fought for
void CloseChests(Player& player);  // a new fight begins
int WaitingChests(Player& player);

// For the table of errands: whether it can be attacked, how strong its defenders are, and what comes of it.
bool IsOpen(Player& player, const pb::WorldPointMsg& building);
double Defence(Player& player, const pb::WorldPointMsg& building);
void Attacked(Player& player, pb::WorldMarchResp& march, const pb::WorldPointMsg& building, bool isWon);

// ---- people

struct Person {
  pb::SimpleUserProfileResp profile;
  std::string flag;  // of his alliance
  int rank = 0;      // in it
};
std::vector<Person> MembersOf(Player& player, int alliance);  // the leader first
std::vector<Person> Everybody(Player& player);                // whom the player can meet in the kingdom
int64_t PointsOf(Player& player, int64_t uid);                // in the war
// Whoever has the most points stands first.
pb::KingCityGetAllyInfoResp ToChoose(Player& player, const std::vector<Person>& people);

// ---- the reign

const pb::KingdomInfoResp& Kingdom(Player& player);
void Crown(Player& player, const pb::KingInfo& king);  // a new reign begins

}  // namespace Throne
