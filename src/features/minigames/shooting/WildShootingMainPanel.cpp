/*
 * Runs a duel from its opening to the result panel. Holding the prepare button starts a thumb
 * along a bar, and letting go judges where it stands. A miss goes straight to the defeat; a good
 * stop leads to the aim, where a swinging sight locks on to the head and the shot wins. Most steps
 * are routines, and each turn of events calls StopRoutines before it starts the next, so old waits
 * can't interfere. InitData resets the state, for the first try and for each restart.
 */
#include "features/minigames/shooting/WildShootingMainPanel.h"

#include "core/AudioManager.h"
#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "engine/drawing/Particles.h"
#include "engine/scene/Time.h"
#include "engine/text/Text.h"
#include "engine/values/Random.h"
#include "features/minigames/shooting/WildShootingConfirmPanel.h"
#include "features/minigames/shooting/WildShootingManager.h"
#include "features/minigames/shooting/WildShootingScene.h"
#include "scripts/LuaManager.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(WildShootingMainPanel)

namespace {

constexpr float kBar = 791;  // as drawn
constexpr int kBoss = 2;

int Chance(int from, int to) {
  // The upper end is left out, so Chance(0, 2) gives 0 or 1. Equal or reversed ends give from.
  return to > from ? Random::Shared().Int(from, to) : from;
}

// Two numbers; zeros where there are fewer.
std::pair<int, int> Range(std::string_view parameter) {
  std::vector<int> numbers = Parameters::Ints(parameter);
  numbers.resize(2);
  return {numbers[0], numbers[1]};
}

void Sound(const char* name) {
  AudioManager::instance().PlayEffect(name);
}

}  // namespace

// ---- how it begins

Duel Duel::From(const Args& args) {
  auto* monster = args[0].As<MonsterBuilding>();
  // Without a building, the three arguments are read as x, y and the monster's row.
  if (!monster)
    return {static_cast<int>(args[0].ToInt()), static_cast<int>(args[1].ToInt()),
            static_cast<int>(args[2].ToInt())};
  const Cell cell = MapUtil::GetPointByPointId(monster->pos);
  return {cell.x, cell.y, monster->monsterId};
}

void Duel::Begin() const {
  // A script that defines this function takes over the whole opening; nothing below runs then.
  if (LuaManager::Has("AddMonsterData")) {
    ScriptTable data = LuaManager::Env().NewTable(), monster = LuaManager::Env().NewTable();
    monster.Set("monsterConfigId", monsterConfigId);
    monster.Set("x", x);
    monster.Set("y", y);
    // The script receives the key spelt like this, so a change here needs the same change there.
    data.Set("monsterBuildinng", monster);
    return LuaManager::Call("AddMonsterData", data);
  }
  auto* row = ConfigLoader::Row<ConfCowboyShoot>(monsterConfigId);
  // The models come before the panel, which sets the scene walking as soon as it is shown.
  if (WildShootingScene* scene = WildShootingScene::instance) {
    scene->AddSelfModel("gunman");
    scene->AddMonsterModel(row ? std::string(row->Res) : "");
  }
  UIManager::Open(*this);
}

void Duel::Restart() {
  if (LuaManager::Has("WildShootingRestart")) return LuaManager::Call("WildShootingRestart");
  if (auto* open = UIManager::instance().Get<WildShootingMainPanel>(panel)) open->InitData();
}

void WildShootingMainPanel::OnCreate() {
  if (auto* touch = prepareBtn->InChildren<Collider>(true))
    touch->onCancel.Add(this, &WildShootingMainPanel::OnTouchLost);
}

void WildShootingMainPanel::Show(const Duel& next) {
  duel = next;
  monsterData = ConfigLoader::Row<ConfCowboyShoot>(duel.monsterConfigId);
  // The rest of the class uses the row and the scene mostly unchecked and relies on this test.
  if (!monsterData || !WildShootingScene::instance) return CloseSelf();
  AudioManager::instance().PlayBG(AudioManager::wildShootingAudio12);
  AudioManager::instance().PlayLoopEffect(AudioManager::wildShootingAudio11);
  monsterName->SetText(Language::GetLang(monsterData->Name));
  InitData();
}

void WildShootingMainPanel::OnDisable() {
  // Here and not in CloseSelf, so the loop also ends when the panel is disabled in another way.
  AudioManager::instance().StopLoopEffect(AudioManager::wildShootingAudio11);
}

// Nothing is told to the server: a duel that isn't fought to its end hasn't taken place.
void WildShootingMainPanel::CloseSelf() {
  PanelWith::CloseSelf();
  WildShootingManager::BackToCity();
}

