/*
 * Runs the caller's callback with the chosen channel, at most once for each Show, then closes.
 */
#include "features/chat/ui/ReportShareConfirmPanel.h"

REGISTER_COMPONENT(ReportShareConfirmPanel)

void ReportShareConfirmPanel::Show(const ShareChoice& choice) {
  then = choice.then;
  Popup->SetTitle(choice.title);
}

void ReportShareConfirmPanel::Choose(ChatType channel) {
  if (auto chosen = std::exchange(then, nullptr)) chosen(channel);
  CloseSelf();
}
