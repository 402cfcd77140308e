#include "features/equipment/EquipmentMetingPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/SystemTables.h"
#include "engine/widgets/ScrollView.h"
#include "features/equipment/EquipmentPanel.h"
#include "features/equipment/UserEquipment.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(EquipmentMetingGridItem)
REGISTER_COMPONENT(EquipmentMetingPanel)

void EquipmentMetingGridItem::Show(const EquipmentMetingGridItemData& entry) {
  constexpr int kNoNumber = -1;
  itemCommon->InitItem(entry.userEquipmentMsg->itemId, kNoNumber);
  itemCommon->Sel(entry.IsSel);
  seled->SetActive(entry.Seled);
}

void EquipmentMetingGridItem::ClickSel() {
  object->InParents<EquipmentMetingPanel>()->Choose(m_index);
}

void EquipmentMetingPanel::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_USEREQUIP_UPDATE}, &EquipmentMetingPanel::EquUpdate);
}

void EquipmentMetingPanel::Display(bool display) {
  SetActive(display);
  if (!display) return;
  MyEquipments.clear();
  for (const PieceRecord& piece : UserEquipment::instance().GetCompleteEquipment()) {
    if (piece->state == EquipmentPiece::Worn || piece->ConfigData()->Type == UserEquipment::RESOURCE)
      continue;
    const bool isFirst = MyEquipments.empty();
    MyEquipments.push_back({piece, isFirst, isFirst});
  }
  ShowAreas();
  if (!MyEquipments.empty())
    Dispatcher::Send(MsgDef::MSG_EQUIP_SEL, MyEquipments[0].userEquipmentMsg->ConfigData());
  ShowCostRes();
  equipGrid->CreateScrollView<EquipmentMetingGridItem>(&MyEquipments);
}

void EquipmentMetingPanel::ShowAreas() {
  noEquips->SetActive(MyEquipments.empty());
  haveEquip->SetActive(!MyEquipments.empty());
  object->InParents<EquipmentPanel>()->ShowSelected(!MyEquipments.empty());
}

void EquipmentMetingPanel::Choose(int index) {
  if (index < 0 || index >= std::ssize(MyEquipments)) return;
  for (EquipmentMetingGridItemData& entry : MyEquipments) entry.IsSel = false;
  EquipmentMetingGridItemData& chosen = MyEquipments[static_cast<size_t>(index)];
  chosen.IsSel = true;
  chosen.Seled = !chosen.Seled;
  Dispatcher::Send(MsgDef::MSG_EQUIP_SEL, chosen.userEquipmentMsg->ConfigData());
  ShowCostRes();
  equipGrid->RefreshData();
}

void EquipmentMetingPanel::AllSel() {
  const bool isAll = std::ranges::all_of(MyEquipments, &EquipmentMetingGridItemData::Seled);
  for (EquipmentMetingGridItemData& entry : MyEquipments) entry.Seled = !isAll;
  ShowCostRes();
  equipGrid->RefreshData();
}

// All that the marked pieces have cost, level by level, but for drawings.
void EquipmentMetingPanel::ShowCostRes() {
  auto* parameter = ConfigLoader::Get<ConfParameter>().dict.TryGetValue("EquipmentDrawing");
  const std::vector<int> lost = NumberList(parameter ? parameter->Value : "");
  sintlong resources, items;
  for (const EquipmentMetingGridItemData& entry : MyEquipments) {
    auto* row = entry.userEquipmentMsg->ConfigData();
    if (!entry.Seled || !row) continue;
    for (auto* reached : UserEquipment::GetEquipByGroupMinLevel(row->Group, row->Parts, row->Level)) {
      for (auto [what, amount] : reached->CostResource) resources[what] += amount;
      for (auto [what, amount] : reached->CostItem) {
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

// Pieces that are gone leave the list; new ones join it when the page is opened again.
void EquipmentMetingPanel::EquUpdate() {
  for (EquipmentMetingGridItemData& entry : MyEquipments) {
    entry.userEquipmentMsg = UserEquipment::instance().Find(entry.userEquipmentMsg->equipId);
  }
  std::erase_if(MyEquipments, [](auto& entry) { return !entry.userEquipmentMsg; });
  ShowAreas();
  if (!MyEquipments.empty() && std::ranges::none_of(MyEquipments, &EquipmentMetingGridItemData::IsSel)) {
    MyEquipments[0].IsSel = true;
    Dispatcher::Send(MsgDef::MSG_EQUIP_SEL, MyEquipments[0].userEquipmentMsg->ConfigData());
  }
  ShowCostRes();
  equipGrid->RefreshData();
}

void EquipmentMetingPanel::Meting() {
  std::vector<int64_t> marked;
  for (const EquipmentMetingGridItemData& entry : MyEquipments) {
    if (entry.Seled) marked.push_back(entry.userEquipmentMsg->equipId);
  }
  if (marked.empty()) return;
  ConfirmPanel::OpenConfirmPanel([marked] { UserEquipment::instance().Equip_Melting(marked); },
                                 Language::GetLang("corfirm_1"), Language::GetLang("equipMeting_tips_2"));
}
