// The garden in which a companion stands, behind the panel of the companions.
//
// The panel asks for a dress with "MSG_GIRL_LOAD_MODEL" and hears "MSG_GIRL_MODEL_LOADED" when it shows, or
// can't; "MSG_GIRL_LOADING_MODEL" says that it has to come first. A drag turns her, a pinch moves the camera,
// and she greets whoever taps her.
//
// She puts on a dress that affection has won by herself: "MSG_GIRL_GET_NEW_SKIN_PART2" begins it with
// "MSG_GIRL_AUTO_CD_START", the player's tap goes on ("MSG_GIRL_AUTO_CD_GUIDE"), a swirl of petals hides the
// change, and "MSG_GIRL_AUTO_CD_FINISH" ends it, whatever became of the dress.
#pragma once

#include <map>
#include <set>

#include "core/Pairs.h"
#include "data/tables/BeautyTables.h"
#include "engine/input/Gestures.h"
#include "features/companions/scene/GirlCameraCD.h"
#include "features/companions/scene/GirlModel.h"

class GirlScene : public Component, private GestureListener {
  COMPONENT(GirlScene, Component, modelRoot, cameraGirl, cameraNearPos, cameraFarPos, cameraCD)
 public:
  inline static Ref<GirlScene> instance;

  void LoadGirlModel(int skinId);
  void AutoLoadGirlModel(int newSkinId);
  const GirlModel* Shown() const { return model; }

 protected:
  void OnCreate() override { instance = this; }
  void OnEnable() override;
  void OnDisable() override;
  void OnStart() override;
  void OnDestroy() override { Release(); }

 private:
  using Dress = const ConfBeautySkin::Item*;
  struct Listener {
    std::string_view type;
    void (GirlScene::*method)(const Message&);
  };
  static const Listener kListeners[];
  void OnRecvLoadModel(const Message& message);
  void OnRecvNewSkin(const Message& message);
  void OnRecvGuide(const Message& message);
  void OnRecvUnload(const Message&) { Release(); }
  void OnRecvAction(const Message& message);

  void Load(const std::string& assetName, bool async);
  void LoadModelCallback(const std::string& assetName, SceneObject* asset);
  void CompleteLoadGirlModel(GirlModel* girlModel, const std::string& assetName, bool autoCD);
  GirlModel* Cached(std::string_view assetName) const;
  void Release();

  void TryChange();
  void OnCameraCDChange();
  void OnCameraCDFinish();

  bool CanTouch() const;
  void OnTap(const TapGesture& tap) override;
  void OnDrag(const DragGesture& drag) override;
  void OnPinch(const PinchGesture& pinch) override;
  void MoveCamera(float away);

  SceneObject* modelRoot = nullptr;  // turned by the player
  Camera* cameraGirl = nullptr;
  SceneObject *cameraNearPos = nullptr, *cameraFarPos = nullptr;
  GirlCameraCD* cameraCD = nullptr;  // the swirl of petals

  GirlModel* model = nullptr;
  Dress modelInfo = nullptr;  // of the dress that shows or is on its way
  int _skinId = 0;
  float yEuler = 0;
  Vector3 cameraDir;     // from the near end of its way to the far one
  BoolAndInt girlState;  // whether the dress is the player's, who may turn and greet her then
  bool cdAni = false;
  std::map<std::string, GirlModel*, std::less<>> cacheGirlModels;  // stay as long as the garden
  std::set<std::string, std::less<>> loadingModels;

  // The dress that she is about to put on by herself.
  int tempSkilId = 0;
  Dress tempInfo = nullptr;
  bool guildDone = false, loadAssetDone = false;
};
