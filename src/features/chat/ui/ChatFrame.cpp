/*
 * Runs the chat window: its slide in and out, its three tabs, their badges and the cover for a
 * lost connection. Show opens the window and picks a tab, and the tab bar's callback,
 * ClickChatype, puts the matching state on the right page. Chat and connection messages lead to
 * Refresh, which does nothing while the window is closed. isOpen changes as soon as a slide
 * begins, while shown follows the movement, so a slide reversed midway goes on from where the
 * window stands.
 */
#include "features/chat/ui/ChatFrame.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "data/Language.h"
#include "engine/device/Device.h"
#include "engine/motion/Tween.h"
#include "features/chat/ChatManager.h"
#include "player/PlayerInfo.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "ui/waiting/Indicator.h"

REGISTER_COMPONENT(ChatFrame)

namespace {

constexpr int kWaiting = 99990;  // its indicator

// These stand above the chat: its own ones, and what covers it while the connection is made anew.
bool IsPartOfChat(const UIDataInfo* panel) {
  // Panels are compared by address, so an entry has to point to the UIConst object itself, not to
  // a copy.
  const UIDataInfo* parts[] = {
      &UIConst::ChatFrame,           &UIConst::ChatSearchPanel,    &UIConst::MailPVPSharePanel,
      &UIConst::mailChatDetailPanel, &UIConst::ChatBroadCastPanel, &UIConst::spendGoldPanel,
      &UIConst::waitingPanel,        &UIConst::confirmPanel,       &UIConst::NetConfirmPanel};
  return std::ranges::find(parts, panel) != std::end(parts);
}

}  // namespace

ChatOpening ChatOpening::From(const Args& args) {
  ChatOpening opening;
  if (args.size() > 0) opening.type = static_cast<ChatType>(args[0].ToInt());
  return opening;
}

void ChatFrame::OpenUI(ChatOpening opening) {
  UIManager::Open(std::move(opening));
}

void ChatFrame::CloseUI() {
  if (auto* frame = UIManager::instance().Get<ChatFrame>(UIConst::ChatFrame)) frame->CloseSelf();
}

void ChatFrame::OnCreate() {
  RefreshOn({MsgDef::MSG_APPEND, MsgDef::MSG_FRIEND_APPEND, MsgDef::MSG_CHAT_TYPE_APPEND,
             MsgDef::CHAT_CONNECT_SUCCESS, MsgDef::CHAT_CONNECTING, MsgDef::CHAT_CONNECT_ERROR,
             MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE},
            &ChatFrame::Refresh);
  Listen(MsgDef::MSG_OPENUI, &ChatFrame::OnOtherUIOpen);
  rightPage->onSender = [this](const ChatVO& line) { ShowSender(line); };
  chatTab->InitTab(
      "", "", {{"", "chat_icon_world"}, {"", "chat_icon_alliance"}, {"", "chat_icon_friend"}}, -1,
      [this](int tab) { ClickChatype(tab); }, nullptr);
  RefreshOn({}, &ChatFrame::NameTabs);
  NameTabs();
}

// Also after a change of the language, for the window lasts.
void ChatFrame::NameTabs() {
  // Indexed by Tab, so the order has to stay World, Alliance, Personal.
  constexpr const char* kNames[] = {"chat.type.world.name", "chat.type.alliance.name",
                                    "chat.type.personal.name"};
  for (int tab = World; tab <= Personal; ++tab) {
    for (Label* label : chatTab->GetTabByIndex(tab)->AllInChildren<Label>(true)) {
      // Labels inside a red point are passed over, or the tab's name would replace what they show.
      if (!label->object->InParents<RedPoint>()) label->SetText(Language::GetLang(kNames[tab]));
    }
  }
}

// ---- in and out

void ChatFrame::Slide(bool isIn, Action arrived) {
  constexpr float kAway = 1300;  // with the list of friends beside it
  // The former slide has to end first. Otherwise both would write shown, and a closing one could
  // still close the panel after it was opened again.
  slide.Kill();
  slide = Tween::Number<float>(this, shown, isIn ? 1 : 0, UiUtils::tweenTime,
                               [this](float part) {
                                 shown = part;
                                 // At a quarter of the way the left margin is (0.25 - 1) * 1300 =
                                 // -975, and at the end 0.
                                 window->SetMargin({(part - 1) * kAway, 0, 0, 0});
                               })
              .OnComplete(std::move(arrived))
              .Play();
}

