/*
 * Draws a hero's stars, lets the player raise or reset them, and shows what a change has brought.
 * The star page keeps the hero from its last Init, and both buttons act on him, doing nothing
 * before that. Raising goes through UserHero, while a reset asks the player first and then the
 * server. The success window gets only levels and stars from before and after, and derives the
 * other numbers from them.
 */
#include "features/hero/HeroStars.h"

#include "core/AudioManager.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/widgets/Image.h"
#include "features/hero/UserHero.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/widgets/CostResItem.h"
#include "proto/BuildingMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(HeroPanelPanel3)
REGISTER_COMPONENT(HeroUpdateSuccessPanel)

void HeroStars::Show(UITable_SLG& table, int lit, int all) {
  table.Clear();
  // With lit 2 and all 5, stars 0 and 1 get the lit sprite and 2 to 4 the other.
  for (int star = 0; star < all; ++star) {
    table.AddItem<Image>(false)->SetSprite(star < lit ? "hero_star" : "hero_star_unlock");
  }
  table.Reposition();
}

void HeroStars::Reset(int heroId) {
  ConfirmPanel::OpenConfirmPanel(
      [heroId] {
        pb::BuildingReqMsg request;
        request.set_id(heroId);
        Ask(&UserHero::instance(), ProtoDef::c2s_hero_reset, request,
            [] { UIManager::Tell("hero_reset_success"); });
      },
      Language::GetLang("corfirm_1"), Language::GetLang("hero_reset_confirm"));
}

void HeroPanelPanel3::Init(const HeroRecord& newHero) {
  // Compared before hero is overwritten, as ShowAll is told below whether this is another hero or
  // the same one again.
  const bool isAnother = hero != newHero;
  hero = newHero;
  const int maxStar = hero->MaxStar();
  const bool isMax = hero->heroStar >= maxStar;
  auto* now = UserHero::GetHeroStarV2Excel(hero->heroId, hero->heroStar);
  // Null at the last star and also when the table lacks the next row; then no costs are listed and
  // the upgrade button is unusable.
  auto* next = isMax ? nullptr : UserHero::GetHeroStarV2Excel(hero->heroId, hero->heroStar + 1);
  HeroStars::Show(*Star, hero->heroStar, maxStar);

  bool isEnough = next && hero->IsOwned();
  Costs->Clear();
  if (next) {
    for (auto [id, amount] : next->CostResource) {
      // No break here, so the remaining costs are still listed when one of them can't be met.
      if (!Costs->AddItem<CostResItemMore>(false)->Init(id, amount)) isEnough = false;
    }
  }
  Costs->Reposition();
  maxTip->SetActive(isMax);

  effects->Clear();
  for (bool isDefence : {false, true}) {
    if (!now) break;
    const auto buffs = isDefence ? &ConfHeroStarV2::Item::DefBuff : &ConfHeroStarV2::Item::EffectBuff;
    for (auto [id, value] : now->*buffs) {
      SelectHeroAttItem& row = effects->Add(isDefence);
      // An effect that the next row lacks counts as 0 there.
      next ? row.InitNext(id, value, (next->*buffs).ValueOr(id, 0)) : row.Init(id, value, 0);
    }
  }
  effects->ShowAll(isAnother);
  BtnReset->SetUsable(hero->IsOwned() && hero->heroStar > 1);
  BtnUpgrade->SetUsable(isEnough);
}

void HeroPanelPanel3::BtnUpgradeClick() {
  if (hero) UserHero::instance().UpHeroStar(*hero);
}

void HeroUpdateSuccessPanel::Show(const ReachedHeroLevel& reached) {
  AudioManager::instance().PlayEffect("U_027");
  // Two heroes built only for this window, so that power and troops of both sides come from the
  // same formulas.
  const UserHeroMsg before(reached.hero, reached.levelBefore, reached.starsBefore),
      after(reached.hero, reached.level, reached.stars);
  const ConfHero::Item* row = after.ConfigData();
  popup->SetTitle(Language::GetLang(row ? row->Name : ""));
  heroItem->Init(&after);
  // In full where the short form would hide the difference. A reset takes levels away.
  auto show = [](Label* now, Label* then, int64_t from, int64_t to) {
    auto* number = NumberUtils::GetNumberFormatKMBT;
    if (from != to && number(from) == number(to)) number = NumberUtils::GetNumberFormatComma;
    now->SetText(number(from));
    then->SetText(number(to));
    then->SetColor(to < from ? Theme::kWarning : Theme::kGood);
  };
  show(levelcur, levelnext, before.level, after.level);
  show(powercur, powernext, before.Power(), after.Power());
  show(capcur, capnext, before.Troop(), after.Troop());
}
