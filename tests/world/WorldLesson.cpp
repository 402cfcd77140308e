#include "proto/WorldMsg.pb.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"
#include "world/marches/WorldMapMarch.h"

namespace {

void Hold(Held& held) {
  for (const auto& [id, march] : WorldMapMarch::instance().GetMyMarchList()) {
    held(Concat("march ", id), march->ShortDebugString());
  }
}

void Open(UIDataInfo& panel) {
  UIManager::instance().OpenUI(panel);
}

const Lesson world{
    {.open = {[] { Open(UIConst::watchTowerPanel); }, [] { Open(UIConst::miniMapPanel); },
              [] { Open(UIConst::worldMapMonsterSearchPanel); },
              [] { Open(UIConst::WorldMapServerlistPanel); }, [] { Open(UIConst::defaultFormationPanel); }},
     .events = {"attack", "march hunt 50", "march gather 50", "march raid 50", "march scout 50"},
     .held = Hold}};

}  // namespace
