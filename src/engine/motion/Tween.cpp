/*
 * Turns descriptions of changes into tracks and plays them on a clock. The factories store two
 * closures in a track, one that reads the start value and one that applies a step; Play moves the
 * tracks into a shared TweenState. Start lists that state by object and advances it by 0, and
 * UpdateAll then advances it each frame. Handles refer to it weakly. Ending in any way sets
 * isOver, and the next UpdateAll removes the state from the lists.
 */
#include "engine/motion/Tween.h"

#include <algorithm>

#include "engine/drawing/Camera.h"
#include "engine/scene/ByOwner.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "engine/values/Log.h"
#include "engine/widgets/Widget.h"

// Maps progress from 0 to 1 onto eased progress, with 0 and 1 kept at the ends. OutBack runs past
// the goal and returns: t = 0.5 gives u = -0.5 and 1 + 0.25 * 0.35079, about 1.088.
float Apply(Ease ease, float t) {
  switch (ease) {
    case Ease::Linear:
      return t;
    case Ease::OutQuad:
      return t * (2 - t);
    case Ease::InCubic:
      return t * t * t;
    case Ease::InOutQuad:
      return t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
    case Ease::OutBack: {
      float u = t - 1;
      return 1 + u * u * (2.70158f * u + 1.70158f);
    }
  }
  return t;
}

// A playing tween or sequence: tracks on one clock.
struct TweenState {
  std::vector<Tween::Track> tracks;
  float length = 0;
  float time = 0;
  // Rounds left, the present one included; zero or less never counts down and so never ends.
  int loops = 1;
  bool unscaled = false, isOver = false, isPaused = false;
  std::function<void()> onComplete;
  std::vector<int> objects;  // that it moves, each once

  static std::vector<std::shared_ptr<TweenState>>& Playing() {
    // The initializer runs once, so the first use also hooks UpdateAll into the frame loop exactly
    // once.
    static auto* playing = [] {
      FrameLoop::Add(FrameLoop::Stage::Tweens, &TweenState::UpdateAll);
      return new std::vector<std::shared_ptr<TweenState>>;
    }();
    return *playing;
  }

  static ByOwner<TweenState>& ByObject() {
    static auto* byObject = new ByOwner<TweenState>;
    return *byObject;
  }

  static TweenHandle Start(std::shared_ptr<TweenState> state) {
    for (const Tween::Track& track : state->tracks) {
      auto& known = state->objects;
      if (!track.object || std::find(known.begin(), known.end(), track.object) != known.end()) continue;
      known.push_back(track.object);
      ByObject().Add(track.object, state);
    }
    Playing().push_back(state);
    // Applies whatever has no delay before Play returns. A tween of length 0 with one round
    // completes here.
    state->Guarded([&] { state->Advance(0); });
    TweenHandle handle;
    handle.state = state;
    return handle;
  }

  static void UpdateAll() {
    auto& playing = Playing();
    // The count is taken first, so a tween started by a callback is not advanced a second time in
    // this frame. The shared copy below keeps the state valid if the vector reallocates.
    for (size_t i = 0, count = playing.size(); i < count; ++i) {
      std::shared_ptr<TweenState> state = playing[i];
      if (state->isOver || state->isPaused) continue;
      state->Guarded([&] { state->Advance(state->unscaled ? Time::UnscaledFrame() : Time::Frame()); });
    }
    std::erase_if(playing, [](auto& state) {
      if (!state->isOver) return false;
      for (int object : state->objects) ByObject().Remove(object);
      return true;
    });
  }

  template<class F>
  void Guarded(F run) {
    // When the guard returns false, this tween ends and the others play on.
    if (!Log::Guard("a tween", run)) isOver = true;
  }

  // The newest tween owns its axes, and the others keep what is left, also in their later rounds. Parts of
  // one sequence share the axes round by round.
  void TakeOver(const Tween::Track& track) {
    for (auto& other : ByObject().Of(track.object)) {
      bool isOwn = other.get() == this;
      for (Tween::Track& known : other->tracks) {
        // A track that has not begun owns nothing yet; it will take its axes itself when it
        // begins. Only tracks with the same target compete.
        if (&known == &track || !known.hasAxes || known.target != track.target) continue;
        // Only the first beginning takes axes from other tweens, and for good. If a Y tween (2)
        // begins over a move of all axes (7), the move keeps 7 & ~2 = 5, in later rounds too.
        // Within one sequence nothing is noted as lost, so each track gets its axes back when it
        // begins in the next round.
        if (!isOwn && !track.hasAxes) known.lostAxes |= track.axes;
        if (isOwn || !track.hasAxes) known.axes &= ~track.axes;
      }
    }
  }

