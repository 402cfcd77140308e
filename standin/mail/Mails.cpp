/*
 * Keeps the player's mailbox, completes each new mail by its subject, and answers the client's
 * requests to list, read, favour, collect and delete. Send is the way in: it takes a row of
 * kForms, gives the mail an id, pushes it to the client, stores it and then trims the box. All
 * hands out the stored list itself, so the requests change mails in place. Reports of fights lie
 * inside their mails, while those of scouts lie in a second list and are tied to a mail by its
 * report id; Report searches both. Goods are paid either by Collect, on request, or by SendGift at
 * once.
 */
#include "standin/mail/Mails.h"

#include <algorithm>

#include "data/tables/EventTables.h"
#include "data/tables/SystemTables.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/chat/Fights.h"

namespace {

using Mail = pb::UserMailMsg;

// No form has this tab. A mail keeps the tag of its own tab and shows up here through its flag.
constexpr int kFavorites = 6;  // the tab

// The type and the tab become the mail's mailtype and tag, by which the requests pick mails. The
// texts are keys, and an empty one leaves the words to the sender.
struct Form {
  int type, tab;
  const char *icon, *title, *subTitle, *content;
};
// Send takes a row by the number of its Subject, so the rows must stand in the order of that enum,
// and a new subject needs its row at the same place. Scouted, for example, is 4 and gets the fifth
// row, with type 102 and tab 5. Subjects may share a type: the first four are all 101, and differ
// in picture and texts.
constexpr Form kForms[] = {
    {101, 1, "mail_battle", "mail_attack_won", "mail_attack", ""},
    {101, 1, "mail_skull", "mail_attack_lost", "mail_attack", ""},
    {101, 1, "mail_shield", "mail_defence_won", "mail_defence", ""},
    {101, 1, "mail_fire", "mail_defence_lost", "mail_defence", ""},
    {102, 5, "mail_binoculars", "mail_scouted", "mail_scouting", ""},
    {102, 5, "mail_binoculars", "mail_scouted_place", "mail_scouting", ""},
    {200, 2, "mail_wolf", "mail_hunts", "mail_hunt_won", ""},
    {200, 2, "mail_wolf", "mail_hunts", "mail_hunt_lost", ""},
    {205, 2, "mail_bandit", "mail_camps", "mail_hunt_won", ""},
    {205, 2, "mail_bandit", "mail_camps", "mail_hunt_lost", ""},
    {209, 2, "mail_bear", "mail_bosses", "mail_boss_hit", ""},
    {208, 2, "mail_bear", "mail_own_bosses", "mail_boss_hit", ""},
    {210, 2, "mail_bear", "mail_own_bosses", "mail_boss_hit", ""},
    {207, 2, "mail_barbarian", "mail_barbarians", "mail_hunt_won", ""},
    {207, 2, "mail_barbarian", "mail_barbarians", "mail_hunt_lost", ""},
    {201, 2, "mail_wheat", "mail_gathering", "mail_gathered", ""},
    {203, 2, "mail_wagon", "mail_transports", "mail_transport", ""},
    {203, 2, "mail_wagon", "mail_transports", "mail_stored", ""},
    {203, 2, "mail_wagon", "mail_transports", "mail_fetched", ""},
    {204, 2, "mail_sack", "mail_trades", "mail_trade", ""},
    {211, 2, "mail_handshake", "mail_visits", "mail_visit", ""},
    {104, 5, "mail_eye", "mail_spotted", "mail_scouting", "mail_spotted_text"},
    {103, 5, "mail_mask", "mail_unmasked", "mail_scouting", "mail_unmasked_text"},
    {206, 1, "mail_skull", "mail_devastation", "mail_battlefield", "mail_devastation_text"},
    {301, 3, "mail_flag", "", "", ""},
    {303, 3, "mail_flag", "mail_donation", "mail_donation_from", ""},
    {401, 4, "mail_gift", "mail_welcome", "mail_keepers", "mail_welcome_text"},
    {402, 4, "mail_gear", "mail_version", "mail_keepers", "mail_version_text"},
    {403, 4, "mail_scroll", "mail_news", "mail_keepers", "mail_news_text"},
    {404, 4, "mail_gift", "mail_excuses", "mail_keepers", "mail_excuses_text"},
    {405, 4, "mail_scroll", "mail_questions", "mail_keepers", "mail_questions_text"},
    {406, 4, "mail_gift", "mail_present", "mail_keepers", "mail_present_text"},
    {406, 4, "mail_gift", "mail_war_reward", "mail_keepers", "mail_war_reward_text"},
    {406, 4, "mail_gift", "mail_event", "mail_keepers", "mail_present_text"},
    {406, 4, "mail_gift", "mail_event", "mail_unclaimed", "mail_unclaimed_text"},
    {406, 4, "mail_gift", "mail_event", "mail_placed", "mail_war_reward_text"},
};

// The game looks up the texts of a mail, but takes those of some letters as they are written.
std::string Words(const Player& player, const Form& form, const char* key) {
  // Types 402 to 405 get finished text in the player's language. The others, such as 401 and 406,
  // get the bare key.
  const bool isLookedUp = form.type < 402 || form.type > 405;
  return isLookedUp ? key : Mails::TextOf(player, key);
}

// The name is itself the number of a text, sent as a string for the client to look up. An unknown
// event gives "0".
std::string NameOf(int event) {
  const auto* row = ServerTable<ConfEvent>().dict.First<&ConfEvent::Item::EventId>(event);
  return std::to_string(row ? row->Name : 0);
}

// Returns a reference to the kept list, so what callers change or erase is changed in the mailbox
// itself.
auto& All(Player& player) {
  return *player.Kept<pb::UserMailList>().mutable_maillist();
}

// Reports are kept with their mails, and told only when the client asks for them.
Mail Told(const Mail& mail) {
  // The report is cleared in a copy, because Report still needs it in the stored mail. Where there
  // is no report id, as with hunts, the client has nothing to ask by, so the report stays in.
  Mail told = mail;
  if (mail.reportid() != 0) told.clear_pvereportmsgs();
  return told;
}

// A favourite is found in two tabs: its own and that of the favourites.
bool IsIn(const Mail& mail, int tab) {
  return tab == kFavorites ? mail.isfavorites() == 1 : mail.tag() == tab;
}

// The result refers to the stored mail, so setting a field on it is enough. It shouldn't be held
// across Delete or KeepNewest, which shift or remove mails.
Mail& Find(Player& player, int64_t id) {
  auto found = std::ranges::find(All(player), id, &Mail::id);
  if (found == All(player).end()) throw Refusal("no such mail", Refusal::Gone);
  return *found;
}

// Rebuilds the counts from nothing. The status is 1 for unread and 0 for read, so adding it up
// counts the unread ones: two in tab 1 and one in tab 4 give the entries 1:2 and 4:1, and 3 in
// total. Tabs without unread mails are left out.
void CountUnread(Player& player) {
  pb::UnReadAmountMsg& unread = *player.state.mutable_unreadamount();
  unread.Clear();
  std::map<int, int> tabs;
  for (const Mail& mail : All(player)) tabs[mail.tag()] += mail.status();
  for (auto [tab, count] : tabs) {
    if (count < 1) continue;
    pb::ItemSpecMsg& told = *unread.add_mailunreadlist();
    told.set_itemid(tab);
    told.set_itemcount(count);
    unread.set_unreadmailamount(unread.unreadmailamount() + count);
  }
}

// The oldest ones go, and with them what nobody has collected.
void KeepNewest(Player& player) {
  constexpr int kMost = 200;
  auto& mails = All(player);
  while (mails.size() > kMost) {
    // Send appends, so the first mail that is no favourite is also the oldest of them.
    auto oldest = std::ranges::find(mails, 0, &Mail::isfavorites);
    // Only favourites are left, so the box stays above its limit.
    if (oldest == mails.end()) return;
    pb::Int64Resp gone;
    gone.set_param(oldest->id());
    player.Push(ProtoDef::PUSH_MAIL_SINGLE_DELETE, gone);
    mails.erase(oldest);
  }
}

// Takes out the mails that isGone picks and returns their ids, so that the client can drop the
// same ones. The ids are gathered before remove_if, which leaves the picked mails in no useful
// state. isGone is asked twice about a mail and must answer the same both times.
template<class F>
pb::MultiInt64Resp Delete(Player& player, F&& isGone) {
  pb::MultiInt64Resp gone;
  auto& mails = All(player);
  for (const Mail& mail : mails) {
    if (isGone(mail)) gone.add_params(mail.id());
  }
  mails.erase(std::remove_if(mails.begin(), mails.end(), isGone), mails.end());
  return gone;
}

// Pays a gift that is still waiting and marks its mail as read; false means that there was none or
// it has been paid already. The goods are added to what `reward` holds, so ReadTab can sum up a
// whole tab in one answer.
bool Collect(Player& player, Mail& mail, pb::RewardMsg& reward) {
  if (mail.rewardstatus() != 1) return false;
  mail.set_rewardstatus(2);
  mail.set_status(0);
  for (const pb::ItemSpecMsg& item : mail.reward().itemlist()) {
    player.Give(item.itemid(), item.itemcount());
    *reward.add_itemlist() = item;
  }
  return true;
}

// ---- requests

pb::UserMailList List(Player& player, const pb::Int32Req& request) {
  pb::UserMailList list;
  for (const Mail& mail : All(player)) {
    if (IsIn(mail, request.param())) *list.add_maillist() = Told(mail);
  }
  return list;
}

Mail Favor(Player& player, const pb::Int64Req& request) {
  Mail& mail = Find(player, request.param());
  // Turns the flag over: 0 becomes 1, and 1 becomes 0.
  mail.set_isfavorites(1 - mail.isfavorites());
  return Told(mail);
}

pb::Int64Resp DeleteOne(Player& player, const pb::Int64Req& request) {
  // Called for its refusal: Delete alone would pass over an unknown id in silence.
  Find(player, request.param());
  Delete(player, [&](const Mail& mail) { return mail.id() == request.param(); });
  pb::Int64Resp gone;
  gone.set_param(request.param());
  return gone;
}

pb::MultiInt64Resp DeleteTab(Player& player, const pb::Int32Req& request) {
  // Favourites aren't spared: they go with their own tab, and tab 6 stands for all of them.
  return Delete(player, [&](const Mail& mail) { return IsIn(mail, request.param()); });
}

pb::MultiInt64Resp DeleteType(Player& player, const pb::Int32Req& request) {
  return Delete(player, [&](const Mail& mail) { return mail.mailtype() == request.param(); });
}

pb::Int64Resp Read(Player& player, const pb::Int64Req& request) {
  Find(player, request.param()).set_status(0);
  pb::Int64Resp read;
  read.set_param(request.param());
  return read;
}

pb::MultiInt64Resp ReadType(Player& player, const pb::Int32Req& request) {
  pb::MultiInt64Resp read;
  for (Mail& mail : All(player)) {
    // The answer names just the mails that this request has changed.
    if (mail.mailtype() != request.param() || mail.status() == 0) continue;
    mail.set_status(0);
    read.add_params(mail.id());
  }
  return read;
}

pb::RewardMsg CollectOne(Player& player, const pb::Int64Req& request) {
  Mail& mail = Find(player, request.param());
  pb::RewardMsg reward;
  // Refused both for a mail without a gift to collect and for one that has been paid.
  if (!Collect(player, mail, reward)) throw Refusal("nothing to collect");
  // The answer carries only the goods, so the mail's new status has to reach the client by itself.
  player.Push(ProtoDef::PUSH_MAIL_SINGLE_UPDATE, Told(mail));
  return reward;
}

// Marks the whole tab as read and collects its gifts in one go. The push lists only mails whose
// gift was paid; those merely read are not in it.
pb::RewardMsg ReadTab(Player& player, const pb::Int32Req& request) {
  pb::RewardMsg reward;
  pb::UserMailList changed;
  for (Mail& mail : All(player)) {
    if (!IsIn(mail, request.param())) continue;
    mail.set_status(0);
    constexpr int kUpdate = 402, kPage = 403;  // the player has to do something first
    // These two types are marked as read here, but their gifts wait for CollectOne.
    const bool isEarned = mail.mailtype() != kUpdate && mail.mailtype() != kPage;
    if (isEarned && Collect(player, mail, reward)) *changed.add_maillist() = Told(mail);
  }
  if (changed.maillist_size() > 0) player.Push(ProtoDef::PUSH_MAIL_LIST_UPDATE, changed);
  return reward;
}

auto& Sightings(Player& player) {
  return *player.Kept<pb::UserTowerMsg>().mutable_towerreports();
}

// Looks in three places: the mails, the scouts' sightings and the fights told in chat. A request
// for an id that is in none of them is refused.
pb::ReportFightResp Report(Player& player, const pb::Int64Req& request) {
  pb::ReportFightResp report;
  report.set_reportid(request.param());
  for (const Mail& mail : All(player)) {
    // The mail of a scout has a report id but no fight in it. It must be passed over here, so that
    // the search reaches the sightings.
    if (mail.reportid() != request.param() || !mail.has_pvereportmsgs()) continue;
    *report.mutable_pvpreport() = mail.pvereportmsgs();
    return report;
  }
  for (const pb::ScoutReprot& seen : Sightings(player)) {
    if (seen.othermessage().marchid() != request.param()) continue;
    // Set for a scout's report alone; the fights leave the type at its default.
    report.set_type(pb::ReportFightResp::SCOUT);
    *report.mutable_scoutreprot() = seen;
    return report;
  }
  if (auto fight = Fights::Find(player, request.param())) {
    *report.mutable_pvpreport() = std::move(*fight);
    return report;
  }
  throw Refusal("no such report", Refusal::Gone);
}

const Greeting unread{CountUnread};
const Requests requests{
    {ProtoDef::MAIL_GETMAIL, List},           {ProtoDef::MAIL_FAVORITE, Favor},
    {ProtoDef::MAIL_DELETE, DeleteOne},       {ProtoDef::MAIL_READ, Read},
    {ProtoDef::MAIL_TAB_DELETE, DeleteTab},   {ProtoDef::MAIL_TAB_READ_AND_GIFT, ReadTab},
    {ProtoDef::MAIL_TYPE_DELETE, DeleteType}, {ProtoDef::MAIL_TYPE_READ, ReadType},
    {ProtoDef::MAIL_GIFT, CollectOne},        {ProtoDef::MAIL_GET_REPORT, Report},
};

}  // namespace

