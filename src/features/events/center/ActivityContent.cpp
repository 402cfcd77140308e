/*
 * Holds the open event and a stack of its pages, the last of which is in sight. Open chooses
 * between the intro and the template's page; either may arrive late, so the callbacks check what
 * is still wanted before they push it. OnReturn takes pages off the stack and calls OnBackHandler
 * when none is left. OnPhase opens the event anew when its round or its need for an intro has
 * changed.
 */
#include "features/events/center/ActivityContent.h"

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/bundles/AssetComponents.h"
#include "data/bundles/AssetLoader.h"
#include "features/events/ActivityManager.h"
#include "features/events/center/PopUpActivityDesc.h"
#include "ui/Refresher.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ActivityContent)

namespace {

bool HasIntro(const ActivityVO& event) {
  const ActivityTemplateVO* info = event.templateInfo();
  // An event that isn't open counts as having an intro even without a template. An open one needs
  // a template whose isIntro says so.
  return !event.IsOpen() || (info && info->isIntro && info->isIntro());
}

}  // namespace

void ActivityContent::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_LOAD_ACTIVITYLIST, MsgDef::MSG_KINGACTINFO_UPDATE},
                &ActivityContent::OnPhase);
}

// Each round has its page anew, or its intro until it begins. The throne war changes its name and its page
// with its phase.
void ActivityContent::OnPhase() {
  if (!vo) return;
  const ActivityPointer event = ActivityManager::instance().GetActivityByEventID(vo->id);
  if (!event && OnBackHandler) return OnBackHandler();
  title->SetTitle(vo->tabTitle());
  if (!event || event->endTime <= TimeUtils::ServerTime()) return;  // what follows isn't known yet
  // The same round with the same kind of page stays untouched, and so do the pages opened on top
  // of it.
  if (event->startTime == vo->startTime && HasIntro(*event) == showsIntro) return;
  // Open does nothing for the id that is already shown, so the old event has to go first.
  vo = nullptr;
  Open(event);
}

void ActivityContent::OnDestroy() {
  if (vo) ActivityTemplateManager::Instance().Unload(vo->templateInfo());
}

void ActivityContent::Open(const ActivityPointer& event) {
  if (vo && vo->id == event->id) return;
  // Has to come before the next two lines, since it clears vo and switches this object off.
  Hide();
  vo = event;
  SetActive(true);
  title->InitTitle(
      "", event->tabTitle(), [this] { CloseUI(); }, [this] { OnReturn(); });
  btnInfo->SetActive(!event->Desc().empty());
  const ActivityTemplateVO* info = event->templateInfo();
  showsIntro = HasIntro(*event);
  if (showsIntro && info && !info->introPath.empty()) {
    ActivityTemplateManager::Instance().Load(nullptr, [](auto) {});  // hides the page before it
    return ShowView(std::string(info->introPath));
  }
  ActivityTemplateManager::Instance().Load(info, [self = Ref<ActivityContent>(this)](ActivityTemplate* page) {
    if (self) self->ShowPage(page);
  });
}

void ActivityContent::ShowPage(ActivityTemplate* page) {
  if (!vo) return;  // closed meanwhile
  if (!page) return UIManager::ShowLog(Concat("no template for activity id :", vo->id));
  Push(page->object);
  page->Show(vo);
  page->ClickInfo = [this] { OnClickInfo(); };
}

// The layout has a class for intros or one for pages.
void ActivityContent::ShowView(const std::string& name) {
  auto show = [this](SceneObject* view) {
    // The page before is hidden but stays on the stack, where OnReturn finds it.
    if (!stack.empty() && stack.back() && stack.back() != view) stack.back()->SetActive(false);
    Push(view);
    if (auto* intro = view->Get<ActivityIntroTemplate>()) return intro->Show(vo);
    if (auto* page = view->Get<ActivityTemplate>()) {
      page->Show(vo);
      page->ClickInfo = [this] { OnClickInfo(); };
    }
  };
  // An unknown name adds an empty entry, which counts as not loaded.
  if (SceneObject* known = views[name]) return show(known);
  AssetLoader::LoadAsset<SceneObject>(
      name,
      [self = Ref<ActivityContent>(this), name, show, event = vo](SceneObject* stored) {
        if (!stored) return;
        // The view is no longer wanted if this object is gone, if another event was opened, or if
        // a second request for the same layout was quicker. The load is then given back.
        if (!self || self->vo != event || self->views[name]) return AssetLoader::UnloadAsset(name);
        SceneObject* made = stored->Copy(self->pages);
        made->GetOrAdd<BundleRequire>()->Init(name);
        self->views[name] = made;
        show(made);
      },
      true);
}

void ActivityContent::Push(SceneObject* page) {
  if (page->Parent() != pages) page->SetParent(pages);
  page->SetLayer(pages->Layer(), true);
  page->SetLocalPosition({});
  if (auto* widget = page->Get<Widget>()) widget->SetDock(Dock::Fill);
  // A page that is already on top isn't added twice, otherwise the return button would need two
  // taps to leave it.
  if (stack.empty() || stack.back() != page) stack.emplace_back(page);
  if (BaseUI* panel = object->InParents<BaseUI>()) panel->ResetPanelDepth();
}

void ActivityContent::OnReturn() {
  if (!stack.empty()) {
    if (SceneObject* top = stack.back()) top->SetActive(false);
    stack.pop_back();
  }
  // Pages may have been destroyed while they lay on the stack. They are dropped, so that back() is
  // one that can be shown.
  std::erase_if(stack, [](auto& page) { return !page; });
  if (!stack.empty()) return stack.back()->SetActive(true);
  vo = nullptr;
  if (OnBackHandler) OnBackHandler();
}

void ActivityContent::Hide() {
  // The member is emptied first, and the loop runs over the pages it held.
  for (SceneObject* page : std::exchange(stack, {})) {
    if (page) page->SetActive(false);
  }
  vo = nullptr;
  SetActive(false);
}

void ActivityContent::CloseUI() {
  Hide();
  UIManager::instance().CloseUI(UIConst::activityMainPanel);
}

void ActivityContent::OnClickInfo() const {
  if (vo) UIManager::Open(ActivityRules(*vo));
}
