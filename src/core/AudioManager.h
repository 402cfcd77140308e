// Music and sound effects by the names of their clips.
//
//   AudioManager::instance().PlayEffect(AudioManager::building_finished);
//
// The player's options for music and sound are followed. The sources stand in AudioManager.xml.
#pragma once

#include <string>
#include <vector>

#include "core/Singleton.h"
#include "core/SoundNames.h"
#include "engine/device/Audio.h"

class Button;

class AudioManager : public CM_Singleton<AudioManager>, public SoundNames {
  COMPONENT(AudioManager, CM_Singleton<AudioManager>, AudioBGSource, AudioEffectSource, AudioLoopEffectSource,
            musicGa, audioGa, StopBG, SetBGMVolume, StopLoopEffect, PlayLoopEffect)
 public:
  // Loops until other music comes.
  void PlayBG(const std::string& name);
  void PlayBG(std::shared_ptr<AudioClip> clip);
  void StopBG();
  void SetBGMVolume(float value);  // 0 to 1

  // Once. The source that plays it, as soon as the clip is there; none while sound is off. A few sources take
  // turns, so a long row of effects cuts the oldest.
  AudioSource* PlayEffect(const std::string& name);
  AudioSource* PlayEffect(SceneObject& audioSourceGa, const std::string& name);  // on a source of this object

  // Until it is stopped by its name; a name that plays already is left alone.
  void PlayLoopEffect(const std::string& name);
  void StopLoopEffect(const std::string& name);

  bool IsOptional(std::string_view) const override { return true; }

 protected:
  void OnCreate() override;
  void OnStart() override;

 private:
  void FollowSettings(const Message&);
  static bool IsHeard(const std::string& name);
  static void PlaySoon(AudioSource* source, const std::string& name);
  static std::shared_ptr<AudioClip> Load(const std::string& name);

  AudioSource* AudioBGSource = nullptr;
  std::vector<AudioSource*> AudioEffectSource, AudioLoopEffectSource;
  SceneObject *musicGa = nullptr, *audioGa = nullptr;  // hold the sources; active while they may be heard
  float volume = 1;
  size_t audioEffectIndex = 0;
  std::string music;  // asked for last
};
