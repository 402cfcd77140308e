/*
 * Runs the smithy: the sets and the forge on the first tab, melting on the second. A choice
 * travels as MSG_EQUIP_SEL from a tile or the melting page to SelEquHandler, which sets mData, the
 * config row, and piece, the player's own record or null if there is none. ShowEquipData brings
 * both up to date and then redraws the details, the forge area and the costs. Orders go out
 * through UserEquipment, and the messages heard in OnCreate bring the panel up to date.
 */
#include "features/equipment/EquipmentPanel.h"

#include <algorithm>

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "features/equipment/EquipmentStrengthenPanel.h"
#include "features/equipment/EquipmentTip.h"
#include "features/equipment/UserEquipment.h"
#include "player/BuffEffects.h"
#include "player/GoldPrices.h"
#include "player/UserBuff.h"
#include "player/UserQueue.h"
#include "player/speedup/QueueSpeedUpPanel.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(EquipmentPanelEquipGridItemEquipment)
REGISTER_COMPONENT(EquipmentPanelEquipGridItem)
REGISTER_COMPONENT(EquipmentPanel)

namespace {

using State = UserQueueMsg::QueueState;

constexpr int kNoNumber = -1;
// Places count from 1 to this number, while the tiles that show them are indexed from 0.
constexpr int kPlaces = 6;
constexpr int kTitleHeight = 65, kPlacesHeight = 85;

UserEquipment& Owned() {
  return UserEquipment::instance();
}

// The forge at work, or with a piece to collect.
UserQueueMsg* Forge() {
  for (UserQueueMsg* queue : UserQueue::instance().QueueList(UserQueue::EQUIP)) {
    // Any state but DIE counts, so null means that the forge is free, not merely that its work is
    // done.
    if (queue->GetState() != State::DIE) return queue;
  }
  return nullptr;
}

EquipmentItem RowOf(const ConfEquipmentGroup::Item* set, bool isTitle, bool isOpen) {
  EquipmentItem row;
  row.Height = isTitle ? kTitleHeight : kPlacesHeight;
  row.Group = set;
  row.IsTittle = isTitle;
  row.isExpend = isOpen;
  return row;
}

}  // namespace

// ---- the sets

void EquipmentPanelEquipGridItemEquipment::OnCreate() {
  // The choice reaches each tile, so the one that loses it clears its frame as well.
  Refresher::On(this, {MsgDef::MSG_EQUIP_SEL, MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_USERITEM_UPDATE},
                &EquipmentPanelEquipGridItemEquipment::RefreshData);
}

void EquipmentPanelEquipGridItemEquipment::Init(int newGroup, int newSlot) {
  group = newGroup;
  slot = newSlot;
  RefreshData();
}

void EquipmentPanelEquipGridItemEquipment::RefreshData() {
  auto* row = Owned().RowAt(group, slot);
  // A place for which the set has no row hides its tile.
  object->SetActive(row);
  if (!row) return;
  const PieceRecord piece = Owned().GetGroupPos(group, slot);
  // The icon is made anew only if its row changed or its grey no longer fits. If isGrey is true
  // and a piece has now come, both sides are true and it is redrawn; once isGrey is false with a
  // piece there, they differ and it is left alone.
  if (icon->itemKey != row->Id || isGrey == !!piece) {
    isGrey = !piece;
    icon->InitItem(row->Id, kNoNumber);
    for (Image* picture : icon->object->AllInChildren<Image>(true)) picture->SetGrey(isGrey);
    icon->Get<Widget>()->SetAlpha(isGrey ? 0.6f : 1);
  }
  auto* panel = object->InParents<EquipmentPanel>();
  // Compared by row id, so the frame follows the chosen row even while the player has no such
  // piece.
  select->SetActive(panel && panel->Selected() && panel->Selected()->Id == row->Id);
  worn->SetActive(piece && piece->state == EquipmentPiece::Worn);
  red->SetActive(piece && piece->CanStrengthen());
}

void EquipmentPanelEquipGridItemEquipment::Click() {
  MsgDef::MSG_EQUIP_SEL.Send(Owned().RowAt(group, slot));
}

