// Over the bank: a bubble while it holds nothing, and another once a deposit has matured.
#include "city/tips/TipKinds.h"
#include "features/bank/BankManager.h"
#include "features/tutorial/NoviceGuid.h"
#include "player/SwitchServerData.h"
#include "ui/UIManager.h"

class Tip_Bank : public BuildingTips {
  COMPONENT(Tip_Bank, BuildingTips, BankFree, BankCollect, OpenBankPanel)
 protected:
  void SecUpdate() override;

 private:
  void OpenBankPanel() { UIManager::instance().OpenUI(UIConst::BankPanel); }
  SceneObject *BankFree = nullptr, *BankCollect = nullptr;
};

REGISTER_COMPONENT(Tip_Bank)

namespace {

// Ties the tip to buildings of the bank's type by a test on the building.
const TipKind tip{"Tip_Bank",
                  [](const BaseBuilding& building) { return building.IsType(BuildingType::BANK); }};

}  // namespace

void Tip_Bank::SecUpdate() {
  BuildingTips::SecUpdate();
  constexpr int kBankSwitch = 6;
  // The pointer is tested first because the tests after it read the building. An unbuilt or busy
  // bank, a running tutorial or a closed switch hides both bubbles.
  const bool isOpen = m_BaseBuild && m_BaseBuild->state == BuildingState::NORMAL && Level() > 0 &&
                      !NoviceGuid::IsRunning() && SwitchServerData::instance().GetSwitchBool(kBankSwitch);
  // The total state is Free, Maturing or Mature. While a deposit matures neither bubble shows;
  // Mature lasts until the gold is taken, after which the free one returns.
  const BankManager::State state = BankManager::instance().GetBankTotalState();
  BankFree->SetActive(isOpen && state == BankManager::Free);
  BankCollect->SetActive(isOpen && state == BankManager::Mature);
}
