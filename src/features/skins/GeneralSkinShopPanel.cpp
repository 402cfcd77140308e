/*
 * Lists the skins of one group and offers for each the way to get it that its state allows. Show
 * fills the grid, and each entry then redraws itself whenever the skin state message arrives. The
 * two purchase handlers read the table row again instead of relying on what was drawn. Requests
 * for skins go out through UserSkin, so an entry changes only after the server's answer has
 * updated the copies there.
 */
#include "features/skins/GeneralSkinShopPanel.h"

#include "core/GameUtils.h"
#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/shop/store/UserPurchase.h"
#include "features/shop/store/pages/PurchaseRecommend.h"
#include "features/skins/UserSkin.h"
#include "player/GoldPrices.h"
#include "player/SwitchServerData.h"
#include "proto/ConfigMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GeneralSkinShopPanelItem)
REGISTER_COMPONENT(GeneralSkinShopPanel)

namespace {

// Compared by number with the Condition column, so the order has to stay: 0, 1, 2.
enum Condition { NotForSale, ForResource, InPack };

struct Price {
  int resource = 0;
  int64_t amount = 0;
};

// Reads Param as "resource,amount": "3,500" gives resource 3 and amount 500. Without a comma, or
// when a part doesn't parse, there is no price.
std::optional<Price> PriceOf(const ConfPlayerSkin::Item& skin) {
  const size_t comma = skin.Param.find(',');
  if (comma == skin.Param.npos) return std::nullopt;
  auto resource = Text::Parse<int>(skin.Param.substr(0, comma));
  auto amount = Text::Parse<int64_t>(skin.Param.substr(comma + 1));
  if (!resource || !amount) return std::nullopt;
  return Price{*resource, *amount};
}

// None while it isn't on offer.
std::shared_ptr<const pb::ExchangeMsg> PackOf(const ConfPlayerSkin::Item& skin) {
  // For a pack, Param is the bare id of the pack; one that doesn't parse is looked up as 0.
  return UserPurchase::instance().Find(Text::Parse<int>(skin.Param).value_or(0));
}

}  // namespace

void GeneralSkinShopPanelItem::Init(int newSkin) {
  skinId = newSkin;
  Refresher::On(this, {MsgDef::MSG_SKIN_STATE_UPDATE}, &GeneralSkinShopPanelItem::RefreshUI);
  RefreshUI();
}

void GeneralSkinShopPanelItem::RefreshUI() {
  const ConfPlayerSkin::Item* skin = ConfigLoader::Row<ConfPlayerSkin>(skinId);
  auto* group = UserSkin::GetSkinGroupExcel(skinId);
  if (!skin || !group) return;
  UserSkin& skins = UserSkin::instance();
  ItemCommon->InitItem(skinId, -1);
  LabName->SetText(Language::GetLang(skin->Name));
  LabDes->SetText(Language::GetLang(skin->Desc));

  const UserSkin::State state = skins.GetSkinState(static_cast<UserSkin::Type>(group->Type), skinId);
  const bool isOffered = state == UserSkin::NotOwned, isPack = isOffered && skin->Condition == InPack;
  const bool hasPack = isPack && PackOf(*skin);
  BtnActive->SetActive(state == UserSkin::Waiting);
  LabHave->SetActive(state == UserSkin::Waiting);
  LabHave->SetText(Text::Format(Language::GetLang("bag_tip_haved_1"),
                                NumberUtils::GetNumberFormatComma(skins.GetSkinCount(skinId))));
  BtnRecharge->SetActive(hasPack);
  // A pack skin whose pack can't be found is shown as not for sale, so that the entry isn't left
  // without a button or a note.
  TypeNoSell->SetActive((isOffered && skin->Condition == NotForSale) || (isPack && !hasPack));
  BtnRes->SetActive(isOffered && skin->Condition == ForResource);
  // Param holds a price only for skins sold for a resource, so it must not be parsed as one for
  // the others.
  if (!BtnRes->object->IsActiveSelf()) return;
  const std::optional<Price> price = PriceOf(*skin);
  // A price in another resource is still shown, but can't be used; Buy keeps to the same rule.
  BtnRes->SetUsable(price && price->resource == RewardIds::GOLD);
  if (!price) return Log::Error(Concat("皮肤购买参数错误", skinId));
  GameUtils::GetTranformChildByName(BtnRes->object, "icon")
      ->Get<Image>()
      ->SetSprite(RewardIds::GetResourceIconByType(price->resource));
  ResNum->SetText(NumberUtils::GetNumberFormatComma(price->amount));
}

void GeneralSkinShopPanelItem::Buy() {
  const ConfPlayerSkin::Item* skin = ConfigLoader::Row<ConfPlayerSkin>(skinId);
  const std::optional<Price> price = skin ? PriceOf(*skin) : std::nullopt;
  if (!price || price->resource != RewardIds::GOLD) return;
  // The callback holds a copy of the id and not the entry, so it doesn't need the entry to exist
  // when it runs.
  GoldPrices::SpendGold([id = skinId] { UserSkin::instance().BuySkinByResourceRequest(id); }, price->amount);
}

void GeneralSkinShopPanelItem::OpenPack() {
  constexpr int kPurchases = 12;
  const ConfPlayerSkin::Item* skin = ConfigLoader::Row<ConfPlayerSkin>(skinId);
  auto pack = skin ? PackOf(*skin) : nullptr;
  // The pack may have gone since the entry was drawn, so it is looked up again.
  if (!pack || !SwitchServerData::instance().GetSwitchBool(kPurchases)) return;
  UIManager::Open(RecommendedPack{pack->id()});
}

void GeneralSkinShopPanelItem::Activate() {
  UserSkin::instance().ActivateAndTakeOnRequest(skinId);
}

void GeneralSkinShopPanel::Show(const SkinsOfGroup& wanted) {
  auto* group = ConfigLoader::Row<ConfPlayerSkinGroup>(wanted.group);
  if (!group) return CloseSelf();
  Popup->SetTitle(Language::GetLang(group->Name));
  Grid->Clear();
  for (int skinId : UserSkin::GetSkinListByGroupId(wanted.group))
    Grid->AddItem<GeneralSkinShopPanelItem>(false)->Init(skinId);
  Grid->Reposition();
}
