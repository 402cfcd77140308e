/*
 * Lets the player shorten a running queue and offers a fitting pack. Show stores the queue and
 * fills the panel; after that, RefreshUI rebuilds the list of speed-ups on queue or item messages,
 * while SecUpdate renews times and cost and closes the panel when the queue is done. The chosen
 * item and its count are shared by the list, the bar and Send. Buttons only send requests, and the
 * result comes back as an update of the queue. The queue is a reference that can become empty, so
 * the methods check it before use.
 */
#include "player/speedup/QueueSpeedUpPanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/PurchaseTables.h"
#include "engine/input/Input.h"
#include "engine/text/Text.h"
#include "features/shop/store/UserPurchase.h"
#include "features/shop/store/pages/PurchaseRecommend.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/GoldPrices.h"
#include "player/Rewards.h"
#include "player/SwitchServerData.h"
#include "player/UserQueue.h"
#include "proto/ArtifactMsg.pb.h"
#include "proto/ConfigMsg.pb.h"
#include "sdk/SDKManager.h"
#include "sdk/StorePrices.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(QueueSpeedUpPanelItem)
REGISTER_COMPONENT(QueueSpeedUpPanel)

namespace {

constexpr int NEED_CONFIRM_TIME = 300;  // seconds that may be wasted unasked
constexpr int kBundleSwitch = 12;
constexpr int kSmoothStrength = 8;

// The packs with speed-ups for a type of queue, by the shop's types.
int GetBundleType(int queueType) {
  constexpr int kBuild = 1, kResearch = 50, kTrain = 51, kHeal = 52;
  if (queueType == UserQueue::SCIENCE) return kResearch;
  // Relies on the training queues having consecutive type numbers. Types not named here get the
  // building pack.
  if (queueType >= UserQueue::MOB_TRAINING && queueType <= UserQueue::RIFLEMAN_TRAINING) return kTrain;
  return queueType == UserQueue::HOSPITAL ? kHeal : kBuild;
}

std::string TimeText(int64_t seconds) {
  return TimeUtils::GetDDHHMMSS(static_cast<int>(seconds));
}

}  // namespace

void QueueSpeedUpPanelItem::Show(const SpeedUpItemData& newItem) {
  item = newItem;
  ItemCommon->InitItem(item.Id, item.Owned());
  auto* panel = handleUI<QueueSpeedUpPanel>();
  // The mark is set only while a line is being shown, so a new selection needs a refresh of the
  // grid.
  ItemCommon->Sel(panel && panel->IsSelected(item));
}

void QueueSpeedUpPanelItem::Click() {
  if (auto* panel = handleUI<QueueSpeedUpPanel>()) panel->Select(item);
}

void QueueSpeedUpPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_QUEUE_UPDATE, MsgDef::MSG_USERITEM_UPDATE}, &QueueSpeedUpPanel::OnQueueUpdate);
  RefreshOn({MsgDef::MSG_USERPURCHASE_UPDATE}, &QueueSpeedUpPanel::RefreshBundle);
}

void QueueSpeedUpPanel::Show(const QueueToSpeedUp& wanted) {
  SDKManager::instance().AnalyticsSendPayment(0, 0, "", "", "is_open", 1, "QueueSpeedUpPanel");
  queue = wanted.queue;
  SuccessCallBack = wanted.done;
  // The grid keeps working on loopData through this pointer, so later changes to the list are
  // followed by RefreshData.
  LoopGrid->CreateScrollView<QueueSpeedUpPanelItem>(&loopData);
  if (!queue) return CloseSelf();
  RefreshUI();
  RefreshBundle();
  SecUpdate();
}

void QueueSpeedUpPanel::OnQueueUpdate() {
  RefreshUI();
  // Also notices at once that the update has ended the queue.
  SecUpdate();
}

void QueueSpeedUpPanel::RefreshUI() {
  if (!queue) return;
  loopData = SpeedUps::Of(*queue);
  // What the player has chosen stays chosen as long as he has it.
  auto kept = std::ranges::find(loopData, useItem);
  const bool isKept = kept != loopData.end();
  const SpeedUpItemData* chosen = isKept ? &*kept : SpeedUps::Preselected(loopData, queue->GetRealEndTime());
  HaveItem->SetActive(chosen != nullptr);
  NoItem->SetActive(chosen == nullptr);
  // Must be set before RefreshData, because the lines ask IsSelected while they are drawn.
  useItem = chosen ? *chosen : SpeedUpItemData();
  if (!isKept) Input::Drop(BtnUse->object);
  LoopGrid->RefreshData();
  if (!chosen) return;
  if (!isKept) LoopGrid->MoveToIndex(static_cast<int>(chosen - loopData.data()), kSmoothStrength);
  // After a mere update the player's count is kept; a newly chosen item starts with the suggested
  // one.
  RefreshBar(isKept ? useItemCount : 0);
}

void QueueSpeedUpPanel::Select(const SpeedUpItemData& item) {
  useItem = item;
  LoopGrid->RefreshData();
  RefreshBar();
}

void QueueSpeedUpPanel::RefreshBar(int wanted) {
  if (!queue) return;
  auto counts = SpeedUps::GetDefaultCountAndMaxCount(loopData, useItem, queue->GetRealEndTime());
  // The bar starts at 1, so its upper end may not be lower.
  const int most = std::max(counts.most, 1);
  // A kept count is cut to what is still possible: 8 becomes 5 when 5 is the new maximum.
  Bar->Init(1, most, wanted > 0 ? std::min(wanted, most) : counts.chosen, [this](int64_t count) {
    useItemCount = static_cast<int>(count);
    // Three items of 300 seconds each are shown as 900 seconds saved.
    std::string saved = TimeText(count * useItem.Value);
    int free = queue ? queue->GetFreeTime() : 0;
    LabDes->SetText(free > 0 ? Text::Format(Language::GetLang("queueSpeedUp_2"), saved, TimeText(free))
                             : Text::Format(Language::GetLang("queueSpeedUp_3"), saved));
  });
}

