/*
 * Turns an id into a picture, frame, count and marks. InitItem first blanks the whole icon, then
 * asks a table of finders, by the kind of the id, for a Look, and draws from that Look alone. The
 * id stays in itemKey, from which a tap opens the tip panel. InitOther goes round the lookup and
 * draws a given picture. Icons can be filled again and again, since both ways begin with
 * SetDefalut.
 */
#include "player/widgets/ItemCommon.h"

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/BeautyTables.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/EquipmentTables.h"
#include "data/tables/EventTables.h"
#include "data/tables/HeroTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "engine/widgets/ScrollView.h"
#include "player/UserItem.h"
#include "player/tips/ItemTipsPanel.h"
#include "player/widgets/RewardAmount.h"
#include "ui/UIManager.h"
#include "ui/effects/EffectManage.h"

REGISTER_COMPONENT(ItemCommon)

namespace {

using Kind = RewardIds::RewardType;

// Which part of the icon shows the picture.
enum class Place { Item, Statue, Army, Hero, General, WorldPoint };

// What a finder hands to InitItem. The texts are views and own nothing, so a Look is meant to be
// used up at once while the row's text is there. The defaults suit a plain item: no level, no tag,
// no effect, but a count.
struct Look {
  std::string_view sprite;
  int quality = 0;
  Place place = Place::Item;
  int level = -1;  // of equipment and the like, which also show their quality as a number
  std::string_view tag{}, effect{};
  bool hasCount = true;
};

// Each finds how an id of its kind looks; false for an unknown one.
template<class Table, class Describe>
bool Found(int id, Look& look, Describe describe) {
  // Without a row, describe isn't called and the Look keeps its defaults.
  auto* row = ConfigLoader::Row<Table>(id);
  if (row) describe(*row, look);
  return row;
}

template<class Table>
bool WithQuality(int id, Look& look) {
  // Assigns a whole new Look, so the fields not named here go back to their defaults.
  return Found<Table>(id, look, [](auto& row, Look& l) { l = {row.Icon, row.Quality}; });
}

template<class Table>
bool WithLevel(int id, Look& look) {
  return Found<Table>(id, look, [](auto& row, Look& l) {
    l = {row.Icon, row.Quality, Place::Item, row.Level};
  });
}

bool Skin(int id, Look& look) {
  // Takes two lookups: the id names a skin, and the skin's SkinType names the group that holds the
  // picture and quality. If either row is absent, the id counts as unknown.
  auto* skin = ConfigLoader::Row<ConfPlayerSkin>(id);
  return skin && Found<ConfPlayerSkinGroup>(skin->SkinType, look, [](auto& group, Look& l) {
           constexpr int kCity = 1, kBorder = 2;
           l = {group.Icon, group.Quality, group.Type == kCity ? Place::WorldPoint : Place::General};
           // Groups of other types get no effect here, even if their row names one.
           if (group.Type == kBorder) l.effect = group.EffectUI;
         });
}

constexpr int kArtifactQuality = 5;

// Ties each kind to its finder. A kind that isn't listed here leaves the icon blank, so a new one
// needs a line.
constexpr struct {
  Kind kind;
  bool (*find)(int id, Look& look);
} kKinds[] = {
    {Kind::RESOURCE, WithQuality<ConfProperty>},
    {Kind::ARMY,
     [](int id, Look& look) {
       return Found<ConfArmy>(id, look, [](auto& row, Look& l) { l = {row.Icon, 0, Place::Army}; });
     }},
    {Kind::HERO,
     [](int id, Look& look) {
       return Found<ConfHero>(id, look, [](auto& row, Look& l) { l = {row.Icon, row.Quality, Place::Hero}; });
     }},
    {Kind::ITEM,
     [](int id, Look& look) {
       return Found<ConfItem>(id, look, [](auto& row, Look& l) {
         l = {row.Icon, row.Quality};
         l.tag = row.Tag;
       });
     }},
    {Kind::BUFF,
     [](int id, Look& look) {
       return Found<ConfEffectBuff>(id, look, [](auto& row, Look& l) {
         // Only the picture is set; quality stays 0, which also picks the frame.
         l = {row.ItemIcon};
         l.hasCount = false;
       });
     }},
    {Kind::EQUIPMENT, WithLevel<ConfEquipment>},
    {Kind::HEROSHARD, WithQuality<ConfHeroShard>},
    {Kind::GEM, WithLevel<ConfGem>},
    {Kind::GIRL_EQUIP, WithQuality<ConfBeautyEquipment>},
    {Kind::GIRL_SKIN,
     [](int id, Look& look) {
       return Found<ConfBeautySkin>(id, look, [](auto& row, Look& l) {
         l = {row.Icon};
         l.hasCount = false;
       });
     }},
    {Kind::ACTIVITY, WithQuality<ConfEventItem>},
    {Kind::ARTIFACT,
     [](int id, Look& look) {
       return Found<ConfArtifact>(id, look, [](auto& row, Look& l) { l = {row.Icon, kArtifactQuality}; });
     }},
    {Kind::GENERAL_SKIN, Skin},
    {Kind::RANGER_EQUIPMENT, WithLevel<ConfRangerEquipment>},
    {Kind::STATUE,
     [](int id, Look& look) {
       bool isKnown = WithLevel<ConfWallDecor>(id, look);
       // Must come after WithLevel, which overwrites the whole Look and with it the place.
       look.place = Place::Statue;
       return isKnown;
     }},
};

// On a small icon the tag leaves the picture in sight.
void FitTag(const Widget& icon, SceneObject& tag, std::string_view text) {
  constexpr int kSmall = 76;
  constexpr size_t kShort = 3;
  const bool isSmall = icon.Width() < kSmall;
  // The size counts bytes of the tag as the table has it, before it is put into the player's
  // language. On an icon 70 wide, "2d" gives 50 by 21 and "2.5K", with its four characters, 58 by
  // 21; on one 76 wide or more, both give 58 by 28.
  tag.Get<Widget>()->SetSize(isSmall && text.size() <= kShort ? 50 : 58, isSmall ? 21 : 28);
}

bool Find(int id, Look& look) {
  Kind kind = RewardIds::GetRewardTypeByID(id);
  for (auto& known : kKinds) {
    if (known.kind == kind) return known.find(id, look);
  }
  return false;
}

constexpr Color kOwnNumber = Color::Rgb(0x76EB42);

}  // namespace

