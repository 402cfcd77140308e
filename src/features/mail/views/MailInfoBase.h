// The base of what shows a mail, or all mails that are listed as one: in the mailbox, and for battles that
// somebody has shared in the chat.
//
//   view->Init({mail}, report, this);
//   view->Show();
//
// A view knows nothing but what it is given there. Giving it more mails shows them where it stands.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "features/mail/UserMail.h"
#include "ui/BaseUI.h"

// Title, sender and time.
class MailInfoTop : public Component {
  COMPONENT(MailInfoTop, Component, TopTexture, Title, SubTitle, Time)
 public:
  void Init(MailPtr mail);

 protected:
  void OnCreate() override;

 private:
  void Refresh();

  Image* TopTexture = nullptr;
  Label *Title = nullptr, *SubTitle = nullptr, *Time = nullptr;
  MailPtr userMailMsg;
};

class MailInfoBase : public Component {
  COMPONENT(MailInfoBase, Component, MailInfoTopPrefab)
 public:
  // The report is that of the first mail, for kinds that have one.
  void Init(std::vector<MailPtr> mails, ReportPtr report, BaseUI* owner);
  virtual void Show() = 0;

  bool IsOptional(std::string_view field) const override { return field == "MailInfoTopPrefab"; }

 protected:
  const UserMailMsg& Mail() const { return *userMailList.front(); }
  void ResetDepth();  // after new lists that scroll

  MailInfoTop* MailInfoTopPrefab = nullptr;
  std::vector<MailPtr> userMailList;  // never empty
  ReportPtr dBReportFight;
  Ref<BaseUI> mBaseUI;
};