  void Begin(Tween::Track& track) {
    track.hasBegun = true;
    track.axes = track.allAxes & ~track.lostAxes;
    if (track.axes) TakeOver(track);
    // Set after TakeOver, which reads the old value to tell a first beginning from a later round.
    track.hasAxes = true;
    // The start value is read once. Later rounds begin from that same value, not from where the
    // last round ended.
    if (track.isRead) return;
    track.isRead = true;
    if (track.begin) track.begin();
  }

  void Advance(float seconds) {
    time += seconds;
    // One missing target ends the whole sequence, even if its track has not started. This comes
    // before the closures run, since they hold plain pointers to their targets.
    for (size_t i = 0; i < tracks.size() && !isOver; ++i) {
      if (tracks[i].object && !tracks[i].target) {
        isOver = true;  // silently
        return;
      }
    }
    while (!isOver) {
      RunTracks();
      if (isOver || time < length) return;
      if (loops > 0 && --loops == 0) {
        isOver = true;
        if (onComplete) onComplete();
        return;
      }
      // The surplus goes into the next round: with length 1, a time of 2.5 finishes two rounds and
      // leaves the third at 0.5.
      time = length > 0 ? time - length : 0;
      Rewind();
      // Without length each round would be over at once and an endless tween would never leave
      // this loop, so one round is played per call.
      if (length <= 0) return;
    }
  }

  void RunTracks() {
    for (size_t i = 0; i < tracks.size() && !isOver; ++i) {
      Tween::Track& track = tracks[i];
      if (track.isDone || time < track.start) continue;
      if (!track.hasBegun) Begin(track);
      // With zero seconds the comparison fails and t is 1, so nothing is divided by zero. With
      // start 1 and 2 seconds, time 2 gives t = 0.5.
      float t = time < track.start + track.seconds ? (time - track.start) / track.seconds : 1;
      // A track that has lost all its axes no longer applies anything but still makes its
      // callbacks. One that never had axes, such as a Number, always applies. The end passes
      // exactly 1, which the closures answer with the exact end value.
      if (track.apply && (track.axes || !track.allAxes))
        track.apply(t < 1 ? Apply(track.ease, t) : 1, track.axes);
      if (track.onStep) track.onStep();
      // A kill from a callback above also prevents the completion call.
      if (t < 1 || isOver) continue;
      track.isDone = true;
      if (track.onComplete) track.onComplete();
    }
  }

  void Rewind() {
    // Only the flags of the round are cleared; the start value read and the axes lost stay as they
    // are.
    for (Tween::Track& track : tracks) track.hasBegun = track.isDone = false;
  }
};

namespace {
// Takes the wanted value for the owned axes and the present one for the rest. With axes 5, x and z
// change while y stays free for another tween.
Vector3 Mixed(Vector3 now, Vector3 wanted, uint32_t axes) {
  return {axes & Tween::X ? wanted.x : now.x, axes & Tween::Y ? wanted.y : now.y,
          axes & Tween::Z ? wanted.z : now.z};
}

int ObjectOf(Entity* target) {
  auto* component = dynamic_cast<Component*>(target);
  // A component counts under its scene object, so KillAll and CompleteAll of that object find its
  // tweens. A target already gone gives -1, which is not 0, so the first Advance ends the tween.
  return component ? component->object->InstanceId() : target ? target->InstanceId() : -1;
}
}  // namespace

Tween::Tween(Ref<Entity> target, uint32_t axes, float seconds) {
  track.target = target;
  // Without any owner the object stays 0, and the tween plays without a check for a target.
  if (target.WasSet()) track.object = ObjectOf(target);
  track.axes = track.allAxes = axes;
  track.seconds = seconds;
}

Tween Tween::Move(SceneObject* object, Vector3 to, float seconds) {
  Tween tween(object, Position, seconds);
  // Shared because begin and apply are separate closures: one writes the start value and the other
  // reads it.
  auto from = std::make_shared<Vector3>();
  tween.track.begin = [=] { *from = object->Position(); };
  tween.track.apply = [=](float t, uint32_t axes) {
    object->SetPosition(Mixed(object->Position(), t == 1 ? to : Lerp(*from, to, t), axes));
  };
  return tween;
}