void ItemCommon::OnEnable() {
  // Read when the icon is enabled: if it is off by then, no tap handler is added, and switching it
  // on later takes effect at the next enabling.
  if (!showTips) return;
  object->GetOrAdd<DragScrollView>();  // icons stand in lists
  Get<Collider>()->onClick.Add(this, &ItemCommon::OnTapped);
}

// Takes away what an earlier id has left, so the code that follows need only switch on what it
// uses. It also drops the tip of its own, but not itemKey or itemValue.
void ItemCommon::SetDefalut() {
  for (Image* picture : {IconItem, IconStatueItem, IconArmy, IconHero, IconGeneral, IconWorldPoint}) {
    if (picture) picture->SetActive(false);
  }
  for (SceneObject* part : {SelImg, ItemTag, Q}) {
    if (part) part->SetActive(false);
  }
  for (Label* label : {LabNum, LabRangerEquipLevel, LabQ}) {
    if (label) label->SetText("");
  }
  SetEffect("");
  SetFrame(0);
  ownTip = {};
}

void ItemCommon::SetFrame(int newQuality) {
  quality = newQuality;
  if (Bg) Bg->SetSprite(RewardIds::GetItemBgNameByQuality(quality));
}

void ItemCommon::ShowPicture(Image* picture, std::string_view sprite) {
  if (!picture) return;
  picture->SetActive(true);
  picture->SetSprite(std::string(sprite));
}

