/*
 * Keeps the list of existing panels, the list of those on their way and the exclusive keys in
 * step. A request first takes its key or queues, then reuses an existing panel or goes through
 * Load, Loaded and ShowNew, with a wait of one frame if the background is blurred. Each path ends
 * in Show, which sets the depth, fills the panel and sends MSG_OPENUI. Closing runs backwards:
 * cancel what is pending, remove the panel, then release the key, which may open the next in the
 * queue. Entries of curUIs can become null when their object goes, so they are checked or erased
 * before use.
 */
#include "ui/UIManager.h"

#include <algorithm>

#include "core/GameUtils.h"
#include "core/MsgDef.h"
#include "core/time/CoroutineTool.h"
#include "data/bundles/AssetComponents.h"
#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/script/ScriptClass.h"
#include "engine/values/Log.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "ui/BackKey.h"
#include "ui/ScreenCover.h"
#include "ui/TapBeside.h"
#include "ui/UIBlurBg.h"
#include "ui/UIManageMessager.h"
#include "ui/waiting/ButtonRequests.h"
#include "ui/widgets/BasePopup.h"

REGISTER_COMPONENT(UIManager)
SCRIPT_CLASS(UIManager, instance, ClearPopUI, CleartAllUI, CloseCurBackUI, ContainFullScreenPanel,
             MainUI_NotCanBack, _2DParent, _3DParent, ShowLog)
SCRIPT_CLASS(UIType, _2D, _3D)
SCRIPT_CLASS(UIPopType, None, Window, FullScreen)
SCRIPT_CLASS(UILayType, Main, GAME, CHAT, LOG, SCENE, NET, NETCONFIRM, BACKCONFIRM)
SCRIPT_CLASS(UIDataInfo, uIName, uIType, UI_LayType, CanDragMap, backPNGName, popType, canDestory,
             alwaysExist, backCloseUI, canback, Exclusive)

namespace {

constexpr int kStep = 10;  // between the depths of two panels
constexpr int kBackgroundDepth = -100;
constexpr float kPopSeconds = 0.05f;

// A popup jumps a little when it opens.
void PopIn(SceneObject* object, float from, float over) {
  // Two tweens of 0.05 s follow each other: a window starts at 1.05, shrinks to 0.98 and settles
  // at 1 after 0.1 s.
  object->SetLocalScale({from, from, from});
  Sequence()
      .Append(Tween::Scale(object, over, kPopSeconds))
      .Append(Tween::Scale(object, 1, kPopSeconds))
      .Play();
}

}  // namespace

// The table is indexed by the enum's value, so it must keep the order and length of UILayType:
// GAME is 1 and gives 200, NET is 5 and gives 4000. The last three layers are only 10 apart, room
// for a single step.
int UIManager::GetMinDefaultDepth(UILayType layer) {
  static constexpr int kBaseDepths[] = {0, 200, 1000, 2000, 3000, 4000, 4010, 4020};
  return kBaseDepths[static_cast<int>(layer)];
}

void UIManager::UILog(const std::string& message) {
  Log::Info("#UI#", message);
}

void UIManager::ShowLog(const std::string& text) {
  instance().OpenUI(UIConst::uiLogPanel, {text});
}

// With an empty cache, a root of that name that already stands is taken over before a new one is
// made, so there aren't two. Only a new one becomes a child of the manager.
UiRoot& UIManager::Root(Ref<UiRoot>& cached, const char* name, int layer, int cameraOrder) {
  if (UiRoot* root = cached) return *root;
  SceneObject* standing = SceneObject::Find(name);
  cached = standing ? standing->Get<UiRoot>() : nullptr;
  if (!cached) {
    cached = &UiRoot::Create(name, layer, cameraOrder);
    cached->object->SetParent(object);
  }
  return *cached;
}

void UIManager::CreateBaseUI() {
  // Asking for the parents is what creates both roots.
  if (_2DParent() && _3DParent()) UILog("UI Init");
  UIManageMessager::instance();
  ButtonRequests::Watch();
}

void UIManager::OpenUI(UIDataInfo& info, Args args) {
  OpenUIWithCallback(info, nullptr, false, std::move(args));
}

