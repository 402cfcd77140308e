/*
 * Turns a quest's type and id into a row of one of several mission tables, and builds from it the
 * texts, progress strings and checks that the UI shows. FindRow stands at the base: it maps tables
 * of different shape onto one Row, and it looks the row up anew at each call. Texts go from GetDes
 * through GetDesByType to a list of fillings, which choose the placeholder values by the kind of
 * goal. Where the row is missing, texts come out empty and progress is zero.
 */
#include "features/quests/QuestInfo.h"

#include "city/CityManager.h"
#include "core/text/PartOf.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/EventTables.h"
#include "data/tables/MissionTables.h"
#include "data/tables/PurchaseTables.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "proto/QuestMsg.pb.h"

QuestInfo::QuestInfo(const pb::QuestInfo& info)
    : id(info.id()),
      type(info.type()),
      process(info.process()),
      resutl(info.resutl()),
      dayScore(info.dayscore()) {}

void QuestInfo::CloneFrom(const QuestInfo& info) {
  id = info.id;
  type = info.type;
  process = info.process;
  resutl = info.resutl;
  dayScore = info.dayScore;
}

// ---- rows

namespace {

// The tables name their columns differently, so optional columns are probed at compile time with
// `requires`, and one that a table lacks leaves the default of Row. Condition and Num are read
// without a probe, so a table without them doesn't compile.
template<class Table>
std::optional<QuestInfo::Row> Read(int id) {
  auto* item = ConfigLoader::Row<Table>(id);
  if (!item) return std::nullopt;
  QuestInfo::Row row;
  row.condition = item->Condition;
  row.num = item->Num;
  if constexpr (requires { item->MissionType; }) {
    row.name = item->TabName;
    row.des = item->Des;
    row.kind = item->MissionType;
  } else {
    row.des = item->Desc;
    row.kind = item->Type;
  }
  // Comes after the branch above, so that a Name column wins where a table also has TabName.
  if constexpr (requires { item->Name; }) row.name = item->Name;
  if constexpr (requires { item->Num2; }) row.num2 = item->Num2;
  if constexpr (requires { item->Icon; }) row.icon = item->Icon;
  if constexpr (requires { item->Score; }) row.score = item->Score;
  if constexpr (requires { item->Unlock; }) row.unlock = item->Unlock;
  if constexpr (requires { item->Order; }) row.order = item->Order;
  // The probe is an assignment to int: a table whose Reward has a type that doesn't convert still
  // compiles and leaves `reward` at 0.
  if constexpr (requires(int& reward) { reward = item->Reward; }) row.reward = item->Reward;
  return row;
}

}  // namespace

std::optional<QuestInfo::Row> QuestInfo::FindRow() const {
  switch (type) {
    case Main:
      return Read<ConfMissionMain>(id);
    case Side:
      return Read<ConfMissionSide>(id);
    case Daily:
      return Read<ConfMissionDaily>(id);
    case Chapter:
      return Read<ConfMissionChapterCondition>(id);
    case Achieve:
      return Read<ConfMissionAchievement>(id);
    case Main2:
      return Read<ConfMissionMainSecond>(id);
    case Activity:
      return Read<ConfEventSevenDay>(id);
    // Both battle pass types read one table, so the id alone picks the row.
    case BattlePassDaily:
    case BattlePassGlory:
      return Read<ConfEventBattlePassMission>(id);
    case ConsumeActivity:
      return Read<ConfEventCost>(id);
    default:
      return std::nullopt;
  }
}

// Id 0 is the default of a record that nothing has filled. The player's own types end with Main2,
// which is 6, while event tasks start at 106 and so are refused even when they have a row.
bool QuestInfo::IsValid() const {
  return id != 0 && type <= Main2 && FindRow();
}

bool QuestInfo::CanDisplay() const {
  return type != Main2 || IsUnlocked();
}

// A table without an Unlock column leaves `unlock` at 0, which a castle of level 0 or more meets.
// A quest without a row counts as locked.
bool QuestInfo::IsUnlocked() const {
  const std::optional<Row> row = FindRow();
  return row && CityManager::instance().GetCastleLevel() >= row->unlock;
}

// ---- texts

// What stands in the placeholders of a kind's texts; nothing when the table lacks what the quest is about.
struct QuestInfo::Filling {
  using Values = std::vector<std::string>;
  std::vector<int> kinds;
  // A plain function pointer, so a filling can't capture anything and gets the quest as an
  // argument. An empty result means that the text stays unfilled.
  Values (*values)(const QuestInfo& quest, int parm1, int parm2);

