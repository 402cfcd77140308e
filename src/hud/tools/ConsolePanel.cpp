/*
 * Shows the collected log and, for testers, opens further tools. The panel draws from the deques
 * of VornConsoleData: Bind picks the full or the collapsed one, Refresh redraws it, and while the
 * panel is shown a callback on the data asks for a redraw at each new line. A clicked item sends
 * its line as a message, which the panel answers with the detail view. The account panel writes
 * new ids into VornSDK and logs in again.
 */
#include "hud/tools/ConsolePanel.h"

#include "core/MsgDef.h"
#include "engine/text/Text.h"
#include "net/GameSocketClient.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "startup/VornSDK.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ConsoleButton)
REGISTER_COMPONENT(VornConsoleItem)
REGISTER_COMPONENT(VornConsolePanel)
REGISTER_COMPONENT(VornChangeAccountPanel)

void ConsoleButton::OnClickConsoleButton() {
  UIManager::instance().OpenUI(UIConst::vornConsolePanel);
}

// ---- a line

void VornConsoleItem::Show(const ConsoleLine& line) {
  // Indexed by the number of Log::Level, so the order here must follow that enum.
  static constexpr Color kLogTypeColors[] = {{1, 1, 1, 1}, {1, 0.85f, 0.25f, 1}, {1, 0.4f, 0.35f, 1}};
  itemData = line;
  // Without a line break find gives npos, and substr then keeps the whole message.
  logText->SetText(line.message.substr(0, line.message.find('\n')));
  logText->SetColor(kLogTypeColors[static_cast<int>(line.type)]);
  count->SetText(line.num > 1 ? std::to_string(line.num) : "");
}

void VornConsoleItem::OnClickItem() {
  MsgDef::MSG_CLICK_CONSOLE_LOG_ITEM.Send(itemData);
}

// ---- the panel

void VornConsolePanel::OnCreate() {
  RefreshOn({}, &VornConsolePanel::Refresh);
  Listen(MsgDef::MSG_CLICK_CONSOLE_LOG_ITEM, &VornConsolePanel::OnClickItem);
}

void VornConsolePanel::OnShow(const Args&) {
  btnGM->SetActive(VornConsoleConfig::IsTester());
  btnAccount->SetActive(VornConsoleConfig::IsTester());
  btnSlots->SetActive(VornConsoleConfig::IsTester());
  Bind();
  if (VornConsoleData* data = VornConsoleData::instance()) {
    data->onHandleLog = [this](const ConsoleLine&) { RefreshSoon(); };
  }
}

void VornConsolePanel::OnDisable() {
  // The callback holds a bare this, so it has to go before the panel does.
  if (VornConsoleData* data = VornConsoleData::instance()) data->onHandleLog = nullptr;
}

void VornConsolePanel::Bind() {
  const VornConsoleData* data = VornConsoleData::instance();
  if (!data) return;
  // The grid is given the address of one deque, so a change of collapse needs a new Bind, not just
  // a Refresh.
  loopGrid->CreateScrollView<VornConsoleItem>(collapse ? &data->collapseLogs : &data->logs);
  Refresh();
}

void VornConsolePanel::Refresh() {
  constexpr int kStrength = 8;
  const VornConsoleData* data = VornConsoleData::instance();
  if (!data) return;
  loopGrid->RefreshData();
  const size_t count = (collapse ? data->collapseLogs : data->logs).size();
  if (autoMove) loopGrid->MoveToIndex(static_cast<int>(count), kStrength);
}

void VornConsolePanel::OnClickItem(const Message& message) {
  auto* line = MsgDef::MSG_CLICK_CONSOLE_LOG_ITEM.In(message);
  if (!line) return;
  // Each click flips the details, whichever line it hits.
  detailScroll->SetActive(!detailScroll->IsActive());
  detailLabel->SetText(Concat(line->message, "\n\n", line->stackTrace));
}

void VornConsolePanel::OnCollapseValueChange() {
  collapse = collapseToggle->Value();
  Bind();
}

void VornConsolePanel::OnAutoMoveValueChange() {
  autoMove = autoMoveToggle->Value();
  Refresh();
}

void VornConsolePanel::GoTo(UIDataInfo& panel) {
  // Checked before CloseSelf, so a refused call leaves the console open.
  if (!VornConsoleConfig::IsTester()) return;
  CloseSelf();
  UIManager::instance().OpenUI(panel);
}

void VornConsolePanel::OnClickMonsterResearchButton() {
  CloseSelf();
  NetworkService::GameClientSend(ProtoDef::MONSTER_RESEARCH, pb::EmptyReq());
}

// ---- another account

void VornChangeAccountPanel::OnClickConfirm() {
  if (aidInput->Text().empty()) return UIManager::ShowLog("输入aid为空！");
  auto id = Text::Parse<int64_t>(aidInput->Text());
  if (!id) return UIManager::ShowLog("aid不是数字！");
  VornSDK* startUp = VornSDK::instance();
  if (!startUp || !VornConsoleConfig::IsTester()) return;
  // Both ids are stored before ReLogin, which is handed only a text naming the caller.
  startUp->aid = *id;
  startUp->pfid = pidInput->Text();
  GameSocketClient::instance().ReLogin("VornChangeAccountPanel=>OnClickConfirm");
}
