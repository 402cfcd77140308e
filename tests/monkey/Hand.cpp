/*
 * Plays the game at random: each call of Act rolls for one deed and carries it out as finger and
 * key events, with frames stepped in between, or by opening something directly. Targets for the
 * finger are drawn from all components in the scene and kept only if a tap at their pixel would
 * hit them. Counts that last for the whole run steer buttons, features and panels towards what was
 * tried least. A mood shared by all deeds holds back those that would leave the present panel.
 */
#include "tests/monkey/Hand.h"

#include <map>
#include <set>

#include "engine/device/Display.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/TextInput.h"
#include "startup/SceneLoader.h"
#include "tests/monkey/Lesson.h"
#include "tests/monkey/Play.h"
#include "tests/ui/PanelSamples.h"
#include "ui/UIManager.h"

namespace {

Vector2 Anywhere() {
  return {static_cast<float>(Display::Width()) * Play::Part(),
          static_cast<float>(Display::Height()) * Play::Part()};
}

// Where it is on the screen; none when it is out of sight.
std::optional<Vector2> PixelOf(const SceneObject& object) {
  Camera* camera = Camera::OfLayer(object.Layer());
  auto* area = object.Get<Collider>();
  if (!camera || !area) return {};
  // The middle of the collider is used, as the object's own position may lie elsewhere.
  const auto pixel = Vector2(camera->WorldToScreen(object.ToWorld(area->Center())));
  const bool isSeen =
      pixel.x >= 0 && pixel.y >= 0 && pixel.x < Display::Width() && pixel.y < Display::Height();
  return isSeen ? std::optional(pixel) : std::nullopt;
}

// For a while he stays with what he has found, else no feature would see more than his first two taps.
bool IsPatient() {
  static double moodEnds = 0;
  static bool isPatient = false;
  // A mood lasts 3 to 42 seconds of played time, and three in four are patient. Even then one
  // question in twelve is answered with no, so that he can still leave.
  if (Play::time > moodEnds) {
    isPatient = Play::Dice(4) > 0;
    moodEnds = Play::time + 3 + Play::Dice(40);
  }
  return isPatient && Play::Dice(12) > 0;
}

bool LeadsAway(const std::string& path) {
  return path.ends_with("CloseButton") || path.ends_with("BtnReturn");
}

// Of a few that come to his mind, the one that he has tried least; what he knows already bores him.
template<class List, class Count>
auto LeastKnown(const List& list, Count&& count) {
  // Four draws, which may repeat. With counts 3, 0, 2, 0 the second draw wins, since a tie keeps
  // the earlier one. The count function must return a reference, as the winner's count is raised
  // through it, and the result points into the list, which has to outlive it.
  constexpr int kThoughts = 4;
  auto* least = &Play::OneOf(list);
  for (int i = 1; i < kThoughts; ++i) {
    auto* other = &Play::OneOf(list);
    if (count(*other) < count(*least)) least = other;
  }
  ++count(*least);
  return least;
}

// One that takes a tap where it stands. Panels are looked at more often than the main screen around them.
template<class T>
T* Reachable(Vector2& pixel) {
  // Collected anew on each call, because the last deed may have destroyed or created objects.
  std::vector<T*> all;
  for (SceneObject* root : SceneObject::Roots()) {
    for (T* one : root->AllInChildren<T>()) all.push_back(one);
  }
  // Draws may hit the same object again, so null means that thirty draws failed, not that nothing
  // can be reached.
  for (int attempt = 0; attempt < 30 && !all.empty(); ++attempt) {
    T* one = Play::OneOf(all);
    const std::optional<Vector2> place = Hand::Reach(*one->object);
    if (!place) continue;
    const std::string path = Hand::PathOf(*one->object);
    if (path.find("BackButtonConfirmPanel") != path.npos) continue;  // ends the game
    // Seven in eight finds on the main screen are passed over.
    if (path.find("MainPanel") != path.npos && Play::Dice(8)) continue;
    if (LeadsAway(path) && IsPatient()) continue;
    // Written on success only. Drag relies on this to keep its random start when nothing is found.
    pixel = *place;
    return one;
  }
  return nullptr;
}

}  // namespace

// The root's name is left out unless the object is the root itself. A path of more than 110
// characters keeps its last 107 behind three dots, so the end, which LeadsAway looks at, survives.
std::string Hand::PathOf(const SceneObject& object) {
  std::string path = object.Name();
  for (const SceneObject* above = object.Parent(); above && above->Parent(); above = above->Parent()) {
    path = above->Name() + "/" + path;
  }
  return path.size() > 110 ? "..." + path.substr(path.size() - 107) : path;
}

