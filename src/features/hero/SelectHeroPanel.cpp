/*
 * Lets the player pick a hero from a given list for one place, or clear that place. Show stores
 * the choice, a tapped item hands its hero to OnSelHero, and SelBtn answers through the callback
 * and closes the panel. The items keep no selection of their own: they ask the panel who is shown
 * and who has the place, so the grid must be refreshed when that changes.
 */
#include "features/hero/SelectHeroPanel.h"

#include <utility>

#include "data/Language.h"
#include "engine/widgets/Label.h"
#include "features/hero/UserHero.h"
#include "player/BuffDef.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(SelectHeroPanel)
REGISTER_COMPONENT(SelectHeroItem)

void SelectHeroPanel::Show(const HeroChoice& choice) {
  mCallBack = choice.choose;
  mHeroList = choice.heroes;
  if (mHeroList.empty()) return CloseSelf();
  const int index = choice.current;
  mCurHero = mHeroList[index >= 0 && index < std::ssize(mHeroList) ? static_cast<size_t>(index) : 0];
  // With current at -1 the first hero is shown but nobody has the place, so the choosing button
  // appears and not the removing one.
  havedUpHero = index >= 0 ? mCurHero : nullptr;
  btn_green->object->InChildren<Label>(true)->SetText(Language::GetLang(choice.chooses));
  btn_red->object->InChildren<Label>(true)->SetText(Language::GetLang(choice.removes));
  // mCurHero and havedUpHero must be set before this, as the items ask for both when they are
  // drawn.
  loopGrid->CreateScrollView<SelectHeroItem>(&mHeroList);
  ShowDetail();
}

void SelectHeroPanel::OnSelHero(const HeroRecord& hero) {
  mCurHero = hero;
  loopGrid->RefreshData();
  ShowDetail();
}

void SelectHeroPanel::ShowDetail() {
  displayHero->Init(mCurHero.get());
  attTable->Clear();
  attTable->AddItem<SelectHeroAttItem>(false)->Init(BuffDef::Buff_MARCH_SIZE, mCurHero->Troop(), 0);
  auto add = [this](const sintint& effects) {
    for (auto [effect, value] : effects) attTable->AddItem<SelectHeroAttItem>(false)->Init(effect, value, 0);
  };
  const ConfHero::Item* hero = mCurHero->ConfigData();
  if (UserHero::IsSecondHero()) {
    if (auto* row = UserHero::GetHeroStarV2Excel(mCurHero->heroId, mCurHero->heroStar)) add(row->EffectBuff);
  } else if (hero) {
    int star = 0;
    for (auto* effects : {&hero->EffectBuff_1, &hero->EffectBuff_2, &hero->EffectBuff_3, &hero->EffectBuff_4,
                          &hero->EffectBuff_5}) {
      // With 3 stars, EffectBuff_1 to EffectBuff_3 are added and the later columns are left out.
      if (++star <= mCurHero->heroStar) add(*effects);
    }
  }
  attTable->Reposition();
  attTable->object->InParents<ScrollView>()->ResetPosition();
  btn_green->SetActive(!HasPlace(mCurHero));
  btn_red->SetActive(HasPlace(mCurHero));
}

// Answers with none when the shown hero already has the place, which clears it.
void SelectHeroPanel::SelBtn() {
  // Once only, however often it is tapped.
  if (auto choose = std::exchange(mCallBack, {})) choose(HasPlace(mCurHero) ? nullptr : mCurHero);
  CloseSelf();
}

void SelectHeroItem::Show(const HeroRecord& hero) {
  heroItem->Init(hero.get(), true);
  auto* panel = handleUI<SelectHeroPanel>();
  heroItem->Sel(panel->IsShown(hero));
  haveuping->SetActive(panel->HasPlace(hero));
}

void SelectHeroItem::Sel() {
  handleUI<SelectHeroPanel>()->OnSelHero(m_datas.At<HeroRecord>(m_index));
}
