/*
 * Keeps the tip over one building in step with the building's queue. Init ties a pooled tip to a
 * building and its view and subscribes to the building's events; InPool undoes this before the tip
 * is used again. In between, SecUpdate fetches the queue anew and fills the bar and its bubbles
 * from it, and the derived tips run it first, then set their own icons from the same m_QueueMsg.
 * Taps only send requests or open panels, while ReapResource shows a harvest when the building
 * reports one.
 */
#include "city/tips/BuildingTips.h"

#include "city/BuildingKinds.h"
#include "city/CityManager.h"
#include "city/view/BaseUIBuilding.h"
#include "core/AudioManager.h"
#include "core/GameUtils.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/RewardIds.h"
#include "engine/widgets/Button.h"
#include "player/PlayerInfo.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "player/rewards/ResFly.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(BuildingTips)

namespace {

// How a gain of each resource looks and sounds.
struct Gain {
  int resource;
  Color color;
  const char* sound;
};
constexpr Gain kGains[] = {{RewardIds::FOOD, Color::Rgb(0xF6E145), AudioManager::collect_food},
                           {RewardIds::WOOD, Color::Rgb(0xD9A55B), AudioManager::collect_wood},
                           {RewardIds::STONE, Color::Rgb(0xDED3B9), AudioManager::collect_stood},
                           {RewardIds::ORE, Color::Rgb(0xD9D4D4), AudioManager::collect_ori}};
// Used for a resource that isn't in the list above.
constexpr Gain kOtherGain{0, {0, 1, 0}, ""};

// Looks the queue up again at the tap instead of using the one from the last update, and does
// nothing if it has ended. The request is a member pointer, so both bubbles share this check.
void RequestFor(const BaseBuilding* building, void (UserQueue::*request)(int)) {
  UserQueue& queues = UserQueue::instance();
  if (UserQueueMsg* queue = queues.GetUserQueueMsgByBaseBuilding(building)) (queues.*request)(queue->qid);
}

}  // namespace

void BuildingTips::OnCreate() {
  commonQueue->freeTips->Get<Button>()->onClick.Add(this, &BuildingTips::BtnFreeClick);
  commonQueue->AllianceHelpRequest->Get<Button>()->onClick.Add(this,
                                                               &BuildingTips::BtnAllianceHelpRequestClick);
}

void BuildingTips::Init(SceneObject* target, const Value& building) {
  m_BaseBuild = building.As<BaseBuilding>();
  mUIBase = target ? target->Get<BaseUIBuilding>() : nullptr;
  BaseItem_3D::Init(target, nullptr);
  // Without a building there is nothing to subscribe to or to show; the later methods check for
  // this too.
  if (!m_BaseBuild) return;
  m_BaseBuild->DataUpdate.Add(this, &BuildingTips::DataUpdate);
  m_BaseBuild->ReapResource.Add(this, &BuildingTips::ReapResource);
  if (auto* row = m_BaseBuild->BuildData()) {
    // A building more than 6 cells long on either side gets its bar lower. At 7 by 5 the bar sits
    // at -99 and its text at -129; at 6 by 6 they are at -39 and -69. The icon keeps its own x.
    const float below = row->GridX > 6 || row->GridY > 6 ? -99 : -39;
    commonQueue->SliderBar->object->SetLocalPosition({0, below, 0});
    const float x = commonQueue->SliderIcon->LocalPosition().x;
    commonQueue->SliderIcon->SetLocalPosition({x, below, 0});
    constexpr float kUnderBar = 30;
    commonQueue->LabBarDes->object->SetLocalPosition({0, below - kUnderBar, 0});
  }
  SecUpdate();
}

void BuildingTips::InPool() {
  // Must mirror the subscriptions in Init, or the old building would go on calling a tip that has
  // moved to another one. It comes before m_BaseBuild is cleared, as the events are reached
  // through it.
  if (m_BaseBuild) {
    m_BaseBuild->DataUpdate.Remove(this, &BuildingTips::DataUpdate);
    m_BaseBuild->ReapResource.Remove(this, &BuildingTips::ReapResource);
  }
  m_BaseBuild = nullptr;
  mUIBase = nullptr;
  m_QueueMsg = nullptr;
  BaseItem_3D::InPool();
}

void BuildingTips::OnEnable() {
  // The tip can be enabled before Init has given it a building; SecUpdate would then put it back
  // into the pool.
  if (m_BaseBuild) SecUpdate();
}

void BuildingTips::SecUpdate() {
  // The building is gone, so the tip lets go of everything. Derived tips go on after this returns
  // and must check m_BaseBuild or the view again.
  if (!m_BaseBuild) return InPool();
  m_QueueMsg = UserQueue::instance().GetUserQueueMsgByBaseBuilding(m_BaseBuild);
  if (mUIBase) mUIBase->ShowUpLevel();
  ShowQueue();
}