void WildShootingMainPanel::InitData() {
  // First of all, or a routine from the last try could still switch parts on after the reset.
  StopRoutines();
  turning.Kill();
  up = false;
  canChangeSightBead = true;
  // The sight starts at the top of its swing and, with up false, moves down first.
  range = newPosY = static_cast<float>(monsterData->ShootRange);
  WildShootingScene::instance->MoveCamera();
  WildShootingScene::instance->PlayWalk();
  isPressing = false;
  prepareType = prepareWait;
  for (SceneObject* part : {sliderRoot, prepareBtn}) part->SetActive(true);
  for (SceneObject* part : {perfectEffect, goodEffect, missEffect, deathRed, fightEffect->object, shootingBtn,
                            sightBead, paoPao, thumbNovice, sightBeadNocice}) {
    part->SetActive(false);
  }
  thumb->SetLocalPosition({});
  SetSliderSprite();
  // After StopRoutines above, which would otherwise end it at once.
  if (monsterData->type == kBoss) StartRoutine(ShowPaoPao());
}

// One of his sayings; the last is kept back while there are others.
Routine WildShootingMainPanel::ShowPaoPao() {
  const auto sayings = Text::Split(monsterData->Plot, ',');
  if (sayings.empty()) co_return;
  // With three sayings this draws index 0 or 1; with one, Chance gets equal ends and returns 0.
  paoPaoText->SetText(Language::GetLang(sayings[Chance(0, static_cast<int>(sayings.size()) - 1)]));
  co_await ShowWhile(paoPao, 2);
}

Routine WildShootingMainPanel::ShowWhile(SceneObject* part, float seconds) {
  part->SetActive(true);
  co_await Seconds(seconds);
  part->SetActive(false);
}

// ---- the bar

void WildShootingMainPanel::SetSliderSprite() {
  // At least 1, because positions are divided by it.
  allLong = std::max(1.0f, Parameters::Float("CowBoyShootLong", 1));
  const auto [first, last] = Range("CowBoyShootLongInitial");
  const int start = Chance(first, last);
  const auto good = Range("CowBoyShootLongGood"), perfect = Range("CowBoyShootLongPerfect");
  // Both pairs count from start. With start 50, good 0 and 30, perfect 10 and 20, the zones run 50
  // to 60, 60 to 70 and 70 to 80.
  goodStart1 = start + good.first;
  goodEnd1 = start + perfect.first;
  goodStart2 = start + perfect.second;
  goodEnd2 = start + good.second;
  auto place = [this](Image* zone, int from, int to) {
    constexpr float kRaised = -0.19f;
    // Drawn length of one unit: a bar of 100 units gives 7.91, so a zone from 60 to 70 sits at
    // 474.6 and is 79 wide.
    const float unit = kBar / allLong;
    zone->object->SetLocalPosition({unit * static_cast<float>(from), kRaised, 0});
    zone->SetWidth(static_cast<int>(unit * static_cast<float>(to - from)));
  };
  place(good1, goodStart1, goodEnd1);
  place(prefect, goodEnd1, goodStart2);
  place(good2, goodStart2, goodEnd2);
}

void WildShootingMainPanel::OnPressPrepareBtn() {
  isPressing = true;
  if (prepareType == prepareWait) pressStartTime = Time::Now();
}

void WildShootingMainPanel::OnReleasePrepareBtn() {
  isPressing = false;
  // A tap shorter than the hold never reaches prepareSelect, so letting go then has no effect.
  if (prepareType == prepareSelect) JudgeBar();
}

void WildShootingMainPanel::OnFrame() {
  constexpr double kHold = 0.3;
  PanelWith::OnFrame();
  if (isPressing && prepareType == prepareWait && Time::Now() - pressStartTime > kHold) StartBar();
}

void WildShootingMainPanel::StartBar() {
  // Set first, since OnFrame would otherwise start the bar again on the next frame.
  prepareType = prepareSelect;
  fightEffect->SetActive(true);
  fightEffect->Play();
  StartRoutine(GuldChangeSliderValue());
  Sound(AudioManager::wildShootingAudio1);
}

