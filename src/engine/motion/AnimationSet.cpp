/*
 * Turns XML into sets of animation states and keeps the loaded ones by name. Named fetches the
 * text from the function given to SetSource, has Reader build the set and remembers the result;
 * "figure" is built in and needs no source. Reader goes on after a fault and gathers them as text,
 * so one bad attribute doesn't cost the whole set; XML that can't be parsed gives none. The source
 * has to be set before Named is asked for a set from outside.
 */
#include <algorithm>
#include <pugixml.hpp>

#include "engine/motion/Animator.h"

namespace {

AnimationSet::Source& TheSource() {
  // Made at the first use and not destroyed, so it can be reached while other statics are being
  // set up or torn down.
  static auto* source = new AnimationSet::Source;
  return *source;
}

// Keys hold offsets from the rest pose, and a key without values is the rest pose itself, as at
// 0.25 in "walk". Looping states find their own way back to rest at their length; "death" doesn't
// loop and keeps its last key.
constexpr std::string_view kFigure = R"(
<States start="idle">
  <State name="idle" length="2.4" loops="true"> <Key at="1.2" scale="1.02,0.97,1.02"/> </State>
  <State name="walk" length="0.5" loops="true">
    <Key at="0.12" position="0,0.07,0" rotation="0,0,5"/> <Key at="0.25"/>
    <Key at="0.37" position="0,0.07,0" rotation="0,0,-5"/>
  </State>
  <State name="lookaround" length="4" loops="true">
    <Key at="0.8" rotation="0,28,0"/> <Key at="1.6" rotation="0,28,0"/>
    <Key at="2.4" rotation="0,-28,0"/> <Key at="3.2" rotation="0,-28,0"/>
  </State>
  <State name="attack" length="0.9" loops="true">
    <Key at="0.25" rotation="-12,0,0" scale="1,0.95,1"/> <Key at="0.4" rotation="20,0,0" scale="1,1.06,1"/>
    <Key at="0.65"/>
  </State>
  <State name="death" length="1.4">
    <Key at="0.5" rotation="-82,0,0"/> <Key at="0.9" rotation="-82,0,0"/> <Key at="1.4" rotation="-82,0,0" alpha="0"/>
  </State>
</States>)";

class Reader {
 public:
  Reader(std::string_view text, std::string_view file, std::vector<std::string>& faults)
      : text(text), file(file), faults(faults) {}

