/*
 * Builds the track, the station and the train from simple solids and runs the train by the
 * countdown to the next gift. Railway makes the scenery and fetches a RailwayTips from the pool,
 * handing it the TrainCar. The tip's SecUpdate compares nextTime with the clock, shows the time or
 * the button and calls the train in; the message that the gift was taken sends it off. TrainCar
 * knows nothing of gifts, just its three places on the line.
 */
#include "city/railway/Railway.h"

#include "core/GameUtils.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/models/Solids.h"
#include "features/events/ActivityManager.h"
#include "features/tutorial/NoviceGuid.h"

REGISTER_COMPONENT(TrainCar)
REGISTER_COMPONENT(RailwayTips)
REGISTER_COMPONENT(Railway)

using namespace paint;

namespace {

constexpr int ANI_TIME = 50;  // seconds before the gift in which the train comes in
constexpr char kTips[] = "RailwayTips";

// The line runs along z; the station is at 0.
constexpr float kFarEnd = 74, kOtherEnd = -52, kJourneySeconds = 14;

SceneObject& Show(SceneObject* parent, const char* name, Solids& solids) {
  SceneObject* shown = SceneObject::Create(name, parent);
  shown->Add<MeshRenderer>()->SetMesh(solids.Finish());
  return *shown;
}

void Track(Solids& s) {
  // From -52 to 74 the length is 126 and the middle 11. Ground and rails are placed by their
  // middle, so both values are needed.
  const float length = kFarEnd - kOtherEnd, middle = (kFarEnd + kOtherEnd) / 2;
  s.Ground({0, 0.02f, middle}, 2.5f, length, Color::Rgb(0xC3B08C));
  for (float z = kOtherEnd; z < kFarEnd; z += 1.3f) s.Block({0, 0.02f, z}, {2, 0.06f, 0.32f}, Timber);
  for (float x : {-0.62f, 0.62f}) s.Block({x, 0.06f, middle}, {0.1f, 0.1f, length}, Iron);
}

void Station(Solids& s) {
  s.Block({2.7f, 0, 0}, {1.8f, 0.3f, 7}, Plank);
  s.House({3, 0.3f, 1.2f}, {1.1f, 1.2f, 2.6f}, Cream, Tile, 0.8f);
  s.Barrel({2.4f, 0.3f, -1.6f}).Crates({2.9f, 0.3f, -2.6f});
}

// The wheels stand 0.75 apart along z, at the same x as the rails: a start of -1.5 with 3 pairs
// gives -1.5, -0.75 and 0.
void Wheels(Solids& s, float z, int pairs) {
  for (int i = 0; i < pairs; ++i) {
    for (float x : {-0.62f, 0.62f}) {
      s.Ball({x, 0.42f, z + 0.75f * static_cast<float>(i)}, {0.08f, 0.28f, 0.28f}, Coal, 8);
    }
  }
}

// The engine in front, towards -z, then its coal and the wagon with the gift.
void Train(Solids& s) {
  Wheels(s, -1.5f, 3);
  s.Block({0, 0.42f, -0.7f}, {1.2f, 0.2f, 2.9f}, Coal);
  for (int i = 0; i < 4; ++i)
    s.Ball({0, 1.0f, -1.7f + 0.45f * static_cast<float>(i)}, {0.46f, 0.46f, 0.42f}, Coal, 9);
  s.Round({0, 1.3f, -1.75f}, 0.16f, 0.55f, Coal, 1.5f).Dome({0, 1.42f, -0.9f}, 0.2f, Gold);
  s.Block({0, 0.62f, 0.35f}, {1.2f, 1.25f, 0.9f}, Tile)
      .Windows(Solids::Left | Solids::Right, 1, 0.6f, 0.45f, 0.4f, Glass);
  s.Block({0, 1.87f, 0.35f}, {1.4f, 0.1f, 1.1f}, Coal);
  Wheels(s, 1.5f, 2);
  s.Block({0, 0.5f, 1.85f}, {1.2f, 0.75f, 1.5f}, DarkWood).Block({0, 1.25f, 1.85f}, {1, 0.15f, 1.3f}, Coal);
  Wheels(s, 3.5f, 3);
  s.Block({0, 0.5f, 4.2f}, {1.2f, 0.25f, 2.6f}, Plank)
      .Crates({-0.1f, 0.75f, 3.6f}, 1.2f)
      .Barrel({0.2f, 0.75f, 4.9f}, 1.2f);
}

}  // namespace