void Hand::Act() {
  struct Deed {
    int share;
    void (*act)();
    bool leadsAway = false;
  };
  // The shares add up to 100, so every roll from 0 to 99 ends in a deed; a share that is raised
  // must be taken from another. A roll of 60 becomes 14 after the first row, 3 after the second
  // and -5 at the third, which is a drag.
  static constexpr Deed deeds[]{{46, PressButton},
                                {11, TouchSomething},
                                {8, Drag},
                                {2, Pinch},
                                {6, Type},
                                {4, Visit},
                                {6, GoBack, true},
                                {9, OpenFeature, true},
                                {3, OpenPanel, true},
                                {2, ChangeScene, true},
                                {2, [] { Tap(Anywhere()); }},
                                {1, [] { UIManager::instance().ClearPopUI(); }, true}};
  int chosen = Play::Dice(100);
  for (const Deed& deed : deeds) {
    // A deed that leads away turns into a press of a button while he is patient.
    if ((chosen -= deed.share) < 0) return deed.leadsAway && IsPatient() ? PressButton() : deed.act();
  }
}

// The finger rests for the given number of frames, and one more frame lets the game handle its
// release.
void Hand::Tap(Vector2 place, int frames) {
  Input::FingerDown(0, place);
  for (int i = 0; i < frames; ++i) Play::Step();
  Input::FingerUp(0, place);
  Play::Step();
}

std::optional<Vector2> Hand::Reach(const SceneObject& object) {
  const std::optional<Vector2> place = PixelOf(object);
  const Collider* hit = place ? Input::At(*place) : nullptr;
  // What lies topmost at the pixel must belong to the object; otherwise something covers it.
  return hit && hit->object->IsBelow(&object) ? place : std::nullopt;
}

void Hand::PressOneOf(const SceneObject& panel) {
  for (Button* button : panel.AllInChildren<Button>()) {
    // Being on the screen is enough here; whether something covers the button isn't asked.
    if (auto place = PixelOf(*button->object)) return Tap(*place);
  }
}

std::vector<Hand::Place> Hand::ButtonsIn(const SceneObject& panel) {
  std::vector<Place> places;
  for (Button* button : panel.AllInChildren<Button>()) {
    const std::optional<Vector2> place = Reach(*button->object);
    if (place && button->IsUsable()) places.push_back({PathOf(*button->object), *place});
  }
  return places;
}

void Hand::PressButton() {
  // What he knows already bores him.
  constexpr int kLooks = 4;
  static std::map<std::string, int> pressed;
  Vector2 place;
  Button* button = nullptr;
  // Keeps the least pressed of up to four finds, with the pixel that belongs to it. Presses are
  // counted by path, so a button that is created again keeps its count.
  for (int i = 0; i < kLooks; ++i) {
    Vector2 there;
    Button* other = Reachable<Button>(there);
    if (!other || (button && pressed[PathOf(*other->object)] >= pressed[PathOf(*button->object)])) continue;
    button = other;
    place = there;
  }
  // With no button in reach he taps what the lessons offer instead.
  if (!button) return Visit();
  ++pressed[PathOf(*button->object)];
  // One press in six is a double or triple one. All taps go to the same pixel, even if the first
  // has already changed what is there.
  const int times = Play::Dice(6) ? 1 : 2 + Play::Dice(2);
  Play::Note(Concat("tap ", PathOf(*button->object), " x", times));
  for (int i = 0; i < times; ++i) Tap(place);
}

void Hand::TouchSomething() {
  constexpr int kLong = 25;
  Vector2 place;
  Collider* area = Reachable<Collider>(place);
  if (!area) return;
  Play::Note(Concat("touch ", PathOf(*area->object)));
  // One touch in eight is held for 25 frames.
  Tap(place, Play::Dice(8) ? 1 : kLong);
}

void Hand::Drag() {
  Vector2 from = Anywhere();
  const Vector2 to = Anywhere();
  // Half of the drags begin on something that can be touched, the others anywhere.
  if (Play::Dice(2)) Reachable<Collider>(from);
  Play::Note("drag");
  const int steps = 1 + Play::Dice(10);
  Input::FingerDown(0, from);
  for (int i = 1; i <= steps; ++i) {
    Play::Step();
    // In four steps the finger is at a quarter, a half, three quarters and the end of the way, so
    // it is released where the last move left it.
    Input::FingerMove(0, from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps)));
    // Now and then the system takes the touch away; after that there is no release.
    if (Play::Dice(60) == 0) return Input::FingerCancel(0);
  }
  Play::Step();
  Input::FingerUp(0, to);
}

void Hand::Pinch() {
  constexpr int kSteps = 6;
  Play::Note("pinch");
  const Vector2 middle = Anywhere();
  const float before = 20 + 200 * Play::Part(), after = 20 + 200 * Play::Part();
  for (int i = 0; i <= kSteps; ++i) {
    // Half the distance between the fingers. From 50 to 110 it is 80 at the third of six steps.
    // Step 0 puts the fingers down, the others move them.
    const Vector2 reach{before + (after - before) * static_cast<float>(i) / kSteps, 0};
    for (int finger : {0, 1}) {
      const Vector2 place = finger ? middle + reach : middle - reach;
      i == 0 ? Input::FingerDown(finger, place) : Input::FingerMove(finger, place);
    }
    Play::Step();
  }
  // Either finger may leave first, and the other follows in the same frame or in the next.
  const int first = Play::Dice(2);
  Input::FingerUp(first, middle);
  if (Play::Dice(2)) Play::Step();
  Input::FingerUp(1 - first, middle);
}

