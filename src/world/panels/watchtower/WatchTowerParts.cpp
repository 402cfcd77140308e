/*
 * Draws the pieces that the watch tower's rows are put together from: names, places, clocks, the
 * two sides of a march and the faces in a group. The sides and faces choose between a player's
 * photo and an icon by the kind of point a march goes to. For bosses, raiders and alliance
 * buildings the uid in the player's message is the id of a table row. The widgets that a layout
 * may leave out are mostly checked before use, and a side returns false if a needed table row is
 * missing.
 */
#include "world/panels/watchtower/WatchTowerParts.h"

#include <algorithm>

#include "city/CityManager.h"
#include "core/time/CoroutineTool.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/AllianceTables.h"
#include "data/tables/EventWarTables.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "player/PlayerInfo.h"
#include "proto/CommonMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "world/GridClickInfo.h"
#include "world/Travel.h"
#include "world/marches/WorldMapMarch.h"
#include "world/watchtower/WatchTowerManager.h"

REGISTER_COMPONENT(WatchTowerPlace)
REGISTER_COMPONENT(WatchTowerClock)
REGISTER_COMPONENT(WatchTowerSide)
REGISTER_COMPONENT(WatchTowerPhoto)

namespace {

using Point = pb::WorldPointMsg;

std::string AtLevel(int level) {
  return Text::Format(Language::GetLang("mail_detect_lv"), level);
}

template<class Table>
const typename Table::Item* RowOf(int64_t id) {
  return ConfigLoader::Row<Table>(static_cast<int>(id));
}
// Empty when the table has no such row, which lets ShowPoint fall back on the name in the message.
template<class Table>
std::string NameOf(int64_t id) {
  auto* row = RowOf<Table>(id);
  return row ? Language::GetLang(row->Name) : "";
}

// Relies on the enum keeping the alliance's buildings together between these two values.
bool IsAllianceBuilding(int type) {
  return type >= Point::ALLIANCE_TOWER && type <= Point::ALLIANCE_TRANSFER_DOOR;
}

}  // namespace

// ---- texts

std::string WatchTowerTexts::PlayerName(const pb::WatchTowerPlayer& player) {
  const std::string name = UiUtils::GetUserNameWithAllianceTag(player.name(), player.alliancetag());
  // A level below 1 counts as not given and is left out.
  return player.level() < 1 ? name : Concat(name, ' ', AtLevel(player.level()));
}

bool WatchTowerTexts::IsMeOrFriend(const pb::WatchTowerPlayer& player) {
  const int own = PlayerInfo::AllianceId();
  // Without the check for above 0, a player with no alliance would take all others whose alliance
  // id is 0 too for friends.
  return player.uid() == PlayerInfo::Uid() || (own > 0 && player.allianceid() == own);
}

bool WatchTowerTexts::CanShowArmyInfo() {
  return CityManager::instance().GetBuildingLevel(BuildingType::WATCH_TOWER) >=
         WatchTowerManager::SHOW_BTN_ARROW;
}

void WatchTowerTexts::OpenArmyInfo(int64_t marchId) {
  UIManager::Open(UIConst::worldMapTroopsDetailsPanel, {.marchId = marchId});
}

// ---- a place

void WatchTowerPlace::Show(int newX, int newY) {
  x = newX;
  y = newY;
  // Both must be 0 or more; 0 itself is a valid coordinate. Otherwise a text stands in place of
  // the numbers.
  const bool isKnown = x >= 0 && y >= 0;
  Get<Label>()->SetText(isKnown ? Concat("[u]X:", x, " Y:", y) : Language::GetLang("tower_1"));
}

void WatchTowerPlace::GoThere() {
  // A click on an unknown place does nothing and leaves the windows open.
  if (x < 0 || y < 0) return;
  Travel::ToTile(x, y);
  UIManager::instance().ClearPopUI();
}

// ---- a clock

