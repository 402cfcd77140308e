/*
 * Keeps the player's mails by id, the unread count and loading state of each tab, and the fight
 * reports fetched so far. A tab's mails are requested when its list is first wanted; after that
 * pushes and answers from the server change the same map. Whatever adds, changes, reads or removes
 * mails also passes the difference to CountUnread, then sends the messages on which the mailbox
 * redraws. A mail that comes again replaces the held object, while read marks and translations are
 * written into it.
 */
#include "features/mail/UserMail.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "engine/values/Log.h"
#include "features/chat/TranslatorManager.h"
#include "features/hero/UserGeneral.h"
#include "features/mail/MailPanel.h"
#include "net/Ask.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/Rewards.h"
#include "proto/LoginMsg.pb.h"
#include "proto/MailMsg.pb.h"
#include "sdk/SDKManager.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(UserMail)

namespace {

constexpr MailTab kTabs[] = {MailTab::BATTLE, MailTab::RETPOR, MailTab::ALLIANCE,
                             MailTab::SYSTEM, MailTab::SCOUT,  MailTab::FAVORITES};

// Checks numbers from outside before they are used as tabs. None isn't in kTabs, so it is refused
// too.
bool IsTab(int tab) {
  return std::ranges::count(kTabs, static_cast<MailTab>(tab)) > 0;
}

// Being a favourite is a flag beside the tag, so one mail can stand in two tabs.
bool IsIn(const UserMailMsg& mail, MailTab tab) {
  return tab == MailTab::FAVORITES ? mail.isFavorite : mail.tag == static_cast<int>(tab);
}

// The id breaks ties, so mails with the same send time keep a fixed order.
bool IsNewer(const UserMailMsg& a, const UserMailMsg& b) {
  return std::pair(a.sendTime, a.id) > std::pair(b.sendTime, b.id);
}

// A UserMailList whose mails stay packed.
struct PackedMails {
  std::vector<MailPtr> mails;

  // Has the name and shape of protobuf's own method, so that this type can stand where a reply
  // message is expected. On failure mails stays as it was.
  bool ParseFromArray(const void* data, int size) {
    auto list = UserMailMsg::ReadList({static_cast<const char*>(data), static_cast<size_t>(size)});
    if (list) mails = std::move(*list);
    return list.has_value();
  }
};

std::vector<int64_t> IdsOf(const pb::MultiInt64Resp& reply) {
  return {reply.params().begin(), reply.params().end()};
}

}  // namespace

void UserMail::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &UserMail::OnLoginSuccess);
  Listen(Packet(ProtoDef::PUSH_MAIL_SINGLE_UPDATE), &UserMail::OnChanged);
  Listen(Packet(ProtoDef::PUSH_MAIL_LIST_UPDATE), &UserMail::OnManyChanged);
  Listen(Packet(ProtoDef::PUSH_MAIL_SINGLE_ADD), &UserMail::OnAdded);
  Listen(Packet(ProtoDef::PUSH_MAIL_SINGLE_DELETE), &UserMail::OnDeleted);
}

// Dropping tabs also drops isLoaded and isAsked, so each tab is requested anew when it is next
// wanted. Dropping beingRead lets a read that was never answered be asked for again.
void UserMail::ClearData() {
  mails.clear();
  reports.clear();
  tabs.clear();
  beingRead.clear();
}

// An open mailbox asks for its tab again.
void UserMail::OnLoginSuccess(const Message& message) {
  auto* reply = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!reply) return;
  for (const pb::ItemSpecMsg& tab : reply->unreadamount().mailunreadlist()) {
    // A login brings only the counts, so the numbers can be shown before any tab is loaded.
    if (IsTab(tab.itemid())) tabs[static_cast<MailTab>(tab.itemid())].unread = tab.itemcount();
  }
  // Tabs that the reply doesn't name get the messages too, so that none goes on showing an old
  // number.
  for (MailTab tab : kTabs) {
    MsgDef::MSG_MAIL_REDPOINT_UPDATE.Send(tab);
    MsgDef::MSG_MAIL_LIST_UPDATE.Send(tab);
  }
}

// ---- what there is

