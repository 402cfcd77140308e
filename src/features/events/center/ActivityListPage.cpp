/*
 * Shows one copy of the event list twice: as banners that move on by a timer, and as rows below
 * one another. Dragging stops the timer, and the end of a movement reads the focused banner back,
 * starts the timer again and redraws the dots. Banners and rows answer a tap with the same message
 * as the calendar's rows.
 */
#include "features/events/center/ActivityListPage.h"

#include "core/MsgDef.h"
#include "data/bundles/AssetLoader.h"
#include "features/events/ActivityManager.h"

REGISTER_COMPONENT(ActivityBanner)
REGISTER_COMPONENT(ActivityListRow)
REGISTER_COMPONENT(ActivityListPage)

namespace {

constexpr float kRepeatTime = 5, kFocusTime = 0.8f;

void Choose(const ActivityPointer& event) {
  MsgDef::MSG_ACTIVITY_CALENDAR_INDEX.Send(event);
}

// Nothing once the event has ended.
void ShowStatus(const ActivityVO& event, Label& time) {
  // Needs at least one window. Later windows have no part in the status.
  const ActivityTime& window = event.activityTimeList.front();
  time.SetActive(ActivityVO::LeftTime(window) > 0);
  time.SetColor(ActivityVO::CurrentStatusColor(window));
  time.SetText(ActivityVO::CurrentStatus(window));
}

}  // namespace

// ---- banners

void ActivityBanner::Fill(const ActivityPointer& event) {
  vo = event;
  lblTitle->SetText(event->tabTitle());
  lblDesc->SetText(event->SummaryDesc());
  StopRepeating(&ActivityBanner::Tick);
  Repeat(&ActivityBanner::Tick, 0, 1);
  const std::string name = event->bannerIco();
  // With the same picture the texture stays, so a mere refresh of the list loads nothing.
  if (name == banner) return;
  // Has to run before the new name is stored, because it unloads by the old one.
  Release();
  banner = name;
  AssetLoader::LoadAsset<Texture>(
      name,
      [self = Ref<ActivityBanner>(this), name](std::shared_ptr<Texture> texture) {
        // By now the banner may be gone or want another picture. The texture is used only if its
        // name still matches, otherwise the load is given back.
        if (self && self->banner == name) return self->texBg->SetTexture(std::move(texture));
        AssetLoader::UnloadAsset(name);
      },
      true);
}

void ActivityBanner::Release() {
  // Without a texture there is nothing to give back yet: a load still under way finds another name
  // later and unloads itself.
  if (texBg->GetTexture()) AssetLoader::UnloadAsset(banner);
  texBg->SetTexture(nullptr);
  banner.clear();
}

void ActivityBanner::Tick() {
  ShowStatus(*vo, *lblTime);
}

void ActivityBanner::OnTap() {
  Choose(vo);
}

// ---- rows

void ActivityListRow::Show(const ActivityPointer& event) {
  vo = event;
  icoActivity->SetSprite(std::string(event->eventIco()));
  lblTitle->SetText(event->tabTitle());
  lblDesc->SetText(event->SummaryDesc());
  redPoint->SetActive(event->redNumber > 0);
  StopRepeating(&ActivityListRow::Tick);
  Repeat(&ActivityListRow::Tick, 0, 1);
}

void ActivityListRow::Tick() {
  ShowStatus(*vo, *lblTime);
}

void ActivityListRow::OnTap() {
  Choose(vo);
}

// ---- the page

void ActivityListPage::OnCreate() {
  events->CreateScrollView<ActivityListRow>(&list);
  banners->numOfRows = [this](KListView*) { return static_cast<int>(list.size()); };
  banners->itemForRowAtIndexPath = [this](KListView* view, int index) {
    auto* banner = view->Take(bannerTemplate);
    banner->Fill(list[index]);
    return banner;
  };
  banners->onListViewDragBegin = [this] {
    isDraging = true;
    StopRepeating(&ActivityListPage::Advance);
  };
  banners->onFinished = banners->onMoveFinished = [this] {
    // After a drag only the view knows which banner it stopped at, so the index is taken from
    // there.
    currentIndex = banners->FocusedItemIndex();
    isDraging = false;
    Wait();
    ShowDots();
  };
}

void ActivityListPage::Show() {
  const std::vector<ActivityPointer>& now = ActivityManager::instance().ActivityList();
  labNo->SetActive(now.empty());
  const auto id = [](const ActivityPointer& event) { return event->id; };
  // Compares the ids in their order, before the old list is overwritten. New texts or times under
  // the same ids still count as the same list.
  const bool isSame = std::ranges::equal(now, list, {}, id, id);
  list = now;
  events->RefreshData();
  if (isSame && banners->NumItems() > 0) return banners->ReloadData();  // whoever looks at a banner keeps it
  currentIndex = 0;
  const Widget& view = *banners->Get<Widget>();
  // A banner is as wide as the view. The sizes are set before the reload, so that the cells are
  // laid out with them.
  banners->cellWidth = static_cast<float>(view.Width());
  bannerTemplate->Get<Widget>()->SetSize(view.Width(), view.Height());
  banners->ReloadData();
  banners->ResetPosition();
  ShowDots();
  Wait();
}

void ActivityListPage::Wait() {
  // Starting over gives the banner in sight its full time, also after a drag.
  StopRepeating(&ActivityListPage::Advance);
  Repeat(&ActivityListPage::Advance, kRepeatTime, kRepeatTime);
}

void ActivityListPage::Advance() {
  // With one event there is nothing to change to, and with none the division below would be by
  // zero.
  if (isDraging || list.size() < 2) return;
  // After the last banner comes the first: of three, index 2 leads to 3 % 3 = 0.
  currentIndex = (currentIndex + 1) % static_cast<int>(list.size());
  banners->Focus(currentIndex, kFocusTime, false);
  ShowDots();
}

void ActivityListPage::ShowDots() {
  constexpr int kStep = 34;
  dots->SetActive(list.size() > 1);
  // The dots count from 1, so the first of four events is passed as 1 and 4.
  if (list.size() > 1) dots->Init(currentIndex + 1, static_cast<int>(list.size()), kStep);
}
