/*
 * Builds the main screen's buttons from HudEntry::All() and keeps them up to date. OnCreate gives
 * each one an item and notes which messages concern it. A message then only marks entries as due,
 * and OnLateFrame refreshes the marked ones, so a burst of messages costs one refresh for each.
 * The order within that frame matters: the events are counted first, since their number decides
 * whether offers fold; then the items are refreshed; and the alarm comes last, because it reads
 * which buttons ended up active.
 */
#include "hud/HudButtons.h"

#include "city/view/HomeMap.h"
#include "core/AudioManager.h"
#include "core/GameUtils.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "features/tutorial/GuidePanel.h"
#include "hud/MainPanel.h"
#include "ui/UIManager.h"
#include "ui/pinned/BasePanel_3D.h"
#include "world/panels/moving/GhostPanel.h"

REGISTER_COMPONENT(HudButtonItem)
REGISTER_COMPONENT(HudButtons)

using Daily = PurchaseEveryDayTip;

namespace {

bool IsOffer(const HudButton& button) {
  return button.place == HudPlace::Events && button.order >= HudButtons::kOffers;
}

// A daily button has its dot until it is clicked, even with nothing waiting; after that only the
// badge's count can bring it.
bool HasDot(const HudButton& button) {
  return (button.badge && button.badge() > 0) || (button.daily && !Daily::HaveClick(*button.daily));
}

}  // namespace

void HudButtonItem::Init(const HudButton& shown) {
  // The address of an element in HudEntry's vector. No entry may be added once the screen is
  // built, as a growing vector would move the buttons away from under these pointers.
  button = &shown;
  object->SetName(std::string(shown.name));
  if (icon) icon->SetSprite(std::string(shown.icon));
  ShowTexts();
  if (!glow || !shown.isCalling) return;
  constexpr float kDim = 0.3f, kSeconds = 0.8f;
  Sequence()
      .Append(Tween::Alpha(glow, kDim, kSeconds))
      .Append(Tween::Alpha(glow, 1, kSeconds))
      .Loops(-1)
      .Play();
}

// ShowCurrent comes second, so that a text which changes by itself replaces the fixed caption.
void HudButtonItem::ShowTexts() {
  if (caption) caption->SetText(button->caption.empty() ? "" : Language::GetLang(button->caption));
  ShowCurrent();
}

void HudButtonItem::Refresh() {
  const auto* panel = object->InParents<MainPanel>();
  // Folding decides for offers, the scene for buttons of the map; the others are at home
  // everywhere. The feature's own isShown is asked only if this allows the button.
  const bool isOffer = IsOffer(*button),
             isHere = isOffer ? !panel->Get<HudButtons>()->AreOffersFolded()
                              : panel->InWorldMap() || button->place != HudPlace::Map,
             isShown = isHere && (!button->isShown || button->isShown());
  // Buttons of the header stand there in any case; if isShown says no, they merely keep their last
  // badge and icon.
  if (button->place != HudPlace::Header) object->SetActive(isShown);
  if (!isShown) return;
  // A daily button takes the dot even without isDot, and its number is set to 0.
  const bool isDot = button->isDot || button->daily;
  if (badge) badge->SetNumber(isDot || !button->badge ? 0 : static_cast<int>(button->badge()));
  if (dot) dot->SetActive(isDot && HasDot(*button));
  if (glow) glow->object->SetActive(button->isCalling && button->isCalling());
  ShowCurrent();
}

void HudButtonItem::ShowCurrent() {
  if (icon && button->currentIcon) icon->SetSprite(button->currentIcon());
  if (caption && button->currentText) caption->SetText(button->currentText());
}

void HudButtonItem::Press() {
  if (!button) return;  // one that stands there before its feature does
  // A building that looks for its place doesn't wait below another screen.
  if (button->place != HudPlace::Events && HomeMap::instance) HomeMap::instance->ClearOnBuilding();
  if (button->daily) Daily::RedClick(*button->daily);
  if (button->open) button->open();
}

ChildLayout* HudButtons::PlaceOf(const HudButton& button) const {
  switch (button.place) {
    case HudPlace::Events:
      return events;
    case HudPlace::Warnings:
      return warnings;
    case HudPlace::Map:
      return map;
    case HudPlace::Header:
      return nullptr;
    default:
      return pane;
  }
}

