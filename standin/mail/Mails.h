// The player's mailbox on the server. What happens to him elsewhere is written there:
//
//   pb::UserMailMsg mail;
//   *mail.mutable_visitnpc() = report;
//   Mails::Send(player, Mails::Visit, mail, {name});
//
// The newest ones are kept, favourites besides.
#pragma once

#include <string>
#include <vector>

#include "proto/MailMsg.pb.h"
#include "proto/Report.pb.h"
#include "standin/Player.h"

namespace Mails {

// What it is about: its texts, its picture and its tab.
enum Subject {
  AttackWon,
  AttackLost,
  DefenceWon,
  DefenceLost,
  Scouted,
  ScoutedPlace,  // which has a name of its own
  HuntWon,
  HuntLost,
  CampWon,
  CampLost,
  BossHit,
  OwnBossHit,
  FirstBossHit,  // of the newcomers
  BarbariansWon,
  BarbariansLost,
  Gathered,
  Transport,
  Stored,   // in the alliance's warehouse
  Fetched,  // from there
  Trade,
  Visit,
  Spotted,      // a scout was at the player's city
  Unmasked,     // his own was caught
  Devastation,  // many have fallen
  Letter,       // to all members of the alliance
  Donation,
  Welcome,
  Update,
  Page,
  Notice,
  Survey,
  Gift,
  WarReward,  // of the fight for the throne
  // Of an event, whose name is the title.
  Earned,
  Unclaimed,
  Placed,  // in one of its rankings
};

// A value that is itself the key of a text, such as a monster's name, is among `texts` by its key. Returns
// the mail's id.
int64_t Send(Player& player, Subject subject, pb::UserMailMsg mail,
             const std::vector<std::string>& texts = {});

// The same with a report that the client asks for when it shows the mail.
int64_t Send(Player& player, Subject subject, const pb::DBReportFight& fight,
             const std::vector<std::string>& texts);
int64_t Send(Player& player, Subject subject, const pb::ScoutReprot& seen,
             const std::vector<std::string>& texts);

// As mails and reports list goods.
pb::RewardMsg ToReward(const Amounts& amounts);

// The goods are in his stores at once.
void SendGift(Player& player, const Amounts& gift, Subject subject = Gift,
              const std::vector<std::string>& texts = {});
// What an event has brought him, under its name.
void SendRewards(Player& player, int event, const Amounts& rewards, Subject subject = Unclaimed);
// For his place in one of its rankings, whose name is the key of a text.
void SendPrize(Player& player, int event, const char* ranking, int place, const Amounts& prize);

// In the player's language, for what the game doesn't look up.
std::string TextOf(const Player& player, const char* key);

// A banner at the top of the screen, which leads to a mail if there is one.
void Announce(Player& player, pb::BattleMessage::Type type, int64_t mailId = 0);

}  // namespace Mails
