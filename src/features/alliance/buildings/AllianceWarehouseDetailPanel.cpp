/*
 * Runs the alliance's warehouse panel in three modes: viewing what members have stored, storing
 * goods and fetching them. Show sets up the visible parts for the mode and sends the matching
 * request; OnMembers and OnStored take the answers and ignore those that don't fit the mode. When
 * storing or fetching, sliders count in steps of kStep, and each change passes through OnChanged,
 * which also enforces the limits when storing. OnBtnClick packs the slider values into an order
 * and opens the confirmation panel, which sends the march. In the view, rows can be folded open
 * and the building dismantled.
 */
#include "features/alliance/buildings/AllianceWarehouseDetailPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/buildings/AllianceWarehouseConfirmPanel.h"
#include "player/RoleData.h"
#include "player/UserResource.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanelTwoBtn.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/errands/MarchWay.h"
#include "world/panels/monsters/FigureView.h"

REGISTER_COMPONENT(AllianceWarehouseGridItem)
REGISTER_COMPONENT(AllianceWarehouseDetailPanel)

namespace {

constexpr int64_t kStep = WarehouseGoods::kStep;
constexpr auto Short = NumberUtils::GetNumberFormatKMBT;

// Counters of load that the server keeps.
int64_t StoredInAll() {
  return RoleData::GetValue(35);
}
int64_t StoredToday() {
  return DayCount::GetValue(20);
}

struct Limits {
  int64_t daily = 0, total = 0;
};
// These limits set how far the sliders may go. Without a row for the alliance's level both are
// zero, so nothing can be stored.
Limits LimitsToStore() {
  auto* row = ConfigLoader::Row<ConfAllianceLevel>(NewAllianceManager::instance().AllianceLevel);
  return row ? Limits{row->WarehouseDaliy, row->WarehouseTotal} : Limits{};
}
// The figures for the labels come from a table of their own, searched by level; if several rows
// match, the last one counts.
Limits LimitsToShow() {
  Limits limits;
  for (const ConfAllianceWarehouseContent::Item& row :
       ConfigLoader::Get<ConfAllianceWarehouseContent>().dict) {
    if (row.AllianceLevel == NewAllianceManager::instance().AllianceLevel) {
      limits = {row.WarehouseDaliy, row.WarehouseTotal};
    }
  }
  return limits;
}

}  // namespace

// ---- a member

void AllianceWarehouseGridItem::Show(const WarehouseUIItem& row) {
  const pb::WareHouseInfoPlayer& player = *row.player;
  constexpr int kGap = 8;
  // The background is a little shorter than the row, which leaves a gap to the next: a row of 100
  // gets a background of 92.
  back->SetHeight(row.Height - kGap);
  photo->Init(player.player());
  nameLabel->SetText(player.player().name());
  numLabel->SetText(Text::Format(Language::GetLang("alliance_warehouse_9"),
                                 Short(WarehouseGoods::WeightOf(player.storeinfo()))));
  arrow->Child("icon")->Get<Image>()->SetSprite(row.isPull ? "arrow_up" : "arrow_down");
  detail->SetActive(row.isPull);
  for (size_t i = 0; i < amounts.size(); ++i) {
    amounts[i]->SetText(Short(WarehouseGoods::AmountOf(player.storeinfo(), i)));
  }
}

void AllianceWarehouseGridItem::OnPullBtnClick() {
  // The row only reports its index. The panel owns the list and changes the state there, so it
  // survives the row being shown again.
  if (auto* panel = handleUI<AllianceWarehouseDetailPanel>()) panel->Pull(m_index);
}

// ---- the panel

void AllianceWarehouseDetailPanel::OnCreate() {
  Listen(MsgDef::MSG_WAREHOUSE_FETCH, &AllianceWarehouseDetailPanel::OnStored);
  Listen(MsgDef::MSG_WAREHOUSE_INFO_LIST, &AllianceWarehouseDetailPanel::OnMembers);
}

