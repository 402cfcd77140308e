/*
 * Fills an event's intro page from its record and its table row, once the base has taken the
 * event.
 */
#include "features/events/EventIntroUI.h"

#include "data/Language.h"
#include "player/widgets/ShowGoods.h"

REGISTER_COMPONENT(EventIntroUI)

void EventIntroUI::Show(const ActivityPointer& event) {
  ActivityIntroTemplate::Show(event);
  startTime->InitEndTime(event->startTime, "");
  const ConfEvent::Item* row = event->Item();
  lblTitle->SetText(event->title());
  const std::string summary = event->SummaryDesc(), description = event->TitleDesc();
  lblSubTitle->SetText(summary);
  // A description equal to the summary is left blank, so the same text doesn't stand there twice.
  lblDesc->SetText(description == summary ? "" : description);
  ShowKinds(*itemList, row ? row->ItemShow : "");
}
