/*
 * Provides the lesson that opens the rank panel, nothing more.
 */
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

const Lesson rankings{{.open = {[] { UIManager::instance().OpenUI(UIConst::RankPanel); }}}};

}  // namespace
