/*
 * Collects log lines and lists them in a window. The log handler passes each line to the main
 * thread, where Add puts it into lines, drops the oldest past the limit and asks the Refresher for
 * a Refresh. That rebuilds shown, the list the grid was given, from lines.
 */
#include "hud/tools/VornConsole.h"

#include "engine/input/RawInput.h"
#include "engine/scene/MainThread.h"
#include "hud/tools/ConsolePanel.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(VornConsole)

void VornConsole::OnCreate() {
  object->SetParent(UIManager::instance()._2DParent());
  object->isLasting = true;
  Refresher::On(this, {}, &VornConsole::Refresh);
  button->Get<Collider>()->onDrag.Add(this, &VornConsole::MoveButton);
  titleBar->Get<Collider>()->onDrag.Add(this, &VornConsole::MoveWindow);
  grid->CreateScrollView<VornConsoleItem>(&shown);
}

void VornConsole::OnEnable() {
  subscription = Log::Subscribe(
      [self = Ref<VornConsole>(this)](const std::string& text, const std::string& stack, Log::Level level) {
        MainThread::Post([self, line = ConsoleLine{text, stack, level}] {
          if (self) self->Add(line);
        });
      });
}

void VornConsole::OnDisable() {
  Log::Unsubscribe(subscription);
}

void VornConsole::Add(const ConsoleLine& line) {
  constexpr size_t kMostLines = 5000;
  lines.push_back(line);
  // The clamp has to come before the cast: a maxLogs of -1 would become a huge size_t, and nothing
  // would be dropped.
  const size_t most =
      config->restrictLogCount ? static_cast<size_t>(std::max(config->maxLogs, 1)) : kMostLines;
  while (lines.size() > most) lines.pop_front();
  Get<Refresher>()->Soon();
}

// Collapsed, a line that says the same as the one before it is left out.
void VornConsole::Refresh() {
  shown.clear();
  for (const ConsoleLine& line : lines) {
    // Only neighbours are compared, and only by message: A, A, B, A becomes A, B, A, with the
    // stack and level of the first A standing for the second.
    if (!collapse->Value() || shown.empty() || shown.back().message != line.message) shown.push_back(line);
  }
  grid->RefreshData();
}

void VornConsole::Clear() {
  lines.clear();
  Refresh();
}

void VornConsole::OnFrame() {
  const bool isKeyDown = !config->toggleKey.empty() && RawInput::IsDown(config->toggleKey[0]);
  // wasKeyDown limits this to the frame in which the key goes down; otherwise a held key would
  // flip the window every frame.
  if (isKeyDown && !wasKeyDown) Flip();
  wasKeyDown = isKeyDown;
  if (!config->shakeToOpen || IsVisible()) return;
  const Vector3 force = RawInput::Acceleration();
  // The squared length is what the threshold is compared with: a force of (1, 2, 2) counts as 9,
  // not 3.
  const float strength = force.x * force.x + force.y * force.y + force.z * force.z;
  if (strength > config->shakeAcceleration) window->SetActive(true);
}

void VornConsole::MoveButton(Collider*, Vector2 delta) {
  button->SetLocalPosition(button->LocalPosition() + Vector3{delta.x, delta.y, 0});
}

void VornConsole::MoveWindow(Collider*, Vector2 delta) {
  window->SetLocalPosition(window->LocalPosition() + Vector3{delta.x, delta.y, 0});
}
