/*
 * Lists the ranger's sets by kind and lets the player make, wear or upgrade a piece. The page
 * turns the config into rows, which are either the title of a kind or a card for one set. A card
 * points to a RangerEquipSet that the page owns, so the selected part outlives the reuse of the
 * card. Clicks on parts and levels travel as messages, which a card filters by its own set. A new
 * part resets the chosen level, and the chosen level decides which price, hint and buttons appear.
 */
#include "features/ranger/equipment/RangerEquipPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/hero/GeneralSkinBuffPanel.h"
#include "proto/RangerMsg.pb.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(RangerEquipQualityItem)
REGISTER_COMPONENT(RangerEquipItemPart)
REGISTER_COMPONENT(RangerEquipGrop)
REGISTER_COMPONENT(RangerEquipGrops)
REGISTER_COMPONENT(RangerEquipDetailPage)
REGISTER_COMPONENT(RangerEquipPanel)

namespace {

using EquipRow = ConfRangerEquipment::Item;
using GroupRow = ConfRangerEquipmentGroup::Item;

constexpr int kTitleHeight = 60, kCardHeight = 530;

RangerManager& Ranger() {
  return RangerManager::instance();
}

const EquipRow* RowOf(const RangerPiece& piece) {
  return ConfigLoader::Row<ConfRangerEquipment>(piece->modelid());
}

// Adds up over several Add calls, so one count can cover a set or a whole kind. Two sets of six
// parts, with four and one owned, give " (5/12)".
struct Counted {
  int owned = 0, all = 0;
  void Add(int group) {
    for (const auto& [part, data] : Ranger().GetRangerEquipsDataByOrder(group)) {
      ++all;
      // Having several pieces for one part still counts as one.
      owned += !data.equipInfos.empty();
    }
  }
  std::string ToText() const { return Text::Format(" ({0}/{1})", owned, all); }
};

}  // namespace

// ---- the levels of a piece

void RangerEquipQualityItem::Show(const RangerEquipLevelData& level) {
  ::RangerEquipDetailTips::ShowIcon(*icon, *level.confEquip);
  select->SetActive(level.isChosen);
  same->SetActive(level.isReached);
}

void RangerEquipQualityItem::Click() {
  MsgDef::MSG_RANGER_EQUIP_PART_QUALITY_CHANGE.Send(m_datas.At<RangerEquipLevelData>(m_index).confEquip);
}

// ---- the parts of a set

void RangerEquipItemPart::Init(const RangerEquipMsgData& data, int selectedPart) {
  const RangerPiece piece = RangerManager::GetRangerEquipsEquipInfo(data);
  equipment = RowOf(piece);
  // Without a row the pointer stays null, and a click then sends null, which Own turns away.
  if (!equipment) return;
  object->SetName(std::to_string(equipment->Parts));
  ::RangerEquipDetailTips::ShowIcon(*icon, *equipment, !data.equipInfos.empty());
  worn->SetActive(piece->flag());
  select->SetActive(equipment->Parts == selectedPart);
}

void RangerEquipItemPart::Click() {
  MsgDef::MSG_RANGER_EQUIP_ITEM_CHANGE_SELECT.Send(equipment);
}

// ---- a set

void RangerEquipGrop::OnCreate() {
  Listen(MsgDef::MSG_RANGER_EQUIP_ITEM_CHANGE_SELECT, &RangerEquipGrop::OnPart);
  Listen(MsgDef::MSG_RANGER_EQUIP_PART_QUALITY_CHANGE, &RangerEquipGrop::OnLevel);
  levels->CreateScrollView<RangerEquipQualityItem>(&levelDatas);
}

// Keeps a pointer and no copy: OnPart writes the selected part through it into the page's set.
void RangerEquipGrop::Init(RangerEquipSet& newSet) {
  set = &newSet;
  Counted count;
  count.Add(set->group->Id);
  title->SetText(Language::GetLang(set->group->Name) + count.ToText());
  RefreshParts();
  RefreshPartItemDetail();
}

void RangerEquipGrop::RefreshParts() {
  parts->Clear();
  for (const auto& [part, data] : Ranger().GetRangerEquipsDataByOrder(set->group->Id)) {
    parts->AddItem<RangerEquipItemPart>(false)->Init(data, set->selectedPart);
  }
  parts->Reposition();
}

// The row that an event is about, if it is one of this set. A card that waits for its next use shows none.
const EquipRow* RangerEquipGrop::Own(const EquipRow* row) const {
  // The messages reach the other cards too, so the group decides whose part it is. The test of
  // IsActive comes before set is read.
  return row && object->IsActive() && row->Group == set->group->Id ? row : nullptr;
}

