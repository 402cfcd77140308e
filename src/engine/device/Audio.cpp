#include "engine/device/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <array>

#include "engine/scene/Time.h"
#include "engine/values/Log.h"

REGISTER_COMPONENT(AudioSource)

namespace {

constexpr int kRate = 22050;
constexpr int kChannels = 32;

// Which source last started each of the mixer's channels.
std::array<int, kChannels> channelOwners{};

// Opens the device at first use. Where there is none, the mixer plays into nothing.
bool OpenMixer() {
  static const bool isOpen = [] {
    auto open = [] { return Mix_OpenAudio(kRate, AUDIO_S16SYS, 2, 1024) == 0; };
    bool isDone = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && open();
    if (!isDone) {
      Log::Info("no sound: ", SDL_GetError());
      SDL_QuitSubSystem(SDL_INIT_AUDIO);
      SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
      isDone = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && open();
    }
    if (isDone) Mix_AllocateChannels(kChannels);
    return isDone;
  }();
  return isOpen;
}

}  // namespace

std::shared_ptr<AudioClip> AudioClip::FromFileBytes(std::string_view bytes, std::string name) {
  if (!OpenMixer()) return nullptr;
  SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  Mix_Chunk* chunk = stream ? Mix_LoadWAV_RW(stream, 0) : nullptr;
  if (stream) SDL_RWclose(stream);
  if (!chunk) {
    Log::Warning("the sound ", name, " can't be read: ", SDL_GetError());
    return nullptr;
  }
  if (void* fitted = SDL_realloc(chunk->abuf, chunk->alen)) chunk->abuf = static_cast<Uint8*>(fitted);
  int rate = kRate, channels = 2;
  Uint16 format = AUDIO_S16SYS;
  Mix_QuerySpec(&rate, &format, &channels);
  int bytesPerSecond = rate * channels * SDL_AUDIO_BITSIZE(format) / 8;
  std::shared_ptr<AudioClip> clip(new AudioClip);
  clip->name = std::move(name);
  clip->length = static_cast<float>(chunk->alen) / static_cast<float>(bytesPerSecond);
  clip->samples = chunk;
  return clip;
}

AudioClip::~AudioClip() {
  Mix_FreeChunk(static_cast<Mix_Chunk*>(samples));
}

void AudioSource::SetClip(std::shared_ptr<AudioClip> value) {
  if (value == clip) return;
  Stop();
  clip = std::move(value);
}

void AudioSource::SetVolume(float value) {
  volume = Clamp01(value);
  if (OwnsChannel()) Mix_Volume(channel, static_cast<int>(volume * MIX_MAX_VOLUME));
}

void AudioSource::Play() {
  Stop();
  if (!clip) return;
  isStarted = true;
  playsLoop = isLooping;
  startedAt = pausedAt = Time::UnscaledNow();
  if (IsRunning()) StartChannel();
}

void AudioSource::Stop() {
  if (OwnsChannel()) Mix_HaltChannel(channel);
  channel = -1;
  isStarted = false;
}

bool AudioSource::IsPlaying() const {
  return isStarted && (playsLoop || Elapsed() < clip->Length());
}

void AudioSource::OnEnable() {
  if (!isStarted) return;
  startedAt += Time::UnscaledNow() - pausedAt;
  if (OwnsChannel()) {
    Mix_Resume(channel);
  } else if (IsPlaying()) {
    StartChannel();
  }
}

void AudioSource::OnDisable() {
  pausedAt = Time::UnscaledNow();
  if (OwnsChannel()) Mix_Pause(channel);
}

double AudioSource::Elapsed() const {
  return (IsRunning() ? Time::UnscaledNow() : pausedAt) - startedAt;
}

// With all channels taken the clip stays unheard, as the quietest of many would.
void AudioSource::StartChannel() {
  channel = Mix_PlayChannel(-1, static_cast<Mix_Chunk*>(clip->samples), playsLoop ? -1 : 0);
  if (channel < 0) return;
  channelOwners[static_cast<size_t>(channel)] = InstanceId();
  Mix_Volume(channel, static_cast<int>(volume * MIX_MAX_VOLUME));
}

bool AudioSource::OwnsChannel() const {
  return channel >= 0 && channelOwners[static_cast<size_t>(channel)] == InstanceId() && Mix_Playing(channel);
}
