/*
 * Shows short notices on one overlay: lines of text, gains over scene objects, pooled tips and a
 * broadcast marquee. OnShow sorts notices by the number of arguments, while the static functions
 * open the panel without arguments and then fill a tip from a pool. Lines are copies that destroy
 * themselves at the end of their sequence, and at most two exist at a time. OnLateFrame moves the
 * power and experience tips beside open windows.
 */
#include "ui/toasts/UILogPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "engine/text/Text.h"
#include "ui/UIManager.h"
#include "ui/widgets/BasePopup.h"

REGISTER_COMPONENT(UILogItem)
REGISTER_COMPONENT(UILogPanel)

namespace {

constexpr int kShortText = 32;
constexpr float kOverScene = 240;  // from the middle of the screen
constexpr float kInTitleBar = 36;  // from its top, for one line
constexpr int kLongTextWidth = 860;
constexpr Color kGain{0, 1, 0, 1};

constexpr LogItemsPool::Place kPowerTips{4, {0, -100, 0}, 50, 1.2f};
constexpr LogItemsPool::Place kExpTips{2, {0, -200, 0}, 50, 1.2f};
constexpr LogItemsPool::Place kWellTips{1, {0, 0, 0}, 130, 2};

Tween MoveY(Component* item, float y) {
  return Tween::MoveLocalAxis(item->object, Tween::Y, y, 0.1f);
}

// Holds a Ref, so it does nothing when the line is already gone.
Action Destroying(UILogItem* item) {
  return [item = Ref<UILogItem>(item)] {
    if (item) item->object->DestroyNow();
  };
}

}  // namespace

void UILogItem::Init(const std::string& text) {
  bool isShort = Text::Length(text) <= kShortText;
  backLoop->SetActive(isShort);
  back->SetActive(!isShort);
  msg->SetText(text);
  // A long text that still fits keeps its own width.
  if (!isShort && msg->Width() > kLongTextWidth) {
    msg->SetFit(TextFit::Grow);
    msg->SetWidth(kLongTextWidth);
  }
}

void UILogPanel::OnCreate() {
  powerTipsPool = LogItemsPool(powerItem->object, gains, kPowerTips);
  expTipsPool = LogItemsPool(expItem->object, gains, kExpTips);
  wellTipsPool = LogItemsPool(wellItem->object, object, kWellTips);
}

void UILogPanel::OnEnable() {
  BasePanel::OnEnable();
  Listen(MsgDef::MSG_BROADCAST_MESSAGE, &UILogPanel::ShowBroadcast);
}

void UILogPanel::OnDisable() {
  Unlisten(MsgDef::MSG_BROADCAST_MESSAGE, &UILogPanel::ShowBroadcast);
}

void UILogPanel::OnShow(const Args& args) {
  if (args.size() == 1) ShowMsg(args[0].ToText());
  if (args.size() >= 2) ShowMsg(args[0].ToText(), args[1].As<SceneObject>(), args[2].Or(kGain));
  // Opened passes no arguments, so pooled tips leave the marquee alone.
  if (broadCast && !args.empty()) broadCast->Call("Hide");
}

// Lines cover no window that they speak of.
void UILogPanel::PlaceLines(int height) {
  const bool isWindowOpen = std::ranges::any_of(UIManager::instance().CurUIs(), [](const Ref<BaseUI>& panel) {
    return panel && panel->object->IsActive() && panel->object->InChildren<BasePopup>();
  });
  const float top = static_cast<float>(Get<Widget>()->Height()) / 2;
  constexpr float kFrame = 20;
  // The distance from the top to the line's middle. A height of 30 gives 35, raised to 36; a
  // height of 100 gives 70, which leaves 20 above the text.
  const float down = std::max(kInTitleBar, static_cast<float>(height) / 2 + kFrame);
  itemParent->SetLocalPosition({0, isWindowOpen ? top - down : kOverScene});
}

