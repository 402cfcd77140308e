/*
 * Ties the panel manager to the rest of the client. OnStart subscribes to messages and fills the
 * connection's hooks, so that login code can show its question and waiting panels. From then on
 * OnFrame first gives one waiting main-screen panel its chance, then handles the back key.
 */
#include "ui/UIManageMessager.h"

#include "core/AudioManager.h"
#include "core/Login.h"
#include "core/MsgDef.h"
#include "engine/input/Input.h"
#include "net/GameSocketClient.h"
#include "net/ProtoDef.h"
#include "ui/BackKey.h"
#include "ui/dialogs/NetConfirmPanel.h"

REGISTER_COMPONENT(UIManageMessager)

namespace {

// Told every frame what the connection is waiting for.
void ShowWhile(UIDataInfo& info, bool isOpen) {
  UIManager& ui = UIManager::instance();
  bool wasOpen = ui.GetUI(info) != nullptr;
  if (isOpen && !wasOpen) ui.OpenUI(info);
  if (!isOpen && wasOpen) ui.CloseUI(info);
}

void ShowConnection(LoginHooks& hooks) {
  hooks.openConfirm = [](const std::string& title, const std::string& text, Action action) {
    NetConfirmPanel::OpenConfirmPanel(std::move(action), title, text);
  };
  hooks.isConfirmOpen = [] { return UIManager::instance().GetUI(UIConst::NetConfirmPanel) != nullptr; };
  hooks.showWaiting = [](bool isOpen) { ShowWhile(UIConst::waitingPanel, isOpen); };
  hooks.showReceiveWaiting = [](bool isOpen) { ShowWhile(UIConst::UIRecieveWaitPanel, isOpen); };
}

}  // namespace

void UIManageMessager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_NET_STATUSERROR, &UIManageMessager::ShowToast);
  Listen(MsgDef::MSG_POSTLOAD_SCENE, &UIManageMessager::OnPostScene);
  Listen(MsgDef::MSG_LOG_UIMSG, &UIManageMessager::ShowToast);
  Listen(Packet(ProtoDef::LOGINREQ), &UIManageMessager::OnLoginMsg);
  Listen(MsgDef::MSG_CLOSEUI, &UIManageMessager::CLOSEUI);
  ShowConnection(GameSocketClient::hooks);
}

// The current player's id is stored with the entry, to be compared when its turn comes.
void UIManageMessager::EqueueMainUI(std::function<void()> show) {
  MainInfos.push_back({Login::instance().UserID(), std::move(show)});
}

void UIManageMessager::OpenMainUIS() {
  if (MainInfos.empty() || !UIManager::instance().MainUI_NotCanBack()) return;
  // Taken out of the queue before it runs, so that `show` may itself enqueue another. An entry of
  // a different player is dropped unseen.
  const MainInfo next = std::move(MainInfos.front());
  MainInfos.pop_front();
  if (next.player == Login::instance().UserID()) next.show();
}

void UIManageMessager::OnFrame() {
  OpenMainUIS();
  if (!Input::WasPressed(Key::Back)) return;
  UIManager& ui = UIManager::instance();
  // Between two scenes there is nothing to leave: it is pressed twice in a hurry.
  if (ui.Opening(UIConst::loadingScenePanel)) return;
  // A second press on the back key takes the quit question away again.
  if (ui.Opening(UIConst::BackButtonConfirmPanel)) return ui.CloseUI(UIConst::BackButtonConfirmPanel);
  // The order matters: while the guide panel exists the press is swallowed before CloseCurBackUI
  // can close anything. During login, panels can still be closed, but neither the scene's own
  // handler nor the quit question is reached.
  if (ui.GetUI(UIConst::noviceGuidPanel) || ui.CloseCurBackUI() || isInLogin) return;
  if (BackKey::scene && BackKey::scene()) return;
  ui.OpenUI(UIConst::BackButtonConfirmPanel);
}

void UIManageMessager::ShowToast(const Message& message) {
  UIManager::ShowLog(MsgDef::MSG_NET_STATUSERROR.In(message));
}

// Each arrival in the login scene sets showMainUIS again, so the next login has its offers before
// it.
void UIManageMessager::OnPostScene(const Message& message) {
  isInLogin = message.data.ToText() == "Login";
  if (isInLogin) showMainUIS = true;
}

void UIManageMessager::OnLoginMsg(const Message&) {
  UIManager::instance().OpenUI(UIConst::uiLogPanel);
}

void UIManageMessager::CLOSEUI(const Message& message) {
  auto* closed = MsgDef::MSG_CLOSEUI.In(message);
  // The city's music returns only after a panel that had its own; other closings leave the music
  // alone.
  if (closed && closed->hasMusic) AudioManager::instance().PlayBG(AudioManager::music_city);
}