  std::shared_ptr<AnimationSet> Read() {
    pugi::xml_document document;
    pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) {
      Fault(result.offset, result.description());
      return nullptr;
    }
    auto set = std::make_shared<AnimationSet>();
    pugi::xml_node root = document.document_element();
    for (pugi::xml_node node : root.children()) {
      std::string_view element = node.name();
      if (element == "State") {
        set->states.push_back(ReadState(node));
      } else if (element == "Go") {
        // A change answers to a trigger or to a bool; without "is" the bool has to be true.
        set->changes.push_back({node.attribute("trigger").as_string(), node.attribute("bool").as_string(),
                                node.attribute("is").as_bool(true), node.attribute("from").as_string(),
                                node.attribute("to").as_string()});
      } else if (node.type() == pugi::node_element) {
        Fault(node.offset_debug(), Concat("there is no element ", element));
      }
    }
    // Without a start the first state in the text is taken.
    set->start = root.attribute("start").as_string(set->states.empty() ? "" : set->states[0].name.c_str());
    // Runs after everything is read, so a state may name one that stands further down. An unknown
    // name is reported, but the set is still returned.
    auto check = [&](const std::string& name) {
      if (!name.empty() && !set->Find(name)) faults.push_back(Concat(file, ": there is no state ", name));
    };
    check(set->start);
    for (const AnimationState& state : set->states) check(state.next);
    for (const AnimationSet::Change& change : set->changes) check(change.to);
    return set;
  }

 private:
  void Fault(ptrdiff_t position, const std::string& what) {
    size_t length = std::min(static_cast<size_t>(std::max<ptrdiff_t>(position, 0)), text.size());
    faults.push_back(
        Concat(file, ":", 1 + std::count(text.begin(), text.begin() + length, '\n'), ": ", what));
  }

  // An attribute that isn't there is no fault and leaves the value as it was, so the defaults of
  // the structs hold.
  template<class T>
  void Get(pugi::xml_node node, const char* name, T& out) {
    pugi::xml_attribute attribute = node.attribute(name);
    if (attribute && !detail::ParseValue(attribute.as_string(), out)) {
      Fault(node.offset_debug(), Concat(name, "=\"", attribute.as_string(), "\" can't be read"));
    }
  }

  AnimationState ReadState(pugi::xml_node node) {
    AnimationState state;
    state.name = node.attribute("name").as_string();
    state.next = node.attribute("next").as_string();
    Get(node, "length", state.length);
    Get(node, "loops", state.loops);
    // Written as a negation so that NaN is caught too. The length must stay above zero because the
    // Animator steps through time in rounds of it.
    if (!(state.length > 0)) {
      Fault(node.offset_debug(), "a state must last some time");
      state.length = 0.01f;
    }
    for (pugi::xml_node child : node.children()) {
      std::string_view element = child.name();
      if (element == "Key") {
        AnimationState::Key key;
        Get(child, "at", key.at);
        Get(child, "position", key.pose.position);
        Get(child, "rotation", key.pose.rotation);
        Get(child, "scale", key.pose.scale);
        Get(child, "alpha", key.pose.alpha);
        key.sprite = child.attribute("sprite").as_string();
        // Tracks are grouped by the path of the node. Without one the path is empty, which the
        // Animator takes as its own object.
        state.keys[child.attribute("node").as_string()].push_back(std::move(key));
      } else if (element == "Call") {
        AnimationState::Call call;
        Get(child, "at", call.at);
        // Needs the length, which is why that is read before the children. A call placed after the
        // end is made at the end instead of being missed.
        call.at = std::clamp(call.at, 0.0f, state.length);
        call.method = child.attribute("method").as_string();
        if (child.attribute("text")) call.value = child.attribute("text").as_string();
        // Comes second, so the number wins if both are given.
        if (child.attribute("number")) call.value = child.attribute("number").as_int();
        state.calls.push_back(std::move(call));
      } else if (child.type() == pugi::node_element) {
        Fault(child.offset_debug(), Concat("there is no element ", element));
      }
    }
    // AnimationState::At relies on keys in order of time. The sort is stable, so of two keys at
    // the same time the one written later still comes later and wins.
    auto byTime = [](const auto& a, const auto& b) { return a.at < b.at; };
    for (auto& [path, track] : state.keys) std::stable_sort(track.begin(), track.end(), byTime);
    std::stable_sort(state.calls.begin(), state.calls.end(), byTime);
    return state;
  }

  // Views and a reference: the text, the name and the list of faults must outlive the reader.
  std::string_view text, file;
  std::vector<std::string>& faults;
};

}  // namespace

// The first state of that name wins. The pointer leads into the set's own list and is good for as
// long as that stays unchanged.
const AnimationState* AnimationSet::Find(std::string_view name) const {
  for (const AnimationState& state : states) {
    if (state.name == name) return &state;
  }
  return nullptr;
}

std::shared_ptr<AnimationSet> AnimationSet::Read(std::string_view text, std::string_view file,
                                                 std::vector<std::string>& faults) {
  return Reader(text, file, faults).Read();
}

void AnimationSet::SetSource(Source source) {
  TheSource() = std::move(source);
}

std::shared_ptr<const AnimationSet> AnimationSet::Named(const std::string& name) {
  static auto* known = new std::map<std::string, std::shared_ptr<const AnimationSet>>;
  // A set whose XML couldn't be parsed is remembered as null, so its faults are logged once. A
  // name without any text isn't remembered and is asked for again next time.
  if (auto found = known->find(name); found != known->end()) return found->second;
  if (name == "figure") return Figure();
  std::optional<std::string> text = TheSource() ? TheSource()(name) : std::nullopt;
  if (!text) {
    Log::Error("there are no animation states ", name);
    return nullptr;
  }
  std::vector<std::string> faults;
  std::shared_ptr<const AnimationSet> set = Read(*text, name, faults);
  for (const std::string& fault : faults) Log::Error(fault);
  return known->emplace(name, std::move(set)).first->second;
}

const std::shared_ptr<const AnimationSet>& AnimationSet::Figure() {
  static const std::shared_ptr<const AnimationSet> set = [] {
    std::vector<std::string> faults;
    return Read(kFigure, "figure", faults);
  }();
  return set;
}
