/*
 * Lets the player choose how many of the wounded to heal, and prices that choice in resources,
 * time and gold. RefreshUI takes a snapshot of the wounded and builds a row for each kind; the
 * rows report their sliders into selectArmyDic, and RefreshRight works out needResIntInt and
 * costGold from it. The two buttons pay with one of these and then send the choice off. A changed
 * set of wounded starts the choice anew.
 */
#include "city/panels/HospitalPanel.h"

#include <cmath>
#include <limits>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/BuffEffects.h"
#include "player/GoldPrices.h"
#include "player/UserBuff.h"
#include "player/UserResource.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(HospitalPanelItem)
REGISTER_COMPONENT(HospitalPanel)

namespace {

constexpr const char* kHospital = "2011900";
// Of what training them costs and takes.
constexpr double kCostShare = 0.5, kTimesFaster = 20;

const BuffValue& Buff(int type) {
  return UserBuff::instance().GetBuffValue(type);
}

// Rounds up, so 2.1 becomes 3, and stays between 0 and the largest int, since casting a double
// beyond the range of int is undefined.
int AsInt(double amount) {
  return static_cast<int>(std::clamp<double>(std::ceil(amount), 0, std::numeric_limits<int>::max()));
}

int64_t SumOf(const sintint& amounts) {
  int64_t sum = 0;
  for (auto [id, amount] : amounts) sum += amount;
  return sum;
}

}  // namespace

void HospitalPanelItem::Init(std::function<void(int, int)> action, int id, int number) {
  count = number;
  // Used without a null check: RefreshUI has already left out the ids that have no row.
  const ConfArmy::Item& army = *ConfigLoader::Row<ConfArmy>(id);
  Icon->SetSprite(ModelSprites::Of(army.Icon));
  LabLevel->SetText(NumberUtils::GetRomanNumerals(army.Level));
  LabName->SetText(Concat(Language::GetLang(army.Name), " ", NumberUtils::GetNumberFormatComma(count)));
  Bar->Init(0, count, 0,
            [id, action = std::move(action)](int64_t chosen) { action(id, static_cast<int>(chosen)); });
}

void HospitalPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERARMY_UPDATE, MsgDef::MSG_BUFF_UPDATE}, &HospitalPanel::RefreshArmy);
  RefreshOn({MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_BUFF_UPDATE}, &HospitalPanel::RefreshRight);
  Listen(Packet(ProtoDef::BUILDING_HEALARMY), &HospitalPanel::OnHealed);
}

void HospitalPanel::OnShow(const Args&) {
  Title->SetTitle(Language::GetLang(kHospital));
  RefreshUI();
}

// ---- the wounded

// What the player has chosen stays while the wounded are the same.
void HospitalPanel::RefreshArmy() {
  // The capacity is redrawn even then, as the troops being healed and the capacity buff can change
  // while the wounded don't.
  UserResource::instance().GetWoundedArmy() == woundedArmyDic ? ShowCapacity() : RefreshUI();
}

void HospitalPanel::RefreshUI() {
  woundedArmyDic = UserResource::instance().GetWoundedArmy();
  selectArmyDic = {};
  rows.clear();
  UiUtils::Clear(GridArmy);
  for (auto [id, count] : woundedArmyDic) {
    if (auto* army = ConfigLoader::Row<ConfArmy>(id)) rows.emplace_back(army, nullptr);
  }
  // Highest level first, then by ArmyType. This is more than looks: SetDefaultSelect hands out the
  // resources in this order.
  std::ranges::stable_sort(rows, {},
                           [](auto& row) { return std::pair(-row.first->Level, row.first->ArmyType); });
  for (auto& [army, row] : rows) {
    SceneObject* added = HospitalPanelItemPrefab->object->Copy(GridArmy);
    added->SetActive(true);
    row = added->Get<HospitalPanelItem>();
    auto choose = [this](int id, int chosen) {
      selectArmyDic[id] = chosen;
      RefreshSoon();
    };
    row->Init(choose, army->Id, woundedArmyDic.ValueOr(army->Id, 0));
  }
  TrHaveArmy->SetActive(!rows.empty());
  TrNoarmy->SetActive(rows.empty());
  for (Button* button : {BtnSelect, BtnHeal}) button->SetUsable(!rows.empty());
  ShowCapacity();
  SetDefaultSelect();
  NameSelect();
  RefreshRight();
}

void HospitalPanel::ShowCapacity() {
  const BuffValue& buff = Buff(BuffDef::Buff_HOSPITAL_CAPACITY);
  const int64_t used = SumOf(woundedArmyDic) + SumOf(UserResource::instance().GetHealingArmy());
  // A value of 1000 with a rate of 0.25 gives room for 1250. Troops that are already being healed
  // take up room as well.
  const auto capacity = static_cast<int64_t>(static_cast<float>(buff.GetValue()) * (1 + buff.GetRate()));
  LabCapacity->SetText(
      Concat(NumberUtils::GetNumberFormatComma(used), " / ", NumberUtils::GetNumberFormatComma(capacity)));
  // With no capacity there is nothing to divide by, so the bar is full if there are any troops and
  // empty if not.
  SliderCapacity->SetValue(capacity > 0 ? Clamp01(static_cast<float>(used) / static_cast<float>(capacity))
                           : used > 0   ? 1.0f
                                        : 0.0f);
}

// ---- the choice