void UIManager::OpenPanelWithParent(UIDataInfo& info, BaseUI* parent, Args args) {
  // The parent is written into the shared descriptor, so it stays there for later openings until
  // another one replaces it.
  info.parentUI = parent;
  OpenUI(info, std::move(args));
}

void UIManager::OpenUIWithCallback(UIDataInfo& info, std::function<void()> finished, bool async, Args args) {
  if (info.Exclusive > 0) {
    // The key is taken before loading starts, so a second request waits even while the first panel
    // is still on its way. If one panel holds key 3, the next request with key 3 goes to the queue
    // of 3, also when it is for the same panel.
    if (ExclusiveUIS.count(info.Exclusive)) {
      ExclusiveQueue[info.Exclusive].push_back({&info, std::move(args)});
      return;
    }
    ExclusiveUIS[info.Exclusive] = &info;
  }
  // This also finds a panel that was closed but only hidden; it is shown again without loading.
  if (BaseUI* panel = GetUI(info)) {
    Show(panel, args);
    if (finished) finished();
    return;
  }
  Load(info, std::move(finished), async, std::move(args));
}

UIManager::PendingOpen* UIManager::Pending(const UIDataInfo& info) {
  for (PendingOpen& pending : pendingOpens) {
    if (pending.info == &info) return &pending;
  }
  return nullptr;
}

// Call this only for an info that Pending finds: the position is computed from its pointer, and a
// null one would give an invalid iterator.
UIManager::PendingOpen UIManager::TakePending(const UIDataInfo& info) {
  auto taken = pendingOpens.begin() + (Pending(info) - pendingOpens.data());
  PendingOpen pending = std::move(*taken);
  pendingOpens.erase(taken);
  return pending;
}

// Who asks for a panel that is on its way already gets it together with the first.
void UIManager::Load(UIDataInfo& info, std::function<void()> finished, bool async, Args args) {
  UILog("info.UIName:" + info.uIName);
  // The request is noted before LoadAsset is called, because a load that isn't async calls back
  // before it returns, and Loaded drops whatever has no entry here.
  PendingOpen* pending = Pending(info);
  if (!pending) pending = &pendingOpens.emplace_back(PendingOpen{&info, {}});
  pending->requests.emplace_back(std::move(args), std::move(finished));
  AssetLoader::LoadAsset<SceneObject>(
      info.uIName, [this, &info](SceneObject* stored) { Loaded(info, stored); }, async);
}

void UIManager::Loaded(UIDataInfo& info, SceneObject* stored) {
  PendingOpen* pending = Pending(info);
  if (!pending || pending->isLoaded) {  // closed again meanwhile, or another request was first
    AssetLoader::UnloadAsset(info.uIName);
    return;
  }
  // While the blur is being taken the entry stays in the list with this flag set: CloseUI can
  // still cancel it, later requests can still join it, and their own loads are recognised as
  // surplus.
  pending->isLoaded = true;
  if (stored && info.backPNGName == "uibg_blur") {
    StartRoutine(ShowOverBlur(&info, stored));
    return;
  }
  // Taken off the list before anything is shown, since OnShow may open or close panels and so
  // change the list.
  PendingOpen opened = TakePending(info);
  if (stored) {
    ShowNew(opened, stored, nullptr);
    return;
  }
  UILog("找不到资源:" + info.uIName);
  // Without this a layout that can't be loaded would hold its key for good and block the queue
  // behind it.
  ReleaseKey(info);
  for (auto& [args, finished] : opened.requests) {
    if (finished) finished();
  }
}

// The picture shows the screen as it was before the panel existed, so the panel comes after the frame's end.
Routine UIManager::ShowOverBlur(UIDataInfo* info, SceneObject* stored) {
  UIBlurBg* blur = UIBlurBg::Create(info->uIType == UIType::_3D ? _3DParent() : _2DParent());
  // A Ref, because the object may be destroyed during the wait; it is then null afterwards.
  Ref<SceneObject> background = blur->object;
  background->MoveFirst();
  co_await EndOfFrame();
  if (Pending(*info)) {
    ShowNew(TakePending(*info), stored, background);
  } else {  // closed again meanwhile
    if (background) background->Destroy();
    AssetLoader::UnloadAsset(info->uIName);
  }
}

