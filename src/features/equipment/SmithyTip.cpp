// Over the smithy: what is being forged there, and a bubble once it can be taken.
#include "city/tips/TipKinds.h"
#include "city/view/BaseUIBuilding.h"
#include "core/AudioManager.h"
#include "features/equipment/UserEquipment.h"
#include "player/UserQueue.h"
#include "ui/effects/EffectManage.h"

// Shows the icon of the piece in the forge beside the bar, and a bubble when the work is done.
// SecUpdate derives all of this anew from the building's queue on each call, so a change of the
// queue shows with the next one. GetEquipment sends the request that collects the piece.
class Tip_Equip : public BuildingTips {
  COMPONENT(Tip_Equip, BuildingTips, equipIcon, IconEquip, equipIconTips, GetEquipment)
 protected:
  void SecUpdate() override;

 private:
  void GetEquipment();

  Image *equipIcon = nullptr, *IconEquip = nullptr;  // beside the bar, and in the bubble
  SceneObject* equipIconTips = nullptr;
  Ref<SceneObject> smithingEffect;
};

REGISTER_COMPONENT(Tip_Equip)

namespace {

const TipKind tip{"Tip_Equip",
                  [](const BaseBuilding& building) { return building.IsType(BuildingType::BLACKSMITH); }};

}  // namespace

void Tip_Equip::SecUpdate() {
  BuildingTips::SecUpdate();
  if (!m_BaseBuild || !mUIBase) return;
  const bool forges = IsWorking() && m_QueueMsg->type == UserQueue::EQUIP;
  equipIcon->SetActive(forges);
  commonQueue->iconBuildngQueue->SetActive(!forges);
  equipIconTips->SetActive(IsDone() && Level() > 0);
  // The queue names the piece by targetId. If UserEquipment has no record of it, the icons keep
  // their last sprite.
  const PieceRecord piece =
      forges || IsDone() ? UserEquipment::instance().Find(m_QueueMsg->targetId) : nullptr;
  if (auto* row = piece ? piece->ConfigData() : nullptr) {
    for (Image* icon : {equipIcon, IconEquip}) icon->SetSprite(std::string(row->Icon));
  }
  // The effect is added when forging is first seen and afterwards switched on and off, so calls
  // don't pile up copies.
  if (forges && !smithingEffect)
    smithingEffect = mUIBase->AddEffect(EffectManage::effect_build_blacksmith, 0.5f);
  if (smithingEffect) smithingEffect->SetActive(forges);
}

void Tip_Equip::GetEquipment() {
  AudioManager::instance().PlayEffect("U_031");
  UserEquipment::instance().Equip_Get();
}
