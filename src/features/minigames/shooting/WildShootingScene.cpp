/*
 * Stages a duel with state tables for the camera, the paths of the two figures and the flight of a
 * perfect bullet. Both figures have to be loaded before they walk or fire, and HasBoth guards
 * those entries. PlayWalk moves the roots while the figures play their own steps; Arrive ends
 * both, at the end of the path or when the camera changes. The endings are routines whose waits
 * fit the animations, and each success passes through ExchangeFire before the hit is shown.
 */
#include "features/minigames/shooting/WildShootingScene.h"

#include <cmath>

#include "core/AudioManager.h"
#include "data/bundles/FigureAsset.h"
#include "engine/drawing/Effects.h"
#include "engine/motion/Tween.h"

REGISTER_COMPONENT(WildShootingScene)

namespace {

using Model = WildShootingMonsterModel;

// The camera looks along the street from behind the gunman; he comes from -z. Both walk until they are ten
// steps apart, and the first shot keeps pace with him.
constexpr std::string_view kCamera = R"(
<States start="dj_xiangji_03">
  <State name="dj_xiangji_03" length="8">
    <Key node="" at="0" position="2.6,5.2,-23" rotation="11,-5,0"/>
    <Key node="" at="2.4" position="1.5,2.1,-16.4" rotation="3,-4,0"/>
    <Key node="" at="8" position="1.35,1.75,-8.2" rotation="2,-7,0"/>
  </State>
  <State name="dj_xiangji_01" length="1.1">
    <Key node="" at="0" position="1.35,1.75,-8.2" rotation="2,-7,0"/>
    <Key node="" at="1" position="0.95,1.6,-5.2" rotation="1,-6,0"/>
  </State>
  <State name="dj_xiangji_02" length="6">
    <Key node="" at="0" position="4,1.3,-7" rotation="0,-41,0"/>
    <Key node="" at="6" position="3.6,1.2,-6.2" rotation="0,-41,0"/>
  </State>
  <State name="hit" length="6">
    <Key node="" at="0" position="2.7,1.1,-1" rotation="1,-30,0"/>
    <Key node="" at="6" position="2.2,1.2,0" rotation="2,-30,0"/>
  </State>
</States>)";

constexpr std::string_view kWays = R"(
<States start="wait">
  <State name="wait"/>
  <State name="dj_l" length="8"><Key node="" at="0" position="0,0,9.5"/> <Key node="" at="8"/> <Call at="8" method="Arrive"/></State>
  <State name="dj_r" length="8"><Key node="" at="0" position="0,0,-9.5"/> <Key node="" at="8"/></State>
</States>)";

// Around the bullet, which flies along z.
constexpr std::string_view kCloseUp = R"(
<States start="dj_04">
  <State name="dj_04" length="0.68">
    <Key node="eye" at="0" position="-0.55,0.1,-0.3" rotation="6,50,0"/>
    <Key node="eye" at="0.68" position="-0.16,0.12,-1.1" rotation="4,7,0"/>
    <Key node="bullet" at="0" rotation="0,0,0"/> <Key node="bullet" at="0.68" rotation="0,0,300"/>
  </State>
</States>)";

constexpr float kWide = 34;  // degrees

// Faults in a table are logged, and whatever could be read is set all the same.
void Set(Animator& animator, std::string_view states) {
  std::vector<std::string> faults;
  animator.SetStates(AnimationSet::Read(states, "duel", faults));
  for (const std::string& fault : faults) Log::Error(fault);
}

void Sound(const char* name) {
  AudioManager::instance().PlayEffect(name);
}

// The effects of the monster are missing until one has been loaded, so null is let through.
void Start(Particles* effect) {
  if (!effect) return;
  effect->SetActive(true);
  effect->Play();
}

}  // namespace

void WildShootingScene::OnCreate() {
  SideScene::OnCreate();
  instance = this;
  // The animators need their states before any method here plays one by name.
  Set(*cameraAnimator, kCamera);
  Set(*modelMonsterAnimation, kWays);
  Set(*selfMonsterAnimation, kWays);
  Set(*monsterprefectDeath, kCloseUp);
}

