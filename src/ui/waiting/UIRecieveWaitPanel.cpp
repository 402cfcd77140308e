/*
 * Looks for late requests when shown and on each SecUpdate until one is found, then shows the
 * warning and adds the ping time once it is measured.
 */
#include "ui/waiting/UIRecieveWaitPanel.h"

#include "ui/waiting/NetPing.h"
#include "ui/waiting/RepeatedRequests.h"

REGISTER_COMPONENT(UIRecieveWaitPanel)

void UIRecieveWaitPanel::OnShow(const Args&) {
  weak->SetActive(false);
  SecUpdate();
}

void UIRecieveWaitPanel::SecUpdate() {
  // One warning a showing: only OnShow takes it back.
  if (weak->IsActiveSelf()) return;
  waitingCMD = LogRepeatedRequests("");
  if (waitingCMD == 0) return;
  weak->SetActive(true);
  timeOut->SetText("");
  const std::string& server = GameSocketClient::instance().Ip();
  if (server.empty()) return;
  Log::Warning("ip:", server);
  // The panel may be gone before the ping ends, hence the Ref.
  NetPing::CreatePing(server, [panel = Ref<UIRecieveWaitPanel>(this)](int milliseconds) {
    if (panel && milliseconds >= 0)
      panel->timeOut->SetText(Concat(panel->waitingCMD, "  ", milliseconds, "ms"));
  });
}
