// Plays named states: changes of an object and its children over time, with calls at given moments.
//
//   <States start="idle">
//     <State name="idle" length="2" loops="true">
//       <Key at="1" scale="1,1.03,1"/>
//     </State>
//     <State name="open" length="0.8" next="idle">
//       <Key node="lid" at="0.3" rotation="-70,0,0"/>
//       <Call at="0.5" method="OpenBoxOK" text="gold"/>
//     </State>
//     <Go trigger="idle2" to="idle2"/>  <Go bool="Blink" to="blink"/>  <Go bool="Blink" is="false"
//     to="idle"/>
//   </States>
//
// - Keys tell how a node differs from how it stands at rest: position and rotation are added, scale and alpha
//   multiply. Before the first key and after the last one, a state without loop holds; one with loop returns
//   to rest at both ends unless keys stand there.
// - `sprite` changes the picture at once.
// - A state without keys still lasts its time and makes its calls; an unknown state lasts a second.
// - Calls go to the nearest object, this one first, that has the method. One that sets the speed to 0
//   pauses the animation at its own moment.
#pragma once

#include <map>
#include <memory>
#include <optional>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

struct AnimationState {
  struct Pose {
    Vector3 position, rotation, scale{1, 1, 1};
    float alpha = 1;
  };
  struct Key {
    float at = 0;
    Pose pose;
    std::string sprite;
  };
  struct Call {
    float at = 0;
    std::string method;
    Value value;
  };
  std::string name;
  float length = 1;
  bool loops = false;
  std::string next;                              // played when this one is over
  std::map<std::string, std::vector<Key>> keys;  // by the path of the node; "" is the animator's own object
  std::vector<Call> calls;                       // in order of time

  Pose At(const std::vector<Key>& track, float time) const;
};

class AnimationSet {
 public:
  struct Change {
    std::string trigger, condition;  // one of the two
    bool is = true;
    std::string from, to;  // from none: any state
  };
  std::vector<AnimationState> states;
  std::vector<Change> changes;
  std::string start;

  const AnimationState* Find(std::string_view name) const;

  // Every fault is told as "file:line: what", and what is faulty is left out.
  static std::shared_ptr<AnimationSet> Read(std::string_view text, std::string_view file,
                                            std::vector<std::string>& faults);
  // By name, from where the texts come from. None, with a log line, when there is no such set.
  using Source = std::function<std::optional<std::string>(std::string_view name)>;
  static void SetSource(Source source);
  static std::shared_ptr<const AnimationSet> Named(const std::string& name);
  // How carved figures move: idle, walk, lookaround, attack and death.
  static const std::shared_ptr<const AnimationSet>& Figure();
};

class Animator : public Component {
  COMPONENT(Animator, Component, states, set, speed, onStateEntered, SetTrigger, PlayState)
 public:
  // At once. The running state goes on when it is asked for without a start.
  void Play(std::string_view state);
  void PlayFrom(std::string_view state, float fraction);
  void PlayFromTime(std::string_view state, float seconds);
  // Over a part of the new state's length.
  void CrossFade(std::string_view state, float fraction);
  // When the present state, or the last one queued, is over; a looping one ends with its round.
  void Queue(std::string state) { queue.push_back(std::move(state)); }
  void PlayState(const std::string& state) { Play(state); }  // for calls by name

  float speed = 1;  // 0 pauses
  const std::string& CurrentState() const { return current.name; }
  float CurrentLength() const { return current.length; }
  float CurrentFraction() const { return time / current.length; }

  void SetTrigger(const std::string& name);
  void SetBool(const std::string& name, bool value);
  bool GetBool(const std::string& name) const;

  Event<std::string> onStateEntered;

  // The running state goes on when the new set has one of that name.
  void SetStates(std::shared_ptr<const AnimationSet> value);
  // Moves on by so many seconds and shows the result inside the call.
  void Evaluate(float seconds);

 protected:
  void OnEnable() override;
  void OnFrame() override;
  void OnFieldsChanged() override;

 private:
  struct Node {
    Ref<SceneObject> object;
    AnimationState::Pose rest, shown, before;  // before: where a cross-fade started
  };
  void Enter(std::string_view state, float at, float fade);
  void Advance(float seconds);
  bool MakeCalls(float from, float to);  // false when one of them has led elsewhere
  void EndRound();
  bool Follow(const std::function<bool(const AnimationSet::Change&)>& applies);
  void Show();
  Node& NodeAt(const std::string& path);

  std::string states;  // the name of a set, for layouts
  std::shared_ptr<const AnimationSet> set;
  AnimationState current;
  float time = 0, fadeLeft = 0, fadeLength = 0;
  bool isOver = false;
  bool isAsked = false;  // for a state, while the object was hidden
  uint32_t entries = 0;  // changes with every state entered
  std::vector<std::string> queue;
  std::map<std::string, bool> bools;
  std::map<std::string, Node> nodes;
  std::map<std::string, std::string> sprites;  // as last shown
};