HudButtonItem* HudButtons::Create(const HudButton& button) const {
  ChildLayout* place = PlaceOf(button);
  if (!place) {
    // A header button isn't copied but looked up by name below this object. If it or its
    // HudButtonItem is missing, the result is null and OnCreate leaves the feature out.
    SceneObject* standing = GameUtils::GetTranformChildByName(object, button.name);
    return standing ? standing->Get<HudButtonItem>() : nullptr;
  }
  HudButtonItem* model = place == events     ? eventButton
                         : place == warnings ? warningButton
                         : place == map      ? mapButton
                                             : paneButton;
  return model->object->Copy(place->object)->Get<HudButtonItem>();
}

void HudButtons::OnCreate() {
  Listen(MsgDef::MSG_LANGUAGE_CHANGE, &HudButtons::OnLanguage);
  for (const HudButton& button : HudEntry::All()) {
    HudButtonItem* item = Create(button);
    if (!item) {
      Log::Error("the main screen has no place for ", button.name);
      continue;
    }
    item->Init(button);
    // A copy, so that the message for daily clicks can be added without changing the shared table.
    auto changedBy = button.changedBy;
    if (button.daily) changedBy.push_back(MsgDef::MSG_MAIN_RED_CLICK);
    for (std::string_view message : changedBy) {
      // The size before the push below is the index that this entry will get. It can differ from
      // the position in HudEntry::All(), since buttons without a place are skipped.
      concerned[std::string(message)].push_back(entries.size());
      Listen(message, &HudButtons::OnMessage);
    }
    entries.push_back({&button, item, true});
  }
}

void HudButtons::Open(std::string_view name) {
  for (const Entry& entry : entries) {
    // Goes straight to the item, so it also works for a button that is hidden or folded away.
    if (entry.button->name == name) return entry.item->Press();
  }
}

void HudButtons::OnMessage(const Message& message) {
  auto found = concerned.find(std::string(message.type));
  if (found == concerned.end()) return;
  for (size_t index : found->second) {
    entries[index].isDue = true;
    isAlarmDue = isAlarmDue || entries[index].button->isAlarm;
  }
  isAnyDue = true;
}

void HudButtons::OnLanguage(const Message&) {
  for (const Entry& entry : entries) entry.item->ShowTexts();
}

void HudButtons::RefreshAll() {
  for (Entry& entry : entries) entry.isDue = true;
  isAnyDue = true;
}

void HudButtons::ShowTotal(bool value) {
  isFolded = value;
  // No entry has to be asked again for this: any pass of OnLateFrame adds up the total anew.
  isAnyDue = true;
}

void HudButtons::FoldOffers(bool value) {
  areOffersFolded = value;
  RefreshAll();
}

bool HudButtons::CanFoldOffers() const {
  return areEventsMany || object->InParents<MainPanel>()->InWorldMap();
}

int HudButtons::CountCallingOffers() const {
  return static_cast<int>(std::ranges::count_if(entries, [](const Entry& entry) {
    const HudButton& button = *entry.button;
    // Asks the feature rather than the object, so that offers count while they are folded away.
    return IsOffer(button) && (!button.isShown || button.isShown()) && HasDot(button);
  }));
}

// A second row would hide the signs over the buildings.
void HudButtons::CountEvents() {
  // Counts what wants to be shown, folded or not. If it counted active objects, folding the offers
  // would shorten the row, which would unfold them again. With six to a line, a seventh event
  // makes them many.
  const auto shown = std::ranges::count_if(entries, [](const Entry& entry) {
    const HudButton& button = *entry.button;
    return button.place == HudPlace::Events && button.order != kOffers - 1 &&
           (!button.isShown || button.isShown());
  });
  const bool areMany = shown > events->object->Get<Grid>()->maxPerLine;
  if (std::exchange(areEventsMany, areMany) != areMany) RefreshAll();
  for (Entry& entry : entries) {
    if (entry.button->place == HudPlace::Events && entry.button->order == kOffers - 1) entry.isDue = true;
  }
}

