/*
 * Keeps a flat list of rows for a rally or garrison, in which an open member is followed directly
 * by a row with his troops. RallyRows owns the list and changes it in place; RallyGridItem draws a
 * row by its flags and passes clicks on, Pull to RallyRows and Join to the row's own SendTroops.
 * RallyItem fills a member's row and moves its time bar frame by frame while the march is on its
 * way.
 */
#include "world/panels/troops/RallyGridItem.h"

#include <set>

#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "features/throne/KingBattleManager.h"
#include "player/PlayerInfo.h"
#include "player/UserState.h"
#include "proto/Report.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/marches/MarchClock.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/march/MarchGoal.h"
#include "world/panels/troops/MailDetectPlayerDetail.h"

REGISTER_COMPONENT(RallyRows)
REGISTER_COMPONENT(RallyItem)
REGISTER_COMPONENT(RallyGridItem)

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

constexpr int kRow = 130, kGap = 8;

bool IsOfThroneWar(int pointType) {
  return pointType == Point::THRONE || pointType == Point::DARKNESS;
}

}  // namespace

// ---- rows

RallyUIItem RallyUIItem::Member(std::shared_ptr<const pb::ScoutReprotPlayerInfo> player,
                                const GridClickInfo& at) {
  RallyUIItem row;
  row.Height = kRow;
  row.data = std::move(player);
  row.gridInfo = at;
  return row;
}

RallyUIItem RallyUIItem::Troops(std::shared_ptr<const pb::ScoutReprotPlayerInfo> player) {
  RallyUIItem row;
  row.isHead = false;
  // Measured at HeightOf's default width of 880, and before `player` is moved from in the next
  // line.
  row.Height = MailDetectPlayerDetail::HeightOf(*player) + kGap;
  row.data = std::move(player);
  return row;
}

RallyUIItem RallyUIItem::Join(const GridClickInfo& at, int64_t marchId) {
  RallyUIItem row;
  // `data` stays null in such a row, so code that walks the list has to test for it before it
  // reads a march.
  row.isAdd = true;
  row.Height = kRow;
  row.gridInfo = at;
  row.marchId = marchId;
  return row;
}

void RallyRows::Show(std::vector<RallyUIItem> newRows) {
  // Open members are remembered by march id, since their positions may differ in the new list.
  // This has to happen before the old rows are cleared.
  std::set<int64_t> open;
  for (const RallyUIItem& row : rows) {
    // `isPull` gets set only on member rows with data, here and in Pull, so `data` needs no test.
    if (row.isPull) open.insert(row.data->march().marchid());
  }
  rows.clear();
  for (RallyUIItem& row : newRows) {
    row.isPull = row.data && row.isHead && open.contains(row.data->march().marchid());
    rows.push_back(std::move(row));
    // The troops must come directly after their member, because Pull erases the next row when it
    // closes him.
    if (rows.back().isPull) rows.push_back(RallyUIItem::Troops(rows.back().data));
  }
  auto* grid = object->InChildren<UILoopGrid>(true);
  // The grid is bound to the address of `rows` on the first call, when the exchange returns false.
  // Later calls only refresh it, which works because the same vector is refilled.
  if (std::exchange(isBound, true)) return grid->RefreshData();
  grid->CreateScrollView<RallyGridItem>(&rows);
}

void RallyRows::CompareWith(const pb::ScoutReprot& report) {
  self = std::make_shared<const pb::ScoutReprotPlayerInfo>(report.selfplayerinfo());
}

void RallyRows::Pull(int index) {
  // An index outside the list, the join row and the troop rows are ignored; only a member can
  // open.
  if (index < 0 || index >= std::ssize(rows) || !rows[index].data || !rows[index].isHead) return;
  const auto next = rows.begin() + index + 1;
  // The exchange flips the flag and returns the old one: whoever was open loses the row after him,
  // whoever was closed gets one.
  if (std::exchange(rows[index].isPull, !rows[index].isPull)) {
    rows.erase(next);
  } else {
    rows.insert(next, RallyUIItem::Troops(rows[index].data));
  }
  object->InChildren<UILoopGrid>(true)->RefreshData();
}

// ---- a member

void RallyItem::Init(const RallyUIItem& row) {
  const pb::ScoutReprotPlayerInfo& player = *row.data;
  // Points at the march inside the record but shares ownership of the whole record, so it stays
  // valid without a copy.
  march = std::shared_ptr<const March>(row.data, &player.march());
  photo->Init(player.userprofile());
  const bool isOnItsWay = march->marchstate() == March::MARCHING;
  stationed->SetActive(!isOnItsWay);
  bar->SetActive(isOnItsWay);
  btnSpeedUp->SetActive(isOnItsWay && CanSpeedUp(row.gridInfo));
  // A report total below 1 gives way to the march's own total.
  const int64_t soldiers =
      player.armyinfo().totalnum() >= 1 ? player.armyinfo().totalnum() : march->totalarmy();
  troopLabel->SetText(
      Text::Format(Language::GetLang("alliance_center_des3"), NumberUtils::GetNumberFormatComma(soldiers)));
  const bool leads = row.gridInfo.pointMsg && march->teamid() <= 0;
  nameLabel->SetText(leads ? Text::Format(Language::GetLang("rally_item_leader_name"), march->ownername())
                           : march->ownername());
  arrow->Child("icon")->Get<Image>()->SetSprite(row.isPull ? "arrow_up" : "arrow_down");
  OnFrame();
}