MailPtr UserMail::Find(int64_t id) const {
  auto found = mails.find(id);
  return found == mails.end() ? nullptr : found->second;
}

std::optional<std::vector<MailRow>> UserMail::GetMailByTab(MailTab tab) {
  // No value means that the list isn't known yet; an empty vector means that the tab has nothing
  // to list. The caller should try again on MSG_MAIL_900.
  if (!tabs[tab].isLoaded) {
    MailTabRequest(tab);
    return {};
  }
  std::vector<MailRow> rows;
  std::map<int, size_t> shrunk;  // the rows of the kinds that are listed together
  for (const auto& [id, mail] : mails) {
    const MailKind* kind = IsIn(*mail, tab) ? MailKind::Find(mail->mailType) : nullptr;
    if (!kind) continue;
    const int unread = mail->isUnread ? 1 : 0;
    if (kind->isShrunk) {
      // Notes the index that the new row is about to get, or finds the row that the type already
      // has. Of three MONSTER mails, two of them unread, the first makes the row and the others
      // bring it to count 3 and unread 2, with the newest as its mail.
      auto [known, isFirst] = shrunk.emplace(mail->mailType, rows.size());
      if (!isFirst) {
        MailRow& row = rows[known->second];
        ++row.count;
        row.unread += unread;
        if (IsNewer(*mail, *row.mail)) row.mail = mail;
        continue;
      }
    }
    rows.push_back({mail, 1, unread});
  }
  // Has to come after the loop, because sorting would upset the indices in shrunk.
  std::ranges::sort(rows, [](const MailRow& a, const MailRow& b) { return IsNewer(*a.mail, *b.mail); });
  return rows;
}

// Looks through all held mails, whatever their tab, and puts the newest first.
std::vector<MailPtr> UserMail::OfType(int type) const {
  std::vector<MailPtr> found;
  for (const auto& [id, mail] : mails) {
    if (mail->mailType == type) found.push_back(mail);
  }
  std::ranges::sort(found, [](const MailPtr& a, const MailPtr& b) { return IsNewer(*a, *b); });
  return found;
}

int UserMail::GetUnreadTotal() const {
  int total = 0;
  for (const auto& [tab, state] : tabs) total += state.unread;
  return total;
}

int UserMail::GetUnreadByTab(MailTab tab) const {
  // Uses find, since operator[] would add an entry and can't be called on a const map.
  auto found = tabs.find(tab);
  return found == tabs.end() ? 0 : found->second.unread;
}

// None counts 0, so a tab needs at least one unread mail to win, and equal counts go to the
// earlier one in kTabs. With 2 in BATTLE and 5 each in ALLIANCE and SYSTEM, ALLIANCE is chosen.
// With nothing unread the last tab opened is used, and SYSTEM if there was none.
MailTab UserMail::GetDefaultTab() const {
  MailTab fullest = MailTab::None;
  for (MailTab tab : kTabs) {
    if (GetUnreadByTab(tab) > GetUnreadByTab(fullest)) fullest = tab;
  }
  if (fullest != MailTab::None) return fullest;
  return lastTab != MailTab::None ? lastTab : MailTab::SYSTEM;
}

// ---- what changes it

void UserMail::CountUnread(int tag, int more) {
  if (more == 0 || !IsTab(tag)) return;
  int& unread = tabs[static_cast<MailTab>(tag)].unread;
  // The count may come from the login and not from the held mails, so it is kept from falling
  // below 0: 1 and -3 give 0.
  unread = std::max(unread + more, 0);
  MsgDef::MSG_MAIL_REDPOINT_UPDATE.Send(static_cast<MailTab>(tag));
}

// In place of the one that is held. A translation that has been made stays with it.
void UserMail::Store(MailPtr mail) {
  if (mail->id == 0) return Log::Error("a mail without a number");
  // For a new id this makes an empty slot, which the last line fills.
  MailPtr& held = mails[mail->id];
  if (held && !held->translation.title.empty()) {
    // If the title or the content has changed, the old translation would belong to another text,
    // so it isn't carried over.
    const pb::UserMailMsg &before = held->Msg(), &now = mail->Msg();
    const bool saysTheSame = before.title() == now.title() && before.content() == now.content();
    if (saysTheSame) mail->translation = held->translation;
  }
  held = std::move(mail);
}