// All requests that gathered during loading are shown in turn on the one panel, so the last
// arguments have the last word. If there is no panel, Show does nothing, but the callbacks still
// run.
void UIManager::ShowNew(const PendingOpen& opened, SceneObject* stored, SceneObject* blur) {
  BaseUI* panel = Instantiate(*opened.info, stored);
  if (panel && blur) PutBehind(*panel, blur);
  if (!panel && blur) blur->Destroy();
  for (auto& [args, finished] : opened.requests) {
    Show(panel, args);
    if (finished) finished();
  }
}

BaseUI* UIManager::Instantiate(UIDataInfo& info, SceneObject* stored) {
  SceneObject* shown = stored->Copy(info.uIType == UIType::_3D ? _3DParent() : _2DParent());
  auto* panel = shown->Get<BaseUI>();
  if (!panel) {
    Log::Error("layout ", info.uIName, " is no panel");
    shown->Destroy();
    // The key must go back here too, for no panel exists that could be closed later to release it.
    ReleaseKey(info);
    return nullptr;
  }
  panel->info = &info;
  shown->SetName(info.uIName);
  shown->GetOrAdd<BundleRequire>()->Init(info.uIName);
  AddBackground(*panel);
  if (info.popType == UIPopType::Window) PopIn(shown, 1.05f, 0.98f);
  // Listed before Show is called, so that a panel which closes itself while being filled is found
  // by CloseUI.
  curUIs.emplace_back(panel);
  return panel;
}

// Both loads must stay synchronous: their callbacks write to the local `background` by reference,
// and it is read right after. The blurred kind is left out because ShowOverBlur has made it
// already. A failed load leaves the panel without a background.
void UIManager::AddBackground(BaseUI& panel) {
  const std::string& name = panel.info->backPNGName;
  SceneObject* background = nullptr;
  if (name == "common") {
    AssetLoader::LoadAsset<SceneObject>(
        "Commonblack", [&](SceneObject* cover) { background = cover ? cover->Copy(panel.object) : nullptr; },
        false);
    if (background) background->GetOrAdd<BundleRequire>()->Init("Commonblack");
  } else if (!name.empty() && name != "uibg_blur") {
    AssetLoader::LoadAsset<Texture>(
        name,
        [&](const std::shared_ptr<Texture>& texture) {
          if (!texture) return;
          background = SceneObject::Create("Background", panel.object);
          auto* picture = background->Add<Picture>();
          picture->SetTexture(texture);
          picture->SetCovers(true);
          background->Add<BundleRequire>()->Init(name);
          if (panel.info->uIType == UIType::_2D) background->Add<ScreenCover>();
        },
        false);
  }
  if (!background) return;
  background->GetOrAdd<TapBeside>();
  PutBehind(panel, background);
}

void UIManager::PutBehind(BaseUI& panel, SceneObject* background) {
  panel.Get<Widget>()->SetDock(Dock::Fill);  // else the sides of a wide screen stay free
  background->SetParent(panel.object);
  // A blurred background comes from the root, so its place and scale are set anew relative to the
  // panel.
  background->SetLocalPosition({});
  background->SetLocalScale({1, 1, 1});
  background->MoveFirst();
  auto* widget = background->Get<Widget>();
  widget->SetDepth(kBackgroundDepth);
  widget->SetDock(Dock::Fill);
  // It stays still while the panel around it pops in.
  if (panel.info->popType == UIPopType::Window) PopIn(background, 1 / 1.05f, 1 / 0.98f);
}

void UIManager::Show(BaseUI* panel, const Args& args) {
  if (!panel) return;
  Ref<BaseUI> shown = panel;
  // Read now because the message at the end needs it, even if the panel goes away while it is
  // arranged or filled.
  UIDataInfo* info = panel->info;
  // Nobody goes on writing in what lies below a window.
  Collider* field = Input::Selected();
  if (info->canback && field && !field->object->IsBelow(panel->object)) Input::Select(nullptr);
  // Activates the panel and gives it its depth before the layout is arranged, so that OnShow finds
  // a panel already in place.
  SetPanelDepth(*panel);
  Widget::ArrangePending();
  // A panel whose filling throws stays open, and MSG_OPENUI is sent all the same; its other
  // requests and their callbacks go on too.
  try {
    if (shown) panel->OnShow(args);
  } catch (const std::exception& error) {
    Log::Error(info->uIName, " can't be filled: ", error.what());
  }
  MsgDef::MSG_OPENUI.Send(info);
}