void WatchTowerClock::Show(int64_t newLength, int64_t newEnd, std::string newText) {
  length = newLength;
  end = newEnd;
  text = std::move(newText);
  // An end of 0 or less hides the clock, and no ticking is started.
  object->SetActive(end > 0);
  if (end < 1) return;
  // Draws once right away, or the old values would stay until the first second has passed.
  Tick();
  CoroutineTool::SecDoAction(object, [this] { Tick(); });
}

void WatchTowerClock::SetSprite(std::string_view sprite) {
  auto* bar = dynamic_cast<Image*>(Get<ProgressBar>()->Foreground());
  // An empty name brings back the default bar, which matters when a row is used again after a
  // special sprite.
  if (bar) bar->SetSprite(sprite.empty() ? "bar_front" : std::string(sprite));
}

// Who is late stands at the end of his way.
void WatchTowerClock::Tick() {
  const int64_t left = std::max<int64_t>(end - TimeUtils::GetCurrentTimeSec(), 0);
  // With a length of 100 and 25 seconds left the part is 0.25 and the bar stands at 0.75. A length
  // of 0 gives part 0, so the bar is full and nothing is divided by zero.
  const auto part = length > 0 ? static_cast<float>(left) / static_cast<float>(length) : 0;
  Get<ProgressBar>()->SetValue(1 - part);
  object->InChildren<Label>(true)->SetText(
      Text::Format(text, TimeUtils::GetDDHHMMSS(left)));  // its page may be hidden
}

// ---- a side

bool WatchTowerSide::ShowSource(const pb::WatchTowerResp& march) {
  const pb::WatchTowerPlayer& source = march.srcplayer();
  if (Place) Place->Show(source.x(), source.y());
  // Raiders branch off before the friend check, since their uid is a table id and not a player's.
  if (WatchTowerManager::GetWatchTowerType(march) == WatchTowerManager::WatchTowerType::BARBARIAN) {
    return ShowRaider(source);
  }
  if (Bg) Bg->SetSprite(WatchTowerTexts::IsMeOrFriend(source) ? "bg_2_blue" : "bg_2_red");
  LabName->SetText(WatchTowerTexts::PlayerName(source));
  if (Photo) Photo->Init(source);
  ShowFace(true);
  return true;
}

bool WatchTowerSide::ShowRaider(const pb::WatchTowerPlayer& raider) {
  auto* row = RowOf<ConfEventGangMonster>(raider.uid());
  if (!row) return false;
  if (Bg) Bg->SetSprite("bg_2_red");
  LabName->SetText(Concat(AtLevel(row->Level), ' ', Language::GetLang(row->Name)));
  if (Icon) Icon->InitBarbarian(row->Id);
  ShowFace(false);
  return true;
}

bool WatchTowerSide::ShowTarget(const pb::WatchTowerResp& march) {
  return ShowPoint(march, false);
}
bool WatchTowerSide::ShowTargetOfRally(const pb::WatchTowerResp& march) {
  return ShowPoint(march, true);
}