void UserMail::MailTabRequest(MailTab tab) {
  // While an answer is due further calls do nothing. TakeTab clears the flag, and so does a
  // refusal, so that the tab can be asked for again.
  if (std::exchange(tabs[tab].isAsked, true)) return;
  // Read by hand: thousands of mails come at once.
  constexpr Op<pb::Int32Req, PackedMails> kGetMails{ProtoDef::MAIL_GETMAIL};
  Ask(
      this, kGetMails, Plain::Int32(static_cast<int>(tab)),
      [this, tab](const PackedMails& reply) { TakeTab(tab, reply.mails); },
      [this, tab](int) { tabs[tab].isAsked = false; });
}

void UserMail::TakeTab(MailTab tab, const std::vector<MailPtr>& list) {
  const bool isOwn = tab != MailTab::FAVORITES;  // favourites belong to their other tabs too
  // Takes out what is held for the tab first, so that mails which the server no longer lists
  // disappear.
  if (isOwn) std::erase_if(mails, [&](const auto& held) { return IsIn(*held.second, tab); });
  for (const MailPtr& mail : list) mails[mail->id] = mail;
  tabs[tab].isAsked = false;
  tabs[tab].isLoaded = true;
  if (isOwn) {
    const auto unread = std::ranges::count_if(list, [](const MailPtr& mail) { return mail->isUnread; });
    // CountUnread takes a difference: if the login counted 5 and the list has 3 unread, this adds
    // -2.
    CountUnread(static_cast<int>(tab), static_cast<int>(unread) - tabs[tab].unread);
  }
  Dispatcher::Send(MsgDef::MSG_MAIL_900);
}

// A login has cleared the mails that an answer is about, and counted them before the server did what was
// asked.
void UserMail::Recount() {
  // Loaded tabs are passed over, as their counts come from their mails. The request touches only
  // an entry that exists already, so tabs doesn't grow during the loop.
  for (const auto& [tab, state] : tabs) {
    if (state.unread > 0 && !state.isLoaded) MailTabRequest(tab);
  }
}

void UserMail::MarkRead(const std::vector<int64_t>& ids) {
  std::map<int, int> read;  // by tab
  for (int64_t id : ids) {
    const MailPtr mail = Find(id);
    if (!mail) {
      Recount();
    } else if (std::exchange(mail->isUnread, false)) {
      ++read[mail->tag];
    }
  }
  // Summed up by tab first, so that each tab sends one message for its number and not one per
  // mail.
  for (auto [tag, count] : read) CountUnread(tag, -count);
  MsgDef::MSG_MAIL_UPDATE.Send(ids);
}

void UserMail::Remove(const std::vector<int64_t>& ids) {
  std::map<int, int> unread;  // by each tab that has lost some
  for (int64_t id : ids) {
    const MailPtr mail = Find(id);
    if (!mail) {
      Recount();
      continue;
    }
    // Adds 0 for a read mail too: that makes the entry for its tab, without which the loop below
    // wouldn't announce the changed list.
    unread[mail->tag] += mail->isUnread ? 1 : 0;
    mails.erase(id);
  }
  for (auto [tag, count] : unread) {
    CountUnread(tag, -count);
    MsgDef::MSG_MAIL_LIST_UPDATE.Send(static_cast<MailTab>(tag));
  }
}

void UserMail::Change(MailPtr mail) {
  if (const MailPtr before = Find(mail->id)) {
    // Must run before Store replaces the old mail. From unread to read gives 0 - 1 = -1. A mail
    // that wasn't held changes no count.
    CountUnread(mail->tag, int{mail->isUnread} - int{before->isUnread});
  }
  Store(std::move(mail));
}

void UserMail::OnChanged(const Message& message) {
  auto mail = std::make_shared<UserMailMsg>(std::string_view(GameBase::Packet::Of(message).data));
  // Taken now, because the mail is moved away in the next step.
  const int64_t id = mail->id;
  Change(std::move(mail));
  MsgDef::MSG_MAIL_UPDATE.Send(std::vector{id});
}

