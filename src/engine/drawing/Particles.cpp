/*
 * Moves and draws the particles of an effect, which has two layers. PlayAlone starts a round with
 * the bursts of both; OnFrame then ages what is there, removes what has outlived its time, adds
 * new ones at each layer's rate and ends or repeats the round. Draw works out size and colour from
 * a particle's age, so these aren't stored.
 */
#include "engine/drawing/Particles.h"

#include "engine/drawing/Effects.h"
#include "engine/drawing/SceneRenderers.h"
#include "engine/scene/Time.h"

REGISTER_COMPONENT(Particles)

namespace {
constexpr size_t kMost = 400;  // of one effect
}

void Particles::SetEffect(std::string name) {
  effect = std::move(name);
  info = nullptr;
}

const EffectInfo& Particles::Info() const {
  if (!info) info = &Effects::Find(effect);
  return *info;
}

float Particles::Duration() const {
  return duration > 0 ? duration : Info().duration;
}

// The unsigned overflow is part of the sequence. The upper 24 bits fit a float exactly, so the
// result can be 0 but never 1.
float Particles::Chance() {
  random = random * 1664525u + 1013904223u;
  return static_cast<float>(random >> 8) / static_cast<float>(1 << 24);
}

void Particles::ForAll(void (Particles::*call)()) {
  for (Particles* particles : object->AllInChildren<Particles>()) (particles->*call)();
}

void Particles::Play() {
  ForAll(&Particles::PlayAlone);
}
void Particles::Pause() {
  ForAll(&Particles::PauseAlone);
}
void Particles::Stop() {
  ForAll(&Particles::StopAlone);
}

void Particles::PlayAlone() {
  // Only a paused effect goes on where it was; one that is playing or stopped begins anew. The
  // seed depends on the object alone, so each start repeats the same sequence.
  bool isResumed = state == State::Paused;
  state = State::Playing;
  if (isResumed) return;
  time = 0;
  owed[0] = owed[1] = 0;
  particles.clear();
  random = static_cast<uint32_t>(InstanceId()) * 2654435761u + 1;
  for (uint8_t i = 0; i < 2; ++i) Emit(Info().layers[i], i, Info().layers[i].burst);
}

void Particles::PauseAlone() {
  if (state == State::Playing) state = State::Paused;
}

void Particles::OnEnable() {
  Renderable::OnEnable();
  state = State::Stopped;
  if (playsOnEnable) PlayAlone();
}

void Particles::OnDisable() {
  particles.clear();
  state = State::Stopped;
  Renderable::OnDisable();
}

void Particles::Emit(const ParticleLayer& layer, uint8_t index, int count) {
  for (int i = 0; i < count && particles.size() < kMost; ++i) {
    Particle particle;
    // The root spreads them evenly over the disc: a quarter of them start within half the radius,
    // which is a quarter of the area.
    float around = Chance() * 2 * kPi, far = std::sqrt(Chance());
    Vector3 out(std::cos(around), 0, std::sin(around));
    particle.position = out * (layer.radius * far);
    particle.velocity = out * (layer.speed * (0.6f + 0.6f * Chance()));
    particle.velocity.y = layer.rise * (0.7f + 0.6f * Chance());
    particle.life = layer.life * (0.75f + 0.5f * Chance());
    particle.size = 0.8f + 0.4f * Chance();
    particle.turn = Chance();
    particle.layer = index;
    particles.push_back(particle);
  }
}

void Particles::OnFrame() {
  if (state == State::Paused || (state == State::Stopped && particles.empty())) return;
  float seconds = Time::Frame();
  const EffectInfo& what = Info();
  for (Particle& particle : particles) {
    const ParticleLayer& layer = what.layers[particle.layer];
    particle.age += seconds;
    particle.position += particle.velocity * seconds;
    particle.velocity.y -= layer.gravity * seconds;
    particle.turn += layer.spin * seconds;
  }
  std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.life; });
  if (state != State::Playing) return;

  time += seconds;
  for (uint8_t i = 0; i < 2; ++i) {
    owed[i] += what.layers[i].rate * seconds;
    // The fraction is carried over, so slow rates work at any frame rate: 30 a second over 0.05
    // seconds owes 1.5, of which one appears now and 0.5 waits. What Emit refuses because the
    // effect is full isn't owed any more.
    auto count = static_cast<int>(owed[i]);
    owed[i] -= static_cast<float>(count);
    Emit(what.layers[i], i, count);
  }
  if (time < Duration()) return;
  if (!what.loops) {
    state = State::Stopped;
    return;
  }
  // The overshoot counts for the next round: with a duration of 2, a time of 2.5 becomes 0.5. A
  // frame longer than several rounds still gives one burst.
  time = std::fmod(time, Duration());
  for (uint8_t i = 0; i < 2; ++i) Emit(what.layers[i], i, what.layers[i].burst);
}

void Particles::Draw(Painter& painter) {
  if (particles.empty()) return;
  const Matrix& world = object->World();
  // One scale serves all particles, taken at the object's origin.
  float scale = (world.x.Length() + world.y.Length()) / 2 * painter.PixelsPerUnit(world.origin);
  const EffectInfo& what = Info();
  for (const Particle& particle : particles) {
    const ParticleLayer& layer = what.layers[particle.layer];
    float t = particle.age / particle.life;
    float half = Lerp(layer.size, layer.endSize, t) * particle.size * scale / 2;
    Vector2 middle = painter.ToPixels(world * particle.position);
    float angle = particle.turn * 2 * kPi;
    Vector2 x{half, 0};
    // The turn is random from the start, but without spin it is ignored and the picture stays
    // upright.
    if (layer.spin != 0) x = {half * std::cos(angle), half * std::sin(angle)};
    // A quarter turn from x and just as long, so the picture stays square at any angle.
    Vector2 y{-x.y, x.x};
    Vector2 corners[4] = {middle - x - y, middle - x + y, middle + x + y, middle + x - y};
    Color tint = Lerp(layer.color, layer.endColor, t) * color;
    const auto& picture = layer.picture == ParticleLayer::Spark   ? ScenePictures::Spark()
                          : layer.picture == ParticleLayer::Ring  ? ScenePictures::Ring()
                          : layer.picture == ParticleLayer::Dot   ? ScenePictures::Dot()
                          : layer.picture == ParticleLayer::Petal ? ScenePictures::Petal()
                                                                  : Texture::White();
    painter.canvas.Quad(picture, corners, {0, 0, 1, 1}, tint, tint);
  }
}
