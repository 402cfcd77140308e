/*
 * Draws the store page for boxes whose five contents the player chooses, and the window where he
 * chooses them. Taps on a box or an award reach the page or the window as messages that carry a
 * type or an id; the receiver then changes its own state and redraws itself. The window works on a
 * copy of the saved picks and writes it back in Confirm, and the message sent after that makes the
 * page read them anew. Orders go through UserPurchase, the free box through the manager.
 */
#include "features/shop/store/pages/PurchaseOptional.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "features/events/ActivityTemplate.h"
#include "sdk/StorePrices.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(PurchaseOptionalBoxItem)
REGISTER_COMPONENT(PurchaseOptionalAwardItem)
REGISTER_COMPONENT(PurchaseOptional)
REGISTER_COMPONENT(PurchaseOptionalSelectedAwardItem)
REGISTER_COMPONENT(PurchaseOptionalSelectAwardPanel)

namespace {

using Manager = PurchaseOptainalManager;

const PurchaseTab tab{{.type = OPTIONAL,
                       .order = 30,
                       .page = "PurchaseOptional",
                       .isListed = UserPurchase::ShowOptainal,
                       .marquee = "purchasehorselight_optional"}};
const EventPage events{{.templateId = UserPurchase::OptainalType,
                        .ask = [](const ActivityPointer&) { UserPurchase::instance().GetPurchaseData(); }}};

// The boxes on offer, by their type.
std::vector<const ConfPurchaseOptional::Item*> Boxes() {
  std::vector<const ConfPurchaseOptional::Item*> boxes;
  for (const auto& [id, pack] : UserPurchase::instance().UserPurchaseDic) {
    // A pack of this type without a row in the table is left out, so the callers can use each
    // pointer without a test.
    auto* row = pack->type() == OPTIONAL ? ConfigLoader::Row<ConfPurchaseOptional>(id) : nullptr;
    if (row) boxes.push_back(row);
  }
  // Stable, so boxes of equal type keep the order of the dictionary.
  std::ranges::stable_sort(boxes, {}, [](auto* row) { return row->Type; });
  return boxes;
}

// The page can stay open past the end of the event, so Buy and GetFreeBox ask this at the tap
// instead of relying on what was drawn.
bool StillRuns() {
  const ActivityManager& events = ActivityManager::instance();
  return ActivityManager::StillRuns(events.GetActivityOpen(UserPurchase::OptainalType));
}

int ChargeTimes(int id) {
  const Pack pack = UserPurchase::instance().Find(id);
  // A pack that UserPurchase doesn't have counts as never bought.
  return pack ? pack->currenttimes() : 0;
}

void ShowAward(ItemCommon& icon, Label& name, const ConfPurchaseOptionalShop::Item& award) {
  if (award.ItemID.empty()) return;
  // The first entry of ItemID stands for the whole award; the test above keeps begin() from being
  // read on an empty one.
  const auto [id, count] = *award.ItemID.begin();
  icon.InitItem(id, count);
  name.SetText(RewardIds::GetCommonItemName(id));
}

}  // namespace

// ---- parts of the page

void PurchaseOptionalBoxItem::Init(const ConfPurchaseOptional::Item& row, bool isChosen) {
  static constexpr Color kColors[]{Color::Rgb(0xe8ff97), Color::Rgb(0xdbf4ff), Color::Rgb(0xffd0fc),
                                   Color::Rgb(0xffd0fc)};
  boxType = row.Type;
  // Each type has two sprites, plain and chosen: type 1 gives chest_00 and chest_01, and type 3
  // when chosen gives 2 * 2 + 1, so chest_05.
  box->SetSprite(Concat("chest_0", 2 * (boxType - 1) + isChosen));
  selectSpr->SetActive(isChosen);
  addNum->SetText(Text::Format("{0}%", row.Discount));
  boxName->SetText(Language::GetLang(row.name));
  // The clamp keeps the index inside the four colours: type 0 takes the first, type 7 the last.
  boxName->SetColor(kColors[std::clamp(boxType, 1, 4) - 1]);
}

void PurchaseOptionalBoxItem::Select() {
  MsgDef::MSG_PURCHASE_OPTIONAL_SELECT_BOX.Send(boxType);
}