void UserMail::OnManyChanged(const Message& message) {
  const GameBase::Packet& packet = GameBase::Packet::Of(message);
  PackedMails list;
  // A list that can't be read changes nothing at all.
  if (!list.ParseFromArray(packet.data.data(), static_cast<int>(packet.data.size()))) {
    return Log::Error("the changed mails can't be read");
  }
  std::vector<int64_t> ids;
  for (MailPtr& mail : list.mails) {
    ids.push_back(mail->id);
    Change(std::move(mail));
  }
  MsgDef::MSG_MAIL_UPDATE.Send(std::move(ids));
}

void UserMail::OnAdded(const Message& message) {
  auto mail = std::make_shared<UserMailMsg>(std::string_view(GameBase::Packet::Of(message).data));
  const int tag = mail->tag;
  const MailPtr before = Find(mail->id);
  // An unread mail that is new adds 1. If it was held and unread it has been counted, so the same
  // push a second time adds 0.
  const int unread = int{mail->isUnread} - (before && before->isUnread ? 1 : 0);
  Store(std::move(mail));
  CountUnread(tag, unread);
  MsgDef::MSG_MAIL_LIST_UPDATE.Send(static_cast<MailTab>(tag));
}

void UserMail::OnDeleted(const Message& message) {
  Remove({GameBase::Packet::Read<pb::Int64Resp>(message).param()});
}

// ---- requests

// Whatever the server counts as read already: what was asked for is read now, and isn't asked for again.
void UserMail::Read(const UserMailMsg& mail) {
  const int64_t key = mail.KeyInList();
  // The window calls this on each refresh while the row is unread; the key lets only the first
  // call through until the answer comes.
  if (!beingRead.insert(key).second) return;
  // After a refusal the key goes, so that a later call can try again.
  auto refused = [this, key](int) { beingRead.erase(key); };
  if (!MailKind::IsShrunk(mail.mailType)) {
    auto read = [this, key, id = mail.id] {
      beingRead.erase(key);
      MarkRead({id});
    };
    return Ask(this, ProtoDef::MAIL_READ, Plain::Int64(mail.id), read, refused);
  }
  auto read = [this, key, id = mail.id, type = mail.mailType] {
    beingRead.erase(key);
    // The id goes in even though OfType normally yields it: if a login has cleared the mails
    // meanwhile, MarkRead doesn't find it and calls Recount.
    std::vector<int64_t> ids{id};
    for (const MailPtr& one : OfType(type)) ids.push_back(one->id);
    MarkRead(ids);
  };
  Ask(this, ProtoDef::MAIL_TYPE_READ, Plain::Int32(static_cast<int>(mail.mailType)), read, refused);
}

void UserMail::Delete(const UserMailMsg& mail) {
  // A row of mails listed together is deleted as a whole type, and the reply names the ids that
  // went.
  if (MailKind::IsShrunk(mail.mailType)) {
    return Ask(this, ProtoDef::MAIL_TYPE_DELETE, Plain::Int32(static_cast<int>(mail.mailType)),
               [this](const auto& reply) { Remove(IdsOf(reply)); });
  }
  Ask(this, ProtoDef::MAIL_DELETE, Plain::Int64(mail.id),
      [this](const auto& reply) { Remove({reply.param()}); });
}

void UserMail::MailTabDeleteRequest(MailTab tab) {
  Ask(this, ProtoDef::MAIL_TAB_DELETE, Plain::Int32(static_cast<int>(tab)),
      [this](const auto& reply) { Remove(IdsOf(reply)); });
}

void UserMail::MailTabReadAndGiftRequest(MailTab tab) {
  Ask(this, ProtoDef::MAIL_TAB_READ_AND_GIFT, Plain::Int32(static_cast<int>(tab)),
      [this, tab](const auto& reward) {
        // The reply holds the reward and no ids, so the mails that are now read are looked up
        // among the held ones.
        std::vector<int64_t> unread;
        for (const auto& [id, mail] : mails) {
          if (mail->isUnread && IsIn(*mail, tab)) unread.push_back(id);
        }
        MarkRead(unread);
        Rewards::ShowRewardMsg(reward);
      });
}

