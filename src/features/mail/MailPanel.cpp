/*
 * Runs the mailbox window: the rows of one tab and a view of the chosen mail. A tab click, a
 * tapped row and news from UserMail all lead to ShowTab, which fetches the rows again, settles
 * which one is chosen and hands it to ShowChosen. That has the mail marked as read, sets the
 * buttons and fills the view, after fetching a report where the kind needs one. The choice is kept
 * as a key and not as a row, since each refresh replaces the rows.
 */
#include "features/mail/MailPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/input/Input.h"
#include "engine/scene/Layout.h"
#include "features/chat/ChatManager.h"
#include "features/mail/views/MailInfoBase.h"
#include "proto/MailMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanelTwoBtn.h"

REGISTER_COMPONENT(MailPanelItem)
REGISTER_COMPONENT(MailPanel)

namespace {

constexpr std::pair<MailTab, std::string_view> kTabs[] = {
    {MailTab::BATTLE, "mail_tab_1"},   {MailTab::SCOUT, "mail_tab_5"},  {MailTab::RETPOR, "mail_tab_2"},
    {MailTab::ALLIANCE, "mail_tab_3"}, {MailTab::SYSTEM, "mail_tab_4"}, {MailTab::FAVORITES, "mail_tab_6"}};

UserMail& Mails() {
  return UserMail::instance();
}

void AskToDelete(std::string_view question, Action remove) {
  ConfirmPanelTwoBtn::OpenConfirmPanelTwoBtn(std::move(remove), nullptr, Language::GetLang("mail_delete_1"),
                                             Language::GetLang(question), Language::GetLang("button_confirm"),
                                             Language::GetLang("button_cancel"));
}

}  // namespace

// ---- a row

void MailPanelItem::FillItem(const RowList& datas, int index, int newGridIndex, int newLineIndex) {
  // Taken before the base class fills the item, so that a slide under way can be put back where it
  // was.
  const float before = object->LocalPosition().x;
  LoopGridItem::FillItem(datas, index, newGridIndex, newLineIndex);
  if (!IsIndexExit()) return;
  constexpr float kFrom = -200, kTime = 0.3f;
  const Vector3 place = object->LocalPosition();
  const int64_t key = KeyOf(m_datas.At<MailRow>(index));
  // The slide starts only when the item turns to another row; a refresh of the same row doesn't
  // repeat it.
  if (std::exchange(shown, key) != key) {
    slide.Kill();
    object->SetLocalPosition(place + Vector3(kFrom, 0));
    slide = Tween::MoveLocalAxis(object, Tween::X, place.x, kTime).Play();
  } else if (slide.IsPlaying()) {
    // The same row in mid-slide keeps the x that it had reached, but takes y from its new place,
    // since the slide moves x alone.
    object->SetLocalPosition({before, place.y});
  }
}

void MailPanelItem::Show(const MailRow& row) {
  const UserMailMsg& mail = *row.mail;
  Icon->SetSprite(mail.Msg().titleicon());
  LabTitle->SetText(mail.GetTitle(false));
  LabSubTitle->SetText(mail.GetSubTitle());
  LabTime->SetText(TimeUtils::GetTimeSeconds_LocalZone_Des(mail.sendTime));
  LabCount->SetText(row.count > 1 ? Concat("x", row.count) : "");
  TrRedPoint->SetActive(row.unread > 0);
  TrGift->SetActive(mail.rewardStatus == UserMailMsg::ToCollect);
  TrSelect->SetActive(handleUI<MailPanel>()->IsChosen(row));
}

void MailPanelItem::Choose() {
  if (IsIndexExit()) handleUI<MailPanel>()->Choose(KeyOf(m_datas.At<MailRow>(m_index)));
}

// ---- the window

void MailPanel::OnCreate() {
  // MSG_MAIL_900 tells that a tab's mails have come, so a ShowTab that had no list to show runs
  // again then.
  RefreshOn({MsgDef::MSG_MAIL_LIST_UPDATE, MsgDef::MSG_MAIL_UPDATE, MsgDef::MSG_MAIL_900},
            &MailPanel::ShowTab);
  RefreshOn({MsgDef::MSG_MAIL_REDPOINT_UPDATE}, &MailPanel::ShowNumbers);
  Grid->CreateScrollView<MailPanelItem>(&rows);
}

