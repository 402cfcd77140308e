/*
 * Opens the science panel as a lesson and reports the level of the research lines the player has.
 * The levels come from UserScience, the names of the lines from the table.
 */
#include "data/ConfigLoader.h"
#include "features/research/UserScience.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

void Hold(Held& held) {
  for (const ConfResearch::Item& row : ConfigLoader::Get<ConfResearch>().dict) {
    // A line has a row for each level, so its first one stands for it and it is reported once.
    // Level 0 is left out.
    if (row.Level > 1) continue;
    if (const int level = UserScience::instance().GetScienceLevel(row.Type)) {
      held(Concat("research ", row.Type), level);
    }
  }
}

const Lesson research{{.open = {[] { UIManager::instance().OpenUI(UIConst::sciencePanel); }},
                       .middling = "building 1010901 0 44 19",
                       .rich = "building 1010901 0 44 19",
                       .held = Hold}};

}  // namespace
