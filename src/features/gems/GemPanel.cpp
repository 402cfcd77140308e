/*
 * Fills a panel of three tabs, each with its own page. Show keeps the wanted piece and socket
 * before it sets up the tab bar, because TabClick hands them to the first page whenever tab 0 is
 * picked.
 */
#include "features/gems/GemPanel.h"

#include "city/ring/RingButtons.h"
#include "data/Language.h"
#include "data/tables/EquipmentTables.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GemPanel)

namespace {

const RingButtons buttons{
    {.name = "Btn_Gem",
     .icon = "gem",
     .caption = "btn_gem",
     .isOffered = [](const RingState& state) { return state.Is(BuildingType::BLACKSMITH); },
     .panel = &UIConst::GemPanel}};

}  // namespace

void GemPanel::Show(const GemSockets& start) {
  defaultEquipId = start.equipId;
  defaultTag = start.socket;
  std::vector<BaseTabNewData> tabs;
  for (auto title : {"gem_panel_4", "gem_panel_19", "gem_panel_3"})
    tabs.push_back({Language::GetLang(title)});
  baseTab->InitTab(
      "", Language::GetLang("gem_panel_4"), tabs, 0, [this](int tab) { TabClick(tab); },
      [this] { CloseSelfAndParents(); }, [this] { CloseSelf(); });
}

void GemPanel::TabClick(int barTab) {
  Panel1->SetActive(barTab == 0);
  Panel2->SetActive(barTab == 1);
  Panel3->SetActive(barTab == 2);
  // Init runs at each pick, so the smelting page builds its list anew and drops the counts chosen
  // before.
  if (barTab == 0) Panel1->Init(defaultEquipId, defaultTag);
  if (barTab == 1) Panel2->Init();
  if (barTab == 2) Panel3->Init<ConfGemGroup, ConfGem>(&ItemCard::InitGem);
}
