/*
 * Lets the player choose how many of each gem to smelt and shows what would come back. RefreshLeft
 * reads the owned gems and makes a row for each; a tap on a row comes back to the page as a
 * message and sets up the right side with its bar. The bar and BtnAllClick both write through
 * Choose, which keeps mySelect and the rows' numbers in step, and then rebuild the list of
 * returns.
 */
#include "features/statues/StatueGems.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/EquipmentTables.h"
#include "features/statues/StatueWidgets.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(StatueMainPanelPage2)
REGISTER_COMPONENT(StatueMainPanel2Item)

void StatueMainPanelPage2::OnEnable() {
  // Both messages are heard only between OnEnable and OnDisable; what changes meanwhile shows once
  // Init reads the gems again.
  Listen(MsgDef::MSG_STATUE_MAIN_PANEL2_SELECT, &StatueMainPanelPage2::OnRecvLeftClick);
  Listen(MsgDef::MSG_USERGEM_UPDATE, &StatueMainPanelPage2::OnRecvGemUpdate);
}

void StatueMainPanelPage2::OnDisable() {
  Unlisten(std::string(MsgDef::MSG_STATUE_MAIN_PANEL2_SELECT), &StatueMainPanelPage2::OnRecvLeftClick);
  Unlisten(std::string(MsgDef::MSG_USERGEM_UPDATE), &StatueMainPanelPage2::OnRecvGemUpdate);
}

// The best gems come first.
void StatueMainPanelPage2::RefreshLeft() {
  // Calling an empty std::function throws, so without canSmelt the page shows that there are no
  // gems.
  owned = canSmelt ? canSmelt() : Gems();
  std::erase_if(owned, [](const auto& gem) { return gem.second < 1; });
  mySelect.clear();
  leftItem.clear();
  btnAllClickParam = false;
  GridStatue->Clear();
  HaveStatue->SetActive(!owned.empty());
  NoStatue->SetActive(owned.empty());
  if (owned.empty()) return;
  // The map runs by rising row id, so its last entry is the highest: of gems 101 and 205, 205 is
  // shown and listed first.
  showGem = owned.rbegin()->first;
  for (auto gem = owned.rbegin(); gem != owned.rend(); ++gem) {
    auto* row = GridStatue->AddItem<StatueMainPanel2Item>(false);
    row->Init(gem->first, gem->second);
    leftItem[gem->first] = row;
  }
  ShowFromStart(*GridStatue);
  RefreshRight();
}

void StatueMainPanelPage2::OnRecvLeftClick(const Message& message) {
  showGem = static_cast<int>(message.data.ToInt());
  RefreshRight();
}

void StatueMainPanelPage2::RefreshRight() {
  NameAndDes->InitGem(showGem);
  GridBuff->Clear();
  if (auto* gem = ConfigLoader::Get<ConfGem>().dict.TryGetValue(showGem)) {
    for (auto [buff, value] : gem->EffectBuff) GridBuff->AddItem<BuffCommon>(false)->Init(buff, value);
  }
  ShowFromStart(*GridBuff);
  // Without this check, owned[showGem] would add an entry of 0 for a gem that the player doesn't
  // have.
  if (!owned.count(showGem)) return;
  Bar->Init(0, owned[showGem], mySelect[showGem], [this](int64_t count) {
    Choose(showGem, static_cast<int>(count));
    RefreshBottom();
  });
}

void StatueMainPanelPage2::Choose(int gem, int count) {
  mySelect[gem] = count;
  if (auto row = leftItem.find(gem); row != leftItem.end() && row->second) row->second->SetSelect(count);
}

// A gem was made of all those of the levels below it.
void StatueMainPanelPage2::RefreshBottom() {
  std::map<int, int64_t> resources, items;
  const auto& gems = ConfigLoader::Get<ConfGem>().dict;
  for (auto [id, count] : mySelect) {
    auto* gem = gems.TryGetValue(id);
    // Walks down the ids, one for each level: two gems of level 3 with id 203 return twice the
    // costs of 203, 202 and 201. An id without a row is passed over.
    for (int below = 0; gem && count > 0 && below < gem->Level; ++below) {
      auto* part = gems.TryGetValue(id - below);
      if (!part) continue;
      for (auto [what, amount] : part->CostResource) resources[what] += int64_t{amount} * count;
      for (auto [what, amount] : part->CostItem) items[what] += int64_t{amount} * count;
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

void StatueMainPanelPage2::BtnAllClick() {
  btnAllClickParam = !btnAllClickParam;
  for (auto [gem, count] : owned) Choose(gem, btnAllClickParam ? count : 0);
  if (owned.count(showGem)) Bar->SetValue(mySelect[showGem]);
  RefreshBottom();
}

void StatueMainPanelPage2::BtnSmeltClick() {
  // A copy, because the player confirms later and a gem update may have emptied mySelect by then.
  Gems chosen = mySelect;
  std::erase_if(chosen, [](const auto& gem) { return gem.second < 1; });
  if (chosen.empty()) return UIManager::ShowLog(Language::GetLang("gem_panel_30"));
  ConfirmPanel::OpenConfirmPanel([chosen] { smelt(chosen); }, Language::GetLang("gem_panel_23"),
                                 Language::GetLang("gem_panel_24"));
}

void StatueMainPanel2Item::Init(int gem, int newMax) {
  constexpr int kNoNumber = -1;
  statueId = gem;
  max = newMax;
  Icon->InitItem(gem, kNoNumber);
  // Comes after max is set, since the text includes it: a new row of 5 gems reads "0/5".
  SetSelect(0);
}

void StatueMainPanel2Item::SetSelect(int select) {
  LabNum->SetText(Concat(select, "/", max));
  Icon->Sel(select > 0);
}

void StatueMainPanel2Item::ItemClick() {
  Dispatcher::Send(MsgDef::MSG_STATUE_MAIN_PANEL2_SELECT, statueId);
}
