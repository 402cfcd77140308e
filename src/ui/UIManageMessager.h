// The panel manager's companion: the phone's back key, the popups that wait for the main screen, and the
// texts that others send as "MSG_LOG_UIMSG" to become toasts.
#pragma once

#include <deque>

#include "ui/UIManager.h"

class UIManageMessager : public BaseGameSingleton<UIManageMessager> {
  COMPONENT(UIManageMessager, BaseGameSingleton<UIManageMessager>, OpenMainUIS)
 public:
  // Popups that a feature wants to show after the login, one after another once nothing covers the main
  // screen. Dropped while `showMainUIS` is off.
  void EqueueMainUI(UIDataInfo& info, Args args = {});
  void OpenMainUIS();
  // Off once the popups of this login have come. Whoever has a later one switches it on before.
  bool showMainUIS = true;

 protected:
  void OnStart() override;
  void OnFrame() override;
  void ClearData() override { MainInfos.clear(); }

 private:
  struct MainInfo {
    UIDataInfo* info;
    Args args;
  };

  void ShowToast(const Message& message);
  void OnPostScene(const Message& message);
  void OnLoginMsg(const Message& message);
  void CLOSEUI(const Message& message);

  std::deque<MainInfo> MainInfos;
  bool isInLogin = true;  // until the first scene after it stands
};
