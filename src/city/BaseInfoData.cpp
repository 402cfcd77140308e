/*
 * Builds level tables by walking the config rows of one type and turning each into a list of
 * titles and a list of values. Both lists grow together in Row, and then the titles go to key 0
 * and the values to the key of the level. The column order is the order of the Add calls, so a
 * column that some levels lack must still be added with an empty text.
 */
#include "city/BaseInfoData.h"

#include "city/CityBuildings.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/AllianceTables.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "player/UserBuff.h"

namespace {
// These are the numbers of BuildingType: WATCH_TOWER is 3, and MOB_CAMP to RIFLEMAN_CAMP are 4 to
// 7. The range test below relies on the camps standing together there.
constexpr int kWatchTower = 3, kFirstCamp = 4, kLastCamp = 7;
}  // namespace

struct BaseInfoData::Row {
  std::vector<std::string> titles, values;

  // The one place where the lists grow, which keeps title i and value i together.
  void Add(std::string title, std::string value) {
    titles.push_back(std::move(title));
    values.push_back(std::move(value));
  }
  void AddBuffs(const sintint& buffs) {
    for (auto [id, value] : buffs) {
      UserBuff::Content buff = UserBuff::GetBuffContent(id, value, false, true);
      Add(std::move(buff.name), std::move(buff.value));
    }
  }
  void AddPower(int power) {
    Add(Language::GetLang("buildingUpgrade_5"), NumberUtils::GetNumberFormatComma(power));
  }
};

BaseInfoData BaseInfoData::InitBuilding(int type) {
  BaseInfoData data;
  for (const ConfBuilding::Item* building :
       ConfigLoader::Get<ConfBuilding>().dict.Where<&ConfBuilding::Item::BuildingType>(type)) {
    Row row;
    row.AddBuffs(building->EffectBuff);
    std::vector<int> output = NumberList(building->Output);
    // The three numbers are resource, amount an hour and capacity. With any other count, both
    // columns are left out.
    if (output.size() == 3) {
      std::string resource = RewardIds::GetResourceNameByType(output[0]);
      row.Add(Text::Format(Language::GetLang("buildingUpgrade_6"), resource),
              NumberUtils::GetNumberFormatComma(output[1]));
      row.Add(Text::Format(Language::GetLang("buildingUpgrade_7"), resource),
              NumberUtils::GetNumberFormatComma(output[2]));
    }
    if (type >= kFirstCamp && type <= kLastCamp) {
      const ConfArmy::Item* troop = CityBuildings::GetBuildingUnlockArmyName(*building);
      // A level that unlocks no troop gets an empty text, so the columns after it don't shift.
      row.Add(Language::GetLang("infoList_2"), troop ? Language::GetLang(troop->Name) : "");
    } else if (type == kWatchTower) {
      std::string key = Concat("watchtower_", building->Level);
      row.Add(Language::GetLang("infoList_3"),
              Language::IsHaveLanguageKey(key) ? Language::GetLang(key) : "");
    }
    row.AddPower(building->FightValue);
    bool isLevel = building->Level > 0;
    // A row of level 0 lends its titles if there are none yet, but its values are dropped, since
    // key 0 is taken by titles. Each row above level 0 replaces the titles, so those of the last
    // one read remain.
    if (isLevel || !data.contains(0)) data[0] = std::move(row.titles);
    if (isLevel) data[building->Level] = std::move(row.values);
  }
  return data;
}

BaseInfoData BaseInfoData::InitScience(int type) {
  BaseInfoData data;
  for (const ConfResearch::Item* research :
       ConfigLoader::Get<ConfResearch>().dict.Where<&ConfResearch::Item::Type>(type)) {
    Row row;
    row.AddBuffs(research->EffectBuff);
    row.AddPower(research->FightValue);
    // Titles come from level 1 alone; without such a row the table has none.
    if (research->Level == 1) data[0] = std::move(row.titles);
    data[research->Level] = std::move(row.values);
  }
  return data;
}

BaseInfoData BaseInfoData::InitAllianceScience(int type) {
  BaseInfoData data;
  for (const ConfAllianceResearch::Item* research :
       ConfigLoader::Get<ConfAllianceResearch>().dict.Where<&ConfAllianceResearch::Item::Type>(type)) {
    Row row;
    // Alliance research gets no power column, unlike the other two tables.
    row.AddBuffs(research->EffectBuff);
    if (research->Level == 1) data[0] = std::move(row.titles);
    data[research->Level] = std::move(row.values);
  }
  return data;
}
