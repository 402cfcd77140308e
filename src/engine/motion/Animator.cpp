/*
 * Plays one state of an AnimationSet at a time on an object and the nodes below it. OnFrame moves
 * the time on through Advance, which makes the calls that are due and ends rounds, and Show writes
 * the resulting pose. A new state comes in through Enter, whether it was asked for by name, by a
 * trigger or bool, or follows a finished one. Calls and listeners may start another state or
 * destroy the animator, so the code behind them checks a Ref to itself and the counter of entries
 * before it goes on.
 */
#include "engine/motion/Animator.h"

#include "engine/scene/Time.h"
#include "engine/widgets/Opacity.h"

REGISTER_COMPONENT(Animator)

using Pose = AnimationState::Pose;

namespace {

// Seconds given to a state the set doesn't have, so that it still runs and ends.
constexpr float kUnknownLength = 1;

Pose Mix(const Pose& a, const Pose& b, float t) {
  return {Lerp(a.position, b.position, t), Lerp(a.rotation, b.rotation, t), Lerp(a.scale, b.scale, t),
          Lerp(a.alpha, b.alpha, t)};
}

// Slow at both ends, fast in the middle: 0.25 gives about 0.16, 0.5 stays 0.5.
float Smooth(float t) {
  return t * t * (3 - 2 * t);
}

}  // namespace

// Blends between the last key at or before the time and the next one after it. In "walk", halfway
// from the key at 0.12 to the one at 0.25, the tilt of 5 degrees is down to 2.5. The track must be
// sorted and not empty.
Pose AnimationState::At(const std::vector<Key>& track, float time) const {
  Key first, last;  // at rest
  last.at = length;
  if (!loops) {
    // A state that doesn't loop holds its last key to the end instead of returning to rest.
    last.pose = track.back().pose;
  }
  const Key* before = &first;
  const Key* after = &last;
  for (const Key& key : track) {
    if (key.at <= time) before = &key;
    if (key.at > time) {
      after = &key;
      break;
    }
  }
  // Avoids a division by zero where both lie at the same time, as at the end of a state whose last
  // key is at its length.
  if (after->at <= before->at) return before->pose;
  return Mix(before->pose, after->pose, Smooth(Clamp01((time - before->at) / (after->at - before->at))));
}

void Animator::OnFieldsChanged() {
  if (!states.empty()) set = AnimationSet::Named(states);
}

// Swaps the set without a visible restart if it knows the present state: a quarter of the way
// through stays a quarter, whatever the new length. Otherwise the new set begins at its start.
// While not running it merely keeps the set for OnEnable.
void Animator::SetStates(std::shared_ptr<const AnimationSet> value) {
  set = std::move(value);
  if (!IsRunning()) return;
  const AnimationState* same = set ? set->Find(current.name) : nullptr;
  if (same) {
    // Has to be taken before the present state is overwritten.
    float fraction = CurrentFraction();
    current = *same;
    time = fraction * current.length;
    Show();
  } else if (set) {
    Enter(set->start, 0, 0);
  }
}

void Animator::OnEnable() {
  // A state asked for while the object was hidden comes before the set's own start.
  if (isAsked) {
    Show();
  } else if (set) {
    Enter(set->start, 0, 0);
  }
  isAsked = false;
}

void Animator::OnFrame() {
  if (speed != 0) Advance(Time::Frame() * speed);
}

// Asking again for a state that is still running changes nothing, so this may be called every
// frame; one that is over starts anew. PlayFrom and PlayFromTime restart in either case.
void Animator::Play(std::string_view state) {
  if (entries != 0 && current.name == state && !isOver) return;
  Enter(state, 0, 0);
}

void Animator::PlayFrom(std::string_view state, float fraction) {
  const AnimationState* found = set ? set->Find(state) : nullptr;
  Enter(state, fraction * (found ? found->length : kUnknownLength), 0);
}

void Animator::PlayFromTime(std::string_view state, float seconds) {
  Enter(state, seconds, 0);
}

// The fraction is of the new state's length: 0.25 into a state of 2.4 seconds fades for 0.6.
void Animator::CrossFade(std::string_view state, float fraction) {
  if (entries != 0 && current.name == state && !isOver) return;
  Enter(state, 0, fraction);
}

void Animator::Enter(std::string_view state, float at, float fade) {
  const AnimationState* found = set ? set->Find(state) : nullptr;
  std::string name(state);  // it may be the present state's own text
  if (found) {
    current = *found;
  } else {
    // An unknown state is entered all the same, without keys, so its name is kept and listeners
    // hear of it.
    current = {};
    current.name = name;
    current.length = kUnknownLength;
  }
  time = std::max(at, 0.0f);
  isOver = false;
  isAsked = !IsRunning();
  fadeLength = fadeLeft = fade * current.length;
  // The fade starts from what is on show now, even if that is itself halfway through a fade.
  for (auto& [path, node] : nodes) node.before = node.shown;
  uint32_t entry = ++entries;
  Ref<Animator> self = this;
  Show();
  onStateEntered(this, name);
  if (self && entry == entries && set) {
    // Conditions that already hold lead on at once, but never round in a circle.
    Follow([&](const AnimationSet::Change& change) {
      return !change.condition.empty() && !change.from.empty() && GetBool(change.condition) == change.is;
    });
  }
}

void Animator::Evaluate(float seconds) {
  Advance(seconds);
  Show();
}