void HudButtons::ShowCurrent() {
  for (const Entry& entry : entries) {
    if (entry.item->object->IsActiveSelf()) entry.item->ShowCurrent();
  }
}

void HudButtons::OnLateFrame() {
  bool isSceneInUse = false, isPlacing = false;
  for (BaseUI* panel : UIManager::instance().CurUIs()) {
    if (!panel || !panel->object->IsActive()) continue;
    isSceneInUse |= dynamic_cast<BasePanel_3D*>(panel) != nullptr;
    isPlacing |= dynamic_cast<GhostPanel*>(panel) != nullptr;
  }
  const HomeMap* city = HomeMap::instance;
  const bool isInHand = city && city->curBuilding && city->curBuilding->Moving;
  // A finger that points at a building isn't to land on an event. It goes as soon as the player touches.
  isPointed = GuidePanel::PointsIntoScene() || (isPointed && Input::TouchCount() > 0);
  // Once a finger has pointed into the scene, isPointed lasts until the touch ends, so the events
  // don't come back under a finger that is still down.
  events->object->SetActive(areEventsWanted && !isSceneInUse && !isInHand && !isPointed);
  object->InParents<MainPanel>()->MakeWay(isSceneInUse);
  object->InParents<MainPanel>()->StepAside(isPlacing);
  // What stands above depends on panels and touches, which send no message here, so it runs each
  // frame; the rest runs only when something is due.
  if (!std::exchange(isAnyDue, false)) return;
  if (std::ranges::any_of(entries, [](const Entry& entry) {
        return entry.isDue && entry.button->place == HudPlace::Events;
      })) {
    CountEvents();
    // CountEvents may have called RefreshAll, which raises the flag again. The loop below serves
    // those entries in this same frame, so the next one needn't start over.
    isAnyDue = false;
  }
  int64_t waiting = 0;
  for (Entry& entry : entries) {
    // Cleared before the refresh, so that a message sent during it marks the entry for the next
    // frame.
    if (std::exchange(entry.isDue, false)) {
      entry.item->Refresh();
      if (ChildLayout* place = PlaceOf(*entry.button)) place->RepositionLater();
    }
    // Sums over all entries, due or not. While the pane is open the sum stays 0.
    if (isFolded) waiting += entry.button->InTotal();
  }
  total->SetNumber(static_cast<int>(waiting));
  if (std::exchange(isAlarmDue, false)) Warn();
}

// ---- attacks

void HudButtons::OnStart() {
  constexpr float kDim = 0.25f, kSeconds = 0.5f;
  Sequence()
      .Append(Tween::Alpha(WatchTowerFlash, kDim, kSeconds))
      .Append(Tween::Alpha(WatchTowerFlash, 1, kSeconds))
      .Loops(-1)
      .Play();
}

void HudButtons::OnEnable() {
  RefreshAll();
  // OnDisable silenced the horn, so an attack that is still going on has to sound it again.
  isAlarmDue = true;
}

void HudButtons::OnDisable() {
  StopHorn();
}

void HudButtons::Warn() {
  const bool isAttacked = std::ranges::any_of(entries, [](const Entry& entry) {
    return entry.button->isAlarm && entry.item->object->IsActiveSelf();
  });
  WatchTowerFlash->object->SetActive(isAttacked);
  if (!isAttacked) return StopHorn();
  constexpr float kSeconds = 3;  // after the latest news
  AudioManager::instance().PlayLoopEffect(AudioManager::watchtower_circle);
  // Drops the stop that is still pending, so that the newest alarm gets its full time: with news
  // at 0 and at 2 seconds, the horn sounds until 5.
  StopRepeating(&HudButtons::StopHorn);
  Repeat(&HudButtons::StopHorn, kSeconds, 0);
}

void HudButtons::StopHorn() {
  // Called by the timer, it takes itself off, so the repetition fires just once.
  StopRepeating(&HudButtons::StopHorn);
  // OnDisable may also run while the game shuts down, when the AudioManager can be gone already.
  if (!AudioManager::IsDestroyed()) AudioManager::instance().StopLoopEffect(AudioManager::watchtower_circle);
}
