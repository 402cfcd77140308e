/*
 * Builds rows that set a figure of the left side against one of the right. The public methods of
 * MailCompareItem format the figures and pass its private Show a difference, which alone decides
 * colour and arrow; BuffRows::Show merges the buffs of both sides by id and adds a row for each.
 */
#include "features/mail/battle/BuffRows.h"

#include <algorithm>

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/PlayerTables.h"
#include "engine/scene/Layout.h"
#include "engine/text/Text.h"
#include "engine/values/OrderedMap.h"
#include "player/SwitchServerData.h"
#include "player/UserBuff.h"
#include "proto/Report.pb.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(MailCompareItem)

namespace {

std::string Percent(double value) {
  return Concat(Text::Number(value), "%");
}
std::string Signed(double value) {
  return Concat(value >= 0 ? "+" : "", Percent(value));
}

}  // namespace

MailCompareItem* MailCompareItem::AddTo(SceneObject* column) {
  return Layout::Create("MailCompareItem", column)->Get<MailCompareItem>();
}

// `more` is left minus right: above 0 the left value turns good and the arrow points up, below 0
// the opposite; 0, which counts and shares pass, hides the arrow.
void MailCompareItem::Show(const std::string& name, const std::string& left, const std::string& right,
                           double more) {
  nameLbl->SetText(name);
  leftValueLbl->SetText(left);
  rightValueLbl->SetText(right);
  leftValueLbl->SetColor(more > 0 ? Theme::kGood : more < 0 ? Theme::kWarning : Theme::kText);
  arrow->SetActive(more != 0);
  arrow->SetSprite(more > 0 ? "arrow_up" : "arrow_down");
}

void MailCompareItem::ShowCounts(const std::string& name, int64_t left, int64_t right) {
  Show(name, NumberUtils::GetNumberFormatComma(left), NumberUtils::GetNumberFormatComma(right), 0);
}

void MailCompareItem::ShowBuffs(const std::string& name, double left, double right) {
  Show(name, Signed(left), Signed(right), left - right);
}

void MailCompareItem::ShowShares(const std::string& name, double left, double right) {
  Show(name, Percent(left), Percent(right), 0);
}

void MailCompareItem::ShowBuff(int id, int64_t left, int64_t right) {
  const UserBuff::Content own = UserBuff::GetBuffContent(id, left, true, true);
  Show(own.name, own.value, UserBuff::GetBuffContent(id, right, true, true).value,
       static_cast<double>(left - right));
}

void BuffRows::Show(SceneObject* column, const Buffs& left, const Buffs& right) {
  constexpr int kNewBuffs = 33;  // a switch: values in fractions of a percent
  // One choice for both sides, so that a row never sets a newvalue against a value.
  const bool isNew = SwitchServerData::instance().GetSwitchBool(kNewBuffs) &&
                     std::ranges::any_of(left, [](const auto& buff) { return buff.newvalue() != 0; });
  struct Values {
    double left = 0, right = 0;
  };
  OrderedMap<int, Values> rows;
  auto value = [=](const pb::DBReportBuff& buff) {
    return isNew ? buff.newvalue() : static_cast<double>(buff.value());
  };
  // Indexing adds a missing id with 0 on both sides: left 1:5 and right 1:3, 2:4 give 5 against 3
  // and 0 against 4. An id repeated on one side keeps its last value.
  for (const pb::DBReportBuff& buff : left) rows[buff.buffid()].left = value(buff);
  for (const pb::DBReportBuff& buff : right) rows[buff.buffid()].right = value(buff);
  UiUtils::Clear(column);
  for (const auto& [id, values] : rows) {
    // An id that the table lacks still gets its row, without a name.
    auto* buff = ConfigLoader::Row<ConfEffectBuff>(id);
    MailCompareItem::AddTo(column)->ShowBuffs(buff ? Language::GetLang(buff->Name) : "", values.left,
                                              values.right);
  }
}