void TrainCar::OnCreate() {
  Solids solids(3);
  Train(solids);
  Show(object, "train", solids);
  // It begins out of the way at the far end, which agrees with isAway being true from the start.
  object->SetLocalPosition({0, 0, kFarEnd});
}

void TrainCar::GoTo(float from, float to) {
  // A journey still running would go on moving the object against the new one, so it is ended
  // first.
  journey.Kill();
  // Tells where the journey leads, not where the train is. IsAway also wants the journey to be
  // over, so a departing train can't be called back halfway.
  isAway = to != 0;
  object->SetLocalPosition({0, 0, from});
  journey = Tween::MoveLocal(object, {0, 0, to}, kJourneySeconds)
                .With(to == 0 ? Ease::OutQuad : Ease::InCubic)
                .Play();
}

void TrainCar::Arrive() {
  // Each arrival starts again from 74, although the last departure ended at -52, so the train runs
  // towards -z both times.
  GoTo(kFarEnd, 0);
}
void TrainCar::Wait() {
  journey.Kill();
  isAway = false;
  object->SetLocalPosition({});
}
void TrainCar::Leave() {
  GoTo(0, kOtherEnd);
}

void Railway::OnCreate() {
  Solids track(1), station(2);
  Track(track);
  Show(object, "track", track).Get<MeshRenderer>()->SetSortingOrder(-70);
  Station(station);
  Show(object, "station", station);
}

void Railway::OnStart() {
  // The tip may be handed over later than this call, so everything it needs is passed inside the
  // callback.
  auto found = [this](RailwayTips* tips) { tips->Init(object, CarAnimation); };
  BaseItemByPool::GetItem<RailwayTips>(kTips, found, false);
}

void Railway::OnDestroy() {
  BaseItemByPool::DestoryAll(kTips);
}

void RailwayTips::Init(SceneObject* target, const Value& data) {
  BaseItem_3D::Init(target, data);
  carAnimation = data.As<TrainCar>();
  nextTime = ActivityManager::OnlineRewardTime();
  // With less than 50 seconds left the train stands in the station at once, without a journey. At
  // 30 seconds it waits; at 200 it stays away until SecUpdate calls it.
  if (carAnimation && nextTime - TimeUtils::GetCurrentTimeSec() < ANI_TIME) carAnimation->Wait();
  SecUpdate();
}

void RailwayTips::OnEnable() {
  Listen(MsgDef::MSG_DAY_COUNT_UPDATE, &RailwayTips::OnRecvDayCountUpdate);
  Listen(MsgDef::MSG_ONLINE_REWARD_GET, &RailwayTips::OnRecvOnlineRewardGet);
}

void RailwayTips::OnRecvDayCountUpdate(const Message&) {
  // The next gift's time is read again here, since nextTime is a copy.
  nextTime = ActivityManager::OnlineRewardTime();
  SecUpdate();
}

void RailwayTips::OnRecvOnlineRewardGet(const Message&) {
  if (carAnimation) carAnimation->Leave();
}

void RailwayTips::SecUpdate() {
  const int left = nextTime - TimeUtils::GetCurrentTimeSec();
  const bool isReady = left < 1;
  const auto* step = NoviceGuid::Current();
  // A current tutorial step decides by its own two settings. Between steps, a running tutorial
  // hides both the time and the button.
  const bool isHidden = step ? step->mainVisible != 1 || step->gradeVisible == 0 : NoviceGuid::IsRunning();
  TrTime->SetActive(!isReady && !isHidden);
  BtnGet->SetActive(isReady && !isHidden);
  if (isHidden) return;
  if (isReady) {
    // Started again once it has ended, but not on each tick, which would throw the motion back to
    // its beginning.
    if (!resSeq.IsPlaying()) resSeq = GameUtils::ShakingTr(*BtnGet);
    return;
  }
  // A new wait has begun, so the button's shaking from the last gift must stop.
  resSeq.Kill();
  LabTime->SetText(TimeUtils::GetDDHHMMSS(left));
  // At or after that moment: a second may pass between two ticks.
  if (left <= ANI_TIME && carAnimation && carAnimation->IsAway()) carAnimation->Arrive();
}

void RailwayTips::BtnClick() {
  ActivityManager::instance().OnlineRewardRequest();
}