// Ever faster, and never beyond the middle of the perfect zone: who holds on to the end is rewarded.
Routine WildShootingMainPanel::GuldChangeSliderValue() {
  // In units of the bar, while middle below is in drawn ones. Zones 60 to 70 on a bar of 100 give
  // a stop of 65 and a middle of 474.6 + 39 = 513.6.
  const int stop = (goodEnd1 + goodStart2) / 2;
  const float middle = prefect->object->LocalPosition().x + static_cast<float>(prefect->Width() / 2);
  float seconds = 0, run = 0;
  while (run < static_cast<float>(stop)) {
    seconds += Time::Frame();
    // Constant acceleration: Speed 20 and SpeedAdd 40 have covered 20 + 20 = 40 units after one
    // second.
    run = monsterData->Speed * seconds + monsterData->SpeedAdd * seconds * seconds * 0.5f;
    const float x = run * kBar / allLong;
    thumb->SetLocalPosition({std::min(x, middle), 0, 0});
    // Widths are cut to whole numbers, so the middle can come slightly before stop; the thumb is
    // already held there by the min above.
    if (x > middle) break;
    co_await NextFrame();
  }
  co_await ShowWhile(thumbNovice, 2);
}

void WildShootingMainPanel::JudgeBar() {
  paoPao->SetActive(false);
  thumbNovice->SetActive(false);
  StopRoutines();
  // Back from drawn length to units, undoing StartBar's routine: 513.6 on a bar of 100 is 64.9.
  // The thumb has stopped by now, as its routine has ended.
  const float at = thumb->LocalPosition().x * allLong / kBar;
  auto isWithin = [&](int from, int to) {
    // The bounds themselves don't count, so a thumb still at 0 misses even where the good zone
    // starts at 0.
    return at < allLong && static_cast<float>(from) < at && at < static_cast<float>(to);
  };
  prepareSuccess = isWithin(goodStart1, goodEnd2);
  prepareIsPerfect = prepareSuccess && isWithin(goodEnd1, goodStart2);
  // Only firing sets these, so a failed bar can't inherit a win from the try before.
  shootingSuccess = shootingPerfect = false;
  StartRoutine(prepareSuccess ? PrepareSuccess() : ShowSuccessOrFailure());
}

// It pops up, and fades by itself.
void WildShootingMainPanel::ShowFeedback(SceneObject* feedback) {
  constexpr float kGrows = 0.12f, kStays = 0.5f;
  for (SceneObject* other : {perfectEffect, goodEffect, missEffect}) other->SetActive(other == feedback);
  feedback->SetLocalScale({0.4f, 0.4f, 1});
  Tween::Scale(feedback, 1, kGrows).With(Ease::OutBack).Play();
  // If StopRoutines cuts this wait short, the effect stays on until the next feedback or InitData
  // hides it.
  StartRoutine(ShowWhile(feedback, kStays));
}

Routine WildShootingMainPanel::PrepareSuccess() {
  Sound(prepareIsPerfect ? AudioManager::wildShootingAudio5 : AudioManager::wildShootingAudio4);
  ShowFeedback(prepareIsPerfect ? perfectEffect : goodEffect);
  if (WildShootingScene::instance) WildShootingScene::instance->PlayAttack();
  co_await Seconds(0.1f);
  sliderRoot->SetActive(false);
  prepareBtn->SetActive(false);
  // Awaited and not started apart, so the aim belongs to the same chain that StopRoutines ends.
  co_await ShowSightBead();
}

// ---- the aim

Routine WildShootingMainPanel::ShowSightBead() {
  constexpr float kCameraMoves = 1.1f;
  canChangeSightBead = true;
  WildShootingScene::instance->ChangeToFarCamera();
  // The sight is placed through the scene's camera, so the camera has to arrive first; placed
  // sooner, it would be off the head.
  co_await Seconds(kCameraMoves);
  shootingBtn->SetActive(true);
  sightBead->SetActive(true);
  PlaceSight();
  SetRotate();
  co_await CircleChange();
}

// Over the monster's head.
void WildShootingMainPanel::PlaceSight() {
  const Camera* scene = Camera::Main();
  if (!scene || !WildShootingScene::instance) return;
  // From the scene to the screen, from there into the UI camera's world, then into the frame of
  // the sight's parent. Depth is dropped, as the UI lies flat.
  const Vector3 head = scene->WorldToScreen(WildShootingScene::instance->GetMonsterHeadPostion());
  const Vector3 place = UIManager::instance().Camera_2D().ScreenToWorld({head.x, head.y, 0});
  const Vector3 local = sightBeadRoot->Parent()->ToLocal(place);
  sightBeadRoot->SetLocalPosition({local.x, local.y, 0});
}

void WildShootingMainPanel::OnLateFrame() {
  // The sight is active only while aiming, and the flag falls once it has locked on.
  if (sightBead->IsActive() && canChangeSightBead) ChangeSightBead();
}