void MailPanel::Show(const MailToShow& wanted) {
  HaveMail->SetActive(false);
  NoMail->SetActive(false);
  wantedMail = wanted.mailId;
  std::vector<BaseTabNewData> tabs;
  for (auto [tab, key] : kTabs) tabs.push_back({Language::GetLang(key)});
  // A tab that isn't in kTabs falls back to the first one.
  const auto place = std::ranges::find(kTabs, wanted.tab, &std::pair<MailTab, std::string_view>::first);
  const int first = place == std::end(kTabs) ? 0 : static_cast<int>(place - kTabs);
  // None matches no entry of kTabs, so TabClick can't take the next click for a repeat of the tab
  // that was open before.
  curTab = MailTab::None;
  Tab->InitTab(
      "", Language::GetLang("main_btn_3"), tabs, first, [this](int chosen) { TabClick(chosen); },
      [this] { CloseSelf(); });
  ShowNumbers();
}

void MailPanel::ShowNumbers() {
  // Counts along kTabs, the same order in which Show hands the tabs to the bar.
  int tab = 0;
  for (auto [shown, key] : kTabs) Tab->ShowNumber(tab++, Mails().GetUnreadByTab(shown));
}

void MailPanel::TabClick(int tab) {
  // Rows or the empty notice mean that the tab's list has been shown. Until then a click on the
  // same tab goes through and tries ShowTab again.
  const bool isOpen = !rows.empty() || NoMail->IsActiveSelf();
  if (tab < 0 || tab >= std::ssize(kTabs) || (isOpen && curTab == kTabs[tab].first)) return;
  curTab = kTabs[tab].first;
  Mails().SetDefaultTab(curTab);
  rows.clear();
  // With 0 here ShowTab treats the tab as newly opened, and with place at 0 it begins at the first
  // row.
  chosen = 0;
  place = 0;
  RemoveView();
  HaveMail->SetActive(false);
  NoMail->SetActive(false);
  ShowTab();
}

// Whoever reads a mail goes on reading it, whatever comes and goes around it.
void MailPanel::ShowTab() {
  // Without a list the request is already on its way, and the old rows stay until it is answered.
  auto list = Mails().GetMailByTab(curTab);
  if (!list) return;
  // Has to be read before chosen is set below, as it decides whether the grid starts from the top
  // or only refreshes.
  const bool isNew = chosen == 0;
  rows = std::move(*list);
  HaveMail->SetActive(!rows.empty());
  NoMail->SetActive(rows.empty());
  if (rows.empty()) {
    chosen = 0;
    return RemoveView();
  }
  // The wish is used up at once, so that later refreshes leave the player's own choice alone. It
  // must wait for the list, which is why it comes after the early returns.
  if (const MailPtr wanted = Mails().Find(std::exchange(wantedMail, 0))) chosen = wanted->KeyInList();
  auto row = std::ranges::find_if(rows, [this](const MailRow& one) { return IsChosen(one); });
  if (row == rows.end()) {
    // The chosen row has gone, so the one now at its place follows. If the last of six rows goes,
    // place is 5 and five rows are left: min(5, 4) picks the new last one.
    row = rows.begin() + std::min<ptrdiff_t>(place, std::ssize(rows) - 1);
    Input::Drop(BtnTranslate->Parent());  // a second tap would delete the next one
  }
  place = static_cast<int>(row - rows.begin());
  chosen = row->mail->KeyInList();
  ShowChosen(*row);
  isNew ? Grid->ResetToBegin() : Grid->RefreshData();
  constexpr int kSpring = 8;
  if (isNew && place > 0) Grid->MoveToIndex(place, kSpring);
}

void MailPanel::Choose(int64_t key) {
  if (chosen == key) return;
  chosen = key;
  ShowTab();
}

