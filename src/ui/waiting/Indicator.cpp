/*
 * Puts a cover on an object while something is awaited and takes it off again. Indicator maps each
 * key to the view that it adds to the trigger. On its first showing the view copies the picture
 * under its object; on every new showing it fits the picture to the area and switches controls off
 * at once, while shade, collider and turning wait for the delay. Hide stops the timer and switches
 * back on what the view itself had switched off.
 */
#include "ui/waiting/Indicator.h"

#include "data/bundles/AssetComponents.h"
#include "data/bundles/AssetLoader.h"
#include "engine/scene/Time.h"
#include "engine/widgets/Button.h"
#include "ui/BaseUI.h"

REGISTER_COMPONENT(IndicatorCircle)
REGISTER_COMPONENT(IndicatorView)

namespace {

constexpr int kFullScreen = 1000000000;
// Centred on the trigger, so a centre at 0 gives an area from -1000 to 1000 both ways.
constexpr int kWholeScreen = 2000;  // units, more than any screen has
constexpr float kDegreesPerSecond = 180;

// What the indicator of a list or dialog covers, in the trigger's own units.
Rect AreaOf(const SceneObject& trigger, INDICATOR_POS kind) {
  auto* widget = trigger.Get<Widget>();
  Rect own = widget ? widget->LocalRect() : Rect();
  if (kind == INDICATOR_POS::SCREEN) {
    return {own.Center().x - kWholeScreen / 2, own.Center().y - kWholeScreen / 2, kWholeScreen, kWholeScreen};
  }
  if (kind != INDICATOR_POS::LIST) return own;
  // The first clipping panel below the trigger is the window through which the list is seen, and
  // its opposite corners give the area. Without such a panel the trigger's own rectangle is used.
  for (Panel* panel : trigger.AllInChildren<Panel>(true)) {
    if (!panel->Clips()) continue;
    Vector3 corners[4];
    panel->WorldCorners(corners);
    Vector3 low = trigger.ToLocal(corners[0]), high = trigger.ToLocal(corners[2]);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
  }
  return own;
}

}  // namespace

void IndicatorCircle::OnFrame() {
  if (!isTurning) return;
  Vector3 turned = circle->LocalEuler();
  // Scaled by the frame's time, so that a full turn takes two seconds at any frame rate.
  circle->SetLocalEuler({turned.x, turned.y, turned.z - kDegreesPerSecond * Time::Frame()});
}

void IndicatorView::Show(const std::string& mutex, const IndicatorVO& request) {
  // A second call must not replace the request that is showing, since Hide works from its key and
  // its controls.
  if (IsShown()) return;
  vo = request;
  mutexName = mutex;
  if (!indicator) {
    AssetLoader::LoadAsset<SceneObject>(
        "Indicator",
        [this](SceneObject* stored) {
          if (!stored) return;
          SceneObject* shown = stored->Copy(object);
          shown->GetOrAdd<BundleRequire>()->Init("Indicator");
          indicator = shown->Get<IndicatorCircle>();
        },
        false);
  }
  // Without the picture the call ends before any control is switched off, because Hide does
  // nothing without a picture and could not switch it on again.
  if (!indicator) return;
  indicator->object->SetActive(true);
  // These start switched off, also when the picture is used again, so an answer that comes within
  // the delay shows no shade.
  indicator->mask->SetActive(false);
  indicator->indiCollider->SetEnabled(false);
  indicator->isTurning = false;
  Fit();
  BlockTouch();
  indicator->lblContent->SetText(vo.content);
  if (mutexName == IndicatorVO::FULL_SCREEN) SetActive(true);
  // A timer left from an earlier showing is stopped first, so that DelayShow isn't scheduled
  // twice.
  StopRepeating(&IndicatorView::DelayShow);
  Repeat(&IndicatorView::DelayShow, vo.delay, 0);
}

void IndicatorView::Fit() {
  Rect area = AreaOf(*object, vo.POS);
  indicator->object->SetLocalPosition(area.Center());
  bool hasMask = vo.POS != INDICATOR_POS::BUTTON;
  // A button gets a shade of size 0, though its collider below still has the full area.
  indicator->mask->SetSize(hasMask ? static_cast<int>(area.width) : 0,
                           hasMask ? static_cast<int>(area.height) : 0);
  indicator->indiCollider->SetArea({}, {area.width, area.height});
  if (!object->InParents<BaseUI>()) indicator->Get<Panel>()->SetDepth(vo.Depth);
}

