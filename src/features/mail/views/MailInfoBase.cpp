/*
 * Keeps what every view of a mail works with, and fills the head above it. The head draws itself
 * on Init and again whenever a translation is complete, without the view having a part in it.
 */
#include "features/mail/views/MailInfoBase.h"

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "engine/widgets/Image.h"
#include "proto/MailMsg.pb.h"
#include "ui/Refresher.h"

REGISTER_COMPONENT(MailInfoTop)
REGISTER_COMPONENT(MailInfoBase)

void MailInfoTop::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_MAIL_TRANSLATE_COMPLETE}, &MailInfoTop::Refresh);
}

void MailInfoTop::Init(MailPtr mail) {
  userMailMsg = std::move(mail);
  Refresh();
}

void MailInfoTop::Refresh() {
  // A translation can be completed before Init has brought a mail.
  if (!userMailMsg) return;
  TopTexture->SetSprite(userMailMsg->Msg().titleicon());
  Title->SetText(userMailMsg->GetTitle(true));
  SubTitle->SetText(userMailMsg->GetSubTitle());
  Time->SetText(TimeUtils::GetTimeSeconds_LocalZone_Des(userMailMsg->sendTime));
}

void MailInfoBase::Init(std::vector<MailPtr> mails, ReportPtr report, BaseUI* owner) {
  userMailList = std::move(mails);
  dBReportFight = std::move(report);
  mBaseUI = owner;
  // A layout may do without the head, as IsOptional allows.
  if (MailInfoTopPrefab) MailInfoTopPrefab->Init(userMailList.front());
}

void MailInfoBase::ResetDepth() {
  if (mBaseUI) mBaseUI->ResetPanelDepth();
}
