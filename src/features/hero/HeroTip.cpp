// What the tip of a hero tells: how far he can be raised, and his skills.
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "features/hero/UserHero.h"
#include "player/UserBuff.h"
#include "player/tips/TipKind.h"

namespace {

// Its stars tell from which on the hero has it.
TipCard::Choice Skill(int effect, int value, int star, int maxStar) {
  auto content = UserBuff::GetBuffContent(effect, value, true, false);
  // Both functions are run after this one has returned, so they hold copies of what they need.
  return {[icon = content.icon](ItemCommon& cell) { cell.InitOther(icon, 0, 1); },
          [=](TipCard& beside) {
            beside.Begin(content.icon, 1, content.name);
            beside.AddStars(star, maxStar);
            beside.AddEffect(effect, value);
            beside.End();
          }};
}

struct Skills {
  std::vector<TipCard::Choice> always, inDefence;
};

Skills SkillsOf(const ConfHero::Item& hero, int maxStar) {
  Skills skills;
  auto add = [&](std::vector<TipCard::Choice>& to, const sintint& effects, int star) {
    for (auto [id, value] : effects) to.push_back(Skill(id, value, star, maxStar));
  };
  // Where stars go by hero, the row of the highest star alone is read, so its skills are all shown
  // with full stars. Without such a row both lists stay empty and the tip has no skills.
  if (UserHero::IsSecondHero()) {
    auto* row = UserHero::GetHeroStarV2Excel(hero.Id, maxStar);
    if (!row) return skills;
    add(skills.always, row->EffectBuff, maxStar);
    add(skills.inDefence, row->DefBuff, maxStar);
    return skills;
  }
  int star = 0;
  for (auto* effects :
       {&hero.EffectBuff_1, &hero.EffectBuff_2, &hero.EffectBuff_3, &hero.EffectBuff_4, &hero.EffectBuff_5}) {
    // The column's number is its star: EffectBuff_1 goes with 1 star, EffectBuff_5 with 5.
    add(skills.always, *effects, ++star);
  }
  constexpr int kFirstInDefence = 3;
  star = kFirstInDefence;
  for (auto* effects : {&hero.DefBuff_1, &hero.DefBuff_2, &hero.DefBuff_3}) {
    // Counts from 3 and steps after use, so DefBuff_1, DefBuff_2 and DefBuff_3 go with 3, 4 and 5
    // stars.
    add(skills.inDefence, *effects, star++);
  }
  return skills;
}

void TellHeroes(TipCard& card, int id, bool) {
  auto* hero = ConfigLoader::Row<ConfHero>(id);
  if (!hero) return;
  // Built only to be asked for the limits; its own level 1 and star 1 aren't shown.
  const UserHeroMsg grown(id, 1, 1);
  const int maxStar = grown.MaxStar(), maxLevel = grown.MaxLevel();
  card.AddStars(maxStar, maxStar);
  card.AddLine("", Language::GetLang("hero_level_max"), NumberUtils::GetNumberFormatComma(maxLevel));
  // Troops and strength are left out when the table has no row for the highest level.
  if (auto* level = ConfigLoader::Row<ConfHeroLevel>(maxLevel)) {
    // The product is in ten-thousandths: Params of 150 and 200 give 30000, shown as 3.0.
    const int strength = hero->Param * level->Param;
    card.AddLine("", Language::GetLang("item_tip_troops"), NumberUtils::GetNumberFormatComma(level->Troop));
    card.AddLine("", Language::GetLang("item_tip_strength"),
                 Text::Format("{0:#0.0}", static_cast<float>(strength) * 0.0001f));
  }
  Skills skills = SkillsOf(*hero, maxStar);
  if (!skills.always.empty()) card.AddTitle(Language::GetLang("item_tip_skills"));
  card.AddChoices(skills.always);
  if (skills.inDefence.empty()) return;
  card.AddTitle(Language::GetLang("item_tip_defence"));
  card.AddChoices(skills.inDefence);
}
const TipKind heroes{RewardIds::RewardType::HERO, TellHeroes};

}  // namespace
