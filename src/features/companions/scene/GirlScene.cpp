/*
 * Shows one companion at a time and keeps each figure it has made in a cache, so a dress seen
 * before appears at once. A new dress goes from Load through LoadModelCallback to
 * CompleteLoadGirlModel, while a cached one skips to the last step. The change that she makes by
 * herself keeps its dress in the temp fields until the swirl covers the swap, and it starts once
 * both the player's tap and the model have come, in either order. Touch depends on the same state:
 * girlState must say that the dress is the player's, and no change may be running.
 */
#include "features/companions/scene/GirlScene.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/bundles/AssetComponents.h"
#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "engine/device/Display.h"
#include "engine/input/Input.h"
#include "engine/input/Physics.h"
#include "engine/models/Models.h"
#include "engine/values/Log.h"
#include "engine/widgets/UiRoot.h"
#include "features/companions/UserGirl.h"

REGISTER_COMPONENT(GirlScene)

const GirlScene::Listener GirlScene::kListeners[] = {
    {MsgDef::MSG_GIRL_LOAD_MODEL, &GirlScene::OnRecvLoadModel},
    {MsgDef::MSG_GIRL_GET_NEW_SKIN_PART2, &GirlScene::OnRecvNewSkin},
    {MsgDef::MSG_GIRL_AUTO_CD_GUIDE, &GirlScene::OnRecvGuide},
    {MsgDef::MSG_GIRL_UNLOAD_MODEL, &GirlScene::OnRecvUnload},
    {MsgDef::MSG_GIRL_ACTION, &GirlScene::OnRecvAction},
};

void GirlScene::OnEnable() {
  for (const Listener& listener : kListeners) Listen(listener.type, listener.method);
  Gestures::Add(this, this);
}

void GirlScene::OnDisable() {
  for (const Listener& listener : kListeners) Unlisten(std::string(listener.type), listener.method);
}

void GirlScene::OnStart() {
  // What lies at her sides is as wide on any screen; on a higher one that is less of the garden.
  const float aside =
      std::min(1.0f, UiRoot::kDesignHeight * UiRoot::PixelsPerUnit() / static_cast<float>(Display::Height()));
  // Both ends have to be moved before cameraDir is taken from them. Only x shrinks: with aside at
  // 0.8, an end at x = 2 goes to 1.6, while height and depth stay.
  for (SceneObject* end : {cameraNearPos, cameraFarPos}) {
    const Vector3 place = end->LocalPosition();
    end->SetLocalPosition({place.x * aside, place.y, place.z});
  }
  // Unit length matters here: MoveCamera reads a dot product with it as a distance along the way.
  cameraDir = (cameraFarPos->Position() - cameraNearPos->Position()).Normalized();
  cameraGirl->object->SetPosition(cameraNearPos->Position());
  cameraCD->CameraHandler = [this] { OnCameraCDFinish(); };
  cameraCD->ChangeDressHandler = [this] { OnCameraCDChange(); };
}

void GirlScene::OnRecvLoadModel(const Message& message) {
  auto* asked = MsgDef::MSG_GIRL_LOAD_MODEL.In(message);
  if (!asked) return;
  // Compared before girlState is overwritten, since it needs the old answer: the same dress, not
  // the player's until now. LoadGirlModel returns at once for a dress that is already set, so the
  // turn has to be started from here.
  const bool hasJoined = asked->BoolValue && !girlState.BoolValue && asked->IntValue == _skinId;
  girlState = *asked;
  LoadGirlModel(asked->IntValue);
  if (model && hasJoined) CompleteLoadGirlModel(model, model->Name(), false);  // she turns round
}

void GirlScene::OnRecvAction(const Message& message) {
  if (model) model->Play(static_cast<GirlModel::AnimEvent>(MsgDef::MSG_GIRL_ACTION.In(message)));
}

// ---- dresses

GirlModel* GirlScene::Cached(std::string_view assetName) const {
  auto found = cacheGirlModels.find(assetName);
  return found == cacheGirlModels.end() ? nullptr : found->second;
}

// An id without a row leaves the present dress standing. Otherwise the old figure is hidden first,
// so nobody stands in the garden until the new one is ready.
void GirlScene::LoadGirlModel(int skinId) {
  if (skinId < 1 || skinId == _skinId) return;
  Dress dress = ConfigLoader::Row<ConfBeautySkin>(skinId);
  if (!dress) return;
  if (model) model->SetActive(false);
  model = nullptr;
  _skinId = skinId;
  modelInfo = dress;
  const std::string assetName(dress->Model);
  if (GirlModel* known = Cached(assetName)) return CompleteLoadGirlModel(known, assetName, false);
  // A load of this asset that is already under way is not repeated. When it arrives,
  // LoadModelCallback compares it with modelInfo, which names this dress by now, and so serves
  // this request too.
  if (!loadingModels.contains(assetName)) Load(assetName, true);
  auto asset = AssetLoader::GetAssetByName(assetName);
  if (asset && !asset->IsDone()) MsgDef::MSG_GIRL_LOADING_MODEL.Send(assetName);
}