// A panel that was given another key while it was open holds both.
void UIManager::ReleaseKey(UIDataInfo& info) {
  // Keys are collected first, as erasing from the map inside the loop over it would break the
  // iteration.
  std::vector<int> keys;
  for (auto& [key, holder] : ExclusiveUIS) {
    if (holder == &info) keys.push_back(key);
  }
  for (int key : keys) ExclusiveUIS.erase(key);
  // All keys are free before any waiting panel opens. That opening may itself take one of the
  // other keys, hence the second look at ExclusiveUIS. The entry leaves its queue before OpenUI,
  // which can come back here if the layout fails to load.
  for (int key : keys) {
    auto& queue = ExclusiveQueue[key];
    if (queue.empty() || ExclusiveUIS.count(key)) continue;
    UIOpenData next = std::move(queue.front());
    queue.pop_front();
    OpenUI(*next.info, std::move(next.args));
  }
}

void UIManager::Remove(BaseUI& panel) {
  // A panel that may not be destroyed stays in curUIs, inactive, and the next OpenUI reuses it.
  if (panel.info->CanDestory()) {
    std::erase(curUIs, &panel);
    panel.object->Destroy();
  }
  // It hears no more events, but lives until the frame ends.
  panel.object->SetActive(false);
  BaseUI::PlaceGold();
}

void UIManager::CloseUI(UIDataInfo& info) {
  // Dropping the entry is enough to cancel: Loaded or ShowOverBlur later finds it missing and
  // unloads the asset.
  if (Pending(info)) TakePending(info);
  // The search below reads through each entry, so the null ones must be gone.
  std::erase(curUIs, nullptr);
  auto closed = std::find_if(curUIs.begin(), curUIs.end(), [&](auto& panel) { return panel->info == &info; });
  if (closed != curUIs.end()) Remove(**closed);
  // Done even if no panel was found, since one that was still loading holds its key as well. The
  // next in the queue can open here, before MSG_CLOSEUI is sent for this one.
  ReleaseKey(info);
  ResetUIPanelDepth();
  MsgDef::MSG_CLOSEUI.Send(&info);
}

void UIManager::CloseUI(UIDataInfo& info, float delay) {
  // The descriptor is captured by reference and must outlive the delay, as the static ones of
  // UIConst do.
  CoroutineTool::DoActionDelay(delay, [this, &info] { CloseUI(info); });
}

// Skipped panels are left alone entirely. Kept ones stay open, but MSG_CLOSEUI is still sent for
// them. Panels that were only pending are cancelled without a message.
void UIManager::CloseThose(const std::function<bool(const UIDataInfo&)>& isSkipped,
                           const std::function<bool(const UIDataInfo&)>& isKept) {
  std::erase(curUIs, nullptr);
  std::vector<UIDataInfo*> keys;
  std::erase_if(pendingOpens, [&](const PendingOpen& pending) {
    if (isSkipped(*pending.info) || isKept(*pending.info)) return false;
    keys.push_back(pending.info);
    return true;
  });
  for (size_t i = curUIs.size(); i-- > 0;) {
    // The index is checked again in each round, because a listener to MSG_CLOSEUI may have closed
    // further panels and shortened the list.
    BaseUI* panel = i < curUIs.size() ? curUIs[i] : nullptr;
    if (!panel || isSkipped(*panel->info)) continue;
    UIDataInfo* info = panel->info;
    if (!isKept(*info)) {
      Remove(*panel);
      keys.push_back(info);
    }
    MsgDef::MSG_CLOSEUI.Send(info);
  }
  // Released last, so that a waiting panel isn't closed with the rest.
  for (UIDataInfo* info : keys) ReleaseKey(*info);
}

void UIManager::CleartAllUI() {
  // Emptied first, or the release of the keys at the end would open the waiting panels.
  ExclusiveQueue.clear();
  CloseThose([](const UIDataInfo&) { return false; }, [](const UIDataInfo&) { return false; });
}

