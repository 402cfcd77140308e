/*
 * Shows a finished piece, or closes at once if the piece or its row is missing. Show keeps the
 * piece and isNew for the later click.
 */
#include "features/ranger/equipment/RangerEquipmentTipsPanel.h"

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "proto/RangerMsg.pb.h"

REGISTER_COMPONENT(RangerEquipmentTipsPanel)

void RangerEquipmentTipsPanel::Show(const FinishedRangerPiece& finished) {
  mData = finished.piece;
  isNew = finished.isNew;
  auto* row = mData ? ConfigLoader::Row<ConfRangerEquipment>(mData->modelid()) : nullptr;
  if (!row) return CloseSelf();
  popup->SetTitle(Language::GetLang(isNew ? "ranger_equip_get" : "ranger_equip_update"));
  detail->Init(*row);
  btnLabel->SetText(Language::GetLang(isNew ? "ranger_equip_tips_1" : "ranger_equip_tips_2"));
}

void RangerEquipmentTipsPanel::OnClick() {
  // A new piece is put on; for a raised one the click just closes.
  if (isNew) RangerManager::instance().SendEquipOneLineOutLineMsg(mData->equipid());
  CloseSelf();
}