void Hand::Type() {
  static const std::string texts[]{"Bob",
                                   "0",
                                   "-1",
                                   "7",
                                   "350",
                                   "99999999999999",
                                   "[b]bold[/b]",
                                   "[url=x]y[/url]",
                                   "[#007]",
                                   "{0} %s %d",
                                   "\xF0\x9F\x98\x80\xF0\x9F\x98\x80",
                                   "\xE5\xA4\xA9\xE7\xA9\xBA\xE4\xB9\x8B\xE5\x9F\x8E",
                                   "'; DROP TABLE x;--",
                                   "a|b;c,d&e*f",
                                   " ",
                                   "\n",
                                   std::string(600, 'w')};
  Vector2 place;
  TextInput* field = Reachable<TextInput>(place);
  if (!field) return PressButton();
  const std::string& text = Play::OneOf(texts);
  Play::Note(Concat("type \"", text.substr(0, 30), "\" into ", PathOf(*field->object)));
  Tap(place);
  // Two times in three the old text is selected first, so that the new one replaces it.
  if (Play::Dice(3)) Input::KeyDown(Key::SelectAll);
  Play::Step();
  Input::Text(text);
  Play::Step();
  if (Play::Dice(2)) Input::KeyDown(Key::Return);
}

void Hand::GoBack() {
  Play::Note("back");
  Input::KeyDown(Key::Back);
  Play::Step();
  Play::Step();
  // Going back may have asked whether to leave the game; the question is closed before a later tap
  // can confirm it.
  UIManager::instance().CloseUI(UIConst::BackButtonConfirmPanel);
}

void Hand::Visit() {
  Play::Note("visit");
  for (const Lesson::Content& lesson : Lesson::All()) {
    if (lesson.visit) lesson.visit();
  }
}

void Hand::OpenFeature() {
  struct Way {
    size_t lesson, number;
  };
  static std::map<std::pair<size_t, size_t>, int> taken;
  // Each player has hobbies, and comes further in them than others do.
  constexpr int kHobbies = 4;
  // Drawn once per run. The set takes no duplicates, so the loop below ends only if there are at
  // least four lessons.
  static std::set<size_t> hobbies;
  while (hobbies.size() < kHobbies) hobbies.insert(Play::Dice(static_cast<int>(Lesson::All().size())));
  // One time in five he looks at all features instead of his hobbies.
  const bool isHobby = Play::Dice(5) > 0;
  std::vector<Way> ways;
  for (size_t lesson = 0; lesson < Lesson::All().size(); ++lesson) {
    if (isHobby && !hobbies.contains(lesson)) continue;
    for (size_t i = 0; i < Lesson::All()[lesson].open.size(); ++i) ways.push_back({lesson, i});
  }
  if (ways.empty()) return;
  // The list is built anew each time, so the counts are kept by lesson and number rather than by
  // place in it. The way is copied out of it.
  const Way way = *LeastKnown(ways, [](const Way& one) -> int& { return taken[{one.lesson, one.number}]; });
  Play::Note(Concat("open feature ", way.lesson, ", way ", way.number));
  Lesson::All()[way.lesson].open[way.number]();
}

// Any panel at all, as scripts and other panels may open it.
void Hand::OpenPanel() {
  static std::map<UIDataInfo*, int> opened;
  // The count rises before the checks below, so panels that can't be opened also lose their appeal
  // and don't come up again and again.
  UIDataInfo& panel = **LeastKnown(UIConst::All(), [](UIDataInfo* one) -> int& { return opened[one]; });
  if (&panel == &UIConst::loginPanel || &panel == &UIConst::BackButtonConfirmPanel) return;
  const PanelSample::Opening sample = PanelSample::Of(panel);
  if (sample.prepare || sample.isAbsent || !UIManager::HasPanel(panel))
    return;  // the server knows nothing of it
  Play::Note(Concat("open ", panel.uIName));
  UIManager::instance().OpenUI(panel, sample.Parameters());
}

void Hand::ChangeScene() {
  const bool isHome = Scenes::Current() == SceneLoader::CitySceneName;
  // There is a way only between the city and the world map; from other scenes he does nothing.
  if (!isHome && Scenes::Current() != SceneLoader::WorldMapSceneName) return;
  Play::Note(isHome ? "to the world map" : "home");
  SceneLoader::instance().LoadAsync(isHome ? SceneLoader::WorldMapSceneName : SceneLoader::CitySceneName);
}
