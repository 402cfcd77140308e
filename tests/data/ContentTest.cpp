// The tables that the game ships with hold together: what a column names exists.
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "data/tables/AllianceTables.h"
#include "data/tables/BeautyTables.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/EquipmentTables.h"
#include "data/tables/EventTables.h"
#include "data/tables/HeroTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/PlayerTables.h"
#include "data/tables/PurchaseTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "engine/theme/Sprites.h"
#include "engine/theme/ThemeIcons.h"
#include "standin/Folders.h"
#include "standin/GameTables.h"
#include "tests/data/TableFixture.h"

namespace {

// Works on the tables the game ships with and on its sources, with helpers that walk through
// cells, source files and rows. Several tests gather what is missing in a set and compare it with
// an empty one, so one run reports all gaps at once.
class ContentTest : public testing::Test {
 protected:
  void SetUp() override { LoadGameTables(); }

  // Calls back with where it stands and the text of each cell of these columns, in all tables.
  void ForEachCell(const std::set<std::string_view>& columns, ColumnType type,
                   const std::function<void(const std::string& place, const std::string& cell)>& check) {
    for (const TableType* table : TableList::Loaded()) {
      const PackedTable* rows = ConfigLoader::instance().Get(table->name);
      ASSERT_NE(rows, nullptr) << table->name;
      for (const TableColumn& column : table->columns) {
        if (column.type != type || !columns.contains(column.name)) continue;
        for (size_t row = 0; row < rows->Count(); ++row) {
          // Reads like ConfItem 1040001 Name: the table, the row's first cell and the column,
          // which is what a failure prints.
          std::string place =
              Concat(table->name, " ", TableText::Cell(rows->Row(row), table->columns[0]), " ", column.name);
          check(place, TableText::Cell(rows->Row(row), column));
        }
      }
    }
  }

  // Calls back with the file and what the pattern's first group catches, in all sources of these kinds.
  static void ForEachInSource(
      const std::set<std::string>& kinds, const std::regex& pattern,
      const std::function<void(const std::string& file, const std::string& text)>& check) {
    // Remarks are cut out to the end of their line, so that a key or picture named in one isn't
    // taken for a use.
    static const std::regex remark("//[^\n]*|<!--[^\\n]*");
    for (const auto& file : std::filesystem::recursive_directory_iterator(Folders::Source() + "/src")) {
      if (!kinds.contains(file.path().extension())) continue;
      std::ifstream stream(file.path());
      const std::string text =
          std::regex_replace(std::string(std::istreambuf_iterator(stream), {}), remark, "");
      for (std::sregex_iterator found(text.begin(), text.end(), pattern), end; found != end; ++found) {
        check(file.path().filename(), found->str(1));
      }
    }
  }

  template<class Table>
  static const auto& Rows() {
    return ConfigLoader::Get<Table>().dict;
  }

  // Each level but the first follows another one of the same line.
  template<class Table, auto... line>
  static void ExpectWholeLines(int first) {
    using Item = typename Table::Item;
    // line holds the columns that stay the same within a line of rows. With first = 1 a row of
    // level 3 needs one of level 2, and a row of level 1 must have none of level 0; the comparison
    // checks both directions.
    for (const Item& row : Rows<Table>()) {
      auto* before = Rows<Table>().template First<line..., &Item::Level>(row.*line..., row.Level - 1);
      EXPECT_EQ(before == nullptr, row.Level == first) << row.Id;
    }
  }

  // An id tells its table by what is left after dividing by 10000: 1040007 / 10000 is 104, so
  // ConfItem. Ids outside these groups, and small ones such as 7, count as missing. A new table
  // whose ids turn up in costs or rewards needs its entry here.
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
      // A packed row begins with its id as an int, so this reads it without turning the row into
      // text. It relies on the id being the first column of each of these tables.
      if (*reinterpret_cast<const int*>(rows->Row(row)) == id) return true;
    }
    return false;
  }
};

TEST_F(ContentTest, TextsThatTheTablesNameExist) {
  std::set<std::string> missing;
  UseLanguage(LanguageType::EN);
  ForEachCell({"Name", "Desc", "Description", "Des", "ShortName", "Summary", "HelpDesc", "SkillDesc",
               "DropDesc", "TabName", "Slogan", "Title", "Desc1", "Desc2", "Desc3", "Age", "Job"},
              ColumnType::Int, [&](const std::string& place, const std::string& key) {
                // These columns hold keys of texts as numbers, and 0 stands for no text. A key
                // whose text is empty in English counts as missing too.
                if (key != "0" && (!Language::IsHaveLanguageKey(key) || Language::GetLang(key).empty())) {
                  missing.insert(place + " " + key);
                }
              });
  EXPECT_THAT(missing, testing::IsEmpty());
}

