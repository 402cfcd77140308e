/*
 * Plays the opening show as one long clip whose timed calls move the camera, play sounds and let
 * buildings look unfinished. Show loads the asset, copies it under the home map and starts it, or
 * sends a running show on from a given moment. Next halts the clip and calls AniNextCall, which is
 * expected to call Show again. End, or Skip through it, destroys the show, and OnDestroy then
 * undoes what it left behind: sounds, building states and the loaded asset.
 */
#include "city/opening/CityAni_Guid.h"

#include "city/CityManager.h"
#include "city/view/CityCameraController.h"
#include "city/view/HomeMap.h"
#include "core/AudioManager.h"
#include "data/bundles/AssetLoader.h"
#include "engine/script/ScriptClass.h"
#include "engine/values/Log.h"
#include "features/tutorial/NoviceGuid.h"

REGISTER_COMPONENT(CityAni_Guid)
SCRIPT_CLASS(CityAni_Guid, Show)

namespace {

// Settlers come through the gate; then the town rises. Each `Next` leaves room for the tutorial to speak.
constexpr std::string_view kClips = R"(
<States start="wait">
  <State name="wait"/>
  <State name="CityAni" length="14">
    <Call at="0" method="LookAt" number="2"/>
    <Call at="0" method="PlaySound" text="U_063"/>
    <Key node="riders" at="0"/> <Key node="riders" at="5" position="-1.5,0,23"/>
    <Key node="settlers" at="0.5"/> <Key node="settlers" at="5" position="0,0,15"/>
    <Call at="5" method="Next"/>
    <Call at="5.2" method="LookAt" number="1"/>
    <Call at="5.5" method="DisplayBuildingAni" number="1"/>
    <Call at="5.6" method="PlaySoudOnDestroyStop" text="U_006"/>
    <Call at="6.8" method="LookAt" number="4"/>
    <Call at="7" method="DisplayBuildingAni" number="4"/>
    <Call at="7.1" method="PlaySoudOnDestroyStop" text="U_006"/>
    <Call at="8.3" method="LookAt" number="15"/>
    <Call at="8.5" method="DisplayBuildingAni" number="15"/>
    <Call at="8.6" method="PlaySoudOnDestroyStop" text="U_006"/>
    <Call at="10" method="Next"/>
    <Call at="10.2" method="LookAt" number="1"/>
    <Call at="11" method="ResetBuidling"/>
    <Call at="11" method="PlaySound" text="U_004"/>
    <Call at="13" method="Next"/>
    <Call at="13.5" method="End"/>
  </State>
</States>)";

std::shared_ptr<const AnimationSet> Clips() {
  std::vector<std::string> faults;
  // The clips are read at the first call only; later shows share the same set.
  static const std::shared_ptr<const AnimationSet> clips = AnimationSet::Read(kClips, "CityAni", faults);
  return clips;
}

// The record as it is, but for its state. What led to it was told long ago.
void ShowState(BaseBuilding& building, BuildingState state) {
  UserBuildingMsg record = building.Data_Server;
  record.state = state;
  record.op = OP::NONE;
  building.UpdateByServer(record);
}

}  // namespace

void CityAni_Guid::Show(const std::string& name, int qidian, Action next) {
  // A show that has ended may still be referenced here, so the flag is checked too; such a one is
  // not continued.
  if (current && !current->isDestroy) {
    current->AniNextCall = std::move(next);
    return current->Play(name, qidian);
  }
  AudioManager::instance().PlayEffect("GUID_002");
  AssetLoader::LoadAsset<SceneObject>(
      name,
      [name, qidian, next](SceneObject* stored) {
        // Loading may finish after the city scene has gone, so the map is looked up now and not
        // when Show was called.
        HomeMap* map = HomeMap::instance;
        SceneObject* shown = stored && map ? stored->Copy(map->object) : nullptr;
        auto* show = shown ? shown->InChildren<CityAni_Guid>() : nullptr;
        // Without a usable show, the copy and the asset are given back here, since no CityAni_Guid
        // exists whose OnDestroy would do it.
        if (!show) {
          if (shown) shown->Destroy();
          if (stored) AssetLoader::UnloadAsset(name);
          return next ? next() : void();
        }
        // From here on the show answers for the asset: OnDestroy unloads it by this name.
        show->assetName = name;
        show->AniNextCall = next;
        show->Play(name, qidian);
      },
      true);
}