void QueueSpeedUpPanel::SecUpdate() {
  if (!queue || queue->GetEndTime() < 1) {
    // Taken out of the field before closing, so the action can run only once. It is dropped if the
    // queue itself no longer exists.
    Action done = std::exchange(SuccessCallBack, nullptr);
    CloseSelf();
    if (done && queue) done();
    return;
  }
  SliderTime->SetValue(queue->GetProcess());
  LabTime->SetText(TimeText(queue->GetEndTime()));
  LabGold->SetText(NumberUtils::GetNumberFormatComma(queue->GetCost()));
  // Free when the real end time is used up although the queue still runs; both buttons then send
  // the free request.
  isFree = queue->GetRealEndTime() < 1;
  LabGold->object->InParents<Button>()->SetActive(!isFree);  // nobody pays for what is free
  LabBtnUse->SetText(Language::GetLang(isFree ? "buildingUpgrade_4" : "queueSpeedUp_4"));
  BtnUse->SetUsable(isFree || !loopData.empty());
  UpdateBundleTime();
}

// The queue's update, which tells that it worked, closes the panel.
void QueueSpeedUpPanel::BtnInstantClick() {
  if (!queue) return;
  if (isFree) return UserQueue::instance().FreeRequest(queue->qid);
  // Only the id is captured, so the action doesn't depend on the panel or the queue still being
  // there.
  GoldPrices::SpendGold([id = queue->qid] { UserQueue::instance().SpeedUpRequestByGold(id); },
                        queue->GetCost());
}

void QueueSpeedUpPanel::BtnUseClick() {
  if (!queue) return;
  if (isFree) return UserQueue::instance().FreeRequest(queue->qid);
  // Two items of 3600 seconds on a queue with 6600 left waste 600, so the player is asked about 10
  // minutes. With 6900 left the waste is exactly 300, and they are used unasked.
  int wasted = useItemCount * useItem.Value - queue->GetEndTime();
  if (wasted <= NEED_CONFIRM_TIME) return Send();
  ConfirmPanel::OpenConfirmPanel(
      [panel = Ref<QueueSpeedUpPanel>(this)] {
        if (panel) panel->Send();
      },
      Language::GetLang("corfirm_1"), Text::Format(Language::GetLang("queueSpeedUp_5"), wasted / 60));
}

void QueueSpeedUpPanel::Send() {
  // Checked again, as the queue may have ended while the question was open.
  if (!queue) return;
  if (useItem.Type != SpeedUpItemData::Artifact) {
    // An id of 0 means that nothing is chosen.
    if (useItem.Id != 0) UserQueue::instance().SpeedUpRequestByItem(queue->qid, useItem.Id, useItemCount);
    return;
  }
  pb::ArtifactSkillReqMsg request;
  request.set_artifactid(useItem.Id);
  request.set_queueid(queue->qid);
  // An artifact is used through its own request, without a count, and the panel refreshes itself
  // on the reply.
  Ask(this, ProtoDef::ARTIFACT_SKILL_INFO, request, {}, [this](int) { OnQueueUpdate(); });
}

void QueueSpeedUpPanel::RefreshBundle() {
  bundle = queue && SwitchServerData::instance().GetSwitchBool(kBundleSwitch)
               ? UserPurchase::instance().PackFor(GetBundleType(queue->type))
               : nullptr;
  auto* row = bundle ? ConfigLoader::Row<ConfPurchaseBundle>(bundle->id()) : nullptr;
  topPurchase->SetActive(row != nullptr);
  if (!row) return;

  int64_t seconds = 0;
  int shown = 0;
  for (auto [id, count] : Rewards::GetRewardMsgToDictionary(row->Reward)) {
    SpeedUpItemData item(id);
    // Rewards that don't shorten a queue have no value here and are left out of the sum.
    if (item.Value == 0) continue;
    seconds += int64_t{item.Value} * count;
    // The icon is that of the first speed-up, unless the pack has one for a single kind of queue;
    // the last of those wins.
    if (item.Type == SpeedUpItemData::OneKindOfQueue || shown == 0) shown = id;
  }
  RewardIds::SetIconByID(shown, *Icon);
  LabBundleName->SetText(Language::GetLang(row->Name));
  LabBundleContent->SetText(Text::Format(Language::GetLang("queueSpeedUp_7"),
                                         NumberUtils::GetNumberFormatComma(row->Gold),
                                         NumberUtils::GetNumberFormatComma(seconds / 3600)));
  LabBundleCost->SetText(StorePrices::GetPrice(row->Price));
  UpdateBundleTime();
}

// New offers are asked for once when this one ends.
void QueueSpeedUpPanel::UpdateBundleTime() {
  // A pack without a finish time shows no countdown.
  if (!bundle || bundle->finishtime() < 1) return LabBundleTime->SetText("");
  int left = bundle->finishtime() - TimeUtils::GetCurrentTimeSec();
  LabBundleTime->SetText(TimeText(std::max(left, 0)));
  if (left >= 1) return;
  // Cleared before asking, or SecUpdate would ask again every second. The purchase update then
  // brings RefreshBundle to look for another pack.
  bundle = nullptr;
  UserPurchase::instance().GetPurchaseData();
}

void QueueSpeedUpPanel::BtnBundleClick() {
  if (bundle) UIManager::Open(RecommendedPack{bundle->id()});
}