void AllianceWarehouseDetailPanel::Show(const AllianceWarehouse& warehouse) {
  state = warehouse.mode;
  gridInfo = warehouse.tile;
  if (!gridInfo.pointMsg) return CloseSelf();
  picture->Show("depot_3");
  // Must be read before SaveInit, which divides by these loads, and before the labels below that
  // show them.
  loads = WarehouseGoods::Loads();
  // What was stored for an earlier showing is forgotten, so the labels start from "0" until the
  // server answers.
  stored = nullptr;
  for (SceneObject* area : {leftDetailState, rightDetailState}) area->SetActive(state == View);
  for (SceneObject* area : {leftResState, rightResState}) area->SetActive(state == Fetch || state == Store);
  for (Label* label : {dailyLabel, totalLabel}) label->SetActive(state == Store);
  nothingLabel->SetActive(false);
  for (size_t i = 0; i < sliders.size(); ++i) {
    sliders[i]->icon->SetSprite(RewardIds::GetResourceIconByType(WarehouseGoods::kKinds[i].id));
    sliders[i]->multipleLabel->SetText(Text::Format(Language::GetLang("alliance_warehouse_load"),
                                                    Language::GetLang(WarehouseGoods::kKinds[i].name),
                                                    loads[i]));
  }
  if (state == Store || state == Fetch) {
    // Emptied first, as the travel time is only written when the measured way arrives in the
    // callback.
    timeLabel->SetText("");
    MarchWay::Measure(gridInfo,
                      {this, [this](const MarchWay& way) {
                         timeLabel->SetText(TimeUtils::GetDDHHMMSS(way.Seconds("MarchSpeedTransport")));
                       }});
  }
  if (state == Store) {
    SaveInit();
  } else if (state == Fetch) {
    FetchInit();
  } else if (state == View) {
    desLabel->SetText(Language::GetLang("alliance_warehouse_12"));
    btnDismantle->SetUsable(NewAllianceManager::instance().IsR6());
    warehouseList.clear();
    memberLabel->SetText("0");
    resTotalLabel->SetText("0");
    // The grid is given the address of warehouseList. Later changes therefore refill this same
    // vector and call RefreshData.
    grid->CreateScrollView<AllianceWarehouseGridItem>(&warehouseList);
    WorldMap::instance().SendGetWarehouseInfoList();
  }
}

// ---- storing and fetching

void AllianceWarehouseDetailPanel::SaveInit() {
  desLabel->SetText(Language::GetLang("alliance_warehouse_3"));
  btnLabel->SetText(Language::GetLang("alliance_warehouse_1"));
  const Limits limits = LimitsToStore();
  // The room left, in steps of load, is the tighter of the two limits. With a step of 1000, 60000
  // left in total and 4500 left today give 4.
  max = std::min((limits.total - StoredInAll()) / kStep, (limits.daily - StoredToday()) / kStep);
  for (size_t i = 0; i < sliders.size(); ++i) {
    const int64_t owned = UserResource::instance().GetResourceByType(WarehouseGoods::kKinds[i].id);
    // Each slider is bounded by the room as if it were used alone, and by what the player owns.
    // With room for 60, a load of 4 and 12300 owned at a step of 1000, that is the smaller of 15
    // and 12. The sum over all sliders is checked later in KeepWithin. A load of zero gives no
    // range instead of a division by zero.
    InitSlider(i, std::min(loads[i] > 0 ? max / loads[i] : 0, owned / kStep), 0);
  }
  WorldMap::instance().SendGetWarehouseFetch();
}

void AllianceWarehouseDetailPanel::FetchInit() {
  desLabel->SetText(Language::GetLang("alliance_warehouse_2"));
  btnLabel->SetText(Language::GetLang("alliance_warehouse_8"));
  // The ranges stay empty until OnStored knows how much there is to fetch.
  for (size_t i = 0; i < sliders.size(); ++i) InitSlider(i, 0, 0);
  WorldMap::instance().SendGetWarehouseFetch();
}

void AllianceWarehouseDetailPanel::InitSlider(size_t kind, int64_t most, int64_t value) {
  // A kind that isn't open yet keeps its slider, but with a range of zero.
  const bool isOpen = WarehouseGoods::IsOpen(kind);
  sliders[kind]->Init(isOpen ? most : 0, isOpen ? value : 0,
                      [this, kind](int64_t chosen) { OnChanged(kind, chosen); });
}

int64_t AllianceWarehouseDetailPanel::Choice() const {
  int64_t load = 0;
  // Value times load, still in steps; ShowLimits multiplies by kStep to compare with the server's
  // counters.
  for (size_t i = 0; i < sliders.size(); ++i) load += sliders[i]->Value() * loads[i];
  return load;
}

void AllianceWarehouseDetailPanel::OnChanged(size_t kind, int64_t value) {
  const std::string amount = stored ? Short(WarehouseGoods::AmountOf(*stored, kind)) : "0";
  // The change is only shown when something is chosen: red with a minus for fetching, green with a
  // plus for storing.
  const char* format = value <= 0 ? "{0}" : state == Fetch ? "{0}[FF0000]-{1}[-]" : "{0}[76EB42]+{1}[-]";
  sliders[kind]->storedLabel->SetText(Text::Format(format, amount, Short(value * kStep)));
  if (state == Store) KeepWithin(kind);
}