// Falls back twice: a language that isn't in the map gets the English text, and a key without a
// row is returned as it is.
std::string Mails::TextOf(const Player& player, const char* key) {
  using Item = ConfLanguage::Item;
  static const std::map<std::string_view, std::string_view Item::*> kTexts{
      {"zh-CN", &Item::CN}, {"de", &Item::DE}, {"fr", &Item::FR},   {"ru", &Item::RU},
      {"ja", &Item::JA},    {"ko", &Item::KO}, {"zh-TW", &Item::TW}};
  const Item* row = ServerTable<ConfLanguage>().dict.TryGetValue(key);
  if (row == nullptr) return key;
  auto text = kTexts.find(player.state.profile().lang());
  return std::string(text == kTexts.end() ? row->EN : row->*text->second);
}

int64_t Mails::Send(Player& player, Subject subject, Mail mail, const std::vector<std::string>& texts) {
  const Form& form = kForms[subject];
  int64_t last = 0;
  for (const Mail& other : All(player)) last = std::max(last, other.id());
  // Ids grow even when several mails are sent at one moment: with now at 1000 and only older mails
  // in the box, the first gets 100000 and the next 100001.
  mail.set_id(std::max(last + 1, player.now * 100));
  mail.set_receiveuid(player.state.gameuid());
  mail.set_mailtype(form.type);
  mail.set_tag(form.tab);
  mail.set_titleicon(form.icon);
  mail.set_status(1);
  mail.set_sendtime(static_cast<int32_t>(player.now));
  // Texts that the caller has set are kept, so the form only fills gaps.
  if (mail.title().empty()) mail.set_title(Words(player, form, form.title));
  if (mail.subtitle().empty()) mail.set_subtitle(Words(player, form, form.subTitle));
  if (mail.content().empty()) mail.set_content(Words(player, form, form.content));
  for (const std::string& text : texts) mail.mutable_paramlist()->add_pairlist()->set_value(text);
  player.Push(ProtoDef::PUSH_MAIL_SINGLE_ADD, Told(mail));
  *All(player).Add() = mail;
  // Comes after the mail is stored, so the new one counts: the 201st pushes an old one out.
  KeepNewest(player);
  return mail.id();
}