void PurchaseOptionalAwardItem::Init(const ConfPurchaseOptionalShop::Item* award) {
  addBg->SetActive(!award);
  item->SetActive(award);
  // An empty place never gets to ShowAward, so the name is emptied here for both cases.
  awardName->SetText("");
  if (award) ShowAward(*item, *awardName, *award);
}

// ---- the page

void PurchaseOptional::OnCreate() {
  Listen(MsgDef::MSG_PURCHASE_OPTIONAL_SELECT_BOX, &PurchaseOptional::OnSelectBox);
  // The page keeps no copy of the picks. What the window has confirmed arrives as one of these
  // messages, and Refresh then reads it from the device.
  RefreshOn({MsgDef::MSG_USERPURCHASE_UPDATE, MsgDef::MSG_PURCHASE_OPTIONAL_GET_FREE_BOX,
             MsgDef::MSG_PURCHASE_OPTIONAL_SELECT_ADD_AWARD_OK, MsgDef::MSG_LOAD_ACTIVITYLIST},
            &PurchaseOptional::Refresh);
}

void PurchaseOptional::Show(int) {
  ReportOpened();
  SetActive(true);
  // Forgets the box of the last visit, so that Refresh falls back to the first on offer.
  selectBoxType = -1;
  Refresh();
}

void PurchaseOptional::OnSelectBox(const Message& message) {
  selectBoxType = MsgDef::MSG_PURCHASE_OPTIONAL_SELECT_BOX.In(message);
  Refresh();
}

void PurchaseOptional::Refresh() {
  const ActivityManager& events = ActivityManager::instance();
  const ActivityPointer event =
      events.GetActivityByEventID(events.GetActivityOpen(UserPurchase::OptainalType));
  openTime->SetText(event ? Concat(TimeUtils::GetTimeSecondsWithComma(event->startTime), "-",
                                   TimeUtils::GetTimeSecondsWithComma(event->endTime))
                          : "");
  const auto onOffer = Boxes();
  // The chosen box stays chosen while its type is on offer, otherwise the first one takes its
  // place. With types 1 and 3 on offer, a remembered 2 becomes 1. With nothing on offer the record
  // is null and the type -1, and Buy and AddAward then do nothing.
  auto chosen = std::ranges::find(onOffer, selectBoxType, [](auto* row) { return row->Type; });
  if (chosen == onOffer.end()) chosen = onOffer.begin();
  selectBoxRecord = onOffer.empty() ? nullptr : *chosen;
  selectBoxType = selectBoxRecord ? selectBoxRecord->Type : -1;
  boxs->Clear();
  for (auto* row : onOffer) {
    // Comparing addresses is enough, as selectBoxRecord was taken from this same list.
    boxs->AddItem<PurchaseOptionalBoxItem>(false)->Init(*row, row == selectBoxRecord);
  }
  boxs->Reposition();
  const Manager::Picks picks = Manager::SavedPicks(selectBoxType);
  awards->Clear();
  for (size_t slot = 0; slot < Manager::kPicks; ++slot) {
    // There are always kPicks places: with two saved picks, places 0 and 1 show them and 2 to 4
    // get null, which draws the add sign.
    awards->AddItem<PurchaseOptionalAwardItem>(false)->Init(slot < picks.size() ? picks[slot] : nullptr);
  }
  awards->Reposition();
  change->SetActive(!picks.empty());

  const bool isFree = UserPurchase::instance().Purchase_Optional_HasFreeBoxCanGet;
  boxAward->SetUsable(isFree);
  boxAwardRedPoint->SetActive(isFree);
  buyBtn->SetActive(selectBoxRecord);
  // Everything below reads the row of the chosen box.
  if (!selectBoxRecord) return;
  const int bought = ChargeTimes(selectBoxRecord->Id);
  addExp->SetText(Text::Format(Language::GetLang("purchase_optional_tips_1"),
                               NumberUtils::GetNumberFormatComma(selectBoxRecord->Gold)));
  getTimes->SetText(Concat(bought, "/", selectBoxRecord->Count));
  needMoney->SetText(StorePrices::GetPrice(selectBoxRecord->Price));
  // At the limit, such as 3/3, the button stays visible but can't be used.
  buyBtn->SetUsable(bought < selectBoxRecord->Count);
}