void RangerEquipGrop::OnPart(const Message& message) {
  auto* row = Own(MsgDef::MSG_RANGER_EQUIP_ITEM_CHANGE_SELECT.In(message));
  if (!row) return;
  set->selectedPart = row->Parts;
  RefreshParts();
  RefreshPartItemDetail();
}

void RangerEquipGrop::OnLevel(const Message& message) {
  auto* row = Own(MsgDef::MSG_RANGER_EQUIP_PART_QUALITY_CHANGE.In(message));
  if (!row) return;
  chosen = row;
  // Just the mark of the choice moves; isReached stays on the level of the shown piece.
  for (RangerEquipLevelData& level : levelDatas) level.isChosen = level.confEquip == chosen;
  levels->RefreshData();
  detail->ShowBuffs(*chosen);
  RefreshPartUpgradeDetail();
}

// Starts the lower half anew for the selected part. Shown piece, its row and the chosen level are
// set together, so the first view is that of the piece's own level.
void RangerEquipGrop::RefreshPartItemDetail() {
  auto* data = Ranger().GetRangerEquipsDataByOrderAddParts(set->group->Id, set->selectedPart);
  shown = data ? RangerManager::GetRangerEquipsEquipInfo(*data) : nullptr;
  chosen = shownRow = shown ? RowOf(shown) : nullptr;
  levelDatas.clear();
  detail->SetActive(shownRow);
  upgradeGo->SetActive(false);
  // The level list is already empty here, so the refresh clears what an earlier part left in it.
  if (!shownRow) return levels->RefreshData();
  detail->Init(*shownRow, !data->equipInfos.empty());
  for (auto* row : ConfigLoader::Get<ConfRangerEquipment>().dict.Where<&EquipRow::Group, &EquipRow::Parts>(
           shownRow->Group, shownRow->Parts)) {
    levelDatas.push_back({row, row == shownRow, row == shownRow});
  }
  levels->ResetToBegin();
  constexpr int kStrength = 8;
  levels->MoveToIndex(shownRow->Level, kStrength);
  RefreshPartUpgradeDetail();
}

// Needs chosen and shownRow to be set, which both callers see to. Another level than the shown one
// gets a hint and no buttons: with a piece of level 3, level 2 takes the first text and level 5
// the second.
void RangerEquipGrop::RefreshPartUpgradeDetail() {
  const bool isShownLevel = chosen->Level == shownRow->Level;
  upgradeGo->SetActive(isShownLevel);
  if (!isShownLevel) {
    const bool isBelow = chosen->Level < shownRow->Level;
    return tip->SetText(Language::GetLang(isBelow ? "ranger_equip_tips_18" : "ranger_equip_tips_19"));
  }
  // A negative equipid marks a piece that has not been made.
  const bool isOwned = shown->equipid() >= 0;
  const bool isHighest = shownRow->Level == RangerManager::GetEquipMaxlevel(shownRow->Group, shownRow->Parts);
  tip->SetText(isHighest ? Language::GetLang("ranger_equip_tips_20") : "");
  costs->SetActive(!isHighest);
  if (!isHighest) {
    // The price stands in the row that is to be reached: an owned piece of level 3 reads the row
    // of level 4, an unmade one its own row.
    ShowCosts(isOwned
                  ? RangerManager::GetNextRangerEquip(shownRow->Group, shownRow->Parts, shownRow->Level + 1)
                  : shownRow);
  }
  // A made piece that is not worn gets one of two buttons: change if another piece holds the part,
  // otherwise wear.
  const bool canWear = isOwned && !shown->flag();
  const bool isTaken = Ranger().RangerEquipPartHasOnLine(shownRow->Parts);
  btnMake->SetActive(!isOwned);
  btnOff->SetActive(shown->flag());
  btnWear->SetActive(canWear && !isTaken);
  btnChange->SetActive(canWear && isTaken);
  btnUpgrade->SetActive(isOwned);
  // At the highest level the button stays in view but can't be used.
  btnUpgrade->SetUsable(!isHighest);
}

void RangerEquipGrop::ShowCosts(const EquipRow* row) {
  costs->Clear();
  if (!row) return;
  for (auto* cost : {&row->CostItem, &row->CostResource}) {
    for (auto [what, amount] : *cost) costs->AddItem<CostResItemMore>(false)->Init(what, amount);
  }
  costs->Reposition();
}

// An unmade piece has no id of its own yet, so the request names its model.
void RangerEquipGrop::OnCreatClick() {
  Ranger().SendMakeEquipMsg(shown->modelid());
}

void RangerEquipGrop::OnUpgradeClick() {
  Ranger().SendUpgradeEquipMsg(shown->equipid());
}

// The request carries the id and no direction, for putting on and taking off alike.
void RangerEquipGrop::OnLineOrOutLineClick() {
  Ranger().SendEquipOneLineOutLineMsg(shown->equipid());
}