// The caller must have given the fight its report id. With 0 the mail would carry the whole report
// to the client at once.
int64_t Mails::Send(Player& player, Subject subject, const pb::DBReportFight& fight,
                    const std::vector<std::string>& texts) {
  Mail mail;
  mail.set_reportid(fight.reportid());
  *mail.mutable_pvereportmsgs() = fight;
  return Send(player, subject, std::move(mail), texts);
}

int64_t Mails::Send(Player& player, Subject subject, const pb::ScoutReprot& seen,
                    const std::vector<std::string>& texts) {
  auto& all = Sightings(player);
  auto isOver = [&](const pb::ScoutReprot& old) {
    return std::ranges::count(All(player), old.othermessage().marchid(), &Mail::reportid) == 0;
  };
  // Drops sightings whose mails are gone, so this list can't outgrow the mailbox. It has to happen
  // before the new one is added, because its mail isn't there yet and it would be dropped too.
  all.erase(std::remove_if(all.begin(), all.end(), isOver), all.end());
  *all.Add() = seen;
  Mail mail;
  mail.set_reportid(seen.othermessage().marchid());
  return Send(player, subject, std::move(mail), texts);
}

pb::RewardMsg Mails::ToReward(const Amounts& amounts) {
  pb::RewardMsg reward;
  for (auto [id, amount] : amounts) {
    pb::ItemSpecMsg& item = *reward.add_itemlist();
    item.set_itemid(id);
    item.set_itemcount(static_cast<int32_t>(amount));
  }
  return reward;
}

