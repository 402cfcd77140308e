/*
 * Keeps a dialog in step with one building and turns its two buttons into requests. Show binds the
 * building and subscribes to its changes; RefreshUI looks up the rows of the present and the next
 * level and fills in needs, gains and prices from them. That pass leaves needTime and costGold
 * behind for the button handlers, so a tap acts on the figures of the last refresh. Both ways go
 * through WarnOfShield before the upgrade is paid for.
 */
#include "city/panels/BuildingUpgradePanel.h"

#include "city/CityManager.h"
#include "city/panels/BuildingListPanel.h"
#include "city/panels/BuildingWorkerPanel.h"
#include "city/tips/BuildingTips.h"
#include "city/view/BaseUIBuilding.h"
#include "city/view/CityCameraController.h"
#include "core/GameUtils.h"
#include "core/MsgDef.h"
#include "core/text/NameAndLevel.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "features/tutorial/GuidePanel.h"
#include "player/GoldPrices.h"
#include "player/RoleData.h"
#include "player/UserBuff.h"
#include "player/UserQueue.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(BuildingUpgradePanel)

namespace {

// For 1200 and 1500 this reads 1,200 and then +300 in another colour. The plus is fixed text, so
// the next value is expected to be no lower.
std::string Grown(int64_t now, int64_t next) {
  return Concat("[DED3C0]", NumberUtils::GetNumberFormatComma(now), "[-] [76EB42]+",
                NumberUtils::GetNumberFormatComma(next - now), "[-]");
}

bool IsUnderWay(const BaseBuilding& building) {
  const UserQueueMsg* queue = UserQueue::instance().GetUserQueueMsgByBaseBuilding(&building);
  return queue && queue->type == UserQueue::BUILDING &&
         queue->GetState() == UserQueueMsg::QueueState::PROCESSING;
}

}  // namespace

void BuildingUpgradePanel::Show(BaseBuilding& chosen) {
  BaseUI* panel = this;
  // The panel can be shown again for another building while it is open, as GoToBuilding does.
  // Without this the building left behind would go on refreshing it.
  if (data) data->DataUpdate.Remove(panel, &BaseUI::RefreshSoon);
  data = &chosen;
  isNew = true;
  auto* row = data->BuildData();
  if (!row) return CloseSelf();
  Popup->SetTitle(Language::GetLang(row->Name));
  data->DataUpdate.Add(panel, &BaseUI::RefreshSoon);
  RefreshUI();
}

void BuildingUpgradePanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_USERITEM_UPDATE, MsgDef::MSG_QUEUE_UPDATE},
            &BuildingUpgradePanel::RefreshUI);
}

void BuildingUpgradePanel::RefreshUI() {
  // Looked up afresh on each pass, since an instant upgrade raises the level while the panel stays
  // open. Without a next row there is nothing to offer, and the panel closes.
  curData = data ? data->BuildData() : nullptr;
  nextData = curData ? CityManager::GetNextDataById(curData->Id) : nullptr;
  // The reply that closes it may have been lost with the connection.
  if (!nextData || (!isNew && IsUnderWay(*data))) return CloseSelf();
  Icon->SetSprite(ModelSprites::Of(curData->Model));
  LabCurLevel->SetText(std::to_string(curData->Level));
  LabNextLevel->SetText(std::to_string(nextData->Level));
  ShowNeeds();
  ShowGains();
  ShowPrices();
}

// ---- what it needs

void BuildingUpgradePanel::ShowNeeds() {
  UiUtils::Clear(GridNeed->object);
  // A busy builder gets a row but leaves canUpgrade alone: BtnUpgradeClick asks for a builder
  // itself, and the instant way does without.
  if (!UserQueue::instance().HaveFreeBuildingQueue()) {
    AddNeed(Language::GetLang("buildingWorker_busy"), "hammer", [] { UIManager::Open(BuilderWanted{}); });
  }
  // A ruin is built up whatever the castle's level is.
  const std::vector<int> missing =
      IsRuin() ? std::vector<int>() : CityManager::instance().GetPreBuildingListById(curData->Id);
  // Taken from the whole list, so an id without a row in the tables still blocks the upgrade,
  // although the loop skips it.
  canUpgrade = missing.empty();
  PreContionItem* way = nullptr;
  for (int id : missing) {
    auto* row = CityManager::GetBuildData(id);
    if (!row) continue;
    PreContionItem* need =
        AddNeed(NameAndLevel(Language::GetLang(row->Name), row->Level), ModelSprites::Of(row->Model),
                [this, type = row->BuildingType] { GoToBuilding(type); });
    if (!way) way = need;
  }
  AddCosts(CityManager::GetBuildingCostResource(nextData->CostResource));
  AddCosts(CityManager::GetBuildingCostResource(nextData->CostItem));
  GridNeed->Reposition();
  // New players are shown the way, each time that they come here.
  constexpr int kKnowsIt = 10;  // the castle's level
  // std::exchange stands first so that isNew is cleared whatever the other tests say. Until then
  // RefreshUI tolerates work that is already under way; afterwards it closes the panel for it. The
  // first missing building is pointed at with a castle of level 9, but not with one of level 10.
  if (std::exchange(isNew, false) && way && CityManager::instance().GetCastleLevel() < kKnowsIt) {
    GuidePanel::ShowGuid(way->Button(), true);
  }
}