// The build lists what a language lacks. The settings don't offer one that lacks a text.
TEST_F(ContentTest, LanguagesLackNoText) {
  for (const std::string language : {"CN", "DE", "FR", "RU", "JA", "KO", "TW"}) {
    std::ifstream list(Concat(Folders::Build(), "/content/missing/", language, ".tsv"));
    std::string line;
    // The first line is there even if nothing is missing, so a list that wasn't built fails here
    // instead of passing as complete; a second line names a missing text.
    ASSERT_TRUE(std::getline(list, line)) << language;
    EXPECT_FALSE(std::getline(list, line)) << language << ": " << line;
  }
}

// One that is missing is shown as its key.
TEST_F(ContentTest, TextsThatTheCodeAndTheLayoutsNameExist) {
  UseLanguage(LanguageType::EN);
  std::set<std::string> missing;
  auto check = [&](const std::string& place, const std::string& key) {
    if (!Language::IsHaveLanguageKey(key)) missing.insert(place + " " + key);
  };
  // The first pattern catches the first argument of a call, up to a comma or a bracket; the second
  // picks the literals at its start or after ? and :. GetLang(isOpen ? "close" : "open") gives
  // close and open, while a key held in a variable gives nothing.
  const std::regex call(R"re(\b(?:GetLang|Tell)\(([^(),;]*)[),])re"), choice(R"re((?:^|[?:])\s*"([^"]+)")re");
  ForEachInSource({".cpp", ".h"}, call, [&](const std::string& place, const std::string& argument) {
    for (std::sregex_iterator found(argument.begin(), argument.end(), choice), end; found != end; ++found) {
      check(place, found->str(1));
    }
  });
  // The space or dot in front keeps out attributes whose names merely end in key.
  ForEachInSource({".xml"}, std::regex(R"re([ .]key="([^"]*)")re"), check);
  EXPECT_THAT(missing, testing::IsEmpty());
}

// One that is missing is shown as a tile with its initials.
TEST_F(ContentTest, PicturesThatTheLayoutsNameExist) {
  std::set<std::string> missing, files;
  for (const std::string& folder : {Folders::Source(), Folders::Build()}) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder + "/content/pictures")) {
      files.insert(file.path().stem());
    }
  }
  // Catches attributes that end in sprite, Sprite or icon. A value with # in it doesn't match at
  // all and isn't looked up.
  const std::regex name(R"re((?:[sS]prite|icon)="([^"#]*)")re");
  ForEachInSource({".xml"}, name, [&](const std::string& place, const std::string& sprite) {
    if (!files.contains(sprite) && !SpriteLibrary::Has(sprite) && ThemeIcons::NameFor(sprite).empty()) {
      missing.insert(place + " " + sprite);
    }
  });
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
          // An entry such as 1040007:5 is cut at the colon to get the id; without a colon the
          // whole entry is the id. What isn't a number, and 0, is passed over.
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
      // Ids whose first digit is 1 are things that Exists knows; other ones are rewards within a
      // reward and must have a row in ConfReward. Either way an entry has to be a pair of numbers.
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
                // A cell may name several clips with commas between, and an empty cell names none.
                // The files come from the build folder, so the content has to be built before this
                // test.
                for (std::string_view clip : Text::Split(cell, ',')) {
                  std::string file = Concat(Folders::Build(), "/content/sounds/files/", clip, ".wav");
                  if (!clip.empty() && !std::filesystem::exists(file)) missing.insert(std::string(clip));
                }
              });
  EXPECT_THAT(missing, testing::IsEmpty());
}

TEST_F(ContentTest, ItemsAreToldApartByPictureOrTag) {
  std::map<std::pair<std::string_view, std::string_view>, int> seen;
  for (const ConfItem::Item& item : Rows<ConfItem>()) {
    auto [same, isNew] = seen.emplace(std::pair(item.Icon, item.Tag), item.Id);
    EXPECT_TRUE(isNew) << item.Id << " looks like " << same->second;
  }
}

// Plays the city up to its last level: whatever can be built or upgraded next is, until nothing is left.
TEST_F(ContentTest, EveryBuildingCanBeReached) {
  using Item = ConfBuilding::Item;
  auto& buildings = ConfigLoader::Get<ConfBuilding>().dict;
  auto& amounts = ConfigLoader::Get<ConfBuildingAmount>().dict;
  // The castle, type 1, stands at level 1 from the start; other types begin at 0, which the map
  // gives for what it doesn't hold yet.
  std::map<int, int> levels{{1, 1}};
  for (bool grows = true; grows;) {
    grows = false;
    // The allowed types are those of the castle's level when the pass begins. If the castle rises
    // within the pass, its new row counts from the next one. A pass lifts a type by one level at
    // most, and the loop ends with a pass that lifts nothing.
    for (auto& [type, allowed] : amounts.at(levels[1]).BuildNum) {
      const Item* next = buildings.First<&Item::BuildingType, &Item::Level>(type, levels[type] + 1);
      if (next == nullptr || allowed < 1) continue;
      bool isReady = true;
      // Limits names rows of buildings; each must be matched by a building of that type at that
      // level or higher.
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
    // An army of type 1 is tied to building type 1 + 3 = 4; that building needs a row for the
    // level that unlocks the army, or the army could never be had.
    EXPECT_NE((buildings.First<&Item::BuildingType, &Item::Level>(army.ArmyType + 3, army.UnLockLimit)),
              nullptr);
  }
}

TEST_F(ContentTest, ACityBeginsWithNoMoreThanItMayHave) {
  std::map<int, int> standing;
  for (const std::vector<int>& entry : NumberLists(Rows<ConfParameter>().at("InitialBuilding").Value)) {
    ++standing[Rows<ConfBuilding>().at(entry[0]).BuildingType];
  }
  for (auto& [type, allowed] : Rows<ConfBuildingAmount>().at(1).BuildNum) {
    EXPECT_LE(standing[type], allowed) << "type " << type;
  }
}

// Rules look a next level up by what stays the same in its line, and begin at the line's first one.
TEST_F(ContentTest, LinesHaveAllTheirLevels) {
  // The last number is the level at which a line begins: equipment and gems start at 0, the others
  // at 1. Group alone wouldn't do for equipment, since each part of a group has its own levels.
  ExpectWholeLines<ConfEquipment, &ConfEquipment::Item::Group, &ConfEquipment::Item::Parts>(0);
  ExpectWholeLines<ConfRangerEquipment, &ConfRangerEquipment::Item::Group, &ConfRangerEquipment::Item::Parts>(
      0);
  ExpectWholeLines<ConfGem, &ConfGem::Item::Group>(0);
  ExpectWholeLines<ConfArmy, &ConfArmy::Item::ArmyType>(1);
  ExpectWholeLines<ConfResearch, &ConfResearch::Item::Type>(1);
  ExpectWholeLines<ConfAllianceResearch, &ConfAllianceResearch::Item::Type>(1);
  ExpectWholeLines<ConfBeautyLevel, &ConfBeautyLevel::Item::BeautyID>(1);
  ExpectWholeLines<ConfRangerSkillLevel, &ConfRangerSkillLevel::Item::Type>(1);

  auto& gems = Rows<ConfGem>();
  for (const ConfGem::Item& gem : gems) {
    // Stricter than the check above: the gem one level lower must also have the id just before, so
    // ids within a line have to be given without gaps.
    EXPECT_TRUE(gem.Level == 0 || gems.at(gem.Id - 1).Level == gem.Level - 1) << gem.Id;
  }
  for (int kind : {1, 2}) {  // each kind of equipment has three sockets
    for (int socket : {1, 2, 3}) {
      using Gem = ConfGem::Item;
      EXPECT_TRUE((gems.First<&Gem::Type, &Gem::Parts, &Gem::Level>(kind, socket, 0))) << kind << socket;
    }
  }
}

TEST_F(ContentTest, EachCastleLevelHasItsRows) {
  using Building = ConfBuilding::Item;
  using Goals = ConfEventWestlord::Item;
  // Building type 1 is the castle, so its rows give the number of castle levels, and the other
  // tables are measured by it. A new castle level needs an amount row, a number in CastleLevel and
  // 3 * 5 = 15 rows of goals.
  const int levels = static_cast<int>(Rows<ConfBuilding>().Where<&Building::BuildingType>(1).size());
  EXPECT_GE(levels, 15) << "ore is opened to castles of that level";
  EXPECT_EQ(NumberList(Rows<ConfParameter>().at("CastleLevel").Value).size(), levels);
  for (int level = 1; level <= levels; ++level) {
    EXPECT_TRUE(Rows<ConfBuildingAmount>().contains(level)) << level;
    for (int event : {1400002, 1400003, 1400015}) {
      for (int day = 1; day <= 5; ++day) {
        EXPECT_TRUE((Rows<ConfEventWestlord>().First<&Goals::EventId, &Goals::Day, &Goals::CastleLevel>(
            event, day, level)))
            << event << " " << day << " " << level;
      }
    }
  }
}

TEST_F(ContentTest, ListsFitEachOther) {
  for (const ConfBeauty::Item& beauty : Rows<ConfBeauty>()) {
    // The two lists are of equal length, a phase for each skill; a skill added to one needs its
    // entry in the other.
    EXPECT_EQ(NumberList(beauty.AffectionSkill).size(), NumberList(beauty.SkillPhase).size()) << beauty.Id;
    EXPECT_GT(NumberList(beauty.Skin).size(), NumberList(beauty.SkinPhase).size()) << beauty.Id;
    for (std::string_view pieces :
         {beauty.StarEquip1, beauty.StarEquip2, beauty.StarEquip3, beauty.StarEquip4, beauty.StarEquip5}) {
      EXPECT_EQ(NumberList(pieces).size(), 4) << beauty.Id;
      for (int piece : NumberList(pieces)) EXPECT_TRUE(Exists(piece)) << piece;
    }
    for (int skill : NumberList(beauty.StarSkill)) {
      EXPECT_TRUE(Rows<ConfBeautySkill>().contains(skill)) << skill;
      EXPECT_THAT(NumberList(beauty.AffectionSkill), testing::Not(testing::Contains(skill)));
    }
  }
  for (const ConfWallDecorBuildingType::Item& slot : Rows<ConfWallDecorBuildingType>()) {
    EXPECT_EQ(NumberList(slot.Pos).size(), 2) << slot.Id;
    for (int statue : NumberList(slot.WallDecorGroup)) {
      EXPECT_TRUE(Rows<ConfWallDecor>().contains(statue)) << slot.Id;
    }
  }
  for (const ConfEventWestlord::Item& goals : Rows<ConfEventWestlord>()) {
    EXPECT_EQ(NumberList(goals.Condition).size(), NumberList(goals.Reward).size()) << goals.Id;
  }
  for (std::string_view name : {"RangerUpgradeItem", "RangerSkillUpgradeItem"}) {
    for (int item : NumberList(Rows<ConfParameter>().at(name).Value)) {
      EXPECT_EQ(NumberList(Rows<ConfItem>().at(item).EffectBuff).size(), 2) << item << " gives no experience";
    }
  }
}

TEST_F(ContentTest, AlliancesHaveTheirRanksTabsAndSkills) {
  std::vector<int> ranks;
  for (const ConfAllianceOfficial::Item& official : Rows<ConfAllianceOfficial>())
    ranks.push_back(official.Type);
  // The order counts here as well, so the rows must stand in the table in this order.
  EXPECT_THAT(ranks, testing::ElementsAre(10, 20, 30, 40, 51, 52, 53, 60));
  std::set<int> tabs;
  for (const ConfAllianceBuilding::Item& building : Rows<ConfAllianceBuilding>()) tabs.insert(building.Type);
  EXPECT_THAT(tabs, testing::ElementsAre(1, 2, 3));
  for (const ConfAllianceLevel::Item& level : Rows<ConfAllianceLevel>()) {
    EXPECT_TRUE((Rows<ConfAllianceSkill>().First<&ConfAllianceSkill::Item::AllianceLevel>(level.Id)))
        << level.Id;
  }
}

TEST_F(ContentTest, ShopsAndOffersHaveSomethingToSell) {
  std::set<int> shops;
  for (const ConfShopQuick::Item& offer : Rows<ConfShopQuick>()) shops.insert(offer.Type);
  std::set<std::string> empty;
  ForEachCell({"ShopQuick"}, ColumnType::Int, [&](const std::string& place, const std::string& cell) {
    // The sign doesn't matter for finding the shop: -3 and 3 both mean shop 3, and 0 means none.
    int shop = std::abs(Text::Parse<int>(cell).value_or(0));
    if (shop != 0 && !shops.contains(shop)) empty.insert(Concat(place, " ", shop));
  });
  EXPECT_THAT(empty, testing::IsEmpty());

  for (int day = 1; day <= 7; ++day) {
    using Day = ConfPurchaseSeries::Item;
    auto& parts = Rows<ConfPurchaseSeries>().Where<&Day::EventId, &Day::Day>(1400504, day);
    // Each of the seven days has two parts, of which exactly one is free.
    EXPECT_EQ(std::count_if(parts.begin(), parts.end(), [](auto* part) { return part->Price == 0; }), 1)
        << day;
    EXPECT_EQ(parts.size(), 2) << day;
  }
  for (int event : {1400501, 1400502, 1401001, 1401201}) {
    EXPECT_TRUE(Rows<ConfPurchaseTotal>().First<&ConfPurchaseTotal::Item::EventId>(event)) << event;
  }
  EXPECT_NE(Rows<ConfParameter>().at("SubscriptionPrice").Value, Rows<ConfParameter>().at("FundPrice").Value);
  for (const ConfHeroStar::Item& star : Rows<ConfHeroStar>()) EXPECT_GT(star.Unlock, 0) << star.Id;
  for (const ConfRangerSkillStar::Item& star : Rows<ConfRangerSkillStar>()) {
    // The next star has the id after this one. A row has a cost exactly when there is a next star,
    // so the last star of a skill has none, and a gap in the ids must follow it.
    EXPECT_EQ(star.StarCost.empty(), !Rows<ConfRangerSkillStar>().contains(star.Id + 1)) << star.Id;
  }
}

}  // namespace