void EquipmentPanelEquipGridItem::Show(const EquipmentItem& row) {
  // One kind of cell serves both kinds of row: a set's title, or the tiles with its places.
  title->SetActive(row.IsTittle);
  content->SetActive(!row.IsTittle);
  if (row.IsTittle) {
    constexpr float kOpen = -180, kClosed = -90;
    label->SetText(Text::Format("{0} ({1}/{2})", Language::GetLang(row.Group->Name),
                                Owned().GetCountByGroup(row.Group->Id), kPlaces));
    arrow->SetLocalEuler({0, 0, row.isExpend ? kOpen : kClosed});
    return icon->SetSprite(std::string(row.Group->Icon));
  }
  // The tiles are made once for each cell and then given another set by Init whenever the cell
  // shows a different row.
  if (tiles.empty()) {
    for (int slot = 1; slot <= kPlaces; ++slot) {
      tiles.push_back(content->AddItem<EquipmentPanelEquipGridItemEquipment>(false));
      tiles.back()->object->SetName(std::to_string(slot));
    }
    content->Reposition();
  }
  for (int slot = 1; slot <= kPlaces; ++slot) tiles[static_cast<size_t>(slot) - 1]->Init(row.Group->Id, slot);
}

void EquipmentPanelEquipGridItem::Expend() {
  // Passes on the cell's row in the list, which is an index into EquipmentItems.
  handleUI<EquipmentPanel>()->Expend(m_index);
}

// ---- the panel

void EquipmentPanel::OnCreate() {
  Listen(MsgDef::MSG_EQUIP_SEL, &EquipmentPanel::SelEquHandler);
  RefreshOn({MsgDef::MSG_USEREQUIP_UPDATE}, &EquipmentPanel::ShowPieces);
  RefreshOn({MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_USERITEM_UPDATE, MsgDef::MSG_BUFF_UPDATE},
            &EquipmentPanel::ShowBuildCostBtn);
  RefreshOn({MsgDef::MSG_QUEUE_UPDATE}, &EquipmentPanel::ShowArea);
  RefreshOn({MsgDef::MSG_USEREQUIP_UPDATE, MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_USERITEM_UPDATE},
            &EquipmentPanel::ShowTip);
  // The grid keeps to this one list; ShowDetailRows refills it in place and then asks for a
  // refresh.
  res_attGrid->CreateScrollView<EquipmentPanelResAndAttGridItem>(&rows.list);
}

void EquipmentPanel::OnShow(const Args&) {
  baseTab->InitTab(
      "", Language::GetLang("btn_equipment"),
      {{Language::GetLang("equip_group")}, {Language::GetLang("btn_Melting")}}, 0,
      [this](int tab) { ShowItems(tab); }, [this] { CloseSelf(); });
  ShowTip();
}

// How many pieces can be strengthened.
void EquipmentPanel::ShowTip() {
  baseTab->ShowNumber(0, Owned().CountToStrengthen());
}

void EquipmentPanel::ShowItems(int tab) {
  buildPanel->SetActive(tab == 0);
  MetingPanel->Display(tab != 0);
  // The melting page looks after itself, so all below is for the first tab only.
  if (tab != 0) return;
  ShowSelected(true);
  EquipmentItems.clear();
  std::vector<const ConfEquipmentGroup::Item*> sets;
  for (const ConfEquipmentGroup::Item& set : ConfigLoader::Get<ConfEquipmentGroup>().dict)
    sets.push_back(&set);
  // Sets with the same Order stay as they were in the table.
  std::ranges::stable_sort(sets, {}, &ConfEquipmentGroup::Item::Order);
  for (auto* set : sets) {
    const bool isFirst = EquipmentItems.empty();
    // Only the first set starts open. Three sets give four rows: an open title, its places, and
    // two closed titles.
    EquipmentItems.push_back(RowOf(set, true, isFirst));
    if (isFirst) EquipmentItems.push_back(RowOf(set, false, true));
  }
  // Starts with the first place of the first set as the choice.
  if (!sets.empty()) MsgDef::MSG_EQUIP_SEL.Send(Owned().RowAt(sets[0]->Id, 1));
  equipGrid->CreateScrollView<EquipmentPanelEquipGridItem>(&EquipmentItems);
}

void EquipmentPanel::Expend(int row) {
  if (row < 0 || row >= std::ssize(EquipmentItems)) return;
  // Must be a title's row, since the row after an open title is taken to be its places.
  EquipmentItem& title = EquipmentItems[static_cast<size_t>(row)];
  title.isExpend = !title.isExpend;
  const auto next = EquipmentItems.begin() + row + 1;
  if (title.isExpend) {
    // Inserting may move the rows in memory, so title must not be used after this.
    EquipmentItems.insert(next, RowOf(title.Group, false, true));
  } else {
    // Closing row 0 of the four rows above removes row 1 and leaves the three titles.
    EquipmentItems.erase(next);
  }
  equipGrid->RefreshData();
}

// ---- the chosen piece

