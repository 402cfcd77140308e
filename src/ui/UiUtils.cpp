/*
 * Static helpers that keep no state between calls. Most finish at once: they empty a container,
 * switch a button together with its collider, or build and search marked-up text. Resposition
 * instead waits for the end of the frame.
 */
#include "ui/UiUtils.h"

#include "ui/UIManager.h"

UiRoot& UiUtils::root() {
  return *UIManager::instance()._2DParent()->Get<UiRoot>();
}

void UiUtils::Clear(SceneObject* parent) {
  while (parent->ChildCount() > 0) parent->Child(0)->DestroyNow();
}

Routine UiUtils::Resposition(Table* table) {
  // The table may be destroyed during the wait, so it is held by a reference that can be tested
  // afterwards.
  Ref<Table> filled = table;
  co_await EndOfFrame();
  if (filled) filled->Reposition();
}

void UiUtils::disabledButton(Button* button, const Color& disabledColor) {
  if (!button) return;
  button->SetDisabledColor(disabledColor);
  button->SetUsable(false);
  if (auto* area = button->Get<Collider>()) area->SetEnabled(false);
}

void UiUtils::enabledButton(Button* button) {
  if (!button) return;
  button->SetUsable(true);
  if (auto* area = button->Get<Collider>()) area->SetEnabled(true);
}

std::string UiUtils::AddBrackets(std::string_view first, std::string_view second) {
  return first.empty() ? std::string(second) : Concat('[', first, ']', second);
}

std::string UiUtils::GetUserNameWithAllianceTag(std::string_view name, std::string_view tag) {
  return AddBrackets(tag, name);
}

std::optional<std::string> UiUtils::GetUrlFromText(std::string_view text) {
  constexpr std::string_view kStart = "[url=";
  // Searching from the end finds the last tag. If that one has no closing bracket there is no
  // result, even when an earlier link is complete.
  size_t start = text.rfind(kStart);
  if (start == std::string_view::npos) return std::nullopt;
  start += kStart.size();
  size_t end = text.find(']', start);
  if (end == std::string_view::npos) return std::nullopt;
  return std::string(text.substr(start, end - start));
}

int UiUtils::GetPressCount(float pressTime) {
  int count = 1;
  // Each step is 0.05 shorter than the one before, down to 0.1. Held for 1 second: 0.45 leaves
  // 0.55, 0.4 leaves 0.15, and that is below 0.35, so the count is 3.
  for (float step = 0.45f; pressTime > step; step = std::max(step - 0.05f, 0.1f)) {
    pressTime -= step;
    ++count;
  }
  return count;
}
