#include "features/events/EventIntroUI.h"

#include "data/Language.h"
#include "data/tables/Cells.h"

REGISTER_COMPONENT(EventIntroUI)

void EventIntroUI::Show(const ActivityPointer& event) {
  ActivityIntroTemplate::Show(event);
  startTime->InitEndTime(event->startTime, "");
  const ConfEvent::Item* row = event->Item();
  lblTitle->SetText(event->title());
  const std::string summary = event->SummaryDesc(), description = event->TitleDesc();
  lblSubTitle->SetText(summary);
  lblDesc->SetText(description == summary ? "" : description);
  itemList->Clear();
  for (int item : NumberList(row ? row->ItemShow : "")) {
    if (auto* icon = itemList->AddItem<ItemCommon>()) icon->InitItem(item, -1);
  }
}
