#include "features/chat/ui/ChatBroadcastGroup.h"

#include <algorithm>

#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/chat/BroadCastManager.h"
#include "features/chat/ChatDB.h"
#include "features/chat/TranslatorManager.h"
#include "features/tutorial/NoviceGuid.h"
#include "player/rewards/ResTarget.h"
#include "ui/Emoji.h"
#include "ui/UIManager.h"
#include "ui/widgets/BasePopup.h"
#include "ui/widgets/TabBars.h"

REGISTER_COMPONENT(ChatBroadcast)
REGISTER_COMPONENT(ChatBroadcastGroup)

namespace {
constexpr float kShown = 60, kToast = 4;       // seconds
constexpr float kSpeed = 40, kBetween = 0.4f;  // units a second, and seconds
constexpr int kPlayCount = 3;

using Room = ChatBroadcastGroup::Room;
// Below the lord's bars and the notice of a battle, between the warnings and the events' icons.
constexpr Room kOnMainScreen{{-251, -50}};
// The events' icons are away while the buttons of a tile or an army are shown, whose sign is in the middle.
constexpr Room kBesideTile{{365, -50}};
constexpr Room kBesideChat{{330, 81}};  // whose lines fill the left half
// Beside the title. Below its bar the second one would cover what the panel shows.
constexpr Room kOnTitle{{385, 81}, {-770, 0}}, kBesideGold{{385, 81}, {}, 1};
constexpr Room kOverWindow{{-385, 81}};  // at the left corner, as its close button is at the right one

template<typename... Frames>
bool HasFrame(const SceneObject& panel) {
  for (int i = 0; i < panel.ChildCount(); ++i) {
    if ((panel.Child(i)->Get<Frames>() || ...)) return true;
  }
  return false;
}

// Beside the frame, not in it.
bool HasGoldOnTitle(const SceneObject& panel) {
  for (int i = 0; i < panel.ChildCount(); ++i) {
    const SceneObject* child = panel.Child(i);
    if (!child->Get<BaseTitle>() && !child->Get<BaseTabNew>() && child->InChildren<ResTarget>()) return true;
  }
  return false;
}

// What comes while a long title leaves no room waits.
Room BesideTitle(const SceneObject& panel, bool hasTitleBar) {
  constexpr float kLongest = 386;
  Room room = hasTitleBar && HasGoldOnTitle(panel) ? kBesideGold : kOnTitle;
  const auto* frame = panel.InChildren<BaseTitle>();
  const Label* title = frame ? frame->object->InChildren<Label>() : nullptr;
  if (title && title->PrintedSize().x > kLongest) room.count = 0;
  return room;
}

Room Free() {
  const auto& panels = UIManager::instance().CurUIs();
  for (size_t i = panels.size(); i-- > 0;) {
    const BaseUI* panel = panels[i];
    if (!panel || !panel->object->IsActive()) continue;
    const std::string& background = panel->info->backPNGName;
    // Some full screens blur what is behind them, as windows do, and some windows leave the scene clear.
    const bool hasTitleBar = HasFrame<BaseTitle, BaseTabNew>(*panel->object);
    if (panel->info->popType == UIPopType::FullScreen || hasTitleBar)
      return BesideTitle(*panel->object, hasTitleBar);
    if (background.empty() && HasFrame<BasePopup>(*panel->object)) return kOverWindow;
    if (!background.empty()) return background == "uibg_blur" ? kOverWindow : kOnTitle;
  }
  const BaseUI* chat = UIManager::instance().GetUI(UIConst::ChatFrame);
  if (chat && chat->object->IsActive()) return kBesideChat;
  const bool isTileShown = UIManager::instance().Opening(UIConst::worldMapInfoPanel) ||
                           UIManager::instance().Opening(UIConst::worldMapArmyPanel);
  return isTileShown ? kBesideTile : kOnMainScreen;
}

Room FreeOfBattles() {
  Room room = Free();
  const bool isAtTop = room.first.y > 0;
  if (isAtTop && UIManager::instance().Opening(UIConst::BattleMessagePanel)) room.count = 0;
  return room;
}
}  // namespace

// ---- one of them

void ChatBroadcast::Show(ChatLine line) {
  chatVO = std::move(line);
  SetActive(true);
  StopRepeating(&ChatBroadcast::Hide);
  Repeat(&ChatBroadcast::Hide, kShown, 0);
  Run();
}

