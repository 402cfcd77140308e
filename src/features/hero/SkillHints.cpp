// What the assistant tells of the lord's skills.
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "features/hero/UserGeneral.h"
#include "hud/AssistantHint.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"

namespace {

AssistantRow LookAtSkill(int index) {
  // The list is built anew on each call, so the index must be below the present count. The
  // reference outlives that list, since its pointers lead into the config table.
  const ConfPlayerSkill::Item& skill = *UserGeneral::instance().MySkill().at(index);
  AssistantRow row{.icon = std::string(skill.Icon())};
  auto* found = UserGeneral::instance().MySkills().TryGetValue(skill.Id);
  const int now = TimeUtils::GetCurrentTimeSec();
  // A skill whose time is over is treated like one that the server never told of: it gets the
  // button.
  if (found && (*found)->finishtime() > now) {
    const int start = (*found)->starttime(), length = (*found)->finishtime() - start;
    row.note = Language::GetLang("assistant_panel_27");
    // For a skill from 1000 to 1600, at 1150 the progress is 0.25 and 450 seconds are left. The
    // check keeps a length of 0 from being divided by.
    row.progress = length > 0 ? static_cast<float>(now - start) / static_cast<float>(length) : 0;
    row.progressText = TimeUtils::GetTimeTwoDesc((*found)->finishtime() - now);
    return row;
  }
  row.state = Language::GetLang("assistant_panel_26");
  auto open = [] { UIManager::instance().OpenUI(UIConst::GeneralSkillPanel); };
  row.button = {Language::GetLang("assistant_panel_4"), open, false, true};
  return row;
}

const AssistantHint skills{{
    .firstRow = 4010,
    .count = [] { return static_cast<int>(UserGeneral::instance().MySkill().size()); },
    .look = LookAtSkill,
}};

}  // namespace