// Each load of a bundle's asset is one use of it. The model made from it gives that back when it goes; what
// arrives after nobody waits for it any more goes back at once.
void GirlScene::Load(const std::string& assetName, bool async) {
  Log::Info("#girl# load :", assetName);
  loadingModels.insert(assetName);
  // What is in no bundle has nothing to wait for: the callback runs inside this call, with no
  // asset, and looks among the known models instead.
  if (!AssetManifest::IsInBundle(assetName)) return LoadModelCallback(assetName, nullptr);
  AssetLoader::LoadAsset<SceneObject>(
      assetName,
      [scene = Ref<GirlScene>(this), assetName](SceneObject* asset) {
        // The Ref tells whether the garden still exists, and the set whether it still waits.
        // Release empties the set, so an asset that arrives after it is given back.
        if (scene && scene->loadingModels.contains(assetName)) {
          scene->LoadModelCallback(assetName, asset);
        } else if (asset) {
          Log::Info("#girl# unload :", assetName);
          AssetLoader::UnloadAsset(assetName);
        }
      },
      async);
}

void GirlScene::LoadModelCallback(const std::string& assetName, SceneObject* asset) {
  Log::Info("#girl# load girl start:", assetName);
  loadingModels.erase(assetName);
  // The wish may have changed during the load, so the name is checked against both the dress on
  // display and the one for the change. It can match both, and then both branches below run.
  const bool isWanted = modelInfo && modelInfo->Model == assetName;
  const bool isForChange = tempInfo && tempInfo->Model == assetName;
  if (!isWanted && !isForChange) {
    if (!asset) return;
    Log::Info("#girl# unload :", assetName);
    return AssetLoader::UnloadAsset(assetName);
  }
  GirlModel* made = nullptr;
  if (asset) {
    made = GirlModel::Create(*asset, assetName, modelRoot);
    made->object->GetOrAdd<BundleRequire>()->Init(assetName);
  } else if (Models::IsKnown(assetName)) {
    made = GirlModel::Create(*Models::Template(assetName), assetName, modelRoot);
  }
  if (made) {
    // Stays hidden until CompleteLoadGirlModel shows it; a dress for the change would otherwise
    // stand beside the old one before the swirl.
    made->SetActive(false);
    cacheGirlModels[assetName] = made;
  } else {
    Log::Error("there is no model ", assetName);
  }
  if (isForChange) {
    // Set even when no figure could be made, so that the change still runs to its end and the
    // panel comes back. OnCameraCDChange then finds nothing in the cache and leaves the old dress
    // on.
    loadAssetDone = true;
    TryChange();
  }
  if (!isWanted) return;
  if (made) {
    CompleteLoadGirlModel(made, assetName, false);
  } else {  // whoever waits for it waits no longer
    MsgDef::MSG_GIRL_MODEL_LOADED.Send(assetName);
  }
}

// The last step for every figure, new or cached. Hiding is skipped when the same figure is passed
// again, as happens when she has just joined; she then turns from 180 degrees to 0 and plays
// EnterScene instead of Idle.
void GirlScene::CompleteLoadGirlModel(GirlModel* girlModel, const std::string& assetName, bool autoCD) {
  if (model && model != girlModel) model->SetActive(false);
  model = girlModel;
  model->SetActive(true);
  // Who isn't the player's yet looks at the garden.
  const bool looksAtPlayer = autoCD || girlState.BoolValue;
  model->object->SetEuler({0, looksAtPlayer ? 0.0f : 180.0f, 0});
  model->Play(autoCD                ? GirlModel::Change_Dress
              : girlState.BoolValue ? GirlModel::EnterScene
                                    : GirlModel::Idle);
  Log::Info("#girl# load girl done:", assetName);
  MsgDef::MSG_GIRL_MODEL_LOADED.Send(assetName);
}

// Runs on the unload message and again when the garden is destroyed; the second time the cache is
// empty and nothing is destroyed twice. With _skinId back at 0, the same dress can be asked for
// again.
void GirlScene::Release() {
  if (instance == this) instance = nullptr;  // another garden may stand already
  for (auto& [assetName, cached] : cacheGirlModels) {
    Log::Info("#girl# unload :", assetName);
    cached->object->DestroyNow();
  }
  cacheGirlModels.clear();
  loadingModels.clear();
  model = nullptr;
  modelInfo = nullptr;
  _skinId = 0;
}

// ---- the dress that she puts on by herself

void GirlScene::OnRecvNewSkin(const Message& message) {
  girlState = {true, MsgDef::MSG_GIRL_GET_NEW_SKIN_PART2.In(message)};
  if (girlState.IntValue != _skinId) AutoLoadGirlModel(girlState.IntValue);
}

