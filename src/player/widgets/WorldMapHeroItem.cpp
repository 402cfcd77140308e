/*
 * Shows either a hero or an empty place, with InitAdd switching between the two and ShowHero
 * filling in the picture, stars, level and names. heroId must be set before InitAdd is called,
 * since that reads it to tell the sign for removal from a plain empty place.
 */
#include "player/widgets/WorldMapHeroItem.h"

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Looks.h"
#include "engine/text/Text.h"
#include "features/hero/UserHeroMsg.h"
#include "proto/GeneralMsg.pb.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(WorldMapHeroItem)

void WorldMapHeroItem::Init(const UserHeroMsg* heroData, bool displayFormation) {
  heroId = heroData ? heroData->heroId : 0;
  // No hero gives id 0. An id that the table lacks, kRemove among them, ends here as an empty
  // place before heroData is read any further.
  if (!ConfigLoader::Get<ConfHero>().dict.contains(heroId)) return InitAdd(true);
  InitAdd(false);
  ShowHero(heroId, heroData->heroStar, heroData->level);
  if (!bianduiTable) return;
  // Emptied before the flag is looked at, so the numbers of the last hero go even when none are
  // wanted now.
  bianduiTable->Clear();
  if (!displayFormation) return;
  for (int formation : WorldMapMarch::instance().FormationsOfHero(heroId)) {
    // Formations count from 0 in the data and from 1 on the screen: 0 is written as "1".
    bianduiTable->AddItem<Widget>(false)->object->InChildren<Label>(true)->SetText(
        std::to_string(formation + 1));
  }
  bianduiTable->Reposition();
}

void WorldMapHeroItem::InitHero(const pb::HeroMsg& heroData) {
  heroId = heroData.heroid();
  InitAdd(false);
  // Limits the number of stars added to the table, whatever the message says.
  ShowHero(heroId, std::min(heroData.star(), UserHeroMsg::kMostStars), heroData.level());
}

void WorldMapHeroItem::ShowHero(int id, int stars, int level) {
  starTable->Clear();
  for (int star = 0; star < stars; ++star) starTable->AddItem<Widget>(false);
  starTable->Reposition();
  // The colour and the grey are put back because ShowShards may have changed them on this same
  // item.
  label_heroLevel->SetColor({1, 1, 1, 1});
  sprite_heroIcon->SetGrey(false);
  label_heroLevel->SetText(level >= 1 ? Text::Format(Language::GetLang("mail_detect_lv"), level) : "");
  auto* hero = ConfigLoader::Row<ConfHero>(id);
  sprite_heroIcon->SetSprite(std::string(hero ? hero->Icon : ""));
  std::string name = hero ? Language::GetLang(hero->Name) : "";
  for (Label* label : {label_heroName, label_heroName_sel}) {
    if (label) label->SetText(name);
  }
  if (!hero) return;
  sprite_heroType->SetSprite(Concat("ic_army_", hero->ArmyType));
  if (sprite_heroQuality) sprite_heroQuality->SetSprite("heroic_cl");
  std::string_view back = Looks::HeroLevelBack(hero->Quality);
  if (sprite_heroQualityLeveBack && !back.empty()) sprite_heroQualityLeveBack->SetSprite(std::string(back));
}

// Has to follow Init or InitHero, which would write the level over the shards and take the grey
// away.
void WorldMapHeroItem::ShowShards(const std::string& shards, bool isEnough) {
  label_heroLevel->SetText(shards);
  label_heroLevel->SetColor(isEnough ? Theme::kGood : Color{1, 1, 1, 1});
  sprite_heroIcon->SetGrey(true);
}

void WorldMapHeroItem::InitAdd(bool isAdd) {
  // Read before the end of the method sets heroId to 0. With -1 and isAdd, the sign for removal
  // shows in place of the one for adding, and HeroId() then gives 0.
  bool isRemove = heroId == kRemove;
  haveHeroObject->SetActive(!isAdd);
  addObject->SetActive(isAdd && !isRemove);
  if (delObject) delObject->SetActive(isRemove);
  if (isAdd) heroId = 0;
}
