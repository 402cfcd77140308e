/*
 * Lets the player choose a kind and a level and hands the search to WorldMap. A kind's button
 * calls Open, which finds the MonsterSearchItem in that row and gives it the range from HighestOf;
 * the bar then drives both the caption and the request. The kind's number is the index into kKeys
 * and into the rows of RowOf, so the enum and both tables must keep the same order. Show hides the
 * bottom of the main panel until OnDestroy brings it back.
 */
#include "world/panels/monsters/WorldMapMonsterSearchPanel.h"

#include <algorithm>

#include "core/settings/LocalDataManager.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "engine/widgets/UiRoot.h"
#include "features/tutorial/GuidePanel.h"
#include "hud/HudEntry.h"
#include "hud/MainPanel.h"
#include "player/RoleData.h"
#include "ui/UIManager.h"
#include "world/FieldLevels.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"

REGISTER_COMPONENT(MonsterSearchItem)
REGISTER_COMPONENT(WorldMapMonsterSearchPanel)

namespace {

using Searches = WorldMapMonsterSearchPanel;

constexpr int kCampStep = 3;  // levels from one kind of camp to the next

// Where the last search of each kind is remembered.
constexpr const char* kKeys[] = {
    "", "MonsterValue", "FarmValue", "SawmillValue", "QuarryValue", "SilverValue", "CampValue"};

int64_t HighestOf(int type) {
  constexpr int kCampsOpen = 49, kFields = 7;
  if (type == Searches::Monster) {
    return std::min<int64_t>(std::ssize(ConfigLoader::Get<ConfMapMonster>().dict),
                             Searches::HighestMonster());
  }
  if (type != Searches::BARBARIAN) return kFields;
  // Counted in steps of the slider, not in levels. With 5 groups and a role value of 10, the
  // smaller of 15 and 10 divided by 3 gives 3 steps, which stand for levels 3, 6 and 9.
  const int64_t camps = kCampStep * std::ssize(ConfigLoader::Get<ConfMapBanditGroup>().dict);
  return std::min(camps, RoleData::GetValue(kCampsOpen)) / kCampStep;
}

// Only the four fields can be locked. Their reward ids are found by distance from FOOD, so STONE
// becomes RewardIds::FOOD + 2; both enums need the same order here.
bool IsUnlocked(int type) {
  return type < Searches::FOOD || type > Searches::ORE ||
         FieldLevels::IsOpen(RewardIds::FOOD + type - Searches::FOOD);
}

const HudEntry search{{
    .name = "BtnMonsterSearch",
    .place = HudPlace::Map,
    .order = 10,
    .icon = "search",
    .caption = "search_btn_find",
    .open = [] { WorldMap::instance().SendGetResourceLevel(); },  // the answer opens the panel
    .changedBy = {},
}};

}  // namespace

// ---- the search of one kind

void MonsterSearchItem::Init(int newType, int64_t max) {
  // Set before the bar, whose callback reads it through Level.
  type = newType;
  // A player with nothing open yet has a limit of 0, which would leave the range from 1 to max
  // empty.
  max = std::max<int64_t>(max, 1);
  const std::string_view key = kKeys[type];
  if (LocalDataManager::GetInt(key) == 0) LocalDataManager::SetInt(key, 1);
  const bool isField = type != Searches::Monster && type != Searches::BARBARIAN;
  // Fields start at the level from the server, monsters and camps at the one last searched.
  const int64_t start = isField ? WorldMap::instance().resourceLevel : LocalDataManager::GetInt(key);
  slider->steps = static_cast<int>(max);
  // The server's proposal may not have come yet.
  bar->Init(1, max, std::max<int64_t>(start, 1), [this](int64_t value) { Refresh(value); });
}

int64_t MonsterSearchItem::Level() const {
  return type == Searches::BARBARIAN ? bar->GetValue() * kCampStep : bar->GetValue();
}

// Ignores the bar's value and asks Level, because a camp's value has to be multiplied first.
void MonsterSearchItem::Refresh(int64_t) {
  desLabel->SetText(Text::Format(Language::GetLang("search_des"), Level()));
}

void MonsterSearchItem::OnBtnSearch() {
  WorldMap::instance().SendMonsterSearch(type, Level());
  // Keeps the bar's value and not the level, since Init puts it back into the bar. A camp of level
  // 6 is stored as 2; a stored 6 would come back as level 18.
  LocalDataManager::SetInt(kKeys[type], static_cast<int>(bar->GetValue()));
}

// ---- the panel

int64_t WorldMapMonsterSearchPanel::HighestMonster() {
  constexpr int kMonstersOpen = 0;
  return RoleData::GetValue(kMonstersOpen);
}

void WorldMapMonsterSearchPanel::Show(const MonsterSearch& search) {
  bg->onClick.Add(this, &WorldMapMonsterSearchPanel::OnBgClick);
  bg->onDrag.Add(this, &WorldMapMonsterSearchPanel::OnBgDrag);
  bg->onDragEnd.Add(this, &WorldMapMonsterSearchPanel::OnBgDragEnd);
  MainPanel::ShowBottom(false);
  btnQuarryStop->SetActive(!IsUnlocked(STONE));
  btnSilverStop->SetActive(!IsUnlocked(ORE));
  if (search.type != 0) PointAt(search.type, search.level);
}

// However the panel was closed.
void WorldMapMonsterSearchPanel::OnDestroy() {
  MainPanel::ShowBottom(true);
}

// Null for None and for numbers outside the table. PointAt checks for that, Open doesn't and needs
// a real kind.
Toggle* WorldMapMonsterSearchPanel::RowOf(int type) const {
  Toggle* const rows[] = {nullptr, btnMonster, btnFarm, btnSawmill, btnQuarry, btnSilver, btnCamp};
  return type >= 0 && type < std::ssize(rows) ? rows[type] : nullptr;
}

MonsterSearchItem* WorldMapMonsterSearchPanel::Open(int type) const {
  auto* item = RowOf(type)->object->InChildren<MonsterSearchItem>(true);
  item->Init(type, HighestOf(type));
  return item;
}

void WorldMapMonsterSearchPanel::PointAt(int type, int64_t level) {
  Toggle* row = RowOf(type);
  if (!row) return;
  SceneObject* target = row->object;
  if (type == Monster && level >= 1) {
    row->SetValue(true);
    MonsterSearchItem* item = Open(type);
    // Has to follow Open, whose Init sets the bar to the remembered level.
    item->Choose(level);
    target = item->SearchButton();
  }
  GuidePanel::ShowGuid(target, true);
}

void WorldMapMonsterSearchPanel::OnQuarryStopClick() {
  UIManager::Tell("uilog_1");
}

void WorldMapMonsterSearchPanel::OnSilverStopClick() {
  UIManager::Tell("uilog_2");
}

// ---- the map below

void WorldMapMonsterSearchPanel::OnBgClick(Collider*) {
  CloseSelf();
}

void WorldMapMonsterSearchPanel::OnBgDrag(Collider*, Vector2 units) {
  // The drag comes in units of the UI, while the camera is given pixels.
  if (WorldMapCamera::Instance) WorldMapCamera::Instance->ProcDrag(units * UiRoot::PixelsPerUnit());
}

void WorldMapMonsterSearchPanel::OnBgDragEnd(Collider*) {
  if (WorldMapCamera::Instance) WorldMapCamera::Instance->ProcDragEnd();
}