PreContionItem* BuildingUpgradePanel::AddNeed(const std::string& text, const std::string& icon, Action goTo) {
  auto* row = NoBuilding->object->Copy(GridNeed->object)->Get<PreContionItem>();
  row->object->SetActive(true);
  row->Init(Concat("[E63333]", text, "[-]"), icon, std::move(goTo));
  return row;
}

void BuildingUpgradePanel::AddCosts(const sintint& costs) {
  for (auto [id, amount] : costs) {
    SceneObject* row = PrefabRes->object->Copy(GridNeed->object);
    row->SetActive(true);
    row->Get<CostResItemMore>()->Init(id, amount);
  }
}

// To where the missing building can be had: the build menu, its own upgrade, or what is being done in it.
void BuildingUpgradePanel::GoToBuilding(int type) {
  BaseBuilding* building = CityManager::instance().GetMaxBuildByType(type);
  if (!building) {
    CloseSelf();
    return BuildingListPanel::OpenUI(type);
  }
  if (CityCameraController* camera = CityCameraController::Instance) {
    camera->MoveToTransCenter(building->GetMovingPos(), true, 0.2f);
  }
  UserQueueMsg* queue = UserQueue::instance().GetUserQueueMsgByBaseBuilding(building);
  // No queue and a queue in state DIE both count as idle. A building that isn't idle therefore has
  // a queue, which is why it is used below without a null check.
  const bool isIdle = !queue || queue->GetState() == UserQueueMsg::QueueState::DIE;
  // An idle building at level 0 or at its highest level goes on to the function buttons instead.
  // There is no CloseSelf here, because the same panel is opened again and Show swaps the
  // building.
  if (isIdle && building->level >= 1 && building->level < CityManager::GetBuildingMaxLevelInExcel(type)) {
    return UIManager::Open(UIConst::buildingUpgradePanel, building);
  }
  CloseSelf();
  // A tip above the building already offers to finish it.
  if (!isIdle && (queue->IsShowFreeBtn() || queue->IsShowAllianceHelpBtn())) {
    BuildingTips* tip = building->UICompent ? building->UICompent->tipUI() : nullptr;
    if (SceneObject* offer = tip ? tip->Offer() : nullptr) GuidePanel::ShowGuid(offer, true);
    return;
  }
  if (building->UICompent) building->UICompent->ShowFuntionBtns();
}

// ---- what it brings

void BuildingUpgradePanel::ShowGains() {
  UiUtils::Clear(GridInfo->object);
  auto add = [this](const std::string& name, const std::string& value, const std::string& icon) {
    PrefabInfo->CopyTo(GridInfo->object, name, value, icon);
  };
  for (auto [id, now] : curData->EffectBuff) {
    const int next = nextData->EffectBuff.ValueOr(id, now);
    if (next == now) continue;
    UserBuff::Content content = UserBuff::GetBuffContent(id, now, next, "DED3C0", "76EB42", true);
    add(content.name, content.value, content.icon);
  }
  const std::vector<int> output = NumberList(curData->Output), more = NumberList(nextData->Output);
  // Read as a resource type and two amounts. Both levels need exactly three numbers; an empty or
  // shorter list adds no rows, and indexing it would run past its end.
  if (output.size() == 3 && more.size() == 3) {
    const std::string name = RewardIds::GetResourceNameByType(output[0]),
                      icon = RewardIds::GetResourceIconByType(output[0]);
    add(Text::Format(Language::GetLang("buildingUpgrade_6"), name), Grown(output[1], more[1]), icon);
    add(Text::Format(Language::GetLang("buildingUpgrade_7"), name), Grown(output[2], more[2]), icon);
  }
  add(Language::GetLang("buildingUpgrade_5"), Grown(curData->FightValue, nextData->FightValue), "icon_power");
  if (auto* army = CityManager::GetBuildingUnlockArmyName(*nextData)) {
    add(Language::GetLang("infoList_2"), Language::GetLang(army->Name), ModelSprites::Of(army->Icon));
  }
  GridInfo->Reposition();
}