void EquipmentPanel::ShowSelected(bool isShown, const PieceRecord& which) {
  selItemEquip->SetActive(isShown);
  piece = which;
}

void EquipmentPanel::SelEquHandler(const Message& message) {
  auto* row = MsgDef::MSG_EQUIP_SEL.In(message);
  if (!row) return;
  mData = row;
  // A piece that already belongs to this very row is kept, such as the one picked for melting.
  // Otherwise the place decides, and may give none.
  if (!piece || piece->ConfigData() != mData) piece = Owned().GetGroupPos(mData->Group, mData->Parts);
  ShowEquipData();
  // Only a new choice goes back to the top; a mere refresh leaves the scroll where it is.
  res_attGrid->ResetToBegin();
}

void EquipmentPanel::ShowPieces() {
  ShowEquipData();
  // The list of sets is left alone while the melting tab is up.
  if (buildPanel->IsActive()) equipGrid->RefreshData();
}

// It may have been forged, strengthened or melted, and a new login brings new records.
void EquipmentPanel::ShowEquipData() {
  if (!mData) return;
  // The id finds the present record in place of the one held. If that fails, the place is searched
  // for another.
  piece = piece ? Owned().Find(piece->equipId) : nullptr;
  if (!piece) piece = Owned().GetGroupPos(mData->Group, mData->Parts);
  if (piece && piece->ConfigData()) {
    // A strengthened piece has a new row, so the row follows the piece and not the other way
    // round. With a level 3 piece melted and none left in its place, the row goes back to level 0.
    mData = piece->ConfigData();
  } else if (auto* row = UserEquipment::GetEquipByGroupLevel(mData->Group, mData->Parts, 0)) {
    mData = row;  // it is gone, and can be forged anew
  }
  equipName->SetText(Language::GetLang(mData->Name));
  equipName->SetColor(RewardIds::GetItemColorByQuality(mData->Quality));
  equipDes->SetText(Text::Format(Language::GetLang("equipment_tip_1"), mData->Condition));
  if (piece) {
    std::vector<pb::UserEquipmentMsg> all;
    for (const PieceRecord& one : Owned().GetGroups(mData->Group)) all.push_back(one->ToMessage());
    // The tip gets copies of the piece and its set as messages, so it doesn't lean on the panel's
    // records when it opens.
    equipIcon->InitEquMsg(mData->Id, [piece = piece->ToMessage(), all](TipCard& card) {
      EquipmentTip::Explain(card, piece, all);
    });
  } else {
    equipIcon->InitItem(mData->Id, kNoNumber);
  }
  // The switch between effects and cost is only for a piece the player doesn't have.
  att_resTab->SetActive(!piece);
  btnUpBody->SetActive(piece && piece->state != EquipmentPiece::Worn);
  btnDownBody->SetActive(piece && piece->state == EquipmentPiece::Worn);
  btnUpdate->SetActive(mData->Level < UserEquipment::MaxLevel(*mData));
  ShowDetailRows();
  ShowArea();
  ShowBuildCostBtn();
}

void EquipmentPanel::ShowDetailRows() {
  rows.list.clear();
  // An owned piece shows its gems and effects. For one still to be forged, the toggle picks
  // effects or cost.
  if (piece) {
    rows.AddGems(piece);
    rows.AddEffects(*mData);
  } else if (attToggle->Value()) {
    rows.AddEffects(*mData);
  } else {
    rows.AddCost(*mData);
  }
  res_attGrid->RefreshData();
}

void EquipmentPanel::AttCheck() {
  // Without a choice there is nothing to list, and with an owned piece the toggle has no say.
  if (!mData || piece) return;
  ShowDetailRows();
  res_attGrid->ResetToBegin();
}

// One piece is forged at a time; until it is collected it shows wherever a piece could be forged.
void EquipmentPanel::ShowArea() {
  const UserQueueMsg* queue = Forge();
  // A piece that is ready outranks the forge. Otherwise a queue in PROCESSING shows the progress,
  // and one that is neither PROCESSING nor DIE shows the piece to collect. With no piece and no
  // queue, forging is offered.
  const bool isReady = piece && !IsForging(), works = queue && queue->GetState() == State::PROCESSING;
  builded->SetActive(isReady);
  building->SetActive(!isReady && works);
  forged->SetActive(!isReady && !works && (queue || IsForging()));
  build->SetActive(!piece && !queue);
  if (!isReady && works) ShowQueue();
}

