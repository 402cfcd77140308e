/*
 * Shows a piece beside its next level, with the cost and the gain, and raises it on a tap.
 * ShowData fills the panel on opening and again after changes to equipment, resources or items. A
 * tap goes through EqUpadte, which has the cost spent, to PlayEffect, which lets the hammer strike
 * and only then asks for the raise. Meanwhile `canClose` is false, which also holds ShowData back,
 * so `mData` and the picture stay as they were until the strikes end.
 */
#include "features/equipment/EquipmentStrengthenPanel.h"

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "features/equipment/UserEquipment.h"
#include "player/GoldPrices.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(EquipmentStrengthenPanel)

namespace {

// Both must match the state names in the clips below.
constexpr const char *kIdle = "ui_EquipmentStrengthenPanel_idle", *kStrikes = "ui_EquipmentStrengthenPanel_1";

// A hammer strikes the piece three times.
constexpr std::string_view kClips = R"(
<States start="ui_EquipmentStrengthenPanel_idle">
  <State name="ui_EquipmentStrengthenPanel_idle"><Key node="hammer" at="0" alpha="0"/></State>
  <State name="ui_EquipmentStrengthenPanel_1" length="1">
    <Key node="hammer" at="0" rotation="0,0,-50"/> <Key node="hammer" at="0.2" rotation="0,0,15"/>
    <Key node="hammer" at="0.4" rotation="0,0,-50"/> <Key node="hammer" at="0.55" rotation="0,0,15"/>
    <Key node="hammer" at="0.7" rotation="0,0,-50"/> <Key node="hammer" at="0.85" rotation="0,0,15"/>
    <Key node="hammer" at="0.95" rotation="0,0,15"/> <Key node="hammer" at="1" rotation="0,0,15" alpha="0"/>
    <Key node="nextEq" at="0.2"/> <Key node="nextEq" at="0.25" scale="0.94,0.94,1"/>
    <Key node="nextEq" at="0.35"/> <Key node="nextEq" at="0.55"/>
    <Key node="nextEq" at="0.6" scale="0.94,0.94,1"/> <Key node="nextEq" at="0.7"/>
    <Key node="nextEq" at="0.85"/> <Key node="nextEq" at="0.9" scale="1.12,1.12,1"/> <Key node="nextEq" at="1"/>
  </State>
</States>)";

std::shared_ptr<const AnimationSet> Clips() {
  std::vector<std::string> faults;
  // Read once, at the first call; later panels share the same set.
  static const std::shared_ptr<const AnimationSet> clips =
      AnimationSet::Read(kClips, "EquipmentStrengthenPanel", faults);
  return clips;
}

}  // namespace

void EquipmentStrengthenPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USEREQUIP_UPDATE, MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_USERITEM_UPDATE},
            &EquipmentStrengthenPanel::ShowData);
  // The list is bound once, by address; ShowData refills this same vector and then has the grid
  // refreshed.
  att_resTable->CreateScrollView<EquipmentPanelResAndAttGridItem>(&rows.list);
}

void EquipmentStrengthenPanel::Show(const Strengthening& wanted) {
  mData = wanted.piece;
  animationEffect->SetStates(Clips());
  animationEffect->Play(kIdle);
  ShowData();
}

void EquipmentStrengthenPanel::ShowData() {
  if (!canClose) return;  // the hammer falls; what it is about stays in sight
  // Looked up anew by id, because the shared record outlives a piece that has been melted. If it
  // is gone, `next` ends up null as well and the panel closes.
  mData = mData ? UserEquipment::instance().Find(mData->equipId) : nullptr;
  auto* row = mData ? mData->ConfigData() : nullptr;
  if (row && row->Level >= UserEquipment::MaxLevel(*row)) UIManager::Tell("equipment_strengthen_full");
  auto* next = row ? mData->NextLevel() : nullptr;
  if (!next) return CloseSelf();
  constexpr int kNoNumber = -1;
  equName->SetText(Language::GetLang(row->Name));
  equName->SetColor(RewardIds::GetItemColorByQuality(row->Quality));
  curEq->InitItem(row->Id, kNoNumber);
  nextEq->InitItem(next->Id, kNoNumber);
  rows.list.clear();
  rows.AddTitle("equip_up_need");
  // The cost stands in the row of the level to be reached, and EqUpadte spends from that same row.
  rows.AddCost(*next);
  rows.AddNextEffects(*row, *next);
  att_resTable->RefreshData();
  btn_update->SetUsable(mData->CanStrengthen());
  EquipmentRows::ShowCondition(*condition, next->Condition);
}

void EquipmentStrengthenPanel::EqUpadte() {
  auto* next = mData ? mData->NextLevel() : nullptr;
  if (!next) return;
  AudioManager::instance().PlayEffect("U_030");
  GoldPrices::SpendResourceAndItem(
      [panel = Ref<EquipmentStrengthenPanel>(this)] {
        // The panel may be gone by the time this runs, hence the Ref and the check.
        if (panel) panel->StartRoutine(panel->PlayEffect());
      },
      &next->CostResource, &next->CostItem, 1);
}

Routine EquipmentStrengthenPanel::PlayEffect() {
  // As long as the strike state in the clips, in seconds; change both together.
  constexpr float kLength = 1;
  animationEffect->Play(kStrikes);
  // Keeps a second tap from starting another raise during the strikes.
  btn_update->SetUsable(false);
  canClose = false;
  co_await Seconds(kLength);
  // Must come before the request: while it is false, ShowData returns at once and the answer
  // wouldn't be shown.
  canClose = true;
  // The answer shows the next level, and with it the button.
  UserEquipment::instance().Equip_Update(mData->equipId, {this, {}, [this](int) { RefreshSoon(); }});
  animationEffect->Play(kIdle);
}
