/*
 * Creates the main screen's buttons from the table in HudEntry and redraws them when something
 * they depend on changes. A message just marks the buttons that named it, and OnLateFrame
 * refreshes the marked ones together, so several messages in a frame cost one refresh.
 * HudButtonItem draws a single entry by asking its callbacks whether it is shown, what it counts
 * and how it looks. Folding the buttons away replaces their badges with one total.
 */
#include "ui/hud/HudButtons.h"

#include "city/view/HomeMap.h"
#include "core/MsgDef.h"
#include "data/Language.h"

REGISTER_COMPONENT(HudButtonItem)
REGISTER_COMPONENT(HudButtons)

using Daily = PurchaseEveryDayTip;

void HudButtonItem::Init(const HudButton& shown) {
  button = &shown;
  object->SetName(std::string(shown.name));
  if (icon) icon->SetSprite(std::string(shown.icon));
  if (caption) caption->SetText(shown.caption.empty() ? "" : Language::GetLang(shown.caption));
}

void HudButtonItem::Refresh() {
  const bool isShown = !button->isShown || button->isShown();
  object->SetActive(isShown);
  // A hidden button stops here, so its badge and its current looks aren't asked for.
  if (!isShown) return;
  const int64_t count = button->badge ? button->badge() : 0;
  const bool isDot = button->isDot || button->daily,
             isNew = button->daily && !Daily::HaveClick(*button->daily);
  // Capped before the cast: a count of 250 shows as 99. A button with a dot passes 0, since its
  // count only decides whether the dot is lit.
  if (badge) badge->SetNumber(isDot ? 0 : static_cast<int>(std::min<int64_t>(count, 99)));
  if (dot) dot->SetActive(isDot && (count > 0 || isNew));
  ShowCurrent();
}

// Updates just the icon and text that can change without a message; MainPanel::SecUpdate comes
// here through HudButtons.
void HudButtonItem::ShowCurrent() {
  if (icon && button->currentIcon) icon->SetSprite(button->currentIcon());
  if (caption && button->currentText) caption->SetText(button->currentText());
}

void HudButtonItem::Press() {
  // A building that looks for its place doesn't wait below another screen.
  if (button->place != HudPlace::Events && HomeMap::instance) HomeMap::instance->ClearOnBuilding();
  if (button->daily) Daily::RedClick(*button->daily);
  if (button->open) button->open();
}

ChildLayout& HudButtons::PlaceOf(const HudButton& button) const {
  switch (button.place) {
    case HudPlace::Events:
      return *events;
    case HudPlace::Warnings:
      return *warnings;
    case HudPlace::Map:
      return *map;
    default:
      return *pane;
  }
}

void HudButtons::OnCreate() {
  for (const HudButton& button : HudEntry::All()) {
    HudButtonItem* model = button.place == HudPlace::Events     ? eventButton
                           : button.place == HudPlace::Warnings ? warningButton
                           : button.place == HudPlace::Map      ? mapButton
                                                                : paneButton;
    auto* item = model->object->Copy(PlaceOf(button).object)->Get<HudButtonItem>();
    item->Init(button);
    auto changedBy = button.changedBy;
    if (button.daily) changedBy.push_back(MsgDef::MSG_MAIN_RED_CLICK);
    for (std::string_view message : changedBy) {
      // This is the index the entry gets from the push_back below, so the messages must be
      // registered before it.
      concerned[std::string(message)].push_back(entries.size());
      Listen(message, &HudButtons::OnMessage);
    }
    // The entry points into the table of HudEntry, so no button may be registered after this.
    entries.push_back({&button, item, true});
  }
}

void HudButtons::Open(std::string_view name) {
  for (const Entry& entry : entries) {
    if (entry.button->name == name) return entry.item->Press();
  }
}

void HudButtons::OnMessage(const Message& message) {
  auto found = concerned.find(std::string(message.type));
  if (found == concerned.end()) return;
  for (size_t index : found->second) entries[index].isDue = true;
  isAnyDue = true;
}

void HudButtons::RefreshAll() {
  for (Entry& entry : entries) entry.isDue = true;
  isAnyDue = true;
}

// Marks no single button, because folding changes only the total.
void HudButtons::ShowTotal(bool value) {
  isFolded = value;
  isAnyDue = true;
}

void HudButtons::ShowCurrent() {
  for (const Entry& entry : entries) {
    if (entry.item->object->IsActiveSelf()) entry.item->ShowCurrent();
  }
}

void HudButtons::OnLateFrame() {
  // Cleared before the work, so that a message arriving during a refresh sets it again and gets
  // another pass.
  if (!std::exchange(isAnyDue, false)) return;
  int64_t waiting = 0;
  for (Entry& entry : entries) {
    if (std::exchange(entry.isDue, false)) {
      entry.item->Refresh();
      PlaceOf(*entry.button).RepositionLater();
    }
    // While folded, every entry counts, not only the due ones; otherwise the total stays 0.
    if (isFolded) waiting += entry.button->InTotal();
  }
  total->SetNumber(static_cast<int>(std::min<int64_t>(waiting, 99)));
}