// Pays first and then shows the goods in the mail. Its reward status stays unset, so Collect can't
// pay them a second time.
void Mails::SendGift(Player& player, const Amounts& gift, Subject subject,
                     const std::vector<std::string>& texts) {
  pb::UserMailMsg mail;
  player.Give(gift);  // no event counts what comes by itself
  *mail.mutable_reward() = ToReward(gift);
  Send(player, subject, mail, texts);
}

void Mails::SendRewards(Player& player, int event, const Amounts& rewards, Subject subject) {
  // Without goods there is no mail at all.
  if (!rewards.empty()) SendGift(player, rewards, subject, {NameOf(event)});
}

void Mails::SendPrize(Player& player, int event, const char* ranking, int place, const Amounts& prize) {
  if (!prize.empty()) SendGift(player, prize, Placed, {NameOf(event), ranking, std::to_string(place)});
}

void Mails::Announce(Player& player, pb::BattleMessage::Type type, int64_t mailId) {
  pb::BattleMessage message;
  message.set_type(type);
  message.set_mailid(mailId);
  // The type is read from the stored mail. With an id of 0, or one that is no longer in the box,
  // the message goes out without it.
  for (const Mail& mail : All(player)) {
    if (mail.id() == mailId) message.set_mailtype(mail.mailtype());
  }
  player.Push(ProtoDef::PUSH_BATTLEMESSAGE, message);
}
