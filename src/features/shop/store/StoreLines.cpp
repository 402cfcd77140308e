/*
 * Draws the lines of a store page and keeps them up to date. A page builds its lines in Lines,
 * often with the help of Of, which makes one for each known pack of a type. Refresh stores them in
 * the vector that the list was given in OnCreate, and StoreRow shows each. News of the store leads
 * to Refresh alone, so the player keeps his place, while Show also moves the list.
 */
#include "features/shop/store/StoreLines.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "sdk/StorePrices.h"

REGISTER_COMPONENT(StoreRow)
REGISTER_COMPONENT(StoreListPage)

// ---- a line

void StoreRow::Show(const StoreLine& newLine) {
  // The row keeps a copy, because Tap and Details need the line later. Each part below is set
  // whether or not the line has it, since the row may have shown another line before.
  line = newLine;
  // Layouts may leave out the parts that are checked for null here; the others must be there. One
  // with a frame also needs the picture, the tag and its label.
  if (frame) {
    frame->SetActive(!line.picture.empty());
    picture->SetSprite(line.picture);
    tag->SetActive(!line.tag.empty());
    labTag->SetText(line.tag);
  }
  labTitle->SetText(line.title);
  if (labNote) labNote->SetText(line.note);
  if (gold) gold->SetActive(line.gold > 0);
  if (labGold) {
    labGold->SetText(Text::Format(Language::GetLang("purchasebundle_getitnow"),
                                  NumberUtils::GetNumberFormatComma(line.gold)));
  }
  goods->SetActive(!line.goods.empty());
  ShowGoods(*goods, line.goods);
  if (subscribers) {
    subscribers->SetActive(!line.forSubscribers.empty());
    ShowGoods(*subscriberGoods, line.forSubscribers);
  }

  // An end of 0 is never later than now, so a line without one shows no time.
  const bool isRunning = line.endTime > TimeUtils::GetCurrentTimeSec();
  if (left) left->SetActive(isRunning);
  if (left && isRunning) left->InitEndTime(line.endTime, "");
  // The kind picks one of the three; the text and usability below go to the hidden ones too, where
  // they don't show.
  btnBuy->SetActive(line.kind == StoreLine::Buying);
  btnClaim->SetActive(line.kind == StoreLine::Claiming);
  labTold->SetActive(line.kind == StoreLine::Told);
  for (Button* button : {btnBuy, btnClaim}) button->SetUsable(line.canTap);
  for (Label* label : {labBuy, labClaim, labTold}) label->SetText(line.button);
}

// ---- a page of them

void StoreListPage::OnCreate() {
  // The list is given the address of the vector, so Refresh must assign to this same one and then
  // call RefreshData.
  list->CreateScrollView<StoreRow>(&lines);
  RefreshOn(
      {MsgDef::MSG_USERPURCHASE_UPDATE, MsgDef::MSG_RECHARGE_ACTION_UPDATE, MsgDef::MSG_LOAD_ACTIVITYLIST},
      &StoreListPage::Refresh);
}

void StoreListPage::Refresh() {
  // A page that has no lines yet is filled even between rounds.
  if (ActivityManager::instance().AwaitsRound() && !lines.empty()) return;  // it isn't known what follows
  lines = Lines();
  list->RefreshData();
  ShowHeader();
  if (!left) return;
  const int end = EndTime();
  left->SetActive(end > TimeUtils::GetCurrentTimeSec());
  if (end > 0) left->InitEndTime(end, Language::GetLang("purchase_rebate_4"));
}

void StoreListPage::Show(int) {
  SetActive(true);
  // The lines must be fresh before the search below, and the list goes to its start first, which
  // is where it stays if nothing can be claimed.
  Refresh();
  list->ResetToBegin();
  auto waits = [](const StoreLine& line) { return line.kind == StoreLine::Claiming && line.canTap; };
  const auto found = std::ranges::find_if(lines, waits);
  if (found != lines.end()) MoveTo(found->id);
}

void StoreListPage::MoveTo(int id) {
  constexpr int kStrength = 8;
  const auto found = std::ranges::find(lines, id, &StoreLine::id);
  if (found != lines.end()) list->MoveToIndex(static_cast<int>(found - lines.begin()), kStrength);
}

std::vector<StoreLine> StoreListPage::Of(
    PurchaseType type, const std::function<void(const pb::ExchangeMsg&, StoreLine&)>& finish) {
  std::vector<StoreLine> lines;
  for (const auto& [id, pack] : UserPurchase::instance().UserPurchaseDic) {
    // The type is compared first, so tables are read only for packs that belong on the page.
    const auto offer = pack->type() == type ? StoreOffer::Of(*pack) : std::nullopt;
    if (!offer) continue;
    StoreLine line{.id = id,
                   .picture = offer->picture,
                   .tag = offer->discount > 0 ? Text::Format("{0}%", offer->discount) : "",
                   .title = offer->name,
                   .note = StoreOffer::Left(pack->limited(), pack->currenttimes()),
                   .gold = offer->gold,
                   .goods = offer->goods,
                   .endTime = UserPurchase::EndTime(*pack)};
    // The action holds the pack itself, so it can still be bought from this line after the store
    // has dropped it from its own list.
    line.Buy(StorePrices::GetPrice(offer->price), [pack = pack] { UserPurchase::instance().Buy(*pack); });
    // It comes after Buy so that a page can replace the button with Claim or Tell, or change any
    // other field.
    if (finish) finish(*pack, line);
    lines.push_back(std::move(line));
  }
  return lines;
}
