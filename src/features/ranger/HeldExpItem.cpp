/*
 * Turns the length of a press into a number of items and hands that number over once, at the end.
 * OnPressed starts the hold, and each fixed frame may raise useCount and preview the sum. Letting
 * go or running out ends it through Use, a cancelled touch through TakeBack.
 */
#include "features/ranger/HeldExpItem.h"

#include "engine/scene/Time.h"
#include "player/UserResource.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(HeldExpItem)

void HeldExpItem::OnEnable() {
  auto* touch = Get<Collider>();
  touch->onPress.Add(this, &HeldExpItem::OnPressed);
  touch->onRelease.Add(this, &HeldExpItem::OnReleased);
  touch->onCancel.Add(this, &HeldExpItem::OnCancelled);
  touch->onClick.Add(this, &HeldExpItem::OnClicked);
}

void HeldExpItem::Init(int id, int effect) {
  itemId = id;
  itemEffect = effect;
  isPressing = false;
  useCount = 0;
  Refresh();
}

void HeldExpItem::Refresh() {
  // During a hold the count stays, so a refresh still shows what is left: 10 owned and 3 held give
  // 7.
  if (!isPressing) useCount = 0;
  itemCount = UserResource::instance().GetItemAmout(itemId);
  const int left = std::max(itemCount - useCount, 0);
  common->InitItem(itemId, left);
  ShowLeft(left);
}

void HeldExpItem::SetUsable(bool isUsable) {
  Get<Collider>()->SetEnabled(isUsable);
  common->Get<Widget>()->SetAlpha(isUsable ? 1 : 0.5f);
}

void HeldExpItem::OnPressed(Collider*) {
  wasEmpty = itemCount < 1;
  if (wasEmpty) return;
  isPressing = true;
  heldSteps = useCount = 0;
  OnFixedFrame();  // the shortest tap uses one
}

void HeldExpItem::OnFixedFrame() {
  if (!isPressing) return;
  const int count = UiUtils::GetPressCount(static_cast<float>(heldSteps++) * Time::kFixedStep);
  if (itemCount < count) return EndHold();
  if (useCount >= count) return;
  useCount = count;
  Refresh();
  Preview(HeldExp());
}

void HeldExpItem::EndHold() {
  // isPressing is cleared before Use, so the release that follows a hold which ran out doesn't use
  // the items twice.
  if (std::exchange(isPressing, false)) Use(useCount);
}

void HeldExpItem::OnClicked(Collider*) {
  if (wasEmpty) ShowSource();
}

// The touch was taken away, so nothing is used.
void HeldExpItem::OnCancelled(Collider*) {
  if (std::exchange(isPressing, false)) TakeBack();
}

void HeldExpItem::TakeBack() {
  Refresh();
  Preview(0);
}