// ---- the list

void RangerEquipGrops::Show(const RangerEquipGropsRow& row) {
  // The grid reuses one item for both sorts of row, so root and card are switched on each Show.
  root->SetActive(!row.set);
  card->SetActive(row.set);
  if (row.set) return card->Init(*row.set);
  constexpr float kOpen = 0, kClosed = -180;
  title->SetText(Language::GetLang(row.type) + handleUI<RangerEquipDetailPage>()->Count(row.type));
  arrow->SetLocalEuler({0, 0, row.mOpen ? kOpen : kClosed});
}

void RangerEquipGrops::Fold() {
  handleUI<RangerEquipDetailPage>()->Fold(m_index);
}

void RangerEquipDetailPage::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_RANGER_EQUIP_HAS_CHANGE}, &RangerEquipDetailPage::Refresh);
}

// The newest kinds and sets stand first.
void RangerEquipDetailPage::ShowDetailPage() {
  std::vector<const GroupRow*> groups;
  for (const GroupRow& group : ConfigLoader::Get<ConfRangerEquipmentGroup>().dict) groups.push_back(&group);
  // Sorts downwards by kind, then by order within it: (2,1), (1,5), (1,3).
  std::ranges::stable_sort(groups, std::greater(),
                           [](auto* group) { return std::pair(group->Type, group->Order); });
  rows.clear();
  sets.clear();
  // The rows keep pointers into sets, so sets is filled before the first row is made.
  for (auto* group : groups) sets.push_back({group});
  int last = 0;
  for (auto* group : groups) {
    // The exchange yields the kind of the group before, so a title is made when the kind changes.
    // This relies on the sorting above: kinds 2, 2, 1 give two titles.
    if (std::exchange(last, group->Type) == group->Type) continue;
    RangerEquipGropsRow& title = rows.emplace_back();
    title.Height = kTitleHeight;
    title.type = group->Type;
    AddSets(rows, group->Type);
  }
  grid->CreateScrollView<RangerEquipGrops>(&rows);
}

void RangerEquipDetailPage::AddSets(std::vector<RangerEquipGropsRow>& to, int type) {
  for (RangerEquipSet& set : sets) {
    if (set.group->Type != type) continue;
    RangerEquipGropsRow& row = to.emplace_back();
    row.Height = kCardHeight;
    row.type = type;
    row.set = &set;
  }
}

std::string RangerEquipDetailPage::Count(int type) const {
  Counted count;
  for (const RangerEquipSet& set : sets) {
    if (set.group->Type == type) count.Add(set.group->Id);
  }
  return count.ToText();
}

// Opening puts the cards back behind their title and closing removes them. The sets themselves
// stay, and with them the selected parts and the count in the title.
void RangerEquipDetailPage::Fold(int row) {
  if (row < 0 || row >= std::ssize(rows)) return;
  const auto title = rows.begin() + row;
  // Copied because insert and erase move the rows, after which the iterator can't be relied on.
  const int type = title->type;
  title->mOpen = !title->mOpen;
  if (title->mOpen) {
    // AddSets appends at the end, so the cards are gathered apart and then inserted right behind
    // the title.
    std::vector<RangerEquipGropsRow> cards;
    AddSets(cards, type);
    rows.insert(title + 1, cards.begin(), cards.end());
  } else {
    // The test of set spares the title, which has the same type as its cards.
    std::erase_if(rows, [=](const RangerEquipGropsRow& one) { return one.set && one.type == type; });
  }
  Refresh();
  Dispatcher::Send(MsgDef::MSG_RANGER_EQUIP_GROP_OPEN_CLOSE_UPDATE);
}

// ---- the panel

void RangerEquipPanel::OnShow(const Args&) {
  baseTab->InitTab(
      "", Language::GetLang("ranger_equip_tips_22"),
      {{Language::GetLang("ranger_equip_tips_23")}, {Language::GetLang("ranger_equip_tips_24")}}, 0,
      [this](int tab) {
        // The list is built anew whenever its tab is chosen, which opens folded kinds again and
        // returns the sets to their first part.
        detailPage->SetActive(tab == 0);
        meltingPage->Display(tab == 1);
        if (tab == 0) detailPage->ShowDetailPage();
      },
      [this] { CloseSelfAndParents(); }, [this] { CloseSelf(); });
}

void RangerEquipPanel::RangerEquipDetailTips() {
  ConfirmPanel::OpenConfirmPanel({}, Language::GetLang("ranger_equip_tips_14"),
                                 Language::GetLang("ranger_equip_tips_15"));
}

void RangerEquipPanel::OnClickRangerEffect() {
  const std::string title = Language::GetLang("armament_buff_des");
  GeneralSkinBuffPanel::OpenUI(title, title, {BuffDef::OriginType::RANGER});
}
