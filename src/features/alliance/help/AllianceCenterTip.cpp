// Over the alliance centre: members who can be helped with one tap, otherwise the troops that they have sent.
#include "city/CityManager.h"
#include "city/tips/TipKinds.h"
#include "core/MsgDef.h"
#include "features/alliance/NewAllianceManager.h"
#include "ui/UIManager.h"

// Shows at most one of two signs above the building. Both are decided anew in SecUpdate, which
// runs every second and whenever the number of requests for help changes.
class Tip_AllianceCenter : public BuildingTips {
  COMPONENT(Tip_AllianceCenter, BuildingTips, AllianceHelpHelp, AllianceCenterArmy, BtnAllianceHelpHelpClick,
            OpenAllianceCenterPanel)
 protected:
  void OnEnable() override;
  void SecUpdate() override;

 private:
  // Runs the whole update at once, so the sign doesn't wait for the next second.
  void OnHelpCount(const Message&) { SecUpdate(); }
  void BtnAllianceHelpHelpClick() { NewAllianceManager::instance().HelpAllRequest(); }
  void OpenAllianceCenterPanel() { UIManager::instance().OpenUI(UIConst::allianceCenterPanel); }

  SceneObject *AllianceHelpHelp = nullptr, *AllianceCenterArmy = nullptr;
};

REGISTER_COMPONENT(Tip_AllianceCenter)

namespace {

const TipKind tip{"Tip_AllianceCenter", [](const BaseBuilding& building) {
                    // Goes by the type alone; the level is tested later, in SecUpdate.
                    return building.IsType(BuildingType::ALLIANCE_CENTER);
                  }};

}  // namespace

void Tip_AllianceCenter::OnEnable() {
  BuildingTips::OnEnable();
  Listen(MsgDef::MSG_ALLIANCE_HELP_COUNT_UPDATE, &Tip_AllianceCenter::OnHelpCount);
}

void Tip_AllianceCenter::SecUpdate() {
  BuildingTips::SecUpdate();
  // At level 0, or while either of these two signs of the common queue is active, neither sign
  // below is shown.
  const bool isFree =
      Level() > 0 && !commonQueue->freeTips->IsActive() && !commonQueue->AllianceHelpRequest->IsActive();
  const bool canHelp = NewAllianceManager::instance().AllianceHelpCount > 0;
  Call(AllianceHelpHelp, isFree && canHelp);
  // Needs !canHelp, so with even one request open the troops give way to the handshake.
  AllianceCenterArmy->SetActive(isFree && !canHelp && CityManager::instance().IsReinforceActice);
}
