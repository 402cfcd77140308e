/*
 * Shows what is owned against what is needed and colours it by whether that is enough. Init stores
 * key and amount and draws; after that, update messages redraw through OnChanged, reading the
 * owned amount afresh each time. CostResItem deals with resources and opens the quick shop at a
 * tap. CostResItemMore also takes items and, when short, buys through MissingItem or GoldPrices.
 */
#include "player/widgets/CostResItem.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "engine/widgets/Collider.h"
#include "features/shop/QuickShopPanel.h"
#include "player/GoldPrices.h"
#include "player/MissingItem.h"
#include "player/UserResource.h"
#include "ui/WhileShown.h"

REGISTER_COMPONENT(CostResItem)
REGISTER_COMPONENT(CostResItemMore)

namespace {

using Kind = RewardIds::RewardType;

constexpr Color kEnough = Color::Rgb(0xEFE9DC), kMissing{1, 0, 0, 1}, kMissingSoft = Color::Rgb(0xE63333);

std::string Amounts(int64_t have, int64_t need) {
  return Concat(NumberUtils::GetNumberFormatKMBT(have), "/", NumberUtils::GetNumberFormatKMBT(need));
}

}  // namespace

void CostResItem::Init(int resKy, int curvalue) {
  resKey = resKy;
  curValue = curvalue;
  // A widget that is used again must not keep the multiple of its last cost.
  mMagnification = 1;
  icon->SetSprite(RewardIds::GetResourceIconByType(resKey));
  object->GetOrAdd<Collider>()->onClick.Add(this, &CostResItem::OnTapped);
  SetResColor();
}

void CostResItem::Init(int resKy, const std::string& curvalue) {
  // Text that isn't a number counts as a cost of 0.
  Init(resKy, Text::Parse<int>(curvalue).value_or(0));
}

void CostResItem::SetResMagnification(int magnification) {
  mMagnification = magnification;
  SetResColor();
}

int64_t CostResItem::Have() const {
  return UserResource::instance().GetResourceByType(resKey);
}

void CostResItem::SetResColor() {
  attCurvalue->SetText(Amounts(Have(), Need()));
  // With 500 a unit and a magnification of 3 the need is 1500, so 1200 owned shows red and exactly
  // 1500 doesn't.
  attCurvalue->SetColor(Have() < Need() ? kMissing : kEnough);
}

void CostResItem::OnTapped(Collider*) {
  // Passes on the whole need, not just the part that is lacking.
  if (Have() < Need()) QuickShop::OpenForResource(resKey, Need());
}

void CostResItem::OnCreate() {
  WhileShown::Listen(this, MsgDef::MSG_USERRESOURCE_UPDATE, &CostResItem::OnChanged);
}

void CostResItemMore::OnCreate() {
  // The key may be an item or a resource, and each has its own message.
  for (auto event : {MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_USERITEM_UPDATE}) {
    WhileShown::Listen(this, event, &CostResItemMore::OnChanged);
  }
}

bool CostResItemMore::Init(int resKy, int curvalue) {
  resKey = resKy;
  curValue = curvalue;
  RewardIds::SetIconByID(resKey, *icon);
  object->GetOrAdd<Collider>()->onClick.Add(this, &CostResItemMore::OnTapped);
  SetResColor();
  return !IsShort();
}

// Ids that are neither item nor resource count as 0 owned, so any positive cost of them is short.
int64_t CostResItemMore::CurHavedValue() const {
  Kind kind = RewardIds::GetRewardTypeByID(resKey);
  if (kind == Kind::ITEM) return UserResource::instance().GetItemAmout(resKey);
  return kind == Kind::RESOURCE ? UserResource::instance().GetResourceByType(resKey) : 0;
}

// A resource must be both shown and buyable for gold. Everything else needs an item row that
// MissingItem accepts, so an unknown id can't be bought.
bool CostResItemMore::CanBuy() const {
  if (RewardIds::GetRewardTypeByID(resKey) == Kind::RESOURCE) {
    return GoldPrices::IsShowResByType(resKey) && GoldPrices::CanBuyResource(resKey);
  }
  auto* item = UserResource::GetItemData(resKey);
  return item && MissingItem::CanBuy(*item);
}

void CostResItemMore::SetResColor() {
  bool isShort = IsShort();
  // The marks and the button are optional fields and may be null.
  if (yes) yes->SetActive(!isShort);
  if (no) no->SetActive(isShort);
  if (getmore) getmore->SetActive(isShort && CanBuy());
  attCurvalue->SetText(Amounts(CurHavedValue(), curValue));
  attCurvalue->SetColor(isShort ? kMissingSoft : kEnough);
}

void CostResItemMore::ClickToBuy() {
  // Checked again here because a tap anywhere on the widget arrives through OnTapped, even while
  // the button is hidden.
  if (!IsShort() || !CanBuy()) return;
  auto* item = UserResource::GetItemData(resKey);
  // Without an item row, CanBuy has let only a resource through, so the key can go to GoldPrices.
  item ? MissingItem::Buy(*item, curValue) : GoldPrices::BuyResource(resKey, curValue);
}