// A partner goes before a type. With neither, a window that is already open keeps its tab.
void ChatFrame::Show(const ChatOpening& opening) {
  const bool wasOpen = std::exchange(isOpen, true);
  if (!wasOpen) Slide(true, nullptr);
  if (opening.partner) {
    // The tab comes first, because its callback calls Show on the page and should not run after
    // the talk is opened.
    chatTab->SetTab(Personal);
    rightPage->OpenTalk(*opening.partner);
  } else if (opening.type || !wasOpen) {
    const auto type = opening.type.value_or(ChatManager::CurrentChatBarType());
    // A type is one higher than its tab, so type 2 gives tab 1. Values out of range end at the
    // first or the last tab.
    chatTab->SetTab(std::clamp(static_cast<int>(type) - 1, 0, static_cast<int>(Personal)));
  }
  Refresh();
}

// A second call during the slide returns at once. The base class closes the panel only when the
// slide has arrived.
void ChatFrame::CloseSelf() {
  if (!std::exchange(isOpen, false)) return;
  rightPage->Leave();
  Slide(false, [this] { PanelWith::CloseSelf(); });
}

// A change of the scene takes it away at once.
void ChatFrame::OnDisable() {
  // After CloseSelf isOpen is already false, so Leave is not called twice.
  if (std::exchange(isOpen, false)) rightPage->Leave();
  slide.Kill();
  // The next opening then slides in from the far left again.
  shown = 0;
}

void ChatFrame::OnOtherUIOpen(const Message& message) {
  auto* panel = MsgDef::MSG_OPENUI.In(message);
  // A panel that lets the map be dragged leaves the chat open, too.
  if (isOpen && panel && !panel->CanDragMap && !IsPartOfChat(panel)) CloseSelf();
}

// What is typed stands above the phone's keyboard.
void ChatFrame::OnFrame() {
  BasePanel::OnFrame();
  // Turns pixels into the units of the margin: 600 pixels at 2 a unit make 300.
  const int height = static_cast<int>(static_cast<float>(Device::KeyboardHeight()) / UiRoot::PixelsPerUnit());
  if (std::exchange(keyboardHeight, height) == height) return;
  rightPage->Get<Widget>()->SetMargin({0, 0, 0, static_cast<float>(height)});
}

// ---- the channels

void ChatFrame::ClickChatype(int tab) {
  using enum ChatRightNewPage::State;
  constexpr ChatRightNewPage::State kStates[] = {WORLD_CHAT, ALLIANCE_CHAT, PRIVATE_TYPE};
  // The private tab is not stored, so the channel remembered stays the last one of the other two.
  if (tab != Personal) ChatManager::SetCurrentChatBarType(static_cast<ChatType>(tab + 1));
  rightPage->Show(kStates[tab]);
  ShowBadges();
  Dispatcher::Send(MsgDef::CHAT_TYPE_CHANGE);
}

void ChatFrame::ShowSender(const ChatVO& line) {
  chatTab->SetTab(Personal);
  rightPage->ShowCard(line);
}

void ChatFrame::Refresh() {
  if (!isOpen) return;
  ShowConnection(net);
  rightPage->Refresh();
  ShowBadges();
}

void ChatFrame::ShowBadges() {
  const ChatCache& cache = ChatCache::instance();
  auto hasNews = [&](ChatType channel) {
    return !cache.GetChatListByType(IdOf(channel)).empty() && cache.HaveNewChatByTypeId(IdOf(channel));
  };
  auto show = [&](Tab tab, bool isNew, int number) {
    SceneObject* object = chatTab->GetTabByIndex(tab);
    auto* item = object ? object->Get<BaseTabNewItem>() : nullptr;
    if (!item) return;
    // The tab in view gets neither a point nor a number.
    const bool isShown = chatTab->GetTab() == tab;
    item->redPoint->SetActive(isNew && !isShown);
    item->redNumber->SetNumber(isShown ? 0 : number);
  };
  show(World, hasNews(ChatType::WORLD), 0);
  // Without an alliance the tab counts invitations instead of marking new messages.
  const bool hasAlliance = PlayerInfo::HasAlliance();
  show(Alliance, hasAlliance && hasNews(ChatType::ALLIANCE),
       hasAlliance ? 0 : ChatManager::GetAllianceInviteCount());
  show(Personal,
       cache.HasNewPrivateChat() || !cache.GetChatPlayerListByType(ChatPlayerType::NEW_FRIEND).empty(), 0);
}

void ChatFrame::ShowConnection(SceneObject* net) {
  Indicator& indicator = Indicator::Instance();
  if (ChatManager::instance().isConnect) return indicator.Hide(kWaiting);
  // Refresh comes here again and again, so an indicator that is already up is left as it is.
  if (!indicator.GetIndicator(kWaiting)) {
    indicator.Show(kWaiting, {.trigger = net, .POS = INDICATOR_POS::DIALOG, .Mask = false});
  }
}
