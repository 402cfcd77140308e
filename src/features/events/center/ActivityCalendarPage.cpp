/*
 * Draws a calendar of fourteen columns: a header with dates and, for each event, a row of day
 * cells. The page copies the event list and hands it to the grid, while each row keeps its cells
 * current by a timer. The arrow changes one offset in the page, which moves the header directly
 * and which the rows read in OnFrame. A tapped row only sends its event as a message.
 */
#include "features/events/center/ActivityCalendarPage.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/time/BriefTime.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/scene/Layout.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"

REGISTER_COMPONENT(ActivityCalendarDay)
REGISTER_COMPONENT(ActivityCalendarItem)
REGISTER_COMPONENT(ActivityCalendarPage)

namespace {

constexpr int kDays = 14, kDay = 86400;
constexpr float kSlideSeconds = 0.3f;
constexpr const char *kIdle = "well", *kBusy = "row_selected";

int Midnight() {
  const int now = TimeUtils::ServerTime();
  // Cuts off the seconds since the day began: 90000 % 86400 is 3600, which gives 86400.
  return now - now % kDay;
}

// The window that a day belongs to: the first that ends on it or later, also while that hasn't begun.
const ActivityTime* WindowOf(const ActivityVO& event, int midnight) {
  for (const ActivityTime& window : event.activityTimeList) {
    // A window that ends exactly at midnight no longer counts for the day that starts then. The
    // first match wins, so the windows have to be in order of time.
    if (midnight < window.endTime) return &window;
  }
  return nullptr;
}

// How long it still runs, or until it begins. A cell holds three short lines.
std::string StatusOf(const ActivityTime& window) {
  const std::string left = BriefTime(ActivityVO::LeftTime(window));
  return ActivityVO::IsRunning(window) ? left : Text::Format(Language::GetLang("common.startin"), left);
}

}  // namespace

std::vector<ActivityCalendarDay*> ActivityCalendarDay::Make(SceneObject* parent) {
  std::vector<ActivityCalendarDay*> made;
  for (int i = 0; i < kDays; ++i) {
    made.push_back(Layout::Create("ActivityDay", parent)->Get<ActivityCalendarDay>());
  }
  return made;
}

void ActivityCalendarDay::SetDay(const std::string& shown, const char* sprite) {
  text->SetText(shown);
  bg->SetSprite(sprite);
}

// ---- rows

void ActivityCalendarItem::OnCreate() {
  dayItemList = ActivityCalendarDay::Make(days);
}

void ActivityCalendarItem::Show(const ActivityPointer& event) {
  vo = event;
  ico->SetSprite(std::string(event->eventIco()));
  lblTitle->SetText(event->tabTitle());
  // A row can be shown again for another event, and without this the earlier timer would go on
  // beside the new one.
  StopRepeating(&ActivityCalendarItem::Tick);
  Repeat(&ActivityCalendarItem::Tick, 0, 1);
}

void ActivityCalendarItem::Tick() {
  // Worked out at each tick, so the cells move on by themselves when the day changes.
  int day = Midnight();
  for (ActivityCalendarDay* cell : dayItemList) {
    const bool isToday = cell == dayItemList[0];
    const ActivityTime* window = WindowOf(*vo, day);
    // A number below 1, like a day without a window, leaves the cell idle and without text.
    const int number = window ? ActivityVO::GetDay(*window, day) : 0;
    const bool isHead = window && window == vo->activityTimeList.data();
    // WindowOf compares with midnight, so a window that ended at noon is still found for today.
    // The time left rules it out.
    const bool isOver = isToday && window && ActivityVO::LeftTime(*window) < 1;
    std::string text = number >= 1 && !isOver ? vo->GetDayDesc(number) : "";
    // Today tells how much time is left, or until it begins.
    if (isToday && isHead && !isOver) {
      if (!text.empty()) text += '\n';
      text += StatusOf(*window);
    }
    cell->SetDay(text, number >= 1 && !isOver ? kBusy : kIdle);
    day += kDay;
  }
}

// Also rows that came into sight after the arrow was tapped.
void ActivityCalendarItem::OnFrame() {
  auto* page = object->InParents<ActivityCalendarPage>();
  // Takes over the page's offset and compares it with the one before, so the anchor is set only
  // after a change. From 0 to 120, the days move to -120.
  if (page && std::exchange(slide, page->Slide()) != page->Slide()) {
    days->Get<Widget>()->SetAnchor(Pivot::Left, {-slide, 0});
  }
}

void ActivityCalendarItem::OnTap() {
  MsgDef::MSG_ACTIVITY_CALENDAR_INDEX.Send(vo);
}

// ---- the page

void ActivityCalendarPage::OnCreate() {
  dayList = ActivityCalendarDay::Make(header);
  rows->CreateScrollView<ActivityCalendarItem>(&list);
}

void ActivityCalendarPage::Show() {
  for (int i = 0; i < kDays; ++i) {
    const DateTime date{std::chrono::seconds(TimeUtils::ServerTime() + i * kDay)};
    const auto days = std::chrono::floor<std::chrono::days>(date);
    const std::chrono::year_month_day calendar(days);
    // The weekday counts from Sunday as 0, so a Wednesday looks up weekday_short_3.
    const std::string name =
        i == 0 ? Language::GetLang("common.today")
               : Language::GetLang(Concat("weekday_short_", std::chrono::weekday(days).c_encoding()));
    const std::string day =
        Text::Format(Language::GetLang("common.monthandday"), static_cast<unsigned>(calendar.month()),
                     static_cast<unsigned>(calendar.day()));
    dayList[i]->SetDay(Concat(name, '\n', day), "");
  }
  // The grid got the address of this vector in OnCreate, so the new events have to be in it before
  // the refresh.
  list = ActivityManager::instance().ActivityList();
  rows->RefreshData();
}

void ActivityCalendarPage::OnClickArrow() {
  isLeft = !isLeft;
  arrow->SetLocalScale({isLeft ? -1.0f : 1.0f, 1, 1});
  // As far as the last day, of which a wide screen shows more from the start.
  const int hidden = header->Get<Widget>()->Width() - header->Parent()->Get<Widget>()->Width();
  const auto later = static_cast<float>(std::max(hidden, 0));
  Tween::Number<float>(this, slide, isLeft ? later : 0, kSlideSeconds, [this](float way) {
    slide = way;
    header->Get<Widget>()->SetAnchor(Pivot::Left, {-way, 0});
  }).Play();
}
