/*
 * Turns a chosen number of troops into costs, time and a gold price, and shows the work in
 * progress. Init takes an order and sets up the slider, whose changes reach OnAmount; that keeps
 * the number and price which the two training buttons later use. Payment goes through GoldPrices,
 * which is handed the order's send function as a callback.
 */
#include "city/panels/TroopForm.h"

#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "player/BuffEffects.h"
#include "player/GoldPrices.h"
#include "player/UserBuff.h"
#include "player/UserQueue.h"
#include "player/speedup/QueueSpeedUpPanel.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(TroopForm)
REGISTER_COMPONENT(TroopProgress)

namespace {

const BuffValue& Buff(int type) {
  return UserBuff::instance().GetBuffValue(type);
}

}  // namespace

// ---- the form

int64_t TroopForm::MostAtOnce(int armyType) {
  const int base = Parameters::Int("InitialTraining", 0);
  return BuffEffects::CalcBuffEffect(base, Buff(BuffDef::Buff_TRAINING_ADDITION), {armyType});
}

sintint TroopForm::CostOfOne(const sintint& cost) {
  sintint reduced;
  for (auto [resource, amount] : cost) {
    reduced[resource] = static_cast<int>(
        BuffEffects::CalcBuffEffect_Sum(amount, Buff(BuffDef::Buff_CONSUME_TRAINING_RESOURCES), {resource}));
  }
  return reduced;
}

void TroopForm::Init(Order newOrder, int64_t most, int64_t wanted) {
  // Must run before order and maxArmyNum are replaced. A number below the old most is the player's
  // choice and stays: 20 of 50 remains 20 when the most grows to 60, while 50 of 50 becomes 60.
  if (wanted < 1 && newOrder.army == order.army && curArmyNum < maxArmyNum) wanted = curArmyNum;
  order = std::move(newOrder);
  maxArmyNum = most;
  UiUtils::Clear(resTable->object);
  for (auto [resource, amount] : order.cost) {
    SceneObject* row = resPrefab->object->Copy(resTable->object);
    row->SetActive(true);
    row->Get<CostResItem>()->Init(resource, amount);
  }
  resTable->Reposition();
  // With a most of 0 the lower end drops to 0 too, so the range never stands upside down. A wanted
  // number above the most is cut to it.
  baseBar->Init(std::min<int64_t>(1, most), most, wanted > 0 ? std::min(wanted, most) : most,
                [this](int64_t count) { OnAmount(count); });
}

void TroopForm::OnAmount(int64_t count) {
  curArmyNum = static_cast<int>(count);
  for (SceneObject* row : resTable->object->Children()) {
    row->Get<CostResItem>()->SetResMagnification(curArmyNum);
  }
  // The buff works on the whole batch: 20 troops at 30 seconds go in as 600.
  const int seconds = BuffEffects::CalcBuffEffectTime(
      count * order.seconds, Buff(BuffDef::Buff_ARMY_TRAINING_SPEED), {order.army->ArmyType});
  const int64_t resources = GoldPrices::CalcResource2Gold(order.cost, count);
  // A negative price is passed on as -1, because adding the price of the time could make it look
  // payable.
  trainImCostGold = resources < 0 ? -1 : resources + GoldPrices::CalcTime2Gold(seconds);
  label_gold->SetText(trainImCostGold < 0 ? "-" : NumberUtils::GetNumberFormatComma(trainImCostGold));
  label_time->SetText(TimeUtils::GetTimeTwoDesc(seconds));
  btn_train_im->SetUsable(count > 0 && trainImCostGold >= 0);
  btn_train->SetUsable(count > 0);
}

void TroopForm::Training() {
  if (curArmyNum < 1) return;
  // Number and send function are copied, so moving the slider before the callback runs doesn't
  // alter the order.
  GoldPrices::SpendResourceAndItem([send = order.send, count = curArmyNum] { send(count, false); },
                                   &order.cost, nullptr, curArmyNum);
}

void TroopForm::TrainingImmediately() {
  if (curArmyNum < 1 || trainImCostGold < 0) return;
  GoldPrices::SpendGold([send = order.send, count = curArmyNum] { send(count, true); }, trainImCostGold);
}

// ---- what goes on

void TroopProgress::Show(UserQueueMsg* working) {
  // Stored even when null, which turns SecUpdate and the buttons into no-ops while the view is
  // hidden.
  queue = working;
  object->SetActive(working != nullptr);
  if (!working) return;
  training_des->SetText(queue->GetBuildingBarDes());
  training_btn_speed->SetUsable(queue->CanItemSpeedUp());
  SecUpdate();
}

void TroopProgress::SecUpdate() {
  if (!queue) return;
  training_slider->SetValue(Clamp01(queue->GetProcess()));
  training_slider_label->SetText(queue->GetEndTimeStr());
  training_gold->SetText(NumberUtils::GetNumberFormatComma(queue->GetCost()));
}

void TroopProgress::BtnCancelClick() {
  if (!queue) return;
  // Only the id is captured, so the answer doesn't depend on the queue object still being there.
  ConfirmPanel::OpenConfirmPanel([id = queue->qid] { UserQueue::instance().CancelRequest(id); },
                                 Language::GetLang("queue_cancel_train"),
                                 Language::GetLang("queue_cancel_train_des"));
}

void TroopProgress::BtnSpeedUpClick() {
  if (queue) UIManager::Open(QueueToSpeedUp{queue});
}

void TroopProgress::BtnSpeedUpGoldClick() {
  if (!queue) return;
  GoldPrices::SpendGold([id = queue->qid] { UserQueue::instance().SpeedUpRequestByGold(id); },
                        queue->GetCost());
}
