/*
 * A panel with two tabs, goods for sale and pieces held. Choosing a tab activates its half and
 * calls that half's Init, which reads UserGirl afresh. The shop rebuilds its rows when the goods
 * are renewed, but after a purchase it only updates their buttons. A tap on a row's button goes
 * through a payment step that depends on the currency, and the purchase request is sent from
 * there.
 */
#include "features/companions/popups/GirlWardrobePanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/CoroutineTool.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "features/companions/UserGirl.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"
#include "ui/WhileShown.h"
#include "ui/lists/ShowFromStart.h"

REGISTER_COMPONENT(GirlWardrobePanel)
REGISTER_COMPONENT(GirlWardrobePanelPanel1)
REGISTER_COMPONENT(GirlWardrobePanelPanel1Item)
REGISTER_COMPONENT(GirlWardrobePanelPanel2)
REGISTER_COMPONENT(GirlWardrobePanelPanel2Item)

void GirlWardrobePanel::OnShow(const Args&) {
  Tabs->InitTab({{Language::GetLang("girl_panel_2")}, {Language::GetLang("girl_panel_3")}}, 0,
                [this](int tab) { ShowTab(tab); });
}

void GirlWardrobePanel::ShowTab(int tab) {
  Popup->SetTitle(Language::GetLang(tab == 0 ? "girl_panel_2" : "girl_panel_3"));
  Panel1->SetActive(tab == 0);
  Panel2->SetActive(tab == 1);
  if (tab == 0) {
    Panel1->Init();
  } else {
    Panel2->Init();
  }
}

// ---- the shop

void GirlWardrobePanelPanel1::OnCreate() {
  WhileShown::Listen(this, MsgDef::MSG_GIRL_SHOP_TIME_UPDATE, &GirlWardrobePanelPanel1::OnRenewed);
  WhileShown::Listen(this, Packet(ProtoDef::GIRL_SHOP_BUY), &GirlWardrobePanelPanel1::OnBought);
}

void GirlWardrobePanelPanel1::Init() {
  // Without goods the list below is drawn empty, and OnRenewed fills it once the update message
  // comes.
  if (UserGirl::instance().GetGirlShop().empty()) UserGirl::instance().GirlShopInfoRequest();
  RefreshList();
  // Fills the label now, whenever the timer set below first fires.
  SecUpdate();
  CoroutineTool::SecDoAction(object, [this] { SecUpdate(); });
}

void GirlWardrobePanelPanel1::RefreshList() {
  Grid->Clear();
  for (int good : UserGirl::instance().GetGirlShop()) {
    Grid->AddItem<GirlWardrobePanelPanel1Item>(false)->Init(good);
  }
  ShowFromStart(*Grid);
}

void GirlWardrobePanelPanel1::OnRenewed(const Message&) {
  RefreshList();
  SecUpdate();
}

// What is sold keeps its place: another good there would take the next tap.
void GirlWardrobePanelPanel1::OnBought(const Message&) {
  for (auto* good : Grid->object->AllInChildren<GirlWardrobePanelPanel1Item>()) good->ShowSold();
}

void GirlWardrobePanelPanel1::SecUpdate() {
  LabTime->SetText("[E8C48A]" +
                   Text::Format(Language::GetLang("girl_panel_28"),
                                Concat("[AEE75C]", UserGirl::instance().GetGirlShopTIme(), "[-]")));
}

void GirlWardrobePanelPanel1Item::Init(int newShopId) {
  shopId = newShopId;
  // Cleared before the early return, so that a row used again can't charge the price of its last
  // good.
  costType = costValue = 0;
  auto* row = ConfigLoader::Row<ConfBeautyShop>(shopId);
  if (!row) return;
  ItemCommon->InitItem(row->ItemID, -1);
  LabName->SetText(RewardIds::GetCommonItemName(row->ItemID));
  // The quality is read from the icon, so InitItem has to come first.
  LabName->SetColor(RewardIds::GetItemColorByQuality(ItemCommon->GetQuality()));
  // A price is a pair of type and amount: {3, 200} means 200 of type 3. With another number of
  // entries both stay 0.
  if (const std::vector<int> cost = NumberList(row->Cost); cost.size() == 2) {
    costType = cost[0];
    costValue = cost[1];
  }
  IconCost->SetSprite(RewardIds::GetResourceIconByType(costType));
  LabCost->SetText(NumberUtils::GetNumberFormatComma(costValue));
  ShowSold();
}

void GirlWardrobePanelPanel1Item::ShowSold() {
  // A good counts as sold once its id is no longer in UserGirl's list, so this must run after that
  // list has changed.
  btnBuy->SetUsable(std::ranges::count(UserGirl::instance().GetGirlShop(), shopId) > 0);
}

void GirlWardrobePanelPanel1Item::BtnClick() {
  // Holds a copy of the id, because the payment step may call it later, when the row could show
  // another good.
  auto buy = [good = shopId] { UserGirl::instance().GirlShopBuyRequest(good); };
  // Gold and the four basic resources go to GoldPrices together with the purchase to make. Flowers
  // are compared here, and the exact amount is enough: 200 held against a price of 200 buys, while
  // 199 leads to BuyResource. Other types do nothing.
  switch (costType) {
    case RewardIds::GOLD:
      return GoldPrices::SpendGold(buy, costValue);
    case RewardIds::FOOD:
    case RewardIds::WOOD:
    case RewardIds::STONE:
    case RewardIds::ORE: {
      const sintint cost{{costType, costValue}};
      return GoldPrices::SpendResourceAndItem(buy, &cost, nullptr);
    }
    case RewardIds::FLOWER:
      if (UserResource::instance().GetResourceByType(costType) >= costValue) return buy();
      return GoldPrices::BuyResource(costType);
    default:
      return;
  }
}

// ---- the pieces

void GirlWardrobePanelPanel2::OnCreate() {
  // The grid gets the address of loopData, so the list has to stay where it is and is refilled in
  // place.
  LoopGrid->CreateScrollView<GirlWardrobePanelPanel2Item>(&loopData);
  Refresher::On(this, {MsgDef::MSG_GIRL_USERGIRLEQUIP_UPDATE}, &GirlWardrobePanelPanel2::RefreshUI);
}

void GirlWardrobePanelPanel2::Init() {
  RefreshUI();
}

void GirlWardrobePanelPanel2::RefreshUI() {
  // The list must be filled before RefreshData, or the grid would draw the old pieces.
  UserGirl::instance().GetGirlEquip(loopData);
  LoopGrid->RefreshData();
  NoEquip->SetActive(loopData.empty());
}

void GirlWardrobePanelPanel2Item::Show(const int& piece) {
  auto* row = ConfigLoader::Row<ConfBeautyEquipment>(piece);
  if (!row) return;
  // The list holds only ids, so the count is looked up whenever a row is drawn.
  ItemCommon->InitItem(piece, UserGirl::instance().GetGirlEquipCount(piece));
  LabName->SetText(Language::GetLang(row->Name));
  LabName->SetColor(RewardIds::GetItemColorByQuality(row->Quality));
  LabDes->SetText(Language::GetLang(row->Desc));
}