void EquipmentPanel::ShowQueue() {
  // Called only while the forge is at work, so the queue isn't checked for null here.
  const UserQueueMsg* queue = Forge();
  queueBar->SetValue(queue->GetProcess());
  queueTime->SetText(queue->GetEndTimeStr());
  queueGold->SetText(NumberUtils::GetNumberFormatComma(queue->GetCost()));
  // The queue names its own piece, which need not be the chosen one.
  const PieceRecord forged = Owned().Find(queue->targetId);
  auto* row = forged ? forged->ConfigData() : nullptr;
  if (row)
    queueName->SetText(Text::Format(Language::GetLang("euquip_build_tips_2"), Language::GetLang(row->Name)));
}

void EquipmentPanel::SecUpdate() {
  // Keeps the bar and the time moving, and changes the area when the queue's state does.
  if (mData) ShowArea();
}

void EquipmentPanel::ShowBuildCostBtn() {
  if (!mData) return;
  // Gold for what is lacking: 0 means that nothing has to be bought, and below 0 that something
  // has no price.
  const int64_t resources = GoldPrices::CalcResource2Gold(mData->CostResource, 1),
                items = GoldPrices::CalcSurplusItemGold(mData->CostItem, 1);
  const int time = BuffEffects::CalcBuffEffectTime(
      mData->Time, UserBuff::instance().GetBuffValue(BuffDef::Buff_MAKE_EQUIP_SPEED), {mData->Time});
  timeLabel->SetText(TimeUtils::GetTimeTwoDesc(time));
  // Prices below 0 count as 0, so they can't lower the sum. Resources at 120, items at -1 and time
  // at 30 make 150, though the button then shows no price.
  instantPrice =
      std::max<int64_t>(resources, 0) + std::max<int64_t>(items, 0) + GoldPrices::CalcTime2Gold(time);
  // Lacking items bar ordinary forging, but lacking resources don't; those are left to
  // SpendResourceAndItem in Build.
  Btnbuild->SetUsable(items == 0);
  auto* set = ConfigLoader::Row<ConfEquipmentGroup>(mData->Group);
  if (!set) return;
  // Some resources and items have no price, and those of some sets aren't sold.
  const bool isSold = resources >= 0 && (set->Instant == 1 ? items >= 0 : items == 0);
  // If items worth 50 gold are lacking, a set whose Instant is 1 shows the sum and any other shows
  // question marks. With no items lacking, both show it as long as the resources have a price.
  goldLabel->SetText(isSold ? NumberUtils::GetNumberFormatComma(instantPrice) : "???");
  BtnbuildIM->SetUsable(isSold);
}

// ---- buttons

void EquipmentPanel::Build() {
  if (!mData) return;
  // Any queue that isn't DIE blocks a new order, even one whose piece only waits to be collected.
  if (Forge()) return UIManager::Tell("euquip_build_tips_1");
  GoldPrices::SpendResourceAndItem(
      [panel = Ref<EquipmentPanel>(this), id = mData->Id] {
        Owned().Equip_Build(id, false);
        AudioManager::instance().PlayEffect("U_030");
        if (panel) panel->CloseSelf();
      },
      &mData->CostResource, &mData->CostItem, 1);
}

void EquipmentPanel::BuildIm() {
  if (!mData) return;
  // Unlike Build, this doesn't ask whether the forge is busy, only whether the player already has
  // a piece for this place.
  if (Owned().GetGroupPos(mData->Group, mData->Parts)) return UIManager::Tell("euquip_build_tips_1");
  GoldPrices::SpendGold(
      [id = mData->Id] {
        Owned().Equip_Build(id, true);
        AudioManager::instance().PlayEffect("U_031");
      },
      instantPrice);
}

void EquipmentPanel::QueueSpeed() {
  UserQueueMsg* queue = Forge();
  // The queue may have ended since the button was drawn.
  if (!queue) return;
  auto close = [panel = Ref<EquipmentPanel>(this)] {
    // The speed-up panel may outlive this one, so the Ref is checked before closing.
    if (panel) panel->CloseSelf();
  };
  UIManager::Open(QueueToSpeedUp{queue, close});
}

void EquipmentPanel::Collect() {
  Owned().Equip_Get();
}

void EquipmentPanel::UpBody() {
  // Nothing is redrawn here; the buttons change places once MSG_USEREQUIP_UPDATE brings
  // ShowPieces.
  if (piece) Owned().Wear(*piece);
}

void EquipmentPanel::DownBody() {
  if (piece) Owned().Equip_DownBody(piece->equipId);
}

void EquipmentPanel::UpdateEqu() {
  if (piece) UIManager::Open(Strengthening{piece});
}
