/*
 * Turns the server's messages about a lord into one flat list of names and values, headings among
 * them, and draws a line of it. The Figure tables fix which lines there are, their order and their
 * format. Values are found by field name through protobuf reflection, so one table can serve
 * several message types. The lord's own two forms go through All with its five sections; the form
 * for other lords gives just the total power and the battles.
 */
#include "features/hero/GeneralDetails.h"

#include <span>

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "engine/theme/Theme.h"
#include "proto/GeneralMsg.pb.h"

REGISTER_COMPONENT(GeneralDetailItem)

namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

// The ways in which ValueOf writes a number. A stored 25 reads +25% as Percent and 0.25% as Rate.
// Count groups the digits, Training first adds a base amount, and Energy goes into a translated
// text.
enum class As { Percent, Count, Rate, Training, Energy };

// One line of the list: the number of its own text or the buff that names it, and the field that holds it. A
// form that lacks the field has no such line.
struct Figure {
  int name;
  // Must equal the name in the message definition letter for letter: a misspelt one raises no
  // error, its line just goes missing.
  const char* field;
  As as = As::Percent;
};

constexpr Figure kBattles[] = {
    {1, "fightWin", As::Count},    {2, "fightLost", As::Count},  {3, "fightRate", As::Rate},
    {4, "attackWin", As::Count},   {5, "attackLost", As::Count}, {6, "defenceWin", As::Count},
    {7, "defenceLost", As::Count}, {8, "scoutTimes", As::Count}, {9, "killArmy", As::Count},
    {10, "lostArmy", As::Count},   {11, "cureArmy", As::Count},
};

constexpr Figure kPower[] = {
    {13, "power", As::Count},      {14, "generalPower", As::Count},  {15, "heroPower", As::Count},
    {16, "troopPower", As::Count}, {17, "buildingPower", As::Count}, {18, "sciencePower", As::Count},
    {19, "equipPower", As::Count},
};

// The lines of kPower in another order, with three more at the end.
constexpr Figure kNewPower[] = {
    {13, "power", As::Count},        {14, "generalPower", As::Count}, {17, "buildingPower", As::Count},
    {18, "sciencePower", As::Count}, {16, "troopPower", As::Count},   {15, "heroPower", As::Count},
    {19, "equipPower", As::Count},   {59, "gemPower", As::Count},     {60, "rangerPower", As::Count},
    {61, "beautyPower", As::Count},
};

// Entries without a third value take the default, Percent. The order here is the order on the
// page.
constexpr Figure kTroops[] = {
    {1050310, "marchSlot", As::Count},
    {1050010, "marchAmount", As::Count},
    {1050210, "marchSpeed"},
    {1050300, "hospitalRatio"},
    {1050240, "troopHP"},
    {1050220, "troopAttack"},
    {1050230, "troopDefence"},
    {1050241, "mobHP"},
    {1050221, "mobAttack"},
    {1050231, "mobDefence"},
    {1050521, "mobAtcDeepen"},
    {1050531, "mobAtcBreaks"},
    {1050242, "gunnerHP"},
    {1050222, "gunnerAttack"},
    {1050232, "gunnerDefence"},
    {1050522, "gunnerAtcDeepen"},
    {1050532, "gunnerAtcBreaks"},
    {1050243, "riderHP"},
    {1050223, "riderAttack"},
    {1050233, "riderDefence"},
    {1050523, "riderAtcDeepen"},
    {1050533, "riderAtcBreaks"},
    {1050244, "riflemanHP"},
    {1050224, "riflemanAttack"},
    {1050234, "riflemanDefence"},
    {1050524, "riflemanAtcDeepen"},
    {1050534, "riflemanAtcBreaks"},
};

constexpr Figure kResources[] = {
    {1050145, "allOutputSpeed"},   {1050147, "woodOutputSpeed"}, {1050146, "foodOutputSpeed"},
    {1050148, "stoneOutputSpeed"}, {1050149, "ironOutputSpeed"}, {1050200, "allGatherSpeed"},
    {1050202, "woodGatherSpeed"},  {1050201, "foodGatherSpeed"}, {1050203, "stoneGatherSpeed"},
    {1050204, "ironGatherSpeed"},
};

constexpr Figure kCity[] = {
    {1050250, "buildingSpeed"},
    {1050100, "researchSpeed"},
    {1050290, "upkeep"},
    {1050260, "load"},
    {1050090, "trainAmount", As::Training},
    {1050130, "trainSpeed"},
    {1050131, "mobTrainSpeed"},
    {1050132, "gunnerTrainSpeed"},
    {1050133, "riderTrainSpeed"},
    {1050134, "riflemanTrainSpeed"},
    {1050170, "hospitalAmount", As::Count},
    {1050280, "hospitalSpeed"},
    {1050212, "atkMonsterMarchSpeed"},
    {58, "energyRestone", As::Energy},
};

