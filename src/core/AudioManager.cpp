/*
 * Plays music, single effects and looping effects by clip name, each kind on sources of its own.
 * Music and single effects load in the background and start when the clip arrives; loops load at
 * once. The name in `music` decides whether a late music clip is still wanted. The sound option is
 * checked when an effect starts, and the objects that hold the sources are switched with the
 * options.
 */
#include "core/AudioManager.h"

#include "core/MsgDef.h"
#include "core/settings/GameSetting.h"
#include "data/bundles/AssetLoader.h"
#include "engine/script/ScriptClass.h"
#include "engine/values/Log.h"
#include "engine/widgets/Button.h"

REGISTER_COMPONENT(AudioManager)
SCRIPT_CLASS(AudioManager, instance)

void AudioManager::OnCreate() {
  CM_Singleton::OnCreate();
  Listen(MsgDef::MSG_MUSIC_SETTING_CHANGE, &AudioManager::FollowSettings);
  Listen(MsgDef::MSG_SOUND_SETTING_CHANGE, &AudioManager::FollowSettings);
  // The hook is static and may outlive this manager, so it holds a Ref and does nothing once the
  // manager is gone.
  Button::onAnyClick = [self = Ref<AudioManager>(this)](Button& button) {
    if (self) self->PlayEffect(button.Sound().empty() ? ui_button_click : button.Sound());
  };
}

// No change message has come yet at the start, so the stored options are applied here.
void AudioManager::OnStart() {
  FollowSettings({});
}

void AudioManager::FollowSettings(const Message&) {
  if (musicGa) musicGa->SetActive(GameSetting::instance().Music());
  if (audioGa) audioGa->SetActive(GameSetting::instance().Sound());
}

// The source holds the clip, so the loader may count it as given back.
std::shared_ptr<AudioClip> AudioManager::Load(const std::string& name) {
  std::shared_ptr<AudioClip> clip;
  // The callback writes to a local by reference, so it has to run before this call returns; hence
  // false, where the other loads pass true.
  AssetLoader::LoadAsset<AudioClip>(
      name, [&](const auto& loaded) { clip = loaded; }, false);
  AssetLoader::UnloadAsset(name);
  return clip;
}

bool AudioManager::IsHeard(const std::string& name) {
  if (name.empty() || !GameSetting::instance().Sound()) return false;
  Log::Info("#audio#", name);
  return true;
}

void AudioManager::PlayBG(const std::string& name) {
  if (name.empty()) return;
  // Set before the load, as the callback compares with it. Ask for "a", then "b": when "a"
  // arrives, `music` is "b" and the clip is dropped. StopBG clears the name to the same effect.
  music = name;
  auto play = [self = Ref<AudioManager>(this), name](const std::shared_ptr<AudioClip>& clip) {
    AssetLoader::UnloadAsset(name);
    if (!clip || !self || self->music != name) return;
    self->SetBGMVolume(self->volume);
    self->PlayBG(clip);
  };
  AssetLoader::LoadAsset<AudioClip>(name, play, true);
}

void AudioManager::PlayBG(std::shared_ptr<AudioClip> clip) {
  if (!clip || !AudioBGSource) return;
  music = clip->Name();
  AudioBGSource->SetClip(std::move(clip));
  AudioBGSource->isLooping = true;
  AudioBGSource->Play();
}

void AudioManager::StopBG() {
  music.clear();
  if (AudioBGSource) AudioBGSource->Stop();
}

void AudioManager::SetBGMVolume(float value) {
  volume = value;
  if (AudioBGSource) AudioBGSource->SetVolume(value);
}

// As soon as its clip is there: the first one would hold the game up until all sounds are read.
void AudioManager::PlaySoon(AudioSource* source, const std::string& name) {
  auto play = [source = Ref<AudioSource>(source), name](const std::shared_ptr<AudioClip>& clip) {
    AssetLoader::UnloadAsset(name);
    if (!clip || !source) return;
    source->SetClip(clip);
    source->isLooping = false;
    source->Play();
  };
  AssetLoader::LoadAsset<AudioClip>(name, play, true);
}

AudioSource* AudioManager::PlayEffect(const std::string& name) {
  if (!IsHeard(name) || AudioEffectSource.empty()) return nullptr;
  AudioSource* source = AudioEffectSource[audioEffectIndex];
  // Moves on before the clip is there, so effects asked for in one frame get different sources:
  // with three, 0, 1, 2, then 0 again.
  audioEffectIndex = (audioEffectIndex + 1) % AudioEffectSource.size();
  PlaySoon(source, name);
  return source;
}

AudioSource* AudioManager::PlayEffect(SceneObject& audioSourceGa, const std::string& name) {
  if (!IsHeard(name)) return nullptr;
  auto* source = audioSourceGa.GetOrAdd<AudioSource>();
  PlaySoon(source, name);
  return source;
}

void AudioManager::PlayLoopEffect(const std::string& name) {
  if (!IsHeard(name)) return;
  AudioSource* free = nullptr;
  for (AudioSource* source : AudioLoopEffectSource) {
    // A name that loops already returns before the load. A source without a clip counts as free.
    if (source->Clip() && source->Clip()->Name() == name) return;
    if (!source->Clip() && !free) free = source;
  }
  auto clip = Load(name);
  if (!clip) return;
  if (!free) return Log::Error("4个循环音效位已满，无法播放", name);
  free->SetClip(std::move(clip));
  free->isLooping = true;
  free->Play();
}

void AudioManager::StopLoopEffect(const std::string& name) {
  for (AudioSource* source : AudioLoopEffectSource) {
    if (!source->Clip() || source->Clip()->Name() != name) continue;
    source->Stop();
    // Taking the clip away is what frees the source for PlayLoopEffect.
    return source->SetClip(nullptr);
  }
}