// A window may open together with a gain, which rises beside it then and not over its buttons.
void UILogPanel::OnLateFrame() {
  if (powerTipsPool.ActiveCount() + expTipsPool.ActiveCount() == 0) return;
  constexpr int kLeastHalf = 145, kMargin = 30;
  int half = kLeastHalf;
  // The widest tip sets the half width for the whole stack.
  for (Label* gain : gains->AllInChildren<Label>()) half = std::max(half, gain->Width() / 2 + kMargin);
  const int edge = Get<Widget>()->Width() / 2 - half;
  for (const Ref<BaseUI>& panel : UIManager::instance().CurUIs()) {
    auto* frame = panel && panel->object->IsActive() ? panel->object->InChildren<BasePopup>() : nullptr;
    if (!frame || dynamic_cast<BaseTitle*>(frame)) continue;
    const int beside = frame->Get<Widget>()->Width() / 2 + half;
    // Beside the window, but not past the screen's edge. With a panel 1920 wide and a half of 145,
    // a window of 800 gives 545, while one of 1600 would give 945 and is held at 815.
    gains->SetLocalPosition({static_cast<float>(std::min(beside, edge)), 0});
  }
}

UILogPanel& UILogPanel::WithGains() {
  // Back to the middle only while no tip is active, so visible ones don't jump when their window
  // closes. It must run before ShowOneItem, which raises the count.
  if (powerTipsPool.ActiveCount() + expTipsPool.ActiveCount() == 0) gains->SetLocalPosition({});
  return *this;
}

// The newest line drops in; the one before it is pushed down, and an older one is gone at once.
void UILogPanel::ShowMsg(const std::string& text) {
  if (preLogItem) preLogItem->object->DestroyNow();
  // Both sequences end before the lines change roles. The current one would otherwise go on moving
  // its line while that is being pushed down.
  preSeq.Kill();
  curSeq.Kill();
  preLogItem = curLogItem;
  curLogItem = itemPrefab->object->Copy(itemParent)->Get<UILogItem>();
  UILogItem* item = curLogItem;
  item->object->SetActive(true);
  item->object->SetLocalPosition({0, 75, 0});
  item->Init(text);
  // Needs the text set by Init, as the place depends on the height.
  PlaceLines(item->msg->Height());
  item->msg->SetAlpha(0);
  // Appears, drops 10 too far and settles, stays 3 seconds, then hops up and sinks away: about
  // 3.55 seconds in all.
  curSeq = Sequence()
               .Append(Tween::Alpha(item->msg, 1, 0.05f))
               .Append(MoveY(item, -10))
               .Append(MoveY(item, 0))
               .Pause(3)
               .Append(MoveY(item, 10))
               .Append(MoveY(item, -20))
               .Append(Tween::Alpha(item->msg, 0, 0.1f))
               .Call(Destroying(item))
               .Play();
  // The pushed line gets a short sequence of its own, which also destroys it.
  if (UILogItem* pushed = preLogItem) {
    preSeq = Sequence()
                 .Append(MoveY(pushed, -50))
                 .Append(Tween::Alpha(pushed->msg, 0, 0.1f))
                 .Call(Destroying(pushed))
                 .Play();
  }
}

void UILogPanel::ShowMsg(const std::string& text, SceneObject* target, const Color& color) {
  SceneObject* tip = resAddItem->object->Copy(object);
  tip->SetActive(true);
  tip->Get<ResAddTip3D>()->Init(text, target, color);
}

void UILogPanel::ShowBroadcast(const Message&) {
  if (broadCast) broadCast->Call("Show");
}

// None when the overlay can't be opened.
UILogPanel* UILogPanel::Opened() {
  UIManager::instance().OpenUI(UIConst::uiLogPanel);
  return UIManager::instance().Get<UILogPanel>(UIConst::uiLogPanel);
}

void UILogPanel::ShowWellItemAni(int resKey, int value, int beishu) {
  // This pool holds a single tip, so a new gain takes over the one still showing.
  if (auto* panel = Opened())
    panel->wellTipsPool.ShowOneItem()->Get<WellResTip>()->Init(resKey, value, beishu);
}

void UILogPanel::ShowPowerChange(int64_t powerChange) {
  if (auto* panel = Opened())
    panel->WithGains().powerTipsPool.ShowOneItem()->Get<PowerTip>()->Init(powerChange);
}

void UILogPanel::ShowExpChange(int64_t expChange) {
  if (auto* panel = Opened()) panel->WithGains().expTipsPool.ShowOneItem()->Get<ExpTip>()->Init(expChange);
}
