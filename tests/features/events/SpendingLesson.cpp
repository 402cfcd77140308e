/*
 * Registers one Lesson that opens the spending panel and reports the points of the event, or
 * nothing while there is no record.
 */
#include "features/events/spending/ConsumeManager.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

void Hold(Held& held) {
  const auto record = ConsumeManager::instance().GetConsumeByEventType(ConsumeManager::CONSUME_TYPE);
  if (record) held("gold spent", record->curPoint);
}

const Lesson spending{{.open = {[] { UIManager::instance().OpenUI(UIConst::consumePanel); }}, .held = Hold}};

}  // namespace
