/*
 * Lists the panels to open for the slot machine and the wishing well, with one command for the
 * slots.
 */
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

const Lesson slots{{.open = {[] { UIManager::instance().OpenUI(UIConst::slotMainPanel); },
                             [] { UIManager::instance().OpenUI(UIConst::SlotSimulatorPanel); }},
                    .events = {"add 1050001 500"}}};

const Lesson well{{.open = {[] { UIManager::instance().OpenUI(UIConst::WishingWellPanel); }}}};

}  // namespace
