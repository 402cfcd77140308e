/*
 * Presents a finished piece with its effects and a single button that either wears it or merely
 * confirms. ShowData picks the button's words and EquipUpBody its action from the same conditions,
 * so the two must change together.
 */
#include "features/equipment/EquipmentForgingSuccessPanel.h"

#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/equipment/UserEquipment.h"

REGISTER_COMPONENT(EquipmentForgingSuccessPanel)

void EquipmentForgingSuccessPanel::Show(const FinishedPiece& finished) {
  mData = finished.piece;
  isNew = finished.isNew;
  auto* row = mData ? mData->ConfigData() : nullptr;
  if (!row) return CloseSelf();
  baseTab->SetTitle(Language::GetLang(isNew ? "equip_get" : "btn_update_tip"));
  ShowData(*row);
}

void EquipmentForgingSuccessPanel::ShowData(const ConfEquipment::Item& row) {
  constexpr int kNoNumber = -1;
  equip_sel->InitItem(row.Id, kNoNumber);
  equipName_sel->SetText(Language::GetLang(row.Name));
  equipDes_sel->SetText(Text::Format(Language::GetLang("equipment_tip_1"), row.Condition));
  rows.list.clear();
  rows.AddEffects(row);
  // The grid gets the list's address, so the rows live in a member and not in a local.
  res_attGrid->CreateScrollView<EquipmentPanelResAndAttGridItem>(&rows.list);

  // A free place offers to wear the piece. If another piece is worn there, a new one offers an
  // exchange, while a raised one only confirms.
  const char* button = "general_wear";
  if (mData->state == EquipmentPiece::Worn) {
    button = "button_confirm";
  } else if (IsPlaceTaken(row)) {
    button = isNew ? "btn_equ_exchange" : "button_confirm";
  }
  btn_name->SetText(Language::GetLang(button));
}

bool EquipmentForgingSuccessPanel::IsPlaceTaken(const ConfEquipment::Item& row) const {
  return UserEquipment::instance().HaveEquip(row.Type, row.Parts);
}

void EquipmentForgingSuccessPanel::EquipUpBody() {
  auto* row = mData ? mData->ConfigData() : nullptr;
  const bool isOnlyTold = !row || mData->state == EquipmentPiece::Worn || (!isNew && IsPlaceTaken(*row));
  if (!isOnlyTold) UserEquipment::instance().Wear(*mData);
  CloseSelf();
}