Tween Tween::MoveLocal(SceneObject* object, Vector3 to, float seconds) {
  Tween tween(object, Position, seconds);
  auto from = std::make_shared<Vector3>();
  tween.track.begin = [=] { *from = object->LocalPosition(); };
  tween.track.apply = [=](float t, uint32_t axes) {
    object->SetLocalPosition(Mixed(object->LocalPosition(), t == 1 ? to : Lerp(*from, to, t), axes));
  };
  return tween;
}

Tween Tween::MoveLocalAxis(SceneObject* object, Axis axis, float to, float seconds) {
  Tween tween = MoveLocal(object, {to, to, to}, seconds);
  // Only the chosen component of {to, to, to} gets through Mixed. Both masks must be narrowed, as
  // Begin computes the axes anew from allAxes.
  tween.track.axes = tween.track.allAxes = axis;
  return tween;
}

Tween Tween::Path(SceneObject* object, std::vector<Vector3> points, float seconds) {
  Tween tween(object, Position, seconds);
  auto path = std::make_shared<std::vector<Vector3>>(std::move(points));
  auto ends = std::make_shared<std::vector<float>>();  // how far each point lies along the way
  tween.track.begin = [=] {
    // The place at the start becomes the first point. This changes the list, so it relies on begin
    // running only once.
    path->insert(path->begin(), object->Position());
    ends->assign(1, 0);
    for (size_t i = 1; i < path->size(); ++i) {
      ends->push_back(ends->back() + ((*path)[i] - (*path)[i - 1]).Length());
    }
  };
  tween.track.apply = [=](float t, uint32_t axes) {
    // Progress is measured by distance, not by point. From x = 0 through 3 to 4 the ends are 0, 3
    // and 4; t = 0.5 gives a way of 2, two thirds along the first piece.
    float way = t * ends->back();
    size_t i = 1;
    while (i + 1 < path->size() && (*ends)[i] < way) ++i;
    Vector3 place = path->back();
    // With no points given, the list holds only the starting place, and the size check keeps ends
    // from being read past its end.
    if (t < 1 && i < path->size() && (*ends)[i] > (*ends)[i - 1]) {
      place = Lerp((*path)[i - 1], (*path)[i], (way - (*ends)[i - 1]) / ((*ends)[i] - (*ends)[i - 1]));
    }
    object->SetPosition(Mixed(object->Position(), place, axes));
  };
  return tween;
}

Tween Tween::Scale(SceneObject* object, Vector3 to, float seconds) {
  Tween tween(object, ScaleAxes, seconds);
  auto from = std::make_shared<Vector3>();
  tween.track.begin = [=] { *from = object->LocalScale(); };
  // Scale is a single axis, so there is nothing to mix: the tween either owns all of it or is not
  // applied.
  tween.track.apply = [=](float t, uint32_t) { object->SetLocalScale(t == 1 ? to : Lerp(*from, to, t)); };
  return tween;
}

Tween Tween::Rotate(SceneObject* object, Vector3 toDegrees, float seconds) {
  Tween tween(object, Rotation, seconds);
  auto from = std::make_shared<Quaternion>();
  Quaternion to = Quaternion::Euler(toDegrees);
  tween.track.begin = [=] { *from = object->LocalRotation(); };
  tween.track.apply = [=](float t, uint32_t) {
    object->SetLocalRotation(t == 1 ? to : Quaternion::Slerp(*from, to, t));
  };
  return tween;
}

Tween Tween::RotateEuler(SceneObject* object, Vector3 from, Vector3 to, float seconds) {
  Tween tween(object, Rotation, seconds);
  // No start value is read, since the caller gives it. Angles are mixed as plain numbers, so turns
  // beyond 180 degrees are kept.
  tween.track.apply = [=](float t, uint32_t) { object->SetLocalEuler(t == 1 ? to : Lerp(from, to, t)); };
  return tween;
}

Tween Tween::LookAt(SceneObject* object, Vector3 point, float seconds) {
  Tween tween(object, Rotation, seconds);
  auto from = std::make_shared<Quaternion>();
  tween.track.begin = [=] { *from = object->Rotation(); };
  tween.track.apply = [=](float t, uint32_t) {
    // Computed at each step from the present position, so the object ends facing the point even if
    // it moves meanwhile.
    Quaternion to = Quaternion::LookRotation(point - object->Position());
    object->SetRotation(t == 1 ? to : Quaternion::Slerp(*from, to, t));
  };
  return tween;
}