void Animator::Advance(float seconds) {
  // A finished state stands still until something is queued.
  if (entries == 0 || (isOver && queue.empty())) return;
  if (isOver) EndRound();
  // Time may run backwards, but a fade still moves towards its end.
  fadeLeft = std::max(0.0f, fadeLeft - std::abs(seconds));
  Ref<Animator> self = this;
  // A long frame may run through several states; each still makes its calls.
  for (int round = 0; round < 100 && !isOver; ++round) {
    float end = std::min(time + seconds, current.length);
    uint32_t entry = entries;
    float from = time;
    time = std::max(end, 0.0f);
    if (!MakeCalls(from, time) || !self || entry != entries) return;
    if (from + seconds < current.length) break;
    // Carries the rest of the frame over: 0.25 seconds from 0.4 in a state of 0.5 leave 0.15 for
    // the next round.
    seconds = from + seconds - current.length;
    EndRound();
    if (!self) return;
  }
  Show();
}

// Makes the calls between two times and returns false if the caller has to stop: the animator is
// gone, another state was entered or a call paused it.
bool Animator::MakeCalls(float from, float to) {
  Ref<Animator> self = this;
  uint32_t entry = entries;
  const bool wasPaused = speed == 0;
  // Copied first, since a call may enter another state and replace the list being read.
  std::vector<AnimationState::Call> due;
  for (const AnimationState::Call& call : current.calls) {
    // The last moment belongs to this round, the first one to it as well.
    if ((call.at > from || (from == 0 && call.at == 0)) && call.at <= to && to > from) due.push_back(call);
  }
  for (const AnimationState::Call& call : due) {
    object->CallUpwards(call.method, call.value.IsNone() ? Args() : Args(call.value));
    if (!self || entry != entries) return false;
    // When speed was already 0, time is being moved by hand, and the remaining calls are made as
    // usual.
    if (speed != 0 || wasPaused) continue;
    time = call.at;  // it paused the animation: what is due later waits
    Show();
    return false;
  }
  return true;
}

// What is queued comes first, even before another round of a looping state; then the loop, then
// the state's own successor.
void Animator::EndRound() {
  if (!queue.empty()) {
    std::string next = std::move(queue.front());
    // Taken off before Enter, whose listeners may change the queue.
    queue.erase(queue.begin());
    Enter(next, 0, 0);
  } else if (current.loops) {
    time = 0;
  } else if (!current.next.empty()) {
    Enter(std::string(current.next), 0, 0);
  } else {
    isOver = true;
  }
}

// A trigger isn't remembered: if no change fits the present state, it is lost.
void Animator::SetTrigger(const std::string& name) {
  Follow([&](const AnimationSet::Change& change) { return change.trigger == name; });
}

void Animator::SetBool(const std::string& name, bool value) {
  // A bool not set before counts as false, so setting it to false at first leads nowhere.
  bool& known = bools[name];
  if (known == value) return;
  known = value;
  Follow([&](const AnimationSet::Change& change) { return change.condition == name && change.is == value; });
}

bool Animator::GetBool(const std::string& name) const {
  auto found = bools.find(name);
  return found != bools.end() && found->second;
}

// The first fitting change in the order of the set wins. An empty "from" fits any state, and a
// change into the present state is passed over.
bool Animator::Follow(const std::function<bool(const AnimationSet::Change&)>& applies) {
  if (!set) return false;
  for (const AnimationSet::Change& change : set->changes) {
    if (!applies(change) || change.to == current.name) continue;
    if (!change.from.empty() && change.from != current.name) continue;
    Enter(std::string(change.to), 0, 0);
    return true;
  }
  return false;
}

Animator::Node& Animator::NodeAt(const std::string& path) {
  Node& node = nodes[path];
  // A node that wasn't found is looked for again at the next Show, so it may be added later.
  if (node.object) return node;
  node.object = path.empty() ? object : object->Descendant(path);
  return node;
}

void Animator::Show() {
  for (auto& [path, track] : current.keys) NodeAt(path);
  float faded = fadeLength > 0 ? 1 - fadeLeft / fadeLength : 1;
  // Goes through nodes of earlier states as well: those the present state has no track for get the
  // rest pose and so return to where they were.
  for (auto& [path, node] : nodes) {
    if (!node.object) continue;
    auto track = current.keys.find(path);
    Pose pose = track != current.keys.end() ? current.At(track->second, time) : Pose();
    Pose& rest = node.rest;
    const Pose last = std::exchange(node.shown, faded < 1 ? Mix(node.before, pose, faded) : pose);
    const Pose &now = node.shown, still;
    // What the animation leaves alone belongs to others, who may have moved it meanwhile.
    if (last.position == still.position) rest.position = node.object->LocalPosition();
    if (last.rotation == still.rotation) rest.rotation = node.object->LocalEuler();
    if (last.scale == still.scale) rest.scale = node.object->LocalScale();
    if (last.alpha == still.alpha) rest.alpha = OpacityOf(node.object);
    // Position and rotation are added to the rest values, scale and opacity multiplied with them.
    // Values that didn't change aren't written, which leaves them free for others to set.
    if (now.position != last.position) node.object->SetLocalPosition(rest.position + now.position);
    if (now.rotation != last.rotation) node.object->SetLocalEuler(rest.rotation + now.rotation);
    if (now.scale != last.scale) node.object->SetLocalScale(rest.scale.Scaled(now.scale));
    if (now.alpha != last.alpha) SetOpacity(node.object, rest.alpha * now.alpha);
    if (track == current.keys.end()) continue;
    // Sprites don't blend: the last one named up to now holds, and it is set when it differs from
    // the one set before.
    const std::string* sprite = nullptr;
    for (const AnimationState::Key& key : track->second) {
      if (key.at <= time && !key.sprite.empty()) sprite = &key.sprite;
    }
    if (!sprite || sprites[path] == *sprite) continue;
    sprites[path] = *sprite;
    for (Component* component : node.object->Components()) {
      const FieldInfo* field = component->Class().Field("sprite");
      if (field && field->parse(*component, *sprite)) component->OnFieldsChanged();
    }
  }
}
