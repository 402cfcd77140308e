// Notes of a few soft instruments, mixed into a sound.
#pragma once

#include <string>
#include <vector>

constexpr int kRate = 22050;

enum class Voice { Bell, Pluck, Pad, Horn, Drum, Wind };

struct Note {
  float start;   // seconds
  float pitch;   // 69 is the a of 440 Hz, 12 an octave
  float length;  // seconds; struck voices fade out within it
  float volume;
  Voice voice;
};

// A sound that ends in silence, or a loop, whose last notes ring on into its beginning.
class Sound {
 public:
  Sound(float seconds, bool isLoop);
  void Add(const Note& note);
  // A soft echo, then the given loudness at the loudest place.
  void Finish(float peak);
  bool Save(const std::string& file) const;

 private:
  void Mix(size_t index, float sample);
  std::vector<float> samples;
  bool isLoop;
};
