// The panel manager's companion: the phone's back key, what waits for the main screen, and the texts that
// others send as "MSG_LOG_UIMSG" to become toasts.
//
// What comes by itself, such as what the server pushes, takes the place of nothing that the player does: a
// duel, a question, a text that he types. It waits here until nothing covers the main screen.
//
//   UIManageMessager::instance().EqueueMainUI([pack] { UIManager::Open(RecommendedPack{pack}); });
#pragma once

#include <deque>

#include "ui/UIManager.h"

class UIManageMessager : public BaseGameSingleton<UIManageMessager> {
  COMPONENT(UIManageMessager, BaseGameSingleton<UIManageMessager>, OpenMainUIS)
 public:
  // One follows another, as soon as the one before is closed, and as long as the same player plays. `show`
  // looks whether it still matters.
  void EqueueMainUI(std::function<void()> show);
  void OpenMainUIS();       // the next one, if it may come; this happens by itself
  bool showMainUIS = true;  // the offers of this login are still to come

 protected:
  void OnStart() override;
  void OnFrame() override;
  void ClearData() override {}  // a lost connection takes nothing from the player

 private:
  struct MainInfo {
    int64_t player;
    std::function<void()> show;
  };

  void ShowToast(const Message& message);
  void OnPostScene(const Message& message);
  void OnLoginMsg(const Message& message);
  void CLOSEUI(const Message& message);

  std::deque<MainInfo> MainInfos;
  bool isInLogin = true;  // until the first scene after it stands
};
