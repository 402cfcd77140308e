#include "player/tips/ItemTipsPanel.h"

#include "data/Language.h"
#include "engine/motion/Tween.h"
#include "player/Rewards.h"
#include "player/tips/ItemTips.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(ItemTipsPanel)
REGISTER_COMPONENT(ItemChestTipsPanel)

namespace {
constexpr float kAside = 300;
}

void ItemTipsPanel::OnCreate() {
  card->onChosen = [this](const TipCard::Explanation& explain) { ShowBeside(explain); };
}

void ItemTipsPanel::OnShow(const Args& args) {
  Tween::CompleteAll(card->object);
  card->object->SetLocalPosition({});
  beside->SetActive(false);
  if (args.size() > 2) return ItemTips::Explain(*card, static_cast<int>(args[1].ToInt()));
  auto* piece = args.size() == 2 ? args[0].As<pb::UserEquipmentMsg>() : nullptr;
  if (!piece) return CloseSelf();
  ItemTips::Explain(*card, *piece, args[1].Or(std::vector<pb::UserEquipmentMsg>()));
}

// The first time the card makes room.
void ItemTipsPanel::ShowBeside(const TipCard::Explanation& explain) {
  const bool isFirst = !beside->object->IsActiveSelf();
  beside->SetActive(true);
  explain(*beside);
  if (!isFirst) return;
  beside->object->SetLocalPosition({kAside, 0, 0});
  Tween::MoveLocalAxis(card->object, Tween::X, -kAside, UiUtils::tweenTime).Play();
  auto* widget = beside->Get<Widget>();
  widget->SetAlpha(0);
  Tween::Alpha(widget, 1, UiUtils::tweenTime / 2).Delay(UiUtils::tweenTime).Play();
}

void ItemChestTipsPanel::OnShow(const Args& args) {
  if (args.size() < 5) return CloseSelf();
  constexpr int kQuality = 4;
  card->Begin(args[3].ToText(), kQuality, Language::GetLang(args[1].ToText()));
  card->Icon().SetNumber(args[4].ToInt());
  card->SetDescription(Language::GetLang(args[2].ToText()));
  card->AddTitle(Language::GetLang("boxtips_1"));
  card->AddIcons(Rewards::GetRewardMsgToDictionary(static_cast<int>(args[0].ToInt())));
  card->End();
}