  template<class Row>
  static std::string NameOf(const Row& row) {
    return Language::GetLang(row.Name);
  }
  static std::string Number(int value) { return Text::Grouped(value); }
  // Channels count from 1, so channel 1 reads entry 0. Outside 1 to 4 the name is empty and
  // nothing past the array is read.
  static std::string Channel(int channel) {
    constexpr const char* kNames[] = {"chat.type.world.name", "chat.type.alliance.name", "chat.menu.myfriend",
                                      "chat.menu.creategroup"};
    return channel >= 1 && channel <= 4 ? Language::GetLang(kNames[channel - 1]) : "";
  }
  // Id 0 names no particular thing: kinds 80 and 71 have a text for that, the others get an empty
  // name. The amount is filled in even when the name is empty.
  static std::string Collected(int id, int kind) {
    if (id == 0)
      return kind == 80 ? Language::GetLang("3401045") : kind == 71 ? Language::GetLang("2051006") : "";
    const std::pair<int, const char*> names[] = {
        {1000007, "2051007"}, {1000008, "2051008"}, {1000009, "2051009"}, {1000019, "2000019"}};
    for (auto [known, name] : names) {
      if (known == id) return Language::GetLang(name);
    }
    return "";
  }
  // The kind is a template argument because `values` isn't given one. Kinds 72 and 73 share the
  // instance for 72.
  template<int kind>
  static Values Collect(const QuestInfo&, int parm1, int parm2) {
    return {Number(parm2), Collected(parm1, kind)};
  }

  // The text is replaced only when formatting succeeds, so a failed attempt leaves the
  // placeholders visible but the text whole.
  static void Fill(std::string& text, const Values& values) {
    if (values.empty()) return;
    const std::vector<Text::Argument> arguments(values.begin(), values.end());
    if (auto filled = Text::TryFormat(text, arguments)) text = *filled;
  }
  // The fallback for kinds without a filling. The first parameter of at least 1 leads: (5, 10)
  // gives 5 then 10, (0, 10) gives 10 then 0, and (0, 0) gives nothing.
  static Values Plain(int parm1, int parm2) {
    if (parm1 >= 1) return {Number(parm1), Number(parm2)};
    if (parm2 >= 1) return {Number(parm2), Number(parm1)};
    return {};
  }

  static const std::vector<Filling>& All();
};

const std::vector<QuestInfo::Filling>& QuestInfo::Filling::All() {
  using Quest = const QuestInfo&;
  // The order of the values is the order of the placeholders in the texts of that kind. Numbers
  // that go through formatParam1 can tell the count so far; those through Number tell the target
  // alone.
  static const std::vector<Filling> all{
      {{1, 2, 88, 90},
       [](Quest quest, int type, int num) -> Values {
         auto* row = CityManager::GetBuildDataByType(type);
         if (!row) return {};
         return {NameOf(*row), quest.formatParam1(num)};
       }},
      {{3},
       [](Quest, int army, int num) -> Values {
         auto* row = ConfigLoader::Row<ConfArmy>(army);
         if (!row) return {};
         return {NameOf(*row), Number(num)};
       }},
      {{4, 40},
       [](Quest quest, int quality, int num) -> Values {
         return {RewardIds::GetItemStrByQuality(quality), quest.formatParam1(num)};
       }},
      {{5, 6, 7, 65},
       [](Quest quest, int resource, int num) -> Values {
         return {
             resource != 0 ? RewardIds::GetResourceNameByType(resource) : Language::GetLang("common.anyres"),
             quest.formatParam1(num)};
       }},
      {{8, 9},
       [](Quest quest, int monster, int num) -> Values {
         auto* row = ConfigLoader::Row<ConfMapMonster>(monster);
         if (!row) return {};
         return {Number(row->Level), quest.formatParam1(num)};
       }},
      {{12, 14, 20, 24, 26, 28, 32, 33, 48, 52, 53, 54, 61, 63, 64, 66, 67, 68},
       [](Quest quest, int, int num) -> Values { return {quest.formatParam1(num)}; }},
      {{46},
       [](Quest, int research, int num) -> Values {
         auto* row = ConfigLoader::Row<ConfResearch>(research);
         if (!row) return {};
         return {NameOf(*row), Number(num)};
       }},
      {{47},
       [](Quest quest, int armyType, int num) -> Values {
         return {Language::GetLang(Concat("army_des_", armyType)), quest.formatParam1(num)};
       }},
      {{49},
       [](Quest, int talent, int num) -> Values {
         auto* row = ConfigLoader::Row<ConfPlayerTalent>(talent);
         if (!row) return {};
         return {NameOf(*row), Number(num)};
       }},
      {{51},
       [](Quest, int channel, int num) -> Values {
         return {Channel(channel), Number(num)};
       }},
      {{58},
       [](Quest, int pack, int) -> Values {
         auto* row = ConfigLoader::Row<ConfPurchaseBundle>(pack);
         if (!row) return {};
         return {NameOf(*row)};
       }},
      {{62},
       [](Quest quest, int num, int other) -> Values {
         // Here the first parameter holds the count, so it is the one that goes through
         // formatParam1.
         return {quest.formatParam1(num), Number(other)};
       }},
      {{71}, Collect<71>},
      {{72, 73}, Collect<72>},
      {{80}, Collect<80>},
      {{89, 91},
       [](Quest quest, int building, int num) -> Values {
         auto* row = CityManager::GetBuildData(building);
         if (!row) return {};
         return {NameOf(*row), quest.formatParam1(num)};
       }},
  };
  return all;
}