void ItemCommon::InitItem(int itemId, int64_t num) {
  SetDefalut();
  // Kept even if the lookup fails, so a tap on a blank icon still passes on the id.
  itemKey = itemId;
  itemValue = num;
  Look look;
  if (!Find(itemId, look)) return;
  SetFrame(look.quality);
  // In the order of Place, whose value is the index; a change to one needs the same change to the
  // other.
  Image* pictures[] = {IconItem, IconStatueItem, IconArmy, IconHero, IconGeneral, IconWorldPoint};
  ShowPicture(pictures[static_cast<int>(look.place)], look.sprite);
  if (look.hasCount) SetNumber(num);
  // Level 0 shows the quality but no "+0", level 3 shows both the quality and "+3", and the
  // default of -1 shows neither.
  if (look.level >= 0) {
    if (LabRangerEquipLevel && look.level > 0) LabRangerEquipLevel->SetText(Concat("+", look.level));
    if (Q) Q->SetActive(true);
    if (LabQ) LabQ->SetText(Text::Format(Language::GetLang("item_common_quality"), look.quality));
  }
  if (ItemTag) ItemTag->SetActive(!look.tag.empty());
  if (ItemTag && !look.tag.empty()) FitTag(*Get<Widget>(), *ItemTag, look.tag);
  if (LabItemTag) LabItemTag->SetText(RewardAmount::Written(look.tag));
  SetEffect(std::string(look.effect));
}

void ItemCommon::InitItem(const UserItem& item) {
  InitItem(item.ItemID, item.ItemAmout);
}

void ItemCommon::InitEquMsg(int equipmentId, Tip tip) {
  InitItem(equipmentId, -1);
  // Set after InitItem, which clears the tip on its way through SetDefalut.
  ownTip = std::move(tip);
}

void ItemCommon::InitOther(const std::string& icon, int id, int newQuality) {
  SetDefalut();
  itemKey = id;
  ShowPicture(IconItem, icon);
  SetFrame(newQuality);
}

void ItemCommon::SetNumber(int64_t num) {
  ShowNumber(num < 0 ? "" : Concat("x", NumberUtils::GetNumberFormatComma(num)), false);
  // A number whose end is cut off would read as another one.
  // A new icon's place isn't laid out yet, so the longest are never tried.
  constexpr int64_t kLong = 100'000, kLongest = 1'000'000;
  // So 99,999 keeps its digits, 150,000 is shortened only if the label had to cut it, and
  // 2,000,000 is shortened at once without asking the label.
  if (LabNum && (num >= kLongest || (num >= kLong && LabNum->FittedText() != LabNum->Text())))
    LabNum->SetText(Concat("x", NumberUtils::GetNumberFormatKMBT(num)));
}
void ItemCommon::SetNumber(const std::string& num) {
  ShowNumber(num, true);
}

void ItemCommon::ShowNumber(const std::string& num, bool isOwn) {
  if (!LabNum) return;
  // Remembered before the colour is first changed here, so that a label turned green by a text can
  // get its own colour back for a plain count.
  if (!plainNumber) plainNumber = LabNum->GetColor();
  LabNum->SetText(num);
  LabNum->SetColor(isOwn ? kOwnNumber : *plainNumber);
}

void ItemCommon::Sel(bool isSel) {
  if (SelImg) SelImg->SetActive(isSel);
}

void ItemCommon::SetEffect(const std::string& res) {
  if (EffectNode) EffectManage::ShowAlone(EffectNode, res);
}

void ItemCommon::ShowTips() {
  // Checked here too, as ShowTips can be called without a tap. While it is off, the callback
  // doesn't run either.
  if (!showTips) return;
  UIManager::Open(ThingTip{itemKey, ownTip});
  if (showTipsCallback) showTipsCallback(itemKey);
}