void BuildingTips::ShowQueue() {
  // Hidden at once when the work ends. A derived tip can keep the bar away through ShowsQueue,
  // though the values below are still set while work goes on.
  commonQueue->queueGa->SetActive(IsWorking() && ShowsQueue());
  if (!IsWorking()) return;
  showFreeOrHelp();
  commonQueue->SliderBar->SetValue(Clamp01(m_QueueMsg->GetProcess()));
  commonQueue->LabBarTime->SetText(TimeUtils::GetDDHHMMSS(m_QueueMsg->GetEndTime()));
  commonQueue->LabBarDes->SetText(m_QueueMsg->GetBuildingBarDes());
}

void BuildingTips::showFreeOrHelp() {
  // Finishing for free comes before asking for help, so the two bubbles never show together. Help
  // also needs an alliance and a helpFlag of 0.
  const bool canShorten = m_QueueMsg->CanHelp(), isFree = canShorten && m_QueueMsg->IsShowFreeBtn();
  commonQueue->freeTips->SetActive(isFree);
  commonQueue->AllianceHelpRequest->SetActive(canShorten && !isFree && PlayerInfo::HasAlliance() &&
                                              m_QueueMsg->helpFlag == 0);
}

SceneObject* BuildingTips::Offer() const {
  for (SceneObject* bubble : {commonQueue->freeTips, commonQueue->AllianceHelpRequest}) {
    if (bubble->IsActiveSelf()) return bubble;
  }
  return nullptr;
}

void BuildingTips::Call(SceneObject* icon, bool isShown) {
  icon->SetActive(isShown);
  // Called again with every update, so a shake that is still playing is left alone; otherwise it
  // would start over each second.
  if (isShown && !resSeq.IsPlaying()) {
    resSeq = GameUtils::ShakingTr(*icon);
  } else if (!isShown) {
    resSeq.Kill();
  }
}

// ---- taps

void BuildingTips::BtnFreeClick() {
  RequestFor(m_BaseBuild, &UserQueue::FreeRequest);
}

void BuildingTips::BtnAllianceHelpRequestClick() {
  RequestFor(m_BaseBuild, &UserQueue::AllianceHelpRequest);
}

void BuildingTips::BtnWoundedArmyClick() {
  UIManager::instance().OpenUI(UIConst::hospitalPanel);
}

void BuildingTips::OpenResearch() {
  UIManager::instance().OpenUI(UIConst::sciencePanel);
}

void BuildingTips::OpenWallPanel() {
  UIManager::Open(UIConst::wallPanel, m_BaseBuild.Get());
}

void BuildingTips::GetHealArmy() {
  UserResource::instance().GetHealArmyRequest();
}

void BuildingTips::GetResourceOrArmy() {
  if (dynamic_cast<ArmyBuilding*>(m_BaseBuild.Get())) {
    // Found by the army this building trains, not by the building. Without such a queue there is
    // nothing to collect, and neither sound nor flight is played.
    UserQueueMsg* queue =
        UserQueue::instance().GetUserQueueMsgByTargetId(CityManager::GetBuildTrainArmys(m_BaseBuild));
    if (!queue) return;
    // Copied before the request, so that nothing after it reads the queue.
    const auto army = static_cast<int>(queue->targetId);
    UserResource::instance().GetTrainArmy(army);
    AudioManager::instance().PlayEffect(AudioManager::train_end);
    ResFly::Fly(ResFly::Power, 1, object, army, -1);
  } else if (auto* producer = dynamic_cast<ResourceBuilding*>(m_BaseBuild.Get())) {
    // Asks by type of resource. The sound and the flight are not started here but in ReapResource,
    // when the building reports an amount.
    UserResource::instance().GetResType(producer->ResType());
  }
}

// ---- what was collected

void BuildingTips::ReapResource(int64_t amount) {
  auto* producer = dynamic_cast<ResourceBuilding*>(m_BaseBuild.Get());
  // An amount below 1 is no harvest: the producer isn't put to rest, and nothing flies or sounds.
  if (!producer || amount < 1) return;
  producer->Rest();
  const int resource = producer->ResType();
  // Stays at the fallback unless the loop finds the resource, so gain is never null.
  const Gain* gain = &kOtherGain;
  for (const Gain& known : kGains) {
    if (known.resource == resource) gain = &known;
  }
  ResFly::Fly(resource, amount, object, -1, -1);
  AudioManager::instance().PlayEffect(gain->sound);
  UIManager::instance().OpenUI(UIConst::uiLogPanel,
                               {Concat("+", NumberUtils::GetNumberFormatKMBT(amount)), object, gain->color});
}
