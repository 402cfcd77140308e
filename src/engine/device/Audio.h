// Sounds and music. Without an audio device all works alike, only silently.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"

// A decoded sound: WAV, OGG, MP3 or FLAC bytes.
class AudioClip {
 public:
  // None, with one log line that names the clip, when the bytes can't be read.
  static std::shared_ptr<AudioClip> FromFileBytes(std::string_view bytes, std::string name);
  AudioClip(const AudioClip&) = delete;
  AudioClip& operator=(const AudioClip&) = delete;

  const std::string& Name() const { return name; }  // as it was loaded
  float Length() const { return length; }           // seconds

 private:
  friend class AudioSource;
  AudioClip() = default;
  std::string name;
  float length = 0;
  std::shared_ptr<const struct AudioSamples> samples;
};

// Plays one clip at a time. On an inactive object, or switched off, it falls silent where it is, and goes on
// from there when it runs again.
class AudioSource : public Component {
  COMPONENT(AudioSource, Component, isLooping, Play, Stop, IsPlaying)
 public:
  const std::shared_ptr<AudioClip>& Clip() const { return clip; }
  // Stops what plays, unless it is this clip.
  void SetClip(std::shared_ptr<AudioClip> value);
  bool isLooping = false;       // read when the clip starts
  void SetVolume(float value);  // 0 to 1

  // From the clip's beginning, cutting what this source played. Nothing without a clip.
  void Play();
  void Stop();
  // Whether the clip has sound to come; also while the source is silent on an inactive object.
  bool IsPlaying() const;

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override { Stop(); }

 private:
  double Elapsed() const;
  void StartChannel();
  bool OwnsChannel() const;

  std::shared_ptr<AudioClip> clip;
  float volume = 1;
  bool playsLoop = false;
  bool isStarted = false;
  double startedAt = 0;  // unscaled game time, moved on by each pause
  double pausedAt = 0;
  int channel = -1;
};