void UserMail::MailFavoriteRequest(int64_t id) {
  Ask(this, ProtoDef::MAIL_FAVORITE, Plain::Int64(id), [this](const auto& reply) {
    // Goes through Change, so the unread count is adjusted and a translation is kept if the texts
    // are the same.
    Change(std::make_shared<UserMailMsg>(reply));
    MsgDef::MSG_MAIL_UPDATE.Send(std::vector{reply.id()});
    // The favourites have gained or lost a row, which the message about the single mail doesn't
    // tell.
    MsgDef::MSG_MAIL_LIST_UPDATE.Send(MailTab::FAVORITES);
    UIManager::Tell(reply.isfavorites() != 0 ? "mail_favorite_1" : "mail_favorite_0");
  });
}

void UserMail::MailGiftRequest(int64_t id) {
  Ask(this, ProtoDef::MAIL_GIFT, Plain::Int64(id),
      [](const auto& reward) { Rewards::ShowRewardMsg(reward); });
}

void UserMail::AllianceMailSendRequest(const std::string& title, const std::string& content, Granted<> sent) {
  SDKManager::instance().SDKTrackGameEvent(SDKManager::TRACK_EVENT_TYPE_SOCIAL, "mail_behavior", "1");
  pb::WriteAllianceMailReq request;
  request.set_title(title);
  request.set_subtitle(UserGeneral::instance().UserGeneralMsg().name());
  request.set_content(content);
  Ask(this, ProtoDef::ALLIANCE_MAIL_SEND, request, sent);
}

// The mail may have come again by the time that its texts are translated.
void UserMail::Translate(int64_t mailId) {
  const MailPtr mail = Find(mailId);
  if (!mail) return;
  UserMailMsg::Translation made = mail->translation;
  const LanguageType language = Language::instance().Type();
  // A translation that is shown gets hidden, even if the language has changed since. A hidden one
  // in the current language is shown again without asking the translator.
  if (made.isShown || (!made.title.empty() && made.language == language)) {
    made.isShown = !made.isShown;
    return ShowTranslation(mailId, std::move(made));
  }
  constexpr int kTitle = 1001, kContent = 1002;  // how the server tells the texts of mails from chat's
  // The title is translated first and the content after it, and only then are both stored, so a
  // mail never shows one without the other. The steps carry the id and copies of the texts, not
  // the mail, and ShowTranslation looks it up at the end.
  auto onTitle = [this, mailId, language, content = mail->Msg().content()](const std::string& title) {
    auto onContent = [this, mailId, language, title](const std::string& text) {
      ShowTranslation(mailId, {title, text, language, true});
    };
    TranslatorManager::Translate({.text = content, .id = kContent}, {this, onContent});
  };
  TranslatorManager::Translate({.text = mail->Msg().title(), .id = kTitle}, {this, onTitle});
}

void UserMail::ShowTranslation(int64_t mailId, UserMailMsg::Translation translation) {
  const MailPtr mail = Find(mailId);
  if (!mail) return;
  mail->translation = std::move(translation);
  Dispatcher::Send(MsgDef::MSG_MAIL_TRANSLATE_COMPLETE);
}

void UserMail::GetReport(int64_t id, Granted<ReportPtr> then) {
  // A held report is handed over before this returns, so callers must have their state ready when
  // they call.
  if (auto known = reports.find(id); known != reports.end()) return then(known->second);
  Ask(
      this, ProtoDef::MAIL_GET_REPORT, Plain::Int64(id),
      [this, id, then](const auto& reply) {
        const auto report = std::make_shared<const pb::ReportFightResp>(reply);
        // Only a report that came is kept. A refusal gives null, and the next call asks the server
        // again.
        reports[id] = report;
        then(report);
      },
      [then](int) { then(nullptr); });
}

void UserMail::OpenMailPanel(int64_t mailId, int mailTab) {
  const MailPtr mail = Find(mailId);
  // Without a usable tab the mail's own tab is opened, or the default one if the mail isn't held.
  if (!IsTab(mailTab)) mailTab = static_cast<int>(mail ? static_cast<MailTab>(mail->tag) : GetDefaultTab());
  UIManager::Open(MailToShow{mailId, static_cast<MailTab>(mailTab)});
}