void UIManager::ClearPopUI() {
  CloseThose([](const UIDataInfo& info) { return !info.canback; }, [](const UIDataInfo&) { return false; });
}

void UIManager::ClearUI() {
  CloseThose([](const UIDataInfo& info) { return info.staysInScene; },
             [](const UIDataInfo& info) { return info.alwaysExist; });
}

// Goes down from the newest until the name matches. The oldest panel, at index 0, is never closed
// by the loop, so if the wanted one isn't there, that one remains.
void UIManager::CloseTo(UIDataInfo& info) {
  std::erase(curUIs, nullptr);
  size_t hidden = 0;
  for (size_t i = curUIs.size(); i-- > 1;) {
    if (curUIs[i]->info->uIName == info.uIName) break;
    size_t before = curUIs.size();
    CloseUI(*curUIs[i]->info);
    // The list didn't shrink, so an entry that is already dealt with stands at its end and must be
    // passed over. With A, B, C, D and B as the goal: if D is destroyed, 3 remain and C at index 2
    // is next; if D is only hidden, 4 remain, one is passed over, and C is next again.
    if (curUIs.size() >= before) ++hidden;
    if (curUIs.size() <= hidden) break;
    i = curUIs.size() - hidden;
  }
  CloseUI(info);
}

// Returns true if the press was used up, after a single step back. False lets the caller go on to
// the scene's handler or the quit question.
bool UIManager::CloseCurBackUI() {
  // What covers the screen goes before what it covers, and so do a dialog that a tap beside it closes and the
  // buttons over a building or a tile.
  auto closes = [](const UIDataInfo& info) {
    return info.canback || info.uIType == UIType::_3D || info.popType == UIPopType::FullScreen ||
           (info.backCloseUI && !info.backPNGName.empty());
  };
  auto mayClose = [&](const Ref<BaseUI>& panel) {
    return panel && panel->IsRunning() && closes(*panel->info);
  };
  // Buttons in the scene lie below every window with a background, also one that was there before them.
  auto isWindow = [&](const Ref<BaseUI>& panel) {
    return mayClose(panel) && panel->info->uIType != UIType::_3D && !panel->info->backPNGName.empty();
  };
  for (size_t i = curUIs.size(); i-- > 0;) {
    BaseUI* panel = curUIs[i];
    if (!mayClose(curUIs[i])) continue;
    // Only older entries need a look, as newer ones had their turn already. With a window at index
    // 0 and buttons at 1, the buttons are skipped and the window closes first.
    if (panel->info->uIType == UIType::_3D && std::any_of(curUIs.begin(), curUIs.begin() + i, isWindow))
      continue;
    // Inside the panel the innermost thing goes first: an inner popup is hidden, else a running
    // back arrow is clicked, and only then do the frame and the panel itself come into question.
    if (auto* popup = panel->object->InChildren<PopupWithin>()) {
      popup->object->SetActive(false);
      return true;
    }
    const auto arrows = panel->object->AllInChildren<BackArrow>();
    if (auto back = std::ranges::find_if(arrows, &BackArrow::IsRunning); back != arrows.end()) {
      (*back)->Get<Button>()->Click();
      return true;
    }
    // From a page further in it leads to the one before, as the arrow in the panel's frame does.
    auto* frame = panel->object->InChildren<BasePopup>();
    SceneObject* arrow = frame ? GameUtils::GetTranformChildByName(frame->object, "BtnReturn") : nullptr;
    // The close button of a scene's own panel ends the scene too.
    const bool isOfScene = panel->info->popType == UIPopType::FullScreen && !panel->info->canback;
    // Asked before the arrow, so such a panel gets BtnCloseClick even while its BtnReturn is
    // active.
    if (frame && isOfScene) {
      frame->BtnCloseClick();
    } else if (arrow && arrow->IsActive()) {
      frame->BtnReturnClick();
    } else {
      panel->CloseSelf();
    }
    return true;
  }
  return false;
}

BaseUI* UIManager::GetUI(const UIDataInfo& info) const {
  for (const Ref<BaseUI>& panel : curUIs) {
    if (panel && panel->info == &info) return panel;
  }
  return nullptr;
}

