/*
 * Shows a shared battle in the view that a mail of its kind would get. Show picks the outcome from
 * the sharer's side, builds a mail around the report and creates the view which that mail's kind
 * names. The title is translated for the popup but goes into the mail as a key.
 */
#include "features/chat/ui/MailPVPSharePanel.h"

#include "data/Language.h"
#include "engine/scene/Layout.h"
#include "proto/MailMsg.pb.h"
#include "proto/Report.pb.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(MailPVPSharePanel)

namespace {

struct Outcome {
  const char *title, *icon;
};
// By who shares it, and whether he has won.
constexpr Outcome kOutcomes[2][2] = {
    {{"chat.report.defendfail.title", "mail_fire"}, {"chat.report.defendsuccess.title", "mail_shield"}},
    {{"chat.report.attackfail.title", "mail_skull"}, {"chat.report.attacksuccess.title", "mail_battle"}}};

const Outcome& OutcomeOf(const SharedBattle& battle) {
  const bool attackerWon = battle.report->pvpreport().result() == SharedReport::kAttackerWon;
  const bool isAttacker = battle.shared.isAttacker;
  // The second index is true when the sharer has won. For a defender whose attacker won, false ==
  // true gives false, so kOutcomes[0][0], the failed defence; had the attacker lost, false ==
  // false gives the successful one.
  return kOutcomes[isAttacker][isAttacker == attackerWon];
}

// The head tells of the report itself, whatever the sharer's client has written.
MailPtr MailOf(const SharedBattle& battle, const Outcome& outcome) {
  const pb::DBReportFight& fight = battle.report->pvpreport();
  pb::UserMailMsg mail;
  mail.set_titleicon(outcome.icon);
  mail.set_mailtype(battle.shared.mailType);
  mail.set_title(outcome.title);
  mail.set_subtitle("chat.report.sides");
  mail.set_sendtime(battle.shared.sendTime);
  mail.set_reportid(battle.shared.id);
  // The attacker's name goes first and the defender's second, as parameters beside the subtitle's
  // key.
  for (const pb::DBReportMarch* side : {&fight.attacker(), &fight.defender()})
    mail.mutable_paramlist()->add_pairlist()->set_value(side->baseinfo().owner().name());
  return std::make_shared<UserMailMsg>(mail);
}

}  // namespace

void MailPVPSharePanel::Show(const SharedBattle& battle) {
  const Outcome& outcome = OutcomeOf(battle);
  popup->SetTitle(Language::GetLang(outcome.title));
  UiUtils::Clear(pvp);
  const MailPtr mail = MailOf(battle, outcome);
  const MailKind* kind = MailKind::Find(mail->mailType);
  SceneObject* made = kind && Layout::Has(kind->view) ? Layout::Create(kind->view, pvp) : nullptr;
  auto* view = made ? made->Get<MailInfoBase>() : nullptr;
  // An unknown mail kind, a layout that doesn't exist and one without a MailInfoBase all end here.
  if (!view) return CloseSelf();
  view->Init({mail}, battle.report, this);
  view->Show();
  ResetPanelDepth();
}