void CityAni_Guid::OnCreate() {
  current = this;
  cityAniMator = object->GetOrAdd<Animator>();
  cityAniMator->SetStates(Clips());
}

void CityAni_Guid::Play(const std::string& name, int qidian) {
  constexpr float kStep = 0.5f;
  // The show's own Animator is among those found; it must be left out, as it runs the clip and not
  // a figure.
  for (auto* figure : object->AllInChildren<Animator>()) {
    if (figure != cityAniMator) figure->Play("walk");
  }
  // Pause has set the speed to 0, so without this a continued show would stand still.
  cityAniMator->speed = 1;
  // A qidian of 11 starts the clip at 0.5 * 11 = 5.5 seconds.
  cityAniMator->PlayFromTime(name, kStep * static_cast<float>(qidian));
}

void CityAni_Guid::Pause() {
  // With no tutorial running nobody would send the show on, so it isn't stopped and plays through
  // its Next calls.
  if (!NoviceGuid::IsRunning()) return;
  cityAniMator->speed = 0;
  for (auto* figure : object->AllInChildren<Animator>()) {
    if (figure != cityAniMator) figure->Play("idle");
  }
}

void CityAni_Guid::Next() {
  if (isDestroy) {
    return Log::Error(
        Concat("cityani[", assetName, "]已经结束了，但是又执行了next方法 是不是设置循环播放了"));
  }
  Pause();
  // Calls a copy, because the callback may call Show, which replaces AniNextCall while it is still
  // running.
  if (Action next = AniNextCall) next();
}

void CityAni_Guid::End() {
  if (isDestroy) return;
  // Set before anything else, so that a second End does nothing, and a Show made from the callback
  // brings in a new show instead of continuing this one.
  isDestroy = true;
  Pause();
  if (CityCameraController* camera = CityCameraController::Instance) camera->ResetPosSize();
  (object->Parent() ? object->Parent() : object)->Destroy();
  if (Action next = AniNextCall) next();
}

void CityAni_Guid::Skip() {
  // End calls whatever is stored here, so it has to be emptied first.
  AniNextCall = nullptr;
  End();
}

// However it ends, the city is left as it is.
void CityAni_Guid::OnDestroy() {
  for (auto& [source, name] : stopList) {
    // The source may have been given another clip since; only the sound that this show started is
    // stopped.
    if (source && source->Clip() && source->Clip()->Name() == name) source->Stop();
  }
  ResetBuidling();
  if (!assetName.empty()) AssetLoader::UnloadAsset(assetName);
}

// ---- sounds

void CityAni_Guid::PlaySound(const std::string& name) {
  if (!name.empty()) AudioManager::instance().PlayEffect(name);
}

void CityAni_Guid::PlaySoudOnDestroyStop(const std::string& name) {
  if (name.empty()) return;
  if (AudioSource* source = AudioManager::instance().PlayEffect(name)) stopList.emplace_back(source, name);
}

void CityAni_Guid::PlayBGM(const std::string& name) {
  if (!name.empty()) AudioManager::instance().PlayBG(name);
}

// ---- buildings

void CityAni_Guid::LookAt(int build) {
  constexpr float kTime = 0.8f;
  BaseBuilding* building = CityManager::instance().GetMaxBuildByType(build);
  CityCameraController* camera = CityCameraController::Instance;
  if (building && camera) camera->MoveToTransCenter(building->GetPos(), false, kTime);
}

void CityAni_Guid::DisplayBuildingAni(int build) {
  BaseBuilding* building = CityManager::instance().GetMaxBuildByType(build);
  auto isIt = [&](const auto& shown) { return shown.first == building; };
  // A building already shown is skipped. Its state now reads BUILDING, and storing that as the
  // real one would leave it unfinished after the reset.
  if (!building || std::ranges::any_of(shownBuildings, isIt)) return;
  shownBuildings.emplace_back(building, building->Data_Server.state);
  ShowState(*building, BuildingState::BUILDING);
}

void CityAni_Guid::ResetBuidling() {
  // The list is emptied before the loop, so the second call, from OnDestroy after the clip's own,
  // finds nothing left to restore.
  for (auto& [building, state] : std::exchange(shownBuildings, {})) {
    // One that the server has told of since then has its own state again.
    if (building && building->Data_Server.state == BuildingState::BUILDING) ShowState(*building, state);
  }
}
