/*
 * Builds the training ground out of simple solids and puts a bubble over it. The bubble asks for
 * the trainings as long as none are known, then SecUpdate keeps looking at them in the shared
 * DailyChallengeManage and lets the button tremble while one has a chest. A click opens the panel
 * or tells which castle level is needed.
 */
#include "features/events/training/DailyChallengeTip.h"

#include "core/GameUtils.h"
#include "core/MsgDef.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/models/Solids.h"
#include "features/events/training/DailyChallengeManage.h"
#include "features/tutorial/NoviceGuid.h"
#include "player/SwitchServerData.h"
#include "ui/Refresher.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(DailyChallenge)
REGISTER_COMPONENT(DailyChallengeTip)

using namespace paint;

namespace {

// The bubble is taken from the pool and destroyed under this same name.
constexpr char kTips[] = "DailyChallengeTip";

void Ground(Solids& s) {
  // The side at z = -3.4 is fenced in two parts that leave a gap from x = -1.2 to 1.2, the
  // entrance.
  constexpr float kEdge = 3.4f, kEntrance = 1.2f;
  s.Ground({0, 0.02f, 0}, 7, 7, Color::Rgb(0xCBB083));
  s.Fence({-kEdge, 0, kEdge}, {kEdge, 0, kEdge}, Timber)
      .Fence({-kEdge, 0, -kEdge}, {-kEdge, 0, kEdge}, Timber);
  s.Fence({kEdge, 0, -kEdge}, {kEdge, 0, kEdge}, Timber)
      .Fence({-kEdge, 0, -kEdge}, {-kEntrance, 0, -kEdge}, Timber);
  s.Fence({kEntrance, 0, -kEdge}, {kEdge, 0, -kEdge}, Timber);
}

void Equipment(Solids& s) {
  for (float x : {-1.9f, 0.0f, 1.9f}) {  // targets of straw
    s.Block({x, 0, 2.3f}, {0.12f, 0.7f, 0.12f}, Timber);
    s.Ball({x, 1.15f, 2.3f}, {0.62f, 0.62f, 0.14f}, Cream, 12);
    // Each smaller disc lies a little nearer to the entrance, at z 2.22 and 2.14 before 2.3, so
    // that the larger one doesn't cover it.
    s.Ball({x, 1.15f, 2.22f}, {0.4f, 0.4f, 0.12f}, Tile, 12)
        .Ball({x, 1.15f, 2.14f}, {0.17f, 0.17f, 0.1f}, Gold);
  }
  s.Crates({-2.3f, 0, -1.6f}).Barrel({-2.4f, 0, -0.2f}).Barrel({-1.7f, 0, -0.5f});
}

}  // namespace

void DailyChallenge::OnCreate() {
  Solids ground(4), equipment(5);
  Ground(ground);
  Equipment(equipment);
  for (Solids* solids : {&ground, &equipment}) {
    SceneObject::Create("part", object)->Add<MeshRenderer>()->SetMesh(solids->Finish());
  }
}

void DailyChallenge::OnStart() {
  constexpr int kSwitch = 15;
  // With the switch off the ground is still built, but has no bubble.
  if (!SwitchServerData::instance().GetSwitchBool(kSwitch)) return;
  BaseItemByPool::GetItem<DailyChallengeTip>(
      kTips, [this](DailyChallengeTip* tip) { tip->Init(object, {}); }, false);
}

void DailyChallenge::OnDestroy() {
  BaseItemByPool::DestoryAll(kTips);
}

void DailyChallengeTip::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_CASTE_UPDATE}, &DailyChallengeTip::OnBuildUpdate);
  // Called once by hand, as the castle's message may not come for a long time.
  OnBuildUpdate();
}

void DailyChallengeTip::OnBuildUpdate() {
  DailyChallengeManage& manager = DailyChallengeManage::instance();
  // Once trainings are known, further messages cause no request.
  if (manager.AllTrainInfo.empty() && DailyChallengeManage::IsDailyOpen()) manager.Daily_GetInfo();
}

void DailyChallengeTip::SecUpdate() {
  BtnGet->SetActive(!NoviceGuid::IsRunning());
  OnRecvTrainInfoUpdate();
}

void DailyChallengeTip::OnRecvTrainInfoUpdate() {
  auto& trainings = DailyChallengeManage::instance().AllTrainInfo;
  const bool hasBox =
      std::ranges::any_of(trainings, [](const auto& training) { return training.second.HasBox(); });
  if (!hasBox) return resSeq.Kill();
  // Started only when it isn't running, or each call would begin the motion anew.
  if (!resSeq.IsPlaying()) resSeq = GameUtils::ShakingTr(*BtnGet);
}

void DailyChallengeTip::BtnClick() {
  // 0 means that the castle is high enough.
  if (const int level = DailyChallengeManage::CastleLevelNeeded()) return UIManager::Tell("bag_tip_2", level);
  UIManager::instance().OpenUI(UIConst::dailyChallengePanel);
}
