/*
 * Lists the gems that can be smelted, lets the player choose a count for each and sends the choice
 * once he confirms it. The counts live in gems, which the cells, the bar and the sum of returns
 * read. Init rebuilds that list, Show puts one row beside it, and Choose writes the bar's count to
 * the row last shown.
 */
#include "features/gems/GemSmelting.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "features/equipment/UserEquipment.h"
#include "ui/Refresher.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "ui/lists/ShowFromStart.h"

REGISTER_COMPONENT(GemSmelting)
REGISTER_COMPONENT(GemSmeltingItem)

void GemSmelting::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_USERGEM_UPDATE}, &GemSmelting::Init);
}

void GemSmelting::Init() {
  const UserEquipment& owner = UserEquipment::instance();
  gems.clear();
  for (int gem : owner.GetUserGemCanSmelt()) gems.push_back({gem, owner.UserGems.at(gem)});
  std::ranges::sort(gems, std::greater(), &GemToSmelt::gem);
  isAllChosen = false;
  HaveGem->SetActive(!gems.empty());
  NoGem->SetActive(gems.empty());
  GridGem->CreateScrollView<GemSmeltingItem>(&gems);
  if (!gems.empty()) Show(0);
}

void GemSmelting::Show(int row) {
  // Set before the grid refreshes, because each cell compares its own index with Shown() to pick
  // its frame.
  shown = row;
  GridGem->RefreshData();
  const GemToSmelt& gem = gems.at(static_cast<size_t>(row));
  Card->InitGem(gem.gem);
  Bar->Init(0, gem.owned, gem.chosen, [this](int64_t count) { Choose(static_cast<int>(count)); });
}

void GemSmelting::Choose(int count) {
  gems.at(static_cast<size_t>(shown)).chosen = count;
  // A row may have no cell just now; its count is kept in gems all the same.
  if (SceneObject* cell = GridGem->GetIndexTr(shown)) cell->Get<GemSmeltingItem>()->UpdateItem();
  RefreshReturns();
}

// A gem was made of all those of the levels below it.
void GemSmelting::RefreshReturns() {
  std::map<int, int64_t> resources, items;
  const auto& rows = ConfigLoader::Get<ConfGem>().dict;
  for (const GemToSmelt& gem : gems) {
    auto* row = gem.chosen > 0 ? rows.TryGetValue(gem.gem) : nullptr;
    // A gem of level 3 with id 103 adds the costs of rows 103, 102 and 101, so the ids of one kind
    // must run on level by level.
    for (int below = 0; row && below < row->Level; ++below) {
      auto* part = rows.TryGetValue(gem.gem - below);
      if (!part) continue;
      for (auto [what, amount] : part->CostResource) resources[what] += int64_t{amount} * gem.chosen;
      for (auto [what, amount] : part->CostItem) items[what] += int64_t{amount} * gem.chosen;
    }
  }
  GridItemCommon->Clear();
  for (const auto* returned : {&resources, &items}) {
    for (auto [what, amount] : *returned) {
      if (amount > 0) GridItemCommon->AddItem<ItemCommon>(false)->InitItem(what, amount);
    }
  }
  ShowFromStart(*GridItemCommon);
}

void GemSmelting::BtnAllClick() {
  isAllChosen = !isAllChosen;
  for (GemToSmelt& gem : gems) gem.chosen = isAllChosen ? gem.owned : 0;
  Show(shown);
}

void GemSmelting::BtnSmeltClick() {
  std::map<int, int> chosen;
  for (const GemToSmelt& gem : gems) {
    if (gem.chosen > 0) chosen.emplace(gem.gem, gem.chosen);
  }
  if (chosen.empty()) return UIManager::Tell("gem_panel_30");
  // The callback holds its own copy of the map, so it sends what was chosen when the question was
  // put, even if an update rebuilds gems meanwhile.
  ConfirmPanel::OpenConfirmPanel([chosen] { UserEquipment::instance().GemSmeltRequest(chosen); },
                                 Language::GetLang("gem_panel_23"), Language::GetLang("gem_panel_24"));
}

void GemSmeltingItem::Show(const GemToSmelt& gem) {
  constexpr int kNoNumber = -1;
  Frame->SetSprite(handleUI<GemSmelting>()->Shown() == m_index ? "row_selected" : "row");
  Icon->InitItem(gem.gem, kNoNumber);
  Icon->Sel(gem.chosen > 0);
  LabNum->SetText(Concat(gem.chosen, "/", gem.owned));
}