// Narrow screens see as much from side to side as wide ones.
void WildShootingScene::OnFrame() {
  constexpr float kUsual = 16.0f / 9;
  // At 16:9 and wider this is 1 and the angle stays. At 4:3 it is 1.33, so 34 degrees become about
  // 44: the tangent of the half angle is scaled, not the angle itself.
  const float higher = std::max(1.0f, kUsual / MCamera->Aspect());
  MCamera->fieldOfView = 2 * std::atan(std::tan(fieldOfView * kDegree / 2) * higher) / kDegree;
}

void WildShootingScene::Look(const char* shot, float wide, float seconds) {
  cameraAnimator->PlayFrom(shot, 0);
  // A change still running would go on writing fieldOfView against the new one.
  zoom.Kill();
  zoom = Tween::Number<float>(this, fieldOfView, wide, seconds, [this](float value) {
           fieldOfView = value;
         }).Play();
}

// ---- the two

void WildShootingScene::LoadMondel(const std::string& name, SceneObject* root, Ref<Model>& model) {
  if (model && model->object->Name() == name) return;
  // The new figure is placed before the old one goes, so a missing asset leaves the old duellist
  // standing.
  SceneObject* figure = FigureAsset::Place(name, root);
  if (!figure) return Log::Error("there is no duellist ", name);
  if (model) model->object->Destroy();
  model = figure->GetOrAdd<Model>();
}

void WildShootingScene::AddMonsterModel(const std::string& name) {
  const Model* before = modelMonster;
  LoadMondel(name, modelMonsterRoot, modelMonster);
  // The same name or a failed load leaves the figure as it was, and its effects with it. Only a
  // new figure needs its own, since they hang on its joints.
  if (!modelMonster || modelMonster == before) return;
  auto effect = [&](const char* asset, SceneObject* at) {
    auto* particles = Effects::Create(asset, at)->Get<Particles>();
    particles->SetActive(false);
    return particles;
  };
  deathEffect = effect("effect_headshot_1", modelMonster->head);
  commonDeathEffect = effect("effect_blood_1", modelMonster->head->Parent());
}

Vector3 WildShootingScene::GetMonsterHeadPostion() const {
  constexpr Vector3 kMiddle{0, 0.26f, 0};  // above the neck
  // The offset is in the head's own space, so the point follows the head as it moves and turns.
  // Without a monster the place of its root has to do.
  return modelMonster ? modelMonster->head->ToWorld(kMiddle) : modelMonsterRoot->Position();
}

// ---- they meet

void WildShootingScene::MoveCamera() {
  Look("dj_xiangji_03", kWide, 0);
}

void WildShootingScene::PlayWalk() {
  if (!HasBoth()) return;
  for (Model* model : {modelSelf.Get(), modelMonster.Get()}) model->Play(Model::dj__walk_R);
  // PlayWalkEnd leaves the speed at 0; without this a second walk would never start.
  for (Animator* way : {modelMonsterAnimation, selfMonsterAnimation}) way->speed = 1;
  modelMonsterAnimation->PlayFrom("dj_l", 0);
  selfMonsterAnimation->PlayFrom("dj_r", 0);
}

void WildShootingScene::PlayWalkEnd() {
  // This halts the paths alone. The figures keep stepping on the spot until Arrive gives them
  // rest.
  for (Animator* way : {modelMonsterAnimation, selfMonsterAnimation}) way->speed = 0;
}

// The change of the camera hides that they haven't walked all the way.
void WildShootingScene::Arrive() {
  modelMonsterAnimation->Play("wait");
  selfMonsterAnimation->Play("wait");
  for (Model* model : {modelSelf.Get(), modelMonster.Get()}) {
    // Whoever already draws, fires or falls isn't disturbed.
    if (model && model->IsWalking()) model->Rest();
  }
}

void WildShootingScene::ChangeToFarCamera() {
  Arrive();
  if (modelMonster) modelMonster->Play(Model::dj_attack1);
  // This shot begins where the walking shot ends, so after a full walk the camera moves on without
  // a jump while the view narrows from 34 to 23 degrees.
  Look("dj_xiangji_01", 23, 1);
}

