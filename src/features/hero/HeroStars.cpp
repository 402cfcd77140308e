#include "features/hero/HeroStars.h"

#include "core/AudioManager.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/ScrollView.h"
#include "features/hero/UserHero.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "player/widgets/CostResItem.h"
#include "proto/BuildingMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(HeroPanelPanel3)
REGISTER_COMPONENT(HeroUpdateSuccessPanel)

void HeroStars::Show(UITable_SLG& table, int lit, int all) {
  table.Clear();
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
        NetworkService::GameClientSend(ProtoDef::c2s_hero_reset, request, [](bool success, auto&) {
          if (success) UIManager::ShowLog(Language::GetLang("hero_reset_success"));
        });
      },
      Language::GetLang("corfirm_1"), Language::GetLang("hero_reset_confirm"));
}

void HeroPanelPanel3::Init(const HeroRecord& newHero) {
  hero = newHero;
  const int maxStar = hero->MaxStar();
  const bool isMax = hero->heroStar >= maxStar;
  auto* now = UserHero::GetHeroStarV2Excel(hero->heroId, hero->heroStar);
  auto* next = isMax ? nullptr : UserHero::GetHeroStarV2Excel(hero->heroId, hero->heroStar + 1);
  HeroStars::Show(*Star, hero->heroStar, maxStar);

  bool isEnough = next != nullptr;
  Costs->Clear();
  if (next) {
    for (auto [id, amount] : next->CostResource) {
      if (!Costs->AddItem<CostResItemMore>(false)->Init(id, amount)) isEnough = false;
    }
  }
  Costs->Reposition();
  maxTip->SetActive(isMax);

  Skill->Clear();
  for (auto effects : {&ConfHeroStarV2::Item::EffectBuff, &ConfHeroStarV2::Item::DefBuff}) {
    if (!now) break;
    for (auto [id, value] : now->*effects) {
      auto* row = Skill->AddItem<SelectHeroAttItem>(false);
      next ? row->InitNext(id, value, (next->*effects).ValueOr(id, 0)) : row->Init(id, value, 0);
    }
  }
  Skill->Reposition();
  Skill->object->InParents<ScrollView>()->ResetPosition();
  BtnReset->SetUsable(hero->heroStar > 1);
  BtnUpgrade->SetUsable(isEnough);
}

void HeroPanelPanel3::BtnUpgradeClick() {
  UserHero::instance().UpHeroStar(*hero);
}

void HeroUpdateSuccessPanel::OnShow(const Args& args) {
  AudioManager::instance().PlayEffect("U_027");
  const auto number = [&](size_t place) { return static_cast<int>(args[place].ToInt()); };
  const UserHeroMsg before(number(0), number(1), number(3)), after(number(0), number(2), number(3));
  const ConfHero::Item* row = after.ConfigData();
  popup->InitPopup(Language::GetLang(row ? row->Name : ""), [this] { CloseSelf(); });
  heroItem->Init(&after);
  auto show = [](Label* label, int64_t value) { label->SetText(NumberUtils::GetNumberFormatKMBT(value)); };
  show(levelcur, before.level);
  show(levelnext, after.level);
  show(powercur, before.Power());
  show(powernext, after.Power());
  show(capcur, before.Troop());
  show(capnext, after.Troop());
}