// ---- the two ways

void BuildingUpgradePanel::ShowPrices() {
  needTime = CityManager::GetBuildTime(*nextData);
  LabTime->SetText(TimeUtils::GetDDHHMMSS(needTime));
  const int64_t freeTime = Parameters::Int("BuildingFreeTime", 0) +
                           UserBuff::instance().GetBuffValue(BuffDef::Buff_FREE_TIME).GetValue();
  const int64_t resources =
      GoldPrices::CalcResource2Gold(CityManager::GetBuildingCostResource(nextData->CostResource), 1);
  const int64_t items = GoldPrices::CalcSurplusItemGold(nextData->CostItem, 1);
  // A negative part can't be bought and has to be caught before adding: -1 for the items plus 50
  // for the resources would pass as a price of 49. Free time comes off first, so 900 seconds with
  // 300 free are priced as 600.
  costGold =
      resources < 0 || items < 0 ? -1 : resources + items + GoldPrices::CalcTime2Gold(needTime - freeTime);
  LabCost->SetText(costGold < 0    ? "-"
                   : costGold == 0 ? Language::GetLang("buildingUpgrade_4")
                                   : NumberUtils::GetNumberFormatComma(costGold));
  if (SceneObject* coin = GameUtils::GetTranformChildByName(BtnInstant->object, "icon")) {
    coin->SetActive(costGold != 0);
  }
  BtnInstant->object->SetActive(!IsRuin());
  // The instant way needs the buildings and a price, the builder's way the buildings alone. Short
  // resources don't disable that one, since UpgrageBuild hands the costs to SpendResourceAndItem.
  BtnInstant->SetUsable(canUpgrade && costGold >= 0);
  BtnUpgrade->object->InChildren<Label>()->SetText(
      Language::GetLang(IsRuin() ? "wall_repair" : "common.upgrade"));
  BtnUpgrade->SetUsable(canUpgrade);
}

void BuildingUpgradePanel::BtnUpgradeClick() {
  // Callbacks chain the steps: a builder for needTime seconds, then the shield warning, then the
  // costs. Without a builder the chain ends before UpgrageBuild.
  UserQueue::instance().UseBuildingQueue(
      [this](bool hasBuilder) {
        if (hasBuilder)
          WarnOfShield([panel = Ref<BuildingUpgradePanel>(this)] { panel ? panel->UpgrageBuild() : void(); });
      },
      needTime, data, 0);
}

void BuildingUpgradePanel::UpgrageBuild() {
  if (!data || !nextData) return;
  const sintint resources = CityManager::GetBuildingCostResource(nextData->CostResource);
  GoldPrices::SpendResourceAndItem(
      [panel = Ref<BuildingUpgradePanel>(this), id = data->id] {
        if (panel && panel->IsRuin()) {
          CityManager::instance().BuildingRestoreRequest(id);
          return panel->CloseSelf();
        }
        CityManager::instance().BuildingUpgradeRequest(id, false,
                                                       {panel.Get(), [panel] { panel->CloseSelf(); }});
      },
      &resources, &nextData->CostItem);
}

void BuildingUpgradePanel::BtnInstantClick() {
  WarnOfShield([panel = Ref<BuildingUpgradePanel>(this)] { panel ? panel->UpgradeIm() : void(); });
}

// No builder is needed. The panel stays and goes on with the level after it.
void BuildingUpgradePanel::UpgradeIm() {
  // costGold is read after the warning, so the price of the latest refresh applies. 0 sends the
  // request without going through SpendGold.
  if (!data || costGold < 0) return;
  auto upgrade = [id = data->id] { CityManager::instance().BuildingUpgradeRequest(id, true); };
  costGold == 0 ? upgrade() : GoldPrices::SpendGold(upgrade, costGold);
}

void BuildingUpgradePanel::WarnOfShield(Action action) {
  constexpr int kIsShielded = 31;
  // With the parameter at 6, last is 5: the warning belongs to the castle's step from 5 to 6. In
  // other cases the action runs at once.
  const int last = Parameters::Int("ShieldCancelLevel", 6) - 1;
  const bool endsShield = curData && curData->BuildingType == BuildingType::CASTLE &&
                          curData->Level == last && RoleData::GetValue(kIsShielded) == 1;
  if (!endsShield) return action();
  ConfirmPanel::OpenConfirmPanel(std::move(action), Language::GetLang("corfirm_1"),
                                 Language::GetLang("update_defenderConfirm"));
}
