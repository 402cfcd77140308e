/*
 * Shows one card for a thing and, once the player chooses an icon on it, a second card beside it.
 * The choice arrives through the first card's onChosen, which is set once at creation and leads to
 * ShowBeside. The chest panel fills its single card directly.
 */
#include "player/tips/ItemTipsPanel.h"

#include "data/Language.h"
#include "engine/motion/Tween.h"
#include "player/Rewards.h"
#include "player/tips/ItemTips.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(ItemTipsPanel)
REGISTER_COMPONENT(ItemChestTipsPanel)

namespace {
constexpr float kAside = 300;
}

void ItemTipsPanel::OnCreate() {
  card->onChosen = [this](const TipCard::Explanation& explain) { ShowBeside(explain); };
}

void ItemTipsPanel::Show(const ThingTip& thing) {
  // A slide still under way would go on moving the card after its position is reset.
  Tween::CompleteAll(card->object);
  card->object->SetLocalPosition({});
  beside->SetActive(false);
  thing.explain ? thing.explain(*card) : ItemTips::Explain(*card, thing.id);
}

// The first time the card makes room.
void ItemTipsPanel::ShowBeside(const TipCard::Explanation& explain) {
  // Must be read before the card is switched on in the next line. Show hides it again, so each new
  // thing starts with a first time.
  const bool isFirst = !beside->object->IsActiveSelf();
  beside->SetActive(true);
  explain(*beside);
  if (!isFirst) return;
  beside->object->SetLocalPosition({kAside, 0, 0});
  Tween::MoveLocalAxis(card->object, Tween::X, -kAside, UiUtils::tweenTime).Play();
  auto* widget = beside->Get<Widget>();
  widget->SetAlpha(0);
  // The fade waits for the slide to end and takes half as long.
  Tween::Alpha(widget, 1, UiUtils::tweenTime / 2).Delay(UiUtils::tweenTime).Play();
}

void ItemChestTipsPanel::Show(const ChestTip& chest) {
  constexpr int kQuality = 4;
  card->Begin(chest.icon, kQuality, Language::GetLang(chest.name));
  // Begin sets the icon up anew, so the number has to follow it.
  card->Icon().SetNumber(chest.count);
  card->SetDescription(Language::GetLang(chest.description));
  card->AddTitle(Language::GetLang("boxtips_1"));
  card->AddIcons(Rewards::GetRewardMsgToDictionary(chest.reward));
  card->End();
}