void HospitalPanel::SetDefaultSelect() {
  // Each row takes as many as the resources allow and leaves the rest to the rows after it. With
  // 1000 of a resource and a training cost of 30, healing one takes 15: of 100 wounded 66 are
  // chosen, and 10 of the resource remain. The scarcest resource decides, and one that the player
  // has no entry for counts as 0.
  OrderedMap<int, double> pool;
  for (auto& [id, amount] : UserResource::instance().Resource()) pool[id] = static_cast<double>(amount);
  for (auto& [army, row] : rows) {
    double chosen = woundedArmyDic.ValueOr(army->Id, 0);
    for (auto [id, amount] : army->TrainCost) {
      // A cost of 0 sets no limit and must not be divided by.
      if (amount > 0) chosen = std::min(chosen, std::trunc(pool[id] / (amount * kCostShare)));
    }
    for (auto [id, amount] : army->TrainCost) pool[id] -= chosen * amount * kCostShare;
    row->Select(static_cast<int64_t>(chosen));
  }
}

void HospitalPanel::BtnSelectClick() {
  // The flag tells what the next tap does, and NameSelect labels the button by it: true takes the
  // most of each row, false goes back to what the resources allow.
  if (btnSelectDefault) {
    for (auto& [army, row] : rows) row->SetMaxSelect();
  } else {
    SetDefaultSelect();
  }
  btnSelectDefault = !btnSelectDefault;
  NameSelect();
}

void HospitalPanel::NameSelect() {
  BtnSelect->object->InChildren<Label>(true)->SetText(
      Language::GetLang(btnSelectDefault ? "hospital_2" : "hospital_3"));
}

// ---- its price

void HospitalPanel::RefreshRight() {
  int64_t training = 0;
  // Summed as doubles and rounded up per resource, not per kind of troops: two kinds that need 0.5
  // each make 1, not 2.
  OrderedMap<int, double> raw;
  for (auto [id, chosen] : selectArmyDic) {
    const ConfArmy::Item& army = *ConfigLoader::Row<ConfArmy>(id);
    training += int64_t{chosen} * army.TrainTime;
    for (auto [resource, amount] : army.TrainCost) raw[resource] += chosen * kCostShare * amount;
  }
  needResIntInt = {};
  for (auto& [resource, amount] : raw) {
    needResIntInt[resource] = AsInt(static_cast<double>(BuffEffects::CalcBuffEffect_Sum(
        AsInt(amount), Buff(BuffDef::BUFF_CONSUME_HOSPITAL_RESOURCES), {resource})));
  }
  for (size_t i = 0; i < ResPrefab.size(); ++i) {
    // The slots stand for consecutive resource ids from FOOD on, so the order of ResPrefab must
    // follow those ids.
    const int resource = RewardIds::FOOD + static_cast<int>(i);
    ResPrefab[i]->object->SetActive(GoldPrices::IsShowResByType(resource));
    ResPrefab[i]->Init(resource, needResIntInt.ValueOr(resource, 0));
  }
  const double seconds = static_cast<double>(training) / kTimesFaster;
  const float speed = 1 + Buff(BuffDef::Buff_HOSPITAL_SPEED).GetRate();
  // 100 troops of 60 seconds make 6000 of training and 300 here; a speed rate of 0.5 brings that
  // down to 200. A rate of -1 or lower would divide by zero or turn the time negative, so it is
  // left out.
  const int time = AsInt(speed > 0 ? seconds / speed : seconds);
  const int64_t resources = GoldPrices::CalcResource2Gold(needResIntInt, 1);
  costGold = resources < 0 ? -1 : resources + GoldPrices::CalcTime2Gold(time);
  LabSelect->SetText(NumberUtils::GetNumberFormatComma(SumOf(selectArmyDic)));
  LabTime->SetText(TimeUtils::GetDDHHMMSS(time));
  LabGold->SetText(costGold < 0 ? "-" : NumberUtils::GetNumberFormatComma(costGold));
  BtnInstant->SetUsable(!rows.empty() && costGold >= 0);
}

bool HospitalPanel::HasChosen() const {
  // Summed rather than tested for being empty, because a slider moved back to 0 can leave its
  // entry in the map.
  if (SumOf(selectArmyDic) > 0) return true;
  UIManager::Tell("hospital_5");
  return false;
}

void HospitalPanel::BtnInstantClick() {
  if (!HasChosen() || costGold < 0) return;
  // The choice is copied, so the request matches the price even if the sliders move or the panel
  // goes in the meantime. imHeal is set before the request, for OnHealed to pick its message.
  GoldPrices::SpendGold(
      [panel = Ref<HospitalPanel>(this), chosen = selectArmyDic] {
        if (panel) panel->imHeal = true;
        UserResource::instance().HealArmyRequest(chosen, true);
      },
      costGold);
}

void HospitalPanel::BtnHealClick() {
  if (!HasChosen()) return;
  GoldPrices::SpendResourceAndItem(
      [panel = Ref<HospitalPanel>(this), chosen = selectArmyDic] {
        // Sent before the panel is tested: the choice has been paid for, so it goes out even if
        // the panel is gone.
        UserResource::instance().HealArmyRequest(chosen, false);
        if (!panel) return;
        panel->imHeal = false;
        panel->CloseSelf();
      },
      &needResIntInt, nullptr);
}

// The troops themselves come apart from the reply, before or after it.
void HospitalPanel::OnHealed(const Message&) {
  if (object->IsActive()) UIManager::Tell(imHeal ? "hospital_8" : "hospital_7");
}

void HospitalPanel::BtnInfoClick() {
  ConfirmPanel::OpenConfirmInfoPanel(Language::GetLang(kHospital), Language::GetLang("hospital_9"));
}
