/*
 * Computes notes sample by sample, adds them into one buffer and writes that as a 16-bit mono WAV
 * file. Add shapes each note with Sample and hands the values to Mix, which decides what happens
 * beyond the end. Finish then lays echoes over the mix and scales it. Call it once, after the last
 * Add and before Save, because a raw mix may exceed the range that Save can write.
 */
#include "Synth.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <fstream>

namespace {

constexpr float kTurn = 6.2831853f;

// Passes on only the fraction of a turn: 440 Hz at .01 seconds is 4.4 turns, of which .4 counts.
float Sine(float frequency, float time) {
  return std::sin(kTurn * std::fmod(frequency * time, 1.0f));
}

// Rises over the first and falls over the last seconds of a held note.
float Swell(float time, float length, float rise, float fall) {
  float up = std::min(time / rise, 1.0f), down = std::clamp((length - time) / fall, 0.0f, 1.0f);
  return up * up * (3 - 2 * up) * down * down * (3 - 2 * down);
}

// Starts from the same state for each note, so a note sounds the same in every run.
class Noise {
 public:
  // Low-passed, the darker the smaller `brightness` (0 to 1).
  float Next(float brightness) {
    // Unsigned, so it may wrap around.
    state = state * 1664525u + 1013904223u;
    // The upper 24 bits become a value from -1 to just below 1, and `smooth` moves towards it by
    // the given share.
    smooth += (static_cast<float>(state >> 8) / 8388608.0f - 1 - smooth) * brightness;
    return smooth;
  }

 private:
  uint32_t state = 1;
  float smooth = 0;
};

float Sample(const Note& note, float frequency, float time, Noise& noise) {
  // Decay follows this share of the length, so longer notes ring longer.
  float part = time / note.length;
  switch (note.voice) {
    case Voice::Bell:
      // The upper tones aren't whole multiples of the lowest, which makes it metallic.
      return Sine(frequency, time) * std::exp(-5 * part) +
             0.35f * Sine(frequency * 2.76f, time) * std::exp(-14 * part) +
             0.12f * Sine(frequency * 5.4f, time) * std::exp(-30 * part);
    case Voice::Pluck: {
      float sum = 0;
      for (int n = 1; n <= 6; ++n) {
        float harmonic = static_cast<float>(n);
        // Higher harmonics die sooner: the rate is 5 for the first and 15 for the sixth.
        sum += Sine(frequency * harmonic, time) * std::exp(-(3 + 2 * harmonic) * part) / harmonic;
      }
      return 0.7f * sum;
    }
    case Voice::Pad:
      // Two tones slightly apart beat slowly, at 440 Hz about 1.8 times a second.
      return Swell(time, note.length, note.length * 0.35f, note.length * 0.45f) *
             (0.4f * Sine(frequency * 1.002f, time) + 0.4f * Sine(frequency * 0.998f, time) +
              0.12f * Sine(frequency * 2.001f, time) + 0.05f * Sine(frequency * 3, time));
    case Voice::Horn: {
      float swell = Swell(time, note.length, 0.06f, 0.15f), sum = 0;
      for (int n = 1; n <= 7; ++n) {
        float harmonic = static_cast<float>(n);
        // The base grows from .55 to .75 with the swell, so louder is also brighter.
        sum += Sine(frequency * harmonic, time) * std::pow(0.55f + 0.2f * swell, harmonic);
      }
      return 0.7f * swell * sum;
    }
    case Voice::Drum: {
      // The drum starts at 2.5 times its frequency: 110 Hz begins at 275.
      float turns = frequency * (time + 0.06f * (1 - std::exp(-25 * time)));  // the pitch falls after the hit
      return std::sin(kTurn * turns) * std::exp(-6 * part) + 0.3f * noise.Next(0.4f) * std::exp(-40 * part);
    }
    case Voice::Wind:
      // Pitch sets the brightness here, not a tone.
      return 2 * noise.Next(std::min(frequency / 4000, 1.0f)) *
             Swell(time, note.length, 0.02f, note.length * 0.9f);
  }
  return 0;
}

}  // namespace

Sound::Sound(float seconds, bool isLoop) : samples(static_cast<size_t>(seconds * kRate)), isLoop(isLoop) {}

void Sound::Mix(size_t index, float sample) {
  if (isLoop) {
    samples[index % samples.size()] += sample;
  } else if (index < samples.size()) {
    samples[index] += sample;
  }
}

void Sound::Add(const Note& note) {
  Noise noise;
  float frequency = 440 * std::exp2((note.pitch - 69) / 12);
  auto start = static_cast<size_t>(note.start * kRate), count = static_cast<size_t>(note.length * kRate);
  for (size_t i = 0; i < count; ++i) {
    float time = static_cast<float>(i) / kRate;
    float edge = std::min({time / 0.003f, (note.length - time) / 0.02f, 1.0f});  // no click at either end
    Mix(start + i, note.volume * edge * Sample(note, frequency, time, noise));
  }
}

void Sound::Finish(float peak) {
  constexpr struct { float delay, volume; } kEchoes[] = {{0.083f, 0.2f}, {0.147f, 0.13f}, {0.229f, 0.08f}};
  // Echoes are taken from this copy, or they would echo themselves.
  std::vector<float> dry = samples;
  for (auto echo : kEchoes) {
    auto delay = static_cast<size_t>(echo.delay * kRate);
    for (size_t i = 0; i < dry.size(); ++i) Mix(i + delay, echo.volume * dry[i]);
  }
  // Above zero, so that silence isn't divided by zero.
  float loudest = 1e-6f;
  for (float sample : samples) loudest = std::max(loudest, std::abs(sample));
  size_t fade = isLoop ? 0 : std::min<size_t>(samples.size(), kRate / 20);
  for (size_t i = 0; i < samples.size(); ++i) {
    size_t left = samples.size() - i;
    float end = left < fade ? static_cast<float>(left) / static_cast<float>(fade) : 1;
    samples[i] *= end * peak / loudest;
  }
}

bool Sound::Save(const std::string& file) const {
  std::string bytes;
  // Lowest byte first, as WAV wants it, whatever the machine's own order.
  auto put = [&](uint32_t value, int size) {
    for (int i = 0; i < size; ++i) bytes += static_cast<char>(value >> (8 * i));
  };
  auto size = static_cast<uint32_t>(samples.size() * 2);
  bytes = "RIFF";
  // The 36 bytes are the rest of the header after this number.
  put(36 + size, 4);
  bytes += "WAVEfmt ";
  put(16, 4);
  put(1, 2);  // plain samples
  put(1, 2);  // one channel
  put(kRate, 4);
  put(kRate * 2, 4);  // bytes a second
  put(2, 2);          // bytes a sample
  put(16, 2);         // bits a sample
  bytes += "data";
  put(size, 4);
  for (float sample : samples)
    put(static_cast<uint16_t>(static_cast<int16_t>(std::lround(sample * 32767))), 2);
  std::ofstream out(file, std::ios::binary);
  out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  return out.good();
}