// It swings from above the head to below it and back, and locks on in passing.
void WildShootingMainPanel::ChangeSightBead() {
  constexpr float kNear = 5;
  // A full range each second: with a range of 200 it passes the middle after one second and
  // reaches the bottom after two.
  newPosY += up ? range * Time::Frame() : -range * Time::Frame();
  if (newPosY > range) up = false;
  if (newPosY < -range) up = true;
  sightBead->SetLocalPosition({0, newPosY, 0});

  const Camera* scene = Camera::Main();
  // The ray is cast only within 5 of the middle, which spares the other frames the test.
  if (!scene || std::abs(newPosY) >= kNear) return;
  const Vector2 screen(UIManager::instance().Camera_2D().WorldToScreen(sightBead->Position()));
  const auto hit = Physics::Raycast(scene->ScreenRay(screen));
  // Another collider in front of the head, or none, lets the swing go on to its next pass.
  if (!hit || hit->Tag() != "WildShootingHead") return;
  // This one flag ends the swing, the countdown in CircleChange and the turning in SetRotate.
  canChangeSightBead = false;
  turning.Kill();
  Sound(AudioManager::wildShootingAudio13);
  StartRoutine(ShowWhile(sightBeadNocice, 2));
}

// The time that is left is a matter of honour alone.
Routine WildShootingMainPanel::CircleChange() {
  // At least 1, since it divides below. When the time runs out only this display stops; the button
  // stays usable.
  const auto most = static_cast<float>(std::max(1, monsterData->ShootTime));
  for (float left = most; left > 0 && canChangeSightBead; co_await NextFrame()) {
    left -= Time::Frame();
    sightBeadCircle->SetFillAmount(left / most);
    lastTimeLb->SetText(
        Text::Format(Language::GetLang("wild_shooting_tips_14"), Text::Format("{0:f2}", left)));
  }
}

// A little to one side or the other each second, until the sight has locked on.
void WildShootingMainPanel::SetRotate() {
  if (!canChangeSightBead) return;
  const Vector3 from = sightBeadCircle->object->LocalEuler();
  // 30 to 59 degrees, with an even chance of either direction.
  const auto step = static_cast<float>(Chance(30, 60) * (Chance(0, 2) ? -1 : 1));
  turning = Tween::RotateEuler(sightBeadCircle->object, from, {0, 0, from.z + step}, 1)
                .With(Ease::Linear)
                .OnComplete([this] { SetRotate(); })
                .Play();
}

// Whoever fires hits.
void WildShootingMainPanel::ShootingBtnClick() {
  // The button is hidden as the ending begins, so a second tap doesn't start it twice.
  if (!shootingBtn->IsActive()) return;
  paoPao->SetActive(false);
  sightBeadNocice->SetActive(false);
  StopRoutines();
  turning.Kill();
  // Firing overrides the bar's verdict as well: a merely good stop counts as perfect from here on.
  prepareSuccess = prepareIsPerfect = shootingSuccess = shootingPerfect = true;
  ShowFeedback(perfectEffect);
  StartRoutine(ShowSuccessOrFailure());
}

// ---- the end

Routine WildShootingMainPanel::ShowSuccessOrFailure() {
  constexpr float kVictory = 4.4f, kDefeat = 2;
  for (SceneObject* part : {sliderRoot, prepareBtn, sightBead, shootingBtn}) part->SetActive(false);
  WildShootingScene& scene = *WildShootingScene::instance;
  scene.PlayWalkEnd();
  // A failed bar comes here with both flags false, a shot with both true.
  const bool isWon = prepareSuccess && shootingSuccess;
  if (isWon) {
    scene.ShootingSuccess(shootingPerfect && prepareIsPerfect, shootingPerfect);
    co_await Seconds(kVictory);
    // Sent before the result panel opens, and only for a win; a defeat reports nothing.
    WildShootingManager::SendShootingResult(duel.x, duel.y, true);
  } else {
    ShowFeedback(missEffect);
    scene.ChangeToNearCamera();
    scene.ShootingFailure();
    // Runs beside the wait: the red appears after 1.05 of the 2 seconds, so it shows for about one
    // before the result opens.
    StartRoutine(ShowRed());
    co_await Seconds(kDefeat);
  }
  UIManager::Open(DuelResult{monsterData->Id, isWon});
}

Routine WildShootingMainPanel::ShowRed() {
  co_await Seconds(1.05f);
  // Stays on until InitData hides it for the next try.
  deathRed->SetActive(true);
}
