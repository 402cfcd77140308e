/*
 * Plays two cloud movements, one active at a time; activating one starts it. Showing the panel
 * closes the clouds, and they stay closed until Hide is called. Hide opens them at once, even when
 * they are still closing, and the end of that movement closes the panel.
 */
#include "startup/LoadingScenePanel.h"

#include "core/AudioManager.h"
#include "core/GameDef.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/values/Log.h"
#include "engine/widgets/Collider.h"

REGISTER_COMPONENT(LoadingSceneAni)
REGISTER_COMPONENT(LoadingScenePanel)

namespace {

constexpr float kSeconds = 0.7f;
constexpr float kLongest = 1.2f;
constexpr char kSound[] = "U_017";

}  // namespace

void LoadingSceneAni::OnCreate() {
  // Taken once, before any movement shifts the children. The places go by index, so children
  // mustn't be added or reordered later.
  for (SceneObject* child : object->Children()) covering.push_back(child->LocalPosition());
}

void LoadingSceneAni::OnEnable() {
  Log::Info("LoadingCloud~ Enable:", Name());
  Doed = false;
  time_Enable = kLongest;
  const Ease ease = opens ? Ease::InCubic : Ease::OutQuad;
  const auto width = static_cast<float>(GameDef::GetRealScreenWidth());
  for (size_t i = 0; i < covering.size(); ++i) {
    SceneObject* child = object->Child(static_cast<int>(i));
    auto* widget = child->Get<Widget>();
    if (widget->IsAnchored()) {
      // The start is set outright, so that a run doesn't depend on where the last one stopped.
      widget->SetAlpha(opens ? 1 : 0);
      Tween::Alpha(widget, opens ? 0 : 1, kSeconds).With(ease).Play();
    } else {
      // A child at x -100 on a screen 1000 wide goes to -1100; one at 0 or more leaves to the
      // right.
      const Vector3 away = covering[i] + Vector3{covering[i].x < 0 ? -width : width, 0};
      child->SetLocalPosition(opens ? covering[i] : away);
      Tween::MoveLocal(child, opens ? away : covering[i], kSeconds).With(ease).Play();
    }
  }
}

void LoadingSceneAni::OnFrame() {
  if (Doed) return;
  time_Enable -= Time::Frame();
  if (time_Enable < kLongest - kSeconds) AniEnd();
}

bool LoadingSceneAni::IsHalfOver() const {
  return time_Enable < kLongest - kSeconds / 2;
}

void LoadingSceneAni::AniEnd() {
  // Set before the callback, so that it sees the movement as ended and no later frame ends it
  // again.
  Doed = true;
  if (auto callBack = EndCallBack) callBack();
}

void LoadingScenePanel::OnCreate() {
  openAni->EndCallBack = [this] {
    Log::Info("LoadingCloud~open callback");
    openAni->SetActive(false);
    CloseSelf();
  };
  closeAni->EndCallBack = [this] {
    Log::Info("LoadingCloud~close callback");
    if (loadsceneed) Play(*openAni, *closeAni);
  };
}

void LoadingScenePanel::OnShow(const Args&) {
  loadsceneed = openAni->Doed = closeAni->Doed = false;
  Play(*closeAni, *openAni);
}

// What shows between the last clouds can be tapped already.
void LoadingScenePanel::OnFrame() {
  BasePanel::OnFrame();
  Get<Collider>()->SetEnabled(!(loadsceneed && openAni->IsHalfOver()));
}

void LoadingScenePanel::Hide() {
  Log::Info("LoadingCloud~9.1");
  loadsceneed = true;
  Play(*openAni, *closeAni);
}

void LoadingScenePanel::Play(LoadingSceneAni& shown, LoadingSceneAni& hidden) {
  AudioManager::instance().PlayEffect(kSound);
  hidden.SetActive(false);
  shown.SetActive(true);
}
