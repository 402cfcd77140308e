/*
 * Fills a card for an id: Explain begins it, lets the function registered for the id's reward type
 * add its rows, and ends it. The function for items is registered here and adds contents, products
 * and sources, each with a title of its own and each left out when the item has none.
 */
#include "player/tips/ItemTips.h"

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/HeroTables.h"
#include "data/tables/ItemTables.h"
#include "engine/text/Text.h"
#include "player/BuffDef.h"
#include "player/Rewards.h"
#include "player/tips/TipKind.h"

namespace {

void AddContents(TipCard& card, const ConfItem::Item& item) {
  // The first number says how the box gives its contents, the second is the reward that lists
  // them.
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
    // The id is captured by value because the card keeps the second function until the icon is
    // tapped, long after this loop.
    choices.push_back({[id](ItemCommon& icon) { icon.InitItem(id, -1); },
                       [id](TipCard& beside) { ItemTips::Explain(beside, id, true); }});
  }
  if (choices.empty()) return;
  card.AddTitle(Language::GetLang("item_tip_products"));
  card.AddChoices(choices);
}

// DropPath holds text keys separated by commas, and each becomes a line without icon or value.
void AddSources(TipCard& card, const ConfItem::Item& item) {
  if (item.DropPath.empty()) return;
  card.AddTitle(Language::GetLang("item_tip_sources"));
  for (std::string_view key : Text::Split(item.DropPath, ',')) card.AddLine("", Language::GetLang(key), "");
}

void TellItems(TipCard& card, int id, bool) {
  auto* item = ConfigLoader::Row<ConfItem>(id);
  if (!item) return;
  AddContents(card, *item);
  AddProducts(card, *item);
  AddSources(card, *item);
}
// Its constructor enters TellItems in TipKind's map while static objects are built. The map is
// created at first use, so the order of the files doesn't matter.
const TipKind items{RewardIds::RewardType::ITEM, TellItems};

}  // namespace

void ItemTips::Explain(TipCard& card, int id, bool isBeside) {
  // Has to come before Begin, so that icon, name and reward type are all those of the hero.
  if (auto* shard = ConfigLoader::Row<ConfHeroShard>(id)) id = shard->HeroId;
  card.Begin(id);
  if (TipKind::Explain explain = TipKind::Of(RewardIds::GetRewardTypeByID(id))) explain(card, id, isBeside);
  card.End();
}
