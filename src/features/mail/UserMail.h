// The player's mailbox: the mails of its tabs, as far as they have been asked for, the reports behind them,
// and how many wait to be read.
//
//   UserMail::instance().OpenMailPanel();   // on the tab with the most unread mails
//
// A tab comes whole, with the first look at it; after that the server's answers and pushes keep it up to
// date. "MSG_MAIL_900" tells that a tab has come, "MSG_MAIL_LIST_REFRESH" that mails have come to it or left
// it, "MSG_MAIL_REFRESH" that mails have changed (their ids as std::vector<int64_t>), and
// "MSG_MAIL_REDPOINT_UPDATE" that there are more or fewer to read in a tab.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <unordered_map>
#include <vector>

#include "core/Singleton.h"
#include "features/mail/MailKind.h"
#include "features/mail/UserMailMsg.h"
#include "net/Granted.h"

namespace pb {
class ReportFightResp;
class UserMailList;
}  // namespace pb
using ReportPtr = std::shared_ptr<const pb::ReportFightResp>;

// One row of a tab: a mail, or all mails of a kind that are listed as one under the newest.
struct MailRow {
  MailPtr mail;
  int count = 1, unread = 0;
};

class UserMail : public BaseGameSingleton<UserMail> {
  COMPONENT(UserMail, BaseGameSingleton<UserMail>, GetUnreadTotal)
 public:
  // The newest first. None while the server is still asked for them.
  std::optional<std::vector<MailRow>> GetMailByTab(MailTab tab);
  MailPtr Find(int64_t id) const;
  std::vector<MailPtr> OfType(int type) const;  // the newest first

  int GetUnreadTotal() const;
  int GetUnreadByTab(MailTab tab) const;
  MailTab GetDefaultTab() const;
  void SetDefaultTab(MailTab tab) { lastTab = tab; }  // for when nothing waits anywhere

  // All that it holds now, as the server has told.
  void TakeTab(MailTab tab, const std::vector<MailPtr>& list);

  // Each also for all mails that are listed together with it.
  void Read(const UserMailMsg& mail);
  void Delete(const UserMailMsg& mail);

  void MailFavoriteRequest(int64_t id);  // or no longer
  void MailGiftRequest(int64_t id);      // collects what is in it
  void MailTabReadAndGiftRequest(MailTab tab);
  void MailTabDeleteRequest(MailTab tab);
  // Shows it in the player's language, or as it was written again. "MSG_MAIL_TRANSLATE_COMPLETE" follows.
  void Translate(int64_t mailId);
  // To every member of the alliance.
  void AllianceMailSendRequest(const std::string& title, const std::string& content, Granted<> sent);
  // From memory at once, or from the server; none when that doesn't have it any more.
  void GetReport(int64_t id, Granted<ReportPtr> then);

  // A mail that is none of the tab, or not there any more, counts for the tab alone.
  void OpenMailPanel(int64_t mailId = 0, int mailTab = 0);

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  struct Tab {
    bool isLoaded = false, isAsked = false;
    int unread = 0;
  };

  void OnLoginSuccess(const Message& message);
  void OnChanged(const Message& message);
  void OnManyChanged(const Message& message);
  void OnAdded(const Message& message);
  void OnDeleted(const Message& message);

  void MailTabRequest(MailTab tab);
  void Store(MailPtr mail);
  void Change(MailPtr mail);
  void Recount();
  void MarkRead(const std::vector<int64_t>& ids);
  void Remove(const std::vector<int64_t>& ids);
  void ShowTranslation(int64_t mailId, UserMailMsg::Translation translation);
  void CountUnread(int tag, int more);

  std::unordered_map<int64_t, MailPtr> mails;
  std::unordered_map<int64_t, ReportPtr> reports;
  std::map<MailTab, Tab> tabs;
  std::set<int64_t> beingRead;  // keys of rows
  MailTab lastTab = MailTab::None;
};
