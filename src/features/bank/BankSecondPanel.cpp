/*
 * Shows one plan and sends the player's deposit or withdrawal to BankManager. Show picks the row
 * and sets what stays the same; RefreshUI sets what depends on the state and runs again at each
 * MSG_BANK_UPDATE. SecUpdate moves the countdown and notices when the term ends. The buttons close
 * the panel once a request is sent, without waiting for the answer.
 */
#include "features/bank/BankSecondPanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/bank/BankPanel.h"
#include "player/GoldPrices.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(BankSecondPanel)

void BankSecondPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_BANK_UPDATE}, &BankSecondPanel::RefreshUI);
}

void BankSecondPanel::Show(const BankPlan& plan) {
  item = ConfigLoader::Row<ConfBuildingBank>(plan.id);
  if (!item) return CloseSelf();
  // Starts the slider at the maximum. It is set here and not in RefreshUI, so that an update from
  // the server doesn't undo the player's choice.
  money = item->MaxGold;
  const int days = item->Time / 86400;
  Popup->SetTitle(Text::Format(Language::GetLang("bank_16"), days));
  LabDay->SetText(Text::Format(Language::GetLang("bank_15"), days));
  LabInterest->SetText(
      Text::Format(Language::GetLang("bank_4"), Concat("[aee75c]", item->Profit / 100, "%[-]")));
  RefreshUI();
}

void BankSecondPanel::RefreshUI() {
  if (!item) return;
  state = BankManager::instance().GetBankItemState(*item);
  const bool isHeld = state >= BankManager::Maturing;
  const int64_t deposit = BankManager::instance().GetBankInfo(item->Id).money;
  Lab3->SetText(Language::GetLang(isHeld ? "bank_20" : "bank_8"));
  Lab4->SetText(Language::GetLang(isHeld ? "bank_21" : "bank_9"));
  LabMin->SetText(NumberUtils::GetNumberFormatComma(isHeld ? deposit : item->MinGold));
  // Profit counts in ten-thousandths of the deposit: 20,000 gold at 500 brings 1,000, so the right
  // label says 21,000. Without a deposit the two labels are the limits for one.
  LabMax->SetText(
      NumberUtils::GetNumberFormatComma(isHeld ? deposit + deposit * item->Profit / 10000 : item->MaxGold));
  int type = 0;
  for (auto* parts : {&Type1, &Type2, &Type3, &Type4}) {
    // The count runs from 1 to 4, which are the numbers of Free, Busy, Maturing and Mature. Locked
    // is 0 and shows none of the parts.
    ++type;
    for (SceneObject* part : *parts) part->SetActive(type == state);
  }
  if (state == BankManager::Free) {
    // Each refresh sets the bar up again, so it is given the amount chosen so far.
    Type1Bar->Init(item->MinGold, item->MaxGold, money, [this](int64_t amount) { money = amount; });
  }
  if (state == BankManager::Maturing) BankPanelItem::ShowTerm(*item, *Type3Slider, *Type3SliderLabel);
}

void BankSecondPanel::SecUpdate() {
  if (!item || state != BankManager::Maturing) return;
  // The state can change by the clock alone, and then the other parts and labels are needed, not
  // just a new countdown.
  if (BankManager::instance().GetBankItemState(*item) != state) return RefreshUI();
  BankPanelItem::ShowTerm(*item, *Type3Slider, *Type3SliderLabel);
}

void BankSecondPanel::Btn1Click() {
  GoldPrices::SpendGold(
      [panel = Ref<BankSecondPanel>(this), id = item->Id, amount = money] {
        BankManager::instance().SaveMoneyRequest(id, amount);
        if (panel) panel->CloseSelf();
      },
      money);
}

void BankSecondPanel::Btn2Click() {
  UIManager::Tell("bank_5");
}

void BankSecondPanel::Btn3Click() {
  ConfirmPanel::OpenConfirmPanel(
      [panel = Ref<BankSecondPanel>(this), id = item->Id] {
        // The term may have ended while the question was open.
        const bool isEarly = TimeUtils::GetCurrentTimeSec() <
                             BankManager::GetCollectTime(BankManager::instance().GetBankInfo(id));
        BankManager::instance().TakeMoneyRequest(id, isEarly ? BankManager::Early : BankManager::AtMaturity);
        // The request needs only the id, so it is sent even if the panel was closed while the
        // question was open.
        if (panel) panel->CloseSelf();
      },
      Language::GetLang("bank_10"), Language::GetLang("bank_11"));
}

void BankSecondPanel::Btn4Click() {
  BankManager::instance().TakeMoneyRequest(item->Id, BankManager::AtMaturity);
  // BankManager shows the gain when the answer comes, so the panel isn't needed for it.
  CloseSelf();
}