void GirlScene::AutoLoadGirlModel(int newSkinId) {
  Dress dress = ConfigLoader::Row<ConfBeautySkin>(newSkinId);
  if (!dress) return;
  auto present = modelInfo ? AssetLoader::GetAssetByName(modelInfo->Model) : nullptr;
  // While the dress on display is still loading, no change begins, and neither the start nor the
  // finish is sent.
  if (present && present->Progress() < 1) return;
  Dispatcher::Send(this, MsgDef::MSG_GIRL_AUTO_CD_START, {}, 0);
  guildDone = false;
  loadAssetDone = false;
  tempSkilId = newSkinId;
  // Must be set before Load, whose callback can run inside the call and recognises the dress by
  // tempInfo.
  tempInfo = dress;
  const std::string assetName(dress->Model);
  if (Cached(assetName)) {
    loadAssetDone = true;
  } else {
    Load(assetName, false);
  }
}

void GirlScene::OnRecvGuide(const Message&) {
  // Without a dress to change into, the finish is still sent, so whoever dimmed the panel at the
  // start can light it again.
  if (!tempInfo) return OnCameraCDFinish();
  guildDone = true;
  TryChange();
}

void GirlScene::TryChange() {
  // Called from the tap and from the load, and whichever comes second starts the swirl. cdAni
  // keeps a further call from starting it again.
  if (!guildDone || !loadAssetDone || cdAni) return;
  cdAni = true;
  cameraCD->SetActive(true);
  cameraCD->Play();
}

void GirlScene::OnCameraCDChange() {
  GirlModel* next = tempInfo ? Cached(tempInfo->Model) : nullptr;
  if (!next) return;
  // Id and row change only now, together with the figure; until this moment they describe the old
  // dress.
  _skinId = tempSkilId;
  modelInfo = tempInfo;
  CompleteLoadGirlModel(next, std::string(tempInfo->Model), true);
}

void GirlScene::OnCameraCDFinish() {
  cameraCD->SetActive(false);
  cdAni = false;
  tempInfo = nullptr;
  Dispatcher::Send(this, MsgDef::MSG_GIRL_AUTO_CD_FINISH, {}, 0);
}

// ---- touch

bool GirlScene::CanTouch() const {
  return girlState.BoolValue && !cdAni && !Input::Touched();
}

void GirlScene::OnTap(const TapGesture& tap) {
  if (tap.state != TapGesture::Recognised || !CanTouch()) return;
  const Camera* camera = Camera::Main();
  // Without a main camera there is no ray, and the tap counts as a miss.
  auto hit = camera ? Physics::Raycast(camera->ScreenRay(tap.position)) : std::nullopt;
  if (!hit) return;
  constexpr std::pair<std::string_view, GirlModel::AnimEvent> kPlaces[] = {
      {"head", GirlModel::Enchant_Head},
      {"breast", GirlModel::Enchant_Breast},
      {"hip", GirlModel::Enchant_Hip},
  };
  for (auto& [name, greeting] : kPlaces) {
    if (hit->object->Name() != name) continue;
    UserGirl::instance().SendTabText(0);
    if (model) model->Play(greeting);
  }
}

void GirlScene::OnDrag(const DragGesture& drag) {
  if (!CanTouch()) return;
  // Turns modelRoot rather than the figure, so the angle outlasts a change of dress and adds to
  // the 0 or 180 degrees of the figure itself. A drag of 20 pixels to the right at 2 pixels per
  // unit takes 10 degrees off.
  yEuler -= drag.step.x / UiRoot::PixelsPerUnit();
  modelRoot->SetEuler({0, yEuler, 0});
}

void GirlScene::OnPinch(const PinchGesture& pinch) {
  if (!CanTouch() || pinch.phase != DragGesture::Updated) return;
  constexpr float kInch = 2.54f, kUnitsPerCentimetre = 1;
  // Fingers that spread bring the camera nearer, hence the minus. At a density of 160, a gap that
  // grows by 160 pixels is one inch, which moves it 2.54 units.
  MoveCamera(-pinch.gapChange / Display::Density() * kInch * kUnitsPerCentimetre);
}

void GirlScene::MoveCamera(float away) {
  const Vector3 nearest = cameraNearPos->Position();
  const float way = (cameraFarPos->Position() - nearest).Length();
  // The camera's place is measured along the way and then clamped to it. On a way of 10, from 4
  // with 8 to go, 12 becomes 10.
  const float distance =
      std::clamp((cameraGirl->object->Position() - nearest).Dot(cameraDir) + away, 0.0f, way);
  // At the end the far position itself is taken, so no rounding from direction times distance
  // remains.
  cameraGirl->object->SetPosition(distance >= way ? cameraFarPos->Position()
                                                  : nearest + cameraDir * distance);
}
