#include "features/ranger/equipment/RangerEquipmentTipsPanel.h"

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "proto/RangerMsg.pb.h"

REGISTER_COMPONENT(RangerEquipmentTipsPanel)

void RangerEquipmentTipsPanel::OnShow(const Args& args) {
  mType = args[0].Or(RangerEquipTipsOpenType::MakeSuccess);
  mData = args[1].Or(RangerPiece());
  auto* row = mData ? ConfigLoader::Row<ConfRangerEquipment>(mData->modelid()) : nullptr;
  if (!row) return CloseSelf();
  const bool isNew = mType == RangerEquipTipsOpenType::MakeSuccess;
  popup->InitPopup(Language::GetLang(isNew ? "ranger_equip_get" : "ranger_equip_update"),
                   [this] { CloseSelf(); });
  detail->Init(*row);
  btnLabel->SetText(Language::GetLang(isNew ? "ranger_equip_tips_1" : "ranger_equip_tips_2"));
}

void RangerEquipmentTipsPanel::OnClick() {
  if (mType == RangerEquipTipsOpenType::MakeSuccess) {
    RangerManager::instance().SendEquipOneLineOutLineMsg(mData->equipid());
  }
  CloseSelf();
}