// Cases for special points set a name and an icon, then leave the switch for the shared end. A
// player's city returns from the default case by itself, because only there a photo may be shown.
bool WatchTowerSide::ShowPoint(const pb::WatchTowerResp& march, bool isRally) {
  const pb::WatchTowerPlayer& target = march.targetplayer();
  const auto id = static_cast<int>(target.uid());
  if (Place) Place->Show(target.x(), target.y());
  if (Bg) Bg->SetSprite(WatchTowerTexts::IsMeOrFriend(target) ? "bg_2_blue" : "bg_2_red");
  std::string name;
  switch (march.pointtype()) {
    case Point::DARKNESS:
      name = WorldMapMarch::GetWorldPointName_WorldBuilding(target.x(), target.y());
      Icon->InitWorldBuildingIcon(target.x(), target.y());
      break;
    case Point::THRONE:
      name = Language::GetLang("worldmap_throne_label");
      Icon->InitKingBattle();
      break;
    case Point::RALLY_BOSS:
      // For a rally the name comes from the table by id; otherwise the message's name is a
      // language key, and the level is added.
      name = isRally ? NameOf<ConfMapBandit>(id)
                     : Concat(Language::GetLang(target.name()), ' ', AtLevel(target.level()));
      Icon->InitBanditIcon();
      break;
    case Point::ALLIANCE_BOSS:
      // Leaves before name and icon are touched, though place and background are already set.
      if (!RowOf<ConfEventBossAlliance>(id)) return false;
      name = NameOf<ConfEventBossAlliance>(id);
      Icon->InitAllianceBoss(id);
      break;
    case Point::ROOKIE_BOSS:
      if (!RowOf<ConfEventBossNewPlayer>(id)) return false;
      name = NameOf<ConfEventBossNewPlayer>(id);
      Icon->InitRookieBoss(id);
      break;
    default:
      if (IsAllianceBuilding(march.pointtype())) {
        name = NameOf<ConfAllianceBuilding>(id);
        Icon->InitAllianceBuildingIcon(id);
        break;
      }
      LabName->SetText(WatchTowerTexts::PlayerName(target));
      // A castle's level is at least 1 here, so a missing mainlev of 0 still gives an icon. With a
      // rally the castle takes the place of the photo.
      if (isRally) Icon->InitCastleIcon(std::max(target.mainlev(), 1), 0);
      if (Photo) Photo->Init(target);
      ShowFace(!isRally);
      return true;
  }
  // An alliance building whose id has no table row, for example, shows the name from the message.
  LabName->SetText(name.empty() ? target.name() : name);
  ShowFace(false);
  return true;
}

// Turns one on and the other off, so a reused row never shows both.
void WatchTowerSide::ShowFace(bool isPhoto) {
  if (Photo) Photo->SetActive(isPhoto);
  if (Icon) Icon->SetActive(!isPhoto);
}

// ---- a face in a group

void WatchTowerPhoto::Choose(const Component* shown) {
  // Any of the three may be absent. If the one to be shown is absent, the others are hidden all
  // the same.
  for (Component* one : std::initializer_list<Component*>{Photo, Icon, No}) {
    if (one) one->SetActive(one == shown);
  }
}

void WatchTowerPhoto::Show(const pb::WatchTowerPlayer& player) {
  Photo->Init(player);
  Choose(Photo);
}

void WatchTowerPhoto::ShowFree() {
  Choose(No);
}

void WatchTowerPhoto::ShowTarget(const pb::WatchTowerResp& rally) {
  const auto id = static_cast<int>(rally.targetplayer().uid());
  switch (rally.pointtype()) {
    case Point::ROOKIE_BOSS:
      Icon->InitRookieBoss(id);
      return Choose(Icon);
    case Point::ALLIANCE_BOSS:
      Icon->InitAllianceBoss(id);
      return Choose(Icon);
    case Point::RALLY_BOSS:
      Icon->InitBanditIcon();
      return Choose(Icon);
    default:
      // A rally without a target is shown as a free place.
      return rally.has_targetplayer() ? Show(rally.targetplayer()) : ShowFree();
  }
}

// The members fill the first places, then come the free ones. With 5 places, 2 members and 1 free,
// the first three are shown and the last two hidden. Members beyond the number of places are not
// shown. The number of free places must not be negative, as it is cast to an unsigned type.
void WatchTowerPhoto::ShowGroup(const std::vector<WatchTowerPhoto*>& places,
                                const std::vector<pb::WatchTowerResp>& members, int free) {
  for (size_t i = 0; i < places.size(); ++i) {
    const bool isMember = i < members.size();
    places[i]->SetActive(isMember || i < members.size() + static_cast<size_t>(free));
    // Hidden places are set to free as well, so none keeps the face of an earlier member.
    isMember ? places[i]->Show(members[i].srcplayer()) : places[i]->ShowFree();
  }
}
