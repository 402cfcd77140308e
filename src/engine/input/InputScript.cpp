/*
 * Turns a text into a queue of commands and plays them one after another as finger, wheel, key and
 * text input. Start cuts the text up and starts the routine Run, which takes one command at a
 * time, finds its object by path or by shown text, works out a pixel on it and feeds Input there.
 * Waiting is done by yielding, so the game goes on between the steps. A failure is logged with the
 * script's name and line and ends the loop. isOver is set in either case, so success has to be
 * read from hasFailed.
 */
#include "engine/input/InputScript.h"

#include <algorithm>

#include "engine/drawing/Canvas.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/UiRoot.h"

namespace {

constexpr double kPatience = 30;  // seconds to wait for an object
constexpr double kUncovers = 2;   // until what covers it has gone, such as a scene's clouds
constexpr int kDragSteps = 8;
constexpr float kLooks = 0.35f;   // seconds; what has just come up takes no tap
constexpr float kSamePlace = 40;  // units

// "Panel/list/row" finds a row anywhere below a list anywhere below the panel.
SceneObject* FindShown(std::string_view path, SceneObject* within = nullptr) {
  // A leading quote means shown text, not a name, and slashes in it are plain characters. Start
  // leaves the opening quote on the word for this.
  bool isText = path.starts_with('"');
  if (isText) path.remove_prefix(1);
  size_t slash = isText ? std::string_view::npos : path.find('/');
  std::string_view first = path.substr(0, slash);
  SceneObject* found = nullptr;
  auto look = [&](const SceneObject* top) {
    // The callback can't end the walk, so once something is found the remaining nodes are passed
    // over. The object searched in doesn't count as a match itself.
    top->Walk(false, [&](const SceneObject& node) {
      auto* label = isText && !found ? node.Get<Label>() : nullptr;
      if (found || &node == within || (isText ? !label || label->Text() != first : node.Name() != first))
        return;
      auto* object = const_cast<SceneObject*>(&node);
      // If the rest of the path isn't below this object, found stays null and the walk goes on, so
      // a second list of the same name gets its turn.
      found = slash == std::string_view::npos ? object : FindShown(path.substr(slash + 1), object);
    });
  };
  if (within) {
    look(within);
  } else {
    // The topmost panels are the newest.
    const auto& roots = SceneObject::Roots();
    for (size_t i = roots.size(); i-- > 0 && !found;) look(roots[i]);
  }
  return found;
}

void LogNames(const SceneObject& object, const std::string& indent) {
  const Label* label = object.Get<Label>();
  Log::Info(indent, object.Name(), label ? Concat(" \"", label->Text(), "\"") : "");
  for (int i = 0; i < object.ChildCount(); ++i) {
    if (object.Child(i)->IsActive()) LogNames(*object.Child(i), indent + "  ");
  }
}

bool PixelOf(const SceneObject* object, Vector2& pixel) {
  Camera* view = Camera::OfLayer(object->Layer());
  if (!view) return false;
  Vector3 place = object->Position();
  // A tap area goes before the widget's rectangle; the object's own position is the last resort.
  if (auto* area = object->Get<Collider>()) {
    place = object->ToWorld(area->Center());
  } else if (auto* widget = object->Get<Widget>()) {
    place = object->ToWorld(widget->LocalRect().Center());
  }
  pixel = view->WorldToScreen(place);
  return true;
}

// An object counts as within itself; a null object gives false.
bool IsWithin(const SceneObject* object, const SceneObject* top) {
  while (object && object != top) object = object->Parent();
  return object;
}

std::string PathOf(const SceneObject* object) {
  return object->Parent() ? PathOf(object->Parent()) + "/" + object->Name() : object->Name();
}

// What takes the taps that are meant for an object; none if it gets them itself, or a button around it does.
SceneObject* CoverOf(const SceneObject* object, Vector2 pixel) {
  const Collider* hit = Input::At(pixel);
  return !hit || IsWithin(hit->object, object) || IsWithin(object, hit->object) ? nullptr : hit->object;
}

}  // namespace

// The words are copied into the commands, so the text may go once this returns. The script object
// has to stay until it is over, as Run works on its members.
void InputScript::Start(std::string_view text, std::string scriptName) {
  name = std::move(scriptName);
  int number = 0;
  for (std::string_view lineText : Text::Split(text, '\n')) {
    // Empty lines and remarks count too, so that the number in a message fits the file.
    ++number;
    lineText = Text::Trim(lineText);
    if (lineText.empty() || lineText[0] == '#') continue;
    auto take = [&] {
      bool isQuoted = lineText.starts_with('"');
      // Of tap "Go on" 5 the second word is "Go on, its opening quote kept and its closing one
      // dropped, and 5 is left over.
      size_t blank = lineText.find(isQuoted ? '"' : ' ', isQuoted ? 1 : 0);
      std::string_view word = lineText.substr(0, blank);
      // Without this case npos + 1 would wrap to 0 and the last word would be handed out again.
      lineText =
          blank == std::string_view::npos ? std::string_view() : Text::Trim(lineText.substr(blank + 1));
      return std::string(word);
    };
    // Braces are evaluated from left to right, so the first take gives the verb and the second the
    // target.
    Command command{number, take(), take(), {}};
    command.rest = lineText;
    commands.push_back(std::move(command));
  }
  Routines::Start(nullptr, Run());
}

