/*
 * Shows the city's builders, each with one action, and sells more time for the second one.
 * BuildingWorkerPanel pairs its items with the building queue by index; an item turns its entry
 * into a State, which decides the texts, the bar and what a tap does. BuilderHire chooses between
 * item and gold and sends the purchase. Both panels redraw on MSG_QUEUE_UPDATE, and the renewal
 * panel closes itself once the hire outlasts the job.
 */
#include "city/panels/BuildingWorkerPanel.h"

#include "city/CityManager.h"
#include "city/panels/BuildingListPanel.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/input/Input.h"
#include "engine/text/Text.h"
#include "features/shop/store/StorePage.h"
#include "hud/AssistantManager.h"
#include "player/GoldPrices.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "player/speedup/QueueSpeedUpPanel.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(BuilderHire)
REGISTER_COMPONENT(BuildingWorkerItem)
REGISTER_COMPONENT(BuildingWorkerPanel)
REGISTER_COMPONENT(BuildingWorkerRenewPanel)

namespace {

constexpr int THREE_DAY_ITEM_ID = 1040033;
constexpr int ITEM_LIST[] = {1040036, 1040035, THREE_DAY_ITEM_ID};  // the longest hire first

int Left(const UserQueueMsg& builder) {
  return builder.expireTime - TimeUtils::GetCurrentTimeSec();
}

std::string WorkOf(const UserQueueMsg& builder) {
  // itemId names the row that is being worked towards. Level 1 is a new building; a row of level 6
  // is shown with 5, the level that the work started from.
  auto* row = CityManager::GetBuildData(builder.itemId);
  if (!row) return {};
  const bool isNew = row->Level == 1;
  return Text::Format(Language::GetLang(isNew ? "buildingWorker_3" : "buildingWorker_4"),
                      Language::GetLang(row->Name), isNew ? 1 : row->Level - 1);
}

}  // namespace

// ---- hiring

int BuilderHire::HireTime(int left) {
  constexpr int kLag = 10;                                // by which the clock may be behind the server's
  for (int id : {1040036, THREE_DAY_ITEM_ID, 1040035}) {  // the shortest first
    auto* item = UserResource::GetItemData(id);
    const std::vector<int> effect = NumberList(item ? item->EffectBuff : "");
    // A hire of 86400 seconds still matches when 86405 are left, because kLag is added. If nothing
    // matches, left itself comes back and the bar in ShowBar is full.
    if (effect.size() > 1 && effect[1] + kLag >= left) return effect[1];
  }
  return left;
}

void BuilderHire::Refresh() {
  const UserResource& owned = UserResource::instance();
  auto* found = std::find_if(std::begin(ITEM_LIST), std::end(ITEM_LIST),
                             [&](int id) { return owned.GetItemAmout(id) > 0; });
  const bool hasItem = found != std::end(ITEM_LIST);
  // Gold buys THREE_DAY_ITEM_ID whatever the bag holds, so goldCost comes from that item even when
  // another one is on offer.
  itemId = hasItem ? *found : THREE_DAY_ITEM_ID;
  auto* usual = UserResource::GetItemData(THREE_DAY_ITEM_ID);
  goldCost = usual ? usual->Price : 0;
  HireItemCommon->InitItem(itemId, -1);
  LabHireGoldCost->SetText(Text::Grouped(goldCost));
  BtnHireItem->SetActive(hasItem);
  BtnHireGold->SetActive(!hasItem);
}

void BuilderHire::BtnHireItemClick() {
  const sintint cost{{itemId, 1}};
  // The id is copied into the callback, since a Refresh in between can change itemId and the
  // request must name the item that was paid.
  GoldPrices::SpendResourceAndItem([id = itemId] { UserQueue::instance().QueueBuyRequest(id, false); },
                                   nullptr, &cost);
}

void BuilderHire::BtnHireGoldClick() {
  GoldPrices::SpendGold([] { UserQueue::instance().QueueBuyRequest(THREE_DAY_ITEM_ID, true); }, goldCost);
}

// ---- a builder

BuildingWorkerItem::State BuildingWorkerItem::StateOf(const UserQueueMsg* builder) const {
  // No entry means not hired for the item with a Hire part, and idle for the one without. Expiry
  // is tested before the work, so a builder whose time is up isn't hired whatever itemId says; at
  // exactly 0 seconds he still is.
  if (!builder) return Hire ? State::None : State::Idle;
  if (Left(*builder) < 0) return State::None;
  if (builder->itemId == 0) return State::Idle;
  return builder->IsShowAllianceHelpBtn() ? State::Help
         : builder->IsShowSpeedUpBtn()    ? State::SpeedUp
                                          : State::Free;
}

