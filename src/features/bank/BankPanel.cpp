/*
 * Lists the plans and draws each by the state that BankManager computes for it. BankPanel builds
 * the whole list anew when it is shown and at each MSG_BANK_UPDATE; in between, the items refresh
 * themselves through SecDoAction, which moves the countdown. A click asks for the state afresh,
 * then collects a mature deposit, offers the recharge panel for a locked plan, or opens
 * BankSecondPanel.
 */
#include "features/bank/BankPanel.h"

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "core/time/CoroutineTool.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/bank/BankSecondPanel.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(BankPanelItem)
REGISTER_COMPONENT(BankPanel)

namespace {
constexpr int kDay = 86400;
}

void BankPanelItem::Init(const ConfBuildingBank::Item& plan) {
  // Only the address is kept, so the row must stay in place for as long as the item is in use.
  item = &plan;
  Icon->SetSprite(std::string(plan.Icon));
  LabDay->SetText(Text::Format(Language::GetLang("bank_15"), plan.Time / kDay));
  // Profit is in hundredths of a percent: 500 is shown as 5%.
  LabInterest->SetText(
      "[e8c48a]" + Text::Format(Language::GetLang("bank_4"), Concat("[aee75c]", plan.Profit / 100, "%[-]")));
  CoroutineTool::SecDoAction(object, [this] { Refresh(); });
  Refresh();
}

void BankPanelItem::Refresh() {
  const BankManager::State state = BankManager::instance().GetBankItemState(*item);
  // Relies on the order of BankManager::State, where the two states with a deposit come last.
  Yellow->SetActive(state >= BankManager::Maturing);
  // The index is the state's number, so Types has to follow the order of the enum.
  for (size_t i = 0; i < Types.size(); ++i) Types[i]->SetActive(static_cast<int>(i) == state);
  if (state == BankManager::Maturing) ShowTerm(*item, *Type3Slider, *Type3SliderLabel);
}

void BankPanelItem::ShowTerm(const ConfBuildingBank::Item& plan, ProgressBar& bar, Label& time) {
  const int passed = TimeUtils::GetCurrentTimeSec() - BankManager::instance().GetBankInfo(plan.Id).saveTime;
  // With a Time of 86,400, after 21,600 seconds the bar stands at 0.25 and 64,800 seconds are
  // left. A Time of 0 fills the bar instead of dividing by zero.
  bar.SetValue(plan.Time > 0 ? Clamp01(static_cast<float>(passed) / static_cast<float>(plan.Time)) : 1);
  time.SetText(TimeUtils::GetDDHHMMSS(std::max(plan.Time - passed, 0)));
}

void BankPanelItem::ItemClick() {
  if (!item) return;
  switch (BankManager::instance().GetBankItemState(*item)) {
    case BankManager::Mature:
      return BankManager::instance().TakeMoneyRequest(item->Id, BankManager::AtMaturity);
    case BankManager::Locked:
      return ConfirmPanel::OpenConfirmPanel([] { UIManager::instance().OpenUI(UIConst::RechargePanel); },
                                            Language::GetLang("bank_17"), Language::GetLang("bank_18"),
                                            Language::GetLang("bank_19"));
    // Free, Busy and Maturing: the second panel has parts for each of them.
    default:
      return UIManager::Open(BankPlan{.id = item->Id});
  }
}

void BankPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_BANK_UPDATE}, &BankPanel::ShowPlans);
}

void BankPanel::OnShow(const Args&) {
  auto* bank = CityManager::GetBuildingByTypeAndLevelInExcel(BuildingType::BANK, 1);
  Title->SetTitle(bank ? Language::GetLang(bank->Name) : "");
  ShowPlans();
}

void BankPanel::ShowPlans() {
  Plans->Clear();
  for (const ConfBuildingBank::Item& plan : ConfigLoader::Get<ConfBuildingBank>().dict) {
    Plans->AddItem<BankPanelItem>(false)->Init(plan);
  }
  Plans->Reposition();
}
