/*
 * Decodes sound files into shared samples and plays them through the mixer's channels. A source
 * starts a channel on endless silence, and an effect registered there overwrites it with the
 * clip's samples, converted piece by piece. The source remembers its channel's number and a shared
 * table remembers each channel's last owner; both must agree before a source touches a channel.
 * Whether a clip still plays follows from game time and not from the mixer, so a source that got
 * no channel ends on time too.
 */
#include "engine/device/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/scene/Time.h"
#include "engine/values/Log.h"

REGISTER_COMPONENT(AudioSource)

// As they were recorded. Converting a song as a whole takes longer than a frame and several times its memory,
// so that the mixer's thread does it piece by piece while the song is heard.
struct AudioSamples {
  SDL_AudioSpec spec{};
  std::shared_ptr<uint8_t> bytes;
  size_t size = 0;

  // 16-bit stereo gives 2 * 16 / 8 = 4 bytes. It is 0 for an empty spec, which ReadSamples turns
  // away before Seconds divides by it.
  int FrameBytes() const { return spec.channels * SDL_AUDIO_BITSIZE(spec.format) / 8; }
  float Seconds() const { return static_cast<float>(size) / static_cast<float>(FrameBytes() * spec.freq); }
};

namespace {

constexpr int kRate = 44100;
constexpr int kChannels = 32;

// Which source last started each of the mixer's channels.
std::array<int, kChannels> channelOwners{};

// Opens the device at first use. Where there is none, the mixer plays into nothing.
bool OpenMixer() {
  // Tried once; a failure is also kept for the rest of the run.
  static const bool isOpen = [] {
    auto open = [] { return Mix_OpenAudio(kRate, AUDIO_S16SYS, 2, 1024) == 0; };
    bool isDone = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && open();
    if (!isDone) {
      Log::Info("no sound: ", SDL_GetError());
      // If the subsystem started but the device didn't open, another init would only raise its
      // count and keep the old driver.
      SDL_QuitSubSystem(SDL_INIT_AUDIO);
      SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
      isDone = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && open();
    }
    if (isDone) Mix_AllocateChannels(kChannels);
    return isDone;
  }();
  return isOpen;
}

// What one channel plays. The mixer believes that it plays silence, which this replaces.
class Playing {
 public:
  Playing(std::shared_ptr<const AudioSamples> samples, bool isLooping)
      : samples(std::move(samples)), isLooping(isLooping) {
    int rate = kRate, channels = 2;
    Uint16 format = AUDIO_S16SYS;
    Mix_QuerySpec(&rate, &format, &channels);
    // The parameter of the same name has been moved from, so only the member holds the samples.
    const SDL_AudioSpec& spec = this->samples->spec;
    stream =
        SDL_NewAudioStream(spec.format, spec.channels, spec.freq, format, static_cast<Uint8>(channels), rate);
  }
  ~Playing() { SDL_FreeAudioStream(stream); }
  Playing(const Playing&) = delete;
  Playing& operator=(const Playing&) = delete;

  static void Fill(int, void* out, int length, void* self) {
    static_cast<Playing*>(self)->Fill(static_cast<uint8_t*>(out), length);
  }
  // Once the effect is registered the mixer owns the object, and this call at the channel's end
  // frees it.
  static void End(int, void* self) { delete static_cast<Playing*>(self); }

 private:
  void Fill(uint8_t* out, int length) {
    size_t size = samples->size;
    auto piece = static_cast<size_t>(samples->FrameBytes()) * 1024;
    // Feeds only as much as this call needs. With 4-byte frames a piece is 4096 bytes, so a clip
    // of 10000 goes in as 4096, 4096 and 1808.
    while (stream && SDL_AudioStreamAvailable(stream) < length && next < size) {
      size_t count = std::min(piece, size - next);
      if (SDL_AudioStreamPut(stream, samples->bytes.get() + next, static_cast<int>(count)) != 0) break;
      next += count;
      if (next < size) continue;
      if (isLooping) {
        // No flush here, so the clip's end and its beginning join without a gap. The flush below
        // brings out what the converter still holds back.
        next = 0;
      } else {
        SDL_AudioStreamFlush(stream);
      }
    }
    int got = stream ? std::max(SDL_AudioStreamGet(stream, out, length), 0) : 0;
    std::fill(out + got, out + length, uint8_t{0});
  }