void InputScript::Fail(const std::string& reason) {
  Log::Error(name, ":", line, ": ", reason);
  hasFailed = true;
}

Routine InputScript::Run() {
  Vector2 lastPixel;
  while (!commands.empty() && !hasFailed) {
    Command command = std::move(commands.front());
    commands.pop_front();
    line = command.line;
    // At least one frame lies between two commands, so that the game can answer the last one.
    co_await NextFrame();

    if (command.verb == "wait") {
      co_await Seconds(Text::Parse<float>(command.target).value_or(1));
      continue;
    }
    if (command.verb == "picture") {
      co_await EndOfFrame();
      if (!Canvas::Main().SavePicture(command.target)) Fail("the picture can't be saved");
      continue;
    }
    if (command.verb == "key") {
      Input::KeyDown(command.target == "return"      ? Key::Return
                     : command.target == "backspace" ? Key::Backspace
                                                     : Key::Back);
      continue;
    }
    constexpr std::string_view kOnObjects[] = {"until", "tap",  "may",   "poke",  "hold",
                                               "drag",  "type", "wheel", "names", "clear"};
    // Checked before the search, or a misspelt verb would first wait 30 seconds for its object.
    bool isKnown = std::ranges::count(kOnObjects, command.verb) > 0;
    if (!isKnown) {
      Fail("there is no command " + command.verb);
      break;
    }

    SceneObject* object = nullptr;
    for (double start = Time::UnscaledNow(); !(object = FindShown(command.target));) {
      if (command.verb == "may" || Time::UnscaledNow() - start > kPatience) break;
      co_await NextFrame();
    }
    if (!object && command.verb == "may") continue;
    Vector2 pixel;
    if (!object || !PixelOf(object, pixel)) {
      Fail(command.target + " isn't shown");
      break;
    }
    if (command.verb == "until") continue;
    if (command.verb == "names") {
      LogNames(*object, "");
      continue;
    }
    if (command.verb == "clear") {
      // The bound ends the loop when the object is covered by something that doesn't close on
      // back.
      constexpr int kMostPanels = 10;
      for (int i = 0; i < kMostPanels && object && CoverOf(object, pixel); ++i) {
        Input::KeyDown(Key::Back);
        co_await Seconds(1);
        object = FindShown(command.target);
      }
      continue;
    }
    for (const double first = Time::UnscaledNow(); command.verb != "poke" && object;) {
      const SceneObject* cover = CoverOf(object, pixel);
      if (!cover) break;
      if (Time::UnscaledNow() - first > kUncovers) {
        Log::Info(name, ":", line, ": ", PathOf(cover), " covers ", command.target);
        break;
      }
      co_await NextFrame();
      // Looked up anew after each frame, as it may have moved or gone. If it has gone, the last
      // pixel is used.
      if ((object = FindShown(command.target))) PixelOf(object, pixel);
    }
    if (command.verb == "wheel") {
      Input::FingerMove(0, pixel);
      Input::Wheel(Text::Parse<float>(command.rest).value_or(1), pixel);
      continue;
    }
    const std::vector<std::string_view> numbers = Text::Split(std::string_view(command.rest), ' ');
    // Missing or unreadable numbers count as 0, so a plain tap stays on the middle.
    const Vector2 way{numbers.empty() ? 0 : Text::Parse<float>(numbers[0]).value_or(0),
                      numbers.size() > 1 ? Text::Parse<float>(numbers[1]).value_or(0) : 0};
    // For a drag the numbers are the way to go, not a shift of the starting point.
    if (command.verb == "tap" || command.verb == "may" || command.verb == "poke")
      pixel += way * UiRoot::PixelsPerUnit();
    // Where it was tapped last a player looks at what has come up.
    if (command.verb != "poke" &&
        (pixel - std::exchange(lastPixel, pixel)).Length() < kSamePlace * UiRoot::PixelsPerUnit()) {
      const Collider* area = Input::At(pixel);
      const auto* button = area ? area->object->Get<Button>() : nullptr;
      // A button with a lookTime of 0.5 is given 0.55 seconds, one with 0.2 the usual 0.35.
      co_await Seconds(button ? std::max(kLooks, 1.1f * button->lookTime) : kLooks);
    }
    Input::FingerDown(0, pixel);
    if (command.verb == "hold") co_await Seconds(Text::Parse<float>(command.rest).value_or(1));
    if (command.verb == "drag") {
      // A drag by 200 units at one pixel a unit goes in eight steps of 25 pixels, one a frame.
      for (int step = 1; step <= kDragSteps; ++step) {
        co_await NextFrame();
        Input::FingerMove(0, pixel + way * (UiRoot::PixelsPerUnit() * step / kDragSteps));
      }
      // The finger has to be lifted where the drag ended, not where it began.
      pixel += way * UiRoot::PixelsPerUnit();
    }
    co_await NextFrame();
    Input::FingerUp(0, pixel);
    if (command.verb == "type") {
      // The tap gets a frame to take effect before the text arrives.
      co_await NextFrame();
      Input::Text(command.rest);
    }
  }
  isOver = true;
}