// A leader hurries those who join him, and the player whoever comes to his help.
bool RallyItem::CanSpeedUp(const GridClickInfo& at) const {
  const int64_t me = PlayerInfo::Uid();
  const bool isHelp =
      march->type() == March::ALLIANCE_REINFORCE && march->targetpointinfo().owner().uid() == me;
  if (isHelp || march->owneruid() == me) return true;
  const WorldMapMarch& marches = WorldMapMarch::instance();
  auto holder = at.pointMsg ? marches.GetMarchResp(at.pointMsg->marchid()) : nullptr;
  if (holder && holder->owneruid() == me) return true;
  // The second way to be the leader: the march belongs to the team of the current leader's march,
  // and that one is the player's.
  const auto& leader = marches.curLeader;
  return leader && leader->marchid() == march->teamid() && leader->owneruid() == me;
}

void RallyItem::OnFrame() {
  // Init activates the bar only for a march on its way, so it also tells here whether there is a
  // time to update.
  if (!march || !bar->object->IsActive()) return;
  const MarchClock clock = MarchClock::Of(*march);
  bar->SetValue(clock.progress);
  timeLabel->SetText(TimeUtils::GetDDHHMMSS(clock.left));
}

void RallyItem::SpeedUp() {
  UIManager::Open(UIConst::worldMapMarchingAcceleratePanel, *march);
}

void RallyItem::Detail() {
  UserGeneral::instance().GeneralOtherViewRequest(march->owneruid());
}

// ---- the cell

void RallyGridItem::Show(const RallyUIItem& row) {
  add->SetActive(row.isAdd);
  // A join row keeps the default `isHead` of true, so `isAdd` has to be ruled out first;
  // RallyItem::Init would dereference its null `data`.
  member->SetActive(!row.isAdd && row.isHead);
  details->SetActive(!row.isAdd && !row.isHead);
  if (row.isAdd) return;
  if (row.isHead) return member->Init(row);
  auto* rows = object->InParents<RallyRows>();
  // Outside a RallyRows there is no record to compare with, and the null hides the contrast
  // button.
  details->SetData(row.data, rows ? rows->Self() : nullptr, false);
}

void RallyGridItem::Pull() {
  if (auto* rows = object->InParents<RallyRows>()) rows->Pull(m_index);
}

void RallyGridItem::Join() {
  if (IsIndexExit()) m_datas.At<RallyUIItem>(m_index).SendTroops();
}

void RallyUIItem::SendTroops() const {
  if (WorldMapMarch::instance().CheckMarchCount()) return;
  const int type = gridInfo.pointMsg ? gridInfo.pointMsg->pointtype() : Point::NONE;
  // Holds a copy of the row, so that the list may change while the question is open.
  auto join = [row = *this, type] {
    // A march id leads straight to JoinRally; the point's type picks the kind of march only when
    // the id is 0, as for a garrison.
    if (row.marchId != 0) return WorldMapMarch::instance().JoinRally(row.marchId, row.gridInfo);
    MarchGoal goal{.marchType = March::ALLIANCE_BUILDING, .tile = row.gridInfo};
    if (IsOfThroneWar(type)) {
      const bool isBattle = KingBattleManager::instance().IsKingBattle();
      goal.marchType = isBattle ? March::KING_REINFORCE : March::RALLY_KING_WAR_JOINER;
      if (!isBattle) goal.rallyType = 2;
    }
    UIManager::Open(std::move(goal));
  };
  // It ends the player's own shield.
  const bool isAttack = type == Point::PLAYER_CITY || IsOfThroneWar(type);
  const auto& leader = WorldMapMarch::instance().curLeader;
  // The troops meet in the leader's city, also when they go against bandits.
  const bool isAgainstBoss =
      leader && (leader->type() == March::ROOKIE_BOSS_PERSONAL_WAR || leader->type() == March::RALLY_BOSS);
  // The question comes only if the player has a shield, the target is a city or a point of the
  // throne war, and the current leader isn't out against one of the two bosses. Otherwise the
  // troops are sent without asking.
  if (!isAttack || isAgainstBoss || !UserState::instance().IsShield()) return join();
  ConfirmPanel::OpenConfirmPanel(join, Language::GetLang("corfirm_1"), Language::GetLang("info_act_btn"),
                                 Language::GetLang("button_confirm"));
}