void BuildingWorkerItem::Show(UserQueueMsg* builder) {
  userQueueMsg = builder;
  const State next = StateOf(builder);
  // BtnQueue does something else in each state, so its input is dropped when the state changes: a
  // press meant for help shouldn't end up as a speed-up.
  if (std::exchange(state, next) != next) Input::Drop(BtnQueue);
  // Relies on the order of State, where the busy ones stand before Idle. kActions below is indexed
  // by the same order, so a new state needs its place in both.
  const bool isBusy = state < State::Idle, isHired = state != State::None;
  auto* row = isBusy ? CityManager::GetBuildData(builder->itemId) : nullptr;
  Icon->SetActive(row != nullptr);
  if (row) Icon->SetSprite(ModelSprites::Of(row->Model));
  IconNoBuilding->SetActive(!row);
  LabDes->SetText(isBusy ? WorkOf(*builder)
                         : Language::GetLang(isHired ? "buildingWorker_5" : "buildingWorker_8"));
  constexpr const char* kActions[] = {"assistant_panel_21", "queueSpeedUp_1", "buildingUpgrade_4",
                                      "assistant_panel_4", ""};
  BtnQueue->SetActive(isHired);
  if (isHired) LabBtnQueue->SetText(Language::GetLang(kActions[static_cast<int>(state)]));
  if (Lock) Lock->SetActive(!isHired);
  if (Hire) {
    Hire->SetActive(!isHired);
    if (!isHired) Hire->Refresh();
  }
  ShowBar();
}

// The work's, or how long an idle one stays.
void BuildingWorkerItem::ShowBar() {
  const bool isBusy = state < State::Idle;
  const bool leaves =
      state == State::Idle && userQueueMsg && userQueueMsg->expireTime != UserQueueMsg::kForever;
  Slider->SetActive(isBusy || leaves);
  if (isBusy) {
    Slider->SetValue(Clamp01(userQueueMsg->GetProcess()));
    LabTime->SetText(userQueueMsg->GetEndTimeStr());
  } else if (leaves) {
    const int left = Left(*userQueueMsg), whole = BuilderHire::HireTime(left);
    // With 21600 of 86400 seconds left the bar is a quarter full.
    Slider->SetValue(whole > 0 ? Clamp01(static_cast<float>(left) / static_cast<float>(whole)) : 1);
    LabTime->SetText(TimeUtils::GetDDHHMMSS(left));
  }
}

void BuildingWorkerItem::BtnQueueClick() {
  if (state == State::Idle) {
    // Found by name, so the string must match BuildingWorkerPanel::BtnGoClick. Idle is tested
    // without userQueueMsg, as a builder without a Hire part can be idle with no entry.
    object->CallUpwards("BtnGoClick");
  } else if (userQueueMsg && state == State::SpeedUp) {
    UIManager::Open(QueueToSpeedUp{userQueueMsg});
  } else if (userQueueMsg && state == State::Help) {
    UserQueue::instance().AllianceHelpRequest(userQueueMsg->qid);
  } else if (userQueueMsg && state == State::Free) {
    UserQueue::instance().FreeRequest(userQueueMsg->qid);
  }
}

// ---- both

void BuildingWorkerPanel::Show(const BuilderWanted& what) {
  wanted = what;
  SecUpdate();
}

void BuildingWorkerPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_QUEUE_UPDATE}, &BuildingWorkerPanel::SecUpdate);
}

void BuildingWorkerPanel::SecUpdate() {
  const auto builders = UserQueue::instance().GetBuildingQueue();
  for (size_t i = 0; i < workers.size() && i < builders.size(); ++i) workers[i]->Show(builders[i]);
  TrNo->SetActive(!UserQueue::instance().IsHaveFirstRecharge());
}

void BuildingWorkerPanel::BtnGoClick() {
  // Copied first, because ClearPopUI can close this panel and wanted would go with it. Nothing of
  // the panel is read after that call.
  const BuilderWanted what = wanted;
  UIManager::instance().ClearPopUI();
  if (what.building) return AssistantManager::ShowUpgrade(*what.building);
  if (what.buildingType > 0) return BuildingListPanel::OpenUI(what.buildingType);
  AssistantManager::BuildingAssistantFunction();
}

void BuildingWorkerPanel::BtnRechargeClick() {
  constexpr int kBuilders = 15;  // the shop's page
  UIManager::Open(StorePage{kBuilders});
}

// ---- longer

void BuildingWorkerRenewPanel::Show(const LongJob& job) {
  needTime = job.seconds;
  SecUpdate();
}

void BuildingWorkerRenewPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_QUEUE_UPDATE}, &BuildingWorkerRenewPanel::SecUpdate);
}

void BuildingWorkerRenewPanel::SecUpdate() {
  const UserQueueMsg* second = UserQueue::instance().GetBuildingQueue()[1];
  // For a job of 7200 seconds the panel stays at 7200 left and closes at 7201. Show comes through
  // here too, so it may close as soon as it opens.
  if (!second || Left(*second) > needTime) return CloseSelf();
  Hire->Refresh();
  LabDes->SetText(
      Concat(Language::GetLang("buildingWorker_leaves"), "\n",
             Text::Format(Language::GetLang("buildingWorker_15"),
                          TimeUtils::GetDDHHMMSS(std::max(Left(*second), 0))),
             "\n", Text::Format(Language::GetLang("buildingWorker_16"), TimeUtils::GetDDHHMMSS(needTime))));
}