std::string Name(int name) {
  constexpr int kFirstBuff = 1050000;
  // Small numbers end a text key, so 13 gives general_detail_13. From 1050000 on they are ids of
  // buffs, whose row holds the key; without such a row the name is empty.
  if (name < kFirstBuff) return Language::GetLang(Concat("general_detail_", name));
  auto* buff = ConfigLoader::Row<ConfEffectBuff>(name);
  return buff ? Language::GetLang(buff->Name) : "";
}

template<class Number>
std::string Percent(Number number) {
  // A negative number brings its own sign, so the plus is added from zero up: 5 reads +5%, 0 reads
  // +0% and -5 reads -5%.
  return Text::Format(number >= 0 ? "+{0}%" : "{0}%", number);
}

// Each reflection getter must match the field's type, or protobuf aborts. Hence the checks; a
// field that is neither int64 nor int32 has to be a float.
int64_t Whole(const Message& section, const FieldDescriptor& field) {
  const auto& read = *section.GetReflection();
  if (field.cpp_type() == FieldDescriptor::CPPTYPE_INT64) return read.GetInt64(section, &field);
  if (field.cpp_type() == FieldDescriptor::CPPTYPE_INT32) return read.GetInt32(section, &field);
  constexpr float kMost = 1e15f;
  const float number = read.GetFloat(section, &field);
  // Casting a float that int64 cannot hold is undefined, so 1e15 and beyond, either way, become 0.
  // NaN fails both comparisons and becomes 0 as well. Within the range the fraction is cut: 12.7
  // gives 12.
  return number > -kMost && number < kMost ? static_cast<int64_t>(number) : 0;
}

std::string ValueOf(const Message& section, const FieldDescriptor& field, As as) {
  const int64_t number = Whole(section, field);
  switch (as) {
    case As::Percent:
      // A float is read again from the message, because number has already lost its fraction.
      return field.cpp_type() == FieldDescriptor::CPPTYPE_FLOAT
                 ? Percent(section.GetReflection()->GetFloat(section, &field))
                 : Percent(number);
    case As::Rate:
      // The field counts hundredths of a percent, so 5250 gives 52.5%. Dividing as double keeps
      // the part after the point.
      return Text::Format("{0}%", static_cast<double>(number) / 100);
    case As::Energy:
      return Text::Format(Language::GetLang("general_detail_other_1"), number);
    case As::Training:
      // With an InitialTraining of 20, a field of 5 reads 25.
      return NumberUtils::GetNumberFormatComma(number + Parameters::Int("InitialTraining", 0));
    case As::Count:
      break;
  }
  return NumberUtils::GetNumberFormatComma(number);
}

void Add(std::vector<GeneralDetail>& list, const Message& section, std::span<const Figure> figures) {
  for (const Figure& figure : figures) {
    auto* field = section.GetDescriptor()->FindFieldByName(figure.field);
    if (field) list.push_back({Name(figure.name), ValueOf(section, *field, figure.as)});
  }
}

// A template because the two own forms are separate generated types that share the names of these
// five sections. The sections themselves are handled as plain Messages.
template<class Record>
std::vector<GeneralDetail> All(const Record& record, std::span<const Figure> power) {
  std::vector<GeneralDetail> list;
  auto add = [&](int heading, const Message& section, std::span<const Figure> figures) {
    // The empty value is what marks a heading for GeneralDetailItem.
    list.push_back({Name(heading), ""});
    Add(list, section, figures);
  };
  add(0, record.battlereport(), kBattles);
  add(12, record.powerreport(), power);
  add(20, record.troopreport(), kTroops);
  add(39, record.resreport(), kResources);
  add(48, record.cityreport(), kCity);
  return list;
}

}  // namespace

std::vector<GeneralDetail> GeneralDetail::Of(const pb::GeneralDetailMsg& own) {
  return All(own, kPower);
}

std::vector<GeneralDetail> GeneralDetail::Of(const pb::NewGeneralDetailMsg& own) {
  return All(own, kNewPower);
}

std::vector<GeneralDetail> GeneralDetail::Of(const pb::GeneralViewMsg& other) {
  // The total power is a field of the view itself and not of a section, so its line is written by
  // hand.
  std::vector<GeneralDetail> list{{Name(0), ""},
                                  {Name(13), NumberUtils::GetNumberFormatComma(other.totalpower())}};
  Add(list, other.battlereport(), kBattles);
  return list;
}

void GeneralDetailItem::Show(const GeneralDetail& detail) {
  LabKey->SetText(detail.name);
  // Colour and line are set both ways on each call, so a cell that showed a heading before does
  // not keep its looks.
  LabKey->SetColor(detail.value.empty() ? Theme::kTitle : Theme::kText);
  Line->SetActive(detail.value.empty());
  LabValue->SetText(detail.value);
}