BaseUI* UIManager::GetUI(const std::string& name) const {
  auto sameIgnoringCase = [](const std::string& a, const std::string& b) {
    // tolower is undefined for negative values, so the characters are taken as unsigned.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
  };
  for (const Ref<BaseUI>& panel : curUIs) {
    if (panel && sameIgnoringCase(panel->info->uIName, name)) return panel;
  }
  return nullptr;
}

// Returns a list of its own, so callers aren't disturbed when curUIs changes.
std::vector<BaseUI*> UIManager::Shown() const {
  std::vector<BaseUI*> shown;
  for (const Ref<BaseUI>& panel : curUIs) {
    if (panel && panel->object->IsActive()) shown.push_back(panel);
  }
  return shown;
}

// True once the panel is shown: one that is still loading isn't in curUIs yet and gives false, and
// so does a hidden one.
bool UIManager::Opening(const UIDataInfo& info) const {
  BaseUI* panel = GetUI(info);
  return panel && panel->object->IsActive();
}

bool UIManager::MainUI_NotCanBack() const {
  // A panel on its way counts as well, or something could be put up just before it appears.
  if (!pendingOpens.empty()) return false;
  bool mainIsShown = false;
  for (BaseUI* panel : Shown()) {
    const UIDataInfo& info = *panel->info;
    if (info.canback || !info.CanDragMap || info.uIType == UIType::_3D) return false;
    mainIsShown = mainIsShown || panel->info->uIName == UIConst::mainPanel.uIName;
  }
  return mainIsShown;
}

bool UIManager::HasPanel(const UIDataInfo& info) {
  return AssetManifest::IsInBundle(info.uIName) || Layout::Has(info.uIName);
}

// A single shown panel that forbids dragging decides; with none shown, dragging is allowed.
bool UIManager::CanDragMap() const {
  for (BaseUI* panel : Shown()) {
    if (!panel->info->CanDragMap) return false;
  }
  return true;
}

bool UIManager::CanDragCamera3D() const {
  if (!CanDragMap()) return false;
  return Input::TouchCount() > 1 || !Input::Touched();
}

bool UIManager::ContainFullScreenPanel() const {
  for (BaseUI* panel : Shown()) {
    if (panel->info->popType == UIPopType::FullScreen) return true;
  }
  return false;
}

// The stable sort keeps the order of opening among panels of equal BaseDepth. Each starts 10 above
// what the one before returned: in GAME the first gets 210, and if it returns 215 the next gets
// 225. `top` ends as the highest value, or as the layer's base if the list is empty.
void UIManager::RestackLayer(std::vector<BaseUI*> panels, UILayType layer, int& top) {
  std::stable_sort(panels.begin(), panels.end(),
                   [](auto* a, auto* b) { return a->BaseDepth() < b->BaseDepth(); });
  top = GetMinDefaultDepth(layer);
  for (BaseUI* panel : panels) top = panel->ResetPanelDepth(top + kStep);
}

// More than a query: it restacks the other panels of the same layer and type to find their top.
// The panel itself is left out, so that showing it again doesn't push it above its own old depth.
int UIManager::CurUIPanelDepth(const UIDataInfo& info) {
  std::vector<BaseUI*> others;
  for (BaseUI* panel : Shown()) {
    const UIDataInfo* other = panel->info;
    if (other != &info && other->UI_LayType == info.UI_LayType && other->uIType == info.uIType) {
      others.push_back(panel);
    }
  }
  int top;
  RestackLayer(std::move(others), info.UI_LayType, top);
  return top;
}

void UIManager::SetPanelDepth(BaseUI& panel) {
  panel.object->SetActive(true);
  // In an empty GAME layer this gives 200 + 10 = 210.
  panel.ResetPanelDepth(CurUIPanelDepth(*panel.info) + kStep);
}

// Closes the gaps that a removed panel leaves, so that depths don't creep up towards the next
// layer's base. Each layer starts again from its own.
void UIManager::ResetUIPanelDepth() {
  std::map<UILayType, std::vector<BaseUI*>> layers;
  for (BaseUI* panel : Shown()) layers[panel->info->UI_LayType].push_back(panel);
  int top;
  for (auto& [layer, panels] : layers) RestackLayer(std::move(panels), layer, top);
}
