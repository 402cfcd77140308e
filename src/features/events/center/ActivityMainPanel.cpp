/*
 * Switches between a frame with two tabs and the content of one event. Both tab pages announce a
 * tapped event by message, and OnChosen passes it to OpenEvent, which hides the frame and opens
 * the content. The handler set in Show leads back the other way.
 */
#include "features/events/center/ActivityMainPanel.h"

#include "core/MsgDef.h"
#include "data/Language.h"
#include "data/bundles/AssetComponents.h"
#include "data/bundles/AssetLoader.h"
#include "features/events/ActivityManager.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ActivityMainPanel)

namespace {
constexpr const char* kBackground = "activity_deco_bg_1";
}

void ActivityMainPanel::OnCreate() {
  object->GetOrAdd<BundleRequire>()->Init(kBackground);
  AssetLoader::LoadAsset<Texture>(
      kBackground,
      [self = Ref<ActivityMainPanel>(this)](std::shared_ptr<Texture> texture) {
        // The panel may be gone before the texture arrives.
        if (self) self->background->SetTexture(std::move(texture));
      },
      true);
  RefreshOn({MsgDef::MSG_LOAD_ACTIVITYLIST, ActivityManager::MSG_NEW_DAY}, &ActivityMainPanel::RefreshFrame);
  Listen(MsgDef::MSG_ACTIVITY_CALENDAR_INDEX, &ActivityMainPanel::OnChosen);
}

void ActivityMainPanel::OnDestroy() {
  ActivityTemplateManager::Instance().UnloadAll();
}

void ActivityMainPanel::Show(const ActivityCenter& center) {
  // Set before an event can be opened below, so that its return button has somewhere to lead.
  content->OnBackHandler = [this] {
    content->Hide();
    frame->SetActive(true);
    RefreshFrame();
  };
  content->Hide();
  frame->SetActive(true);
  Tab->InitTab(
      "", Language::GetLang("activity_center"),
      {{Language::GetLang("common.activity.recommend")}, {Language::GetLang("common.activity.all")}}, 0,
      [this](int index) { TabClick(index); }, [this] { CloseSelf(); });
  // If no event is found for the id, the tabs simply stay in sight.
  if (auto event = ActivityManager::instance().GetActivityByEventID(center.eventId)) OpenEvent(event);
}

void ActivityMainPanel::TabClick(int index) {
  currentIndex = index;
  RefreshFrame();
}

void ActivityMainPanel::RefreshFrame() {
  // List changes that arrive while an event covers the frame are skipped. Nothing is lost, as the
  // back handler shows the frame and then refreshes it.
  if (!frame->IsActive()) return;
  listPage->SetActive(currentIndex == 0);
  calendarPage->SetActive(currentIndex == 1);
  if (currentIndex == 0) listPage->Show();
  if (currentIndex == 1) calendarPage->Show();
}

void ActivityMainPanel::OnChosen(const Message& message) {
  if (auto* event = MsgDef::MSG_ACTIVITY_CALENDAR_INDEX.In(message)) OpenEvent(*event);
}

void ActivityMainPanel::OpenEvent(const ActivityPointer& event) {
  frame->SetActive(false);
  ActivityManager::instance().currentActivity = event;
  content->Open(event);
  ResetPanelDepth();
}