template<class T>
void IndicatorView::SwitchOff(const SceneObject* control) {
  T* part = control ? control->Get<T>() : nullptr;
  // A part that is off already isn't recorded, so Hide won't switch on what others had switched
  // off, and a control that is listed twice is recorded once.
  if (!part || !part->IsEnabled()) return;
  part->SetEnabled(false);
  switchedOff.emplace_back(part);
}

void IndicatorView::BlockTouch() {
  if (vo.POS == INDICATOR_POS::BUTTON) SwitchOff<Button>(object);
  if (vo.POS == INDICATOR_POS::LIST) SwitchOff<Collider>(object);
  for (SceneObject* control : vo.mutexArray) {
    // A button is preferred to a collider. Null entries reach the other branch and are dropped in
    // SwitchOff.
    if (control && control->Get<Button>()) {
      SwitchOff<Button>(control);
    } else {
      SwitchOff<Collider>(control);
    }
  }
}

void IndicatorView::DelayShow() {
  if (!indicator) return;
  indicator->mask->SetActive(vo.Mask);
  indicator->indiCollider->SetEnabled(vo.isCollider);
  indicator->isTurning = !vo.isNet;
}

void IndicatorView::Hide() {
  if (!indicator) return;
  StopRepeating(&IndicatorView::DelayShow);
  indicator->object->SetActive(false);
  // The list is emptied before the parts are switched on, so a repeated Hide has nothing to
  // restore. Parts that are gone by now are skipped.
  for (Component* part : std::exchange(switchedOff, {})) {
    if (part) part->SetEnabled(true);
  }
  if (mutexName == IndicatorVO::FULL_SCREEN) SetActive(false);
}

void IndicatorView::UpdateContent(const std::string& content) {
  if (indicator) indicator->lblContent->SetText(content);
}

void IndicatorView::OnDestroy() {
  // The key may have passed to a view on another object, whose entry must stay.
  if (Indicator::Instance().GetIndicator(mutexName) == this) Indicator::Instance().UnSubscribe(mutexName);
}

Indicator& Indicator::Instance() {
  // Never deleted, so that views destroyed late can still unsubscribe.
  static auto* instance = new Indicator;
  return *instance;
}

std::string Indicator::GetMutexName(int ProtoDefID) {
  return ProtoDefID == kFullScreen ? IndicatorVO::FULL_SCREEN : std::to_string(ProtoDefID);
}

IndicatorView* Indicator::GetIndicator(const std::string& key) const {
  auto found = indicatorDic.find(key);
  return found == indicatorDic.end() ? nullptr : found->second.Get();
}

void Indicator::Show(const std::string& mutexKey, const IndicatorVO& vo) {
  if (!vo.trigger) return;
  IndicatorView* known = GetIndicator(mutexKey);
  // When a key moves to another object, the old view is hidden first: once the entry is replaced,
  // the key no longer leads to it and its controls would stay off.
  if (known && known->object != vo.trigger) known->Hide();
  auto* view = vo.trigger->GetOrAdd<IndicatorView>();
  indicatorDic[mutexKey] = view;
  view->Show(mutexKey, vo);
}

void Indicator::Hide(const std::string& mutexKey) {
  if (IndicatorView* view = GetIndicator(mutexKey)) view->Hide();
  UnSubscribe(mutexKey);
}

void Indicator::Clear() {
  for (auto& [key, view] : indicatorDic) {
    if (view) view->Hide();
  }
}

void Indicator::ShowCustom(const std::string& key, SceneObject* covered, SceneObject* indicator) {
  // Counted even if nothing is shown below, so each call needs its own HideCustom. After two calls
  // the first HideCustom leaves 1 and the second reaches 0 and hides.
  ++dialogIndicatorCount;
  auto* view = covered ? covered->InChildren<IndicatorView>(true) : nullptr;
  if (!covered || (view && view->object->IsActive())) return;
  Show(key, {.trigger = indicator, .POS = INDICATOR_POS::CUSTOM, .delay = 0});
}

void Indicator::HideCustom(const std::string& key) {
  // Kept from falling below 0. At -1 the next ShowCustom would only reach 0, and its HideCustom
  // would not hide.
  dialogIndicatorCount = std::max(dialogIndicatorCount - 1, 0);
  if (dialogIndicatorCount == 0) Hide(key);
}
