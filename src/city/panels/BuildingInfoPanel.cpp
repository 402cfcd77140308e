/*
 * Fills the panel for one building from its table row, the player's buffs and its production. Show
 * stores the building, opens the first page and calls Refresh, which runs again whenever buildings
 * or buffs change. Refresh redraws the values each time, but level, icon, description and the
 * table of levels only when the row has changed. ShowPage switches between values and table, and
 * fills the table when it opens.
 */
#include "city/panels/BuildingInfoPanel.h"

#include <utility>

#include "city/BaseInfoData.h"
#include "city/BuildingKinds.h"
#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "player/UserBuff.h"
#include "ui/ModelSprites.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(BuildingInfoPanel)

namespace {

// The rest of the player adds so much to what the building gives by itself.
std::string WithBonus(std::string value, int64_t bonus) {
  // The tags colour the bonus only: "1,000" with 200 becomes "1,000[aee75c]+200[-]". A bonus below
  // 1 adds nothing.
  if (bonus >= 1) value += Concat("[aee75c]+", NumberUtils::GetNumberFormatComma(bonus), "[-]");
  return value;
}

int64_t BonusOf(const ConfBuilding::Item& building, int buffId, int value) {
  auto* buff = ConfigLoader::Row<ConfEffectBuff>(buffId);
  if (!buff) return 0;
  const BuffValue& total = UserBuff::instance().GetBuffValue(buff->Type);
  const bool isWarehouse = building.BuildingType == BuildingType::WAREHOUSE;
  const float rate = isWarehouse || buff->Para1 != 0 ? total.GetRate({buff->Para1}) : total.GetRate();
  // A rate of 0.25 on a value of 1000 gives 250.
  const auto more = static_cast<int64_t>(rate * static_cast<float>(value));
  // What a warehouse protects is among the totals itself.
  if (isWarehouse) return total.GetValue({buff->Para1}) + more - value;
  return buff->ValueType == 1 ? more : 0;
}

}  // namespace

void BuildingInfoPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_BUILD_UPDATEBYSERVER, MsgDef::MSG_BUFF_UPDATE}, &BuildingInfoPanel::Refresh);
}

void BuildingInfoPanel::Show(BaseBuilding& chosen) {
  data = &chosen;
  // Forgets the last row, so that Refresh fills in everything, even for a building with the same
  // row as before.
  shown = nullptr;
  // Comes before Refresh, which would otherwise fill the table of levels if that page was left
  // open.
  if (data->BuildData()) ShowPage(false);
  Refresh();
}

void BuildingInfoPanel::Refresh() {
  auto* row = data ? data->BuildData() : nullptr;
  // Also reached from a message when the building has gone meanwhile; the panel then closes.
  if (!row) return CloseSelf();
  ShowValues(*row);
  // Rows are compared by address. A mere buff change keeps the row and ends here.
  if (std::exchange(shown, row) == row) return;
  if (InfoList->object->IsActive()) ShowLevels(*row);
  LabDes->SetText(Language::GetLang(row->Description));
  Icon->SetSprite(ModelSprites::Of(row->Model));
  LabLevel->SetText(std::to_string(row->Level));
}

void BuildingInfoPanel::ShowValues(const ConfBuilding::Item& row) {
  UiUtils::Clear(GridInfo->object);
  for (auto [id, value] : row.EffectBuff) {
    if (value == 0) continue;
    const UserBuff::Content buff = UserBuff::GetBuffContent(id, value, false, true);
    Add(buff.name, WithBonus(buff.value, BonusOf(row, id, value)), buff.icon);
  }
  const std::vector<int> output = NumberList(row.Output);
  // Production lines need both a resource building and an output of exactly three numbers, the
  // first being the resource type.
  if (auto* producer = dynamic_cast<ResourceBuilding*>(data.Get()); producer && output.size() == 3) {
    const std::string name = RewardIds::GetResourceNameByType(output[0]),
                      icon = RewardIds::GetResourceIconByType(output[0]);
    // The bonus is the difference between the real speed and the table's: 1200 against 1000 shows
    // +200.
    Add(Text::Format(Language::GetLang("buildingUpgrade_6"), name),
        WithBonus(NumberUtils::GetNumberFormatComma(output[1]), producer->ProductSpeed() - output[1]), icon);
    Add(Text::Format(Language::GetLang("buildingUpgrade_7"), name),
        NumberUtils::GetNumberFormatComma(output[2]), icon);
  }
  Add(Language::GetLang("buildingUpgrade_5"), NumberUtils::GetNumberFormatComma(row.FightValue),
      "icon_power");
  GridInfo->Reposition();
}

void BuildingInfoPanel::Add(const std::string& name, const std::string& value, const std::string& icon) {
  PrefabInfo->CopyTo(GridInfo->object, name, value, icon);
}

void BuildingInfoPanel::ShowLevels(const ConfBuilding::Item& row) {
  InfoList->Init(BaseInfoData::InitBuilding(row.BuildingType), row.Level, InfoList->Get<Widget>()->Width(),
                 row.BuildingType == BuildingType::WATCH_TOWER);
}

void BuildingInfoPanel::ShowPage(bool isTable) {
  Values->SetActive(!isTable);
  InfoList->object->SetActive(isTable);
  if (!data) return;
  std::function<void()> back;
  // Only the table page gets a way back; on the first page the function stays empty.
  if (isTable) back = [this] { BtnReturnClick(); };
  Popup->InitPopup(
      Language::GetLang(data->BuildData()->Name), [this] { CloseSelf(); }, std::move(back));
  Popup->FitContent();  // the list scrolls to the building's level
  if (isTable) ShowLevels(*data->BuildData());
}