Tween Tween::Alpha(Widget* widget, float to, float seconds) {
  Tween tween(widget, AlphaAxis, seconds);
  auto from = std::make_shared<float>();
  tween.track.begin = [=] { *from = widget->Alpha(); };
  tween.track.apply = [=](float t, uint32_t) { widget->SetAlpha(t == 1 ? to : Lerp(*from, to, t)); };
  return tween;
}

Tween Tween::CameraSize(Camera* camera, float to, float seconds) {
  Tween tween(camera, SizeAxis, seconds);
  auto from = std::make_shared<float>();
  tween.track.begin = [=] { *from = camera->orthographicSize; };
  tween.track.apply = [=](float t, uint32_t) { camera->orthographicSize = t == 1 ? to : Lerp(*from, to, t); };
  return tween;
}

TweenHandle Tween::Play() && {
  auto state = std::make_shared<TweenState>();
  state->length = track.start + track.seconds;
  state->loops = loops;
  state->unscaled = unscaled;
  // Of a looping tween the completion comes once, at the end.
  state->onComplete = std::move(track.onComplete);
  // A moved-from std::function may still hold a call, and RunTracks would then make it in every
  // round.
  track.onComplete = nullptr;
  state->tracks.push_back(std::move(track));
  return TweenState::Start(std::move(state));
}

void Tween::CompleteAll(const SceneObject* object) {
  for (auto& state : TweenState::ByObject().Of(object->InstanceId())) {
    TweenHandle handle;
    handle.state = state;
    handle.CompleteNow();
  }
}

void Tween::KillAll(const SceneObject* object) {
  // Only marks them: no completion is called, and values stay where they are.
  for (auto& state : TweenState::ByObject().Of(object->InstanceId())) state->isOver = true;
}

Sequence Sequence::Append(Tween&& tween) && {
  lastStart = length;
  tween.track.start += lastStart;
  length = tween.track.start + tween.track.seconds;
  tracks.push_back(std::move(tween.track));
  return std::move(*this);
}

Sequence Sequence::Join(Tween&& tween) && {
  return std::move(*this).Insert(lastStart, std::move(tween));
}

Sequence Sequence::Insert(float at, Tween&& tween) && {
  tween.track.start += at;
  // The length grows only if the tween ends later than the rest. lastStart is left alone, so Join
  // still refers to the last one appended.
  length = std::max(length, tween.track.start + tween.track.seconds);
  tracks.push_back(std::move(tween.track));
  return std::move(*this);
}

Sequence Sequence::Call(std::function<void()> call) && {
  Tween::Track track;
  // A track of zero seconds without target or axes: it completes as soon as the clock reaches it,
  // once a round. At the very end it still comes before the sequence's own completion.
  track.start = length;
  track.onComplete = std::move(call);
  tracks.push_back(std::move(track));
  return std::move(*this);
}

TweenHandle Sequence::Play() && {
  auto state = std::make_shared<TweenState>();
  state->tracks = std::move(tracks);
  state->length = length;
  state->loops = loops;
  state->unscaled = unscaled;
  state->onComplete = std::move(onComplete);
  return TweenState::Start(std::move(state));
}

void TweenHandle::Kill() {
  if (auto playing = state.lock()) playing->isOver = true;
}

bool TweenHandle::IsPlaying() const {
  auto playing = state.lock();
  return playing && !playing->isOver && !playing->isPaused;
}

void TweenHandle::CompleteNow() {
  auto playing = state.lock();
  if (!playing || playing->isOver) return;
  // Remaining rounds are dropped. Tracks that have not begun yet begin now, read their start
  // values and go straight to their ends.
  playing->loops = 1;
  playing->time = playing->length;
  playing->Guarded([&] { playing->Advance(0); });
}

void TweenHandle::PlayForward() {
  if (auto playing = state.lock()) playing->isPaused = false;
}

void TweenHandle::Pause() {
  if (auto playing = state.lock()) playing->isPaused = true;
}

void TweenHandle::Restart() {
  auto playing = state.lock();
  if (!playing || playing->isOver) return;
  playing->time = 0;
  playing->isPaused = false;
  for (Tween::Track& track : playing->tracks) {
    // Begin then treats the track as new, so it takes its axes back from other tweens. The start
    // values first read are used again, and rounds already played are not given back.
    track.hasAxes = false;
    track.lostAxes = 0;
  }
  playing->Rewind();
}
