// Small moving pictures: smoke, sparks, coins, leaves.
//
// What they look like comes from a table of effects by name; see Effects. Switching the object off and on
// restarts them.
#pragma once

#include <span>

#include "engine/drawing/Renderable.h"

// One kind of particle in an effect. Lengths are units of the object, times are seconds.
struct ParticleLayer {
  enum Picture : uint8_t { Dot, Spark, Ring, Square, Petal };
  Picture picture = Dot;
  int burst = 0;      // so many at the start of each round
  float rate = 0;     // so many a second, while the effect lasts
  float life = 1;     // of one particle; each differs by a quarter
  float radius = 0;   // they start within this distance
  float speed = 0;    // outwards
  float rise = 0;     // upwards
  float gravity = 0;  // downwards, grows
  float size = 0.2f, endSize = 0;
  float spin = 0;  // turns a second
  Color color{}, endColor{1, 1, 1, 0};
};

struct EffectInfo {
  std::string_view word;
  float duration = 2;
  bool loops = false;
  ParticleLayer layers[2] = {};
};

class Particles : public Renderable {
  COMPONENT(Particles, Renderable, effect, duration, color, playsOnEnable, Play, Pause, Stop, PlayAlone,
            PauseAlone, StopAlone)
 public:
  void SetEffect(std::string name);
  const std::string& Effect() const { return effect; }

  // From the start; after a pause they go on. With all particles below this object, or alone.
  void Play();
  void PlayAlone();
  void Pause();
  void PauseAlone();
  // Nothing new appears; what is there lives out its time.
  void Stop();
  void StopAlone() { state = State::Stopped; }
  void Clear() { particles.clear(); }
  bool IsPlaying() const { return state == State::Playing; }

  // The main duration of one round, as stated here or by the effect.
  float Duration() const;
  Color color;  // tints all of it
  bool playsOnEnable = true;

  void Draw(Painter& painter) override;

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

 private:
  enum class State { Stopped, Playing, Paused };
  struct Particle {
    Vector3 position, velocity;
    float age = 0, life = 1, size = 1, turn = 0;
    uint8_t layer = 0;
  };
  const EffectInfo& Info() const;
  void Emit(const ParticleLayer& layer, uint8_t index, int count);
  float Chance();  // 0 to 1
  void ForAll(void (Particles::*call)());

  std::string effect;
  float duration = 0;  // 0: the effect's own
  mutable const EffectInfo* info = nullptr;
  std::vector<Particle> particles;
  State state = State::Stopped;
  float time = 0, owed[2] = {};
  uint32_t random = 1;
};
