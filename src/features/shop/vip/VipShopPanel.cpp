/*
 * Fills the VIP shop from the goods table, the player's VIP level and the record of what he has
 * bought. RefreshData rebuilds the whole list on opening and whenever the record or the player's
 * data changes. For each good it sets the number left and, if the level is too low, a lock text
 * that IsRefused later tests. A purchase goes out through Order and is then counted in the record,
 * from which the numbers left are taken.
 */
#include "features/shop/vip/VipShopPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/ShopTables.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "features/shop/QuickShopPanel.h"
#include "features/shop/vip/VipShopRecord.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(VipShopPanel)

void VipShopPanel::OnCreate() {
  ShopPanel::OnCreate();
  RefreshOn({MsgDef::MSG_VIPSHOPRECORD_UPDATE, MsgDef::MSG_USERGENERAL_UPDATE}, &VipShopPanel::RefreshData);
}

void VipShopPanel::OnShow(const Args&) {
  if (!UserGeneral::IsVipOpen()) return CloseSelf();
  // A time of 0 means that no record is there yet, so it is asked for. The goods are drawn at once
  // all the same, and the record's update message draws them again.
  if (VipShopRecord::instance().Record.nextRefresh == 0) VipShopRecord::instance().GetVipShopRecord();
  RefreshData();
  // Done on opening but not in RefreshData, so that an update keeps the player's place in the
  // list.
  goodsGrid->ResetToBegin();
}

void VipShopPanel::RefreshData() {
  ShowLevel();
  const int level = UserGeneral::instance().UserGeneralMsg().viplevel();
  goods.clear();
  for (const ConfShopVip::Item& row : ConfigLoader::Get<ConfShopVip>().dict) {
    // The reference holds until the next emplace_back, which may move the goods.
    ShopGood& good = goods.emplace_back(row);
    good.most = VipShopRecord::instance().Record.Left(row);
    good.limit =
        Text::Format(Language::GetLang("vipshop_limit"), NumberUtils::GetNumberFormatComma(good.most));
    // The text doubles as the mark of a locked good: empty means that the level suffices. At level
    // 5, a good with an Unlock of 6 gets it.
    if (level < row.Unlock) good.lock = Text::Format(Language::GetLang("vipshop_unlock"), row.Unlock);
    good.discount = Concat('-', row.Discount, '%');
    good.discountBadge = row.VipDiscount;
  }
  goodsGrid->RefreshData();
}

void VipShopPanel::ShowLevel() {
  const UserGeneral& lord = UserGeneral::instance();
  const pb::UserGeneralMsg& vip = lord.UserGeneralMsg();
  curVipLevelContnet->SetText(Text::Format(Language::GetLang("vipshop_curlevel"), vip.viplevel()));
  const bool canRise = lord.CanUpVipLevel();
  canUpGa->SetActive(canRise);
  maxLevelGa->SetActive(!canRise);
  auto* row = ConfigLoader::Row<ConfVip>(vip.viplevel());
  // A level without a row wants 0 points.
  const int64_t wanted = row ? row->Exp : 0, points = vip.vippoints();
  const bool isActive = lord.IsVipActive();
  btnLabel->SetText(Language::GetLang(isActive ? "vipshop_up_btn" : "vipshop_active_btn"));
  nextVipLevelContnet->SetText(
      isActive ? Text::Format(Language::GetLang("vipshop_nextlevel"), vip.viplevel() + 1,
                              NumberUtils::GetNumberFormatComma(std::max<int64_t>(wanted - points, 0)))
               : Language::GetLang("vipshop_active"));
  vipPointSlider->SetPart(points, wanted);
  vipPointProcess->SetText(PartOf(points, wanted));
}

void VipShopPanel::SecUpdate() {
  VipShopRecord& record = VipShopRecord::instance();
  // The record is asked for again when ShowRenewal returns true for its renewal time.
  if (ShowRenewal(record.Record.nextRefresh)) record.GetVipShopRecord();
}

bool VipShopPanel::IsRefused(const ShopGood& good) const {
  // The missing VIP time is told first, even if the level is too low as well. True means that the
  // player has already been told why.
  if (!UserGeneral::instance().IsVipActive()) {
    UIManager::Tell("vipshop_active");
  } else if (!good.lock.empty()) {
    UIManager::ShowLog(good.lock);
  } else {
    return false;
  }
  return true;
}

void VipShopPanel::Order(int id, int count) {
  pb::BuildingReqMsg request;
  request.mutable_item1()->set_itemid(id);
  request.mutable_item1()->set_itemcount(count);
  // The callback copies id and count, as the parameters are gone once Order has returned. Counting
  // the purchase there keeps the number left from dropping before the request is made.
  Ask(&VipShopRecord::instance(), ProtoDef::C2S_VIPSHOP_BUY, request, [id, count] {
    TellBought();
    VipShopRecord::instance().CountPurchase(id, count);
  });
}

void VipShopPanel::OpenVipPointShop() {
  // The same choice as for the button's caption in ShowLevel: points for a running VIP, time for
  // one that isn't.
  const bool isActive = UserGeneral::instance().IsVipActive();
  QuickShop::OpenForVip(isActive ? QuickShop::VIPPOINT : QuickShop::VIPTIME);
}