void PurchaseOptional::GetFreeBox() {
  if (StillRuns()) Manager::instance().ClaimFreeBox();
}

void PurchaseOptional::AddAward() {
  if (selectBoxRecord) UIManager::Open(BoxToFill{.type = selectBoxType});
}

void PurchaseOptional::Buy() {
  if (!selectBoxRecord || !StillRuns()) return;
  // An unfinished choice leads to the window instead of an order, so an order starts only with all
  // five picks saved.
  if (Manager::SavedPicks(selectBoxType).size() < Manager::kPicks) {
    UIManager::Tell("purchase_optional_tips_6");
    return AddAward();
  }
  if (ChargeTimes(selectBoxRecord->Id) >= selectBoxRecord->Count) {
    return UIManager::Tell("purchase_optional_tips_5");
  }
  // The pack may have left the dictionary since the page was drawn; then nothing is ordered.
  if (const Pack pack = UserPurchase::instance().Find(selectBoxRecord->Id)) {
    UserPurchase::instance().Buy(*pack);
  }
}

// ---- the window

void PurchaseOptionalSelectedAwardItem::Show(const AwardData& row) {
  id = row.shopData->Id;
  selectObj->SetActive(row.SelStatus);
  ShowAward(*item, *awardName, *row.shopData);
}

void PurchaseOptionalSelectedAwardItem::Select() {
  MsgDef::MSG_PURCHASE_OPTIONAL_SELECT_AWARD_INDEX.Send(id);
}

void PurchaseOptionalSelectAwardPanel::OnCreate() {
  // The list gets the address of rows once, so Refresh must refill this same vector and call
  // RefreshData afterwards.
  loopGrid->CreateScrollView<PurchaseOptionalSelectedAwardItem>(&rows);
  Listen(MsgDef::MSG_PURCHASE_OPTIONAL_SELECT_AWARD_INDEX, &PurchaseOptionalSelectAwardPanel::OnSelect);
}

void PurchaseOptionalSelectAwardPanel::Show(const BoxToFill& box) {
  boxType = box.type;
  picks = Manager::SavedPicks(boxType);
  Refresh();
  // Kept out of Refresh, which also runs after each tap on an award.
  loopGrid->ResetToBegin();
}

void PurchaseOptionalSelectAwardPanel::Refresh() {
  rows.clear();
  for (const ConfPurchaseOptionalShop::Item& row : ConfigLoader::Get<ConfPurchaseOptionalShop>().dict) {
    // Picks are compared by address, so row has to be a reference into the table; a copy would
    // never match.
    if (row.Type == boxType) rows.push_back({&row, std::ranges::count(picks, &row) > 0});
  }
  loopGrid->RefreshData();
  const bool isFull = picks.size() == Manager::kPicks;
  addItemNum->SetText(
      Text::Format(Language::GetLang("purchase_optional_tips_12"), picks.size(), Manager::kPicks));
  addItemNum->SetColor(isFull ? Color::Rgb(0x98ff1e) : Color::Rgb(0xe63333));
}

void PurchaseOptionalSelectAwardPanel::OnSelect(const Message& message) {
  auto* row = ConfigLoader::Row<ConfPurchaseOptionalShop>(
      MsgDef::MSG_PURCHASE_OPTIONAL_SELECT_AWARD_INDEX.In(message));
  if (!row) return;
  // A tap toggles: erase returns 1 for an award that was picked, and that removes it. At 0 it is
  // new and needs a free place. With all five taken, one can therefore still be taken out, but no
  // sixth added.
  if (std::erase(picks, row) == 0) {
    if (picks.size() >= Manager::kPicks) return UIManager::Tell("purchase_optional_tips_10");
    picks.push_back(row);
  }
  Refresh();
}

void PurchaseOptionalSelectAwardPanel::Confirm() {
  if (picks.size() < Manager::kPicks) return UIManager::Tell("purchase_optional_tips_11", Manager::kPicks);
  // Saved before the message goes out, because the page reads the saved picks as soon as it hears
  // it.
  Manager::SavePicks(boxType, picks);
  MsgDef::MSG_PURCHASE_OPTIONAL_SELECT_ADD_AWARD_OK.Send(boxType);
  CloseSelf();
}
