/*
 * Lets the player load goods for an ally and send them as a trade march to the clicked tile. Show
 * takes capacity, tax and weights from the buffs and parameters, then builds one row with a bar
 * for each kind of goods that both castles allow. A changed bar goes through UpdateLoadNum, which
 * holds the weighed sum within the capacity and ends in ShowLoad; that also runs once the march
 * has been measured. One index stands for the same goods in kGoods, weights, amounts and
 * transportList.
 */
#include "world/panels/errands/WorldMapResTransportPanel.h"

#include <algorithm>

#include "city/CityManager.h"
#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "player/UserBuff.h"
#include "player/UserResource.h"
#include "proto/CommonMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UiUtils.h"
#include "world/FieldLevels.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(WorldMapResTransportItem)
REGISTER_COMPONENT(WorldMapResTransportPanel)

namespace {

constexpr struct {
  int id;
  const char* sprite;
  int share;  // of the capacity, at most: one part in so many
} kGoods[] = {{1000001, "icon_res_food", 1},
              {1000002, "icon_res_wood", 1},
              {1000003, "icon_res_stone", 5},
              {1000004, "icon_res_ore", 20}};
// CountRows picks the entry, so there must be one more than there are goods: index 0 is for no row
// at all.
constexpr int kHeights[] = {435, 435, 435, 505, 576};  // of the panel, by the number of rows

}  // namespace

void WorldMapResTransportItem::Init(const std::string& spriteName, int id, int64_t max,
                                    std::function<void()> changed) {
  icon->SetSprite(spriteName);
  curItemId = id;
  // The new value is dropped here, since the panel reads it back with GetCurItemCount.
  bar->Init(0, max, 0, [changed = std::move(changed)](int64_t) { changed(); });
}

void WorldMapResTransportPanel::Show(const GridClickInfo& tile) {
  gridInfo = tile;
  // The way to an earlier tile must not give its time to this one until the new one is measured.
  way = {};
  MarchWay::Measure(gridInfo, {this, [this](const MarchWay& measured) {
                                 way = measured;
                                 ShowLoad();
                               }});

  const UserBuff& buffs = UserBuff::instance();
  capacity = buffs.GetBuffValue(BuffDef::Buff_TRADE_LOAD).GetValue();
  auto* tax = ConfigLoader::Row<ConfEffectBuff>(BuffDef::Buff_TRADE_TAX_RATE);
  tradeCostLabel->SetText(
      Text::Format(Language::GetLang("common_caption"), tax ? Language::GetLang(tax->Name) : "", ""));
  costLabel->SetText(Text::Format("{0}%", 100 * buffs.GetBuffValue(BuffDef::Buff_TRADE_TAX_RATE).GetRate()));

  weights = Parameters::Ints("ResLoad");
  // Load reads a weight for each row, so a short list is filled up with 1. UpdateLoadNum divides
  // by the weight, hence at least 1.
  weights.resize(std::size(kGoods), 1);
  for (int& weight : weights) weight = std::max(weight, 1);
  ListGoods();
}

// Both castles must be large enough.
int WorldMapResTransportPanel::CountRows() const {
  const int theirs = gridInfo.pointMsg ? gridInfo.pointMsg->level() : 0;
  const int lower = std::min(CityManager::instance().GetBuildingLevel(BuildingType::CASTLE), theirs);
  // ListGoods shows the first so many goods, so the castle levels they need must not fall along
  // kGoods.
  return static_cast<int>(
      std::ranges::count_if(kGoods, [=](auto& one) { return lower >= FieldLevels::CastleFor(one.id); }));
}

void WorldMapResTransportPanel::ListGoods() {
  const int rows = CountRows();
  bg->SetHeight(kHeights[rows]);
  UiUtils::Clear(grid);
  transportList.clear();
  for (int i = 0; i < std::ssize(amounts); ++i) {
    amounts[i]->object->Parent()->SetActive(i < rows);
    amounts[i]->SetText(
        NumberUtils::GetNumberFormatComma(UserResource::instance().GetResourceByType(kGoods[i].id)));
  }
  // All rows are in the list before the first Init, because a bar's report leads to Load, which
  // sums over the whole list.
  for (int i = 0; i < rows; ++i) {
    SceneObject* row = transportItem->object->Copy(grid);
    row->SetActive(true);
    transportList.push_back(row->Get<WorldMapResTransportItem>());
  }
  for (size_t i = 0; i < transportList.size(); ++i) {
    const auto& goods = kGoods[i];
    const int64_t owned = UserResource::instance().GetResourceByType(goods.id);
    // The limit counts units, not weight: with a capacity of 10000, stone ends at 2000 and ore at
    // 500, or at what is owned if that is less.
    transportList[i]->Init(goods.sprite, goods.id, std::clamp<int64_t>(owned, 0, capacity / goods.share),
                           [this, i] { UpdateLoadNum(i); });
  }
}

// ---- the load

int64_t WorldMapResTransportPanel::Load() const {
  int64_t load = 0;
  for (size_t i = 0; i < transportList.size(); ++i) load += transportList[i]->GetCurItemCount() * weights[i];
  return load;
}

// What doesn't fit any more is taken off the goods that were changed.
void WorldMapResTransportPanel::UpdateLoadNum(size_t changed) {
  WorldMapResTransportItem& row = *transportList[changed];
  const int64_t weight = weights[changed], count = row.GetCurItemCount();
  const int64_t others = Load() - count * weight;
  // With a capacity of 1000, others at 700 and a weight of 5, (1000 - 700) / 5 = 60 units fit, so
  // 80 become 60. The second pass finds 60 not above 60 and goes on to ShowLoad.
  const int64_t fitting = std::max<int64_t>((capacity - others) / weight, 0);
  if (count > fitting) return row.SetCount(fitting);  // which comes back here
  ShowLoad();
}

void WorldMapResTransportPanel::ShowLoad() {
  const int64_t load = Load();
  loadLabel->SetText(PartOf(load, capacity));
  transportBtn->SetUsable(load > 0);
  timeLabel->SetText(TimeUtils::GetDDHHMMSS(load > 0 ? way.Seconds("MarchSpeedTransport") : 0));
}

void WorldMapResTransportPanel::OnTransportClick() {
  if (WorldMapMarch::instance().CheckMarchCount()) return;
  pb::WorldMarchReq order;
  // The point's own coordinates go before those of the clicked tile, which serve where there is no
  // point.
  order.mutable_targetpoint()->set_x(gridInfo.pointMsg ? gridInfo.pointMsg->point().x() : gridInfo.x);
  order.mutable_targetpoint()->set_y(gridInfo.pointMsg ? gridInfo.pointMsg->point().y() : gridInfo.y);
  order.set_marchtype(pb::WorldMarchReq::ALLIANCE_TRADE);
  for (const WorldMapResTransportItem* row : transportList) {
    pb::ItemSpecMsg& goods = *order.mutable_reward()->add_itemlist();
    goods.set_itemid(row->GetCurItemId());
    goods.set_itemcount(static_cast<int>(row->GetCurItemCount()));
  }
  WorldMap::instance().SendReqMarch(order);
  CloseSelf();
}
