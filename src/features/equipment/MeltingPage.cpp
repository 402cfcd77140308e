/*
 * Runs a page on which pieces are marked and, after a question, melted. A derived class supplies
 * the pieces, their costs, the view beside the list and the request itself. MyEquipments is the
 * page's own copy, and the grid is given a pointer to it, so the handlers change it in place and
 * then call ShowList, which recounts what comes back and refreshes the grid.
 */
#include "features/equipment/MeltingPage.h"

#include <algorithm>

#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/SystemTables.h"
#include "engine/widgets/ScrollView.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(EquipmentMetingGridItem)
REGISTER_COMPONENT(MeltingPage)

void EquipmentMetingGridItem::Show(const EquipmentMetingGridItemData& entry) {
  constexpr int kNoNumber = -1;
  itemCommon->InitItem(entry.itemId, kNoNumber);
  itemCommon->Sel(entry.IsSel);
  seled->SetActive(entry.Seled);
}

void EquipmentMetingGridItem::ClickSel() {
  // The page does the work, because choosing one entry must also clear IsSel on the others.
  object->InParents<MeltingPage>()->Choose(m_index);
}

void MeltingPage::Display(bool display) {
  SetActive(display);
  if (!display) return;
  MyEquipments = Pieces();
  if (!MyEquipments.empty()) MyEquipments[0].IsSel = MyEquipments[0].Seled = true;
  Select(MyEquipments.empty() ? nullptr : &MyEquipments[0]);
  equipGrid->CreateScrollView<EquipmentMetingGridItem>(&MyEquipments);
  ShowList();
}

void MeltingPage::ShowList() {
  noEquips->SetActive(MyEquipments.empty());
  haveEquip->SetActive(!MyEquipments.empty());
  ShowCostRes();
  equipGrid->RefreshData();
}

void MeltingPage::Choose(int index) {
  if (index < 0 || index >= std::ssize(MyEquipments)) return;
  for (EquipmentMetingGridItemData& entry : MyEquipments) entry.IsSel = false;
  EquipmentMetingGridItemData& chosen = MyEquipments[static_cast<size_t>(index)];
  chosen.IsSel = true;
  // A click shows the entry and flips its mark. Clicking the first piece right after opening
  // therefore unmarks it, though it stays shown.
  chosen.Seled = !chosen.Seled;
  Select(&chosen);
  ShowList();
}

void MeltingPage::AllSel() {
  // One unmarked piece is enough for all to become marked; they are cleared when every one was
  // marked already.
  const bool isAll = std::ranges::all_of(MyEquipments, &EquipmentMetingGridItemData::Seled);
  for (EquipmentMetingGridItemData& entry : MyEquipments) entry.Seled = !isAll;
  ShowList();
}

// All that the marked pieces have cost, level by level, but for drawings.
void MeltingPage::ShowCostRes() {
  const std::vector<int> lost = Parameters::Ints("EquipmentDrawing");
  sintlong resources, items;
  for (const EquipmentMetingGridItemData& entry : MyEquipments) {
    if (!entry.Seled) continue;
    // Each level is added up: a piece whose levels cost 100, 200 and 300 of a resource gives 600
    // back, and two such pieces give 1200.
    for (const Cost& cost : CostsOf(entry.itemId)) {
      for (auto [what, amount] : *cost.resources) resources[what] += amount;
      for (auto [what, amount] : *cost.items) {
        if (std::ranges::count(lost, what) == 0) items[what] += amount;
      }
    }
  }
  metingEquipTable->Clear();
  for (auto* returned : {&resources, &items}) {
    for (auto [what, amount] : *returned)
      metingEquipTable->AddItem<ItemCommon>(false)->InitItem(what, amount);
  }
  metingEquipTable->Reposition();
  metingEquipTable->object->InParents<ScrollView>()->ResetPosition();
}

void MeltingPage::EquUpdate() {
  const std::vector<EquipmentMetingGridItemData> pieces = Pieces();
  // Entries that stay take over the new itemId but keep IsSel and Seled, so the player's marks
  // outlast an update.
  std::erase_if(MyEquipments, [&](EquipmentMetingGridItemData& entry) {
    auto piece = std::ranges::find(pieces, entry.equipId, &EquipmentMetingGridItemData::equipId);
    if (piece != pieces.end()) entry.itemId = piece->itemId;
    return piece == pieces.end();
  });
  auto shown = std::ranges::find(MyEquipments, true, &EquipmentMetingGridItemData::IsSel);
  if (MyEquipments.empty()) {
    Select(nullptr);
  } else if (shown == MyEquipments.end()) {
    // The first entry steps in when the shown one is gone. Its mark is left as it is, unlike in
    // Display.
    MyEquipments[0].IsSel = true;
    Select(&MyEquipments[0]);
  }
  ShowList();
}

void MeltingPage::Meting() {
  // The ids are copied before the question opens, so the answer concerns what was marked then,
  // even if the list changes meanwhile. The page is held by a Ref and tested, as it may be gone by
  // the time of the answer.
  std::vector<int64_t> marked;
  for (const EquipmentMetingGridItemData& entry : MyEquipments) {
    if (entry.Seled) marked.push_back(entry.equipId);
  }
  if (marked.empty()) return UIManager::Tell("equipMeting_none");
  ConfirmPanel::OpenConfirmPanel(
      [page = Ref<MeltingPage>(this), marked] {
        if (page) page->Melt(marked);
      },
      Language::GetLang("corfirm_1"), Question());
}
