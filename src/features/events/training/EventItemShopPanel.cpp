/*
 * Sells the goods of the daily trainings and adds the button that leads there from the store. On
 * showing, the panel asks for progress and purchases but draws at once from what
 * DailyChallengeManage knows; the two update messages draw it again. RefreshData turns config rows
 * into goods with what is left to buy and the reason for a lock, and Order sends a purchase and
 * has the manager count it.
 */
#include "features/events/training/EventItemShopPanel.h"

#include <algorithm>

#include "city/ring/RingButtons.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/MissionTables.h"
#include "data/tables/ShopTables.h"
#include "engine/text/Text.h"
#include "features/events/training/DailyChallengeManage.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/Rewards.h"
#include "ui/UIConst.h"

REGISTER_COMPONENT(EventItemShopPanel)

namespace {

using Row = ConfShopDailyTrain::Item;

const RingButtons button{{.name = "BtnShop_Daily",
                          .icon = "training",
                          .caption = "dailyChallengeShopButton",
                          .isOffered =
                              [](const RingState& state) {
                                return state.Is(BuildingType::STORE) && DailyChallengeManage::IsDailyOpen();
                              },
                          .panel = &UIConst::eventItemShopPanel}};

// Gives the reason why a good is locked, or an empty text if it isn't. Unknown progress counts as
// unlocked. With Param 30, progress 29 locks and 30 opens.
std::string LockOf(const Row& row) {
  const std::optional<int> progress = DailyChallengeManage::instance().Progress(row.Limit);
  if (!progress || *progress >= row.Param) return "";
  if (row.Limit == 0) return Text::Format(Language::GetLang("dailyChallengeShopDesTotal"), row.Param);
  std::string name;
  for (const ConfDailyTrain::Item& training : ConfigLoader::Get<ConfDailyTrain>().dict) {
    // The first row of this type gives the name; later ones are passed over.
    if (training.Type == row.Limit && name.empty()) name = Language::GetLang(training.Name);
  }
  return Text::Format(Language::GetLang("dailyChallengeShopDesCur"), name, row.Param);
}

}  // namespace

void EventItemShopPanel::OnCreate() {
  ShopPanel::OnCreate();
  RefreshOn({MsgDef::DAILY_TRAIN_SHOPRECORD_UPDATE, MsgDef::DAILY_TRAIN_INFO_UPDATE},
            &EventItemShopPanel::RefreshData);
}

void EventItemShopPanel::OnShow(const Args&) {
  DailyChallengeManage::instance().Daily_GetInfo();
  DailyChallengeManage::instance().Daily_GetShopRecord();
  RefreshData();
  // Done here and not in RefreshData, so that an update doesn't send a scrolling player back to
  // the top.
  goodsGrid->ResetToBegin();
}

void EventItemShopPanel::RefreshData() {
  std::vector<const Row*> rows;
  for (const Row& row : ConfigLoader::Get<ConfShopDailyTrain>().dict) {
    if (row.Type == 1) rows.push_back(&row);
  }
  // Rows of equal Order stay as they stand in the table.
  std::ranges::stable_sort(rows, {}, &Row::Order);
  goods.clear();
  for (const Row* row : rows) {
    ShopGood& good = goods.emplace_back(*row);
    good.most = DailyChallengeManage::instance().ShopRecord.Left(*row);
    good.limit = Text::Format(Language::GetLang("vipshop_buynum"), good.most);
    good.lock = LockOf(*row);
  }
  goodsGrid->RefreshData();
}

void EventItemShopPanel::SecUpdate() {
  DailyChallengeManage& training = DailyChallengeManage::instance();
  if (ShowRenewal(training.ShopRecord.nextRefresh)) training.Daily_GetShopRecord();
}

void EventItemShopPanel::Order(int id, int count) {
  DailyChallengeManage& training = DailyChallengeManage::instance();
  pb::ItemSpecMsg request;
  request.set_itemid(id);
  request.set_itemcount(count);
  // Asked in the manager's name, and the answer uses nothing of this panel, so it doesn't matter
  // if the panel has been closed by then.
  Ask(&training, ProtoDef::DailyTrainShopBuy, request, [&training, id, count](const auto& goods) {
    TellBought();
    Rewards::ShowRewardMsg(goods);
    training.CountPurchase(id, count);
  });
}
