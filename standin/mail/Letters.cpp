// What others write to the player: the game's keepers, and the members of his alliance.
#include <algorithm>

#include "net/ProtoDef.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/alliance/Alliances.h"
#include "standin/chat/Phrases.h"
#include "standin/mail/Mails.h"
#include "standin/rules/ItemRules.h"

namespace {

using Mail = pb::UserMailMsg;

constexpr int kFood = 1000001, kWood = 1000002;

// Status 1 is what Collect in Mails.cpp looks for: it pays the goods out and moves the mail on to
// 2, so a gift can be taken once. Each pair is an item's id and its count.
Mail WithGift(std::initializer_list<std::pair<int, int>> gift) {
  constexpr int kToCollect = 1;
  Mail mail;
  mail.set_rewardstatus(kToCollect);
  for (auto [id, count] : gift) {
    pb::ItemSpecMsg& item = *mail.mutable_reward()->add_itemlist();
    item.set_itemid(id);
    item.set_itemcount(count);
  }
  return mail;
}

// Copies the three texts and leaves the rest to Send. The form for Mails::Letter has no words of
// its own, so a text that is empty here stays empty in the mail.
int64_t Write(Player& player, const pb::WriteAllianceMailReq& letter) {
  Mail mail;
  mail.set_title(letter.title());
  mail.set_subtitle(letter.subtitle());
  mail.set_content(letter.content());
  return Mails::Send(player, Mails::Letter, mail);
}

// The player is a member too, and reads his own letter.
pb::EmptyResp WriteToAll(Player& player, const pb::WriteAllianceMailReq& request) {
  Alliances::NeedManager(player);
  // The subtitle may be missing, but nothing would fill in an empty title or content later.
  if (request.title().empty() || request.content().empty()) throw Refusal("an empty letter");
  Write(player, request);
  return {};
}

// The alliance's leader greets whoever has joined, in his own language.
void Greet(Player& player) {
  const auto members = Alliances::Members(player);
  // Among members of equal rank the first one is taken. An empty list gives end(), which has to be
  // ruled out before the leader is read.
  auto leader = std::ranges::max_element(members, {}, &pb::AllianceMemberInfo::rank);
  // A player who leads the alliance himself gets no greeting.
  if (leader == members.end() || leader->uid() == player.state.gameuid()) return;
  constexpr int kWelcome = 6, kFlag = 3;
  const std::string_view language = Phrases::LanguageOf(leader->uid(), player.state.profile().lang());
  pb::WriteAllianceMailReq letter;
  letter.set_title(std::string(Phrases::Say(Phrases::Alliance, kWelcome, language)));
  letter.set_subtitle(leader->nickname());
  letter.set_content(std::string(Phrases::Say(Phrases::Alliance, kFlag, language)));
  Write(player, letter);
}

void SendVersion(Player& player, Mails::Subject subject, const char* version) {
  Mail mail = WithGift({{Player::Gold, 50}});
  mail.mutable_versionresp()->set_clientversion(version);
  mail.mutable_versionresp()->set_url("https://example.com/news");
  Mails::Send(player, subject, mail);
}

// One of each kind that doesn't come by itself.
std::string WriteAll(Player& player, std::istringstream&) {
  Mails::Send(player, Mails::Notice, WithGift({{Player::Gold, 100}, {kFood, 5000}}));
  SendVersion(player, Mails::Update, "99.0.0");
  SendVersion(player, Mails::Survey, "1");
  Mail page = WithGift({{Player::Gold, 20}});
  page.mutable_forwardresp()->set_url("https://example.com/plans");
  Mails::Send(player, Mails::Page, page);
  Mail gift = WithGift({{kWood, 5000}});
  // Without a status the goods are shown in the mail, but Collect passes it over and pays nothing.
  gift.clear_rewardstatus();
  Mails::Send(player, Mails::Gift, gift);
  Mail donation = WithGift({{Player::Gold, 30}});
  donation.mutable_alliancedonatemail()->set_firstname("Ada");
  donation.mutable_alliancedonatemail()->set_secondname("Ben");
  donation.mutable_alliancedonatemail()->set_thirdname("Cleo");
  Mails::Send(player, Mails::Donation, donation);
  // This one may send nothing, as when the player has no alliance members to list or is the
  // leader.
  Greet(player);
  // These three have their texts in the form, so an empty mail will do; the name goes into the
  // list of parameters.
  for (Mails::Subject subject : {Mails::Spotted, Mails::Unmasked, Mails::Devastation}) {
    Mails::Send(player, subject, Mail(), {"Pearl"});
  }
  return "ok";
}

const Command all{"letters", "letters: one of each kind that others write", WriteAll};
const Beginning welcome{
    "mail", [](Player& player) {
      Mails::Send(player, Mails::Welcome, WithGift({{Player::Gold, 200}, {kFood, 20000}, {kWood, 20000}}));
    }};
// The same function serves the command above and this hook, so both send the same letter.
const AllianceBeginning greeting(Greet);
const Requests requests{{ProtoDef::ALLIANCE_MAIL_SEND, WriteToAll}};

}  // namespace
