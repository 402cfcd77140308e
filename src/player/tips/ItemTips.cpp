#include "player/tips/ItemTips.h"

#include <algorithm>

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Looks.h"
#include "data/tables/EquipmentTables.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "features/equipment/UserEquipment.h"
#include "features/hero/UserHero.h"
#include "player/BuffDef.h"
#include "player/Rewards.h"
#include "player/UserBuff.h"
#include "player/UserResource.h"
#include "player/tips/TipCard.h"
#include "proto/GeneralMsg.pb.h"

namespace {

using Kind = RewardIds::RewardType;

void AddEffect(TipCard& card, int id, int64_t value, int pieces = 0, bool isGrey = false) {
  auto [sprite, name, text] = UserBuff::GetBuffContent(id, value, true, true);
  card.AddLine(sprite, pieces > 0 ? Text::Format("({0}) {1}", pieces, name) : name, text, isGrey);
}

void AddEffects(TipCard& card, const sintint& effects, std::string_view title) {
  card.AddTitle(Language::GetLang(title));
  for (auto [id, value] : effects) AddEffect(card, id, value);
}

std::string_view EffectsTitle(bool isBeside) {
  return isBeside ? "gem_panel_31" : "bag_tap_3";
}

// What a set gives for two, four and six pieces; grey for more than the player wears.
void AddSetBonus(TipCard& card, int group, int worn) {
  auto* set = ConfigLoader::Row<ConfEquipmentGroup>(group);
  if (!set) return;
  const std::pair<int, const sintint*> tiers[] = {
      {2, &set->EffectBuff_2}, {4, &set->EffectBuff_4}, {6, &set->EffectBuff_6}};
  if (std::ranges::all_of(tiers, [](auto& tier) { return tier.second->empty(); })) return;
  card.AddTitle(Language::GetLang("equipgroup_tips_2"));
  for (auto [pieces, effects] : tiers) {
    for (auto [id, value] : *effects) AddEffect(card, id, value, pieces, worn < pieces);
  }
}

std::string NeedsLevel(int level) {
  return Text::Format(Language::GetLang("equipment_tip_1"), level);
}

void Equipment(TipCard& card, int id, bool isBeside) {
  auto* row = ConfigLoader::Row<ConfEquipment>(id);
  if (!row) return;
  card.SetDescription(NeedsLevel(row->Condition));
  AddEffects(card, row->EffectBuff, EffectsTitle(isBeside));
  AddSetBonus(card, row->Group, UserEquipment::instance().EquipGroupCount(*row));
}

void Gem(TipCard& card, int id, bool isBeside) {
  auto* row = ConfigLoader::Row<ConfGem>(id);
  if (!row) return;
  card.SetDescription(NeedsLevel(row->Condition));
  AddEffects(card, row->EffectBuff, EffectsTitle(isBeside));
}

void RangerEquipment(TipCard& card, int id, bool isBeside) {
  auto* row = ConfigLoader::Row<ConfRangerEquipment>(id);
  if (!row) return;
  card.SetDescription(Text::Format(Language::GetLang("ranger_equip_level_tips"), row->Quality));
  AddEffects(card, row->EffectBuff, EffectsTitle(isBeside));
}

void Skin(TipCard& card, int id, bool) {
  auto* group = ConfigLoader::Row<ConfPlayerSkinGroup>(Looks::GetSkinGroupId(id));
  if (group && !group->EffectBuff.empty()) AddEffects(card, group->EffectBuff, "bag_tap_3");
}

void Artifact(TipCard& card, int id, bool) {
  auto* row = ConfigLoader::Row<ConfArtifact>(id);
  if (!row) return;
  card.AddTimedText(Language::GetLang(row->SkillDesc));
  for (const std::vector<int>& effect : NumberLists(row->EffectBuff)) {
    if (effect.size() > 1) AddEffect(card, effect[0], effect[1]);
  }
}

// ---- items

void AddContents(TipCard& card, const ConfItem::Item& item) {
  const std::vector<int> effect = NumberList(item.EffectBuff);
  if (effect.size() < 2) return;
  const bool isChosen = effect[0] == BuffDef::USEITEM_USERSEL;
  if (!isChosen && effect[0] != BuffDef::MARKETER_RANDOM_ITEM) return;
  card.AddTitle(Language::GetLang(isChosen ? "user_sel_boxtips_1" : "boxtips_1"));
  card.AddIcons(Rewards::GetRewardMsgToDictionary(effect[1]));
}

// The equipment or gems that are made from it.
void AddProducts(TipCard& card, const ConfItem::Item& item) {
  if (item.OtherPathType < 1 || item.OtherPathType > 3) return;
  std::vector<TipCard::Choice> choices;
  for (int id : NumberList(item.OtherPath)) {
    choices.push_back({[id](ItemCommon& icon) { icon.InitItem(id, -1); },
                       [id](TipCard& beside) { ItemTips::Explain(beside, id, true); }});
  }
  if (choices.empty()) return;
  card.AddTitle(Language::GetLang("item_tip_products"));
  card.AddChoices(choices);
}

void AddSources(TipCard& card, const ConfItem::Item& item) {
  if (item.DropPath.empty()) return;
  card.AddTitle(Language::GetLang("item_tip_sources"));
  for (std::string_view key : Text::Split(item.DropPath, ',')) card.AddLine("", Language::GetLang(key), "");
}

void Item(TipCard& card, int id, bool) {
  auto* item = ConfigLoader::Row<ConfItem>(id);
  if (!item) return;
  AddContents(card, *item);
  AddProducts(card, *item);
  AddSources(card, *item);
}

// ---- heroes

// Its stars tell from which on the hero has it.
TipCard::Choice Skill(int effect, int value, int star, int maxStar) {
  auto content = UserBuff::GetBuffContent(effect, value, true, false);
  return {[icon = content.icon](ItemCommon& cell) { cell.InitOther(icon, 0, 1); },
          [=](TipCard& beside) {
            beside.Begin(content.icon, 1, content.name);
            beside.AddStars(star, maxStar);
            AddEffect(beside, effect, value);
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
    add(skills.always, *effects, ++star);
  }
  constexpr int kFirstInDefence = 3;
  star = kFirstInDefence;
  for (auto* effects : {&hero.DefBuff_1, &hero.DefBuff_2, &hero.DefBuff_3}) {
    add(skills.inDefence, *effects, star++);
  }
  return skills;
}

void Hero(TipCard& card, int id, bool) {
  auto* hero = ConfigLoader::Row<ConfHero>(id);
  if (!hero) return;
  const UserHeroMsg grown(id, 1, 1);
  const int maxStar = grown.MaxStar(), maxLevel = grown.MaxLevel();
  card.AddStars(maxStar, maxStar);
  card.AddLine("", Language::GetLang("hero_level_max"), NumberUtils::GetNumberFormatComma(maxLevel));
  if (auto* level = ConfigLoader::Row<ConfHeroLevel>(maxLevel)) {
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

constexpr struct {
  Kind kind;
  void (*explain)(TipCard& card, int id, bool isBeside);
} kKinds[] = {
    {Kind::HERO, Hero},
    {Kind::ITEM, Item},
    {Kind::EQUIPMENT, Equipment},
    {Kind::GEM, Gem},
    {Kind::ARTIFACT, Artifact},
    {Kind::GENERAL_SKIN, Skin},
    {Kind::RANGER_EQUIPMENT, RangerEquipment},
};

}  // namespace

void ItemTips::Explain(TipCard& card, int id, bool isBeside) {
  if (auto* shard = ConfigLoader::Row<ConfHeroShard>(id)) id = shard->HeroId;
  card.Begin(id);
  for (auto& known : kKinds) {
    if (known.kind == RewardIds::GetRewardTypeByID(id)) known.explain(card, id, isBeside);
  }
  card.End();
}

void ItemTips::Explain(TipCard& card, const pb::UserEquipmentMsg& piece,
                       const std::vector<pb::UserEquipmentMsg>& all) {
  constexpr int kWorn = 3;
  card.Begin(piece.itemid());
  sintint gemEffects;
  bool hasGems = false;
  for (int id : {piece.part1(), piece.part2(), piece.part3()}) {
    auto* gem = id > 0 ? ConfigLoader::Row<ConfGem>(id) : nullptr;
    if (!gem) continue;
    if (!std::exchange(hasGems, true)) card.AddTitle(Language::GetLang("btn_gem"));
    card.AddLine(std::string(gem->Icon), Language::GetLang(gem->Name),
                 Text::Format("{0} {1}", Language::GetLang("common_lv"), gem->Level));
    for (auto [effect, value] : gem->EffectBuff) gemEffects[effect] += value;
  }
  for (auto [effect, value] : gemEffects) AddEffect(card, effect, value);
  if (auto* row = ConfigLoader::Row<ConfEquipment>(piece.itemid())) {
    card.SetDescription(NeedsLevel(row->Condition));
    AddEffects(card, row->EffectBuff, "bag_tap_3");
    AddSetBonus(card, row->Group,
                static_cast<int>(std::ranges::count(all, kWorn, &pb::UserEquipmentMsg::state)));
  }
  card.End();
}
