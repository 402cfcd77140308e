#include "features/chat/ui/MailPVPSharePanel.h"

#include "data/Language.h"
#include "engine/scene/Layout.h"
#include "engine/text/Text.h"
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
  return kOutcomes[isAttacker][isAttacker == attackerWon];
}

// As the sharer had it. The keys of its parameters are empty: ",a;,b;"
MailPtr MailOf(const SharedReport& shared, const char* icon) {
  pb::UserMailMsg mail;
  mail.set_titleicon(icon);
  mail.set_mailtype(shared.mailType);
  mail.set_title(shared.title);
  mail.set_subtitle(shared.subTitle);
  mail.set_sendtime(shared.sendTime);
  mail.set_content(shared.content);
  mail.set_reportid(shared.id);
  for (std::string_view pair : Text::Split(std::string_view(shared.pars), ';')) {
    const size_t comma = pair.find(',');
    if (comma == pair.npos) continue;
    mail.mutable_paramlist()->add_pairlist()->set_value(std::string(pair.substr(comma + 1)));
  }
  return std::make_shared<UserMailMsg>(mail);
}

}  // namespace

void MailPVPSharePanel::Show(const SharedBattle& battle) {
  const Outcome& outcome = OutcomeOf(battle);
  popup->SetTitle(Language::GetLang(outcome.title));
  UiUtils::Clear(pvp);
  const MailPtr mail = MailOf(battle.shared, outcome.icon);
  const MailKind* kind = MailKind::Find(mail->mailType);
  SceneObject* made = kind && Layout::Has(kind->view) ? Layout::Create(kind->view, pvp) : nullptr;
  auto* view = made ? made->Get<MailInfoBase>() : nullptr;
  if (!view) return CloseSelf();
  view->Init({mail}, battle.report, this);
  view->Show();
  ResetPanelDepth();
}
