/*
 * Keeps a button from being tapped again while a request from its last tap is unanswered, and
 * shows a waiting circle if the answer takes long. Watch installs the hooks: a tap runs through
 * RunFor, which sets `tapped`, and Sent ties requests made meanwhile to that button. DropAnswered
 * releases the buttons frame by frame. Of carries the button over to an action that runs later.
 */
#include "ui/waiting/ButtonRequests.h"

#include <algorithm>
#include <cctype>

#include "core/time/CoroutineTool.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "net/GameSocketClient.h"
#include "net/NetworkService.h"
#include "ui/waiting/NetWaitBtn.h"

namespace {

constexpr float kSoon = 0.2f;  // an answer within this time needs no circle
// What changed follows the answer, a packet a frame. Until then the panel shows, and would ask for, the old
// state.
constexpr double kSettling = 0.15;

struct Waiting {
  Ref<Button> button;
  int request;
  double until = 0;
};
std::vector<Waiting> waiting;
Ref<Button> tapped;  // while its tap runs

bool IsUnderWay(int request) {
  return !GameSocketClient::IsDestroyed() && GameSocketClient::instance().ContainCMD(request);
}

void DropAnswered() {
  const double now = Time::UnscaledNow();
  for (Waiting& one : waiting) {
    // Pushed ahead while the request is under way, so the settling time counts from the last frame
    // that saw it. Last seen at 10.00, the button is free from 10.15.
    if (IsUnderWay(one.request)) one.until = now + kSettling;
  }
  std::erase_if(waiting, [now](const Waiting& one) { return !one.button || one.until <= now; });
}

bool IsWaiting(const Button& button) {
  return std::any_of(waiting.begin(), waiting.end(),
                     [&](const Waiting& one) { return one.button == &button; });
}

void RunFor(Ref<Button> button, const Action& action) {
  struct Tap {
    explicit Tap(Ref<Button> button) : outer(std::exchange(tapped, button)) {}
    // Restores the outer button, so a run inside another doesn't lose it.
    ~Tap() { tapped = outer; }
    Ref<Button> outer;
  } tap(button);
  action();
}

void Sent(int request) {
  // Requests made outside a tap belong to no button.
  if (!tapped || !IsUnderWay(request)) return;
  waiting.push_back({tapped, request, Time::UnscaledNow() + kSettling});
  CoroutineTool::DoActionDelay(kSoon, [button = tapped, request] {
    // Checked again after the delay, when the answer may be in or the button gone.
    if (!button || !button->IsRunning() || !IsUnderWay(request)) return;
    // One circle is enough for several requests of one button.
    if (!button->object->InChildren<NetWaitingBtn>()) NetWaitingBtn::InitCMDWait(request, button->object);
  });
}

}  // namespace

void ButtonRequests::Watch() {
  // Static, so that calling Watch again adds no second step.
  static const int step = FrameLoop::Add(FrameLoop::Stage::Frames, DropAnswered);
  (void)step;
  Button::aroundTap = [](Button& button, const Action& tap) {
    // A tap on a waiting button is dropped, not kept for later.
    if (!IsWaiting(button)) RunFor(&button, tap);
  };
  NetworkService::onRequest = Sent;
}

// A price beside it, such as "124" or "1.2K", says nothing.
std::string ButtonRequests::Caption() {
  if (!tapped) return "";
  auto isWord = [](const Label* label) {
    // Counts bytes: "1.2K" has one letter and fails, "OK" has two. One character outside ASCII
    // takes at least two bytes in UTF-8 and passes.
    return std::ranges::count_if(label->Text(), [](unsigned char letter) {
             return letter >= 0x80 || std::isalpha(letter);
           }) > 1;
  };
  const std::vector<Label*> labels = tapped->object->AllInChildren<Label>();
  const auto caption = std::ranges::find_if(labels, isWord);
  return caption == labels.end() ? "" : (*caption)->Text();
}

Action ButtonRequests::Of(Action action) {
  if (!action || !tapped) return action;
  // Runs even if the button is waiting or gone by then; without a button, its requests are tied to
  // none.
  return [button = tapped, action = std::move(action)] { RunFor(button, action); };
}
