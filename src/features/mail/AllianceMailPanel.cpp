/*
 * Lets an officer write a letter to the alliance. OnShow fills in the hints and length limits, and
 * BtnClick checks both texts with FaultOf before it hands them to UserMail.
 */
#include "features/mail/AllianceMailPanel.h"

#include <algorithm>

#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/mail/UserMail.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllianceMailPanel)

namespace {

// The text that says what is wrong with a letter; none when it can be sent.
const char* FaultOf(std::string_view title, std::string_view content) {
  // The test for an empty title has to come first, since front() and back() need at least one
  // character.
  if (title.empty() || title.front() == ' ' || title.back() == ' ') return "alliance_mail_panel_10";
  // all_of is also true for an empty text, so this refuses empty content as well as content of
  // spaces.
  if (std::ranges::all_of(content, [](char letter) { return letter == ' '; })) return "alliance_mail_panel_8";
  for (char forbidden : {'/', '\\'}) {
    if (title.find(forbidden) != title.npos) return "alliance_mail_panel_12";
    if (content.find(forbidden) != content.npos) return "alliance_mail_panel_14";
  }
  return nullptr;
}

}  // namespace

void AllianceMailPanel::OnShow(const Args&) {
  const std::string limit = Language::GetLang("alliance_mail_panel_7");
  Title->SetPlaceholder(Language::GetLang("alliance_mail_title"));
  Content->SetPlaceholder(Language::GetLang("alliance_mail_text"));
  LabTitle->SetText(Text::Format(limit, Title->characterLimit));
  LabContent->SetText(Text::Format(limit, Content->characterLimit));
}

void AllianceMailPanel::BtnClick() {
  if (const char* fault = FaultOf(Title->Text(), Content->Text())) return UIManager::Tell(fault);
  // The panel closes when the request is granted and not at the click, so until then the text
  // stays in its fields.
  UserMail::instance().AllianceMailSendRequest(Title->Text(), Content->Text(),
                                               {this, [this] {
                                                  UIManager::Tell("alliance_mail_panel_6");
                                                  CloseSelf();
                                                }});
}