// What doesn't fit any more is taken off the resource that was changed.
void AllianceWarehouseDetailPanel::KeepWithin(size_t kind) {
  ShowLimits();
  const int64_t load = loads[kind], value = sliders[kind]->Value(), others = Choice() - value * load;
  // An example: with max 60, 50 taken by the others, a load of 4 and a value of 5, the sum is 70.
  // The value is cut to (60 - 50) / 4 = 2, which makes 58. SetValue leads back into OnChanged, and
  // that ends because the new value fits or is zero.
  if (value > 0 && others + value * load > max) {
    sliders[kind]->SetValue(load > 0 ? std::max<int64_t>((max - others) / load, 0) : 0);  // which comes back
  }
}

void AllianceWarehouseDetailPanel::ShowLimits() {
  const Limits limits = LimitsToShow();
  const int64_t chosen = Choice() * kStep;
  auto show = [](Label* label, const char* key, int64_t load, int64_t most) {
    label->SetText(Text::Format(Language::GetLang(key), Concat(Short(load), "/", Short(most))));
  };
  // The current choice is added to both counters, so the player sees where they would stand after
  // storing.
  show(dailyLabel, "alliance_warehouse_6", StoredToday() + chosen, limits.daily);
  show(totalLabel, "alliance_warehouse_7", StoredInAll() + chosen, limits.total);
}

void AllianceWarehouseDetailPanel::OnStored(const Message& message) {
  auto* reply = MsgDef::MSG_WAREHOUSE_FETCH.In(message);
  if (!reply || state == View) return;
  stored = std::make_shared<pb::RewardMsg>(reply->storeinfo());
  for (size_t i = 0; i < sliders.size(); ++i) {
    // Only whole steps can be fetched: of 7600 with a step of 1000 the slider offers 7.
    const int64_t whole = WarehouseGoods::AmountOf(*stored, i) / kStep;
    if (state == Fetch) {
      // Fetching starts with everything chosen. When storing, the range is known already, so only
      // the labels are written anew and the player's choice is kept.
      InitSlider(i, whole, whole);
    } else {
      OnChanged(i, sliders[i]->Value());
    }
  }
}

void AllianceWarehouseDetailPanel::OnBtnClick() {
  if (std::ranges::all_of(sliders, [](WarehouseSlider* slider) { return slider->Value() == 0; })) {
    return UIManager::Tell("alliance_warehouse_14");
  }
  if (WorldMapMarch::instance().CheckMarchCount()) return;
  AllianceWarehouseOrder order{.isStored = state == AllianceWarehouse::Store, .tile = gridInfo};
  // Values are passed on in steps, not in single goods; the confirmation panel multiplies them.
  // There must be a slider for each entry of goods.
  for (size_t i = 0; i < order.goods.size(); ++i) order.goods[i] = static_cast<int>(sliders[i]->Value());
  UIManager::Open(std::move(order));
}

// ---- what the members have there

void AllianceWarehouseDetailPanel::OnMembers(const Message& message) {
  auto* reply = MsgDef::MSG_WAREHOUSE_INFO_LIST.In(message);
  if (!reply || state != View) return;
  warehouseList.clear();
  int64_t load = 0;
  for (const pb::WareHouseInfoPlayer& player : reply->players()) {
    WarehouseUIItem& row = warehouseList.emplace_back();
    row.Height = WarehouseUIItem::kClosed;
    // Each row holds its own copy of the member's entry, not a pointer into the reply.
    row.player = std::make_shared<pb::WareHouseInfoPlayer>(player);
    load += WarehouseGoods::WeightOf(player.storeinfo());
  }
  nothingLabel->SetActive(warehouseList.empty());
  memberLabel->SetText(std::to_string(warehouseList.size()));
  resTotalLabel->SetText(Short(load));
  grid->RefreshData();
}

void AllianceWarehouseDetailPanel::Pull(int index) {
  // The index comes from a shown row, so it is checked against the list as it is now.
  if (index < 0 || index >= std::ssize(warehouseList)) return;
  WarehouseUIItem& row = warehouseList[static_cast<size_t>(index)];
  row.isPull = !row.isPull;
  // Height and isPull have to change together: the row draws its background from one and its
  // details from the other.
  row.Height = row.isPull ? WarehouseUIItem::kOpen : WarehouseUIItem::kClosed;
  grid->RefreshData();
}

void AllianceWarehouseDetailPanel::Dismantle() {
  auto close = [panel = Ref<AllianceWarehouseDetailPanel>(this)] {
    if (panel) panel->CloseSelf();
  };
  // The place is copied now, and close tests its Ref, so neither callback needs the panel to be
  // still open.
  auto dismantle = [close, place = gridInfo.pointMsg->point()] {
    WorldMap::instance().SendAllianceBuildDis(place.x(), place.y());
    close();
  };
  ConfirmPanelTwoBtn::OpenConfirmPanelTwoBtn(
      dismantle, close, Language::GetLang("corfirm_1"), Language::GetLang("alliance_warehouse_13"),
      Language::GetLang("button_confirm"), Language::GetLang("button_cancel"));
}