// The first filling that lists the kind decides, even when it returns no values: a building
// without a row leaves the text as it was and doesn't fall back to Plain.
void QuestInfo::GetDesByType(std::string& text, int kind, int parm1, int parm2) const {
  for (const Filling& filling : Filling::All()) {
    if (std::ranges::count(filling.kinds, kind) == 0) continue;
    return Filling::Fill(text, filling.values(*this, parm1, parm2));
  }
  Filling::Fill(text, Filling::Plain(parm1, parm2));
}

void QuestInfo::GetDesByType(std::string& text, int kind, int parm1, int parm2, int parm3) const {
  constexpr int kBuildingsOfALevel = 69;
  if (kind != kBuildingsOfALevel) return Filling::Fill(text, Filling::Plain(parm1, parm2));
  auto* row = CityManager::GetBuildDataByType(parm1);
  // The placeholders are parm2, parm3 and the building's name, in this order. A type without a row
  // gives an empty name, and the numbers are still filled in.
  Filling::Fill(text, {Filling::Number(parm2), formatParam1(parm3), row ? Filling::NameOf(*row) : ""});
}

QuestInfo::Texts QuestInfo::GetDes() const {
  const std::optional<Row> row = FindRow();
  if (!row) return {};
  auto textOf = [&](int text) {
    if (text == 0) return std::string();
    std::string filled = Language::GetLang(text);
    if (type == Main2) {
      GetDesByType(filled, row->kind, row->condition, row->num, row->num2);
    } else {
      GetDesByType(filled, row->kind, row->condition, row->num);
    }
    return filled;
  };
  // The tasks of later events have a description alone.
  return {type <= Activity ? textOf(row->name) : "", textOf(row->des)};
}

// The count is capped at the target, so 12 done of 10 reads (10/10).
std::string QuestInfo::DesWithCount(int done) const {
  const std::optional<Row> row = FindRow();
  return row ? Concat('(', PartOf(std::min(done, row->num), row->num), ") ", GetDes().des) : "";
}

// With a `param1` of 12 and a target of 10 the text tells 10 of 10. When `param1` doesn't parse as
// a number, the target stands alone, with its digits grouped.
std::string QuestInfo::formatParam1(int param) const {
  const auto count = Text::Parse<int>(param1);
  return count ? PartOf(std::min(*count, param), param) : Text::Grouped(param);
}

// A claimable or claimed quest shows the full target whatever `process` holds: 3 of 10 reads 10/10
// once it is claimable. Event tasks get an empty string.
std::string QuestInfo::GetProcessStr() const {
  const std::optional<Row> row = type <= Main2 ? FindRow() : std::nullopt;
  if (!row) return "";
  return PartOf(resutl >= Claimable ? row->num : process, row->num);
}

float QuestInfo::GetProcessValue() const {
  const std::optional<Row> row = type <= Main2 ? FindRow() : std::nullopt;
  // A target below 1 gives 0, which also keeps the division below from dividing by zero.
  if (!row || row->num < 1) return 0;
  return static_cast<float>(resutl >= Claimable ? row->num : process) / static_cast<float>(row->num);
}