void MailPanel::ShowChosen(const MailRow& row) {
  const UserMailMsg& mail = *row.mail;
  if (row.unread > 0) Mails().Read(mail);
  ShowButtons(mail);
  std::vector<MailPtr> mails =
      MailKind::IsShrunk(mail.mailType) ? Mails().OfType(mail.mailType) : std::vector{row.mail};
  // Compares pointers: a mail that has come again is a new object and is shown anew, while one
  // that was merely marked as read leaves the view alone.
  if (inView == mails) return;
  if (!inView.empty() && inView.front()->KeyInList() != mail.KeyInList()) RemoveView();
  inView = mails;
  NoReport->SetActive(false);
  // Find can't give null here, because GetMailByTab leaves out the kinds that it doesn't know.
  if (!MailKind::Find(mail.mailType)->needsReport) return ShowView(std::move(mails), nullptr);
  // The answer may come late, when another mail is open, or within this very call if the report is
  // held already. So inView is set beforehand, and the answer counts only while it still matches.
  Mails().GetReport(mail.reportId, {this, [this, mails](const ReportPtr& report) {
                                      if (inView != mails) return;
                                      NoReport->SetActive(!report);
                                      if (report) ShowView(mails, report);
                                    }});
}

void MailPanel::ShowButtons(const UserMailMsg& mail) {
  const MailKind& kind = *MailKind::Find(mail.mailType);
  BtnTranslate->SetActive(kind.canTranslate);
  BtnShare->SetActive(kind.canShare);
  FavoriteNormal->SetActive(kind.CanFavorite() && !mail.isFavorite);
  FavoriteStar->SetActive(kind.CanFavorite() && mail.isFavorite);
}

// A list of mails goes on where it was when one more comes.
void MailPanel::ShowView(std::vector<MailPtr> mails, const ReportPtr& report) {
  const std::string name(MailKind::Find(mails.front()->mailType)->view);
  // A layout is made only when none stands; otherwise the standing one gets the new mails through
  // Init. A kind with an empty view name gets none.
  if (!view && !name.empty()) {
    SceneObject* made = Layout::Create(name, InfoPanelNode);
    view = made ? made->Get<MailInfoBase>() : nullptr;
  }
  if (!view) return;
  view->Init(std::move(mails), report, this);
  view->Show();
  ResetPanelDepth();
}

// Emptying inView also makes a report that is still on its way be dropped, since its mails no
// longer match. ShowView makes a new layout only once view reads as empty.
void MailPanel::RemoveView() {
  inView.clear();
  if (view) view->object->DestroyNow();
}

// ---- buttons

void MailPanel::BtnReadAllClick() {
  const bool hasNews = std::ranges::any_of(rows, [](const MailRow& row) {
    return row.unread > 0 || row.mail->rewardStatus == UserMailMsg::ToCollect;
  });
  // Mails of kinds that this edition doesn't know are in no row, but count.
  if (hasNews || Mails().GetUnreadByTab(curTab) > 0) Mails().MailTabReadAndGiftRequest(curTab);
}

void MailPanel::BtnDeleteAllClick() {
  // The tab is copied at the tap, so the answer concerns it even if another tab is opened
  // meanwhile.
  AskToDelete("mail_delete_2", [tab = curTab] { Mails().MailTabDeleteRequest(tab); });
}

void MailPanel::BtnDeleteClick() {
  const MailPtr mail = Chosen();
  if (!mail) return;
  // Only a gift that is still to be collected is worth a question. The question holds the mail
  // itself, so it outlives a refresh of the list.
  if (mail->rewardStatus != UserMailMsg::ToCollect) return Mails().Delete(*mail);
  AskToDelete("mail_delete_3", [mail] { Mails().Delete(*mail); });
}

void MailPanel::BtnFavoriteClick() {
  if (const MailPtr mail = Chosen()) Mails().MailFavoriteRequest(mail->id);
}

void MailPanel::BtnTranslateClick() {
  if (const MailPtr mail = Chosen()) Mails().Translate(mail->id);
}

void MailPanel::BtnShareClick() {
  const MailPtr mail = Chosen();
  if (!mail) return;
  // Answered from the held reports if the view has fetched this one already.
  Mails().GetReport(mail->reportId, {this, [mail](const ReportPtr& report) {
                                       if (report) ChatManager::instance().ShareReport(mail->Msg(), *report);
                                     }});
}
