/*
 * Looks up the three texts whenever the dialog is shown, so they follow the current language.
 * Confirming quits the frame loop; cancelling only closes the dialog.
 */
#include "ui/dialogs/BackButtonConfirmPanel.h"

#include "data/Language.h"
#include "engine/scene/FrameLoop.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(BackButtonConfirmPanel)

void BackButtonConfirmPanel::OnShow(const Args&) {
  lblDesc->SetText(ConfirmPanel::Markup(Language::GetLang("common.androidbutton.desc")));
  btnOK->SetText(Language::GetLang("common.androidbutton.yes"));
  btnCancel->SetText(Language::GetLang("common.androidbutton.no"));
}

void BackButtonConfirmPanel::OnConfirm() {
  FrameLoop::Quit();
}