void WildShootingScene::ChangeToNearCamera() {
  Arrive();
  Look("dj_xiangji_02", kWide, 0);
}

// ---- they fire

void WildShootingScene::PlayAttack() {
  StartRoutine(PlayAttrackAndIdel());
}

Routine WildShootingScene::PlayAttrackAndIdel() {
  if (!HasBoth()) co_return;
  modelSelf->Play(Model::dj_attack1);
  co_await Seconds(1);
  // Checked again, because the gunman may have gone during the second of waiting.
  if (modelSelf) modelSelf->Play(Model::dj__idle);
}

void WildShootingScene::ShootingSuccess(bool perfect, bool shootHead) {
  // A perfect shot goes by its own routine, which shows a hit to the head whatever shootHead says.
  // The routines use both figures without asking, so the check belongs here.
  if (HasBoth()) StartRoutine(perfect ? PrefectDeath() : CommonDeath(shootHead));
}

void WildShootingScene::ShootingFailure() {
  if (HasBoth()) StartRoutine(CommonSelfDeath());
}

Routine WildShootingScene::PlayGunCircleAudio() {
  co_await Seconds(3);
  Sound(AudioManager::wildShootingAudio6);
}

void WildShootingScene::ShowHit(bool shootHead) {
  Look("hit", kWide, 0);
  Start(shootHead ? deathEffect : commonDeathEffect);
  Sound(AudioManager::wildShootingAudio10);
}

// The gunman fires at 0 seconds, the monster at 0.1, and the caller goes on at 1.0 to show what
// came of it.
Routine WildShootingScene::ExchangeFire() {
  ChangeToNearCamera();
  modelSelf->Play(Model::dj_attack);
  co_await Seconds(0.1f);
  modelMonster->Play(Model::dj_attack);
  // Started without waiting: its sound comes 3 seconds later, when this routine has long ended.
  StartRoutine(PlayGunCircleAudio());
  co_await Seconds(0.9f);
  Sound(AudioManager::wildShootingAudio2);
}

// The flight lasts as long as the state "dj_04", 0.68 seconds. A change to one needs the other, or
// the close-up ends before or after the bullet arrives.
Routine WildShootingScene::PrefectDeath() {
  constexpr float kFlight = 0.68f;
  co_await ExchangeFire();
  FollowBullet(kFlight);
  Sound(AudioManager::wildShootingAudio3);
  co_await Seconds(kFlight);
  // The bullet's own camera goes with it, which leaves the view to the shot of the hit.
  monsterprefectDeath->SetActive(false);
  modelMonster->Play(Model::dj__death1);
  ShowHit(true);
}

void WildShootingScene::FollowBullet(float seconds) {
  constexpr float kShort = 0.45f;  // of the head
  const Vector3 from = modelSelf->Muzzle()->Position(), way = GetMonsterHeadPostion() - from;
  SceneObject* bullet = monsterprefectDeath->object;
  bullet->SetPosition(from);
  // Turns the bullet's z axis towards the head, as the keys of the close-up are laid out around a
  // flight along z.
  bullet->SetRotation(Quaternion::LookRotation(way));
  bullet->SetActive(true);
  monsterprefectDeath->PlayFrom("dj_04", 0);
  Start(ziDanEffect);
  // Stops 0.45 short of the head: at a distance of 10 the factor is 0.955, so the bullet travels
  // 9.55.
  Tween::Move(bullet, from + way * (1 - kShort / way.Length()), seconds).With(Ease::Linear).Play();
}

Routine WildShootingScene::CommonDeath(bool shootHead) {
  co_await ExchangeFire();
  modelMonster->Play(Model::dj__death);
  ShowHit(shootHead);
}

Routine WildShootingScene::CommonSelfDeath() {
  modelMonster->Play(Model::dj_attack);
  // The gunman falls a second after the monster fires, together with the sound of the shot.
  co_await Seconds(1);
  Sound(AudioManager::wildShootingAudio2);
  modelSelf->Play(Model::dj__death);
  Sound(AudioManager::wildShootingAudio9);
}
