/*
 * Registers the pages of events, loads them on demand and runs what a shown page does by the
 * second. EventPage objects fill one map, from which GetTemplateInfo hands out entries. Load hides
 * the page before, then gives a kept one or copies the loaded layout, and its callback is expected
 * to call Show. Pictures and layouts arrive later than they are asked for, so both callbacks first
 * test whether they are still wanted.
 */
#include "features/events/ActivityTemplate.h"

#include "data/bundles/AssetComponents.h"
#include "data/bundles/AssetLoader.h"
#include "features/events/ActivityManager.h"
#include "features/events/center/ActivityContent.h"
#include "features/throne/KingBattleManager.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"

REGISTER_COMPONENT(EventView)
REGISTER_COMPONENT(ActivityTemplate)
REGISTER_COMPONENT(ActivityIntroTemplate)

namespace {

std::map<int, ActivityTemplateVO>& Pages() {
  // Built at the first call, so that an EventPage constructed during static initialisation in
  // another source file finds it ready. Map entries don't move, which lets the manager keep
  // pointers to them.
  static std::map<int, ActivityTemplateVO> pages;
  return pages;
}

}  // namespace

EventPage::EventPage(const ActivityTemplateVO& page) {
  // A second page with the same templateId replaces the first.
  Pages()[page.templateId] = page;
}

// ---- views

ActivityContent* EventView::Content() const {
  return object->InParents<ActivityContent>();
}

void EventView::ShowEvent(const ActivityPointer& event, const std::string& background) {
  SetActive(true);
  vo = event;
  if (!bg) return;
  if (ActivityContent* content = Content()) content->ShowDefault();
  // The same picture isn't loaded twice. While it is still on its way the texture is null, and the
  // default stays until the callback below brings it.
  if (background == shown) return ShowBackground(bg->GetTexture());
  Release();
  bg->SetTexture(nullptr);
  if (background.empty()) return;
  shown = background;
  AssetLoader::LoadAsset<Texture>(
      background,
      [self = Ref<EventView>(this), background](std::shared_ptr<Texture> texture) {
        // It may show another event by now.
        if (self && self->shown == background) return self->ShowBackground(std::move(texture));
        AssetLoader::UnloadAsset(background);
      },
      true);
}

void EventView::ShowBackground(std::shared_ptr<Texture> texture) {
  bg->SetTexture(texture);
  ActivityContent* content = Content();
  if (texture && content) content->HideDefault();
}

void EventView::Release() {
  // Without a texture the picture is still loading; the callback in ShowEvent gives it back once
  // it finds another name in shown.
  if (!shown.empty() && bg->GetTexture()) AssetLoader::UnloadAsset(shown);
  shown.clear();
}

void EventView::OnDestroy() {
  if (bg) Release();
}

void ActivityTemplate::OnEnable() {
  EventView::OnEnable();
  Repeat(&ActivityTemplate::Tick, 1, 1);
  Listen(Packet(ProtoDef::PUSH_ACTIVITY_BASIC_LIST), &ActivityTemplate::OnNews);
}

void ActivityTemplate::Show(const ActivityPointer& event) {
  const bool isThrone = event->id == ActivityManager::KING_BATTLE;
  const bool isSmall = isThrone && KingBattleManager::instance().IsLittleWar();
  // The small war has no picture of its own, so the default stays. Other events go by their id,
  // 1400005 by "bg_1400005".
  ShowEvent(event, isSmall ? "" : isThrone ? "bg_14000041" : Concat("bg_", event->id));
  ShowEnd();
}

void ActivityTemplate::Tick() {
  if (!object->IsActive()) return;
  ShowEnd();
  SecUpdate();
  constexpr int kAgain = 10;
  // Counts only seconds in which the page was active, and goes on from there after a Hide.
  if (++secondsShown % kAgain == 0) AskAgain();
}

void ActivityTemplate::OnNews(const Message&) {
  if (object->IsActive()) AskAgain();
}

void ActivityTemplate::ShowEnd() {
  const ActivityTime window = vo ? ActivityTime{vo->startTime, vo->endTime} : ActivityTime();
  // Nothing is written once the window is over, as CurrentStatus would then speak of a start.
  if (lblEnd && ActivityVO::LeftTime(window) > 0) lblEnd->SetText(ActivityVO::CurrentStatus(window));
}

void ActivityTemplate::Hide() {
  SetActive(false);
}

void ActivityIntroTemplate::Show(const ActivityPointer& event) {
  ShowEvent(event, Concat("intro_", event->id));
}

// ---- the manager

ActivityTemplateManager& ActivityTemplateManager::Instance() {
  static ActivityTemplateManager manager;
  return manager;
}

const ActivityTemplateVO* ActivityTemplateManager::GetTemplateInfo(int id) {
  auto found = Pages().find(id);
  // A page of its own comes first, then the one that events of its type share.
  if (found == Pages().end()) found = Pages().find(ActivityManager::GetEventType(id));
  return found == Pages().end() ? nullptr : &found->second;
}

void ActivityTemplateManager::Load(const ActivityTemplateVO* templateInfo, const Loaded& callback) {
  Unload(currentTemplateInfo);
  // Set before loading begins, as the callback compares it to see whether this page is still the
  // one wanted.
  currentTemplateInfo = templateInfo;
  if (!templateInfo || templateInfo->templatepath.empty()) return callback(nullptr);
  if (ActivityTemplate* known = templateDic[templateInfo->templateId]) return callback(known);
  const std::string name(templateInfo->templatepath);
  AssetLoader::LoadAsset<SceneObject>(
      name,
      [this, templateInfo, name, callback](SceneObject* stored) {
        if (!stored) return;
        // Another request of the same page may have been faster, and the player may look at another event.
        Ref<ActivityTemplate>& page = templateDic[templateInfo->templateId];
        if (!page) {
          // Made without a parent. Whoever receives the page gives it one, and UnloadAll tells by
          // this which pages nobody has taken.
          SceneObject* made = stored->Copy(nullptr);
          made->GetOrAdd<BundleRequire>()->Init(name);
          page = made->Get<ActivityTemplate>();
          if (page) page->Hide();  // until somebody shows it, who may have gone by now
        } else {
          // The page was made from an earlier load, so this one is given back.
          AssetLoader::UnloadAsset(name);
        }
        if (page && currentTemplateInfo == templateInfo) callback(page);
      },
      true);
}

void ActivityTemplateManager::Unload(const ActivityTemplateVO* templateInfo) {
  if (!templateInfo) return;
  // Only hidden: the page stays in templateDic, and the next Load gives it without loading.
  if (ActivityTemplate* page = templateDic[templateInfo->templateId]) page->Hide();
}

void ActivityTemplateManager::UnloadAll() {
  for (const auto& [event, page] : templateDic) {
    if (page && !page->object->Parent()) page->object->Destroy();  // it came after the player had left
  }
  templateDic.clear();
}
