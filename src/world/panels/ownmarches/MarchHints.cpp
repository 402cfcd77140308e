// What the assistant tells of the player's marches.
#include "city/CityManager.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/scene/Layout.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "features/research/UserScience.h"
#include "hud/AssistantManager.h"
#include "player/UserBuff.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/Travel.h"
#include "world/marches/MarchClock.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/march/MarchTipsPanel.h"

namespace {

std::string Say(const char* key) {
  return Language::GetLang(key);
}

void Offer(AssistantRow& row, std::function<void()> go) {
  row.button = {Say("assistant_panel_4"), std::move(go), false, true};
}

// Fills a row that already has its name. A march without a target leaves progressText unset, while
// the clock's progress and remaining time are given either way.
AssistantRow Tell(const pb::WorldMarchResp& march, AssistantRow row) {
  const MarchClock clock = MarchClock::Of(march);
  row.note = Say("assistant_panel_17");
  row.progress = clock.progress;
  if (march.has_targetpoint()) {
    row.progressText = Text::Format(Say("assistant_panel_20"),
                                    Concat("(", march.targetpoint().x(), ",", march.targetpoint().y(), ")"));
  }
  row.otherProgressText = TimeUtils::GetDDHHMMSS(clock.left);
  return row;
}

void ShowResearch() {
  constexpr int kType = BuildingType::RESEARCH_INSTITUTE;
  if (BaseBuilding* building = CityManager::instance().GetMaxBuildByType(kType)) {
    return AssistantManager::ShowBuilding(*building, true);
  }
  // Without such a building the player is told its name from the configuration; without a
  // configured row nothing happens.
  auto* row = CityManager::GetBuildDataByType(kType);
  if (row) UIManager::Tell("build_need_tips", Language::GetLang(row->Name));
}

// Rows are filled in order: marches that are away, free slots, slots still to be researched, then
// the one from VIP. An index beyond all of these returns a row with nothing but its name.
AssistantRow LookAtMarch(int index) {
  AssistantRow row{.name = Text::Format(Say("assistant_panel_16"), index + 1)};
  int place = 0;
  for (auto& [id, march] : WorldMapMarch::instance().GetMyMarchSplitMarketList()) {
    if (place++ == index) return Tell(*march, std::move(row));
  }
  const int64_t slots = UserBuff::instance().GetBuffValue(BuffDef::Buff_MARCH_AMOUNT).GetValue();
  // Takes out the slots research has given so far and adds the most it can give. With 3 slots, 1
  // of them researched, and a most of 2, this is 4: indexes 0 to 2 exist, and index 3 needs
  // research.
  const int64_t researched =
      slots - UserScience::instance().GetScienceMarchQueueCount() + MarchTipsPanel::kMostByResearch;
  if (index < slots) {
    row.state = Say("assistant_panel_3");
    row.isFree = true;
    Offer(row, Travel::ToOwnTile);
  } else if (index < researched) {
    row.state = Say("assistant_panel_18");
    Offer(row, ShowResearch);
  } else if (index < researched + !MarchTipsPanel::HasVipMarch()) {
    // The negated bool adds 0 or 1, so in that example index 4 offers VIP only while its march is
    // missing.
    row.state = Say("assistant_panel_19");
    Offer(row, [] { UIManager::instance().OpenUI(UIConst::VipPanel); });
  }
  return row;
}

// While VIP is not open, the fifth row gives way to a closing line, so count and endsWithLine must
// change together.
const AssistantHint marches{{
    .firstRow = 5010,
    .count = [] { return UserGeneral::IsVipOpen() ? 5 : 4; },
    .look = LookAtMarch,
    .endsWithLine = [] { return !UserGeneral::IsVipOpen(); },
    .bubbleRank = 9,
    .bubble = [] { return WorldMapMarch::instance().HasFreeMarchCount() ? Say("assistant_bubble_11") : ""; },
}};

}  // namespace