void ChatBroadcast::Hide() {
  StopRepeating(&ChatBroadcast::Hide);
  tween.Kill();
  chatVO = nullptr;
  SetActive(false);
  if (hideCallback) hideCallback();
}

void ChatBroadcast::OnEnable() {
  if (chatVO) Run();
}

void ChatBroadcast::Run() {
  lblTitle->SetActive(!chatVO->IsSystem());
  lblTitle->SetText(Text::Format(Language::GetLang("common_caption"), chatVO->title(), ""));
  btnTranslate->SetActive(chatVO->CanTranslate());
  lblMessage->SetText(chatVO->IsShowTranslation() ? chatVO->ShownTranslation() : chatVO->messageSummary());
  EmojiManager::ProcessEmoji(lblMessage);
  Widget::ArrangePending();
  const auto width = static_cast<float>(runlightView->Width()),
             length = static_cast<float>(lblMessage->Width());
  const float left = -width / 2;
  SceneObject* text = lblMessage->object;
  tween.Kill();
  if (length <= width) return text->SetLocalPosition({left + length / 2, 0});
  tween = Sequence()
              .Call([text = Ref<SceneObject>(text), from = -left + length / 2] {
                if (text) text->SetLocalPosition({from, 0});
              })
              .Append(Tween::MoveLocalAxis(text, Tween::X, left - length / 2, (width + length) / kSpeed)
                          .With(Ease::Linear))
              .Pause(kBetween)
              .Loops(kPlayCount)
              .OnComplete([text = Ref<SceneObject>(text), at = left + length / 2] {
                if (text) text->SetLocalPosition({at, 0});  // its beginning stays in view
              })
              .Play();
}

void ChatBroadcast::OnTranslator() {
  if (!chatVO || chatVO->IsTranslating) return;
  if (chatVO->HasTranslation()) {
    chatVO->isShowTranslation = !chatVO->isShowTranslation;
    return Run();
  }
  chatVO->IsTranslating = true;
  TranslatorManager::Translate(
      {chatVO->src_msg, TranslatorManager::ConvertISOToLangType(chatVO->language), chatVO->Key()},
      {this,
       [this, line = chatVO](const std::string& text) {
         line->IsTranslating = false;
         line->trans_msg = text;
         line->isShowTranslation = true;
         if (chatVO == line) Run();
       },
       [line = chatVO](int) { line->IsTranslating = false; }});
}

// ---- both

void ChatBroadcastGroup::OnCreate() {
  for (ChatBroadcast* slot : slots) slot->hideCallback = [this] { Place(); };
}

void ChatBroadcastGroup::Show() {
  if (NoviceGuid::IsRunning()) return;  // they wait until he has learnt to find his way
  if (IsRepeating(&ChatBroadcastGroup::Return)) return;
  while (ChatLine line = BroadCastManager::GetBroadMessage()) {
    auto free = std::ranges::find_if(slots, [](auto* slot) { return !slot->IsShow(); });
    if (free == slots.end()) free = slots.begin();
    std::rotate(free, free + 1, slots.end());
    slots.back()->Show(std::move(line));
  }
  Place();
}

void ChatBroadcastGroup::Place() {
  room = FreeOfBattles();
  std::ranges::stable_partition(slots, &ChatBroadcast::IsShow);
  const size_t shown = IsRepeating(&ChatBroadcastGroup::Return) ? 0 : room.count;
  for (size_t place = 0; place < slots.size(); ++place) {
    slots[place]->object->SetLocalPosition(room.first + room.next * static_cast<float>(place));
    slots[place]->SetActive(place < shown && slots[place]->IsShow());
  }
}

void ChatBroadcastGroup::OnFrame() {
  if (std::ranges::none_of(slots, &ChatBroadcast::IsShow)) return;
  if (UIManager::instance().Opening(UIConst::loginPanel)) return Hide();  // while another character comes up
  if (room != FreeOfBattles()) Place();
}

void ChatBroadcastGroup::Hide() {
  for (ChatBroadcast* slot : slots) slot->SetActive(false);
  StopRepeating(&ChatBroadcastGroup::Return);
  Repeat(&ChatBroadcastGroup::Return, kToast, 0);
}

void ChatBroadcastGroup::Return() {
  Place();
  Show();
}
