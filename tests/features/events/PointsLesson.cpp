/*
 * Registers one Lesson with two ways into the event centre: without a chosen event, and on the
 * page of the first listed event that is open.
 */
#include "features/events/ActivityManager.h"
#include "features/events/center/ActivityMainPanel.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

// The events of the calendar with their pages.
const Lesson events{{.open = {[] { UIManager::Open(ActivityCenter()); },
                              [] {
                                for (const ActivityPointer& event :
                                     ActivityManager::instance().ActivityList()) {
                                  // Ends the search at the first match; if no event is open,
                                  // nothing is opened.
                                  if (event->IsOpen()) return UIManager::Open(ActivityCenter{event->id});
                                }
                              }}}};

}  // namespace
