/*
 * Shows the chests of one kind with how many are left, and lets the king give his own away. Show
 * picks the config rows of that kind and the grid draws an item for each, which reads the panel's
 * Shown() and the manager's box lists. A click on an item goes back to the panel's Give, which
 * takes the player it was opened with or lets the king choose one, then asks for confirmation. The
 * manager's reply updates the lists and sends the event that redraws the counts. The box lists
 * must have been asked for before the panel opens, since it doesn't ask itself.
 */
#include "features/throne/hall/KingBattleAllocationBoxPanel.h"

#include "core/MsgDef.h"
#include "core/text/PartOf.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/Kingdom.h"
#include "features/throne/hall/KingBattleSelPeoplePanel.h"
#include "features/throne/reign/KingBattleHistoryPanel.h"
#include "player/PlayerInfo.h"
#include "player/widgets/ShowGoods.h"
#include "ui/PlayerText.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(KingBattleAllocationItem)
REGISTER_COMPONENT(KingBattleAllocationBoxPanel)

namespace {

using Box = ConfEventKingBattleBundle::Item;

struct KindTexts {
  const char *title, *description, *rules;
};
// In the order of KingdomBoxes::Kind, which starts at 1: LittleKing takes entry 0, BigKing 1 and
// ServerKing 2. A new kind needs its texts at the matching place.
constexpr KindTexts kTexts[] = {
    {"king_battle_allocation_box_panel_5", "king_battle_allocation_box_panel_6",
     "king_battle_allocation_box_panel_7"},
    {"king_battle_allocation_box_panel_1", "king_battle_allocation_box_panel_2", "king_hall_panel_36"},
    {"king_battle_allocation_box_panel_8", "king_battle_allocation_box_panel_9",
     "king_battle_allocation_box_panel_10"}};

const KindTexts& TextsOf(KingdomBoxes::Kind kind) {
  return kTexts[kind - KingdomBoxes::LittleKing];
}

KingBattleManager& Manager() {
  return KingBattleManager::instance();
}

}  // namespace

// ---- a chest

void KingBattleAllocationItem::Show(const Box* const& box) {
  const KingdomBoxes& shown = handleUI<KingBattleAllocationBoxPanel>()->Shown();
  sprite->SetSprite(Concat("mission_panel", KingBattleManager::GetBoxRank(box->Id)));
  nameLabel->SetText(Language::GetLang(box->Name));
  ShowGoods(*grid_, box->Reward);
  scroll->ResetPosition();
  const bool isGiven = shown.kind == KingdomBoxes::BigKing;
  const auto* users = Manager().KingdomOf(shown.server).KingdomBoxInfo.TryGetValue(box->Id);
  // Only the king's own chests are used up by giving: 5 chests with 2 players listed leave 3.
  // Other kinds show their full number, as does a box with no list yet.
  const int left = box->Num - (isGiven && users ? static_cast<int>(users->size()) : 0);
  numLabel->SetText(PartOf(left, box->Num));
  // The server may be 0 or the real number for the player's own kingdom, so both are tested.
  const bool isOwnKingdom = shown.server == 0 || shown.server == PlayerInfo::Kingdom();
  btn->SetActive(isGiven && isOwnKingdom && KingBattleManager::IsMeKing());
  btn->SetUsable(left > 0);
}

void KingBattleAllocationItem::OnBtnAllocationClick() {
  // The index is checked before the data is read through it.
  if (IsIndexExit()) handleUI<KingBattleAllocationBoxPanel>()->Give(*m_datas.At<const Box*>(m_index));
}

// ---- the panel

void KingBattleAllocationBoxPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_KING_BATTLE_BOX_UPDATE}, &KingBattleAllocationBoxPanel::Refresh);
  // The grid is given the vector's address, so Show refills this same vector instead of making
  // another.
  grid->CreateScrollView<KingBattleAllocationItem>(&boxes);
}

void KingBattleAllocationBoxPanel::Show(const KingdomBoxes& newBoxes) {
  shown = newBoxes;
  const KindTexts& texts = TextsOf(shown.kind);
  title->SetTitle(Language::GetLang(texts.title));
  LabDes->SetText(Language::GetLang(texts.description));
  BtnHistory->SetActive(shown.kind == KingdomBoxes::BigKing);
  boxes.clear();
  for (const Box& box : ConfigLoader::Get<ConfEventKingBattleBundle>().dict) {
    // The pointers lead into the config table, so its rows must stay in place while the panel uses
    // them.
    if (box.Type == shown.kind) boxes.push_back(&box);
  }
  grid->ResetToBegin();
}

void KingBattleAllocationBoxPanel::Give(const Box& box) {
  if (shown.player) return Give(box.Id, *shown.player);
  Manager().SendGetSelectBoxList(
      {this, [&box](const pb::KingCityGetAllyInfoResp& people) {
         UIManager::Open(PlayerChoice{.title = Language::GetLang(box.Name),
                                      .players = {people.list().begin(), people.list().end()},
                                      .chosen = [id = box.Id](const auto& player) { Give(id, player); },
                                      .findsAnybody = true});
       }});
}

void KingBattleAllocationBoxPanel::Give(int box, const pb::SimpleUserProfileResp& player) {
  // A player who has got any chest is refused before the king is asked to confirm.
  if (Manager().KingdomOf().IsUserGetBox(player.uid()))
    return UIManager::Tell("king_battle_allocation_box_panel_3");
  auto* row = ConfigLoader::Row<ConfEventKingBattleBundle>(box);
  const std::string name = AsWritten(UiUtils::NameOf(player));
  ConfirmPanel::OpenConfirmPanel(
      [box, uid = player.uid()] { Manager().SendAllocationBox(box, uid, {}); },
      Language::GetLang("king_battle_allocation_box_panel_1"),
      Text::Format(Language::GetLang("king_hall_panel_25"), row ? Language::GetLang(row->Name) : "", name));
}

void KingBattleAllocationBoxPanel::OnHistoryBtnClick() {
  Manager().SendGetAllocationBoxHistoryList(
      {this, [](const pb::KingdomBoxHistoryResp& history) { UIManager::Open(ReignHistory(history)); }}, 0);
}

void KingBattleAllocationBoxPanel::BtnInfoClick() {
  const KindTexts& texts = TextsOf(shown.kind);
  ConfirmPanel::OpenConfirmPanel(nullptr, Language::GetLang(texts.title), Language::GetLang(texts.rules));
}
