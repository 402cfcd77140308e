// The tables that the game ships with hold together: what a column names exists.
#include <gmock/gmock.h>

#include <filesystem>
#include <set>

#include "data/tables/BuildingTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "standin/Folders.h"
#include "tests/data/TableFixture.h"

namespace {

class ContentTest : public testing::Test {
 protected:
  void SetUp() override {
    ConfigLoader::source = ConfigLoader::FromFolder(Folders::Tables());
    ConfigLoader::instance().LoadAllConfig();
    ConfigLoader::instance().LoadConfigList();
  }

  // Calls back with where it stands and the text of each cell of these columns, in all tables.
  void ForEachCell(const std::set<std::string_view>& columns, ColumnType type,
                   const std::function<void(const std::string& place, const std::string& cell)>& check) {
    for (const TableType* table : TableList::Loaded()) {
      const PackedTable* rows = ConfigLoader::instance().Get(table->name);
      ASSERT_NE(rows, nullptr) << table->name;
      for (const TableColumn& column : table->columns) {
        if (column.type != type || !columns.contains(column.name)) continue;
        for (size_t row = 0; row < rows->Count(); ++row) {
          std::string place =
              Concat(table->name, " ", TableText::Cell(rows->Row(row), table->columns[0]), " ", column.name);
          check(place, TableText::Cell(rows->Row(row), column));
        }
      }
    }
  }

  static bool Exists(int id) {
    static const std::map<int, const char*> kTables = {{100, "ConfProperty"},
                                                       {101, "ConfBuilding"},
                                                       {102, "ConfArmy"},
                                                       {103, "ConfHero"},
                                                       {104, "ConfItem"},
                                                       {105, "ConfEffectBuff"},
                                                       {113, "ConfEquipment"},
                                                       {114, "ConfHeroShard"},
                                                       {120, "ConfGem"},
                                                       {130, "ConfBeautyEquipment"},
                                                       {131, "ConfBeautySkin"},
                                                       {141, "ConfEventItem"},
                                                       {153, "ConfArtifact"},
                                                       {162, "ConfPlayerSkin"},
                                                       {173, "ConfRangerEquipment"}};
    auto table = kTables.find(id / 10000);
    if (table == kTables.end()) return false;
    const PackedTable* rows = ConfigLoader::instance().Get(table->second);
    for (size_t row = 0; row < rows->Count(); ++row) {
      if (*reinterpret_cast<const int*>(rows->Row(row)) == id) return true;
    }
    return false;
  }
};

TEST_F(ContentTest, TextsExistInEachLanguage) {
  std::set<std::string> missing;
  for (auto language = LanguageType::CN; language <= LanguageType::TW;
       language = static_cast<LanguageType>(static_cast<int>(language) + 1)) {
    UseLanguage(language);
    ForEachCell({"Name", "Desc", "Description", "Des", "ShortName", "Summary", "HelpDesc", "SkillDesc",
                 "DropDesc", "TabName", "Slogan", "Title", "Desc1", "Desc2", "Desc3", "Age", "Job"},
                ColumnType::Int, [&](const std::string& place, const std::string& key) {
                  if (key != "0" && (!Language::IsHaveLanguageKey(key) || Language::GetLang(key).empty())) {
                    missing.insert(place + " " + key);
                  }
                });
  }
  EXPECT_THAT(missing, testing::IsEmpty());
}

TEST_F(ContentTest, CostsBuffsAndRewardsNameWhatExists) {
  std::set<std::string> missing;
  ForEachCell(
      {"CostResource", "CostItem",     "Price",        "TrainCost",     "StarCost",     "ResourceCost",
       "DonateCost",   "EffectBuff",   "EffectBuff_1", "EffectBuff_2",  "EffectBuff_3", "EffectBuff_4",
       "EffectBuff_5", "EffectBuff_6", "DefBuff",      "DefBuff_1",     "DefBuff_2",    "DefBuff_3",
       "Condition",    "Target",       "ItemID",       "PriceAlliance", "PricePlayer"},
      ColumnType::Map, [&](const std::string& place, const std::string& cell) {
        for (auto& entry : Text::Split(cell, ' ')) {
          if (int id = Text::Parse<int>(entry.substr(0, entry.find(':'))).value_or(0); id && !Exists(id)) {
            missing.insert(Concat(place, " ", id));
          }
        }
      });
  auto& rewards = ConfigLoader::Get<ConfReward>().dict;
  ForEachCell({"Reward", "RewardAlliance", "PlayerReward", "FreeReward", "SubscribeReward", "DailyReward",
               "FirstReward", "RewardFirst", "RewardDaily"},
              ColumnType::Int, [&](const std::string& place, const std::string& cell) {
                int id = Text::Parse<int>(cell).value_or(0);
                if (id != 0 && !rewards.contains(id)) missing.insert(place + " " + cell);
              });
  for (const ConfReward::Item& reward : rewards) {
    for (auto& entry : NumberLists(reward.Reward)) {
      bool isItem = Concat(entry[0])[0] == '1';
      if (entry.size() != 2 || !(isItem ? Exists(entry[0]) : rewards.contains(entry[0]))) {
        missing.insert(Concat("ConfReward ", reward.Id, " ", entry[0]));
      }
    }
  }
  EXPECT_THAT(missing, testing::IsEmpty());
}

TEST_F(ContentTest, SoundsExist) {
  std::set<std::string> missing;
  ForEachCell({"Sound", "TapSound", "PokerSuccessSound", "PokerFailSound"}, ColumnType::Text,
              [&](const std::string&, const std::string& cell) {
                for (std::string_view clip : Text::Split(cell, ',')) {
                  std::string file = Concat(Folders::Build(), "/content/sounds/files/", clip, ".wav");
                  if (!clip.empty() && !std::filesystem::exists(file)) missing.insert(std::string(clip));
                }
              });
  EXPECT_THAT(missing, testing::IsEmpty());
}

// Plays the city up to its last level: whatever can be built or upgraded next is, until nothing is left.
TEST_F(ContentTest, EveryBuildingCanBeReached) {
  using Item = ConfBuilding::Item;
  auto& buildings = ConfigLoader::Get<ConfBuilding>().dict;
  auto& amounts = ConfigLoader::Get<ConfBuildingAmount>().dict;
  std::map<int, int> levels{{1, 1}};
  for (bool grows = true; grows;) {
    grows = false;
    for (auto& [type, allowed] : amounts.at(levels[1]).BuildNum) {
      const Item* next = buildings.First<&Item::BuildingType, &Item::Level>(type, levels[type] + 1);
      if (next == nullptr || allowed < 1) continue;
      bool isReady = true;
      for (int id : next->Limits())
        isReady = isReady && levels[buildings.at(id).BuildingType] >= buildings.at(id).Level;
      if (isReady) grows = ++levels[type] > 0;
    }
  }
  for (const Item& building : buildings) {
    if (building.Recovery != 0) continue;  // obstacles and decoration
    EXPECT_GE(levels[building.BuildingType], building.Level) << building.Id;
  }
  for (const ConfArmy::Item& army : ConfigLoader::Get<ConfArmy>().dict) {
    EXPECT_NE((buildings.First<&Item::BuildingType, &Item::Level>(army.ArmyType + 3, army.UnLockLimit)),
              nullptr);
  }
}

}  // namespace