  std::shared_ptr<const AudioSamples> samples;
  bool isLooping;
  SDL_AudioStream* stream;
  size_t next = 0;  // the byte that the stream takes next
};

Mix_Chunk* Silence() {
  static uint8_t bytes[4096] = {};
  // The leading 0 says that the mixer doesn't own the bytes and must not free them.
  static Mix_Chunk chunk{0, bytes, sizeof bytes, MIX_MAX_VOLUME};
  return &chunk;
}

std::shared_ptr<const AudioSamples> ReadSamples(std::string_view bytes) {
  auto samples = std::make_shared<AudioSamples>();
  // Closed here, as the mixer leaves bytes open that it can't read.
  auto open = [&] {
    return std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)>(
        SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), &SDL_RWclose);
  };
  Uint8* wave = nullptr;
  Uint32 length = 0;
  if (SDL_LoadWAV_RW(open().get(), 0, &samples->spec, &wave, &length)) {
    samples->bytes.reset(wave, &SDL_FreeWAV);
    samples->size = length;
  } else if (Mix_Chunk* chunk = Mix_LoadWAV_RW(open().get(), 0)) {  // the other kinds of files
    int rate = kRate, channels = 2;
    Mix_QuerySpec(&rate, &samples->spec.format, &channels);
    samples->spec.freq = rate;
    samples->spec.channels = static_cast<Uint8>(channels);
    // The bytes belong to the chunk, so the chunk is freed in their place.
    samples->bytes.reset(chunk->abuf, [chunk](uint8_t*) { Mix_FreeChunk(chunk); });
    samples->size = chunk->alen;
  }
  return samples->size == 0 || samples->FrameBytes() == 0 ? nullptr : samples;
}

}  // namespace

std::shared_ptr<AudioClip> AudioClip::FromFileBytes(std::string_view bytes, std::string name) {
  if (!OpenMixer()) return nullptr;
  std::shared_ptr<const AudioSamples> samples = ReadSamples(bytes);
  if (!samples) {
    Log::Warning("the sound ", name, " can't be read: ", SDL_GetError());
    return nullptr;
  }
  std::shared_ptr<AudioClip> clip(new AudioClip);
  clip->name = std::move(name);
  clip->length = samples->Seconds();
  clip->samples = std::move(samples);
  return clip;
}

void AudioSource::SetClip(std::shared_ptr<AudioClip> value) {
  if (value == clip) return;
  // Comes before the change, since IsPlaying reads the clip's length while isStarted is set, and
  // the new clip may be null.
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
  // Equal times make Elapsed 0 on a source that isn't running. Played at 10 and enabled at 15,
  // OnEnable moves the start to 15.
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
  // Started at 10, disabled at 12 and enabled at 20, the start becomes 18 and 2 seconds have
  // elapsed, as before the pause.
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
  // The silence repeats without end, so this limit is what stops a clip that doesn't loop: 2.5
  // seconds give 2500. Rounding up keeps the tail.
  int milliseconds = playsLoop ? -1 : static_cast<int>(std::ceil(clip->Length() * 1000));
  channel = Mix_PlayChannelTimed(-1, Silence(), -1, milliseconds);
  if (channel < 0) return;
  auto playing = std::make_unique<Playing>(clip->samples, playsLoop);
  // Ownership passes to the mixer only on success; otherwise the pointer frees the object and the
  // channel stays silent.
  if (Mix_RegisterEffect(channel, &Playing::Fill, &Playing::End, playing.get())) playing.release();
  channelOwners[static_cast<size_t>(channel)] = InstanceId();
  Mix_Volume(channel, static_cast<int>(volume * MIX_MAX_VOLUME));
}

bool AudioSource::OwnsChannel() const {
  // The table keeps its entry after a clip ends, and another source may have taken the channel
  // since, so number, owner and activity are all checked. A paused channel still counts as
  // playing.
  return channel >= 0 && channelOwners[static_cast<size_t>(channel)] == InstanceId() && Mix_Playing(channel);
}
